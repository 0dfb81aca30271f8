/*
 * Runs the result scene as a chain of phases, one handler per update: load, set up, wait a frame,
 * fade in, show the result, fade out. After the first lesson a filter, two talks and the name
 * entry come before the fade out. The figures come from `ZT_GameMaster`, where the clear left
 * them. Clicks count during RESULT alone; there a second state, `eSubResultPhase`, decides what a
 * click does. The bundles for the way home are requested after the fade in and handed on just
 * before the scene changes.
 */
#include "quest/result/QuestResult.h"

#include "battle/ZT_QuestDef.h"
#include "core/AnalyticsMng.h"
#include "core/AssetBundleMng.h"
#include "core/AudioMng.h"
#include "core/ZT_Def.h"
#include "core/ZT_GameMain.h"
#include "core/ZT_GameMaster.h"
#include "core/ZT_Loading.h"
#include "core/ZT_Master.h"
#include "core/ZT_Sound.h"
#include "data/ZT_GameData.h"
#include "data/ZT_PlayerPrefs.h"
#include "data/ZT_User.h"
#include "data/records/System.h"
#include "engine/assets/Template.h"
#include "engine/base/Format.h"
#include "engine/draw/Painted.h"
#include "engine/ui/Label.h"
#include "home/Home.h"
#include "net/ZT_ApiAssetMng.h"
#include "quest/result/ResultSounds.h"
#include "quest/select/QuestStageSelect.h"
#include "social/FirstNameEntry.h"
#include "ui/guidance/ZT_Navigation.h"
#include "ui/guidance/ZT_TipsMng.h"
#include "ui/windows/ZT_DrawStyle.h"

REGISTER(QuestResult)

namespace {
/// Decoding them takes longer than all else on the way home, so it is done while the player looks at his result.
std::vector<Text> bundlesOfTheWayHome() {
    // Used both for loading and for carrying over, so that the two deal with the same names. A
    // bundle that both scenes need appears twice.
    std::vector<Text> names = Home::bundles();
    for (const Text& name : QuestStageSelect::bundles()) names.push_back(name);
    return names;
}
}  // namespace

void QuestResult::wake() {
    SceneBase::wake();
    ZT_Master::setSceneNum(ZT_Master::E_SCENE_NUM::QUEST_RESULT);
    goBgCanvas = child("BG_Canvas");
    goQuestResult = goLayout->child("QuestResult");
    goFriendRequest = goLayout->child("FriendRequest");
    goOkButton = goLayout->child("OkButton");
    goQuestButton = goLayout->child("QuestButton");
    goTutorialFilter = goCanvasUI->child("Tutorial/Filter");
}

// A handler that changes `ePhase` takes effect at the next update, not in the same one. MAX lands
// in the default branch: the scene has been left and nothing more happens.
void QuestResult::update() {
    switch (ePhase) {
        case E_PHASE::LOAD: return _updateLoad();
        case E_PHASE::SETUP: return _updateSetup();
        case E_PHASE::FRAME_WAIT: return _updateFrameWait();
        case E_PHASE::FADE_IN: return _updateFadeIn();
        case E_PHASE::RESULT: return _updateResult();
        case E_PHASE::FADE_OUT: return _updateFadeOut();
        case E_PHASE::FADE_TUTORIAL: return _updateFadeTutorial();
        case E_PHASE::TUTORIAL: return _updateTutorial();
        default: return;
    }
}

// --- coming ---

void QuestResult::_updateLoad() {
    std::vector<Text> bundles{"uiparts", "uiparts02", "quest", "common"};
    // A card's picture lies in a bundle with an ending of its own: the path "Item/A1" becomes
    // "item/a1_s" for a card and "item/a1" for other items.
    for (auto& item : ZT_GameMaster::getInstance().cUserEventQuestResultItem)
        bundles.push_back(lower(item->ITEM_ASSET_PATH + (item->ITEM_TYPE == ZT_QuestDef::E_ITEM::CARD ? "_s" : "")));
    for (const Text& name : bundles) ZT_ApiAssetMng::load(name, {});
    AudioMng::loadAudioClip(ZT_Def::BGM_KELVARO_INST, "Sound/", AudioMng::GAME);
    for (const char* sound : ResultSounds::all) AudioMng::loadAudioClip(sound, "Sound/", AudioMng::GAME);
    // Moves on at once so that nothing is requested twice; the waiting is done in `_updateSetup`.
    ePhase = E_PHASE::SETUP;
}

