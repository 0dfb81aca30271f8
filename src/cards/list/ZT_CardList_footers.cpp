// The four footers: what they add up, and what their buttons do.
#include "cards/CardLevels.h"
#include "cards/list/ZT_CardList.h"
#include "core/ZT_CommonText.h"
#include "data/ZT_GameData.h"
#include "data/records/Cards.h"

// Adds up what the selected cards and items cost or bring, writes the totals into the footer
// labels and answers the footer buttons. The totals are worked out afresh from
// SelectedUserCardList and SelectedUserMaterialList, so whoever changes those two must call
// refreshFooters or one of the label methods afterwards. Of the written values just the level
// after strengthening is kept, in levelAfter_, because the plus button of the item box reads it.
// The sums run in 64 bits and are clamped before they reach a label.
void ZT_CardList::settingObjects() {
    using CardScreens::setCaptions;
    for (auto& footer : {CardSelectFooter, CardSellFooter, DeckMultiSelectFooter})
        setCaptions(footer, {{"OkButton/Text", "OK"}, {"ClearButton/Text", "Reset"}});
    setCaptions(CardSelectFooter, {{"Expense/Text", "ComposeExpense"}, {"GetExp/Text", "GetExp"}, {"AfterLevel/Text", "LevelHead"}});
    setCaptions(CardSellFooter,
                {{"CardSelect/Text", "SelectCnt"}, {"CardSellPrice/Text", "CardSellPrice"}, {"CardSellMedal/Text", "CardSellMedal"}});
    setCaptions(DeckMultiSelectFooter, {{"Text", "Message_Deck_MultiSelectFooter"}});
    refreshFooters();
}

// The test is for a base card, not for a scene, so limit breaking with a base refreshes the select
// footer too.
void ZT_CardList::refreshFooters() {
    if (SelectedCardInStrengthen) SetCardSelectFooterLabel();
    if (is(CardListType::CardSell)) SetCardSellFooterLabel();
}

void ZT_CardList::SetCardSelectFooterLabel(int) {
    const Ref<UserCard>& base = SelectedCardInStrengthen;
    const int ofCards = std::max(CalcMixExp(base, SelectedUserCardList), 0);
    const int exp = CardLevels::clamped(int64_t(ofCards) + CalcMixExp(base, SelectedUserMaterialList));
    // Cards add to the price only if they give experience. Cards that stand for items are left out
    // here, as their units are counted: with MixGold 100, 2 cards and 3 units cost 500, or 300 if
    // the cards give nothing.
    const int64_t materials = int64_t(ofCards > 0 ? selectedCardCount() : 0) + selectedUnitCount();
    SetCardSelectExpenseValue(base ? CardLevels::clamped(materials * base->MixGold) : 0);
    SetCardSelectGetExpValue(exp);
    // No card falls below the level that it has.
    SetCardSelectAfterLevelValue(base ? std::max(base->Level, GetLevel(*base, CardLevels::clamped(int64_t(base->Exp) + exp))[0]) : 1);
}

ZT_CardList::Sale ZT_CardList::sumSale() const {
    int64_t gold = 0, medals = 0;
    for (auto& card : SelectedUserCardList) gold += card->SellPrice, medals += card->SellMedal;
    // Taken before the items are added, since the caller wants the gold of the cards by itself.
    const int cardGold = CardLevels::clamped(gold);
    const auto& masters = gameData().dicM_Card;
    // An item has no price of its own here; it is sold at the price of the card that stands for
    // it. Without a master record it adds no gold or medals, yet its units still count in the
    // total below.
    for (auto [itemId, count] : SelectedUserMaterialList)
        if (const Ref<M_CARD> master = masters ? masters->get(toText(GetMaterialIdtoCardId(itemId))) : nullptr) {
            gold = CardLevels::clamped(gold + int64_t(master->SELL_PRICE) * count);
            medals = CardLevels::clamped(medals + int64_t(master->SELL_CARD_MEDAL) * count);
        }
    return {CardLevels::clamped(int64_t(SelectedUserCardList.size()) + selectedUnitCount()), CardLevels::clamped(gold),
            CardLevels::clamped(medals), cardGold};
}

// The label shows the gold of cards and items, but the return value is that of the cards alone:
// 500 from cards and 1200 from items show 1700 and return 500.
int ZT_CardList::SetCardSellFooterLabel() {
    const Sale sale = sumSale();
    SetCardSellSelectValue(sale.count);
    SetCardSellMedalValue(sale.medals);
    SetCardSellPriceValue(sale.gold);
    return sale.cardGold;
}

void ZT_CardList::SetCardSellSelectValue(int val) { writeFooterValue(CardSellFooter, "CardSelect", val, "Unit_Per"); }
void ZT_CardList::SetCardSellPriceValue(int val) { writeFooterValue(CardSellFooter, "CardSellPrice", val, "Unit_Gp"); }
void ZT_CardList::SetCardSellMedalValue(int val) { writeFooterValue(CardSellFooter, "CardSellMedal", val, "Unit_Per"); }
void ZT_CardList::SetCardSelectExpenseValue(int val) { writeFooterValue(CardSelectFooter, "Expense", val, "Unit_Gp"); }
void ZT_CardList::SetCardSelectGetExpValue(int val) { writeFooterValue(CardSelectFooter, "GetExp", val, "Unit_Exp"); }
void ZT_CardList::SetCardSelectAfterLevelValue(int val) { writeFooterValue(CardSelectFooter, "AfterLevel", levelAfter_ = val); }

void ZT_CardList::SetCardInfoFooterMessage(const Text& text) {
    if (CardInfoFooter) CardScreens::setLabelText(CardInfoFooter->child("Text"), text);
}

// Writes zeros without summing, so the selection must already be empty for the labels to be true.
void ZT_CardList::footerValIni() {
    SetCardSellSelectValue(0);
    SetCardSellPriceValue(0);
    SetCardSellMedalValue(0);
}

// --- buttons ---

void ZT_CardList::OnCardSelectOkButtonClick() {
    if (!takeFooterClick()) return;
    setTab(cardTab);
    OnCardSelectOkButtonClickAction();
}

void ZT_CardList::OnCardSelectClearButtonClick() {
    if (!takeFooterClick()) return;
    ClearSelectedCards();
    // After the clearing, so that the totals are those of an empty selection.
    SetCardSelectFooterLabel();
    CloseSelectBox();
}

void ZT_CardList::OnCardSellSelectClearButtonClick() {
    if (!takeFooterClick()) return;
    ClearSelectedCards();
    footerValIni();
    CloseSelectBox();
}

void ZT_CardList::OnCardSellButtonClick() {
    if (!takeFooterClick()) return;
    CloseSelectBox();
    OnCardSellButtonClickAction();
}

void ZT_CardList::OnDeckMultiSelectOkButtonClick() {
    if (!takeFooterClick()) return;
    // Each of these editors that is open gets the call, whatever type this list has.
    for (const char* name : {CardScreens::deckEdit, CardScreens::pvpDeckEdit, CardScreens::raidDeckSelect})
        if (CardListUser* editor = CardScreens::user(name)) editor->onDeckMultiSelectFooterOkButtonClick();
}

void ZT_CardList::OnSortButtonClick() {
    CardScreens::playClick();
    ZT_CardSort& sort = *CardSortControllerInstance;
    sort.isWindowShown() ? sort.HideCardSortWindow() : sort.ShowCardSortWindow();
}
