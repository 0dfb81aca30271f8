#pragma once
#include "data/Record.h"

// What one quest, board and battle are played from. Prepare requests deliver it, files keep it for resuming, clear requests
// send part of it back.

/// With what the quest was prepared, to offer the same quest again. Only the client writes it.
struct L_TEMP_PREPARE : Record<L_TEMP_PREPARE> {
    INT(AREA_ID, 0);  // of an event quest: event, its quest and sub-quest
    INT(STAGE_ID, 0);
    INT(QUEST_ID, 0);
    INT(QUEST_SUB_ID, 0);
    INT(DECK_ID, 0);
    INT(FRIEND_ID, 0);
    INT(FIRST_USER_ID, 0);
    INT(USER_RAID_BOSS_ID, 0);
    INT(IS_EVENT, 0);  // 1: an event quest
    INT(USE_STAMINA, 0);
    INT(USER_CARD_CNT, 0);  // cards and costume items owned, to test the boxes before playing again
    INT(USER_COSTUME_CNT, 0);
};

/// The state of the quest being played.
struct L_TEMP_STATUS : Record<L_TEMP_STATUS> {
    INT(ID, 0);
    INT(HP, 0);  // of the whole party
    INT(HP_TOTAL, 0);
    INT(IS_PLAYING, 0);
    INT(IS_CLEAR, 0);
    INT(POINT_X, 0);  // 0, 0: the board has not been entered
    INT(POINT_Y, 0);
    INT(CONTINUE_COUNT, 0);
    INT(QUEST_START_FLAG, 0);  // 1 until the result is reported: the quest can be resumed
    INT(TURN, 1);              // of all battles of the quest
};

/// The stage being played: board, music, damage rates and rules.
struct L_TEMP_STAGE : Record<L_TEMP_STAGE> {
    INT(AREA_ID, 0);  // of an event quest: event, its quest and sub-quest
    INT(STAGE_ID, 0);
    INT(QUEST_ID, 0);
    INT(QUEST_SUB_ID, 0);
    INT(QUEST_MAP_ID, 0);
    TXT(NAME, "");
    INT(EVENT_FLAG, 0);
    INT(TARGET_SET_ID, 0);
    FLT(SMALL_DAMAGE_RATE, -1);
    FLT(BIG_DAMAGE_RATE, -1);
    INT(NOTE_LV, 0);
    TXT(RESOURCES_PATH, "");  // also the bundle of all tiles that name none
    TXT(RESOURCES_BGM_FILE_NAME, "");
    TXT(MAP_DATA, "");
    INT(DENY_CONTINUE, 0);  // not 0: a lost battle ends the quest
    INT(FIRST_USER_ID, 0);
    INT(USER_RAID_BOSS_ID, 0);
    TXT(QUEST_RULE, "");
    INT(HIGH_SCORE, 0);
    FLT(DAMAGE, 0);            // of each step on poisoned ground
    INT(IS_FIXED_VALUE, 0);    // not 0: DAMAGE is a rate, else an amount
    INT(IS_SCORE_RANKING, 0);  // 1 to 3: damage dealt counts as score
    INT(START_TALK_ID, 0);     // 0: none
    TXT(BG_ID, "");
    INT(TIMEZONE, 0);
};

/// A card taken into the quest or raid, with its state in battle.
struct L_TEMP_DECK : Record<L_TEMP_DECK> {
    INT(DECK_ORDER, -1);  // from 1
    INT(CARD_ID, -1);
    TXT(CARD_NAME, "");
    INT(TYPE, -1);
    INT(RARE, -1);
    INT(HP, -1);
    INT(ATT, -1);
    INT(DEF, -1);
    FLT(CRITICAL_RATE, 0);
    INT(COOL_TIME, -1);      // turns of rest after an attack
    INT(TEMP_COOL_TIME, 0);  // turns of rest left
    INT(EX_COOL_TIME, 0);    // turns of rest that skills added
    INT(SKILL_ID, -1);       // 0 or less: none
    INT(SKILL_LV, -1);
    INT(SKILL_TRIGGER, -1);  // skill points it takes
    INT(SKILL_POINT, 0);
    TXT(SKILL_SE, "");
    INT(IS_LEADER, -1);
    INT(IS_FRIEND, -1);  // 1: lent by the friend who joins
    INT(ATTRIBUTE_TYPE, -1);
};

