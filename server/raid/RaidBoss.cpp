/*
 * Works out which boss stands at a step of the raid's road and how strong it is. The constructor
 * turns the step into a loop and a row of S_RAID_BOSS, from which the other methods work. units()
 * joins each planned unit with the kind it fights as and lets it grow with the loop. describe()
 * adds up the HP of those same units, so the total shown agrees with the battle.
 */
#include "server/raid/RaidBoss.h"

#include "engine/base/Format.h"
#include "server/Definitions.h"
#include "server/Request.h"
#include "server/quest/BoardLayout.h"
#include "server/raid/Raids.h"

namespace {
constexpr int hpPercentOfLoop = 50, powerPercentOfLoop = 40;  // what each loop adds
// Three times this is 1.5 billion, below the 2,147,483,647 that an int holds.
constexpr int64_t mostOfUnit = 500'000'000;                   // so that three add up within 32 bits

// The first loop changes nothing. At 50 percent, 1000 HP become 1500 in the second loop and 2000
// in the third.
int grownByLoop(int64_t value, int percent, int loop) { return int(std::min(value * (100 + percent * (loop - 1)) / 100, mostOfUnit)); }
}  // namespace

int RaidBoss::count(Definitions& tables) { return int(tables.all<S_RAID_BOSS>().size()); }

RaidBoss::RaidBoss(Definitions& tables, int round, int step) : round(round), step(step), tables_(tables) {
    // At least 1, so that an empty table ends in the error below and not in a division by zero.
    const int bosses = std::max(count(tables), 1);
    // With five bosses, step 7 is loop 2 and boss 2, while step 5 is still loop 1.
    loop = (step - 1) / bosses + 1;
    row = tables.find(&S_RAID_BOSS::ORDER_NO, (step - 1) % bosses + 1);
    require(bool(row), Code::server);
}

ListOf<L_TEMP_ENEMY_DETAIL> RaidBoss::units() const {
    const ListOf<S_RAID_UNIT> planned = tables_.all(&S_RAID_UNIT::ORDER_NO, row->ORDER_NO);
    const auto body = std::ranges::find_if(planned, [](auto& unit) { return !unit->IS_PART; });
    require(body != planned.end(), Code::server);
    ListOf<L_TEMP_ENEMY_DETAIL> all;
    for (auto& plan : planned) {
        const Ref<S_ENEMY> kind = tables_.find(&S_ENEMY::SHAPE, plan->FIGHTS_AS);
        require(bool(kind), Code::server);
        L_TEMP_ENEMY_DETAIL& unit = *all.emplace_back(joined<L_TEMP_ENEMY_DETAIL>(*kind, *plan));
        unit.ENEMY_ID = unit.APPEAR_POSITION = int(all.size());
        // The body's ENEMY_ID, as units are numbered in the order of the plan. The body itself has
        // 0.
        unit.PARENT_ID = plan->IS_PART ? int(body - planned.begin()) + 1 : 0;
        unit.ENEMY_TYPE = kind->BATTLE_TYPE;
        unit.HP = unit.HP_MAX = grownByLoop(plan->HP, hpPercentOfLoop, loop);
        for (int32_t* value : {&unit.ATT, &unit.DEF}) *value = grownByLoop(*value, powerPercentOfLoop, loop);
        unit.ATTRIBUTE_TYPE = row->ATTRIBUTE;
        unit.ASSET_PATH = "enemy_" + row->SHAPE;
        unit.ASSET_NAME = format("{0}_{1}", plan->LOOK, row->ATTRIBUTE);
        unit.ENEMY_GROUP_ID = unit.SKILL_LV = unit.FIRST_SKILL_LV = 1;
        unit.EXP = unit.GP = unit.YELL = unit.DROP_ID = 0;
    }
    return all;
}

Ref<L_GUILD_RAID_ENEMY> RaidBoss::describe() const {
    const auto shown = joined<L_GUILD_RAID_ENEMY>(*row);
    shown->RAID_ENEMY_ID = id();
    shown->LOOP_CNT = loop;
    for (auto& unit : units()) shown->HP = shown->HP_MAX += unit->HP_MAX;
    shown->ENEMY_ASSET_PATH = "enemy_" + row->SHAPE;
    shown->ENEMY_ASSET_NAME = format("{0}_{1}", row->SHAPE, row->ATTRIBUTE);
    shown->ENEMY_DETAIL_ASSET_PATH = format("raid_{0}", Raids::eventId);
    shown->ENEMY_DETAIL_ASSET_NAME = "portrait_" + row->SHAPE;
    shown->REWARD_ID = row->ORDER_NO;

    // The windows take all pictures of a reward from one bundle.
    Text& bundle = shown->DETAIL_REWARD_ICON_ASSET_PATH;
    std::vector<Text> pictures;
    for (const Good& good : reward()) {
        const Ref<L_REWARD> look = Goods::describe(tables_, good);
        if (bundle.empty()) bundle = Goods::pictureBundle(*look);
        // The first good decides the bundle; pictures from other bundles are left out.
        if (bundle == Goods::pictureBundle(*look)) pictures.push_back(look->ASSET_NAME);
    }
    shown->DETAIL_REWARD_ICON_ASSET_NAME = join(pictures, ",");
    return shown;
}
