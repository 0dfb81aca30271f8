/*
 * Counts a player's raid fights and resting cards by calendar day. No timer is needed: today()
 * clears stale counters at its first call on a new day, usedCards() passes over rows of other
 * days, and useCards() drops them.
 */
#include "server/raid/Raids.h"

#include "server/Game.h"
#include "server/rules/Deeds.h"

P_RAID_DAY& Raids::today(Player& player) {
    P_RAID_DAY& done = player.one<P_RAID_DAY>();
    const int day = Calendar::day(player.game.now());
    if (std::exchange(done.DAY, day) != day) done.FIGHTS = done.HAS_LOOKED = 0;
    return done;
}

int Raids::challengesOfToday(Player& player) {
    // After one quest and two events, 3 + 1 + 2 = 6 is cut to 5.
    return std::min(givenChallenges + Deeds::today(player, "quest.clear") + Deeds::today(player, "event.clear"), mostChallenges);
}

std::vector<int> Raids::usedCards(Player& player) {
    std::vector<int> ids;
    for (auto& card : player.rows<P_RAID_CARD>())
        if (card->DAY == Calendar::day(player.game.now())) ids.push_back(card->ID_CARD_ID);
    return ids;
}

void Raids::useCards(Player& player, const std::vector<int>& ids) {
    const int day = Calendar::day(player.game.now());
    std::erase_if(player.rows<P_RAID_CARD>(), [day](auto& card) { return card->DAY != day; });
    for (int id : ids)
        if (id > 0) player.row(&P_RAID_CARD::ID_CARD_ID, id).DAY = day;
}
