#pragma once
#include "quest/battle/BattleEnemy.h"

class Quest;

/// The battle side of a quest's enemies: the groups behind the figures on the board, their side of a turn, and their end.
///
/// A group is named by the id of its figure. What names an enemy by its index alone means the group that is being fought.
class BattleEnemies : public Asset {
public:
    using E_BATTLE_STATE = BattleEnemy::E_BATTLE_STATE;
    using Group = std::vector<Ref<BattleEnemy>>;
    enum class E_ATTACK_MODE { NORMAL, FIRST_ATTACK, FIRST_SKILL };

    static constexpr int GROUP_MAX = 3;

    // --- once a quest ---
    void addEnemy_battle(int nId, const Ref<L_TEMP_ENEMY_DETAIL>& cDetail, const Ref<ListOf<L_TEMP_ENEMY_DROP>>& listDrop,
                         int nDBIdx, const Ref<ListOf<L_TEMP_SKILL>>& listSkill);
    void addChildren(int nId, const L_TEMP_ENEMY_DETAIL& cDetail);
    void setParent(const Ref<Object>& goParent);
    void switchBattleSpeed(float fSpeed) { fBattleSpeed_ = fSpeed; }

    // --- a battle ---
    void drawBattleEnemy(int nId);
    void setAttackEnemy(int nId, int nCards, E_ATTACK_MODE eMode);  // so many cards have attacked, and can be hit
    void updateBattle(int nId);
    void damageEnemy(int nId, int nIdx, int nAttackIdx, int nDamage, E_ATK_TYPE eAtkType, float fAttrRatio, bool bCounter,
                     bool bScore);
    void dieEnemy(int nId, int nIdx);
    void turnEndPhase();
    void goNextTurn(int nId);
    void continueEnemy(int nId);

    bool isEnemyAttack() const { return bEnemyAttack; }
    int getEnemyAliveCount(int nId) const;
    bool isAnnihilation(int nId) const { return getEnemyAliveCount(nId) == 0; }
    bool isEnemyOblirate(int nId) const;  // and all have left the screen
    bool isFirstSkill(int nId) const { return std::ranges::any_of(group(nId), &BattleEnemy::hasFirstSkill); }
    bool isFirstAttack(int nId) const { return std::ranges::any_of(group(nId), &BattleEnemy::hasFirstAttack); }
    bool isCardShake() const { return std::ranges::any_of(group(nBattleGroupId), &BattleEnemy::isShake); }

    // --- targets ---
    int getEnemyTarget(int nId) const;  // of normal attacks
    std::vector<int> getTargetEenmyIdx(int nId, E_TARGET_TYPE eType, E_TARGET_RANGE eRange) const;

    // --- one enemy ---
    Ref<BattleEnemy> getBattleEnemy(int nId, int nIdx) const;  // none if there is no such
    bool isEnemyAlive(int nIdx) const { return getBattleEnemy(nBattleGroupId, nIdx) && fought(nIdx).isAlive(); }
    int getEnemyDefValue(int nId, int nIdx) const { return group(nId).at(nIdx)->defense(); }
    int getEnemyAttributeType(int nId, int nIdx) const { return group(nId).at(nIdx)->stats().attribute; }
    Ref<Object> getBattleEnemyObj(int nId, int nIdx) const { return group(nId).at(nIdx)->goBattleEnemy; }
    vec3 getWorldPos(int nId, int nIdx) const { return group(nId).at(nIdx)->worldPos(); }
    const ZT_BattleMaster::CastList& getCastStatus(int nId, int nIdx) const { return group(nId).at(nIdx)->listL_CastStatus; }
    ZT_BattleMaster::CastList getAllCastStatus(int nId) const;
    std::vector<Ref<L_TEMP_ENEMY_DETAIL>> getAllBattleEnemyDetail(int nId) const;

    void heal_Enemy(int nIdx, int nHeal) { fought(nIdx).heal(nHeal); }
    void plusCoolTime_Enemy(int nIdx, int nTurns) { fought(nIdx).plusCoolTime(nTurns); }
    void plusSkillPoint_Enemy(int nIdx, int nPoints) { fought(nIdx).plusSkillPoint(nPoints); }
    void releaseCastStatus(int nIdx, E_CAST_STATUS eStatus) { fought(nIdx).releaseCastStatus(eStatus); }
    float addCastStatusEnemy(int nIdx, const Ref<L_TEMP_CAST_STATUS>& row) { return fought(nIdx)._addCastStatus(row, false); }
    float getBaseParamater(int nIdx, const L_TEMP_SKILL& skill, int nEnd, E_CHARA_TYPE eTarget, int nTarget) {
        return fought(nIdx).getBaseParamater(skill, nEnd, eTarget, nTarget);
    }

protected:
    void deleteGroup(int nId);

    Ref<Quest> cQuest;

private:
    const Group& group(int nId) const;
    BattleEnemy& fought(int nIdx) const { return *group(nBattleGroupId).at(nIdx); }
    void _placeEnemy(int nId, BattleEnemy& enemy, Object* goParent);
    void _setTarget(int nIdx);
    void _onEnemyClick(const Ref<Object>& go);
    void _onEnemyDetail(const Ref<Object>& go);

    // BattleEnemies_turn.cpp
    bool _isDue(const BattleEnemy& enemy) const;
    void _setAttackEnemy();
    void _nextEnemy();
    void _attackNormal(BattleEnemy& enemy);
    void _startSkill(BattleEnemy& enemy, E_BATTLE_STATE eState);
    void _updateEnemy(BattleEnemy& enemy);
    void _updateSkill(BattleEnemy& enemy);
    void _hurt(BattleEnemy& enemy, int nDamage, E_ATK_TYPE eAtkType, float fAttrRatio, bool bScore);
    void _giveRewards(const BattleEnemy& enemy);

    Dict<int, Group> dicGroup_;
    int nBattleGroupId = 0;
    int nAttackEnemy = 0;  // whose turn it is
    int nCardCount = 0;
    bool bEnemyAttack = false;
    int nActCount = 0;
    E_ATTACK_MODE eAttackMode = E_ATTACK_MODE::NORMAL;
    int nTargetEnemy = -1;  // as the player has chosen
    Ref<Object> goTarget;
    float fBattleSpeed_ = 1;  // divides every wait
};
