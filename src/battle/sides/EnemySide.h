#pragma once
#include "battle/sides/BattleEnemy.h"

class CardBattle;

/// The enemies that are being fought: where they stand, which of them the player aims at, and their side of a turn.
class EnemySide : public Asset {
public:
    using E_BATTLE_STATE = BattleEnemy::E_BATTLE_STATE;
    using Group = std::vector<Ref<BattleEnemy>>;
    enum class E_ATTACK_MODE { NORMAL, FIRST_ATTACK, FIRST_SKILL };

    static constexpr int GROUP_MAX = 3;  // for whom there is room

    float fSpd_SkillNormal, fSpd_SkillRepeat, fSpd_Dead;  // seconds: after a row of a skill, between its repeats, of a fall

    explicit EnemySide(CardBattle& field) : field(&field) { switchBattleSpeed(1); }
    void switchBattleSpeed(float fSpeed);

    // --- a turn ---
    void setAttackEnemy(int nCards, E_ATTACK_MODE eMode);  // so many cards have attacked, and can be hit
    void updateBattle();
    void damageEnemy(int nIdx, int nAttackIdx, int nDamage, E_ATK_TYPE eAtkType, float fAttrRatio, bool bCounter, bool bScore);
    void dieEnemy(int nIdx);
    void turnEndPhase();
    void goNextTurn();

    bool isEnemyAttack() const { return bEnemyAttack; }
    int getEnemyAliveCount() const { return int(std::ranges::count_if(listEnemy, &BattleEnemy::isAlive)); }
    bool isAnnihilation() const { return getEnemyAliveCount() == 0; }
    bool isFirstSkill() const { return std::ranges::any_of(listEnemy, &BattleEnemy::hasFirstSkill); }
    bool isFirstAttack() const { return std::ranges::any_of(listEnemy, &BattleEnemy::hasFirstAttack); }
    bool isCardShake() const { return std::ranges::any_of(listEnemy, &BattleEnemy::isShake); }

    // --- targets ---
    virtual int getEnemyTarget() const;  // of normal attacks
    std::vector<int> getTargetEenmyIdx(E_TARGET_TYPE eType, E_TARGET_RANGE eRange) const;

    // --- one enemy ---
    Ref<BattleEnemy> getBattleEnemy(int nIdx) const { return size_t(nIdx) < listEnemy.size() ? listEnemy[nIdx] : nullptr; }
    bool isEnemyAlive(int nIdx) const { return getBattleEnemy(nIdx) && fought(nIdx).isAlive(); }
    int getEnemyDefValue(int nIdx) const { return fought(nIdx).defense(); }
    int getEnemyAttributeType(int nIdx) const { return fought(nIdx).stats().attribute; }
    Ref<Object> getBattleEnemyObj(int nIdx) const { return fought(nIdx).goBattleEnemy; }
    const ZT_BattleMaster::CastList& getCastStatus(int nIdx) const { return fought(nIdx).listL_CastStatus; }
    ZT_BattleMaster::CastList getAllCastStatus() const;
    std::vector<Ref<L_TEMP_ENEMY_DETAIL>> getAllBattleEnemyDetail() const;

    void heal_Enemy(int nIdx, int nHeal) { fought(nIdx).heal(nHeal); }
    void plusCoolTime_Enemy(int nIdx, int nTurns) { fought(nIdx).plusCoolTime(nTurns); }
    void plusSkillPoint_Enemy(int nIdx, int nPoints) { fought(nIdx).plusSkillPoint(nPoints); }
    void releaseCastStatus(int nIdx, E_CAST_STATUS eStatus) { fought(nIdx).releaseCastStatus(eStatus); }
    float addCastStatusEnemy(int nIdx, const Ref<L_TEMP_CAST_STATUS>& row);  // or to a card, if the row is one's
    float getBaseParamater(int nIdx, const L_TEMP_SKILL& skill, int nEnd, E_CHARA_TYPE eTarget, int nTarget) {
        return fought(nIdx).getBaseParamater(skill, nEnd, eTarget, nTarget);
    }

    // --- touches ---
    void onEnemyClick(const Ref<Object>& go);
    void onEnemyDetail(const Ref<Object>& go);
    void _onEnemyDetail(const Ref<Object>& goWindow, ZT_WindowMng::E_BTN_TYPE eBtnType);

protected:
    BattleEnemy& fought(int nIdx) const { return *listEnemy.at(nIdx); }
    static void _linkChildren(const Group& group);
    Group _childrenOf(const BattleEnemy& enemy) const;
    static float _battlePosX(int nIdx, size_t nGroupSize);
    void _placeEnemy(BattleEnemy& enemy, float x, Object* goParent);
    void _createTarget(Object* goParent);
    void _setTarget(int nIdx);

    void _setAttackEnemy();                                    // offers the move to the enemy whose turn it is
    void _offerMove(BattleEnemy& enemy, E_ATTACK_MODE eMode);  // it acts, or hands on
    void _updateEnemy(BattleEnemy& enemy);

    /// Its hit points are gone: it dies, and those that fall with it.
    virtual void _fall(BattleEnemy& enemy) = 0;
    virtual void _onHurt(const BattleEnemy& enemy, int nDamage, bool bScore) = 0;
    virtual void _onDeath(const BattleEnemy&) {}
    virtual Text _skillName(const SkillSteps& skill) const { return skill.first().SKILL_NAME; }

    CardBattle* const field;
    Group listEnemy;
    int nActCount = 0;
    int nTargetEnemy = -1;  // as the player has chosen

private:
    // EnemySide_turn.cpp
    void _nextEnemy();
    void _attackNormal(BattleEnemy& enemy);
    void _startSkill(BattleEnemy& enemy, E_BATTLE_STATE eState);
    void _updateSkill(BattleEnemy& enemy);
    void _hurt(BattleEnemy& enemy, int nDamage, E_ATK_TYPE eAtkType, float fAttrRatio, bool bScore);

    int nAttackEnemy = 0;  // whose turn it is
    int nCardCount = 0;
    bool bEnemyAttack = false;
    E_ATTACK_MODE eAttackMode = E_ATTACK_MODE::NORMAL;
    Ref<Object> goTarget;
};
