#pragma once
#include "engine/object/Component.h"

/// The movie of the opening. Its pictures are large and seen once: they come when it is about to begin, and go with it.
class OpeningControl : public Component {
    COMPONENT(OpeningControl)
public:
    /// Fills every picture below that is still empty with the one that is called like its object.
    void setup();
    OPERATION(setup);
    bool isReady() const { return nLoading == 0; }

    void onOpeningAnimationEnded() {}
    OPERATION(onOpeningAnimationEnded);

private:
    int nLoading = 0;
};
