/*
 * Walks the objects below a root canvas and writes their graphics as quads into draw lists. On the
 * way down, visit passes on the surroundings: the list to write to, the edges that cut, the
 * picture masks and the opacity. On the way up, a visited object keeps in its drawn extent how far
 * it and its children reach. The next paint uses this to skip branches out of view and to stop
 * cutting those wholly inside, so an object that changes has to be marked for a redraw or its old
 * extent is used.
 */
#include "engine/ui/CanvasPainter.h"

#include <cmath>

#include "engine/ui/Mask.h"
#include "engine/ui/OpacityGroup.h"

namespace {
constexpr float tolerance = 1e-4f;  // world units: what ends at an edge is not cut by it

/// Packed colours, channel by channel.
uint32_t times(uint32_t a, uint32_t b) {
    // Adding 255 before the shift keeps white neutral: 255 * 128 + 255 = 32895, and 32895 >> 8 is
    // 128 again.
    uint32_t result = 0;
    for (int shift = 0; shift < 32; shift += 8) result |= ((a >> shift & 255) * (b >> shift & 255) + 255) >> 8 << shift;
    return result;
}

/// The rectangle that holds all that is drawn of an object, in its parent's coordinates.
Extent inParent(const Object& object, const Extent& extent) {
    Extent result;
    if (extent.empty()) return result;
    vec2 position = object.position(), scale = object.scale();
    if (object.rotation() == vec3(0)) {
        result.add(position + extent.least * scale);
        result.add(position + extent.most * scale);
        return result;
    }
    // The farthest corner gives the radius of a circle around the object's position: 3 and 4 make
    // 5. That may be more than needed, but it holds for any angle.
    vec2 reach = glm::max(glm::abs(extent.least), glm::abs(extent.most)) * glm::abs(scale);
    float radius = glm::length(reach);  // however it is turned
    result.add(position - radius);
    result.add(position + radius);
    return result;
}
}  // namespace

// Rounds to half powers of two, such as 1, 1.41, 2 and 2.83: 1.5 becomes 1.41. A scale that
// changes slowly thus gives a new value only now and then.
float CanvasPainter::inSteps(float scale) { return scale > 0 ? std::exp2(std::round(std::log2(scale) * 2) / 2) : 0; }

CanvasPainter::CanvasPainter(Canvas& root, vec3 pixels) : root_(root), pixels_(pixels) {
    canvasScale_ = std::max(glm::length(FlatPlace(root.object().world()).right), 1e-6f);
    pixelsPerUnit_ = pixels.x * canvasScale_;
}

void CanvasPainter::paint() {
    // A canvas that is hidden now, or has given up its own order, gets no new list in this paint
    // and would keep its old quads.
    for (auto& canvas : root_.nested_)
        if (canvas) canvas->drawn_.clear();
    root_.nested_.clear();
    root_.drawn_.clear();
    root_.drawn_.setStencil(0);
    root_.object().takeRedraw();
    Edges view;
    // Only a canvas fitted to its camera fills the view, so only there do its own sides cut.
    if (!root_.inWorld()) addEdges(root_.object(), view);
    visit(root_.object(), {&root_.drawn_, view.empty() ? nullptr : &view, nullptr, 1});
}

void CanvasPainter::visit(Object& object, Surroundings around) {
    Graphic* graphic = nullptr;
    Mask* mask = nullptr;
    Canvas* canvas = nullptr;
    bool visible = true;
    for (Component* component : object.components()) {
        if (component->role() == Component::Role::none) continue;
        bool running = component->running();
        switch (component->role()) {
            case Component::Role::graphic:
                if (running && !graphic) graphic = static_cast<Graphic*>(component);
                break;
            case Component::Role::mask:
                if (running) mask = static_cast<Mask*>(component);
                break;
            case Component::Role::opacity:
                if (running) around.alpha *= static_cast<OpacityGroup*>(component)->alpha();
                break;
            case Component::Role::canvas:
                visible = running;
                canvas = static_cast<Canvas*>(component);
                break;
            default: break;
        }
    }
    // Cleared before the return, so that a hidden object adds nothing to its parent's extent.
    object.drawn = {};
    if (!visible || around.alpha < 1 / 512.f) return;

    DrawList* outerList = around.list;
    if (canvas && canvas != &root_ && canvas->overridesOrder()) {
        root_.nested_.push_back(canvas);
        around.list = &canvas->drawn_;
        beginShapes(around.shape, *around.list);
    }
    Extent extent;
    if (graphic && (!mask || mask->showsPicture())) extent = draw(*graphic, around);
    if (!mask) {
        visitChildren(object, around, extent);
    } else {
        Edges edges;
        // A copy, so that the new sides bind only what lies below this object. It and the shape
        // live on the stack; the pointers to them are good until this visit ends.
        if (around.edges) edges = *around.edges;
        addEdges(object, edges);
        Surroundings inside = around;
        inside.edges = &edges;
        Shape shape{around.shape, graphic, around.edges, around.shape ? around.shape->depth + 1 : 0};
        bool shaped = mask->shaped() && graphic;
        if (shaped) {
            inside.shape = &shape;
            beginShape(shape, *around.list);
        }
        Extent below;
        visitChildren(object, inside, below);
        if (shaped) endShape(shape, *around.list);
        Rect area = object.area();
        // The children are cut at the mask, so its rectangle stands for them, however far they
        // reach.
        if (!below.empty()) extent.add({area.x, area.y}), extent.add({area.right(), area.top()});
    }
    if (around.list != outerList) endShapes(around.shape, *around.list);
    object.drawn = inParent(object, extent);
}

