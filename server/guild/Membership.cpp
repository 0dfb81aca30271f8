/*
 * Moves users into and out of guilds and keeps both sides of a membership in step: a seat in the
 * guild's tables, and the guild's id in the account's record, or in a settler row for a neighbour.
 * open() turns an id into a GuildHall over the stored tables, so a change made through it is a
 * stored change. Founding and admitting both pass through seatAsMember(), which first ends an
 * account's other applications and offers. Guilds::idOf() believes a stored membership only when
 * both sides agree; a listing in the guilds' table needs no such proof.
 */
#include "server/guild/Membership.h"

#include "engine/base/Format.h"
#include "server/Game.h"
#include "server/guild/Habits.h"
#include "server/rules/Decks.h"
#include "server/rules/Deeds.h"
#include "server/rules/Neighbours.h"

// found() raises the count before using it, so the first id it tries is 1001.
struct W_GUILD_COUNT : Record<W_GUILD_COUNT> {
    INT(LAST_ID, 1000);  // those of the neighbours lie below
};

/// Leads to a guild: from its name, or from the list of young ones.
struct W_GUILD_LINK : Record<W_GUILD_LINK> {
    INT(GUILD_ID, 0);
};

/// A neighbour without a guild of his own who has joined an account's.
struct W_SETTLER : Record<W_SETTLER> {
    INT(USER_ID, 0);
    INT(GUILD_ID, 0);
};

namespace {
constexpr TimeSpan waitAfterLeaving{60 * 60 * 1000};
// Past these days an offer counts as expired, but offer() sweeps the seat away only after twice as
// many. So one of 10 days can still be answered as timed out instead of looking withdrawn.
constexpr int daysOfAnOffer = 7;
constexpr size_t youngGuildsKept = 6;

Holdings& guildRegister(Game& game) {
    return game.shared("guilds");
}
Holdings& guildTables(Game& game, int guildId) {
    return game.shared("guild/" + toText(guildId));
}
// The key is in lower case, so names of founded guilds that differ only by case count as the same.
Holdings& nameTables(Game& game, const Text& name) {
    return game.shared("guildname/" + lower(name));
}

std::vector<int> listedMembers(const S_GUILD& guild) {
    std::vector<int> ids;
    for (const Text& word : split(guild.MEMBERS, " ")) ids.push_back(readInt(word).value_or(0));
    return ids;
}

/// Of an application or an offer.
bool isOlder(Game& game, const W_GUILD_SEAT& seat, int days) {
    return seat.SUBSCRIBE_STATE != int(Membership::State::SUBSCRIDE) && seat.INS_DATE < game.now().addDays(-days).text();
}

/// In the place of any that he has had there.
W_GUILD_SEAT& addSeat(const GuildHall& guild, int userId, Membership::State state, const DateTime& when) {
    // Dropping first keeps him to one seat in a guild. It also removes his tie to it, so a tie has
    // to be added after this call.
    Membership::drop(guild, userId);
    W_GUILD_SEAT& seat = *guild.tables.add<W_GUILD_SEAT>();
    seat.ID = ++guild.head.LAST_SEAT_ID;
    seat.USER_ID = userId;
    seat.SUBSCRIBE_STATE = int(state);
    seat.INS_DATE = when.text();
    return seat;
}

/// A guild of neighbours is what its row says, whatever was stored of it.
void followTable(const GuildHall& guild, const S_GUILD& known) {
    const int rank = guild.head.RANK;
    // This writes the row over the head, so the rank reached is put back afterwards. A rank of 0
    // counts as none, and then the row's stands.
    join(guild.head, known);
    if (rank) guild.head.RANK = rank;  // the row tells only the one that it begins with
    const std::vector<int> ids = listedMembers(known);
    // Only listed users without a seat are added; those who joined later keep theirs. The
    // comparison gives the first listed POSITION 1 and the others 0.
    for (int userId : ids)
        if (!guild.seat(userId))
            addSeat(guild, userId, Membership::State::SUBSCRIDE, guild.game.now()).POSITION = userId == ids.front();
}

void noteGuild(Game& game, int userId, int guildId) {
    if (Player* account = game.player(userId)) {
        account->one<P_GUILD>().GUILD_ID = guildId;
        // Chat ids are counted in each guild apart, so a mark from the former one would mean
        // nothing.
        account->one<P_GUILD>().READ_CHAT_ID = 0;
        return;
    }
    guildRegister(game).row(&W_SETTLER::USER_ID, userId).GUILD_ID = guildId;
}

W_GUILD_SEAT& seatAsMember(const GuildHall& guild, int userId, const DateTime& when) {
    if (Player* account = guild.game.player(userId)) {
        // drop() erases from this same list, so the loop walks over what was moved out of it
        // beforehand. Neighbours have no such list; their leftover seats go when
        // GuildHabits::catchUp() looks at those guilds.
        for (auto& tie : std::exchange(account->rows<P_GUILD_TIE>(), {}))
            if (const auto other = Membership::open(guild.game, tie->GUILD_ID)) Membership::drop(*other, userId);
        // Earlier decisions no longer matter. Whoever wants to tell him of this admission must
        // call notify() afterwards, or it is wiped here.
        account->one<P_GUILD>().NOTICE = 0;
        Deeds::count(*account, "guild.join");
    }
    noteGuild(guild.game, userId, guild.id());
    return addSeat(guild, userId, Membership::State::SUBSCRIDE, when);
}
}  // namespace

