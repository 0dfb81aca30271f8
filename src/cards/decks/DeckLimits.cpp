/*
 * Gathers what a deck limit may ask into one Entrant: cards and totals come from the caller, while
 * rank, gold, friends and worn items are read from the stored tables anew at each call.
 */
#include "cards/decks/DeckLimits.h"

#include <set>

#include "cards/CardScreens.h"
#include "core/ZT_Config.h"
#include "core/ZT_GameMaster.h"
#include "data/records/Avatar.h"
#include "data/records/Player.h"
#include "data/records/Social.h"
#include "engine/base/Format.h"

namespace {
/// Among an event's supporters each friend comes once for each deck.
int countFriends() {
    std::set<int> ids;
    for (auto& row : ZT_LocalData::loadData<L_FRIEND>({{"STATE_ID", 1}})) ids.insert(row->USER_ID);
    return int(ids.size());
}

int statusValue(int32_t U_STATUS::*column) {
    // Without a stored status row the column counts with the value that a fresh U_STATUS gives it.
    const Ref<U_STATUS> status = ZT_LocalData::loadFirst<U_STATUS>();
    return status ? (*status).*column : U_STATUS().*column;
}

std::vector<int> wornItemIds() {
    const ZT_GameMaster& master = ZT_GameMaster::getInstance();
    const Ref<L_USER_AVATAR> avatar = master.GetUserActiveAvatar(readInt(ZT_Config::getInstance().sUserId).value_or(0));
    std::vector<int> ids;
    if (!avatar) return ids;
    // The avatar row names owned items, whereas a limit lists AVATAR_ITEM_ID, so each id is
    // translated. An id of 0 or less is left out before the lookup.
    for (int id : {avatar->HAIR_ID, avatar->CLOTHE_ID, avatar->LEFT_ID, avatar->RIGHT_ID})
        if (id > 0) ids.push_back(master.GetUserAvatarItem(id)->AVATAR_ITEM_ID);
    return ids;
}
}  // namespace

DeckLimit::Entrant entrantOf(const UserCards& deck, const DeckStatus& totals) {
    DeckLimit::Entrant entrant{.cost = totals.TotalCost, .hp = totals.TotalHp, .attack = totals.TotalAttack, .defense = totals.TotalDefense,
                               .rank = statusValue(&U_STATUS::LV), .gold = statusValue(&U_STATUS::GOLD), .friends = countFriends(),
                               .wornItemIds = wornItemIds()};
    // Empty slots are skipped, so the size is the number of cards: nine slots with two empty ones
    // count as 7 for DeckNumMore and DeckNumLess.
    for (auto& card : deck)
        if (card) entrant.cards.push_back({card->CardId, int(card->Type), int(card->Rarity), card->Level, card->LimitBreakCount});
    return entrant;
}
