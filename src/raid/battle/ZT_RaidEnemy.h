/*
 * Offers the raid's enemies to the rest of the battle as one object. Calls for all of them go to
 * the shared side under the raid's method names, and calls for a single one take an index and pass
 * through unit(). The overrides at the end are the way back: the shared code calls them when an
 * enemy falls or is hurt, or when a skill's name is wanted.
 */
#pragma once
#include "battle/sides/EnemySide.h"
#include "raid/battle/ZT_RaidEnemyUnit.h"

class RaidBattle;

/// The enemies of a raid. They leave nothing; every hit that they take is written down for the server.
class ZT_RaidEnemy : public EnemySide {
public:
    explicit ZT_RaidEnemy(RaidBattle& battle);

    void setup();
    void setParent();
    void update();
    void switchGameSpeed(float fSpeed) { switchBattleSpeed(fSpeed); }
    void debugStatus(ZT_QuestDef::E_DEBUG eDebug);

    // --- all of them ---
    void startAttack(int nCards, E_ATTACK_MODE eMode) { setAttackEnemy(nCards, eMode); }
    void setAttack() { _setAttackEnemy(); }
    bool isShake() const { return isCardShake(); }
    // Counts the rows taken over at setup, including enemies that came in without hit points, so
    // it doesn't tell how many still fight.
    int getEnemyCount() const { return int(listEnemy.size()); }
    int getEnemyTarget() const override;
    ZT_BattleMaster::CastList getDB_CastStatus() const { return getAllCastStatus(); }
    std::vector<Ref<L_TEMP_ENEMY_DETAIL>> getDB_Unit() const { return getAllBattleEnemyDetail(); }

    // --- one of them ---
    ZT_RaidEnemyUnit& unit(int nIdx) const { return static_cast<ZT_RaidEnemyUnit&>(fought(nIdx)); }
    Ref<Object> getEnemyObj(int nIdx) const { return unit(nIdx).getEnemyUnitObj(); }
    vec3 getWorldPos(int nIdx) const { return unit(nIdx).getWorldPos(); }
    // The arguments after the index are passed on by value and must fit the unit's own method, or
    // this won't compile.
    int attackHit_normal(int nIdx, auto... hit) { return unit(nIdx).attackHit_normal(hit...); }
    int attackHit_fixing(int nIdx, auto... hit) { return unit(nIdx).attackHit_fixing(hit...); }

    void damage(int nIdx, int nSlot, int nDamage, E_ATK_TYPE eAtkType, float fAttrRatio, bool bCounter, bool bScore) {
        // The unit hands this back to the group's damageEnemy() with its own index added.
        unit(nIdx).damage(nSlot, nDamage, eAtkType, fAttrRatio, bCounter, bScore);
    }
    void heal(int nIdx, int nHealPoint) { unit(nIdx).heal(nHealPoint); }
    void plusCoolTime(int nIdx, int nTurns) { unit(nIdx).plusCoolTime(nTurns); }
    void plusSkillPoint(int nIdx, int nPoints) { unit(nIdx).plusSkillPoint(nPoints); }
    // The index picks the unit and is also passed on to it as its first argument.
    float addCastStatus(int nIdx, const Ref<L_TEMP_CAST_STATUS>& row, bool isSet) { return unit(nIdx).addCastStatus(nIdx, row, isSet); }
    void dead(int nIdx);  // with its parts

private:
    // A unit works with the group's private parts, such as goArea() and the battle.
    friend class ZT_RaidEnemyUnit;

    Ref<Object> goArea() const;
    // Sends a fall found by the shared code through dead(), so that an enemy's parts go down with
    // it.
    void _fall(BattleEnemy& enemy) override { dead(enemy.nIdx); }
    void _onHurt(const BattleEnemy& enemy, int nDamage, bool bScore) override;
    Text _skillName(const SkillSteps& skill) const override { return skill.lastOpening().SKILL_NAME; }

    // Only a reference, so the battle has to outlive its enemies.
    RaidBattle& cBattle;
};
