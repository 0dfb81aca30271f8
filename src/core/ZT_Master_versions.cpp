/*
 * Answers questions about the running version, which is the text sVersion in ZT_Config. The table
 * below ties each value of E_VERSION to its text by position, so getVersion() can turn a text into
 * a value whose order can be compared. comparisonVersion() does without the table and compares the
 * numbers themselves, so it also works for versions that are not listed.
 */
#include <algorithm>
#include <array>

#include "core/ZT_Config.h"
#include "core/ZT_GameMaster.h"
#include "core/ZT_Master.h"
#include "engine/base/Format.h"

namespace {
/// In the order of `E_VERSION`.
constexpr std::string_view sVersion[] = {
    "",      "0.0.1", "0.0.61", "0.20.0", "0.30.0", "0.0.999", "3.0.0", "3.0.1", "3.0.2", "3.0.3", "3.0.4", "3.0.5", "3.0.6",
    "3.0.7", "3.0.8", "3.0.9",  "3.1.0",  "3.2.0",  "3.3.0",   "3.4.0", "3.5.0", "3.6.0", "3.7.0", "3.8.0", "3.9.0",
};
// Checks only the count. Whoever adds a version has to put its text at the same position as its
// value, and name the new last value here.
static_assert(std::size(sVersion) == size_t(ZT_Master::E_VERSION::v_3_9_0) + 1);

using Parts = std::array<int, 3>;

std::optional<Parts> partsOf(std::string_view version) {
    auto texts = split(version, ".");
    if (texts.size() != 3) return {};
    Parts parts;
    // A part that is no number counts as 0, so "3.x.1" is taken as 3.0.1. Only a wrong count of
    // parts makes the whole text invalid.
    std::transform(texts.begin(), texts.end(), parts.begin(), [](auto& text) { return readInt(text).value_or(0); });
    return parts;
}
}  // namespace

namespace ZT_Master {
E_VERSION getVersion() {
    auto found = std::find(std::begin(sVersion), std::end(sVersion), ZT_Config::getInstance().sVersion);
    return found == std::end(sVersion) ? E_VERSION::NONE : E_VERSION(found - std::begin(sVersion));
}

bool isVersion(std::initializer_list<E_VERSION> args) {
    auto& current = ZT_Config::getInstance().sVersion;
    return std::any_of(args.begin(), args.end(), [&](E_VERSION version) { return sVersion[int(version)] == current; });
}

bool isVersion(std::initializer_list<std::string_view> args) {
    return std::find(args.begin(), args.end(), ZT_Config::getInstance().sVersion) != args.end();
}

bool isVersion_enableDebug(std::initializer_list<E_VERSION> args) {
    // An empty `args` matches nothing, so the default adds no version to the other two conditions.
    return ZT_GameMaster::getInstance().nIsDebug == 1 || isVersion({E_VERSION::V_0_0_60, E_VERSION::V_0_0_61}) || isVersion(args);
}

bool moreVersion(E_VERSION eVersion) {
    // Relies on the order of E_VERSION: 3.4.0 is enough for v_3_3_0. A version that is not listed
    // ranks below all the others.
    return getVersion() >= eVersion;
}

// The debug versions stand near the start of the enum and would fail the comparison with later
// ones, so they are asked for by name.
bool moreVersion_enableDebug(E_VERSION eVersion) { return isVersion({E_VERSION::V_0_0_60, E_VERSION::V_0_0_61}) || moreVersion(eVersion); }

int comparisonVersion(std::string_view sSrc, std::string_view sDst) {
    auto source = partsOf(sSrc), destination = partsOf(sDst);
    if (!source) return -1;
    if (!destination) return 1;
    const auto [major, minor, patch] = *source;
    const auto [majorDst, minorDst, patchDst] = *destination;
    return comparisonVersion(major, minor, patch, majorDst, minorDst, patchDst);
}

int comparisonVersion(int major, int minor, int patch, int majorDst, int minorDst, int patchDst) {
    const Parts source{major, minor, patch}, destination{majorDst, minorDst, patchDst};
    // Arrays compare part by part from the left, and as numbers: 3.10.0 is newer than 3.9.9.
    return source > destination ? 1 : source < destination ? -1 : 0;
}
}  // namespace ZT_Master
