/*
 * Writes numbers and placeholders as text, reads numbers back, and trims, measures, cuts and
 * splits UTF-8 text. A number meant for a pattern first becomes a string of decimal digits with a
 * position for the point, and rounding and layout then work on those digits alone. Trimming,
 * measuring and cutting rest on one decoder that moves on by at least a byte per call. Nothing
 * here keeps state between calls.
 */
#include "engine/base/Format.h"

#include <algorithm>
#include <charconv>
#include <climits>
#include <cmath>
#include <cstdint>

#include "engine/base/Blanks.h"

namespace {
bool isDigit(char c) { return c >= '0' && c <= '9'; }
char lowerOf(char c) { return c >= 'A' && c <= 'Z' ? char(c + 32) : c; }
char upperOf(char c) { return c >= 'a' && c <= 'z' ? char(c - 32) : c; }

/// How a number is to look.
struct Layout {
    int whole = 1;  // least number of digits before the point
    int fewest = 0, most = INT_MAX;  // digits behind it
    bool grouped = false, percent = false;
};

/// A number as decimal digits without outer zeros; `point` of them stand before the decimal point.
struct Decimal {
    bool negative = false;
    std::string digits;
    // The value is 0.digits times ten to the power of point: 12.5 is "125" with 2, and 0.05 is "5"
    // with -1. Zero has no digits and point 0.
    int point = 0;

    explicit Decimal(int64_t number) { read(std::to_string(number)); }
    template <std::floating_point T>
    explicit Decimal(T number) {
        char buffer[40];
        read({buffer, std::to_chars(buffer, std::end(buffer), number, std::chars_format::scientific).ptr});
    }

    /// Halves go away from 0.
    void round(int decimals) {
        if (point + int64_t(decimals) >= int64_t(digits.size())) return;
        // 9.96 to one decimal: "996" with point 1 becomes "0996", three digits are kept, the 6
        // rounds up and the carry leaves "100", which is 10. For 0.004 nothing is kept and the
        // value becomes zero.
        int keep = std::max(point + decimals, -1) + 1;  // with a 0 in front, which takes the carry
        digits.insert(0, 1, '0');
        ++point;
        bool up = keep > 0 && digits[keep] >= '5';
        digits.resize(keep);
        while (up) {
            char& digit = digits[--keep];
            up = digit == '9';
            digit = up ? '0' : char(digit + 1);
        }
        strip();
    }

    Text text(const Layout& layout) const {
        // Zero has no digits, so -0.001 rounded to two decimals reads "0.00" without a sign.
        Text out = negative && !digits.empty() ? "-" : "";
        int whole = std::max(point, layout.whole);
        // Places outside the stored digits read as 0. A comma follows where a multiple of three
        // digits is still to come.
        for (int left = whole; left > 0; --left) {
            out += at(point - left);
            if (layout.grouped && left > 1 && left % 3 == 1) out += ',';
        }
        int decimals = std::max(int(digits.size()) - point, layout.fewest);
        if (decimals > 0) out += '.';
        for (int i = 0; i < decimals; ++i) out += at(point + i);
        if (layout.percent) out += '%';
        return out;
    }

private:
    char at(int place) const { return place >= 0 && place < int(digits.size()) ? digits[place] : '0'; }

