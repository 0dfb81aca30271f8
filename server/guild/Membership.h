#pragma once
#include "server/guild/Guilds.h"

/// A guild of neighbours, which every server has.
struct S_GUILD : Record<S_GUILD> {
    INT(ID, 0);
    TXT(NAME, "");
    INT(POLICY, 0);
    INT(SUBSCRIPTION, 0);
    TXT(COMMENT, "");
    INT(ICON_ID, 0);
    INT(RANK, 0);
    INT(LEAST_LV, 1);  // of those whom its leader accepts or scouts
    TXT(MEMBERS, "");  // ids, the leader's first
};

/// How a real account stands to guilds.
struct P_GUILD : Record<P_GUILD> {
    INT(GUILD_ID, 0);
    INT(NOTICE, 0);  // the code of what others have decided about him, until he has heard of it
    INT(READ_CHAT_ID, 0);
    TXT(LEFT_DATE, "");   // when he has last left or dissolved one
    INT(SCOUTED_DAY, 0);  // the latest one on which the neighbours have thought of him
};

/// A guild in which he may have a seat as an applicant or a scouted player.
struct P_GUILD_TIE : Record<P_GUILD_TIE> {
    INT(GUILD_ID, 0);
};

/// Who comes and goes. These steps keep guild and player in step; whether somebody may take one is for the caller to judge.
namespace Membership {
using Result = ZT_GuildDef::E_CODE;
using State = ZT_GuildDef::E_SUBSCRIPTION_STATE;

/// As it is stored, without what its neighbours have done since.
std::optional<GuildHall> open(Game& game, int guildId);
int idByName(Game& game, const Text& name);
std::vector<int> youngGuildIds(Game& game);  // those that accounts have founded most lately, the youngest first

GuildHall found(Player& leader, const Text& name, int policy, int subscription, const Text& comment);
void dissolve(const GuildHall& guild);

/// Gives him a seat as an applicant or a scouted player.
void offer(const GuildHall& guild, int userId, State state, const DateTime& when);
void drop(const GuildHall& guild, int userId);  // that seat
bool isExpired(Game& game, const W_GUILD_SEAT& seat);
/// The guilds in which he has such a seat that has not expired.
std::vector<GuildHall> tiesOf(Player& player, State state);

/// What keeps him from becoming a member, if anything.
Result obstacle(const GuildHall& guild, int userId, const DateTime& when);
bool mustWait(Player& player, const DateTime& when);  // he has left a guild a short while ago
/// His other applications and offers end.
void admit(const GuildHall& guild, int userId, const DateTime& when);
void release(const GuildHall& guild, int userId);
/// For his next visit, if he is a real account.
void notify(Game& game, int userId, Result notice);

bool isNeighbour(Game& game, int userId);
Text userName(Game& game, int userId);
int powerOf(Game& game, int userId);
}  // namespace Membership
