// Battle points, the season's record, and a match from its preparation to its report. See docs/matches.md.

#include "data/records/Avatar.h"
#include "engine/base/Format.h"
#include "pvp/ZT_PvPDef.h"
#include "server/Game.h"
#include "server/battle/Party.h"
#include "server/decks/MatchDecks.h"
#include "server/matches/Opponents.h"
#include "server/rules/Deeds.h"
#include "server/rules/Goods.h"
#include "server/rules/Neighbours.h"
#include "server/rules/Prepared.h"

/// How a player stands in the season.
struct P_SEASON : Record<P_SEASON> {
    TXT(START_DATE, "");  // of the season that he has last looked at
    INT(WIN_COUNT, 0);
    INT(LOSE_COUNT, 0);
    INT(WINNING_STREAK, 0);
    INT(WINNING_STREAK_MAX, 0);
};

struct P_BATTLE_POINTS : Record<P_BATTLE_POINTS> {
    INT(BP_COUNT, 0);
    TXT(BP_HEAL_TIME, "");  // since when the next one is on its way; empty: he has never spent one
};

/// His latest match.
struct P_MATCH : Record<P_MATCH> {
    enum Stage { settled, prepared, started };
    INT(ID, 0);
    INT(PLAYER_ID, 0);
    INT(DECK_ID, 0);
    INT(STRENGTH, 0);
    TXT(PRIZE, "");
    INT(STAGE, 0);
    INT(STARTED_COUNT, 0);  // of all his matches
    // For trying things out: percents of the attack that the sides have.
    INT(OWN_ATTACK, 100);
    INT(OTHER_ATTACK, 100);
};

namespace {
using Issue = ZT_PvPDef::E_ISSUE_STATE;

// --- battle points ---

int mostBattlePoints(Player& player) { return player.tables().setting("BP_MAX", 0); }

/// With those that time has brought back.
P_BATTLE_POINTS& battlePointsOf(Player& player) {
    P_BATTLE_POINTS& points = player.one<P_BATTLE_POINTS>();
    const DateTime now = player.game.now();
    const int most = mostBattlePoints(player), step = std::max(player.tables().setting("BP_HEAL_MINUTE", 1), 1) * 60;
    const auto since = DateTime::parse(points.BP_HEAL_TIME);
    const int regained = since ? int(std::clamp<double>((now - *since).totalSeconds() / step, 0, most)) : most;
    points.BP_COUNT = std::min(points.BP_COUNT + regained, most);
    points.BP_HEAL_TIME = (points.BP_COUNT == most ? now : *since + TimeSpan::ofSeconds(regained * step)).text();
    return points;
}

void tellBattlePoints(Request& request) {
    const P_BATTLE_POINTS& points = battlePointsOf(request.player);
    request.reply.set("BP", points.BP_COUNT).set("BP_HEAL_DATE", points.BP_HEAL_TIME);
}

// --- the season ---

Text seasonStart(Player& player) { return player.tables().period("season").start.text(); }

/// Whether the season that he has last looked at is still being held.
bool isInSeason(Player& player) {
    Definitions& tables = player.tables();
    return player.one<P_SEASON>().START_DATE == seasonStart(player) &&
           Calendar::within(player.game.now(), tables.setting("PVP_START_DATE"), tables.setting("PVP_END_DATE"));
}

bool tellHolding(Request& request) {
    const bool isHeld = isInSeason(request.player);
    request.reply.set("IS_HOLDING", int(isHeld));
    return isHeld;
}

/// Whatever is left of the season before counts no more.
void joinSeason(Player& player) {
    P_SEASON& season = player.one<P_SEASON>();
    if (season.START_DATE == seasonStart(player)) return;
    season.copy(P_SEASON());
    season.START_DATE = seasonStart(player);
    player.one<P_MATCH>().STAGE = P_MATCH::settled;
}

/// A match that he has neither reported nor given up, as when the answer to its start was lost, gives its point back.
void callOffMatch(Player& player) {
    P_MATCH& match = player.one<P_MATCH>();
    if (match.STAGE != P_MATCH::started) return;
    match.STAGE = P_MATCH::settled;
    ++battlePointsOf(player).BP_COUNT;
}

void getMatchMenu(Request& request) {
    Player& player = request.player;
    callOffMatch(player);
    joinSeason(player);
    const P_SEASON& season = player.one<P_SEASON>();
    ListOf<P_OPPONENT>& offers = player.rows<P_OPPONENT>();
    offers.clear();
    if (tellHolding(request)) offers = Opponents::choose(player, player.one<P_MATCH>().STARTED_COUNT, season.WINNING_STREAK);
    ListOf<L_TEMP_PVP_OPPENENT> rows;
    for (auto& offer : offers)
        if (auto row = Opponents::describe(player, *offer)) rows.push_back(row);
    tellBattlePoints(request);
    request.reply.set("WIN", season.WIN_COUNT).set("LOSE", season.LOSE_COUNT).set("WINNING_STREAK", season.WINNING_STREAK);
    request.reply.set("WINNING_STREAK_MAX", season.WINNING_STREAK_MAX).setRows("OPPONENT", rows);
}

/// Who has all of them already pays nothing.
void recoverBattlePoints(Request& request) {
    constexpr int lacksCoins = 103;
    Player& player = request.player;
    require(request.whole("STONE_CNT") == ZT_PvPDef::BP_RECOVERY_VALUE);
    P_BATTLE_POINTS& points = battlePointsOf(player);
    const bool isNeeded = tellHolding(request) && points.BP_COUNT < mostBattlePoints(player);
    const bool isPaid = isNeeded && Goods::pay(player, Good{Good::coin, ZT_PvPDef::BP_RECOVERY_VALUE});
    if (isPaid) points.BP_COUNT = mostBattlePoints(player);
    request.reply.set("ERR_CODE", isNeeded && !isPaid ? lacksCoins : 0);
    tellBattlePoints(request);
    request.sendStatus();
}

// --- a match ---

struct MatchSides {
    ListOf<L_TEMP_PVP_USER> users;
    ListOf<L_TEMP_PVP_DECK> cards;

