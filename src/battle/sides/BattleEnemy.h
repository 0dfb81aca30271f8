#pragma once
#include "battle/BattleUnit.h"
#include "battle/SkillSteps.h"

class Animator;

/// One enemy of a battle: its figure, and what is shown around that.
class BattleEnemy : public BattleUnit {
public:
    enum class E_BATTLE_STATE { WAIT, FIRST_SKILL, SKILL, ATTACK, COUNTER_WAIT, COUNTER, DEAD, DEAD_ANIM, DEAD_ANIM_WAIT };
    enum class E_DEATH_TYPE { NORMAL, ANIM };  // it spins away, or its figure has a motion for that

    BattleEnemy(BattleField& field, const SkillPolicy& policy, int nIdx, int& nActCount, const Ref<L_TEMP_ENEMY_DETAIL>& detail);

    const Ref<L_TEMP_ENEMY_DETAIL> cL_TempEnemyDetail;  // changed in place, and so saved
    int nDBIdx = 0;
    std::vector<Ref<L_TEMP_ENEMY_DROP>> cL_TempEnemyDrop;
    std::vector<int> listChildrenId;  // those that fall with it
    SkillSteps skill, firstSkill;
    E_BATTLE_STATE eBattleState = E_BATTLE_STATE::WAIT;
    Ref<Object> goBattleEnemy;  // none once it has left the screen
    double fMoveStartTime = 0;
    bool bUseSkill = false;  // it is charged
    bool bAttacked = false;  // in this turn
    int nCoolTime = 0;       // turns until it acts

    /// The displays wait on the canvas until the figure gets its place there.
    void createObjects(Object* goBuffer, Object* goLayout);
    void place(Object* goParent, float x);
    void animate(const Text& sTrigger);

    bool isAlive() const { return cL_TempEnemyDetail->HP > 0; }
    bool isActing() const { return eBattleState >= E_BATTLE_STATE::FIRST_SKILL && eBattleState <= E_BATTLE_STATE::ATTACK; }
    bool isCountering() const { return eBattleState == E_BATTLE_STATE::COUNTER_WAIT || eBattleState == E_BATTLE_STATE::COUNTER; }
    bool hasFirstAttack() const { return isAlive() && cL_TempEnemyDetail->FIRST_ATTACK > 0; }
    bool hasFirstSkill() const { return isAlive() && cL_TempEnemyDetail->FIRST_SKILL_ID > 0 && !firstSkill.empty(); }

    virtual void goNextTurn(bool bPartyAlive);
    void startDying();
    void updateDying(float fDuration);

    void updateHp();
    void countCoolTime();  // from its row, and shows it
    void updateCoolTime();
    void updateSkillPoint();

    Stats stats() const override;
    Ref<Object> body() const override { return goBattleEnemy; }
    vec3 worldPos() const override { return goBattleEnemy ? goBattleEnemy->worldPosition() : vecLastPos_; }
    void heal(int nHeal) override;

protected:
    vec3 origin() const override { return goFigure_ ? goFigure_->worldPosition() : worldPos(); }
    void onCoolTime(int nTurns) override;
    void onSkillPoint(int nPoints) override;
    void onCastStatusAdded(const Ref<L_TEMP_CAST_STATUS>& row) override;

private:
    void _createModel(Object* goBuffer);
    void _createSkillBar(Object* goLayout);
    void _createDisplays(Object* goLayout);
    bool _spinAway(float t);

    Ref<Object> goFigure_;  // below the model, which shakes
    Ref<Object> goAngry, goCoolTime, goHPBar, goSkillBar;
    std::vector<Ref<Object>> listSkillPoint;
    Ref<Animator> anim;
    E_DEATH_TYPE eDeathType = E_DEATH_TYPE::NORMAL;
    vec3 vecLastPos_{0};
};
