/*
 * Hands reminders on to the device's notifications, with the delay turned into seconds: a span of
 * 5000 milliseconds becomes 5.
 */
#include "core/PushMng.h"

#include "engine/app/Device.h"

REGISTER(PushMng)

void PushMng::OnLocalNotification(int id, const Text& title, const Text& message, TimeSpan span) {
    Device::notifications->add(id, title, message, span.totalSeconds());
}

void PushMng::OnLocalNotificationCancel(int id) {
    Device::notifications->cancel(id);
}

void PushMng::OnLocalNotificationCancel() {
    Device::notifications->cancelAll();
}
