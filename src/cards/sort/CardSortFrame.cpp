/*
 * Lets the player choose which cards are shown and in what order, and applies such choices to card
 * lists. The window works on drafts, the tempSelected fields: opening copies the settled choices
 * into them, a tap changes a draft and repaints the marks through showChoices(), and OK writes the
 * drafts back. useWindow() has to bind a window before its buttons can answer. Sorting, filtering
 * and captions use what they are passed and not the drafts, and sorting and captions share the
 * table sortKeys.
 */
#include "cards/sort/CardSortFrame.h"

#include "cards/CardScreens.h"
#include "core/ZT_CommonText.h"
#include "core/ZT_Sound.h"
#include "engine/input/Pointer.h"
#include "engine/ui/controls/Button.h"

REGISTER(CardTypeComponent)
REGISTER(CardAttributeTypeComponent)
REGISTER(CardSortTypeComponent)
REGISTER(CardSortFrame)

namespace {
template <class T>
bool isAmong(const std::vector<T>& choices, T choice) {
    return std::find(choices.begin(), choices.end(), choice) != choices.end();
}

template <class T>
void toggleChoice(std::vector<T>& choices, T choice) {
    // std::erase returns how many entries it removed, so 0 means the choice was not there and has
    // to be added. With {Red, Blue}, toggling Red leaves {Blue}, and toggling it again gives
    // {Blue, Red}.
    if (std::erase(choices, choice) == 0) choices.push_back(choice);
}

// The column is a template argument, so each use is a plain function that the constexpr table can
// hold. The value is turned into an int, which lets columns of different types be compared in one
// way.
template <auto column>
int read(const UserCard& card) {
    return int(card.*column);
}

// Each row ties a sort type to the number it compares, the text id of its caption and, except for
// Level and Id, the label to show on the cards. Favorite is inverted: a favorite counts as 0 and
// others as 1, so ascending order puts favorites first. GotDate compares the card's Id, not a
// date. The empty text id of Id gives an empty caption.
constexpr CardSortKey sortKeys[] = {
    {CardSortType::Attack, read<&UserCard::Attack>, "AttackSort", CardViewLabelType::Attack},
    {CardSortType::Defense, read<&UserCard::Defense>, "DefenseSort", CardViewLabelType::Defense},
    {CardSortType::HP, read<&UserCard::Hp>, "HpSort", CardViewLabelType::HP},
    {CardSortType::Cost, read<&UserCard::Cost>, "CostSort", CardViewLabelType::Cost},
    {CardSortType::Rarity, read<&UserCard::Rarity>, "RaritySort", CardViewLabelType::Rarity},
    {CardSortType::Favorite, [](const UserCard& card) { return int(!card.Favorite); }, "FavoriteSort", CardViewLabelType::Favorite},
    {CardSortType::GotDate, read<&UserCard::Id>, "GotDateSort", CardViewLabelType::GotDate},
    {CardSortType::Level, read<&UserCard::Level>, "LevelSort"},
    {CardSortType::BookId, read<&UserCard::BookId>, "CardIdSort", CardViewLabelType::BookId},
    {CardSortType::CardId, read<&UserCard::CardId>, "CardIdSort", CardViewLabelType::Id},
    {CardSortType::Id, read<&UserCard::Id>, ""},
};
}  // namespace

// Returns null for a type that has no row, such as None, and callers have to check for it.
const CardSortKey* CardSortKey::find(CardSortType type) {
    const auto key = std::find_if(std::begin(sortKeys), std::end(sortKeys), [&](const CardSortKey& key) { return key.type == type; });
    return key == std::end(sortKeys) ? nullptr : key;
}

// The type is stored as well as shown, because the tap handler and showChoices() read it back from
// the button.
void CardSortTypeComponent::setOwnCardSortType(CardSortType type) {
    type_ = type;
    CardScreens::setLabelText(child("Text"), CardSortFrame::GetCardSortLabelText(type));
}

std::vector<CharacterType> CardSortFrame::allCharacters() {
    using enum CharacterType;
    // CharacterType::All is left out here, as it is no character of its own but the value by which
    // filter() lets everybody through.
    return {Noza, Juv, Vyx, Nirel, Borun, Sadia, Other, Unit};
}

std::vector<CardAttribute> CardSortFrame::allAttributes() {
    using enum CardAttribute;
    return {None, Red, Blue, Green, Yellow, Black};
}

// --- the window ---

Ref<Object> CardSortFrame::listen(const Text& path, Callback<void()> onClick, bool isOk) {
    const Ref<Object> target = CardSortWindowObj->child(path);
    if (const Ref<Button> button = target ? target->get<Button>() : nullptr) {
        // Earlier handlers are removed first, so binding the same window again does not make one
        // tap act twice.
        button->onClick.removeAll();
        button->onClick.add(bind(this, [onClick, isOk] {
            ZT_Sound::playClick(isOk);
            onClick();
        }));
    }
    return target;
}

