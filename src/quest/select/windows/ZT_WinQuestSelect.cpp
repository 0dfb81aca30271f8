#include "quest/select/windows/ZT_WinQuestSelect.h"

#include "core/ZT_Def.h"
#include "core/ZT_GameMaster.h"
#include "core/ZT_Sound.h"
#include "engine/ui/OpacityGroup.h"
#include "quest/UserSelectQuestInfo.h"
#include "quest/select/windows/ZT_WinQuestConfirm.h"

REGISTER(ZT_WinQuestSelect)

void ZT_WinQuestSelect::SetFilter(bool isFilter) {
    CardScreens::show(Object::findEvenHidden("Window/WindowFilter"), isFilter);
    ZT_WinQuestConfirm::shadeFilter(isFilter);
}

void ZT_WinQuestSelect::showWindow(bool isShown) {
    if (bClosing) return;
    get<OpacityGroup>()->setAlpha(isShown);
    get<OpacityGroup>()->setBlocksTouches(isShown);
    SetFilter(isShown);
}

void ZT_WinQuestSelect::CloseDialog() {
    ZT_Sound::loadPlaySE(ZT_Def::SE_CLICK_OK, "");
    ZT_WindowMng::closeWindow(0);
    UserSelectQuestInfo::SelectFriendId = 0;
    ZT_GameMaster::getInstance().TargetMode = FriendMode::List;
    SetFilter(false);
}
