#pragma once
#include "ui/windows/ZT_WinBase.h"

/// The player's room: who stands on my page, and the background. It only shows and reports; the footer acts.
class ZT_WinCharaMenu : public ZT_WinBase {
    COMPONENT(ZT_WinCharaMenu)
public:
    void setParam(const WinParams& dicParam) override;
    void onClickEscape() override { closeByEscape(); }
    /// Her place on my page. The first has no badge, nor has one who is not there.
    void setBatchNum(const Text& sKey, int nNum);
    void setBgIcon(int nBgId);
    /// Shows the settings only for a character who is to be had.
    void _setSettingView(const Text& sName);

    void onCenterButtonClick(Object* go);
    OPERATION(onCenterButtonClick);

private:
    struct Entry {
        bool isEnabled = false;
        int nHomeId = -1;
    };

    void fillSlot(Object& slot, const Text& sMain);

    Dict<Text, Entry> dicAvatar;
    Text sSelectAvatar;
};
