#pragma once
#include "battle/FloatingTexts.h"
#include "battle/ZT_BattleMaster.h"

class BattleUnit;
class ZT_BattleEffect;

/// What those who use skills need of a battle: its tables, who stands where, and how damage is delivered.
///
/// On the player's side an index names the party with 0 and a card with its slot + 1. Enemies count from 0.
class BattleField {
public:
    using E_FONT_COLOR = FloatingTexts::E_FONT_COLOR;

    struct Tables {
        Ref<ListOf<L_TEMP_SKILL>> skills;
        Ref<ListOf<L_TEMP_AVATAR_SKILL>> avatarSkills;
        Ref<ListOf<L_TEMP_BONUS_SYMBOL>> symbols;
        Ref<ListOf<L_TEMP_BONUS_VOLUME>> volumes;
    };

    int nMaxDamage = 0;
    float fComboRate = 1;                        // on all hits of the player's side
    Dict<int, std::vector<int>> dicTargetSetid;  // the targets of each set
    Dict<int, Dict<int, float>> dicM_AttrEff;    // the damage factor by the attributes of attacker and defender

    virtual ~BattleField() = default;
    /// Takes the tables of this battle, and reads the stored ones and the settings that all battles have.
    void setupField(Tables tables);
    const Tables& tables() const { return tables_; }

    // --- what each kind of battle answers in its own way ---
    virtual bool isBattlePhase() const = 0;
    virtual int getEncounterId() const = 0;                                   // that statuses of enemies are saved under
    virtual Ref<BattleUnit> getUnit(E_CHARA_TYPE eKind, int nIdx) const = 0;  // none for the party and for an empty place
    virtual std::vector<int> getTargetEnemy(E_TARGET_TYPE eType, E_TARGET_RANGE eRange, E_TARGET_SEARCH_TYPE eSearch) = 0;
    virtual std::vector<int> getTargetPlayer(E_TARGET_TYPE eType, E_TARGET_RANGE eRange) = 0;  // slots, from 0
    virtual vec3 getEnemyAttackPoint(int nIdx) const = 0;                                      // on the player's side
    virtual Ref<Object> getEnemyAttack_toPlayerObj(int nIdx) const = 0;
    virtual void damageEnemy(int nAttackIdx, int nTargetIdx, int nDamage, E_ATK_TYPE eAtkType, float fAttrRatio, bool bCounter,
                             bool bScore) = 0;
    /// With `bAlive` the party keeps one hit point.
    virtual void damagePlayer(int nAttackIdx, int nTargetIdx, int nDamage, E_ATK_TYPE eAtkType, float fAttrRatio, bool bCounter,
                              bool bAlive) = 0;
    virtual void hitRecoveryTile(float fHeal, int nHealType) = 0;  // 1: points, 2: percent of all
    virtual void playBattleSE(E_BATTLE_SE eSe) = 0;
    virtual ZT_BattleEffect& effects() = 0;
    virtual FloatingTexts& texts() = 0;

    // --- who stands where; nobody has no defence and no attribute ---
    vec3 getPoint(E_CHARA_TYPE eKind, int nIdx) const;
    Ref<Object> getObject(E_CHARA_TYPE eKind, int nIdx) const;
    int getDefValue(E_CHARA_TYPE eKind, int nIdx) const;
    int getAttributeType(E_CHARA_TYPE eKind, int nIdx) const;
    int getPlayerDefValue(int nIdx) const { return getDefValue(E_CHARA_TYPE::CARD, nIdx); }
    int getEnemyDefValue(int nIdx) const { return getDefValue(E_CHARA_TYPE::ENEMY, nIdx); }
    int getPlayerAttributeType(int nIdx) const { return getAttributeType(E_CHARA_TYPE::CARD, nIdx); }
    int getEnemyAttributeType(int nIdx) const { return getAttributeType(E_CHARA_TYPE::ENEMY, nIdx); }
    Ref<Object> getTarget_BattleEnemyObj(int nIdx) const { return getObject(E_CHARA_TYPE::ENEMY, nIdx); }

    // --- the tables ---
    bool isTargetSetId(int nTargetSetId, int nTargetType) const;
    float getAttribute_Ratio(int nAttacker, int nDefender) const;
    Ref<ListOf<L_TEMP_SKILL>> getTempSkill(int nSkillId, int nSkillLv) const;  // none if there is no such row
    Ref<L_TEMP_SKILL> getTempSkill(const Text& sSkillGrowthId, int nSkillLv) const;
    int getBonusSymbol() const;  // by chance
    int getBonusVolume() const;

    // --- what is shown ---
    void playEffectGuard(vec3 vecPos, const Text& sMess);
    void drawDamage(vec3 vecPos, int nDamage, float fAttrRatio);
    /// Shows the guard mark if the statuses of a unit keep this kind of hit from it.
    bool guardHit(const BattleUnit& unit, E_ATK_TYPE eAtkType);

private:
    Tables tables_;
};
