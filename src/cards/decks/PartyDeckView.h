#pragma once
#include <set>

#include "cards/decks/DeckView.h"

class ClipPlayer;

/// What the views of quest and raid decks share: a deck sets out with a friend's card, has one row of totals, and some of its
/// cards count more where it goes.
class PartyDeckView : public DeckView {
    COMPONENT(PartyDeckView)
public:
    void SetFriendCard(const Ref<UserCard>& cardData, bool isSpecial, bool isEventSpecial);
    void SetDeckTotalParameter();
    /// Reads the shown deck's totals anew, and adds the card of the friend who comes along.
    void ReloadDeckTotalParameter();

protected:
    using Places = std::set<std::pair<int, int>>;  // deck and slot
    template <class Row>
    static Places placesOf(const Ref<ListOf<Row>>& rows) {
        Places places;
        for (auto& row : rows) places.emplace(row->DECK_ID, row->DECK_ORDER);
        return places;
    }

    /// Finds the objects and writes their captions.
    virtual void settingObjects();
    void fillSlots(const Places& specials, const Places& eventSpecials, const Places& leaderSpecials);
    void showDeckName(const Text& number, const Text& name);
    /// The window that holds this view makes room for the detail of a cell's card. False for an empty slot.
    static bool showDetail(const CardSprite& cell, std::string_view window, CardListType type);

    /// The picture and the listeners of a slot; its marks follow.
    virtual void showSlot(CardSprite& cell, const Ref<UserCard>& card, int /*slot*/) { showCard(cell, card, false); }
    virtual void onFriendLongTap(const Ref<Object>&) {}
    virtual void registerMark(const Ref<ClipPlayer>&) {}  // with whoever keeps the marks throbbing in step
    virtual void nameDeck(bool /*isReloaded*/) {}
    virtual DeckStatus withFriend(DeckStatus totals) const { return totals; }

    std::optional<DeckTotals> customDeckStatusDic;  // where the deck is about to go

private:
    void markSpecial(Object* cell, bool asLeader, bool asMember);
    void showTotals(const DeckStatus& totals);
};
