#pragma once
#include "engine/draw/Painted.h"

/// A character of parts on bones, both of which are objects below it. All its parts together are sorted as one thing; among
/// each other they go by their own order. See docs/figures.md.
class Figure : public Painted {
    COMPONENT(Figure)
public:
    Figure() : Painted(shaderMesh) {}
    void draw(DrawList& list) override;

private:
    friend class FigurePart;
};
