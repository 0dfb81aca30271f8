#pragma once
#include "data/Record.h"
#include "engine/object/Component.h"
#include "engine/object/Routine.h"

struct L_CARD;

/// The sounds that the clips of the draw's show call for.
class GachaSoundEffectComponent : public Component {
    COMPONENT(GachaSoundEffectComponent)
public:
    void startToPlayHaloSound() { playEffect("SE-G01_4416"); }
    OPERATION(startToPlayHaloSound);
    void playCometLandingSound() { playEffect("0627SE-B61m_4416"); }
    OPERATION(playCometLandingSound);
    void fadeOutHaloSound() {}  // it is left to ring out
    OPERATION(fadeOutHaloSound);
    void playEffect(Text name);
    OPERATION(playEffect);
};

/// Hears the clips of the draw's show and tells the page how far they are. The voltage gauge puts one on its own scenes, for the
/// presents and the meter.
class ZT_GachaAnimEvent : public Component {
    COMPONENT(ZT_GachaAnimEvent)
public:
    bool AnimationIsStart = false;          // the presents are set up
    bool GachaAnimationBackground = false;  // the scene is ready
    bool ShowResultSceneTrigger = false;
    bool AnimationIsDone = false;

    /// "N", "R", "SR" or "SSR"; empty for what is no rarity.
    static Text rarityClass(int rare);

    // --- the draw ---
    void ManupilateAnimation(const ListOf<L_CARD>& _lcardList);
    void setCardCount(int cardCount);
    void switchTheRarelityOfComet(const ListOf<L_CARD>& _lcardList);
    void playSound();
    OPERATION(playSound);
    void readyToPrepareResultScene() { ShowResultSceneTrigger = true; }
    OPERATION(readyToPrepareResultScene);
    void AnimationEnded() { AnimationIsDone = true; }
    OPERATION(AnimationEnded);
    void turnOnCollider() { GachaAnimationBackground = true; }
    OPERATION(turnOnCollider);
    void switchCollider(bool) { turnOnCollider(); }
    OPERATION(switchCollider);
    void makeActiveBackgroundCluster();
    OPERATION(makeActiveBackgroundCluster);
    void AnimationSkipButtonOnClick() { ShowResultSceneTrigger = AnimationIsDone = true; }
    OPERATION(AnimationSkipButtonOnClick);

    // --- the voltage gauge ---
    /// Wraps a present for each reward of the draw, and takes these off the head of the blackboard's list.
    void SetPresentCount();
    void doMeterAnimation();
    OPERATION(doMeterAnimation);
    void checkPresentAnimation() {}
    OPERATION(checkPresentAnimation);

    void start() override { turnOnCollider(); }

private:
    Routine doMeterAnimations();
};
