/*
 * Handles giving up the deck choice: the mate and the mode are reset and the darkness removed
 * before the press is passed on.
 */
#include "raid/decks/ZT_WinGuildRaidDeckSelect.h"

#include "core/ZT_GameMaster.h"
#include "raid/UserSelectRaidInfo.h"

REGISTER(ZT_WinGuildRaidDeckSelect)

void ZT_WinGuildRaidDeckSelect::onLeftButtonClick() {
    if (!isFullyShown()) return;
    forgetChoice();
    SetFilterColor(false);
    press(ZT_WindowMng::TWO);
}

void ZT_WinGuildRaidDeckSelect::forgetChoice() {
    UserSelectRaidInfo::clearFriend();
    ZT_GameMaster::getInstance().RaidTargetMode = FriendMode::List;
}
