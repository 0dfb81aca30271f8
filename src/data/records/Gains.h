#pragma once
#include "data/Record.h"

// What the player can win, buy and hold: gacha, items, exchange, explorations, login bonuses, missions and presents.

/// A gacha of the first gacha list.
struct M_GACHA_LIST : Record<M_GACHA_LIST> {
    INT(GACHA_ID, -1);
    INT(GACHA_TYPE, -1);
    INT(GACHA_TYPE_ID, -1);
    INT(GACHA_RATE_ID, -1);
    INT(LIMIT_TYPE, -1);
    INT(LIMIT_CNT, -1);
    INT(USE_EVENT_POINT_ID, 0);
    TXT(GACHA_NAME, "");
    INT(VIEW_ORDER, -1);
    TXT(START_DATE, "");
    TXT(END_DATE, "");
    TXT(TITLE, "");
    INT(SINGLE_PAY_VALUE, -1);
    INT(N_TIMES_PAY_VALUE, -1);
    TXT(SINGLE_DESCRIPTION, "");
    TXT(N_TIMES_DESCRIPTION, "");
    INT(BANNER_CNT, -1);
    TXT(ASSET_NAME, "");
    TXT(ASSET_PATH, "");
    INT(MOVE_TYPE, -1);
    TXT(MOVE_VALUE, "");
};

/// A banner of the gacha screen.
struct M_GACHA_BANNER : Record<M_GACHA_BANNER> {
    INT(BANNER_ID, -1);
    TXT(ASSET_NAME, "");
    TXT(ASSET_PATH, "");
    INT(ORDER_NUM, -1);  // equal ones: the larger BANNER_ID first
    INT(DISPLAY_SECONDS, -1);
    INT(MOVE_TYPE, -1);
    TXT(MOVE_VALUE, "");
    INT(GACHA_GROUP, 0);
    TXT(START_DATE, "");
    TXT(END_DATE, "");
};

/// An icon of the gacha's top screen.
struct M_GACHA_TOP_ICON : Record<M_GACHA_TOP_ICON> {
    INT(POSITION_ID, -1);
    TXT(ASSET_NAME, "");
    TXT(ASSET_PATH, "");
    TXT(DIST_START_TIME, "");
    TXT(DISP_END_TIME, "");
    INT(ENABLE, 0);
};

/// A banner of the gacha menu.
struct L_GACHA_MENU : Record<L_GACHA_MENU> {
    INT(MENU_ID, 0);
    INT(GACHA_ID, 0);
    INT(GACHA_TYPE, 0);
    INT(SPECIAL_TYPE, 0);
    TXT(ASSET_NAME, "");
    TXT(ASSET_PATH, "");
    INT(ORDER_NUM, 0);
    TXT(START_DATE, "");
    TXT(END_DATE, "");
};

/// A gacha that can be drawn, with prices, limits and its step.
struct L_GACHA_LIST : Record<L_GACHA_LIST> {
    INT(GACHA_ID, -1);
    INT(GACHA_TYPE, -1);  // 0 normal, 1 rare, 2 event, 5 ticket
    INT(GACHA_TYPE_ID, -1);
    INT(GACHA_RATE_ID, -1);
    INT(SP_TYPE, -1);
    INT(PURCHASE_TYPE, 0);  // 1: for paid stones only
    INT(LIMIT_TYPE, -1);    // limits 1 single, 2 multiple, 3 both draws
    INT(LIMIT_CNT, -1);
    INT(FREE_LIMIT_CNT, -1);
    INT(USE_EVENT_POINT_ID, 0);  // not 0: paid with this event point
    TXT(GACHA_NAME, "");
    INT(VIEW_ORDER, -1);
    TXT(START_DATE, "");
    TXT(END_DATE, "");
    INT(PURCHASE_SINGLE_PAY_VALUE, 0);
    INT(SINGLE_PAY_VALUE, -1);
    INT(N_TIMES_PAY_VALUE, -1);
    TXT(TITLE, "");
    TXT(SINGLE_DESCRIPTION, "");
    TXT(N_TIMES_DESCRIPTION, "");
    INT(RANK_MAX_TYPE, 0);
    INT(RANK_MAX_RARE, 0);
    TXT(BANNER_CNT, "");
    TXT(ASSET_NAME, "");
    TXT(ASSET_PATH, "");
    TXT(BUTTON_ASSET_NAME, "");
    TXT(BUTTON_ASSET_PATH, "");
    TXT(TEN_BUTTON_ASSET_NAME, "");
    TXT(TEN_BUTTON_ASSET_PATH, "");
    TXT(SPECIAL_GACHA_ID, "");  // the bonus sheet; "0": none
    INT(GACHA_BONUS_ID, -1);
    INT(MOVE_TYPE, -1);
    TXT(MOVE_VALUE, "");
    INT(STEP_UP_FLAG, 0);
    INT(COUNT_MAX_FLAG, 0);
    INT(EXEC_CNT, 0);
    INT(FREE_EXEC_CNT, 0);
    INT(STEP_NO, -1);
    INT(GROUP_ID, 0);
    INT(STEP_MAX_COUNT, 0);
    INT(TICKET_ITEM_ID, 0);  // not 0: a ticket can pay
};

