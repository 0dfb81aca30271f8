#pragma once
#include "data/Record.h"

// Texts, settings, sounds, banners, tips and guidance that the server provides.

/// A text shown to the player.
struct M_TEXT : Record<M_TEXT> {
    TXT(TEXT_ID, "");
    TXT(MESSAGE, "");
};

/// A tuning value or switch.
struct M_SETTING : Record<M_SETTING> {
    TXT(SETTING_KEY, "");
    TXT(SETTING_VALUE, "");
};

/// A text for sharing.
struct M_TWITTER : Record<M_TWITTER> {
    TXT(ID, "");
    TXT(COMMENT, "");
    TXT(START_DATE, "");
    TXT(END_DATE, "");
};

/// A step of the guidance: who says what at which trigger of which screen.
struct M_TUTORIAL_NAVI_LIST : Record<M_TUTORIAL_NAVI_LIST> {
    INT(TUTORIAL_ID, -1);
    TXT(TUTORIAL_SCENE, "");
    TXT(TRIGGER_TYPE, "");
    INT(NAVI_GROUP_ID, -1);
    INT(RELATION_ID, -1);
    TXT(DISPLAY_START_DATE, "");
    TXT(DISPLAY_END_DATE, "");
    INT(NAVI_ID, -1);
    INT(NAVI_ORDER, -1);
    INT(VIEW_POSITION, -1);
    INT(NAVI_TYPE, -1);  // ZT_Def::E_NAVI_TYPE
    INT(EFFECT_ID, 0);
    TXT(NAVI_TITLE, "");
    TXT(NAVI_NAME_PLATE, "");
    TXT(NAVI_MESSAGE, "");
    TXT(ASSET_NAME, "");
    TXT(ASSET_PATH, "");
    TXT(SE_NAME, none);
    FLT(NAVI_POS_X, 0);  // of the highlighted area
    FLT(NAVI_POS_Y, 0);
    FLT(NAVI_SIZE_W, 0);
    FLT(NAVI_SIZE_H, 0);
};

/// A tip of the loading screens.
struct M_TIPS_LIST : Record<M_TIPS_LIST> {
    INT(ID, 0);
    TXT(TITLE, "");
    TXT(TEXT, "");
    INT(RATE, 0);     // weight; below 1 it is never shown
    INT(AREA_ID, 0);  // shown from this area on
    TXT(START_DATE, "");
    TXT(END_DATE, "");
    TXT(ASSET_PATH, "");
    TXT(FRAME_NAME, "");
    TXT(ICON_NAME, "");
    TXT(IMAGE_NAME, "");
};

/// A story scene and where its scenario lies.
struct M_TALK : Record<M_TALK> {
    INT(TALK_ID, -1);
    TXT(SCENARIOS_NAME, "");
    TXT(SHEET_NAME, "");
    TXT(LABEL_NAME, "");
    TXT(TITLE, "");
    INT(KEY_TYPE, -1);  // 1: leads to the area selection after the quest
    INT(SAVE_FLAG, -1);
    TXT(ASSET_PATH, "");
    TXT(START_DATE, "");
    TXT(END_DATE, "");
    INT(SCENE_TYPE, -1);  // 1 to 14, the family of scenario bundles
    INT(AREA_ID, -1);
};

/// A sound that can be played by name.
struct M_SOUND : Record<M_SOUND> {
    TXT(ASSET_NAME, "");
    TXT(ASSET_PATH, "");
    INT(SOUND_TYPE, -1);
};

/// A character's sound by key.
struct M_CHARA_SOUND : Record<M_CHARA_SOUND> {
    INT(ID, 0);
    INT(SOUND_TYPE, 0);
    TXT(SE_KEY_NAME, "");
    TXT(SE_NAME, "");
};

/// A track for the music settings.
struct M_BGM : Record<M_BGM> {
    INT(BGM_ID, 0);
    INT(AREA_ID, 0);
    INT(QUEST_TYPE, 0);  // tab of the music settings; 0 for areas
    INT(MUSIC_ID, 0);
    INT(BGM_LEVEL, 0);  // number of variants
    TXT(RESOURCES_BGM_PATH, "");
    TXT(RESOURCES_BGM_FILE_NAME, "");
    TXT(COMMENT, "");
};

