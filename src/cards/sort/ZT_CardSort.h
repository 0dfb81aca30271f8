#pragma once
#include "cards/sort/CardSortFrame.h"
#include "core/SortSettings.h"
#include "engine/base/Dict.h"

struct L_ITEM_LIST;

/// The sort window of the card list, beside which it lies. The book remembers its choice, and the other lists share one, but for
/// that of the raid's used cards.
class ZT_CardSort : public CardSortFrame {
    COMPONENT(ZT_CardSort)
public:
    Text CardSortConditionName;  // the opener's: "CardBox", "CardBook", "CardSell" …
    // Until something has been chosen.
    CardSortType FirstSortType = CardSortType::None;
    SortOrder FirstSortOrder{};
    CharacterType SelectedCharacterType{}, OwnCardType = CharacterType::None;  // for the opener to keep

    void Init();
    /// Takes up what was chosen last.
    void SetSort();

    /// Equal ones stand by their number in the book, then by when they came.
    static UserCards& SortCardList(UserCards& cardList, CardSortType sortType, SortOrder order);
    static CardViewLabelType GetCardViewLabelType(CardSortType sortType);
    /// The player's material items, by item id.
    static Dict<int, Ref<L_ITEM_LIST>> getMaterialList();
    // By card id: how many copies there are, and the first of them.
    static Dict<int, int> MergeCardList(const UserCards& cardList);
    static Dict<int, Ref<UserCard>> MergeCardList2(const UserCards& cardList);

    void wake() override;
    void onDestroy() override;

protected:
    void onChosen() override;

private:
    bool isBook() const { return CardSortConditionName == "CardBook"; }
    Text preferenceKey() const { return isBook() ? "cardBookSort" : "cardBoxSort"; }
    Ref<CardSortCondition> firstCondition() const;
    void loadCondition();
    void storeCondition(CardSortCondition& condition);
    void apply(const CardSortCondition& condition);

    Ref<Object> bookWindow_, largeWindow_;
    Dict<Text, Ref<CardSortCondition>> cardSortConditionDic;
    Ref<CardSortCondition> selectedCardSortCondition;
};