void QuestResult::_updateSetup() {
    if (ZT_ApiAssetMng::isConnect()) return;
    ZT_GameMaster& master = ZT_GameMaster::getInstance();
    if (!master.cUserEventQuestUStatus) master.cUserEventQuestUStatus = ZT_User::Status();  // opened without a quest
    // A copy of its own, because its level counts up with the gauge and the shared status must not
    // change with it. Without a status from before the quest, the one from after it is shown from
    // the start.
    cUStatus = make<U_STATUS>();
    cUStatus->copy(master.cBeforeUStatus ? *master.cBeforeUStatus : *master.cUserEventQuestUStatus);
    // Needs `cUStatus` for the level and the gauge, so it can't come before the copy.
    showEarnings();
    makeLevelUpCaption();
    setupItems();
    setupFriendRequest();
    goTutorialFilter->get<ZT_DrawStyle>()->hide();
    goTutorialFilter->setActive(false);
    write("OkButton/Text", BUTTON_TEXT_SKIP);
    // Has to wait until `makeLevelUpCaption` has taken its template out of "quest".
    for (const char* bundle : {"quest", "material"}) AssetBundleMng::unload(bundle);
    ZT_Sound::loadPlayBGM(ZT_Def::BGM_KELVARO_INST, "", ZT_Def::DEFAULT_FADE_TIME);
    loadVoices();
    ePhase = E_PHASE::FRAME_WAIT;
}

void QuestResult::showEarnings() {
    const ZT_GameMaster& master = ZT_GameMaster::getInstance();
    const auto showFactor = [this](const Text& place, int factor) {
        write("QuestResult/" + place + "/Label_nDouble", format("{0}倍！", factor));
        // A factor of 1 changes nothing and is hidden; 2 is shown as "2倍！".
        goQuestResult->child(place + "/Label_nDouble")->setActive(factor > 1);
    };
    write("QuestResult/QuestInfo/Title/QuestTitle", master.sUserEventQuestStageName);
    write("QuestResult/QuestInfo/Info/Acquisition/GP/Value", toText(master.nUserEventQuestGetGp));
    write("QuestResult/QuestInfo/Info/Acquisition/EXP/Value", toText(master.nUserEventQuestGetExp));
    showFactor("QuestInfo/Info/Acquisition/GP", master.nUserEventGpDouble);
    showFactor("QuestInfo/Info/Acquisition/EXP", master.nUserEventExpDouble);
    showFactor("DropItem/Title", master.nUserEventDropDouble);
    write("QuestResult/QuestInfo/Info/PlayerStatus/EXP_Bar/Lv/Value", toText(cUStatus->LV));
    // Counted from the status after the quest, whereas the level and the gauge begin with the one
    // before it. With END_EXP 500 and EXP 380 the label reads 120.
    const int left = master.cUserEventQuestUStatus->END_EXP - master.cUserEventQuestUStatus->EXP;
    write("QuestResult/QuestInfo/Info/NextLv/Value", toText(left));
    goQuestResult->child("QuestInfo/Info/NextLv")->setActive(left > 0);  // no level follows the highest
    setGauge(expRatio(*cUStatus));
}

/// Without its bundle the level counts up all the same.
void QuestResult::makeLevelUpCaption() {
    constexpr int layerOverPages = 9;
    const Ref<Bundle> bundle = AssetBundleMng::getAssetBundle("quest");
    const Ref<Template> caption = bundle ? bundle->load<Template>("Levelup") : nullptr;
    // `goLvUPTelop` then stays null, which whoever shows the caption has to reckon with.
    if (!caption) return;
    goLvUPTelop = caption->instantiate(goQuestResult->child("Telop"));
    goLvUPTelop->setActive(false);
    // Goes through the objects of the caption; those without a `Painted` are skipped, the others
    // move to the TELOP layer.
    ZT_Master::setMaterial_Shader(goLvUPTelop, layerOverPages, [](Object& go) {
        if (Painted* renderer = go.peek<Painted>()) renderer->setLayerName("TELOP");
    });
}

void QuestResult::loadVoices() {
    const Text character = lower(ZT_Def::CHARA_NAME[ZT_User::GetCharaId()]);
    // SE_NAME is a pattern: with the character "abc", "v_{0}_up" would become "v_abc_up". Rows of
    // other battle types or sounds are passed over.
    for (auto& row : gameData().listM_BattleSound)
        if (row->BATTLE_TYPE == 0 && row->SE_KEY_NAME == ZT_QuestDef::SE_BATTLE_NAME[int(ZT_QuestDef::E_BATTLE_SE::V_LV_UP)])
            ZT_Sound::loadAudioClip_notUnload(replaceAll(row->SE_NAME, "{0}", character));
    // A saved start voice takes precedence; the character's usual departure voice steps in when
    // none is saved and the table has a row for it.
    sStartVoice = ZT_PlayerPrefs::getData(ZT_PlayerPrefs::QUEST_START_VOICE, Text(""));
    if (const auto usual = gameData().dicM_CharaSound->get(ZT_Def::VO_DEPARTURE); usual && sStartVoice.empty())
        sStartVoice = replaceAll(usual->SE_NAME, "{0}", character);
    ZT_Sound::loadAudioClip_notUnload(sStartVoice);
}

