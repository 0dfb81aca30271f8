/*
 * Runs the quest scene from its creation until the next scene is called. wake builds the parts,
 * and update then carries out the present phase before updating the pieces and the display. After
 * the setup, START places the camera, TALK waits for the opening lesson and FADE_IN reveals the
 * board; from then on PLAY and BATTLE alternate until _leave begins the fade-out. Speed,
 * visibility and debug switches are kept here and passed on to the parts.
 */
#include "quest/board/Quest.h"

#include "battle/BattleLook.h"
#include "battle/ZT_BattleCountDown.h"
#include "battle/ZT_BattleEffect.h"
#include "battle/ZT_BattleMaster.h"
#include "core/AssetBundleMng.h"
#include "core/ZT_CommonText.h"
#include "core/ZT_Config.h"
#include "core/ZT_Loading.h"
#include "core/ZT_Master.h"
#include "data/ZT_GameData.h"
#include "data/ZT_PlayerPrefs.h"
#include "data/ZT_User.h"
#include "engine/draw/Camera.h"
#include "engine/object/Time.h"
#include "net/ZT_ApiMng.h"
#include "quest/battle/Battle.h"
#include "quest/battle/ZT_BattleCircle.h"
#include "quest/battle/ZT_BattleItem.h"
#include "quest/battle/ZT_QuestDeck.h"
#include "quest/board/hud/ZT_QuestFryMess.h"
#include "quest/board/hud/ZT_QuestRanking.h"
#include "quest/board/hud/ZT_QuestUI.h"
#include "quest/board/pieces/ZT_Character.h"
#include "quest/board/pieces/ZT_QuestEnemy.h"
#include "quest/board/pieces/ZT_QuestItem.h"
#include "ui/guidance/ZT_Navigation.h"
#include "ui/guidance/ZT_ShakeObject.h"
#include "ui/guidance/ZT_TipsMng.h"

REGISTER(Quest)

Ref<Quest> Quest::find() {
    Ref<Object> go = Object::find("Quest");
    // Null when no object of that name exists, so callers must check the result.
    return go ? go->get<Quest>() : nullptr;
}

void Quest::wake() {
    SceneBase::wake();
    ZT_Master::setSceneNum(ZT_Master::E_SCENE_NUM::QUEST_MAP);
    Time::setFrameRate(ZT_Def::frameRateOf(ZT_PlayerPrefs::getData(ZT_PlayerPrefs::CONFIG_QUEST_QUALITY, 2.f)));
    fGraohucScaleGap = BattleLook::graphicScale();
    cCamUI = Object::find("Front_Camera")->get<Camera>();
    cCam3d = child("Camera/Camera")->get<Camera>();
    // A setting that can't be read as a number counts as 0.
    nMaxScore = readInt(ZT_CommonSetting::Get("QUEST_MAX_SCORE")).value_or(0);
    _createParts();
    ZT_Loading::drawProgressBar();
    ZT_Loading::setBarCount(0);
}

void Quest::_createParts() {
    cTelop = make<ZT_Telop>();
    cTelop->init();
    cMap = make<ZT_Map>();
    cQuestItem = make<ZT_QuestItem>();
    cChara = make<ZT_Character>(*this);
    cEnemy = make<ZT_QuestEnemy>(*this);
    cBattle = make<Battle>(*this);
    cCircle = make<ZT_BattleCircle>(*this);
    cQuestDeck = make<ZT_QuestDeck>(*this);
    cBattleEffect = make<ZT_BattleEffect>();
    cBattleItem = make<ZT_BattleItem>();
    cBattleCountDown = make<ZT_BattleCountDown>();
    cQuestUI = make<ZT_QuestUI>();
    cQuestUI->init();
    cFryMess = make<ZT_QuestFryMess>();
    cRankPoint = make<ZT_QuestRanking>();
    cRankPoint->init();
    // Comes last, since the references handed over would still be null before the parts are made.
    setParts({cBattle, cQuestDeck, cEnemy, cChara, cCircle, cBattleCountDown, cBattleEffect, cFryMess, cTelop, cQuestUI});
}

void Quest::start() {
    ZT_Loading::reset();
    ZT_Loading::drawProgressBar();
    ZT_Navigation::setupTipsList(ZT_GameData::getInstance().listM_TipsList, false);
    ZT_Navigation::drawTips();
}

/// The parts go with the scene, which holds the only references to them.
void Quest::onDestroy() { cTelop->release(); }

void Quest::update() {
    // The viewport is copied before the ratio is taken, so that both views are measured with the
    // same one.
    cCam3d->viewport = cCamUI->viewport;  // with the same bars on a wide screen
    fCamRatio = cCam3d->view().height / cCamUI->view().height;
    // The phases run in the order START, TALK, FADE_IN, PLAY, which is not that of the
    // enumeration. DATA_LOAD, GOAL, DEBUG_CLEAR_API and MAX do nothing here.
    switch (ePhase) {
        case E_PHASE::SETUP: _updateSetup(); break;
        case E_PHASE::FADE_IN: _updateFadeIn(); break;
        case E_PHASE::START: _updateStart(); break;
        case E_PHASE::TALK: _updateTutorialTalk(); break;
        case E_PHASE::PLAY: _updatePlay(); break;
        case E_PHASE::BATTLE: _updateBattle(); break;
        case E_PHASE::FADE_OUT: _updateFadeOut(); break;
        default: break;
    }
    cChara->update();
    cQuestItem->update();
    cEnemy->update();
    cCircle->update();
    cFryMess->update();
    cTelop->update();
    cQuestUI->update();
}

