#pragma once
#include "cards/CardScreens.h"
#include "cards/decks/EditedDecks.h"
#include "data/records/Replies.h"
#include "home/PageBase.h"
#include "ui/windows/ZT_WindowMng.h"

class QuestDeparture;
class ZT_Deck;

/// The choice of a deck on a page of its own, after a supporter was chosen in the friend list, and the departure from there.
class DeckSelect : public PageBase, public CardListUser, public EditedDecks {
    COMPONENT(DeckSelect)
public:
    // For whoever wants to leave a quest's limits here; the deck view reads those of the blackboard.
    static inline Ref<ListOf<QUEST_LIMIT_CHECK_DATA>> questLimitCheckData;
    static inline int questLimitFlag = 0;

    void OnClickQuestStart();
    OPERATION(OnClickQuestStart);
    void OnClickBackButton();
    OPERATION(OnClickBackButton);
    void OnClickCostumeChange();
    OPERATION(OnClickCostumeChange);
    void onShortTapCardSprite(Object* card);
    OPERATION(onShortTapCardSprite);
    void onLongTapCardSprite(Object* card);
    OPERATION(onLongTapCardSprite);
    void OnEndTap(const Text& menuname);  // of the footer
    /// The button of a refusal. Questions are awaited where they are asked.
    void onWindowClick(const Ref<Object>& go, ZT_WindowMng::E_BTN_TYPE eBtnType);
    void ToggleButton(bool isEnabled);  // all of the page and of the footer

    // A template may bind these; the deck view and the card's detail do all that is needed.
    void onClick() {}
    OPERATION(onClick);
    void OnClickChangeDeck() {}
    OPERATION(OnClickChangeDeck);
    void onClickCardDetailBackButton() {}
    OPERATION(onClickCardDetailBackButton);
    Routine releaseMemory();  // ends when what has been destroyed is surely gone

    void SetActive(bool isActive) override { CardScreens::slide(object(), isActive); }
    void onPageStart() override;
    void onPageEnd() override { ToggleButton(true); }

private:
    Routine _setup();
    Routine _depart();
    RoutineOf<bool> _reachQuest();

    Ref<Object> GuardObj;
    Ref<ZT_Deck> deck;
    Ref<QuestDeparture> road;
    Routine departure;
};
