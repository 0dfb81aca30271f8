#pragma once
#include "engine/object/Component.h"

/// Shakes its object around the place where it rests, less and less.
class ZT_ShakeObject : public Component {
    COMPONENT(ZT_ShakeObject)
public:
    enum E_SHAKE_TYPE { ALL, Vertical, Horizontal };

    /// Seconds, 0 for no end, and the largest way from the place of rest. `Vertical` holds the height at 0 while it shakes,
    /// `Horizontal` the side.
    void setup(float fAnimTime, float fShakingWidth, E_SHAKE_TYPE eShakeType = ALL);
    void shake();
    void stop() { bShake = false; }  // where it is
    bool isShake() const { return bShake; }
    void setPos_origin(vec3 vecPos);

    void wake() override { setPos_origin(object().position()); }
    void update() override;
    void lateUpdate() override;

private:
    bool bShake = false;
    double fStartTime = 0;
    vec3 vecOriginPos{0};               // of rest
    vec3 vecCamPos{0}, vecCamPosPrev{0};  // wanted, and applied last
    E_SHAKE_TYPE eShakeType = ALL;
    float fAnimTime = 0, fShakingWidth = 0;
};