/// A rarity's line in a gacha's rate table.
struct L_GACHA_RATE : Record<L_GACHA_RATE> {
    INT(GACHA_ID, -1);
    INT(RARE_ID, -1);
    TXT(RARE_NAME, "");
    TXT(RARE, "");
};

/// A field of the bonus sheet that draws fill.
struct L_SPECIAL_GACHA : Record<L_SPECIAL_GACHA> {
    INT(ID, -1);
    INT(GET_STATUS, -1);  // 0 open, 1 obtained, 2 obtained without a stamp
    TXT(REWARD_ICON_PATH, "");
    TXT(REWARD_ICON_NAME, "");
    INT(SKIP_TARGET, 0);  // 1: once obtained, the sheet can be reset
};

/// A box gacha on offer.
struct L_BOX_GACHA_LIST : Record<L_BOX_GACHA_LIST> {
    INT(BOX_GACHA_ID, -1);
    INT(BOX_FLAG, -1);
    TXT(GACHA_NAME, "");
    INT(VIEW_ORDER, -1);
    TXT(START_DATE, "");
    TXT(END_DATE, "");
    TXT(TITLE, "");
    INT(SINGLE_PAY_VALUE, -1);
    INT(N_TIMES_PAY_VALUE, -1);
    TXT(SINGLE_DESCRIPTION, "");
    TXT(N_TIMES_DESCRIPTION, "");
    TXT(ASSET_NAME, "");
    TXT(ASSET_PATH, "");
    TXT(BUTTON_ASSET_NAME, "");
    TXT(BUTTON_ASSET_PATH, "");
    TXT(TEN_BUTTON_ASSET_NAME, "");
    TXT(TEN_BUTTON_ASSET_PATH, "");
    INT(MOVE_TYPE, 0);
    TXT(MOVE_VALUE, "");     // address of the line-up: {0} web address, {1} BOX_GACHA_ID
    INT(TICKET_ITEM_ID, 0);  // not 0: a ticket can pay
};

/// A prize of a box gacha and how often it is left.
struct L_BOX_GACHA : Record<L_BOX_GACHA> {
    INT(ID, 0);
    INT(BOX_GACHA_ID, 0);
    INT(ITEM_TYPE, 0);
    INT(ITEM_ID, 0);
    INT(ITEM_NUM, 0);
    TXT(ITEM_NAME, "");
    TXT(ASSET_PATH, "");
    TXT(ASSET_NAME, "");
    INT(GET_COUNT, 0);  // drawn from the present box
    INT(MAX_COUNT, 0);
    INT(BOX_COUNT, 0);     // number of the present box
    INT(RESET_TARGET, 0);  // 1: once drawn, the box can be reset
};

/// The report that somebody drew a notable card.
struct L_BREAKING_NEWS : Record<L_BREAKING_NEWS> {
    INT(ID, 0);
    INT(USER_ID, 0);
    TXT(USER_NAME, "");
    INT(CARD_ID, 0);
    TXT(CARD_NAME, "");
    INT(CARD_ATTRIBUTE_TYPE, 0);
    INT(CHARACTER_ID, 0);
    TXT(INS_DATE, "");
    TXT(UPD_DATE, "");
};

/// A gacha ticket that expires.
struct L_LIMITED_GACHA_TICKET : Record<L_LIMITED_GACHA_TICKET> {
    INT(ID, -1);
    INT(ITEM_ID, -1);
    TXT(ITEM_NAME, "");
    TXT(START_DATE, "");
    TXT(END_DATE, "");
    TXT(ASSET_PATH, "");
    TXT(ASSET_NAME, "");
};

/// A reward given on top of a draw.
struct L_BONUS_REWARD : Record<L_BONUS_REWARD> {
    INT(REWARD_ID, -1);
    INT(ITEM_TYPE_ID, -1);  // 1 free stones, 2 paid ones, 101 gold, 102 yell points, 201 card, 202 costume, 203 material
    INT(ITEM_ID, -1);
    INT(ITEM_COUNT, -1);
    INT(CARD_ATTRIBUTE_TYPE, 0);
    TXT(ITEM_UNIT, "");
    TXT(ITEM_NAME, none);
    TXT(ASSET_NAME, none);
    TXT(ASSET_PATH, none);
};

