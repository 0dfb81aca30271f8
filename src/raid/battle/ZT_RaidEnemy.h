#pragma once
#include "battle/sides/EnemySide.h"

class RaidBattle;

/// The boss, or one of its parts.
class ZT_RaidEnemyUnit : public BattleEnemy {
public:
    ZT_RaidEnemyUnit(RaidBattle& battle, int nIdx, int& nActCount, const Ref<L_TEMP_ENEMY_DETAIL>& detail);

    Stats stats() const override;
    void goNextTurn(bool bPartyAlive) override;
};

/// The enemies of a raid. They leave nothing; every hit that they take is written down for the server.
class ZT_RaidEnemy : public EnemySide {
public:
    explicit ZT_RaidEnemy(RaidBattle& battle);

    void setup();
    void setParent();
    int getEnemyCount() const { return int(listEnemy.size()); }
    int getEnemyTarget() const override;
    void debugStatus(ZT_QuestDef::E_DEBUG eDebug);

private:
    void _fall(BattleEnemy& enemy) override;
    void _onHurt(const BattleEnemy& enemy, int nDamage, bool bScore) override;
    Text _skillName(const SkillSteps& skill) const override { return skill.lastOpening().SKILL_NAME; }

    RaidBattle& cBattle;
};
