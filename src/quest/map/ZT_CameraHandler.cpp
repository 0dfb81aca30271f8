#include "quest/map/ZT_CameraHandler.h"

#include <algorithm>

#include "engine/draw/Camera.h"
#include "engine/object/Object.h"
#include "engine/object/Time.h"
#include "quest/UserSelectQuestInfo.h"

REGISTER(ZT_CameraHandler)

namespace {
constexpr float DragSensitivity = 0.2f;  // seconds
constexpr float cameraPanSpeed = 5;      // world units for a screen's width or height
constexpr float cameraZoomByTouch = 0.1f, cameraZoomByWheel = 0.5f;
constexpr float nearestSize = 4, farthestSize = 6;
constexpr vec2 worldBounds{6, 9};  // from the origin
constexpr float elasticMargin = 0.3f;
}  // namespace

Ref<ZT_CameraHandler> ZT_CameraHandler::find() {
    const Ref<Object> camera = Object::find("Quest_Camera");
    return camera ? camera->get<ZT_CameraHandler>() : nullptr;
}

void ZT_CameraHandler::wake() { cam = object().get<Camera>(); }

void ZT_CameraHandler::update() {
    if (!isEnabled) return;
    const MapGesture::Step step = gesture.read();
    if (step.isOver) DragTime = 0;
    if (step.panTo) PanCamera(*step.panTo);
    ZoomCamera(step.pinch, cameraZoomByTouch);
    ZoomCamera(step.wheel, cameraZoomByWheel);
    isDrag = DragSensitivity <= DragTime;
}

void ZT_CameraHandler::ZoomCamera(float offset, float speed) {
    if (offset == 0) return;
    DragTime += Time::delta();
    cam->size = std::clamp(cam->size - offset * speed, nearestSize, farthestSize);
}

void ZT_CameraHandler::PanCamera(vec2 newPanPosition) {
    DragTime += Time::delta();
    if (isFirst && !isLock && isScreenFourToThree()) return object().setWorldPosition({0, 0, -10});

    const vec3 from = object().worldPosition();
    const vec2 moved = cam->screenToViewport(gesture.lastPanPosition) - cam->screenToViewport(newPanPosition);
    const vec2 to = glm::clamp(vec2(from) + moved * cameraPanSpeed, vec2(-elasticMargin), worldBounds + elasticMargin);
    object().setWorldPosition(vec3(keptOnTheWay(vec2(from), to), from.z));
    gesture.lastPanPosition = newPanPosition;
    SetArrow();
}

float ZT_CameraHandler::rightBound() const { return isFirst ? 1 : worldBounds.x; }

vec2 ZT_CameraHandler::keptOnTheWay(vec2 from, vec2 to) const {
    if (isLock) return to;
    if (isFirst || (!isRightUp && !isLeftUp)) return {std::clamp(to.x, 0.f, rightBound()), 0};
    if (isLeftUp) return to;
    // Along the bottom, and up at the right end.
    if (to.x <= rightBound() - 0.5f) to.y = from.y;
    if (to.y > 0) to.x = from.x;
    return to;
}

void ZT_CameraHandler::SetArrow() {
    if (!UpObj || !DownObj || !LeftObj || !RightObj || isFirst || UserSelectQuestInfo::isEvent()) return;
    const vec3 at = object().worldPosition();
    const bool goesSideways = eQuestOpen != Default && !(eQuestOpen == Right && at.y > 0);
    const bool goesUpward = eQuestOpen == Right || eQuestOpen == All;
    LeftObj->setActive(goesSideways && at.x > 0);
    RightObj->setActive(goesSideways && at.x < rightBound());
    DownObj->setActive(goesUpward && at.y > 0);
    if (eQuestOpen != Default) UpObj->setActive(goesUpward && at.y < worldBounds.y && (eQuestOpen == All || at.x == rightBound()));
}
