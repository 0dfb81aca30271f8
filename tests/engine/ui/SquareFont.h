#pragma once
#include "engine/ui/Font.h"

/// Every letter fills a square, ASCII half of one, so that tests can count on their fingers.
class SquareFont : public Font {
public:
    const Glyph& glyph(char32_t letter, int pixels, bool) override {
        float width = advance(letter, float(pixels), false);
        glyph_ = {{1, 0, 0, 1, 1}, letter == U' ' ? 0 : int(width), pixels, 0, pixels, width};
        return glyph_;
    }
    const Glyph& rim(char32_t letter, int pixels, bool bold, vec2, vec2) override { return glyph(letter, pixels, bold); }
    float advance(char32_t letter, float pixels, bool) override { return letter < 128 ? pixels / 2 : letter == 0x2060 ? 0 : pixels; }
    float ascent(float pixels) const override { return pixels; }
    float lineHeight(float pixels) const override { return pixels; }

private:
    Glyph glyph_;
};
