/*
 * Moves and scales a layer behind the map by the gestures that also drive the map's camera. Each
 * update reads one step from the layer's own MapGesture and passes it to PanCamera and ZoomCamera,
 * as long as both the layer and the camera handler found in wake are enabled. That handler also
 * tells how far the world is open, which with the layer's depth sets speed and range. layBehind
 * turns a map's effect into such a layer.
 */
#include "quest/map/ZT_BackgroundHandler.h"

#include <algorithm>

#include "core/ZT_Master.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Drawable.h"
#include "engine/object/Object.h"
#include "quest/map/ZT_CameraHandler.h"

REGISTER(ZT_BackgroundHandler)

namespace {
struct LayerRange {
    float speed;  // world units for a screen's width or height
    vec2 bounds;  // from the origin
};

// The depth is the index into the tables. While only the first areas are there, Default moves at
// speed 1 up to x = 0.3, and afterwards at speed 2 up to x = 2. The height has the same bounds in
// both stages.
LayerRange rangeOfLayer(ZT_BackgroundHandler::E_BACKGROUND_LAYER layer, bool isFirst) {
    using Handler = ZT_BackgroundHandler;
    constexpr float firstPanSpeed[] = {0, 1, 0.5f}, firstBoundsX[] = {0, 0.3f, 0.1f};
    return {(isFirst ? firstPanSpeed : Handler::PanSpeed)[layer], {(isFirst ? firstBoundsX : Handler::BoundsX)[layer], Handler::BoundsY[layer]}};
}
}  // namespace

void ZT_BackgroundHandler::layBehind(Object& effect, const Ref<Object>& backgroundObj, int skyLayer) {
    ZT_Master::setMaterial_Shader(&effect, skyLayer, [](Object& part) {
        if (Drawable* drawn = part.peek<Drawable>()) drawn->setLayerName("BG");
    });
    effect.setParent(backgroundObj, true);
    effect.setWorldPosition(vec3(0));
    // Pinch and wheel leave the effect's scale alone.
    effect.add<ZT_BackgroundHandler>()->isZoomed = false;
}

void ZT_BackgroundHandler::wake() { cameraHandler = ZT_CameraHandler::find(); }

void ZT_BackgroundHandler::update() {
    if (!isEnabled || !cameraHandler || !cameraHandler->isEnabled) return;
    const MapGesture::Step step = gesture.read();
    if (step.panTo) PanCamera(*step.panTo);
    ZoomCamera(step.pinch, ZoomSpeedTouch);
    ZoomCamera(step.wheel, ZoomSpeedMouse);
}

void ZT_BackgroundHandler::ZoomCamera(float offset, float speed) {
    // From scale 1, an offset of -2 at speed 0.03 gives 0.94, while -5 would give 0.85 and is held
    // at 0.9.
    if (offset != 0 && isZoomed) object().setScale(std::clamp(object().scale().x + offset * speed, ZoomBounds[0], ZoomBounds[1]));
}

void ZT_BackgroundHandler::PanCamera(vec2 newPanPosition) {
    const bool isFirst = cameraHandler->isFirst;
    const auto eQuestOpen = cameraHandler->eQuestOpen;
    const vec3 from = object().worldPosition();
    if (eQuestOpen == ZT_CameraHandler::Horizontal && isFirst && isScreenFourToThree()) return object().setWorldPosition({0, 0, from.z});

    const Ref<Camera> cam = cameraHandler->object().get<Camera>();
    const LayerRange range = rangeOfLayer(eBackgroundLayer, isFirst);
    // Old minus new, so the layer moves against the finger: half a screen to the left at speed 2
    // moves it 1 to the right.
    const vec2 moved = cam->screenToViewport(gesture.lastPanPosition) - cam->screenToViewport(newPanPosition);
    vec2 to = glm::clamp(vec2(from) + moved * range.speed, vec2(0), range.bounds);
    if (eQuestOpen == ZT_CameraHandler::Horizontal) to.y = 0;
    if (eQuestOpen == ZT_CameraHandler::Right) {
        // The way turns a corner: the Default layer, bound at 2, keeps its height up to x = 1.5,
        // and once it is above 0 it keeps its x.
        if (to.x <= rangeOfLayer(Default, isFirst).bounds.x - 0.5f) to.y = from.y;
        if (to.y > 0) to.x = from.x;
    }
    object().setWorldPosition(vec3(to, from.z));
    gesture.lastPanPosition = newPanPosition;
}
