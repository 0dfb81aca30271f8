/*
 * Works out where objects stand. Position, rotation and scale are combined with the parent's
 * matrix into a world matrix, which a change only marks stale, down through the children, and
 * which is rebuilt when next read. For an object with a rectangle, placeRect derives position and
 * size from its own settings and the parent's rectangle, then hands a new size on to the children.
 * The public getters flush a stale layout first; currentWorld, anchorPoint and placeRect take the
 * values as they stand.
 */
#include <glm/gtc/matrix_inverse.hpp>
#include <glm/gtc/matrix_transform.hpp>

#include "engine/object/RectData.h"

namespace {
// The product is Y * X * Z, so a point is turned about z first and about y last. The formulas in
// anglesOf hold for this order only.
glm::mat4 turned(vec3 degrees) {
    glm::mat4 turn(1);
    if (degrees.y != 0) turn = glm::rotate(turn, glm::radians(degrees.y), vec3(0, 1, 0));
    if (degrees.x != 0) turn = glm::rotate(turn, glm::radians(degrees.x), vec3(1, 0, 0));
    if (degrees.z != 0) turn = glm::rotate(turn, glm::radians(degrees.z), vec3(0, 0, 1));
    return turn;
}

/// The angles that `turned` makes this rotation from.
vec3 anglesOf(const glm::mat4& turn) {
    float sinX = glm::clamp(-turn[2][1], -1.f, 1.f);
    // Looking straight up or down, y and z turn about the same axis, so y takes the whole turn:
    // angles of 90, 30, 10 come back as 90, 20, 0, the same rotation.
    if (std::abs(sinX) > 0.99999f)
        return glm::degrees(vec3(std::asin(sinX), std::atan2(-turn[0][2], turn[0][0]), 0));
    return glm::degrees(vec3(std::asin(sinX), std::atan2(turn[2][0], turn[2][2]), std::atan2(turn[0][1], turn[1][1])));
}
}  // namespace

// --- place -------------------------------------------------------------------------------------------------------------------

vec3 Object::position() const {
    if (layoutStale) flushLayout();
    return position_;
}

void Object::setPosition(vec3 position) {
    if (position_ == position) return;
    // A rectangle stores its position relative to the anchor point. Without this the next
    // placeRect would move the object back.
    if (rect_) rect_->place.position = vec2(position) - anchorPoint();
    position_ = position;
    moved();
}

void Object::setRotation(vec3 degrees) {
    if (rotation_ == degrees) return;
    rotation_ = degrees;
    moved();
}

void Object::setScale(vec3 scale) {
    if (scale_ == scale) return;
    scale_ = scale;
    moved();
}

void Object::moved() {
    redraw();
    markStale();
}

// Stopping at a stale object is sound because currentWorld brings the parents up to date before
// the child, so no current object sits below a stale one.
void Object::markStale() {
    if (worldStale_) return;  // then all below it are stale too
    worldStale_ = true;
    for (Object* child : children_) child->markStale();
}

const glm::mat4& Object::world() const {
    if (layoutStale) flushLayout();
    return currentWorld();
}

const glm::mat4& Object::currentWorld() const {
    if (!worldStale_) return world_;
    worldStale_ = false;
    if (rotation_.x != 0 || rotation_.y != 0) {
        // The scale acts before the turn, along the object's own axes; the position then fills the
        // last column directly.
        glm::mat4 local = glm::scale(turned(rotation_), scale_);
        local[3] = vec4(position_, 1);
        return world_ = parent_ ? parent_->currentWorld() * local : local;
    }
    // Nearly everything on a canvas: flat, so that most of the product is known to be 0.
    static const glm::mat4 origin(1);
    const glm::mat4& above = parent_ ? parent_->currentWorld() : origin;
    vec4 right = above[0], up = above[1];
    if (rotation_.z != 0) {
        float angle = glm::radians(rotation_.z), sine = std::sin(angle), cosine = std::cos(angle);
        // Turns the parent's first two axes within their plane: at 90 degrees right becomes the
        // parent's up, and up becomes the parent's right negated.
        right = above[0] * cosine + above[1] * sine;
        up = above[1] * cosine - above[0] * sine;
    }
    world_[0] = right * scale_.x;
    world_[1] = up * scale_.y;
    world_[2] = above[2] * scale_.z;
    world_[3] = above[0] * position_.x + above[1] * position_.y + above[2] * position_.z + above[3];
    return world_;
}

void Object::setWorldPosition(vec3 position) { setPosition(parent_ ? parent_->toLocal(position) : position); }

