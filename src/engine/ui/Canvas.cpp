/*
 * Fits root canvases to their cameras, keeps what they draw and finds the widget under a touch. In
 * the layout phase of a frame, roots that follow a camera get their size, scale and place. When a
 * canvas is drawn, its root checks whether anything has changed and, if so, has a CanvasPainter
 * fill its own list and those of the nested canvases with their own order. Touches walk the object
 * tree and don't use these lists.
 */
#include "engine/ui/Canvas.h"

#include <cmath>

#include "engine/draw/Pages.h"
#include "engine/object/Frame.h"
#include "engine/ui/CanvasPainter.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Mask.h"
#include "engine/ui/OpacityGroup.h"

REGISTER(Canvas)

namespace {
Canvas* canvasOn(const Object& object) {
    for (Component* component : object.components())
        if (component->role() == Component::Role::canvas) return static_cast<Canvas*>(component);
    return nullptr;
}

bool holds(const Object& object, vec2 world) {
    auto local = FlatPlace(object.world()).toLocal(world);
    return local && object.area().contains(*local);
}

/// What a point of the world meets on one object.
struct Touch {
    Graphic* graphic = nullptr;
    bool passes = true;  // on to the children

    Touch(const Object& object, vec2 world) {
        for (Component* component : object.components()) {
            if (!component->running()) continue;
            // Settles it for the object and all below it, whatever graphic was found before.
            if (component->role() == Component::Role::opacity && !static_cast<OpacityGroup*>(component)->blocksTouches()) {
                graphic = nullptr;
                passes = false;
                return;
            }
            // Shuts out the children only; a graphic on the same object is tested by itself.
            if (component->role() == Component::Role::mask && !holds(object, world)) passes = false;
            if (component->role() != Component::Role::graphic) continue;
            auto* candidate = static_cast<Graphic*>(component);
            if (candidate->takesTouches() && holds(object, world)) graphic = candidate;
        }
    }
};

/// The last one in the tree lies on top.
void findTouched(const Object& object, const Canvas& canvas, vec2 world, Graphic*& found) {
    if (!object.activeInTree() || object.destroyed()) return;
    Canvas* nested = canvasOn(object);
    // A nested canvas with its own order is left to a search of its own. The one where the search
    // began is let through, or it would find nothing when it overrides the order.
    if (nested && nested != &canvas && (nested->overridesOrder() || !nested->running())) return;
    Touch touch(object, world);
    if (touch.graphic) found = touch.graphic;
    if (!touch.passes) return;
    // A later hit replaces the one before, so children win over their parent and later siblings
    // over earlier ones.
    for (Object* child : object.children()) findTouched(*child, canvas, world, found);
}

[[maybe_unused]] const bool canvasHooked = [] {
    Frame::on(Frame::Phase::layout, [] {
        // Fitting may change the size of a root, so it comes before the flush.
        Canvas::fitAll();
        Arranger::flush();
    });
    return true;
}();
}  // namespace

// --- its camera --------------------------------------------------------------------------------------------------------------

void Canvas::setCameraName(const Text& name) {
    if (cameraName_ == name) return;
    cameraName_ = name;
    fit();
}

void Canvas::setPlaneDistance(float distance) {
    planeDistance_ = distance;
    fit();
}

void Canvas::setInWorld(bool inWorld) {
    inWorld_ = inWorld;
    fit();
}

void Canvas::setOverridesOrder(bool overrides) {
    if (overridesOrder_ == overrides) return;
    overridesOrder_ = overrides;
    object().redraw();
}

Ref<Camera> Canvas::camera() const {
    const Text& name = root().cameraName_;
    if (name.empty()) return {};
    Ref<Object> object = Object::find(name);
    return object ? object->get<Camera>() : Ref<Camera>();
}

void Canvas::onEnable() {
    Drawable::onEnable();
    fit();
}

void Canvas::fitAll() {
    for (Drawable* drawable : Drawable::all())
        if (drawable->role() == Role::canvas) static_cast<Canvas*>(drawable)->fit();
}

void Canvas::fit() {
    if (inWorld() || !object().inTree() || outer()) return;
    Ref<Camera> camera = this->camera();
    if (!camera || !(camera->aspect() > 0)) return;
    float aspect = camera->aspect();
    // The reference size has to fit in both ways: an aspect of 0.5 gives a height of 640 / 0.5 =
    // 1280 and a width of 640, an aspect of 1 gives 1136 by 1136.
    float height = std::max(referenceSize.y, referenceSize.x / aspect);
    vec2 size(std::max(referenceSize.x, height * aspect), height);
    object().setSizeDelta(glm::round(size * 64.f) / 64.f);  // 640 and not 639.99994
    // The height covers twice the camera's size: with a size of 5 and a height of 1280, one unit
    // is 10 / 1280 of a world unit.
    object().setScale(2 * camera->size / height);
    object().setWorldPosition(camera->object().worldPosition() + vec3(0, 0, planeDistance_));
}

// --- drawing -----------------------------------------------------------------------------------------------------------------

Canvas* Canvas::outer() const {
    for (const Object* at = object().parent(); at; at = at->parent())
        if (Canvas* found = canvasOn(*at)) return found;
    return nullptr;
}

Canvas& Canvas::root() const {
    auto* root = const_cast<Canvas*>(this);
    while (Canvas* outer = root->outer()) root = outer;
    return *root;
}

int Canvas::layerNumber() const {
    const Canvas* outer = layer_ ? nullptr : this->outer();
    return outer ? outer->layerNumber() : Drawable::layerNumber();
}

bool Canvas::drawnBy(const Camera& camera) const {
    const Canvas& root = this->root();
    if (&root != this && !overridesOrder_) return false;  // a part of the outer one
    // A nested canvas goes by the root's camera. If a camera is named but not found, none draws
    // it.
    return root.cameraName_.empty() ? root.Drawable::drawnBy(camera) : root.camera().get() == &camera;
}

void Canvas::draw(DrawList& list) {
    // A nested canvas may be drawn before its root, yet its list is filled by the root's painter.
    root().refresh();
    list.append(drawn_);
}

void Canvas::refresh() {
    vec3 pixels(0);
    if (Ref<Camera> camera = anyCamera()) {
        vec2 origin = camera->worldToScreen(vec3(0));
        pixels = {camera->worldToScreen({1, 0, 0}).x - origin.x, origin.x, origin.y};
    }
    // With the zoom in steps and the origin left out, moving the camera asks for no new paint, and
    // zooming does so only from one step to the next.
    if (inWorld()) pixels = {CanvasPainter::inSteps(pixels.x), 0, 0};  // its camera may move and zoom
    const glm::mat4& place = object().world();
    if (!object().needsRedraw() && drawnAt_ == place && drawnPixels_ == pixels && generation_ == Pages::generation()) return;
    generation_ = Pages::generation();
    drawnAt_ = place;
    drawnPixels_ = pixels;
    CanvasPainter(*this, pixels).paint();
}

Ref<Camera> Canvas::anyCamera() const {
    if (!cameraName_.empty()) return camera();
    // If several cameras draw it, the first one found decides for how many pixels it is painted.
    for (Camera* camera : Camera::all())
        if (drawnBy(*camera)) return camera;
    return {};
}

// --- touches -----------------------------------------------------------------------------------------------------------------

Ref<Graphic> Canvas::touchedAt(vec2 world) const {
    // A nested canvas lies under the masks and groups of the outer ones.
    for (const Object* at = object().parent(); at; at = at->parent())
        if (!Touch(*at, world).passes) return {};
    Graphic* found = nullptr;
    findTouched(object(), *this, world, found);
    return found;
}
