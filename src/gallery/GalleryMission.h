#pragma once
#include "engine/object/Component.h"

/// A mission whose reward can be taken once.
class GalleryMission : public Component {
    COMPONENT(GalleryMission)
public:
    int coins = 500;
    FIELD(coins);

    void take();
    OPERATION(take);
};
