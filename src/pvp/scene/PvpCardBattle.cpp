/*
 * Replays a match that is already decided, entry by entry from its log, and then reports it.
 * ePhase leads from setup and loading through the fade into DRAW, then through the fade out to the
 * report. Within DRAW, LOG_LOAD and LOG_PLAY alternate: the page reads an entry, cPlayer acts it
 * out, and _finish ends the loop. The page holds the times that set the pace, and other parts read
 * them from it.
 */
#include "pvp/scene/PvpCardBattle.h"

#include "core/ZT_CommonText.h"
#include "core/ZT_Def.h"
#include "core/ZT_Loading.h"
#include "core/ZT_Sound.h"
#include "data/ZT_GameData.h"
#include "data/ZT_LocalData.h"
#include "data/records/Player.h"
#include "engine/ui/Image.h"
#include "home/Home.h"
#include "net/ZT_ApiAssetMng.h"
#include "net/ZT_ApiMng.h"
#include "pvp/MatchLook.h"
#include "pvp/MatchRequests.h"
#include "pvp/scene/MatchShow.h"
#include "pvp/scene/MatchSide.h"

REGISTER(PvpCardBattle)

void PvpCardBattle::start() {
    cPlayer.init(*this);
    cFryMess = make<ZT_PvpFryMess>();
    cEffect = make<ZT_PvpEffect>(*this);
    cTelop = make<ZT_PvpTelop>();
    goButton = child("NextButton");
    goSpdButton = child("SpeedButton");
    ZT_Loading::reset();
    ZT_Loading::drawProgressBar();
    ePhase = E_PHASE::SETUP;
}

void PvpCardBattle::update() {
    switch (ePhase) {
        case E_PHASE::SETUP:
            return _setup();
        case E_PHASE::WAIT:
            return _updateWait();
        case E_PHASE::ACT_IN:
            if (ZT_Loading::isFade()) return;
            ePhase = E_PHASE::DRAW;
            return Home::PlayHomeBGM();
        case E_PHASE::DRAW:
            return _updateDraw();
        case E_PHASE::ACT_OUT:
            // _report moves the phase on at once, so it runs a single time, after the fade and
            // after any window has closed.
            if (!ZT_Loading::isFade() && !ZT_WindowMng::isDrawWindow()) _report();
            return;
        case E_PHASE::HIDE:
            // bReporting falls only with a successful reply, so a failed report holds the page
            // here. An edited match never raises it and passes straight on to the result.
            if (bReporting || ZT_ApiMng::isConnect()) return;
            _markReported();
            ePhase = E_PHASE::NONE;
            return cPvp->changePage(PvpMain::E_PAGE::RESULT);
        default:
            return;
    }
}

// --- getting ready ---

void PvpCardBattle::_setup() {
    // Comes first, because it also fills in the times that the effects copy.
    _setPace(false);
    cPvp->showBackground("live_background");
    const Ref<L_TEMP_PVP_OPPENENT> opponent = cPvp->opponent();
    for (auto& user : cPvp->listPvpUser) {
        // The id from setupDeck is stored and handed straight on to createDeckArea; the lines
        // below then rely on back() being this same player.
        cPlayer.createDeckArea(listPlayerId.emplace_back(cPlayer.setupDeck(*user, cPvp->listPvpDeck)), &object());
        // The own name comes from the player's status, a rival's from the opponent record, or from
        // a general text when there is no record.
        const Text sName = user->TEAM_ID == 1 ? gameData().cU_Status->USER_NAME : opponent ? opponent->FRIEND_NAME : ZT_CommonText::Get("PvpRival");
        cPlayer.listPlayer.back().goDeckArea->get<MatchSide>()->introduce(sName, *user);
    }
    // The deck areas were added just now, so these three are moved to the end of the child order
    // again.
    for (const char* name : {"Crowd", "SpeedButton", "NextButton"}) child(name)->setLast();
    cEffect->setup(&object());
    cFryMess->setup(&object());
    cTelop->setup(&object());
    cTelop->loadAll();
    cTelop->setParent();
    for (const char* name : {"se_shot", "se_match_start"}) ZT_Sound::loadAudioClip_notUnload(name);
    goButton->setActive(false);
    ePhase = E_PHASE::WAIT;
}

