/*
 * Checks, totals and picks decks, each passed around as a list of owned card ids in slot order
 * with -1 for an empty slot. `total` is the common base: the cost limits, the power of the main
 * deck and the tables for clients all rest on it. Nothing here stores a deck; `withAskedSlot` and
 * `strongest` only return the ids.
 */
#include "server/rules/Decks.h"

#include <set>

#include "core/ZT_Def.h"
#include "server/Game.h"
#include "server/rules/Cards.h"
#include "server/rules/CharacterRanks.h"

namespace {
template <class Slot, class Status>
ListOf<Status> deckTotalsOf(Player& player) {
    ListOf<Status> rows;
    for (int id : Decks::filled<Slot>(player))
        rows.emplace_back(joined<Status>(Decks::total(player, Decks::cardIds<Slot>(player, id))))->DECK_ID = id;
    return rows;
}

const View deckTotalView(deckTotalsOf<U_DECK, U_DECK_STATUS>);
const View raidDeckTotalView(deckTotalsOf<U_GUILD_RAID_DECK, U_GUILD_RAID_DECK_STATUS>);
}  // namespace

namespace Decks {
int askedId(const Request& request, std::string_view name, int decks) {
    const int deckId = request.whole(name);
    require(deckId >= 1 && deckId <= decks);
    return deckId;
}

std::vector<int> withAskedSlot(Request& request, const std::vector<int>& former, bool needsLeader) {
    Player& player = request.player;
    const int order = request.whole("BEFORE_DECK_ORDER"), chosen = request.whole("AFTER_U_CARD_ID");
    require(order >= 1 && order <= slots);
    require(chosen == empty || Cards::find(player, chosen));
    // The client has to name what the slot really holds, so a request made from an outdated deck
    // is refused.
    require(former[order - 1] == request.whole("BEFORE_U_CARD_ID"), Code::logic);

    std::vector<int> ids = former;
    if (chosen != empty) std::ranges::replace(ids, chosen, former[order - 1]);
    ids[order - 1] = chosen;
    // Checked after the exchange, since moving the leader to an empty slot leaves the first one
    // empty too.
    require(ids.front() != empty || !needsLeader, Code::logic);
    // A deck that has come to cost too much may still be made cheaper.
    require(total(player, ids).COST_TOTAL <= std::max(player.status.CARD_COST_MAX, total(player, former).COST_TOTAL), Code::logic);
    return ids;
}

bool holdsAnywhere(Player& player, int id) {
    return player.rows<U_DECK>().find(&U_DECK::ID_CARD_ID, id) || player.rows<U_PVP_DECK>().find(&U_DECK::ID_CARD_ID, id) ||
           player.rows<U_GUILD_RAID_DECK>().find(&U_DECK::ID_CARD_ID, id);
}

U_DECK_STATUS total(Player& player, const std::vector<int>& ids) {
    U_DECK_STATUS sum;
    sum.USER_ID = player.id();
    sum.ATT_TOTAL = sum.DEF_TOTAL = sum.HP_TOTAL = sum.COST_TOTAL = sum.ATT_BONUS = sum.DEF_BONUS = sum.HP_BONUS = 0;
    const CharacterRanks::Values percent = CharacterRanks::bonus(player);
    const auto add = [](int value, int percent, int& total, int& bonus) {
        // Rounded down card by card: two cards of 150 at 5 percent bring 7 each, 14 together, and
        // not 15.
        const int share = value * percent / 100;
        total += value + share;
        bonus += share;
    };
    for (int id : ids) {
        // Passes over empty slots as well, as no card has their id.
        const auto owned = Cards::find(player, id);
        const auto card = owned ? Cards::describe(player.tables(), *owned) : nullptr;
        if (!card) continue;
        add(card->ATT, percent.ATK, sum.ATT_TOTAL, sum.ATT_BONUS);
        add(card->DEF, percent.DEF, sum.DEF_TOTAL, sum.DEF_BONUS);
        add(card->HP, percent.HP, sum.HP_TOTAL, sum.HP_BONUS);
        sum.COST_TOTAL += card->COST;
    }
    return sum;
}

int power(Player& player) {
    const U_DECK_STATUS deck = total(player, cardIds<U_DECK>(player, player.status.MAIN_DECK_ID));
    return deck.ATT_TOTAL + deck.DEF_TOTAL + deck.HP_TOTAL;
}

Verdict judge(Player& player, const std::vector<int>& ids, bool needsLeader) {
    if (ids.empty() || ids.size() > slots || (needsLeader && ids.front() == empty)) return Verdict::invalid;
    // Only empty slots may repeat. Ownership is settled before cost, so a deck with both faults is
    // invalid and not too dear.
    for (int id : ids)
        if (id != empty && (!Cards::find(player, id) || std::ranges::count(ids, id) > 1)) return Verdict::invalid;
    return total(player, ids).COST_TOTAL > player.status.CARD_COST_MAX ? Verdict::tooDear : Verdict::fine;
}

std::vector<int> strongest(Player& player, const std::set<int>& except) {
    ListOf<L_CARD> cards = player.table<L_CARD>();
    std::erase_if(cards, [&](auto& card) { return card->CARD_CATEGORY != int(ZT_Def::CardCategory::Normal) || except.contains(card->ID); });
    std::ranges::stable_sort(cards, std::greater(), [](auto& card) { return card->ATT + card->DEF + card->HP; });
    // Starts low enough that the product with the slots still open fits an int.
    int cheapest = INT32_MAX / slots;
    for (auto& card : cards) cheapest = std::min(cheapest, card->COST);

    std::vector<int> ids;
    std::set<int> kinds;
    int left = player.status.CARD_COST_MAX;
    for (auto& card : cards) {
        const int further = slots - int(ids.size()) - 1;  // slots that have to be paid for too
        if (further < 0) break;
        // Keeps back enough to fill the rest with the cheapest: with 30 left, nine slots open and
        // a cheapest cost of 2, a card may cost 14. The cheapest cards themselves are exempt, so a
        // small limit still gives a shorter deck.
        if (card->COST > left || (card->COST > cheapest && card->COST + further * cheapest > left)) continue;
        // After the cost test, because it marks the kind as used; a copy passed over as too dear
        // must not do that.
        if (!kinds.insert(card->CARD_ID).second) continue;
        ids.push_back(card->ID);
        left -= card->COST;
    }
    return ids;
}
}  // namespace Decks
