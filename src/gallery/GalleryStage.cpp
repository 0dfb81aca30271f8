#include "core/ZT_Loading.h"
#include "engine/object/Component.h"

/// Lifts the loading cover from a scene that needs no other code.
class GalleryStage : public Component {
    COMPONENT(GalleryStage)
public:
    void start() override {
        if (Object::find("Common_Canvas/Loading")) ZT_Loading::startFadeIn();
    }
};

REGISTER(GalleryStage)
