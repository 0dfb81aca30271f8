#pragma once
#include "data/Record.h"

// The quest map with areas, stages, quests, events and their stories, and the player's progress on it.

/// An area of the quest map, with its music and picture.
struct M_AREA : Record<M_AREA> {
    INT(AREA_ID, -1);
    TXT(NAME, "");
    TXT(COMMENT, "");
    INT(CLEAR_REWARD_ID, -1);
    INT(COMP_REWARD_ID, -1);
    INT(MUSIC_ID, -1);
    INT(MAX_NOTE, -1);
    TXT(RESOURCES_IMG_PATH, "");
    TXT(RESOURCES_IMG_FILE_NAME, "");
    TXT(RESOURCES_BGM_PATH, "");
    TXT(RESOURCES_BGM_FILE_NAME, "");
    TXT(TAP_SOUND_PATH, "");
    TXT(TAP_SOUND_NAME, "");
};

/// A stage of an area.
struct M_STAGE : Record<M_STAGE> {
    INT(AREA_ID, -1);
    INT(STAGE_ID, -1);
    TXT(NAME, "");
    TXT(COMMENT, "");
    TXT(RESOURCES_IMG_PATH, "");
    TXT(RESOURCES_IMG_FILE_NAME, "");
};

/// A quest of a stage.
struct M_QUEST : Record<M_QUEST> {
    INT(AREA_ID, -1);
    INT(STAGE_ID, -1);
    INT(QUEST_ID, -1);
    INT(QUEST_SUB_ID, 0);
    INT(STM_USE, -1);
    TXT(NAME, "");
    INT(REWARD_ID, -1);
    INT(GOLD_COIN_RATE, -1);
    INT(GOLD_COIN_MIN, -1);
    INT(GOLD_COIN_MAX, -1);
    INT(SILVER_COIN_RATE, -1);
    INT(SILVER_COIN_MIN, -1);
    INT(SILVER_COIN_MAX, -1);
    INT(NOTE_APPEAR, -1);
    INT(TREASURE_APPEAR, -1);
    TXT(ENEMY_ATTRIBUTE, "");  // parted by commas
    TXT(COMMENT, "");
    TXT(RESOURCES_IMG_PATH, "");
    TXT(RESOURCES_IMG_FILE_NAME, "");
    INT(EX_FLAG, 0);
};

/// An event: an area with a schedule.
struct M_EVENT : Record<M_EVENT> {
    INT(EVENT_ID, -1);    // stands for the area on the map
    INT(EVENT_TYPE, -1);  // ZT_Def::E_EVENT_QUEST_TYPE
    INT(DAY_TYPE, -1);    // weekday of a daily event
    TXT(START_DATE, "");
    TXT(END_DATE, "");
    TXT(REWARD_START_DATE, "");
    TXT(REWARD_END_DATE, "");
    TXT(TITLE, "");
    TXT(COMMENT, "");
    INT(MUSIC_ID, -1);
    TXT(RESOURCES_IMG_PATH, "");
    TXT(RESOURCES_IMG_FILE_NAME, "");
    TXT(RESOURCES_BGM_PATH, "");
    TXT(RESOURCES_BGM_FILE_NAME, "");
    INT(ONE_DAY_CHALLENGE_COUNT, -1);
    INT(REMAINING_COUNT, -1);
    INT(EPISODE_EVENT_FLAG, 0);
    TXT(EPISODE_EVENT_COMMENT, "");
};

/// A quest of an event.
struct M_EVENT_QUEST : Record<M_EVENT_QUEST> {
    INT(EVENT_ID, -1);
    INT(EVENT_QUEST_ID, -1);
    INT(EVENT_QUEST_SUB_ID, -1);
    TXT(START_TIME, "");
    TXT(END_TIME, "");
    INT(STM_USE, -1);
    INT(NOTE_APPEAR, -1);
    INT(TREASURE_APPEAR, -1);
    TXT(ENEMY_ATTRIBUTE, "");  // parted by commas
    TXT(NAME, "");
    INT(MUSIC_LEVEL, -1);
    TXT(VOICE_NAME, "");
    INT(KEY_FLAG, 0);
};

