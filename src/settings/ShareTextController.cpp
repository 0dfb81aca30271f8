/*
 * Chooses a text for sharing by the server's date and tells a waiting caller, through a stored
 * callback, that sharing is over.
 */
#include "settings/ShareTextController.h"

#include "core/Debug.h"
#include "core/ZT_Clock.h"
#include "data/ZT_LocalData.h"
#include "data/records/System.h"
#include "engine/base/Random.h"

REGISTER(ShareTextController)

void ShareTextController::OnShare(Callback<void()> action) {
    callback = std::move(action);
    Debug::Log("Androidでは使用できません");
    // Nothing is shared here; the callback runs at once so that the caller can go on.
    callback();
}

void ShareTextController::OnShareResult(const Text& str) {
    const bool success = str == "true";
    Debug::Log(success ? "OnShareResult success" : "OnShareResult failure");
    if (success) callback();
}

Ref<M_TWITTER> ShareTextController::GetShareText() {
    const DateTime now = ZT_Clock::getServerTime();
    ListOf<M_TWITTER> current, timeless;
    for (auto& row : ZT_LocalData::loadData<M_TWITTER>()) {
        const auto start = DateTime::parse(row->START_DATE), end = DateTime::parse(row->END_DATE);
        // A missing or unreadable date leaves that end open, and both limits count as inside. Rows
        // without any date are kept apart as a reserve.
        if (row->START_DATE.empty() && row->END_DATE.empty()) timeless.push_back(row);
        else if ((!start || *start <= now) && (!end || now <= *end)) current.push_back(row);
    }
    // Undated rows are used only if no dated one fits. With neither, the caller gets a blank
    // record instead of null.
    const auto& rows = current.empty() ? timeless : current;
    return rows.empty() ? make<M_TWITTER>() : rows[Random::range(0, int(rows.size()))];
}
