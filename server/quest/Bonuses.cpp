/*
 * Works out what a quest yields and how hard its cards hit beyond their plain figures. Campaigns
 * count only for quests of islands, favoured cards only in events. Both lookups fall back to a
 * neutral row, so callers need not ask whether anything applies. The deck and a supporter share
 * attackPercent, which keeps their figures in step.
 */
#include "server/quest/Bonuses.h"

#include "server/Game.h"
#include "server/quest/Progress.h"
#include "server/rules/Cards.h"

namespace {
struct S_DOUBLE : Record<S_DOUBLE, L_DOUBLE> {};

ListOf<L_DOUBLE> campaignsOf(Player& player) {
    ListOf<L_DOUBLE> rows;
    for (auto& row : player.tables().all<S_DOUBLE>())
        if (Calendar::within(player.game.now(), row->START_DATE, row->END_DATE) && Progress::isOpen(player, {row->AREA_ID, 1, 1, 1}))
            rows.push_back(joined<L_DOUBLE>(*row));
    return rows;
}

const View campaignView(campaignsOf);
}  // namespace

namespace Bonuses {
L_DOUBLE campaign(Player& player, const QuestId& id) {
    const Ref<L_DOUBLE> running = id.isEvent ? nullptr : campaignsOf(player).find(&L_DOUBLE::AREA_ID, id.area);
    L_DOUBLE factors = running ? *running : L_DOUBLE();
    // A factor below 1, as in an unset column, would shrink the yield.
    for (int32_t* factor : {&factors.EXP_DOUBLE, &factors.GP_DOUBLE, &factors.DROP_DOUBLE}) *factor = std::max(*factor, 1);
    return factors;
}

S_EVENT_CARD ofCard(Definitions& tables, const QuestId& id, int cardId) {
    const Ref<S_EVENT_CARD> row = id.isEvent ? tables.all(&S_EVENT_CARD::EVENT_ID, id.area).find(&S_EVENT_CARD::CARD_ID, cardId) : nullptr;
    return row ? *row : S_EVENT_CARD();
}

// The leader gets both figures: with 20 for leading and 30 of its own it gains 50 percent, a plain
// card behind it 20.
int attackPercent(Definitions& tables, const QuestId& id, int leaderCardId, int cardId) {
    return ofCard(tables, id, leaderCardId).LEADER_ATTACK + ofCard(tables, id, cardId).ATTACK;
}

void strengthen(Definitions& tables, const QuestId& id, const ListOf<L_TEMP_DECK>& deck) {
    const Ref<L_TEMP_DECK> leader = deck.find(&L_TEMP_DECK::IS_LEADER, 1);
    // Raises the rows in place, so a second call would add the bonus again. Fractions are dropped:
    // 150 at 15 percent gains 22.
    for (auto& card : deck) card->ATT += card->ATT * attackPercent(tables, id, leader ? leader->CARD_ID : 0, card->CARD_ID) / 100;
}

int pointPercent(Definitions& tables, const QuestId& id, const ListOf<L_TEMP_DECK>& deck) {
    int percent = 0;
    for (auto& card : deck) percent += ofCard(tables, id, card->CARD_ID).POINTS;
    return percent;
}

Ref<L_FRIEND> asSupporter(Player& player, const QuestId& id, const L_FRIEND& other, int deckId, int leaderId) {
    const Ref<L_FRIEND> row = joined<L_FRIEND>(other);
    // leaderId names a card the player owns; the bonus goes by its CARD_ID.
    const Ref<P_CARD> leader = Cards::find(player, leaderId);
    const S_EVENT_CARD bonus = ofCard(player.tables(), id, row->LEADER_CARD_ID);
    const int more = row->ATT * attackPercent(player.tables(), id, leader ? leader->CARD_ID : 0, row->LEADER_CARD_ID) / 100;
    row->ATT += more;
    row->ATT_BONUS += more;
    row->SPECIAL_TYPE = bonus.ATTACK > 0;
    row->EVENT_SPECIAL_TYPE = bonus.POINTS > 0;
    row->DECK_ID = deckId;
    return row;
}
}  // namespace Bonuses
