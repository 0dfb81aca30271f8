/*
 * Keeps the named values of a scenario, each a bool, a whole number or a text, tests conditions on
 * them and puts them into texts. define fixes the kind of a name; set and holds then work within
 * that kind, reading the right side of a comparison by the kind of the left. An empty optional
 * stands for what cannot be read, which differs from a condition that is false.
 */
#include "engine/scenario/ScenarioParameters.h"

#include "engine/base/Format.h"
#include "engine/ui/Label.h"

namespace {
using ParameterValue = ScenarioParameters::Value;

/// A value of the same kind as `like`.
std::optional<ParameterValue> readLike(const ParameterValue& like, const Text& text) {
    if (std::holds_alternative<Text>(like)) return text;
    if (auto flag = readBool(text); flag && std::holds_alternative<bool>(like)) return *flag;
    if (auto number = readInt(text); number && std::holds_alternative<int>(like)) return *number;
    return {};
}

ParameterValue emptyLike(const ParameterValue& like) {
    return std::visit([](auto value) { return ParameterValue(decltype(value)()); }, like);
}

Text spelled(const ParameterValue& value) {
    if (auto* text = std::get_if<Text>(&value)) return *text;
    return std::holds_alternative<int>(value) ? toText(std::get<int>(value)) : toText(std::get<bool>(value));
}

// Both sides have to be of one kind, which holds ensures through readLike. Any other sign, such as
// a single "=", gives no answer.
std::optional<bool> compared(const ParameterValue& one, std::string_view sign, const ParameterValue& other) {
    if (sign == "==") return one == other;
    if (sign == "!=") return one != other;
    if (sign == "<") return one < other;
    if (sign == "<=") return one <= other;
    if (sign == ">") return one > other;
    if (sign == ">=") return one >= other;
    return {};
}
}  // namespace

bool ScenarioParameters::define(const Text& name, std::string_view kind, const Text& value) {
    if (kind != "bool" && kind != "int" && kind != "text") return false;
    const Value empty = kind == "bool" ? Value(false) : kind == "int" ? Value(0) : Value(Text());
    const auto first = value.empty() ? empty : readLike(empty, value);
    // Defining a known name again leaves its present value alone, yet still returns true if the
    // kind and first value can be read.
    if (first && !values_.find(name)) values_.set(name, *first);
    return first.has_value();
}

std::optional<ScenarioParameters::Value> ScenarioParameters::get(const Text& name) const {
    const Value* value = values_.find(name);
    return value ? std::optional(*value) : std::nullopt;
}

bool ScenarioParameters::set(const Text& name, const Value& value) {
    const Value* known = values_.find(name);
    // A value of another kind is refused, so a name keeps the kind it was defined with.
    if (!known || known->index() != value.index()) return false;
    values_.set(name, value);
    return true;
}

std::optional<bool> ScenarioParameters::holds(std::string_view condition) const {
    const Text text = trimmed(condition);
    if (text.empty()) return true;
    const bool isNegated = text.starts_with('!');
    const size_t sign = isNegated ? text.npos : text.find_first_of("=!<>");
    // isNegated counts as 1 and so skips the "!". In "coins >= 5" the sign is at 6: the name is
    // "coins", the sign is two long, and "5" is read as a number if coins is one.
    const auto value = get(trimmed(text.substr(isNegated, sign)));
    if (!value) return {};
    // A bare name holds if its value differs from the default of its kind: 3 holds, 0 does not,
    // and "!" turns both round.
    if (sign == text.npos) return (*value != emptyLike(*value)) != isNegated;
    const size_t length = text[sign + 1] == '=' ? 2 : 1;
    const auto other = readLike(*value, trimmed(text.substr(sign + length)));
    return other ? compared(*value, text.substr(sign, length), *other) : std::nullopt;
}

Text ScenarioParameters::insertInto(Text text) const {
    constexpr std::string_view opening = "<param=";
    for (size_t at = 0; (at = text.find(opening, at)) != text.npos;) {
        const size_t name = at + opening.size(), end = text.find('>', name);
        // An opening without its ">" ends the search and stays in the text as it is.
        if (end == text.npos) break;
        // An unknown name is replaced by an empty text.
        const Text value = literal(spelled(get(text.substr(name, end - name)).value_or(Text())));
        text.replace(at, end + 1 - at, value);
        // Goes on behind the inserted value, so a "<param=" within a value is not replaced in turn
        // and the loop cannot run forever.
        at += value.size();
    }
    return text;
}
