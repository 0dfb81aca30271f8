/*
 * Finds a player's opponents, says how strong they are and puts a prize on each. Opponents::choose
 * measures the player's best deck with a Rehearsal, scales neighbours to the percents of the
 * strength table, adds accounts that have played lately as they are, and then draws prizes by
 * strength and streak. The scaling travels in the offer as two forms, which cardsOf applies to the
 * defenders and describe to its sums. Opponents::enter fills the shared list from which later
 * choices take their accounts.
 */
#include "server/matches/Opponents.h"

#include <cmath>
#include <numeric>

#include "data/records/Cards.h"
#include "engine/base/Format.h"
#include "pvp/decks/MatchSlots.h"
#include "server/Game.h"
#include "server/decks/MatchDecks.h"
#include "server/friends/Friends.h"
#include "server/matches/Rehearsal.h"
#include "server/rules/Goods.h"
#include "server/rules/Neighbours.h"

/// Between which percents of the player's might and power an opponent of a strength stands.
struct S_MATCH_STRENGTH : Record<S_MATCH_STRENGTH> {
    // The rows have to run from weak to strong without a 0: strengthAt takes the last one whose
    // LEAST is reached, and reads 0 as nothing found yet.
    INT(STRENGTH, 0);
    INT(LEAST, 100);
    INT(MOST, 100);
};

struct S_MATCH_PRIZE : Record<S_MATCH_PRIZE> {
    INT(STRENGTH, 0);
    INT(STREAK, 0);  // of the rows that the player's streak reaches, those with the highest count
    INT(WEIGHT, 1);
    TXT(GOODS, "");  // one good
};

/// One of the accounts that have played a match most lately.
struct W_CONTENDER : Record<W_CONTENDER> {
    INT(USER_ID, 0);
};

