#pragma once
#include "engine/object/Component.h"

/// A clock with hands that shows the server's time.
class ZT_Watch : public Component {
    COMPONENT(ZT_Watch)
public:
    void Setup(int hours, int minutes, int seconds, int millisecond);  // until the next frame

    void start() override;
    void update() override;

private:
    bool secFlag = false;  // it has a second hand
    ATTRIBUTE("seconds", secFlag);
    bool secTickFlag = false;  // which jumps from second to second
    ATTRIBUTE("ticks", secTickFlag);
    Ref<Object> hour, minute, second;
    ATTRIBUTE("hour-hand", hour);
    ATTRIBUTE("minute-hand", minute);
    ATTRIBUTE("second-hand", second);
};
