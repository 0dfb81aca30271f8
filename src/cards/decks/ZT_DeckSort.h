#pragma once
#include "cards/sort/CardSortFrame.h"
#include "cards/sort/ZT_CardSort.h"

/// On the buttons of the formation window: the character, and the key, that one stands for.
class DeckTypeComponent : public CardTypeComponent {
    COMPONENT(DeckTypeComponent)
};
class DeckSortTypeComponent : public CardSortTypeComponent {
    COMPONENT(DeckSortTypeComponent)
public:
    CardSortType OwnDeckSortType() const { return OwnCardSortType(); }
    void setOwnDeckSortType(CardSortType type) { setOwnCardSortType(type); }
};

/// The choices of a formation as one record.
struct DeckSortCondition {
    std::vector<CharacterType> CharacterTypes;
    CardSortType SortType = CardSortType::None;
    ZT_Def::SortOrder Order{};
};

/// The automatic formation: in the window "DeckSortWindow" the player says which cards may come and what counts, and the first
/// ones that his cost allows go to the deck editor on or above this object. The choices last as long as that page.
class ZT_DeckSort : public CardSortFrame {
    COMPONENT(ZT_DeckSort)
public:
    using DeckSortType = CardSortType;  // of which it offers Attack, Defense and HP
    using DeckSortData = CardSortData;

    std::vector<DeckSortType>& DeckSortButtons = CardSortButtons;
    // Carried for the page; the window goes by none of them.
    Text DeckSortConditionName;
    DeckSortType FirstSortType = DeckSortType::None;
    SortOrder FirstSortOrder{};
    CharacterType SelectedCharacterType = CharacterType::None, OwnCardType = CharacterType::None;

    ZT_DeckSort();
    virtual void Init();
    void ShowCardSortWindow() override { openWithKeptAttributes(); }
    void OnFormationButtonClick();
    OPERATION(OnFormationButtonClick);
    void OnOkButtonClick() override;
    OPERATION(OnOkButtonClick);
    void setCheckIcon(const Ref<Object>& target, bool enable) override;

    static UserCards ApplyCardTypeFilter(const UserCards& cardList, const std::optional<std::vector<CharacterType>>& characterFilters,
                                         const std::vector<CardAttribute>& attributeFilters) {
        return filter(cardList, characterFilters, attributeFilters);
    }
    /// Equal ones stand by their attack.
    static UserCards& SortCardList(UserCards& cardList, DeckSortType sortType, SortOrder order) {
        return sortCardList(cardList, {{sortType, order}, {DeckSortType::Attack, order}});
    }
    /// From the first on, each that the cost still has room for, until the deck is full.
    static std::vector<int> takeWithinCost(const UserCards& sorted, int ceiling);
    static CardViewLabelType GetCardViewLabelType(DeckSortType sortType);
    static Text GetDeckSortLabelText(DeckSortType sortType);

protected:
    bool checkCharacterSort() const override { return tempSelectedCardTypeList.size() > 1; }
    /// The ids for the deck's slots, out of the cards that have passed, in their order. Other kinds of deck may lay them out otherwise.
    virtual std::vector<int> formDeck(const UserCards& sorted, int ceiling) const { return takeWithinCost(sorted, ceiling); }
};
