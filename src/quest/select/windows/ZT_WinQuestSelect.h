#pragma once
#include "cards/CardScreens.h"
#include "ui/windows/ZT_WinBase.h"

/// The frame of the choice of supporter and deck. Its right button sets off, its left one gives up, and the center one is for
/// changing clothes. It makes room for a card's detail without closing.
class ZT_WinQuestSelect : public ZT_WinBase, public CardListWindow {
    COMPONENT(ZT_WinQuestSelect)
public:
    void SetFilter(bool isFilter) override;
    void OpenWindow() override { showWindow(true); }
    void CloseWindow() override { showWindow(false); }

    void cbTitleClick() { leave(); }
    OPERATION(cbTitleClick);
    /// The supporter is forgotten.
    void CloseDialog();
    OPERATION(CloseDialog);

    void start() override { SetFilter(true); }

private:
    void showWindow(bool isShown);
};
