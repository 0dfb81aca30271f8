/*
 * Runs the enemies' half of a turn one enemy at a time. setAttackEnemy starts at index 0,
 * _offerMove lets an enemy act or passes on, and updateBattle, called repeatedly, finishes the
 * running move and calls _nextEnemy, until the list ends or the player is dead and bEnemyAttack
 * turns false. Hits arrive through damageEnemy, which may lead to a fall or arm a counterattack.
 * Counters are tallied in the turn object, and an ordinary attack does not end while any is open.
 */
#include "battle/BattleTurns.h"
#include "battle/CardBattle.h"
#include "battle/Telops.h"
#include "battle/ZT_BattleEffect.h"
#include "battle/sides/EnemySide.h"
#include "engine/object/Time.h"

namespace {
/// An opening move heeds neither waiting nor freezing.
bool isDue(const BattleEnemy& enemy, EnemySide::E_ATTACK_MODE eMode) {
    if (eMode == EnemySide::E_ATTACK_MODE::FIRST_SKILL) return enemy.hasFirstSkill();
    if (eMode == EnemySide::E_ATTACK_MODE::FIRST_ATTACK) return enemy.hasFirstAttack();
    // A cool time of 0 lets the enemy act, 1 makes it wait.
    return enemy.isAlive() && enemy.nCoolTime < 1 && !enemy.has(E_CAST_STATUS::FREEZE);
}

SkillSteps& runningSkill(BattleEnemy& enemy) {
    // The choice hangs on eBattleState, so the state must be set before a skill starts and kept
    // until it is over.
    return enemy.eBattleState == BattleEnemy::E_BATTLE_STATE::FIRST_SKILL ? enemy.firstSkill : enemy.skill;
}

void useNextRow(BattleEnemy& enemy) {
    SkillSteps& skill = runningSkill(enemy);
    // The start lies 0.3 seconds ahead, which lengthens the wait in _updateSkill: a wait of 0.5
    // becomes 0.8. This part does not shrink with battle speed.
    enemy.fMoveStartTime = Time::now() + 0.3;
    enemy.animate("Attack");
    enemy._useSkill(skill.pick(), skill.isRepeat());
}
}  // namespace

// --- their side of a turn ---

void EnemySide::switchBattleSpeed(float fSpeed) {
    // The speed is a divisor and must not be 0; 2 halves each time.
    fSpd_SkillNormal = ZT_QuestDef::TIME_SKILL_WAIT / fSpeed;
    fSpd_SkillRepeat = ZT_QuestDef::TIME_REPEAT_WAIT / fSpeed;
    fSpd_Dead = ZT_QuestDef::TIME_ENEMY_DEAD / fSpeed;
}

void EnemySide::setAttackEnemy(int nCards, E_ATTACK_MODE eMode) {
    // With nobody to attack or to be attacked the phase is over at once, and the values of the
    // last one stay untouched.
    bEnemyAttack = !isAnnihilation() && field->isAlivePlayer();
    if (!bEnemyAttack) return;
    nAttackEnemy = 0;
    nCardCount = nCards;
    eAttackMode = eMode;
    _setAttackEnemy();
}

void EnemySide::_setAttackEnemy() {
    // The only place where the round ends by itself: an index past the last enemy clears the flag.
    bEnemyAttack = nAttackEnemy < int(listEnemy.size()) && field->isAlivePlayer();
    if (bEnemyAttack) _offerMove(fought(nAttackEnemy), eAttackMode);
}

void EnemySide::_offerMove(BattleEnemy& enemy, E_ATTACK_MODE eMode) {
    // Those not due are skipped within the same call, through _nextEnemy and back here, so no
    // frame is lost on them.
    if (!isDue(enemy, eMode)) return _nextEnemy();
    if (eMode == E_ATTACK_MODE::FIRST_SKILL) return _startSkill(enemy, E_BATTLE_STATE::FIRST_SKILL);
    // Any move but an opening skill uses up the first attack, so it cannot be made in a later
    // turn.
    enemy.cL_TempEnemyDetail->FIRST_ATTACK = 0;
    if (enemy.bUseSkill) return _startSkill(enemy, E_BATTLE_STATE::SKILL);
    _attackNormal(enemy);
}

