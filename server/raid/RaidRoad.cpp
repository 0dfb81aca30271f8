/*
 * Keeps a guild's progress through an endless row of bosses and brings it up to date whenever a
 * road is opened. The constructor first closes rounds that are over, then replays the neighbours'
 * attacks since the last look. Players and neighbours both deal damage through hit, which writes
 * wounds, log, scores and combo, and after a fall shares the victory and moves on. Each guild
 * keeps its members' scores in its own tables, while the guilds' totals lie in tables shared by
 * round. Ranking opens the rivals' roads too, so the state must be consistent before that happens.
 */
#include "server/raid/RaidRoad.h"

#include <set>

#include "engine/base/Format.h"
#include "server/Game.h"
#include "server/guild/Membership.h"
#include "server/rules/Deeds.h"
#include "server/rules/Neighbours.h"

/// The bosses of one round whose reward a player has had: another guild's victory over the same one brings him nothing.
struct P_RAID_VICTORY : Record<P_RAID_VICTORY> {
    INT(ROUND, 0);
    INT(STEP, 0);
};

namespace {
// The limit of ranked guilds also holds for the list of members, as setScore cuts both.
constexpr size_t hitsKept = 50, newsKept = 5, guildsRanked = 100;
constexpr int roundsRemembered = 4;  // what the neighbours have done before is left out
constexpr int longestCombo = 10;  // each attack of it adds a tenth
constexpr int neighbourTriesOfDay = 2, neighbourTryPercent = 65;
constexpr TimeSpan settlingIn{3'600'000};  // before a neighbour who has joined first attacks

// Each round has its own shared tables, so the old standings can still be read after a guild has
// begun the next round.
ListOf<W_RAID_SCORE>& scoresOfRound(Game& game, int round) { return game.shared(format("raid/{0}", round)).rows<W_RAID_SCORE>(); }

// The user must have a seat in the guild. A date that can't be read counts as the default
// DateTime.
DateTime memberSince(const GuildHall& guild, int userId) { return DateTime::parse(guild.seat(userId)->INS_DATE).value_or(DateTime()); }

// The place counted from 1 in a list that is already sorted, or 0 for an id that isn't in it.
int rankAmong(const ListOf<W_RAID_SCORE>& scores, int id) {
    const auto place = std::ranges::find(scores, id, [](auto& score) { return score->ID; });
    return place == scores.end() ? 0 : int(place - scores.begin()) + 1;
}

void setScore(ListOf<W_RAID_SCORE>& scores, int id, int64_t damage) {
    Ref<W_RAID_SCORE> score = scores.find(&W_RAID_SCORE::ID, id);
    if (!score) score = scores.emplace_back(make<W_RAID_SCORE>());
    score->ID = id;
    score->DAMAGE = int(std::min<int64_t>(damage, INT32_MAX));
    // The sort is stable, so whoever catches up to an equal score stays behind the one who had it
    // first.
    std::ranges::stable_sort(scores, std::greater(), [](auto& one) { return one->DAMAGE; });
    // One call adds at most one row, so taking off one is enough. That may be the new row itself.
    if (scores.size() > guildsRanked) scores.pop_back();
}

void addDamage(const GuildHall& guild, int round, int userId, int damage) {
    ListOf<W_RAID_SCORE>& members = guild.tables.rows<W_RAID_SCORE>();
    const Ref<W_RAID_SCORE> his = members.find(&W_RAID_SCORE::ID, userId);
    setScore(members, userId, int64_t(damage) + (his ? his->DAMAGE : 0));
    // The guild's score is summed anew from its members, in 64 bits because each of them may be
    // near the 32-bit limit. setScore caps the result.
    int64_t total = 0;
    for (auto& member : members) total += member->DAMAGE;
    setScore(scoresOfRound(guild.game, round), guild.id(), total);
}

// When the list is full the oldest news makes room. The caller fills in the rest of the row.
P_RAID_NEWS& addRaidNews(Player& player, int raidEnemyId) {
    if (player.rows<P_RAID_NEWS>().size() >= newsKept) player.rows<P_RAID_NEWS>().erase(player.rows<P_RAID_NEWS>().begin());
    P_RAID_NEWS& news = *player.add<P_RAID_NEWS>();
    news.RAID_ENEMY_ID = raidEnemyId;
    return news;
}

void presentAll(Player& player, std::string_view goods, const Text& message) {
    for (const Good& good : Goods::parse(goods)) Goods::givePresent(player, good, message);
}

bool claimVictory(Player& player, const RaidBoss& boss) {
    std::erase_if(player.rows<P_RAID_VICTORY>(), [&boss](auto& victory) { return victory->ROUND < boss.round; });
    // True the first time only. In round 7 a new row for step 3 gives back 0 and takes 7; a later
    // victory over that step finds 7 and brings nothing.
    return std::exchange(player.row(&P_RAID_VICTORY::STEP, boss.step).ROUND, boss.round) != boss.round;
}

/// To those who were members at its end.
void givePrizes(const GuildHall& guild, int round, const DateTime& end, ListOf<W_RAID_SCORE> fighters) {
    // The seat is checked before memberSince, which needs one. Ids without a player drop out here
    // as well.
    std::erase_if(fighters, [&](auto& fighter) {
        return !guild.game.player(fighter->ID) || !guild.holds(fighter->ID, Membership::State::SUBSCRIDE) || memberSince(guild, fighter->ID) > end;
    });
    if (fighters.empty()) return;
    const int rank = rankAmong(RaidRoad::standings(guild.game, round), guild.id());
    const ListOf<S_RAID_PRIZE> prizes = guild.game.tables().all<S_RAID_PRIZE>();
    // The first row whose RANK reaches the guild's: with rows for 1, 3 and 10, rank 2 earns the
    // one for 3. Rank 0 would match the first row too, hence the check that follows.
    const auto prize = std::ranges::find_if(prizes, [rank](auto& one) { return rank <= one->RANK; });
    if (rank == 0 || prize == prizes.end()) return;
    for (auto& fighter : fighters) presentAll(*guild.game.player(fighter->ID), (*prize)->GOODS, format("ギルドレイド {0}位の報酬です", rank));
}
}  // namespace

