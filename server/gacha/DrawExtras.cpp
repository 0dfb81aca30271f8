/*
 * Adds three extras to gacha draws: stamp sheets, a gauge that pays out when full, and a news list
 * of rare cards found. Sheets and gauge keep their progress in rows of the player and pay through
 * Draws::reward. The news is shared by all players and stored with the game, and finds of
 * neighbours are mixed in when it is read. Those are never stored but computed from the clock and
 * the game's seed, so that they come out the same for everybody.
 */
#include "server/gacha/DrawExtras.h"

#include "data/records/Cards.h"
#include "engine/base/Format.h"
#include "server/Game.h"
#include "server/rules/Costumes.h"
#include "server/rules/Neighbours.h"

struct P_GACHA_SHEET : Record<P_GACHA_SHEET> {
    TXT(SIDE, "");  // "7/1": the sheet's id and its side
    INT(NUMBER, 1);
    // Bit 0 is the first cell that Sheets::contents gives, so 5 means the first and the third.
    // Reordering the table's cells would move the stamps of a sheet in progress.
    INT(STAMPS, 0);  // a bit for each cell
};

struct P_VOLTAGE : Record<P_VOLTAGE> {
    INT(POINTS, 0);
    // Grows with each reward paid and picks the next row of rewards.
    INT(FILLINGS, 0);
    INT(FEVER_START, 0);
};

struct W_GACHA_FIND : Record<W_GACHA_FIND, L_BREAKING_NEWS> {};

namespace {
enum SheetCellStatus { cellOpen, cellObtained, cellJustObtained };
constexpr int mostFinds = 30, leastFindRarity = 6, secondsBetweenFinds = 23 * 60;

// The key holds both id and side, so single draws and the others advance on separate sheets.
P_GACHA_SHEET& sheetOfPlayer(Player& player, Sheets::Side side) { return player.row(&P_GACHA_SHEET::SIDE, format("{0}/{1}", side.id, side.side)); }

void turnSheet(P_GACHA_SHEET& sheet) { ++sheet.NUMBER, sheet.STAMPS = 0; }

/// As the content build names it.
Text sheetIconOf(Text goods) {
    std::ranges::replace_if(goods, [](char letter) { return letter == ':' || letter == '*'; }, '_');
    return "sheet_" + goods;
}

Text stampMessage(Definitions& tables, const Good& good, bool isComplete) {
    const auto reward = Goods::describe(tables, good);
    return format("<color=#e0457b>{0}{1}</color>\nゲット！{2}{3}", reward->ITEM_NAME, good.count > 1 ? format(" ×{0}", good.count) : Text(),
                  isComplete ? "シート完成だよ！" : "", Draws::comesAsPresent(good) ? "\nプレゼントを見てね。" : "");
}

void tellCardFound(L_BREAKING_NEWS& find, const M_CARD& card, const DateTime& moment) {
    find.CARD_ID = card.CARD_ID;
    find.CARD_NAME = card.CARD_NAME;
    find.CARD_ATTRIBUTE_TYPE = card.ATTRIBUTE_TYPE;
    find.INS_DATE = find.UPD_DATE = moment.text();
}

/// One in each span of time, by the clock and the seed alone.
void addNeighboursFinds(Game& game, ListOf<L_BREAKING_NEWS>& finds) {
    const ListOf<S_NEIGHBOUR> neighbours = game.tables().all<S_NEIGHBOUR>();
    ListOf<M_CARD> cards = game.tables().all(&M_CARD::CARD_CATEGORY, 0);
    std::erase_if(cards, [](auto& card) { return card->RARE < leastFindRarity; });
    if (neighbours.empty() || cards.empty()) return;
    // The number of the present span, by whole division: at 3000 seconds it is 2, which began at
    // 2760.
    const int64_t latest = game.now().toUnix() / secondsBetweenFinds;
    // Goes through one span more than mostFinds, because the newest may be skipped when its moment
    // is still to come.
    for (int64_t span = latest; span >= latest - mostFinds; --span) {
        // Seeded by the span, so each call finds the same again. The order of the draws from it
        // matters too: moment, neighbour, card.
        Chance chance({game.seed(), span});
        const DateTime moment = DateTime::fromUnix(span * secondsBetweenFinds + chance.below(secondsBetweenFinds));
        if (moment > game.now()) continue;
        finds.push_back(joined<L_BREAKING_NEWS>(*neighbours[chance.below(int(neighbours.size()))]));
        tellCardFound(*finds.back(), *cards[chance.below(int(cards.size()))], moment);
    }
}
}  // namespace

