/*
 * Runs the enemies' half of a turn and what hits do to them. setAttackEnemy starts a pass over the
 * group, nAttackEnemy marks who acts, and updateBattle moves that enemy's eBattleState along until
 * its attack or skill is done and the next one is sought. Being hit can open a counter or end in
 * death, and both have to hand control back, or the turn would stand still. Poison and the
 * countdown to the next turn close the round.
 */
#include "battle/ZT_BattleEffect.h"
#include "engine/base/Format.h"
#include "engine/object/Time.h"
#include "quest/battle/Battle.h"
#include "quest/battle/BattleEnemies.h"
#include "quest/battle/ZT_BattleItem.h"
#include "quest/board/Quest.h"
#include "quest/board/hud/ZT_QuestRanking.h"

namespace {
SkillSteps& runningSkill(BattleEnemy& enemy) {
    // Chooses by state, so eBattleState has to be set before a skill is started or advanced.
    return enemy.eBattleState == BattleEnemy::E_BATTLE_STATE::FIRST_SKILL ? enemy.firstSkill : enemy.skill;
}

void useNextRow(BattleEnemy& enemy) {
    SkillSteps& skill = runningSkill(enemy);
    // The start lies 0.3 seconds ahead, which lengthens the wait in _updateSkill by that much
    // whatever the battle speed.
    enemy.fMoveStartTime = Time::now() + 0.3;
    enemy.animate("Attack");
    enemy._useSkill(skill.pick(), skill.isRepeat());
}
}  // namespace

// --- their side of a turn ---

void BattleEnemies::setAttackEnemy(int nId, int nCards, E_ATTACK_MODE eMode) {
    bEnemyAttack = !isAnnihilation(nId) && cQuest->isAlivePlayer();
    if (!bEnemyAttack) return;
    // The pass starts at the first enemy. The mode and card count have to be stored before
    // _setAttackEnemy, which picks and attacks by them.
    nAttackEnemy = 0;
    nCardCount = nCards;
    eAttackMode = eMode;
    _setAttackEnemy();
}

/// An opening move heeds neither waiting nor freezing.
bool BattleEnemies::_isDue(const BattleEnemy& enemy) const {
    if (eAttackMode == E_ATTACK_MODE::FIRST_SKILL) return enemy.hasFirstSkill();
    if (eAttackMode == E_ATTACK_MODE::FIRST_ATTACK) return enemy.hasFirstAttack();
    return enemy.isAlive() && enemy.nCoolTime < 1 && !enemy.has(E_CAST_STATUS::FREEZE);
}

// Searches onward from nAttackEnemy and starts the first enemy that is due. With enemy 0 still
// cooling and enemy 1 due, 1 acts and the next search begins at 2. Running out of enemies, or the
// player's fall, clears bEnemyAttack and so ends their side.
void BattleEnemies::_setAttackEnemy() {
    const int nCount = int(group(nBattleGroupId).size());
    while (nAttackEnemy < nCount && !_isDue(fought(nAttackEnemy))) ++nAttackEnemy;
    bEnemyAttack = nAttackEnemy < nCount && cQuest->isAlivePlayer();
    if (!bEnemyAttack) return;
    BattleEnemy& enemy = fought(nAttackEnemy);
    if (eAttackMode == E_ATTACK_MODE::FIRST_SKILL) return _startSkill(enemy, E_BATTLE_STATE::FIRST_SKILL);
    // Spent by an ordinary action too, so an opening attack can't be left over for later. An
    // opening skill returns above and leaves it untouched.
    enemy.cL_TempEnemyDetail->FIRST_ATTACK = 0;
    if (enemy.bUseSkill) return _startSkill(enemy, E_BATTLE_STATE::SKILL);
    _attackNormal(enemy);
}

void BattleEnemies::_nextEnemy() {
    ++nAttackEnemy;
    _setAttackEnemy();
}

void BattleEnemies::_attackNormal(BattleEnemy& enemy) {
    enemy.eBattleState = E_BATTLE_STATE::ATTACK;
    enemy.fMoveStartTime = Time::now();
    enemy.animate("Attack");
    // The target is passed counting from 1: a drawn entry of 3 becomes 4, and 0 stands for no card
    // at all. listAtkCardId must hold at least nCardCount entries.
    enemy.attackNormal(nCardCount < 1 ? 0 : cQuest->cBattle->listAtkCardId[ZT_BattleMaster::getRandom(0, nCardCount)] + 1);
}

