/*
 * Builds the quads of a graphic and keeps them until something they depend on changes. mesh() has
 * draft() supply corners and pieces; without hooks these go straight to finish(), which packs them
 * into vertices and groups them into runs by texture. With hooks they become triangles, pass
 * through the running hooks in the order of the components and come back as quads, for which
 * finishHooked() adds the pictures of rims.
 */
#include "engine/ui/Graphic.h"

#include "engine/draw/Pages.h"
#include "engine/ui/Font.h"

REGISTER(Graphic)
REGISTER(MeshHook)

namespace {
bool same(const Corner& a, const Corner& b) { return a.position == b.position && a.uv == b.uv && a.color == b.color; }

/// Hooks get three corners a triangle, drawing takes four a quad.
void toTriangles(std::vector<Corner>& corners) {
    std::vector<Corner> triangles;
    triangles.reserve(corners.size() / 4 * 6);
    for (size_t i = 0; i + 4 <= corners.size(); i += 4)
        for (int corner : {0, 1, 2, 2, 3, 0}) triangles.push_back(corners[i + corner]);
    corners = std::move(triangles);
}

/// Triangles that no longer belong together become quads without a fourth corner of their own.
std::vector<Corner> toQuads(const std::vector<Corner>& triangles) {
    std::vector<Corner> corners;
    corners.reserve(triangles.size() / 6 * 4);
    for (size_t i = 0; i + 3 <= triangles.size(); i += 3) {
        const Corner* at = &triangles[i];
        // Characters that show nothing have all their corners on the pivot and are dropped here,
        // after the hooks have counted them.
        if (at[0].position == at[1].position && at[1].position == at[2].position) continue;  // shows nothing
        // Two triangles pair up if they still share the diagonal that toTriangles() gave them,
        // corners 0, 1, 2 and 2, 3, 0. Otherwise the third corner is repeated, which makes the
        // quad's second half empty.
        bool pair = i + 6 <= triangles.size() && same(at[2], at[3]) && same(at[0], at[5]);
        corners.insert(corners.end(), {at[0], at[1], at[2], pair ? at[4] : at[2]});
        if (pair) i += 3;
    }
    return corners;
}
}  // namespace

void Graphic::setColor(Color color) {
    if (color_ == color) return;
    color_ = color;
    rebuild();
}

void Graphic::rebuild() {
    stale_ = true;
    object().redraw();
}

void Graphic::resized() {
    if (Object::layoutChanged) Object::layoutChanged(object());
}

void Graphic::Draft::add(vec2 least, vec2 most, vec2 uvLeast, vec2 uvMost, Color color, int piece) {
    corners.push_back({least, uvLeast, color, piece});
    corners.push_back({{least.x, most.y}, {uvLeast.x, uvMost.y}, color, piece});
    corners.push_back({most, uvMost, color, piece});
    corners.push_back({{most.x, least.y}, {uvMost.x, uvLeast.y}, color, piece});
}

Extent Graphic::expected() const {
    Extent extent;
    // Only a stale graphic needs a guess. Any hook, even one that is switched off, makes the
    // extent unknown.
    float overhang = stale_ ? this->overhang() : -1;
    if (overhang < 0) return extent;
    for (Component* component : object().components())
        if (component->role() == Role::hook) return extent;
    Rect area = object().area();
    extent.add(vec2(area.x, area.y) - overhang);
    extent.add(vec2(area.right(), area.top()) + overhang);
    return extent;
}

/// Hooks come, go and are switched while nobody looks.
bool Graphic::hooksChanged() const {
    int applied = 0;
    for (Component* component : object().components()) {
        if (component->role() != Role::hook) continue;
        auto* hook = static_cast<MeshHook*>(component);
        if (hook->running() != hook->applied_) return true;
        applied += hook->applied_;
    }
    // The flags can't show that an applied hook was removed: of three, the two left still agree
    // with theirs, but 2 is not 3.
    return applied != hooks_;
}

