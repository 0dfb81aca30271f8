#include "server/guild/Habits.h"

#include "engine/base/Format.h"
#include "server/Game.h"
#include "server/guild/Membership.h"
#include "server/rules/Neighbours.h"

/// Something that a neighbour may say in a chat.
struct S_GUILD_TALK : Record<S_GUILD_TALK> {
    TXT(CUE, "");
    TXT(HEARD, "");    // words parted by blanks: it answers lines with one of them, unless a row above does
    TXT(TEXT, "");     // {0} is the name of whom it is said to
    INT(STAMP_ID, 0);  // in the place of a text
};

/// Something that a neighbour is going to do.
struct W_GUILD_PLAN : Record<W_GUILD_PLAN> {
    TXT(DATE, "");
    TXT(DEED, "");    // "decide", "consider", "apply", or a cue for what to say
    INT(USER_ID, 0);  // whom it is about
    TXT(HEARD, "");
};

namespace {
using Membership::Result;
using Membership::State;

constexpr int daysRemembered = 3;  // what they would have done before is left out
constexpr int minute = 60, hour = 60 * minute;

Chance chanceAt(const GuildHall& guild, const DateTime& when, int userId) {
    return Chance({guild.game.seed(), guild.id(), when.toUnix(), userId});
}

/// For some moment between so many seconds after another.
W_GUILD_PLAN& plan(const GuildHall& guild, const char* deed, int userId, const DateTime& after, int soonest, int latest) {
    W_GUILD_PLAN& added = *guild.tables.add<W_GUILD_PLAN>();
    added.DATE = (after + TimeSpan::ofSeconds(chanceAt(guild, after, userId + soonest).between(soonest, latest))).text();
    added.DEED = deed;
    added.USER_ID = userId;
    return added;
}

void planDay(const GuildHall& guild, const DateTime& midnight) {
    constexpr int percentOfApplicants = 60;
    constexpr int percentOfTalk[] = {55, 75, 95};  // by policy
    struct Hours {
        const char* cue;
        int from, to;
    };
    Chance chance = chanceAt(guild, midnight, 0);
    for (auto [cue, from, to] : {Hours{"morning", 6, 9}, {"noon", 12, 15}, {"evening", 18, 20}, {"night", 21, 23}})
        if (chance.percent(percentOfTalk[std::clamp(guild.head.POLICY, 0, 2)]))
            plan(guild, cue, 0, midnight, from * hour, to * hour);
    if (chance.percent(percentOfApplicants)) plan(guild, "apply", 0, midnight, 8 * hour, 22 * hour);
}

/// Those for the first words of the table that were heard, or else those for any.
ListOf<S_GUILD_TALK> fittingTalk(Game& game, const W_GUILD_PLAN& due) {
    ListOf<S_GUILD_TALK> apt, general;
    const auto isHeard = [&](auto& word) { return due.HEARD.find(word) != Text::npos; };
    for (auto& talk : game.tables().all(&S_GUILD_TALK::CUE, due.DEED)) {
        if (talk->HEARD.empty())
            general.push_back(talk);
        else if (apt.empty() ? std::ranges::any_of(split(talk->HEARD, " "), isHeard) : talk->HEARD == apt.front()->HEARD)
            apt.push_back(talk);
    }
    return apt.empty() ? general : apt;
}

/// A newcomer introduces himself; all else is said by any other neighbour, while whom it is said to is still there.
void speak(const GuildHall& guild, const W_GUILD_PLAN& due, const DateTime& when) {
    using Type = ZT_GuildDef::E_CHAT_TYPE;
    if (due.USER_ID && !guild.holds(due.USER_ID, State::SUBSCRIDE)) return;
    std::vector<int> speakers = guild.neighbourIds();
    std::erase_if(speakers, [&](int id) { return (id == due.USER_ID) != (due.DEED == "hello"); });
    const ListOf<S_GUILD_TALK> choices = fittingTalk(guild.game, due);
    if (speakers.empty() || choices.empty()) return;
    Chance chance = chanceAt(guild, when, due.USER_ID);
    const S_GUILD_TALK& talk = *choices[chance.below(int(choices.size()))];
    const int speaker = speakers[chance.below(int(speakers.size()))];
    if (talk.STAMP_ID) return guild.write(speaker, Type::STAMP, toText(talk.STAMP_ID), when);
    guild.write(speaker, Type::MESSAGE, replaceAll(talk.TEXT, "{0}", Membership::userName(guild.game, due.USER_ID)), when);
}

/// The leader of a guild of neighbours answers an application.
void decide(const GuildHall& guild, int userId, const DateTime& when) {
    Player* applicant = guild.game.player(userId);
    const auto known = guild.game.tables().find(&S_GUILD::ID, guild.id());
    if (!applicant || !known || !guild.holds(userId, State::APPLYING)) return;
    const bool hasRoom = Membership::obstacle(guild, userId, when) == Result::SUCCESS,
               isWanted = applicant->status.LV >= known->LEAST_LV;
    if (hasRoom && isWanted)
        Membership::admit(guild, userId, when);
    else
        Membership::drop(guild, userId);
    Membership::notify(guild.game, userId, !isWanted ? Result::DESMISSAL : hasRoom ? Result::WELCOME_GUILD : Result::OVER_MEMBER);
}

/// A scouted neighbour answers.
void consider(const GuildHall& guild, int userId, const DateTime& when) {
    const auto neighbour = guild.game.tables().find(&S_NEIGHBOUR::USER_ID, userId);
    if (!neighbour || !guild.holds(userId, State::SCOUT)) return;
    if (neighbour->MANNER != "shy" && Membership::obstacle(guild, userId, when) == Result::SUCCESS)
        return Membership::admit(guild, userId, when);
    Membership::drop(guild, userId);
}

/// A neighbour without a guild knocks at that of a real account. They leave half of its room to others.
void knock(const GuildHall& guild, const DateTime& when) {
    constexpr size_t mostNeighbours = ZT_GuildDef::LENGTH_MEMBER_MAX / 2, mostWaiting = 3, choices = 4;
    Player* leader = guild.game.player(guild.leaderId());
    const size_t waiting = std::ranges::count_if(guild.seats(), [&](auto& seat) {
        return seat->SUBSCRIBE_STATE == int(State::APPLYING) && !Membership::isExpired(guild.game, *seat);
    });
    if (!leader || guild.isFull() || guild.neighbourIds().size() >= mostNeighbours || waiting >= mostWaiting) return;
    ListOf<S_NEIGHBOUR> free = Neighbours::byNearness(*leader);
    std::erase_if(free, [&](auto& one) {
        return one->MANNER == "shy" || guild.seat(one->USER_ID) || Guilds::idOf(guild.game, one->USER_ID);
    });
    if (free.empty()) return;
    const int userId = free[chanceAt(guild, when, 0).below(int(std::min(free.size(), choices)))]->USER_ID;
    if (guild.head.SUBSCRIPTION == int(ZT_GuildDef::E_GUILD_SUBSCRIPTION::AUTO)) return Membership::admit(guild, userId, when);
    Membership::offer(guild, userId, State::APPLYING, when);
}

void carryOut(const GuildHall& guild, const W_GUILD_PLAN& due) {
    const DateTime when = DateTime::parse(due.DATE).value_or(guild.game.now());
    if (due.DEED == "decide") return decide(guild, due.USER_ID, when);
    if (due.DEED == "consider") return consider(guild, due.USER_ID, when);
    if (due.DEED == "apply") return knock(guild, when);
    speak(guild, due, when);
}

void scoutOnSomeDays(Player& player) {
    constexpr int percentOfDays = 50;
    constexpr size_t mostOffers = 3;
    const int today = Calendar::day(player.game.now()), last = std::exchange(player.one<P_GUILD>().SCOUTED_DAY, today);
    if (!last || Guilds::idOf(player.game, player.id()) || player.status.IS_TUTORIAL_DONE != 1) return;
    for (int day = std::max(last, today - daysRemembered) + 1; day <= today; ++day) {
        Chance chance({player.game.seed(), player.id(), day, percentOfDays});
        ListOf<S_GUILD> keen = player.tables().all<S_GUILD>();
        std::erase_if(keen, [&](auto& one) { return one->LEAST_LV > player.status.LV; });
        if (keen.empty() || !chance.percent(percentOfDays) || Membership::tiesOf(player, State::SCOUT).size() >= mostOffers)
            continue;
        const GuildHall guild = *Membership::open(player.game, keen[chance.below(int(keen.size()))]->ID);
        if (!guild.seat(player.id()) && !guild.isFull())
            Membership::offer(guild, player.id(), State::SCOUT, player.game.now().date().addDays(day - today));
    }
}
}  // namespace

