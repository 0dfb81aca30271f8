#pragma once
#include "cards/decks/DeckEditor.h"
#include "home/PageBase.h"

class ZT_Deck;

/// The page on which the nine decks for quests are filled: slot by slot, all at once, by the formation window or by the server.
/// Each change is sent at once. The deck view and the formation window lie on the same object.
class DeckEdit : public PageBase, public DeckEditor {
    COMPONENT(DeckEdit)
public:
    void OnBackButtonClick();
    OPERATION(OnBackButtonClick);
    void OnChangeMainDeckClick();
    OPERATION(OnChangeMainDeckClick);
    void OnMultiSelectButtonClick();
    OPERATION(OnMultiSelectButtonClick);
    void OnAutoFormationButtonClick();
    OPERATION(OnAutoFormationButtonClick);
    void onCardListBackButtonClick() { CardScreens::playClick(); }
    OPERATION(onCardListBackButtonClick);

    // On a slot of the deck view.
    void _onShortTap(const Ref<Object>& go);
    void _onLongTap(const Ref<Object>& go);

    void SetActive(bool isActive) override { CardScreens::slide(object(), isActive); }
    void showCardListScene();
    void SwitchShowCardList(bool isShowCardList);

    void onPageStart() override;
    void onPageIn() override { connect(_setupNextFrame()); }

private:
    DeckView& view() const override;
    Routine _setupNextFrame();
    void setup();
    void rememberDeck(int deckId) override;
    void sendSlot(Place before, Place after) override;
    void sendWholeDeck(const std::vector<int>& cardIds) override;
    Routine _tellRefusal(int status);

    void _onChangeDeckAPI(bool bConnect);
    void _onSetUserDeckAPI(bool bConnect);  // also after the server's formation and after a reload
    void _onSetUserDeckMultiAPI(bool bConnect);
    void showReply();

    Ref<ZT_Deck> mDeck;
    int LastSelectedDeckId = -1;
};
