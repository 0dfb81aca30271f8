#pragma once
#include "core/SceneBase.h"
#include "engine/object/Routine.h"

/// What the scenes of the two lotteries share: they come out of the cover and go back to the home scene. Neither asks the server,
/// stores anything or gives a prize.
class LotteryScene : public SceneBase {
    COMPONENT(LotteryScene)
public:
    void start() override { fadeIn(); }

protected:
    virtual void onSetup() {}
    virtual void onShown() {}
    void leave();
    bool isShown() const { return isShown_ && !isLeaving_; }
    void setText(std::string_view path, const Text& text) const;  // below the canvas
    static void playEffect(const Text& name);

private:
    Routine fadeIn();
    Routine fadeOut();

    bool isShown_ = false, isLeaving_ = false;
};
