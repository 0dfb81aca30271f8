/*
 * Plays a rough match between two decks again and again, with the others' values scaled
 * differently, until it has closed in on the factor at which the player starts to lose. isBeatenBy
 * is the match; mightShare and evenForm search with it through turningPoint, while powerShare only
 * compares the decks' power.
 */
#include "server/matches/Rehearsal.h"

#include <algorithm>

#include "pvp/decks/MatchSlots.h"
#include "server/decks/MatchDecks.h"

namespace {
struct RehearsedGroup {
    bool isOwn;
    double cost = 0, hp = 0, attack = 0, defence = 0, lost = 0;

    bool stands() const { return lost < hp; }
};

// Only the card that leads gives a group its attack, while cost, hp and defence add up. A group
// without attack is left out, so it is no target either.
void addRehearsedGroups(std::vector<RehearsedGroup>& all, const ListOf<L_TEMP_PVP_DECK>& cards, bool isOwn, Rehearsal::Form form) {
    std::vector groups(ZT_PvPDef::PVP_DECK_GROUP_MAX, RehearsedGroup{isOwn});
    for (auto& card : cards) {
        RehearsedGroup& group = groups[MatchSlots::groupOf(card->DECK_ORDER) - 1];
        group.cost += card->COST, group.hp += card->HP * form.other, group.defence += card->DEF * form.other;
        if (MatchSlots::leads(card->DECK_ORDER)) group.attack = card->ATT * form.attack;
    }
    std::ranges::copy_if(groups, std::back_inserter(all), [](auto& group) { return group.attack > 0; });
}

RehearsedGroup* rehearsedTarget(std::vector<RehearsedGroup>& groups, const RehearsedGroup& attacker) {
    RehearsedGroup* target = nullptr;
    for (RehearsedGroup& group : groups)
        if (group.isOwn != attacker.isOwn && group.stands() && (!target || group.hp < target->hp)) target = &group;
    return target;
}

/// The number up to `most` from which on something holds.
double turningPoint(double most, auto holds) {
    // Twenty halvings narrow a `most` of 10 to about 0.00001. `holds` may change only once on the
    // way. The result stays above 0, so that mightShare can divide by it.
    double least = 0;
    for (int i = 0; i < 20; ++i) {
        const double middle = (least + most) / 2;
        (holds(middle) ? most : least) = middle;
    }
    return most;
}
}  // namespace

bool Rehearsal::isBeatenBy(const ListOf<L_TEMP_PVP_DECK>& others, Form form) const {
    constexpr int mostTurns = 100;
    std::vector<RehearsedGroup> groups;
    addRehearsedGroups(groups, own_, true, {});
    addRehearsedGroups(groups, others, false, form);
    std::ranges::stable_sort(groups, {}, &RehearsedGroup::cost);
    // Groups strike in order of cost, the player's first among equals, and one that fell earlier
    // in the turn misses its strike. If both sides still stand after the last turn, the player is
    // not beaten.
    for (int turn = 0; turn < mostTurns; ++turn)
        for (const RehearsedGroup& group : groups) {
            if (!group.stands()) continue;
            RehearsedGroup* target = rehearsedTarget(groups, group);
            if (!target) return !group.isOwn;
            const double attack = group.attack * onStage_;
            // The damage grows with the square of the attack: 200 against a defence of 100 costs
            // 400 hp.
            target->lost += attack / std::max(target->defence, 1.) * attack;
        }
    return false;
}

double Rehearsal::powerShare(const ListOf<L_TEMP_PVP_DECK>& others) const {
    return double(MatchDecks::power(others)) / std::max(MatchDecks::power(own_), 1);
}

double Rehearsal::mightShare(const ListOf<L_TEMP_PVP_DECK>& others) const {
    // Others who need a factor of 2 to win have a might of 0.5. Those who don't win even at 10 get
    // 0.1.
    constexpr double outOfReach = 10;
    return 1 / turningPoint(outOfReach, [&](double factor) { return isBeatenBy(others, {factor, factor}); });
}

/// The player's power is shared out between their leaders' attack and the rest. Up to a half, the more attack the better.
Rehearsal::Form Rehearsal::evenForm(const ListOf<L_TEMP_PVP_DECK>& others) const {
    double attack = 0;
    for (auto& card : others) attack += card->IS_LEADER ? card->ATT : 0;
    const double power = MatchDecks::power(own_), rest = MatchDecks::power(others) - attack;
    if (power == 0 || attack == 0 || rest == 0) return {};
    // Both parts add up to the player's power at any share: with a power of 1000, an attack of 200
    // and a rest of 600, a share of 0.4 gives factors of 2 and 1.
    const auto formOf = [&](double share) { return Form{power * share / attack, power * (1 - share) / rest}; };
    return formOf(turningPoint(0.5, [&](double share) { return isBeatenBy(others, formOf(share)); }));
}
