/*
 * Builds the raid's enemies from the scene's rows and deals with them as a group: placing,
 * updating, targeting and falling. setup() has to come before setParent(), which places the units
 * made there. A unit's index is its place in listEnemy, and the other calls find it by that
 * number. Hits are added to the scene's damage list as they land.
 */
#include "raid/battle/ZT_RaidEnemy.h"

#include "raid/battle/RaidBattle.h"

ZT_RaidEnemy::ZT_RaidEnemy(RaidBattle& battle) : EnemySide(battle), cBattle(battle) {}

void ZT_RaidEnemy::setup() {
    for (auto& row : cBattle.cRaid->listEnemy) {
        // The count before the push is the new unit's index: 0 for the first row, 1 for the next.
        const auto enemy = make<ZT_RaidEnemyUnit>(*this, getEnemyCount(), row);
        enemy->setup();
        listEnemy.push_back(enemy);
    }
    // Links are made only when all units exist, as a part may belong to one from a later row.
    _linkChildren(listEnemy);
}

Ref<Object> ZT_RaidEnemy::goArea() const {
    return cBattle.child("Battle_UI/Enemy");
}

void ZT_RaidEnemy::setParent() {
    for (int i = 0; i < getEnemyCount(); ++i) {
        // The unit's setParent() reads this position, so it has to be set first.
        unit(i).vecPosWait = {_battlePosX(i, listEnemy.size()), 0, 0};
        unit(i).setParent();
        unit(i).updateSkillPoint();
    }
    _createTarget(goArea());
}

void ZT_RaidEnemy::update() {
    for (int i = 0; i < getEnemyCount(); ++i) unit(i).update();
}

void ZT_RaidEnemy::debugStatus(ZT_QuestDef::E_DEBUG eDebug) {
    for (int i = 0; i < getEnemyCount(); ++i) {
        unit(i).debugStatus(eDebug);
        unit(i).updateCoolTime();
        unit(i).updateSkillPoint();
    }
}

int ZT_RaidEnemy::getEnemyTarget() const {
    // A target that has been chosen goes before the search.
    if (nTargetEnemy >= 0) return nTargetEnemy;
    int nFound = 0;
    for (int i = 0; i < getEnemyCount(); ++i)
        if (unit(i).isAlive() && unit(i).eBattleState == E_BATTLE_STATE::WAIT && unit(i).nOrderId >= nFound) nFound = i;
    if (isEnemyAlive(nFound) || isAnnihilation()) return nFound;
    // Taking the result without a test relies on the check above: it returns early once the whole
    // side has fallen.
    return (*std::ranges::find_if(listEnemy, &BattleEnemy::isAlive))->nIdx;
}

/// The parts of its parts fall too, and first.
void ZT_RaidEnemy::dead(int nIdx) {
    // If 0 and 1 name each other, dead(0) clears 0 and calls dead(1), which finds 0 fallen already
    // and goes no further.
    unit(nIdx).nHp = 0;  // parts may name each other in a ring
    for (auto& child : _childrenOf(unit(nIdx)))
        if (child->isAlive()) dead(child->nIdx);
    unit(nIdx).dead();
}

/// All of the hit counts, even beyond the hit points that were left.
void ZT_RaidEnemy::_onHurt(const BattleEnemy&, int nDamage, bool) {
    // With this cheat on, the hit leaves no row.
    if (cBattle.isCheat(CardBattle::Cheat::ENEMIES_UNHURT)) return;
    const auto hit = make<L_TEMP_BATTLE_DAMAGED>();
    // The size before the push is the next free number: with three rows stored, the new one gets
    // 3.
    hit->ID = int(cBattle.cRaid->listBattleDamage->size());
    hit->DAMAGE = nDamage;
    cBattle.cRaid->listBattleDamage->push_back(hit);
}
