#pragma once
#include "cards/decks/PartyDeckView.h"
#include "data/records/Battle.h"
#include "engine/draw/Sprite.h"

class RaidDeckEdit;

/// The decks for raids, in the window before a battle. Cards that have fought already are grey, and keep their deck from setting
/// out. Its editor lies on the object above.
class ZT_RaidDeck : public PartyDeckView {
    COMPONENT(ZT_RaidDeck)
public:
    using Specials = Ref<ListOf<L_GUILD_RAID_DECK_SPECIAL_CARD>>;
    using LeaderSpecials = Ref<ListOf<L_GUILD_RAID_DECK_LEADER_SPECIAL_CARD>>;

    int initViewDeckId = 0;
    /// Those of the stored battle, in the order in which they stand there; none without one.
    std::optional<UserCards> UserCards;
    Ref<Sprite> selectDeckDotEnableSprite, selectDeckDotDisableSprite;  // for `SetPageDot`

    /// Loads everything from the stored tables and shows this deck; with 0 the one that was shown last.
    void Init(int deckId);
    void Init(int deckId, const Ref<ListOf<L_GUILD_RAID_DECK_STATUS>>&, const Specials&, const LeaderSpecials&) { Init(deckId); }
    void settingObjects() override;
    void SetDeckCards(const Specials& lRaidDeckSpecialCardList = {}, const LeaderSpecials& lRaidDeckLeaderSpecialCard = {});
    /// Greys the cards that have fought, and lets the shown deck set out if it has none of them.
    void CheckLimitCard();
    void OnEndSnap(int screen) override;
    void OnEndTap(const Text& menuname);

    void UpdateDeckTotalParameter() { GetUserDeckStatus(SelectDeckId); }
    static std::optional<::UserCards> getDeckCards() { return StoredDecks::loadBattleCards<L_TEMP_RAID_DECK>(); }
    static ::UserCards GetUserCardList() { return ::GetUserCardList(); }
    /// In the place of the stored row of that slot, if there is one.
    void RegisterUserDeck(const Ref<U_GUILD_RAID_DECK>& userDeck);
    void RegisterUserDeckStatus(const Ref<U_GUILD_RAID_DECK_STATUS>& userDeckStatus);
    static void UpdateUserMainDeck(int mainDeckId) { storeMainDeck(mainDeckId); }

    void SetEnableChangeDeckButton(bool isEnableLeft, bool isEnableRight);
    /// The scroller marks the dots by itself; this gives two of them pictures of one's own.
    Routine SetPageDot(int beforeDeckId, int afterDeckId);
    int GetDeckObjectIndex(const Ref<Object>& target) const;  // -1 for what is no page
    void OnChangeLeftButtonClick() { CardScreens::playClick(); }
    OPERATION(OnChangeLeftButtonClick);
    void OnChangeRightButtonClick() { CardScreens::playClick(); }
    OPERATION(OnChangeRightButtonClick);

    std::vector<Ref<Object>> DeckObjects;  // the pages

protected:
    DeckCards readCards() const override;
    DeckTotals readTotals() const override { return StoredDecks::totalsOf(ZT_LocalData::loadData<U_GUILD_RAID_DECK_STATUS>()); }

private:
    RaidDeckEdit* editor() const;
    void showSlot(CardSprite& cell, const Ref<UserCard>& card, int slot) override;
    void onLongTap(const CardSprite& cell);
    void registerMark(const Ref<ClipPlayer>& animation) override;
    void nameDeck(bool isReloaded) override;
    void allowToGo(bool isAllowed) override;
    DeckStatus withFriend(DeckStatus totals) const override;
};
