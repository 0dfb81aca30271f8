#pragma once
#include <functional>
#include <optional>

#include "cards/CardScreens.h"
#include "cards/decks/StoredDecks.h"
#include "engine/object/Component.h"
#include "engine/object/Routine.h"

class CardSprite;
class PageView;

/// What the views of quest, raid and match decks share: a page of slots for each deck, the button that makes the shown one the main
/// deck, and the one that sets out with it. Each kind says where its decks are stored and what it shows of the chosen one.
///
/// Its objects lie below "DeckContents"; any of them may be missing. A view without them still tells what the decks hold.
class DeckView : public Component {
    COMPONENT(DeckView)
public:
    int DeckIdStartNum = 1, DeckMaxCount = 9;
    FIELD(DeckMaxCount);
    int DeckCardIdStartNum = 1, DeckCardMaxCount = 9;

    int SelectDeckId = 0;  // the one that is shown
    int MainDeckId = 0;
    int DeckMaxCost = 0;

    // None for an unknown deck. Each loads what it tells of, if nothing has.
    const DeckStatus* GetUserDeckStatus(int deckId);
    const UserCards* GetUserDeckCardDatas(int deckId);
    bool CheckExistDeckLeaderCard(int deckId) const;
    /// Those of the stored battle; none without one.
    static std::optional<UserCards> getDeckCards();

    // The rows of a reply, of the view's kind of deck: some slots, a whole deck, totals.
    template <class Slot>
    void RegisterUserDeckList(const Ref<ListOf<Slot>>& userDeckList) {
        StoredDecks::mergeSlots(userDeckList);
        loadDecks();
    }
    template <class Slot>
    void RegisterUserDeckList(int deckId, const Ref<ListOf<Slot>>& userDeckList) {
        StoredDecks::replaceDeck(deckId, userDeckList);
        loadDecks();
    }
    template <class Status>
    void RegisterUserDeckStatusList(const Ref<ListOf<Status>>& userDeckStatusList) {
        StoredDecks::mergeTotals(userDeckStatusList);
        loadDeckTotals();
    }

    Routine ChangeDeck(int deckId);
    /// The scroller goes to this page, counted from 1: what is pressed meanwhile is meant for it.
    virtual void OnEndSnap(int screen);

    void TurnOnChangeMainDeckButton() { CardScreens::show(changeMainDeckButton, true); }
    void TurnOffChangeMainDeckButton() { CardScreens::show(changeMainDeckButton, false); }
    void EnabaleChangeMainDeckButton() { CardScreens::enable(changeMainDeckButton, true); }
    void DisaleChangeMainDeckButton() { CardScreens::enable(changeMainDeckButton, false); }
    void EnableGoButton() { allowToGo(true); }
    void DisableGoButton() { allowToGo(false); }

    void setGrayOutCard(int deckIndex);
    void ResetGrayOutCard();  // but of those that have fought in the raid

    /// The cell of a slot, or the friend's; none if the template has none.
    Ref<CardSprite> cellOf(int deckId, int slot) const;
    Ref<CardSprite> friendCellOf(int deckId) const;

    void wake() override;

protected:
    virtual DeckCards readCards() const { return {}; }
    virtual DeckTotals readTotals() const { return {}; }
    virtual int readMainDeckId() const;
    virtual void allowToGo(bool isAllowed) { CardScreens::enable(goButton, isAllowed); }
    static void storeMainDeck(int deckId);  // that of the quests
    virtual Text pageName(int deckId) const;
    Ref<Object> pageOf(int deckId) const { return pages_ ? pages_->child(pageName(deckId)) : nullptr; }

    /// Their cards, which one is the main deck, and what they may cost.
    void loadDecks();
    void loadDeckTotals() { takeTotals(readTotals()); }
    void takeTotals(DeckTotals stored);  // every deck gets some
    /// Finds the objects; from here on the view can turn its pages.
    void findParts();
    bool isDeckId(int deckId) const { return deckId >= DeckIdStartNum && deckId <= DeckMaxCount; }

    /// The closest object of that name, hidden or not: below this one, or else anywhere.
    Ref<Object> part(std::string_view name) const;
    /// Goes through the cells of all pages; an empty slot comes without a card.
    void forEachSlot(const std::function<void(CardSprite& cell, const Ref<UserCard>& card, int deckId, int slot)>& visit);
    /// With its attribute, or as an empty slot. Marks and listeners of what the cell showed before are gone.
    static void showCard(CardSprite& cell, const Ref<UserCard>& card, bool large, float smallIconSize = 20);

    std::optional<DeckCards> userDeckCardDataDic;
    std::optional<DeckTotals> userDeckStatusDic;
    Ref<Object> deckContents, changeMainDeckButton, goButton;

private:
    Ref<CardSprite> cellNamed(int deckId, const Text& name) const;
    void dimPage(int deckId, bool isGray);

    Ref<PageView> scroller_;
    Ref<Object> pages_;
};
