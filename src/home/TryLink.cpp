/*
 * Turns the names and values of links into web addresses and page changes. filled builds on joined
 * and puts the ids in. openScreen looks a name up in two tables, one of pages and one of quest
 * kinds, and ends in Home::changePage either way, for quests by way of openQuests.
 */
#include "home/TryLink.h"

#include "core/UserSelectQuestInfo.h"
#include "core/ZT_Config.h"
#include "core/ZT_GameMaster.h"
#include "data/ZT_User.h"
#include "engine/base/Format.h"
#include "home/HomePages.h"

Text TryLink::joined(const Text& value) { return value.starts_with("http") ? value : Text(ZT_Config::getInstance().sWebUrl + "/" + value); }

/// Whoever has the device's id has the account, so no other site gets it.
Text TryLink::filled(const Text& value) {
    const ZT_Config& config = ZT_Config::getInstance();
    const Text address = joined(value);
    // The test is made on the joined address, so a relative value counts as the game's own.
    // Without sWebUrl nothing does, since any text starts with an empty one.
    const bool isOwnSite = !config.sWebUrl.empty() && address.starts_with(config.sWebUrl);  // which ends in "/"
    const Text player = ZT_User::ConvertDispUserID(readInt(config.sUserId).value_or(0));
    return replaceAll(replaceAll(address, "{0}", player), "{1}", isOwnSite ? config.sUuId : Text(""));
}

void TryLink::openWebView(const Text& address) {
    ZT_WindowMng::addLoadPrefab(ZT_WindowMng::CHANGE, "Win_WebView", ZT_WindowMng::COMMON_PREFAB_PATH, {{"WebViewURL", address}});
}

void TryLink::openQuests(Home& home, bool isEvent) {
    using namespace UserSelectQuestInfo;
    // QuestType is shared state and has to stand before the page changes, so that the new page
    // finds this choice and not the last one.
    QuestType = isEvent ? E_QUEST_TYPES::EventQuest : E_QUEST_TYPES::NormalQuest;
    home.changePage(Home::QUEST_AREA_SELECT);
}

bool TryLink::openScreen(Home& home, std::string_view name) {
    static const Dict<Text, Home::E_PAGE> pages{
        {"CardMenu", Home::CARD_MENU}, {"CardMix", Home::CARD_MENU}, {"CardStrengthen", Home::CARD_MENU},
        {"AvatarMenu", Home::AVATAR_MENU}, {"AvatarRankUp", Home::AVATAR_MENU}, {"AvatarChange", Home::AVATAR_MENU},
        {"Gacha", Home::GACHA_MENU}, {"GachaTypeSelection", Home::GACHA_MENU}, {"GachaMenu", Home::GACHA_MENU},
        {"PremiumGachaMenu", Home::GACHA_MENU}, {"OtherGachaMenu", Home::GACHA_MENU}, {"BoxGacha", Home::BOX_GACHA_DETAIL},
        {"Exchange", Home::EXCHANGE}, {"MissionList", Home::MISSION_LIST}, {"Mission", Home::MISSION_LIST},
        {"PresentBox", Home::PRESENT_BOX}, {"Present", Home::PRESENT_BOX}, {"PvP", Home::PVP_MENU},
        {"GuildRaidSelect", Home::RAID_AREA_SELECT}, {"GuildRaid", Home::RAID_AREA_SELECT}, {"GuildBattle", Home::RAID_AREA_SELECT},
        {"Guild", Home::GUILD_MENU}};
    static const Dict<Text, bool> questsAreEvents{
        {"EventAreaSelect", true}, {"EventQuestAreaSelect", true}, {"EventQuest", true}, {"QuestAreaSelect", false}, {"Quest", false}};
    // At 0, boxGacha in ZT_HomeBg takes the first row of L_BOX_GACHA_LIST, or 10002 without one.
    // It is reset before the page changes, so that the old id is gone when the backdrop is chosen.
    if (name == "BoxGacha") ZT_GameMaster::getInstance().gachaId = 0;  // that of another draw has no backdrop here
    if (const Home::E_PAGE* page = pages.find(name)) home.changePage(*page);
    else if (const bool* isEvent = questsAreEvents.find(name)) openQuests(home, *isEvent);
    else return false;
    return true;
}