void EnemySide::_nextEnemy() {
    ++nAttackEnemy;
    _setAttackEnemy();
}

void EnemySide::_attackNormal(BattleEnemy& enemy) {
    enemy.eBattleState = E_BATTLE_STATE::ATTACK;
    enemy.fMoveStartTime = Time::now();
    enemy.animate("Attack");
    // 0 stands for no card, so a card's id is raised by one: card 0 is passed as 1.
    enemy.attackNormal(nCardCount < 1 ? 0 : field->turns().listAtkCardId[ZT_BattleMaster::getRandom(0, nCardCount)] + 1);
}

void EnemySide::_startSkill(BattleEnemy& enemy, E_BATTLE_STATE eState) {
    // Set before runningSkill is asked, or an opening skill would restart the ordinary one.
    enemy.eBattleState = eState;
    runningSkill(enemy).restart();
    field->telops().play(0, _skillName(runningSkill(enemy)));
    useNextRow(enemy);
}

void EnemySide::updateBattle() {
    for (auto& enemy : listEnemy) {
        const bool wasShown = bool(enemy->goBattleEnemy);
        _updateEnemy(*enemy);
        // The other enemies are updated in the next call, so that the departures follow one
        // another.
        if (wasShown && !enemy->goBattleEnemy) return;  // one leaves in a frame
    }
}

void EnemySide::_updateEnemy(BattleEnemy& enemy) {
    using enum BattleEnemy::E_BATTLE_STATE;
    // Tested before the state, so an enemy that died in the middle of a move never resumes it;
    // dieEnemy has handed the turn on.
    if (!enemy.isAlive()) return enemy.updateDying(fSpd_Dead);
    switch (enemy.eBattleState) {
        case FIRST_SKILL:
        case SKILL:
            return _updateSkill(enemy);
        case ATTACK:
            // The attack lasts until its own acts and all the counters that it provoked are done.
            if (enemy.nActCount > 0 || field->turns().nCounterCount > 0) return;
            enemy.eBattleState = WAIT;
            enemy.bAttacked = true;
            return _nextEnemy();
        case COUNTER_WAIT:
            // The counter waits until the shaking from the hit has stopped.
            if (enemy.isShake()) return;
            enemy.eBattleState = COUNTER;
            enemy.animate("Attack");
            return enemy.attackCounter();
        case COUNTER:
            if (enemy.nActCount > 0) return;
            enemy.eBattleState = WAIT;
            return field->turns().endCounter();
        default:
            return;
    }
}

void EnemySide::_updateSkill(BattleEnemy& enemy) {
    SkillSteps& skill = runningSkill(enemy);
    const float fWait = skill.isRepeating() ? fSpd_SkillRepeat : fSpd_SkillNormal;
    // Both the wait and the acts of the last row must be over before the steps advance.
    if (Time::now() - enemy.fMoveStartTime < fWait || enemy.nActCount > 0) return;
    skill.advance();
    if (!skill.isOver()) return useNextRow(enemy);
    // Read before the state returns to WAIT. An opening skill is struck from the row so that it is
    // not used twice, and it does not count as this turn's attack.
    if (enemy.eBattleState == E_BATTLE_STATE::FIRST_SKILL)
        enemy.cL_TempEnemyDetail->FIRST_SKILL_ID = 0;
    else
        enemy.bAttacked = true;
    enemy.eBattleState = E_BATTLE_STATE::WAIT;
    _nextEnemy();
}

// --- being hit ---

