/*
 * Joins the shared logic of one enemy to the raid's group. The constructor and setup() prepare its
 * values and objects, and setParent() then puts it on the field and brings back its saved effects.
 * Updates, offers of moves, damage and death are handed to the group, which finds the unit by
 * reference or index, while the hits it deals are resolved by the shared code. An enemy that has
 * fallen before the battle is set up keeps its index but gets no objects.
 */
#include "raid/battle/ZT_RaidEnemyUnit.h"

#include "engine/base/Format.h"
#include "raid/battle/RaidBattle.h"
#include "raid/battle/ZT_RaidEnemy.h"

namespace {
constexpr SkillPolicy RAID_ENEMY_POLICY{.side = E_CHARA_TYPE::ENEMY,
                                        .search = E_TARGET_SEARCH_TYPE::RANDOM,
                                        .costume = SkillPolicy::Costume::none,
                                        .roundsUp = false,
                                        .sharesRoundUp = true,
                                        .healsEnemies = true,
                                        .scores = false,
                                        .counterReadsTarget = true,
                                        .leastChance = true,
                                        .waitsAlone = true,
                                        .noticeSize = 32};
}  // namespace

ZT_RaidEnemyUnit::ZT_RaidEnemyUnit(ZT_RaidEnemy& group, int nIdx, const Ref<L_TEMP_ENEMY_DETAIL>& detail)
    : BattleEnemy(group.cBattle, RAID_ENEMY_POLICY, nIdx, group.nActCount, detail), ZT_RaidUnit(*this, detail), cGroup(group) {
    // Turns the value into a plain 0 or 1: a 2 in the data counts as 0.
    if (bFirstAtk != 1) bFirstAtk = 0;
}

void ZT_RaidEnemyUnit::setup() {
    // One point is taken off before the test for life, so fallen enemies lose it too. 3 becomes 2,
    // and 0 stays 0.
    if (nSkillPoint >= 1) --nSkillPoint;
    if (!isAlive()) return;
    const Ref<RaidMain>& cRaid = cGroup.cBattle.cRaid;
    createObjects(&cRaid->object(), cRaid->goLayout);
    goBattleEnemy->setName(format("EnemyUnit_{0}", nIdx));
}

void ZT_RaidEnemyUnit::setParent() {
    // An enemy that was down at setup has no object to place.
    if (!goBattleEnemy) return;
    // The effects are restored after the enemy has been placed, so they find it in its area.
    cGroup._placeEnemy(*this, vecPosWait.x, cGroup.goArea());
    restoreCastStatus(cGroup.cBattle.cRaid->listCastStatus);
}

void ZT_RaidEnemyUnit::update() {
    cGroup._updateEnemy(*this);
}

void ZT_RaidEnemyUnit::debugStatus(ZT_QuestDef::E_DEBUG eDebug) {
    using enum ZT_QuestDef::E_DEBUG;
    // Nothing here can raise a fallen enemy, not even HP_MAX.
    if (!isAlive()) return;
    if (eDebug == C_TIME_ZERO) nCoolTimeBuf = 0;
    if (eDebug == S_POINT_MAX) nSkillPoint = nSkillTrigger;
    if (eDebug == S_POINT_ZERO) nSkillPoint = 0;
    if (eDebug == HP_MAX) nHp = nHpMax;
    // With 500 hit points left this is a hit of 500. It goes through damage() like other hits,
    // instead of just clearing the number.
    if (eDebug == HP_ZERO) damage(0, nHp, E_ATK_TYPE::GIMMICK, 0, false, false);
    // The display is refreshed after any of the changes above, also if none has touched the hit
    // points.
    _updateEnemyHP();
}

// --- its moves ---

void ZT_RaidEnemyUnit::setAttack(bool bFirstAttack, bool bFirstSkill) {
    using enum EnemySide::E_ATTACK_MODE;
    // If both flags are set the first skill wins, and without either it is a normal move.
    cGroup._offerMove(*this, bFirstSkill ? FIRST_SKILL : bFirstAttack ? FIRST_ATTACK : NORMAL);
}

void ZT_RaidEnemyUnit::_counterEnemy(int nCard, const L_TEMP_CAST_STATUS& status) {
    // Set before the attack starts, as with a card's counter.
    eBattleState = E_ENEMY_STATE::COUNTER;
    attackCounter(nCard, status);
}

int ZT_RaidEnemyUnit::attackHit_normal(E_ATK_TYPE eAtkType, E_CHARA_TYPE eTarget, int nTarget, int nValue, int nDamageAttr,
                                       int nIgnoreDefence, bool bEnableCounter, bool bBuffBonus) {
    // The fixed false stands where a card passes bAtkBonus, so an enemy's hit never has that
    // bonus.
    return _attackHit_normal({eAtkType, eTarget, nTarget, nDamageAttr, nIgnoreDefence != 0, bEnableCounter, false, bBuffBonus}, nValue);
}

int ZT_RaidEnemyUnit::attackHit_fixing(E_ATK_TYPE eAtkType, E_CHARA_TYPE eTarget, int nTarget, int nDamage, int nDamageAttr,
                                       int nIgnoreDefence, bool bEnableCounter) {
    return _attackHit_fixing({eAtkType, eTarget, nTarget, nDamageAttr, nIgnoreDefence != 0, bEnableCounter}, nDamage);
}

// --- what happens to it ---

void ZT_RaidEnemyUnit::damage(int nSlot, int nDamage, E_ATK_TYPE eAtkType, float fAttrRatio, bool bCounter, bool bScore) {
    // The unit adds its own index, by which the group finds it again.
    cGroup.damageEnemy(nIdx, nSlot, nDamage, eAtkType, fAttrRatio, bCounter, bScore);
}

void ZT_RaidEnemyUnit::dead() {
    // Only this enemy falls here. To bring down its parts as well, call the group's dead(), which
    // comes to this step last.
    cGroup.dieEnemy(nIdx);
}

/// A skill that builds on its gap of hit points gets those that are left.
BattleUnit::Stats ZT_RaidEnemyUnit::stats() const {
    Stats own = BattleEnemy::stats();
    // With 300 of 1000 hit points left the gap is given as 300. Only the copy returned is changed,
    // not the enemy.
    own.hpGap = own.hp;
    return own;
}

/// An opening attack costs it no waiting.
void ZT_RaidEnemyUnit::goNextTurn(bool bPartyAlive) {
    // Only an enemy that has attacked gets its full wait back. Another goes into the shared step
    // below with what was left of its own.
    if (bAttacked) nCoolTimeBuf = cL_EnemyDetail.COOL_TIME;
    BattleEnemy::goNextTurn(bPartyAlive);
}
