/*
 * Keeps a value between two ends and shows it: new values, ranges and whole steps pass through
 * change, which compares the value before and after, places handle and fill and then reports.
 * moveTo turns a share into a value and takes the same path.
 */
#include "engine/ui/controls/Slider.h"

#include <cmath>

REGISTER(Slider)

float Slider::value() const { return std::max(least_, std::min(whole_ ? std::nearbyint(value_) : value_, most_)); }

template <class F>
void Slider::change(F&& set) {
    float last = value();
    set();
    // Stores the clamped value, so a wider range later doesn't bring the old one back: 8 cut to 5
    // by a range of 0 to 5 stays 5.
    value_ = value();
    place();
    if (value_ != last) onChange(object(), value_);
}

void Slider::setValue(float value) {
    change([&] { value_ = value; });
}

void Slider::setRange(float least, float most) {
    change([&] { least_ = least, most_ = most; });
}

void Slider::setWhole(bool whole) {
    change([&] { whole_ = whole; });
}

void Slider::setFill(Ref<Object> fill) {
    fill_ = fill;
    place();
}

void Slider::start() {
    if (handle()) return;
    for (auto& graphic : object().getBelow<Graphic>(true)) graphic->setTakesTouches(false);
}

float Slider::share() const { return most_ > least_ ? (value() - least_) / (most_ - least_) : 0; }

void Slider::moveTo(float share) { setValue(least_ + share * (most_ - least_)); }

void Slider::place() {
    Track::place();
    if (!fill_) return;
    Image* image = fill_->peek<Image>();
    if (image && image->kind() == Image::Kind::filled)
        image->setFill(share());
    else
        spread(*fill_, 0, share());
}