namespace {
// More contenders are kept than offered, because offerAccounts passes over the player himself and
// accounts without defenders. fullForm has to agree with the defaults of P_OPPONENT's forms, which
// leave accounts unscaled.
constexpr int neighboursForEach = 4, accountsOnOffer = 2, contendersKept = 8, fullForm = 1000;

ListOf<W_CONTENDER>& contendersOf(Game& game) { return game.shared("contenders").rows<W_CONTENDER>(); }

// Ranks the cards by attack, 0 being the strongest, and lets MatchSlots::layOut say which rank
// stands in which slot. A slot with -1 stays empty but is still counted.
ListOf<L_TEMP_PVP_DECK> asFormationLaysOut(ListOf<L_TEMP_PVP_DECK> cards) {
    std::ranges::stable_sort(cards, std::greater(), [](auto& card) { return card->ATT; });
    std::vector<int> ranks(cards.size());
    std::iota(ranks.begin(), ranks.end(), 0);
    for (int slot = 1; int rank : MatchSlots::layOut(ranks, -1)) {
        if (rank >= 0) (cards[rank] = joined<L_TEMP_PVP_DECK>(*cards[rank]))->DECK_ORDER = slot;  // in a copy of the row
        ++slot;
    }
    return cards;
}

/// Of his best deck: a weak one that is shown for the moment brings no easier opponents. Nor does an order that is cleverer than the
/// formation's bring harder ones.
Rehearsal rehearsalFor(Player& player) {
    const auto of = [&](const ListOf<L_TEMP_PVP_DECK>& cards) { return Rehearsal(cards, player.tables().setting("PVP_ATTACK_PERCENT", 100)); };
    ListOf<L_TEMP_PVP_DECK> best;
    // The first deck that can attack beats the empty `best`, as a side without groups loses at any
    // factor tried. An empty deck comes out at 0.1 and is passed over.
    for (int id = 1; id <= MatchDecks::count; ++id)
        if (auto cards = MatchDecks::cards(player, id); of(best).mightShare(cards) > 1) best = cards;
    if (best.empty()) best = MatchDecks::defenders(player);
    const Rehearsal formed = of(asFormationLaysOut(best));
    // Below 1 the player's own order is weaker than the formation's and is kept; otherwise the
    // formation's counts.
    return formed.mightShare(best) < 1 ? of(best) : formed;
}

ListOf<L_TEMP_PVP_DECK> defendersOf(Game& game, int otherId) {
    const auto other = Neighbours::read(game, otherId);
    return other ? MatchDecks::defenders(*other) : ListOf<L_TEMP_PVP_DECK>();
}

Text drawPrize(Definitions& tables, int strength, int streak, Chance chance) {
    ListOf<S_MATCH_PRIZE> prizes = tables.all(&S_MATCH_PRIZE::STRENGTH, strength);
    int reached = 0;
    for (auto& prize : prizes)
        if (prize->STREAK <= streak) reached = std::max(reached, prize->STREAK);
    // With rows for streaks of 0, 3 and 5, a streak of 4 leaves only those for 3. If none is
    // reached, `reached` stays 0 and no row is left to draw.
    std::erase_if(prizes, [reached](auto& prize) { return prize->STREAK != reached; });
    const auto prize = chance.pick(prizes, &S_MATCH_PRIZE::WEIGHT);
    return prize ? prize->GOODS : Text("");
}

/// No table has neighbours for every deck that a player can make: each comes in the form that fits his strength.
void offerNeighbours(ListOf<P_OPPONENT>& offers, Player& player, const Rehearsal& own, Chance chance) {
    const ListOf<S_MATCH_STRENGTH> strengths = player.tables().all<S_MATCH_STRENGTH>();
    ListOf<S_NEIGHBOUR> near = Neighbours::byNearness(player);
    // Nearness decides who is among them, level only how they are shared out: of 12 neighbours for
    // 3 strengths, the second strength picks from places 4 to 7.
    near.resize(std::min(near.size(), strengths.size() * neighboursForEach));
    std::ranges::stable_sort(near, {}, [](auto& neighbour) { return neighbour->LV; });
    // Rounded down to stay within the list: 10 neighbours for 3 strengths make 3 choices each, and
    // the highest level is left out. Fewer neighbours than strengths make no offers.
    const int choices = int(near.size() / std::max<size_t>(strengths.size(), 1));
    for (int i = 0; i < std::ssize(strengths) && choices > 0; ++i) {
        const S_MATCH_STRENGTH& band = *strengths[i];
        P_OPPONENT& offer = *offers.emplace_back(make<P_OPPONENT>());
        offer.USER_ID = near[i * choices + chance.below(choices)]->USER_ID;
        offer.STRENGTH = band.STRENGTH;
        const Rehearsal::Form even = own.evenForm(defendersOf(player.game, offer.USER_ID));
        // A draw of 90 percent makes 900, and an even form of 0.8 then gives 720.
        const double share = fullForm * chance.between(band.LEAST, band.MOST) / 100.;
        offer.ATTACK_FORM = int(std::lround(even.attack * share));
        offer.OTHER_FORM = int(std::lround(even.other * share));
    }
}

// LEAST alone decides, so a share in a gap between two rows falls to the lower one. With rows from
// 70, 95 and 120, a share of 1.1 gives the second and 0.5 still the first.
int strengthAt(Definitions& tables, double share) {
    int strength = 0;
    for (auto& band : tables.all<S_MATCH_STRENGTH>())
        if (strength == 0 || share * 100 >= band->LEAST) strength = band->STRENGTH;
    return strength;
}

/// They come as they are, and are called weak or strong only if both might and power say so.
void offerAccounts(ListOf<P_OPPONENT>& offers, Player& player, const Rehearsal& own) {
    const ListOf<W_CONTENDER> contenders = contendersOf(player.game);
    int offered = 0;
    // From the back, where Opponents::enter puts the latest. Those passed over don't use up a
    // place.
    for (auto row = contenders.rbegin(); row != contenders.rend() && offered < accountsOnOffer; ++row) {
        const ListOf<L_TEMP_PVP_DECK> cards = defendersOf(player.game, (*row)->USER_ID);
        if (cards.empty() || (*row)->USER_ID == player.id()) continue;
        P_OPPONENT& offer = *offers.emplace_back(make<P_OPPONENT>());
        offer.USER_ID = (*row)->USER_ID;
        offer.STRENGTH = strengthAt(player.tables(), own.mightShare(cards));
        if (offer.STRENGTH != strengthAt(player.tables(), own.powerShare(cards))) offer.STRENGTH = int(ZT_PvPDef::E_STRENGTH::EQUAL);
        ++offered;
    }
}

void describePrize(L_TEMP_PVP_OPPENENT& row, Definitions& tables, const Good& good) {
    const Ref<L_REWARD> prize = Goods::describe(tables, good);
    row.WIN_ITEM_ASSET_PATH = lower(Goods::pictureBundle(*prize));
    row.WIN_ITEM_ASSET_NAME = prize->ASSET_NAME;
    row.WIN_ITEM_NUM = format("×{0}", good.count);
    if (const auto card = good.type == Good::card ? tables.find(&M_CARD::CARD_ID, good.id) : nullptr) row.WIN_CARD_ATTRIBUTE_TYPE = card->ATTRIBUTE_TYPE;
}
}  // namespace

