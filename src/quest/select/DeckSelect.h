#pragma once
#include "cards/CardScreens.h"
#include "home/PageBase.h"

class QuestDeparture;
class ZT_Deck;

/// The choice of a deck on a page of its own, after a supporter was chosen in the friend list, and the departure from there.
class DeckSelect : public PageBase, public CardListUser {
    COMPONENT(DeckSelect)
public:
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

    void SetActive(bool isActive) override { CardScreens::slide(object(), isActive); }
    void onPageStart() override;
    void onPageEnd() override { ToggleButton(true); }

private:
    Routine _setup();
    Routine _depart();
    RoutineOf<bool> _reachQuest();
    void ToggleButton(bool isEnabled);

    Ref<ZT_Deck> deck;
    Ref<QuestDeparture> road;
    Routine departure;
};