/// Numbered ones, up to the first that is missing.
template <class T>
std::vector<Ref<T>> CardSortFrame::findButtons(const Text& path, int first, void (CardSortFrame::*onClick)(const Ref<Object>&)) {
    std::vector<Ref<T>> found;
    for (int number = first; const Ref<Object> target = CardSortWindowObj->child(path + toText(number)); ++number) {
        // The object itself is captured, so one handler serves a whole group and reads the choice
        // from the component of the button that was tapped. That component is made sure of on the
        // next line, before a tap can come.
        listen(path + toText(number), bind(this, [this, onClick, target] { (this->*onClick)(target); }));
        found.push_back(target->getOrAdd<T>());
    }
    return found;
}

void CardSortFrame::useWindow(const Ref<Object>& window) {
    CardSortWindowObj = window;
    // The drafts are filled before the check for a window, so they match the settled choices even
    // when there is none.
    tempSelectedCardTypeList = selectedCardTypes;
    tempSelectedCardAttributeList = selectedCardAttributeTypes;
    tempSelectedSortType = SelectedSortType, tempSelectedSortOrder = SelectedSortOrder;
    if (!window) return;
    if (const Ref<Object> canvas = Object::find("UI_Canvas")) window->setParent(canvas);
    window->setSizeDelta(vec2(0));

    // The numbering of the character icons starts at 1, that of the attribute icons at 0. A wrong
    // first number would find no button at all or miss the first one.
    cardTypeComponentList = findButtons<CardTypeComponent>("Window/CardTypeGroup/Icon", 1, &CardSortFrame::OnCardTypeButtonClick);
    cardAttributeTypeComponentList = findButtons<CardAttributeTypeComponent>("Window/CardAttributeTypeGroup/Icon", 0,
                                                                             &CardSortFrame::OnCardAttributeTypeButtonClick);
    sortTypeComponentList =
        findButtons<CardSortTypeComponent>("Window/SortTypeGroup/SortTypeButton", 1, &CardSortFrame::OnSortTypeButtonClick);
    ascOrderButton = listen("Window/OrderTypeGroup/AscOrderButton", bind(this, &CardSortFrame::OnAscOrderButtonClick));
    descOrderButton = listen("Window/OrderTypeGroup/DescOrderButton", bind(this, &CardSortFrame::OnDescOrderButtonClick));
    listen("Window/ButtonGroup/OkButton", bind(this, &CardSortFrame::OnOkButtonClick));
    listen("Window/ButtonGroup/CloseButton", bind(this, &CardSortFrame::OnCloseButtonClick), false);
    listen("Filter", bind(this, &CardSortFrame::OnSortWindowBackgroundClick), false);
    CardScreens::setCaptions(window->child("Window"), {{"TitleTextGroup/WindowTitleText", "CardSort_WindowTitle"},
                                                       {"TitleTextGroup/CardTypeText", "CardSort_CardTypeTitle"},
                                                       {"TitleTextGroup/AttributeTitleText", "CardSort_AttributeTitle"},
                                                       {"TitleTextGroup/SortTypeText", "CardSort_SortTypeTitle"},
                                                       {"OrderTypeGroup/AscOrderButton/Text", "SortMenu_Assend"},
                                                       {"OrderTypeGroup/DescOrderButton/Text", "SortMenu_Descend"},
                                                       {"ButtonGroup/OkButton/Text", "OkButtonText"},
                                                       {"ButtonGroup/CloseButton/Text", "CloseButtonText"}});
}

void CardSortFrame::onDestroy() {
    // useWindow() may have moved the window under UI_Canvas, out of this object's own tree, so it
    // is destroyed explicitly.
    if (CardSortWindowObj) CardSortWindowObj->destroy();
}

// Drops attribute choices that were never confirmed. openWithKeptAttributes() alone leaves that
// draft as it is, for a caller that has prepared it.
void CardSortFrame::ShowCardSortWindow() {
    tempSelectedCardAttributeList = selectedCardAttributeTypes;
    openWithKeptAttributes();
}

void CardSortFrame::openWithKeptAttributes() {
    tempSelectedCardTypeList = selectedCardTypes;
    tempSelectedSortType = SelectedSortType, tempSelectedSortOrder = SelectedSortOrder;
    setSortTypeButtons();
    showChoices();
    CardScreens::show(CardSortWindowObj, true);
    Pointer::ignoreRepeats();
}

void CardSortFrame::HideCardSortWindow() {
    // Asked before the window is hidden, so that hiding one that is not shown leaves the pointer
    // alone.
    if (isWindowShown()) Pointer::ignoreRepeats();
    CardScreens::show(CardSortWindowObj, false);
}

void CardSortFrame::setSortTypeButtons() {
    for (size_t i = 0; i < sortTypeComponentList.size(); ++i) {
        // Buttons are matched to CardSortButtons by position. With six entries and eight buttons,
        // the last two get None and are hidden; entries beyond the last button are not shown.
        const CardSortType key = i < CardSortButtons.size() ? CardSortButtons[i] : CardSortType::None;
        sortTypeComponentList[i]->object().setActive(key != CardSortType::None);
        sortTypeComponentList[i]->setOwnCardSortType(key);
    }
}

