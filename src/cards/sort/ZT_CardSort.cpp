/*
 * Keeps the sort and filter choice of a card list, in memory by condition name and as text in the
 * preferences, and has static helpers to sort and merge cards. The condition name must be set
 * before `Init`, since both the window and the preference key depend on it. `SetSort` then fills
 * the inherited selection fields, and `onChosen` carries them back into the condition, the shared
 * config and the preferences. Conditions hold plain ints, so enum lists are cast on each way.
 */
#include "cards/sort/ZT_CardSort.h"

#include "cards/CardLevels.h"
#include "cards/CardScreens.h"
#include "core/ZT_Config.h"
#include "data/ZT_LocalData.h"
#include "data/ZT_PlayerPrefs.h"
#include "data/records/Gains.h"
#include "engine/base/Preferences.h"

REGISTER(ZT_CardSort)

namespace {
template <class To, class From>
std::vector<To> castAll(const std::vector<From>& values) {
    std::vector<To> cast;
    for (From value : values) cast.push_back(To(value));
    return cast;
}

std::vector<int> firstCharacters() {
    using enum CharacterType;
    return castAll<int>(std::vector{Noza, Juv, Vyx, Nirel, Sadia, Borun, Other, Unit});
}

// The stored values take the front places and the defaults keep the rest; surplus stored values
// are dropped. Six stored characters over the eight defaults leave `Other` and `Unit` at the end.
std::vector<int> overwritten(std::vector<int> values, const std::optional<std::vector<int>>& stored) {
    if (stored) std::copy_n(stored->begin(), std::min(stored->size(), values.size()), values.begin());
    return values;
}

/// Conditions of versions that had no button for the other cards would hide them all.
void bringUpToDate(CardSortCondition& condition, bool isBook) {
    condition.CharacterTypes = overwritten(firstCharacters(), condition.CharacterTypes);
    (*condition.CharacterTypes)[6] = int(CharacterType::Other);
    // Without attributes in the condition, `apply` leaves the selected ones as they are.
    if (isBook)
        condition.AttributeType.reset();
    else
        condition.AttributeType = overwritten(castAll<int>(CardSortFrame::allAttributes()), condition.AttributeType);
}
}  // namespace

void ZT_CardSort::wake() {
    bookWindow_ = child("CardSortWindow");
    largeWindow_ = child("CardSortWindowLarge");
}

void ZT_CardSort::onDestroy() {
    for (auto& window : {bookWindow_, largeWindow_})
        if (window) window->destroy();
}

void ZT_CardSort::Init() {
    // `firstCondition` falls back on these two, so they must be reset before the next `SetSort`.
    SelectedSortType = CardSortType::Level, SelectedSortOrder = SortOrder::Desc;
    cardSortConditionDic.clear();
    CardScreens::show(isBook() ? largeWindow_ : bookWindow_, false);
    useWindow(isBook() ? bookWindow_ : largeWindow_);
}

void ZT_CardSort::SetSort() {
    // A reference into the dictionary: filling it on the next line also stores the new condition
    // under its name.
    Ref<CardSortCondition>& condition = cardSortConditionDic[CardSortConditionName];
    if (!condition) condition = firstCondition();
    selectedCardSortCondition = condition;
    apply(*selectedCardSortCondition);
    if (CardSortConditionName == "RaidCardList") return;  // it has no button with which to lift the others' filter
    loadCondition();
    // Applied after the list's own condition, so what the shared one sets wins.
    if (const auto& current = ZT_Config::getInstance().cardBoxSort) apply(*current);
    // A shared condition may bring a key that this list has no button for. The book then falls
    // back to `BookId`, the others turn `BookId` into `Level`; the condition itself isn't changed.
    const bool isOffered = std::ranges::find(CardSortButtons, SelectedSortType) != CardSortButtons.end();
    if (isBook() && !isOffered) SelectedSortType = CardSortType::BookId;
    if (!isBook() && SelectedSortType == CardSortType::BookId) SelectedSortType = CardSortType::Level;
}

Ref<CardSortCondition> ZT_CardSort::firstCondition() const {
    auto condition = make<CardSortCondition>();
    condition->CharacterTypes = firstCharacters();
    condition->AttributeType = castAll<int>(allAttributes());
    condition->SortType = int(FirstSortType != CardSortType::None ? FirstSortType : SelectedSortType);
    condition->Order = int(FirstSortOrder != SortOrder{} ? FirstSortOrder : SelectedSortOrder);
    return condition;
}

