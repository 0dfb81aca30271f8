#pragma once
#include "data/Record.h"
#include "engine/base/Format.h"

// Friends, guilds, the guild raid and PvP matches.

/// Another player as this one sees him: a friend, an applicant, a search result or a helper for a quest.
struct L_FRIEND : Record<L_FRIEND> {
    INT(USER_ID, -1);
    INT(TYPE, -1);      // character
    INT(STATE_ID, -1);  // 1 friend, 2 applied to, 3 cancelled, 4 blocked, 5 refused, 6 refused us, 7 applied, 9 other
    TXT(FRIEND_NAME, "");
    TXT(COMMENT, "");
    INT(LV, -1);
    INT(LEADER_CARD_ID, -1);
    INT(CARD_ATTRIBUTE_TYPE, 0);
    INT(CARD_LV, -1);
    INT(CARD_EXP, -1);
    INT(LIMIT_BREAK_COUNT, -1);
    INT(HP, 0);
    INT(ATT, 0);
    INT(DEF, 0);
    INT(HP_BONUS, 0);
    INT(ATT_BONUS, 0);
    INT(DEF_BONUS, 0);
    INT(SKILL_LV, 0);
    TXT(SKILL_NAME, "");
    TXT(SKILL_EXPLAIN, "");
    TXT(LAST_CHEER_DATE, "");
    TXT(LAST_ACCESS_DATE, "");
    TXT(AVATAR_ASSET_NAME, "");
    TXT(AVATAR_ASSET_PATH, "");
    TXT(HAIR_ASSET_NAME, "");
    TXT(HAIR_ASSET_PATH, "");
    TXT(CLOTHE_ASSET_NAME, "");
    TXT(CLOTHE_ASSET_PATH, "");
    TXT(LEFT_ASSET_NAME, "");
    TXT(LEFT_ASSET_PATH, "");
    TXT(RIGHT_ASSET_NAME, "");
    TXT(RIGHT_ASSET_PATH, "");
    INT(FAVORITE, -1);
    INT(IS_NEW, -1);
    INT(ENABLE, -1);
    INT(HAIR_ID, 0);
    INT(CLOTHE_ID, 0);
    INT(LEFT_ID, 0);
    INT(RIGHT_ID, 0);
    INT(HAIR_SP_TYPE, -1);
    INT(CLOTHE_SP_TYPE, -1);
    INT(LEFT_SP_TYPE, -1);
    INT(RIGHT_SP_TYPE, -1);
    INT(SPECIAL_TYPE, 0);        // 1: the leader card is special for the quest
    INT(EVENT_SPECIAL_TYPE, 0);  // 1: it is special for the event
    TXT(USER_CLASS, "");         // title
    INT(GUILD_ID, 0);
    TXT(GUILD_NAME, "");
    INT(DECK_ID, 0);  // the deck that this helper was sent for

    L_FRIEND() = default;
    L_FRIEND(int userId, int type, int stateId, const Text& friendName, const Text& comment, int lv, int leaderCardId,
             int cardAttributeType, int cardLv, int cardExp, int limitBreakCount, int hp, int att, int def, int hpBonus, int attBonus,
             int defBonus, int skillLv, const Text& skillName, const Text& skillExplain, const Text& lastCheerDate,
             const Text& lastAccessDate, const Text& avatarAssetName, const Text& avatarAssetPath, const Text& hairAssetName,
             const Text& hairAssetPath, const Text& clotheAssetName, const Text& clotheAssetPath, const Text& leftAssetName,
             const Text& leftAssetPath, const Text& rightAssetName, const Text& rightAssetPath, int favorite, int isNew, int enable,
             int hairSpType, int clotheSpType, int leftSpType, int rightSpType)
        : USER_ID(userId), TYPE(type), STATE_ID(stateId), FRIEND_NAME(friendName), COMMENT(comment), LV(lv), LEADER_CARD_ID(leaderCardId),
          CARD_ATTRIBUTE_TYPE(cardAttributeType), CARD_LV(cardLv), CARD_EXP(cardExp), LIMIT_BREAK_COUNT(limitBreakCount), HP(hp),
          ATT(att), DEF(def), HP_BONUS(hpBonus), ATT_BONUS(attBonus), DEF_BONUS(defBonus), SKILL_LV(skillLv), SKILL_NAME(skillName),
          SKILL_EXPLAIN(skillExplain), LAST_CHEER_DATE(lastCheerDate), LAST_ACCESS_DATE(lastAccessDate),
          AVATAR_ASSET_NAME(avatarAssetName), AVATAR_ASSET_PATH(avatarAssetPath), HAIR_ASSET_NAME(hairAssetName),
          HAIR_ASSET_PATH(hairAssetPath), CLOTHE_ASSET_NAME(clotheAssetName), CLOTHE_ASSET_PATH(clotheAssetPath),
          LEFT_ASSET_NAME(leftAssetName), LEFT_ASSET_PATH(leftAssetPath), RIGHT_ASSET_NAME(rightAssetName),
          RIGHT_ASSET_PATH(rightAssetPath), FAVORITE(favorite), IS_NEW(isNew), ENABLE(enable), HAIR_SP_TYPE(hairSpType),
          CLOTHE_SP_TYPE(clotheSpType), LEFT_SP_TYPE(leftSpType), RIGHT_SP_TYPE(rightSpType), USER_CLASS(none) {}
};

