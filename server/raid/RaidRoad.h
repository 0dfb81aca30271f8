#pragma once
#include "server/Game.h"
#include "server/guild/Guilds.h"
#include "server/raid/RaidBoss.h"
#include "server/rules/Calendar.h"

/// How far a guild has come in the latest round that it has seen.
struct W_RAID : Record<W_RAID> {
    INT(ROUND, -1);
    TXT(END_DATE, "");
    INT(STEP, 1);
    INT(COMBO, 0);         // attacks on this boss, but for those that follow the same member's
    INT(LAST_USER_ID, 0);  // who has attacked it last
    TXT(CAUGHT_UP, "");    // what its neighbours do is done until then
};

/// What a unit of the present boss has lost.
struct W_RAID_WOUND : Record<W_RAID_WOUND> {
    INT(ENEMY_ID, 0);
    INT(DAMAGE, 0);
};

/// The log, the latest attack first.
struct W_RAID_HIT : Record<W_RAID_HIT, L_GUILD_RAID_ENEMY_BATTLE_LOG> {};

/// The damage of a round: in a guild's tables by member, in the round's by guild. The highest comes first.
struct W_RAID_SCORE : Record<W_RAID_SCORE> {
    INT(ID, 0);
    INT(DAMAGE, 0);
};

/// What a player will be told at his next look at the map.
struct P_RAID_NEWS : Record<P_RAID_NEWS> {
    INT(RAID_ENEMY_ID, 0);
    INT(VICTOR_ID, 0);  // who else has felled it; 0: this is the result of his own battle
    INT(HP, 0);
    INT(TOTAL_ATTACK_HP, 0);
};

/// What each member who has fought gets when a round is over.
struct S_RAID_PRIZE : Record<S_RAID_PRIZE> {
    INT(RANK, 0);  // the lowest that earns it; the rows go from the best downward
    TXT(GOODS, "");
};

/// A guild's road of bosses, for the time of one request. Opening it, as `Guilds::find` does, ends a round that is over and lets the
/// guild's neighbours do what they have done since.
class RaidRoad {
public:
    explicit RaidRoad(const GuildHall& guild);

    bool isRunning() const { return state.ROUND == round.number && round.holds(guild.game.now()); }
    RaidBoss boss() const { return {guild.game.tables(), state.ROUND, state.STEP}; }
    /// Those of the present boss, with the hit points that they have left.
    ListOf<L_TEMP_ENEMY_DETAIL> units() const;
    int hpLeft() const;
    float comboRate() const;

    /// Takes from each unit what it is told, by ENEMY_ID and as far as it has any. The boss may fall by that.
    void hit(int userId, const Dict<int, int>& damages, const DateTime& when);
    /// Goes to this step, whose boss has so many hit points left, or all with 0.
    void moveTo(int step, int hp = 0);

    /// The guilds of a round, the best first, with all that their neighbours have done. They learn their rank by it. Who looks ahead
    /// leaves those of accounts as they are.
    static ListOf<W_RAID_SCORE> standings(Game& game, int round);
    /// Gives the guild the rank that it has now: 0 without any damage.
    int updateRank();

    const GuildHall guild;
    const Period round;
    W_RAID& state;

private:
    void beginRound();
    void catchUp(const DateTime& until);
    void letNeighbourHit(int userId, Chance chance, const DateTime& when);
    void shareVictory(int victorId, const DateTime& when);
};
