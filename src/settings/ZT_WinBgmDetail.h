#pragma once
#include "ui/windows/ZT_WinBase.h"

struct TrackData;

/// The levels of a song.
class ZT_WinBgmDetail : public ZT_WinBase {
    COMPONENT(ZT_WinBgmDetail)
public:
    /// A button for each level from 1.
    void list(const TrackData& song, int trackNumber, int levels);

    void CloseDialog() { press(ZT_WindowMng::ZERO); }
    OPERATION(CloseDialog);
    void cbTitleClick() { leave(); }
    OPERATION(cbTitleClick);
    void cbBgmLevelClick() {}  // each button chooses for itself
    OPERATION(cbBgmLevelClick);

    void setParam(const WinParams&) override;
    void onClickEscape() override { closeByEscape(); }
};
