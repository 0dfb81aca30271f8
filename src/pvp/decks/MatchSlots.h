#pragma once
#include <vector>

#include "pvp/ZT_PvPDef.h"

/// The nine slots of a deck for matches, as client and server both count them: three groups of three, each led by its first.
namespace MatchSlots {
constexpr int groupOf(int slot) { return (slot - 1) / ZT_PvPDef::PVP_DECK_GROUP_CARD_MAX + 1; }
constexpr int leaderOf(int group) { return (group - 1) * ZT_PvPDef::PVP_DECK_GROUP_CARD_MAX + 1; }
constexpr bool leads(int slot) { return slot == leaderOf(groupOf(slot)); }

/// The best three lead the groups, and the others fill these one after the other.
inline std::vector<int> layOut(const std::vector<int>& bestFirst, int empty) {
    constexpr int places[] = {0, 3, 6, 1, 2, 4, 5, 7, 8};
    std::vector<int> slots(std::size(places), empty);
    for (size_t i = 0; i < bestFirst.size() && i < slots.size(); ++i) slots[places[i]] = bestFirst[i];
    return slots;
}

enum Value { attack = 1, defense = 2, hp = 4 };
/// Whether a special card of this `PVP_SP_EFFECT_TYPE` has more of that value.
constexpr bool raises(int effectType, Value value) {
    constexpr int raised[] = {0, attack, defense, hp, attack | defense, attack | hp, defense | hp, attack | defense | hp};
    return effectType >= 0 && effectType < int(std::size(raised)) && (raised[effectType] & value);
}
}  // namespace MatchSlots
