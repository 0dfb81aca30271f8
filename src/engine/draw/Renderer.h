#pragma once
#include <cstdint>

#include "engine/draw/DrawList.h"

/// Draws the frame: every camera by depth, every drawable in its order. A part of the frame step as soon as it is started, which
/// needs a current GL context.
namespace Renderer {
bool start(int width, int height);
void resize(int width, int height);
void stop();

void drawFrame();
/// While nobody watches: frames are drawn only by `drawAgain`.
void setOnDemand(bool on);
/// Whether the last frame looks different from the one before. If not, nothing was drawn, and there is nothing to present.
bool drewAnew();
/// Puts the last frame onto the bound frame buffer once more.
void drawAgain();

struct Statistics {
    int batches, triangles, drawables;
};
const Statistics& statistics();
}  // namespace Renderer
