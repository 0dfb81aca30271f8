#pragma once
#include "engine/ui/Graphic.h"

/// Colours the graphic from top to bottom or from left to right over the extent of its triangles, which always includes the
/// pivot. The opacity stays.
class Gradient : public MeshHook {
    COMPONENT(Gradient)
public:
    enum class Direction { vertical, horizontal };

    void setColors(Color from, Color to);
    void setFrom(Color from) { setColors(from, to_); }
    ATTRIBUTE("from", setFrom);
    void setTo(Color to) { setColors(from_, to); }
    ATTRIBUTE("to", setTo);
    void setDirection(Direction direction);
    ATTRIBUTE("direction", setDirection);

    void modify(std::vector<Corner>& triangles) override;

private:
    Color from_, to_;
    Direction direction_ = Direction::vertical;
};
