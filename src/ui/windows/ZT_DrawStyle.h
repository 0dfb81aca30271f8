#pragma once
#include "engine/object/Component.h"

/// Lets an object appear and disappear: it zooms, fades or moves, after a delay, along a straight line or a curve. Windows, tips,
/// overlays and the parts of pages wait for its state before they go on.
class ZT_DrawStyle : public Component {
    COMPONENT(ZT_DrawStyle)
public:
    enum E_ACT_STATE { WAIT, ACT_IN, PLAY, ACT_OUT };  // not shown, coming, fully shown, going
    enum E_ACT_TYPE { IN, OUT };
    enum E_ANIM_TYPE { ZOOM, FADE, MOVE, ZOOM_FADE, MOVE_FADE };
    enum E_ANIM_MOVE_DIR { UP, DOWN, LEFT, RIGHT };
    enum E_INTER_TYPE { LINEAR, BEZIERS };

    /// How it comes, or goes.
    struct Way {
        E_ANIM_TYPE eAnimType = ZOOM_FADE;
        E_ANIM_MOVE_DIR eMoveDir = UP;
        E_INTER_TYPE eInterType = LINEAR;
        float fDilay = 0;
        float fInter = 0.5f;  // of the curve: below 0.5 it starts slowly, above fast; beyond 0 and 1 it swings
    };

    /// The same way there and back, mirrored: what came first goes last.
    void setup(float fAnimTime, const Way& way);
    void setup(float fAnimTime, const Way& in, const Way& out);
    void setAnimTime(float fAnimTime) { fAnimTime_ = fAnimTime; }
    ATTRIBUTE("time", setAnimTime);
    void setBasePos(vec3 vecPos);  // where it rests

    // Each only from the state before; false, and nothing, in any other.
    bool startActIn();
    bool startActOut();
    // At once, from any state. What is hidden so stays active.
    void draw();
    void hide();

    E_ACT_STATE getState() const { return eState_; }
    E_ACT_TYPE getActType() const { return eActType_; }
    bool isDrawAnim() const { return eState_ == ACT_IN || eState_ == ACT_OUT; }
    bool isHidden() const { return eState_ == WAIT && eActType_ == OUT; }

    void wake() override { findPlace(); }
    void update() override;

    // For templates: "in" and "out" set both ways alike, the others one of them.
    void setKind(E_ANIM_TYPE kind) { in_.eAnimType = out_.eAnimType = kind; }
    ATTRIBUTE("kind", setKind);
    void setSide(E_ANIM_MOVE_DIR side) { in_.eMoveDir = out_.eMoveDir = side; }
    ATTRIBUTE("side", setSide);
    void setKindOut(E_ANIM_TYPE kind) { out_.eAnimType = kind; }
    ATTRIBUTE("kind-out", setKindOut);
    void setSideOut(E_ANIM_MOVE_DIR side) { out_.eMoveDir = side; }
    ATTRIBUTE("side-out", setSideOut);
    /// x for coming, y for going.
    void setCurve(vec2 values) { in_.eInterType = out_.eInterType = BEZIERS, in_.fInter = values.x, out_.fInter = values.y; }
    ATTRIBUTE("curve", setCurve);
    void setDelay(vec2 seconds) { in_.fDilay = seconds.x, out_.fDilay = seconds.y; }
    ATTRIBUTE("delay", setDelay);

private:
    void findPlace();
    void updateAct(float value);
    void place(vec2 offset);
    void fade(float alpha);
    const Way& way() const { return eActType_ == IN ? in_ : out_; }

    E_ACT_STATE eState_ = WAIT;
    E_ACT_TYPE eActType_ = OUT;
    Way in_, out_;
    float fAnimTime_ = 0.2f;
    double fAnimStartTime_ = 0;  // the delay included
    bool hasPlace_ = false;
    vec3 vecPos_{0};
    vec2 rectCanvas_{0};  // how far moves lead
};
