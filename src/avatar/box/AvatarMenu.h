#pragma once
#include "home/PageBase.h"

/// The way to everything that is done with costumes. The lists and the material box open on top of this page, which only hides its
/// parts for them.
class AvatarMenu : public PageBase {
    COMPONENT(AvatarMenu)
public:
    void OnAvatarChangeButtonClick();
    OPERATION(OnAvatarChangeButtonClick);
    void OnCharacterChangeButtonClick();
    OPERATION(OnCharacterChangeButtonClick);
    void OnAvatarRankUpButtonClick();  // of a character
    OPERATION(OnAvatarRankUpButtonClick);
    void OnRankUpButtonClick();  // of a costume
    OPERATION(OnRankUpButtonClick);
    void OnBookButtonClick();
    OPERATION(OnBookButtonClick);
    void OnRecycleButtonClick();
    OPERATION(OnRecycleButtonClick);
    void OnBoxButtonClick();
    OPERATION(OnBoxButtonClick);
    void OnMaterialButtonClick();
    OPERATION(OnMaterialButtonClick);
    void OnAvatarBoxExpandOneButtonClick();
    OPERATION(OnAvatarBoxExpandOneButtonClick);
    void OnAvatarBoxExpandTenButtonClick() {}  // the amount is chosen on the next page
    OPERATION(OnAvatarBoxExpandTenButtonClick);
    void onClick(Object*) {}
    OPERATION(onClick);
    void OnBackButtonClick();
    OPERATION(OnBackButtonClick);
    void OnEndTap(const Text&) { ePhase = ACT_OUT; }

    void SetMenu();
    static void setLabelText(const Text& name, const Text& text);

    void onPageStart() override;
    void onPageIn() override { SetMenu(); }

private:
    bool takeClick();  // only one press of a page's life counts
    bool takeClickAndHide();
    void leaveFor(int page);

    bool isClick = false;
};
