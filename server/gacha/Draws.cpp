/*
 * Decides which draws a player may make, charges him, picks the cards and hands out the rewards
 * beside them. What he has done on a page is kept in P_GACHA; progressOfDraw brings a copy of it
 * up to the present day and round, the checks of steps and of free and paid draws read that copy,
 * and charge alone stores it. For one draw, isRunning comes first, then charge, then draw, since
 * charge moves a step-up draw past the step just bought.
 */
#include "server/gacha/Draws.h"

#include "data/records/Cards.h"
#include "engine/base/Format.h"
#include "server/Game.h"

/// What a player has done on a page of draws.
struct P_GACHA : Record<P_GACHA> {
    INT(PAGE_ID, 0);
    INT(ROUND, 0);  // of its period, in which STEP counts
    INT(STEP, 0);
    // The day that FREE_USED belongs to; it is kept up only for draws whose free ones come back
    // daily.
    INT(FREE_DAY, 0);
    INT(FREE_USED, 0);
    // The day of his last single draw for paid coins. Any other day than today means that he can
    // have one again.
    INT(PAID_DAY, 0);
};

namespace {
enum DrawKind { forYell = 0, forCoins = 1, forEventPoints = 2, forRankTickets = 5 };  // of GACHA_TYPE
enum DrawLimit { singleOnly = 1, manyOnly = 2 };                                     // of LIMIT_TYPE

// Words that are no number are dropped and the rest move up. In WEIGHTS the place is the rarity,
// so one unreadable word would shift each weight after it.
std::vector<int> numbersOfDraw(const Text& text) {
    std::vector<int> numbers;
    for (const Text& word : split(text, " "))
        if (const auto number = readInt(word)) numbers.push_back(*number);
    return numbers;
}

/// A copy: who only looks stores nothing.
P_GACHA progressOfDraw(Player& player, const S_GACHA& gacha) {
    const auto stored = player.rows<P_GACHA>().find(&P_GACHA::PAGE_ID, gacha.PAGE_ID);
    P_GACHA progress = stored ? *stored : P_GACHA();
    progress.PAGE_ID = gacha.PAGE_ID;
    const int round = gacha.PERIOD.empty() ? 0 : player.tables().period(gacha.PERIOD).number, day = Calendar::day(player.game.now());
    // A new round starts again at step 0, and a new day gives back the free draws: with FREE_DAY
    // 100 and today 101, FREE_USED falls to 0. Without "day" the count of free draws stays for
    // good.
    if (std::exchange(progress.ROUND, round) != round) progress.STEP = 0;
    if (gacha.FREE_EVERY == "day" && std::exchange(progress.FREE_DAY, day) != day) progress.FREE_USED = 0;
    return progress;
}

// Stays at 0 even if the limit has been lowered below what he has used.
int freeDrawsLeft(Player& player, const S_GACHA& gacha) { return std::max(gacha.FREE_LIMIT_CNT - progressOfDraw(player, gacha).FREE_USED, 0); }

// Draws for yell or event points sell any number from 1 to 10, priced by the card; the others sell
// one card or eleven, as far as LIMIT_TYPE allows.
bool isCountOffered(const S_GACHA& gacha, int count) {
    if (gacha.GACHA_TYPE == forYell || gacha.GACHA_TYPE == forEventPoints) return count >= 1 && count <= 10;
    return count == 1 ? gacha.LIMIT_TYPE != manyOnly : count == Draws::elevenCards && gacha.LIMIT_TYPE != singleOnly;
}

Good priceOfDraw(Player& player, const S_GACHA& gacha, int count) {
    if (gacha.GACHA_TYPE == forYell) return {Good::yell, gacha.SINGLE_PAY_VALUE * count};
    if (gacha.GACHA_TYPE == forEventPoints) return {Good::eventPoint, gacha.SINGLE_PAY_VALUE * count, gacha.USE_EVENT_POINT_ID};
    // One ticket, whatever the count.
    if (gacha.GACHA_TYPE == forRankTickets) return Good::item(gacha.TICKET_ITEM_ID, 1);
    // A single draw takes a ticket before it touches his coins. For many cards N_TIMES_PAY_VALUE
    // is the price of the whole set, so it is not multiplied.
    if (count == 1 && Draws::takesTickets(gacha) && Goods::owned(player, Draws::ticket) > 0) return Good::item(Draws::ticket, 1);
    return {gacha.PURCHASE_TYPE == 1 ? Good::paidCoin : Good::coin, count == 1 ? gacha.SINGLE_PAY_VALUE : gacha.N_TIMES_PAY_VALUE};
}

// Takes each percentage in turn off a roll below 100: with odds of 60, 30 and 10 and a roll of 75,
// 15 is left after the first, and the second is picked. The last card catches a sum that rounding
// leaves just under 100. The odds must not be empty.
int pickOdd(Chance& chance, const std::vector<Draws::Odd>& odds) {
    constexpr int grains = 1'000'000'000;
    double left = chance.below(grains) * 100.0 / grains;
    for (const Draws::Odd& odd : odds)
        if ((left -= odd.percent) < 0) return odd.card->CARD_ID;
    return odds.back().card->CARD_ID;
}
}  // namespace

