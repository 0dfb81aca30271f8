/*
 * Cuts a text into code points with widths, takes its markup out of view and breaks it into lines.
 * The constructor measures the letters and pairs the marks; `breakLines` can then be called again
 * for other sizes and widths. It goes through the text by paragraphs, asks `lineEnd` where each
 * piece ends and lets `addLine` stack the lines downward. Places where a line may begin are looked
 * up once, when a line first turns out too long.
 */
#include "engine/ui/TextLayout.h"

#include <unicode/brkiter.h>
#include <unicode/uchar.h>

#include "engine/base/Format.h"
#include "engine/object/ClassInfo.h"

namespace {
constexpr int shortestLastLine = 3;

bool isIn(std::u32string_view set, char32_t letter) { return set.find(letter) != set.npos; }
bool isHiragana(char32_t letter) { return letter >= U'ぁ' && letter <= U'ゖ'; }

/// The dictionary lacks many words in hiragana and parts compounds. So a phrase ends only with what ends one: a mark, a particle, or
/// before other letters than hiragana an ending.
bool endsPhrase(char32_t letter, char32_t next) {
    const bool isOfWord = u_isalnum(letter) || isIn(U"%％", letter);
    // Before hiragana, a break needs one of these particles, or a mark that closes no bracket.
    if (isHiragana(next)) return isIn(U"はがをにでとのへてば", letter) || !(isOfWord || isIn(U"」』）】)", letter));
    // From hiragana to another script a phrase ends, unless the letter is listed here: "を" before
    // a kanji ends one, "り" does not.
    if (isHiragana(letter)) return !isIn(U"おごえきぎけげこしじせちびべぺみめりれ", letter);
    return !isOfWord;
}

std::unique_ptr<icu::BreakIterator> lineBreaks(const char* rules) {
    UErrorCode error = U_ZERO_ERROR;
    return std::unique_ptr<icu::BreakIterator>(icu::BreakIterator::createLineInstance(rules, error));
}

/// Calls `use` with the number of each letter that a line may begin with, but for the first.
template <class Use>
void eachStart(icu::BreakIterator& breaks, const icu::UnicodeString& text, Use use) {
    breaks.setText(text);
    int letter = 0;
    // ICU counts in UTF-16 units, the callers in code points, so the distance between two breaks
    // is converted. The break at the end of the text is left out, as no letter follows it.
    for (int from = 0, to; (to = breaks.next()) != icu::BreakIterator::DONE && to < text.length(); from = to)
        use(letter += text.countChar32(from, to - from));
}

struct Mark {
    enum Kind { color, size, bold } kind;
    bool opens;
    int end;  // behind the ">"
    Color value;
    float number = 0;
};

// Reads the mark that begins with the "<" at `start`, or returns nothing if it is not a known one.
std::optional<Mark> readMark(const std::vector<TextLayout::Letter>& letters, int start) {
    std::string text;
    int at = start + 1;
    // At most 39 characters may stand between the brackets, so a lone "<" does not make the search
    // run through a long text.
    for (; at < int(letters.size()) && at < start + 40 && letters[at].code != U'>'; ++at) {
        // A second "<" ends the attempt: in "<<b>" the first one stays text and the second begins
        // the mark.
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

std::vector<TextLayout::Start> TextLayout::findStarts(std::u32string_view letters) {
    // Web pages are laid out on threads of their own.
    thread_local const auto strict = lineBreaks("ja@lb=strict"), phrases = lineBreaks("ja@lb=strict;lw=phrase");
    const auto text = icu::UnicodeString::fromUTF32(reinterpret_cast<const UChar32*>(letters.data()), int(letters.size()));
    // The first letter stays `no`, as `eachStart` does not report it.
    std::vector<Start> starts(letters.size(), Start::no);
    eachStart(*strict, text, [&](int letter) { starts[letter] = Start::letter; });
    int last = 0;
    eachStart(*phrases, text, [&](int letter) {
        // The start found before "間" is moved behind it, so that the two letters stay with what
        // precedes them.
        const bool isSpan = letters.substr(letter - 1, 2) == U"の間" && letter + 1 < int(letters.size());  // "3ターンの間" is one
        letter += isSpan;
        const bool isSure = isSpan || u_charType(letters[letter]) == U_START_PUNCTUATION;
        // A phrase start must also be allowed by the strict rules. Unless it is sure, it must lie
        // at least two letters behind the last one, so that no single letter is split off.
        if (starts[letter] == Start::letter && (isSure || (letter - last > 1 && endsPhrase(letters[letter - 1], letters[letter]))))
            starts[last = letter] = Start::phrase;
    });
    // Going backward, starts at the last two visible letters of a paragraph lose one rank:
    // `phrase` becomes `letter` and `letter` becomes `no`. This makes a last line of one or two
    // letters less likely.
    for (int i = int(letters.size()) - 1, rest = 0; i > 0; --i) {
        if (letters[i] == U'\n') rest = 0;
        else if (!u_isUWhiteSpace(letters[i]) && ++rest < shortestLastLine && starts[i] != Start::no) starts[i] = Start(int(starts[i]) - 1);
    }
    return starts;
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
    // A closing mark pairs with the innermost open one or not at all. In "<b><size=20>x</b>" the
    // "</b>" meets the size, so all three marks stay visible.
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
                // With "<size=30>a<size=20>b</size></size>" the inner pair closes first and sets b
                // to 20; the outer one then finds 0 at a alone and sets that to 30.
                if (opening.kind == Mark::size && letter.size == 0) letter.size = opening.number;
                if (opening.kind == Mark::color && !std::exchange(letter.colored, true)) letter.color = opening.value;
            }
        }
        i = mark->end - 1;
    }
}

