#pragma once
#include "engine/object/Component.h"

/// Something that the gallery's dialog asks when its button is pressed.
class GalleryQuestion : public Component {
    COMPONENT(GalleryQuestion)
public:
    Text title, question;
    FIELD(title);
    FIELD(question);

    void ask();
    OPERATION(ask);
};
