#pragma once

/// A star that bursts where the screen is touched.
namespace ZT_TouchEffect {
void init();
void playEffect();
void setEnable(bool bEnable);
void setActhive(bool bActive);  // the whole layer, for screenshots
}  // namespace ZT_TouchEffect
