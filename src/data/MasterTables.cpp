/*
 * Takes downloaded tables page by page into the registry and stores each one after its last page.
 * `tables` says which names are accepted, whether their rows form a list or a dictionary, and what
 * has to be done before saving. Between pages the sync list carries the next one to ask for; an
 * empty sync list means that the table is through. The rest compares the stored tables with the
 * versions from the server, and merges fresh missions with stored ones.
 */
#include "data/MasterTables.h"

#include <unordered_map>

#include "core/Debug.h"
#include "core/ZT_Clock.h"
#include "data/ZT_GameData.h"
#include "data/ZT_LocalData.h"
#include "data/records/Avatar.h"
#include "data/records/Cards.h"
#include "data/records/Gains.h"
#include "data/records/Replies.h"
#include "engine/base/Format.h"

namespace {

/// New-marks that the player has cleared on this device stay cleared.
template <class T, auto key>
void keepNewMarks() {
    // Has to run before the table is saved, since the marks come from the file that the save
    // replaces. The stored mark wins: if card 7 is stored with IS_NEW 0 and arrives with 1, it
    // becomes 0 again. Rows that the file doesn't have keep the server's mark.
    std::unordered_map<int, int> marks;
    for (auto& row : ZT_LocalData::loadData<T>()) marks.emplace(row.get()->*key, row->IS_NEW);
    for (auto& row : gameData().getParams<T>())
        if (auto mark = marks.find(row.get()->*key); mark != marks.end()) row->IS_NEW = mark->second;
}

struct Table {
    // Decides in which of the registry's two sets of slots the pages go.
    bool isDictionary = false;
    void (*finish)() = nullptr;  // what is done once its last page is there, before it is stored
};

// A table has to be listed here to be taken at all; others are logged and dropped. Each name also
// needs a slot of the matching kind in the registry, because recodeMasterTable uses the slot
// without a check.
const Dict<Text, Table> tables = {
    {"L_BOOK", {.finish = keepNewMarks<L_BOOK, &L_BOOK::CARD_ID>}},
    {"L_CARD", {.finish = keepNewMarks<L_CARD, &L_CARD::CARD_ID>}},
    {"L_MISSION", {.finish = MasterTables::rebuildMissions}},
    {"L_USER_AVATAR", {.finish = keepNewMarks<L_USER_AVATAR, &L_USER_AVATAR::ID>}},
    {"L_USER_AVATAR_BOOK", {.finish = keepNewMarks<L_USER_AVATAR_BOOK, &L_USER_AVATAR_BOOK::ID>}},
    {"L_USER_AVATAR_ITEM", {.finish = keepNewMarks<L_USER_AVATAR_ITEM, &L_USER_AVATAR_ITEM::ID>}},
    {"L_USER_AVATAR_MATERIAL", {.finish = keepNewMarks<L_USER_AVATAR_MATERIAL, &L_USER_AVATAR_MATERIAL::ID>}},
    {"M_AREA", {}},
    {"M_ATTRIBUTE", {}},
    {"M_ATTRIBUTE_EFFECTIVE", {}},
    {"M_AVATAR_ITEM", {}},
    {"M_AVATAR_ITEM_RANK_UP_MATERIAL_ITEM", {}},
    {"M_BATTLE_SOUND", {}},
    {"M_BGM", {}},
    {"M_CHARACTER", {}},
    {"M_EFFECT", {}},
    {"M_EVENT", {}},
    {"M_EVENT_QUEST", {}},
    {"M_GACHA_BANNER", {}},
    {"M_HOME_BANNER", {}},
    {"M_HOME_UNDER_ICON", {}},
    {"M_INFORMATION", {}},
    {"M_MUSIC", {}},
    {"M_QUEST", {}},
    {"M_QUEST_BANNER", {}},
    {"M_SETTING", {}},
    {"M_SOUND", {}},
    {"M_STAGE", {}},
    {"M_TARGET", {}},
    {"M_TARGET_CHARACTER", {}},
    {"M_TARGET_SET", {}},
    {"M_TEXT", {}},
    {"M_TWITTER", {}},
    {"M_TUTORIAL_NAVI_LIST", {}},
    {"M_TITLE_BACKGROUND", {}},
    {"M_AVATAR_ANIMATION", {}},
    {"M_TIPS_LIST", {}},
    {"M_CARD", {.isDictionary = true}},
    {"M_BACKGROUND", {.isDictionary = true}},
    {"M_CHARA_SOUND", {.isDictionary = true}},
    {"M_TALK", {.isDictionary = true}},
    {"M_CHAT_STAMP", {.isDictionary = true}},
    {"M_GUILD_ICON", {.isDictionary = true}},
    {"M_ASSET_BUNDLE_LIST_2", {.isDictionary = true}},
};

/// None for a table that isn't downloaded by its version.
const ZT_GameData::Slot* slotOf(const Text& tableId) {
    const Table* table = tables.find(tableId);
    return table ? ZT_GameData::find(table->isDictionary ? gameData().GetTypeDataDic() : gameData().GetTypeDataList(), tableId) : nullptr;
}

/// Whether a mission is still shown. Dates that are not set do not limit it.
bool isOpen(const L_MISSION& mission, const DateTime& now) {
    // A received mission stays whatever its dates say, which is what lets rebuildMissions bring
    // back old ones.
    if (mission.IS_RECEIVED == 1) return true;
    auto cleared = DateTime::parse(mission.CLEARED_DATE), receiveEnd = DateTime::parse(mission.RECEIVE_END_DATE);
    if (!cleared && !receiveEnd) return true;
    if (cleared && receiveEnd && *receiveEnd >= now) return true;
    auto tryStart = DateTime::parse(mission.TRY_START_DATE), tryEnd = DateTime::parse(mission.TRY_END_DATE);
    // A cleared mission gets here only if its time to receive is over or has no end; a set
    // TRY_END_DATE then hides it, even one still to come. One that isn't cleared goes only after
    // that date: at the very moment of TRY_END_DATE it is still open.
    if (tryEnd && (cleared || *tryEnd < now)) return false;
    return !tryStart || *tryStart <= now;
}
}  // namespace