namespace Sheets {
// The highest sheet number, not the number of rows; 0 if the side has none.
int count(Definitions& tables, Side side) {
    int last = 0;
    for (auto& cell : tables.all(&S_GACHA_SHEET::SPECIAL_GACHA_ID, side.id))
        if (cell->SIDE == side.side) last = std::max(last, cell->SHEET);
    return last;
}

ListOf<S_GACHA_SHEET> contents(Definitions& tables, Side side, int number) {
    // Past the last sheet its contents repeat: with 3 sheets, number 7 shows the third.
    const int sheet = std::min(number, count(tables, side));
    ListOf<S_GACHA_SHEET> all = tables.all(&S_GACHA_SHEET::SPECIAL_GACHA_ID, side.id);
    std::erase_if(all, [&](auto& cell) { return cell->SIDE != side.side || cell->SHEET != sheet; });
    return all;
}

int current(Player& player, Side side) { return sheetOfPlayer(player, side).NUMBER; }

ListOf<L_SPECIAL_GACHA> cells(Player& player, Side side, int number) {
    // Stamps are kept for the current sheet alone, so any other number shows all cells open, even
    // one completed earlier.
    const int stamps = number == current(player, side) ? sheetOfPlayer(player, side).STAMPS : 0;
    ListOf<L_SPECIAL_GACHA> rows;
    for (int place = 0; auto& cell : contents(player.tables(), side, number)) {
        L_SPECIAL_GACHA& row = *rows.emplace_back(joined<L_SPECIAL_GACHA>(*cell));
        // Uses place before it is raised: bits count from 0, but ID from 1. stamp() takes the 1
        // off again.
        row.GET_STATUS = stamps >> place & 1 ? cellObtained : cellOpen;
        row.ID = ++place;
        row.REWARD_ICON_PATH = "gacha";
        row.REWARD_ICON_NAME = sheetIconOf(cell->GOODS);
    }
    return rows;
}

Stamped stamp(Player& player, Side side) {
    if (count(player.tables(), side) == 0) return {};
    P_GACHA_SHEET& sheet = sheetOfPlayer(player, side);
    const ListOf<L_SPECIAL_GACHA> rows = cells(player, side, sheet.NUMBER);
    std::vector<int> open;
    for (auto& row : rows)
        if (row->GET_STATUS == cellOpen) open.push_back(row->ID - 1);
    if (open.empty()) return turnSheet(sheet), Stamped{};  // the table has lost cells since

    const int place = open[player.chance().below(int(open.size()))];
    const Goods::List goods = Goods::parse(contents(player.tables(), side, sheet.NUMBER)[place]->GOODS);
    require(!goods.empty(), Code::server);
    Draws::reward(player, goods);
    // The rows were made before the stamp, so it is entered by hand. They still show the finished
    // sheet when the player has already been moved to the next.
    rows[place]->GET_STATUS = cellJustObtained;
    sheet.STAMPS |= 1 << place;
    // The list dates from before the stamp, so a size of 1 means that the last open cell is now
    // filled. Turning must come after the stamp is set, or the new sheet would start with it.
    if (open.size() == 1) turnSheet(sheet);
    return {rows, stampMessage(player.tables(), goods.front(), open.size() == 1)};
}

bool skip(Player& player, Side side, int number) {
    const auto isMainPrize = [](auto& row) { return row->SKIP_TARGET == 1 && row->GET_STATUS == cellObtained; };
    // For a sheet that he isn't at, cells() shows nothing obtained, so this refuses it as well.
    if (std::ranges::none_of(cells(player, side, number), isMainPrize)) return false;
    turnSheet(sheetOfPlayer(player, side));
    return true;
}
}  // namespace Sheets

namespace Voltage {
int points(Player& player) { return player.one<P_VOLTAGE>().POINTS; }

int feverStart(Player& player) {
    // A fever covers seconds 0 to 899 after its start. A negative value, from a clock that was set
    // back, counts as no fever.
    const int start = player.one<P_VOLTAGE>().FEVER_START, elapsed = int(player.game.timeStamp() - start);
    return elapsed >= 0 && elapsed < feverSeconds ? start : 0;
}

Rise raise(Player& player, int points) {
    P_VOLTAGE& gauge = player.one<P_VOLTAGE>();
    const ListOf<S_GACHA_VOLTAGE> rewards = player.tables().all<S_GACHA_VOLTAGE>();
    // The value after is kept uncut for the reply: 290 and 30 more give 320, while the gauge
    // itself ends at 20. A large rise can fill it several times, each with its own reward.
    Rise rise{gauge.POINTS, gauge.POINTS + points, {}};
    for (gauge.POINTS = rise.after; gauge.POINTS >= full; gauge.POINTS -= full) {
        gauge.FEVER_START = int(player.game.timeStamp());
        // With 3 rows the fillings take rows 0, 1, 2 and then 0 again. Without rows the fever
        // still starts, but nothing is paid.
        if (!rewards.empty()) Draws::reward(player, rise.fillings.emplace_back(Goods::parse(rewards[gauge.FILLINGS++ % rewards.size()]->GOODS)));
    }
    return rise;
}
}  // namespace Voltage

namespace Finds {
void note(Player& player, const M_CARD& card) {
    if (card.RARE < leastFindRarity) return;
    ListOf<W_GACHA_FIND>& finds = player.game.shared("gacha").rows<W_GACHA_FIND>();
    W_GACHA_FIND& find = **finds.insert(finds.begin(), joined<W_GACHA_FIND>(player.status));
    find.CHARACTER_ID = Costumes::leader(player);
    tellCardFound(find, card, player.game.now());
    // One goes in and at most one comes out, which holds the list at mostFinds; the oldest is
    // last.
    if (finds.size() > mostFinds) finds.pop_back();
}

ListOf<L_BREAKING_NEWS> latest(Game& game) {
    ListOf<L_BREAKING_NEWS> finds;
    for (auto& find : game.shared("gacha").rows<W_GACHA_FIND>()) finds.push_back(joined<L_BREAKING_NEWS>(*find));
    addNeighboursFinds(game, finds);
    // Being stable, the sort leaves a player's find ahead of a neighbour's of the same moment, as
    // it was added first. Cutting and numbering have to follow, so that the newest stay and get
    // the lowest ids.
    std::ranges::stable_sort(finds, std::greater(), [](auto& find) { return find->INS_DATE; });
    if (finds.size() > mostFinds) finds.resize(mostFinds);
    for (int id = 0; auto& find : finds) find->ID = ++id;
    return finds;
}
}  // namespace Finds
