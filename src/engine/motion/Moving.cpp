#include "engine/motion/Moving.h"

#include <algorithm>

#include "engine/object/Frame.h"
#include "engine/object/Time.h"

namespace {
std::vector<Moving*> moving;  // with gaps until the end of the step

[[maybe_unused]] const bool movingHooked = (Frame::on(Frame::Phase::motion, Moving::stepAll), true);
}  // namespace

void Moving::onEnable() {
    moving.push_back(this);
    if (std::exchange(isNew_, false)) onShow();
}

void Moving::onDisable() {
    std::replace(moving.begin(), moving.end(), this, static_cast<Moving*>(nullptr));
    if (object().activeInTree()) return;
    isNew_ = true;
    onHide();
}

void Moving::stepAll() {
    // Events may show and hide others meanwhile.
    for (size_t i = 0, count = moving.size(); i < count; ++i)
        if (moving[i]) moving[i]->step(Time::delta());
    std::erase(moving, nullptr);
}
