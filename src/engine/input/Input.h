#pragma once
#include <vector>

#include "engine/base/Text.h"
#include "engine/base/Vector.h"

/// The state of the devices in this frame. Positions are pixels of the screen from the lower left.
namespace Input {
struct Touch {
    enum class Phase { began, moved, resting, ended, cancelled };
    int finger;
    Phase phase;
    vec2 position;
    vec2 moved;
};

/// The primary pointer: the first finger or the left mouse button.
vec2 position();
bool pressed();      // went down in this frame
bool held();
bool released();
const std::vector<Touch>& touches();
bool hasTouch();
float wheel();
bool backPressed();  // the back key went down in this frame
bool leftPressed();
bool rightPressed();
}  // namespace Input
