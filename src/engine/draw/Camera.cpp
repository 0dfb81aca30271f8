/*
 * Converts between screen pixels and the world through a flat view rectangle, and keeps the
 * enabled cameras in a list. Enabling and disabling maintain that list; `all` tidies and sorts it
 * when asked. Both directions of conversion rest on `view`, so they stay each other's inverse in x
 * and y.
 */
#include "engine/draw/Camera.h"

#include <algorithm>

#include "engine/draw/Screen.h"

REGISTER(Camera)

namespace {
std::vector<Camera*> liveCameras;

vec2 screenSize() { return {Screen::width(), Screen::height()}; }

bool before(const Camera* a, const Camera* b) {
    return a->depth != b->depth ? a->depth < b->depth : a->object().treeOrder() < b->object().treeOrder();
}
}  // namespace

void Camera::setLayers(const std::vector<int>& numbers) {
    layers = 0;
    // Numbers wrap at 32, so 32 means layer 0.
    for (int number : numbers) layers |= 1u << (number & 31);
}

uint32_t Camera::shownLayers() const {
    if (!yields) return layers;
    uint32_t shown = layers;
    for (const Camera* other : liveCameras)
        if (!other->yields && !other->object().destroyed()) shown &= ~other->layers;
    return shown;
}

float Camera::aspect() const {
    vec2 pixels = screenSize() * vec2(viewport.width, viewport.height);
    return pixels.y > 0 ? pixels.x / pixels.y : 0;
}

Rect Camera::view() const {
    // `size` is half the height, `width` a full width that must fit: size 5, width 20 and aspect 1
    // give max(5, 10) = 10, a view 20 wide.
    const float shape = aspect(), high = shape > 0 ? std::max(size, width / 2 / shape) : size;
    vec2 half = vec2(high * shape, high), middle = object().worldPosition();
    return {middle.x - half.x, middle.y - half.y, 2 * half.x, 2 * half.y};
}

vec2 Camera::screenToViewport(vec2 screen) const {
    return (screen / screenSize() - vec2(viewport.x, viewport.y)) / vec2(viewport.width, viewport.height);
}

vec3 Camera::screenToWorld(vec2 screen) const {
    Rect view = this->view();
    return {vec2(view.x, view.y) + screenToViewport(screen) * vec2(view.width, view.height), object().worldPosition().z};
}

vec2 Camera::worldToScreen(vec3 world) const {
    Rect view = this->view();
    vec2 share = (vec2(world) - vec2(view.x, view.y)) / vec2(view.width, view.height);
    return (vec2(viewport.x, viewport.y) + share * vec2(viewport.width, viewport.height)) * screenSize();
}

void Camera::onEnable() { liveCameras.push_back(this); }

void Camera::onDisable() { std::erase(liveCameras, this); }

const std::vector<Camera*>& Camera::all() {
    // Destroyed ones go first, as sorting asks each object for its tree order.
    std::erase_if(liveCameras, [](const Camera* camera) { return camera->object().destroyed(); });
    if (!std::is_sorted(liveCameras.begin(), liveCameras.end(), before)) std::sort(liveCameras.begin(), liveCameras.end(), before);
    return liveCameras;
}
