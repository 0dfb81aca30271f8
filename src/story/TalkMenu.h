#pragma once
#include "home/PageBase.h"
#include "story/TalkList.h"

/// The list of watched talks as a page of the home scene, which leads back to the stages. No screen opens it.
class TalkMenu : public PageBase, public TalkList {
    COMPONENT(TalkMenu)
public:
    enum class E_SUB_PHASE_DATADL { WAIT, SETUP, API_GET_ASSET_BUNDLE_TALK, END };

    TalkMenu() : TalkList("talvek_common") {}
    void onPageStart() override;
    void onPageIn() override { InitializeScene(); }
    void onPageEnd() override;
    void OnBackButtonClick();

private:
    Routine _updateConnecting();
    void InitializeScene();

    E_SUB_PHASE_DATADL eSubPhaseDataDL = E_SUB_PHASE_DATADL::SETUP;
    bool isBackButton = false;
};