// A listing in the table outranks whatever is stored. Otherwise the stored id is only a claim: the
// guild must open and hold a member's seat for him, or the answer is 0.
int Guilds::idOf(Game& game, int userId) {
    for (auto& guild : game.tables().all<S_GUILD>())
        if (std::ranges::count(listedMembers(*guild), userId)) return guild->ID;
    Player* account = game.player(userId);
    const auto settler = guildRegister(game).rows<W_SETTLER>().find(&W_SETTLER::USER_ID, userId);
    const auto guild = Membership::open(game, account ? account->one<P_GUILD>().GUILD_ID : settler ? settler->GUILD_ID : 0);
    return guild && guild->holds(userId, Membership::State::SUBSCRIDE) ? guild->id() : 0;  // either may have got lost
}

namespace Membership {
std::optional<GuildHall> open(Game& game, int guildId) {
    if (guildId <= 0) return {};
    const auto known = game.tables().find(&S_GUILD::ID, guildId);
    Holdings& tables = guildTables(game, guildId);
    // This must be asked before one() below makes the row. An unknown id leaves before that, so
    // asking for it does not create a guild.
    const bool isNew = tables.rows<W_GUILD>().empty();
    if (!known && isNew) return {};
    const GuildHall guild{game, tables, tables.one<W_GUILD>()};
    if (isNew) {  // or what it says of itself got lost, and its members know these already
        // Rows stand in the order of their ids, so the last one sets the counter: after seats 3, 4
        // and 7 the next becomes 8.
        for (auto& seat : guild.seats()) guild.head.LAST_SEAT_ID = seat->ID;
        for (auto& line : tables.rows<W_GUILD_LINE>()) guild.head.LAST_CHAT_ID = line->ID;
    }
    if (guild.head.IS_DISSOLVED || (!known && !guild.leaderId())) return {};  // or its seats got lost
    if (known) followTable(guild, *known);
    return guild;
}

int idByName(Game& game, const Text& name) {
    if (const auto known = game.tables().find(&S_GUILD::NAME, name)) return known->ID;
    const auto& links = nameTables(game, name).rows<W_GUILD_LINK>();
    // A link whose guild no longer opens counts as none, which frees the name.
    return !links.empty() && open(game, links.front()->GUILD_ID) ? links.front()->GUILD_ID : 0;
}

std::vector<int> youngGuildIds(Game& game) {
    std::vector<int> ids;
    for (auto& link : guildRegister(game).rows<W_GUILD_LINK>()) ids.insert(ids.begin(), link->GUILD_ID);
    return ids;
}

GuildHall found(Player& leader, const Text& name, int policy, int subscription, const Text& comment) {
    Game& game = leader.game;
    int id = 0;
    // A dissolved guild keeps its head row, so its id is passed over too. If the count starts
    // again at 1001, the loop climbs to the first id with neither head nor seats.
    do id = ++guildRegister(game).one<W_GUILD_COUNT>().LAST_ID;  // which may have got lost, as may a part of a guild
    while (!guildTables(game, id).rows<W_GUILD>().empty() || !guildTables(game, id).rows<W_GUILD_SEAT>().empty());
    const GuildHall guild{game, guildTables(game, id), guildTables(game, id).one<W_GUILD>()};
    const ListOf<M_GUILD_ICON> emblems = game.tables().all<M_GUILD_ICON>();
    guild.head.ID = id;
    guild.head.NAME = name;
    guild.head.POLICY = policy;
    guild.head.SUBSCRIPTION = subscription;
    guild.head.COMMENT = comment;
    guild.head.ICON_ID = emblems.empty() ? 0 : emblems[Chance({game.seed(), id}).below(int(emblems.size()))]->ID;

    nameTables(game, name).one<W_GUILD_LINK>().GUILD_ID = id;
    ListOf<W_GUILD_LINK>& young = guildRegister(game).rows<W_GUILD_LINK>();
    if (young.size() >= youngGuildsKept) young.erase(young.begin());
    young.emplace_back(make<W_GUILD_LINK>())->GUILD_ID = id;

    // Not admit(), which would also announce the founder as a newcomer and have him greeted.
    seatAsMember(guild, leader.id(), game.now()).POSITION = int(ZT_GuildDef::E_POSITION::LERDER);
    Deeds::count(leader, "guild.create");
    guild.announce(format("ギルド「{0}」が設立されました。", name));
    GuildHabits::onFounded(guild);
    return guild;
}

void dissolve(const GuildHall& guild) {
    // The members and the leader must be read while the seats are still there.
    for (int userId : guild.memberIds()) {
        noteGuild(guild.game, userId, 0);
        if (userId != guild.leaderId()) notify(guild.game, userId, Result::DISSOLVED);
    }
    guild.seats().clear();
    guild.tables.rows<W_GUILD_LINE>().clear();
    // The head row stays as a mark: open() refuses the guild, and found() does not give its id
    // away again. Applicants' ties are left for tiesOf() to clear.
    guild.head.IS_DISSOLVED = 1;
    nameTables(guild.game, guild.head.NAME).rows<W_GUILD_LINK>().clear();
    std::erase_if(guildRegister(guild.game).rows<W_GUILD_LINK>(), [&](auto& link) { return link->GUILD_ID == guild.id(); });
}

void offer(const GuildHall& guild, int userId, State state, const DateTime& when) {
    std::erase_if(guild.seats(),
                  [&](auto& seat) { return isOlder(guild.game, *seat, 2 * daysOfAnOffer); });  // nobody asks after these
    addSeat(guild, userId, state, when);
    if (Player* account = guild.game.player(userId)) account->row(&P_GUILD_TIE::GUILD_ID, guild.id());
}

// Takes away a seat of whatever state, a member's too, but leaves the guild's id in the user's
// record; release() clears that as well.
void drop(const GuildHall& guild, int userId) {
    std::erase_if(guild.seats(), [userId](auto& seat) { return seat->USER_ID == userId; });
    if (Player* account = guild.game.player(userId))
        std::erase_if(account->rows<P_GUILD_TIE>(), [&](auto& tie) { return tie->GUILD_ID == guild.id(); });
}

bool isExpired(Game& game, const W_GUILD_SEAT& seat) {
    return isOlder(game, seat, daysOfAnOffer);
}

std::vector<GuildHall> tiesOf(Player& player, State state) {
    std::vector<GuildHall> guilds;
    // Ties whose guild or seat is gone are removed first. The loop below counts on it when it
    // dereferences both without asking.
    std::erase_if(player.rows<P_GUILD_TIE>(), [&](auto& tie) {
        const auto guild = open(player.game, tie->GUILD_ID);
        return !guild || !guild->seat(player.id());
    });
    for (auto& tie : player.rows<P_GUILD_TIE>())
        if (const GuildHall guild = *open(player.game, tie->GUILD_ID);
            guild.holds(player.id(), state) && !isExpired(player.game, *guild.seat(player.id())))
            guilds.push_back(guild);
    return guilds;
}

Result obstacle(const GuildHall& guild, int userId, const DateTime& when) {
    if (Guilds::idOf(guild.game, userId)) return Result::OTHER_GUILD;  // which may be this one
    if (guild.isFull()) return Result::OVER_MEMBER;
    Player* account = guild.game.player(userId);
    return account && mustWait(*account, when) ? Result::PENALTY_TIME : Result::SUCCESS;
}

bool mustWait(Player& player, const DateTime& when) {
    const auto left = DateTime::parse(player.one<P_GUILD>().LEFT_DATE);
    // A date that does not parse means no wait. At the very end of the span he is free again.
    return left && when < *left + waitAfterLeaving;
}

void admit(const GuildHall& guild, int userId, const DateTime& when) {
    seatAsMember(guild, userId, when);
    guild.announce(format("{0}さんがギルドに加入しました。", userName(guild.game, userId)), when);
    GuildHabits::onJoined(guild, userId, when);
}

// LEFT_DATE is not set here, so being sent away brings no wait; leaveGuild() sets it for those who
// go by themselves.
void release(const GuildHall& guild, int userId) {
    drop(guild, userId);
    noteGuild(guild.game, userId, 0);
    guild.announce(format("{0}さんがギルドを去りました。", userName(guild.game, userId)));
}

void notify(Game& game, int userId, Result notice) {
    if (Player* account = game.player(userId)) account->one<P_GUILD>().NOTICE = int(notice);
}

bool isNeighbour(Game& game, int userId) {
    return bool(game.tables().find(&S_NEIGHBOUR::USER_ID, userId));
}

Text userName(Game& game, int userId) {
    if (const auto neighbour = game.tables().find(&S_NEIGHBOUR::USER_ID, userId)) return neighbour->USER_NAME;
    Player* account = game.player(userId);
    return account ? account->status.USER_NAME : Text("");
}

int powerOf(Game& game, int userId) {
    if (Player* account = game.player(userId)) return Decks::power(*account);
    const auto neighbour = Neighbours::read(game, userId);
    return neighbour ? Decks::power(*neighbour) : 0;
}
}  // namespace Membership
