/*
 * Builds a player in memory from one table row, with the same steps that prepare other players,
 * and works out who is near in rank and when he last played. Nothing of this is stored here:
 * visits follow from seed and time, and only the pick draws from the player's own chance.
 */
#include "server/rules/Neighbours.h"

#include <algorithm>

#include "data/records/Avatar.h"
#include "engine/base/Format.h"
#include "server/Game.h"
#include "server/rules/Cards.h"
#include "server/rules/Decks.h"
#include "server/rules/Prepared.h"

namespace {
// A growth of 50 with a highest level of 60 gives level 30, and a growth of 0 still gives level 1.
// If no card could be added, its place in the deck is marked empty.
int addGrown(Player& player, const M_CARD& definition, int growth) {
    const Ref<P_CARD> card = Cards::add(player, definition.CARD_ID);
    if (!card) return Decks::empty;
    card->LV = std::max(Cards::highestLevel(definition, 0) * growth / 100, 1);
    card->SKILL_LV = std::max(definition.SKILL_INIT_MAX_LV * growth / 100, 1);
    return card->ID;
}

/// His leader, and behind it others of its rarity that have grown as far. Only the leader supports; the rest make up his power.
void giveDeck(Player& player, const S_NEIGHBOUR& neighbour) {
    const Ref<M_CARD> leader = player.tables().find(&M_CARD::CARD_ID, neighbour.LEADER_CARD_ID);
    if (!leader) return;
    std::vector<int> deck{addGrown(player, *leader, neighbour.GROWTH)};
    for (auto& card : player.tables().all(&M_CARD::RARE, leader->RARE))
        if (std::ssize(deck) < Decks::slots && card->CARD_CATEGORY == leader->CARD_CATEGORY && card->CARD_ID != leader->CARD_ID)
            deck.push_back(addGrown(player, *card, neighbour.GROWTH));
    Decks::set<U_DECK>(player, player.status.MAIN_DECK_ID, deck);
}

void dressNeighbour(Player& player, const S_NEIGHBOUR& neighbour) {
    Prepared::step(player, "leader", toText(neighbour.CHARACTER_ID));
    for (auto& item : player.tables().all(&M_AVATAR_ITEM::SERIES_ID, neighbour.SERIES_ID))
        if (item->TARGET_SET_ID == neighbour.CHARACTER_ID)
            Prepared::step(player, "dress", format("{0} {1}", neighbour.CHARACTER_ID, item->AVATAR_ITEM_ID));
}
}  // namespace

std::unique_ptr<Player> Neighbours::read(Game& game, int userId) {
    const Ref<S_NEIGHBOUR> neighbour = game.tables().find(&S_NEIGHBOUR::USER_ID, userId);
    if (!neighbour) return game.player(userId) ? game.readPlayer(userId) : nullptr;
    auto player = std::make_unique<Player>(game, userId);
    // Must come first: it resets the status, and rank, name and comment set before it would be
    // lost.
    Prepared::make(*player);
    Prepared::step(*player, "rank", toText(neighbour->LV));
    player->status.USER_NAME = neighbour->USER_NAME;
    player->status.COMMENT = neighbour->COMMENT;
    giveDeck(*player, *neighbour);
    dressNeighbour(*player, *neighbour);
    return player;
}

ListOf<S_NEIGHBOUR> Neighbours::byNearness(Player& player) {
    constexpr int ranksAhead = 2;
    ListOf<S_NEIGHBOUR> all = player.tables().all<S_NEIGHBOUR>();
    // For a player of rank 10 the middle is 12, so ranks 11 and 13 are equally near and stay in
    // table order.
    std::ranges::stable_sort(all, {}, [level = player.status.LV + ranksAhead](auto& neighbour) { return std::abs(neighbour->LV - level); });
    return all;
}

DateTime Neighbours::lastVisit(Game& game, const S_NEIGHBOUR& neighbour) {
    const int every = std::max(neighbour.VISIT_MINUTES, 1) * 60;
    // Time is cut into rounds with one visit at a drawn moment in each. With 60 minutes and now at
    // second 7,300, round 2 began at 7,200; if its visit falls on 7,700, that of round 1 counts.
    // The draw depends on seed, neighbour and round alone, so asking again gives the same time.
    const auto visit = [&](int64_t round) { return round * every + Chance({game.seed(), neighbour.USER_ID, round}).below(every); };
    const int64_t now = game.now().toUnix(), round = now / every;
    return DateTime::fromUnix(visit(round) <= now ? visit(round) : visit(round - 1));
}

int Neighbours::pickFor(Player& player, int except) {
    constexpr int choices = 6;
    ListOf<S_NEIGHBOUR> all = byNearness(player);
    // Done before the choice is limited to the nearest six, so that the excluded one doesn't use
    // up a place. The result is 0 if nobody is left.
    std::erase_if(all, [except](auto& neighbour) { return neighbour->USER_ID == except; });
    return all.empty() ? 0 : all[player.chance().below(std::min(int(all.size()), choices))]->USER_ID;
}
