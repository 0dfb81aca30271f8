#pragma once
#include "debug/scenes/DebugTool.h"

/// Plays any sound of the table as an effect and, once it is in memory by that, as music.
class DebugSound : public DebugTool {
    COMPONENT(DebugSound)
public:
    bool bPlayBgm = false, bPlaySe = false;  // the button says "Stop"
    int nBgmNum = 0, nSeNum = 0;
    std::vector<Text> listSeList;
    Ref<Object> goPlayBtnBgm, goPlayBtnSe, goBeat;

    void wake() override;
    void update() override;
    void onDestroy() override { releaseSounds(); }

private:
    void _updateSetup() override;
    void _updatePlay() override;
    void onControl(const Text& sName) override;
};