ListOf<P_OPPONENT> Opponents::choose(Player& player, int matches, int streak) {
    const auto luck = [&](int matter) { return Chance({player.game.seed(), player.id(), Calendar::day(player.game.now()), matches, matter}); };
    const Rehearsal own = rehearsalFor(player);
    ListOf<P_OPPONENT> offers;
    offerNeighbours(offers, player, own, luck(0));
    offerAccounts(offers, player, own);
    // Seeded by the opponent, so that his prize depends neither on his place in the list nor on
    // who else is offered.
    for (auto& offer : offers) offer->PRIZE = drawPrize(player.tables(), offer->STRENGTH, streak, luck(offer->USER_ID));
    return offers;
}

void Opponents::enter(Player& player) {
    ListOf<W_CONTENDER>& contenders = contendersOf(player.game);
    // His old row goes first, so that he is listed once, and a full list that holds him already
    // loses nobody else. The oldest stand at the front.
    std::erase_if(contenders, [&](auto& row) { return row->USER_ID == player.id(); });
    if (contenders.size() >= contendersKept) contenders.erase(contenders.begin());
    contenders.emplace_back(make<W_CONTENDER>())->USER_ID = player.id();
}

ListOf<L_TEMP_PVP_DECK> Opponents::cardsOf(Player& other, const P_OPPONENT& offer) {
    ListOf<L_TEMP_PVP_DECK> cards = MatchDecks::defenders(other);
    // In 64 bits, since 3,000,000 times 1000 is beyond an int. Fractions are cut off: 55 at a form
    // of 900 becomes 49.
    const auto scale = [](int& value, int form) { value = int(int64_t(value) * form / fullForm); };
    for (auto& card : cards) {
        scale(card->ATT, card->IS_LEADER ? offer.ATTACK_FORM : offer.OTHER_FORM);
        scale(card->DEF, offer.OTHER_FORM);
        scale(card->HP, offer.OTHER_FORM);
    }
    return cards;
}

Ref<L_TEMP_PVP_OPPENENT> Opponents::describe(Player& player, const P_OPPONENT& offer) {
    const Ref<L_FRIEND> known = Friends::describe(player, offer.USER_ID);
    if (!known) return {};
    const Ref<L_TEMP_PVP_OPPENENT> row = joined<L_TEMP_PVP_OPPENENT>(*known, offer);
    row->HP = row->ATT = row->DEF = 0;
    for (auto& card : cardsOf(*Neighbours::read(player.game, offer.USER_ID), offer)) {
        row->HP += card->HP, row->ATT += card->ATT, row->DEF += card->DEF;
        if (card->DECK_ORDER == 1) row->LEADER_CARD_ID = card->CARD_ID, row->CARD_ATTRIBUTE_TYPE = card->CARD_ATTRIBUTE_TYPE;
    }
    // Stays for a prize that is no card; otherwise describePrize overwrites it.
    row->WIN_CARD_ATTRIBUTE_TYPE = -1;
    for (const Good& good : Goods::parse(offer.PRIZE)) describePrize(*row, player.tables(), good);
    return row;
}
