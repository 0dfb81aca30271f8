/*
 * Sets a text into its rectangle and drafts one quad per visible letter. arrange does the shared
 * work for draft and gaps: it picks the size, breaks the lines, counts those that are shown and
 * finds the top edge. With a hook on the draft, letters that show nothing add empty entries too,
 * so that positions in the text can still be matched. The setters go through set, which rebuilds
 * and reports a new size only on a real change.
 */
#include "engine/ui/Label.h"

#include "engine/base/Format.h"
#include "engine/ui/TextLayout.h"

REGISTER(Label)

namespace {
constexpr int mostPixels = 256;  // larger letters are stretched
}

template <class T>
void Label::set(T& field, const T& value) {
    if (field == value) return;
    field = value;
    rebuild();
    resized();
}

void Label::setText(const Text& text) { set(text_, text); }
void Label::setFont(Ref<Font> font) { set(font_, font); }
void Label::setFontSize(int size) { set(fontSize_, std::max(size, 1)); }
void Label::setStyle(Style style) { set(style_, style); }
void Label::setAlign(Align align) { set(align_, align); }
void Label::setLineSpacing(float lines) { set(lineSpacing_, lines > 0 ? lines : 1); }
void Label::setWrap(bool wrap) { set(wrap_, wrap); }
void Label::setCut(bool cut) { set(cut_, cut); }
void Label::setMarkup(bool markup) { set(markup_, markup); }

// The order matters: the upper size is raised to leastSize_, which must hold its new value by
// then.
void Label::setBestFit(bool fit, int least, int most) {
    set(leastSize_, std::max(least, 1));
    set(mostSize_, std::max(most, leastSize_));
    set(bestFit_, fit);
}

// Can return null if the standard font is missing, so the callers check it.
Font* Label::usedFont() { return font_ ? font_.get() : Font::standard().get(); }

float Label::preferredWidth() {
    Font* font = usedFont();
    if (!font || text_.empty()) return 0;
    TextLayout layout(text_, markup_, style_ == Style::bold, *font);
    // A width of 0 stands for no wrapping.
    layout.breakLines(float(fontSize_), 0, lineSpacing_);
    return layout.width();
}

float Label::preferredHeight() {
    Font* font = usedFont();
    if (!font) return 0;
    TextLayout layout(text_, markup_, style_ == Style::bold, *font);
    // Measures with fontSize_ even under best fit, and also for an empty text, unlike the width.
    layout.breakLines(float(fontSize_), wrap_ ? object().size().x : 0, lineSpacing_);
    return layout.height();
}

float Label::fittingSize(TextLayout& layout, vec2 room) const {
    if (!bestFit_) return float(fontSize_);
    int least = leastSize_, most = mostSize_;
    while (least < most) {
        // Rounding up makes the tried size larger than `least`, so the search ends: between 10 and
        // 11 it tries 11. The search relies on smaller sizes fitting whenever a larger one does.
        // If none fits, the least size is returned.
        int size = (least + most + 1) / 2;
        layout.breakLines(float(size), wrap_ ? room.x : 0, lineSpacing_);
        bool fits = layout.width() <= room.x + 0.01f && layout.lines().back().inkBottom <= room.y;
        (fits ? least : most) = fits ? size : size - 1;
    }
    return float(least);
}

Label::Setting Label::arrange(Font& font) const {
    Rect area = object().area();
    Setting setting{TextLayout(text_, markup_, style_ == Style::bold, font), area, shareOf(align_), 0, 0};
    // The search leaves the layout broken at the last size it tried, which need not be the chosen
    // one, so the lines are broken again here.
    setting.layout.breakLines(fittingSize(setting.layout, {area.width, area.height}), wrap_ ? area.width : 0, lineSpacing_);
    auto& lines = setting.layout.lines();
    setting.lineCount = lines.size();
    if (cut_ && area.height > 0)
        while (setting.lineCount > 1 && lines[setting.lineCount - 1].inkBottom > area.height + 0.01f) --setting.lineCount;
    // y grows upward, so the free room is taken off the top: 100 high with 60 of text and share
    // 0.5 starts 20 below the edge.
    setting.top = area.top() - (area.height - lines[setting.lineCount - 1].bottom) * setting.share.y;
    return setting;
}

float Label::overhang() const {
    vec2 room = object().size();
    // -1 where the rectangle and the font size set no limit: unwrapped or uncut lines run on, and
    // size marks can enlarge letters.
    if (!wrap_ || !cut_ || room.x <= 0 || room.y <= 0 || (markup_ && text_.find("<size") != text_.npos)) return -1;
    return 2.f * std::max(fontSize_, bestFit_ ? mostSize_ : 0);  // one line is shown in any case
}

