/*
 * Passes direction and colours on to the gradient, and leaves the corners untouched when the
 * direction is BOTH.
 */
#include "ui/widgets/ZT_WexiColorEffect.h"

REGISTER(ZT_WexiColorEffect)

void ZT_WexiColorEffect::setGradationDir(E_DIRECTION eDir) {
    eDir_ = eDir;
    setDirection(eDir == HORIZONTAL ? Direction::horizontal : Direction::vertical);
    rebuild();
}

void ZT_WexiColorEffect::modify(std::vector<Corner>& triangles) {
    if (eDir_ != BOTH) Gradient::modify(triangles);
}