/// The guild that the player belongs to or is dealing with.
struct U_GUILD : Record<U_GUILD> {
    INT(ID, 0);
    TXT(NAME, "");
    INT(MEMBER, 0);
    INT(LEADER_ID, 0);
    TXT(SUB_LEADER_ID, "");
    INT(FIGHTING_POWER, 0);
    INT(POLICY, 0);        // 0 slow, 1 normal, 2 assault
    INT(SUBSCRIPTION, 0);  // who applies is taken by 0 the leader, 1 at once
    TXT(COMMENT, "");
    INT(STATE, 0);
    INT(ICON_ID, 0);
    INT(RANK, 0);
};

/// The player's own membership.
struct U_GUILD_MEMBER : Record<U_GUILD_MEMBER> {
    INT(ID, 0);
    INT(GUILD_ID, 0);
    INT(USER_ID, 0);
    INT(SUBSCRIBE_STATE, 0);  // 0 free, 1 member, 2 applying, 3 left, 4 expelled, 5 dismissed, 6 scouted
    INT(POSITION, 0);         // 1 leader, 2 sub-leader
    INT(FIGHTING_POWER, 0);
    TXT(FIGHTING_POWER_DATE, "");
    TXT(REMOVAL_DATE, "");
    TXT(INS_DATE, none);
    INT(LAST_CHAT_ID, 0);
    INT(SORT_TYPE, 0);
};

/// A guild in lists.
struct L_GUILD : Record<L_GUILD> {
    INT(ID, 0);
    TXT(NAME, "");
    INT(MEMBER, 0);
    INT(LEADER_ID, 0);
    TXT(LEADER_NAME, none);
    INT(FIGHTING_POWER, 0);
    TXT(SUB_LEADER_ID, "");
    INT(POLICY, 0);
    INT(SUBSCRIPTION, 0);
    TXT(COMMENT, "");
    INT(STATE, 0);
    INT(SUBSCRIBE_STATE, 0);  // the player's state towards this guild, as in U_GUILD_MEMBER
    INT(ICON_ID, 0);
    INT(RANK, 0);
};

/// A member, applicant or scouted player of a guild.
struct L_GUILD_MEMBER : Record<L_GUILD_MEMBER> {
    INT(ID, 0);
    INT(GUILD_ID, 0);
    INT(USER_ID, 0);
    TXT(USER_NAME, "");
    INT(SUBSCRIBE_STATE, 0);  // as in U_GUILD_MEMBER
    INT(POSITION, 0);         // as in U_GUILD_MEMBER
    INT(FIGHTING_POWER, 0);
    TXT(FIGHTING_POWER_DATE, "");
    INT(TYPE, 0);
    TXT(COMMENT, "");
    INT(LV, 0);
    INT(LEADER_CARD_ID, 0);
    INT(CARD_ATTRIBUTE_TYPE, 0);
    INT(CARD_LV, 0);
    INT(HP, 0);
    INT(ATT, 0);
    INT(DEF, 0);
    TXT(LAST_ACCESS_DATE, "");
    INT(HAIR_ID, 0);
    INT(CLOTHE_ID, 0);
    INT(LEFT_ID, 0);
    INT(RIGHT_ID, 0);
    TXT(USER_CLASS, "");
    TXT(GUILD_NAME, "");
};

