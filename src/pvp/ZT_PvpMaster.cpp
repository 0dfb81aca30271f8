/*
 * Holds the arithmetic of a match and turns its log into pages of text. gradeOf, calcDamage_normal
 * and checkprobability give grade, damage and chance, while drawLogWindow hands the pages of
 * toString_logData to a window.
 */
#include "pvp/ZT_PvpMaster.h"

#include <algorithm>
#include <climits>
#include <cmath>

#include "data/ZT_LocalData.h"
#include "data/records/Social.h"
#include "engine/base/Encoding.h"
#include "engine/base/Format.h"
#include "engine/base/Random.h"
#include "ui/windows/ZT_WindowMng.h"

namespace ZT_PvpMaster {
using namespace ZT_PvPDef;

Text calcMd5(std::string_view text) { return md5(text); }

E_CRITICAL_RANK gradeOf(std::string_view source) {
    // The first hex digit of the hash chooses one of seven grades: 0 gives E, 6 gives SS, and f,
    // being 15, gives D. The hash must be in lower case, or the digit is not found.
    const int digit = int(std::string_view("0123456789abcdef").find(calcMd5(source)[0]));
    return E_CRITICAL_RANK(int(E_CRITICAL_RANK::E) + digit % 7);
}

// Attack 1000 against defence 500 with factors 1 and 1.5 gives 1000 / 500 * 1000 * 1 * 1.5 = 3000.
// A defence below 1 counts as 1, so nothing is divided by zero.
int calcDamage_normal(float fAtk, float fDef, float fAttr, float fCri) {
    // In single precision and in this order: the rounding shows in the result.
    const float damage = std::ceil(fAtk / std::max(fDef, 1.f) * fAtk * fAttr * fCri);
    // Compared as double, because a float cannot hold INT_MAX exactly and the cast to int could
    // overflow.
    return damage > 0 ? int(std::min<double>(damage, INT_MAX)) : 0;
}

bool checkprobability(float value) { return value >= Random::range(0.f, 1.f); }

std::vector<Text> toString_logData(const Ref<ListOf<L_TEMP_PVP_LOG>>& listLog) {
    // The first page holds what comes before turn 1, so three turns make four pages.
    std::vector<Text> pages{""};
    for (auto& entry : listLog) {
        if (entry->LOG_TYPE < 0 || entry->LOG_TYPE >= int(E_LOG::MAX)) continue;  // of a damaged file
        if (entry->LOG_TYPE == int(E_LOG::TURN_NUM)) pages.push_back("");
        const std::vector<Text> fields = split(entry->LOG_DATA, ",");
        pages.back() += formatWith(LOG_FORMAL[entry->LOG_TYPE], std::vector<FormatArg>(fields.begin(), fields.end()));
    }
    return pages;
}

void drawLogWindow(const Ref<ListOf<L_TEMP_PVP_LOG>>& listLog, const Text& sTitle) {
    const std::vector<Text> pages = toString_logData(listLog);
    WinParams params{{"LOG_NUM", toText(int(pages.size()))}};
    for (int i = 0; i < int(pages.size()); ++i) params.set("LOG_" + toText(i), pages[i]);
    if (!sTitle.empty()) params.set(ZT_WindowMng::KEY_TITLE, sTitle);
    ZT_WindowMng::addLoadPrefab(ZT_WindowMng::E_ADD_MODE::CHANGE, "Win_PvpLog", "Graphics/PvP/Prefab/", params);
}

void removePvpLocalData() {
    ZT_LocalData::removeData<L_TEMP_PVP_DECK>();
    ZT_LocalData::removeData<L_TEMP_PVP_LOG>();
    ZT_LocalData::removeData<L_TEMP_PVP_RESULT_ITEM>();
    ZT_LocalData::removeData<L_TEMP_PVP_STATUS>();
    ZT_LocalData::removeData<L_TEMP_PVP_USER>();
}
}  // namespace ZT_PvpMaster