/// A reward of the music voltage that draws fill.
struct L_MUSIC_VOLTAGE_REWARD : Record<L_MUSIC_VOLTAGE_REWARD, L_BONUS_REWARD> {};

/// A reward item; rows of one reward share its id.
struct L_REWARD : Record<L_REWARD> {
    INT(REWARD_ID, -1);
    INT(ITEM_TYPE_ID, -1);  // as in L_BONUS_REWARD
    INT(ITEM_ID, -1);
    INT(ITEM_COUNT, -1);
    INT(CARD_ATTRIBUTE_TYPE, 0);
    TXT(ITEM_UNIT, "");
    TXT(ITEM_NAME, "");
    TXT(ASSET_NAME, "");
    TXT(ASSET_PATH, "");
};

/// An item that the player holds.
struct L_ITEM_LIST : Record<L_ITEM_LIST> {
    INT(ITEM_ID, -1);
    TXT(ITEM_NAME, "");
    INT(ORDER_NUM, -1);
    TXT(ITEM_START_DATE, "");
    TXT(ITEM_END_DATE, "");
    TXT(BUTTON_START_DATE, "");
    TXT(BUTTON_END_DATE, "");
    TXT(MOVE_LABEL, "");  // of one or two buttons, parted by a comma
    INT(MOVE_TYPE, -1);
    TXT(MOVE_VALUE, "");  // where each leads
    INT(NUM, -1);         // held
    TXT(UNIT, "");
    TXT(ASSET_NAME, "");
    TXT(ASSET_PATH, "");
};

/// The player's balance of a kind of event point.
struct U_EVENT_POINT : Record<U_EVENT_POINT> {
    INT(EVENT_POINT_ID, -1);
    TXT(EVENT_POINT_NAME, "");
    INT(TOTAL, -1);
};

/// A kind of event point as the item list shows it.
struct L_EVENT_POINT : Record<L_EVENT_POINT> {
    INT(EVENT_POINT_ID, -1);
    TXT(EVENT_POINT_NAME, "");
    INT(ORDER_NUM, -1);
    TXT(EVENT_PT_START_DATE, "");
    TXT(EVENT_PT_END_DATE, "");
    TXT(BUTTON_START_DATE, "");
    TXT(BUTTON_END_DATE, "");
    TXT(MOVE_LABEL, "");  // of one or two buttons, parted by a comma
    INT(MOVE_TYPE, -1);
    TXT(MOVE_VALUE, "");  // where each leads
    INT(TOTAL, -1);
    TXT(UNIT, "");
    TXT(ASSET_NAME, "");
    TXT(ASSET_PATH, "");
};

/// An offer of the item exchange.
struct L_EXCHANGE : Record<L_EXCHANGE> {
    INT(EXCHANGE_ID, -1);
    INT(EXCHANGE_EVENT_GROUP_ID, -1);
    INT(EVENT_TYPE, -1);  // 0 daily, 1 event, 2 normal
    TXT(START_DATE, "");
    TXT(START_TIME, "");
    TXT(END_DATE, "");
    TXT(END_TIME, "");
    INT(EXCHANGE_COUNT, -1);  // exchanges allowed; below 1 any number
};

/// What is paid or given in an exchange.
struct L_EXCHANGE_ITEM : Record<L_EXCHANGE_ITEM> {
    INT(EXCHANGE_ID, -1);
    INT(EXCHANGE_ITEM_TYPE, -1);  // 1 paid, 2 given
    TXT(ITEM_NAME, "");
    INT(ITEM_TYPE, 0);
    INT(ITEM_COUNT, -1);
    INT(ITEM_OWN_COUNT, -1);
    TXT(ITEM_UNIT, "");
    INT(CARD_ATTRIBUTE_TYPE, 0);
    TXT(ASSET_PATH, "");
    TXT(ASSET_NAME, "");  // of a card (ITEM_TYPE 201) its id
};

/// A banner of the exchange, which groups offers.
struct L_EXCHANGE_EVENT_GROUP : Record<L_EXCHANGE_EVENT_GROUP> {
    INT(ID, -1);
    INT(EVENT_TYPE, -1);
    TXT(ASSET_PATH, "");
    TXT(ASSET_NAME, "");
    TXT(START_DATE, "");
    TXT(END_DATE, "");
};