/// A line of the guild chat.
struct L_GUILD_CHAT : Record<L_GUILD_CHAT> {
    INT(USER_ID, 0);
    TXT(USER_NAME, "");
    INT(TYPE, 0);
    INT(CHAT_TYPE, 0);     // 0 system, 1 stamp, 2 message, 3 line with the date
    TXT(CHAT_DETAIL, "");  // message, or id of the stamp
    TXT(CHAT_DATE, "");
    INT(POS_Y, 0);  // in the chat view
};

/// A friend or guild mate who may support a raid battle.
struct L_GUILD_FRIEND : Record<L_GUILD_FRIEND> {
    INT(USER_ID, 0);
    TXT(FRIEND_NAME, "");
    INT(LV, 0);
    INT(STATE_ID, 0);  // as in L_FRIEND
    INT(SPECIAL_TYPE, 0);
    INT(EVENT_SPECIAL_TYPE, 0);
    INT(LEADER_CARD_ID, 0);
    INT(CARD_ATTRIBUTE_TYPE, 0);
    INT(CARD_LV, 0);
    INT(TYPE, 0);  // character
    TXT(LAST_ACCESS_DATE, "");
    TXT(LAST_CHEER_DATE, "");
    INT(ATT, 0);
    INT(DEF, 0);
    INT(HP, 0);
    INT(ATT_BONUS, 0);
    INT(DEF_BONUS, 0);
    INT(HP_BONUS, 0);
    TXT(COMMENT, "");
    INT(DECK_ID, 0);  // the deck that this helper was sent for
};

/// An emblem for guilds.
struct M_GUILD_ICON : Record<M_GUILD_ICON> {
    INT(ID, 0);
    TXT(NAME, "");
    TXT(ASSET_PATH, "");
    TXT(ASSET_NAME, "");
    TXT(START_DATE, "");
    TXT(END_DATE, "");
    INT(SORT_NO, 0);
};

/// A stamp for the guild chat.
struct M_CHAT_STAMP : Record<M_CHAT_STAMP> {
    INT(ID, 0);
    TXT(NAME, "");
    INT(CATEGORY, 0);
    INT(TYPE, 0);  // 0 a picture, 1 an object template
    TXT(ASSET_PATH, "");
    TXT(ASSET_NAME, "");
    TXT(START_DATE, "");
    TXT(END_DATE, "");
    INT(SORT_NO, 0);
};

/// A stamp that the player may use.
struct L_CHAT_STAMP : Record<L_CHAT_STAMP> {
    INT(STAMP_ID, 0);
    INT(SORT_NO, 0);
    TXT(START_DATE, "");
    TXT(END_DATE, "");
};

/// The guild's state in the running raid; the first row counts.
struct L_GUILD_RAID_STATUS : Record<L_GUILD_RAID_STATUS> {
    INT(EVENT_ID, 0);
    INT(GUILD_RANK, 0);
    INT(BATTLE_CNT, 0);  // challenges left
    INT(MAX_BATTLE_CNT, 0);
    INT(LOOP_CNT, 0);
    TXT(TITLE_ASSET_PATH, "");
    TXT(TITLE_ASSET_NAME, "");
    TXT(RANKING_WEB_URL, "");
    TXT(HELP_WEB_URL, "");
    TXT(REWARD_WEB_URL, "");
    INT(MUSIC_ID, 0);
    INT(BATTLE_MUSIC_ID, 0);
    TXT(RESOURCES_BGM_PATH, "");
    TXT(RESOURCES_BGM_FILE_NAME, "");
    TXT(BATTLE_RESOURCES_BGM_PATH, "");
    TXT(BATTLE_RESOURCES_BGM_FILE_NAME, "");
    INT(LEADER_CARD_SERIES_ID, 0);
    INT(CARD_SERIES_ID, 0);
    INT(IS_COMBO, 0);
    TXT(START_DATE, "");
    TXT(END_DATE, "");
    TXT(VIEW_END_DATE, "");
    INT(IS_BATTLE_LIMIT, 0);  // which message tells that none is left
    INT(IS_RANKING, 0);
};

/// A boss of the running raid.
struct L_GUILD_RAID_ENEMY : Record<L_GUILD_RAID_ENEMY> {
    INT(ORDER_NO, 0);  // place on the raid map
    INT(RAID_ENEMY_ID, 0);
    INT(STATE, 0);  // 0 beaten, 1 the present target, else not yet reachable
    INT(HP_MAX, 0);
    INT(HP, 0);
    INT(TOTAL_ATTACK_HP, 0);
    TXT(ENEMY_NAME, "");
    TXT(DISCRIPTION, "");
    INT(ATTRIBUTE, 0);
    INT(LOOP_CNT, 0);
    INT(LIMIT_TURN, 0);
    INT(COMBO_CNT, 0);
    TXT(ENEMY_ASSET_PATH, "");
    TXT(ENEMY_ASSET_NAME, "");
    TXT(ENEMY_DETAIL_ASSET_PATH, "");
    TXT(ENEMY_DETAIL_ASSET_NAME, "");
    TXT(DETAIL_REWARD_ICON_ASSET_PATH, "");
    TXT(DETAIL_REWARD_ICON_ASSET_NAME, "");  // parted by commas
    INT(REWARD_ID, 0);
};

