#include "engine/ui/Mask.h"

void Mask::setShaped(bool shaped) {
    shaped_ = shaped;
    object().redraw();
}

void Mask::setShowsPicture(bool shows) {
    showsPicture_ = shows;
    object().redraw();
}
