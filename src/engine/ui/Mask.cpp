/*
 * Keeps two drawing flags and redraws the object when they are set.
 */
#include "engine/ui/Mask.h"

REGISTER(Mask)

void Mask::setShaped(bool shaped) {
    shaped_ = shaped;
    object().redraw();
}

void Mask::setShowsPicture(bool shows) {
    showsPicture_ = shows;
    object().redraw();
}
