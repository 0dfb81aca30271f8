#pragma once
#include "engine/base/Vector.h"
#include "engine/object/Ref.h"

class Camera;
class Object;

/// What a pointer event tells.
struct PointerEvent {
    vec2 position;              // pixels of the screen
    vec2 moved{0, 0};           // since the last report
    vec2 pressPosition{0, 0};
    vec3 world{0, 0, 0};        // the same point on the touched thing's plane
    Ref<Camera> camera;
    Ref<Object> pressed;        // what was touched at the press
    bool dragging = false;      // in `onPointerUp`: there will be no click, since the press has become a drag or is ignored
    bool ignored = false;       // the press is the second half of a double one: see `ignoreRepeats`
    float wheel = 0;            // in `onWheel`: turned steps, away from the player above 0
};

// Components take the events that they have a handler for. Each kind of event goes to the nearest object, from the touched one
// upward, that handles it.
struct PointerDownHandler {
    virtual void onPointerDown(const PointerEvent& event) = 0;
};
struct PointerUpHandler {
    virtual void onPointerUp(const PointerEvent& event) = 0;
};
struct PointerClickHandler {
    virtual void onPointerClick(const PointerEvent& event) = 0;
};
struct PointerEnterHandler {
    virtual void onPointerEnter(const PointerEvent& event) = 0;
};
struct PointerLeaveHandler {
    virtual void onPointerLeave(const PointerEvent& event) = 0;
};
struct DragHandler {
    /// At the press. All that could take the drag are told.
    virtual void onDragMayFollow(const PointerEvent&) {}
    /// Whether a drag that goes this way is for it, or rather for one further up.
    virtual bool takesDrag(const PointerEvent&) const { return true; }
    virtual void onDragBegin(const PointerEvent& event) = 0;  // where the pointer had gone far enough; `onDrag` follows at once
    virtual void onDrag(const PointerEvent& event) = 0;
    virtual void onDragEnd(const PointerEvent& event) = 0;
};
struct WheelHandler {
    virtual bool takesWheel() const { return true; }
    virtual void onWheel(const PointerEvent& event) = 0;
};

/// Finds out who is touched and sends the events.
namespace Pointer {
struct Hit {
    Ref<Object> object;  // none where nothing takes touches
    Ref<Camera> camera;
    vec3 world{0, 0, 0};  // the point on its plane
};
/// What a touch at this point of the screen would go to: the last drawn thing there that takes touches.
Hit topmostAt(vec2 screen);
/// What was touched at the press, while the pointer is held.
Ref<Object> held();
/// Something new has come before the player. Another press where the last one was is no click until half a second after that one,
/// and until the new thing has been there for 0.4 s: nobody has read yet what he would answer.
void ignoreRepeats();
/// Whether a press at this point of the screen would now be no click for that reason.
bool ignoresClick(vec2 screen);
/// Pixels of the screen for a unit of a canvas that fills it.
float pixelsPerUnit();
/// Part of the frame step.
void sendEvents();
}  // namespace Pointer
