/*
 * Works out the stamina that has grown back since the last point and shows it on a header's
 * slider. The reckoning starts from STM_HEAL_DATE in the player's status and the span that the
 * settings give for one point. tick tries regrow first and draws the whole bar if points came in;
 * otherwise it renews just the countdown.
 */
#include "home/Stamina.h"

#include <algorithm>
#include <climits>

#include "core/ZT_Clock.h"
#include "core/ZT_CommonText.h"
#include "data/ZT_User.h"
#include "engine/base/Palette.h"
#include "engine/ui/Label.h"
#include "engine/ui/controls/Slider.h"

namespace {
int secondsPerPoint() {
    const int minutes = readInt(ZT_CommonSetting::Get("STM_HEAL_MINUTE")).value_or(0);
    // A missing, unreadable or zero setting gives 300 seconds, which also keeps the divisor in
    // regrow above zero.
    return minutes > 0 ? minutes * 60 : 300;
}

/// Of the time stamp the status has the lower 32 bits.
int sinceLastPoint(const U_STATUS& status) {
    return int(ZT_Clock::getTimeStampFromDateTime(ZT_Clock::getServerTimeFever()) - status.STM_HEAL_DATE);
}
}  // namespace

namespace Stamina {
bool isFull() { return ZT_User::GetUserStamina() >= ZT_User::GetUserStaminaMax(); }

bool regrow() {
    const Ref<U_STATUS> status = ZT_User::Status();
    const int span = secondsPerPoint();
    // With a span of 300 and 750 seconds gone, two points are due; the date then moves on by 600,
    // so the other 150 count towards the next. At or above STM_MAX the second term is zero or less
    // and nothing is added.
    const int points = std::min(sinceLastPoint(*status) / span, status->STM_MAX - status->STM);
    if (points < 1) return false;
    auto healed = make<U_STATUS>();
    healed->copy(*status);
    healed->STM += points;
    healed->STM_HEAL_DATE = int(int64_t(healed->STM_HEAL_DATE) + points * span);
    ZT_User::SetU_Status(healed);
    return true;
}

Text CalculateRecoveryTime() {
    if (isFull()) return "00:00";
    const int span = secondsPerPoint();
    int64_t left = int64_t(span) - sinceLastPoint(*ZT_User::Status());
    // Outside of 1 to span, as when a point is overdue, the full span is shown.
    if (left < 1 || left > span) left = span;
    return format("{0:00}:{1:00}", left / 60, left % 60);
}

void showBar(const Object& goBar, int nStamina, int nStaminaMax, bool isCapped) {
    const int limit = readInt(ZT_CommonSetting::Get("STAMINA_MAX_LIMIT")).value_or(INT_MAX);
    goBar.get<Slider>()->setValue(ZT_User::GatProgressValue(float(std::min(nStamina, nStaminaMax)), float(nStaminaMax)));
    const Ref<Label> value = goBar.child("Value")->get<Label>();
    value->setText(format("{0}/{1}", isCapped ? std::min(nStamina, limit) : nStamina, nStaminaMax));
    // The colour goes by the true number, even where the text stops at the limit.
    const Color over = nStamina < limit ? Color::bytes(255, 127, 0) : Palette::alarm;
    value->setColor(nStamina > nStaminaMax ? over : Color());
    goBar.child("Above")->setActive(nStamina > nStaminaMax);
    for (const char* name : {"RecoveryLabel", "RecoveryTime"}) goBar.child(name)->setActive(nStamina < nStaminaMax);
    if (nStamina < nStaminaMax) goBar.child("RecoveryTime")->get<Label>()->setText(CalculateRecoveryTime());
}

void tick(const Object& goBar) {
    if (regrow()) return showBar(goBar, ZT_User::GetUserStamina(), ZT_User::GetUserStaminaMax(), true);
    if (!isFull()) goBar.child("RecoveryTime")->get<Label>()->setText(CalculateRecoveryTime());
}
}  // namespace Stamina
