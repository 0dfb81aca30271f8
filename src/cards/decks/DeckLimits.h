#pragma once
#include "cards/decks/StoredDecks.h"

/// A condition that an event's quest sets for the decks that may enter it.
class DeckLimit {
public:
    enum class Kind {
        None, Character, Card, RarityMore, RarityLess, DeckNumMore, DeckNumLess, DeckCostMore, DeckCostLess, LimitBreak, LevelMore,
        LevelLess, HpMore, HpLess, AttackMore, AttackLess, DeffenceMore, DeffenceLess, Avatar, Friend, GPMore, GP,
    };

    /// As the server writes them: a value is items parted by ",", an item a number or two joined by ":". What is no number is 0.
    DeckLimit(std::string_view kind, std::string_view value);

    /// Each says yes to the kinds that the other one tests.
    bool admits(const UserCard& card) const;
    bool admits(const UserCards& deck, const DeckStatus& totals) const;

private:
    struct Item {
        int first = 0, second = 0;
    };
    bool lists(int number) const;
    bool holdsListedCard(const UserCards& deck) const;
    bool wearsListedItem() const;

    Kind kind_;
    std::vector<Item> items_;
    int bound_ = 0;  // the number of a value that has only one item
};
