#pragma once
#include "engine/object/Component.h"

/// The one banner of my page that stands still.
class HomeUpperBanner : public Component {
    COMPONENT(HomeUpperBanner)
public:
    void start() override { initBanner(); }
    void initBanner();
};
