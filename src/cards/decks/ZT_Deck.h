#pragma once
#include "cards/decks/DeckLimits.h"
#include "cards/decks/DeckView.h"

class ClipPlayer;

/// The nine decks for quests: in the editor, and on the way into a quest, where it also shows the friend's card, the cards that
/// count more there, and whether the deck may enter. It sends no request; its page hands it the replies.
///
/// The pages before a quest hear of it by their operations: "QuestStageSelect" by `SetSpecialAnimation` (with the mark),
/// `ResetSpecialAnimation` and `resetFriendData`, a page on the view's own object by `onLongTapCardSprite` (with the friend's cell).
class ZT_Deck : public DeckView {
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
    void SetFriendCard(const Ref<UserCard>& cardData, bool isSpecial, bool isEventSpecial);
    void SetDeckTotalParameter();
    /// Reads the shown deck's totals anew, and adds the card of the friend who comes along.
    void ReloadDeckTotalParameter();
    void OnEndSnap(int screen) override;

    void UpdateMainDeck(int deckId);
    // The rows of a reply: some slots, a whole deck, totals.
    void RegisterUserDeckList(const Ref<ListOf<U_DECK>>& userDeckList);
    void RegisterUserDeckList(int deckId, const Ref<ListOf<U_DECK>>& userDeckList);
    void RegisterUserDeckStatusList(const Ref<ListOf<U_DECK_STATUS>>& userDeckStatusList);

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
    void settingObjects();
    void wireSlot(CardSprite& cell);
    void registerMark(const Ref<ClipPlayer>& animation);
    void showDeckName(const Text& number, const Text& name);
    void showTotals(const DeckStatus& totals);
    void showLimitVerdict(int deckIndex, bool passes, const Text& explanation);
    void onArrow();
    void onLongTapInQuest(CardSprite& cell);

    std::optional<DeckTotals> customDeckStatusDic;  // in the quest that is being chosen
    Ref<Object> objQuestStageSelect, limitMask_;
};
