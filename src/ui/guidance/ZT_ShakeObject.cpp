/*
 * Moves an object to random places around its origin until the time is up, then puts it back.
 * update() picks the place and lateUpdate() applies it.
 */
#include "ui/guidance/ZT_ShakeObject.h"

#include "engine/base/Random.h"
#include "engine/object/Time.h"

REGISTER(ZT_ShakeObject)

void ZT_ShakeObject::setup(float fAnimTime, float fShakingWidth, E_SHAKE_TYPE eShakeType) {
    this->fAnimTime = fAnimTime;
    this->fShakingWidth = fShakingWidth;
    this->eShakeType = eShakeType;
}

void ZT_ShakeObject::shake() {
    fStartTime = Time::now();
    bShake = true;
    object().setPosition(vecOriginPos);
}

void ZT_ShakeObject::setPos_origin(vec3 vecPos) {
    vecOriginPos = vecPos;
    // During a shake just the centre moves, and the next update() goes on around it.
    if (bShake) return;
    vecCamPos = vecCamPosPrev = vecPos;
    object().setPosition(vecPos);
}

void ZT_ShakeObject::update() {
    if (!bShake) return;
    const bool isEndless = fAnimTime <= 0;
    // Falls from 1 to 0: with 4 seconds and a width of 2, after 1 second it is 0.75 and the reach
    // 1.5.
    const float left = isEndless ? 1 : 1 - float((Time::now() - fStartTime) / fAnimTime);
    if (left <= 0) {
        bShake = false;
        return setPos_origin(vecOriginPos);
    }
    vecCamPos = vecOriginPos + Random::inUnitSphere() * (left * fShakingWidth);
    if (isEndless) return;
    if (eShakeType == Vertical) vecCamPos.y = 0;
    if (eShakeType == Horizontal) vecCamPos.x = 0;
}

/// After all who might have moved it.
void ZT_ShakeObject::lateUpdate() {
    if (vecCamPos != vecCamPosPrev) object().setPosition(vecCamPosPrev = vecCamPos);
}
