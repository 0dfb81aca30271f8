/*
 * Runs the list of watched talks as a home page: the start finds the parts and waits for the
 * picture bundle, page-in asks for the rows, and the back button begins the way out to the stage
 * selection.
 */
#include "story/TalkMenu.h"

#include "core/ZT_Sound.h"
#include "engine/ui/OpacityGroup.h"
#include "engine/ui/controls/Button.h"
#include "home/HomePages.h"
#include "net/ZT_ApiAssetMng.h"

REGISTER(TalkMenu)

void TalkMenu::onPageStart() {
    findParts(*this);
    connect(_updateConnecting());
}

Routine TalkMenu::_updateConnecting() {
    eSubPhaseDataDL = E_SUB_PHASE_DATADL::WAIT;
    const std::vector<Text> bundles{TalkAssetPath};
    co_await ZT_ApiAssetMng::arrival(this, bundles);
    eSubPhaseDataDL = E_SUB_PHASE_DATADL::END;
}

void TalkMenu::InitializeScene() {
    child("TalkMenuBox/BackBtn")->get<Button>()->onClick.add(bind(this, &TalkMenu::OnBackButtonClick));
    requestList();
    get<OpacityGroup>()->setAlpha(1);
}

void TalkMenu::OnBackButtonClick() {
    // Drops a second tap, and later tells onPageEnd where to go.
    if (std::exchange(isBackButton, true)) return;
    ZT_Sound::playClick();
    ePhase = ACT_OUT;
}

void TalkMenu::onPageEnd() {
    if (isBackButton) home().changePage(Home::QUEST_STAGE_SELECT);
}