void BattleEnemies::_startSkill(BattleEnemy& enemy, E_BATTLE_STATE eState) {
    enemy.eBattleState = eState;
    // The rows restart before the telop and useNextRow read them, since an earlier use may have
    // left them at the end.
    runningSkill(enemy).restart();
    cQuest->playTelop(ZT_Telop::NONE, "", {}, runningSkill(enemy).first().SKILL_NAME);
    useNextRow(enemy);
}

void BattleEnemies::updateBattle(int nId) {
    for (auto& enemy : group(nId)) {
        if (enemy->isAlive())
            _updateEnemy(*enemy);
        else if (enemy->updateDying(ZT_QuestDef::TIME_ENEMY_DEAD / fBattleSpeed_))
            return;
    }
}

void BattleEnemies::_updateEnemy(BattleEnemy& enemy) {
    using enum BattleEnemy::E_BATTLE_STATE;
    switch (enemy.eBattleState) {
        case FIRST_SKILL:
        case SKILL:
            return _updateSkill(enemy);
        case ATTACK:
            // The turn passes on once running actions have finished and counters provoked by this
            // attack have been settled.
            if (nActCount > 0 || cQuest->cBattle->nCounterCount > 0) return;
            enemy.eBattleState = WAIT;
            enemy.bAttacked = true;
            return _nextEnemy();
        case COUNTER_WAIT:
            if (enemy.isShake()) return;
            enemy.eBattleState = COUNTER;
            enemy.animate("Attack");
            return enemy.attackCounter();
        case COUNTER:
            if (nActCount > 0) return;
            // A counter is no turn of its own: bAttacked and nAttackEnemy stay as they were, and
            // just the battle's counter is closed.
            enemy.eBattleState = WAIT;
            return cQuest->cBattle->endCounter();
        default:
            return;
    }
}

void BattleEnemies::_updateSkill(BattleEnemy& enemy) {
    SkillSteps& skill = runningSkill(enemy);
    const float fWait = skill.isRepeating() ? ZT_QuestDef::TIME_REPEAT_WAIT : ZT_QuestDef::TIME_SKILL_WAIT;
    // Battle speed divides the wait, so at speed 2 a row is held half as long; actions still
    // running hold it longer.
    if (Time::now() - enemy.fMoveStartTime < fWait / fBattleSpeed_ || nActCount > 0) return;
    skill.advance();
    if (!skill.isOver()) return useNextRow(enemy);
    // An opening skill is used up but doesn't count as this turn's attack, so bAttacked stays
    // unset. The test needs the old state, hence the reset to WAIT comes after it.
    if (enemy.eBattleState == E_BATTLE_STATE::FIRST_SKILL)
        enemy.cL_TempEnemyDetail->FIRST_SKILL_ID = 0;
    else
        enemy.bAttacked = true;
    enemy.eBattleState = E_BATTLE_STATE::WAIT;
    _nextEnemy();
}

// --- being hit ---

void BattleEnemies::damageEnemy(int nId, int nIdx, int nAttackIdx, int nDamage, E_ATK_TYPE eAtkType, float fAttrRatio,
                                bool bCounter, bool bScore) {
    const Ref<BattleEnemy> enemy = getBattleEnemy(nId, nIdx);
    if (!enemy || !enemy->isAlive()) return;
    // Reset first, so that a guarded hit reports 0 and not the damage of an earlier one.
    enemy->nDamageValue = 0;
    if (!cQuest->guardHit(*enemy, eAtkType)) _hurt(*enemy, nDamage, eAtkType, fAttrRatio, bScore);
    if (!enemy->isAlive()) {
        // Children fall with their parent. They are matched by ENEMY_ID, not by index, and those
        // already dead are passed over.
        for (auto& other : group(nId))
            if (other->isAlive() && std::ranges::count(enemy->listChildrenId, other->cL_TempEnemyDetail->ENEMY_ID))
                dieEnemy(nId, other->nIdx);
        return dieEnemy(nId, nIdx);
    }
    // Just an enemy at rest answers, so one that is acting isn't interrupted and one already
    // waiting to counter isn't counted twice.
    if (!bCounter || !enemy->has(E_CAST_STATUS::COUNTER) || enemy->eBattleState != E_BATTLE_STATE::WAIT) return;
    enemy->eBattleState = E_BATTLE_STATE::COUNTER_WAIT;
    // Stored counting from 1, like the targets of a normal attack: attacker 2 becomes 3.
    enemy->nCounterIdx = nAttackIdx + 1;
    ++cQuest->cBattle->nCounterCount;
}