/// An exploration on offer, in three lengths.
struct L_EXPLORE_LIST : Record<L_EXPLORE_LIST> {
    INT(EXPLORE_ID, 0);
    INT(EXPLORE_TYPE_ID, 0);
    TXT(EXPLORE_NAME, "");
    INT(VIEW_ORDER, 0);
    TXT(TITLE_ASSET_NAME, "");
    TXT(BANNER_ASSET_NAME, "");
    TXT(LEFT_BUTTON_ASSET_NAME, "");
    TXT(CENTER_BUTTON_ASSET_NAME, "");
    TXT(RIGHT_BUTTON_ASSET_NAME, "");
    INT(LEFT_STAMINA_VALUE, 0);
    INT(CENTER_STAMINA_VALUE, 0);
    INT(RIGHT_STAMINA_VALUE, 0);
    INT(LEFT_EXPLORE_VALUE, 0);
    INT(CENTER_EXPLORE_VALUE, 0);
    INT(RIGHT_EXPLORE_VALUE, 0);
    INT(LEFT_LOTTERY_VALUE, 0);
    INT(CENTER_LOTTERY_VALUE, 0);
    INT(RIGHT_LOTTERY_VALUE, 0);
    TXT(LEFT_DESCRIPTION, "");
    TXT(CENTER_DESCRIPTION, "");
    TXT(RIGHT_DESCRIPTION, "");
    TXT(START_DATE, "");
    TXT(END_DATE, "");
};

/// The player's exploration, running or finished.
struct U_EXPLORE : Record<U_EXPLORE> {
    INT(EXPLORE_ID, 0);
    INT(EXPLORE_TYPE, 0);
    TXT(EXPLORE_EXEC_DATE, "");
    TXT(EXPLORE_END_DATE, "");
    INT(IS_CLEAR, 0);
    INT(IS_RECEIVED, 0);
    TXT(INS_DATE, "");
    TXT(UPD_DATE, "");
};

/// A day of the monthly login bonus.
struct L_LOGIN_BONUS : Record<L_LOGIN_BONUS> {
    INT(LOGIN_COUNT, -1);
    INT(GET_STATUS, -1);  // 0 not yet, 1 received, 2 received today
    TXT(REWARD_ICON_PATH, "");
    TXT(REWARD_ICON_NAME, "");
};

/// A day of the seven-day login bonus.
struct L_LOGIN_BONUS_7DAYS : Record<L_LOGIN_BONUS_7DAYS> {
    INT(SEAT_ID, -1);
    INT(LOGIN_COUNT, -1);
    INT(GET_STATUS, -1);  // 0 not yet, 1 received, 2 received today
    TXT(REWARD_ICON_PATH, "");
    TXT(REWARD_ICON_NAME, "");
};

/// A day of the login bonus for players who return.
struct L_COMEBACK_BONUS : Record<L_COMEBACK_BONUS> {
    INT(BONUS_ID, -1);
    INT(BONUS_COUNT, -1);
    INT(GET_STATUS, -1);  // 0 not yet, 1 received, 2 received today
    TXT(REWARD_ICON_PATH, "");
    TXT(REWARD_ICON_NAME, "");
};

/// A day of the login bonus for new players.
struct L_ROOKIE_BONUS : Record<L_ROOKIE_BONUS, L_COMEBACK_BONUS> {};

/// A day of the login bonus of the paid pass.
struct L_PAYMENT_LOGIN_BONUS : Record<L_PAYMENT_LOGIN_BONUS, L_COMEBACK_BONUS> {};

/// An item of a login bonus. Each bonus keeps its own table of them, for today and some for the next time.
struct L_ITEM_INFO : Record<L_ITEM_INFO> {
    TXT(ITEM_NAME, "");
    INT(ITEM_COUNT, -1);
};

struct L_ITEM_INFO_NEXT : Record<L_ITEM_INFO_NEXT, L_ITEM_INFO> {};
struct L_LOGIN_BONUS_ITEM_INFO : Record<L_LOGIN_BONUS_ITEM_INFO, L_ITEM_INFO> {};
struct L_LOGIN_BONUS_7DAYS_ITEM_INFO : Record<L_LOGIN_BONUS_7DAYS_ITEM_INFO, L_ITEM_INFO> {};
struct L_COMEBACK_LOGIN_BONUS_ITEM_INFO : Record<L_COMEBACK_LOGIN_BONUS_ITEM_INFO, L_ITEM_INFO> {};
struct L_COMEBACK_LOGIN_BONUS_ITEM_INFO_NEXT : Record<L_COMEBACK_LOGIN_BONUS_ITEM_INFO_NEXT, L_ITEM_INFO> {};
struct L_ROOKIE_LOGIN_BONUS_ITEM_INFO : Record<L_ROOKIE_LOGIN_BONUS_ITEM_INFO, L_ITEM_INFO> {};
struct L_ROOKIE_LOGIN_BONUS_ITEM_INFO_NEXT : Record<L_ROOKIE_LOGIN_BONUS_ITEM_INFO_NEXT, L_ITEM_INFO> {};
struct L_PAYMENT_LOGIN_BONUS_ITEM_INFO : Record<L_PAYMENT_LOGIN_BONUS_ITEM_INFO, L_ITEM_INFO> {};

