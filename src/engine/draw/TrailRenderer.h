#pragma once
#include <vector>

#include "engine/draw/Painted.h"
#include "engine/draw/Sprite.h"

/// A band of light behind an object that moves.
class TrailRenderer : public Painted {
    COMPONENT(TrailRenderer)
public:
    TrailRenderer() : Painted(shaderParticle) {}
    float time = 0.5f;  // seconds until the trail has gone from a place
    FIELD(time);
    float width = 0.2f;  // at the object; it narrows toward its end
    FIELD(width);
    Ref<Sprite> image;
    FIELD(image);

    void onEnable() override;
    void lateUpdate() override;
    void draw(DrawList& list) override;

private:
    struct Spot {
        vec2 position;
        float age;
    };
    std::vector<Spot> spots_;  // the oldest first
};
