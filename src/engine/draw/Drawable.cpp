/*
 * Keeps a list of the enabled drawables and finds out which of them a camera draws, and in what
 * order. Enabling and disabling maintain the list; drawnInOrder() filters it, notes the sort keys
 * of those that remain and sorts them from back to front.
 */
#include "engine/draw/Drawable.h"

#include <algorithm>
#include <cmath>
#include <tuple>

#include "engine/draw/Camera.h"

REGISTER(Drawable)

namespace {
const std::vector<Text> layerNames = {"BG", "Default", "Quest", "Gacha", "UI", "FG", "TELOP"};  // from the back

std::vector<Drawable*> live;

struct Place {
    Drawable* drawable;
    int layer, order;
    float distance;
    int tree;

    bool operator<(const Place& other) const {
        // The distances are swapped, so that the larger comes first: with equal layer and order, 5
        // is drawn before 2 and lies behind it.
        return std::tie(layer, order, other.distance, tree) < std::tie(other.layer, other.order, distance, other.tree);
    }
};
}  // namespace

int sortingLayer(std::string_view name) {
    auto found = std::find(layerNames.begin(), layerNames.end(), name);
    // The second call ends at once, because "Default" is in the list.
    return found == layerNames.end() ? sortingLayer("Default") : int(found - layerNames.begin());
}

const Text& sortingLayerName(int layer) { return layerNames[std::clamp(layer, 0, int(layerNames.size()) - 1)]; }

int Drawable::layerNumber() const {
    static const int usual = sortingLayer("Default");
    return layer_.value_or(usual);
}

void Drawable::setLayerName(const Text& name) {
    layer_ = sortingLayer(name);
    object().redraw();
}

void Drawable::setOrder(int order) {
    order_ = order;
    object().redraw();
}

// Bit n stands for layer number n: a mask of 8 shows number 3, as 8 >> 3 & 1 is 1. The & 31 keeps
// the shift within 32 bits.
bool Drawable::drawnBy(const Camera& camera) const { return camera.shownLayers() >> (object().layer() & 31) & 1; }

void Drawable::onEnable() { live.push_back(this); }

void Drawable::onDisable() { std::erase(live, this); }

const std::vector<Drawable*>& Drawable::all() { return live; }

std::vector<Drawable*> Drawable::drawnInOrder(const Camera& camera) {
    std::vector<Place> places;
    places.reserve(live.size());
    for (Drawable* drawable : live) {
        if (drawable->object().destroyed() || !drawable->drawnBy(camera)) continue;
        float distance = drawable->distance();
        // NaN is neither less nor greater than a number, which would break the ordering that the
        // sort relies on.
        if (std::isnan(distance)) distance = 0;
        places.push_back({drawable, drawable->layerNumber(), drawable->order_, distance, drawable->object().treeOrder()});
    }
    std::stable_sort(places.begin(), places.end());
    std::vector<Drawable*> sorted(places.size());
    std::transform(places.begin(), places.end(), sorted.begin(), [](const Place& place) { return place.drawable; });
    return sorted;
}
