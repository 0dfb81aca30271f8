/*
 * Keeps the game's tables in memory as shared records, lists and dictionaries, and lets code reach
 * them by field, by C++ type or by class name. While the registry is constructed, each table field
 * notes a Slot with its address and the functions for its kind; init then puts an object into
 * each. Rows of a reply travel through a Slot to its Actions, while the typed templates look up
 * the field and work on the shared object. Since the Slots point into the registry, it must not be
 * copied or moved.
 */
#pragma once
#include "core/Singleton.h"
#include "data/Filler.h"

/// Every table of the game in memory. Each is a public field and is also found by its record class. Its list, dictionary or
/// record is shared: whoever holds it sees what later replies bring. Features may put a freshly loaded one in its place.
///
///     for (auto& area : ZT_GameData::getInstance().listM_Area) …
class ZT_GameData : public Singleton<ZT_GameData> {
public:
    /// A field, for those that walk over the tables or know one by its name.
    class Slot {
    public:
        /// What depends on the kind of field and its record class. All but `renew` are for lists and dictionaries.
        struct Actions {
            // Works on an empty field too, which is how init fills the registry. Whoever held the
            // former object keeps that one.
            void (*renew)(void* field);  // puts a new object there
            // Lists and dictionaries are emptied in place and stay the same object; for a single
            // record this is the same as renew.
            void (*clear)(void* field);
            // The key is the entry's name in a dictionary. While the field has no table, the row
            // is dropped silently.
            void (*add)(void* field, const Text& key, const Ref<DB_TableBase>& row, bool replaces);
            // Appends plain pointers, good only as long as the table holds the records.
            void (*walk)(const void* field, std::vector<const DB_TableBase*>& rows);
        };

        // Its name is what find compares, its address what staysOnReset compares.
        const RecordClass* type;
        // The address of the Ref in the registry, not of the table it leads to, so the slot stays
        // right when another table is put in the field.
        void* field;
        const Actions* actions;
        std::string_view key = {};  // the column that a dictionary goes by

        // These methods are const although the tables change, because the slot itself holds just
        // pointers and keeps its own values.
        void renew() const { actions->renew(field); }
        void clear() const { actions->clear(field); }
        /// Replaces the rows by those of a reply, or adds further ones. None, or a row that does not fit, changes nothing.
        void set(const JsonValue& dicJson, std::string_view key = "") const;
        // Passes replaces as true where set passes false, and parses all rows before it adds the
        // first.
        void append(const JsonValue& dicJson, std::string_view key = "") const;
        // Hands over the class and the rows but not the kind of field, so a list and a dictionary
        // of one class are saved as the same table.
        bool save() const;  // on the device
    };

    ZT_GameData();
    /// Fills every field with a new object; until then all are none and nothing can be stored.
    void init();
    /// As after `init`, but for the lists of the guild raid and some of the gacha and explorations, which stay.
    void resetAll();

    // What the class has no field for is none.
    template <class T>
    Ref<T> getParam() const { return get<Ref<T>, T>(typeData_); }
    // Returns the shared list itself, so a change to it is a change to the registry.
    template <class T>
    Ref<ListOf<T>> getParams() const { return get<Ref<ListOf<T>>, T>(typeDataList_); }
    template <class T>
    Ref<DicOf<T>> getParamDic() const { return get<Ref<DicOf<T>>, T>(typeDataDic_); }

    // Out of a reply; none changes nothing. The single record keeps what the reply leaves out, lists and dictionaries are
    // replaced. A value that does not fit throws ConversionError.
    template <class T>
    void setParam(const JsonValue& dicJson);
    template <class T>
    void setParams(const JsonValue& dicJson);
    // The entries go by the column sKeyParam. If the class has no such column, the table stays as
    // it is.
    template <class T>
    void setParamDic(const JsonValue& dicJson, std::string_view sKeyParam);

    // Copies the values into the registry's record, so holders of it see them; null changes
    // nothing.
    template <class T>
    void copyParam(const Ref<T>& data);
    template <class T>
    void copyParams(const Ref<ListOf<T>>& data);  // the same records, not copies
    /// Appends the records, or replaces and adds entries. Returns the table.
    template <class T>
    Ref<ListOf<T>> mergeParams(const Ref<ListOf<T>>& listSrc);
    // The entries share the records of dicSrc. With 1 and 2 here and 2 and 3 in dicSrc, the result
    // is 1, the new 2, and 3.
    template <class T>
    Ref<DicOf<T>> mergeParamDic(const Ref<DicOf<T>>& dicSrc);

