#pragma once
#include "cards/CardScreens.h"
#include "engine/object/Routine.h"

class DeckView;
class ZT_CardList;

/// What the editors of quest, raid and match decks share: the slot that is being filled, how the card list is opened for it or
/// for a whole deck, and what is said when a deck is refused. Each editor derives from this beside its page or window, sets the
/// marks of its own kind of deck and sends its own requests.
class DeckEditor : public CardListUser {
public:
    static constexpr int SetDeckSuccessApiResponse = 0, CostOverErrorApiResponse = 100;

    int costToSpend() override;
    void onBackFromCardList() override { SetEndTap(); }
    void SetEndTap() { isBackButton = false; }
    /// The automatic formation has chosen these owned cards for the shown deck.
    virtual void onDeckAutoSelectOkButtonClick(const std::vector<int>& cardIdList) = 0;

protected:
    virtual DeckView& view() const = 0;

    /// For the slot of this cell in the shown deck; the list offers what the cost leaves room for.
    ZT_CardList& openListForSlot(const Ref<Object>& cell, CardListType type);
    /// For so many slots of the shown deck, whose cards are chosen to begin with.
    ZT_CardList& openListForSlots(int first, int count, CardListType type);
    void closeList();
    std::vector<int> selectedIds() const;
    /// The main deck would be left without a leader if the card in this slot went to the one that is being filled.
    bool wouldLoseLeader(int chosenOrder) const;

    /// A notice with one button; the routine ends when that is pressed.
    static Routine showDeckSelectErrorDialog(Tracked& owner, Text messageId, Text windowName);
    static const char* messageOfRefusal(int status);

    bool isMultiSelect = false;
    bool isBackButton = false;  // the list is open for a slot: the page's back button rests
    int editDeckId = -1, editDeckOrder = -1, editDeckCardId = -1;
    int mainDeckId = -1;
    Ref<ZT_CardList> mCardList;

private:
    ZT_CardList& openList(CardListType type, bool forSeveral);
};