void CanvasPainter::visitChildren(Object& object, const Surroundings& around, Extent& extent) {
    Children children = object.children();
    if (children.empty()) return;
    FlatPlace place(object.world());
    for (Object* child : children) {
        if (!child->active()) continue;
        Surroundings inner = around;
        bool changed = child->takeRedraw();
        // The extent from the last paint counts only for an unchanged child; a changed one is
        // visited with all edges. If it lies inside, nothing below needs cutting. If outside, the
        // branch is skipped, but its old extent still counts for the parent.
        Fit fits = changed || !around.edges ? Fit::across : fit(child->drawn, place, *around.edges);
        if (fits == Fit::inside) inner.edges = nullptr;
        if (fits != Fit::outside) visit(*child, inner);
        if (child->drawn.empty()) continue;
        extent.add(child->drawn.least);
        extent.add(child->drawn.most);
    }
}

/// Returns how far the graphic reaches, in its own coordinates.
Extent CanvasPainter::draw(Graphic& graphic, const Surroundings& around) {
    FlatPlace place(graphic.object().world());
    // A graphic that can tell its extent beforehand needs no mesh while it is out of view.
    if (around.edges)
        if (Extent expected = graphic.expected(); !expected.empty() && fit(expected, place, *around.edges) == Fit::outside)
            return expected;
    const Graphic::Mesh& mesh = meshOf(graphic, place);
    if (mesh.runs.empty()) return {};
    if (graphic.sharp() && !root_.inWorld()) {
        // Letters lie on whole pixels of their own, so the text as a whole has to.
        float scale = place.right.x * pixels_.x / graphic.pixels();
        // Only for text that is neither turned nor resized. With 128 pixels a unit, the world's
        // origin at pixel 320 and x at 1.003, the pixel is 448.384; it becomes 448, and x becomes
        // 1.
        if (place.right.y == 0 && place.up.x == 0 && std::abs(scale - 1) < 0.01f) {
            vec2 offset(pixels_.y, pixels_.z);
            place.origin = (glm::round(place.origin * pixels_.x + offset) - offset) / pixels_.x;
        }
    }
    Fit fits = around.edges ? fit(mesh.extent, place, *around.edges) : Fit::inside;
    if (fits == Fit::outside) return mesh.extent;
    uint32_t tint = packColor(graphic.tint() * Color{1, 1, 1, around.alpha});
    const Vertex* from = mesh.corners.data();
    for (const Graphic::Mesh::Run& run : mesh.runs) {
        if (fits == Fit::across) {
            for (int i = 0; i < run.quads; ++i, from += 4) {
                Vertex quad[4];
                for (int k = 0; k < 4; ++k) {
                    vec2 at = place.toWorld({from[k].x, from[k].y});
                    quad[k] = {at.x, at.y, from[k].u, from[k].v, times(from[k].color, tint)};
                }
                cut(quad, *around.edges, run.texture, *around.list);
            }
            continue;
        }
        Vertex* to = around.list->addQuads({run.texture}, run.quads);
        for (const Vertex* end = from + run.quads * 4; from != end; ++from, ++to) {
            to->x = place.right.x * from->x + place.up.x * from->y + place.origin.x;
            to->y = place.right.y * from->x + place.up.y * from->y + place.origin.y;
            to->u = from->u;
            to->v = from->v;
            to->color = tint == 0xffffffff ? from->color : times(from->color, tint);
        }
    }
    return mesh.extent;
}

const Graphic::Mesh& CanvasPainter::meshOf(Graphic& graphic, const FlatPlace& place) const {
    if (!graphic.sharp()) return graphic.mesh(0);
    // How much larger than the canvas itself the graphic is shown. Below about 1.19, the fourth
    // root of 2, inSteps would give 1 or less, so the canvas's own resolution serves, for shrunk
    // graphics too.
    float enlarged = glm::length(place.right) / canvasScale_;
    return graphic.mesh(enlarged > 1.19f ? pixelsPerUnit_ * inSteps(enlarged) : pixelsPerUnit_);
}

// --- what is visible ---------------------------------------------------------------------------------------------------------

