#pragma once
#include <deque>

#include "battle/ZT_QuestDef.h"
#include "data/records/Battle.h"
#include "engine/object/Callback.h"
#include "engine/object/Object.h"

/// The flying effects of a battle. Each has up to three parts, which M_EFFECT names: a burst where it starts, something that
/// flies, and an impact. What it carries happens only when it has landed.
class ZT_BattleEffect : public Asset {
public:
    enum class E_STATE { INIT, START, MOVE, END, ACTION, MAX };
    /// Gets back what the effect was made with: who acts, the kind of target and which one, the skill, whether it is a counter.
    using OnCharaAction = Callback<void(int, E_CHARA_TYPE, int, const Ref<L_TEMP_SKILL>&, bool)>;

    static constexpr float DESTROY_TIME = 1;

    // Seconds.
    float fSpd_EffectMove = ZT_QuestDef::TIME_MOVE_EFFECT;
    float fSpd_EffectDestroy = DESTROY_TIME;  // that burst and impact last, and with the impact the whole effect
    float fSpd_ShakeTime = ZT_QuestDef::DAMAGE_SHAKE_TIME;
    float fLandingShare = 1;  // of the flight, after which it is at its end

    ZT_BattleEffect();
    void setup(const Ref<Object>& goParent) { goParent_ = goParent; }
    void switchBattleSpeed(float fSpeed);
    void update();
    bool isAnimComplete() const { return listEffect.empty(); }

    void create(const Text& sKey, vec3 vecStart, vec3 vecEnd, int nCharaIdx, E_CHARA_TYPE eTarget, int nTargetIdx,
                const Ref<L_TEMP_SKILL>& cLSkill, bool bCounter, bool bPlaySE, OnCharaAction onAction,
                const Ref<Object>& goShake);
    /// One burst, and a flight and an impact for each end.
    void create(const Text& sKey, vec3 vecStart, const std::vector<vec3>& listEnd, int nCharaIdx, E_CHARA_TYPE eTarget,
                int nTargetIdx, const Ref<L_TEMP_SKILL>& cLSkill, bool bCounter, bool bPlaySE, OnCharaAction onAction,
                const Ref<Object>& goShake);
    /// One that stays in its place and carries nothing.
    void play(const Text& sKey, vec3 vecPos, bool bPlaySE = true, const Ref<Object>& goShake = {});

private:
    struct Part {
        std::vector<Ref<Object>> objects;  // hidden until its turn
        Text sSE;
    };
    struct EffectInfo {
        E_STATE eState = E_STATE::INIT;
        double fEndTime = 0;  // when it set out, then when it landed
        Part start, move, end;
        bool bPlaySE = false;
        vec3 vecPosSt{0};
        std::vector<vec3> listPosEd;
        Ref<Object> goShake;
        OnCharaAction onAction;
        int nCharaIdx = 0;
        E_CHARA_TYPE eTarget{};
        int nTargetIdx = 0;
        Ref<L_TEMP_SKILL> cLSkill;
        bool bCounter = false;
    };

    Part makePart(const Text& sKey, int nOrder, const std::vector<vec3>& places) const;
    void prepareShake(Object& go) const;
    void show(const EffectInfo& effect, const Part& part, bool bPassing) const;
    void setOut(EffectInfo& effect);
    void fly(EffectInfo& effect);
    void land(EffectInfo& effect);
    void act(EffectInfo& effect);

    std::deque<EffectInfo> listEffect;  // an arrival may add more
    Ref<ListOf<M_EFFECT>> list_mEffect;
    Ref<Object> goParent_;
};
