#pragma once
#include "core/ZT_Def.h"
#include "ui/widgets/ZT_ImageLoader.h"

/// The picture of a card.
class ZT_Card : public ZT_ImageLoader {
    COMPONENT(ZT_Card)
public:
    void setup(ZT_Def::E_CARD_TYPE eCard, int nCardId);
};
