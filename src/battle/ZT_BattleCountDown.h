#pragma once
#include "engine/object/Object.h"

class Animator;

/// The time that is left for setting cards once the first one is set. It is the length of an animation, whose event ends it.
class ZT_BattleCountDown : public Asset {
public:
    // The triggers of the animation.
    static constexpr char SELECT_SECOND_CARD[] = "CardSet02", SELECT_LAST_CARD[] = "CardSet03",
                          SKIP_SECOUND_CARD[] = "CardSetHalfway";

    /// `sAnimEvent`: the component that hears that the time is over.
    void setup(Object* goParent, float fScale, std::string_view sAnimEvent);
    void draw();
    void play();
    void pause() { setSpeed(0); }  // it still counts as playing
    void hide();
    void setAnim(const Text& sTrigger);
    bool isPlay() const { return bPlay; }
    float getAnimTime() const;  // the share that has passed

private:
    bool isShown() const { return goCountDown && goCountDown->active(); }
    void setSpeed(float fSpeed);

    Ref<Object> goCountDown;  // without it there is all the time in the world
    Ref<Animator> animCountDown, animBubble_;
    bool bPlay = false;
};
