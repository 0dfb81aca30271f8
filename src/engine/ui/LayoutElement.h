#pragma once
#include "engine/object/Component.h"

/// States the preferred size of its object for the layout above it; below 0 it leaves that axis alone.
class LayoutElement : public Component {
    COMPONENT(LayoutElement)
public:
    LayoutElement() { role_ = Role::element; }
    float preferredWidth() const { return size_.x; }
    void setPreferredWidth(float width) { setPreferredSize({width, size_.y}); }
    ATTRIBUTE("width", setPreferredWidth);
    float preferredHeight() const { return size_.y; }
    void setPreferredHeight(float height) { setPreferredSize({size_.x, height}); }
    ATTRIBUTE("height", setPreferredHeight);
    vec2 preferredSize() const { return size_; }
    void setPreferredSize(vec2 size);

private:
    vec2 size_{-1, -1};
};