namespace Draws {
Ref<S_GACHA> find(Definitions& tables, int gachaId) { return tables.all<S_GACHA>().find(&S_GACHA::GACHA_ID, gachaId); }

std::vector<Odd> odds(Definitions& tables, const S_GACHA& gacha, int rateId) {
    const auto rate = tables.find(&S_GACHA_RATE::RATE_ID, rateId);
    // An unknown rate gives no weights and so an empty result, which draw refuses.
    const std::vector<int> weights = numbersOfDraw(rate ? rate->WEIGHTS : Text()), pickups = numbersOfDraw(gacha.PICKUP);
    std::vector<Odd> all;
    double total = 0;
    for (int rarity = int(weights.size()); rarity >= 1; --rarity) {
        const int weight = weights[rarity - 1];
        ListOf<M_CARD> chosen, others;
        for (auto& card : tables.all(&M_CARD::RARE, rarity))
            if (weight > 0 && card->CARD_CATEGORY == 0 && (!gacha.ATTRIBUTE_TYPE || card->ATTRIBUTE_TYPE == gacha.ATTRIBUTE_TYPE) &&
                (!gacha.CARD_TYPE || card->TYPE == gacha.CARD_TYPE))
                (std::ranges::count(pickups, card->CARD_ID) ? chosen : others).push_back(card);
        // With weight 10, two pickups and eight others, each pickup gets 2.5 and each other card
        // 0.625. If either group is empty, the other takes the whole weight.
        const double share = chosen.empty() || others.empty() ? weight : weight / 2.0;
        for (auto* cards : {&chosen, &others})
            for (auto& card : *cards) total += all.emplace_back(Odd{card, share / double(cards->size()), cards == &chosen}).percent;
    }
    // Rarities without a fitting card add nothing to the total, so the rest is stretched to 100:
    // weights of 60 and 30 beside an empty third become 66.7 and 33.3. Without any card the loop
    // doesn't run, so nothing is divided by 0.
    for (Odd& odd : all) odd.percent *= 100 / total;
    return all;
}

std::vector<int> draw(Definitions& tables, Chance& chance, const S_GACHA& gacha, int count, bool isFever) {
    const std::vector<Odd> usual = odds(tables, gacha, isFever && gacha.FEVER_RATE_ID ? gacha.FEVER_RATE_ID : gacha.GACHA_RATE_ID);
    // The sure rate counts for the last of exactly eleven cards and goes before a fever there.
    // Without one the last card is drawn like the others.
    const std::vector<Odd> last = count == elevenCards && gacha.SURE_RATE_ID ? odds(tables, gacha, gacha.SURE_RATE_ID) : usual;
    // An empty list has to stop here, since pickOdd falls back on its last entry.
    require(!usual.empty() && !last.empty(), Code::server);
    std::vector<int> cards;
    for (int i = 1; i <= count; ++i) cards.push_back(pickOdd(chance, i < count ? usual : last));
    return cards;
}

bool isRunning(Player& player, const S_GACHA& gacha) {
    if (!gacha.PERIOD.empty() && !player.tables().period(gacha.PERIOD).holds(player.game.now())) return false;
    // STEP counts from 0, and a step runs only while it equals STEP_NO.
    return !gacha.STEP_UP_FLAG || gacha.STEP_NO == progressOfDraw(player, gacha).STEP;
}

ListOf<S_GACHA> ofPage(Player& player, int pageId) {
    ListOf<S_GACHA> all = player.tables().all(&S_GACHA::PAGE_ID, pageId);
    std::erase_if(all, [&](auto& gacha) { return !isRunning(player, *gacha); });
    return all;
}

/// Not what he has had for good, nor what wants paid coins that he lacks.
bool isInMenu(Player& player, const S_GACHA& gacha) {
    // The one row whose GACHA_ID is the PAGE_ID stands for the page, even while another step is
    // the one that he can draw.
    if (gacha.GACHA_ID != gacha.PAGE_ID || ofPage(player, gacha.PAGE_ID).empty()) return false;
    if (gacha.FREE_LIMIT_CNT > 0 && gacha.FREE_EVERY.empty()) return freeDrawsLeft(player, gacha) > 0;
    return gacha.PURCHASE_TYPE != 1 || Goods::owned(player, Good::paidCoin) >= std::max(gacha.SINGLE_PAY_VALUE, gacha.N_TIMES_PAY_VALUE);
}

Ref<L_GACHA_LIST> describe(Player& player, const S_GACHA& gacha) {
    constexpr int opensWebView = 3;
    const auto row = joined<L_GACHA_LIST>(gacha);
    if (!gacha.PERIOD.empty()) {
        const Period period = player.tables().period(gacha.PERIOD);
        row->START_DATE = period.start.text(), row->END_DATE = period.end.text();
    }
    row->ASSET_PATH = "gacha_banner";
    row->ASSET_NAME = format("banner_{0}", gacha.GACHA_ID);
    // Pickups are appended to the same name behind commas, as in "banner_12,pickup_12_345".
    for (int card : numbersOfDraw(gacha.PICKUP)) row->ASSET_NAME += format(",pickup_{0}_{1}", gacha.GACHA_ID, card);
    row->BUTTON_ASSET_PATH = row->TEN_BUTTON_ASSET_PATH = "gacha_banner";
    row->BUTTON_ASSET_NAME = format("btn_{0}_1", gacha.GACHA_ID);
    row->TEN_BUTTON_ASSET_NAME = format("btn_{0}_10", gacha.GACHA_ID);
    if (row->SPECIAL_GACHA_ID.empty()) row->SPECIAL_GACHA_ID = "0";
    row->MOVE_TYPE = opensWebView;
    row->MOVE_VALUE = format("notice/?pn=gacha_info&id={0}", gacha.PAGE_ID);
    row->FREE_EXEC_CNT = freeDrawsLeft(player, gacha);
    if (gacha.FREE_LIMIT_CNT > 0 && row->FREE_EXEC_CNT == 0) row->BUTTON_ASSET_NAME += "_used", row->TEN_BUTTON_ASSET_NAME += "_used";
    // Told as 0 if he can't pay it. charge goes by the table's own value, not by this row.
    if (Goods::owned(player, Good::paidCoin) < gacha.PURCHASE_SINGLE_PAY_VALUE) row->PURCHASE_SINGLE_PAY_VALUE = 0;
    return row;
}

bool takesTickets(const S_GACHA& gacha) {
    return gacha.GACHA_TYPE == forCoins && gacha.SINGLE_PAY_VALUE > 0 && gacha.PURCHASE_TYPE == 0 && gacha.LIMIT_TYPE != manyOnly;
}

bool hasPaidDrawLeft(Player& player, const S_GACHA& gacha) {
    return gacha.PURCHASE_SINGLE_PAY_VALUE > 0 && progressOfDraw(player, gacha).PAID_DAY != Calendar::day(player.game.now());
}

std::optional<DrawCode::Refusal> charge(Player& player, const S_GACHA& gacha, int count, bool isPaidDraw) {
    if (!isCountOffered(gacha, count) || (isPaidDraw && count != 1)) return DrawCode::notOffered;
    // A copy that is stored only at the end, so a refusal on the way leaves his kept progress as
    // it was.
    P_GACHA progress = progressOfDraw(player, gacha);
    if (isPaidDraw) {
        if (!hasPaidDrawLeft(player, gacha)) return DrawCode::limitReached;
        if (!Goods::pay(player, {Good::paidCoin, gacha.PURCHASE_SINGLE_PAY_VALUE})) return DrawCode::tooPoor;
        progress.PAID_DAY = Calendar::day(player.game.now());
    } else if (gacha.FREE_LIMIT_CNT > 0) {
        // Uses up one free draw whatever the count, and takes no payment.
        if (progress.FREE_USED++ >= gacha.FREE_LIMIT_CNT) return DrawCode::limitReached;
    } else {
        // His page was built while he still had them, and has promised him a draw for a ticket, not for coins.
        const Good price = priceOfDraw(player, gacha, count);
        if (count == 1 && takesTickets(gacha) && price.type != ticket && Goods::dropExpired(player, ticket)) return DrawCode::ticketExpired;
        if (!Goods::pay(player, price)) return DrawCode::tooPoor;
    }
    // With a STEP_MAX_COUNT of 3 the steps go 0, 1, 2 and back to 0. The max keeps a count of 0
    // from becoming a division by zero.
    if (gacha.STEP_UP_FLAG) progress.STEP = (progress.STEP + 1) % std::max(gacha.STEP_MAX_COUNT, 1);
    // Replaces the whole row, so the round and the day that progressOfDraw has brought up to date
    // are stored along with the rest.
    player.row(&P_GACHA::PAGE_ID, gacha.PAGE_ID) = progress;
    return {};
}

bool comesAsPresent(const Good& good) { return good.type == Good::costume || good.type == Good::material; }

void reward(Player& player, const Goods::List& goods) {
    for (const Good& good : goods)
        if (comesAsPresent(good)) Goods::givePresent(player, good, "ガチャのごほうびです");
        else Goods::give(player, good);
}
}  // namespace Draws
