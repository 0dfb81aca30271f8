/*
 * Turns through a list of objects, hiding the current one and showing the next; listPoint and
 * nPointIdx hold the place, and the list keeps the order of adding.
 */
#include "ui/guidance/ZT_UI_Point.h"

#include <algorithm>

#include "engine/motion/Animator.h"

REGISTER(ZT_UI_Point)

Ref<Animator> ZT_UI_Point::animator() const { return get<Animator>(); }

void ZT_UI_Point::wake() { animator()->speed = 0; }

void ZT_UI_Point::setGoPoint(const Ref<Object>& goPoint) {
    auto isSame = [&](const Ref<Object>& point) { return point && point->name() == goPoint->name(); };
    if (std::any_of(listPoint.begin(), listPoint.end(), isSame)) return;
    listPoint.push_back(goPoint);
    // A single object needs no turning; from the second on the animator runs, and newcomers wait
    // hidden.
    if (listPoint.size() < 2) return;
    animator()->speed = 1;
    goPoint->setActive(false);
}

void ZT_UI_Point::unsetGoPoint() {
    nPointIdx = 0;
    listPoint.clear();
    animator()->speed = 0;
}

void ZT_UI_Point::resetAnimation() {
    nPointIdx = 0;
    object().setActive(false);
    object().setActive(true);
    animator()->speed = 1;
}

void ZT_UI_Point::chengePoint() {
    if (listPoint.empty()) return;
    listPoint[nPointIdx]->setActive(false);
    // After the last comes the first: of three, index 2 leads to 0.
    nPointIdx = (nPointIdx + 1) % int(listPoint.size());
    listPoint[nPointIdx]->setActive(true);
}

void ZT_UI_Point::onClick() {
    chengePoint();
    animator()->play();
}