/// A card of a raid deck as its deck screen reads it.
struct L_TEMP_RAID_DECK : Record<L_TEMP_RAID_DECK, L_TEMP_DECK> {};

/// A friend who joins: first the one chosen before the quest, then one met on the board.
struct L_TEMP_FRIEND : Record<L_TEMP_FRIEND> {
    INT(ID, -1);  // number of the tile where the friend waits
    INT(FRIEND_ID, -1);
    TXT(FRIEND_NAME, "");
    INT(LV, -1);
    INT(HP, -1);
    INT(ATT, -1);
    INT(DEF, -1);
    INT(HP_BONUS, 0);
    INT(ATT_BONUS, 0);
    INT(DEF_BONUS, 0);
    INT(LEADER_CARD_ID, -1);
    INT(CARD_ATTRIBUTE_TYPE, 0);
    INT(CARD_LV, -1);
    TXT(CHARACTER_ID, "");
    FLT(SKILL_ID, 0);  // above 0: has a skill
    FLT(SKILL_LV, 0);
    INT(AVATAR_ID, -1);
    INT(HAIR_ID, 0);
    INT(CLOTHE_ID, 0);
    INT(LEFT_ID, 0);
    INT(RIGHT_ID, 0);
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
    INT(IS_FRIEND, 0);
    INT(IS_EXEC, -1);  // 1: the skill has been used
    INT(IS_MEET, -1);
    INT(HAIR_SP_TYPE, -1);
    INT(CLOTHE_SP_TYPE, -1);
    INT(LEFT_SP_TYPE, -1);
    INT(RIGHT_SP_TYPE, -1);
};

/// An enemy figure on the board; meeting it starts a battle.
struct L_TEMP_ENEMY : Record<L_TEMP_ENEMY> {
    INT(ENEMY_GROUP_ID, -1);  // also the number of its tile
    INT(VIEW_ENEMY_ID, -1);
    INT(BATTLE_TYPE, -1);  // 0 normal, 1 boss, 2 mimic
    INT(IS_BATTLE, -1);
    INT(IS_DEFEAT, -1);
    INT(MOVE_PATTERN, -1);  // a digit a turn: 1, 3, 7 and 9 lead as on a telephone's keys
    INT(MOVE_PATTERN_INDEX, -1);
    INT(POINT_X, -1);
    INT(POINT_Y, -1);
    TXT(ASSET_NAME, "");
    TXT(ASSET_PATH, "");
    INT(GIMMICK_TYPE, -1);
};

/// An enemy of a battle, with its present state.
struct L_TEMP_ENEMY_DETAIL : Record<L_TEMP_ENEMY_DETAIL> {
    INT(ENEMY_GROUP_ID, -1);
    INT(APPEAR_POSITION, -1);  // in the battle line
    INT(ENEMY_ID, -1);
    INT(ENEMY_TYPE, -1);
    TXT(ENEMY_NAME, "");
    INT(EXP, -1);
    INT(GP, -1);
    INT(YELL, 0);
    INT(HP, -1);
    INT(HP_MAX, -1);
    INT(ATT, -1);
    INT(DEF, -1);
    INT(SKILL_ID, -1);
    INT(COOL_TIME, -1);  // turns between its attacks
    INT(TEMP_COOL_TIME, 0);
    INT(DROP_ID, -1);  // above 0: drops the rows of L_TEMP_ENEMY_DROP with this ID
    TXT(ASSET_NAME, "");
    TXT(ASSET_PATH, "");
    INT(SKILL_LV, -1);
    INT(SKILL_TRIGGER, -1);
    INT(SKILL_POINT, 0);
    INT(IS_DEFEAT, 0);
    INT(ATTRIBUTE_TYPE, 0);
    INT(FIRST_SKILL_ID, 0);  // above 0: used as the battle starts
    INT(FIRST_SKILL_LV, 0);
    INT(FIRST_ATTACK, 0);
    INT(PARENT_ID, 0);  // above 0: belongs to that enemy
};

