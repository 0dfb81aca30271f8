/*
 * Runs the page that strengthens a card with other cards and items. Confirming checks the
 * selection, then the gold, then asks the warnings, and only a yes to what was asked sends the
 * request. The game master's nTabId outlives a single call here: it decides whether cards are
 * restored, and forgetting the selection sets it back to the card tab.
 */
#include "cards/enhance/CardMix.h"

#include "cards/CardRequests.h"
#include "cards/enhance/EnhanceRequests.h"
#include "core/ZT_GameMaster.h"
#include "engine/ui/controls/ScrollView.h"
#include "net/ZT_ApiMng.h"

REGISTER(CardMix)

const EnhancePage::Kind& CardMix::kind() const {
    using enum CardListType;
    static constexpr Kind mix{CardStrengthenResultMode::Mix, CardStrengthen,   CardStrengthenConfirm, CardStrengthenSelect, Scene::STRENGTHEN,
                              Scene::STRENGTHEN_SELECT,      "CardStrengthen", "CardMixFooter",       "CardMixResult"};
    return mix;
}

void CardMix::onPageStart() {
    MaterialPage::onPageStart();
    CardScreens::setCaptions(&object(), {{"CardMixFooter/MixCardButton", "CardStrengthen"}});
    if (const Ref<Object> cells = child("MaterialCards/Scroll View")) cells->get<ScrollView>()->setVerticalPosition(1);
}

bool CardMix::restoresCards() const { return ZT_GameMaster::getInstance().nTabId != ZT_CardList::materialTab; }

void CardMix::forgetSelection() {
    MaterialPage::forgetSelection();
    ZT_GameMaster::getInstance().nTabId = ZT_CardList::cardTab;
}

Routine CardMix::_confirm() {
    CardScreens::playClick();
    mCardList->eCardListType = kind().shown;
    if (!isAnythingSelected()) co_return (void)tell("Message_NoSelectCard");
    // The gold comes first, so a player who can't pay is asked nothing.
    if (!canAfford(bill().gold) || !co_await _askWarnings()) co_return;
    ZT_ApiMng::send(make<MixUserCardAPI>(mixCardData->Id, selectedIds(), itemIdList(mCardList->SelectedUserMaterialList),
                                         bind(this, &CardMix::_onMixUserCardAPI)));
}

/// A card at its limit is told first. Of what speaks against the materials only the weightiest is.
RoutineOf<bool> CardMix::_askWarnings() {
    const bool isAtLimit = mixCardData->Level == mixCardData->MaxLevel;
    if (isAtLimit && !co_await confirm("Message_ConfirmChechkLvMax", "Message_ConfirmChechkLvMax")) co_return false;
    // Returning the answer here keeps the rarity question from following, even if a rare card is
    // chosen too.
    if (isAnySelected([](const UserCard& card) { return card.Category == CardCategory::LimitBreak; }))
        co_return co_await confirm("Message_ConfirmChechkLimit", "Message_ConfirmChechkLimit");
    if (isAnySelected(isRare)) co_return co_await confirm("Message_ConfirmChechkRarity", "Message_CommonConfirmRarity");
    // A card at its limit has had its yes above, so the plain question is left out. Below the
    // limit, with no special materials, it is the one question asked.
    co_return isAtLimit || co_await confirm("Message_ConfirmCardStrengthen");
}
