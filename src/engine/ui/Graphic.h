#pragma once
#include "engine/draw/DrawList.h"
#include "engine/object/Component.h"
#include "engine/object/Tween.h"

class Font;

/// A corner of a graphic's triangles, measured from the pivot.
struct Corner {
    vec2 position;
    vec2 uv;  // share of the piece
    Color color;
    int piece = 0;  // of the graphic's pictures: a letter, a sprite
    // A rim shows not its letter but what lies between these distances around it.
    vec2 rimFrom{0}, rimTo{0};
    bool hasRim = false;  // there is one around this already
};

/// Base of what a canvas shows: pictures and texts. Keeps its triangles until something about it changes.
class Graphic : public Component, public Tinted {
    COMPONENT(Graphic)
public:
    /// Four corners a quad, ready for drawing but for their place: lower left, upper left, upper right, lower right.
    struct Mesh {
        struct Run {
            uint32_t texture;
            int quads;
        };
        std::vector<Vertex> corners;
        std::vector<Run> runs;
        Extent extent;
    };

    Graphic() { role_ = Role::graphic; }
    Color color() const override { return color_; }
    void setColor(Color color) override;
    ATTRIBUTE("color", setColor);
    void setAlpha(float alpha) { setColor(color_.withAlpha(alpha)); }
    ATTRIBUTE("alpha", setAlpha);
    /// Whether touches that hit the rectangle stop here. A fully transparent picture takes them too.
    bool takesTouches() const { return takesTouches_; }
    void setTakesTouches(bool takes) { takesTouches_ = takes; }
    ATTRIBUTE("touches", setTakesTouches);
    /// Multiplied with all its colors when it is drawn, without a new mesh. The looks of controls use it, the color is the game's.
    Color tint() const { return tint_; }
    void setTint(Color tint) {
        if (std::exchange(tint_, tint) != tint) object().redraw();
    }

    /// Has the triangles made anew before the next drawing (and the mesh hooks run).
    void rebuild();

    /// For layouts and fitters.
    virtual vec2 preferredSize() { return vec2(0); }

    /// The triangles for a canvas that shows `pixels` pixels a unit.
    const Mesh& mesh(float pixels);
    float pixels() const { return pixels_; }  // that the triangles were made for
    /// Where the triangles will surely lie once they are made, so that those out of view need not be. Empty if that is unknown.
    Extent expected() const;
    /// It looks best on whole pixels.
    virtual bool sharp() const { return false; }

protected:
    /// What the graphic is made of before the hooks change it: four corners a quad, each with the number of its piece.
    struct Draft {
        /// What a piece shows, so that a rim can be drawn around it.
        struct Letter {
            Font* font = nullptr;
            char32_t code = 0;
            int pixels = 0;
            bool bold = false;
            float unit = 1;  // of one pixel
        };
        std::vector<Corner> corners;
        std::vector<Placement> pieces;
        std::vector<Letter> letters;  // of a text, one for each piece
        bool hooked;   // then characters that show nothing count too
        float pixels;  // a unit

        void add(vec2 least, vec2 most, vec2 uvLeast, vec2 uvMost, Color color, int piece);
    };
    virtual void draft(Draft& draft) = 0;
    /// How far it may reach beyond its rectangle; below 0 if that is unknown.
    virtual float overhang() const { return 0; }
    /// The rectangle's preferred size may have changed.
    void resized();

    Color color_{1, 1, 1, 1};
    Color tint_{1, 1, 1, 1};
    bool takesTouches_ = true;

private:
    bool hooksChanged() const;
    void finishHooked(std::vector<Placement> pieces, const std::vector<Draft::Letter>& letters);
    void finish(const std::vector<Corner>& corners, const std::vector<Placement>& pieces);

    Mesh mesh_;
    std::vector<Corner> hooked_;  // what the hooks have made, kept since they run only for a reason
    int hooks_ = 0;               // so many
    bool stale_ = true;
    int generation_ = -1;  // see Pages
    float pixels_ = 0;
};

/// Changes the triangles of the graphic on its object, three corners each. Runs once before drawing when text, size or colour
/// changed or a new mesh was asked for, never otherwise. A text gives six corners for every character of its raw text, markup
/// included; characters that show nothing have theirs on the pivot.
class MeshHook : public Component {
    COMPONENT(MeshHook)
public:
    MeshHook() { role_ = Role::hook; }
    virtual void modify(std::vector<Corner>& triangles) = 0;

protected:
    void rebuild();  // of the graphic, since something about the hook has changed

private:
    friend class Graphic;
    bool applied_ = false;  // to the present triangles
};
