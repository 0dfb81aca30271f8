#pragma once
#include "battle/sides/BattleEnemy.h"
#include "raid/battle/ZT_RaidUnit.h"

class ZT_RaidEnemy;

/// The boss, or one of its parts. What it does in a turn is a move of its group, which keeps the order.
class ZT_RaidEnemyUnit : public BattleEnemy, public ZT_RaidUnit {
public:
    using E_ENEMY_STATE = E_BATTLE_STATE;

    ZT_RaidEnemyUnit(ZT_RaidEnemy& group, int nIdx, const Ref<L_TEMP_ENEMY_DETAIL>& detail);

    ZT_RaidEnemy& cGroup;
    L_TEMP_ENEMY_DETAIL& cL_EnemyDetail = row<L_TEMP_ENEMY_DETAIL>();
    int &nFirstSkillId = cL_EnemyDetail.FIRST_SKILL_ID, &nFirstSkillLv = cL_EnemyDetail.FIRST_SKILL_LV;
    int& bFirstAtk = cL_EnemyDetail.FIRST_ATTACK;  // 1 until it has struck
    int& nDefeat = cL_EnemyDetail.IS_DEFEAT;
    const int nExp = cL_EnemyDetail.EXP, nGp = cL_EnemyDetail.GP, nYell = cL_EnemyDetail.YELL;
    vec3 vecPosWait{0};  // where it stands, as the group has decided

    void setup();
    void setParent();
    void update();
    Ref<L_TEMP_ENEMY_DETAIL> decode() const { return cL_TempEnemyDetail; }
    void debugStatus(ZT_QuestDef::E_DEBUG eDebug);
    vec3 getWorldPos() const { return worldPos(); }
    Ref<Object> getEnemyUnitObj() const { return goBattleEnemy; }

    // --- its moves; hits return their damage ---
    void setAttack(bool bFirstAttack, bool bFirstSkill);
    void _counterEnemy(int nCard, const L_TEMP_CAST_STATUS& status);
    int attackHit_normal(E_ATK_TYPE eAtkType, E_CHARA_TYPE eTarget, int nTarget, int nValue, int nDamageAttr, int nIgnoreDefence,
                         bool bEnableCounter, bool bBuffBonus);
    int attackHit_fixing(E_ATK_TYPE eAtkType, E_CHARA_TYPE eTarget, int nTarget, int nDamage, int nDamageAttr, int nIgnoreDefence,
                         bool bEnableCounter);

    // --- what happens to it ---
    void damage(int nSlot, int nDamage, E_ATK_TYPE eAtkType, float fAttrRatio, bool bCounter, bool bScore);
    void dead();  // it alone
    float addCastStatus(int, const Ref<L_TEMP_CAST_STATUS>& status, bool isSet) { return _addCastStatus(status, isSet); }
    void _updateEnemyHP() { updateHp(); }

    Stats stats() const override;
    void goNextTurn(bool bPartyAlive) override;
};
