#include "engine/draw/Collider.h"

#include "engine/draw/Camera.h"

REGISTER(Collider)

/// Cameras have no perspective: all their rays run along z.
bool Collider::isHit(const Camera& camera, vec2 screen, float distance) const {
    const float z = object().worldPosition().z, way = z - camera.object().worldPosition().z;
    const vec2 point = object().toLocal(vec3(vec2(camera.screenToWorld(screen)), z));
    return way >= 0 && way <= distance && std::abs(point.x) <= extent.x / 2 && std::abs(point.y) <= extent.y / 2;
}
