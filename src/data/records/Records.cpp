/*
 * Orders backgrounds by id, starts a raid status from a plain one and grows match log entries
 * value by value.
 */
#include "data/records/Battle.h"
#include "data/records/Player.h"
#include "data/records/Social.h"

int M_BACKGROUND::compareID_asc(const M_BACKGROUND* a, const M_BACKGROUND* b) {
    if (!a || !b) return int(a != nullptr) - int(b != nullptr);
    // Unlike a subtraction, this cannot overflow.
    return (a->BG_ID > b->BG_ID) - (a->BG_ID < b->BG_ID);
}

int M_BACKGROUND::compareID_desc(const M_BACKGROUND* a, const M_BACKGROUND* b) {
    // Only two real rows are swapped, so a missing one stays first here too.
    return a && b ? compareID_asc(b, a) : compareID_asc(a, b);
}

void L_TEMP_RAID_STATUS::encode(const L_TEMP_STATUS& status) {
    ID = status.ID;
    HP = status.HP;
    HP_TOTAL = status.HP_TOTAL;
    START_FLAG = 0;
    RANKING_MODE = 0;
    TURN = 0;
    TURN_MAX = 10;
    COMBO_RATE = 1;
}

void L_TEMP_PVP_LOG::addLogData(const FormatArg& value) {
    // Adding 3 and then 7 gives "3", then "3,7".
    built_ += formatWith(built_.empty() ? "{0}" : ",{0}", {&value, 1});
    LOG_DATA = built_;
}
