#pragma once
#include "core/ZT_Def.h"

/// The vocabulary of board and battle. Times are seconds at normal speed. The numbers of the enumerations stand in tables and
/// saved games, so they never change.
namespace ZT_QuestDef {
using ZT_Def::operator==;  // a column compares with a member: `skill->SKILL_TYPE == E_SKILL::HEAL`

// The board.
inline constexpr float TIME_MOVE_WALK = 0.25f, TIME_MOVE_SKATE = 0.3f;
inline constexpr float Y_OFFSET_WALK_MIDPOINT = 1.5f;
inline constexpr float TIME_WARP_IN = 0.3f, TIME_WARP_OUT = 0.1f, TIME_WARP_OUT_WAIT = 0.2f, TIME_WARP_MOVE = 0.7f, TIME_WARP_JUMP = 0.5f;
inline constexpr float SPEED_NORMAL = 1, SPEED_UP = 1.5f;
inline constexpr float INTERVAL_TILE_Z_POS = 1;
inline constexpr int PROGRESS_BAR_W = 410, PROGRESS_BAR_H = 16;
inline constexpr float TIME_MAP_LONG_TAP = 0.3f;
inline constexpr int TILE_JUMP_LARGE_SIZE = 2;
inline constexpr float GRAPHIC_SCALE_HEIGHT = 0.4f, GRAPHIC_SCALE_WIDTH = 0.457746f;
inline constexpr float PRIORITY_TILE = 0, PRIORITY_GIMMICK = 0.1f, PRIORITY_ITEM = 0.2f, PRIORITY_ENEMY = 0.4f, PRIORITY_FRIEND = 0.7f,
                       PRIORITY_PLAYER = 0.8f;

// The battle.
inline constexpr int DECK_CARD_NUM_MAX = 10;
inline constexpr int MAX_ATTACK_CARD = 3;  // in a turn
inline constexpr int MIN_DAMAGE = 1;
inline constexpr float TIME_MOVE_CARD = 0.2f;          // to or from its circle
inline constexpr float TIME_ATTACK_WAIT = 0.5f;        // after a normal attack
inline constexpr float TIME_ATTACK_WAIT_SKILL = 1;     // after one that a skill follows
inline constexpr float TIME_SKILL_WAIT = 0.7f;         // after a skill
inline constexpr float TIME_REPEAT_WAIT = 0.2f;        // between the hits of one
inline constexpr float TIME_COMBO_WAIT = 0.7f;         // after a skill in a combo
inline constexpr float TIME_ENEMY_DEAD = 0.6f, TIME_MOVE_EFFECT = 0.3f, TIME_SKILL_NAME = 1;
inline constexpr float SCALE_ATK_CARD = 1.5f, SCALE_ENEMY = 0.7f;
inline constexpr int SIZE_HP_BAR_W = 557;
inline constexpr float SPEED_CIRCLE_ROT_MIN = 0.75f, SPEED_CIRCLE_ROT_MAX = 1.5f;
inline constexpr float RATE_BASE_ATTACK_HIT = 100;  // percent
inline constexpr float DEFAULT_CRITICAL_RATIO = 1, CRITICAL_RATIO = 2;
inline constexpr float DAMAGE_SHAKE_TIME = 0.5f, DAMAGE_SHAKE_WIDTH = 40;
inline constexpr int MULTIPLE_SE_PLAY_NUM = 1;
inline constexpr int NOT_DENY_CONTINUE = 0;
inline constexpr float BATTLE_RATIO_TIME_NORMAL = 1, BATTLE_RATIO_TIME_SKIP = 0.2f;

inline constexpr int CIRCLE_NUM = 3, CIRCLE_JUDGE_LV_MAX = 8;
inline constexpr int CIRCLE_SYMBOL_BONUS[] = {10, 20, 30};  // by E_ATTACKER_VOLUME
inline constexpr float CIRCLE_QUICK_TIME = 0;
inline constexpr int CIRCLE_QUICK_BONUS = 30;

// From which damage on a number is shown in which size.
inline constexpr int FONT_SIZE_DAMAGE_S = 0, FONT_SIZE_DAMAGE_M = 1000, FONT_SIZE_DAMAGE = 5000, FONT_SIZE_DAMAGE_L = 10000,
                     FONT_SIZE_DAMAGE_LL = 20000;
inline constexpr int FONT_SIZE_FRY_MESSAGE_S = 24, FONT_SIZE_FRY_MESSAGE_M = 28, FONT_SIZE_FRY_MESSAGE = 32, FONT_SIZE_FRY_MESSAGE_L = 38,
                     FONT_SIZE_FRY_MESSAGE_LL = 48;
inline constexpr int FONT_SIZE_SKILL_NAME = 50;
inline constexpr char FONT_DAMAGE_WEAK[] = "WEAK", FONT_DAMAGE_RESIST[] = "RESIST", FONT_DAMAGE_CRITICAL[] = "CRITICAL";

// Floating texts; an amount follows those that end in a line break.
inline constexpr char FRY_MESS_MISS[] = "ミス！";
inline constexpr char FEY_MESS_COOLTIME[] = "ｸｰﾙﾀｲﾑ\n";
inline constexpr char FEY_MESS_SKILL_POINT_UP[] = "ｽｷﾙﾎﾟｲﾝﾄ\nUP", FEY_MESS_SKILL_POINT_DOWN[] = "ｽｷﾙﾎﾟｲﾝﾄ\nDOWN";
inline constexpr char FEY_MESS_EXP[] = "経験値\n", FEY_MESS_GP[] = "GP\n", FEY_MESS_YELL[] = "エール\n";
inline constexpr char FEY_MESS_EFFECT_RELEASE[] = "効果解除", FEY_MESS_GUARD[] = "GUARD";
inline constexpr char FRY_MESS_NOTE[] = "♪{0}", FRY_MESS_HEART[] = "♥{0}", FRY_MESS_STAR[] = "★{0}";

// Bundles.
inline constexpr char ASSETBUNDLE_AREA[] = "area_";
inline constexpr char ASSETBUNDLE_PATH_QUEST[] = "quest";
inline constexpr char ASSETBUNDLE_PATH_UIPARTS_02[] = "uiparts02";
inline constexpr char ASSETBUNDLE_PATH_BATTLE_EFFECT[] = "battle_effect_001";
inline constexpr char ASSETBUNDLE_PATH_BATTLE_PREFABS[] = "battle_prefabs";
inline constexpr char ASSETBUNDLE_PATH_UIPARTS_NAVI[] = "uiparts_navigation";

// Objects of the scene.
inline constexpr char HIERARCHY_3D_WORLD[] = "3DWorld";
inline constexpr char HIERARCHY_QUEST_UI[] = "Quest_UI";
inline constexpr char HIERARCHY_BATTLE_UI[] = "Battle_UI";
inline constexpr char HIERARCHY_RANKING_UI[] = "Ranking_UI";
inline constexpr char HIERARCHY_BATTLE_EFFECT[] = "Battle_UI/PlayerArea/Effect";
inline constexpr char HIERARCHY_BATTLE_CIRCLE[] = "Battle_UI/PlayerArea/CircleArea";
inline constexpr char HIERARCHY_BATTLE_DECK_BASE[] = "Battle_UI/PlayerArea/Under/Deck_Base";
inline constexpr char HIERARCHY_BATTLE_PLAYER[] = "Battle_UI/PlayerArea";
inline constexpr char HIERARCHY_BATTLE_PLAYER_POINT[] = "Battle_UI/PlayerArea/PlayerPoint";

// Effects, as M_EFFECT names them.
inline constexpr char EFFECT_PLAYER_ATK[] = "PlayerNormal";
inline constexpr char EFFECT_ENEMY_ATK[] = "EnemyNormal";
inline constexpr char EFFECT_BONUS_BUF_ATK[] = "SkillBuffSingle";
inline constexpr char EFFECT_BONUS_HEAL[] = "SkillHeal";
inline constexpr char EFFECT_BONUS_SKILL_POINT[] = "SkillPoint";
inline constexpr char EFFECT_STATE_POISON[] = "Damage_Poison";
inline constexpr char EFFECT_STATE_CONFUSION[] = "Damage_Confusion";
inline constexpr char EFFECT_SCORE_GET[] = "ScoreGet";
inline constexpr char EFFECT_SKILL_BARRIER[] = "SkillBarrier";

// Music, and the sounds in the bundle of a stage.
inline constexpr char BGM_STAGE[] = "Music_{0}";
inline constexpr float BGM_FADE_IN_TIME = 0.5f;
inline constexpr char SE_INCREASE[] = "Sound_Increase";
inline constexpr char SE_S_JUMP[] = "Sound_Jump";
inline constexpr char SE_L_JUMP[] = "Sound_LargeJump";
inline constexpr char SE_S_DAMAGE[] = "Sound_SmallDamage";
inline constexpr char SE_L_DAMAGE[] = "Sound_LargeDamage";
inline constexpr char SE_WARP[] = "Sound_Warp";
inline constexpr char SE_RECOVERY[] = "Sound_Recovery";

// Windows.
inline constexpr char WIN_QUEST_RETIRE[] = "Win_QuestRetire";
inline constexpr char WIN_QUEST_RE_RETIRE[] = "Win_ReQuestRetire";
inline constexpr char WIN_BATTLE_CONTINUE[] = "Win_Continue";
inline constexpr char WIN_BATTLE_RE_CONTINUE[] = "Win_ReContinue";
inline constexpr char WIN_BATTLE_USE_NOZACOIN[] = "Win_UseNozaCoin";
inline constexpr char WIN_BATTLE_NOT_NOZACOIN[] = "Win_NotNozaCoin";
inline constexpr char WIN_BATTLE_RETIRE[] = "Win_BattleRetire";
inline constexpr char WIN_BATTLE_RE_RETIRE[] = "Win_ReBattleRetire";

/// PLAYER is the party as a whole.
enum class E_CHARA_TYPE { PLAYER, CARD, ENEMY, ALL };
/// POIZON hurts at the end of a turn, GIMMICK on a tile.
enum class E_ATK_TYPE { NORMAL, SKILL, COUNTER, POIZON, GIMMICK, MAX };
enum class E_BATTLE_MODE { NORMAL, AUTO, MAX };
/// Where a costume's skill acts.
enum class E_SCENE { NONE, BATTLE, QUEST, ALL };
enum class E_TARGET_RANGE { ZERO, ONE, TWO, THREE, ALL = 99 };
enum class E_TARGET_SEARCH_TYPE { WEIGHT, RANDOM };
/// A skill of MY_TYPE has the attribute of whoever uses it.
enum class E_ATTRIBUTE { NOT, MARS, MERCURY, JUPITER, SUN, MONTH, MY_TYPE = 99 };
/// On a circle: a star gives skill points, a note raises the attack, a heart heals.
enum class E_ATTACKER_SYMBOL { STAR, NOTE, HEART, MAX };
enum class E_ATTACKER_VOLUME { SMALL, MIDDLE, BIG, MAX };
enum class E_RANKING { NONE, HI, LOW, HI_LOW };
enum class E_OBJECT_TYPE { NONE, COIN, ENEMY_GROUP };
enum class E_UNLOCK_KEY_STATUS { NONE, ACTIVE, WAIT, GET };
/// Bits that combine.
enum class E_MOVE_DIR { DEAD_END, R_UP, R_DOWN, R_FREE, L_UP, L_DOWN = 8 };
enum class E_ITEM { TREASURE = 1, GP = 101, YELL, CARD = 201, AVATAR, MATERIAL, NOTE = 301, EXP, UNLOCK_KEY, MAX };
enum class E_GP_TYPE { NONE, GOLD, SILVER };
enum class E_ITEM_RANK { NONE, BRONZE, SILVER, GOLD, NOZACOIN, NOTE = 10, MAX };
enum class E_ENEMY { NORMAL, BOSS, MIMIC };
enum class E_RULE { MAX };
enum class E_DEBUG { C_TIME_ZERO, S_POINT_MAX, S_POINT_ZERO, HP_MAX, HP_ZERO };
enum class E_STATUS_AILMENT {
    ATK_UP, DEF_UP, ATK_DOWN, DEF_DOWN, POISON, DEADLY_POISON, DARKNESS, FREEZE, COUNTER, CONFUSION, ATK_ZERO, DEF_ZERO,
};

/// What can lie on a card or an enemy. The last three only choose what a release takes away.
enum class E_CAST_STATUS {
    BUF_ATK, BUF_DEF, DEB_ATK, DEB_DEF, POIZON, DEADLY_POIZON, DARKNESS, FREEZE, COUNTER, CONFUSION, ZERO_ATK, ZERO_DEF,
    NOMAL_ATK_INVALID, SKILL_ATK_INVALID, BUFF_INVALID, DEBUFF_INVALID, FREEZE_INVALID, ADD_COOLTIME_INVALID,
    BUFF, DEBUFF, ALL,
};
inline constexpr const char* ICON_CAST_STATUS[] = {
    "Battle_StatusIcon_AttackUp.png", "Battle_StatusIcon_DefenseUp.png", "Battle_StatusIcon_AttackDown.png",
    "Battle_StatusIcon_DefenseDown.png", "Battle_StatusIcon_Poison.png", "Battle_StatusIcon_DeadlyPoison.png",
    "Battle_StatusIcon_Darkness.png", "Battle_StatusIcon_Freeze.png", "Battle_StatusIcon_Counter.png",
    "Battle_StatusIcon_Confusion.png", "Battle_StatusIcon_AttackInvalid.png", "Battle_StatusIcon_DefenseInvalid.png",
    "Battle_StatusIcon_N_DamageInvalid.png", "Battle_StatusIcon_S_DamageInvalid.png", "Battle_StatusIcon_BuffInvalid.png",
    "Battle_StatusIcon_DeBuffInvalid.png", "Battle_StatusIcon_FreezeInvalid.png", "Battle_StatusIcon_AddCooltimeInvalid.png",
};
inline constexpr const char* CAST_STATUS_NAME[] = {
    "歌唱力\nUP", "防御力\nUP", "歌唱力\nDOWN", "防御力\nDOWN", "どく", "もうどく", "くらやみ", "フリーズ", "ｶｳﾝﾀｰ",
    "こんらん", "歌唱力\n無効化", "防御力\n無効化", "通常ﾀﾞﾒｰｼﾞ\n無効化", "ｽｷﾙﾀﾞﾒｰｼﾞ\n無効化", "バフ\n無効化", "デバフ\n無効化",
    "フリーズ\n無効化", "ｸｰﾙﾀｲﾑ増加\n無効化",
};

/// Jingles, sounds and voices.
enum class E_BATTLE_SE {
    J_BATTLE_START, J_BATTLE_WIN, J_BATTLE_LOSE, J_QUEST_START, J_QUEST_GOAL, J_GET_NOTE, J_FRIEND_ENCOUNTER, J_POP_UNLOCKKEY,
    J_GET_UNLOCKKEY, S_MAGICAL_SKILL, S_SKILL_COMBO, S_PERFECT, S_GET_COIN, S_ATTACKER_LV_0, S_ATTACKER_LV_1, S_ATTACKER_LV_2,
    S_ATTACKER_LV_3, S_ATTACKER_LV_4, S_ATTACKER_LV_5, S_ATTACKER_LV_6, S_ATTACKER_LV_7, V_LV_UP, V_STG_CLEAR, V_BATTLE_START,
    V_BATTLE_WIN, V_BATTLE_LOSE, MAX,
};
inline constexpr const char* SE_BATTLE_NAME[] = {
    "se_start", "se_end_win", "se_end_lose", "se_quest_start", "se_quest_goal", "se_get_note", "se_friend_encounter",
    "se_pop_unlock_key", "se_get_unlock_key", "se_cutin_skill", "se_skill_combo", "se_gauge_perfect", "se_get_coin", "se_gauge_level_1",
    "se_gauge_level_2", "se_gauge_level_3", "se_gauge_level_4", "se_gauge_level_5", "se_gauge_level_6", "se_gauge_level_7",
    "se_gauge_level_8", "voice_lv_up", "voice_clear", "voice_start", "voice_end_win", "voice_end_lose",
};

enum class E_SKILL {
    NONE, ATK, HEAL, BUFF, DEBUFF, PLUS_COOLTIME, MINUS_COOLTIME, PLUS_SKILLPOINT, MINUS_SKILLPOINT, BUFF_RELEASE, DEBUFF_RELEASE,
    REPEAT_ATTACK, COUNTER_ATTACK,
    POISON = 20, DEADLY_POISON, FREEZE, DARKNESS, CONFUSION,
    PASSIVE_BUFF = 30, PASSIVE_DEBUFF, PASSIVE_SKILL_BUFF, PASSIVE_SKILL_DEBUFF,
    HALVE_POISON = 42,
    PASSIVE_TILE_DAMAGE_S = 50, PASSIVE_TILE_DAMAGE,
    PASSIVE_HP_MAX_UP = 64, PASSIVE_ENDURE,
    ATK_ZERO, DEF_ZERO, NOMAL_ATK_INVALID, SKILL_ATK_INVALID, BUFF_INVALID, DEBUFF_INVALID, FREEZE_INVALID, ADD_COOLTIME_INVALID,
};

/// What the range of a skill's values is applied to. SKILL_VALUE is the effect of the user's last action, DAMAGE what it last took.
enum class E_SKILL_PARAM_BASE_TYPE {
    NONE, SET_VALUE, DEF, ATK, SKILL_VALUE, DAMAGE, MAX_HP, HP, HP_GAP, SKILL_TRIGGER, SKILL_POINT, SKILL_POINT_GAP,
};

/// What a skill acts on. Those above 200 are of costumes, which strengthen one kind of skill of cards or of characters.
enum class E_SKILL_TARGET_PARAM_TYPE {
    NONE, HP, DEF, ATK, MAX_HP, STATUS, COOL_TIME, SKILL_POINT, REPEAT_ATK = 23,
    CARD_S_ATK = 201, CARD_S_REPEAT_ATK, CARD_S_HEAL, CARD_S_BUFF_ATK, CARD_S_BUFF_DEF, CARD_S_COOL_TIME, CARD_S_POISON,
    CARD_S_DEADLY_POISON, CARD_S_FREEZE, CARD_S_DARKNESS, CARD_S_CONFUSION,
    CARD_M_ATK = 221, CARD_M_REPEAT_ATK, CARD_M_HEAL, CARD_M_BUFF_ATK, CARD_M_BUFF_DEF, CARD_M_COOL_TIME, CARD_M_POISON,
    CARD_M_DEADLY_POISON, CARD_M_FREEZE, CARD_M_DARKNESS, CARD_M_CONFUSION,
    BATTLE_S_ATK = 251, BATTLE_S_REPEAT_ATK, BATTLE_S_HEAL, BATTLE_S_BUFF_ATK, BATTLE_S_BUFF_DEF, BATTLE_S_COOL_TIME, BATTLE_S_POISON,
    BATTLE_S_DEADLY_POISON, BATTLE_S_FREEZE, BATTLE_S_DARKNESS, BATTLE_S_CONFUSION,
    BATTLE_M_ATK = 271, BATTLE_M_REPEAT_ATK, BATTLE_M_HEAL, BATTLE_M_BUFF_ATK, BATTLE_M_BUFF_DEF, BATTLE_M_COOL_TIME, BATTLE_M_POISON,
    BATTLE_M_DEADLY_POISON, BATTLE_M_FREEZE, BATTLE_M_DARKNESS, BATTLE_M_CONFUSION,
};

/// Whom a skill reaches. Apart from 40 to 102 each is the number of a set of characters in M_TARGET_SET; a set named MY_ also holds
/// the acting card.
enum class E_TARGET_TYPE {
    NONE, NOZA, JUV, VYX, NIREL, BORUN, SADIA, UNIT = 20,
    ACTIVE = 40, PLAYER, FRIEND, LEADER, PLAYER_FRONT, PLAYER_BACK, NON_ACTIVE, CHARACTER_ALL = 50, ENEMY = 60,
    CHARA_PLAYER = 100, CHARA_FRIEND, CHARA_ALL,
    SET_1001 = 1001, SET_1002, MY_SET_1003, SET_1004, SET_1005, SET_1008 = 1008, MY_SET_1009, MY_SET_1010, SET_1011,
    MY_SET_1240 = 1240, SET_1260 = 1260, MY_SET_1340 = 1340, SET_20000 = 20000,
};
}  // namespace ZT_QuestDef

// Board and battle speak of these in every other line.
using ZT_QuestDef::E_ATK_TYPE;
using ZT_QuestDef::E_BATTLE_SE;
using ZT_QuestDef::E_CAST_STATUS;
using ZT_QuestDef::E_CHARA_TYPE;
using ZT_QuestDef::E_MOVE_DIR;
using ZT_QuestDef::E_SKILL;
using ZT_QuestDef::E_TARGET_RANGE;
using ZT_QuestDef::E_TARGET_SEARCH_TYPE;
using ZT_QuestDef::E_TARGET_TYPE;
