/*
 * Reads both version texts from the application's settings at each call.
 */
#include "core/VersionInfo.h"

#include "engine/app/Settings.h"

namespace VersionInfo {
Text getAppliVersion() { return Settings::text("version-name"); }
Text getBuildVersion() { return Settings::text("version-code"); }
}  // namespace VersionInfo
