#pragma once
#include <optional>

#include "engine/base/Vector.h"

/// Reads fingers, mouse and wheel for whatever follows them over the map: its camera, and each layer behind it.
class MapGesture {
public:
    /// What has happened in this frame.
    struct Step {
        std::optional<vec2> panTo = {};  // pixels of the screen
        float pinch = 0;            // pixels by which two fingers have moved apart
        float wheel = 0;
        bool isOver = false;  // nothing is held that could pan or pinch
    };
    Step read();  // once a frame

    vec2 lastPanPosition{0};  // whoever pans moves it on

private:
    Step HandleTouch();
    Step HandleMouse();

    int panFingerId = 0;
    std::optional<float> lastFingerDistance;
};

/// A tablet that shows the first areas whole, so that there is nowhere to pan to.
bool isScreenFourToThree();
