#pragma once
#include <optional>

#include "data/ZT_GuildDef.h"
#include "data/records/Social.h"
#include "engine/base/DateTime.h"
#include "server/Request.h"

/// What a guild says of itself.
struct W_GUILD : Record<W_GUILD> {
    INT(ID, 0);
    TXT(NAME, "");
    INT(POLICY, 0);
    INT(SUBSCRIPTION, 0);
    TXT(COMMENT, "");
    INT(ICON_ID, 0);
    INT(RANK, 0);           // 0: it has none
    TXT(LOCKED_UNTIL, "");  // for an event: until then nobody leaves or is sent away, and it is not dissolved
    INT(IS_DISSOLVED, 0);
    INT(LAST_SEAT_ID, 0);
    INT(LAST_CHAT_ID, 0);
    INT(PLANNED_DAY, 0);  // the latest one for which its neighbours have made plans
};

/// A member, an applicant or a scouted player: a real account or a neighbour.
struct W_GUILD_SEAT : Record<W_GUILD_SEAT> {
    INT(ID, 0);  // higher for who came later
    INT(USER_ID, 0);
    INT(SUBSCRIBE_STATE, 0);
    INT(POSITION, 0);
    TXT(INS_DATE, "");
};

struct W_GUILD_LINE : Record<W_GUILD_LINE> {
    INT(ID, 0);
    INT(USER_ID, 0);
    TXT(USER_NAME, "");
    INT(CHAT_TYPE, 0);
    TXT(CHAT_DETAIL, "");
    TXT(CHAT_DATE, "");
};

/// A guild, for the time of one request.
///
///     if (const auto guild = Guilds::of(player)) {
///         guild->tables.one<W_RAID>().HP -= damage;
///         guild->announce(player.status.USER_NAME + "さんがボスをたおしました！");
///     }
struct GuildHall {
    Game& game;
    Holdings& tables;  // all that its members share; other subjects keep tables of their own here
    W_GUILD& head;

    int id() const { return head.ID; }
    ListOf<W_GUILD_SEAT>& seats() const { return tables.rows<W_GUILD_SEAT>(); }
    Ref<W_GUILD_SEAT> seat(int userId) const { return seats().find(&W_GUILD_SEAT::USER_ID, userId); }
    bool holds(int userId, ZT_GuildDef::E_SUBSCRIPTION_STATE state) const;
    /// In the order in which they have joined. `Neighbours::read` tells of each, whichever kind he is.
    std::vector<int> memberIds() const;
    std::vector<int> neighbourIds() const;  // those of them who are no real accounts
    int leaderId() const;
    bool isFull() const;
    bool isLocked() const;

    /// A line of the system in its chat, by default of this moment.
    void announce(const Text& text, std::optional<DateTime> when = {}) const;
    void write(int userId, ZT_GuildDef::E_CHAT_TYPE type, const Text& detail, const DateTime& when) const;
};

namespace Guilds {
/// With all that its neighbours have done until now. None if there is no such guild, or no longer.
std::optional<GuildHall> find(Game& game, int guildId);
/// The one that he is a member of.
std::optional<GuildHall> of(Player& player);
/// The id of the guild of a real account or a neighbour; 0 without one.
int idOf(Game& game, int userId);
Text nameOf(Game& game, int guildId);
/// The ids of the guilds that every server has.
std::vector<int> neighbourGuildIds(Game& game);

/// Whether his guild's chat has lines that he has not fetched: the "IS_UPDATE_CHAT" of a reply.
bool hasNews(Player& player);
/// His guild, his membership, its members, the guilds that he deals with, and whether there is news.
void send(Request& request);
/// What the home screen begins with: that, his stamps, and whether a welcome waits.
void sendForHome(Request& request);
}  // namespace Guilds
