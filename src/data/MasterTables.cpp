#include "data/MasterTables.h"

#include <unordered_map>

#include "core/Debug.h"
#include "core/ZT_Clock.h"
#include "data/ZT_GameData.h"
#include "data/ZT_LocalData.h"
#include "data/records/Avatar.h"
#include "data/records/Battle.h"
#include "data/records/Cards.h"
#include "data/records/Gains.h"
#include "data/records/Player.h"
#include "data/records/Quests.h"
#include "data/records/Replies.h"
#include "data/records/Social.h"
#include "data/records/System.h"
#include "engine/base/Format.h"

namespace {
ZT_GameData& data() { return ZT_GameData::getInstance(); }

/// A page on its way into the registry.
struct Page {
    const JsonValue& rows;
    bool first, last;
    std::string_view key;  // of a dictionary
};

template <class T, void (*finish)() = nullptr>
void storeList(const Page& page) {
    if (page.first)
        data().setParams<T>(page.rows);
    else
        data().mergeParams(ZT_Master::convartClass_fromDics<T>(page.rows));
    if (!page.last) return;
    if constexpr (finish != nullptr) finish();
    ZT_LocalData::saveData(data().getParams<T>());
}

template <class T>
void storeDic(const Page& page) {
    if (page.first)
        data().setParamDic<T>(page.rows, page.key);
    else
        data().mergeParamDic(ZT_Master::convartClassDic_fromDics<T>(page.rows, page.key));
    if (page.last) ZT_LocalData::saveData(data().getParamDic<T>());
}

/// New-marks that the player has cleared on this device stay cleared.
template <class T, auto key>
void keepNewMarks() {
    std::unordered_map<int, int> marks;
    for (auto& row : ZT_LocalData::loadData<T>()) marks.emplace(row.get()->*key, row->IS_NEW);
    for (auto& row : data().getParams<T>())
        if (auto mark = marks.find(row.get()->*key); mark != marks.end()) row->IS_NEW = mark->second;
}

struct Table {
    void (*store)(const Page& page);
    std::string_view key = {};
};

const Table* findTable(const Text& tableId) {
    static const Dict<Text, Table> tables = {
        {"L_BOOK", {storeList<L_BOOK, keepNewMarks<L_BOOK, &L_BOOK::CARD_ID>>}},
        {"L_CARD", {storeList<L_CARD, keepNewMarks<L_CARD, &L_CARD::CARD_ID>>}},
        {"L_MISSION", {storeList<L_MISSION, MasterTables::rebuildMissions>}},
        {"L_USER_AVATAR", {storeList<L_USER_AVATAR, keepNewMarks<L_USER_AVATAR, &L_USER_AVATAR::ID>>}},
        {"L_USER_AVATAR_BOOK", {storeList<L_USER_AVATAR_BOOK, keepNewMarks<L_USER_AVATAR_BOOK, &L_USER_AVATAR_BOOK::ID>>}},
        {"L_USER_AVATAR_ITEM", {storeList<L_USER_AVATAR_ITEM, keepNewMarks<L_USER_AVATAR_ITEM, &L_USER_AVATAR_ITEM::ID>>}},
        {"L_USER_AVATAR_MATERIAL",
         {storeList<L_USER_AVATAR_MATERIAL, keepNewMarks<L_USER_AVATAR_MATERIAL, &L_USER_AVATAR_MATERIAL::ID>>}},
        {"M_AREA", {storeList<M_AREA>}},
        {"M_ATTRIBUTE", {storeList<M_ATTRIBUTE>}},
        {"M_ATTRIBUTE_EFFECTIVE", {storeList<M_ATTRIBUTE_EFFECTIVE>}},
        {"M_AVATAR_ITEM", {storeList<M_AVATAR_ITEM>}},
        {"M_AVATAR_ITEM_RANK_UP_MATERIAL_ITEM", {storeList<M_AVATAR_ITEM_RANK_UP_MATERIAL_ITEM>}},
        {"M_BATTLE_SOUND", {storeList<M_BATTLE_SOUND>}},
        {"M_BGM", {storeList<M_BGM>}},
        {"M_CHARACTER", {storeList<M_CHARACTER>}},
        {"M_EFFECT", {storeList<M_EFFECT>}},
        {"M_EVENT", {storeList<M_EVENT>}},
        {"M_EVENT_QUEST", {storeList<M_EVENT_QUEST>}},
        {"M_GACHA_BANNER", {storeList<M_GACHA_BANNER>}},
        {"M_HOME_BANNER", {storeList<M_HOME_BANNER>}},
        {"M_HOME_UNDER_ICON", {storeList<M_HOME_UNDER_ICON>}},
        {"M_INFORMATION", {storeList<M_INFORMATION>}},
        {"M_MUSIC", {storeList<M_MUSIC>}},
        {"M_QUEST", {storeList<M_QUEST>}},
        {"M_QUEST_BANNER", {storeList<M_QUEST_BANNER>}},
        {"M_SETTING", {storeList<M_SETTING>}},
        {"M_SOUND", {storeList<M_SOUND>}},
        {"M_STAGE", {storeList<M_STAGE>}},
        {"M_TARGET", {storeList<M_TARGET>}},
        {"M_TARGET_CHARACTER", {storeList<M_TARGET_CHARACTER>}},
        {"M_TARGET_SET", {storeList<M_TARGET_SET>}},
        {"M_TEXT", {storeList<M_TEXT>}},
        {"M_TWITTER", {storeList<M_TWITTER>}},
        {"M_TUTORIAL_NAVI_LIST", {storeList<M_TUTORIAL_NAVI_LIST>}},
        {"M_TITLE_BACKGROUND", {storeList<M_TITLE_BACKGROUND>}},
        {"M_AVATAR_ANIMATION", {storeList<M_AVATAR_ANIMATION>}},
        {"M_TIPS_LIST", {storeList<M_TIPS_LIST>}},
        {"M_CARD", {storeDic<M_CARD>, "CARD_ID"}},
        {"M_BACKGROUND", {storeDic<M_BACKGROUND>, "BG_ID"}},
        {"M_CHARA_SOUND", {storeDic<M_CHARA_SOUND>, "SE_KEY_NAME"}},
        {"M_TALK", {storeDic<M_TALK>, "TALK_ID"}},
        {"M_CHAT_STAMP", {storeDic<M_CHAT_STAMP>, "ID"}},
        {"M_GUILD_ICON", {storeDic<M_GUILD_ICON>, "ID"}},
    };
    return tables.find(tableId);
}

/// Whether a mission is still shown. Dates that are not set do not limit it.
bool isOpen(const L_MISSION& mission, const DateTime& now) {
    if (mission.IS_RECEIVED == 1) return true;
    auto cleared = DateTime::parse(mission.CLEARED_DATE), receiveEnd = DateTime::parse(mission.RECEIVE_END_DATE);
    if (!cleared && !receiveEnd) return true;
    if (cleared && receiveEnd && *receiveEnd >= now) return true;
    auto tryStart = DateTime::parse(mission.TRY_START_DATE), tryEnd = DateTime::parse(mission.TRY_END_DATE);
    if (tryEnd && (cleared || *tryEnd < now)) return false;
    return !tryStart || *tryStart <= now;
}
}  // namespace

