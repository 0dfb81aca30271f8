#pragma once
#include "engine/object/Component.h"

/// A card in the list of the gallery.
class GalleryCard : public Component {
    COMPONENT(GalleryCard)
public:
    int rank = 1;
    FIELD(rank);
    bool loved = false;
    FIELD(loved);
};

/// The page of cards: sorts them and shows those of the chosen tab.
class GalleryCards : public Component {
    COMPONENT(GalleryCards)
public:
    /// 0: as they came, 1: the rarest first, 2: by title.
    void sort(int order);
    OPERATION(sort);
    void filter();
    OPERATION(filter);
};
