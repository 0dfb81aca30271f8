#pragma once
#include "cards/decks/DeckLimits.h"
#include "cards/decks/PartyDeckView.h"

/// The nine decks for quests: in the editor, and on the way into a quest, where it also shows the friend's card, the cards that
/// count more there, and whether the deck may enter. It sends no request; its page hands it the replies.
///
/// The pages before a quest hear of it by their operations: "QuestStageSelect" by `SetSpecialAnimation` (with the mark),
/// `ResetSpecialAnimation` and `resetFriendData`, a page on the view's own object by `onLongTapCardSprite` (with the friend's cell).
class ZT_Deck : public PartyDeckView {
    COMPONENT(ZT_Deck)
public:
    using isLimitQuest = DeckLimit::Kind;
    using Specials = Ref<ListOf<L_DECK_SPECIAL_CARD>>;
    using EventSpecials = Ref<ListOf<L_DECK_EVENT_SPECIAL_CARD>>;
    using LeaderSpecials = Ref<ListOf<L_DECK_LEADER_SPECIAL_CARD>>;

    int initViewDeckId = 0;

    /// Loads everything and shows this deck; with 0 the main deck.
    void Init(int deckId, Ref<ListOf<L_DECK_STATUS>> lDeckStatusList = {}, Specials lDeckSpecialCardList = {},
              EventSpecials lDeckEventSpecialCardList = {}, LeaderSpecials lDeckLeaderSpecialCardList = {});
    void SetDeckCards(const Specials& specials = {}, const EventSpecials& eventSpecials = {}, const LeaderSpecials& leaderSpecials = {});
    void OnEndSnap(int screen) override;

    void UpdateMainDeck(int deckId);

    /// Dims the deck, locks the quest's button and tells why, if it breaks a limit: of the quest, or with `debug` of the preferences.
    void SetLimitDeckCards(int deckIndex, bool debug);
    void EnableGoButtonMask() { CardScreens::show(limitMask_, true); }
    void DisableGoButtonMask() { CardScreens::show(limitMask_, false); }

    void OnChangeLeftButtonClick() { onArrow(); }
    OPERATION(OnChangeLeftButtonClick);
    void OnChangeRightButtonClick() { onArrow(); }
    OPERATION(OnChangeRightButtonClick);
    void OnEndTap(const Text& menuname);

    // The buttons of a debug panel.
    Ref<Object> DebugDeckViewObj;
    FIELD(DebugDeckViewObj);
    void DebugDeckView();
    OPERATION(DebugDeckView);
    void OpenDebugDeckView() { CardScreens::show(DebugDeckViewObj, true); }
    OPERATION(OpenDebugDeckView);
    void CloseDebugDeckView() {}
    OPERATION(CloseDebugDeckView);
    void DragDeckView(Object*) {}
    OPERATION(DragDeckView);

protected:
    DeckCards readCards() const override { return StoredDecks::loadCards<U_DECK>(); }
    DeckTotals readTotals() const override;

private:
    void settingObjects() override;
    void showSlot(CardSprite& cell, const Ref<UserCard>& card, int slot) override;
    void onFriendLongTap(const Ref<Object>& cell) override { object().call("onLongTapCardSprite", cell); }
    void registerMark(const Ref<ClipPlayer>& animation) override;
    void nameDeck(bool isReloaded) override;
    DeckStatus withFriend(DeckStatus totals) const override;
    void showLimitVerdict(int deckIndex, bool passes, const Text& explanation);
    void onArrow();
    void onLongTapInQuest(CardSprite& cell);

    Ref<Object> objQuestStageSelect, limitMask_;
};
