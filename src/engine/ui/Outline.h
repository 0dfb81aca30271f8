#pragma once
#include "engine/ui/Graphic.h"

/// Draws the graphic once more behind itself, moved and in another colour.
class Shadow : public MeshHook {
    COMPONENT(Shadow)
public:
    Shadow() = default;
    Color color() const { return color_; }
    void setColor(Color color);
    ATTRIBUTE("color", setColor);
    vec2 distance() const { return distance_; }
    void setDistance(vec2 distance);
    ATTRIBUTE("distance", setDistance);
    /// Fades with the graphic.
    void setFollowsAlpha(bool follows);
    ATTRIBUTE("follows-alpha", setFollowsAlpha);

    void modify(std::vector<Corner>& triangles) override;

protected:
    Color colorBehind(const Corner& corner) const { return followsAlpha_ ? color_.withAlpha(color_.a * corner.color.a) : color_; }
    void addBehind(std::vector<Corner>& triangles, const vec2* offsets, int count) const;

    Color color_{0, 0, 0, 0.5f};
    vec2 distance_{1, -1};
    bool followsAlpha_ = true;
};

/// The same all around. Around letters it is one hollow rim each, and a second outline lies around the first.
class Outline : public Shadow {
    COMPONENT(Outline)
public:
    void modify(std::vector<Corner>& triangles) override;

private:
    void addRims(std::vector<Corner>& triangles) const;
};