// Gives the finished setup one update of its own before the fade begins, with the page already
// switched on.
void QuestResult::_updateFrameWait() {
    goQuestResult->setActive(true);
    ZT_Loading::startFadeIn();
    ePhase = E_PHASE::FADE_IN;
}

void QuestResult::_updateFadeIn() {
    if (ZT_Loading::isFade()) return;
    // Requested once the fade is over, so that the work doesn't disturb it. The result starts
    // without waiting for these bundles.
    for (const Text& name : bundlesOfTheWayHome()) ZT_ApiAssetMng::load(name, {});
    ePhase = E_PHASE::RESULT;
}

// The path starts at `goLayout` and must lead to an object with a `Label`; neither is checked.
void QuestResult::write(std::string_view path, const Text& text) const { goLayout->child(path)->get<Label>()->setText(text); }

// --- going ---

void QuestResult::_onClick() {
    using enum E_SUB_RESULT_PHASE;
    // Also swallows a second click after `leave`, since the phase is FADE_OUT by then and the fade
    // would otherwise start again.
    if (ePhase != E_PHASE::RESULT) return;
    if (eSubResultPhase == LV_UP) {
        skipGauge();
    } else if (eSubResultPhase == GET_CARD) {
        skipItems();
    } else if (eSubResultPhase == FRIEND_REQUEST && eSubFriendPhase == E_SUB_FRIEND_PHASE::FRIEND_REQUEST) {
        leave();
    } else if (eSubResultPhase != RESULT_WAIT) {
        // Catches the steps that can't be skipped, such as RELEASE_CHARA, and the friend pages
        // other than the request itself, such as FRIEND_INFO. Returning here also leaves out the
        // click sound.
        return;
    } else if (ZT_User::Status()->IS_TUTORIAL_DONE != 0) {
        eSubResultPhase = FRIEND_REQUEST;
        goQuestResult->setActive(false);
        showFriendRequest(true);
    } else {
        // In the first lesson the friend page is left out: the filter fades in and the talk takes
        // over. Since `ePhase` is no longer RESULT, further clicks do nothing.
        AnalyticsMng::SendAnalytics(AnalyticsMng::TutorialResult);
        goTutorialFilter->setActive(true);
        goTutorialFilter->get<ZT_DrawStyle>()->startActIn();
        ePhase = E_PHASE::FADE_TUTORIAL;
    }
    ZT_Sound::playClick();
}

// Shared by the friend page and the end of the lesson. The fade is started before the phase
// changes, so `_updateFadeOut` has one to wait for.
void QuestResult::leave() {
    ZT_Loading::startFadeOut();
    ePhase = E_PHASE::FADE_OUT;
}

void QuestResult::_updateFadeOut() {
    if (ZT_Loading::isFade()) return;
    // Cleared on the way out, so that the next result doesn't find the text of this one.
    ZT_GameMaster::getInstance().sClearUserExResult = "";
    // Has to happen before `changeScene`, while this scene still has the bundles it loaded for the
    // next.
    for (const Text& name : bundlesOfTheWayHome()) AssetBundleMng::carryOver(name);
    // Keeps a further update from asking for the scene change a second time.
    ePhase = E_PHASE::MAX;
    ZT_GameMain::changeScene(ZT_GameMain::HOME);
}

// --- the end of the first lesson ---

void QuestResult::_updateFadeTutorial() {
    // The talk waits until the filter has finished its animation.
    if (goTutorialFilter->get<ZT_DrawStyle>()->isDrawAnim()) return;
    ZT_Navigation::drawNavigation("TutorialSecond01", "");
    ePhase = E_PHASE::TUTORIAL;
}

void QuestResult::_updateTutorial() {
    using enum E_SUB_TUTORIAL_PHASE;
    // One gate for the three steps: nothing goes on while a talk is loading or a tip or window is
    // still open.
    if (ZT_Navigation::isLoading() || ZT_TipsMng::isDraw() || ZT_WindowMng::isDrawWindow()) return;
    // The state names what has just ended, not what comes next. When the first talk is over,
    // START_TALK opens the name entry; when that is closed, INPUT_NAME starts the last talk; after
    // it END_TALK leaves the scene.
    switch (eSubTutorialPhase) {
        case START_TALK:
            object().getOrAdd<FirstNameEntry>()->open();
            eSubTutorialPhase = INPUT_NAME;
            return;
        case INPUT_NAME:
            ZT_Navigation::drawNavigation("TutorialSecondEnd", "");
            eSubTutorialPhase = END_TALK;
            return;
        case END_TALK: return leave();
    }
}