/// An item that a dying enemy drops; all rows with its drop id drop together.
struct L_TEMP_ENEMY_DROP : Record<L_TEMP_ENEMY_DROP> {
    INT(ID, -1);
    INT(ITEM_TYPE, -1);
    INT(ITEM_ID, -1);
    INT(ITEM_NUM, -1);
    TXT(ICON_SPRITE_NAME, "");
    TXT(ICON_ASSET_NAME, "");
    TXT(ICON_ASSET_PATH, "");
    INT(ITEM_RANK, 0);  // from 1 on it lies in a chest
};

/// A thing gained during the quest or raid, in the order of gain.
struct L_TEMP_GET_ITEM : Record<L_TEMP_GET_ITEM> {
    INT(ID, 0);  // of the row it comes from; 0 for experience and yell points
    INT(TYPE, 0);
    INT(VALUE, 0);
    INT(ITEM_ID, 0);
    INT(ITEM_RANK, 0);

    L_TEMP_GET_ITEM() = default;
    L_TEMP_GET_ITEM(int id, int type, int value, int item_id, int item_rank)
        : ID(id), TYPE(type), VALUE(value), ITEM_ID(item_id), ITEM_RANK(item_rank) {}
};

/// A reward on the result screen.
struct L_TEMP_RESULT_ITEM : Record<L_TEMP_RESULT_ITEM> {
    INT(ITEM_TYPE, -1);
    TXT(ICON_SPRITE_NAME, "");
    TXT(ICON_ASSET_NAME, "");
    TXT(ICON_ASSET_PATH, "");
    TXT(ITEM_ASSET_NAME, "");
    TXT(ITEM_ASSET_PATH, "");
    INT(VALUE, 0);
    INT(ATTRIBUTE_TYPE, 0);
    INT(ITEM_RANK, 0);
};

/// A door tile, moved by the switches of its link group.
struct L_TEMP_DOOR : Record<L_TEMP_DOOR> {
    INT(ID, 0);
    INT(LINK_ID, 0);
    INT(MODE, 0);       // 0 open while COUNT is reached, 1 open until COUNT is 0 again, 2 turns at each switch
    INT(INIT_FLAG, 0);  // 1: open
    INT(LIMIT_COUNT, 0);
    INT(COUNT, 0);  // linked switches that are on
    TXT(ASSET_PATH, "");
    TXT(ASSET_NAME, "");
    INT(X, 0);  // where its tile lies
    INT(Y, 0);
};

/// A switch tile, which drives the doors and switches of its link group and may play a story scene.
struct L_TEMP_SWITCH : Record<L_TEMP_SWITCH> {
    INT(ID, 0);
    INT(TALK_ID, 0);
    INT(LINK_ID, 0);
    INT(MODE, 0);         // 0 turns, 1 stays on, 2 turns all switches of the group
    INT(INIT_FLAG, 0);    // on while INIT_FLAG + COUNT is odd
    INT(LIMIT_COUNT, 0);  // presses that count; below 1 any number
    INT(COUNT, 0);
    TXT(ASSET_PATH, "");
    TXT(ASSET_NAME, "");
    INT(X, 0);  // where its tile lies
    INT(Y, 0);
    INT(IS_TALK, 0);
};

/// The looks and sounds of a warp's entry and exit.
struct L_TEMP_WARP : Record<L_TEMP_WARP> {
    INT(ID, 0);
    TXT(IN_ASSET_PATH, "");
    TXT(IN_ASSET_NAME, "");
    TXT(IN_SE_ASSET_PATH, "");
    TXT(IN_SE_ASSET_NAME, "");
    TXT(OUT_ASSET_PATH, "");
    TXT(OUT_ASSET_NAME, "");
    TXT(OUT_SE_ASSET_PATH, "");
    TXT(OUT_SE_ASSET_NAME, "");
};

/// A treasure chest on the board.
struct L_TEMP_TREASURE : Record<L_TEMP_TREASURE> {
    TXT(ID, "");
    INT(RANDOM_TYPE, 0);
    INT(ITEM_ID, 0);
    INT(ITEM_TYPE, 0);
    INT(ITEM_RANK, 0);
    INT(VALUE, 0);
    INT(IS_GET, 0);
};

