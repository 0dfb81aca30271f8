/*
 * Stores a stated size and reports changes through Object::layoutChanged.
 */
#include "engine/ui/LayoutElement.h"

REGISTER(LayoutElement)

void LayoutElement::setPreferredSize(vec2 size) {
    if (size_ == size) return;
    size_ = size;
    if (Object::layoutChanged) Object::layoutChanged(object());
}
