#pragma once
#include "engine/motion/Animator.h"
#include "engine/object/Routine.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

/// One day of a login sheet.
class LoginBonusDialog_PartsComponent : public Component {
    COMPONENT(LoginBonusDialog_PartsComponent)
public:
    Ref<Image> BonusIconSprite, StampSprite;
    FIELD(BonusIconSprite);
    FIELD(StampSprite);
    Ref<Label> BonusCountLabel;
    FIELD(BonusCountLabel);
    Ref<Animator> StampAnimation;
    FIELD(StampAnimation);

    // Each does nothing in a cell that lacks the part.
    void setBonusCount(int count);
    void setBonusIcon(const Ref<Sprite>& sprite);
    /// Today's stays unseen until it is pressed in.
    void setBonusStamp(const Ref<Sprite>& sprite, bool isToday);
    Routine PushStamp();
};
