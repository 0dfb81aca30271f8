/*
 * Writes out a label's text character by character. modify() cuts the triangles behind the current
 * character and fades that one in, so the pace depends on how often the mesh is built.
 */
#include "ui/guidance/ZT_TextEffect.h"

#include <algorithm>

#include "engine/base/Format.h"
#include "engine/ui/Label.h"

REGISTER(ZT_TextEffect)

namespace {
constexpr int VERTEX_COUNT = 6;  // of a character
constexpr int alphaStep = 128, alphaMax = 255;

const Text& textOf(const Component& effect) {
    static const Text empty;
    Label* label = effect.object().peek<Label>();
    return label ? label->text() : empty;
}
}  // namespace

void ZT_TextEffect::reset() {
    bEnd = false;
    nCharaCount = fAlpha = 0;
    rebuild();
}

void ZT_TextEffect::skip() {
    nCharaCount = length16(textOf(*this));
    rebuild();
}

/// The writing goes on also where no frames are drawn.
void ZT_TextEffect::lateUpdate() {
    Label* label = object().peek<Label>();
    if (label && !bEnd) label->mesh(label->pixels() > 0 ? label->pixels() : 1);
}

void ZT_TextEffect::modify(std::vector<Corner>& triangles) {
    const size_t shown = size_t(nCharaCount) * VERTEX_COUNT;
    bEnd = bEnd || shown >= triangles.size();
    if (bEnd) return;
    // Two calls per character: 128 first, then 256 capped to 255, which moves on.
    fAlpha = std::min(fAlpha + alphaStep, alphaMax);
    triangles.resize(shown + VERTEX_COUNT);
    for (size_t i = shown; i < triangles.size(); ++i) triangles[i].color.a = float(fAlpha) / alphaMax;
    if (fAlpha == alphaMax) goOn();
}

/// To the next character, or behind the mark that begins there.
void ZT_TextEffect::goOn() {
    fAlpha = 0;
    ++nCharaCount;
    // In "a<b>c" the count is 1 after the "a", and the mark adds 3, so "c" at 4 is next. A "<"
    // that is not closed counts as a character.
    const Text rest = cut16(textOf(*this), nCharaCount);
    const size_t end = rest.starts_with('<') ? rest.find('>') : rest.npos;
    if (end != rest.npos) nCharaCount += length16(rest.substr(0, end + 1));
}