namespace MasterTables {
void recodeMasterTable(const Text& tableId, const JsonValue& rows, int page, int lastPage) {
    const Table* table = findTable(tableId);
    if (!table) return Debug::Log("その他 : " + tableId);

    bool last = page == lastPage || lastPage == -1;
    table->store({rows, page == 0, last, table->key});

    auto& sync = *data().listL_SyncTable;
    sync.clear();
    if (last) return;
    auto& next = *sync.emplace_back(make<L_SYNC_TABLE>());
    next.TRANSACTIONID = tableId + toText(page + 1);
    next.API = tableId;
    next.DOWNLOAD_CNT = page + 1;
}

void rebuildMissions() {
    Dict<int, Ref<L_MISSION>> missions;
    auto add = [&missions](const Ref<L_MISSION>& mission) {
        if (!missions.has(mission->MISSION_ID)) missions.set(mission->MISSION_ID, mission);
    };
    for (auto& mission : data().listL_Mission) add(mission);
    for (auto& mission : ZT_LocalData::loadData<L_MISSION>({{"IS_RECEIVED", 1}})) add(mission);

    auto shown = make<ListOf<L_MISSION>>();
    DateTime now = ZT_Clock::getServerTime();
    for (auto& [id, mission] : missions)
        if (isOpen(*mission, now)) shown->push_back(mission);
    data().listL_Mission = shown;
}

bool CheckDifferent(const M_MASTER_MANAGEMENT& version) {
    for (auto* slots : {&data().GetTypeDataList(), &data().GetTypeDataDic()})
        for (auto& slot : *slots)
            if (slot.type->name == version.TABLE_ID) return ZT_LocalData::countRows(*slot.type) == version.CNT;
    return false;
}
}  // namespace MasterTables
