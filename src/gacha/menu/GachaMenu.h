#pragma once
#include "home/ListPage.h"

struct L_GACHA_MENU;

/// The entrance to all draws: a banner for each that is running.
class GachaMenu : public ListPage {
    COMPONENT(GachaMenu)
public:
    void OnBackButtonClick();
    OPERATION(OnBackButtonClick);
    void GachaNotesButtonClick();
    OPERATION(GachaNotesButtonClick);
    void OnChangeValue();  // of the scroll bar
    OPERATION(OnChangeValue);

    void onPageStart() override { connect(_load()); }
    void onPageIn() override;

private:
    Routine _load();
    Routine GetGachaBannerList();
    void InitLoad();
    void ShowGachaBannerAndButtons(const Ref<L_GACHA_MENU>& menu);
    void _onClick(const L_GACHA_MENU& menu);

    bool isView = false;  // the list has left its top once
};