// The starts depend on the letters and not on size or width, so one reading serves all later calls
// of `breakLines`.
void TextLayout::readStarts() {
    if (std::exchange(startsRead_, true)) return;
    std::u32string shown;
    std::vector<Letter*> places;
    // Marks and "\r" are left out, so that a word with a mark inside is judged as one. `places`
    // leads from the shown letters back to `letters_`.
    for (Letter& letter : letters_)
        if (!letter.mark && letter.code != U'\r') shown += letter.code, places.push_back(&letter);
    const std::vector<Start> starts = findStarts(shown);
    for (size_t i = 0; i < starts.size(); ++i) places[i]->start = starts[i];
}

void TextLayout::breakLines(float size, float width, float spacing) {
    size_ = size;
    lines_.clear();
    height_ = 0;
    int first = 0;
    // The step at `end == size` closes the last paragraph. So an empty text has one line, and
    // "a\n" has two.
    for (int end = 0; end <= int(letters_.size()); ++end) {
        if (end < int(letters_.size()) && (letters_[end].mark || letters_[end].code != U'\n')) continue;
        // `lineEnd` returns more than `first` whenever it returns less than `end`, so this loop
        // comes to an end. The rest of the paragraph is added below it.
        for (int next; width > 0 && (next = lineEnd(first, end, width)) < end; first = next) addLine(first, next, spacing);
        addLine(first, end, spacing);
        first = end + 1;
    }
}

/// Where the line ends that begins with `first`, in a paragraph up to `end`.
int TextLayout::lineEnd(int first, int end, float width) {
    auto isHidden = [this](int i) { return letters_[i].mark || letters_[i].code == U'\r'; };
    while (first < end && isHidden(first)) ++first;
    float length = 0;
    int over = first;
    for (; over < end; ++over) {
        if (isHidden(over)) continue;
        length += advance(letters_[over]);
        // `over > first` leaves at least one letter on a line, even if it is wider than the line.
        // Without it nothing would move on.
        if (length > width + 0.01f && letters_[over].code != U' ' && over > first) break;  // blanks hang over the end
    }
    if (over == end) return end;
    readStarts();
    // Phrase starts are tried over the whole line before letter starts. If letter 10 no longer
    // fits, a phrase start at 7 wins over a letter start at 10. Without any start the line is cut
    // right before the letter that did not fit.
    for (Start start : {Start::phrase, Start::letter})
        for (int i = over; i > first; --i)
            if (letters_[i].start >= start) return i;
    return over;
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
    // A line without visible letters is as high as one in the size of the text.
    if (size == 0) size = size_;
    float line = font_.lineHeight(size);
    // Spacing counts from the second line on: with a line height of 20 and spacing 1.5 the bottoms
    // lie at 20, 50 and 80.
    height_ += lines_.empty() ? line : line * spacing;
    // The baseline is measured from the unspaced line height, so added room lies above the line.
    // Half of what the line height has over the letter size is taken off for `inkBottom`: 24 and
    // 20 give 2.
    lines_.push_back({first, end, shown, height_ - line + font_.ascent(size), height_, height_ - (line - size) / 2});
}

float TextLayout::width() const {
    float widest = 0;
    for (const Line& line : lines_) widest = std::max(widest, line.width);
    return widest;
}
