#pragma once
#include "engine/object/Component.h"
#include "quest/map/MapGesture.h"

class Camera;

/// Pans and zooms the camera of the map, as far as the world is open, and shows arrows where the map goes on. It outlives the pages,
/// which switch it on and tell it the range.
class ZT_CameraHandler : public Component {
    COMPONENT(ZT_CameraHandler)
public:
    enum E_QUEST_OPEN { Default, Horizontal, Right, All };
    static Ref<ZT_CameraHandler> find();  // that of "Quest_Camera"

    static constexpr float PanSpeed = 5;  // world units for a screen's width or height
    static constexpr float ZoomSpeedTouch = 0.1f, ZoomSpeedMouse = 0.5f;
    // Each the lower and the upper one.
    static constexpr float BoundsX[] = {0, 6}, BoundsY[] = {0, 9}, ElasticX[] = {-0.3f, 6.3f}, ElasticY[] = {-0.3f, 9.3f};
    static constexpr float ZoomBounds[] = {4, 6};

    E_QUEST_OPEN eQuestOpen = Default;
    bool isEnabled = false;
    bool isLock = false;     // no rule but the outer bounds
    bool isFirst = false;    // only the first areas are there
    bool isRightUp = false;  // the way up is at the right end
    bool isLeftUp = false;   // it goes up everywhere
    bool isDrag = false;     // the present gesture has moved too long to be a tap
    float DragSensitivity = 0.2f;  // that long, in seconds
    Ref<Object> UpObj, DownObj, LeftObj, RightObj;
    MapGesture gesture;

    void PanCamera(vec2 newPanPosition);
    void ZoomCamera(float offset, float speed);
    void SetArrow();

    void wake() override;
    void start() override;
    void update() override;

private:
    void fitMap();
    float rightBound() const;
    vec2 keptOnTheWay(vec2 from, vec2 to) const;

    float DragTime = 0;
    Ref<Camera> cam;
    Ref<Object> mapCanvas, pageCanvas;
};