RaidRoad::RaidRoad(const GuildHall& guild) : guild(guild), round(guild.game.tables().period("raid")), state(guild.tables.one<W_RAID>()) {
    while (state.ROUND < round.number) beginRound();
    // Attacks stop at the end of the round, even if the road is opened long after it.
    if (state.ROUND == round.number) catchUp(std::min(guild.game.now(), round.end));
}

void RaidRoad::beginRound() {
    const DateTime end = DateTime::parse(state.END_DATE).value_or(DateTime());
    // The old round is played to its end before its scores are taken. A new guild has no dates
    // yet, so nothing happens for it.
    catchUp(end);
    Period next = round;
    // Steps back from the present round to the next one due. Coming from 8 with 10 running it
    // stops at 9; from 3 it stops at 6, as older rounds are left out. A new guild, at -1, starts
    // with the present one.
    while (state.ROUND >= 0 && next.number > std::max(state.ROUND + 1, round.number - roundsRemembered))
        next = guild.game.tables().period("raid", next.start - TimeSpan{1000});
    // The round is changed before the prizes are given, so a road opened on the way finds this
    // guild already moved on and doesn't begin the round twice.
    const int over = std::exchange(state.ROUND, next.number);
    const ListOf<W_RAID_SCORE> fighters = guild.tables.rows<W_RAID_SCORE>();
    guild.tables.rows<W_RAID_SCORE>().clear();
    guild.tables.rows<W_RAID_HIT>().clear();
    state.END_DATE = next.end.text();
    state.CAUGHT_UP = next.start.text();
    moveTo(1);
    givePrizes(guild, over, end, fighters);  // last, for it opens the others' roads, which may lead back to this one
}

ListOf<L_TEMP_ENEMY_DETAIL> RaidRoad::units() const {
    ListOf<L_TEMP_ENEMY_DETAIL> all = boss().units();
    for (auto& unit : all) {
        // A boss whose table was changed keeps a point, so that somebody can fell it.
        const Ref<W_RAID_WOUND> wound = guild.tables.rows<W_RAID_WOUND>().find(&W_RAID_WOUND::ENEMY_ID, unit->ENEMY_ID);
        if (wound) unit->HP = std::max(unit->HP - wound->DAMAGE, unit->PARENT_ID == 0 ? 1 : 0);
        unit->IS_DEFEAT = unit->HP == 0;
    }
    return all;
}

