/*
 * Draws the player's level, experience and stamina, and keeps the stamina bar going by a repeating
 * timer. At the start everything is drawn from the user's status, and then the timer is set up.
 * The tick touches the bar alone, so changed level or experience needs a call of UpdateUserStatus.
 */
#include "quest/stamina/Quest_Header.h"

#include "data/ZT_User.h"
#include "engine/base/Format.h"
#include "engine/object/Timer.h"
#include "engine/ui/Label.h"
#include "engine/ui/controls/Slider.h"
#include "home/Stamina.h"

REGISTER(Quest_Header)

void Quest_Header::start() {
    UpdateUserStatus();
    SetStaminaIni();
}

void Quest_Header::SetStaminaIni() {
    Timer::repeat(this, "SetStaminaUpdates", Stamina::tickPeriod, Stamina::tickPeriod, bind(this, &Quest_Header::SetStaminaUpdates));
}

void Quest_Header::UpdateUserStatus() {
    // Read without a check, so the status must be present before the header starts.
    const Ref<U_STATUS> status = ZT_User::Status();
    child("Lv/Level")->get<Label>()->setText(toText(status->LV));
    child("ExpBar")->get<Slider>()->setValue(ZT_User::GatProgressValue(float(status->EXP), float(status->END_EXP)));
    child("ExpBar/Value")->get<Label>()->setText(format("{0}/{1}", status->EXP, status->END_EXP));
    Stamina::showBar(goStaminaBar(), status->STM, status->STM_MAX, false);
}

void Quest_Header::SetStaminaUpdates() { Stamina::tick(goStaminaBar()); }

void Quest_Header::SetStaminaBarUpdates(int nStamina, int nStaminaMax) { Stamina::showBar(goStaminaBar(), nStamina, nStaminaMax, true); }
