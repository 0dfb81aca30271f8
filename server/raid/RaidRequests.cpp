// The raid's map, and a battle from its laying out to its report.

#include "engine/base/Format.h"
#include "server/Game.h"
#include "server/battle/Skills.h"
#include "server/decks/RaidDecks.h"
#include "server/friends/Friends.h"
#include "server/guild/Membership.h"
#include "server/raid/RaidRoad.h"
#include "server/raid/Raids.h"
#include "server/rules/Decks.h"
#include "server/rules/Deeds.h"
#include "server/rules/Neighbours.h"
#include "server/rules/Prepared.h"

/// The battle that was laid out last, until it is reported. Laying out another one gives it up.
struct P_RAID_RUN : Record<P_RAID_RUN> {
    INT(RAID_ENEMY_ID, 0);
    // The guild at the time of laying out. Start and report compare it with the present one, so a
    // battle can't be carried over into another guild.
    INT(GUILD_ID, 0);
    // A start has to name the same deck again.
    INT(DECK_ID, 0);
    // The guild mate who helps, or 0 for none. He is cheered when the battle is reported and
    // counted.
    INT(SUPPORTER_ID, 0);
    // Set by the first start. Until then a report is refused and the resume check says no.
    INT(IS_STARTED, 0);
};

/// A card that was laid out for it.
struct P_RAID_RUN_CARD : Record<P_RAID_RUN_CARD> {
    // The cards are noted at the laying out, so the start uses up these even if the deck has been
    // changed in between.
    INT(ID_CARD_ID, 0);
};

/// All that a start changes of the status that the client holds.
struct RaidStartFlag : Record<RaidStartFlag> {
    INT(START_FLAG, 1);
};

/// A unit as it was laid out.
struct P_RAID_RUN_UNIT : Record<P_RAID_RUN_UNIT> {
    INT(ENEMY_ID, 0);
    // What the unit had left at the laying out. The report is measured against this, not against
    // the present state, which other members may have lowered since.
    INT(HP, 0);
};

