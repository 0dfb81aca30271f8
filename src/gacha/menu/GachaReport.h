#pragma once
#include "engine/object/Routine.h"
#include "gacha/PageTurner.h"

/// The ticker of what other players have drawn, and the window with all of it.
class GachaReport : public PageTurner {
    COMPONENT(GachaReport)
public:
    void start() override {}  // it also moves on when an entry has just come to rest
    void Setup();
    void OnGachaReportButtonClick();
    OPERATION(OnGachaReportButtonClick);
    /// Brings the window's list to its top, once that is laid out.
    Routine SetScrollValue();

    /// How long ago a moment is, in its largest unit; empty for what is no date or 60 days past.
    static Text CalcDate(std::string_view endtime);
};
