#pragma once
#include "engine/base/Files.h"

namespace InternalDataPath {
/// Where the application keeps its files; the folders of `ZT_Def` lie in it. Empty if nothing is stored.
inline const Text& getInternalDataPath() { return Files::folder(); }
}  // namespace InternalDataPath
