#pragma once
#include <vector>

#include "engine/motion/ClipPlayer.h"

/// The marks on a window's special cards, which are to throb in step.
class SpecialMarks {
public:
    void add(const Ref<ClipPlayer>& mark) {
        std::erase_if(marks_, [&mark](auto& listed) { return !listed || listed == mark; });
        marks_.push_back(mark);
    }
    void restart() const {
        for (auto& mark : marks_)
            if (mark) mark->play();
    }
    void clear() { marks_.clear(); }

private:
    std::vector<Ref<ClipPlayer>> marks_;
};