/// How far the player has come on the quest map.
struct U_QUEST : Record<U_QUEST> {
    INT(AREA_ID, -1);
    INT(STAGE_ID, -1);
    INT(QUEST_ID, -1);
};

/// What the player did in one quest.
struct U_QUEST_DETAIL : Record<U_QUEST_DETAIL> {
    INT(AREA_ID, -1);
    INT(STAGE_ID, -1);
    INT(QUEST_ID, -1);
    INT(QUEST_SUB_ID, -1);
    INT(CHALLENGE_COUNT, -1);
    INT(CLEAR_COUNT, -1);
    INT(NOTE_COUNT, -1);
    INT(TREASURE_COUNT, -1);
};

/// How far the player has come in an event.
struct U_EVENT : Record<U_EVENT> {
    INT(EVENT_ID, -1);
    INT(EVENT_QUEST_ID, -1);
    INT(EVENT_QUEST_SUB_ID, -1);
};

/// What the player did in one quest of an event.
struct U_EVENT_DETAIL : Record<U_EVENT_DETAIL> {
    INT(EVENT_ID, -1);
    INT(EVENT_QUEST_ID, -1);
    INT(EVENT_QUEST_SUB_ID, -1);
    INT(IS_RAID, -1);
    INT(FIRST_USER_ID, -1);
    INT(USER_RAID_BOSS_ID, -1);
    INT(CHALLENGE_COUNT, -1);
    INT(CLEAR_COUNT, -1);
    INT(NOTE_COUNT, -1);
    INT(TREASURE_COUNT, -1);
    TXT(ENEMY_NAME, "");
    TXT(ENEMY_HP, "");
    TXT(ENEMY_LEVEL, "");
    TXT(FIRST_USER_NAME, "");
    INT(KEY_IS_GET, 0);
    INT(UNLOCK_PRODUCTION_FLAG, 0);  // 0: its opening is still to be shown
};

/// The player's state of an area.
struct L_AREA_STATUS : Record<L_AREA_STATUS> {
    INT(AREA_ID, 0);
    INT(AREA_IS_CLEAR, 0);
    TXT(AREA_IMG, "");
    INT(DISP_FLAG, 0);
    INT(LOCK_FLAG, 0);    // 1: open
    INT(EFFECT_FLAG, 0);  // not 0: needs no opening
    INT(COMMING_SOON_FLAG, 0);
    INT(AREA_NOTE_TOTAL, 0);
    INT(AREA_GET_NOTE_TOTAL, 0);
    TXT(TAP_SOUND_NAME, "");
    TXT(TAP_SOUND_PATH, "");
};

/// The music level reached in an area.
struct L_AREA_BGM : Record<L_AREA_BGM> {
    INT(AREA_ID, 0);
    INT(BGM_LV, 0);  // the end of the track's name
};

/// The story scene that belongs to an area.
struct L_AREA_TALK : Record<L_AREA_TALK> {
    INT(AREA_ID, 0);
    INT(TALK_ID, 0);
};

/// Notes that the map has played the opening of an area. Only the client writes it.
struct L_AREA_ANIMATION : Record<L_AREA_ANIMATION> {
    INT(AREA_ID, 0);
    INT(EFFECT_FLAG, 0);  // 1: shown
};

/// Notes that the stage map has shown its boss. Only the client writes it.
struct L_BOSS_ANIMATION : Record<L_BOSS_ANIMATION, L_AREA_ANIMATION> {};

/// The player's state of a quest of a stage.
struct L_STAGE_STATUS : Record<L_STAGE_STATUS> {
    INT(AREA_ID, 0);
    INT(STAGE_ID, 0);
    INT(QUEST_ID, 0);
    INT(QUEST_SUB_ID, 0);
    INT(QUEST_IS_CLEAR, 0);
    INT(GET_NOTE_TOTAL, 0);
    INT(NOTE_TOTAL, 0);
};