namespace MasterTables {
void recodeMasterTable(const Text& tableId, const JsonValue& rows, int page, int lastPage) {
    const Table* table = tables.find(tableId);
    if (!table) return Debug::Log("その他 : " + tableId);

    const auto* slot = slotOf(tableId);
    // Page 0 replaces the rows in the registry, and later pages add to them. A table therefore has
    // to start with page 0 and go on in order.
    page == 0 ? slot->set(rows, slot->key) : slot->append(rows, slot->key);
    // With a last page of -1 or 0, page 0 is already the last. If page 3 arrives when the last is
    // now 2, the table ends there too.
    const bool last = page >= lastPage;  // the table may have become shorter on the way
    // Comes before the save, as the finishing steps still read the former file and change the rows
    // that are about to be stored.
    if (last && table->finish) table->finish();
    // outdated() reports a table again when no version of it is stored, so a table that couldn't
    // be saved must not keep its entry.
    if (last && !slot->save()) std::erase_if(*gameData().listM_MasterManagement, [&](auto& row) { return row->TABLE_ID == tableId; });
    // A dictionary of the same rows is then filled out of the stored table.
    const auto* dictionary = last && !table->isDictionary ? ZT_GameData::find(gameData().GetTypeDataDic(), tableId) : nullptr;
    if (dictionary) dictionary->clear();

    auto& sync = *gameData().listL_SyncTable;
    // Cleared for the last page as well, so that no next page remains.
    sync.clear();
    if (last) return;
    auto& next = *sync.emplace_back(make<L_SYNC_TABLE>());
    // After page 0 of M_AREA this gives "M_AREA1" and a DOWNLOAD_CNT of 1.
    next.TRANSACTIONID = tableId + toText(page + 1);
    next.API = tableId;
    next.DOWNLOAD_CNT = page + 1;
}

std::vector<Text> outdated() {
    // An empty list in place of none lets the search below work on a device that has no versions
    // yet; each table then counts as outdated.
    const auto stored = ZT_LocalData::loadOrEmpty<M_MASTER_MANAGEMENT>();
    std::vector<Text> names;
    for (auto& row : gameData().listM_MasterManagement) {
        const auto held = stored->find(&M_MASTER_MANAGEMENT::TABLE_ID, row->TABLE_ID);
        const auto* slot = slotOf(row->TABLE_ID);
        // The version may still match although the file of the table is gone. A name without a
        // slot can't be lost in this way and is judged by its version alone.
        const bool isLost = slot && !ZT_LocalData::detail::exists(*slot->type);
        // An empty name is left out; in GetMasterTableAPI it would mean "ALL". The test of `held`
        // has to come before its VERSION is read.
        if (!row->TABLE_ID.empty() && (isLost || !held || held->VERSION != row->VERSION)) names.push_back(row->TABLE_ID);
    }
    return names;
}

void rebuildMissions() {
    Dict<int, Ref<L_MISSION>> missions;
    auto add = [&missions](const Ref<L_MISSION>& mission) {
        // The first mission of an id stays, so the order of the two loops below makes the server's
        // row win over the stored one.
        if (!missions.has(mission->MISSION_ID)) missions.set(mission->MISSION_ID, mission);
    };
    for (auto& mission : gameData().listL_Mission) add(mission);
    // Needs the file from before this download, so this has to run before the new missions are
    // saved.
    for (auto& mission : ZT_LocalData::loadData<L_MISSION>({{"IS_RECEIVED", 1}})) add(mission);

    auto shown = make<ListOf<L_MISSION>>();
    DateTime now = ZT_Clock::getServerTime();
    for (auto& [id, mission] : missions)
        if (isOpen(*mission, now)) shown->push_back(mission);
    // A new list takes the place of the old one, so whoever still holds the old list sees no
    // change.
    gameData().listL_Mission = shown;
}

// True means that the numbers agree, despite the name. A table without a slot in either set gives
// false.
bool CheckDifferent(const M_MASTER_MANAGEMENT& version) {
    for (auto* slots : {&gameData().GetTypeDataList(), &gameData().GetTypeDataDic()})
        for (auto& slot : *slots)
            if (slot.type->name == version.TABLE_ID) return ZT_LocalData::countRows(*slot.type) == version.CNT;
    return false;
}
}  // namespace MasterTables
