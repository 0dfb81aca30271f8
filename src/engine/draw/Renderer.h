#pragma once
#include <cstdint>

#include "engine/draw/DrawList.h"

/// Draws the frame: every camera by depth, every drawable in its order. Needs a current GL context.
namespace Renderer {
bool start(int width, int height);
void resize(int width, int height);
void drawFrame();
void stop();

struct Statistics {
    int batches, triangles, drawables;
};
const Statistics& statistics();
}  // namespace Renderer
