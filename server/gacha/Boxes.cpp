/*
 * Runs box gachas, from showing a box and drawing from it to moving on to the next, and serves a
 * web page with the contents. A handler first finds the offer and checks its dates, then builds an
 * OpenBox over the player's stored rows, which starts him again at box 1 if the round has changed.
 * What is left is not stored but worked out as the copies in the table less those drawn. A draw is
 * paid for before any prize is taken, and a box that has been emptied gives way to the next one if
 * there is any. The web page reads the tables alone and knows nothing of a player's progress.
 */
#include "server/gacha/Boxes.h"

#include "data/records/Avatar.h"
#include "data/records/Cards.h"
#include "data/records/Replies.h"
#include "engine/base/Format.h"
#include "gacha/DrawCode.h"
#include "server/Game.h"
#include "server/Request.h"
#include "server/rules/Deeds.h"
#include "server/rules/Goods.h"
#include "server/web/WebPages.h"

/// A row of boxes, which begins anew with each round of its dates.
struct S_BOX_GACHA : Record<S_BOX_GACHA, L_BOX_GACHA_LIST> {
    INT(IS_ENDLESS, 0);  // its last box comes again and again
};

// GOODS is also the key by which drawn copies are counted, so one box must not list the same goods
// in two rows: they would share a count.
struct S_BOX_PRIZE : Record<S_BOX_PRIZE> {
    INT(BOX_GACHA_ID, 0);
    INT(BOX, 0);  // the number of the box; 0: it lies in each
    // Has to name exactly one good; prizesOfBox drops rows with none or several.
    TXT(GOODS, "");
    INT(COPIES, 1);
    INT(RANK, 1);          // of its chest; the highest opens with a flourish
    INT(RESET_TARGET, 0);  // once all of these are drawn, the rest may be left behind
};

/// The box that a player is at.
struct P_BOX : Record<P_BOX> {
    INT(BOX_GACHA_ID, 0);
    TXT(ROUND, "");  // its start
    INT(NUMBER, 1);
};

/// What he has taken out of it.
struct P_BOX_DRAWN : Record<P_BOX_DRAWN> {
    INT(BOX_GACHA_ID, 0);
    TXT(GOODS, "");
    // Of the present box only, since OpenBox::begin erases these rows.
    INT(COUNT, 0);
};

namespace {
// The first limits the draws of one request; the second is the lowest rank whose places are
// reported in ID_LIST.
constexpr int longestBoxRun = 100, specialChest = 3;

// Starts from 1, so a gacha whose prizes all have BOX 0 still has one box.
int lastBoxOf(Definitions& tables, int id) {
    int last = 1;
    for (auto& prize : tables.all(&S_BOX_PRIZE::BOX_GACHA_ID, id)) last = std::max(last, prize->BOX);
    return last;
}

// A number past the last box gives the contents of the last: with 3 boxes, number 5 yields box 3.
// This is how an endless gacha repeats while its number goes on rising.
ListOf<S_BOX_PRIZE> prizesOfBox(Definitions& tables, int id, int number) {
    ListOf<S_BOX_PRIZE> prizes = tables.all(&S_BOX_PRIZE::BOX_GACHA_ID, id);
    std::erase_if(prizes, [box = std::min(number, lastBoxOf(tables, id))](auto& prize) {
        return (prize->BOX != 0 && prize->BOX != box) || Goods::parse(prize->GOODS).size() != 1;
    });
    return prizes;
}

// Needs a prize that has passed the filter of prizesOfBox, as front() relies on there being a
// good.
Good goodOfPrize(const S_BOX_PRIZE& prize) { return Goods::parse(prize.GOODS).front(); }

/// A player's present box of one box gacha.
class OpenBox {
public:
    OpenBox(Player& player, const S_BOX_GACHA& offer) : player_(player), offer_(offer), id_(offer.BOX_GACHA_ID) {
        state_ = player.rows<P_BOX>().find(&P_BOX::BOX_GACHA_ID, id_);
        if (!state_) (state_ = player.add<P_BOX>())->BOX_GACHA_ID = id_;
        // Stores the new start and compares the old one in a single step. If they differ, the
        // progress belongs to an earlier round, and begin clears it. The row must exist by now,
        // since begin writes to it.
        if (std::exchange(state_->ROUND, offer.START_DATE) != offer.START_DATE) begin(1);
        prizes_ = prizesOfBox(player.tables(), id_, number());
    }

