#include "ui/footer/BannerParameterComponent.h"

#include "core/ZT_Config.h"
#include "data/ZT_User.h"
#include "engine/app/Device.h"
#include "engine/base/Format.h"
#include "home/Home.h"
#include "quest/UserSelectQuestInfo.h"
#include "ui/windows/ZT_WindowMng.h"

REGISTER(BannerParameterComponent)

namespace {
using namespace UserSelectQuestInfo;

struct Screen {
    Home::E_PAGE ePage;
    std::optional<E_QUEST_TYPES> questType = {};
};

const Screen* findScreen(const Text& name) {
    static const Dict<Text, Screen> screens{
        {"CardMenu", {Home::CARD_MENU}},
        {"CardMix", {Home::CARD_MENU}},
        {"CardStrengthen", {Home::CARD_MENU}},
        {"AvatarMenu", {Home::AVATAR_MENU}},
        {"AvatarRankUp", {Home::AVATAR_MENU}},
        {"AvatarChange", {Home::AVATAR_MENU}},
        {"Gacha", {Home::GACHA}},
        {"GachaTypeSelection", {Home::GACHA_MENU}},
        {"GachaMenu", {Home::GACHA_MENU}},
        {"PremiumGachaMenu", {Home::GACHA_MENU}},
        {"OtherGachaMenu", {Home::GACHA_MENU}},
        {"BoxGacha", {Home::BOX_GACHA_DETAIL}},
        {"Exchange", {Home::EXCHANGE}},
        {"MissionList", {Home::MISSION_LIST}},
        {"Mission", {Home::MISSION_LIST}},
        {"PresentBox", {Home::PRESENT_BOX}},
        {"Present", {Home::PRESENT_BOX}},
        {"PvP", {Home::PVP_MENU}},
        {"EventAreaSelect", {Home::QUEST_AREA_SELECT, EventQuest}},
        {"EventQuestAreaSelect", {Home::QUEST_AREA_SELECT, EventQuest}},
        {"EventQuest", {Home::QUEST_AREA_SELECT, EventQuest}},
        {"QuestAreaSelect", {Home::QUEST_AREA_SELECT, NormalQuest}},
        {"Quest", {Home::QUEST_AREA_SELECT, NormalQuest}},
        {"GuildRaidSelect", {Home::RAID_AREA_SELECT}},
        {"GuildRaid", {Home::RAID_AREA_SELECT}},
        {"GuildBattle", {Home::RAID_AREA_SELECT}},
        {"Guild", {Home::GUILD_MENU}},
    };
    return screens.find(name);
}

void openScreen(Home& home, const Text& name) {
    const Screen* screen = findScreen(name);
    if (!screen) return;
    if (screen->questType) QuestType = *screen->questType;
    home.changePage(screen->ePage);
}

void openWebView(const Text& address) {
    ZT_WindowMng::addLoadPrefab(ZT_WindowMng::CHANGE, "Win_WebView", ZT_WindowMng::COMMON_PREFAB_PATH, {{"WebViewURL", address}});
}
}  // namespace

void BannerParameterComponent::OnEventBannerClick() {
    Ref<Object> goHome = Object::find("Home");
    Ref<Home> home = goHome ? goHome->get<Home>() : nullptr;
    if (!home || !home->isPageDrawComplete() || !home->isDialogEnd() || !home->isTutorialEnd() || ZT_WindowMng::isDrawWindow())
        return;
    home->playSe_Button(true);
    switch (moveType) {
        case browser: Device::browser->open(address(false)); break;
        case browserWithParam: Device::browser->open(address(true)); break;
        case webView:
        case inAppBrowser: openWebView(address(false)); break;
        case webViewWithParam:
        case inAppBrowserWithParam: openWebView(address(true)); break;
        case inAppScene: openScreen(*home, moveValue); break;
        case inAppEventQuest: openScreen(*home, "EventQuest"); break;
        case fanGroup: Device::fanGroup->open(); break;
        default: break;
    }
}

/// Pages of the game's own site are given without it. Some want to know who comes; but whoever has the device's id has the account,
/// so no other site gets it.
Text BannerParameterComponent::address(bool withParam) const {
    const ZT_Config& config = ZT_Config::getInstance();
    const Text site = config.sWebUrl + "/", address = moveValue.starts_with("http") ? moveValue : Text(site + moveValue);
    if (!withParam) return address;
    return format(address, ZT_User::ConvertDispUserID(readInt(config.sUserId).value_or(0)),
                  address.starts_with(site) ? config.sUuId : Text());
}