/// A guild mate's attack on a boss.
struct L_GUILD_RAID_ENEMY_BATTLE_LOG : Record<L_GUILD_RAID_ENEMY_BATTLE_LOG> {
    INT(USER_ID, 0);
    TXT(USER_NAME, "");
    TXT(ENEMY_NAME, "");
    INT(ATTACK_HP, 0);
    INT(IS_LAST_ATTACK, 0);
    TXT(DATE, "");
};

/// The outcome of a fight, still to be shown.
struct L_GUILD_RAID_RESULT : Record<L_GUILD_RAID_RESULT> {
    INT(RAID_ENEMY_ID, 0);
    INT(STATE, 0);  // 0 beaten, 1 survived
    INT(HP_MAX, 0);
    INT(HP, 0);
    INT(TOTAL_ATTACK_HP, 0);
    INT(SCORE, 0);
    TXT(ENEMY_NAME, "");
    TXT(DISCRIPTION, "");
    INT(ATTRIBUTE, 0);
    INT(LOOP_CNT, 0);
    INT(LIMIT_TURN, 0);
    TXT(ENEMY_DETAIL_ASSET_PATH, "");
    TXT(ENEMY_DETAIL_ASSET_NAME, "");
    TXT(DETAIL_REWARD_ICON_ASSET_PATH, "");
    TXT(DETAIL_REWARD_ICON_ASSET_NAME, "");  // parted by commas
    INT(REWARD_ID, 0);
};

/// The news that a guild mate has beaten a boss, still to be shown.
struct L_GUILD_RAID_RESULT_MEMBER : Record<L_GUILD_RAID_RESULT_MEMBER> {
    INT(RAID_ENEMY_ID, 0);
    INT(USER_ID, 0);
    TXT(USER_NAME, "");
    TXT(ENEMY_NAME, "");
    TXT(DETAIL_REWARD_ICON_ASSET_PATH, "");
    TXT(DETAIL_REWARD_ICON_ASSET_NAME, "");  // parted by commas
    INT(REWARD_ID, 0);
};

/// A reward of the running raid.
struct L_GUILD_RAID_REWARD : Record<L_GUILD_RAID_REWARD> {
    INT(REWARD_ID, 0);
    TXT(REWARD_ASSET_PATH, "");
    TXT(REWARD_ASSET_NAME, "");
    INT(ITEM_NUM, 0);
};

/// A card of the player that has already fought in the running raid.
struct L_GUILD_RAID_USE_CARD : Record<L_GUILD_RAID_USE_CARD> {
    INT(ID_CARD_ID, 0);  // the owned card
};

/// How often a player cleared a PvP match.
struct U_PVP_DETAIL : Record<U_PVP_DETAIL> {
    INT(PLAYER_ID, -1);
    INT(CLEAR_COUNT, -1);
};

/// The player's PvP season and the match under way.
struct L_TEMP_PVP_STATUS : Record<L_TEMP_PVP_STATUS> {
    INT(ID, 0);
    INT(PLAYER_ID, 0);  // the opponent
    INT(DECK_ID, 0);
    INT(IS_PLAYING, 0);  // 1 from the start of a match until it was reported, then 2
    INT(IS_EDIT, 0);     // 1: a test match, not reported
    INT(IS_HOLDING, 0);  // 1 while the season is held
    TXT(ERR_MESSAGE, "");
    INT(WIN_COUNT, 0);
    INT(LOSE_COUNT, 0);
    INT(WINNING_STREAK, 0);
    INT(WINNING_STREAK_MAX, 0);
    INT(BP_COUNT, 0);  // battle points at BP_HEAL_TIME
    TXT(BP_HEAL_TIME, "");
    INT(RECOVERY_ERROR, 0);
};

