#pragma once
#include "engine/base/Text.h"

/// Small settings that survive the run: one name space of whole numbers, floats and texts. Readable at once; written within
/// a second, at the latest when the game is left, and never half.
namespace Preferences {
int getInt(std::string_view key, int otherwise = 0);
float getFloat(std::string_view key, float otherwise = 0);
Text getText(std::string_view key, const Text& otherwise = "");
void setInt(std::string_view key, int value);
void setFloat(std::string_view key, float value);
void setText(std::string_view key, std::string_view value);
bool has(std::string_view key);
void remove(std::string_view key);
void removeAll();
bool save();    // now
void reload();  // forgets what is in memory, for tests and a changed data folder
}  // namespace Preferences