    const std::vector<Slot>& GetTypeData() const { return typeData_; }
    const std::vector<Slot>& GetTypeDataList() const { return typeDataList_; }
    const std::vector<Slot>& GetTypeDataDic() const { return typeDataDic_; }

    // Compares whole names and gives null if none fits. The caller picks the vector, since a class
    // such as L_CARD is noted in all three.
    static const Slot* find(const std::vector<Slot>& slots, std::string_view table);

private:
    // Field has to be the Ref type of the fields noted in that vector, because the cast relies on
    // it: single records in typeData_, lists and dictionaries in the other two. Before init the
    // result is null even for a known class.
    template <class Field, class T>
    static Field get(const std::vector<Slot>& slots) {
        const Slot* slot = find(slots, detail::className<T>());
        return slot ? *static_cast<Field*>(slot->field) : Field();
    }

    // Each field notes itself here.
    std::vector<Slot> typeData_, typeDataList_, typeDataDic_;
    static void note(std::vector<Slot>& slots, const Slot& slot);
    // Called from a field's own initializer. It may take the address but not read the field, which
    // isn't constructed yet.
    template <class T>
    Ref<T> one(Ref<T>* field);
    template <class T>
    Ref<ListOf<T>> list(Ref<ListOf<T>>* field);
    template <class T>
    Ref<DicOf<T>> dic(Ref<DicOf<T>>* field, const char* key);

public:
// Writing struct Class inside the type declares the record class on the spot, so this header does
// without the records' own headers. The initializer passes the address of the very field it
// initializes.
#define ONE(Class, name) Ref<struct Class> name = one(std::addressof(name))
#define LIST(Class, name) Ref<ListOf<struct Class>> name = list(std::addressof(name))
// The key column is written without quotes and made a text by the macro, so DIC(L_CARD, dicL_Card,
// ID) notes the key "ID".
#define DIC(Class, name, key) Ref<DicOf<struct Class>> name = dic(std::addressof(name), #key)

    // The table fields must stay below the three vectors: members are constructed in the order of
    // declaration, and each initializer here appends to one of the vectors.
    ONE(RESULT, cResult);
    ONE(U_STATUS, cU_Status);
    ONE(U_QUEST, cU_Quest);
    ONE(L_TEMP_STATUS, cL_TempStatus);
    ONE(U_TRANSFER, cU_Transfer);
    ONE(L_TEMP_STAGE, cL_TempStage);
    // U_EVENT is a list as well. storeTable knows lists only, so a reply stored by it leaves this
    // record alone.
    ONE(U_EVENT, cU_Event);
    // L_CARD has a record, a list and a dictionary, which only the code that fills them keeps in
    // step: storeTable changes the list, joinTable and removeRows the list and the dictionary.
    ONE(L_CARD, cL_Card);
    ONE(L_CARD_POWER, cL_CardPower);
    ONE(L_CONFIG, cL_Config);
    ONE(L_TEMP_PVP_STATUS, cL_TempPvpStatus);
    ONE(L_TEMP_RAID_STATUS, cL_TempRaidStatus);

