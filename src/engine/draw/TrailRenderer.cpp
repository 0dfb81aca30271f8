/*
 * Remembers where the object has been as spots with ages and draws a ribbon through them that
 * thins and fades with age. Each late update ages the spots, drops the spent ones and adds the new
 * place if it differs from the last. Drawing only reads them, and enabling starts with none, so no
 * band stretches from an old place.
 */
#include "engine/draw/TrailRenderer.h"

#include "engine/draw/Ribbon.h"
#include "engine/object/Time.h"

REGISTER(TrailRenderer)

void TrailRenderer::onEnable() {
    Painted::onEnable();
    spots_.clear();
}

void TrailRenderer::lateUpdate() {
    for (Spot& spot : spots_) spot.age += Time::delta();
    // One spot beyond the end stays while another follows, so that the end moves on smoothly.
    auto isGone = [this](size_t i) { return i < spots_.size() && spots_[i].age >= time; };
    size_t gone = 0;
    while (isGone(gone) && (isGone(gone + 1) || gone + 1 == spots_.size())) ++gone;
    spots_.erase(spots_.begin(), spots_.begin() + gone);

    vec2 here = object().worldPosition();
    bool moved = spots_.empty() || spots_.back().position != here;
    if (moved) spots_.push_back({here, 0});
    if (gone || spots_.size() > 1) object().redraw();
}

void TrailRenderer::draw(DrawList& list) {
    if (spots_.size() < 2 || time <= 0) return;
    float scale = glm::length(FlatPlace(object().world()).up);
    std::vector<Ribbon::Point> points;
    for (size_t i = spots_.size(); i-- > 0;) {
        Spot spot = spots_[i];
        if (spot.age > time) {  // the last one
            // With a time of 0.5, ages of 0.6 and 0.4 give a share of 0.5, so the band ends
            // halfway between the two spots.
            float share = (time - spots_[i + 1].age) / std::max(spot.age - spots_[i + 1].age, 1e-6f);
            spot = {glm::mix(spots_[i + 1].position, spot.position, std::clamp(share, 0.f, 1.f)), time};
        }
        float left = 1 - spot.age / time;
        points.push_back({spot.position, width * scale * left, packed({1, 1, 1, left})});
    }
    Ribbon::draw(list, image ? &image->place() : nullptr, points);
}
