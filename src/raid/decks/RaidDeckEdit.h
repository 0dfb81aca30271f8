#pragma once
#include "cards/decks/DeckEditor.h"
#include "cards/decks/SpecialMarks.h"
#include "core/Enumerations.h"
#include "data/records/Social.h"

class GuildMateList;
class ZT_RaidDeck;
class ZT_WinGuildRaidDeckSelect;

/// What happens in the window before a raid's battle: the three decks are filled, a guild mate is chosen, and the deck is handed to
/// `RaidDeparture`. The card list lies below all windows, so this one slides away for it; each change is sent at once, and then all
/// is fetched anew, since the server says which cards are special.
class RaidDeckEdit : public Component, public DeckEditor {
    COMPONENT(RaidDeckEdit)
public:
    Text NextBossName;
    FIELD(NextBossName);
    FriendMode TargetMode = FriendMode::List;

    RaidDeckEdit() { skipsSameCard = true; }
    void start() override;
    void update() override;
    /// Publishes the answers to taps, and shows the stored decks anew.
    void settingObjects();

    // --- the card list ---
    void OnMultiSelectButtonClick(Object* obj);
    OPERATION(OnMultiSelectButtonClick);
    void _onShortTap(Object* go);  // for one slot
    OPERATION(_onShortTap);
    void _onLongTap(Object* go);
    OPERATION(_onLongTap);
    void SwitchShowCardList() { showCardListScene(); }
    OPERATION(SwitchShowCardList);
    /// Slides in or out.
    void SetWindowActive(bool isActive);
    void SetActive(bool isActive) override { SetWindowActive(isActive); }
    /// Map, darkness and footer are back as they were before the list.
    void SetEndTap() override;

    // --- guild mates ---
    const ListOf<L_FRIEND>& listGuildFriend() const;  // those that are listed
    void loadFriendData();
    void resetFriendData();  // for the deck that is shown now
    void onSelectButtonClick(const Ref<Object>& row);
    Routine ShowDeckDialog();

    void SetSpecialAnimation(const Ref<ClipPlayer>& anim) { SpecialAnimationList.add(anim); }
    void ResetSpecialAnimation() { SpecialAnimationList.restart(); }
    void ClearSpecialAnimation() { SpecialAnimationList.clear(); }

    // --- ways out ---
    void PlayStartAnimation();
    OPERATION(PlayStartAnimation);
    void OnCancelButtonClick();
    OPERATION(OnCancelButtonClick);
    void OnCostumeChangeButtonClick();
    OPERATION(OnCostumeChangeButtonClick);
    void OnBackButtonClick();
    OPERATION(OnBackButtonClick);

    void showDeckSelectErrorDialog(const Text& titleText, const Text& message, const Text& yesButtonLabelText, const Text& error);
    void onWindowClick(const Ref<Object>& go, ZT_WindowMng::E_BTN_TYPE eBtnType);

private:
    DeckView& view() const override;
    ZT_WinGuildRaidDeckSelect& window() const;
    Routine GetAssetBundle();
    void setupDeck();
    void _onGetRaidUserDeckStatusAPI(bool bConnect);
    void Init();
    void InitDeckLoad();
    void showFriend();

    void makeRoom();
    void showCardListScene();
    void rememberDeck(int deckId) override;
    void sendSlot(Place before, Place after) override;
    void sendWholeDeck(const std::vector<int>& cardIds) override;
    void _onSetUserRaidDeckAPI(bool bConnect);
    void _onSetUserRaidDeckMultiAPI(bool bConnect);
    void reload();
    void refuse(const Text& messageId, const Text& windowName) override;

    Ref<ZT_RaidDeck> mDeck;
    Ref<GuildMateList> mates;
    SpecialMarks SpecialAnimationList;
    int deckId = 1;  // whose guild mates are listed
    bool isReload = false;
};
