// Guilds and their chat. Each request tells its outcome as the result's "GUILD_CODE".

#include "engine/base/Format.h"
#include "server/Game.h"
#include "server/friends/Friends.h"
#include "server/guild/Habits.h"
#include "server/guild/Membership.h"
#include "server/rules/Decks.h"
#include "server/rules/Deeds.h"
#include "server/rules/Goods.h"
#include "server/rules/Prepared.h"
#include "server/rules/Words.h"

namespace {
using Membership::Result;
using Membership::State;

// --- what clients are told ---

Ref<L_GUILD> describeGuild(const GuildHall& guild, Player& viewer) {
    const auto row = joined<L_GUILD>(guild.head);
    // The row is made for one viewer: it tells the state of his own seat, or 0 without one, so it
    // does not fit anybody else.
    const auto his = guild.seat(viewer.id());
    row->LEADER_ID = guild.leaderId();
    row->LEADER_NAME = Membership::userName(guild.game, row->LEADER_ID);
    row->SUBSCRIBE_STATE = his ? his->SUBSCRIBE_STATE : 0;
    row->MEMBER = int(guild.memberIds().size());
    return row;
}

ListOf<L_GUILD> describeGuilds(const std::vector<GuildHall>& guilds, Player& viewer) {
    ListOf<L_GUILD> rows;
    for (const GuildHall& guild : guilds) rows.push_back(describeGuild(guild, viewer));
    return rows;
}

/// Only its leader learns who applies and who is scouted.
ListOf<L_GUILD_MEMBER> describeSeats(const GuildHall& guild, Player& viewer) {
    ListOf<L_GUILD_MEMBER> rows;
    for (auto& seat : guild.seats()) {
        // Expired seats are left out even for the leader, and so is a user for whom
        // Friends::describe() gives nothing.
        const bool isSeen = seat->SUBSCRIBE_STATE == int(State::SUBSCRIDE) || viewer.id() == guild.leaderId();
        const auto other =
            isSeen && !Membership::isExpired(guild.game, *seat) ? Friends::describe(viewer, seat->USER_ID) : Ref<L_FRIEND>();
        if (!other) continue;
        L_GUILD_MEMBER& row = *rows.emplace_back(joined<L_GUILD_MEMBER>(*other, *seat));
        row.USER_NAME = other->FRIEND_NAME;
        row.GUILD_ID = guild.id();
        row.FIGHTING_POWER = Membership::powerOf(guild.game, seat->USER_ID);
    }
    return rows;
}

/// Those of category 0 are everybody's.
ListOf<L_CHAT_STAMP> stampsOf(Player& player) {
    // Owning a stamp is not enough; its dates must include the present. sendChat() checks against
    // this same list, so what may be sent is what is shown here.
    ListOf<L_CHAT_STAMP> rows;
    for (auto& stamp : player.tables().all<M_CHAT_STAMP>())
        if ((stamp->CATEGORY == 0 || Goods::owned(player, Good::stamp, stamp->ID)) &&
            Calendar::within(player.game.now(), stamp->START_DATE, stamp->END_DATE))
            rows.emplace_back(joined<L_CHAT_STAMP>(*stamp))->STAMP_ID = stamp->ID;
    return rows;
}
const View stampView(stampsOf);

/// The young guilds of real accounts, then the neighbours': first the most demanding that would take him.
std::vector<GuildHall> guildsOnOffer(Player& player) {
    std::vector<int> ids = Membership::youngGuildIds(player.game);
    ListOf<S_GUILD> known = player.tables().all<S_GUILD>();
    const int level = player.status.LV;
    // Guilds beyond his level go last, and in both groups the nearest comes first. At level 20,
    // least levels of 5, 15, 25 and 40 are ordered 15, 5, 25, 40. Equal ones keep the order of the
    // table.
    std::ranges::stable_sort(known, {},
                             [level](auto& one) { return std::pair(one->LEAST_LV > level, std::abs(level - one->LEAST_LV)); });
    for (auto& one : known) ids.push_back(one->ID);
    std::vector<GuildHall> guilds;
    // open() gives each guild as it is stored, so making the list does not carry out what
    // neighbours have planned. Full guilds and those that no longer open are left out.
    for (int id : ids)
        if (const auto guild = Membership::open(player.game, id); guild && !guild->isFull()) guilds.push_back(*guild);
    return guilds;
}

void tellOutcome(Request& request, Result result) {
    request.reply.setResult("GUILD_CODE", int(result));
}

/// What others have decided about him; he hears it once.
Result takeNotice(Player& player, Result otherwise) {
    // Reading and clearing are one step; `otherwise` is the answer when there is no news.
    const int notice = std::exchange(player.one<P_GUILD>().NOTICE, 0);
    return notice ? Result(notice) : otherwise;
}

/// A request that is answered with its outcome and with how the player stands afterwards.
template <Result (*act)(Request&)>
void withStanding(Request& request) {
    // Answers that have fallen due are given first, so `act` judges him as he stands now: an
    // application accepted in the meantime makes him a member before he can found a guild of his
    // own. Guilds::send() comes last and so shows what `act` has changed.
    GuildHabits::catchUp(request.player);
    const Result result = act(request);
    if (result == Result::WELCOME_GUILD) request.player.one<P_GUILD>().NOTICE = 0;  // or the menu would welcome him again
    tellOutcome(request, result);
    Guilds::send(request);
}

// --- what players type ---

/// On one line, and without blanks around it.
Text typedLine(Request& request, std::string_view name) {
    Text text = request.text(name);
    // The letter is taken as unsigned because bytes beyond ASCII are negative where char is
    // signed; they would pass for control characters and be blanked. Tabs and line breaks do
    // become blanks, and those at the ends are trimmed afterwards.
    std::ranges::replace_if(
        text, [](unsigned char letter) { return letter < ' '; }, ' ');
    return trimmed(text);
}

// Emptiness is judged first, so a text of nothing but blanks, which typedLine() has trimmed away,
// gets SPACE_WORD. A text of exactly `longest` still passes.
Result judgeWords(const Text& text, int longest) {
    if (text.empty()) return Result::SPACE_WORD;
    if (length16(text) > longest) return Result::OVER_WORD;
    return Words::isForbidden(text) ? Result::NG_WORD : Result::SUCCESS;
}

// The value is an index into the labels: with three of them 0 to 2 pass, and 3 fails the
// requirement.
int chosen(Request& request, std::string_view name, const auto& labels) {
    const int value = request.whole(name);
    require(value >= 0 && value < std::ssize(labels));
    return value;
}

// --- without a guild ---

Result lookIn(Request& request) {
    const bool isMember = Guilds::of(request.player).has_value();
    // A member gets the list too, but an empty one, and the guilds on offer are not worked out for
    // him.
    request.reply.setRows("L_GUILD_RECOMMEND",
                          isMember ? ListOf<L_GUILD>() : describeGuilds(guildsOnOffer(request.player), request.player));
    // News that waited in NOTICE, such as a refusal, is told here in the place of SUCCESS.
    return takeNotice(request.player, Result::SUCCESS);
}

void getGuild(Request& request) {
    // Without an id this is a look into the menu, answered with his standing and any notice. With
    // an id it only describes that guild and leaves a waiting notice alone.
    if (request.parameters["GUILD_ID"].isNone()) return withStanding<lookIn>(request);
    const auto guild = Guilds::find(request.game, request.whole("GUILD_ID"));
    tellOutcome(request, guild ? Result::SUCCESS : Result::DISSOLVED);
    if (guild) request.reply.set(describeGuilds({*guild}, request.player)).set(describeSeats(*guild, request.player));
}

/// By its id or its whole name; by a part of the name among those on offer.
Result searchGuild(Request& request) {
    Player& player = request.player;
    const Text name = typedLine(request, "GUILD_NAME");
    // A typed name wins, and the id is not even read then. An unknown name gives 0, and the search
    // by a part of it follows.
    const int id = name.empty() ? request.whole("GUILD_ID") : Membership::idByName(request.game, name);
    std::vector<GuildHall> found;
    if (const auto guild = Guilds::find(request.game, id)) found.push_back(*guild);
    // POLICY and CONDITION_TYPE narrow only this search. A guild found by its id or whole name is
    // shown whatever they say.
    if (found.empty() && !name.empty())
        for (const GuildHall& guild : guildsOnOffer(player))
            if (guild.head.NAME.find(name) != Text::npos && guild.head.POLICY == request.whole("POLICY") &&
                guild.head.SUBSCRIPTION == request.whole("CONDITION_TYPE"))
                found.push_back(guild);
    request.reply.setRows("L_GUILD_SEARCH", describeGuilds(found, player));
    // Members are told of the first guild only, however many were found.
    request.reply.setRows("L_GUILD_MEMBER_SEARCH",
                          found.empty() ? ListOf<L_GUILD_MEMBER>() : describeSeats(found.front(), player));
    return Guilds::of(player) ? Result::WELCOME_GUILD : Result::SUCCESS;
}

Result createGuild(Request& request) {
    using namespace ZT_GuildDef;
    Player& player = request.player;
    const Text name = typedLine(request, "GUILD_NAME"), comment = typedLine(request, "COMMENT");
    const int policy = chosen(request, "POLICY", LABEL_POLICY),
              subscription = chosen(request, "CONDITION_TYPE", LABEL_SUBSCRIPTION);
    if (Guilds::of(player)) return Result::WELCOME_GUILD;
    // Both texts are judged, but the first failure is the one told, so a bad name hides a bad
    // comment.
    for (Result verdict : {judgeWords(name, LENGTH_GUILD_NAME_MAX), judgeWords(comment, LENGTH_COMMENT_MAX)})
        if (verdict != Result::SUCCESS) return verdict;
    // This covers the neighbours' guilds as well as founded ones. found() does not ask again and
    // would point the link of a name in use to the new guild.
    if (Membership::idByName(request.game, name)) return Result::CONFLICT_GUILD_NAME;
    if (Membership::mustWait(player, request.game.now())) return Result::PENALTY_TIME;
    Membership::found(player, name, policy, subscription, comment);
    return Result::SUCCESS;
}

Result applyToGuild(Request& request) {
    Player& player = request.player;
    const DateTime now = request.game.now();
    if (Guilds::of(player)) return Result::APPROVED;
    const auto guild = Guilds::find(request.game, request.whole("GUILD_ID"));
    if (!guild) return Result::DISSOLVED;
    // One application at a time. tiesOf() leaves out expired ones, so after seven days without an
    // answer he may apply elsewhere.
    if (!Membership::tiesOf(player, State::APPLYING).empty()) return Result::APPLYING;
    // A level below LEAST_LV is no obstacle here; decide() weighs it when the leader of a
    // neighbours' guild answers.
    if (const Result obstacle = Membership::obstacle(*guild, player.id(), now); obstacle != Result::SUCCESS) return obstacle;
    // This must be known before offer() below, which would replace the scouted seat by an
    // applicant's. Who has a valid offer gets in at once, even where the leader otherwise judges
    // applications.
    const bool isInvited =
        guild->holds(player.id(), State::SCOUT) && !Membership::isExpired(request.game, *guild->seat(player.id()));
    if (isInvited || guild->head.SUBSCRIPTION == int(ZT_GuildDef::E_GUILD_SUBSCRIPTION::AUTO))
        return Membership::admit(*guild, player.id(), now), Result::WELCOME_GUILD;
    Membership::offer(*guild, player.id(), State::APPLYING, now);
    player.one<P_GUILD>().NOTICE = 0;  // of an earlier application
    // The answer is planned for two to ten minutes later. It takes effect only in a neighbours'
    // guild; in a founded one decide() finds no S_GUILD row and leaves the application to the
    // leader.
    GuildHabits::onApplied(*guild, player.id());
    return Result::SUCCESS;
}

/// He takes back his application, or turns an offer down.
template <State state, Result whenGone>
Result giveUpSeat(Request& request) {
    // He may have been let in since he last looked; then there is nothing left to give up.
    if (Guilds::of(request.player)) return Result::WELCOME_GUILD;
    const auto guild = Guilds::find(request.game, request.whole("GUILD_ID"));
    if (!guild) return Result::DISSOLVED;
    // The seat went before he could give it up. `whenGone` names the cause: DESMISSAL for an
    // application, CANCEL_SCOUT for an offer.
    if (!guild->holds(request.player.id(), state)) {
        if (state == State::APPLYING) request.player.one<P_GUILD>().NOTICE = 0;  // this is how he hears of it
        return whenGone;
    }
    Membership::drop(*guild, request.player.id());
    return Result::SUCCESS;
}

Result acceptScout(Request& request) {
    const int userId = request.player.id();
    if (Guilds::of(request.player)) return Result::WELCOME_GUILD;
    const auto guild = Guilds::find(request.game, request.whole("GUILD_ID"));
    if (!guild) return Result::DISSOLVED;
    if (!guild->holds(userId, State::SCOUT)) return Result::CANCEL_SCOUT;
    // An expired seat is still stored for a while, which is how a timeout is told from a withdrawn
    // offer. It is dropped here, so a second try gets CANCEL_SCOUT.
    if (Membership::isExpired(request.game, *guild->seat(userId))) return Membership::drop(*guild, userId), Result::SCOUT_TIMEOUT;
    const Result obstacle = Membership::obstacle(*guild, userId, request.game.now());
    // With an obstacle the offer stays, so he can accept it later, for example when his waiting
    // time is over.
    if (obstacle == Result::SUCCESS) Membership::admit(*guild, userId, request.game.now());
    return obstacle;
}

// --- the leader ---

GuildHall ledGuild(Request& request) {
    const auto guild = Guilds::of(request.player);
    // Who leads no guild gets no outcome code: the request fails here, and the dereference below
    // depends on that.
    require(guild && guild->leaderId() == request.player.id());
    return *guild;
}

Result customGuild(Request& request) {
    using namespace ZT_GuildDef;
    const GuildHall guild = ledGuild(request);
    const Text comment = typedLine(request, "COMMENT");
    // Judged before anything is written, so refused words leave the settings as they were. The
    // name cannot be changed here, and so its link needs no care.
    if (const Result verdict = judgeWords(comment, LENGTH_COMMENT_MAX); verdict != Result::SUCCESS) return verdict;
    guild.head.POLICY = chosen(request, "POLICY", LABEL_POLICY);
    guild.head.SUBSCRIPTION = chosen(request, "CONDITION_TYPE", LABEL_SUBSCRIPTION);
    guild.head.COMMENT = comment;
    guild.announce("ギルドの設定が変更されました。");
    return Result::SUCCESS;
}

Result approveApplicant(Request& request) {
    const GuildHall guild = ledGuild(request);
    const int userId = request.whole("APPLY_USER_ID");
    // No application is left. If he has a guild by now, joining it has ended the application; that
    // may even be this guild. Otherwise he counts as having taken it back.
    if (!guild.holds(userId, State::APPLYING))
        return Guilds::idOf(request.game, userId) ? Result::OTHER_GUILD : Result::CANCEL_APPLYING;
    if (Membership::isExpired(request.game, *guild.seat(userId))) return Membership::drop(guild, userId), Result::REQUEST_TIMEOUT;
    // An obstacle leaves the application in place: one that fails because the guild is full can be
    // approved once somebody has left.
    if (const Result obstacle = Membership::obstacle(guild, userId, request.game.now()); obstacle != Result::SUCCESS)
        return obstacle;
    Membership::admit(guild, userId, request.game.now());
    // This has to follow admit(), which clears his notice.
    Membership::notify(request.game, userId, Result::WELCOME_GUILD);
    return Result::SUCCESS;
}

Result refuseApplicant(Request& request) {
    const GuildHall guild = ledGuild(request);
    const int userId = request.whole("APPLY_USER_ID");
    if (!guild.holds(userId, State::APPLYING)) return Result::CANCEL_APPLYING;
    Membership::drop(guild, userId);
    // His seat is gone by now, so this notice is what tells him of the refusal.
    Membership::notify(request.game, userId, Result::DESMISSAL);
    return Result::SUCCESS;
}

/// One of his friends. Who has applied already is let in by it.
Result scoutFriend(Request& request) {
    const GuildHall guild = ledGuild(request);
    const int userId = request.whole("SCOUT_USER_ID");
    const DateTime now = request.game.now();
    if (Friends::stateOf(request.player, userId) != FriendState::Friend) return Result::NOT_FRIEND;
    if (const Result obstacle = Membership::obstacle(guild, userId, now); obstacle != Result::SUCCESS) return obstacle;
    // Both sides want it, so he needs no offer. This is asked before offer(), which would replace
    // his application. An expired one is not taken as consent and gives way to the offer.
    if (guild.holds(userId, State::APPLYING) && !Membership::isExpired(request.game, *guild.seat(userId))) {
        Membership::admit(guild, userId, now);
        Membership::notify(request.game, userId, Result::WELCOME_GUILD);
        return Result::SUCCESS;
    }
    Membership::offer(guild, userId, State::SCOUT, now);
    // A neighbour answers after two to twenty minutes. For an account consider() finds no
    // S_NEIGHBOUR row and does nothing; he answers through acceptScout().
    GuildHabits::onScouted(guild, userId);
    return Result::SUCCESS;
}

Result cancelScout(Request& request) {
    const GuildHall guild = ledGuild(request);
    const int userId = request.whole("SCOUT_USER_ID");
    // Asked before the offer, because joining a guild has ended it: in this one he has accepted,
    // in another he is out of reach.
    if (const int his = Guilds::idOf(request.game, userId))
        return his == guild.id() ? Result::APPROVED_SCOUT : Result::OTHER_GUILD;
    if (!guild.holds(userId, State::SCOUT)) return Result::DESMISSAL_SCOUT;
    Membership::drop(guild, userId);
    return Result::SUCCESS;
}

Result dismissMember(Request& request) {
    const GuildHall guild = ledGuild(request);
    const int userId = request.whole("DISMISSAL_USER_ID");
    // The leader cannot send himself away. That would leave the guild without a leader, and open()
    // does not open a founded guild in that state.
    require(userId != request.player.id());
    if (!guild.holds(userId, State::SUBSCRIDE)) return Result::GET_OUT;
    if (guild.isLocked()) return Result::EVENT_PERIOD;
    Membership::release(guild, userId);
    Membership::notify(request.game, userId, Result::EXPULSION);
    return Result::SUCCESS;
}

Result dissolveGuild(Request& request) {
    const GuildHall guild = ledGuild(request);
    if (guild.isLocked()) return Result::EVENT_PERIOD;
    Membership::dissolve(guild);
    // Of all the members only the leader has to wait before he joins or founds another; dissolve()
    // gives the rest a notice and no date.
    request.player.one<P_GUILD>().LEFT_DATE = request.game.now().text();
    return Result::SUCCESS;
}

// --- members ---

Result leaveGuild(Request& request) {
    Player& player = request.player;
    const auto guild = Guilds::of(player);
    // His guild was lost before he could leave it. The notice says how; without one it is told as
    // EXPULSION.
    if (!guild) return takeNotice(player, Result::EXPULSION);
    // The id must be that of his present guild, so a belated request about a former one cannot
    // take him out of it. A leader has to dissolve his guild instead.
    require(guild->id() == request.whole("GUILD_ID") && guild->leaderId() != player.id());
    if (guild->isLocked()) return Result::EVENT_PERIOD;
    Membership::release(*guild, player.id());
    // He went by himself, so older news is void, and the date starts the wait that mustWait()
    // measures.
    player.one<P_GUILD>().NOTICE = 0;
    player.one<P_GUILD>().LEFT_DATE = request.game.now().text();
    return Result::SUCCESS;
}

void sendNewLines(Request& request, const GuildHall& guild) {
    const int held = request.whole("LAST_CHAT_ID");
    ListOf<L_GUILD_CHAT> rows;
    for (auto& line : guild.tables.rows<W_GUILD_LINE>())
        if (line->ID > held) rows.push_back(joined<L_GUILD_CHAT>(*line));
    // Marked as read up to the head's counter, which is why the same reply says that there is no
    // news.
    request.player.one<P_GUILD>().READ_CHAT_ID = guild.head.LAST_CHAT_ID;
    request.reply.set(rows).set("LAST_CHAT_ID", guild.head.LAST_CHAT_ID).set("IS_UPDATE_CHAT", 0);
    tellOutcome(request, Result::SUCCESS);
}

/// Who has lost his guild is sent to the menu without a word, so his notice stays for that.
void getChat(Request& request) {
    const auto guild = Guilds::of(request.player);
    // Looked at without takeNotice(), which would clear it. Any other notice, or none, is answered
    // with EXPULSION.
    const bool isDissolved = request.player.one<P_GUILD>().NOTICE == int(Result::DISSOLVED);
    if (!guild) return tellOutcome(request, isDissolved ? Result::DISSOLVED : Result::EXPULSION);
    request.send<L_CHAT_STAMP>();
    sendNewLines(request, *guild);
}

// Eight lines by one user within 20 seconds bar the ninth. Once the oldest is 20 seconds old it no
// longer counts, and he may go on. Refused lines are not written, so trying again does not prolong
// the wait.
bool isFlooding(const GuildHall& guild, int userId) {
    constexpr int mostLines = 8;
    const Text since = (guild.game.now() - TimeSpan::ofSeconds(20)).text();
    return std::ranges::count_if(guild.tables.rows<W_GUILD_LINE>(),
                                 [&](auto& line) { return line->USER_ID == userId && line->CHAT_DATE > since; }) >= mostLines;
}

void sendChat(Request& request) {
    using Type = ZT_GuildDef::E_CHAT_TYPE;
    Player& player = request.player;
    const auto guild = Guilds::of(player);
    if (!guild) return tellOutcome(request, takeNotice(player, Result::EXPULSION));
    // A STAMP_ID wins over a comment. `words` stays empty for a stamp, and that is how onSaid()
    // tells the two apart; judgeWords() lets no empty text through.
    const bool isStamp = !request.parameters["STAMP_ID"].isNone();
    const Text words = isStamp ? Text("") : typedLine(request, "COMMENT");
    if (isStamp)
        require(bool(stampsOf(player).find(&L_CHAT_STAMP::STAMP_ID, request.whole("STAMP_ID"))));
    else if (const Result verdict = judgeWords(words, ZT_GuildDef::LENGTH_COMMENT_MAX); verdict != Result::SUCCESS)
        return tellOutcome(request, verdict);
    if (isFlooding(*guild, player.id())) return tellOutcome(request, Result::CHAT_PENALTY_TIME);

    guild->write(player.id(), isStamp ? Type::STAMP : Type::MESSAGE, isStamp ? toText(request.whole("STAMP_ID")) : words,
                 request.game.now());
    Deeds::count(player, isStamp ? "guild.chat.stamp" : "guild.chat.words");
    GuildHabits::onSaid(*guild, player.id(), words);
    // The reply brings back his own line with whatever else is new to him. A neighbour's answer is
    // only planned by now and comes with a later request.
    sendNewLines(request, *guild);
}

// Those wrapped in withStanding share one order: catch up, act, tell the outcome, send the
// standing. getGuild() does so only without an id, and the chat answers with lines instead.
const Routes guildRoutes{
    {"guild/GetGuildAPI", getGuild, Routes::changes},  // a notice must not get lost with a reply
    {"guild/SearchGuildAPI", withStanding<searchGuild>},
    {"guild/CreateGuildAPI", withStanding<createGuild>, Routes::changes},
    {"guild/ApplyGuildAPI", withStanding<applyToGuild>, Routes::changes},
    {"guild/CancelApplyGuildAPI", withStanding<giveUpSeat<State::APPLYING, Result::DESMISSAL>>, Routes::changes},
    {"guild/RefuseScoutGuildAPI", withStanding<giveUpSeat<State::SCOUT, Result::CANCEL_SCOUT>>, Routes::changes},
    {"guild/ApprovalScoutGuildAPI", withStanding<acceptScout>, Routes::changes},
    {"guild/CustomGuildAPI", withStanding<customGuild>, Routes::changes},
    {"guild/ApprovalApplyGuildAPI", withStanding<approveApplicant>, Routes::changes},
    {"guild/RefuseApplyGuildAPI", withStanding<refuseApplicant>, Routes::changes},
    {"guild/ScoutGuildAPI", withStanding<scoutFriend>, Routes::changes},
    {"guild/CancelScoutGuildAPI", withStanding<cancelScout>, Routes::changes},
    {"guild/DismissalGuildAPI", withStanding<dismissMember>, Routes::changes},
    {"guild/DissolutionGuildAPI", withStanding<dissolveGuild>, Routes::changes},
    {"guild/WithdrawalGuildAPI", withStanding<leaveGuild>, Routes::changes},
    {"guild/GetGuildChatAPI", getChat},
    {"guild/SendGuildChatAPI", sendChat, Routes::changes},
};

// --- prepared players ---

/// "NAME COMMENT". A second player of the same kind gets a number behind the name.
void prepareOwnGuild(Player& player, const Text& value) {
    // Only the first and the last word count. "Lions Hello" founds "Lions" with the comment
    // "Hello", and for the next player "Lions2"; a single word serves as both name and comment.
    const std::vector<Text> words = split(value, " ");
    if (Guilds::of(player)) return;
    Text name = words.front();
    for (int number = 2; Membership::idByName(player.game, name); ++number) name = words.front() + toText(number);
    Membership::found(player, name, int(ZT_GuildDef::E_GUILD_POLICY::NOMAL), 0, words.back());
}

/// Players by their ids, as far as they have no guild.
template <State state>
void prepareSeats(Player& player, const Text& ids) {
    // The player must have his guild before this runs; without one each id is passed over. The
    // obstacle is asked anew for each id, so once the guild is full the rest are skipped. Seats
    // from offer() come without onApplied() or onScouted(), so no answer is planned for them.
    const auto guild = Guilds::of(player);
    for (const Text& word : split(ids, " ")) {
        const int userId = readInt(word).value_or(0);
        if (!guild || Membership::obstacle(*guild, userId, player.game.now()) != Result::SUCCESS) continue;
        if (state == State::SUBSCRIDE)
            Membership::admit(*guild, userId, player.game.now());
        else
            Membership::offer(*guild, userId, state, player.game.now());
    }
}

void prepareOffers(Player& player, const Text& ids) {
    // These are ids of guilds, not of players. Several offers may stand side by side, each with
    // its own tie.
    for (const Text& word : split(ids, " "))
        if (const auto guild = Guilds::find(player.game, readInt(word).value_or(0)); guild && !Guilds::of(player))
            Membership::offer(*guild, player.id(), State::SCOUT, player.game.now());
}

// obstacle() is not asked, so he gets into a full guild too, and without any wait.
void prepareMembership(Player& player, const Text& id) {
    if (const auto guild = Guilds::find(player.game, readInt(id).value_or(0)); guild && !Guilds::of(player))
        Membership::admit(*guild, player.id(), player.game.now());
}

// A span that does not parse counts as none, so LOCKED_UNTIL becomes the present moment.
void prepareLock(Player& player, const Text& span) {
    if (const auto guild = Guilds::of(player))
        guild->head.LOCKED_UNTIL = (player.game.now() + TimeSpan::parse(span).value_or(TimeSpan())).text();
}

/// He is sent away from his guild.
void prepareExpulsion(Player& player, const Text&) {
    const auto guild = Guilds::of(player);
    // A leader is passed over, since his guild would be left without one. Unlike dismissMember(),
    // this takes no heed of a lock.
    if (!guild || guild->leaderId() == player.id()) return;
    Membership::release(*guild, player.id());
    Membership::notify(player.game, player.id(), Result::EXPULSION);
}

const Preparations guildPreparations{{"guild", prepareOwnGuild},
                                     {"guildMembers", prepareSeats<State::SUBSCRIDE>},
                                     {"guildApplicants", prepareSeats<State::APPLYING>},
                                     {"scoutedBy", prepareOffers},
                                     {"guildJoined", prepareMembership},
                                     {"guildLocked", prepareLock},
                                     {"expelled", prepareExpulsion}};
}  // namespace

