// Where a tap on a cell leads, and a long press.
#include "cards/CardSprite.h"
#include "cards/list/ZT_CardList.h"
#include "cards/pages/CardDetail.h"
#include "engine/ui/controls/LongPress.h"

// Binds the handlers of a cell and sends each tap on by the type of the list. Box and book lists
// open the detail page, the sell list selects the card itself, and other types pass the tap to the
// screen that uses the list. Old handlers are removed before new ones are added, since a cell set
// up twice would otherwise react twice. The handlers hold the cell and not its card, so they act
// on whatever card it shows when tapped.
void ZT_CardList::_setShortAction(const Ref<Object>& go) {
    auto& onClick = go->get<Button>()->onClick;
    onClick.removeAll();
    onClick.add(bind(this, [this, go] { dispatchTap(go); }));
}

void ZT_CardList::_setLongPressAction(const Ref<Object>& go) {
    if (is(CardListType::RaidCardList)) return;
    auto& onLongPress = go->get<LongPress>()->onLongPress;
    onLongPress.removeAll();
    onLongPress.add(bind(this, [this, go] { _onLongTap(go); }));
}

void ZT_CardList::dispatchTap(const Ref<Object>& go) {
    using enum ::CardListType;
    if (is(CardBox, CardBook)) return _onShortTap(go);
    if (is(CardSell)) return onCardTap(go);
    CardListUser* user = CardScreens::user(CardScreens::userOf(eCardListType));
    // Confirm lists ignore taps, as do lists whose screen is not open.
    if (!user || is(CardLimitBreakConfirm, CardStrengthenConfirm, CardPowerConfirm)) return;
    is(CardLimitBreak, CardStrengthen, CardPower) ? user->onSelectCardTap(go) : user->onCardTap(go);
}

void ZT_CardList::onCardTap(const Ref<Object>& go) {
    CardScreens::playClick();
    SelectCardTapEvent(go->get<CardSprite>());
    // Selecting a card does not refresh the footer by itself; only counting items does.
    SetCardSellFooterLabel();
}

void ZT_CardList::_onShortTap(const Ref<Object>& go) {
    CardScreens::playClick();
    openDetail(go, eCardListType);
}

void ZT_CardList::_onLongTap(const Ref<Object>& go) {
    using enum ::CardListType;
    if (isMaterialTab()) return;
    // Sets IsAllowTap and plays the click only if it was not set before.
    if (!std::exchange(IsAllowTap, true)) CardScreens::playClick();
    if (!go->get<Image>()->enabled()) return;  // its picture has not come
    if (CardListWindow* usedCards = CardScreens::window(CardScreens::raidUseCardList)) {
        usedCards->SetFilter(false);
        usedCards->CloseWindow();
    }
    // Closing it has to bring back this list, not the editor behind it.
    openDetail(go, is(PvPEditDeck, PvPEditDeckMulti) ? PvPEditDeckSelect : is(EditDeck, EditDeckMulti) ? EditDeckSelect : eCardListType);
}

void ZT_CardList::openDetail(const Ref<Object>& go, ::CardListType type) {
    CardDetail::open(go->get<CardSprite>()->CardData, type, !is(CardListType::CardBook), IsShowCardDetailFavoriteButton);
}