    LIST(M_AVATAR, listM_Avatar);
    LIST(M_AVATAR_ANIMATION, listM_AvatarAnimation);
    LIST(M_AVATAR_ITEM, listM_AvatarItem);
    LIST(M_MASTER_MANAGEMENT, listM_MasterManagement);
    LIST(L_BONUS_REWARD, listL_BonusReward);
    // Named in staysOnReset and so kept by resetAll, as are listL_ExploreList, listU_Explore and
    // listL_DeckLeaderSpecialCard further down.
    LIST(L_MUSIC_VOLTAGE_REWARD, listL_MusicVoltageReward);
    LIST(L_BREAKING_NEWS, listL_BreakingNews);
    LIST(L_USER_AVATAR, listL_UserAvatar);
    LIST(L_USER_AVATAR_ITEM, listL_UserAvatarItem);
    LIST(L_USER_AVATAR_CHANGE, listL_UserAvatarChange);
    LIST(L_USER_AVATAR_HOME, listL_UserAvatarHome);
    LIST(L_USER_AVATAR_CHARACTER_RANK, listL_UserAvatarCharacterRank);
    LIST(L_USER_AVATAR_CHARACTER_RANK_UP, listL_UserAvatarCharacterRankUp);
    LIST(L_FRIEND, listL_Friend);
    LIST(M_EVENT, listM_Event);
    LIST(M_EVENT_QUEST, listM_EventQuest);
    LIST(U_DECK, listU_Deck);
    LIST(U_DECK_STATUS, listU_DeckStatus);
    LIST(U_PVP_DECK, listU_PvPDeck);
    LIST(U_PVP_DECK_STATUS, listU_PvPDeckStatus);
    LIST(U_GUILD_RAID_DECK, listU_GuildRaidDeck);
    LIST(U_GUILD_RAID_DECK_STATUS, listU_GuildRaidDeckStatus);
    LIST(U_QUEST_DETAIL, listU_QuestDetail);
    LIST(U_EVENT, listU_Event);
    LIST(U_EVENT_DETAIL, listU_EventDetail);
    LIST(U_EVENT_POINT, listU_EventPoint);
    LIST(U_MATERIAL, listU_Material);
    // markOwnedCards puts a newly loaded list here, so fetch it anew after that call.
    LIST(L_BOOK, listL_Book);
    // markOwnedCards takes the owned ids from here, so new cards must be in this list before it
    // runs.
    LIST(L_CARD, listL_Card);
    LIST(L_CARD_POWER, listL_CardPower);
    LIST(L_GACHA_RATE, listL_GachaRate);
    LIST(L_GACHA_LIST, listL_GachaList);
    LIST(L_GACHA_MENU, listL_GachaMenu);
    LIST(L_BOX_GACHA_LIST, listL_BoxGachaList);
    LIST(L_BOX_GACHA, listL_BoxGacha);
    LIST(L_EXPLORE_LIST, listL_ExploreList);
    LIST(U_EXPLORE, listU_Explore);
    LIST(L_SPECIAL_GACHA, listL_SpecialGacha);
    // GetUserTableAPI fills it, lets MasterTables rebuild the missions and only then saves it.
    LIST(L_MISSION, listL_Mission);
    LIST(L_PRESENT, listL_Present);
    LIST(L_REWARD, listL_Reward);
    LIST(L_USER_AVATAR_BOOK, listL_UserAvatarBook);
    LIST(L_USER_AVATAR_MATERIAL, listL_UserAvatarMaterial);
    LIST(M_AREA, listM_Area);
    LIST(M_ATTRIBUTE, listM_Attribute);
    LIST(M_ATTRIBUTE_EFFECTIVE, listM_AttributeEffective);
    LIST(M_AVATAR_ITEM_RANK_UP_MATERIAL_ITEM, listM_AvatarItemRankUpMaterialItem);
    LIST(M_AVATAR_CHARACTER_RANK_UP, listM_AvatarCharacterRankUp);
    LIST(M_AVATAR_CHARACTER_RANK_UP_EFFECT, listM_AvatarCharacterRankUpEffect);
    LIST(M_BATTLE_SOUND, listM_BattleSound);
    LIST(M_BGM, listM_Bgm);
    LIST(M_CHARACTER, listM_Character);
    LIST(M_EFFECT, listM_Effect);
    LIST(M_GACHA_BANNER, listM_GachaBanner);
    LIST(M_GACHA_TOP_ICON, listM_GachaTopIcon);
    LIST(M_HOME_BANNER, listM_HomeBanner);
    LIST(M_HOME_UNDER_ICON, listM_HomeUnderIcon);
    LIST(M_INFORMATION, listM_Information);
    LIST(M_MUSIC, listM_Music);
    LIST(M_QUEST, listM_Quest);
    LIST(M_QUEST_BANNER, listM_QuestBanner);
    LIST(M_SETTING, listM_Setting);
    LIST(M_SOUND, listM_Sound);
    LIST(M_STAGE, listM_Stage);
    LIST(M_TARGET, listM_Target);
    LIST(M_TARGET_CHARACTER, listM_TargetCharacter);
    LIST(M_TARGET_SET, listM_TargetSet);
    LIST(M_TEXT, listM_Text);
    LIST(M_TWITTER, listM_Twitter);
    LIST(M_TUTORIAL_NAVI_LIST, listM_TutorialNaviList);
    LIST(M_TITLE_BACKGROUND, listM_TitleBg);
    LIST(M_USER_MANAGEMENT, listM_UserManagement);
    LIST(M_TIPS_LIST, listM_TipsList);
    LIST(L_LOGIN_BONUS, listL_LoginBonus);
    LIST(L_ROOKIE_BONUS, listL_RookieBonus);
    LIST(L_ITEM_INFO, listL_ItemInfo);
    LIST(ID_LIST, listIdList);
    LIST(ITEM_ID_LIST, listItemIdList);
    LIST(L_EXCHANGE, listL_Exchange);
    LIST(L_EXCHANGE_ITEM, listL_ExchangeItem);
    LIST(DELETE_CARD_ID_LIST, listDeleteCardIdList);
    LIST(DELETE_AVATAR_ITEM_ID_LIST, listDeleteAvatarItemIdList);
    LIST(L_TEMP_FRIEND, listL_TempFriend);
    LIST(L_TEMP_DECK, listL_TempDeck);
    LIST(L_TEMP_AVATAR_SKILL, listL_TempAvatarSkill);
    LIST(L_TEMP_BATTLE_SKILL, listL_TempBattleSkill);
    LIST(L_TEMP_CAST_STATUS, listL_TempCastStatus);
    LIST(L_TEMP_SKILL_UPPER, listL_TempSkillUpper);
    LIST(L_TEMP_SKILL, listL_TempSkill);
    LIST(L_TEMP_SKILL_FLOOR, listL_TempSkillFloor);
    LIST(L_TEMP_ENEMY, listL_TempEnemy);
    LIST(L_TEMP_ENEMY_DETAIL, listL_TempEnemyDetail);
    LIST(L_TEMP_ENEMY_DROP, listL_TempEnemyDrop);
    LIST(L_TEMP_EVENT_POINT, listL_TempEventPoint);
    LIST(L_TEMP_GP, listL_TempGp);
    LIST(L_TEMP_TREASURE, listL_TempTreasure);
    LIST(L_TEMP_NOTE, listL_TempNote);
    LIST(L_TEMP_GOAL, listL_TempGoal);
    LIST(L_TEMP_BONUS_CHARACTER, listL_TempBonusCharacter);
    LIST(L_TEMP_BONUS_SYMBOL, listL_TempBonusSymbol);
    LIST(L_TEMP_BONUS_VOLUME, listL_TempBonusVolume);
    LIST(L_TEMP_SIGNBOARD, listL_TempSignboard);
    LIST(L_TEMP_UNLOCK_KEY, listL_TempUnlockKey);
    LIST(L_TEMP_UNLOCK, listL_TempUnlock);
    LIST(L_TEMP_WARP, listL_TempWarp);
    LIST(L_DECK_STATUS, listL_DeckStatus);
    LIST(L_PVP_DECK_STATUS, listL_PvPDeckStatus);
    LIST(L_PVP_DECK_SPECIAL_CARD, listL_PvPDeckSpecialCard);
    LIST(L_DECK_SPECIAL_CARD, listL_DeckSpecialCard);
    LIST(L_DECK_EVENT_SPECIAL_CARD, listL_DeckEventSpecialCard);
    LIST(L_DECK_LEADER_SPECIAL_CARD, listL_DeckLeaderSpecialCard);
    // The raid's deck lists aren't named in staysOnReset, so resetAll empties them, unlike the
    // raid's lists near the end.
    LIST(L_GUILD_RAID_DECK_STATUS, listL_GuildRaidDeckStatus);
    LIST(L_GUILD_RAID_DECK_SPECIAL_CARD, listL_GuildRaidDeckSpecialCard);
    LIST(L_GUILD_RAID_DECK_LEADER_SPECIAL_CARD, listL_GuildRaidDeckLeaderSpecialCard);
    LIST(INT_LIST, listIntList);
    LIST(CNT_LIST, listCntList);
    LIST(L_TEMP_RESULT_ITEM, listL_TempResultItem);
    LIST(L_DIALOG, listL_Dialog);
    LIST(L_SYNC_TABLE, listL_SyncTable);
    LIST(M_GACHA_LIST, listM_GachaList);
    LIST(M_SKILL, listM_Skill);
    LIST(M_SKILL_DETAIL, listM_SkillDetail);
    LIST(M_SKILL_GROWTH, listM_SkillGrowth);
    LIST(M_SKILL_TARGET, listM_SkillTarget);
    LIST(QUEST_LIMIT_CHECK_DATA, listQuest_Limit_Check_Data);
    LIST(L_TEMP_RECOVERY, listL_TempRecovery);
    LIST(L_TEMP_DOOR, listL_TempDoor);
    LIST(L_TEMP_SWITCH, listL_TempSwitch);
    LIST(L_TEMP_NPC, listL_TempNpc);
    LIST(L_TEMP_DAMAGE_EFFECT, listL_TempDamageEffect);
    LIST(L_TEMP_EFFECT_TILE, listL_TempEffectTile);
    LIST(L_TEMP_BREAK_TILE, listL_TempBreakTile);
    LIST(L_SHORT_NEWS, listL_ShortNews);
    LIST(L_EVENT_POINT, listL_EventPoint);
    LIST(L_TEMP_PREPARE, listL_TempPrepare);
    LIST(L_ITEM_LIST, listL_ItemList);
    LIST(U_BACKGROUND, listU_Bg);
    LIST(L_EXCHANGE_EVENT_GROUP, listL_ExchangeEventGroup);
    LIST(L_ITEM_INFO_NEXT, listL_ItemInfoNext);
    LIST(L_COMEBACK_BONUS, listL_ComebackBonus);
    LIST(L_MISSION_EVENT_GROUP, listL_MissionEventGroup);
    LIST(M_CHARA_SOUND, listM_CharaSound);
    LIST(L_TEMP_PVP_DECK, listL_TempPvpDeck);
    LIST(L_TEMP_PVP_USER, listL_TempPvpUser);
    LIST(L_TEMP_PVP_LOG, listL_TempPvpLog);
    LIST(L_TEMP_PVP_OPPENENT, listL_TempPvpOppenent);
    LIST(L_PAYMENT_LOGIN_BONUS, listL_PaymentLoginBonus);
    LIST(L_LIMITED_GACHA_TICKET, listL_LimitedGachaTicket);
    LIST(L_LOGIN_BONUS_7DAYS, listL_LoginBonus7Days);
    LIST(L_LOGIN_BONUS_7DAYS_ITEM_INFO, listL_LoginBonus7DaysItemInfo);
    LIST(L_PRESENT_RESERVED, listL_PresentReserved);
    LIST(L_PRESENT_RESERVED_ITEM, listL_PresentReservedItem);
    LIST(L_AREA_STATUS, listL_AreaStatus);
    LIST(L_STAGE_STATUS, listL_StageStatus);
    LIST(L_STAGE_MAP_STATUS, listL_StageMapStatus);
    LIST(L_STAGE_PICTURE_STATUS, listL_StagePictureStatus);
    LIST(L_STAGE_MAP_RUROVO_TEXT, listL_StageMapRurovoText);
    LIST(L_AREA_TALK, listL_AreaTalk);
    LIST(L_STAGE_TALK, listL_StageTalk);
    LIST(L_QUEST_START_DETAIL_DATE, listL_QuestStartDetailDate);
    LIST(L_EVENT_QUEST_START_DETAIL_DATE, listL_EventQuestStartDetailDate);
    LIST(L_AREA_ANIMATION, listL_AreaAnimation);
    LIST(L_BOSS_ANIMATION, listL_BossAnimation);
    LIST(L_AREA_BGM, listL_AreaBgm);
    LIST(L_DOUBLE, listL_Double);
    LIST(U_TALK, listU_Talk);
    LIST(L_PAYMENT_LOGIN_BONUS_ITEM_INFO, listL_PaymentLoginBonusItemInfo);
    LIST(L_ROOKIE_LOGIN_BONUS_ITEM_INFO, listL_RookieLoginBonusItemInfo);
    LIST(L_ROOKIE_LOGIN_BONUS_ITEM_INFO_NEXT, listL_RookieLoginBonusItemInfoNext);
    LIST(L_COMEBACK_LOGIN_BONUS_ITEM_INFO, listL_ComebackLoginBonusItemInfo);
    LIST(L_COMEBACK_LOGIN_BONUS_ITEM_INFO_NEXT, listL_ComebackLoginBonusItemInfoNext);
    LIST(L_LOGIN_BONUS_ITEM_INFO, listL_LoginBonusItemInfo);
    LIST(L_TALK, listL_Talk);
    LIST(CLASS_SUB, listClassSub);
    LIST(CLASS_CON, listClassCon);
    LIST(CLASS_MAIN, listClassMain);
    LIST(CLASS_EVENT, listClassEvent);
    // From here to listL_GuildFriend each list is named in staysOnReset. A new list that has to
    // outlive resetAll needs its entry there too.
    LIST(L_GUILD_RAID_STATUS, listL_GuildRaidStatus);
    LIST(L_GUILD_RAID_ENEMY, listL_GuildRaidEnemy);
    LIST(L_GUILD_RAID_ENEMY_BATTLE_LOG, listL_GuildRaidBattleLog);
    LIST(L_GUILD_RAID_USE_CARD, listL_GuildRaidUseCard);
    LIST(L_GUILD_RAID_RESULT, listL_GuildRaidResult);
    LIST(L_GUILD_RAID_RESULT_MEMBER, listL_GuildRaidResultMember);
    LIST(L_GUILD_RAID_REWARD, listL_GuildRaidReward);
    LIST(L_GUILD_FRIEND, listL_GuildFriend);