/// The text of a sign board.
struct L_TEMP_SIGNBOARD : Record<L_TEMP_SIGNBOARD> {
    INT(ID, -1);
    TXT(TITLE, "");
    TXT(MESSAGE, "");
    TXT(ASSET_NAME, "");
    TXT(ASSET_PATH, "");
    INT(DIALOG_TYPE, -1);
};

/// A tile that breaks behind the player.
struct L_TEMP_BREAK_TILE : Record<L_TEMP_BREAK_TILE> {
    INT(ID, 0);
    TXT(ASSET_PATH, "");
    TXT(ASSET_NAME, "");
    INT(PASSED, 0);  // 1: broken
};

/// A tile that plays an effect, a sound and a motion when stepped on.
struct L_TEMP_EFFECT_TILE : Record<L_TEMP_EFFECT_TILE> {
    INT(ID, 0);
    TXT(AVATAR_MOTION_NAME, "");
    TXT(EFFECT_ASSET_PATH, "");
    TXT(EFFECT_ASSET_NAME, "");
    TXT(SOUND_ASSET_PATH, "");
    TXT(SOUND_ASSET_NAME, "");
};

/// A tile that hurts, with its own effect.
struct L_TEMP_DAMAGE_EFFECT : Record<L_TEMP_DAMAGE_EFFECT> {
    INT(ID, 0);
    FLT(DAMAGE, 0);
    INT(IS_FIXED_VALUE, 0);  // not 0: DAMAGE is a percentage, else an amount
    TXT(EFFECT_ASSET_PATH, "");
    TXT(EFFECT_ASSET_NAME, "");
};

/// A tile that heals.
struct L_TEMP_RECOVERY : Record<L_TEMP_RECOVERY> {
    INT(RECOVERY_ID, -1);
    INT(RECOVERY_VALUE, -1);
    INT(RECOVERY_VALUE_TYPE, -1);  // 1 an amount, 2 percent of the maximum, 3 percent of the present hit points
    INT(RECOVERY_TYPE, -1);
    TXT(ASSET_NAME, "");
    TXT(ASSET_PATH, "");
};

/// A tile that applies a skill.
struct L_TEMP_SKILL_FLOOR : Record<L_TEMP_SKILL_FLOOR> {
    INT(SKILL_FLOOR_ID, 0);
    INT(SKILL_ID, 0);
    INT(SKILL_DETAIL_ID, 0);
    INT(SKILL_GROWTH_ID, 0);
    INT(SKILL_LV, 0);
    TXT(FLY_TEXT, "");
    TXT(SKILL_ASSET_PATH, "");
    TXT(SKILL_ASSET_NAME, "");
    TXT(SKILL_ASSET_SE_PATH, "");
    TXT(SKILL_ASSET_SE_NAME, "");
    TXT(MOTION_NAME, "");
};

/// A coin on the board.
struct L_TEMP_GP : Record<L_TEMP_GP> {
    TXT(ID, "");
    INT(TYPE, -1);  // 1 gold, 2 silver
    INT(GP, -1);    // gold points it is worth
    INT(IS_GET, -1);
};

/// A music note on the board.
struct L_TEMP_NOTE : Record<L_TEMP_NOTE> {
    INT(ID, 0);
    INT(IS_GET, -1);
};

/// An event point on the board.
struct L_TEMP_EVENT_POINT : Record<L_TEMP_EVENT_POINT> {
    TXT(EVENT_POINT_ID, "");
    INT(ITEM_ID, 0);  // kind of event point, from 1001
    INT(EVENT_POINT_VALUE, -1);
    INT(EVENT_POINT_TYPE, -1);
    TXT(ASSET_PATH, "");
    TXT(ASSET_NAME, "");
    TXT(SOUND_PATH, "");
    TXT(SOUND_NAME, "");
    INT(USE_FLAG, 0);
    INT(IS_GET, 0);
};

/// A key that appears once enough coins are taken or enemy groups beaten.
struct L_TEMP_UNLOCK_KEY : Record<L_TEMP_UNLOCK_KEY> {
    TXT(KEY_ID, "");
    INT(OPEN_TYPE, 0);   // by 1 coins, 2 enemy groups, 3 both
    INT(OPEN_VALUE, 0);  // conditions to be met
    INT(IS_GET, 0);
    INT(KEY_STATUS, 0);  // 0 hidden, 1 about to appear, 2 shown
};

