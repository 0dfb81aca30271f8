#pragma once
#include "ui/windows/ZT_WinBase.h"

struct M_MUSIC;

/// The window "Win_MusicDetail": who made the song of an area or event, with a link to its page if it has one.
class MusicDetailDialog : public ZT_WinBase {
    COMPONENT(MusicDetailDialog)
public:
    /// The opener hears of the close button, and closes it.
    static void open(const M_MUSIC& mMusic, ZT_WindowMng::OnButtonClick onWindowClick);

    void setParam(const WinParams& dicParam) override;
    void OnGoToUrlButton();
    OPERATION(OnGoToUrlButton);
    void CloseDialog();
    OPERATION(CloseDialog);

private:
    Text sUrl = "";
};
