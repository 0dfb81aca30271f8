#pragma once
#include "engine/ui/Layout.h"

/// Gives its object the preferred size of the layout, text or picture on it, or the one that a layout element states.
class SizeFitter : public Arranger {
    COMPONENT(SizeFitter)
public:
    SizeFitter() { sizesFirst_ = true; }
    void setFitsWidth(bool fits);
    ATTRIBUTE("width", setFitsWidth);
    void setFitsHeight(bool fits);
    ATTRIBUTE("height", setFitsHeight);

    void arrange() override;

private:
    bool fitsWidth_ = true, fitsHeight_ = true;
};