/// A condition of a key.
struct L_TEMP_UNLOCK : Record<L_TEMP_UNLOCK> {
    INT(ID, 0);  // which row of L_TEMP_UNLOCK_KEY, from 1
    TXT(KEY_ID, "");
    TXT(OBJECT_ID, "");   // the coin or enemy group
    INT(OBJECT_TYPE, 0);  // 1 coin, 2 enemy group
    INT(IS_GET, 0);       // 1: met
};

/// A figure on the board that plays a story scene.
struct L_TEMP_NPC : Record<L_TEMP_NPC> {
    INT(ID, 0);
    INT(TALK_ID, 0);
    TXT(ASSET_PATH, "");
    TXT(ASSET_NAME, "");
    INT(IS_TALK, 0);
};

/// A goal tile, with its closing story scene.
struct L_TEMP_GOAL : Record<L_TEMP_GOAL> {
    INT(ID, 0);
    INT(TALK_ID, 0);
    TXT(GOAL_ASSET_PATH, "");
    TXT(GOAL_ASSET_NAME, "");
    INT(IS_TALK, 0);
};

/// A story scene seen during the quest.
struct L_TEMP_TALK : Record<L_TEMP_TALK> {
    INT(TALK_ID, 0);
};

/// One effect of a skill. Rows of the same id and level make the skill; its steps act in order, one row of each by chance.
struct L_TEMP_SKILL : Record<L_TEMP_SKILL> {
    FLT(SKILL_ID, 0);
    INT(SKILL_DETAIL_ID, 0);
    TXT(SKILL_GROWTH_ID, "");
    FLT(SKILL_LV, 0);
    TXT(SKILL_NAME, "");
    TXT(SKILL_EXPLAIN, "");
    TXT(EFFECT_ID, "");
    INT(SKILL_TYPE, 0);
    INT(TARGET_SET_ID, 0);
    INT(TARGET_AMOUNT_TYPE, 0);
    INT(TARGET_PARAMATER, 0);
    INT(IS_CONTINUOUS, 0);
    INT(BASE_PARAMATER, 0);
    INT(IS_IGNORE_DEFENCE, 0);
    INT(IS_FIXED_VALUE, 0);
    INT(IS_PERCENTAGE, 0);
    INT(SKILL_ORDER, 0);
    FLT(VALUE_RANGE_MIN, 0);
    FLT(VALUE_RANGE_MAX, 0);
    TXT(DURATION, "");               // turns that a status lasts
    TXT(FREQUENCY, "");              // hits
    TXT(NORMALIZE_PROBABILITY, "");  // percent per turn that a status ends; 0: it lasts DURATION turns
    FLT(UPPER_VALUE, 1);             // factor from L_TEMP_SKILL_UPPER
    INT(ATTRIBUTE_TYPE, -1);         // 99: that of the acting card
    INT(ORDER_WEIGHT, 1);            // among the rows of the same step
};

/// Raises the effect of all skills that match its first four columns.
struct L_TEMP_SKILL_UPPER : Record<L_TEMP_SKILL_UPPER> {
    INT(TARGET_TYPE, -1);
    INT(SKILL_CATEGORY, -1);
    INT(EFFECT_TYPE, -1);
    INT(TARGET_AMOUNT, -1);
    FLT(UPPER_VALUE, 0);
};

/// A passive skill of the costume worn.
struct L_TEMP_AVATAR_SKILL : Record<L_TEMP_AVATAR_SKILL> {
    INT(ID, -1);
    TXT(SKILL_ID, "");
    TXT(SKILL_LV, "");
    INT(SKILL_TYPE, -1);
    INT(TARGET_SET_ID, -1);
    INT(BASE_PARAMATER, -1);
    INT(TARGET_PARAMATER, -1);
    FLT(VALUE, -1);
    INT(SCENE, 0);  // acts in 1 battles, 2 quests, 3 both
};

/// A skill that the player can call, from the costume worn, with its uses.
struct L_TEMP_BATTLE_SKILL : Record<L_TEMP_BATTLE_SKILL> {
    INT(ID, 0);
    TXT(SKILL_ID, "");
    TXT(SKILL_LV, "");
    INT(COUNT, 0);        // times used
    INT(COUNT_TOTAL, 0);  // times allowed
};

