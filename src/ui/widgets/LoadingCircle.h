#pragma once
#include "engine/object/Component.h"

/// The circle that turns in the place of a picture that is still on its way.
class LoadingCircle : public Component {
    COMPONENT(LoadingCircle)
public:
    static Ref<Object> create(Object& goParent);
    void update() override;

private:
    float fRotate_ = 0;
};
