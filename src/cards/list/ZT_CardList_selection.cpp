// Which cards can be chosen, which are, and the marks that tell both.
#include <numeric>

#include "cards/CardLevels.h"
#include "cards/CardSprite.h"
#include "cards/ZT_Card.h"
#include "cards/list/ZT_CardList.h"
#include "data/ZT_GameData.h"
#include "data/records/Cards.h"
#include "data/records/Gains.h"
#include "engine/base/Format.h"

namespace {
// Each of the three additions must equal this exactly for a card to count as finished.
constexpr int fullPower = 1000;

// A card without a power record has not been powered yet, so the answer is false.
bool isFullyPowered(const UserCard& card) {
    const auto& powers = gameData().dicL_CardPower;
    const Ref<L_CARD_POWER> power = powers ? powers->get(toText(card.Id)) : nullptr;
    return power && power->ATT_ADD == fullPower && power->DEF_ADD == fullPower && power->HP_ADD == fullPower;
}

// The flag lives in the cell and in its card, and both have to change together.
void markSelected(CardSprite& cell, bool isSelected) {
    cell.IsSelected = isSelected;
    if (cell.CardData) cell.CardData->IsSelected = isSelected;
}

// Touches marks and flags only; callers update the selection lists and the cost themselves.
void takeOut(CardSprite& cell) {
    for (const char* mark : {"Checked", "SelectUsedInDeck"}) ZT_Card::unsetIcon(&cell.object(), mark);
    markSelected(cell, false);
}
}  // namespace

// Grey and not selectable go together here. A cell without a picture keeps both as they are, and
// code that wants a grey cell to be tappable must set AllowSelect after this call.
void ZT_CardList::SetGrayOut(CardSprite& cell, bool isGrayout) {
    const Ref<ZT_Card> picture = cell.get<ZT_Card>();
    if (!picture) return;
    picture->setGrayout(isGrayout);
    cell.AllowSelect = !isGrayout;
}

// --- one cell ---

void ZT_CardList::setupCardListObject(const Ref<Object>& cardObject) {
    CardSprite& cell = *cardObject->get<CardSprite>();
    _setShortAction(cardObject);
    _setLongPressAction(cardObject);
    cell.sSceneName = "CardList";
    // An empty cell keeps its handlers and scene name but gets no marks or rules.
    if (!cell.CardData) return;

    const int position = positionInSelection(*cell.CardData);
    // On the item tab a card that is not in the selection keeps its flag, since items are chosen
    // by count and not by position.
    if (position != -1 || !isMaterialTab()) markSelected(cell, position != -1);
    if (!isMaterialTab()) ZT_Card::SetCheckedMark(cardObject, CheckedMark, position, position != -1);
    setupCardSpriteComponent(cell);
    // After setupCardSpriteComponent, which may lift the grey and would wipe out what the scene
    // forbids.
    applySceneRule(cell);
    if (is(CardListType::PvPEditDeck, CardListType::PvPEditDeckMulti) && cell.CardData->PvPEffectType != 0)
        ZT_Card::setSpecialMarkPvP(cardObject);
    else
        ZT_Card::unsetSpecialMarkPvP(cardObject);
}

// Greys what the scene cannot use as a base card. The first three scenes only add grey; the raid
// scenes can lift it too.
void ZT_CardList::applySceneRule(CardSprite& cell) {
    const UserCard& card = *cell.CardData;
    const bool isMaterial = card.Category != CardCategory::Normal;
    switch (eSceneId) {
        case E_CARD_SCENE::STRENGTHEN:
            if (isMaterial || card.Level == card.MaxLevel) SetGrayOut(cell, true);
            break;
        case E_CARD_SCENE::LIMITBREAK:
            if (isMaterial || !canBreakLimit(card)) SetGrayOut(cell, true);
            break;
        case E_CARD_SCENE::POWER:
            if (isMaterial || isFullyPowered(card)) SetGrayOut(cell, true);
            break;
        case E_CARD_SCENE::RAID:
        case E_CARD_SCENE::RAID_EDIT:
            cell.IsLimited = listRaidUseCardList.contains(card.Id);
            CardScreens::show(cell.child("Limit"), cell.IsLimited);
            // With a full selection a card that is not limited keeps the grey it has; otherwise
            // the limit alone decides.
            if (cell.IsLimited || !IsSelectCardLimit) SetGrayOut(cell, cell.IsLimited);
            if (positionInSelection(card) != -1) cell.AllowSelect = true;  // so that it can be taken out again
            break;
        default: break;
    }
}