/// A player of the match.
struct L_TEMP_PVP_USER : Record<L_TEMP_PVP_USER> {
    INT(PLAYER_ID, 0);
    INT(TEAM_ID, 0);  // 1 is the player's own
    INT(CHARACTER_ID, 0);
    INT(HAIR_ID, 0);
    INT(CLOTHE_ID, 0);
    INT(LEFT_ID, 0);
    INT(RIGHT_ID, 0);
};

/// A card of a player of the match.
struct L_TEMP_PVP_DECK : Record<L_TEMP_PVP_DECK> {
    INT(PLAYER_ID, 0);
    INT(COST, 0);        // above 0: takes part
    INT(DECK_ORDER, 0);  // 1 to 9, three cards a group, led by its first
    INT(CARD_ID, 0);
    TXT(CARD_NAME, "");
    INT(TYPE, 0);
    INT(RARE, 0);
    INT(HP, 0);
    INT(ATT, 0);
    INT(DEF, 0);
    INT(SKILL_ID, 0);
    INT(SKILL_LV, 0);
    INT(SKILL_TRIGGER, 0);
    INT(SKILL_POINT, 0);
    TXT(SKILL_SE, "");
    INT(IS_LEADER, 0);
    INT(CARD_ATTRIBUTE_TYPE, 0);
};

/// An opponent on offer.
struct L_TEMP_PVP_OPPENENT : Record<L_TEMP_PVP_OPPENENT> {
    INT(USER_ID, 0);
    INT(TYPE, 0);  // character
    INT(STATE_ID, 0);
    TXT(FRIEND_NAME, "");
    TXT(COMMENT, "");
    INT(LV, 0);
    INT(LEADER_CARD_ID, 0);
    INT(CARD_LV, 0);
    INT(CARD_EXP, 0);
    INT(LIMIT_BREAK_COUNT, 0);
    INT(HP, 0);
    INT(ATT, 0);
    INT(DEF, 0);
    INT(SKILL_LV, 0);
    TXT(SKILL_NAME, "");
    TXT(SKILL_EXPLAIN, "");
    TXT(LAST_CHEER_DATE, "");
    TXT(LAST_ACCESS_DATE, "");
    TXT(AVATAR_ASSET_NAME, "");
    TXT(AVATAR_ASSET_PATH, "");
    TXT(HAIR_ASSET_NAME, "");
    TXT(HAIR_ASSET_PATH, "");
    TXT(CLOTHE_ASSET_NAME, "");
    TXT(CLOTHE_ASSET_PATH, "");
    TXT(LEFT_ASSET_NAME, "");
    TXT(LEFT_ASSET_PATH, "");
    TXT(RIGHT_ASSET_NAME, "");
    TXT(RIGHT_ASSET_PATH, "");
    INT(FAVORITE, 0);
    INT(IS_NEW, 0);
    INT(ENABLE, 0);
    INT(HAIR_SP_TYPE, 0);
    INT(CLOTHE_SP_TYPE, 0);
    INT(LEFT_SP_TYPE, 0);
    INT(RIGHT_SP_TYPE, 0);
    FLT(SONG_AVE, 0);
    TXT(WIN_ITEM_ASSET_NAME, "");
    TXT(WIN_ITEM_ASSET_PATH, "");
    TXT(WIN_ITEM_NUM, "");
    INT(STRENGTH, 0);  // 1 weak, 2 equal, 3 strong
    INT(CARD_ATTRIBUTE_TYPE, 0);
    INT(WIN_CARD_ATTRIBUTE_TYPE, 0);  // below 0: the reward is no card
};

/// A reward of the match.
struct L_TEMP_PVP_RESULT_ITEM : Record<L_TEMP_PVP_RESULT_ITEM> {
    INT(ITEM_TYPE, -1);
    TXT(ITEM_NAME, "");
    INT(ITEM_COUNT, -1);
    TXT(ITEM_SPRITE_NAME, "");
    TXT(ITEM_ASSET_NAME, "");
    TXT(ITEM_ASSET_PATH, "");
};

/// An entry of a simulated match's log: its values as text, joined by commas.
struct L_TEMP_PVP_LOG : Record<L_TEMP_PVP_LOG> {
    INT(LOG_TYPE, 0);
    TXT(LOG_DATA, "");

    L_TEMP_PVP_LOG() = default;
    L_TEMP_PVP_LOG(int type, Text data) : LOG_TYPE(type), LOG_DATA(std::move(data)) {}
    /// Appends a value. The first call replaces what the entry was made or loaded with.
    void addLogData(const FormatArg& value);

private:
    Text built_;
};
