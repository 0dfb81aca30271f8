/*
 * Builds one table from the file, the environment and the command line, each overriding the one
 * before. The file decides which names exist: `read` looks up variables only for these, and
 * reports an option of any other name. Each `read` starts the table anew, so what `set` has stored
 * before is lost.
 */
#include "engine/app/Settings.h"

#include <cstdlib>
#include <fstream>

#include "engine/base/Dict.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"

namespace {
Dict<Text, Text> values;

Text fromEnvironment(const Text& name) {
    const char* value = std::getenv(("RINGDECK_" + replaceAll(upper(name), "-", "_")).c_str());
    return value ? Text(value) : Text(none);
}

/// Switches may stand alone on the command line.
bool isSwitch(const Text& name) { return readBool(values.get(name)).has_value(); }
}  // namespace

namespace Settings {
Text read(const Text& file, std::span<char*> arguments) {
    std::ifstream stream(file);
    if (!stream) return "The settings can't be read: " + file;
    values.clear();
    for (std::string line; std::getline(stream, line);) {
        // Only the first "=" divides the line, so a value may contain more of them.
        size_t equals = line.find('=');
        if (line.starts_with('#') || equals == line.npos) continue;
        Text name = trimmed(line.substr(0, equals));
        Text given = fromEnvironment(name);
        values[name] = given.isNone() ? trimmed(line.substr(equals + 1)) : given;
    }

    Text problem;  // the first; the options behind it count all the same, since they may say how to tell it
    auto report = [&problem](const Text& found) {
        if (problem.empty()) problem = found;
    };
    for (size_t i = 0; i < arguments.size(); ++i) {
        std::string_view argument = arguments[i];
        size_t equals = std::min(argument.find('='), argument.size());
        // For "--size=800x600" `equals` is 6 and the name the 4 characters from 2 on. The minimum
        // keeps arguments shorter than two characters within bounds.
        Text name = argument.substr(std::min<size_t>(2, equals), equals - std::min<size_t>(2, equals));
        if (!argument.starts_with("--") || !values.has(name))
            report("There is no option " + Text(argument.substr(0, equals)) + ".");
        else if (equals < argument.size())
            values[name] = argument.substr(equals + 1);
        else if (isSwitch(name))
            values[name] = "true";
        else if (i + 1 < arguments.size())
            values[name] = arguments[++i];
        else
            report("The option --" + name + " needs a value.");
    }
    return problem;
}

const Text& text(std::string_view name) {
    static const Text empty;
    if (const Text* value = values.find(Text(name))) return *value;
    logError("there is no setting " + Text(name));
    return empty;
}

// A missing setting and one that is no number both give 0.
int number(std::string_view name) { return readInt(text(name)).value_or(0); }

bool flag(std::string_view name) {
    const Text& value = text(name);
    return readBool(value).value_or(value == "1");
}

void set(std::string_view name, const Text& value) { values[Text(name)] = value; }
}  // namespace Settings
