#pragma once
#include "home/PageBase.h"

/// Nothing is sold in this game: the page shows the player's coins, and leads to where more are earned.
class NozacoinShop : public PageBase {
    COMPONENT(NozacoinShop)
public:
    void onPageStart() override { refresh(); }
    void refresh();
    void onWay(const Text& screen);
    OPERATION(onWay);
};