// May be called in the middle of the replay. cEffect copies the times on each update, so effects
// already in flight change speed too.
void PvpCardBattle::_setPace(bool bFast) {
    bSkip = bFast;
    fTimeRatioMax = bFast ? 0.2f : ZT_PvPDef::TIME_RATIO_MAX;
    fTimeDrawText = bFast ? 0.2f : 0.5f;
    fTimeEffectMove = bFast ? 0.2f : ZT_PvPDef::TIME_MOVE_EFFECT;
    fTimeDamageShake = bFast ? 0.1f : ZT_PvPDef::TIME_DAMAGE_SHAKE;
    goSpdButton->get<Image>()->setSprite(MatchLook::picture(bFast ? "speed2_button_on" : "speed_button"));
}

void PvpCardBattle::_updateWait() {
    constexpr float cardsToLoad = 6;
    // With 2 downloads open and the current one at 50, this gives (400 + 50) / 6 = 75. More than 6
    // open ones would make it negative, which the clamp below turns into 0.
    const float percent = (100 * (cardsToLoad - float(ZT_ApiAssetMng::getConnectCount())) + ZT_ApiAssetMng::getProgressValue()) / cardsToLoad;
    ZT_Loading::setBarCount(std::clamp(int(percent), 0, 100));
    if (ZT_ApiAssetMng::isConnect()) return;
    // Finished downloads are not enough: the fade also waits until both figures wear their
    // costumes.
    for (auto& player : cPlayer.listPlayer)
        if (!player.goDeckArea->get<MatchSide>()->isDressed()) return;
    ZT_Loading::setBarCount(100);
    _gotoFadeIn();
}

// --- the replay ---

void PvpCardBattle::_updateDraw() {
    switch (eSubPhaseDraw) {
        case E_SUB_PHASE_DRAW::TELOP_START:
            cTelop->play(ZT_PvpTelop::START);
            ZT_Sound::loadPlaySE("se_match_start");
            eSubPhaseDraw = E_SUB_PHASE_DRAW::LOG_LOAD;
            break;
        case E_SUB_PHASE_DRAW::LOG_LOAD:
            // The first entry waits for the opening caption; for later ones it has long been
            // complete.
            if (cTelop->isAnimComplete()) _loadLog();
            break;
        case E_SUB_PHASE_DRAW::LOG_PLAY:
            _playLog();
            break;
        case E_SUB_PHASE_DRAW::LOG_END:
            break;
    }
    // Runs in all sub-phases, LOG_END included, so that the last effects and the closing caption
    // play to their end.
    cFryMess->update();
    cEffect->update();
    cTelop->update();
}

/// A log without an end, as a damaged one is, ends in a draw.
void PvpCardBattle::_loadLog() {
    // nLogCount keeps its place between calls, and entries of the kind GROUP_STATUS are passed
    // over. If entries 0 and 1 are such and 2 is not, the first call plays 2 and leaves the count
    // at 3.
    const ListOf<L_TEMP_PVP_LOG>& log = *cPvp->listPvpLog;
    while (nLogCount < std::ssize(log) && log[nLogCount]->LOG_TYPE == int(ZT_PvPDef::E_LOG::GROUP_STATUS)) ++nLogCount;
    if (nLogCount == std::ssize(log)) return _finish(ZT_PvPDef::E_ISSUE_STATE::DRAW);
    const L_TEMP_PVP_LOG& entry = *log[nLogCount++];
    nLogType = entry.LOG_TYPE;
    nLogInfo.clear();
    // An unreadable field becomes -1 rather than being dropped, so the others keep their
    // positions: "3,x,7" gives 3, -1, 7.
    for (const Text& field : split(entry.LOG_DATA, ",")) nLogInfo.push_back(readInt(field).value_or(-1));
    cPlayer.setupPlaylog(nLogType, nLogInfo);
    eSubPhaseDraw = E_SUB_PHASE_DRAW::LOG_PLAY;
}

void PvpCardBattle::_playLog() {
    using namespace ZT_PvPDef;
    cPlayer.playLog();
    // Called on every frame until cPlayer has finished the entry. Entries that end the match are
    // also played out before _finish.
    if (!cPlayer.isWait()) return;
    if (nLogType == int(E_LOG::DRAW)) return _finish(E_ISSUE_STATE::DRAW);
    // The first field names the winning team: 1 is a win for the player, and anything else, or no
    // field, a loss.
    if (nLogType == int(E_LOG::WINNER)) return _finish(!nLogInfo.empty() && nLogInfo[0] == 1 ? E_ISSUE_STATE::WIN : E_ISSUE_STATE::LOSE);
    eSubPhaseDraw = E_SUB_PHASE_DRAW::LOG_LOAD;
}

