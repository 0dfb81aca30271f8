/*
 * Turns the hands of a clock from the server's time, read anew in every update.
 */
#include "ui/widgets/ZT_Watch.h"

#include "core/ZT_Clock.h"

REGISTER(ZT_Watch)

void ZT_Watch::start() {
    if (!secFlag && second) second->destroy();
}

void ZT_Watch::update() {
    const DateTime now = ZT_Clock::getServerTime();
    Setup(now.hour(), now.minute(), now.second(), now.millisecond());
}

void ZT_Watch::Setup(int hours, int minutes, int seconds, int millisecond) {
    // At 3:30 this gives -(90 + 15) = -105 degrees, halfway between two hours.
    if (hour) hour->setRotation(-(30.f * hours + 0.5f * minutes));
    if (minute) minute->setRotation(-6.f * minutes);
    // Over 1000 milliseconds the last part adds up to 6 degrees, so the hand glides into the next
    // second.
    if (secFlag && second) second->setRotation(-6.f * seconds - (secTickFlag ? 0 : 0.006f * millisecond));
}
