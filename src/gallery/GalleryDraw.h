#pragma once
#include "engine/object/Component.h"
#include "engine/object/Routine.h"

/// The draw of the gallery: how many tickets are used, and the card that turns over.
class GalleryDraw : public Component {
    COMPONENT(GalleryDraw)
public:
    /// More or fewer tickets, held between 1 and 10.
    void change(int by);
    OPERATION(change);
    void draw();
    OPERATION(draw);

private:
    Routine _draw();
    int tickets_ = 1;
};
