#pragma once
#include "cards/CardScreens.h"
#include "engine/object/Routine.h"
#include "ui/windows/ZT_WindowMng.h"

class DeckView;
class ZT_CardList;

/// What the editors of quest, raid and match decks share: the slot that is being filled, how the card list is opened for it or
/// for a whole deck, what a choice there means, and what is said when a deck is refused. Each editor derives from this beside its
/// page or window, sets the marks of its own kind of deck and sends its own requests.
class DeckEditor : public CardListUser {
public:
    static constexpr int SetDeckSuccessApiResponse = 0, CostOverErrorApiResponse = 100;

    /// The editor's answers to a tap on a filled slot, a hold on it, a tap on an empty one, and one in either kind of list, for whoever
    /// wants to give them. Deck view and card list call the editor itself.
    Callback<void(const Ref<Object>&)> OnCardShortTapEvent, OnCardLongTapEvent, OnNonCardShortTapEvent, OnCardTapEvent, OnCardMultiTapEvent;

    int costToSpend() override;
    void onBackFromCardList() override { SetEndTap(); }
    virtual void SetEndTap() { isBackButton = false; }
    void onCardTap(const Ref<Object>& go) override;
    void removeCardFromDeck(int deckId, int deckOrder, int cardId);
    void onDeckMultiSelectFooterOkButtonClick() override;
    /// The automatic formation has chosen these owned cards for the shown deck.
    virtual void onDeckAutoSelectOkButtonClick(const std::vector<int>& cardIdList);

protected:
    /// A card in a slot of a deck; what there is none of is -1.
    struct Place {
        int deckId = -1, order = -1, cardId = -1;
    };

    virtual DeckView& view() const = 0;
    virtual void rememberDeck(int deckId) = 0;  // to open with it the next time
    /// The slot with the card that it holds, and the card that is to stand there with its present place in that deck.
    virtual void sendSlot(Place before, Place after) = 0;
    virtual void sendWholeDeck(const std::vector<int>& cardIds) = 0;  // as `editDeckId`
    virtual void refuse(const Text& messageId, const Text& windowName);

    /// For the slot of this cell in the shown deck; the list offers what the cost leaves room for.
    ZT_CardList& openListForSlot(const Ref<Object>& cell, CardListType type);
    /// For so many slots of the shown deck, whose cards are chosen to begin with.
    ZT_CardList& openListForSlots(int first, int count, CardListType type);
    void closeList();
    std::vector<int> selectedIds() const;
    /// Makes room for the detail of a slot's card.
    void openDetail(const Ref<Object>& cell, CardListType type);
    /// Whether the shown deck may become the main deck. One without a leader is told so.
    bool canBecomeMainDeck();

    /// A notice with one button; the routine ends when that is pressed.
    static Routine showDeckSelectErrorDialog(Tracked& owner, Text messageId, Text windowName);
    /// The same for an editor that hears the button itself. Gives the window.
    static Ref<Object> openNotice(ZT_WindowMng::E_ADD_MODE eMode, const Text& title, const Text& message, const Text& label,
                                  const Text& windowName, const ZT_WindowMng::OnButtonClick& onClick);
    static const char* messageOfRefusal(int status);

    bool skipsSameCard = false;  // a tap on the card that the slot holds sends nothing
    bool isMultiSelect = false;
    bool isBackButton = false;  // the list is open for a slot: the page's back button rests
    int editDeckId = -1, editDeckOrder = -1, editDeckCardId = -1;
    int mainDeckId = -1;
    Ref<ZT_CardList> mCardList;

private:
    ZT_CardList& openList(CardListType type, bool forSeveral);
    Place placeOf(const UserCard& card) const;  // in the shown deck
};
