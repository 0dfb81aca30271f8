/*
 * Runs the limit break page: it fits the lists to the breaks the card has left, then checks
 * selection, gold and the player's consent, in that order, before it sends the request. The base
 * card is static, shared by the instances of this page, and must be set before materials are
 * listed or confirmed.
 */
#include "cards/enhance/CardLimitBreak.h"

#include "cards/CardRequests.h"
#include "cards/enhance/EnhanceRequests.h"
#include "net/ZT_ApiMng.h"

REGISTER(CardLimitBreak)

const EnhancePage::Kind& CardLimitBreak::kind() const {
    static constexpr Kind limitBreak{CardStrengthenResultMode::LimitBreak, CardListType::CardLimitBreak, CardListType::CardLimitBreakConfirm,
                                     CardListType::CardLimitBreakSelect,   Scene::LIMITBREAK,            Scene::LIMITBREAK_SELECT,
                                     "CardLimitBreak",                     "CardLimitBreakFooter",       "CardLimitBreakResult"};
    return limitBreak;
}

void CardLimitBreak::Init() {
    MaterialPage::Init();
    CardScreens::setCaptions(&object(), {{"CardLimitBreakFooter/LimitBreakCardButton", "CardLimitBreak"}});
}

void CardLimitBreak::adjustBaseCardList(ZT_CardList& list) {
    list.IsShowSelectedPvPDeckMark = true;
}

void CardLimitBreak::adjustMaterialList(ZT_CardList& list) {
    const UserCard& card = *limitBreakCardData;
    list.IsShowSelectedPvPDeckMark = list.IsShowSelectedRaidDeckMark = true;
    // One material stands for one break: if the most were 4 and the card had 1 behind it, 3 could
    // be chosen.
    list.SelectedCardMaxCount = breaksLeft();
    list.ActiveUserCard = ZT_CardList::GetUserLimitBreakTargetCardList(card.Id, card.CardId, card.Rarity);
    list.CoroutineResetScrollBarValue();
}

void CardLimitBreak::keepChoosing() {
    // The count is worked out anew before Init, as the card's LimitBreakCount may have changed
    // since the list was set up.
    if (limitBreakCardData) mCardList->SelectedCardMaxCount = breaksLeft();
    mCardList->Init();
}

Routine CardLimitBreak::_confirm() {
    CardScreens::playClick();
    mCardList->eCardListType = kind().shown;
    if (!isAnythingSelected()) co_return (void)tell("Message_NoSelectCard", "Message_CommonConfirm");
    if (!canAfford(bill().gold)) co_return;
    // Only one of the two questions is started: a rare card among the materials brings the rarity
    // warning in place of the plain one.
    const RoutineOf<bool> question = isAnySelected(isRare) ? confirm("Message_ConfirmChechkRarity", "Message_CommonConfirmRarity")
                                                           : confirm("Message_ConfirmCardLimitBreak");
    if (!co_await question) co_return;
    ZT_ApiMng::send(make<LimitBreakUserCardAPI>(limitBreakCardData->Id, selectedIds(), itemIdList(mCardList->SelectedUserMaterialList),
                                                bind(this, &CardLimitBreak::_onLimitBreakUserCardAPI)));
}