vec3 Object::toLocal(vec3 world) const {
    const glm::mat4& matrix = this->world();
    // The determinant is the product of the scales, so a uniform scale of 1e-7 (1e-21) already
    // counts as flattened, while 0.001 (1e-9) does not.
    if (std::abs(glm::determinant(matrix)) < 1e-20f) return vec3(0);  // flattened to nothing
    return vec3(glm::inverse(matrix) * vec4(world, 1));
}

void Object::setWorld(const glm::mat4& place) {
    glm::mat4 local = place;
    if (parent_) {
        const glm::mat4& above = parent_->world();
        if (std::abs(glm::determinant(above)) < 1e-20f) return;
        local = glm::inverse(above) * place;
    }
    vec3 scale(glm::length(vec3(local[0])), glm::length(vec3(local[1])), glm::length(vec3(local[2])));
    // Lengths carry no sign, so a mirroring is put on x whichever axis it came from: a scale of 1,
    // -1, 1 comes back as -1, 1, 1 with a half turn about z.
    if (glm::determinant(glm::mat3(local)) < 0) scale.x = -scale.x;  // a mirrored figure
    glm::mat4 turn(1);
    for (int axis = 0; axis < 3; ++axis)
        if (scale[axis] != 0) turn[axis] = vec4(vec3(local[axis]) / scale[axis], 0);
    setScale(scale);
    setRotation(anglesOf(turn));
    setPosition(vec3(local[3]));
}

// --- rectangle ---------------------------------------------------------------------------------------------------------------

void Object::makeRect() {
    if (rect_) return;
    rect_ = std::make_unique<RectData>();
    // Chosen so that gaining a rectangle does not move the object. The rectangle must exist by
    // now, as anchorPoint reads it.
    rect_->place.position = vec2(position_) - anchorPoint();
}

const RectPlace& Object::rect() const {
    static const RectPlace standard;
    if (layoutStale) flushLayout();
    return rect_ ? rect_->place : standard;
}

void Object::setRect(const RectPlace& place) {
    setPivot(place.pivot);
    rect_->place = place;
    placeRect();
}

void Object::setAnchors(vec2 min, vec2 max) {
    makeRect();
    rect_->place.anchorMin = min;
    rect_->place.anchorMax = max;
    placeRect();
}

void Object::setPivot(vec2 pivot) {
    makeRect();
    if (rect_->place.pivot == pivot) return;
    rect_->place.pivot = pivot;
    reshaped_ = true;
    redraw();
    placeRect();
    // The children's anchor points are measured from this pivot, so they move even at an unchanged
    // size: in a width of 200, going from pivot 0.5 to 0 shifts a child anchored at 0.5 from 0 to
    // 100.
    placeChildren();
}

void Object::setAnchoredPosition(vec2 position) {
    makeRect();
    if (rect_->place.position == position) return;
    rect_->place.position = position;
    placeRect();
}

void Object::setSizeDelta(vec2 size) {
    makeRect();
    if (rect_->place.sizeDelta == size) return;
    rect_->place.sizeDelta = size;
    placeRect();
}

vec2 Object::size() const {
    if (!rect_) return vec2(0);
    if (layoutStale) flushLayout();
    return rect_->size;
}

void Object::setSize(vec2 size) {
    makeRect();
    // The bracket is the span that the anchors give. In a parent 400 wide with anchors 0 and 1, a
    // delta of -20 makes 380; asking for 300 sets the delta to 300 - 400 = -100.
    setSizeDelta(size - (rect_->size - rect_->place.sizeDelta));
}

Rect Object::area() const {
    vec2 size = this->size();
    vec2 pivot = rect_ ? rect_->place.pivot : vec2(0.5f);
    return {-pivot.x * size.x, -pivot.y * size.y, size.x, size.y};
}

vec2 Object::anchorPoint() const {
    if (!parent_ || !parent_->rect_) return vec2(0);
    const RectPlace& place = rect_->place;
    return (glm::mix(place.anchorMin, place.anchorMax, place.pivot) - parent_->rect_->place.pivot) * parent_->rect_->size;
}

void Object::placeRect() {
    const RectPlace& place = rect_->place;
    vec2 above = parent_ && parent_->rect_ ? parent_->rect_->size : vec2(0);
    vec2 size = (place.anchorMax - place.anchorMin) * above + place.sizeDelta;
    vec2 position = anchorPoint() + place.position;
    if (position != vec2(position_)) {
        position_ = vec3(position, position_.z);
        moved();
    }
    // Children depend on this size and pivot but not on the position, so the pass down can end
    // here.
    if (size == rect_->size) return;
    rect_->size = size;
    reshaped_ = true;
    redraw();
    if (inTree_ && layoutChanged) layoutChanged(*this);
    placeChildren();
}

void Object::placeChildren() {
    for (Object* child : children_)
        if (child->rect_) child->placeRect();
}
