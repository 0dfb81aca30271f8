#pragma once
#include "cards/decks/DeckView.h"

/// Shows the first deck for matches, only to be looked at: the leaders large, and a card's detail on a hold. Its slots lie in
/// "DeckContents/DeckView/DeckScrollView/Content/Deck".
class PvPDeckSelect : public DeckView {
    COMPONENT(PvPDeckSelect)
public:
    PvPDeckSelect() { DeckMaxCount = 1; }
    void wake() override;

    void loadUserDeckData() {}
    void loadUserDeckCardData() { userDeckCardDataDic = readCards(); }
    void SetDeckCards();
    static UserCards GetUserCardList() { return ::GetUserCardList(); }
    void _onLongTap(const Ref<Object>& go);

protected:
    DeckCards readCards() const override { return StoredDecks::loadCards<U_PVP_DECK>(); }
    Text pageName(int) const override { return "Deck"; }
};
