#pragma once
#include "engine/ui/controls/Track.h"

class ScrollView;

/// Shows and sets the position of a scroll view. 1 is the top (or the right), and also the value while everything fits;
/// then the bar of a view can't be seen.
class ScrollBar : public Track {
    COMPONENT(ScrollBar)
public:
    Event<float> onChange;
    ATTRIBUTE("on-change", onChange);

    ScrollBar() { setDirection(Direction::up); }
    float value() const { return value_; }
    void setValue(float value);
    OPERATION(setValue);

    void wake() override;

protected:
    float share() const override { return value_; }
    float handleSize() const override { return std::max(size_, 0.1f); }  // a finger can take it on the longest list
    void moveTo(float share) override { setValue(share); }

private:
    friend class ScrollView;
    void follow(float value, float size);
    void showIfNeeded();

    Ref<ScrollView> view_;
    float value_ = 1;
    float size_ = 1;  // the visible share of the content
};
