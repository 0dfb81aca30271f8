// The game's tables and the player's own.

#include "data/records/Avatar.h"
#include "data/records/Battle.h"
#include "data/records/Cards.h"
#include "data/records/Gains.h"
#include "data/records/Quests.h"
#include "data/records/Replies.h"
#include "data/records/Social.h"
#include "data/records/System.h"
#include "engine/base/Format.h"
#include "server/Game.h"
#include "server/guild/Guilds.h"

namespace {
// Clients ask for a table page by page, and DOWNLOAD_CNT counts such pages from 0.
constexpr int pageSize = 500;  // rows

/// Every table of definitions that clients store.
const auto masterTables = []<class... T>(std::tuple<T*...>) {
    // The tuple only carries the types. It holds null pointers, so no record is built, and the
    // result has the address of each type's record class in the order of the list.
    return std::vector<const RecordClass*>{&recordClass<T>()...};
}(std::tuple<M_AREA*, M_ATTRIBUTE*, M_ATTRIBUTE_EFFECTIVE*, M_AVATAR_ITEM*, M_AVATAR_ITEM_RANK_UP_MATERIAL_ITEM*, M_BATTLE_SOUND*, M_BGM*,
             M_CHARACTER*, M_EFFECT*, M_EVENT*, M_EVENT_QUEST*, M_GACHA_BANNER*, M_HOME_BANNER*, M_HOME_UNDER_ICON*, M_INFORMATION*,
             M_MUSIC*, M_QUEST*, M_QUEST_BANNER*, M_SETTING*, M_SOUND*, M_STAGE*, M_TARGET*, M_TARGET_CHARACTER*, M_TARGET_SET*, M_TEXT*,
             M_TWITTER*, M_TUTORIAL_NAVI_LIST*, M_TITLE_BACKGROUND*, M_AVATAR_ANIMATION*, M_TIPS_LIST*, M_CARD*, M_BACKGROUND*,
             M_CHARA_SOUND*, M_TALK*, M_CHAT_STAMP*, M_GUILD_ICON*>{});

/// One of a player's tables.
struct OwnTable {
    std::string_view name;
    // A plain function pointer is enough, since the lambda that fills it captures nothing and gets
    // the player at each call.
    Rows (*rows)(Player& player);
};

template <class... T>
std::vector<OwnTable> ownTables() {
    // Makes one entry for each type, in the order given. The typed list is copied into Rows so
    // that tables of different types fit the same function pointer. The rows are fetched at each
    // call, not when the list is built.
    return {{recordClass<T>().name, [](Player& player) {
                 const ListOf<T> rows = player.table<T>();
                 return Rows(rows.begin(), rows.end());
             }}...};
}

/// Those that are also downloaded like the game's, so that a new device has them at once.
const auto downloadedTables =
    ownTables<L_BOOK, L_CARD, L_MISSION, L_USER_AVATAR, L_USER_AVATAR_BOOK, L_USER_AVATAR_ITEM, L_USER_AVATAR_MATERIAL>();

/// Those that a client gets when it asks for all.
const auto userTables =
    ownTables<L_USER_AVATAR, L_USER_AVATAR_BOOK, L_USER_AVATAR_ITEM, L_USER_AVATAR_MATERIAL, L_BOOK, L_CARD, L_CARD_POWER, L_MISSION,
              L_REWARD, L_PRESENT, U_DECK, U_DECK_STATUS, U_PVP_DECK, U_PVP_DECK_STATUS, U_GUILD_RAID_DECK, U_GUILD_RAID_DECK_STATUS,
              U_MATERIAL, U_QUEST_DETAIL, L_AREA_STATUS, L_AREA_BGM, L_FRIEND, U_EVENT, U_EVENT_DETAIL, U_EXPLORE, U_TUTORIAL, U_TALK,
              U_BACKGROUND, L_ITEM_LIST, L_EVENT_POINT>();

// Tells a client what it needs to decide which tables to download again: a version and a row count
// for each. It also answers CheckMasterTableAPI by itself, then without the date.
void addVersions(Request& request) {
    ListOf<M_MASTER_MANAGEMENT> versions;
    auto add = [&versions](std::string_view table, int version, size_t rows) {
        auto row = make<M_MASTER_MANAGEMENT>();
        row->TABLE_ID = table;
        row->VERSION = float(version);
        row->CNT = int(rows);
        versions.push_back(row);
    };
    const auto& bundles = request.game.bundles();
    // The newest bundle stands for the whole list. Starting at 1 keeps the version at 1 when there
    // are no bundles.
    int latest = 1;
    for (auto& bundle : bundles) latest = std::max(latest, bundle->VERSION);
    // VERSION is a float, which holds every whole number only up to 16777216. Larger versions
    // wrap, so 16777221 goes out as 5; unwrapped, two neighbouring versions could round to the
    // same value.
    add("M_ASSET_BUNDLE_LIST_2", latest % (1 << 24), bundles.size());  // as a float holds it
    // A table whose version is 0 is left out of the list.
    for (const RecordClass* type : masterTables)
        if (auto& table = request.game.tables().table(*type); table.version) add(type->name, table.version, table.rows.size());
    // The player's own tables have a fixed version, so the row count is all that can differ here
    // from one reply to the next.
    for (const OwnTable& table : downloadedTables) add(table.name, 1, table.rows(request.player).size());
    request.reply.set(versions);
}

void getMasterManagement(Request& request) {
    request.reply.set("NOW_DATE", request.game.clock.now().text());  // the true one: a time machine counts from it
    addVersions(request);
}

void addPage(Request& request, std::string_view name, const auto& rows) {
    // The last page counts from 0 as well: 1200 rows give 1199 / 500 = 2, and 500 rows give 0. An
    // empty table is handled apart because size() - 1 would wrap around. A negative page counts as
    // 0.
    const size_t page = size_t(std::max(request.whole("DOWNLOAD_CNT"), 0)), last = rows.empty() ? 0 : (rows.size() - 1) / pageSize;
    // Both ends are held within the table. Page 2 of 1200 rows runs from 1000 to 1200, and a page
    // past the end comes out empty instead of reading beyond the rows.
    const size_t start = std::min(page * pageSize, rows.size()), end = std::min(start + pageSize, rows.size());
    request.reply.set("TABLEID", Text(name)).set("DOWNLOAD_CNT", int(page)).set("DOWNLOAD_MAX_CNT", int(last));
    request.reply.setRows(name, std::span(rows).subspan(start, end - start));
}

void getMasterTable(Request& request) {
    const Text name = request.text("TABLEID");
    bool found = false;
    for (const OwnTable& table : downloadedTables)
        if (table.name == name) found = true, addPage(request, name, table.rows(request.player));
    for (const RecordClass* type : masterTables)
        if (type->name == name) found = true, addPage(request, name, request.game.tables().table(*type).rows);
    // A known table without rows has been answered with an empty page by now, so only an unknown
    // name is refused.
    if (!found) request.reply.refuse(Code::parameter);
}

void getMasterAssetBundle(Request& request) { request.reply.setRows("L_ASSET_BUNDLE_LIST_2", request.game.bundles()); }

// Sends a whole table without pages. Each type makes a handler of its own, which can stand in a
// route or be called by another handler to add to its reply.
template <class T>
void getTable(Request& request) { request.reply.set(request.game.tables().all<T>()); }

/// All of the player's tables, or the one that is named.
void getUserTable(Request& request) {
    Player& player = request.player;
    Guilds::sendForHome(request);  // clients forget their guild at a reply without it; first, since its raid may bring presents
    const Text wanted = request.text("TABLE_ID");
    auto isWanted = [&wanted](std::string_view name) { return wanted.empty() || wanted == name; };
    // Some tables answer to another name than their own. Asking for L_CARD brings L_CARD_POWER
    // too, while asking for L_CARD_POWER brings neither. L_PRESENT comes when U_PRESENT is asked
    // for.
    for (auto [name, rows] : userTables)
        if (isWanted(name == "L_CARD_POWER" ? "L_CARD" : name == "L_PRESENT" ? "U_PRESENT" : name)) request.reply.setRows(name, rows(player));
    // The same presents go out a second time under this name, so a request for U_PRESENT gets both
    // lists.
    if (isWanted("U_PRESENT")) request.reply.setRows("U_PRESENT", player.table<L_PRESENT>());
    // This is a single record and not a list, so it can't stand in userTables.
    if (isWanted("U_QUEST")) request.reply.set(player.one<U_QUEST>());
    request.sendStatus();
}

void getUserInfo(Request& request) { request.sendStatus(); }

void getUserManagement(Request& request) { request.reply.set(ListOf<M_USER_MANAGEMENT>()); }

void getMainSceneData(Request& request) {
    request.send<L_USER_AVATAR, L_USER_AVATAR_ITEM, L_FRIEND>();
    getTable<M_EVENT>(request);
    getTable<M_EVENT_QUEST>(request);
}

const Routes tableRoutes{
    {"GetMasterManagementAPI", getMasterManagement},
    {"CheckMasterTableAPI", addVersions},
    {"GetMasterTableAPI", getMasterTable},
    {"GetMasterAssetBundleAPI", getMasterAssetBundle},
    {"text/GetMasterTextAPI", getTable<M_TEXT>},
    {"attribute/GetMasterAttributeAPI", getTable<M_ATTRIBUTE>},
    {"avatar/GetMasterAvatarItemAPI", getTable<M_AVATAR_ITEM>},
    {"GetMasterAvatarItemRankUpMaterialItemAPI", getTable<M_AVATAR_ITEM_RANK_UP_MATERIAL_ITEM>},
    {"character/GetMasterCharacterAPI", getTable<M_CHARACTER>},
    {"effect/GetMasterEffectAPI", getTable<M_EFFECT>},
    {"setting/GetMasterSettingAPI", getTable<M_SETTING>},
    {"sound/GetMasterSoundAPI", getTable<M_SOUND>},
    {"tutorial/GetMasterTutorialNaviListAPI", getTable<M_TUTORIAL_NAVI_LIST>},
    {"setting/GetUserTableAPI", getUserTable},
    {"user/GetUserInfoAPI", getUserInfo},
    {"setting/GetUserManagementAPI", getUserManagement},
    {"GetMainSceneDataAPI", getMainSceneData},
};
}  // namespace
