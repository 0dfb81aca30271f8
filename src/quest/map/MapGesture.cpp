#include "quest/map/MapGesture.h"

#include <cmath>

#include "core/ZT_Def.h"
#include "engine/draw/Screen.h"
#include "engine/input/Input.h"

/// A computer may have a touch screen and a mouse, so what is in use decides.
MapGesture::Step MapGesture::read() {
    if (Input::touches().size() != 2) lastFingerDistance.reset();
    Step step = Input::touches().empty() ? HandleMouse() : HandleTouch();
    step.wheel = Input::wheel();
    return step;
}

MapGesture::Step MapGesture::HandleTouch() {
    using Phase = Input::Touch::Phase;
    const auto& touches = Input::touches();
    if (touches.size() > 2) return {.isOver = true};
    if (touches.size() == 2) {
        const float distance = glm::distance(touches[0].position, touches[1].position);
        return {.pinch = distance - std::exchange(lastFingerDistance, distance).value_or(distance)};
    }
    const Input::Touch& touch = touches.front();
    if (touch.phase == Phase::began) lastPanPosition = touch.position, panFingerId = touch.finger;
    if (touch.phase == Phase::moved && touch.finger == panFingerId) return {.panTo = touch.position};
    return {.isOver = touch.phase == Phase::ended};
}

/// A button that is held still does not pan, or a slow click would count as a drag.
MapGesture::Step MapGesture::HandleMouse() {
    if (Input::pressed()) lastPanPosition = Input::position();
    if (Input::held() && Input::position() != lastPanPosition) return {.panTo = Input::position()};
    return {.isOver = !Input::held()};
}

bool isScreenFourToThree() { return std::abs(float(Screen::height()) / Screen::width() - ZT_Def::SCREEN_SIZE_ASPECT_MIN) <= 1e-6f; }
