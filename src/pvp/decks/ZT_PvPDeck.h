#pragma once
#include "cards/decks/DeckView.h"

/// What one group of a deck comes to.
struct PvPDeckStatus : DeckStatus {
    int GroupId = 0;
};

/// The decks for matches: on each page three groups with their totals, red where a special card has raised one. It lies on the
/// object of its editor and sends no request.
class ZT_PvPDeck : public DeckView {
    COMPONENT(ZT_PvPDeck)
public:
    int GroupId = 1;                      // whose totals and grade are told when none is named
    std::vector<int> UserPvPDeckCardIds;  // the owned cards that the card list is to mark as being in the deck

    void wake() override;
    /// Loads everything and shows this deck; with 0, or one that there isn't, the main deck.
    void Init(int initViewDeckId);
    void SetDeckCards();
    void SetDeckTotalParameter();
    void OnEndSnap(int screen) override;
    void UpdateMainDeck(int deckId) { MainDeckId = deckId; }

    using DeckView::GetUserDeckStatus;  // of the group that was asked for last
    std::optional<PvPDeckStatus> GetUserDeckStatus(int deckId, int groupId);
    int GetUserDeckCost(int deckId);
    /// The grade of the shown deck's group `GroupId`; empty for a deck without cards.
    Text GetCriticalValue();

    void OnChangeLeftButtonClick() { CardScreens::playClick(); }
    OPERATION(OnChangeLeftButtonClick);
    void OnChangeRightButtonClick() { CardScreens::playClick(); }
    OPERATION(OnChangeRightButtonClick);

protected:
    DeckCards readCards() const override { return StoredDecks::loadCards<U_PVP_DECK>(); }
    DeckTotals readTotals() const override { return totalsOfGroup(GroupId); }
    int readMainDeckId() const override;

private:
    static DeckTotals totalsOfGroup(int groupId);
    void settingObjects();
    void showGroup(int deckId, int groupId, const DeckStatus& totals, const Ref<ListOf<L_PVP_DECK_SPECIAL_CARD>>& specials) const;
};
