#pragma once
#include "battle/SkillUser.h"

/// A card or an enemy in battle: it can be hit, and bears statuses with an icon for each kind.
class BattleUnit : public SkillUser {
public:
    /// As its row has them, without statuses.
    struct Stats {
        int hp, hpMax, hpGap, attack, defense, skillPoint, skillTrigger, attribute;
    };

    BattleUnit(BattleField& field, const SkillPolicy& policy, int nIdx, int& nActCount)
        : SkillUser(field, policy, nIdx, nActCount), isEnemy_(policy.side == E_CHARA_TYPE::ENEMY) {}

    ZT_BattleMaster::CastList listL_CastStatus;
    std::vector<ZT_BattleMaster::CastInfo> listCastStatusIcon;
    Ref<Object> goCastStatus;  // holds the icons
    int nDamageValue = 0;      // taken last
    int nCounterIdx = 0;       // whom it will hit back

    virtual Stats stats() const = 0;
    virtual Ref<Object> body() const = 0;  // what is aimed at, and shakes
    virtual vec3 worldPos() const { return body() ? body()->worldPosition() : vec3(0); }
    virtual void heal(int) {}  // cards have no hit points of their own

    int attack() const { return ZT_BattleMaster::getAttack(stats().attack, listL_CastStatus); }
    int defense() const { return ZT_BattleMaster::getDefense(stats().defense, listL_CastStatus); }
    int _getBaseParamater(ZT_QuestDef::E_SKILL_PARAM_BASE_TYPE eBase) const;
    bool isShake() const;

    void attackNormal(int nTarget) { strike(nTarget, nullptr, false); }
    void attackCounter();  // if it still has that status
    void attackCounter(int nTarget, const L_TEMP_CAST_STATUS& status);

    // Each shows what it does.
    void plusCoolTime(int nTurns);
    void plusSkillPoint(int nPoints);
    void releaseCastStatus(E_CAST_STATUS eStatus);
    /// A row that is put back after a pause (`isSet`) always holds. Returns by how much it changes attack or defence.
    float _addCastStatus(const Ref<L_TEMP_CAST_STATUS>& row, bool isSet);

    void restoreCastStatus(const Ref<ListOf<L_TEMP_CAST_STATUS>>& saved, int nEncounterId = 0);  // those of the rows that are its own

    bool has(E_CAST_STATUS eStatus) const { return ZT_BattleMaster::isCastStatus(eStatus, listL_CastStatus); }
    void courseCastStatus();  // a turn has passed
    void endCastStatus(E_CAST_STATUS eStatus);
    void _updateCastStatus();  // those without a turn left go, with their icons

    /// The text of its detail window.
    Text describe(int nCoolTime, const L_TEMP_SKILL* skill) const;

protected:
    BattleUnit* self() override { return this; }
    vec3 origin() const override { return worldPos(); }
    virtual void onCoolTime(int nTurns) = 0;
    virtual void onSkillPoint(int nPoints) = 0;
    virtual void onCastStatusAdded(const Ref<L_TEMP_CAST_STATUS>&) {}
    virtual void onCastStatusChanged() {}

    void say(const Text& sMess, float fTime, int nFontSize, float fDistance,
             FloatingTexts::E_DRAW_PATTERN ePattern = FloatingTexts::UP_MOVE);

private:
    void strike(int nTarget, const Ref<L_TEMP_SKILL>& skill, bool bCounter);
    bool takesHold(const L_TEMP_CAST_STATUS& row);
    void addIcon(int nType);

    bool isEnemy_;
};
