#pragma once
#include "core/SceneBase.h"

/// A scene of its own that deletes every preference. No other leads to it: a build has to start there.
class ResetData : public SceneBase {
    COMPONENT(ResetData)
public:
    Ref<Object> goLog;

    void wake() override {}
    void start() override;
    void onClickPlayerPrefasReset();
    OPERATION(onClickPlayerPrefasReset);
};