void BattleEnemies::_hurt(BattleEnemy& enemy, int nDamage, E_ATK_TYPE eAtkType, float fAttrRatio, bool bScore) {
    enemy.nDamageValue = nDamage;
    if (eAtkType != E_ATK_TYPE::GIMMICK) cQuest->drawDamage(enemy.worldPos(), nDamage, fAttrRatio);
    int& nHp = enemy.cL_TempEnemyDetail->HP;
    // With 30 HP, a hit of 50 takes 30 and leaves 0, and negative damage heals nothing. The clamp
    // needs HP of at least 0. The debug switches spare the HP, but the number and the animation
    // still appear.
    if (!cQuest->isDebug(Quest::DAMAGE_CUT) && !cQuest->isDebug(Quest::ENEMY_INVINCIBLE)) nHp -= std::clamp(nDamage, 0, nHp);
    enemy.updateHp();
    enemy.animate("Damage");
    if (nDamage > 0 && bScore && cQuest->isScoreRanking()) cQuest->cRankPoint->createPointEffect(nDamage, enemy.worldPos());
}

// Whether the enemy was acting is noted before anything changes its state. An open counter is
// closed so that the attack waiting on it can finish, and the turn is handed on last, once the
// enemy is marked as dying and can't be picked again.
void BattleEnemies::dieEnemy(int nId, int nIdx) {
    BattleEnemy& enemy = *group(nId).at(nIdx);
    const bool wasActing = enemy.isActing();
    if (enemy.isCountering()) cQuest->cBattle->endCounter();
    if (nIdx == nTargetEnemy) _setTarget(-1);
    enemy.startDying();
    _giveRewards(enemy);
    if (wasActing) _nextEnemy();
}

void BattleEnemies::_giveRewards(const BattleEnemy& enemy) {
    using namespace ZT_QuestDef;
    const L_TEMP_ENEMY_DETAIL& row = *enemy.cL_TempEnemyDetail;
    auto gain = [&](E_ITEM eItem, int nAmount, const char* sName, float fDelay) {
        if (nAmount <= 0) return;
        cQuest->addGetItem(0, int(eItem), nAmount, 0, 0);
        cQuest->texts().create(sName + toText(nAmount), enemy.worldPos(), FloatingTexts::UP_MOVE, 0.5f, 32, 0.4f,
                               FloatingTexts::E_FONT_COLOR::NORMAL, fDelay);
    };
    gain(E_ITEM::EXP, row.EXP, FEY_MESS_EXP, 0.6f);
    // The YELL text waits a full second to follow the EXP text at 0.6; without EXP it comes after
    // 0.4.
    gain(E_ITEM::YELL, row.YELL, FEY_MESS_YELL, row.EXP > 0 ? 1 : 0.4f);
    for (auto& drop : enemy.cL_TempEnemyDrop) {
        cQuest->cBattleItem->addDropItem(*drop, enemy.goBattleEnemy->position());
        cQuest->addGetItem(drop->ID, drop->ITEM_TYPE, drop->ITEM_NUM, drop->ITEM_ID, drop->ITEM_RANK);
    }
}

// --- the end of a turn ---

void BattleEnemies::turnEndPhase() {
    const bool isHarmless = cQuest->isDebug(Quest::POIZON_DAMAGE_CUT) || cQuest->isDebug(Quest::ENEMY_INVINCIBLE);
    bool isFirst = true;
    for (auto& enemy : group(nBattleGroupId)) {
        const float fRate = ZT_BattleMaster::getPoisonRate(enemy->listL_CastStatus);
        // Poison is a share of the maximum, not of what is left: 1000 HP_MAX at a rate of 0.25
        // costs 250 each turn, even at 100 HP. A result below 1 does nothing.
        const int nDamage = ZT_BattleMaster::cut(float(enemy->cL_TempEnemyDetail->HP_MAX) * fRate);
        if (!enemy->isAlive() || nDamage < 1) continue;
        // Poison provokes no counter but does score. When damage is switched off the effect below
        // still plays.
        if (!isHarmless) damageEnemy(nBattleGroupId, enemy->nIdx, 0, nDamage, E_ATK_TYPE::POIZON, 1, false, true);
        cQuest->effects().play(ZT_QuestDef::EFFECT_STATE_POISON, enemy->worldPos(), std::exchange(isFirst, false),
                               enemy->goBattleEnemy);
    }
}

void BattleEnemies::goNextTurn(int nId) {
    for (auto& enemy : group(nId))
        if (enemy->cL_TempEnemyDetail->IS_DEFEAT != 1) enemy->goNextTurn(cQuest->isAlivePlayer());
}
