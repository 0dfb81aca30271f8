/*
 * Sets the object's place below its parent in each late update, from the home that wake stored.
 */
#include "engine/motion/Parallax.h"

#include <cmath>

#include "engine/object/Object.h"
#include "engine/object/Time.h"

REGISTER(Parallax)

void Parallax::wake() { home_ = object().position(); }

void Parallax::lateUpdate() {
    if (!object().parent()) return;
    vec3 carrier = object().parent()->worldPosition();
    home_.x += drift * Time::delta();
    // The remainder lies within half a span of 0: with a span of 20, 13 becomes -7.
    float x = home_.x - carrier.x * share;
    object().setPosition({span > 0 ? std::remainder(x, span) : x, home_.y - carrier.y, home_.z});
}
