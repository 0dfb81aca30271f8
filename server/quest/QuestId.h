#pragma once
#include "engine/base/Format.h"

/// Which quest. That of an event has the event as its area, the event's quest as its stage, and that one's part as its quest.
struct QuestId {
    int area = 0, stage = 0, quest = 0, sub = 0;
    bool isEvent = false;

    /// "1-1-2-1", or of an event "101-2-1". So its board's file is called.
    Text name() const { return isEvent ? format("{0}-{1}-{2}", area, stage, quest) : format("{0}-{1}-{2}-{3}", area, stage, quest, sub); }
};
