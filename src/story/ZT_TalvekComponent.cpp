/*
 * Ties the scenario player on the same object to the game: supplies its file finder and error
 * handler, runs one talk routine at a time and hands the end of a talk to ZT_TalvekMng. Failed
 * files gather in LoadErrorfile until one dialog is answered, which either reloads them or leaves
 * for the title. Starting or stopping a talk empties that list, so no failure carries over.
 */
#include "story/ZT_TalvekComponent.h"

#include "core/UserSelectQuestInfo.h"
#include "core/ZT_CommonText.h"
#include "core/ZT_GameMain.h"
#include "core/ZT_Loading.h"
#include "core/ZT_Master.h"
#include "engine/base/Log.h"
#include "engine/scenario/ScenarioPlayer.h"
#include "story/ZT_TalvekAssetFile.h"
#include "story/ZT_TalvekMng.h"

REGISTER(ZT_TalvekComponent)

void ZT_TalvekComponent::wake() {
    Engine()->files.addFinder(bind(this, &ZT_TalvekComponent::FindAsset));
    Engine()->files.onError = bind(this, &ZT_TalvekComponent::_customCallbackFileLoadError);
}

// Looked up on first use and kept, so it does not matter who calls first.
Ref<ScenarioPlayer> ZT_TalvekComponent::Engine() {
    if (!engine) engine = get<ScenarioPlayer>();
    return engine;
}

void ZT_TalvekComponent::coTalk(const Text& sScenarioLabel) {
    // A routine left from an earlier talk would otherwise go on and show the skip button in this
    // one.
    stopTalk();
    talk_ = _coTalk(sScenarioLabel);
}

void ZT_TalvekComponent::stopTalk() {
    talk_.stop();
    LoadErrorfile.clear();
}

Routine ZT_TalvekComponent::_coTalk(Text sScenarioLabel) {
    Engine()->jump(sScenarioLabel);
    ZT_TalvekMng::releaseConnectIcon();
    ZT_TalvekMng::changeCamera(true);
    co_await seconds(0.5f);
    ZT_TalvekMng::drawSkipButton();
    // Nothing follows this wait: the end is reported through OnFinishedCallback, not from here.
    co_await until([this] { return Engine()->ended(); });
}

void ZT_TalvekComponent::OnFinishedCallback(bool bError) { ZT_TalvekMng::OnFinishedCallback(bError); }

void ZT_TalvekComponent::ChangeActiveTalvekCameras(bool bActive) {
    goTalvekCameras->setActive(bActive);
    goEngineManagers->setActive(bActive);
}

Ref<ScenarioFile> ZT_TalvekComponent::FindAsset(const ScenarioFile::Info& info, const ScenarioFile::Asker& asker) {
    return make<ZT_TalvekAssetFile>(*this, info, asker);
}

void ZT_TalvekComponent::_customCallbackFileLoadError(const Ref<ScenarioFile>& file) {
    logWarning(file->error);
    LoadErrorfile.push_back(file);
    // Three failures open one dialog: the first makes the size 1, the others only join the list.
    if (LoadErrorfile.size() > 1) return;
    using namespace ZT_WindowMng;
    addCommonPrefab(ADD, "Win_Error",
                    {{KEY_TITLE, ZT_CommonText::Get("Dialog_Title_Error")},
                     {KEY_MESSAGE, ZT_CommonText::Get("Dialog_Mess_ClientError") + ZT_Master::getErrorCode(ZT_Master::TALVEK, 0, "")},
                     {KEY_R_BTN, ZT_CommonText::Get("Btn_Reconnect")},
                     {KEY_L_BTN, ZT_CommonText::Get("Btn_Title")},
                     {KEY_ENABLE_ESCAPE, "0"}},  // the talk waits for the answer
                    TWO, {.right = bind(this, &ZT_TalvekComponent::_onRetry), .left = bind(this, &ZT_TalvekComponent::_onTitle)});
}

void ZT_TalvekComponent::_onRetry(const Ref<Object>&, ZT_WindowMng::E_BTN_TYPE) {
    ZT_WindowMng::closeWindow(0);
    // The list is emptied before the reloads, so a file that fails again counts as the first and
    // opens a new dialog.
    for (auto& file : std::exchange(LoadErrorfile, {})) Engine()->files.reload(file);
}

void ZT_TalvekComponent::_onTitle(const Ref<Object>&, ZT_WindowMng::E_BTN_TYPE) {
    ZT_WindowMng::closeWindow(0);
    // Ends the talk without calling the callback given to drawTalvek.
    ZT_TalvekMng::endTalvekPhase();
    ZT_Loading::drawFade();
    ZT_GameMain::changeScene(ZT_GameMain::TITLE);
}

void ZT_TalvekComponent::playTalk(int nTalkId) { ZT_TalvekMng::drawTalvek(nTalkId, {}, false); }
void ZT_TalvekComponent::recordTalk(int nTalkId) { ZT_TalvekMng::drawTalvek(nTalkId, {}, true); }

void ZT_TalvekComponent::openTalkMenu(int nAreaId) {
    // sendRecord reads the same field, so this area also goes into a record sent while it stands.
    UserSelectQuestInfo::SelectAreaId = nAreaId;
    ZT_WindowMng::addLoadPrefab(ZT_WindowMng::CHANGE, "Win_TalkMenu", "Graphics/Talvek/Prefab/", {});
}