/// It has a limit left to break, and there is a second copy, or a card or item made for its rarity.
bool ZT_CardList::canBreakLimit(const UserCard& card) const {
    // A maximum of 0 means that the card has no limits to break.
    if (card.MaxLimitBreakCount == 0 || card.LimitBreakCount >= card.MaxLimitBreakCount) return false;
    for (const CardMaterial& material : cardMaterials)
        if (material.kind == CardMaterial::angel && material.rarity == card.Rarity && GetItemList(material.cardId)->NUM > 0) return true;
    int copies = 0;
    for (auto& other : ShowCardList) {
        if (other->Category == CardCategory::LimitBreak && other->Rarity == card.Rarity) return true;
        // The card itself is counted when it is in the list, hence the test for more than one:
        // alone it gives 1 and fails, with a second copy 2 and passes.
        copies += other->CardId == card.CardId;
    }
    return copies > 1;
}

// Applies the rules that hold in any scene, both when a cell is filled and when the selection
// drops below its limit. The grey is lifted first, then favourites, decks and cost put theirs
// back, so a new rule that greys belongs after the lifting.
void ZT_CardList::setupCardSpriteComponent(CardSprite& cell) {
    if (!cell.CardData) return;
    const UserCard& card = *cell.CardData;
    Object* const target = &cell.object();
    cell.ButtonClickSoundType = card.OwnType == CardOwnType::None ? ClickSoundType::None : ClickSoundType::OK;
    if (isMaterialTab()) {
        // The cell may have shown a card before, so the marks that only cards have are taken off.
        for (const char* mark : {"Favorite", "SelectUsedInDeck", "UsedInDeck"}) ZT_Card::unsetIcon(target, mark);
    } else {
        // With a full selection the grey stays, as it marks the cards that no longer fit.
        if (!IsSelectCardLimit) SetGrayOut(cell, false);
        ZT_Card::SetFavoriteMark(target, FavoriteMark, card.Favorite);
        if (card.Favorite && DenySelectFavoriteCards) SetGrayOut(cell, true);
        markDecks(cell);
    }
    // With 12 left to spend, a card of cost 15 turns grey and one of 12 does not. Selected cards
    // and those in a marked deck are spared.
    if (IsCostCheck && card.Cost > AllowCardCost && isUnselectedOutsideDeck(cell)) SetGrayOut(cell, true);
    // After the cost rule, which still reads IsSelected.
    if (IsClearSelectCards && !isMaterialTab()) markSelected(cell, false);
}

// The cell must have a ZT_Card, as it is used here without a check.
void ZT_CardList::markDecks(CardSprite& cell) {
    const bool showsSelected = IsShowSelectedDeckMark || IsShowSelectedPvPDeckMark || IsShowSelectedRaidDeckMark;
    cell.get<ZT_Card>()->SetSelectUsedInDeckMark(&cell.object(), SelectUsedInDeckMark,
                                                 showsSelected && selectedUserCardDic.has(cell.CardData->Id), false);
    const bool inPvP = isUsedPvPDeck(cell), inDeck = isUsedDeck(cell), inRaid = isUsedRaidDeck(cell);
    ZT_Card::SetUsedInDeckMark(&cell.object(), UsedInDeckMark, inPvP || inDeck || inRaid);
    // The first deck that matches decides alone, in the order PvP, normal, raid. A card in a PvP
    // and a normal deck stays selectable if PvP cards are allowed, even when those of normal decks
    // are denied.
    if (inPvP ? DenySelectUsedPvPDeckCards : inDeck ? DenySelectUsedDeckCards : inRaid && DenySelectUsedRaidDeckCards) SetGrayOut(cell, true);
}

// An id of -1 stands for any deck. As in the raid and PvP tests below, the answer is false when
// the list does not show that mark, so switching a mark off also switches off the denial and the
// cost exemption tied to it.
bool ZT_CardList::isUsedDeck(const CardSprite& cell) const {
    const Ref<UserCard>& card = cell.CardData;
    return card && IsShowUsedDeckMark && card->DeckIdBit > 0 && (SelectedDeckId == -1 || card->IsExistDeck(SelectedDeckId));
}

bool ZT_CardList::isUsedRaidDeck(const CardSprite& cell) const {
    const Ref<UserCard>& card = cell.CardData;
    return card && IsShowUsedRaidDeckMark && card->RaidDeckIdBit > 0 &&
           (SelectedRaidDeckId == -1 || card->IsExistRaidDeck(SelectedRaidDeckId));
}