// Repaints every mark from the drafts instead of just the one tapped. Choosing a sort type or an
// order must also clear the mark of the one chosen before.
void CardSortFrame::showChoices() {
    for (auto& button : cardTypeComponentList) setCheckIcon(&button->object(), isAmong(tempSelectedCardTypeList, button->OwnCardType));
    for (auto& button : cardAttributeTypeComponentList) {
        const bool isChosen = isAmong(tempSelectedCardAttributeList, button->OwnCardAttributeType);
        isChosen ? setSelectedCardAttributeTypeButton(&button->object()) : setNotSelectedCardAttributeTypeButton(&button->object());
    }
    for (auto& button : sortTypeComponentList) setCheckIcon(&button->object(), button->OwnCardSortType() == tempSelectedSortType);
    setAscOrderTypeButton(tempSelectedSortOrder == SortOrder::Asc);
    setDescOrderTypeButton(tempSelectedSortOrder == SortOrder::Desc);
}

void CardSortFrame::setCheckIcon(const Ref<Object>& target, bool enable) {
    if (target) CardScreens::show(target->child("Checker"), enable);
}

void CardSortFrame::setButtonColor(const Ref<Object>& target, Color color) {
    if (const Ref<Image> image = target ? target->get<Image>() : nullptr) image->setColor(color);
}

void CardSortFrame::OnCardTypeButtonClick(const Ref<Object>& target) {
    const CharacterType type = target->get<CardTypeComponent>()->OwnCardType;
    // checkCharacterSort() is asked just when a chosen character is about to be taken out, and it
    // can refuse. Adding one is not held back, and attributes have no such condition.
    if (isAmong(tempSelectedCardTypeList, type) && !checkCharacterSort()) return;
    toggleChoice(tempSelectedCardTypeList, type);
    showChoices();
}

void CardSortFrame::OnCardAttributeTypeButtonClick(const Ref<Object>& target) {
    toggleChoice(tempSelectedCardAttributeList, target->get<CardAttributeTypeComponent>()->OwnCardAttributeType);
    showChoices();
}

void CardSortFrame::OnSortTypeButtonClick(const Ref<Object>& target) {
    tempSelectedSortType = target->get<CardSortTypeComponent>()->OwnCardSortType();
    showChoices();
}

void CardSortFrame::chooseOrder(SortOrder order) {
    tempSelectedSortOrder = order;
    showChoices();
}

void CardSortFrame::OnOkButtonClick() {
    selectedCardTypes = tempSelectedCardTypeList;
    selectedCardAttributeTypes = tempSelectedCardAttributeList;
    SelectedSortType = tempSelectedSortType, SelectedSortOrder = tempSelectedSortOrder;
    // The settled choices are written before onChosen() runs, so it can already read them. The
    // callback comes last, when the window has been hidden.
    onChosen();
    HideCardSortWindow();
    OnOkButtonClickCallBackAction();
}

// --- what the choices do ---

UserCards& CardSortFrame::sortCardList(UserCards& cardList, const std::vector<CardSortData>& sortDatas) {
    // The first key on which two cards differ decides, and cards equal in all keys keep their
    // former order. By Rarity descending and then Id ascending, the cards (5, 12), (4, 3) and (5,
    // 9) become (5, 9), (5, 12) and (4, 3).
    std::stable_sort(cardList.begin(), cardList.end(), [&](const Ref<UserCard>& x, const Ref<UserCard>& y) {
        for (auto [type, order] : sortDatas) {
            const CardSortKey* key = CardSortKey::find(type);
            if (!key) continue;
            const int first = key->value(*x), second = key->value(*y);
            // Equal values must fall through to the next key, and the comparisons must stay
            // strict, because std::stable_sort requires that no card comes before itself.
            if (first != second) return order == SortOrder::Desc ? first > second : first < second;
        }
        return false;
    });
    return cardList;
}

UserCards CardSortFrame::filter(const UserCards& cardList, const std::optional<std::vector<CharacterType>>& characters,
                                const std::optional<std::vector<CardAttribute>>& attributes) {
    // Without a list of characters the cards come back unfiltered, whatever the attributes say. A
    // list that is present but empty is different: it matches no card.
    if (!characters) return cardList;
    const bool isAnybody = isAmong(*characters, CharacterType::All);
    UserCards kept;
    for (auto& card : cardList)
        if ((isAnybody || isAmong(*characters, card->Type)) && (!attributes || isAmong(*attributes, card->Attribute)))
            kept.push_back(card);
    return kept;
}

Text CardSortFrame::GetCardSortLabelText(CardSortType sortType) {
    const CardSortKey* key = CardSortKey::find(sortType);
    // The text id is a C string, so its first character is tested to tell an empty one. Types
    // without a row or a text id get an empty caption and no lookup.
    return key && *key->textId ? ZT_CommonText::Get(key->textId) : Text("");
}