namespace GuildHabits {
void catchUp(const GuildHall& guild) {
    const DateTime now = guild.game.now();
    const int today = Calendar::day(now);
    for (int day = std::max(guild.head.PLANNED_DAY, today - daysRemembered) + 1; day <= today; ++day)
        planDay(guild, now.date().addDays(day - today));
    guild.head.PLANNED_DAY = std::max(guild.head.PLANNED_DAY, today);

    ListOf<W_GUILD_PLAN>& plans = guild.tables.rows<W_GUILD_PLAN>();
    while (!plans.empty()) {
        const auto first = std::ranges::min_element(plans, {}, [](auto& one) { return std::string_view(one->DATE); });
        if ((*first)->DATE > now.text()) break;
        const Ref<W_GUILD_PLAN> due = *first;
        plans.erase(first);
        carryOut(guild, *due);
    }
    // A neighbour who has knocked at several doors stays where he was let in first.
    std::erase_if(guild.seats(), [&](auto& seat) {
        return seat->SUBSCRIBE_STATE != int(State::SUBSCRIDE) && Guilds::idOf(guild.game, seat->USER_ID);
    });
}

void catchUp(Player& player) {
    for (auto& tie : ListOf<P_GUILD_TIE>(player.rows<P_GUILD_TIE>())) Guilds::find(player.game, tie->GUILD_ID);
    scoutOnSomeDays(player);
}

void onFounded(const GuildHall& guild) {
    guild.head.PLANNED_DAY = Calendar::day(guild.game.now());
    plan(guild, "apply", 0, guild.game.now(), 3 * minute, 10 * minute);
}

void onApplied(const GuildHall& guild, int userId) {
    plan(guild, "decide", userId, guild.game.now(), 2 * minute, 10 * minute);
}
void onScouted(const GuildHall& guild, int userId) {
    plan(guild, "consider", userId, guild.game.now(), 2 * minute, 20 * minute);
}

void onJoined(const GuildHall& guild, int userId, const DateTime& when) {
    plan(guild, "hello", userId, when, 10, 30);
    plan(guild, "greet", userId, when, 31, 90);
    plan(guild, "cheer", userId, when, 91, 4 * minute);
}

/// Several lines in a row get one answer, to the last of them.
void onSaid(const GuildHall& guild, int userId, const Text& words) {
    std::erase_if(guild.tables.rows<W_GUILD_PLAN>(),
                  [userId](auto& one) { return one->DEED == "answer" && one->USER_ID == userId; });
    if (words.empty())
        plan(guild, "answer", userId, guild.game.now(), 15, minute).HEARD = "スタンプ";
    else
        plan(guild, "answer", userId, guild.game.now(), 20, 2 * minute).HEARD = words;
}
}  // namespace GuildHabits
