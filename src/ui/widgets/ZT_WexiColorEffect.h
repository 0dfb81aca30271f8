#pragma once
#include "engine/ui/Gradient.h"

/// The two colours over numbers and titles that screens choose while they run.
class ZT_WexiColorEffect : public Gradient {
    COMPONENT(ZT_WexiColorEffect)
public:
    enum E_DIRECTION { VERTICAL, HORIZONTAL, BOTH };  // BOTH leaves the graphic as it is

    void setGradationDir(E_DIRECTION eDir);
    void setGradationColor(Color uv0, Color uv1) { setColors(uv0, uv1); }  // the upper or left one first
    void Refresh() { rebuild(); }

    void modify(std::vector<Corner>& triangles) override;

private:
    E_DIRECTION eDir_ = VERTICAL;
};
