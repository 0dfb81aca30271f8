#pragma once
#include "core/SceneBase.h"
#include "engine/object/Routine.h"
#include "ui/windows/ZT_WindowMng.h"

/// What a new player sees once: the movie, the first talk, and the question for a name. It ends at home.
class Opening : public SceneBase {
    COMPONENT(Opening)
public:
    void start() override { play(); }

    void onSkip();
    OPERATION(onSkip);

private:
    Routine play();
    void onWindowClick(const Ref<Object>& goWindow, ZT_WindowMng::E_BTN_TYPE eType);

    Ref<Object> goOpening, goSkipBtn;
    bool bSkip = false;
};
