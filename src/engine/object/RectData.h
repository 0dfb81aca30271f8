/*
 * Keeps a rectangle's settings together with the size worked out from them.
 */
#pragma once
#include "engine/object/Object.h"

struct Object::RectData {
    RectPlace place;
    vec2 size{0, 0};  // resulting
};