/// A text that can't be read counts as never stored.
void ZT_CardSort::loadCondition() {
    const Text text = Preferences::getText(preferenceKey());
    const Ref<CardSortCondition> stored = text.empty() ? nullptr : ZT_PlayerPrefs::Deserialize<CardSortCondition>(text);
    if (!stored) return;
    // Config and local variable refer to the same object, so the update below reaches both.
    ZT_Config::getInstance().cardBoxSort = stored;
    // The mark is set by `storeCondition`, so a text is brought up to date at most once.
    if (Preferences::getInt(preferenceKey() + "Set", 0) != 0) return;
    bringUpToDate(*stored, isBook());
    storeCondition(*stored);
}

void ZT_CardSort::storeCondition(CardSortCondition& condition) {
    Preferences::setText(preferenceKey(), ZT_PlayerPrefs::Serialize(condition));
    // Without this mark the next load would lay the chosen characters over the defaults: Juv and
    // Vyx alone would come back as a list of eight.
    Preferences::setInt(preferenceKey() + "Set", 1);
    ZT_PlayerPrefs::save();
}

/// What it leaves open stays as it is.
void ZT_CardSort::apply(const CardSortCondition& condition) {
    // A list that is present but empty does replace the selection; only a missing one leaves it.
    if (condition.CharacterTypes) selectedCardTypes = castAll<CharacterType>(*condition.CharacterTypes);
    if (condition.AttributeType) selectedCardAttributeTypes = castAll<CardAttribute>(*condition.AttributeType);
    if (CardSortKey::find(CardSortType(condition.SortType))) SelectedSortType = CardSortType(condition.SortType);
    // Only the sign counts, and 0 means no order was set.
    if (condition.Order != 0) SelectedSortOrder = condition.Order < 0 ? SortOrder::Desc : SortOrder::Asc;
}

void ZT_CardSort::onChosen() {
    // Before the first `SetSort` there is no condition to write to.
    if (!selectedCardSortCondition) return;
    CardSortCondition& condition = *selectedCardSortCondition;
    condition.CharacterTypes = castAll<int>(selectedCardTypes);
    condition.AttributeType = castAll<int>(selectedCardAttributeTypes);
    condition.SortType = int(SelectedSortType), condition.Order = int(SelectedSortOrder);
    ZT_Config::getInstance().cardBoxSort = selectedCardSortCondition;
    storeCondition(condition);
}

UserCards& ZT_CardSort::SortCardList(UserCards& cardList, CardSortType sortType, SortOrder order) {
    // The order goes to all three keys, so a descending list has its ties descending too.
    return sortCardList(cardList, {{sortType, order}, {CardSortType::BookId, order}, {CardSortType::Id, order}});
}

CardViewLabelType ZT_CardSort::GetCardViewLabelType(CardSortType sortType) {
    const CardSortKey* key = CardSortKey::find(sortType);
    return key ? key->label : CardViewLabelType::None;
}

Dict<int, Ref<L_ITEM_LIST>> ZT_CardSort::getMaterialList() {
    Dict<int, Ref<L_ITEM_LIST>> materials;
    for (auto& item : ZT_LocalData::loadData<L_ITEM_LIST>())
        if (CardMaterial::ofItem(item->ITEM_ID)) materials.set(item->ITEM_ID, item);
    return materials;
}

Dict<int, int> ZT_CardSort::MergeCardList(const UserCards& cardList) {
    Dict<int, int> copies;
    // Card ids 7, 7, 9 give 7 → 2 and 9 → 1.
    for (auto& card : cardList) ++copies[card->CardId];
    return copies;
}

Dict<int, Ref<UserCard>> ZT_CardSort::MergeCardList2(const UserCards& cardList) {
    Dict<int, Ref<UserCard>> firsts;
    // Which copy counts as the first depends on the order of the list, so sort it beforehand if a
    // particular copy should stand for the card.
    for (auto& card : cardList)
        if (!firsts.has(card->CardId)) firsts.set(card->CardId, card);
    return firsts;
}
