#pragma once
#include "battle/BattleField.h"

/// Where those who use skills differ. What is not named is as for a card of the deck.
struct SkillPolicy {
    enum class Costume { none, card, magical };
    enum class Ward { target, casterOfCards, nobody };

    /// CARD and ENEMY are bodies with statuses and values of their own; darkness makes them miss the other side.
    E_CHARA_TYPE side = E_CHARA_TYPE::CARD;
    E_TARGET_SEARCH_TYPE search = E_TARGET_SEARCH_TYPE::WEIGHT;
    bool upperValue = true;           // UPPER_VALUE multiplies
    Costume costume = Costume::card;  // which skills of the costume strengthen it
    int leastComputed = 1, leastFixed = 1;
    bool roundsUp = true;                        // what is healed, and turns and points that are given or taken
    bool sharesRoundUp = false;                  // a heal by percent is rounded up even where other amounts are not
    bool healsEnemies = false;                   // else a heal that is aimed at an enemy reaches the party
    bool healsEnemiesByShare = true;             // else IS_PERCENTAGE says nothing there
    float healTime = 0.5f, healDistance = 0.5f;  // of its text
    bool scores = true;
    Ward coolTimeWard = Ward::target;  // whose ADD_COOLTIME_INVALID keeps it from making somebody wait longer
    bool counterReadsTarget = false;   // the base of a counter is a value of whom it hits, not its own
    bool leastChance = false;          // a status takes hold on it by the lower end of the row's range
    bool waitsAlone = false;           // for its own effects to land, not for those of its whole side
    int noticeSize = 24;               // of the texts that tell of its statuses, rest and skill points
    /// A tile of the board: its hits have no attribute, pass guards and never kill, it casts none of the statuses that guard or
    /// nullify, and it remembers no value.
    bool isGimmick = false;
};

/// Whoever uses skills: a card, an enemy, a character or a tile. It finds the targets of a row, sends an effect to each, and
/// works out what happens when that arrives.
class SkillUser : public Asset {
public:
    struct Hit {
        E_ATK_TYPE eAtkType;
        E_CHARA_TYPE eTarget;
        int nTarget;
        int nAttribute;
        bool bIgnoreDefence;
        bool bEnableCounter = eAtkType == E_ATK_TYPE::NORMAL;
        // Whether its circle and its statuses raise the attack.
        bool bCircleBonus = eAtkType != E_ATK_TYPE::COUNTER, bBuffBonus = eAtkType != E_ATK_TYPE::COUNTER;
    };

    SkillUser(BattleField& field, const SkillPolicy& policy, int nIdx, int& nSideActCount)
        : nIdx(nIdx), nActCount(policy.waitsAlone ? nOwnActCount_ : nSideActCount), field(field), policy_(policy) {}

    const int nIdx;  // among its own kind, from 0
    int& nActCount;  // effects that are on their way
    float fBaseParamMin = 0, fBaseParamMax = 0;
    float fSkillEffectValue = 0;  // what its last action did; a later step can build on it

    /// A repeat goes for the targets of the use before.
    void _useSkill(const Ref<L_TEMP_SKILL>& skill, bool bRepeat);
    /// Without a flight. Returns the damage and the healing of cards, added up.
    float castAtOnce(const L_TEMP_SKILL& skill);
    /// What happens at one target: without a row that is a normal attack.
    void _charaAction(E_CHARA_TYPE eTarget, int nTarget, const L_TEMP_SKILL* skill, bool bCounter);
    /// The lower (0) or upper end of the range that a row's value is drawn from.
    float getBaseParamater(const L_TEMP_SKILL& skill, int nEnd, E_CHARA_TYPE eTarget, int nTarget);
    float _addAvatarSkillParamater(const L_TEMP_SKILL& skill, float fValue) const;
    // Both return the damage that was dealt.
    int _attackHit_normal(const Hit& hit, int nAtk);
    int _attackHit_fixing(const Hit& hit, int nDamage);

protected:
    void launch(const Text& sEffect, E_CHARA_TYPE eTarget, int nTarget, const Ref<L_TEMP_SKILL>& skill, bool bCounter,
                bool bPlaySE, bool bShake);

    virtual BattleUnit* self() { return nullptr; }
    virtual vec3 origin() const { return field.getEnemyAttackPoint(0); }  // of its effects
    virtual int characterType() const { return 0; }                       // as the sets of costumes name it
    virtual std::optional<int> totalAttack() { return {}; }               // of one who attacks with that of the whole deck
    virtual bool isCombo() const { return false; }
    virtual int withCircleBonus(int nAtk) const { return nAtk; }

    BattleField& field;
    const SkillPolicy& policy_;

private:
    struct Targets {
        std::vector<int> cards, enemies;  // cards by slot + 1
    };

    Targets findTargets(const L_TEMP_SKILL& skill);
    void keepTargets(const L_TEMP_SKILL& skill);
    bool misses(E_CHARA_TYPE eTarget, int nTarget);
    float drawValue(const L_TEMP_SKILL& skill, E_CHARA_TYPE eTarget, int nTarget);
    int amountOf(float fValue) const;
    int ownAttribute();

    void applySkill(const L_TEMP_SKILL& skill, E_CHARA_TYPE eTarget, int nTarget);
    void counter(const L_TEMP_SKILL& skill, E_CHARA_TYPE eTarget, int nTarget);
    void attack(const L_TEMP_SKILL& skill, float fValue, const Hit& hit);
    void heal(const L_TEMP_SKILL& skill, float fValue, E_CHARA_TYPE eTarget, int nTarget);
    void castStatus(const L_TEMP_SKILL& skill, float fValue, E_CHARA_TYPE eTarget, int nTarget);
    int healOf(const L_TEMP_SKILL& skill, float fValue) const;
    bool isCoolTimeWarded(E_CHARA_TYPE eTarget, const BattleUnit& target);
    void change(E_SKILL eSkill, float fValue, E_CHARA_TYPE eTarget, BattleUnit& target);
    int rated(int nDamage) const;
    int deal(const Hit& hit, int nDamage, float fAttrRatio);

    int nOwnActCount_ = 0;
    Targets targets_;
    float fTotal_ = 0;
};
