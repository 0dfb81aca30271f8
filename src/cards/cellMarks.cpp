/*
 * Builds the bare child for a mark, on its target's layer, and the number inside it, whose text is
 * made at the first call and reused afterwards.
 */
#include "cards/cellMarks.h"

#include "engine/base/Format.h"
#include "engine/ui/Label.h"
#include "ui/widgets/GX_wxUtility.h"

Ref<Object> makeMark(Object& target, std::string_view name) {
    Ref<Object> mark = Object::make(name, &target);
    mark->makeRect();
    mark->setLayer(target.layer());
    return mark;
}

void numberMark(Object& mark, int index) {
    Ref<Object> number = mark.child("Text");
    if (!number) {
        number = makeMark(mark, "Text");
        GX_wxUtility::addText(*number, "", {.nSize = 18, .color = {1, 1, 1, 1}, .bRay = false})->setBestFit(true, 10, 18);
        number->setSize({30, 30});
        number->setPosition({-39, -57, 0});
    }
    // Index 0 shows 1; a text made just now stays empty with -1.
    if (index != -1) number->get<Label>()->setText(toText(index + 1));
}
