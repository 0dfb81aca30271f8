/*
 * Keeps an alpha between 0 and 1, redrawing on change.
 */
#include "engine/ui/OpacityGroup.h"

REGISTER(OpacityGroup)

void OpacityGroup::setAlpha(float alpha) {
    alpha = std::clamp(alpha, 0.f, 1.f);
    if (alpha_ == alpha) return;
    alpha_ = alpha;
    object().redraw();
}