    // Stored::save names the entries by the key column given here, so a row whose CARD_ID is 5
    // becomes the entry "5".
    DIC(M_CARD, dicM_Card, CARD_ID);
    DIC(L_CARD, dicL_Card, ID);
    // GetUserTableAPI names this column again when it merges the stored rows, as it does for the
    // avatar items and the avatar book below. Change both together, or entries under two kinds of
    // keys would mix.
    DIC(L_CARD_POWER, dicL_CardPower, ID_CARD_ID);
    DIC(M_ASSET_BUNDLE_LIST, dicM_AssetBundleList, ASSET_BUNDLE_NAME);  // never filled
    DIC(M_ASSET_BUNDLE_LIST_2, dicM_AssetBundleList2, ASSET_BUNDLE_NAME);
    DIC(U_TUTORIAL, dicU_Tutorial, TUTORIAL_ID);
    DIC(M_AVATAR_ITEM, dicM_AvatarItem, AVATAR_ITEM_ID);
    DIC(L_USER_AVATAR_ITEM, dicL_UserAvatarItem, ID);
    DIC(L_USER_AVATAR_BOOK, dicL_UserAvatarBook, AVATAR_ITEM_ID);
    DIC(M_BACKGROUND, dicM_Background, BG_ID);
    DIC(M_CHARA_SOUND, dicM_CharaSound, SE_KEY_NAME);
    DIC(M_TALK, dicM_Talk, TALK_ID);
    DIC(M_CHAT_STAMP, dicM_ChatStamp, ID);
    DIC(M_GUILD_ICON, dicM_GuildIcon, ID);

#undef ONE
#undef LIST
#undef DIC
};

