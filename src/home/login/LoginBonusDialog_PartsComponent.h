#pragma once
#include "engine/draw/Sprite.h"
#include "engine/object/Component.h"
#include "engine/object/Routine.h"

/// One day of a login sheet.
class LoginBonusDialog_PartsComponent : public Component {
    COMPONENT(LoginBonusDialog_PartsComponent)
public:
    void setBonusCount(int count);
    void setBonusIcon(const Ref<Sprite>& sprite);
    /// Today's stays unseen until it is pressed in.
    void setBonusStamp(const Ref<Sprite>& sprite, bool isToday);
    Routine PushStamp();
};
