#pragma once
#include "data/Record.h"

// Small rows that replies of several features carry, and what the synchronisation keeps about requests and tables.

/// The result block of every reply; one record that each reply updates, so that what it leaves out stays.
struct RESULT : Record<RESULT> {
    INT(CODE, -1);     // 200 is success
    TXT(MESSAGE, "");  // start and end of maintenance with code 900, parted by a comma
    TXT(APPVERSION, "");
    TXT(MAINTENANCE_WORD, "");
};

/// An id that an operation reports back: a user card or item that was created, received or removed.
struct ID_LIST : Record<ID_LIST> {
    INT(ID, -1);
};

/// A user card that an exchange used up.
struct DELETE_CARD_ID_LIST : Record<DELETE_CARD_ID_LIST, ID_LIST> {};

/// A user costume item that an exchange used up.
struct DELETE_AVATAR_ITEM_ID_LIST : Record<DELETE_AVATAR_ITEM_ID_LIST, ID_LIST> {};

/// A number that the costume recycling reports; the first row holds the stones it gave.
struct INT_LIST : Record<INT_LIST> {
    INT(KEY, -1);
};

/// A counted item that the costume recycling reports.
struct CNT_LIST : Record<CNT_LIST> {
    INT(ID, -1);
    INT(CNT, -1);
};

/// An item that a box gacha draw or a finished exploration gave.
struct ITEM_ID_LIST : Record<ITEM_ID_LIST> {
    INT(ITEM_ID, 0);
    INT(ITEM_TYPE, 0);
    TXT(ITEM_NAME, "");
    INT(ITEM_NUM, 0);
    INT(ITEM_RANK, 0);
    TXT(ASSET_PATH, "");
    TXT(ASSET_NAME, "");
    TXT(CHEST_ASSET_PATH, "");
    TXT(CHEST_ASSET_NAME, "");
};

/// A deck restriction of an event quest.
struct QUEST_LIMIT_CHECK_DATA : Record<QUEST_LIMIT_CHECK_DATA> {
    INT(ID, -1);
    TXT(EVENT_QUEST_LIMIT_ID, none);
    TXT(EVENT_QUEST_LIMIT_VALUE, none);
    TXT(EVENT_QUEST_LIMIT_TEXT, none);  // what the player reads
};

/// The request under way, so that a restart can tell that it was cut short.
struct APITRANSACTION : Record<APITRANSACTION> {
    TXT(TRANSACTIONID, "");
    TXT(API, "");
    TXT(DODATE, "");
};

/// The version of one master table: a table is fetched again when its row is new or has another version.
struct M_MASTER_MANAGEMENT : Record<M_MASTER_MANAGEMENT> {
    TXT(TABLE_ID, "");  // the record class
    FLT(VERSION, 0);
    INT(CNT, -1);  // rows of the table
};

/// A row of the user management.
struct M_USER_MANAGEMENT : Record<M_USER_MANAGEMENT> {
    TXT(TABLE_ID, "");
    INT(ID, -1);
};

/// The next page of the master table being downloaded; no row while none is.
struct L_SYNC_TABLE : Record<L_SYNC_TABLE> {
    TXT(TRANSACTIONID, "");
    TXT(API, "");           // the record class
    INT(DOWNLOAD_CNT, -1);  // the next page
};