// For a chosen deck the open PvP editor is asked, but the card's own bits must also name some PvP
// deck.
bool ZT_CardList::isUsedPvPDeck(const CardSprite& cell) const {
    const Ref<UserCard>& card = cell.CardData;
    return card && IsShowUsedPvPDeckMark && card->PvPDeckIdBit > 0 && (SelectedPvPDeckId == -1 || IsExistPvPDeck(card->Id));
}

bool ZT_CardList::IsExistPvPDeck(int cardId) {
    const CardListUser* editor = CardScreens::user(CardScreens::pvpDeckEdit);
    return editor && editor->holdsCard(cardId);
}

bool ZT_CardList::isUnselectedOutsideDeck(const CardSprite& cell) const {
    return cell.CardData && !cell.IsSelected && !isUsedDeck(cell) && !isUsedRaidDeck(cell) && !isUsedPvPDeck(cell);
}

// --- all cells ---

int ZT_CardList::positionInSelection(const UserCard& card) const {
    // Cards are matched by Id, so another object for the same card is found too. The position
    // starts at 0 and is what the checked mark is given.
    for (size_t i = 0; i < SelectedUserCardList.size(); ++i)
        if (SelectedUserCardList[i]->Id == card.Id) return int(i);
    return -1;
}

// Cards whose CardId is in materialArray are left out, because their items are counted in
// SelectedUserMaterialList.
int ZT_CardList::selectedCardCount() const {
    return int(std::count_if(SelectedUserCardList.begin(), SelectedUserCardList.end(), [this](auto& card) {
        return std::find(materialArray.begin(), materialArray.end(), card->CardId) == materialArray.end();
    }));
}

int ZT_CardList::selectedUnitCount() const {
    int64_t units = 0;
    for (auto [itemId, count] : SelectedUserMaterialList) units += count;
    return CardLevels::clamped(units);
}

// Counts the places taken. An item takes one place however many units are chosen, except in limit
// breaking, where each unit takes one: 2 cards with 3 and 4 units of two items make 4 places, or 9
// in limit breaking.
int ZT_CardList::selectionSize() const {
    return selectedCardCount() + (eSceneId == E_CARD_SCENE::LIMITBREAK_SELECT ? selectedUnitCount() : int(SelectedUserMaterialList.size()));
}

void ZT_CardList::CheckGrayOutCardToSelectLimit() {
    if (!IsGrayOutCardToSelectLimit) return;
    IsSelectCardLimit = selectionSize() == SelectedCardMaxCount;
    for (auto& cell : CardSpriteComponentList) {
        const Ref<UserCard>& card = cell->CardData;
        if (!card) continue;
        // A full selection greys all but the chosen. Below the limit the card tab runs its cell
        // rules again, while the item tab and the raid multi list are left alone here; for the
        // latter CheckCostGrayOut sets the grey.
        if (IsSelectCardLimit)
            SetGrayOut(*cell, isMaterialTab() ? !SelectedUserMaterialList.has(GetCardIdtoMaterialId(card->CardId))
                                              : positionInSelection(*card) == -1);
        else if (!isMaterialTab() && !is(CardListType::RaidEditDeckMulti))
            setupCardSpriteComponent(*cell);  // it takes the grey away, and its rules bring back their own
    }
}

void ZT_CardList::CheckCostGrayOut() {
    // With a full selection the unchosen cells are already grey, and going on could lift that. So
    // the limit check has to run first.
    if (!IsCostCheck || IsSelectCardLimit) return;
    if (IsShowSelectedPvPDeckMark) {
        // This branch sets the grey both ways. The loop further down only adds it, except in the
        // raid multi list, where cards that are affordable and not in use get it lifted.
        for (auto& cell : CardSpriteComponentList)
            if (cell->CardData && !cell->IsSelected && !isUsedPvPDeck(*cell)) SetGrayOut(*cell, cell->CardData->Cost > AllowCardCost);
        return;
    }
    loadRaidUseCards();
    for (auto& cell : CardSpriteComponentList) {
        if (!isUnselectedOutsideDeck(*cell)) continue;
        if (cell->CardData->Cost > AllowCardCost)
            SetGrayOut(*cell, true);
        else if (is(CardListType::RaidEditDeckMulti))
            SetGrayOut(*cell, listRaidUseCardList.contains(cell->CardData->Id));
    }
}

// --- selecting ---

