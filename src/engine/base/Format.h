#pragma once
#include <concepts>
#include <optional>
#include <span>
#include <variant>
#include <vector>

#include "engine/base/Text.h"

/// Something to put into a text: a whole number, a real or a text.
using FormatArg = std::variant<int64_t, double, Text>;

/// Replaces `{n}` and `{n:pattern}` in one pass; a stray brace or a missing argument stays as written. Patterns: 000 or D3,
/// "#,0", "000,000,000", N0, F2, P0. They round halves away from 0 and do nothing to a text.
Text formatWith(std::string_view format, std::span<const FormatArg> args);

// Numbers as texts. Reals: the shortest decimal digits that read back to the same value, never an exponent.
Text toText(int64_t number);
Text toText(int number);
Text toText(float number);
Text toText(double number);
Text toText(bool flag);  // "True", "False"

// Readers give nothing where the text is no such number or the number is too large; blanks around it do not matter.
std::optional<int> readInt(std::string_view text);
std::optional<int64_t> readLong(std::string_view text);
std::optional<float> readFloat(std::string_view text);
std::optional<double> readDouble(std::string_view text);
std::optional<bool> readBool(std::string_view text);

/// The number made of the digits 0 to 9 alone, in order ("Area_7" is 7); 0 without digits, held at the type's end.
int numberInName(std::string_view name);

// Lengths and cuts count UTF-16 units, as all the game's limits do. A cut steps back before a character it would split.
int length16(std::string_view text);
Text cut16(std::string_view text, int start, int count = -1);
/// The character at `at`, which moves behind it. A broken byte reads as U+FFFD.
char32_t nextCodePoint(std::string_view text, size_t& at);
std::u32string toCodePoints(std::string_view text);
Text fromCodePoints(std::u32string_view points);

std::vector<Text> split(std::string_view text, std::string_view separator);
Text join(std::span<const Text> parts, std::string_view separator);
Text replaceAll(std::string_view text, std::string_view from, std::string_view to);
Text trimmed(std::string_view text);  // of blanks and breaks, full-width ones too
Text lower(std::string_view text);    // ASCII letters only
Text upper(std::string_view text);
bool equalNoCase(std::string_view a, std::string_view b);

namespace detail {
inline FormatArg formatArg(bool flag) { return toText(flag); }
inline FormatArg formatArg(std::integral auto number) { return int64_t(number); }
inline FormatArg formatArg(double number) { return number; }
inline FormatArg formatArg(float number) { return readDouble(toText(number)).value_or(number); }  // 0.1, not 0.10000000149
inline FormatArg formatArg(std::string_view text) { return Text(text); }
inline FormatArg formatArg(const char* text) { return Text(text); }
}  // namespace detail

/// No function: an argument of the standard library would bring that library's own `format` along, which would be taken.
inline constexpr auto format = [](std::string_view pattern, const auto&... args) {
    const std::vector<FormatArg> list{detail::formatArg(args)...};
    return formatWith(pattern, list);
};
