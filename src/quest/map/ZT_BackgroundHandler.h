#pragma once
#include "engine/object/Component.h"
#include "quest/map/MapGesture.h"

class ZT_CameraHandler;

/// A layer behind the map. It follows the same gestures as the camera, but less far, and so seems to lie deeper.
class ZT_BackgroundHandler : public Component {
    COMPONENT(ZT_BackgroundHandler)
public:
    enum E_BACKGROUND_LAYER { Background, Default, Front };

    E_BACKGROUND_LAYER eBackgroundLayer = Default;
    ATTRIBUTE("depth", eBackgroundLayer);
    bool isEnabled = true;
    bool isZoomed = true;  // pinch and wheel scale it a little
    ATTRIBUTE("zooms", isZoomed);
    MapGesture gesture;

    void PanCamera(vec2 newPanPosition);
    void ZoomCamera(float offset, float speed);

    void wake() override;
    void update() override;

private:
    Ref<ZT_CameraHandler> cameraHandler;
};
