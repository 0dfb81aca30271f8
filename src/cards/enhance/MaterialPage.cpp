/*
 * Runs a page that feeds chosen cards and items to a base card and previews what that costs and
 * brings. Init brings the selection in mCardList up to date, fills the cells from it and ends with
 * the footer, whose gold and experience come from bill(). Items are kept as counts by kind, yet
 * each kind can also stand among the cards as a card whose Id is -1. The two tmp lists hold the
 * copy that Init restores when bIsBack is set.
 */
#include "cards/enhance/MaterialPage.h"

#include "cards/CardLevels.h"
#include "cards/CardSprite.h"
#include "cards/pages/CardDetail.h"
#include "core/ZT_CommonText.h"
#include "data/ZT_GameData.h"
#include "data/records/Cards.h"
#include "engine/base/Palette.h"
#include "engine/object/Tween.h"
#include "engine/ui/Label.h"
#include "home/Home.h"
#include "ui/widgets/ZT_WexiColorEffect.h"

REGISTER(MaterialPage)

namespace {
bool isItemCard(const Ref<UserCard>& card) { return card->Id == -1; }

/// A material that has become a favourite in its detail is safe from then on.
bool isSaved(const Ref<UserCard>& card) {
    // Either mark is enough. A card without a row in listL_Card is judged by its own flag alone.
    const Ref<L_CARD> row = gameData().listL_Card->find(&L_CARD::ID, card->Id);
    return card->Favorite || (row && row->FAVORITE == 1);
}

// A value of 100 with 20 to add reads "100(+ 20)" with the bracket in red; with nothing to add it
// is the bare number.
Text withAddition(int value, int plus) { return plus == 0 ? toText(value) : format("{0}<color='red'>(+ {1})</color>", value, plus); }
}  // namespace

void MaterialPage::Init() {
    if (bIsBack) restoreSelection();
    else addItemCards();
    // Comes after either branch has rebuilt the selection and before anything is drawn from it, so
    // a saved card never reaches a cell.
    std::erase_if(mCardList->SelectedUserCardList, isSaved);
    fillMaterialCells();
    showBaseCard();
    const Ref<UserCard>& card = baseCard();
    // The rows and the footer below read the base card, so without one the work ends here.
    if (!card) return;
    const auto [attack, defense, hp] = additions();
    setRowValue("Attack", withAddition(card->Attack, attack));
    setRowValue("Defense", withAddition(card->Defense, defense));
    setRowValue("HP", withAddition(card->Hp, hp));
    CardScreens::setCaptions(child(kind().footer), {{"LvOnExpBar/Text", "LevelHead"}, {"UntilLevelUp/Text", "UntilLevelUp"}});
    setFooterLabel();
}

void MaterialPage::SetActive(bool isActive) {
    EnhancePage::SetActive(isActive);
    // A card may have become a favourite while its detail lay over the page. Init then runs again
    // to drop it; otherwise the page stays as it was.
    if (isActive && mCardList && std::ranges::any_of(materialCells(), [](auto& cell) { return cell->CardData && isSaved(cell->CardData); })) Init();
}

// --- the selection ---

void MaterialPage::onCardSelectFooterOkButtonClick() {
    rememberSelection();
    EnhancePage::onCardSelectFooterOkButtonClick();
}

void MaterialPage::rememberSelection() {
    // Item cards go in as -1, which restoreSelection passes over; their counts are kept in the
    // second copy.
    mCardList->tmpSelectedUserCardList = selectedIds();
    mCardList->tmpSelectedUserMaterialList = mCardList->SelectedUserMaterialList;
}

