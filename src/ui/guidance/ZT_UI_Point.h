#pragma once
#include "engine/object/Component.h"

class Animator;

/// Shows one of several objects at a time, such as two values in one place. The animator beside it says when the next one comes.
class ZT_UI_Point : public Component {
    COMPONENT(ZT_UI_Point)
public:
    /// One more; a second one of the same name is left out.
    void setGoPoint(const Ref<Object>& goPoint);
    void unsetGoPoint();    // none; they stay as they are
    void resetAnimation();  // begins with the first one
    void chengePoint();
    OPERATION(chengePoint);
    void onClick();  // the next one at once, and for a full turn
    OPERATION(onClick);

    void wake() override;

private:
    Ref<Animator> animator() const;

    int nPointIdx = 0;
    std::vector<Ref<Object>> listPoint;
};
