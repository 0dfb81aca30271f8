#pragma once
#include <optional>
#include <vector>

#include "engine/base/Text.h"

/// Files in the application's data folder. Names come from outside too, so a name that is absolute or climbs out of the
/// folder is refused (logged, and treated as "not there"). A file is either the old or the new one, never half-written,
/// and readable by its owner only.
namespace Files {
void setFolder(const Text& folder);  // made if missing; empty: nothing is stored
const Text& folder();

bool exists(std::string_view name);
/// Nothing if there is no such file; nothing as well, and an error in the log, if there is one that can't be read.
std::optional<std::string> read(std::string_view name);
/// The same of any file of the machine, by its path.
std::optional<std::string> readAt(const Text& path);
/// What a written file outlives: with a power cut the writer waits for the disk, some milliseconds.
enum class Outlives { powerCut, crash };
/// Makes missing folders; false on any failure.
bool write(std::string_view name, std::string_view bytes, Outlives what = Outlives::powerCut);
/// Whether the disk has room for so many bytes that can do without being stored: the last of it is for what must not get lost.
bool hasRoomFor(size_t bytes);
bool remove(std::string_view name);                         // true as well when there was none
bool makeFolder(std::string_view name);
/// Names of the files in a folder, sorted and without it; "" is the data folder itself.
std::vector<Text> list(std::string_view folder, std::string_view ending = "");
/// The full path of a name, or none if it is refused.
Text path(std::string_view name);
}  // namespace Files
