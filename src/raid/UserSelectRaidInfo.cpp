/*
 * Clears the chosen guild mate together with his card and both special-card counters in the game
 * master.
 */
#include "raid/UserSelectRaidInfo.h"

#include "core/ZT_GameMaster.h"

void UserSelectRaidInfo::clearFriend() {
    ZT_GameMaster& master = ZT_GameMaster::getInstance();
    SelectFriendId = 0;
    SelectFriendCardData = nullptr;
    master.nUserDeckStatusFriendSpecialCard = master.nUserDeckStatusFriendEventSpecialCard = 0;
}
