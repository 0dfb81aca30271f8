/*
 * Takes each effect through its states: create builds the hidden parts and queues the effect, and
 * update then moves it on by at most one step a call. It sets out, flies if it has a flying part,
 * lands, and runs its callback in the update after the landing. fEndTime is the start of whichever
 * stage is running, so its meaning changes on the way. The effect stays in the list until its
 * impact has had its time, and until then isAnimComplete is false.
 */
#include "battle/ZT_BattleEffect.h"

#include "battle/BattleLook.h"
#include "core/ZT_Math.h"
#include "core/ZT_Sound.h"
#include "data/ZT_LocalData.h"
#include "engine/object/Time.h"
#include "ui/guidance/ZT_ShakeObject.h"

ZT_BattleEffect::ZT_BattleEffect() : list_mEffect(ZT_LocalData::loadData<M_EFFECT>()) {}

void ZT_BattleEffect::switchBattleSpeed(float fSpeed) {
    // The times are worked out from the constants, not from the current values, so repeated calls
    // do not add up: speed 2 gives half of each time, and 1 restores it. Flights under way feel
    // the change at their next update.
    fSpd_EffectMove = ZT_QuestDef::TIME_MOVE_EFFECT / fSpeed;
    fSpd_EffectDestroy = DESTROY_TIME / fSpeed;
    fSpd_ShakeTime = ZT_QuestDef::DAMAGE_SHAKE_TIME / fSpeed;
}

void ZT_BattleEffect::create(const Text& sKey, vec3 vecStart, vec3 vecEnd, int nCharaIdx, E_CHARA_TYPE eTarget, int nTargetIdx,
                             const Ref<L_TEMP_SKILL>& cLSkill, bool bCounter, bool bPlaySE, OnCharaAction onAction,
                             const Ref<Object>& goShake) {
    create(sKey, vecStart, std::vector{vecEnd}, nCharaIdx, eTarget, nTargetIdx, cLSkill, bCounter, bPlaySE, std::move(onAction),
           goShake);
}

void ZT_BattleEffect::create(const Text& sKey, vec3 vecStart, const std::vector<vec3>& listEnd, int nCharaIdx,
                             E_CHARA_TYPE eTarget, int nTargetIdx, const Ref<L_TEMP_SKILL>& cLSkill, bool bCounter, bool bPlaySE,
                             OnCharaAction onAction, const Ref<Object>& goShake) {
    // The flying objects all begin at the start, one for each end, so that object k belongs to end
    // k. fly relies on that pairing.
    listEffect.push_back({.start = makePart(sKey, 1, {vecStart}),
                          .move = makePart(sKey, 2, std::vector(listEnd.size(), vecStart)),
                          .end = makePart(sKey, 3, listEnd),
                          .bPlaySE = bPlaySE,
                          .vecPosSt = vecStart,
                          .listPosEd = listEnd,
                          .goShake = goShake,
                          .onAction = std::move(onAction),
                          .nCharaIdx = nCharaIdx,
                          .eTarget = eTarget,
                          .nTargetIdx = nTargetIdx,
                          .cLSkill = cLSkill,
                          .bCounter = bCounter});
    if (goShake) prepareShake(*goShake);
}

void ZT_BattleEffect::play(const Text& sKey, vec3 vecPos, bool bPlaySE, const Ref<Object>& goShake) {
    create(sKey, vecPos, vecPos, 0, E_CHARA_TYPE::PLAYER, 0, {}, false, bPlaySE, {}, goShake);
}

/// Of several rows for one part the last counts. A part whose template is missing is left out.
ZT_BattleEffect::Part ZT_BattleEffect::makePart(const Text& sKey, int nOrder, const std::vector<vec3>& places) const {
    const M_EFFECT* found = nullptr;
    for (auto& row : list_mEffect)
        if (row->EFFECT_ORDER == nOrder && row->EFFECT_NAME == sKey && !row->EFFECT.empty()) found = row;
    if (!found) return {};
    Part part{.sSE = found->SE};
    for (vec3 place : places) {
        const Ref<Object> go = BattleLook::makeOverlay(found->EFFECT_PATH, found->EFFECT, goParent_, 1, BattleLook::EFFECT);
        // One failure drops the part and its sound, so a part has either an object for each place
        // or none at all.
        if (!go) return {};
        go->setActive(false);
        go->setWorldPosition(place);
        part.objects.push_back(go);
    }
    return part;
}