void ZT_CardList::SelectCardTapEvent(const Ref<CardSprite>& cell) {
    if (!cell || !cell->CardData) return;
    const UserCard& card = *cell->CardData;
    // A tap on a grey cell or on a card not owned selects nothing, but closes an open box.
    if (!cell->AllowSelect || card.OwnType == CardOwnType::None) return CloseSelectBox();
    if (isMaterialTab() && card.Type == CharacterType::Other) {
        openSelectBox(*cell);
    } else if (positionInSelection(card) != -1) {
        unsetCardSelectMark(*cell);
        // applySceneRule let this limited card be tapped only because it was selected; once taken
        // out it must be refused again.
        if (eSceneId == E_CARD_SCENE::RAID_EDIT && cell->IsLimited) cell->AllowSelect = false;
    } else if (selectionSize() < SelectedCardMaxCount) {
        setCardSelectMark(*cell);
    }
    CheckGrayOutCardToSelectLimit();
    CheckCostGrayOut();
}

void ZT_CardList::setCardSelectMark(CardSprite& cell) {
    // A card already selected is not added again, so its cost is not taken twice; only its mark is
    // redrawn.
    if (positionInSelection(*cell.CardData) == -1) {
        markSelected(cell, true);
        cell.AllowSelect = true;
        SelectedCardSpriteComponentList.push_back(&cell);
        SelectedUserCardList.push_back(cell.CardData);
        // With 20 left, a card of cost 6 leaves 14; unsetCardSelectMark gives the 6 back.
        if (IsCostCheck) AllowCardCost -= cell.CardData->Cost;
    }
    ZT_Card::SetCheckedMark(&cell.object(), CheckedMark, positionInSelection(*cell.CardData), true);
}

void ZT_CardList::unsetCardSelectMark(CardSprite& cell) {
    const auto isThisCell = [&cell](const Ref<CardSprite>& other) { return other.get() == &cell; };
    // A cell that is not in this list is ignored, which keeps the cost from being given back for
    // it.
    if (!cell.CardData || std::none_of(CardSpriteComponentList.begin(), CardSpriteComponentList.end(), isThisCell)) return;
    if (IsCostCheck) AllowCardCost += cell.CardData->Cost;
    takeOut(cell);
    selectedUserCardDic.remove(cell.CardData->Id);
    std::erase_if(SelectedUserCardList, [&cell](auto& card) { return card->Id == cell.CardData->Id; });
    std::erase_if(SelectedCardSpriteComponentList, isThisCell);

    // The cards behind the removed one move up, so their marks are renumbered: of positions 0, 1
    // and 2, taking out 1 turns 2 into 1.
    for (auto& other : CardSpriteComponentList) {
        const int position = other->CardData ? positionInSelection(*other->CardData) : -1;
        if (position == -1) continue;
        other->IsSelected = other->AllowSelect = true;
        ZT_Card::resetCheckedMark(&other->object(), CheckedMark, position);
    }
}

void ZT_CardList::ClearSelectedCards() {
    for (auto& cell : CardSpriteComponentList) {
        takeOut(*cell);
        cell->AllowSelect = true;
        CardScreens::setLabelText(cell->child("Count"), "");
        CardScreens::show(cell->child("Count"), false);
    }
    // Also reaches cards that have no cell at the moment.
    for (auto& card : ShowCardList) card->IsSelected = false;
    // Before the lists are emptied, since the cost of the selected cards is still needed.
    takeCostFromEditors();
    selectedUserCardDic.clear();
    SelectedCardSpriteComponentList.clear();
    SelectedUserCardList.clear();
    SelectedUserMaterialList.clear();
    // Has to be false before the cost check, which would otherwise return at once.
    IsSelectCardLimit = false;
    CheckCostGrayOut();
    CheckGrayOutCardToSelectLimit();
}

/// What is free once the selection is gone.
void ZT_CardList::takeCostFromEditors() {
    // Without an open editor the cost stays as it is; with several, the last one asked decides.
    if (CardListUser* editor = CardScreens::user(CardScreens::deckEdit)) AllowCardCost = editor->costToSpend();
    if (CardListUser* editor = CardScreens::user(CardScreens::pvpDeckEdit)) {
        AllowCardCost = editor->costToSpend();
        // The selected cards are added back for this editor alone: 5 left and cards of cost 3 and
        // 4 give 12.
        for (auto& card : SelectedUserCardList) AllowCardCost += card->Cost;
    }
    if (CardListUser* editor = CardScreens::user(CardScreens::raidDeckSelect)) AllowCardCost = editor->costToSpend();
}
