/*
 * Reports a step of the tutorial to the device's analytics and logs it, unless the `IS_TUTORIAL`
 * value is 0.
 */
#include "core/AnalyticsMng.h"

#include "core/Debug.h"
#include "data/ZT_PlayerPrefs.h"
#include "engine/app/Device.h"

namespace AnalyticsMng {
void SendAnalytics(eEventName Id) {
    // Indexed by `eEventName`, so both lists must keep the same order: `SetUserName` is 7 and
    // picks the eighth name.
    static constexpr const char* sEventName[] = {
        "TopPage", "Create", "StartApp", "Payment", "Title", "Contract", "OpMovie", "SetUserName", "SetUserNameEnd", "Master", "Check",
        "AssetBundleDL", "DataLoad", "TutorialStart", "TutorialResult", "HomeBeginnerLoginBonus", "HomeLoginBonus", "HomeNotice", "HomeMypage",
    };
    if (ZT_PlayerPrefs::getData(ZT_PlayerPrefs::IS_TUTORIAL) == 0) return;
    Device::analytics->event("Tutorial", {{sEventName[Id], "1"}});
    Debug::Log(Text("SendAnalytics ") + sEventName[Id] + ": Done.");
}
}  // namespace AnalyticsMng
