/*
 * Sets the chosen supporter back to none and the friend mode to the list.
 */
#include "quest/select/windows/ZT_WinQuestSelect.h"

#include "core/UserSelectQuestInfo.h"
#include "core/ZT_GameMaster.h"

REGISTER(ZT_WinQuestSelect)

void ZT_WinQuestSelect::forgetChoice() {
    UserSelectQuestInfo::SelectFriendId = 0;
    ZT_GameMaster::getInstance().TargetMode = FriendMode::List;
}