namespace {
using RaidCode = ZT_GuildDef::E_RAID_CODE;

// What only a client that is out of step asks for.
constexpr RaidCode unfitDeck = RaidCode::LOGIC_ERROR_1, tiredCard = RaidCode::LOGIC_ERROR_2, noChallenge = RaidCode::LOGIC_ERROR_3,
                   noGuildMate = RaidCode::LOGIC_ERROR_4, bossNotReached = RaidCode::LOGIC_ERROR_5, noSuchBattle = RaidCode::LOGIC_ERROR_6;
constexpr char raidSong[] = "BGM_Raid", raidSongBundle[] = "bgm_raid";

/// A request of the raid gets the road of the player's guild, and gives the outcome.
template <RaidCode (*run)(Request&, RaidRoad&)>
void onRoad(Request& request) {
    // The checks sit in a lambda so that each early return still ends in the same answer: a
    // RAID_CODE and the player's status.
    const RaidCode code = [&request] {
        // This has to come before the road is opened, because the opening may already let
        // neighbours attack a boss.
        if (RaidBoss::count(request.game.tables()) == 0) return RaidCode::SYSTEM_MAINTENANCE;
        const auto guild = Guilds::of(request.player);
        if (!guild) return RaidCode::GUILD_NOT_JOIN;
        // Opening the road is more than a look: it can end a round, hand out its prizes and play
        // the neighbours' attacks before run sees the state.
        RaidRoad road(*guild);
        return run(request, road);
    }();
    request.reply.setResult("RAID_CODE", int(code));
    request.sendStatus();
}

// --- the map ---

ListOf<L_GUILD_RAID_STATUS> describeRaid(Player& player, RaidRoad& road) {
    ListOf<L_GUILD_RAID_STATUS> rows;
    L_GUILD_RAID_STATUS& status = *rows.emplace_back(make<L_GUILD_RAID_STATUS>());
    status.EVENT_ID = Raids::eventId;
    // This opens rival guilds' roads as well, so that the rank counts what their neighbours have
    // done up to now.
    status.GUILD_RANK = road.updateRank();
    status.BATTLE_CNT = Raids::challengesLeft(player);
    status.MAX_BATTLE_CNT = Raids::mostChallenges;
    status.IS_BATTLE_LIMIT = Raids::challengesOfToday(player) == Raids::mostChallenges;
    status.LOOP_CNT = road.boss().loop;
    status.IS_COMBO = status.IS_RANKING = 1;
    status.TITLE_ASSET_PATH = status.RESOURCES_BGM_PATH = format("raid_{0}", Raids::eventId);
    status.TITLE_ASSET_NAME = "title";
    status.RESOURCES_BGM_FILE_NAME = "BGM_RaidMap";
    status.BATTLE_RESOURCES_BGM_PATH = raidSongBundle;
    status.BATTLE_RESOURCES_BGM_FILE_NAME = raidSong;
    // The placeholders in these addresses go out as they are; nothing fills them in here.
    status.HELP_WEB_URL = "{0}help/raid";
    status.REWARD_WEB_URL = "{0}raid/reward";
    // The ranking page reads id and uuid to decide whether to show the members of the guild.
    status.RANKING_WEB_URL = "raid/ranking?id={0}&uuid={1}";
    status.START_DATE = road.round.start.text();
    status.END_DATE = status.VIEW_END_DATE = road.round.end.text();
    return rows;
}

// Shows one whole lap of bosses, the present one among them, each with its state, its hit points
// and its rewards.
void sendBosses(Request& request, const RaidRoad& road) {
    enum { beaten, present, ahead };
    Definitions& tables = request.game.tables();
    const RaidBoss now = road.boss();
    ListOf<L_GUILD_RAID_ENEMY> bosses;
    ListOf<L_GUILD_RAID_REWARD> rewards;
    for (int order = 1; order <= RaidBoss::count(tables); ++order) {
        // Counts back to the first boss of the lap and then forward. At step 7 with ORDER_NO 2,
        // the orders 1, 2 and 3 give the steps 6, 7 and 8.
        const RaidBoss boss(tables, now.round, now.step - now.row->ORDER_NO + order);
        L_GUILD_RAID_ENEMY& shown = *bosses.emplace_back(boss.describe());
        shown.STATE = boss.step < now.step ? beaten : boss.step == now.step ? present : ahead;
        if (shown.STATE == beaten) shown.HP = 0;
        // Only the present boss has wounds and a combo on the road. Those ahead keep the hit
        // points of their description.
        if (shown.STATE == present) shown.HP = road.hpLeft(), shown.COMBO_CNT = road.state.COMBO;
        // Worked out after HP is settled, so a beaten boss shows its full HP_MAX as damage taken.
        shown.TOTAL_ATTACK_HP = shown.HP_MAX - shown.HP;
        for (const Good& good : boss.reward()) {
            const Ref<L_REWARD> look = Goods::describe(tables, good);
            L_GUILD_RAID_REWARD& reward = *rewards.emplace_back(joined<L_GUILD_RAID_REWARD>(shown));
            reward.REWARD_ASSET_PATH = Goods::pictureBundle(*look);
            reward.REWARD_ASSET_NAME = look->ASSET_NAME;
            reward.ITEM_NUM = good.count;
        }
    }
    request.reply.set(bosses).set(rewards);
}

// Sorts the waiting news into two tables: the results of the player's own battles, and the
// victories of others in his guild.
void handOverResults(Request& request) {
    ListOf<L_GUILD_RAID_RESULT> own;
    ListOf<L_GUILD_RAID_RESULT_MEMBER> others;
    for (auto& news : request.player.rows<P_RAID_NEWS>()) {
        const Ref<L_GUILD_RAID_ENEMY> boss = RaidBoss::withId(request.game.tables(), news->RAID_ENEMY_ID).describe();
        if (news->VICTOR_ID == 0) {
            L_GUILD_RAID_RESULT& result = *own.emplace_back(joined<L_GUILD_RAID_RESULT>(*boss, *news));
            // 0 if the boss fell in this battle, 1 if it was left standing.
            result.STATE = result.HP > 0;
            result.SCORE = result.TOTAL_ATTACK_HP;
            continue;
        }
        L_GUILD_RAID_RESULT_MEMBER& result = *others.emplace_back(joined<L_GUILD_RAID_RESULT_MEMBER>(*boss));
        result.USER_ID = news->VICTOR_ID;
        result.USER_NAME = Membership::userName(request.game, news->VICTOR_ID);
    }
    // Each piece of news is told once, so the rows go as soon as they are in the answer.
    request.player.rows<P_RAID_NEWS>().clear();
    request.reply.set(own).set(others);
}

// The log's rows extend the client's own record, so they are sent as they are under that table's
// name. The map's answer uses this too.
RaidCode tellLog(Request& request, RaidRoad& road) {
    request.reply.setRows("L_GUILD_RAID_ENEMY_BATTLE_LOG", road.guild.tables.rows<W_RAID_HIT>());
    return RaidCode::SUCCESS;
}

RaidCode tellRaid(Request& request, RaidRoad& road) {
    Player& player = request.player;
    // Setting out asks for this mark of today. After a change of day the player gets NEXT_DAY
    // until he has opened the map again.
    Raids::today(player).HAS_LOOKED = 1;
    ListOf<L_GUILD_RAID_USE_CARD> used;
    for (int id : Raids::usedCards(player)) used.emplace_back(make<L_GUILD_RAID_USE_CARD>())->ID_CARD_ID = id;
    request.reply.set(describeRaid(player, road)).set(used).set(RaidDecks::supporters(player));
    sendBosses(request, road);
    handOverResults(request);
    tellLog(request, road);
    // Outside the event time the map is still filled in completely; the code alone tells the
    // client that it can't fight.
    return road.isRunning() ? RaidCode::SUCCESS : RaidCode::OUT_OF_EVENT_TIME;
}

// --- a battle ---

RaidCode judgeBoss(const RaidRoad& road, int raidEnemyId) {
    // The id carries both round and step, so a boss of an earlier round is told apart from the
    // same step in this one.
    const RaidBoss asked = RaidBoss::withId(road.guild.game.tables(), raidEnemyId);
    if (!road.isRunning() || asked.round != road.state.ROUND) return RaidCode::OUT_OF_EVENT_TIME;
    // Somebody else may have felled it in the meantime. A step beyond the present one falls
    // through to bossNotReached.
    if (asked.step < road.state.STEP) return RaidCode::ALREADY_KILLED;
    return raidEnemyId == road.boss().id() ? RaidCode::SUCCESS : bossNotReached;
}

/// What holds both when a battle is laid out and when it starts.
RaidCode judgeSettingOut(Player& player, const RaidRoad& road, int raidEnemyId) {
    const RaidCode ofBoss = judgeBoss(road, raidEnemyId);
    if (ofBoss != RaidCode::SUCCESS) return ofBoss;
    return Raids::today(player).HAS_LOOKED ? RaidCode::SUCCESS : RaidCode::NEXT_DAY;
}

// Judges what belongs to the player: a challenge left, a deck he may use, rested cards and a
// fitting helper. The first failure decides the code.
RaidCode judgeParty(Player& player, const RaidRoad& road, const std::vector<int>& cards, int mateId) {
    if (Raids::challengesLeft(player) == 0) return noChallenge;
    // The first place of the deck must be filled. A cost exactly at the limit still passes.
    if (cards.front() == Decks::empty || Decks::total(player, cards).COST_TOTAL > player.status.CARD_COST_MAX) return unfitDeck;
    if (std::ranges::find_first_of(cards, Raids::usedCards(player)) != cards.end()) return tiredCard;
    // A helper has to be somebody else who holds a full seat in this guild; an id of 0 means that
    // nobody helps.
    const bool isMate = mateId != player.id() && road.guild.holds(mateId, Membership::State::SUBSCRIDE);
    return mateId == 0 || isMate ? RaidCode::SUCCESS : noGuildMate;
}

// The party is taken by value, because the skills of the boss's units are added to its own before
// it is sent.
void sendBattle(Request& request, const RaidRoad& road, Party party) {
    constexpr int areaOfEvents = 0;
    Definitions& tables = request.game.tables();
    const RaidBoss boss = road.boss();
    const ListOf<L_TEMP_ENEMY_DETAIL> units = road.units();
    // A skill for which no rows can be added is set to 0 in the answer, so that no unit points to
    // a skill the client wasn't given.
    for (auto& unit : units)
        for (int32_t* skillId : {&unit->SKILL_ID, &unit->FIRST_SKILL_ID})
            if (!Skills::addRows(party.skills, tables, *skillId, 1)) *skillId = 0;

    L_TEMP_RAID_STATUS status;
    status.ID = boss.id();
    // Both fields grow together, so the party starts unhurt: cards with 100 and 200 give HP and
    // HP_TOTAL of 300.
    for (auto& card : party.deck) status.HP = status.HP_TOTAL += card->HP;
    status.START_FLAG = 1;  // so that a start whose answer never arrives is resumed too; without a start the resume check says no
    status.TURN_MAX = boss.row->LIMIT_TURN;
    status.COMBO_RATE = road.comboRate();
    status.ASSET_BG_PATH = "raid_bg_" + boss.row->SHAPE;
    status.ASSET_BG_NAME = "Raid_Bg";
    status.ASSET_BGM_PATH = raidSongBundle;
    status.ASSET_BGM_NAME = raidSong;
    party.send(request.reply);
    request.reply.set(status).set(units).set(ListOf<L_TEMP_BONUS_CHARACTER>()).set(ListOf<L_TEMP_ENEMY_DROP>());
    request.reply.set(tables.all(&L_TEMP_BONUS_SYMBOL::AREA_ID, areaOfEvents)).set(tables.all(&L_TEMP_BONUS_VOLUME::AREA_ID, areaOfEvents));
}

// The three tables describe one battle and have to go together. A card left behind would be used
// up by the next start, and an old unit could be taken for one of the new battle.
void forgetRaidRun(Player& player) {
    player.rows<P_RAID_RUN>().clear();
    player.rows<P_RAID_RUN_CARD>().clear();
    player.rows<P_RAID_RUN_UNIT>().clear();
}

RaidCode prepareRaid(Request& request, RaidRoad& road) {
    Player& player = request.player;
    const int raidEnemyId = request.whole("RAID_ENEMY_ID"), deckId = request.whole("RAID_DECK_ID"), mateId = request.whole("FRIEND_ID");
    const std::vector<int> cards = RaidDecks::cardIds(player, deckId);
    // Both judgements are made before the loop begins, so the party is looked at even when the
    // boss has already been refused. The boss's code is returned first.
    for (RaidCode code : {judgeSettingOut(player, road, raidEnemyId), judgeParty(player, road, cards, mateId)})
        if (code != RaidCode::SUCCESS) return code;
    sendBattle(request, road, RaidDecks::party(player, deckId, Neighbours::read(request.game, mateId).get()));

    // Only a battle that passed the checks replaces the former one; a refused request leaves that
    // as it was.
    forgetRaidRun(player);
    P_RAID_RUN& run = player.one<P_RAID_RUN>();
    run.RAID_ENEMY_ID = raidEnemyId;
    run.GUILD_ID = road.guild.id();
    run.DECK_ID = deckId;
    run.SUPPORTER_ID = mateId;
    for (int id : cards) player.add<P_RAID_RUN_CARD>()->ID_CARD_ID = id;
    // Takes a snapshot of the units, against which reportedDamage later measures the client's
    // report.
    for (auto& unit : road.units()) join(*player.add<P_RAID_RUN_UNIT>(), *unit);
    return RaidCode::SUCCESS;
}

Ref<P_RAID_RUN> askedRaidRun(Request& request) {
    // The result is empty if nothing is laid out or if the request names another boss than the one
    // that is.
    return request.player.rows<P_RAID_RUN>().find(&P_RAID_RUN::RAID_ENEMY_ID, request.whole("RAID_ENEMY_ID"));
}

/// A second start of the same battle costs nothing. One without a battle is no raid code: the client would fight all the same.
RaidCode startRaid(Request& request, RaidRoad& road) {
    Player& player = request.player;
    const Ref<P_RAID_RUN> run = askedRaidRun(request);
    require(run && run->DECK_ID == request.whole("RAID_DECK_ID"), Code::logic);
    if (run->GUILD_ID != road.guild.id()) return RaidCode::GUILD_NOT_JOIN;
    // Boss and day are judged again, since the round may have ended, the boss fallen or the day
    // changed after the laying out.
    if (const RaidCode code = judgeSettingOut(player, road, run->RAID_ENEMY_ID); code != RaidCode::SUCCESS) return code;
    // The exchange returns the former value, so cards, challenge and deed are charged by the first
    // start alone.
    if (!std::exchange(run->IS_STARTED, 1)) {
        std::vector<int> cards;
        for (auto& card : player.rows<P_RAID_RUN_CARD>()) cards.push_back(card->ID_CARD_ID);
        Raids::useCards(player, cards);
        ++Raids::today(player).FIGHTS;
        Deeds::count(player, "raid.start");
        // Who fights on the last day stays for the prizes, and can't be sent away before them.
        if (request.game.now().addDays(1) > road.round.end) road.guild.head.LOCKED_UNTIL = road.round.end.text();
    }
    request.reply.set("L_TEMP_RAID_STATUS", RaidStartFlag());
    return RaidCode::SUCCESS;
}

// This doesn't go through onRoad, so it opens no road and gives no RAID_CODE. It doesn't tell
// whether the boss still stands; the report finds that out.
void checkResumeRaid(Request& request) {
    const Ref<P_RAID_RUN> run = askedRaidRun(request);
    request.reply.set("IS_PLAYING", int(run && run->IS_STARTED));
}

/// What each unit has lost since it was laid out, and no more in all than the report's total. Parts that fell with their boss are not
/// in that total, so they come last.
Dict<int, int> reportedDamage(Request& request, const RaidRoad& road) {
    const auto reported = request.records<L_TEMP_ENEMY_DETAIL>("L_TEMP_ENEMY_DETAIL");
    ListOf<L_TEMP_ENEMY_DETAIL> units = road.units();
    // Units without a parent move to the front and so draw on the total first. The order within
    // both groups stays the same.
    std::ranges::stable_partition(units, [](auto& unit) { return unit->PARENT_ID == 0; });
    int total = std::max(request.whole("TOTAL_DAMAGED"), 0);
    Dict<int, int> damages;
    for (auto& unit : units) {
        const auto before = request.player.rows<P_RAID_RUN_UNIT>().find(&P_RAID_RUN_UNIT::ENEMY_ID, unit->ENEMY_ID);
        const auto after = reported.find(&L_TEMP_ENEMY_DETAIL::ENEMY_ID, unit->ENEMY_ID);
        // With 1000 at the laying out, 400 reported and a total of 500, the unit loses 500 and
        // nothing remains for the next. A unit missing on either side, or one reported with more
        // than before, loses nothing.
        const int lost = before && after ? std::clamp(before->HP - std::max(after->HP, 0), 0, total) : 0;
        damages.set(unit->ENEMY_ID, lost);
        total -= lost;
    }
    return damages;
}

RaidCode countBattle(Request& request, RaidRoad& road) {
    Player& player = request.player;
    const Ref<P_RAID_RUN> run = askedRaidRun(request);
    if (!run || !run->IS_STARTED) return noSuchBattle;
    if (run->GUILD_ID != road.guild.id()) return RaidCode::GUILD_NOT_JOIN;
    // Only the boss is judged here, not the day, so a battle that runs past midnight still counts.
    // If the boss has fallen meanwhile, the damage is dropped.
    if (const RaidCode code = judgeBoss(road, run->RAID_ENEMY_ID); code != RaidCode::SUCCESS) return code;
    // The road cuts the damage once more to what each unit has left now, as others may have hit it
    // during the battle.
    road.hit(player.id(), reportedDamage(request, road), request.game.now());
    if (run->SUPPORTER_ID != 0) Goods::give(player, Good{Good::yell, Friends::cheer(player, run->SUPPORTER_ID)});
    return RaidCode::SUCCESS;
}

/// Whatever the outcome, the battle is over.
void clearRaid(Request& request) {
    // Counting needs the battle's rows, so they are forgotten afterwards. A report that names
    // another boss leaves the laid out battle alone.
    onRoad<countBattle>(request);
    if (askedRaidRun(request)) forgetRaidRun(request.player);
}

// The map counts as a change although it looks like a mere query, for it marks the day as looked
// at and clears the news.
const Routes raidRoutes{
    {"guildraid/GetGuildRaidAPI", onRoad<tellRaid>, Routes::changes},
    {"guildraid/GetGuildRaidBattleLogAPI", onRoad<tellLog>},
    {"guildraid/PrepareGuildRaidAPI", onRoad<prepareRaid>, Routes::changes},
    {"guildraid/StartGuildRaidAPI", onRoad<startRaid>, Routes::changes},
    {"guildraid/CheckResumeRaidAPI", checkResumeRaid},
    {"guildraid/ClearUserGuildRaidAPI", clearRaid, Routes::changes},
};

// --- steps for prepared players and tours ---

/// "STEP" or "STEP HP". The guild's neighbours then rest for an hour.
void placeRaidBoss(Player& player, const Text& value) {
    const auto guild = Guilds::of(player);
    if (!guild) return;
    // The added 0 stands in for a missing HP: "5" becomes the words 5 and 0, while in "5 300" it
    // is a third word that nobody reads.
    const std::vector<Text> words = split(value + " 0", " ");
    RaidRoad road(*guild);
    // A step that can't be read, or one below 1, becomes 1. An HP of 0 leaves the boss whole.
    road.moveTo(std::max(readInt(words[0]).value_or(1), 1), readInt(words[1]).value_or(0));
    // While this time lies ahead, catchUp returns at once.
    road.state.CAUGHT_UP = (player.game.now() + *TimeSpan::parse("1h")).text();
    player.rows<P_RAID_NEWS>().clear();
}

/// One of the guild's neighbours after the other deals so much to each unit of the boss.
void dealRaidHits(Player& player, const Text& damages) {
    const auto guild = Guilds::of(player);
    const std::vector<int> mates = guild ? guild->neighbourIds() : std::vector<int>();
    if (mates.empty()) return;
    RaidRoad road(*guild);
    // The mates take turns, starting over after the last: with two of them, the hits "100 200 300"
    // come from the first, the second and the first again.
    for (size_t i = 0; const Text& word : split(damages, " ")) {
        Dict<int, int> each;
        // The units are asked for anew before each hit, since the one before may have felled the
        // boss and brought up the next.
        for (auto& unit : road.units()) each.set(unit->ENEMY_ID, readInt(word).value_or(0));
        road.hit(mates[i++ % mates.size()], each, player.game.now());
    }
}

// Sets the counter that a start raises, without marking any cards as used.
void setRaidFights(Player& player, const Text& count) { Raids::today(player).FIGHTS = readInt(count).value_or(0); }

const Preparations raidPreparations{{"raidBoss", placeRaidBoss}, {"raidHits", dealRaidHits}, {"raidFights", setRaidFights}};
}  // namespace
