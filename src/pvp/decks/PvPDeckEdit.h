#pragma once
#include "cards/decks/DeckEditor.h"
#include "home/PageBase.h"

class Bundle;
class ZT_PvPDeck;

/// The page on which the decks for matches are filled: slot by slot, group by group, or by the formation. Each change is sent at
/// once. The deck view and the formation lie on the same object.
///
/// For a player without a deck the menu of matches makes this page without showing it, and presses the formation's OK at once.
class PvPDeckEdit : public PageBase, public DeckEditor {
    COMPONENT(PvPDeckEdit)
public:
    int DeckCost = 0;  // what is left for the card list to spend

    PvPDeckEdit() { skipsSameCard = true; }
    void onPageStart() override;
    void onPageIn() override { connect(_load()); }

    void OnBackButtonClick();
    OPERATION(OnBackButtonClick);
    void OnChangeMainDeckClick();
    OPERATION(OnChangeMainDeckClick);
    /// The button's name tells the group.
    void OnMultiSelectButtonClick(Object* obj);
    OPERATION(OnMultiSelectButtonClick);
    void onCardListBackButtonClick() { CardScreens::playClick(); }
    OPERATION(onCardListBackButtonClick);
    void onClick(Object*) {}
    OPERATION(onClick);

    // On a slot of the deck view.
    void _onShortTap(const Ref<Object>& go);
    void _onLongTap(const Ref<Object>& go);

    void SetActive(bool isActive) override { CardScreens::slide(object(), isActive); }
    void SwitchShowCardList(bool isShowCardList);
    void SetDeckCost();
    int costToSpend() override;
    bool holdsCard(int id) const override;
    void onDeckMultiSelectFooterOkButtonClick() override;
    void onDeckAutoSelectOkButtonClick(const std::vector<int>& cardIdList) override;

    void showDeckSelectErrorDialog(const Text& titleText, const Text& message, const Text& yesButtonLabelText, const Text& error);
    void onWindowClick(const Ref<Object>& go, ZT_WindowMng::E_BTN_TYPE eBtnType);
    static void _changeAsset(const Text& sKey, const Ref<Bundle>& assetBundle);

private:
    DeckView& view() const override;
    Routine _load();
    void setup();
    void rememberDeck(int deckId) override;
    std::vector<int> storedSlots() const;  // of the edited deck; 0 for an empty one
    bool isInEditedGroup(int slot) const;
    void showCardListScene();
    void sendSlot(Place before, Place after) override;
    void sendWholeDeck(const std::vector<int>& cardIds) override;
    void refuse(const Text& messageId, const Text& windowName) override;

    void _onSetUserPvPDeckAPI(bool bConnect);  // also after a reload of all his tables
    void _onSetUserPvPDeckMultiAPI(bool bConnect);
    void _onChangePvPDeckAPI(bool bConnect);
    void takeOverDeck();

    Ref<ZT_PvPDeck> mDeck;
    int LastSelectedPvPDeckId = -1;
    int editGroupId = 0;  // 0 where the button named none: the first group's slots are meant then
};