void Quest::_updateStart() {
    cTelop->setParent(goLayout->child("Telop"));
    // Looked up while the battle UI is still active; it is then hidden until a battle starts.
    cEnemy->setParent(cQuestUI->goBattleUI->child("Enemy"));
    cQuestUI->goBattleUI->setActive(false);

    // A player at x = 4 puts the camera at 6. The same point becomes the origin for its shaking.
    const float x = cChara->getWorldPos(nPlayerId).x + X_OFFSET_CAM_POS;
    vecCamOriginPos = {x, 3.5f, -20};
    cCam3d->get<ZT_ShakeObject>()->setPos_origin(vecCamOriginPos);
    goCameraObject->setPosition({x, -3, 10});

    if (ZT_User::Status()->IS_TUTORIAL_DONE == 0) {
        ZT_Navigation::drawNavigation("Tutorial01", "");
        ZT_Loading::hideProgressBar();
    }
    // Gets through unforced the first time, as fSpeedPrev starts at 0 and fSpeed at 1.
    switchQuestSpeed(false);
    cQuestUI->setSpeedBtn(fSpeed, bAuto);
    ePhase = E_PHASE::TALK;
}

void Quest::_updateTutorialTalk() {
    // Passed at once when no lesson, tip or window is open, so quests without a tutorial take this
    // way too.
    if (ZT_Navigation::isLoading() || ZT_TipsMng::isDraw() || ZT_WindowMng::isDrawWindow()) return;
    if (!cChara->isLoadComplete(nPlayerId)) return;
    playStageBgm();
    // The board is shown and its music started before the fade-in, which then uncovers a complete
    // picture. That is also why the player's character must have loaded.
    _drawChange(true);
    ZT_Loading::startFadeIn();
    ePhase = E_PHASE::FADE_IN;
}

void Quest::_updateFadeIn() {
    if (!ZT_Loading::isFade()) ePhase = E_PHASE::PLAY;
}

// Only notes the destination and starts the fade; the scene changes in _updateFadeOut.
void Quest::_leave(ZT_GameMain::E_SCENE eScene) {
    eNextScene = eScene;
    ZT_Loading::startFadeOut();
    ePhase = E_PHASE::FADE_OUT;
}

void Quest::_updateFadeOut() {
    // A request still under way holds the change back, as its answer can affect where _nextScene
    // goes.
    if (ZT_ApiMng::isConnect() || ZT_Loading::isFade()) return;
    _nextScene();
    AssetBundleMng::unload(ZT_QuestDef::ASSETBUNDLE_PATH_BATTLE_PREFABS);
    AssetBundleMng::unload(ZT_QuestDef::ASSETBUNDLE_PATH_BATTLE_EFFECT);
    ePhase = E_PHASE::MAX;  // nothing more until the next scene has come
}

/// The result needs the report. Who has given that up finds the run again from the title.
void Quest::_nextScene() {
    if (eNextScene == ZT_GameMain::QUEST_RESULT && cL_TempStatus->QUEST_START_FLAG != 0) return ZT_GameMain::changeScene(ZT_GameMain::TITLE);
    // The return above skips this, which leaves the run's local data in place on the way to the
    // title. Every other way out removes it.
    ZT_BattleMaster::removeQuestLocalData();
    ZT_GameMain::changeScene(eNextScene);
}

void Quest::switchQuestSpeed(bool bForced) {
    // Without force, the parts are told only of a change. Parts that must hear the speed again
    // although it is the same, as at the start of a battle, need bForced.
    if (!bForced && fSpeed == fSpeedPrev) return;
    cChara->switchSpeed(fSpeed);
    cEnemy->switchSpeed(fSpeed);
    cTelop->switchBattleSpeed(fSpeed);
    cBattleItem->switchBattleSpeed(fSpeed);
    cBattleEffect->switchBattleSpeed(fSpeed);
    cQuestDeck->switchBattleSpeed(fSpeed);
    cChara->switchBattleSpeed(fSpeed);
    cEnemy->switchBattleSpeed(fSpeed);
    fSpeedPrev = fSpeed;
}

void Quest::_drawChange(bool bDraw) {
    cChara->setActive(nPlayerId, bDraw);
    // Goes by the lists of what is left, so taken items and beaten enemies stay hidden when the
    // board returns.
    for (int nId : listItemId) cQuestItem->setActive(nId, bDraw);
    for (int nId : listEnemyId) cEnemy->setActive(nId, bDraw);
    for (int nId : listFriendId) cChara->setActive(nId, bDraw);
}

bool Quest::isDebug(E_DEBUG eSwitch) const { return bDebugMode[eSwitch] && ZT_Master::isVersion_enableDebug(); }

void Quest::playStageBgm() {
    const bool isEvent = ZT_Config::getInstance().nEventFlag != 0;
    // While an event flag is set, the path gets a suffix: "Stage/A" becomes "Stage/A_Music".
    ZT_BattleMaster::playBgm(cLTempStage->NOTE_LV, cLTempStage->RESOURCES_PATH + (isEvent ? "_Music" : ""));
}
