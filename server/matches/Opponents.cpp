#include "server/matches/Opponents.h"

#include <cmath>

#include "engine/base/Format.h"
#include "server/Game.h"
#include "server/decks/MatchDecks.h"
#include "server/friends/Friends.h"
#include "server/rules/Goods.h"
#include "server/rules/Neighbours.h"

/// Between which percents of the player's might an opponent of a strength stands.
struct S_MATCH_STRENGTH : Record<S_MATCH_STRENGTH> {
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
constexpr int neighboursForEach = 4, accountsOnOffer = 2, contendersKept = 8;

ListOf<W_CONTENDER>& contendersOf(Game& game) { return game.shared("contenders").rows<W_CONTENDER>(); }

/// What cards are worth in a match, where attack counts twice over. Only the leaders attack; that the others weigh
/// in a little is why a good choice of leaders pays.
int mightOf(const ListOf<L_TEMP_PVP_DECK>& cards) {
    constexpr int leaderWeight = 6;
    double attack = 0, weights = 0, defence = 0, hp = 0;
    for (auto& card : cards) {
        const int weight = card->IS_LEADER ? leaderWeight : 1;
        attack += card->ATT * weight, weights += weight, defence += card->DEF, hp += card->HP;
    }
    return cards.empty() ? 0 : int(std::sqrt(attack / weights * std::sqrt(defence * hp)));
}

/// Of his best deck: a weak one that is shown for the moment brings no easier opponents.
int bestMightOf(Player& player) {
    int best = 0;
    for (int id = 1; id <= MatchDecks::count; ++id) best = std::max(best, mightOf(MatchDecks::cards(player, id)));
    return std::max(best > 0 ? best : mightOf(MatchDecks::defenders(player)), 1);
}

int percentOfMight(Game& game, int otherId, int might) {
    const auto other = Neighbours::read(game, otherId);
    return other ? int(int64_t(mightOf(MatchDecks::defenders(*other))) * 100 / might) : 0;
}

Text drawPrize(Definitions& tables, int strength, int streak, Chance chance) {
    ListOf<S_MATCH_PRIZE> prizes = tables.all(&S_MATCH_PRIZE::STRENGTH, strength);
    int reached = 0;
    for (auto& prize : prizes)
        if (prize->STREAK <= streak) reached = std::max(reached, prize->STREAK);
    std::erase_if(prizes, [reached](auto& prize) { return prize->STREAK != reached; });
    const auto prize = chance.pick(prizes, &S_MATCH_PRIZE::WEIGHT);
    return prize ? prize->GOODS : Text("");
}

/// No table has neighbours for every deck that a player can make: one who is too weak or too strong is in the form that fits.
void offerNeighbours(ListOf<P_OPPONENT>& offers, Player& player, int might, Chance chance) {
    const ListOf<S_MATCH_STRENGTH> strengths = player.tables().all<S_MATCH_STRENGTH>();
    ListOf<S_NEIGHBOUR> near = Neighbours::byNearness(player);
    near.resize(std::min(near.size(), strengths.size() * neighboursForEach));
    std::ranges::stable_sort(near, {}, [](auto& neighbour) { return neighbour->LV; });
    const int choices = int(near.size() / std::max<size_t>(strengths.size(), 1));
    for (int i = 0; i < std::ssize(strengths) && choices > 0; ++i) {
        const S_MATCH_STRENGTH& band = *strengths[i];
        P_OPPONENT& offer = *offers.emplace_back(make<P_OPPONENT>());
        offer.USER_ID = near[i * choices + chance.below(choices)]->USER_ID;
        offer.STRENGTH = band.STRENGTH;
        const int percent = std::max(percentOfMight(player.game, offer.USER_ID, might), 1), wanted = chance.between(band.LEAST, band.MOST);
        if (percent < band.LEAST || percent > band.MOST) offer.FORM = std::max(wanted * 100 / percent, 1);
    }
}

/// They come as they are, and are called what they are nearest to.
void offerAccounts(ListOf<P_OPPONENT>& offers, Player& player, int might) {
    const ListOf<W_CONTENDER> contenders = contendersOf(player.game);
    int offered = 0;
    for (auto row = contenders.rbegin(); row != contenders.rend() && offered < accountsOnOffer; ++row) {
        const int percent = (*row)->USER_ID == player.id() ? 0 : percentOfMight(player.game, (*row)->USER_ID, might);
        if (percent == 0) continue;
        P_OPPONENT& offer = *offers.emplace_back(make<P_OPPONENT>());
        offer.USER_ID = (*row)->USER_ID;
        for (auto& band : player.tables().all<S_MATCH_STRENGTH>())
            if (offer.STRENGTH == 0 || percent >= band->LEAST) offer.STRENGTH = band->STRENGTH;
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
    const int might = bestMightOf(player);
    ListOf<P_OPPONENT> offers;
    offerNeighbours(offers, player, might, luck(0));
    offerAccounts(offers, player, might);
    for (auto& offer : offers) offer->PRIZE = drawPrize(player.tables(), offer->STRENGTH, streak, luck(offer->USER_ID));
    return offers;
}

void Opponents::enter(Player& player) {
    ListOf<W_CONTENDER>& contenders = contendersOf(player.game);
    std::erase_if(contenders, [&](auto& row) { return row->USER_ID == player.id(); });
    if (contenders.size() >= contendersKept) contenders.erase(contenders.begin());
    contenders.emplace_back(make<W_CONTENDER>())->USER_ID = player.id();
}

ListOf<L_TEMP_PVP_DECK> Opponents::cardsOf(Player& other, const P_OPPONENT& offer) {
    ListOf<L_TEMP_PVP_DECK> cards = MatchDecks::defenders(other);
    for (auto& card : cards)
        for (int* value : {&card->HP, &card->ATT, &card->DEF}) *value = int(int64_t(*value) * offer.FORM / 100);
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
    row->WIN_CARD_ATTRIBUTE_TYPE = -1;
    for (const Good& good : Goods::parse(offer.PRIZE)) describePrize(*row, player.tables(), good);
    return row;
}
