#include "raid/battle/ZT_RaidEnemy.h"

#include "engine/base/Format.h"
#include "raid/battle/RaidBattle.h"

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
                                        .noticeSize = 32};
}  // namespace

ZT_RaidEnemyUnit::ZT_RaidEnemyUnit(RaidBattle& battle, int nIdx, int& nActCount, const Ref<L_TEMP_ENEMY_DETAIL>& detail)
    : BattleEnemy(battle, RAID_ENEMY_POLICY, nIdx, nActCount, detail) {
    if (detail->SKILL_POINT >= 1) --detail->SKILL_POINT;
    if (!isAlive()) return;
    createObjects(&battle.cRaid->object(), battle.cRaid->goLayout);
    goBattleEnemy->setName(format("EnemyUnit_{0}", nIdx));
}

/// A skill that builds on its gap of hit points gets those that are left.
BattleUnit::Stats ZT_RaidEnemyUnit::stats() const {
    Stats own = BattleEnemy::stats();
    own.hpGap = own.hp;
    return own;
}

/// An opening attack costs it no waiting.
void ZT_RaidEnemyUnit::goNextTurn(bool bPartyAlive) {
    if (bAttacked) cL_TempEnemyDetail->TEMP_COOL_TIME = cL_TempEnemyDetail->COOL_TIME;
    BattleEnemy::goNextTurn(bPartyAlive);
}

ZT_RaidEnemy::ZT_RaidEnemy(RaidBattle& battle) : EnemySide(battle), cBattle(battle) {}

void ZT_RaidEnemy::setup() {
    for (auto& row : cBattle.cRaid->listEnemy) listEnemy.push_back(make<ZT_RaidEnemyUnit>(cBattle, getEnemyCount(), nActCount, row));
    _linkChildren(listEnemy);
}

void ZT_RaidEnemy::setParent() {
    const Ref<Object> goParent = cBattle.child("Battle_UI/Enemy");
    for (auto& enemy : listEnemy) {
        if (!enemy->isAlive()) continue;
        _placeEnemy(*enemy, listEnemy.size(), goParent);
        enemy->restoreCastStatus(cBattle.cRaid->listCastStatus);
        enemy->updateSkillPoint();
    }
    _createTarget(goParent);
}

int ZT_RaidEnemy::getEnemyTarget() const {
    if (nTargetEnemy >= 0) return nTargetEnemy;
    int nFound = 0;
    for (auto& enemy : listEnemy)
        if (enemy->isAlive() && enemy->eBattleState == E_BATTLE_STATE::WAIT && enemy->cL_TempEnemyDetail->APPEAR_POSITION >= nFound)
            nFound = enemy->nIdx;
    if (isEnemyAlive(nFound) || isAnnihilation()) return nFound;
    return (*std::ranges::find_if(listEnemy, &BattleEnemy::isAlive))->nIdx;
}

/// The parts of its parts fall too, and first.
void ZT_RaidEnemy::_fall(BattleEnemy& enemy) {
    enemy.cL_TempEnemyDetail->HP = 0;  // parts may name each other in a ring
    for (auto& child : _childrenOf(enemy))
        if (child->isAlive()) _fall(*child);
    dieEnemy(enemy.nIdx);
}

/// All of the hit counts, even beyond the hit points that were left.
void ZT_RaidEnemy::_onHurt(const BattleEnemy&, int nDamage, bool) {
    if (cBattle.isCheat(CardBattle::Cheat::ENEMIES_UNHURT)) return;
    const auto hit = make<L_TEMP_BATTLE_DAMAGED>();
    hit->ID = int(cBattle.cRaid->listBattleDamage->size());
    hit->DAMAGE = nDamage;
    cBattle.cRaid->listBattleDamage->push_back(hit);
}

void ZT_RaidEnemy::debugStatus(ZT_QuestDef::E_DEBUG eDebug) {
    using enum ZT_QuestDef::E_DEBUG;
    for (auto& enemy : listEnemy) {
        if (!enemy->isAlive()) continue;
        L_TEMP_ENEMY_DETAIL& row = *enemy->cL_TempEnemyDetail;
        if (eDebug == C_TIME_ZERO) row.TEMP_COOL_TIME = 0;
        if (eDebug == S_POINT_MAX) row.SKILL_POINT = row.SKILL_TRIGGER;
        if (eDebug == S_POINT_ZERO) row.SKILL_POINT = 0;
        if (eDebug == HP_MAX) row.HP = row.HP_MAX;
        if (eDebug == HP_ZERO) damageEnemy(enemy->nIdx, 0, row.HP, E_ATK_TYPE::GIMMICK, 0, false, false);
        enemy->updateHp();
        enemy->updateCoolTime();
        enemy->updateSkillPoint();
    }
}
