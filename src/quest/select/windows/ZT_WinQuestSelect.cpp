#include "quest/select/windows/ZT_WinQuestSelect.h"

#include "core/ZT_GameMaster.h"
#include "quest/UserSelectQuestInfo.h"

REGISTER(ZT_WinQuestSelect)

void ZT_WinQuestSelect::forgetChoice() {
    UserSelectQuestInfo::SelectFriendId = 0;
    ZT_GameMaster::getInstance().TargetMode = FriendMode::List;
}