/// A card that the list does not show just now, for its filter or its tab, is still in its cell on this page.
void MaterialPage::restoreSelection() {
    ZT_CardList& list = *mCardList;
    list.SelectedUserMaterialList = list.tmpSelectedUserMaterialList;
    if (!restoresCards()) return;
    // The cells still hold the previous selection at this point, because Init refills them only
    // afterwards.
    UserCards known = list.ShowCardList;
    for (auto& cell : materialCells())
        if (cell->CardData) known.push_back(cell->CardData);
    // The flags are cleared while the list still leads to its cards.
    for (auto& card : list.SelectedUserCardList) card->IsSelected = false;
    list.SelectedUserCardList.clear();
    for (int id : list.tmpSelectedUserCardList) {
        // An id that is no longer known is dropped, and one that occurs twice is taken once. Item
        // cards are not looked up, since they all share -1 and withItemCards makes them anew from
        // the counts.
        const Ref<UserCard> card = id == -1 ? nullptr : findCard(known, id);
        if (card && !findCard(list.SelectedUserCardList, id)) list.SelectedUserCardList.push_back(card);
    }
}

// Strips the old item cards before adding new ones, so repeated calls do not pile them up. Two
// cards with counts of 3 and 0 for two kinds give three entries. A kind without a row in dicM_Card
// gets no card.
UserCards MaterialPage::withItemCards() const {
    UserCards cards = mCardList->SelectedUserCardList;
    std::erase_if(cards, isItemCard);
    for (auto [itemId, count] : mCardList->SelectedUserMaterialList) {
        const Ref<M_CARD> master = gameData().dicM_Card->get(toText(ZT_CardList::GetMaterialIdtoCardId(itemId)));
        if (count > 0 && master) cards.push_back(make<UserCard>(*master));
    }
    return cards;
}

void MaterialPage::addItemCards() {
    // Walks a copy, since remove() changes the original during the loop.
    for (auto [itemId, count] : MaterialCounts(mCardList->SelectedUserMaterialList))
        if (count == 0) mCardList->SelectedUserMaterialList.remove(itemId);
    mCardList->SelectedUserCardList = withItemCards();
}

void MaterialPage::forgetSelection() {
    EnhancePage::forgetSelection();
    // Carries the state left by the base class into the tmp lists, or a later restoreSelection
    // would bring back the older selection.
    rememberSelection();
    mCardList->nTabId = ZT_CardList::cardTab;
    bIsBack = false;
    fillMaterialCells();
}

bool MaterialPage::isAnythingSelected() const {
    // A kind can remain in the map with a count of 0, so the mere presence of an entry is not
    // enough.
    return !mCardList->SelectedUserCardList.empty() ||
           std::ranges::any_of(mCardList->SelectedUserMaterialList, [](auto& entry) { return entry.second > 0; });
}

bool MaterialPage::isAnySelected(bool (*test)(const UserCard&)) const {
    return std::ranges::any_of(mCardList->SelectedUserCardList, [test](auto& card) { return test(*card); });
}

std::vector<int> MaterialPage::selectedIds() const {
    std::vector<int> ids;
    for (auto& card : mCardList->SelectedUserCardList) ids.push_back(card->Id);
    return ids;
}

// --- its cells ---

std::vector<Ref<CardSprite>> MaterialPage::materialCells() const {
    const Ref<Object> area = child("MaterialCards");
    return area ? area->getBelow<CardSprite>(true) : std::vector<Ref<CardSprite>>();
}

/// However he has left the list, the cells show all that would be used up, and nothing else.
void MaterialPage::fillMaterialCells() {
    // Built afresh because SelectedUserCardList may lack its item cards, as after
    // restoreSelection.
    const UserCards selection = withItemCards();
    size_t index = 0;
    // Surplus cells are handed a null card, and entries beyond the last cell are not shown.
    for (auto& cell : materialCells()) SetMaterialCard(*cell, index < selection.size() ? selection[index++] : nullptr);
}

