#pragma once
#include "engine/object/Component.h"
#include "engine/object/Routine.h"
#include "engine/scenario/ScenarioFiles.h"
#include "ui/windows/ZT_WindowMng.h"

class ScenarioPlayer;

/// The game's side of the scenario player, on the same object: runs a talk, finds its files, and asks what to do when one fails.
class ZT_TalvekComponent : public Component {
    COMPONENT(ZT_TalvekComponent)
public:
    Ref<Object> goTalvekCameras, goEngineManagers;
    FIELD(goTalvekCameras);
    FIELD(goEngineManagers);
    Text rootPath;  // before the names of pictures and objects
    FIELD(rootPath);

    void wake() override;
    Ref<ScenarioPlayer> Engine();
    const Text& RootPath() const { return rootPath; }

    void coTalk(const Text& sScenarioLabel);
    void stopTalk();
    void OnFinishedCallback(bool bError);
    OPERATION(OnFinishedCallback);
    void ChangeActiveTalvekCameras(bool bActive);
    Ref<ScenarioFile> FindAsset(const ScenarioFile::Info& info, const ScenarioFile::Asker& asker);

    // For writers and tours: `call Talvek playTalk 101`.
    void playTalk(int nTalkId);
    OPERATION(playTalk);
    void recordTalk(int nTalkId);
    OPERATION(recordTalk);
    void openTalkMenu(int nAreaId);
    OPERATION(openTalkMenu);

private:
    Routine _coTalk(Text sScenarioLabel);
    void _customCallbackFileLoadError(const Ref<ScenarioFile>& file);
    void _onRetry(const Ref<Object>&, ZT_WindowMng::E_BTN_TYPE);
    void _onTitle(const Ref<Object>&, ZT_WindowMng::E_BTN_TYPE);

    Ref<ScenarioPlayer> engine;
    std::vector<Ref<ScenarioFile>> LoadErrorfile;  // all that have failed since the last answer; one dialog asks for them
    Routine talk_;
};
