/*
 * Moves the map's camera by drag, pinch and wheel within the part of the world that is open. Each
 * update first fits the map's canvas to that of the pages, even while the handler is disabled, and
 * then turns one gesture step into a pan and a zoom. Both add to DragTime, from which isDrag is
 * worked out last. A pan ends in SetArrow, which reads the new position.
 */
#include "quest/map/ZT_CameraHandler.h"

#include <algorithm>

#include "core/UserSelectQuestInfo.h"
#include "engine/draw/Camera.h"
#include "engine/object/Object.h"
#include "engine/object/Time.h"

REGISTER(ZT_CameraHandler)

Ref<ZT_CameraHandler> ZT_CameraHandler::find() {
    const Ref<Object> camera = Object::find("Quest_Camera");
    return camera ? camera->get<ZT_CameraHandler>() : nullptr;
}

void ZT_CameraHandler::wake() { cam = object().get<Camera>(); }

void ZT_CameraHandler::start() {
    mapCanvas = Object::find("Quest_Canvas");
    pageCanvas = Object::find("UI_Canvas");
    fitMap();
}

/// The maps stand in the world, with the measure of the pages, which changes with the size of the screen.
void ZT_CameraHandler::fitMap() {
    if (mapCanvas && pageCanvas && mapCanvas->scale() != pageCanvas->scale()) mapCanvas->setScale(pageCanvas->scale());
}

void ZT_CameraHandler::update() {
    fitMap();
    if (!isEnabled) return;
    const MapGesture::Step step = gesture.read();
    // Cleared before the pan and zoom below add their time, so a new gesture starts from zero.
    if (step.isOver) DragTime = 0;
    if (step.panTo) PanCamera(*step.panTo);
    ZoomCamera(step.pinch, ZoomSpeedTouch);
    ZoomCamera(step.wheel, ZoomSpeedMouse);
    isDrag = DragSensitivity <= DragTime;
}

void ZT_CameraHandler::ZoomCamera(float offset, float speed) {
    if (offset == 0) return;
    DragTime += Time::delta();
    // A smaller size shows less of the map and so brings it nearer: from 5, a pinch of 2 at speed
    // 0.1 gives 4.8.
    cam->size = std::clamp(cam->size - offset * speed, ZoomBounds[0], ZoomBounds[1]);
}

void ZT_CameraHandler::PanCamera(vec2 newPanPosition) {
    DragTime += Time::delta();
    if (isFirst && !isLock && isScreenFourToThree()) return object().setWorldPosition({0, 0, -10});

    const vec3 from = object().worldPosition();
    const vec2 moved = cam->screenToViewport(gesture.lastPanPosition) - cam->screenToViewport(newPanPosition);
    // The outer bounds, a little beyond the real ones, hold in every case. keptOnTheWay narrows
    // them further unless the camera is locked or may go up everywhere.
    const vec2 to = glm::clamp(vec2(from) + moved * PanSpeed, vec2(ElasticX[0], ElasticY[0]), vec2(ElasticX[1], ElasticY[1]));
    object().setWorldPosition(vec3(keptOnTheWay(vec2(from), to), from.z));
    gesture.lastPanPosition = newPanPosition;
    SetArrow();
}

float ZT_CameraHandler::rightBound() const { return isFirst ? 1 : BoundsX[1]; }

vec2 ZT_CameraHandler::keptOnTheWay(vec2 from, vec2 to) const {
    if (isLock) return to;
    // While there is no way up, the camera keeps to the bottom line, from 0 to 1 at first and to 6
    // later.
    if (isFirst || (!isRightUp && !isLeftUp)) return {std::clamp(to.x, BoundsX[0], rightBound()), 0};
    if (isLeftUp) return to;
    // Along the bottom, and up at the right end.
    if (to.x <= rightBound() - 0.5f) to.y = from.y;
    // Once the camera is up it can't go sideways until it is back at 0. With the right bound at 6,
    // it can leave the bottom only beyond x = 5.5.
    if (to.y > 0) to.x = from.x;
    return to;
}

void ZT_CameraHandler::SetArrow() {
    if (!UpObj || !DownObj || !LeftObj || !RightObj || isFirst || UserSelectQuestInfo::isEvent()) return;
    const vec3 at = object().worldPosition();
    // In the Right range the arrows to the sides go out as soon as the camera has climbed,
    // matching keptOnTheWay.
    const bool goesSideways = eQuestOpen != Default && !(eQuestOpen == Right && at.y > 0);
    const bool goesUpward = eQuestOpen == Right || eQuestOpen == All;
    LeftObj->setActive(goesSideways && at.x > 0);
    RightObj->setActive(goesSideways && at.x < rightBound());
    DownObj->setActive(goesUpward && at.y > 0);
    if (eQuestOpen != Default) UpObj->setActive(goesUpward && at.y < BoundsY[1] && (eQuestOpen == All || at.x == rightBound()));
}