void ZT_BattleEffect::prepareShake(Object& go) const {
    const Ref<ZT_ShakeObject> shake = go.getOrAdd<ZT_ShakeObject>();
    // An object that still shakes is off its place; taking that position as the origin would leave
    // it displaced afterwards.
    if (!shake->isShake()) shake->setPos_origin(go.position());
    shake->setup(fSpd_ShakeTime, ZT_QuestDef::DAMAGE_SHAKE_WIDTH);
}

void ZT_BattleEffect::update() {
    // The count is taken first, so an effect that a callback adds waits for the next update. The
    // deque matters here: push_back leaves references to its elements valid, and act goes on using
    // its effect while the callback may add others.
    for (size_t i = 0, count = listEffect.size(); i < count; ++i) {
        EffectInfo& effect = listEffect[i];
        switch (effect.eState) {
            case E_STATE::INIT:
                setOut(effect);
                break;
            case E_STATE::MOVE:
                fly(effect);
                break;
            case E_STATE::ACTION:
                act(effect);
                break;
            default:
                if (Time::now() - effect.fEndTime < fSpd_EffectDestroy) break;
                listEffect.erase(listEffect.begin() + ptrdiff_t(i));
                // After the removal the count and the indices no longer fit, so the rest wait for
                // the next call. If the second of three is removed, the third is a step late.
                return;
        }
    }
}

void ZT_BattleEffect::show(const EffectInfo& effect, const Part& part, bool bPassing) const {
    for (auto& go : part.objects) {
        go->setActive(true);
        // Burst and impact are told to vanish by themselves after the delay; flying objects stay
        // until land destroys them.
        if (bPassing) go->destroy(fSpd_EffectDestroy);
    }
    if (effect.bPlaySE && !part.sSE.empty()) ZT_Sound::loadPlaySE(part.sSE);
}

void ZT_BattleEffect::setOut(EffectInfo& effect) {
    show(effect, effect.start, true);
    // With nothing to fly, burst and impact appear in the same update.
    if (effect.move.objects.empty()) return land(effect);
    show(effect, effect.move, false);
    effect.fEndTime = Time::now();
    effect.eState = E_STATE::MOVE;
}

/// It leaves upright and arrives from the side.
void ZT_BattleEffect::fly(EffectInfo& effect) {
    // The share of the flight that has passed: 0.5 seconds into a flight of 2 give 0.25. A lower
    // fLandingShare brings the landing forward.
    const float t = float(Time::now() - effect.fEndTime) / fSpd_EffectMove;
    if (t >= fLandingShare) return land(effect);
    for (size_t k = 0; k < effect.move.objects.size(); ++k) {
        const vec3 from = effect.vecPosSt, to = effect.listPosEd[k];
        // The middle value of each call bends the path towards the corner above or below the
        // start, at the height of the end. The depth stays that of the start.
        effect.move.objects[k]->setWorldPosition(
            {ZT_Math::getBezPoint(from.x, from.x, to.x, t), ZT_Math::getBezPoint(from.y, to.y, to.y, t), from.z});
    }
}

void ZT_BattleEffect::land(EffectInfo& effect) {
    for (auto& go : effect.move.objects) go->destroy();
    show(effect, effect.end, true);
    // From here the clock measures the impact, whose objects were given the same delay, so effect
    // and objects go at about the same time.
    effect.fEndTime = Time::now();
    effect.eState = E_STATE::ACTION;
}

void ZT_BattleEffect::act(EffectInfo& effect) {
    // Set before the callback, so that the action cannot run twice even if the callback leads back
    // into update.
    effect.eState = E_STATE::END;
    if (effect.goShake) effect.goShake->get<ZT_ShakeObject>()->shake();
    effect.onAction(effect.nCharaIdx, effect.eTarget, effect.nTargetIdx, effect.cLSkill, effect.bCounter);
}
