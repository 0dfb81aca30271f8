#pragma once
#include "data/records/Battle.h"
#include "data/records/Social.h"
#include "server/rules/Goods.h"

/// One of the bosses on the raid's road.
struct S_RAID_BOSS : Record<S_RAID_BOSS> {
    INT(ORDER_NO, 0);
    TXT(SHAPE, "");  // names its bundles
    TXT(ENEMY_NAME, "");
    INT(ATTRIBUTE, 1);
    INT(LIMIT_TURN, 5);
    TXT(REWARD, "");     // for every member
    TXT(LAST_BLOW, "");  // and besides for him who fells it
    TXT(DISCRIPTION, "");
};

/// What stands in a boss's battle, from left to right: the boss, and the parts that fall with it.
struct S_RAID_UNIT : Record<S_RAID_UNIT> {
    INT(ORDER_NO, 0);
    TXT(LOOK, "");  // its template, without the attribute
    TXT(ENEMY_NAME, "");
    TXT(FIGHTS_AS, "");  // a SHAPE of S_ENEMY, whose skills it has
    INT(HP, 1);
    INT(ATT, 0);
    INT(DEF, 0);
    INT(COOL_TIME, 2);
    INT(IS_PART, 0);
};

/// A boss as it is met at one step of the road. After the last one the road begins again, with all of them stronger.
class RaidBoss {
public:
    /// Steps count from 1.
    RaidBoss(Definitions& tables, int round, int step);
    /// By the id that clients know, which tells round and step.
    static RaidBoss withId(Definitions& tables, int id) { return {tables, id / stepsOfRound, std::max(id % stepsOfRound, 1)}; }
    static int count(Definitions& tables);  // of one loop

    int id() const { return round * stepsOfRound + step; }
    /// All its units, unhurt. ENEMY_ID counts them from 1.
    ListOf<L_TEMP_ENEMY_DETAIL> units() const;
    Goods::List reward() const { return Goods::parse(row->REWARD); }
    /// As the map and the windows show it, unhurt.
    Ref<L_GUILD_RAID_ENEMY> describe() const;

    int round, step, loop;
    Ref<S_RAID_BOSS> row;

private:
    static constexpr int stepsOfRound = 10'000;
    Definitions& tables_;
};