    int number() const { return state_->NUMBER; }
    bool hasNext() const { return offer_.IS_ENDLESS || number() < lastBoxOf(player_.tables(), id_); }
    int left() const {
        int sum = 0;
        for (auto& prize : prizes_) sum += left(*prize);
        return sum;
    }
    // A target with even one copy left holds the player back. A box without targets may be left at
    // once, provided that there is a next one.
    bool mayBeLeft() const {
        return hasNext() && std::ranges::none_of(prizes_, [this](auto& prize) { return prize->RESET_TARGET && left(*prize) > 0; });
    }
    void goOn() { begin(number() + 1); }

    /// Each copy that is left has the same chance. There has to be one.
    const S_BOX_PRIZE& draw() {
        // Walks through the prizes, taking off the copies left of each until the number falls
        // below 0. With 2, 0 and 3 left, place is 0 to 4; a 3 becomes 1, 1, then -2, which picks
        // the third. A prize with none left can't be picked, as it takes off nothing.
        int place = player_.chance().below(left());
        const S_BOX_PRIZE& prize = **std::ranges::find_if(prizes_, [&](auto& prize) { return (place -= left(*prize)) < 0; });
        Ref<P_BOX_DRAWN> taken = drawn(prize);
        if (!taken) taken = player_.add<P_BOX_DRAWN>();
        taken->BOX_GACHA_ID = id_;
        taken->GOODS = prize.GOODS;
        ++taken->COUNT;
        return prize;
    }

    ListOf<L_BOX_GACHA> rows() const {
        ListOf<L_BOX_GACHA> rows;
        for (auto& prize : prizes_) {
            const Good good = goodOfPrize(*prize);
            L_BOX_GACHA& row = *rows.emplace_back(joined<L_BOX_GACHA>(*Goods::describe(player_.tables(), good), *prize));
            // Counts from 1, as the row is already in the list.
            row.ID = int(rows.size());
            row.ITEM_TYPE = good.type;
            row.ITEM_NUM = good.count;
            row.MAX_COUNT = prize->COPIES;
            row.GET_COUNT = prize->COPIES - left(*prize);
            // The number that the client sends back for a reset, where it is compared with the
            // present box.
            row.BOX_COUNT = number();
        }
        return rows;
    }

private:
    Ref<P_BOX_DRAWN> drawn(const S_BOX_PRIZE& prize) const {
        for (auto& row : player_.rows<P_BOX_DRAWN>())
            if (row->BOX_GACHA_ID == id_ && row->GOODS == prize.GOODS) return row;
        return {};
    }
    // Held at 0 in case the table now has fewer copies than were drawn: 3 copies with 5 drawn
    // would give -2 and spoil the sum that draw relies on.
    int left(const S_BOX_PRIZE& prize) const {
        const Ref<P_BOX_DRAWN> taken = drawn(prize);
        return std::max(prize.COPIES - (taken ? taken->COUNT : 0), 0);
    }
    // Erases the drawn rows of this gacha alone; progress in others stays.
    void begin(int number) {
        state_->NUMBER = number;
        std::erase_if(player_.rows<P_BOX_DRAWN>(), [this](auto& row) { return row->BOX_GACHA_ID == id_; });
        prizes_ = prizesOfBox(player_.tables(), id_, number);
    }

