#pragma once
#include <optional>

#include "core/ZT_GameMain.h"
#include "engine/base/DateTime.h"
#include "engine/base/Log.h"
#include "engine/object/Component.h"
#include "engine/object/Routine.h"

/// Boots the client and drives it. Its object, with all that every scene needs, outlives the scenes. The network time, not the
/// device's, decides whether the game opens or its farewell.
class Main : public Component {
    COMPONENT(Main)
public:
    void wake() override;
    void start() override;
    void update() override;
    void onDestroy() override;

    void changeScene(const Text& sSceneName);
    void addScene(const Text& sSceneName);  // the present one stays
    const Text& getActiveSceneName() const;
    const Text& getPrevSceneName() const { return sPrevScene; }

private:
    void onTimestamp(const std::optional<DateTime>& time);
    void fitToScreen();
    void showLog(const LogLine& line);
    Routine replaceScene(Text sSceneName);

    Ref<Object> goLog;
    Text sCurrentScene, sPrevScene;  // as they were asked for
    Routine change_;
    vec2 screen_{0};  // that the cameras were fitted to
    int listener_ = 0;
};