/// A status cast on a card, the party or an enemy, with the turns it has left.
struct L_TEMP_CAST_STATUS : Record<L_TEMP_CAST_STATUS> {
    TXT(SKILL_GROWTH_ID, "");
    INT(SKILL_LV, 0);
    INT(CAST_CHARACTER, 0);  // 0 player, 1 card, 2 enemy, 3 all
    INT(CAST_ENEMY_ID, 0);
    INT(CAST_CHARACTER_IDX, 0);
    INT(CAST_STATUS, 0);
    FLT(CAST_VALUE, 0);
    FLT(CAST_VALUE_MIN, 0);
    FLT(CAST_VALUE_MAX, 0);
    FLT(CAST_VALUE_EFFECT, 0);
    INT(IS_PERCENT, 0);             // not 0: its size is a percentage of CAST_VALUE
    INT(TURN, 0);                   // left
    INT(NORMALIZE_PROBABILITY, 0);  // percent per turn that it ends; 0: it lasts TURN turns
};

/// The points of a hit that counts for a score.
struct L_TEMP_BATTLE_DAMAGED : Record<L_TEMP_BATTLE_DAMAGED> {
    INT(ID, -1);
    INT(CARD_ID, -1);
    INT(ENEMY_ID, -1);
    INT(DAMAGE, -1);
};

/// What one of the three timing circles shows.
struct L_TEMP_BATTLE_SYMBOL : Record<L_TEMP_BATTLE_SYMBOL> {
    INT(CIRCLE_ID, -1);
    INT(SYMBOL, -1);  // 0 star, 1 note, 2 heart
    INT(VOLUME, -1);  // 0 small, 1 middle, 2 big
    FLT(SPEED, -1);
};

/// Has no columns.
struct L_TEMP_BATTLE_CHARACTER : Record<L_TEMP_BATTLE_CHARACTER> {};

/// The weight of a symbol for the timing circles; the first row of a symbol counts.
struct L_TEMP_BONUS_SYMBOL : Record<L_TEMP_BONUS_SYMBOL> {
    INT(AREA_ID, -1);
    INT(BONUS_SYMBOL, -1);
    INT(WEIGHT, -1);
};

/// The weight of a symbol's size; the first row of a size counts.
struct L_TEMP_BONUS_VOLUME : Record<L_TEMP_BONUS_VOLUME> {
    INT(AREA_ID, -1);
    INT(BONUS_VOLUME, -1);
    INT(WEIGHT, -1);
};

/// A weight per character and area.
struct L_TEMP_BONUS_CHARACTER : Record<L_TEMP_BONUS_CHARACTER> {
    INT(AREA_ID, -1);
    INT(CHARACTER_ID, -1);
    INT(WEIGHT, -1);
};

/// The state of the raid battle being fought.
struct L_TEMP_RAID_STATUS : Record<L_TEMP_RAID_STATUS> {
    INT(ID, 0);  // the raid enemy
    INT(HP, 0);  // of the whole party
    INT(HP_TOTAL, 0);
    INT(START_FLAG, 0);  // 1 until the result is reported: the raid can be resumed
    INT(TURN_MAX, 0);    // reaching it loses the raid
    TXT(ASSET_BG_PATH, none);
    TXT(ASSET_BG_NAME, none);
    TXT(ASSET_BGM_PATH, none);
    TXT(ASSET_BGM_NAME, none);
    INT(RANKING_MODE, 0);
    INT(TURN, 0);
    FLT(COMBO_RATE, 0);  // factor of the damage dealt

    /// Begins a raid with the party of a quest.
    void encode(const L_TEMP_STATUS& status);
};

/// A stage of a named battle effect.
struct M_EFFECT : Record<M_EFFECT> {
    TXT(EFFECT_NAME, "");
    INT(EFFECT_ORDER, -1);  // 1 start, 2 travel, 3 end
    TXT(EFFECT, "");
    TXT(SE, "");
    TXT(EFFECT_PATH, "");
};

/// A sound of a battle event.
struct M_BATTLE_SOUND : Record<M_BATTLE_SOUND> {
    INT(ID, -1);
    INT(BATTLE_TYPE, -1);
    TXT(SE_KEY_NAME, "");
    TXT(SE_NAME, "");
};
