/*
 * Turns letters into white pictures on the shared pages by way of FreeType, and measures them. A
 * request for a glyph or a rim looks into a map first; if it has no entry, find() chooses a face
 * and an outline, draw() renders it to a Coverage, and store() puts that on a page. Advances rest
 * on the same choice by find() but need no rendering. The kept pictures last for one generation of
 * the pages, while advances stay as long as the font.
 */
#include "engine/ui/Font.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_OUTLINE_H
#include FT_TRUETYPE_TABLES_H

#include <cctype>
#include <map>
#include <tuple>
#include <unordered_map>

#include "engine/assets/Resources.h"
#include "engine/base/Blanks.h"
#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/ui/Coverage.h"

namespace {
FT_Library library() {
    static FT_Library made = [] {
        FT_Library library = nullptr;
        FT_Init_FreeType(&library);
        return library;
    }();
    return made;
}

/// Where a letter's outline comes from. Japanese fonts tend to leave out the narrow and the wide twins of their letters.
struct Source {
    FT_Face face = nullptr;
    // With 0 draw() makes no picture, though a cell still takes up its width.
    FT_UInt index = 0;
    float width = 0;    // of a cell that it is put into the middle of; 0: its own
    float stretch = 1;  // across
};

/// The full letters of U+FF61 to U+FF9D.
constexpr std::u32string_view narrowKana = U"。「」、・ヲァィゥェォャュョッーアイウエオカキクケコサシスセソタチツテトナニヌネノハヒフヘホマミムメモヤユヨラリルレロワン";

// Gives 0 for a letter without a twin. The table has to come before the range: ～ is U+FF5E, which
// also counts as wide ASCII and would turn into a plain ~. Ａ, U+FF21, becomes U+0041.
char32_t twinOf(char32_t letter) {
    static const std::unordered_map<char32_t, char32_t> twins = {
        {U'～', U'〜'}, {U'￥', U'¥'}, {U'【', U'['}, {U'】', U']'}, {U'〔', U'('}, {U'〕', U')'}, {U'゛', 0x3099}, {U'゜', 0x309a},
    };
    auto found = twins.find(letter);
    if (found != twins.end()) return found->second;
    return letter > 0xff00 && letter < 0xff5f ? letter - 0xfee0 : 0;  // wide ASCII
}

class OutlineFont final : public Font {
public:
    OutlineFont(std::string bytes, FT_Face face) : bytes_(std::move(bytes)), face_(face) {
        // Texts are measured by the square in which a kanji stands, which is what looks centred. The other heights of a font say
        // how far a single stray accent reaches.
        auto* table = static_cast<TT_OS2*>(FT_Get_Sfnt_Table(face_, FT_SFNT_OS2));
        bool usable = table && table->sTypoAscender > table->sTypoDescender;
        top_ = float(usable ? table->sTypoAscender : face_->ascender) / face_->units_per_EM;
        bottom_ = float(usable ? table->sTypoDescender : face_->descender) / face_->units_per_EM;
    }
    // The face goes first, while bytes_ still exists; members are destroyed only after this body.
    ~OutlineFont() override { FT_Done_Face(face_); }

    const Glyph& glyph(char32_t letter, int pixels, bool bold) override {
        forgetOldPages();
        // The size fills the upper 32 bits, bold is bit 31, and a code point needs no more than 21
        // bits, so keys can't collide. A letter that shows nothing gets an entry too and isn't
        // drawn again. The reference returned holds until the map is cleared for a new generation.
        auto [found, isNew] = glyphs_.try_emplace(uint64_t(pixels) << 32 | uint64_t(bold) << 31 | letter);
        if (isNew) {
            const Coverage shape = draw(letter, pixels, bold, found->second);
            store(shape, found->second);
        }
        return found->second;
    }

    const Glyph& rim(char32_t letter, int pixels, bool bold, vec2 inner, vec2 outer) override {
        forgetOldPages();
        // Reaches are capped at 24 pixels and rounded to quarters, 1.3 to 1.25, so that a rim that
        // changes smoothly needs few pictures.
        auto inSteps = [](vec2 reach) { return glm::round(glm::min(reach, vec2(widestRim)) * 4.f) / 4.f; };
        inner = inSteps(inner), outer = inSteps(outer);
        auto [found, isNew] = rims_.try_emplace({letter, pixels, bold, inner.x, inner.y, outer.x, outer.y});
        Glyph& glyph = found->second;
        if (!isNew) return glyph;
        const Coverage shape = draw(letter, pixels, bold, glyph);
        if (shape.width == 0) return glyph;
        store(shape.rim(inner, outer), glyph);
        // draw() has set the corner for the bare letter, and store() the size of the rim. Half the
        // difference is the margin: an outer reach of 2.5 adds 3 pixels on each side, so a letter
        // 20 wide gets a rim 26 wide that starts 3 further left and 3 higher.
        glyph.left -= (glyph.width - shape.width) / 2;
        glyph.top += (glyph.height - shape.height) / 2;
        return glyph;
    }

