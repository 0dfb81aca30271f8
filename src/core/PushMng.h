#pragma once
#include "core/Singleton.h"
#include "engine/base/DateTime.h"

/// Reminders that the device shows, also to a player who has left the game. Their ids stand in ZT_Def::E_PUSH_REGIST.
class PushMng : public SingletonComponent<PushMng> {
    COMPONENT(PushMng)
public:
    /// In the place of an earlier one of the same id.
    void OnLocalNotification(int id, const Text& title, const Text& message, TimeSpan span);
    void OnLocalNotificationCancel(int id);
    void OnLocalNotificationCancel();  // all of them

    // For testers.
    void OneTime() { OnLocalNotification(1, "Title", "Long message text", TimeSpan{5000}); }
    OPERATION(OneTime);
    void OneTimeBigIcon() { OnLocalNotification(1, "Title", "Long message text with big icon", TimeSpan{5000}); }
    OPERATION(OneTimeBigIcon);
    void Stop() { OnLocalNotificationCancel(1); }
    OPERATION(Stop);
};
