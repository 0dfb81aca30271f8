#pragma once
#include "engine/ui/controls/Control.h"

/// Base of slider and scroll bar: a handle that is drawn along the rectangle of its parent.
class Track : public Control, public DragHandler {
    COMPONENT(Track)
public:
    enum class Direction { right, left, up, down };  // where the value grows

    Direction direction() const { return direction_; }
    void setDirection(Direction direction);
    ATTRIBUTE("direction", setDirection);
    Ref<Object> handle() const { return handle_; }
    void setHandle(Ref<Object> handle);
    ATTRIBUTE("handle", setHandle);

    void wake() override { place(); }
    void onPointerDown(const PointerEvent& event) override;
    bool takesDrag(const PointerEvent& event) const override;
    void onDragBegin(const PointerEvent& event) override;
    void onDrag(const PointerEvent& event) override;
    void onDragEnd(const PointerEvent&) override {}

protected:
    virtual float share() const { return 0; }       // how far along its way the handle stands, 0 to 1
    virtual float handleSize() const { return 0; }  // share of the track that the handle covers; 0 leaves it its own size
    virtual void moveTo(float) {}                   // the player wants it at this share
    virtual void place();

    bool vertical() const { return direction_ == Direction::up || direction_ == Direction::down; }
    /// Sets the anchors of a part along the track only.
    void spread(Object& part, float from, float to) const;
    Ref<Graphic> picture() const override;

private:
    float shareAt(const PointerEvent& event) const;

    Direction direction_ = Direction::right;
    Ref<Object> handle_;
    float grip_ = 0;  // from the handle's place to the finger
};