    float advance(char32_t letter, float pixels, bool) override {
        // Kept for a size of 1 and multiplied afterwards, so one entry serves all sizes. Bold
        // letters advance like the others, as in draw().
        auto [found, isNew] = advances_.try_emplace(letter, 0.f);
        if (isNew) found->second = measure(find(letter));
        return found->second * pixels;
    }

    // Half of the leading goes above the square and half below. With a top of 0.88 and a bottom of
    // -0.12, 20 pixels give an ascent of 20.6 and a line of 26.
    float ascent(float pixels) const override { return (top_ + leading / 2) * pixels; }
    float lineHeight(float pixels) const override { return (top_ - bottom_ + leading) * pixels; }

private:
    static constexpr float leading = 0.3f;
    static constexpr float widestRim = 24;  // pixels

    void forgetOldPages() {
        // Glyphs hold placements on the pages, which mean nothing once the generation has changed.
        if (std::exchange(generation_, Pages::generation()) == Pages::generation()) return;
        glyphs_.clear();
        rims_.clear();
    }
    Source find(char32_t letter) const;
    static float measure(const Source& source) {
        if (!source.index || source.width > 0) return source.width;
        if (FT_Load_Glyph(source.face, source.index, FT_LOAD_NO_SCALE)) return 0;
        return float(source.face->glyph->metrics.horiAdvance) / source.face->units_per_EM;
    }
    Coverage draw(char32_t letter, int pixels, bool bold, Glyph& glyph) const;  // tells the glyph where it stands
    static void store(const Coverage& shape, Glyph& glyph);