/// The short way to the tables in memory.
inline ZT_GameData& gameData() { return ZT_GameData::getInstance(); }

// --- details -----------------------------------------------------------------------------------------------------------------

template <class T>
void ZT_GameData::setParam(const JsonValue& dicJson) {
    auto record = getParam<T>();
    // The record is filled in place and not replaced, so its holders see the new values too.
    if (record && !dicJson.isNone()) fillRecord(*record, dicJson);
}

template <class T>
void ZT_GameData::setParams(const JsonValue& dicJson) {
    if (const Slot* slot = find(typeDataList_, detail::className<T>())) slot->set(dicJson);
}

template <class T>
void ZT_GameData::setParamDic(const JsonValue& dicJson, std::string_view sKeyParam) {
    const Slot* slot = find(typeDataDic_, detail::className<T>());
    // The column is checked before set is called, as set would clear the table for rows that have
    // no such key.
    if (slot && slot->type->column(sKeyParam)) slot->set(dicJson, sKeyParam);
}

template <class T>
void ZT_GameData::copyParam(const Ref<T>& data) {
    auto record = getParam<T>();
    if (record && data) record->copy(*data);
}

template <class T>
void ZT_GameData::copyParams(const Ref<ListOf<T>>& data) {
    auto list = getParams<T>();
    // assign must not read from the list it is changing, so a list handed back to itself is left
    // alone.
    if (list && data && list.get() != data.get()) list->assign(data->begin(), data->end());
}

template <class T>
Ref<ListOf<T>> ZT_GameData::mergeParams(const Ref<ListOf<T>>& listSrc) {
    auto list = getParams<T>();
    // Appends without looking for repeats: 3 records and 2 more give 5, even if two share an id.
    if (list && listSrc) list->insert(list->end(), listSrc->begin(), listSrc->end());
    return list;
}

template <class T>
Ref<DicOf<T>> ZT_GameData::mergeParamDic(const Ref<DicOf<T>>& dicSrc) {
    auto dic = getParamDic<T>();
    if (dic)
        for (auto& [key, record] : dicSrc) dic->set(key, record);
    // Null if the class has no dictionary or init hasn't run; the entries of dicSrc are then not
    // taken over.
    return dic;
}