    void read(std::string_view text) {  // "-12" or "-1.2e+01"
        negative = text[0] == '-';
        for (size_t i = 0; i < text.size(); ++i) {
            if (text[i] == 'e') {
                // Scientific form has one digit before the point, hence the 1: "1.2e+01" gives
                // "12" with point 2.
                point = 1 + std::stoi(std::string(text.substr(i + 1)));
                return strip();
            }
            if (isDigit(text[i])) digits += text[i];
        }
        point = int(digits.size());
        strip();
    }
    void strip() {
        // Trailing zeros go without touching the point, while each leading one moves it left:
        // "0050" with point 3 becomes "5" with point 1. With zeros only, npos + 1 is 0 and
        // everything is erased.
        digits.erase(digits.find_last_not_of('0') + 1);
        size_t zeros = std::min(digits.find_first_not_of('0'), digits.size());
        digits.erase(0, zeros);
        point = digits.empty() ? 0 : point - int(zeros);
    }
};

// Keeps the number's own type, so the float 0.1 gives "0.1". NaN and infinities are caught first,
// as Decimal would find no digits in them and show 0.
template <std::floating_point T>
Text realText(T number) {
    if (std::isnan(number)) return "NaN";
    if (std::isinf(number)) return number < 0 ? "-Infinity" : "Infinity";
    return Decimal(number).text({});
}

/// "D3", "N0", "F2", "P0".
std::optional<Layout> namedLayout(std::string_view pattern) {
    char kind = upperOf(pattern[0]);
    int digits = kind == 'D' ? 1 : 2;
    // "000" passes this test too, but its first character matches no case below, so argumentText
    // goes on to try it as a drawn pattern.
    if (pattern.size() > 3 || !std::all_of(pattern.begin() + 1, pattern.end(), isDigit)) return {};
    if (pattern.size() > 1) digits = numberInName(pattern);
    switch (kind) {
        case 'D': return Layout{.whole = digits, .most = 0};
        case 'F': return Layout{.fewest = digits, .most = digits};
        case 'N': return Layout{.fewest = digits, .most = digits, .grouped = true};
        case 'P': return Layout{.fewest = digits, .most = digits, .grouped = true, .percent = true};
    }
    return {};
}

/// "000", "#,0", "0.0#".
std::optional<Layout> drawnLayout(std::string_view pattern) {
    if (pattern.find_first_not_of("0#,.") != pattern.npos) return {};
    // The decimals keep their point, hence the 1 taken off below: "0.0#" has at least one decimal
    // and at most two.
    std::string_view whole = pattern.substr(0, pattern.find('.')), decimals = pattern.substr(whole.size());
    return Layout{.whole = int(std::count(whole.begin(), whole.end(), '0')),
                  .fewest = int(std::count(decimals.begin(), decimals.end(), '0')),
                  .most = std::max(int(decimals.size()) - 1, 0),
                  .grouped = whole.find(',') != whole.npos};
}

Text argumentText(const FormatArg& arg, std::string_view pattern) {
    if (auto* text = std::get_if<Text>(&arg)) return *text;
    const double* real = std::get_if<double>(&arg);
    auto layout = pattern.empty() ? std::nullopt : namedLayout(pattern);
    if (!layout && !pattern.empty()) layout = drawnLayout(pattern);
    if (real && (!layout || !std::isfinite(*real))) return realText(*real);
    Decimal number = real ? Decimal(*real) : Decimal(std::get<int64_t>(arg));
    if (!layout) return number.text({});
    // Comes before rounding, so that decimals count in the percentage: 0.256 goes from point 0 to
    // 2, and P0 gives "26%". Zero is left alone, or it would print as "00%".
    if (layout->percent && !number.digits.empty()) number.point += 2;
    number.round(layout->most);
    return number.text(*layout);
}

std::string_view withoutBlanks(std::string_view text) {
    for (size_t next = 0; !text.empty() && isBlank(nextCodePoint(text, next)); next = 0) text.remove_prefix(next);
    while (!text.empty()) {
        // Goes back over continuation bytes to the start of the last character. If that character
        // does not decode right up to the end, the tail is broken and trimming stops.
        size_t last = text.size() - 1;
        while (last > 0 && (text[last] & 0xC0) == 0x80) --last;
        if (size_t next = last; !isBlank(nextCodePoint(text, next)) || next < text.size()) break;
        text = text.substr(0, last);
    }
    return text;
}

template <class T>
std::optional<T> readNumber(std::string_view text) {
    text = withoutBlanks(text);
    // from_chars takes no leading plus, so one is dropped; "+-5" keeps its plus and fails.
    if (text.size() > 1 && text[0] == '+' && text[1] != '-') text.remove_prefix(1);
    if (text.find_first_not_of("0123456789+-.eE") != text.npos) return {};  // no "inf", no "nan"
    T number{};
    auto [end, fault] = std::from_chars(text.data(), text.data() + text.size(), number);
    if (fault != std::errc() || end != text.data() + text.size()) return {};
    return number;
}
}  // namespace

Text formatWith(std::string_view format, std::span<const FormatArg> args) {
    Text out;
    while (!format.empty()) {
        size_t brace = std::min(format.find('{'), format.size());
        out += format.substr(0, brace);
        format.remove_prefix(brace);
        // If another opening brace comes before the closing one, this brace is plain text: "{{0}"
        // with 7 gives "{7". An end of 0 means no placeholder.
        size_t end = format.find_first_of("{}", 1);
        if (end == format.npos || format[end] == '{') end = 0;
        std::string_view inside = end ? format.substr(1, end - 1) : "";
        std::string_view number = inside.substr(0, inside.find(':'));
        bool known = !number.empty() && std::all_of(number.begin(), number.end(), isDigit) &&
                     size_t(numberInName(number)) < args.size();
        if (known) {
            out += argumentText(args[numberInName(number)], inside.substr(std::min(number.size() + 1, inside.size())));
            format.remove_prefix(end + 1);
        } else if (!format.empty()) {
            out += '{';
            format.remove_prefix(1);
        }
    }
    return out;
}

Text toText(int64_t number) { return std::to_string(number); }
Text toText(int number) { return std::to_string(number); }
Text toText(float number) { return realText(number); }
Text toText(double number) { return realText(number); }
Text toText(bool flag) { return flag ? "True" : "False"; }

std::optional<int> readInt(std::string_view text) { return readNumber<int>(text); }
std::optional<int64_t> readLong(std::string_view text) { return readNumber<int64_t>(text); }
std::optional<float> readFloat(std::string_view text) { return readNumber<float>(text); }
std::optional<double> readDouble(std::string_view text) { return readNumber<double>(text); }

