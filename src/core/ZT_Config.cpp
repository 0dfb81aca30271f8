/*
 * Builds the stored base addresses; setApiUrl copies sVersion into the path at the call, so a
 * later change of version does not reach sApiUrl.
 */
#include "core/ZT_Config.h"

namespace {
Text withScheme(std::string_view address) {
    return (address.find("https") == address.npos ? "https://" : "") + Text(address);
}
}  // namespace

void ZT_Config::setApiUrl(std::string_view sApi) { sApiUrl = withScheme(sApi) + "/" + sVersion + "/api"; }
void ZT_Config::setAssetBundleUrl(std::string_view sApi) { sAssetBundleUrl = withScheme(sApi) + "/"; }
void ZT_Config::setWebUrl(std::string_view sApi) { sWebUrl = withScheme(sApi) + "/"; }
