/*
 * Reads the stored cards once on waking and fills the slots from them; the only input it adds is a
 * hold, which opens the card's detail.
 */
#include "pvp/decks/PvPDeckSelect.h"

#include "cards/CardSprite.h"
#include "cards/pages/CardDetail.h"
#include "pvp/decks/MatchSlots.h"
#include "ui/widgets/UiParts.h"

REGISTER(PvPDeckSelect)

void PvPDeckSelect::wake() {
    loadUserDeckCardData();
    SetDeckCards();
}

void PvPDeckSelect::SetDeckCards() {
    findParts();
    if (deckContents) UiParts::dress(deckContents->child("DeckView"), "Card_Deck_Formation_BackGround_Card");
    forEachSlot([this](CardSprite& cell, const Ref<UserCard>& card, int, int slot) {
        Object* const go = &cell.object();
        // Empty slots are shown the way leaders are, which are slots 1, 4 and 7. Only slots with a
        // card react to a hold.
        showCard(cell, card, !card || MatchSlots::leads(slot));
        if (card) CardScreens::onLongPress(go, bind(this, [this, go] { _onLongTap(go); }));
    });
}

void PvPDeckSelect::_onLongTap(const Ref<Object>& go) {
    const Ref<UserCard> card = go->get<CardSprite>()->CardData;
    if (!card) return;
    CardScreens::playClick();
    CardDetail::open(card, CardListType::PvPMenu, true, true);
}