void MaterialPage::SetMaterialCard(CardSprite& cell, const Ref<UserCard>& card) {
    CardScreens::showCard(cell, card, false, 26);
    // Only an item card has a number; a real card or an empty cell gives 0, which hides the label.
    const int count = card && isItemCard(card) ? mCardList->SelectedUserMaterialList.get(ZT_CardList::GetCardIdtoMaterialId(card->CardId)) : 0;
    CardScreens::show(cell.child("Num"), count > 0);
    CardScreens::setLabelText(cell.child("Num"), toText(count));
    // The same cells are filled repeatedly; without this, one tap would run the handler once for
    // each fill.
    cell.onClick.removeAll();
    cell.onClick.add(bind(this, &MaterialPage::onMaterialCardTap));
    CardScreens::onLongPress(&cell.object(), bind(this, [this, &cell] { onMixCardLongTap(&cell.object()); }));
}

void MaterialPage::onMaterialCardLongTap(const Ref<Object>& go) {
    const Ref<UserCard> card = go->get<CardSprite>()->CardData;
    if (!card) return;
    home().playSe_Button(true);
    CardDetail::open(card, mCardList->eCardListType, true, false);
}

void MaterialPage::onMaterialCardTap() {
    home().playSe_Button(true);
    std::erase_if(mCardList->SelectedUserCardList, isItemCard);  // the list numbers the cards, and counts the items apart
    setEnableCardList();
}

// --- the preview ---

MaterialPage::Bill MaterialPage::billOf(bool chargesCards) const {
    int64_t pieces = 0;
    // Cards that stand for items are passed over, as their pieces come from the counts below.
    // Three charged cards and 5 pieces of one kind make 8, which at a MixGold of 100 cost 800.
    if (chargesCards) pieces = std::ranges::count_if(mCardList->SelectedUserCardList, [](auto& card) { return !CardMaterial::ofCard(card->CardId); });
    for (auto [itemId, count] : mCardList->SelectedUserMaterialList) pieces += count;
    // Product and sum are formed in 64 bits and only then clamped to an int. A base card must be
    // set.
    return {CardLevels::clamped(pieces * baseCard()->MixGold),
            CardLevels::clamped(int64_t(expOfCards()) + ZT_CardList::CalcMixExp(baseCard(), mCardList->SelectedUserMaterialList))};
}

void MaterialPage::setFooterLabel() {
    const auto [gold, exp] = bill();
    SetCardMixExpenseValue(gold);
    SetCardMixGetExpValue(exp);
    mCardList->SetCardSelectExpenseValue(gold);
    mCardList->SetCardSelectGetExpValue(exp);
    SetLevelShake(isAnythingSelected());
    if (!isAnythingSelected()) return showExpBar(*baseCard());

    // The gain is added to what the card already has: 500 on top of 120 asks GetLevel for 620. The
    // answer goes into a throwaway card, so the real one is not changed by a preview.
    const auto [level, widthBelow, end, reached] = ZT_CardList::GetLevel(*baseCard(), CardLevels::clamped(int64_t(exp) + baseCard()->Exp));
    UserCard preview;
    preview.Level = level;
    preview.LevelBeginExp = 0;
    preview.LevelEndExp = end;
    preview.Exp = reached;
    showExpBar(preview);
}

void MaterialPage::SetLevelShake(bool active) {
    const Ref<Object> row = child(Text(kind().footer) + "/LvOnExpBar"), level = row ? row->child("Value") : nullptr;
    if (!level) return;
    // The second target is null when the caption is to keep still.
    for (const Ref<Object>& target : {level, shakesCaption() ? row->child("Text") : nullptr}) {
        if (!target) continue;
        // Each refresh of the footer comes through here. The old endless tween must stop before
        // another starts, and as it may stop at any size, the scale goes back to 1.
        Tween::stop(target, Tween::Kind::scale);
        target->setScale(1);
        if (active) Tween::scale(target, {1.1f, 1.1f, 1}, {.time = 0.4f, .endless = true});
    }
    // The effect is on only while nothing shakes, when the label is yellow.
    if (const Ref<ZT_WexiColorEffect> effect = level->get<ZT_WexiColorEffect>()) effect->setEnabled(!active);
    level->get<Label>()->setColor(active ? Palette::alarm : Color{1, 1, 0});
}
