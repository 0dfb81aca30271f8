#pragma once
#include "engine/draw/DrawList.h"
#include "engine/object/Component.h"
#include "engine/object/Tween.h"

class Canvas;

/// A corner of a graphic's triangles, measured from the pivot. `uv` already lies in the texture that is drawn.
struct Corner {
    vec2 position;
    vec2 uv;
    Color color;
};

/// Base of what a canvas shows: pictures and texts. Keeps its triangles until something about it changes.
class Graphic : public Component, public Tinted {
public:
    Graphic() = default;
    Color color() const override { return color_; }
    void setColor(Color color) override;
    void setAlpha(float alpha) { setColor(color_.withAlpha(alpha)); }
    /// Whether touches that hit the rectangle stop here. A fully transparent picture takes them too.
    bool takesTouches() const { return takesTouches_; }
    void setTakesTouches(bool takes) { takesTouches_ = takes; }

    /// Has the triangles made anew before the next drawing (and the mesh hooks run).
    void rebuild();

    // For layouts and fitters.
    virtual vec2 preferredSize() { return vec2(0); }

protected:
    Color color_{1, 1, 1, 1};
    bool takesTouches_ = true;
};

/// Changes the triangles of the graphic on its object. Runs once before drawing when text, size or colour changed or a new mesh
/// was asked for, never otherwise. A text gives six corners for every character of its raw text, markup included; characters
/// that show nothing have theirs on the pivot.
class MeshHook : public Component {
public:
    virtual void modify(std::vector<Corner>& triangles) = 0;
    void onEnable() override;   // derived classes that override these call them
    void onDisable() override;
};