void EnemySide::damageEnemy(int nIdx, int nAttackIdx, int nDamage, E_ATK_TYPE eAtkType, float fAttrRatio, bool bCounter,
                            bool bScore) {
    const Ref<BattleEnemy> enemy = getBattleEnemy(nIdx);
    if (!enemy || !enemy->isAlive()) return;
    // Cleared first, so that a guarded hit leaves 0 and not the damage of the one before.
    enemy->nDamageValue = 0;
    if (!field->guardHit(*enemy, eAtkType)) _hurt(*enemy, nDamage, eAtkType, fAttrRatio, bScore);
    if (!enemy->isAlive()) return _fall(*enemy);
    // Only a surviving, idle enemy arms a counter. The state change also prevents a second hit
    // from arming another before the first is done.
    if (!bCounter || !enemy->has(E_CAST_STATUS::COUNTER) || enemy->eBattleState != E_BATTLE_STATE::WAIT) return;
    enemy->eBattleState = E_BATTLE_STATE::COUNTER_WAIT;
    // Stored one higher than the attacker's index: index 2 becomes 3.
    enemy->nCounterIdx = nAttackIdx + 1;
    ++field->turns().nCounterCount;
}

void EnemySide::_hurt(BattleEnemy& enemy, int nDamage, E_ATK_TYPE eAtkType, float fAttrRatio, bool bScore) {
    enemy.nDamageValue = nDamage;
    if (eAtkType != E_ATK_TYPE::GIMMICK) field->drawDamage(enemy.worldPos(), nDamage, fAttrRatio);
    int& nHp = enemy.cL_TempEnemyDetail->HP;
    // Damage is held between 0 and what is left: 50 against 30 takes 30, and a negative value
    // takes nothing. nDamageValue and the number drawn keep the full 50.
    if (!field->isCheat(CardBattle::Cheat::ENEMIES_UNHURT)) nHp -= std::clamp(nDamage, 0, nHp);
    enemy.updateHp();
    enemy.animate("Damage");
    _onHurt(enemy, nDamage, bScore);
}

void EnemySide::dieEnemy(int nIdx) {
    BattleEnemy& enemy = fought(nIdx);
    // Asked before startDying, which may change the state that the answer depends on.
    const bool wasActing = enemy.isActing();
    // A counter that can no longer be struck must be closed, or the attack that waits for
    // nCounterCount would hang.
    if (enemy.isCountering()) field->turns().endCounter();
    if (nIdx == nTargetEnemy) _setTarget(-1);
    enemy.startDying();
    _onDeath(enemy);
    // Last, because it may at once start the next enemy's move.
    if (wasActing) _nextEnemy();
}

// --- the end of a turn ---

void EnemySide::turnEndPhase() {
    const bool isHarmless = field->isCheat(CardBattle::Cheat::NO_ENEMY_POISON);
    bool isFirst = true;
    for (auto& enemy : listEnemy) {
        const float fRate = ZT_BattleMaster::getPoisonRate(enemy->listL_CastStatus);
        // Poison goes by the maximum, not by what is left: 200 with a rate of 0.25 costs 50 each
        // turn. Less than 1 counts as no poison.
        const int nDamage = ZT_BattleMaster::cut(float(enemy->cL_TempEnemyDetail->HP_MAX) * fRate);
        if (!enemy->isAlive() || nDamage < 1) continue;
        // Passed as no counter-worthy hit, since no card has struck. Under the cheat the effect is
        // still shown.
        if (!isHarmless) damageEnemy(enemy->nIdx, 0, nDamage, E_ATK_TYPE::POIZON, 1, false, true);
        field->effects().play(ZT_QuestDef::EFFECT_STATE_POISON, enemy->worldPos(), std::exchange(isFirst, false),
                               enemy->goBattleEnemy);
    }
}

void EnemySide::goNextTurn() {
    for (auto& enemy : listEnemy)
        if (enemy->cL_TempEnemyDetail->IS_DEFEAT != 1) enemy->goNextTurn(field->isAlivePlayer());
}
