/*
 * Drives a single talk through a chain of callbacks. drawTalvek reads the talk's row and starts
 * the loads of the common, part and scenario bundles, one after another; startTalvekPhase then
 * clears the stage and starts the label. The end arrives at OnFinishedCallback and goes to finish,
 * by way of the server if a record is wanted. The state is shared by the whole namespace, and init
 * must run first, as it finds the player that the other steps use. bDrawFlag and nTalkCount keep
 * late answers for an ended talk away from the next one.
 */
#include "story/ZT_TalvekMng.h"

#include <set>

#include "core/AssetBundleMng.h"
#include "core/UserSelectQuestInfo.h"
#include "core/ZT_GameMaster.h"
#include "data/ZT_GameData.h"
#include "data/ZT_LocalData.h"
#include "data/ZT_PlayerPrefs.h"
#include "data/records/System.h"
#include "engine/base/DateTime.h"
#include "engine/base/Log.h"
#include "engine/draw/Camera.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/scenario/ScenarioPages.h"
#include "engine/scenario/ScenarioPlayer.h"
#include "engine/scenario/ScenarioStage.h"
#include "engine/ui/Image.h"
#include "net/ZT_ApiAssetMng.h"
#include "net/ZT_ApiMng.h"
#include "story/TalkRequests.h"
#include "story/ZT_TalvekComponent.h"
#include "story/ZT_TalvekWexi.h"
#include "ui/windows/ZT_IconConnect.h"
#include "ui/windows/ZT_WindowMng.h"