const Graphic::Mesh& Graphic::mesh(float pixels) {
    // takeReshaped() stands first and is joined by a single |, so neither it nor hooksChanged() is
    // skipped when another reason is already known.
    bool changed = object().takeReshaped() | hooksChanged() || stale_ || pixels_ != pixels;
    if (!changed && generation_ == Pages::generation()) return mesh_;
    stale_ = false;
    pixels_ = pixels;

    std::vector<MeshHook*> hooks;
    for (Component* component : object().components()) {
        if (component->role() != Role::hook) continue;
        auto* hook = static_cast<MeshHook*>(component);
        hook->applied_ = hook->running();
        if (hook->applied_) hooks.push_back(hook);
    }
    hooks_ = int(hooks.size());

    static Draft draft;  // keeps its memory
    draft.hooked = !hooks.empty();
    draft.pixels = pixels;
    draft.corners.clear();
    draft.pieces.clear();
    draft.letters.clear();
    // Noted before drafting: if the pages are renewed meanwhile, the next call sees another
    // generation and drafts again.
    generation_ = Pages::generation();
    this->draft(draft);
    if (hooks.empty()) {
        finish(draft.corners, draft.pieces);
        return mesh_;
    }
    Draft own = std::move(draft);  // a hook may have other graphics drafted
    // If only the pages are new, the pieces are drafted afresh but the corners from the last run
    // of the hooks still hold.
    if (changed) {
        std::vector<Corner>& triangles = own.corners;
        toTriangles(triangles);
        for (MeshHook* hook : hooks) hook->modify(triangles);
        hooked_ = toQuads(triangles);
    }
    finishHooked(std::move(own.pieces), own.letters);
    return mesh_;
}

/// Rims get their own pictures, and grow to the size of these.
void Graphic::finishHooked(std::vector<Placement> pieces, const std::vector<Draft::Letter>& letters) {
    // Works on a copy, since hooked_ must keep its positions and piece numbers for the next
    // generation of pages.
    std::vector<Corner> corners = hooked_;
    for (size_t i = 0; i < corners.size(); i += 4) {
        const Corner first = corners[i];
        if (first.rimTo == vec2(0) || size_t(first.piece) >= letters.size() || !letters[first.piece].font) continue;
        auto [font, code, pixels, bold, unit] = letters[first.piece];
        // Copied, not referenced: rim() may clear the map that holds it.
        const Font::Glyph letter = font->glyph(code, pixels, bold);
        const Font::Glyph& rim = font->rim(code, pixels, bold, first.rimFrom / unit, first.rimTo / unit);
        const vec2 growth = vec2(rim.width - letter.width, rim.height - letter.height) * unit;
        for (size_t k = i; k < i + 4; ++k) {
            // Moves each corner outward by its share: with a growth of 6, uv 0 goes by -3 and uv 1
            // by +3, so the rim stays centred on the letter.
            corners[k].position += (corners[k].uv - 0.5f) * growth;
            corners[k].piece = int(pieces.size());
        }
        pieces.push_back(rim.place);
    }
    finish(corners, pieces);
}

void Graphic::finish(const std::vector<Corner>& corners, const std::vector<Placement>& pieces) {
    mesh_.corners.resize(corners.size());
    mesh_.runs.clear();
    mesh_.extent = {};
    // The red of -1 differs from any ordinary colour, so the first corner gets packed; after that,
    // equal neighbours reuse the result.
    Color lastColor{-1, 0, 0, 0};
    uint32_t packed = 0;
    for (size_t i = 0; i < corners.size(); ++i) {
        const Corner& corner = corners[i];
        const Placement& piece = pieces[corner.piece];
        if (corner.color != lastColor) packed = packColor(lastColor = corner.color);
        mesh_.corners[i] = {corner.position.x, corner.position.y, packShare(glm::mix(piece.left, piece.right, corner.uv.x)),
                            packShare(glm::mix(piece.bottom, piece.top, corner.uv.y)), packed};
        mesh_.extent.add(corner.position);
        if (i % 4 != 0) continue;
        // Only neighbouring quads share a run, which keeps the drawing order: textures A, A, B, A
        // give runs of 2, 1 and 1.
        if (mesh_.runs.empty() || mesh_.runs.back().texture != piece.texture) mesh_.runs.push_back({piece.texture, 0});
        ++mesh_.runs.back().quads;
    }
}

void MeshHook::rebuild() {
    if (Graphic* graphic = object().peek<Graphic>()) graphic->rebuild();
}