int RaidRoad::hpLeft() const {
    int hp = 0;
    for (auto& unit : units()) hp += unit->HP;
    return hp;
}

// The rate is 1.0 without a combo, 1.3 after three attacks, and stays at 2.0 from ten on.
float RaidRoad::comboRate() const { return float(10 + std::min(state.COMBO, longestCombo)) / 10; }

void RaidRoad::moveTo(int step, int hp) {
    state.STEP = step;
    state.COMBO = state.LAST_USER_ID = 0;
    // The wounds go first, so that the sums below start from a whole boss.
    guild.tables.rows<W_RAID_WOUND>().clear();
    if (hp <= 0) return;
    const int64_t whole = hpLeft();
    // The wanted hit points are spread by each unit's share: for 300 of 1000, a unit with 600
    // keeps 180 and gets a wound of 420. Asking for more than the whole leaves no wound.
    for (auto& unit : units()) guild.tables.row(&W_RAID_WOUND::ENEMY_ID, unit->ENEMY_ID).DAMAGE = unit->HP - int(std::min<int64_t>(hp, whole) * unit->HP / whole);
}

void RaidRoad::hit(int userId, const Dict<int, int>& damages, const DateTime& when) {
    const RaidBoss target = boss();
    int dealt = 0;
    bool isFelled = false;
    for (auto& unit : units()) {
        const int lost = std::clamp(damages.get(unit->ENEMY_ID), 0, unit->HP);
        guild.tables.row(&W_RAID_WOUND::ENEMY_ID, unit->ENEMY_ID).DAMAGE += lost;
        dealt += lost;
        // The boss falls when a unit without a parent loses its last point, even if parts of it
        // still stand.
        isFelled |= unit->PARENT_ID == 0 && lost == unit->HP;
    }
    if (Player* player = guild.game.player(userId)) {
        P_RAID_NEWS& news = addRaidNews(*player, target.id());
        // Parts that still stand don't count once the boss has fallen, so the result shows 0.
        news.HP = isFelled ? 0 : hpLeft();
        news.TOTAL_ATTACK_HP = dealt;
        Deeds::count(*player, "raid.damage", dealt);
    }
    // A battle without damage has left its news by now, but gets no line in the log, no score and
    // no combo.
    if (dealt == 0) return;

    ListOf<W_RAID_HIT>& log = guild.tables.rows<W_RAID_HIT>();
    if (log.size() >= hitsKept) log.pop_back();
    W_RAID_HIT& line = **log.insert(log.begin(), make<W_RAID_HIT>());
    line.USER_ID = userId;
    line.USER_NAME = Membership::userName(guild.game, userId);
    line.ENEMY_NAME = target.row->ENEMY_NAME;
    line.ATTACK_HP = dealt;
    line.IS_LAST_ATTACK = isFelled;
    line.DATE = when.text();
    addDamage(guild, state.ROUND, userId, dealt);
    // The combo grows when the attacker differs from the last one: A, A, B, A makes 3.
    state.COMBO += std::exchange(state.LAST_USER_ID, userId) != userId;
    if (!isFelled) return;
    // This has to come before moveTo, because it reads the fallen boss from the present step.
    shareVictory(userId, when);
    moveTo(state.STEP + 1);
}

void RaidRoad::shareVictory(int victorId, const DateTime& when) {
    const RaidBoss fallen = boss();
    const Text name = format("{0}（{1}周目）", fallen.row->ENEMY_NAME, fallen.loop);
    for (int memberId : guild.memberIds()) {
        Player* member = guild.game.player(memberId);
        // The blow may lie in the past when neighbours are caught up on, so whoever joined after
        // it gets no share.
        if (!member || (memberId != victorId && memberSince(guild, memberId) > when)) continue;
        if (memberId == victorId) guild.announce(format("{0}さんが{1}を倒しました！", member->status.USER_NAME, name));
        if (!claimVictory(*member, fallen)) continue;
        presentAll(*member, fallen.row->REWARD, name + "の討伐報酬です");
        Deeds::count(*member, "raid.victory");
        if (memberId == victorId)
            presentAll(*member, fallen.row->LAST_BLOW, name + "のとどめ報酬です");
        else
            addRaidNews(*member, fallen.id()).VICTOR_ID = victorId;
    }
}