/// A mission with its progress and the state of its reward.
struct L_MISSION : Record<L_MISSION> {
    INT(MISSION_ID, -1);
    INT(LIST_STATUS, -1);  // 100 normal, 200 reward received
    INT(MISSION_EVENT_GROUP_ID, -1);
    INT(IS_EVENT, -1);  // 0 normal, 1 event, 2 daily
    INT(MISSION_TYPE_ID, -1);
    TXT(MISSION_TITLE, "");
    TXT(MISSION_DESCRIPTION, "");
    INT(REWARD_ID, -1);
    INT(IS_RECEIVED, -1);  // 0 not yet, 1 received, 2 kept by the system
    INT(IS_NEW, -1);
    INT(CONDITION_CLEAR_COUNT, -1);
    INT(CHALLENGE_COUNT, -1);
    INT(TRY_MOVE_TYPE, -1);
    TXT(TRY_LABEL, "");
    TXT(TRY_MOVE_VALUE, "");
    TXT(CLEARED_DATE, "");  // empty: not cleared
    TXT(UPD_DATE, "");
    TXT(TRY_START_DATE, "");
    TXT(TRY_END_DATE, "");
    TXT(RECEIVE_END_DATE, "");
    INT(VIEW_ORDER, -1);
};

/// A banner of the mission screen, which groups missions of an event.
struct L_MISSION_EVENT_GROUP : Record<L_MISSION_EVENT_GROUP, L_EXCHANGE_EVENT_GROUP> {};

/// A present waiting in the present box.
struct L_PRESENT : Record<L_PRESENT> {
    INT(ID, -1);
    INT(USER_ID, -1);
    INT(ITEM_TYPE_ID, -1);
    INT(ITEM_ID, -1);
    INT(ITEM_COUNT, -1);
    INT(CARD_ATTRIBUTE_TYPE, 0);
    TXT(ITEM_NAME, "");
    TXT(ASSET_NAME, "");  // of a card (ITEM_TYPE_ID 201) its id
    TXT(ASSET_PATH, "");
    TXT(POST_DATE, "");
    TXT(PRESENT_MESSAGE, "");
    INT(ENABLE, -1);
};

/// The same as the server's table holds it.
struct U_PRESENT : Record<U_PRESENT> {
    INT(ID, -1);
    INT(USER_ID, -1);
    INT(ITEM_TYPE_ID, -1);
    INT(ITEM_ID, -1);
    INT(CARD_ATTRIBUTE_TYPE, 0);
    TXT(ITEM_NAME, "");
    TXT(ASSET_NAME, "");
    TXT(ASSET_PATH, "");
    TXT(POST_DATE, "");
    TXT(PRESENT_MESSAGE, "");
    INT(ENABLE, -1);
};

/// A present handed out on login, with the dialog that announces it.
struct L_PRESENT_RESERVED : Record<L_PRESENT_RESERVED> {
    INT(PRESENT_RESERVED_ID, -1);
    INT(ITEM_TYPE_ID, -1);
    INT(ITEM_ID, -1);
    INT(ITEM_COUNT, -1);
    TXT(ITEM_NAME, "");
    TXT(ASSET_PATH, "");
    TXT(ASSET_NAME, "");
    INT(IS_ONCE, -1);
    TXT(USER_LOGIN_DATE, "");
    TXT(PRESENT_MESSAGE, "");
    INT(IS_DIALOG, -1);
    TXT(DIALOG_TITLE, "");
    TXT(DIALOG_TEXT, "");
    TXT(START_DATE, "");
    TXT(END_DATE, "");
};

/// The picture of such a present, at the same place of its list.
struct L_PRESENT_RESERVED_ITEM : Record<L_PRESENT_RESERVED_ITEM> {
    INT(PRESENT_RESERVED_ID, -1);
    TXT(ITEM_NAME, "");
    TXT(ASSET_PATH, "");
    TXT(ASSET_NAME, "");
    INT(ATTRIBUTE_TYPE, -1);
};