    void add(Player& player, const ListOf<L_TEMP_PVP_DECK>& deck, int attackPercent) {
        const int onStage = player.tables().setting("PVP_ATTACK_PERCENT", 100);
        const Ref<L_TEMP_FRIEND> looks = Party::looksOf(player);
        L_TEMP_PVP_USER& user = *users.emplace_back(make<L_TEMP_PVP_USER>());
        user.PLAYER_ID = player.id();
        user.TEAM_ID = int(users.size());
        user.CHARACTER_ID = readInt(looks->CHARACTER_ID).value_or(0);
        user.HAIR_ID = looks->HAIR_ID, user.CLOTHE_ID = looks->CLOTHE_ID, user.LEFT_ID = looks->LEFT_ID, user.RIGHT_ID = looks->RIGHT_ID;
        for (auto& card : deck) {
            card->PLAYER_ID = player.id();
            card->ATT = card->ATT * onStage / 100 * attackPercent / 100;
            cards.push_back(card);
        }
    }
};

void prepareMatch(Request& request) {
    Player& player = request.player;
    const bool canPlay = tellHolding(request) && battlePointsOf(player).BP_COUNT > 0;
    request.reply.set("STATUS", canPlay ? 0 : 1);
    if (!canPlay) return;
    const Ref<P_OPPONENT> offer = player.rows<P_OPPONENT>().find(&P_OPPONENT::USER_ID, request.whole("PLAYER_ID"));
    const auto other = offer ? Neighbours::read(request.game, offer->USER_ID) : nullptr;
    const ListOf<L_TEMP_PVP_DECK> deck = MatchDecks::cards(player, request.whole("DECK_ID"));
    require(other && deck.find(&L_TEMP_PVP_DECK::IS_LEADER, 1), Code::logic);

    P_MATCH& match = player.one<P_MATCH>();
    join(match, *offer);
    match.ID = player.newId();
    match.PLAYER_ID = offer->USER_ID;
    match.DECK_ID = request.whole("DECK_ID");
    match.STAGE = P_MATCH::prepared;

    MatchSides sides;
    sides.add(player, deck, match.OWN_ATTACK);
    sides.add(*other, Opponents::cardsOf(*other, *offer), match.OTHER_ATTACK);
    const auto status = joined<L_TEMP_PVP_STATUS>(player.one<P_SEASON>(), battlePointsOf(player), match);
    status->IS_HOLDING = 1;
    request.reply.set(*status).set(sides.users).set(sides.cards);
}

void startMatch(Request& request) {
    Player& player = request.player;
    const bool isHeld = tellHolding(request);
    if (isHeld) {
        P_MATCH& match = player.one<P_MATCH>();
        require(match.STAGE == P_MATCH::prepared && battlePointsOf(player).BP_COUNT-- > 0, Code::logic);
        match.STAGE = P_MATCH::started;
        ++match.STARTED_COUNT;
        Opponents::enter(player);
    }
    request.reply.set("IS_PLAYING", int(isHeld));
    request.sendStatus();
}

/// Ends the match that the request names. False if that is over already, as when it is reported again after a crash.
bool settleMatch(Request& request) {
    const Json status = Json::parse(request.parameters["L_TEMP_PVP_STATUS"].view());
    require(bool(status));
    P_MATCH& match = request.player.one<P_MATCH>();
    if (match.STAGE != P_MATCH::started || match.ID != status.root()["ID"].whole()) return false;
    match.STAGE = P_MATCH::settled;
    return true;
}

void countMatch(Player& player, Issue issue) {
    P_SEASON& season = player.one<P_SEASON>();
    if (issue == Issue::LOSE) ++season.LOSE_COUNT, season.WINNING_STREAK = 0;
    if (issue != Issue::WIN) return;
    ++season.WIN_COUNT;
    season.WINNING_STREAK_MAX = std::max(season.WINNING_STREAK_MAX, ++season.WINNING_STREAK);
    Deeds::count(player, format("match.win.{0}", player.one<P_MATCH>().STRENGTH));
    if (season.WINNING_STREAK > Deeds::total(player, "streak")) Deeds::count(player, "streak");  // his longest ever
}

/// The device has fought it out, and is believed.
Issue issueOf(const ListOf<L_TEMP_PVP_LOG>& log) {
    const auto end = log.find(&L_TEMP_PVP_LOG::LOG_TYPE, int(ZT_PvPDef::E_LOG::WINNER));
    return !end ? Issue::DRAW : end->LOG_DATA.starts_with("1,") ? Issue::WIN : Issue::LOSE;
}

void reportMatch(Request& request) {
    Player& player = request.player;
    const bool isHeld = tellHolding(request);
    const Issue issue = issueOf(request.records<L_TEMP_PVP_LOG>("L_TEMP_PVP_LOG"));
    Goods::List prize;
    if (isHeld && settleMatch(request)) {
        Deeds::count(player, "match.play");
        countMatch(player, issue);
        if (issue == Issue::WIN) prize = Goods::parse(player.one<P_MATCH>().PRIZE);
    }
    ListOf<L_TEMP_PVP_RESULT_ITEM> items;
    for (const Good& good : prize) {
        const Ref<L_REWARD> told = Goods::describe(player.tables(), good);
        L_TEMP_PVP_RESULT_ITEM& item = *items.emplace_back(joined<L_TEMP_PVP_RESULT_ITEM>(*told));
        item.ITEM_TYPE = good.type, item.ITEM_COUNT = good.count;
        item.ITEM_SPRITE_NAME = item.ITEM_ASSET_NAME = told->ASSET_NAME, item.ITEM_ASSET_PATH = told->ASSET_PATH;
    }
    request.reply.set("ITEM_STATUS", int(Goods::give(player, prize).presents > 0)).set(items).set(ListOf<L_USER_AVATAR>());
    request.reply.set("ERROR_MESSAGE", isHeld ? "" : "シーズンが終了したため、\nこの対戦は記録されません");
    request.sendGains();
}

/// The player does not want to see how his match has ended.
void forfeitMatch(Request& request) {
    if (isInSeason(request.player) && settleMatch(request)) countMatch(request.player, Issue::LOSE);
}

const Routes matchRoutes{
    {"pvp/GetPvPTopDataAPI", getMatchMenu},
    {"pvp/PreparePvpAPI", prepareMatch, Routes::changes},
    {"pvp/StartPvpAPI", startMatch, Routes::changes},
    {"pvp/ClearPvpAPI", reportMatch, Routes::changes},
    {"pvp/SetLoseForcePvpAPI", forfeitMatch, Routes::changes},
    {"user/RecoveryUserBpAPI", recoverBattlePoints, Routes::changes},
};

// --- prepared players and tours ---

void prepareBattlePoints(Player& player, const Text& count) { battlePointsOf(player).BP_COUNT = readInt(count).value_or(0); }

/// The matches that he has behind him in this season, a letter each: "WWLW".
void prepareRecord(Player& player, const Text& issues) {
    joinSeason(player);
    player.row(&P_DEED::NAME, Text("match.play")).TOTAL += int(issues.size());  // not today: the day's mission is still to be done
    for (char issue : issues) countMatch(player, issue == 'W' ? Issue::WIN : Issue::LOSE);
}

/// His own side's percent of its attack, and the other's: "0 0" makes a draw.
void prepareHandicap(Player& player, const Text& percents) {
    const std::vector<Text> sides = split(percents, " ");
    player.one<P_MATCH>().OWN_ATTACK = readInt(sides.front()).value_or(100);
    player.one<P_MATCH>().OTHER_ATTACK = readInt(sides.back()).value_or(100);
}

const Preparations matchPreparations{{"bp", prepareBattlePoints}, {"matches", prepareRecord}, {"handicap", prepareHandicap}};
}  // namespace
