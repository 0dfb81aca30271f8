#pragma once
#include <algorithm>
#include <vector>

#include "engine/base/Format.h"

/// A condition that an event's quest sets for the decks that may enter it. The server judges by it too.
class DeckLimit {
public:
    enum class Kind {
        None, Character, Card, RarityMore, RarityLess, DeckNumMore, DeckNumLess, DeckCostMore, DeckCostLess, LimitBreak, LevelMore,
        LevelLess, HpMore, HpLess, AttackMore, AttackLess, DeffenceMore, DeffenceLess, Avatar, Friend, GPMore, GP,
    };

    /// What a limit may ask about a deck and its owner.
    struct Entrant {
        struct Card {
            int cardId, type, rarity, level, limitBreaks;
        };
        std::vector<Card> cards;
        int cost = 0, hp = 0, attack = 0, defense = 0;
        int rank = 0, gold = 0, friends = 0;
        std::vector<int> wornItemIds;
    };

    /// As the server writes them: a value is items parted by ",", an item a number or two joined by ":". What is no number is 0.
    DeckLimit(std::string_view kind, std::string_view value) : kind_(Kind(readInt(kind).value_or(0))) {
        const std::vector<Text> items = split(value, ",");
        for (const Text& item : items) {
            if (item.empty()) continue;
            const std::vector<Text> numbers = split(item, ":");
            items_.push_back({readInt(numbers[0]).value_or(0), numbers.size() > 1 ? readInt(numbers[1]).value_or(0) : 0});
        }
        if (items.size() == 1 && !items_.empty()) bound_ = items_.front().first;
    }

    bool admits(const Entrant& entrant) const {
        using std::ranges::any_of;
        switch (kind_) {
            case Kind::Card: return any_of(items_, [&entrant](const Item& item) { return holds(entrant, item); });
            case Kind::DeckNumMore: return int(entrant.cards.size()) >= bound_;
            case Kind::DeckNumLess: return int(entrant.cards.size()) <= bound_;
            case Kind::DeckCostMore: return entrant.cost >= bound_;
            case Kind::DeckCostLess: return entrant.cost <= bound_;
            case Kind::LevelMore: return entrant.rank >= bound_;
            case Kind::LevelLess: return entrant.rank <= bound_;
            case Kind::HpMore: return entrant.hp >= bound_;
            case Kind::HpLess: return entrant.hp <= bound_;
            case Kind::AttackMore: return entrant.attack >= bound_;
            case Kind::AttackLess: return entrant.attack <= bound_;
            case Kind::DeffenceMore: return entrant.defense >= bound_;
            case Kind::DeffenceLess: return entrant.defense <= bound_;
            case Kind::Avatar: return any_of(entrant.wornItemIds, [this](int id) { return lists(id); });
            case Kind::Friend: return entrant.friends >= bound_;
            case Kind::GPMore:
            case Kind::GP: return entrant.gold >= bound_;
            default: return std::ranges::all_of(entrant.cards, [this](auto& card) { return admits(card); });
        }
    }

private:
    struct Item {
        int first = 0, second = 0;
    };

    bool admits(const Entrant::Card& card) const {
        const auto forEach = [this](auto holds) { return std::ranges::all_of(items_, holds, &Item::first); };
        switch (kind_) {
            case Kind::Character: return items_.empty() || lists(card.type);
            case Kind::RarityMore: return forEach([&card](int least) { return card.rarity >= least; });
            case Kind::RarityLess: return forEach([&card](int most) { return card.rarity <= most; });
            case Kind::LimitBreak: return forEach([&card](int least) { return card.limitBreaks >= least; });
            default: return true;
        }
    }
    bool lists(int number) const { return std::ranges::count(items_, number, &Item::first) > 0; }
    /// Of several copies only the first is asked for its level.
    static bool holds(const Entrant& entrant, const Item& item) {
        const auto found = std::ranges::find(entrant.cards, item.first, &Entrant::Card::cardId);
        return found != entrant.cards.end() && found->level >= item.second;
    }

    Kind kind_;
    std::vector<Item> items_;
    int bound_ = 0;  // the number of a value that has only one item
};
