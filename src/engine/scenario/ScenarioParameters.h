#pragma once
#include <optional>
#include <variant>

#include "engine/base/Dict.h"
#include "engine/base/Text.h"

/// The named switches, whole numbers and texts that scripts branch on and show.
class ScenarioParameters {
public:
    using Value = std::variant<bool, int, Text>;

    /// `kind` is "bool", "int" or "text". False if it is none of them, or the value is not of it. A known name stays as it is.
    bool define(const Text& name, std::string_view kind, const Text& value);
    std::optional<Value> get(const Text& name) const;
    /// False, and no change, for a name that is unknown or of another kind.
    bool set(const Text& name, const Value& value);

    /// Of nothing, `name`, `!name` or `name >= 3`. None if it can't be judged.
    std::optional<bool> holds(std::string_view condition) const;
    /// Puts their values in the places of `<param=name>`, where they are never taken for markup.
    Text insertInto(Text text) const;

private:
    Dict<Text, Value> values_;
};
