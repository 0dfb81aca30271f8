#pragma once
#include "engine/object/Component.h"
#include "quest/map/MapGesture.h"

class ZT_CameraHandler;

/// A layer behind the map. It follows the same gestures as the camera, but less far, and so seems to lie deeper.
class ZT_BackgroundHandler : public Component {
    COMPONENT(ZT_BackgroundHandler)
public:
    enum E_BACKGROUND_LAYER { Background, Default, Front };

    // By depth, once the world has grown: world units for a screen's width or height, and how far from the origin it goes.
    static constexpr float PanSpeed[] = {0, 2, 1}, BoundsX[] = {0, 2, 1}, BoundsY[] = {0, 2, 1};
    static constexpr float ZoomSpeedTouch = 0.03f, ZoomSpeedMouse = 0.03f, ZoomBounds[] = {0.9f, 1};

    E_BACKGROUND_LAYER eBackgroundLayer = Default;
    ATTRIBUTE("depth", eBackgroundLayer);
    bool isEnabled = true;
    bool isZoomed = true;  // pinch and wheel scale it a little
    ATTRIBUTE("zooms", isZoomed);
    MapGesture gesture;

    /// Makes such a layer of an effect that has come with a map.
    static void layBehind(Object& effect, const Ref<Object>& backgroundObj, int skyLayer);

    void PanCamera(vec2 newPanPosition);
    void ZoomCamera(float offset, float speed);

    void wake() override;
    void update() override;

private:
    Ref<ZT_CameraHandler> cameraHandler;
};
