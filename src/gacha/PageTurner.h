#pragma once
#include "engine/object/Component.h"

/// Moves the `PageView` of its object on by itself, whenever that has rested for a while.
class PageTurner : public Component {
    COMPONENT(PageTurner)
public:
    void Slide();  // at once
    OPERATION(Slide);
    void OnEndSnap(int) { timer = 0; }

    void start() override;
    void update() override;

protected:
    float period = 5;
    float timer = 0;
};

/// A draw's banner of several pictures.
class SlideGachaBanner : public PageTurner {
    COMPONENT(SlideGachaBanner)
};

/// The stamp sheets in their window.
class SlideGachaSheet : public PageTurner {
    COMPONENT(SlideGachaSheet)
public:
    SlideGachaSheet() { period = 3; }
};
