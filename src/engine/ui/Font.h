#pragma once
#include "engine/draw/Pages.h"
#include "engine/object/Ref.h"

/// An outline font. Letters are drawn once for each size in pixels in which they appear and then kept on the shared pages.
class Font : public Asset {
public:
    struct Glyph {
        Placement place;
        int width = 0, height = 0;  // of the picture, in pixels; 0 shows nothing
        int left = 0, top = 0;      // from the pen to its upper left corner, y upward
        float advance = 0;
    };

    /// Bytes that are no font give none and one log line.
    static Ref<Font> read(std::string bytes, std::string_view name);
    /// The game's font; what a label without a font of its own shows its text in.
    static Ref<Font> standard();

    virtual const Glyph& glyph(char32_t letter, int pixels, bool bold) = 0;
    /// The rim around a letter, from `inner` to `outer` pixels beyond its edge. It is larger than the letter alike on both sides.
    virtual const Glyph& rim(char32_t letter, int pixels, bool bold, vec2 inner, vec2 outer) = 0;
    virtual float advance(char32_t letter, float pixels, bool bold) = 0;  // without drawing it
    virtual float ascent(float pixels) const = 0;
    virtual float lineHeight(float pixels) const = 0;
};
