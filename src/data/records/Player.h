#pragma once
#include "data/Record.h"

// The player's account and progress outside quests: status, titles, tutorial, read stories, limits.

/// The player's status, also the identity on this device. `ZT_User` keeps it.
struct U_STATUS : Record<U_STATUS> {
    INT(USER_ID, 0);  // 0 or less: no valid status
    TXT(UUID, "");
    TXT(INVITE_CODE, "");
    INT(IS_INVITED, -1);
    INT(USER_TYPE, -1);
    INT(IS_TUTORIAL_DONE, -1);
    INT(IS_ROOKIE_BONUS_DONE, -1);
    TXT(USER_NAME, "");
    TXT(COMMENT, "");
    INT(PLATFORM_TYPE, -1);
    TXT(APP_VERSION, "");
    TXT(SET_CLASS_ID, "");
    INT(LV, -1);
    TXT(AVATAR_IMG, "");  // icon of the player's character, see ZT_User::GetCharaId
    INT(CARD_MAX, -1);
    INT(COSTUME_MAX, -1);
    INT(EXP, -1);
    INT(YELL_POINT, -1);
    INT(GOLD, -1);
    INT(PURCHASE_STONE, -1);
    INT(FREE_STONE, -1);
    INT(STM, -1);            // stamina
    INT(STM_HEAL_DATE, -1);  // time stamp of the last point that came back
    INT(TOTAL_POWER, -1);
    INT(MAIN_DECK_ID, -1);
    INT(PAYMENT_LOGIN_BONUS_RESERVED_ID, -1);
    INT(APPLIED_FRIEND_COUNT, -1);
    INT(PRESENT_COUNT, -1);
    INT(MISSION_REWARD_COUNT, -1);
    INT(STM_MAX, -1);
    INT(FRIEND_MAX, -1);
    INT(CARD_COST_MAX, -1);
    INT(AVATAR_COST_MAX, -1);
    INT(BEGIN_EXP, -1);  // of this level
    INT(END_EXP, -1);    // of this level
    INT(YELL_POINT_CNT, -1);
    TXT(NEWS_DISPLAY_DATE, "");
    TXT(MY_ROOM_SHORT_NEWS, "");  // JSON with the rows of L_SHORT_NEWS
};

/// The data of an account transfer.
struct U_TRANSFER : Record<U_TRANSFER> {
    INT(USER_ID, -1);
    TXT(OLD_UUID, "");
    TXT(NEW_UUID, "");
    INT(CUSTOMER_ID, -1);  // the transfer id, shown as display id
    TXT(PASSWORD, "");
    TXT(AVAILABLE_DATE, "");
};

/// A step of the tutorial that the player has seen.
struct U_TUTORIAL : Record<U_TUTORIAL> {
    INT(USER_ID, -1);
    INT(TUTORIAL_ID, -1);
    INT(NAVI_ID, 0);
    INT(ENABLE, -1);  // 1: seen
    TXT(INS_DATE, "");
    TXT(UPD_DATE, "");
};

/// A story scene that the player has seen.
struct U_TALK : Record<U_TALK> {
    INT(ID, -1);
    INT(USER_ID, -1);
    INT(TALK_ID, -1);
    INT(SCENE_TYPE, -1);
    INT(AREA_ID, -1);
    INT(EVENT_ID, -1);
};

/// A story scene that the player has read, as scenario scripts ask for it.
struct L_TALK : Record<L_TALK, U_TALK> {};

/// A title that the player can show in the profile, in four lists.
struct CLASS_SUB : Record<CLASS_SUB> {
    INT(CLASS_ID, 0);
    TXT(CLASS_NAME, "");
    TXT(GET_CONDITION_NOTE, "");  // how to obtain it
    INT(GET_FLAG, 0);             // 1: obtained
};

/// A title of the list for conditions.
struct CLASS_CON : Record<CLASS_CON, CLASS_SUB> {};

/// A title of the main list.
struct CLASS_MAIN : Record<CLASS_MAIN, CLASS_SUB> {};

/// A title of the list for events.
struct CLASS_EVENT : Record<CLASS_EVENT, CLASS_SUB> {};

/// A home background that the player owns.
struct U_BACKGROUND : Record<U_BACKGROUND> {
    INT(BG_ID, 0);
    INT(SORT_NO, 0);
};

/// A home background; its picture may change with the time of day.
struct M_BACKGROUND : Record<M_BACKGROUND> {
    INT(BG_ID, 0);
    TXT(BG_NAME, "");
    TXT(ASSET_PATH, "");
    TXT(ICON_ASSET_PATH, "");
    TXT(START_DATE, "");
    TXT(END_DATE, "");
    TXT(TIME_ZONE, "");       // starts of the day's slots as hh:mm, parted by commas
    TXT(TIME_ZONE_TYPE, "");  // the variant of each slot
    INT(SORT_NO, 0);

    /// Which comes first: below, equal to or above 0. A missing one always does.
    static int compareID_asc(const M_BACKGROUND* a, const M_BACKGROUND* b);
    static int compareID_desc(const M_BACKGROUND* a, const M_BACKGROUND* b);
};

/// A limit of the system by number.
struct M_SYSTEM_LIMIT : Record<M_SYSTEM_LIMIT> {
    INT(LIMIT_ID, -1);  // 101 the largest card box, 201 the largest costume box
    INT(LIMIT_VALUE, -1);
    TXT(COMMENT, none);

    M_SYSTEM_LIMIT() = default;
    M_SYSTEM_LIMIT(int id, int value, Text comment) : LIMIT_ID(id), LIMIT_VALUE(value), COMMENT(std::move(comment)) {}
    bool copy(const DB_TableBase&) override { return true; }  // a limit takes nothing over
};

/// The player's sound settings as the server would join them; the client's own lie in the preferences.
struct L_CONFIG : Record<L_CONFIG> {
    INT(USER_ID, -1);
    FLT(BGM_VOLUMED, 0);
    FLT(SE_VOLUME, 0);
};

/// A material that the player owns.
struct U_MATERIAL : Record<U_MATERIAL> {
    INT(ID, -1);
    INT(USER_ID, -1);
    INT(MATERIAL_ID, -1);
    INT(ENABLE, -1);
    TXT(INS_DATE, "");
    TXT(UPD_DATE, "");
};
