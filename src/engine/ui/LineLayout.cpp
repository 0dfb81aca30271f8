/*
 * Lines up children along one axis, which the row and column classes supply as an index into
 * vectors. preferredSize and arrange both measure children with sizeOf, so the alignment works
 * with the sizes that are then set.
 */
#include "engine/ui/LineLayout.h"

#include "engine/ui/LayoutElement.h"

REGISTER(LineLayout)
REGISTER(RowLayout)
REGISTER(ColumnLayout)

namespace {
bool isSpread(const RectPlace& place, int axis) { return place.anchorMin[axis] != place.anchorMax[axis]; }

vec2 sizeOf(const Object& child) {
    vec2 size = child.size();
    for (Component* component : child.components()) {
        // The first enabled element decides alone; an axis on which it states less than 0 keeps
        // the child's size.
        if (component->role() != Component::Role::element || !component->enabled()) continue;
        vec2 stated = static_cast<LayoutElement*>(component)->preferredSize();
        return {stated.x < 0 ? size.x : stated.x, stated.y < 0 ? size.y : stated.y};
    }
    return size;
}
}  // namespace

void LineLayout::setSpacing(float spacing) {
    if (spacing_ == spacing) return;
    spacing_ = spacing;
    changed();
}

vec2 LineLayout::preferredSize() const {
    int along = axis(), across = 1 - along;
    vec2 total(0);
    auto children = shownChildren();
    for (Object* child : children) {
        vec2 size = sizeOf(*child);
        total[along] += size[along] + spacing_;
        // A spread child takes its size across from this object, so counting it would make the
        // result depend on itself.
        if (!isSpread(child->rect(), across)) total[across] = std::max(total[across], size[across]);
    }
    // Each child added a gap, one too many: three of 50 with spacing 10 give 180 - 10 = 170.
    if (!children.empty()) total[along] -= spacing_;
    return total + margins_.sum();
}

void LineLayout::arrange() {
    int along = axis(), across = 1 - along;
    vec2 room = object().size() - margins_.sum();
    vec2 share = shareOf(align_);
    vec2 corner(margins_.left, margins_.top);  // from the upper left, downward
    // Both sizes include the margins, so the difference is the free room alone.
    corner[along] += (object().size() - preferredSize())[along] * share[along];
    for (Object* child : shownChildren()) {
        RectPlace place = child->rect();
        vec2 size = sizeOf(*child);
        vec2 at = corner;
        at[across] += (room[across] - size[across]) * share[across];
        vec2 pivot = (at + vec2(place.pivot.x, 1 - place.pivot.y) * size) * vec2(1, -1);
        for (int i : {along, across}) {
            // The line's own axis comes first, so breaking here leaves just the spread axis
            // untouched.
            if (i == across && isSpread(place, across)) break;
            place.anchorMin[i] = place.anchorMax[i] = float(i);  // left is 0, top is 1
            place.position[i] = pivot[i];
            place.sizeDelta[i] = size[i];
        }
        child->setRect(place);
        corner[along] += size[along] + spacing_;
    }
}
