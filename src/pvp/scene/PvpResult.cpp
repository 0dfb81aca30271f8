/*
 * Shows the outcome of a match and leads the player out of the scene. update() fills the page
 * under the cover, waits for the fade-in, plays the closing sound once and then lets onClick()
 * act. The end button either fades out at once or first opens the question about friendship, whose
 * answers come back through onWindowClick(). Each way out passes through ACT_OUT and HIDE, and
 * from there the scene is asked for HOME.
 */
#include "pvp/scene/PvpResult.h"

#include "core/ZT_CommonText.h"
#include "core/ZT_Config.h"
#include "core/ZT_Def.h"
#include "core/ZT_Loading.h"
#include "core/ZT_Master.h"
#include "core/ZT_Sound.h"
#include "data/ZT_GameData.h"
#include "data/ZT_LocalData.h"
#include "net/ZT_ApiMng.h"
#include "pvp/MatchLook.h"
#include "pvp/ZT_PvpMaster.h"
#include "social/friends/FriendRequests.h"
#include "social/friends/FriendState.h"

REGISTER(PvpResult)

namespace {
bool isRelation(int nState) { return nState == FriendState::Friend || nState == FriendState::Apply || nState == FriendState::Applied; }

/// The table of friends may hold the result of a search by now, so the opponent's own row counts too.
bool isAcquainted(const L_TEMP_PVP_OPPENENT& opponent) {
    // The id alone isn't enough: a row that merely turned up in a search has none of the three
    // states and doesn't stop the offer.
    for (auto& row : gameData().listL_Friend)
        if (row->USER_ID == opponent.USER_ID && isRelation(row->STATE_ID)) return true;
    return isRelation(opponent.STATE_ID);
}
}  // namespace

void PvpResult::update() {
    // SETUP and HIDE come before the test of the fade because neither waits for one: the first
    // starts the fade-in itself, the second follows a fade-out that has ended.
    if (ePhase == E_PHASE::SETUP) return _setup();
    if (ePhase == E_PHASE::HIDE) return cPvp->setNextScene(ZT_GameMain::HOME);
    if (ZT_Loading::isFade()) return;
    if (ePhase == E_PHASE::ACT_OUT) ePhase = E_PHASE::HIDE;
    if (ePhase != E_PHASE::ACT_IN) return;
    ePhase = E_PHASE::DRAW;
    ZT_Sound::loadPlaySE(cPvp->eIssie == ZT_PvPDef::E_ISSUE_STATE::WIN ? "se_end_win" : "se_end_lose");
}

void PvpResult::_setup() {
    ZT_GameData& data = gameData();
    const bool isDevelopment = ZT_Master::isVersion({ZT_Master::E_VERSION::V_0_0_60});
    child("EditButton")->setActive(isDevelopment && data.cL_TempPvpStatus->IS_EDIT != 0);
    child("LogButton")->setActive(isDevelopment);
    // Must come before _showIssue(), because opponent() looks for the PLAYER_ID of the registry's
    // status.
    if (const auto stored = ZT_LocalData::loadFirst<L_TEMP_PVP_STATUS>()) data.cL_TempPvpStatus->copy(*stored);
    if (data.listL_Friend->empty()) data.copyParams(ZT_LocalData::loadData<L_FRIEND>());

    cPvp->showBackground("ZT_SP_PvpBackground");
    for (auto [path, sprite] : {std::pair{"Title", "title_img"}, {"Result/Base", "main_bg"}, {"Result/Label", "result_title"},
                                {"Reward/Base", "main_bg"}, {"Reward/Label", "result_item"}})
        MatchLook::dress(object(), path, sprite);
    _showIssue();
    ZT_Loading::hideProgressBar();
    _gotoFadeIn();
}