/// The clear state of an area's stage map.
struct L_STAGE_MAP_STATUS : Record<L_STAGE_MAP_STATUS> {
    INT(AREA_ID, 0);
    INT(STAGE_CLEAR_STATUS, 0);
};

/// The time of day that a stage's picture shows.
struct L_STAGE_PICTURE_STATUS : Record<L_STAGE_PICTURE_STATUS> {
    INT(AREA_ID, 0);
    INT(STAGE_ID, 0);
    INT(TIMEZONE, 0);
};

/// A line that the mascot says on the stage map.
struct L_STAGE_MAP_RUROVO_TEXT : Record<L_STAGE_MAP_RUROVO_TEXT> {
    INT(AREA_ID, 0);
    INT(STAGE_ID, 0);
    INT(QUEST_ID, 0);
    TXT(STAGE_MAP_RUROVO_TEXT, "");
};

/// The story scene to play when an area's stage map opens; played once.
struct L_STAGE_TALK : Record<L_STAGE_TALK, L_AREA_TALK> {};

/// What the confirmation shows before a quest starts.
struct L_QUEST_START_DETAIL_DATE : Record<L_QUEST_START_DETAIL_DATE> {
    INT(AREA_ID, 0);
    INT(STAGE_ID, 0);
    INT(QUEST_ID, 0);
    INT(QUEST_SUB_ID, 0);
    INT(DENY_CONTINUE, 0);  // not 0: a lost battle ends the quest
    TXT(NAME, "");
    TXT(ENEMY_ATTRIBUTE, "");
    TXT(QUEST_DETAIL_ENEMY_ICON_ASSET_NAME, "");
    TXT(QUEST_DETAIL_ENEMY_ICON_ASSET_PATH, "");
    TXT(QUEST_DETAIL_DROP_ICON_ASSET_NAME, "");
    TXT(QUEST_DETAIL_DROP_ICON_ASSET_PATH, "");
    TXT(CHARA_ICON, "");
};

/// The same for a quest of an event.
struct L_EVENT_QUEST_START_DETAIL_DATE : Record<L_EVENT_QUEST_START_DETAIL_DATE> {
    INT(EVENT_ID, 0);
    INT(EVENT_QUEST_ID, 0);
    INT(EVENT_QUEST_SUB_ID, 0);
    INT(DENY_CONTINUE, 0);  // not 0: a lost battle ends the quest
    TXT(NAME, "");
    TXT(ENEMY_ATTRIBUTE, "");
    TXT(QUEST_DETAIL_ENEMY_ICON_ASSET_NAME, "");
    TXT(QUEST_DETAIL_ENEMY_ICON_ASSET_PATH, "");
    TXT(QUEST_DETAIL_DROP_ICON_ASSET_NAME, "");
    TXT(QUEST_DETAIL_DROP_ICON_ASSET_PATH, "");
    TXT(CHARA_ICON, "");
};

/// A running campaign that doubles gains in an area.
struct L_DOUBLE : Record<L_DOUBLE> {
    INT(AREA_ID, 0);
    INT(EXP_DOUBLE, 0);
    INT(DROP_DOUBLE, 0);
    INT(GP_DOUBLE, 0);
    TXT(AREA_ASSET_NAME, "");
    TXT(AREA_ASSET_PATH, "");
    TXT(STAGE_ASSET_NAME, "");
    TXT(STAGE_ASSET_PATH, "");
    TXT(START_DATE, "");
    TXT(END_DATE, "");
};

/// A message of the server to show after a quest.
struct L_DIALOG : Record<L_DIALOG> {
    TXT(TITLE, "");
    TXT(DESCRIPTION, "");
    TXT(ASSET_NAME, "");
    TXT(ASSET_PATH, "");
};
