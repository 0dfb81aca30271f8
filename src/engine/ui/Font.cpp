#include "engine/ui/Font.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_OUTLINE_H
#include FT_TRUETYPE_TABLES_H

#include <fstream>
#include <unordered_map>

#include "engine/assets/Resources.h"

namespace {
constexpr int boldFlag = 1 << 30;

FT_Library library() {
    static FT_Library made = [] {
        FT_Library library = nullptr;
        FT_Init_FreeType(&library);
        return library;
    }();
    return made;
}

class OutlineFont final : public Font {
public:
    OutlineFont(std::string bytes, FT_Face face) : bytes_(std::move(bytes)), face_(face) {
        // Texts are measured by the square in which a kanji stands, which is what looks centred. Many fonts say less in their
        // other heights than how far a single stray accent reaches.
        auto* table = static_cast<TT_OS2*>(FT_Get_Sfnt_Table(face_, FT_SFNT_OS2));
        bool usable = table && table->sTypoAscender > table->sTypoDescender;
        float unit = face_->units_per_EM;
        top_ = (usable ? table->sTypoAscender : face_->ascender) / unit;
        bottom_ = (usable ? table->sTypoDescender : face_->descender) / unit;
    }
    ~OutlineFont() override { FT_Done_Face(face_); }

    const Glyph& glyph(char32_t letter, int pixels, bool bold) override {
        if (generation_ != Pages::generation()) glyphs_.clear();
        generation_ = Pages::generation();
        auto [found, isNew] = glyphs_.try_emplace(uint64_t(pixels) << 32 | (bold ? boldFlag : 0) | letter);
        if (!isNew) return found->second;
        Glyph glyph = draw(letter, pixels, bold);
        if (generation_ == Pages::generation()) return found->second = glyph;
        glyphs_.clear();  // the pages were full and have begun anew with this letter
        generation_ = Pages::generation();
        return glyphs_[uint64_t(pixels) << 32 | (bold ? boldFlag : 0) | letter] = glyph;
    }

    float advance(char32_t letter, float pixels, bool) override {
        auto [found, isNew] = advances_.try_emplace(letter, 0.f);
        FT_UInt index = isNew ? FT_Get_Char_Index(face_, letter) : 0;
        if (index && !FT_Load_Glyph(face_, index, FT_LOAD_NO_SCALE))
            found->second = float(face_->glyph->metrics.horiAdvance) / face_->units_per_EM;
        return found->second * pixels;
    }

    float ascent(float pixels) const override { return (top_ + leading / 2) * pixels; }
    float lineHeight(float pixels) const override { return (top_ - bottom_ + leading) * pixels; }

private:
    static constexpr float leading = 0.3f;

    Glyph draw(char32_t letter, int pixels, bool bold) {
        Glyph glyph;
        glyph.advance = advance(letter, float(pixels), bold);
        FT_UInt index = FT_Get_Char_Index(face_, letter);
        if (!index || FT_Set_Pixel_Sizes(face_, 0, pixels) || FT_Load_Glyph(face_, index, FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP))
            return glyph;
        FT_GlyphSlot slot = face_->glyph;
        if (bold && slot->format == FT_GLYPH_FORMAT_OUTLINE) {
            FT_Pos strength = pixels * 64 / 24;
            FT_Outline_Embolden(&slot->outline, strength);
            FT_Outline_Translate(&slot->outline, -strength / 2, -strength / 2);
        }
        if (FT_Render_Glyph(slot, FT_RENDER_MODE_NORMAL) || slot->bitmap.width == 0) return glyph;
        const FT_Bitmap& shape = slot->bitmap;
        static std::vector<uint8_t> picture;
        picture.resize(size_t(shape.width) * shape.rows * 4);
        for (unsigned y = 0; y < shape.rows; ++y)
            for (unsigned x = 0; x < shape.width; ++x)
                std::fill_n(&picture[(size_t(y) * shape.width + x) * 4], 4, shape.buffer[int(y) * shape.pitch + int(x)]);
        glyph.place = Pages::add(picture.data(), int(shape.width), int(shape.rows), int(shape.width) * 4);
        glyph.width = int(shape.width);
        glyph.height = int(shape.rows);
        glyph.left = slot->bitmap_left;
        glyph.top = slot->bitmap_top;
        return glyph;
    }

    std::string bytes_;  // the face reads from it
    FT_Face face_;
    float top_, bottom_;
    std::unordered_map<uint64_t, Glyph> glyphs_;
    std::unordered_map<char32_t, float> advances_;
    int generation_ = -1;
};

Ref<Asset> readFont(const AssetSource& source, const Text& path) {
    auto bytes = source.bytes(path);
    return bytes ? Font::read(std::move(*bytes), path) : nullptr;
}
[[maybe_unused]] const bool registered = addAssetReader({&typeid(Font), {".otf", ".ttf"}, nullptr, readFont});
}  // namespace

Ref<Font> Font::read(std::string bytes, std::string_view name) {
    FT_Face face = nullptr;
    auto* start = reinterpret_cast<const FT_Byte*>(bytes.data());
    // The bytes have to stay where they are: a string this long keeps them when it is moved.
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
    static Ref<Font> font = [] {
        const char* path = "/usr/share/fonts/opentype/mplus/Mplus1-Bold.otf";
        std::ifstream file(path, std::ios::binary);
        return read({std::istreambuf_iterator<char>(file), {}}, path);
    }();
    return font;
}