std::optional<bool> readBool(std::string_view text) {
    text = withoutBlanks(text);
    if (equalNoCase(text, "true")) return true;
    if (equalNoCase(text, "false")) return false;
    return {};
}

int numberInName(std::string_view name) {
    // Held at INT_MAX after each digit, so the 64-bit product cannot overflow, however long the
    // name.
    int64_t number = 0;
    for (char c : name)
        if (isDigit(c)) number = std::min<int64_t>(number * 10 + (c - '0'), INT_MAX);
    return int(number);
}

// Must be called with at before the end. A broken sequence moves on by one byte only, so the bytes
// behind it are tried again as starts.
char32_t nextCodePoint(std::string_view text, size_t& at) {
    constexpr char32_t broken = 0xFFFD;
    unsigned char first = text[at++];
    if (first < 0x80) return first;
    int more = first >= 0xF0 ? 3 : first >= 0xE0 ? 2 : 1;
    if (first < 0xC2 || first > 0xF4 || at + more > text.size()) return broken;
    // Keeps the lead byte's own five, four or three bits. E2 82 AC gives 2, then 82, then 20AC.
    char32_t point = first & (0x3F >> more);
    for (int i = 0; i < more; ++i) {
        unsigned char next = text[at + i];
        if ((next & 0xC0) != 0x80) return broken;
        point = point << 6 | (next & 0x3F);
    }
    bool tooLong = point < (more == 3 ? 0x10000u : more == 2 ? 0x800u : 0x80u);
    if (tooLong || point > 0x10FFFF || (point >= 0xD800 && point < 0xE000)) return broken;
    at += more;
    return point;
}

int length16(std::string_view text) {
    int length = 0;
    for (size_t at = 0; at < text.size();) length += nextCodePoint(text, at) > 0xFFFF ? 2 : 1;
    return length;
}

Text cut16(std::string_view text, int start, int count) {
    int64_t from = std::max(start, 0), to = count < 0 ? INT64_MAX : from + count, unit = 0;
    size_t first = text.size(), last = text.size();
    for (size_t at = 0; at < text.size();) {
        size_t here = at;
        unit += nextCodePoint(text, at) > 0xFFFF ? 2 : 1;
        // unit counts up to the end of this character. One that straddles the start is taken
        // whole, one that straddles the end is left out: of a, a two-unit emoji and b, start 2
        // with count 1 gives the emoji, start 0 with count 2 just the a.
        if (unit > from) first = std::min(first, here);
        if (unit > to) {
            last = here;
            break;
        }
    }
    return text.substr(std::min(first, last), last - std::min(first, last));
}

std::u32string toCodePoints(std::string_view text) {
    std::u32string points;
    for (size_t at = 0; at < text.size();) points += nextCodePoint(text, at);
    return points;
}

Text fromCodePoints(std::u32string_view points) {
    Text text;
    for (char32_t point : points) {
        if (point > 0x10FFFF || (point >= 0xD800 && point < 0xE000)) point = 0xFFFD;
        int more = point < 0x80 ? 0 : point < 0x800 ? 1 : point < 0x10000 ? 2 : 3;
        constexpr int marks[] = {0, 0xC0, 0xE0, 0xF0};
        text += char(marks[more] | point >> 6 * more);
        while (more-- > 0) text += char(0x80 | (point >> 6 * more & 0x3F));
    }
    return text;
}

std::vector<Text> split(std::string_view text, std::string_view separator) {
    std::vector<Text> parts;
    // An empty separator would match at 0 for ever, so the text then stays whole. Separators side
    // by side give empty parts: "a,,b" has three.
    size_t end = separator.empty() ? text.npos : text.find(separator);
    for (; end != text.npos; end = text.find(separator)) {
        parts.emplace_back(text.substr(0, end));
        text.remove_prefix(end + separator.size());
    }
    parts.emplace_back(text);
    return parts;
}

Text join(std::span<const Text> parts, std::string_view separator) {
    Text out;
    for (const Text& part : parts) {
        if (&part != &parts.front()) out += separator;
        out += part;
    }
    return out;
}

// Text put in is not searched again: in "aaa", replacing "aa" by "b" gives "ba". An empty from
// changes nothing.
Text replaceAll(std::string_view text, std::string_view from, std::string_view to) { return join(split(text, from), to); }

Text trimmed(std::string_view text) { return withoutBlanks(text); }

Text lower(std::string_view text) {
    Text out(text);
    std::transform(out.begin(), out.end(), out.begin(), lowerOf);
    return out;
}

Text upper(std::string_view text) {
    Text out(text);
    std::transform(out.begin(), out.end(), out.begin(), upperOf);
    return out;
}

bool equalNoCase(std::string_view a, std::string_view b) {
    return std::equal(a.begin(), a.end(), b.begin(), b.end(), [](char x, char y) { return lowerOf(x) == lowerOf(y); });
}