void PvpCardBattle::_finish(ZT_PvPDef::E_ISSUE_STATE eIssue) {
    const bool bWon = eIssue == ZT_PvPDef::E_ISSUE_STATE::WIN, bLost = eIssue == ZT_PvPDef::E_ISSUE_STATE::LOSE;
    cPvp->eIssie = eIssue;
    for (auto& player : cPlayer.listPlayer) {
        const bool isNear = player.cLPvpUser->TEAM_ID == 1;
        // The far side gets the two flags swapped. In a draw both are false on either side.
        player.goDeckArea->get<MatchSide>()->showEnd(isNear ? bWon : bLost, isNear ? bLost : bWon);
    }
    cTelop->play(ZT_PvpTelop::FINISH);
    ZT_Sound::loadPlaySE("se_match_finish");
    ZT_Sound::loadPlayCharaSE(ZT_Def::VO_PVP_FINISH);
    // Hidden since _setup; onClick still ignores it until the closing caption is complete.
    goButton->setActive(true);
    eSubPhaseDraw = E_SUB_PHASE_DRAW::LOG_END;
}

void PvpCardBattle::onClick(const Ref<Object>& go) {
    // The speed button works in any phase, whereas going on needs DRAW and a finished caption.
    const bool goesOn = go == goButton && ePhase == E_PHASE::DRAW && cTelop->isAnimComplete();
    if (go != goSpdButton && !goesOn) return;
    ZT_Sound::playClick();
    goesOn ? _gotoFadeOut() : _setPace(!bSkip);
}

// --- the report ---

void PvpCardBattle::_report() {
    // Moved on before the check below, so that an edited match, which is not reported, also
    // reaches HIDE.
    ePhase = E_PHASE::HIDE;
    if (gameData().cL_TempPvpStatus->IS_EDIT != 0) return;
    const Ref<L_TEMP_PVP_STATUS> stored = ZT_LocalData::loadFirst<L_TEMP_PVP_STATUS>();
    // The stored status is preferred; the one in memory serves when nothing is stored.
    const L_TEMP_PVP_STATUS& status = stored ? *stored : *gameData().cL_TempPvpStatus;
    // Raised before sending, so that a reply arriving during the call is not overwritten.
    bReporting = true;
    ZT_ApiMng::send(make<ClearPvpAPI>(status.DECK_ID, status.PLAYER_ID, cPvp->listPvpLog, cPvp->listPvpDeck, cPvp->listPvpUser, status,
                                      bind(this, &PvpCardBattle::_onClearPvpAPI)));
}

/// Who gives the report up and goes to the title can resume the match.
void PvpCardBattle::_onClearPvpAPI(bool bOk) {
    if (!bOk) return;
    bReporting = false;
    const L_TEMP_PVP_STATUS& status = *gameData().cL_TempPvpStatus;
    // With the season still running there is nothing more to do: HIDE sees the lowered flag and
    // opens the result.
    if (status.IS_HOLDING != 0) return;
    ZT_WindowMng::tell("Win_Pvp_NotHolding", "", status.ERR_MESSAGE, bind(this, &PvpCardBattle::onWindowClick), "OK", false);
    // Stops HIDE from going on to the result page; the window's OK marks the match and leads home
    // instead.
    ePhase = E_PHASE::NONE;
}

void PvpCardBattle::onWindowClick(const Ref<Object>& goWindow, ZT_WindowMng::E_BTN_TYPE) {
    if (goWindow->name() != "Win_Pvp_NotHolding") return;
    ZT_WindowMng::closeWindow(0);
    _markReported();
    cPvp->setNextScene(ZT_GameMain::HOME);
}

void PvpCardBattle::_markReported() {
    // 2 replaces the 1 set by the menu at the start, and saving it keeps the mark beyond this
    // scene.
    gameData().cL_TempPvpStatus->IS_PLAYING = 2;
    ZT_LocalData::saveData(gameData().cL_TempPvpStatus);
}