CanvasPainter::Fit CanvasPainter::fit(const Extent& extent, const FlatPlace& place, const Edges& edges) {
    if (extent.empty()) return Fit::outside;
    Fit result = Fit::inside;
    vec2 middle = place.toWorld((extent.least + extent.most) / 2.f), half = (extent.most - extent.least) / 2.f;
    for (const Edge& edge : edges) {
        float distance = edge.at(middle);
        // How far the rectangle reaches from its middle towards the edge. Unturned and unscaled, a
        // half size of 3 by 1 reaches 3 towards an upright edge: with the middle 2 inside, the far
        // ends lie at 5 and -1, so the edge cuts it.
        float reach = std::abs(glm::dot(edge.direction, place.right)) * half.x + std::abs(glm::dot(edge.direction, place.up)) * half.y;
        if (distance + reach <= tolerance) return Fit::outside;
        if (distance - reach < -tolerance) result = Fit::across;
    }
    return result;
}

/// The four sides of a rectangle, wherever it lies and however it is turned or mirrored.
void CanvasPainter::addEdges(const Object& object, Edges& edges) {
    FlatPlace place(object.world());
    Rect area = object.area();
    vec2 corners[4] = {{area.x, area.y}, {area.right(), area.y}, {area.right(), area.top()}, {area.x, area.top()}};
    // In a mirrored object the corners run the other way round, and the normals would point
    // outwards.
    float side = place.right.x * place.up.y - place.right.y * place.up.x < 0 ? -1 : 1;
    for (int i = 0; i < 4; ++i) {
        vec2 from = place.toWorld(corners[i]), along = place.toWorld(corners[(i + 1) % 4]) - from;
        vec2 inward = vec2(-along.y, along.x) * side;
        float length = glm::length(inward);
        if (length > 0) inward /= length;
        edges.push_back({inward, length > 0 ? -glm::dot(inward, from) : -1});  // no room: nothing is visible
    }
}

/// Cuts a quad at every edge; what is left is a polygon, drawn as a fan of quads.
void CanvasPainter::cut(const Vertex* quad, const Edges& edges, uint32_t texture, DrawList& list) {
    // Kept between calls to spare allocations, so cut must not run on two threads at once.
    static std::vector<Vertex> polygon, rest;
    polygon.assign(quad, quad + 4);
    auto between = [](const Vertex& a, const Vertex& b, float share) {
        auto mix = [share](auto from, auto to) { return float(from) + (float(to) - float(from)) * share; };
        Vertex made{mix(a.x, b.x), mix(a.y, b.y), uint16_t(mix(a.u, b.u) + 0.5f), uint16_t(mix(a.v, b.v) + 0.5f), a.color};
        if (a.color == b.color) return made;
        made.color = 0;
        for (int shift = 0; shift < 32; shift += 8)
            made.color |= uint32_t(mix(a.color >> shift & 255, b.color >> shift & 255) + 0.5f) << shift;
        return made;
    };
    for (const Edge& edge : edges) {
        rest.clear();
        for (size_t i = 0; i < polygon.size(); ++i) {
            const Vertex &from = polygon[i], &to = polygon[(i + 1) % polygon.size()];
            float a = edge.at({from.x, from.y}), b = edge.at({to.x, to.y});
            if (a >= 0) rest.push_back(from);
            // The signs differ, so a - b can't be zero. From 3 inside to 1 outside, the new corner
            // lies at 3 / (3 + 1) = 0.75 of the way.
            if ((a < 0) != (b < 0)) rest.push_back(between(from, to, a / (a - b)));
        }
        polygon.swap(rest);
        if (polygon.size() < 3) return;
    }
    // A quad covers two triangles of the fan. Five corners give 0 1 2 3 and 0 3 4 4, where the
    // doubled corner leaves a triangle without area.
    for (size_t i = 1; i + 1 < polygon.size(); i += 2) {
        Vertex* to = list.addQuads({texture}, 1);
        to[0] = polygon[0];
        to[1] = polygon[i];
        to[2] = polygon[i + 1];
        to[3] = polygon[std::min(i + 2, polygon.size() - 1)];
    }
}

// --- masks in the shape of pictures ------------------------------------------------------------------------------------------

/// A list that is drawn on its own needs the masks around it again.
void CanvasPainter::beginShapes(const Shape* shape, DrawList& list) {
    if (!shape) return list.setStencil(0);
    // Outermost first, as a shape builds on the depth that the one around it has left; endShapes
    // goes back from the innermost.
    beginShapes(shape->outer, list);
    beginShape(*shape, list);
}

void CanvasPainter::endShapes(const Shape* shape, DrawList& list) {
    for (; shape; shape = shape->outer) endShape(*shape, list);
}

void CanvasPainter::beginShape(const Shape& shape, DrawList& list) {
    list.setStencil(uint8_t(shape.depth), 1);
    draw(*shape.picture, {&list, shape.edges, nullptr, 1});
    list.setStencil(uint8_t(shape.depth + 1));
}

void CanvasPainter::endShape(const Shape& shape, DrawList& list) {
    list.setStencil(uint8_t(shape.depth + 1), -1);
    // The same picture with the same edges as in beginShape, so that what was counted up is
    // counted down again. The outermost shape goes from 0 to 1 and back.
    draw(*shape.picture, {&list, shape.edges, nullptr, 1});
    list.setStencil(uint8_t(shape.depth));
}