void Label::draft(Draft& draft) {
    Font* font = usedFont();
    if (!font || text_.empty() || (color_.a <= 0 && !draft.hooked)) return;
    Setting setting = arrange(*font);
    const TextLayout& layout = setting.layout;
    auto& lines = layout.lines();
    size_t line = 0;
    float x = setting.start(0);
    for (int i = 0; i < int(layout.letters().size()); ++i) {
        while (line < setting.lineCount && i >= lines[line].end && ++line < setting.lineCount) x = setting.start(line);
        const auto& letter = layout.letters()[i];
        // Letters between the end of one line and the first of the next, marks, and all behind the
        // last shown line are not drawn.
        if (line < setting.lineCount && i >= lines[line].first && !letter.mark) {
            addLetter(draft, *font, letter, layout.sizeOf(letter), {x, setting.top - lines[line].baseline});
            x += layout.advance(letter);
        } else if (draft.hooked) {
            addNothing(draft);
        }
        if (draft.hooked && letter.code > 0xffff) addNothing(draft);  // it counts twice, as in all lengths of texts
    }
}

std::vector<Rect> Label::gaps() {
    Font* font = usedFont();
    // Without a font there are still as many gaps as code points plus one, all empty.
    if (!font) return std::vector<Rect>(toCodePoints(text_).size() + 1);
    Setting setting = arrange(*font);
    auto& lines = setting.layout.lines();
    auto& letters = setting.layout.letters();
    std::vector<Rect> gaps;
    size_t line = 0;
    float x = setting.start(0);
    // Runs one step past the last letter for the caret at the end. It goes through all lines, not
    // just lineCount, so letters that are cut off have gaps as well.
    for (int i = 0; i <= int(letters.size()); ++i) {
        while (line + 1 < lines.size() && i >= lines[line + 1].first) x = setting.start(++line);
        float above = line ? lines[line - 1].bottom : 0;
        gaps.push_back({x, setting.top - lines[line].bottom, 0, lines[line].bottom - above});
        if (i < int(letters.size())) x += setting.layout.advance(letters[i]);
    }
    return gaps;
}

void Label::addLetter(Draft& draft, Font& font, const TextLayout::Letter& letter, float size, vec2 pen) const {
    float pixels = draft.pixels > 0 ? draft.pixels : 1;  // a unit
    // Glyphs are drawn in whole pixel sizes: size 24 at 1.5 pixels per unit asks for 36.
    int drawnSize = std::clamp(int(size * pixels + 0.5f), 1, mostPixels);
    const Font::Glyph& glyph = font.glyph(letter.code, drawnSize, letter.bold);
    if (glyph.width == 0) {
        if (draft.hooked) addNothing(draft);
        return;
    }
    // Size 200 at 2 pixels per unit would need 400, so the 256 drawn ones are stretched to 200 /
    // 256 = 0.78 units each.
    float unit = size * pixels > mostPixels ? size / mostPixels : 1 / pixels;  // of one pixel
    // The pen is rounded to whole glyph pixels before the offsets, which are in pixels, are added.
    vec2 least = (glm::round(pen / unit) + vec2(glyph.left, glyph.top - glyph.height)) * unit;
    Color color = color_;
    // A colour from markup is still multiplied by the label's alpha, so the letter fades with the
    // rest.
    if (letter.colored) color = letter.color.withAlpha(letter.color.a * color_.a);
    // Piece and letter are pushed together, here and in addNothing, and the quad refers to the
    // piece by its index; it must be added after them.
    draft.pieces.push_back(glyph.place);
    draft.letters.push_back({&font, letter.code, drawnSize, letter.bold, unit});
    draft.add(least, least + vec2(glyph.width, glyph.height) * unit, {0, 0}, {1, 1}, color, int(draft.pieces.size()) - 1);
}

/// A hook finds every character of the text, whether it shows something or not.
void Label::addNothing(Draft& draft) const {
    draft.pieces.push_back({});
    draft.letters.emplace_back();
    draft.add({0, 0}, {0, 0}, {0, 0}, {0, 0}, color_, int(draft.pieces.size()) - 1);
}

// The search for size marks in overhang finds none in such a text either.
Text literal(std::string_view text) { return replaceAll(text, "<", "<\u2060"); }  // joined to an invisible character
