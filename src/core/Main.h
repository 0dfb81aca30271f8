#pragma once
#include <optional>

#include "core/ZT_GameMain.h"
#include "engine/base/DateTime.h"
#include "engine/base/Log.h"
#include "engine/object/Component.h"

/// Boots the client and drives it. Its object, with all that every scene needs, outlives the scenes. The network time, not the
/// device's, decides whether the game opens or its farewell.
class Main : public Component {
    COMPONENT(Main)
public:
    void wake() override;
    void start() override;
    void update() override;
    void onDestroy() override;

private:
    void onTimestamp(const std::optional<DateTime>& time);
    void fitToScreen();
    void HandleLog(const LogLine& line);

    Ref<Object> goLog;
    vec2 screen_{0};  // that the cameras were fitted to
    int listener_ = 0;
};
