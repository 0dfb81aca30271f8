#pragma once
#include <limits>
#include <optional>

#include "engine/input/Pointer.h"
#include "engine/object/BoundCall.h"
#include "engine/ui/controls/ScrollBar.h"

/// Moves its content by finger. The content's parent is what it is seen through; without a content of its own it takes the child
/// "Viewport/Content" or "Content". Drags along an axis that it doesn't scroll go on to the scroll view around it.
class ScrollView : public Component, public DragHandler, public WheelHandler {
    COMPONENT(ScrollView)
public:
    bool horizontal = true;
    ATTRIBUTE("horizontal", horizontal);
    bool vertical = true;
    ATTRIBUTE("vertical", vertical);
    bool inertia = true;  // runs on after the finger has left
    ATTRIBUTE("inertia", inertia);
    bool clamped = false;  // stops hard at its ends, else softly
    ATTRIBUTE("clamped", clamped);
    float wheelSensitivity = 20;  // the height of a line; a notch of the wheel moves three
    ATTRIBUTE("wheel", wheelSensitivity);
    /// The position has changed, in whatever way.
    Event<> onScroll;
    ATTRIBUTE("on-scroll", onScroll);

    Ref<Object> content() const;
    void setContent(Ref<Object> content);
    ATTRIBUTE("content", setContent);
    void setVerticalBar(Ref<ScrollBar> bar);
    ATTRIBUTE("vertical-bar", setVerticalBar);
    void setHorizontalBar(Ref<ScrollBar> bar);
    ATTRIBUTE("horizontal-bar", setHorizontalBar);

    /// 1 is the top, 0 the bottom; 1 while everything fits. Setting it moves the content at once and holds through the layout
    /// that follows.
    float verticalPosition() const { return position(1); }
    void setVerticalPosition(float position) { setPosition(1, position); }
    OPERATION(setVerticalPosition);
    /// 0 is the left end, 1 the right one.
    float horizontalPosition() const { return position(0); }
    void setHorizontalPosition(float position) { setPosition(0, position); }
    OPERATION(setHorizontalPosition);
    /// Ends a movement under way.
    void stop() { velocity_ = vec2(0); }
    OPERATION(stop);
    bool dragging() const { return dragging_; }

    // Derived classes that override these call them.
    void wake() override;
    void onEnable() override;
    void onDisable() override;
    void update() override;
    void lateUpdate() override;
    void onDragMayFollow(const PointerEvent& event) override;
    bool takesDrag(const PointerEvent& event) const override;
    void onDragBegin(const PointerEvent& event) override;
    void onDrag(const PointerEvent& event) override;
    void onDragEnd(const PointerEvent& event) override;
    bool takesWheel() const override { return vertical; }
    void onWheel(const PointerEvent& event) override;

    /// Part of the frame step: what code has set holds through the layout.
    static void holdPositions();

protected:
    /// The content's place along an axis, in units of the view.
    struct Way {
        float offset = 0;  // 0 at the lower or left end, grows as the content moves up or right
        float least = 0;   // the offset at the other end
        float most = 0;
        float seen = 0;    // length of the view

        float beyond(float offset) const { return offset > most ? offset - most : std::min(offset - least, 0.f); }
    };
    virtual Way way(int axis) const;
    void shift(int axis, float distance);
    /// Tells the bars and the listeners if the position has changed.
    void report();
    /// Draws the distance to where the content belongs softly towards 0.
    static void spring(float& distance, float& velocity, float speed, float seconds);

    vec2 velocity_{0, 0};

private:
    float position(int axis) const;
    void setPosition(int axis, float position);
    void hold();
    void grab(int axis);
    void run(int axis, float seconds);

    Ref<Object> content_;
    Ref<ScrollBar> bars_[2];
    std::optional<float> set_[2];  // positions set by code, until the next layout is through
    vec2 reported_{-1, -1};

    bool dragging_ = false;
    vec2 finger_{0, 0};    // in the view
    vec2 wanted_{0, 0};    // where the content would be if its ends were not soft
    vec2 placed_{0, 0};    // where it was put for that
    vec2 measured_{0, 0};  // where it was in the last frame
};