    Player& player_;
    // Held by reference, so the caller has to keep its Ref to the offer for as long as the box is
    // in use.
    const S_BOX_GACHA& offer_;
    const int id_;
    Ref<P_BOX> state_;
    ListOf<S_BOX_PRIZE> prizes_;
};

// Ignores the dates, so the web page can also show a gacha that isn't running; requests go through
// runningBox.
Ref<S_BOX_GACHA> findBoxOffer(Definitions& tables, int id) {
    for (auto& offer : tables.all<S_BOX_GACHA>())
        if (offer->BOX_GACHA_ID == id) return offer;
    return {};
}

/// None, and the request is declined, unless it is running.
Ref<S_BOX_GACHA> runningBox(Request& request, int id) {
    const Ref<S_BOX_GACHA> offer = findBoxOffer(request.player.tables(), id);
    if (offer && Calendar::within(request.game.now(), offer->START_DATE, offer->END_DATE)) return offer;
    request.decline("ERR_CODE", offer ? DrawCode::over : DrawCode::unknown);
    return {};
}

/// Likewise, and only while the box that the player was shown is still there: with a new round another has taken its place.
Ref<S_BOX_GACHA> shownBox(Request& request) {
    const Ref<S_BOX_GACHA> offer = runningBox(request, request.whole("BOX_GACHA_ID"));
    // Has to be looked up before an OpenBox is built, because its constructor overwrites ROUND and
    // the change of round could no longer be seen. A player without a row has no old box, and
    // passes.
    const Ref<P_BOX> shown = offer ? request.player.rows<P_BOX>().find(&P_BOX::BOX_GACHA_ID, offer->BOX_GACHA_ID) : nullptr;
    if (!shown || shown->ROUND == offer->START_DATE) return offer;
    request.decline("ERR_CODE", DrawCode::over);
    return {};
}

// Called after any payment, so that the count is what remains.
void sendBoxTickets(Request& request, const S_BOX_GACHA& offer) {
    request.reply.set("ERR_CODE", 0).set("L_CONFIRM_BOX_GACHA_TICKET", Goods::owned(request.player, offer.TICKET_ITEM_ID));
}

void getBoxGachaList(Request& request) {
    // A link to "the box gacha" leaves the id as it was: none, or that of a gacha of another kind.
    const ListOf<S_BOX_GACHA> all = request.player.tables().all<S_BOX_GACHA>();
    int id = request.whole("BOX_GACHA_ID");
    // With an empty table the id is kept, and runningBox declines it as unknown.
    if (!all.empty() && !findBoxOffer(request.player.tables(), id)) id = all.front()->BOX_GACHA_ID;
    const Ref<S_BOX_GACHA> offer = runningBox(request, id);
    if (!offer) return;
    const OpenBox box(request.player, *offer);
    ListOf<L_BOX_GACHA_LIST> shown;
    shown.push_back(joined<L_BOX_GACHA_LIST>(*offer));
    request.reply.set(shown).set(box.rows()).set("NEXT_BOX_FLAG", int(box.hasNext())).set("RESET_BOX_FLAG", int(box.mayBeLeft()));
    sendBoxTickets(request, *offer);
}

/// Cards and costumes are named by the player's new row.
Ref<ITEM_ID_LIST> handOverPrize(Player& player, const S_BOX_PRIZE& prize) {
    const Good good = goodOfPrize(prize);
    const Goods::Given given = Goods::give(player, good);
    const auto row = joined<ITEM_ID_LIST>(*Goods::describe(player.tables(), good));
    row->ITEM_TYPE = good.type;
    row->ITEM_NUM = good.count;
    row->ITEM_RANK = prize.RANK;
    row->CHEST_ASSET_PATH = "boxgacha_menu";
    row->CHEST_ASSET_NAME = "chest_" + toText(prize.RANK);
    // Goods that are neither a card nor a costume keep the id from their description.
    if (!given.cards.empty()) row->ITEM_ID = given.cards.front();
    if (!given.costumes.empty()) row->ITEM_ID = given.costumes.front();
    return row;
}

void execBoxGacha(Request& request) {
    Player& player = request.player;
    const Ref<S_BOX_GACHA> offer = shownBox(request);
    if (!offer) return;
    OpenBox box(player, *offer);
    // A run is cut to what is left, and only that is paid: 10 asked with 4 left means 4 draws and
    // 4 payments. The upper limit is checked against the number asked for, so 150 is refused even
    // then. An empty box, zero and negative numbers all end as less than 1.
    const int asked = request.whole("GIVEN_LIMIT"), times = std::min(asked, box.left());
    if (times < 1 || asked > longestBoxRun) return request.decline("ERR_CODE", DrawCode::misuse);
    if (!Goods::pay(player, Good::item(offer->TICKET_ITEM_ID, times * offer->SINGLE_PAY_VALUE))) return request.decline("ERR_CODE", DrawCode::tooPoor);

    ListOf<ITEM_ID_LIST> won;
    std::vector<int> specialPlaces;
    for (int place = 0; place < times; ++place) {
        const S_BOX_PRIZE& prize = box.draw();
        const Good good = goodOfPrize(prize);
        // Checked anew for each prize, since those handed over earlier in the run have taken up
        // room.
        if (good.goesToBox() && !Goods::fits(player, good))
            return request.decline("ERR_CODE", good.type == Good::card ? DrawCode::cardBoxFull : DrawCode::limitReached);
        won.push_back(handOverPrize(player, prize));
        // Places count from 0: ranks 1, 3, 2, 3 give 1 and 3.
        if (prize.RANK >= specialChest) specialPlaces.push_back(place);
    }
    // Kept in a variable because left() speaks of the new box once goOn has run. The last box of a
    // gacha that isn't endless simply stays empty.
    const bool goesOn = box.left() == 0 && box.hasNext();
    if (goesOn) box.goOn();
    Deeds::count(player, "box.draw", times);
    request.sendGains();
    request.reply.set(won).setIds("ID_LIST", specialPlaces).set("NEXT_BOX_DIALOG_FLAG", int(goesOn));
    sendBoxTickets(request, *offer);
}

void resetBoxGacha(Request& request) {
    const Ref<S_BOX_GACHA> offer = shownBox(request);
    if (!offer) return;
    OpenBox box(request.player, *offer);
    // Makes a repeated request harmless: if BOX_COUNT is 2 and the player is already at 3, he is
    // shown box 3 and doesn't skip it.
    if (request.whole("BOX_COUNT") == box.number()) {  // else that box has gone already
        require(box.mayBeLeft());
        box.goOn();
    }
    request.reply.set(box.rows());
}

const Routes boxRoutes{{"gacha/GetBoxGachaListAPI", getBoxGachaList},
                       {"gacha/ExecBoxGachaAPI", execBoxGacha, Routes::changes},
                       {"gacha/ResetBoxGachaAPI", resetBoxGacha, Routes::changes}};

// A star marks the prizes that must be drawn before a reset. The size of a good is shown only
// above 1, while the second column tells how many copies the full box holds.
Text prizeTable(Definitions& tables, const ListOf<S_BOX_PRIZE>& prizes) {
    std::vector<std::vector<Text>> rows;
    for (auto& prize : prizes) {
        const Ref<L_REWARD> good = Goods::describe(tables, goodOfPrize(*prize));
        const Text count = good->ITEM_COUNT > 1 ? format(" ×{0:N0}", good->ITEM_COUNT) : Text();
        rows.push_back({Html::escaped((prize->RESET_TARGET ? "★ " : "") + good->ITEM_NAME + count), toText(prize->COPIES)});
    }
    return Html::table({"景品", "個数"}, rows);
}

WebPage boxLineUp(Visit& visit) {
    Definitions& tables = visit.game.tables();
    const Ref<S_BOX_GACHA> offer = findBoxOffer(tables, visit.whole("id"));
    require(bool(offer));
    Text body = Html::paragraph("引いた景品はボックスからなくなります。残りの景品は、どれも同じ確率で出ます。") +
                Html::paragraph("★の景品をすべて引くと、ボックスをリセットして次へ進めます。");
    const int last = lastBoxOf(tables, offer->BOX_GACHA_ID);
    // The last box of an endless gacha is headed "from box n on", as its contents stand for all
    // later ones too.
    for (int number = 1; number <= last; ++number)
        body += Html::heading(format(number == last && offer->IS_ENDLESS ? "{0}箱目から" : "{0}箱目", number)) +
                prizeTable(tables, prizesOfBox(tables, offer->BOX_GACHA_ID, number));
    return {offer->GACHA_NAME, body + Html::note("開催期間が終わると、ボックスは1箱目にもどります。チケットは残ります。")};
}

const WebPages boxPages{{"notice/box", boxLineUp}};
}  // namespace

// Lists offers whether or not they are running.
ListOf<L_BOX_GACHA_LIST> Boxes::offers(Definitions& tables) {
    ListOf<L_BOX_GACHA_LIST> rows;
    for (auto& offer : tables.all<S_BOX_GACHA>()) rows.push_back(joined<L_BOX_GACHA_LIST>(*offer));
    return rows;
}
