#pragma once
#include <span>

#include "engine/base/Text.h"

/// What belongs to a build or an installation rather than to a player. `ringdeck.conf` names every setting with its default;
/// the environment overrides it (first-scene by RINGDECK_FIRST_SCENE), and the command line both (--first-scene NAME).
/// Some hold secrets: no value ever goes into the log.
namespace Settings {
/// Returns what is wrong, for the one who started the program; empty if all is well.
Text read(const Text& file, std::span<char*> arguments);

const Text& text(std::string_view name);
int number(std::string_view name);
bool flag(std::string_view name);
/// For tests, and for what is known only at run time.
void set(std::string_view name, const Text& value);
}  // namespace Settings
