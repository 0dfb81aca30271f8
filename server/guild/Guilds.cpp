/*
 * Opens a guild for one request and answers questions about its members and its chat. Guilds::of
 * and Guilds::find bring it up to date before they hand it out, so callers see what its neighbours
 * have done by now; nameOf leaves that out and just reads. A GuildHall holds references to the
 * guild's shared tables, so what write adds is there for the other members too.
 */
#include "server/guild/Guilds.h"

#include "engine/base/Format.h"
#include "server/Game.h"
#include "server/guild/Habits.h"
#include "server/guild/Membership.h"
#include "server/raid/RaidRoad.h"

namespace {
constexpr size_t chatLinesKept = 200;
}

bool GuildHall::holds(int userId, ZT_GuildDef::E_SUBSCRIPTION_STATE state) const {
    const auto his = seat(userId);
    return his && his->SUBSCRIBE_STATE == int(state);
}

std::vector<int> GuildHall::memberIds() const {
    std::vector<int> ids;
    for (auto& one : seats())
        if (one->SUBSCRIBE_STATE == int(Membership::State::SUBSCRIDE)) ids.push_back(one->USER_ID);
    return ids;
}

std::vector<int> GuildHall::neighbourIds() const {
    std::vector<int> ids = memberIds();
    std::erase_if(ids, [this](int userId) { return !Membership::isNeighbour(game, userId); });
    return ids;
}

// 0 if nobody holds the post.
int GuildHall::leaderId() const {
    const auto leader = seats().find(&W_GUILD_SEAT::POSITION, int(ZT_GuildDef::E_POSITION::LERDER));
    return leader ? leader->USER_ID : 0;
}

// Applicants and scouted players take no room, since memberIds lists members alone.
bool GuildHall::isFull() const {
    return memberIds().size() >= ZT_GuildDef::LENGTH_MEMBER_MAX;
}
bool GuildHall::isLocked() const {
    // Compared as text, so both sides need the same form, in which earlier dates sort first. An
    // empty LOCKED_UNTIL sorts before any time and so means unlocked.
    return game.now().text() < head.LOCKED_UNTIL;
}

void GuildHall::announce(const Text& text, std::optional<DateTime> when) const {
    write(0, ZT_GuildDef::E_CHAT_TYPE::SYSTEM, text, when.value_or(game.now()));
}

void GuildHall::write(int userId, ZT_GuildDef::E_CHAT_TYPE type, const Text& detail, const DateTime& when) const {
    ListOf<W_GUILD_LINE>& lines = tables.rows<W_GUILD_LINE>();
    // Makes room before adding, so that no more than chatLinesKept lines stay. The ids go on from
    // LAST_CHAT_ID even when old lines are gone, which hasNews relies on.
    if (lines.size() >= chatLinesKept) lines.erase(lines.begin());
    W_GUILD_LINE& line = *tables.add<W_GUILD_LINE>();
    line.ID = ++head.LAST_CHAT_ID;
    line.USER_ID = userId;
    line.USER_NAME = userId ? Membership::userName(game, userId) : Text("");
    line.CHAT_TYPE = int(type);
    line.CHAT_DETAIL = detail;
    line.CHAT_DATE = when.text();
}

std::optional<GuildHall> Guilds::find(Game& game, int guildId) {
    const auto guild = Membership::open(game, guildId);
    if (!guild) return {};
    GuildHabits::catchUp(*guild);  // first, since whom they have let in shares the raid's rewards from then on
    // Built for the work of its constructor; the object itself is dropped at once.
    if (RaidBoss::count(game.tables()) > 0 && !game.isAhead()) RaidRoad{*guild};
    return guild;
}

std::optional<GuildHall> Guilds::of(Player& player) {
    // Comes before idOf, so that his membership is looked up as it stands after catching up.
    GuildHabits::catchUp(player);
    return find(player.game, idOf(player.game, player.id()));
}

Text Guilds::nameOf(Game& game, int guildId) {
    if (const auto known = game.tables().find(&S_GUILD::ID, guildId)) return known->NAME;
    const auto guild = Membership::open(game, guildId);
    return guild ? guild->head.NAME : Text("");
}

std::vector<int> Guilds::neighbourGuildIds(Game& game) {
    std::vector<int> ids;
    for (auto& guild : game.tables().all<S_GUILD>()) ids.push_back(guild->ID);
    return ids;
}

bool Guilds::hasNews(Player& player) {
    const auto guild = of(player);
    // With LAST_CHAT_ID 57 and READ_CHAT_ID 55 there is news; without a guild there is none.
    return guild && guild->head.LAST_CHAT_ID > player.one<P_GUILD>().READ_CHAT_ID;
}
