#include "engine/ui/TextLayout.h"

#include "engine/base/Format.h"
#include "engine/object/ClassInfo.h"

namespace {
bool isIn(std::u32string_view set, char32_t letter) { return set.find(letter) != set.npos; }

/// Small kana, marks that lengthen or repeat, closing brackets and punctuation.
bool mayBegin(char32_t letter) {
    static constexpr std::u32string_view never =
        U"、。，．・：；？！゛゜ヽヾゝゞ々ー）〕］｝〉》」』】〙〗〟’”»‐–〜～…‥,.:;?!)]}%％‰℃"
        U"ぁぃぅぇぉっゃゅょゎァィゥェォッャュョヮヵヶ｡｣､･ｧｨｩｪｫｬｭｮｯｰﾞﾟ";
    return !isIn(never, letter);
}
bool mayEnd(char32_t letter) { return !isIn(U"（〔［｛〈《「『【〘〖〝‘“«([{｢￥＄$", letter); }

/// Letters of scripts that are written in words.
bool isOfWord(char32_t letter) { return letter < 0x2190 && letter != U' '; }

struct Mark {
    enum Kind { color, size, bold } kind;
    bool opens;
    int end;  // behind the ">"
    Color value;
    float number = 0;
};

std::optional<Mark> readMark(const std::vector<TextLayout::Letter>& letters, int start) {
    std::string text;
    int at = start + 1;
    for (; at < int(letters.size()) && at < start + 40 && letters[at].code != U'>'; ++at) {
        if (letters[at].code > 126 || letters[at].code == U'<') return {};
        text += char(letters[at].code);
    }
    if (at == int(letters.size()) || letters[at].code != U'>') return {};
    ++at;
    if (text == "b") return Mark{Mark::bold, true, at};
    if (text == "/b") return Mark{Mark::bold, false, at};
    if (text == "/color") return Mark{Mark::color, false, at};
    if (text == "/size") return Mark{Mark::size, false, at};
    size_t equals = text.find('=');
    if (equals == text.npos) return {};
    std::string name = text.substr(0, equals), value = text.substr(equals + 1);
    if (value.size() >= 2 && (value[0] == '"' || value[0] == '\'') && value.back() == value[0])
        value = value.substr(1, value.size() - 2);
    if (name == "color")
        if (auto color = readColor(lower(value))) return Mark{Mark::color, true, at, *color};
    if (name == "size")
        if (auto size = readFloat(value); size && *size >= 1 && *size <= 500) return Mark{Mark::size, true, at, {}, *size};
    return {};
}
}  // namespace

bool TextLayout::mayBreak(char32_t before, char32_t after) {
    if (after == U' ' || after == 0x2060 || before == 0x2060) return false;  // blanks hang over the end
    if (before == U' ' || before == U'　') return true;
    return mayBegin(after) && mayEnd(before) && !(isOfWord(before) && isOfWord(after));
}

TextLayout::TextLayout(std::string_view text, bool markup, bool bold, Font& font) : font_(font) {
    std::u32string points = toCodePoints(text);
    letters_.reserve(points.size());
    for (char32_t point : points) letters_.push_back({point, point < 32 ? 0 : font.advance(point, 1, bold), 0, {}, false, bold});
    if (markup && text.find('<') != text.npos) readMarks();
}

/// Only pairs count; a mark without its partner stays a text.
void TextLayout::readMarks() {
    struct Open {
        Mark mark;
        int start;
    };
    std::vector<Open> open;
    for (int i = 0; i < int(letters_.size()); ++i) {
        if (letters_[i].code != U'<') continue;
        auto mark = readMark(letters_, i);
        if (!mark) continue;
        if (mark->opens) {
            open.push_back({*mark, i});
        } else if (!open.empty() && open.back().mark.kind == mark->kind) {
            auto [opening, start] = open.back();
            open.pop_back();
            for (int k = start; k < opening.end; ++k) letters_[k].mark = true;
            for (int k = i; k < mark->end; ++k) letters_[k].mark = true;
            for (int k = opening.end; k < i; ++k) {  // inner marks came first and stay
                Letter& letter = letters_[k];
                if (opening.kind == Mark::bold) letter.bold = true;
                if (opening.kind == Mark::size && letter.size == 0) letter.size = opening.number;
                if (opening.kind == Mark::color && !std::exchange(letter.colored, true)) letter.color = opening.value;
            }
        }
        i = mark->end - 1;
    }
}

void TextLayout::breakLines(float size, float width, float spacing) {
    size_ = size;
    lines_.clear();
    height_ = 0;
    int first = 0, split = 0;  // where the line begins, and the last place where it may end
    float length = 0;          // up to the present letter
    char32_t before = 0;
    for (int i = 0; i < int(letters_.size()); ++i) {
        const Letter& letter = letters_[i];
        if (letter.mark || letter.code == U'\r') continue;
        if (letter.code == U'\n') {
            addLine(first, i, spacing);
            first = split = i + 1;
            length = 0, before = 0;
            continue;
        }
        bool alone = before == 0;
        if (!alone && mayBreak(before, letter.code)) split = i;
        length += advance(letter);
        before = letter.code;
        if (width <= 0 || length <= width + 0.01f || letter.code == U' ' || alone) continue;
        int end = split > first ? split : i;  // a word longer than the line is cut
        addLine(first, end, spacing);
        first = split = end;
        length = 0, before = 0;
        i = end - 1;
    }
    addLine(first, int(letters_.size()), spacing);
}

void TextLayout::addLine(int first, int end, float spacing) {
    float width = 0, shown = 0, size = 0;
    for (int i = first; i < end; ++i) {
        const Letter& letter = letters_[i];
        if (letter.mark) continue;
        width += advance(letter);
        if (letter.code != U' ') shown = width;
        size = std::max(size, sizeOf(letter));
    }
    if (size == 0) size = size_;
    float line = font_.lineHeight(size);
    height_ += lines_.empty() ? line : line * spacing;
    lines_.push_back({first, end, shown, height_ - line + font_.ascent(size), height_, height_ - (line - size) / 2});
}

float TextLayout::width() const {
    float widest = 0;
    for (const Line& line : lines_) widest = std::max(widest, line.width);
    return widest;
}
