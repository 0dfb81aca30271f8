#pragma once
#include "engine/draw/Texture.h"

/// The drawing surface, in pixels.
namespace Screen {
int width();
int height();
/// What the last drawn frame shows. Only after drawing (`co_await endOfFrame()`).
Ref<Texture> read();
/// Writes the next drawn frame as PNG into the data folder; it appears there some frames later.
void capture(const Text& fileName);
}  // namespace Screen
