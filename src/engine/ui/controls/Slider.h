#pragma once
#include "engine/ui/controls/Track.h"

/// A value between two ends, set by a handle. Without a handle it is a gauge, which takes no touches.
class Slider : public Track {
    COMPONENT(Slider)
public:
    /// Each time the clamped value has really changed, by touch, by code or by a new range.
    Event<float> onChange;
    ATTRIBUTE("on-change", onChange);

    /// The least value as long as the ends are the wrong way round.
    float value() const;
    void setValue(float value);
    OPERATION(setValue);
    float least() const { return least_; }
    float most() const { return most_; }
    void setRange(float least, float most);
    bool whole() const { return whole_; }
    void setWhole(bool whole);
    /// The part that grows with the value: its anchors do, or the filled share of its picture.
    Ref<Object> fill() const { return fill_; }
    void setFill(Ref<Object> fill);
    ATTRIBUTE("fill", setFill);

    void start() override;

protected:
    float share() const override;
    void moveTo(float share) override;
    void place() override;

private:
    template <class F>
    void change(F&& set);

    float least_ = 0, most_ = 1, value_ = 0;
    bool whole_ = false;  // steps of 1
    // Raw, since a template names them in any order.
    ATTRIBUTE("min", least_);
    ATTRIBUTE("max", most_);
    ATTRIBUTE("value", value_);
    ATTRIBUTE("whole", whole_);
    Ref<Object> fill_;
};
