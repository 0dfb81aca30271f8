#pragma once
#include "engine/base/Text.h"

/// The version of the installed application.
namespace VersionInfo {
Text getAppliVersion();  // "3.9.0"
Text getBuildVersion();  // the version code
}  // namespace VersionInfo
