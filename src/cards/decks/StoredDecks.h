#pragma once
#include <map>
#include <optional>

#include "cards/UserCard.h"
#include "data/ZT_LocalData.h"
#include "data/records/Cards.h"

/// What a deck comes to, as the server has added it up.
struct DeckStatus {
    int TotalAttack = 0, TotalDefense = 0, TotalHp = 0, TotalCost = 0;
    int BonusAttack = 0, BonusDefense = 0, BonusHp = 0;

    template <class Row>
    static DeckStatus of(const Row& row) {
        return {row.ATT_TOTAL, row.DEF_TOTAL, row.HP_TOTAL, row.COST_TOTAL, row.ATT_BONUS, row.DEF_BONUS, row.HP_BONUS};
    }
};

using DeckCards = std::map<int, UserCards>;  // by deck, one entry a slot; an empty slot has none
using DeckTotals = std::map<int, DeckStatus>;

/// The decks on the device. `Slot` is the table of one of the three kinds of deck, `Status` that of its totals.
namespace StoredDecks {
/// A row that names a card he no longer has, or no slot of a deck, is passed over; of two for one slot the first counts.
DeckCards cardsOf(const std::vector<Ref<U_DECK>>& slots);

template <class Slot>
DeckCards loadCards() {
    const auto slots = ZT_LocalData::loadData<Slot>();
    return cardsOf({begin(slots), end(slots)});
}

template <class Status>
DeckTotals totalsOf(const Ref<ListOf<Status>>& rows) {
    DeckTotals totals;
    for (auto& row : rows) totals[row->DECK_ID] = DeckStatus::of(*row);
    return totals;
}

template <class Row, class Change>
void change(Change work) {
    const auto stored = ZT_LocalData::loadOrEmpty<Row>();
    work(*stored);
    ZT_LocalData::saveData(stored);
}

/// A row without a card empties its slot.
template <class Slot>
void mergeSlots(const Ref<ListOf<Slot>>& rows) {
    change<Slot>([&rows](ListOf<Slot>& stored) {
        for (auto& row : rows) {
            std::erase_if(stored, [&row](auto& slot) { return slot->DECK_ID == row->DECK_ID && slot->DECK_ORDER == row->DECK_ORDER; });
            if (row->ID_CARD_ID != -1) stored.push_back(row);
        }
    });
}

template <class Slot>
void replaceDeck(int deckId, const Ref<ListOf<Slot>>& rows) {
    change<Slot>([&](ListOf<Slot>& stored) {
        std::erase_if(stored, [deckId](auto& slot) { return slot->DECK_ID == deckId; });
        stored.insert(stored.end(), begin(rows), end(rows));
    });
}

/// A row takes the place of that of its deck, or in a match deck of its group. One that names none is not kept.
template <class Status>
void mergeTotals(const Ref<ListOf<Status>>& rows) {
    const auto placeOf = [](const Ref<Status>& row) {
        if constexpr (requires { row->GROUP_ID; }) return std::pair(row->DECK_ID, row->GROUP_ID);
        else return std::pair(row->DECK_ID, 0);
    };
    change<Status>([&](ListOf<Status>& stored) {
        for (auto& row : rows) {
            const std::pair place = placeOf(row);
            std::erase_if(stored, [&](auto& old) { return placeOf(old) == place; });
            if (place.first != -1 && place.second != -1) stored.push_back(row);
        }
    });
}

/// The cards of a stored battle, in the order in which they stand there; none without one.
template <class Row>
std::optional<UserCards> loadBattleCards() {
    constexpr int deckQueue[] = {0, 0, 1, 2, 3, 4, 6, 7, 8, 9, 5};  // the supporter's card, the tenth, stands in the middle
    std::optional<UserCards> cards;
    for (auto& row : ZT_LocalData::loadData<Row>()) {
        if (!cards) cards.emplace(std::size(deckQueue) - 1);
        if (size_t(row->DECK_ORDER) < std::size(deckQueue)) (*cards)[deckQueue[row->DECK_ORDER]] = make<UserCard>(*row);
    }
    return cards;
}
}  // namespace StoredDecks
