/*
 * Supplies SupporterList with guild mates for a raid. counted() turns the stored mates into friend
 * rows, offered() narrows them to one deck, and take() records the choice where chosenId() and the
 * deck window read it.
 */
#include "raid/decks/GuildMateList.h"

#include "core/ZT_GameMaster.h"
#include "raid/UserSelectRaidInfo.h"
#include "social/friends/FriendRow.h"
#include "social/friends/ZT_Friend.h"

REGISTER(GuildMateList)

ListOf<L_FRIEND> GuildMateList::counted() const {
    ListOf<L_FRIEND> rows;
    for (auto& mate : ZT_Friend::getRaidStageSelectFriend()) rows.push_back(FriendRow::asFriend(*mate));
    return rows;
}

ListOf<L_FRIEND> GuildMateList::offered(int nDeckId) const {
    ListOf<L_FRIEND> rows = counted();
    // Drops mates listed for another deck as well as those whose row has ended.
    std::erase_if(rows, [nDeckId](auto& row) { return row->DECK_ID != nDeckId || hasEnded(*row); });
    return rows;
}

int GuildMateList::chosenId() const { return UserSelectRaidInfo::SelectFriendId; }

// Id, card and both special marks belong together: showFriend() in RaidDeckEdit reads card and
// mark without looking at the id, so a partial update would mix two mates.
void GuildMateList::take(const L_FRIEND& other) {
    UserSelectRaidInfo::SelectFriendId = other.USER_ID;
    UserSelectRaidInfo::SelectFriendCardData = ZT_Friend::GetRaidFriendCardData(other.USER_ID);
    ZT_GameMaster::getInstance().nUserDeckStatusFriendSpecialCard = other.SPECIAL_TYPE;
    ZT_GameMaster::getInstance().nUserDeckStatusFriendEventSpecialCard = other.EVENT_SPECIAL_TYPE;
}
