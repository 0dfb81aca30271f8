#include "gallery/GalleryCards.h"

#include "engine/base/Format.h"
#include "engine/ui/Label.h"

REGISTER(GalleryCard)
REGISTER(GalleryCards)

namespace {
Text titleOf(const GalleryCard& card) { return card.child("Text")->get<Label>()->text(); }
}  // namespace

void GalleryCards::sort(int order) {
    std::vector<Ref<GalleryCard>> cards = object().getBelow<GalleryCard>(true);
    std::stable_sort(cards.begin(), cards.end(), [order](auto& a, auto& b) {
        if (order == 1) return a->rank > b->rank;
        if (order == 2) return titleOf(*a) < titleOf(*b);
        return numberInName(a->object().name()) < numberInName(b->object().name());
    });
    for (auto& card : cards) card->object().setLast();
}