void Guilds::send(Request& request) {
    Player& player = request.player;
    const auto own = of(player);
    const std::vector<GuildHall> applied = Membership::tiesOf(player, State::APPLYING);
    ListOf<L_GUILD> others = describeGuilds(applied, player);
    // Applications come first, then offers; SUBSCRIBE_STATE tells them apart in each row.
    for (auto& row : describeGuilds(Membership::tiesOf(player, State::SCOUT), player)) others.push_back(row);

    ListOf<U_GUILD> guilds;
    ListOf<U_GUILD_MEMBER> memberships;  // an applicant has one too, which tells since when
    // His own guild if he has one, else his first valid application, else nothing. A seat is
    // certain to be there: idOf() and tiesOf() have both looked for it.
    if (const GuildHall* guild = own ? &*own : applied.empty() ? nullptr : &applied.front()) {
        U_GUILD_MEMBER& membership = *memberships.emplace_back(joined<U_GUILD_MEMBER>(*guild->seat(player.id())));
        membership.GUILD_ID = guild->id();
        membership.FIGHTING_POWER = Decks::power(player);
    }
    // Only a guild that he belongs to goes out as U_GUILD; one that he has applied to is among
    // `others`.
    if (own) guilds.push_back(joined<U_GUILD>(*describeGuild(*own, player)));
    request.reply.set(guilds).set(memberships).set(others).set(own ? describeSeats(*own, player) : ListOf<L_GUILD_MEMBER>());
    request.reply.set("IS_UPDATE_CHAT", int(hasNews(player)));
}

void Guilds::sendForHome(Request& request) {
    send(request);
    request.send<L_CHAT_STAMP>();
    // Only a welcome is told here, and it is read without being cleared. Other news waits until
    // lookIn() or another request takes it.
    if (request.player.one<P_GUILD>().NOTICE == int(Result::WELCOME_GUILD)) tellOutcome(request, Result::WELCOME_GUILD);
}