/// A song, with its credits.
struct M_MUSIC : Record<M_MUSIC> {
    INT(MUSIC_ID, -1);
    TXT(MUSIC_NAME, "");
    INT(CHARACTER, -1);  // the character set that sings it
    TXT(COMPOSER, "");
    TXT(SONGWRITER, "");
    TXT(URL, "");
    TXT(COMMENT, "");
};

/// A picture and music for the title screen.
struct M_TITLE_BACKGROUND : Record<M_TITLE_BACKGROUND> {
    INT(ID, 0);
    TXT(ASSET_NAME, "");
    TXT(ASSET_PATH, "");
    TXT(BGM_ASSET_NAME, "");
    TXT(BGM_ASSET_PATH, "");
    INT(RATE, 0);  // weight; below 1 it is never shown
    TXT(START_DATE, "");
    TXT(END_DATE, "");
};

/// A banner of the home screen.
struct M_HOME_BANNER : Record<M_HOME_BANNER> {
    INT(BANNER_ID, -1);
    TXT(ASSET_NAME, "");
    TXT(ASSET_PATH, "");
    INT(ORDER_NUM, -1);  // equal ones: the larger BANNER_ID first
    INT(DISPLAY_SECONDS, -1);
    INT(MOVE_TYPE, -1);
    TXT(MOVE_VALUE, "");
    INT(UPPER_DISPLAY_FLAG, -1);  // 1 above, 0 in the sliding banner
    TXT(START_DATE, "");
    TXT(END_DATE, "");
};

/// An icon in a fixed place of the home screen.
struct M_HOME_UNDER_ICON : Record<M_HOME_UNDER_ICON> {
    INT(POSITION_ID, -1);  // 1 to 5
    TXT(ASSET_NAME, "");
    TXT(ASSET_PATH, "");
    TXT(DIST_START_TIME, "");
    TXT(DISP_END_TIME, "");
};

/// A banner of the quest screens.
struct M_QUEST_BANNER : Record<M_QUEST_BANNER> {
    INT(BANNER_ID, -1);
    INT(EVENT_FLAG, -1);  // at 1 normal quests, 2 event quests, 3 both
    TXT(ASSET_NAME, "");
    TXT(ASSET_PATH, "");
    INT(ORDER_NUM, -1);
    INT(DISPLAY_SECONDS, -1);
    INT(MOVE_TYPE, -1);
    TXT(MOVE_VALUE, "");
    TXT(START_DATE, "");
    TXT(END_DATE, "");
};

/// A banner of the campaign page.
struct M_INFORMATION : Record<M_INFORMATION> {
    INT(INFORMATION_ID, -1);
    INT(INFORMATION_TYPE, -1);
    TXT(ASSET_NAME, "");
    TXT(ASSET_PATH, "");
    INT(ORDER_NUM, -1);  // equal ones: the larger INFORMATION_ID first
    INT(MOVE_TYPE, -1);
    TXT(MOVE_VALUE, "");
    TXT(START_DATE, "");
    TXT(END_DATE, "");
};

/// A line of the home screen's news ticker.
struct L_SHORT_NEWS : Record<L_SHORT_NEWS> {
    TXT(DESCRIPTION, "");
    INT(TRY_MOVE_TYPE, -1);
    TXT(SETTING_KEY, "");
};

/// An asset bundle of the first bundle list.
struct M_ASSET_BUNDLE_LIST : Record<M_ASSET_BUNDLE_LIST> {
    TXT(ASSET_BUNDLE_PATH, "");
    TXT(ASSET_BUNDLE_NAME, "");
    TXT(CRC, "");
    TXT(HASH, "");
    INT(VERSION, -1);
    INT(DELETE_TYPE, -1);
    INT(CACHE_TYPE, -1);
    INT(IS_DOWNLOAD, -1);
    TXT(START_DATE, "");
    TXT(END_DATE, "");
    INT(CHECK_DATE, -1);
};

/// An asset bundle that can be downloaded.
struct M_ASSET_BUNDLE_LIST_2 : Record<M_ASSET_BUNDLE_LIST_2> {
    TXT(ASSET_BUNDLE_PATH, "");
    TXT(ASSET_BUNDLE_NAME, "");
    TXT(CRC, "");
    TXT(HASH, "");
    INT(VERSION, -1);  // a stored bundle serves while it is not older
};
