/*
 * Runs the loop that asks for a name: askName() opens the input window, onNameEntry() sends what
 * was typed, and onSetUserNameAPI() reads the verdict. A refusal shows an error window whose
 * button leads through onNameError() back to askName(), with the reason and the last name carried
 * over in sErrorMess and sUserName. Acceptance ends the loop.
 */
#include "social/FirstNameEntry.h"

#include "core/AnalyticsMng.h"
#include "core/ZT_CommonText.h"
#include "core/ZT_GameMaster.h"
#include "core/ZT_Master.h"
#include "engine/base/Format.h"
#include "engine/base/Preferences.h"
#include "engine/ui/Label.h"
#include "net/ZT_ApiMng.h"
#include "social/SetUserNameAPI.h"
#include "social/ZT_WinNameInput.h"

REGISTER(FirstNameEntry)

void FirstNameEntry::open() {
    AnalyticsMng::SendAnalytics(AnalyticsMng::SetUserName);
    askName({});
}

void FirstNameEntry::askName(const WinParams& params) {
    using namespace ZT_WindowMng;
    addLoadPrefab(CHANGE, "Win_NameInput", COMMON_PREFAB_PATH, params, {.center = bind(this, &FirstNameEntry::onNameEntry)});
}

void FirstNameEntry::onNameEntry(const Ref<Object>& goWindow, ZT_WindowMng::E_BTN_TYPE) {
    sUserName = goWindow->get<ZT_WinNameInput>()->sInputName();
    // An empty name is not sent, and the input window stays open.
    if (!sUserName.empty()) ZT_ApiMng::send(make<SetUserNameAPI>(sUserName, bind(this, &FirstNameEntry::onSetUserNameAPI)));
}

void FirstNameEntry::onSetUserNameAPI(bool bSuccess) {
    using namespace ZT_WindowMng;
    // Success says only that the request went through; the verdict is in nUserNameErrCode, where
    // SetUserNameAPI puts it. After a failure the input window is still there for another press.
    if (!bSuccess) return;
    const Text title = ZT_CommonText::Get("UserNameChange_UserName");
    const int code = ZT_GameMaster::getInstance().nUserNameErrCode;
    if (code == NameVerdict::accepted) {
        Preferences::setInt("tutoEnd", 1);
        Preferences::save();
        AnalyticsMng::SendAnalytics(AnalyticsMng::SetUserNameEnd);
        return tell("Win_SuccessEdit", title, format("{0}\n{1} : {2}", ZT_CommonText::Get("UserNameChange_SuccessMessage"), title, literal(sUserName)),
                    bind(this, [](const Ref<Object>&, E_BTN_TYPE) { closeWindow(0); }));
    }
    const OnButtonClick again = bind(this, &FirstNameEntry::onNameError);
    const Text errorTitle = title + ZT_CommonText::Get("UserNameChange_Error");
    if (code == NameVerdict::forbiddenWord) {
        // A forbidden name is not offered again, so the field comes back empty. One that is too
        // long is kept and can be shortened.
        sUserName.clear();
        sErrorMess = ZT_CommonText::Get("UserNameChange_NGWord");
        return tell("Win_NGWord", errorTitle, sErrorMess, again, "OK", false);
    }
    if (code == NameVerdict::tooLong) {
        sErrorMess = ZT_CommonText::Get("UserNameChange_LengthOver");
        return tell("Win_LengthOver", errorTitle, sErrorMess, again, "OK", false);
    }
    // The error code goes into this window only; the caution in the next input window has the
    // plain message.
    sErrorMess = ZT_CommonText::Get("Dialog_Mess_NormalError");
    tell("Win_Error", ZT_CommonText::Get("Dialog_Title_Error"), sErrorMess + ZT_Master::getErrorCode(ZT_Master::CONNECT, code, "SetUserName"),
         again, "OK", false);
}

void FirstNameEntry::onNameError(const Ref<Object>&, ZT_WindowMng::E_BTN_TYPE) {
    askName({{"Caution", ZT_CommonText::Get("UserNameChange_Error") + " : " + sErrorMess}, {"Name", sUserName}});
}
