/*
 * Turns stored slot rows into decks of card objects, looking each row's card up in the box and
 * sharing one object between decks.
 */
#include "cards/decks/StoredDecks.h"

#include "cards/ZT_Card.h"

DeckCards StoredDecks::cardsOf(const std::vector<Ref<U_DECK>>& slots) {
    const auto box = ZT_LocalData::loadOrEmpty<L_CARD>();
    if (box->empty()) return {};
    DeckCards decks;
    UserCards placed;  // one object for a card, in however many decks it stands
    for (auto& slot : slots) {
        UserCards& deck = decks.try_emplace(slot->DECK_ID, ZT_Card::DeckCardMaxCount).first->second;
        // An order below the first slot's number wraps to a huge size_t, so the one comparison
        // with deck.size() below catches both ends.
        const size_t index = slot->DECK_ORDER - ZT_Card::DeckCardIdStartNum;
        const Ref<L_CARD> row = box->find(&L_CARD::ID, slot->ID_CARD_ID);
        if (!row || index >= deck.size() || deck[index]) continue;
        deck[index] = findCard(placed, row->ID);
        if (!deck[index]) deck[index] = placed.emplace_back(make<UserCard>(*row));
    }
    updateDeckInfo(placed);
    return decks;
}
