/*
 * Builds the rows for cards that a player owns or might come to own, and puts owned ones into
 * decks. give and emptyBook both start from describe, which copies a card's definition and its
 * skill into a new row, and then set what the definition doesn't know. setDeck works on cards
 * already in the player's box and adds up their values.
 */
#include "server/Cards.h"

#include "core/ZT_Def.h"
#include "server/Game.h"

namespace {
constexpr int firstLevelExperience = 100;

/// A card in a player's box or book, with the words of its skill.
template <class T>
Ref<T> describe(Game& game, const M_CARD& card) {
    auto row = make<T>();
    join(*row, card);
    // Joined after the card, so the skill's value stays where both have a column of the same name.
    if (auto skill = game.tables().find(&M_SKILL::SKILL_ID, card.SKILL_ID)) join(*row, *skill);
    row->IS_NEW = 1;
    return row;
}
}  // namespace

namespace Cards {
Ref<L_CARD> give(Game& game, Player& player, int cardId) {
    auto card = game.tables().find(&M_CARD::CARD_ID, cardId);
    if (!card) return {};
    auto owned = describe<L_CARD>(game, *card);
    owned->ID = player.newId();
    owned->LV = owned->SKILL_LV = 1;
    owned->LIMIT_BREAK_COUNT = owned->FAVORITE = 0;
    owned->EXP = owned->LV_BEGIN_EXP = 0;
    owned->LV_END_EXP = firstLevelExperience;
    // A card with RARE 3 yields 150 experience and 300 gold.
    owned->MIX_GET_EXP = 50 * card->RARE;
    owned->MIX_GET_GOLD = 100 * card->RARE;
    owned->HP = card->HP_INIT;
    owned->ATT = card->ATT_INIT;
    owned->DEF = card->DEF_INIT;
    player.cards.push_back(owned);
    // Only an entry that is already there gets marked; a further copy of the card changes nothing
    // in the book.
    if (auto entry = player.book.find(&L_BOOK::CARD_ID, cardId)) entry->OWN_TYPE = int(ZT_Def::CardOwnType::Owning);
    return owned;
}

void setDeck(Player& player, int deckId, const std::vector<int>& ids) {
    // The deck's old slots and totals go first, so a second call replaces the deck instead of
    // adding to it.
    std::erase_if(player.deck, [deckId](auto& slot) { return slot->DECK_ID == deckId; });
    std::erase_if(player.deckStatus, [deckId](auto& status) { return status->DECK_ID == deckId; });
    auto total = make<U_DECK_STATUS>();
    total->USER_ID = player.id();
    total->DECK_ID = deckId;
    for (auto column : {&U_DECK_STATUS::ATT_TOTAL, &U_DECK_STATUS::DEF_TOTAL, &U_DECK_STATUS::HP_TOTAL, &U_DECK_STATUS::COST_TOTAL,
                        &U_DECK_STATUS::ATT_BONUS, &U_DECK_STATUS::DEF_BONUS, &U_DECK_STATUS::HP_BONUS})
        total.get()->*column = 0;
    for (size_t i = 0; i < ids.size(); ++i) {
        auto card = player.cards.find(&L_CARD::ID, ids[i]);
        // An id that isn't in the box is passed over, but the others keep their places: with the
        // second of three missing, the orders are 1 and 3.
        if (!card) continue;
        auto slot = make<U_DECK>();
        slot->DECK_ID = deckId;
        slot->DECK_ORDER = int(i) + 1;
        slot->IS_LEADER = i == 0;
        slot->ID_CARD_ID = card->ID;
        player.deck.push_back(slot);
        total->ATT_TOTAL += card->ATT;
        total->DEF_TOTAL += card->DEF;
        total->HP_TOTAL += card->HP;
        total->COST_TOTAL += card->COST;
    }
    player.deckStatus.push_back(total);
}

ListOf<L_BOOK> emptyBook(Game& game) {
    ListOf<L_BOOK> book;
    for (auto& card : game.tables().all<M_CARD>()) {
        auto entry = describe<L_BOOK>(game, *card);
        entry->OWN_TYPE = int(ZT_Def::CardOwnType::None);
        book.push_back(entry);
    }
    return book;
}
}  // namespace Cards
