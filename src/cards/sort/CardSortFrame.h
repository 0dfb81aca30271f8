#pragma once
#include <optional>

#include "cards/UserCard.h"
#include "engine/object/Callback.h"
#include "engine/object/Component.h"

/// Stored with a condition, so a new one comes last.
enum class CardSortType { None, Attack, Defense, HP, Cost, Rarity, Favorite, GotDate, Level, BookId, CardId, Id };

/// What the cells of a list write on their cards.
enum class CardViewLabelType { None, Attack, Defense, HP, Cost, Rarity, Favorite, GotDate, Level, BookId, Id, Name, Type };

/// All there is to know of a key. A new one needs no more than its row, and a place in `CardSortButtons`.
struct CardSortKey {
    CardSortType type;
    int (*value)(const UserCard& card);
    const char* textId;  // its name on the buttons
    CardViewLabelType label = CardViewLabelType::None;

    static const CardSortKey* find(CardSortType type);  // none for `None` and what is no key
};

/// On a button of a sort window: the character that it stands for.
class CardTypeComponent : public Component {
    COMPONENT(CardTypeComponent)
public:
    CharacterType OwnCardType = CharacterType::None;
    void setType(int type) { OwnCardType = CharacterType(type); }
    ATTRIBUTE("character", setType);
};

/// The same for an attribute.
class CardAttributeTypeComponent : public Component {
    COMPONENT(CardAttributeTypeComponent)
public:
    CardAttribute OwnCardAttributeType = CardAttribute::None;
    void setAttribute(int attribute) { OwnCardAttributeType = CardAttribute(attribute); }
    ATTRIBUTE("attribute", setAttribute);
};

/// The same for a key; the button's label follows it.
class CardSortTypeComponent : public Component {
    COMPONENT(CardSortTypeComponent)
public:
    CardSortType OwnCardSortType() const { return type_; }
    void setOwnCardSortType(CardSortType type);

private:
    CardSortType type_ = CardSortType::None;
};

/// A window in which characters, attributes, a key and an order are chosen; they count only after OK. The lists sort by them, the
/// deck pages form decks.
class CardSortFrame : public Component {
    COMPONENT(CardSortFrame)
public:
    using CardSortType = ::CardSortType;
    using SortOrder = ZT_Def::SortOrder;
    struct CardSortData {
        CardSortType SortType = CardSortType::None;
        SortOrder Order{};
    };

    Color SelectedCardTypeButtonColor{1, 1, 1, 1}, NotSelectedCardTypeButtonColor{0.34f, 0.47f, 0.60f, 1};  // of attributes
    /// The keys on offer, in the order of their buttons.
    std::vector<CardSortType> CardSortButtons{CardSortType::Attack, CardSortType::Defense, CardSortType::HP,
                                              CardSortType::Cost, CardSortType::Rarity, CardSortType::Favorite,
                                              CardSortType::GotDate, CardSortType::Level};
    Callback<void()> OnOkButtonClickCallBackAction;

    // What counts.
    std::vector<CharacterType> selectedCardTypes = allCharacters();
    std::vector<CardAttribute> selectedCardAttributeTypes = allAttributes();
    CardSortType SelectedSortType = CardSortType::Level;
    SortOrder SelectedSortOrder = SortOrder::Desc;

    virtual void ShowCardSortWindow();
    OPERATION(ShowCardSortWindow);
    void HideCardSortWindow();
    bool isWindowShown() const { return CardSortWindowObj && CardSortWindowObj->active(); }

    void OnCardTypeButtonClick(const Ref<Object>& target);
    void OnCardAttributeTypeButtonClick(const Ref<Object>& target);
    void OnSortTypeButtonClick(const Ref<Object>& target);
    void OnAscOrderButtonClick() { chooseOrder(SortOrder::Asc); }
    void OnDescOrderButtonClick() { chooseOrder(SortOrder::Desc); }
    virtual void OnOkButtonClick();
    void OnCloseButtonClick() { HideCardSortWindow(); }
    void OnSortWindowBackgroundClick() { HideCardSortWindow(); }

    /// By the keys in their order, in place.
    static UserCards& sortCardList(UserCards& cardList, const std::vector<CardSortData>& sortDatas);
    /// The cards of these characters, or of all if `All` is among them, and of these attributes. Without characters nothing is
    /// filtered.
    static UserCards filter(const UserCards& cardList, const std::optional<std::vector<CharacterType>>& characters,
                            const std::optional<std::vector<CardAttribute>>& attributes);
    static Text GetCardSortLabelText(CardSortType sortType);
    static std::vector<CharacterType> allCharacters();
    static std::vector<CardAttribute> allAttributes();

    virtual void setCheckIcon(const Ref<Object>& target, bool enable);
    static void setButtonColor(const Ref<Object>& target, Color color);
    void setSelectedCardTypeButton(const Ref<Object>& target) { setCheckIcon(target, true); }
    void setNotSelectedCardTypeButton(const Ref<Object>& target) { setCheckIcon(target, false); }
    void setSelectedSortTypeButton(const Ref<Object>& target) { setCheckIcon(target, true); }
    void setNotSelectedSortTypeButton(const Ref<Object>& target) { setCheckIcon(target, false); }
    void setSelectedCardAttributeTypeButton(const Ref<Object>& target) { setButtonColor(target, SelectedCardTypeButtonColor); }
    void setNotSelectedCardAttributeTypeButton(const Ref<Object>& target) { setButtonColor(target, NotSelectedCardTypeButtonColor); }
    void setAscOrderTypeButton(bool isChosen) { setCheckIcon(ascOrderButton, isChosen); }
    void setDescOrderTypeButton(bool isChosen) { setCheckIcon(descOrderButton, isChosen); }

    void onDestroy() override;

protected:
    /// Lifts a window in front of all else on the canvas, finds its buttons and writes its texts. It ends with this component.
    void useWindow(const Ref<Object>& window);
    virtual bool checkCharacterSort() const { return true; }  // one more character may be taken out
    virtual void onChosen() {}                                // OK has made the choices count; nobody has heard of it yet
    void openWithKeptAttributes();  // those chosen at the last opening stay, with or without OK

    Ref<Object> CardSortWindowObj;
    std::vector<Ref<CardTypeComponent>> cardTypeComponentList;
    std::vector<Ref<CardAttributeTypeComponent>> cardAttributeTypeComponentList;
    std::vector<Ref<CardSortTypeComponent>> sortTypeComponentList;

    // What is chosen in the open window.
    std::vector<CharacterType> tempSelectedCardTypeList;
    std::vector<CardAttribute> tempSelectedCardAttributeList;
    CardSortType tempSelectedSortType = CardSortType::Level;
    SortOrder tempSelectedSortOrder = SortOrder::Desc;

private:
    template <class T>
    std::vector<Ref<T>> findButtons(const Text& path, int first, void (CardSortFrame::*onClick)(const Ref<Object>&));
    Ref<Object> listen(const Text& path, Callback<void()> onClick, bool isOk = true);
    void setSortTypeButtons();
    void chooseOrder(SortOrder order);
    void showChoices();

    Ref<Object> ascOrderButton, descOrderButton;
};