void PvpResult::_showIssue() {
    using namespace ZT_PvPDef;
    const Ref<L_TEMP_PVP_OPPENENT> opponent = cPvp->opponent();
    // Only WIN counts as won. A draw gets the picture of a defeat, and its sound in update(), but
    // keeps its own words from MESS_ISSUE.
    const bool bWon = cPvp->eIssie == E_ISSUE_STATE::WIN;
    const Text sName = opponent ? opponent->FRIEND_NAME : ZT_CommonText::Get("PvpRival");
    MatchLook::write(object(), "Result/Issue", format(MESS_OPPENENT_ISSUE, sName, MESS_ISSUE[int(cPvp->eIssie)]));
    MatchLook::dress(object(), "Result/Issue_image", bWon ? "result_win" : "result_lose");
    child("Cheers")->setActive(bWon);
    child("Reward")->setActive(bWon && opponent);
    // Without a reward panel the result stands alone and is moved to {0, 20}. This also keeps
    // paramsOf() below from being given an opponent that is none.
    if (!bWon || !opponent) return child("Result")->setAnchoredPosition({0, 20});
    MatchLook::showReward(*child("Reward"), MatchLook::paramsOf(*opponent));
    MatchLook::write(object(), "Reward/Caution", MESS_REWARD_CAUTON);
}

void PvpResult::onClick(const Ref<Object>& go) {
    // Taps count only after the fade-in and while no window is open, so the end button can't start
    // a second fade-out or a second question.
    if (ePhase != E_PHASE::DRAW || ZT_WindowMng::isDrawWindow()) return;
    ZT_Sound::playClick();
    if (go->name() == "EndButton") _end();
    if (go->name() == "LogButton") ZT_PvpMaster::drawLogWindow(cPvp->listPvpLog);
    if (go->name() == "EditButton") cPvp->changePage(PvpMain::E_PAGE::DEBUG_EDIT);
}

void PvpResult::_end() {
    using namespace ZT_WindowMng;
    const Ref<L_TEMP_PVP_OPPENENT> opponent = cPvp->opponent();
    // There is nobody to ask if the opponent is no longer known, and no need to ask a friend or
    // someone with a request pending in either direction.
    if (!opponent || isAcquainted(*opponent)) return _gotoFadeOut();
    WinParams dicParam = MatchLook::paramsOf(*opponent);
    dicParam.set(KEY_L_BTN, "いいえ");
    dicParam.set(KEY_R_BTN, "はい");
    dicParam.set(KEY_SE_L_CLICK, ZT_Def::SE_CLICK_CANCEL);
    dicParam.set(KEY_SE_R_CLICK, ZT_Def::SE_CLICK_OK);
    const OnButtonClick onPress = bind(this, &PvpResult::onWindowClick);
    addLoadPrefab(CHANGE, "Win_PvpFriendRequest", MatchLook::WINDOW_PATH, dicParam, {.right = onPress, .left = onPress});
}

void PvpResult::onWindowClick(const Ref<Object>& goWindow, ZT_WindowMng::E_BTN_TYPE eType) {
    // Both buttons of the question and the button of the later message arrive here. Only ONE on
    // the question sends a request; everything else closes the window and fades out.
    if (goWindow->name() == "Win_PvpFriendRequest" && eType == ZT_WindowMng::ONE) {  // it stays until the answer takes its place
        const int nFriendId = gameData().cL_TempPvpStatus->PLAYER_ID;
        ZT_ApiMng::send(make<ApplyUserFriendAPI>(nFriendId, FriendState::Apply, bind(this, &PvpResult::_onApplyUserFriendAPI)));
        return;
    }
    ZT_WindowMng::closeWindow(0);
    _gotoFadeOut();
}

void PvpResult::_onApplyUserFriendAPI(bool bOk) {
    // A failed request changes nothing here: the phase stays DRAW and the page doesn't fade out.
    if (!bOk) return;
    const Text sMessage = ZT_CommonText::Get(FriendStatus::messageOf(ZT_Config::getInstance().STATUS, "Message_ApplyFriend"));
    // The message returns to onWindowClick() under another window name, so confirming it leaves
    // the page instead of sending the request again.
    ZT_WindowMng::tell("Win_Frined_Error", "", sMessage, bind(this, &PvpResult::onWindowClick), "OK", false);
}
