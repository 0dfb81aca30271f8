/*
 * Sorting moves the cards among their siblings and filtering switches them on or off, so neither
 * undoes the other.
 */
#include "gallery/GalleryCards.h"

#include "engine/base/Format.h"
#include "engine/ui/Label.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/controls/Toggle.h"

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
        // Any other order goes by the number in the object's name, which sorting never changes.
        return numberInName(a->object().name()) < numberInName(b->object().name());
    });
    // Sending each card to the end in turn leaves them in sorted order.
    for (auto& card : cards) card->object().setLast();
}

void GalleryCards::filter() {
    Ref<Toggle> tab = child("Tabs")->get<ToggleGroup>()->chosen();
    if (!tab) return;
    const Text& wanted = tab->object().name();
    for (auto& card : object().getBelow<GalleryCard>(true)) {
        // A tab with any other name shows all cards.
        bool fits = wanted == "Loved" ? card->loved : wanted == "New" ? card->child("New")->active() : true;
        card->object().setActive(fits);
    }
    object().getFirstBelow<ScrollView>()->setVerticalPosition(1);
}
