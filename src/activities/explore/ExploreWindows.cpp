/*
 * Fills the windows shown while an exploration runs and after it has ended. A window's setParam
 * first lets readKeys set title, message and common keys, then puts its own texts and pictures
 * over them. The finds do not come with the parameters but from the stored ITEM_ID_LIST, which
 * must therefore be in place before the window opens.
 */
#include "activities/explore/ExploreWindows.h"

#include <algorithm>

#include "cards/CardScreens.h"
#include "cards/rewards/RewardIcon.h"
#include "core/ZT_CommonText.h"
#include "core/ZT_Sound.h"
#include "data/ZT_LocalData.h"
#include "data/records/Replies.h"
#include "engine/assets/Template.h"
#include "engine/ui/Label.h"
#include "ui/widgets/ZT_ImageLoader.h"

REGISTER(ZT_WinExplore)
REGISTER(ZT_WinExploreNow)
REGISTER(ZT_WinExploreComplete)
REGISTER(ZT_WinExploreResult)

namespace {
constexpr int goldFind = 101;

void loadPicture(const Ref<Object>& place, const Text& bundle, const Text& name) {
    if (place) place->get<ZT_ImageLoader>()->setup_assetBundle(bundle, name);
}
}  // namespace

void ZT_WinExplore::CloseDialog() {
    // Until the window is fully shown, a press gives neither sound nor closing.
    if (!isFullyShown()) return;
    ZT_Sound::playClick();
    ZT_WindowMng::closeWindow(0);
}

void ZT_WinExplore::readKeys(const WinParams& dicParam, std::string_view messagePath) {
    using namespace ZT_WindowMng;
    if (const Text* title = dicParam.find(KEY_TITLE)) setText("Title/Text", *title);
    if (const Text* message = dicParam.find(KEY_MESSAGE)) setText(messagePath, *message);
    // A value that is missing or no number leaves the label's alignment alone; others are forced
    // into 0 to 8, so 12 becomes 8.
    if (const auto align = readInt(dicParam.get(KEY_MESSAGE_ALIGNMENT)); align && child(messagePath))
        child(messagePath)->get<Label>()->setAlign(Align(std::clamp(*align, 0, 8)));
    readCommonKeys(dicParam);
}

void ZT_WinExploreNow::setParam(const WinParams& dicParam) {
    readKeys(dicParam, "Body/Text");
    if (const Text* name = dicParam.find("EVENT_NAME")) setText("Body/Title", ZT_CommonText::Get("ExploreNowTitle", *name));
    if (const Text* left = dicParam.find("TIME_SPAN")) setText("Body/Time", ZT_CommonText::Get("ExploreNowTime", *left));
    // Has to follow readKeys, which may have written a message into the same label; this text
    // replaces it.
    setText("Body/Text", ZT_CommonText::Get("ExploreNowText"));
}

void ZT_WinExploreComplete::setParam(const WinParams& dicParam) {
    readKeys(dicParam, "Message");
    if (const Text* name = dicParam.find("ExploreName")) setText("ExploreName", *name);
    showFinds();
    loadPicture(child("Frame"), "raidselect", "sub_box");
    loadPicture(child("GetIcon"), "raidselect", "heading_reward");
    loadPicture(child("CharaIcon"), dicParam.get("CharaIconPath"), dicParam.get("CharaIconName"));
    loadPicture(child("MessageArea"), "explore", "navi_text_bg");  // which is not in memory after a new start
}

void ZT_WinExploreComplete::showFinds() {
    for (auto& find : ZT_LocalData::loadData<ITEM_ID_LIST>()) {
        const Ref<Object> item = instantiate("Graphics/Explore/Prefab/ExploreItem", child("Grid"));
        // Gold gets its own prefab and picture here, while the other finds leave the choice of
        // icon to RewardIcon. The amount is added below for both, as in ×3.
        if (find->ITEM_TYPE == goldFind)
            loadPicture(instantiate("Graphics/Explore/Prefab/GetItem", item->child("Picture")), "quest", "Tex_Item_Gp");
        else
            RewardIcon::show(item->child("Picture"), *find);
        CardScreens::setText(item, "Text", format("×{0}", find->ITEM_NUM));
    }
}
