// The second tab: material items, shown as the cards that stand for them and counted in a small box.
#include "cards/CardLevels.h"
#include "cards/CardSprite.h"
#include "cards/ZT_Card.h"
#include "cards/list/ZT_CardList.h"
#include "data/ZT_GameData.h"
#include "data/records/Cards.h"
#include "data/records/Gains.h"
#include "engine/base/Format.h"
#include "engine/ui/controls/LongPress.h"

// Fills the item tab with cards built from master records and counts units of an item in a box
// opened over its cell. ChangeMaterialList loads materialList and chooses materialArray before it
// builds the rows, which depend on both. openSelectBox stores the tapped cell in tmpCardSprite,
// and plus, minus and closing then work on that cell. Cells carry card ids while
// SelectedUserMaterialList is keyed by item id, hence the conversions. GetItemList answers a
// missing item with a fresh record, so its callers read NUM without a null check.
Ref<L_ITEM_LIST> ZT_CardList::GetItemList(int cardId) const {
    const Ref<L_ITEM_LIST> item = materialList ? materialList->get(GetCardIdtoMaterialId(cardId)) : nullptr;
    return item ? item : make<L_ITEM_LIST>();
}

// --- the tabs ---

void ZT_CardList::ChangeCardList() {
    if (nTabId == cardTab) return;
    // The tab changes before the cells are filled, because the code that sets up a cell asks which
    // tab is open.
    changeTab(cardTab);
    setupCardList();
    ResetScrollBarValue();
    setup();
}

void ZT_CardList::ChangeMaterialList() {
    if (nTabId == materialTab) return;
    changeTab(materialTab);
    materialList = ZT_CardSort::getMaterialList();
    chooseMaterials();
    ShowCardList.clear();
    // Items that the player has none of get a row as well; setMaterialGrayOut is what greys them.
    for (auto& [id, master] : gameData().dicM_Card)
        if (std::find(materialArray.begin(), materialArray.end(), master->CARD_ID) != materialArray.end())
            ShowCardList.push_back(make<UserCard>(*master));
    showCount();
    fitRows();
    ResetScrollBarValue();
    setup();
}

void ZT_CardList::changeTab(int tab) {
    CardScreens::playClick();
    setTab(tab);
    showOpenTab();
    // Only hides the box. CloseSelectBox would also work out the grey of cells that are about to
    // be refilled.
    hideSelectBox();
    CardScreens::show(StockCardNumLabelsObject, tab == cardTab);
    CardScreens::show(OptionButtonObj, tab == cardTab);
}

void ZT_CardList::chooseMaterials() {
    using enum E_CARD_SCENE;
    const bool strengthens = eSceneId == STRENGTHEN || eSceneId == STRENGTHEN_SELECT;
    const bool breaksLimit = (eSceneId == LIMITBREAK || eSceneId == LIMITBREAK_SELECT) && SelectedCardInStrengthen;
    // In other scenes, or when breaking a limit without a base card, materialArray stays as it
    // was.
    if (!strengthens && !breaksLimit) return;
    materialArray.clear();
    for (const CardMaterial& material : cardMaterials) {
        const bool isAngel = material.kind == CardMaterial::angel;
        // Strengthening takes every kind but angels; limit breaking takes only angels of the
        // base's rarity, so a base of rarity 4 gets those of rarity 4. The base is read in the
        // second case alone, where the test above has made sure of it.
        if (strengthens ? !isAngel : isAngel && material.rarity == SelectedCardInStrengthen->Rarity) materialArray.push_back(material.cardId);
    }
}

// --- the box ---

void ZT_CardList::openSelectBox(CardSprite& cell) {
    tmpCardSprite = &cell;
    if (CardSelectObj) {
        CardSelectObj->setActive(true);
        CardScreens::show(BackgroundObj, true);
        // The box hangs from the upper edge as the rows do, so this is below the cell on screens of any height.
        const vec2 place = cell.object().anchoredPosition();
        // A cell at (300, -200), a start x of 100 and a table at y -50 put the window at (200,
        // -54).
        CardSelectObj->child("ButtonWindow")
            ->setAnchoredPosition({place.x - startSelectBoxPosition.x, place.y + CardTableObj->anchoredPosition().y + 196});
        setMaterialGrayOut(&cell, true);
    }
    // The tap that opens the box also counts the first unit, if there is room.
    if (selectionSize() < SelectedCardMaxCount) SelectPlusTapEvent();
}

void ZT_CardList::hideSelectBox() {
    // A button hidden while held down would otherwise still be marked as pressed when the box
    // opens again.
    if (CardSelectObj)
        for (auto& button : CardSelectObj->getBelow<LongPress>(true)) button->pressed = false;
    CardScreens::show(CardSelectObj, false);
    CardScreens::show(BackgroundObj, false);
}