namespace ZT_TalvekMng {
namespace {
constexpr char WINDOW_MANAGER[] = "UI/MessageWindowManager";

struct WindowDress {
    const char *window, *ground, *arrow = nullptr;
};
// dress follows the same child path for each entry, so a window added here needs that tree in the
// scene; a null arrow means there is none to set.
constexpr WindowDress windowDresses[] = {
    {"MessageWindow", "txt_area_base"},       {"MW_DP", "txt_area_base"},
    {"MW_CS_L", "txt_area", "txt_area_fuki"}, {"MW_CS_R", "txt_area", "txt_area_fuki"}, {"MW_CS_C", "txt_area", "txt_area_fuki2"},
    {"MW_CSN_L", "txt_area_hari1"},           {"MW_CSN_R", "txt_area_hari1"},           {"MW_CSN_C", "txt_area_hari2"},
    {"MW_CST_L", "txt_area_dream1"},          {"MW_CST_R", "txt_area_dream2"},          {"MW_CST_C", "txt_area_dream2"},
};

OnSuccess onFinished;
std::set<Text> dicScenarios;  // the labels for which a script was booted
Text sScenarioName, sSheetName, sLabelName;
// bSetUiPartsFlag holds from one talk to the next until init, bFinishedCallbackFlag for one talk
// only.
bool bDrawFlag = false, bRecordFlag = false, bSetUiPartsFlag = false, bFinishedCallbackFlag = false;
bool bHoldsConnectIcon = false;
int nCurrentTalkId = 0;
int nTalkCount = 0;  // tells an answer for the present talk from one for an earlier
Ref<ScenarioPlayer> engine;
Ref<Object> toggleSkipBtn;

Ref<ZT_TalvekComponent> component() { return engine->get<ZT_TalvekComponent>(); }

/// A callback that does nothing once the present talk is over.
template <class Value, class F>
Callback<void(Value)> whileThisTalk(F call) {
    // The count is copied when the callback is made: one made for talk 3 stays silent once talk 4
    // has raised nTalkCount, although bDrawFlag is true again.
    return {engine.get(), [call, talk = nTalkCount](Value value) {
                if (bDrawFlag && talk == nTalkCount) call(value);
            }};
}

void finish(bool bSuccess) {
    // Taken out before the clean-up and called after it: by then bDrawFlag is false, so the
    // receiver may start the next talk at once without its callback being overwritten.
    const OnSuccess report = std::exchange(onFinished, {});
    endTalvekPhase();
    report(bSuccess);
}

// A camera that is not in the scene is passed over, and a hidden one is found too.
void setDepth(const char* camera, float depth) {
    if (Ref<Object> found = Object::findEvenHidden(camera)) found->get<Camera>()->depth = depth;
}

void putCamerasBehind() {
    setDepth("Front_Camera", 2);
    setDepth("TalvekSpriteCamera", -4);
    setDepth("TalvekUICamera", -5);
    setDepth("TalvekClearCamera", -10);
}

Text partBundleOf(const M_TALK& talk) {
    switch (talk.SCENE_TYPE) {
        case TALK_SCENE_TYPE_HOME: return TALVEK_ASSET_PATH_HOME;
        case TALK_SCENE_TYPE_AREA:
        case TALK_SCENE_TYPE_STAGE:
        // Area 7 gives "talvekquest007"; the event types below do the same with their own prefix,
        // and an unlisted type falls back on the common bundle.
        case TALK_SCENE_TYPE_QUEST: return TALVEK_ASSET_PATH_QUEST + format("{0:000}", talk.AREA_ID);
        case TALK_SCENE_TYPE_GACHA: return TALVEK_ASSET_PATH_GACHA;
        case TALK_SCENE_TYPE_EXT: return TALVEK_ASSET_PATH_EXT;
        case TALK_SCENE_TYPE_EVENT_AREA:
        case TALK_SCENE_TYPE_EVENT_STAGE:
        case TALK_SCENE_TYPE_EVENT_QUEST: return TALVEK_ASSET_PATH_EVENT + format("{0:000}", talk.AREA_ID);
        default: return TALVEK_ASSET_PATH_COMMON;
    }
}

/// By the stored row; where that is missing, by the registry's.
void _setAssetPathPart(int nTalkId) {
    const auto stored = ZT_LocalData::loadFirst<M_TALK>({{"TALK_ID", nTalkId}});
    // The registry's row may be used unchecked, because drawTalvek has already turned away an id
    // that it lacks.
    sAssetPathPart = partBundleOf(stored ? *stored : *ZT_GameData::getInstance().dicM_Talk->get(toText(nTalkId)));
}

/// Goes on also without a bundle that is not to be had: a talk can do without pictures.
void loadBundle(E_SUB_PHASE_DATADL eStep, const Text& sName, void (*next)()) {
    ePhase = E_PHASE::LOAD;
    eSubPhaseDataDL = eStep;
    // Bound to the present talk, so a bundle that arrives after its end does not set off the next
    // step.
    ZT_ApiAssetMng::load(sName, whileThisTalk<const Ref<Bundle>&>([sName, next](const Ref<Bundle>& bundle) {
        if (!bundle && ZT_ApiAssetMng::isContainsKey(sName)) return;  // it is tried again
        if (!bundle) logWarning("a talk lacks its bundle " + sName);
        next();
    }));
}

void dress(const Bundle& bundle) {
    auto put = [&bundle](const Ref<Object>& place, const char* sprite) { place->get<Image>()->setSprite(bundle.load<Sprite>(format("{0}.png", sprite))); };
    const Ref<Object> manager = engine->child(WINDOW_MANAGER);
    put(manager->child("MessageBackground/SkipButton/Background"), "skip_btn");
    put(manager->child("Buttons/AutoButton/Background"), "auto_btn");
    put(manager->child("Buttons/AutoButton/Background/Checkmark"), "auto_btn_on");
    put(manager->child("Buttons/BackLogButton"), "log_btn");
    put(engine->child("UI/BackLog/CloseButton"), "back_btn");
    for (const WindowDress& one : windowDresses) {
        const Ref<Object> root = manager->child(one.window)->child("RootChildren");
        const Ref<Object> pageIcon = root->child("MessageTexts/MessageText/IconRoot/IconBrPage");
        put(root->child("MessageWindowCanvas/Image"), one.ground);
        if (one.arrow) put(root->child("MessageWindowCanvas/MessageWindowArrow"), one.arrow);
        put(pageIcon, "txt_mark");
        put(root->child("MessageTexts/MessageText/IconNext/IconNext"), "txt_mark");
        put(root->child("MessageTexts/Name"), "circle");
        pageIcon->get<ClipPlayer>()->clip = bundle.load<Clip>("IconBrPage.anim");
    }
}

// The chain is written from its end, as each step names its successor: common, part, _setUiParts,
// scenarios, startTalvekPhase.
void _loadTalvekScenarios() { loadBundle(E_SUB_PHASE_DATADL::API_GET_ASSET_BUNDLE_TALVEK_SCENARIOS, sAssetPathScenarios, startTalvekPhase); }

void _setUiParts() {
    // The flag is set only after dressing, so if the common bundle is missing now, the next talk
    // tries again. The chain goes on in either case.
    if (Ref<Bundle> bundle = bSetUiPartsFlag ? nullptr : AssetBundleMng::getAssetBundle(sAssetPathCommon)) {
        dress(*bundle);
        bSetUiPartsFlag = true;
    }
    _loadTalvekScenarios();
}

void _loadTalvekPart() { loadBundle(E_SUB_PHASE_DATADL::API_GET_ASSET_BUNDLE_TALVEK_PART, sAssetPathPart, _setUiParts); }
void _loadTalvekCommon() { loadBundle(E_SUB_PHASE_DATADL::API_GET_ASSET_BUNDLE_TALVEK_COMMON, sAssetPathCommon, _loadTalvekPart); }

void bootScript() {
    const auto script = AssetBundleMng::load<ScenarioScript>(sAssetPathScenarios, sScenarioName + SCENARIOS_EXTENSION);
    // The label then stays unknown to the player, and _drawTalvek ends the talk with false.
    if (!script) return;
    // Noted even if the script turns out not to hold the label, so the same script is not booted
    // again for it before the next init.
    dicScenarios.insert(sLabelName);
    engine->files.storage = ScenarioFile::Storage::server;
    engine->boot(script, "");
}

void _drawTalvek() {
    ePhase = E_PHASE::DRAW;
    eSubPhaseDataDL = E_SUB_PHASE_DATADL::END;
    // Asked again after the boot, since only the player can tell whether the script brought the
    // label.
    if (!dicScenarios.contains(sLabelName) && !engine->knows(sLabelName)) bootScript();
    if (engine->knows(sLabelName)) return component()->coTalk(sLabelName);
    logWarning(format("talk {0}: no label {1} in {2}/{3}", nCurrentTalkId, sLabelName, sAssetPathScenarios, sScenarioName));
    finish(false);
}

void _onSetUserTalkAPI(bool bConnect) {
    // sendRecord has sent this level; it is cleared only when the server took it and is kept after
    // a failure.
    if (bConnect) ZT_GameMaster::getInstance().nNoteLv = 0;
    finish(bConnect);
}

/// A failed request may be tried again, so its failure counts only once it has left the queue.
Routine giveUpAfter(Tracked&, Text sKey, Callback<void(bool)> onGivenUp) {
    co_await until([&sKey] { return !ZT_ApiMng::isQueued(sKey); });
    // If a retry succeeded, its answer has ended the talk and the guarded callback below does
    // nothing; the extra frame leaves that answer time to come first.
    co_await nextFrame();
    onGivenUp(false);
}

void sendRecord() {
    // Time and talk count set this request apart from others, so giveUpAfter waits for this one
    // only.
    const Text sKey = format("SetUserTalkAPI {0} {1}", DateTime::now().text(), nTalkCount);
    const auto onAnswer = whileThisTalk<bool>([sKey](bool bConnect) {
        if (bConnect) return _onSetUserTalkAPI(true);
        // Each failed try may start such a wait; the first to run out ends the talk, which
        // silences the others.
        giveUpAfter(*engine, sKey, whileThisTalk<bool>(_onSetUserTalkAPI));
    });
    ZT_ApiMng::send(sKey, make<SetUserTalkAPI>(nCurrentTalkId, UserSelectQuestInfo::SelectAreaId, ZT_GameMaster::getInstance().nNoteLv, onAnswer));
}
}  // namespace

void init() {
    ePhase = E_PHASE::WAIT;
    eSubPhaseDataDL = E_SUB_PHASE_DATADL::WAIT;
    // nTalkCount is not reset, so callbacks from before stay out of date when the next talk
    // starts.
    bDrawFlag = bSetUiPartsFlag = bHoldsConnectIcon = bIsSkip = false;
    engine = Object::findActive<ScenarioPlayer>();
    sAssetPathCommon = TALVEK_ASSET_PATH_COMMON;
    // The labels belong to the player found before; the one found now has to boot its scripts
    // anew.
    dicScenarios.clear();
    toggleSkipBtn = engine ? engine->child(WINDOW_MANAGER)->child("MessageBackground/SkipButton") : nullptr;
    hideSkipButton();
    using enum ScenarioPlayer::Channel;
    for (auto channel : {music, effect, ambience, voice}) ScenarioPlayer::setVolume(channel, ZT_PlayerPrefs::getData(ZT_PlayerPrefs::CONFIG_BGM_VOLUME, 1));
}

Ref<ScenarioPlayer> Engine() { return engine; }

void drawTalvek(int nTalkId, OnSuccess onSuccess, bool bRecord) {
    const Ref<M_TALK> talk = ZT_GameData::getInstance().dicM_Talk->get(toText(nTalkId));
    // Checked before bDrawFlag, so an unknown id is answered with true even while another talk
    // runs.
    if (!talk) return onSuccess(true);
    if (bDrawFlag) return;
    onFinished = std::move(onSuccess);
    sScenarioName = talk->SCENARIOS_NAME;
    sSheetName = talk->SHEET_NAME;
    // An empty LABEL_NAME with SHEET_NAME "S1" starts at label "S1".
    sLabelName = talk->LABEL_NAME.empty() ? sSheetName : talk->LABEL_NAME;
    _setAssetPathPart(nTalkId);
    sAssetPathScenarios = talk->ASSET_PATH;

    bDrawFlag = true;
    // Raised before the first load, since each callback made from here on carries the new number.
    ++nTalkCount;
    hideSkipButton();
    ZT_IconConnect::draw();
    bHoldsConnectIcon = true;
    bRecordFlag = bRecord;
    bFinishedCallbackFlag = false;
    nCurrentTalkId = nTalkId;
    _loadTalvekCommon();
}

bool isDraw() { return bDrawFlag; }

void startTalvekPhase() {
    // Empties the layers but keeps the layers themselves, so nothing drawn by an earlier talk
    // shows up in this one; the two default layers keep their content.
    for (Object* layer : engine->stage->object().children())
        if (layer->name() != EXCEPT_DESTROY_BG && layer->name() != EXCEPT_DESTROY_SPRITE) layer->destroyChildren();
    // If the label proves unknown, finish switches these off again through endTalvekPhase.
    component()->ChangeActiveTalvekCameras(true);
    _drawTalvek();
}

void releaseConnectIcon() {
    // Only the first call after a draw hides the icon; later ones, as from endTalvekPhase, find
    // the flag cleared.
    if (std::exchange(bHoldsConnectIcon, false)) ZT_IconConnect::hide(false);
}

void changeCamera(bool bDrawTalvek) {
    ZT_WindowMng::closeWindow(0);
    if (!bDrawTalvek) {
        putCamerasBehind();
        // The reference is given up here, so the avatar is shown again once and not after each
        // later talk.
        if (Ref<Object> avatar = std::exchange(avatarObj, {})) avatar->setActive(true);
        return;
    }
    ZT_WindowMng::setFilterAlpha(32);
    // The story's three cameras take depths 3 to 5, with Front_Camera kept above them at 12.
    setDepth("TalvekClearCamera", 3);
    setDepth("TalvekSpriteCamera", 4);
    setDepth("TalvekUICamera", 5);
    setDepth("Front_Camera", 12);
}

void OnFinishedCallback(bool bError) {
    // The second flag is set only while a talk runs, and a repeated end is dropped; without it a
    // record could be sent twice.
    if (!bDrawFlag || std::exchange(bFinishedCallbackFlag, true)) return;
    // With a record, the server's answer decides the result instead of bError, and bDrawFlag stays
    // true until it comes.
    bRecordFlag ? sendRecord() : finish(bError);
}

// Needs a player. It leaves onFinished alone, so callers that want a report go through finish.
void endTalvekPhase() {
    releaseConnectIcon();
    component()->stopTalk();
    changeCamera(false);
    engine->child(WINDOW_MANAGER)->get<ZT_TalvekWexi>()->ForceSkipInvalid();
    hideSkipButton();
    component()->ChangeActiveTalvekCameras(false);
    bDrawFlag = false;
}

bool closeBacklog() {
    const Ref<ScenarioPlayer> player = isDraw() ? Engine() : nullptr;
    if (!player || !player->backlog->isOpen()) return false;
    player->backlog->close();
    return true;
}

void skipTalvek() {
    if (!bDrawFlag || std::exchange(bIsSkip, true)) return;  // a question that has outlived its talk must not skip the next
    // Only the view goes back to the game here; the talk still counts as running until its end is
    // reported.
    putCamerasBehind();
    engine->isSkip = true;
}

void releaseForced() {
    ePhase = E_PHASE::WAIT;
    eSubPhaseDataDL = E_SUB_PHASE_DATADL::WAIT;
    if (bDrawFlag && engine) endTalvekPhase();
}

void drawSkipButton() {
    // Null when init found no player.
    if (toggleSkipBtn) toggleSkipBtn->setActive(true);
}

void hideSkipButton() {
    if (toggleSkipBtn) toggleSkipBtn->setActive(false);
}
}  // namespace ZT_TalvekMng
