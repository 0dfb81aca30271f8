#pragma once
#include "engine/draw/Screen.h"

/// Pictures of what the player sees.
namespace GX_ScreenShot {
/// As PNG in the data folder, written after the next frame has been drawn.
inline void saveCaptcha(const Text& sPath) { Screen::capture(sPath); }
/// The lower left part of the screen, in pixels. Only after drawing (`co_await endOfFrame()`).
Ref<Texture> createTexture2D(int w, int h);
}  // namespace GX_ScreenShot
