#pragma once
#include <array>
#include <optional>
#include <vector>

#include "engine/object/Ref.h"

/// How the costume lists are filtered and ordered. The lists and their sort window share one by reference.
struct AvatarBoxSort : Asset {
    std::array<int, 7> SortCharacter{1, 1, 1, 1, 1, 1, 1};  // 1: shown; the six characters, then character 20
    int SortSetting = 1;                                    // 0 ascending, 1 descending
    std::array<int, 3> SortItme{1, 1, 1};                   // 1: shown; head, clothes, hands
    std::array<int, 4> SortType{0, 1, 0, 0};                // 1: the open tab of the change screen
    int SortColumn = 0;                                     // 0 as received, 1 cost, 2 rank, 3 locked first
    bool isFirst = true;

    template <class F>
    bool fields(F use) { return use(SortCharacter, SortSetting, SortItme, SortType, SortColumn, isFirst); }
};

/// How the card lists are filtered and ordered. What is missing or 0 has not been chosen yet.
struct CardSortCondition : Asset {
    std::optional<std::vector<int>> CharacterTypes, AttributeType;
    int SortType = 0;  // CardSortFrame::CardSortType
    int Order = 0;     // ZT_Def::SortOrder

    template <class F>
    bool fields(F use) { return use(CharacterTypes, AttributeType, SortType, Order); }
};