// --- the neighbours ---

void RaidRoad::catchUp(const DateTime& until) {
    constexpr int secondsOfDay = 86'400;
    const DateTime from = DateTime::parse(state.CAUGHT_UP).value_or(until);
    if (until <= from) return;
    const bool wereAlwaysThere = bool(guild.game.tables().find(&S_GUILD::ID, guild.id()));
    std::vector<std::pair<DateTime, int>> attacks;
    for (int userId : guild.neighbourIds()) {
        const DateTime settled = wereAlwaysThere ? DateTime() : memberSince(guild, userId) + settlingIn;
        for (DateTime day = from.date(); day <= until; day = day.addDays(1)) {
            // The seed depends on player and day alone, so every look at the same day finds the
            // same tries, however often the road is opened.
            Chance chance({guild.game.seed(), userId, Calendar::day(day)});
            for (int i = 0; i < neighbourTriesOfDay; ++i) {
                const DateTime when = day + TimeSpan::ofSeconds(chance.below(secondsOfDay));
                // Both numbers are drawn before the times are compared. Otherwise the later draws
                // would depend on when somebody looked.
                if (chance.percent(neighbourTryPercent) && when > std::max(from, settled) && when <= until) attacks.emplace_back(when, userId);
            }
        }
    }
    // The attacks of all neighbours are put in order of time, since combo, last blow and log
    // depend on it.
    std::ranges::sort(attacks);
    for (auto [when, userId] : attacks) letNeighbourHit(userId, Chance({guild.game.seed(), userId, when.toUnix()}), when);
    if (!attacks.empty()) state.CAUGHT_UP = attacks.back().first.text();  // so that a mere look writes nothing
}

void RaidRoad::letNeighbourHit(int userId, Chance chance, const DateTime& when) {
    const int level = guild.game.tables().find(&S_NEIGHBOUR::USER_ID, userId)->LV;
    // A neighbour of level 10 has a base of 4000; with a draw of 100 and a combo of 5 he deals
    // 6000.
    const int damage = int(float((1500 + level * 250) * chance.between(70, 130) / 100) * comboRate());
    ListOf<L_TEMP_ENEMY_DETAIL> standing = units();
    std::erase_if(standing, [](auto& unit) { return unit->IS_DEFEAT; });
    // The list can't be empty, because units leaves the boss itself at least one point.
    hit(userId, {{standing[chance.below(int(standing.size()))]->ENEMY_ID, damage}}, when);
}

// --- the ranking ---

ListOf<W_RAID_SCORE> RaidRoad::standings(Game& game, int round) {
    const std::vector<int> known = Guilds::neighbourGuildIds(game);
    std::set<int> ids(known.begin(), known.end());
    // Guilds that fought in recent rounds are opened too, even if they have no score in this one
    // yet.
    for (int lately = round - roundsRemembered; lately <= round; ++lately)
        for (auto& score : scoresOfRound(game, lately)) ids.insert(score->ID);
    std::vector<RaidRoad> rivals;
    for (int id : ids) {
        const auto rival = Membership::open(game, id);
        const bool isOpened = rival && (!game.isAhead() || rival->neighbourIds().size() == rival->memberIds().size());
        if (isOpened) rivals.emplace_back(*Guilds::find(game, id));
    }
    // The ranks are given after every road is open, since opening one guild can still move it past
    // another.
    for (const RaidRoad& rival : rivals) rival.guild.head.RANK = rankAmong(scoresOfRound(game, rival.state.ROUND), rival.guild.id());
    return scoresOfRound(game, round);
}

int RaidRoad::updateRank() { return guild.head.RANK = rankAmong(standings(guild.game, state.ROUND), guild.id()); }