void ZT_CardList::CloseSelectBox() {
    hideSelectBox();
    if (!isMaterialTab()) return;
    // Must come before the limit check: it lifts the grey from every item in stock, and the check
    // then greys the unselected ones again if the selection is full.
    setMaterialGrayOut(tmpCardSprite, false);
    CheckGrayOutCardToSelectLimit();
}

/// What the player has none of is always grey; with `isGrayout` all but this cell are.
void ZT_CardList::setMaterialGrayOut(const Ref<CardSprite>& cell, bool isGrayout) {
    // The cell matters only for greying the others, so null is fine when the grey is being lifted.
    if (isGrayout && (!cell || !cell->CardData)) return;
    for (auto& other : CardSpriteComponentList) {
        if (!other->CardData) continue;
        const int cardId = other->CardData->CardId;
        SetGrayOut(*other, GetItemList(cardId)->NUM < 1 || (isGrayout && cardId != cell->CardData->CardId));
    }
}

// --- counting ---

bool ZT_CardList::canCount() const {
    return tmpCardSprite && tmpCardSprite->CardData && tmpCardSprite->AllowSelect && tmpCardSprite->CardData->OwnType != CardOwnType::None;
}

void ZT_CardList::SelectPlusTapEvent() {
    if (!canCount()) return;
    if (eSceneId == E_CARD_SCENE::STRENGTHEN_SELECT) {
        const Ref<UserCard>& base = SelectedCardInStrengthen;
        // In strengthening the level is the limit, not the number of units: once levelAfter_
        // reaches MaxLevel, say 40 of 40, plus does nothing. A levelAfter_ of 0 falls back on the
        // base's present level.
        if (base && (levelAfter_ ? levelAfter_ : base->Level) == base->MaxLevel) return;
    } else if (int64_t(selectedUnitCount()) + selectedCardCount() >= SelectedCardMaxCount) {
        return;
    }
    setCardSelectPlus(*tmpCardSprite);
    // Before the cost check, which does nothing while IsSelectCardLimit is set.
    CheckGrayOutCardToSelectLimit();
    CheckCostGrayOut();
}

void ZT_CardList::SelectMinusTapEvent() {
    if (!canCount()) return;
    setCardSelectMinus(*tmpCardSprite);
    CheckGrayOutCardToSelectLimit();
    CheckCostGrayOut();
}

void ZT_CardList::setCardSelectPlus(CardSprite& cell) {
    const Ref<L_ITEM_LIST> item = GetItemList(cell.CardData->CardId);
    int most = item->NUM;
    // No more units than there are limits left to break: with 5 in stock and 2 of 4 limits broken,
    // 2 can be chosen.
    if (const Ref<UserCard>& base = SelectedCardInStrengthen; base && eSceneId == E_CARD_SCENE::LIMITBREAK_SELECT)
        most = std::min(most, base->MaxLimitBreakCount - base->LimitBreakCount);
    if (SelectedUserMaterialList.get(item->ITEM_ID) < most) ++SelectedUserMaterialList[item->ITEM_ID];
    refreshFooters();
    showMaterialCount(cell);
}

void ZT_CardList::setCardSelectMinus(CardSprite& cell) {
    const int cardId = cell.CardData->CardId, itemId = GetCardIdtoMaterialId(cardId);
    const bool isLeft = SelectedUserMaterialList.get(itemId) > 1;
    if (isLeft) {
        --SelectedUserMaterialList[itemId];
    } else {
        // The last unit removes the entry instead of leaving a 0, because selectionSize and the
        // grey-out check go by which entries exist.
        SelectedUserMaterialList.remove(itemId);
        const auto standIn = std::find_if(SelectedUserCardList.begin(), SelectedUserCardList.end(),
                                          [cardId](auto& card) { return card->CardId == cardId; });
        if (standIn != SelectedUserCardList.end()) SelectedUserCardList.erase(standIn);
    }
    refreshFooters();
    showMaterialCount(cell);
    // Last, so that the greys are worked out without the removed item.
    if (!isLeft) CloseSelectBox();
}

void ZT_CardList::showMaterialCount(CardSprite& cell) {
    // On the card tab the count is taken as 0, which hides the label and the mark.
    const int count = isMaterialTab() ? SelectedUserMaterialList.get(GetCardIdtoMaterialId(cell.CardData->CardId)) : 0;
    CardScreens::show(cell.child("Count"), count > 0);
    CardScreens::setLabelText(cell.child("Count"), toText(count));
    ZT_Card::SetCheckedMark(&cell.object(), CheckedMarkMaterial, -1, count > 0);
    if (count > 0) CardScreens::setLabelText(cell.child("Checked"), "");  // the mark may have been a card's, with its number
}