    std::string bytes_;  // the face reads from it
    FT_Face face_;
    float top_, bottom_;
    std::unordered_map<uint64_t, Glyph> glyphs_;
    std::map<std::tuple<char32_t, int, bool, float, float, float, float>, Glyph> rims_;
    std::unordered_map<char32_t, float> advances_;
    int generation_ = -1;
};

Ref<Asset> readFont(const AssetSource& source, const Text& path) {
    auto bytes = source.bytes(path);
    return bytes ? Font::read(std::move(*bytes), path) : nullptr;
}
[[maybe_unused]] const bool fontRegistered = addAssetReader({&typeid(Font), {".otf", ".ttf"}, nullptr, readFont});

/// Tests and tools run without resources.
Ref<Font> load(const char* resource, const char* installed) {
    if (Ref<Font> font = Resources::load<Font>(resource)) return font;
    return Font::read(Files::readAt(installed).value_or(""), installed);
}

/// Stars, hearts, notes, arrows and other signs for all fonts that have none.
OutlineFont* signs() {
    // The cast relies on Font::read() making nothing but OutlineFonts. Without such a font this is
    // null, which find() allows for.
    static Ref<Font> font = load("Font/Signs", "/usr/share/fonts/truetype/dejavu/DejaVuSans-Bold.ttf");
    return static_cast<OutlineFont*>(font.get());
}

// Tries the font's own letter, then narrow kana and their voice marks, then a twin, then the font
// of signs, and at last □. The result may belong to the face of another font, so callers must use
// source.face and not face_.
Source OutlineFont::find(char32_t letter) const {
    if (showsNothing(letter)) return {};
    if (FT_UInt index = FT_Get_Char_Index(face_, letter)) return {face_, index};
    if (letter >= 0xff61 && letter < 0xff61 + narrowKana.size())
        return {face_, FT_Get_Char_Index(face_, narrowKana[letter - 0xff61]), 0.5f, 0.5f};
    if (letter == U'ﾞ' || letter == U'ﾟ') return {face_, FT_Get_Char_Index(face_, letter - U'ﾞ' + 0x3099), 0.3f, 0.7f};
    if (FT_UInt index = FT_Get_Char_Index(face_, twinOf(letter))) {
        bool bracket = U'【' <= letter && letter <= U'〕';
        // Letters below U+FEE0 wrap round to a huge number, fail the comparison and never reach
        // isalnum(), which takes only small values.
        char32_t ascii = letter - 0xfee0;
        bool latin = ascii < 128 && std::isalnum(int(ascii));  // ＯＫ and OK look alike
        return {face_, index, latin ? 0 : bracket ? 0.6f : 1};
    }
    OutlineFont* others = signs();
    // The font of signs must not ask itself, or this would never end.
    if (others && others != this) return others->find(letter);
    return {face_, isBlank(letter) ? 0 : FT_Get_Char_Index(face_, U'□')};
}

Coverage OutlineFont::draw(char32_t letter, int pixels, bool bold, Glyph& glyph) const {
    Source source = find(letter);
    // Set before anything can fail, so that a letter without a picture still moves the pen.
    glyph.advance = measure(source) * float(pixels);
    // The size belongs to the face, which is shared by all sizes and, for signs, by several fonts;
    // it has to be set before each load.
    if (!source.index || FT_Set_Pixel_Sizes(source.face, 0, pixels) ||
        FT_Load_Glyph(source.face, source.index, FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP))
        return {};
    FT_GlyphSlot slot = source.face->glyph;
    if (bold) {
        // In 64ths of a pixel: 48 pixels give 128, which is 2 pixels. Emboldening grows the
        // outline to the right and up, so it is moved back by half of that to stay centred.
        FT_Pos strength = pixels * 64 / 24;
        FT_Outline_Embolden(&slot->outline, strength);
        FT_Outline_Translate(&slot->outline, -strength / 2, -strength / 2);
    }
    if (source.width > 0) {
        FT_Matrix across{FT_Fixed(source.stretch * 0x10000), 0, 0, 0x10000};
        FT_Outline_Transform(&slot->outline, &across);
        FT_BBox box;
        FT_Outline_Get_CBox(&slot->outline, &box);
        // Moves the middle of the outline to the middle of the cell. At 40 pixels a cell of 0.5 is
        // 1280 units wide; an outline from 128 to 896 moves by 128 and then spans 256 to 1024.
        FT_Outline_Translate(&slot->outline, (FT_Pos(source.width * float(pixels) * 64) - box.xMin - box.xMax) / 2, 0);
    }
    if (FT_Render_Glyph(slot, FT_RENDER_MODE_NORMAL) || slot->bitmap.width == 0) return {};

    const FT_Bitmap& drawn = slot->bitmap;
    Coverage shape{int(drawn.width), int(drawn.rows)};
    for (int y = 0; y < shape.height; ++y) {
        // Rows lie `pitch` bytes apart, which can be more than the width; the copy has no gaps.
        const uint8_t* row = drawn.buffer + y * drawn.pitch;
        shape.pixels.insert(shape.pixels.end(), row, row + shape.width);
    }
    glyph.left = slot->bitmap_left;
    glyph.top = slot->bitmap_top;
    return shape;
}

void OutlineFont::store(const Coverage& shape, Glyph& glyph) {
    std::vector<uint32_t> picture(shape.pixels.begin(), shape.pixels.end());
    // Repeats the coverage in all four bytes, 0x80 as 0x80808080, so the order of the channels
    // doesn't matter.
    for (uint32_t& pixel : picture) pixel *= 0x01010101;  // white
    glyph.place = Pages::add(reinterpret_cast<const uint8_t*>(picture.data()), shape.width, shape.height, shape.width * 4);
    glyph.width = shape.width;
    glyph.height = shape.height;
}
}  // namespace

Ref<Font> Font::read(std::string bytes, std::string_view name) {
    FT_Face face = nullptr;
    // The bytes stay where they are when a string of this length is moved.
    auto* start = reinterpret_cast<const FT_Byte*>(bytes.data());
    // The lower limit also turns away the empty string that load() passes when there is no file to
    // read.
    if (bytes.size() < 64 || FT_New_Memory_Face(library(), start, FT_Long(bytes.size()), 0, &face)) {
        logContent(name, 0, "is no font");
        return {};
    }
    if (!FT_IS_SCALABLE(face)) {
        FT_Done_Face(face);
        logContent(name, 0, "is no outline font");
        return {};
    }
    return make<OutlineFont>(std::move(bytes), face);
}

Ref<Font> Font::standard() {
    static Ref<Font> font = load("Font/GameFont", "/usr/share/fonts/opentype/mplus/Mplus1-Bold.otf");
    return font;
}
