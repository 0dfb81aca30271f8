// Those who were met in the quest, and the way into it once more.

#include "core/AudioMng.h"
#include "core/ZT_CommonText.h"
#include "core/ZT_GameMain.h"
#include "core/ZT_GameMaster.h"
#include "core/ZT_Loading.h"
#include "core/ZT_Sound.h"
#include "data/ZT_LocalData.h"
#include "data/ZT_User.h"
#include "data/records/Quests.h"
#include "engine/assets/Template.h"
#include "engine/base/Format.h"
#include "engine/input/Pointer.h"
#include "net/ZT_ApiAssetMng.h"
#include "net/ZT_ApiMng.h"
#include "quest/board/Quest.h"
#include "quest/departure/QuestDeparture.h"
#include "quest/result/QuestResult.h"
#include "quest/stamina/StaminaRecovery.h"
#include "social/friends/FriendRequests.h"
#include "social/friends/ZT_Friend.h"

namespace {
constexpr int mostStrangers = 4;

// Zero if three things hold: it is no event quest, the setting can be read, and the player's level
// is not above it. With a limit of 10, level 10 pays nothing and level 11 pays USE_STAMINA.
// Without a readable setting the full price stands.
int staminaForRetry(const L_TEMP_PREPARE& quest) {
    const auto freeUpTo = readInt(ZT_CommonSetting::Get("NO_STM_USER_LV_LIMIT"));
    return quest.IS_EVENT != 1 && freeUpTo && ZT_User::GetUserLevel() <= *freeUpTo ? 0 : quest.USE_STAMINA;
}
}  // namespace

// --- the view ---

void QuestResult::setupFriendRequest() {
    ZT_GameMaster& master = ZT_GameMaster::getInstance();
    master.TargetMode = FriendMode::QuestClear;
    const auto strangers = ZT_Friend::GetQuestClearFriend(mostStrangers);
    goFriendList = instantiate("Graphics/Result/Prefab/FriendList", goFriendRequest);
    goFriendList->get<FriendList>()->listFriend = strangers;
    // Without strangers the text speaks of the points alone. The same test shows the guide below,
    // so an empty list still leaves something to read.
    const char* thanks = strangers->empty() ? "Message_QuestResult_YellPoint" : "Message_QuestResult_YellPoint_WithFriend";
    write("FriendRequest/Info/Text", ZT_CommonText::Get(thanks, master.nUserEventQuestYellPoint));
    write("FriendRequest/ExResult/Text", master.sClearUserExResult);
    goFriendRequest->child("ExResult")->setActive(!master.sClearUserExResult.empty());
    goFriendRequest->child("Guide")->setActive(strangers->empty());
    // Shown with none, one or two strangers, hidden from three on.
    goFriendRequest->child("Cheer")->setActive(strangers->size() <= 2);  // where the rows leave room
}

// Hiding turns off the quest button as well, but showing leaves that button to
// _drawOnemoreButton(), as another try may be impossible. Showing also sets the phase to
// FRIEND_REQUEST, which _onQuestClick() insists on. Hiding leaves the phase as it is, so the
// caller has to set the next one.
void QuestResult::showFriendRequest(bool isShown) {
    for (auto& part : {goFriendRequest, goOkButton}) part->setActive(isShown);
    if (!isShown) return goQuestButton->setActive(false);
    _drawOnemoreButton();
    ZT_GameMaster::getInstance().TargetMode = FriendMode::QuestClear;
    eSubFriendPhase = E_SUB_FRIEND_PHASE::FRIEND_REQUEST;
    Pointer::ignoreRepeats();
}

// Reads the stored row anew each time, which replaces one that setPrepare() has put there. Without
// a stored row, neither the button nor cL_TempPrepare is touched.
void QuestResult::_drawOnemoreButton() {
    const auto prepared = ZT_LocalData::loadFirst<L_TEMP_PREPARE>();
    if (!prepared) return;
    cL_TempPrepare = prepared;
    goQuestButton->setActive(canPlayAgain());
}

// Needs cL_TempPrepare, which the caller has just filled. A single stone counts as payment,
// because _onQuestClick() offers a recovery to those short of stamina. A limit that is exactly
// reached still counts as room: 100 cards with a maximum of 100 pass.
bool QuestResult::canPlayAgain() const {
    const L_TEMP_PREPARE& quest = *cL_TempPrepare;
    const auto event = ZT_LocalData::loadFirst<M_EVENT>({{"EVENT_ID", quest.AREA_ID}});
    const bool wasLastTry = event && event->REMAINING_COUNT == 1;  // as counted before this one
    const bool canPay = ZT_User::GetUserStamina() >= quest.USE_STAMINA || ZT_User::GetUserStone() >= 1;
    const bool hasRoom = ZT_User::GetUserCardMax() >= quest.USER_CARD_CNT && ZT_User::GetUserCostumeMax() >= quest.USER_COSTUME_CNT;
    return canPay && hasRoom && !wasLastTry && !isDayOver;
}

void QuestResult::_createFriendInfo() {
    using enum E_SUB_FRIEND_PHASE;
    if (ePhase != E_PHASE::RESULT || (eSubFriendPhase != FRIEND_REQUEST && eSubFriendPhase != FRIEND_SELECT)) return;
    eSubFriendPhase = FRIEND_INFO;
    // A supporter list, if there is one, lies over the request and is merely switched off, so that
    // going back can show it again as it was.
    goFriendSelect ? goFriendSelect->setActive(false) : showFriendRequest(false);
    goBgCanvas->child("Stand")->setActive(true);
    goFriendInfo = instantiate("Graphics/Home/Prefab/FriendInfo", goLayout);
}

/// What has been paid for is played. A quest that is only being laid out is given up, and its reply starts nothing.
void QuestResult::OnBackButtonClick() {
    using enum E_SUB_FRIEND_PHASE;
    if (eSubFriendPhase == RETRY_START || eSubFriendPhase == RETRY) return;
    ZT_Sound::playClick(false);
    // Stopped before the phase changes, so that a routine still waiting cannot carry on and set a
    // phase of its own.
    retry_.stop();
    if (eSubFriendPhase == FRIEND_INFO) {
        ZT_GameMaster::getInstance().TargetFriendId = 0;
        goBgCanvas->child("Stand")->setActive(false);
        goFriendInfo->get<PageBase>()->hideParts();  // the character, who would be seen for a frame more
        goFriendInfo->destroy();
        // One step back from the friend's page leads to the supporter list if it was opened from
        // there. Otherwise the code below goes back to the request.
        if (goFriendSelect) {
            ZT_GameMaster::getInstance().TargetMode = FriendMode::StageSelect;
            goFriendSelect->setActive(true);
            eSubFriendPhase = FRIEND_SELECT;
            return;
        }
    }
    if (goFriendSelect) goFriendSelect->destroy();
    // The reference must be empty afterwards: _createFriendSelect() does nothing while it is set,
    // and _createFriendInfo() tells by it which view to hide.
    goFriendSelect.clear();
    showFriendRequest(true);
}

// --- once more ---

void QuestResult::_onQuestClick() {
    if (ePhase != E_PHASE::RESULT || eSubFriendPhase != E_SUB_FRIEND_PHASE::FRIEND_REQUEST || ZT_WindowMng::isDrawWindow()) return;
    ZT_Sound::playClick();
    // The routine is kept in retry_ so that the back button can stop it.
    retry_ = ZT_User::GetUserStamina() < cL_TempPrepare->USE_STAMINA ? _createRecoveryDialog() : _createRetryDialog();
}

Routine QuestResult::_createRetryDialog() {
    using namespace ZT_WindowMng;
    using ZT_CommonText::Get;
    const int stamina = ZT_User::GetUserStamina();
    // With 50 stamina and a price of 12 the message shows 50 ⇒ 38. If the try is free it shows 50
    // ⇒ 50.
    const Text message = Get("QuestResultRetry_DialogMessage") + format("\n消費スタミナ\n{0} ⇒ {1}\n", stamina, stamina - staminaForRetry(*cL_TempPrepare));
    const WinParams question{{KEY_TITLE, Get("QuestResultRetry_DialogTitle")}, {KEY_MESSAGE, message}, {KEY_L_BTN, Get("No")}, {KEY_R_BTN, Get("Yes")}};
    const E_BTN_TYPE answer = co_await pressIn(*this, "Win_Retry_Quest", question, TWO);
    // The window goes whatever the answer was; ONE alone leads on to the supporters.
    closeWindow(0);
    if (answer == ONE) co_await _createFriendSelect();
}

Routine QuestResult::_createRecoveryDialog() {
    const StaminaRecovery::Offer how{.sPreface = "QuestResultRetry_DialogMessage", .hasShop = false};
    // If retry() asked for the recovery, the supporter list exists already and
    // _createFriendSelect() returns at once. The phase is then still FRIEND_SELECT, and the player
    // starts the quest from the list again.
    if (co_await StaminaRecovery::offer(*this, how) == StaminaRecovery::RECOVERED) co_await _createFriendSelect();
}

/// The supporters are asked for anew: a request for friendship puts the player's relations in their place.
Routine QuestResult::_createFriendSelect() {
    if (goFriendSelect) co_return;
    // While the request is out, the phase keeps _onQuestClick() from opening a second dialog. The
    // back button still works and puts FRIEND_REQUEST back.
    eSubFriendPhase = E_SUB_FRIEND_PHASE::WAIT;
    // A reference of its own, so that the request and the deck chosen below belong to the same row
    // even if the member is replaced meanwhile.
    const Ref<L_TEMP_PREPARE> quest = cL_TempPrepare;
    co_await ZT_ApiMng::answer<GetUserFriendQuestAPI>(this, quest->AREA_ID, quest->STAGE_ID, quest->QUEST_ID, quest->IS_EVENT);
    showFriendRequest(false);
    ZT_GameMaster& master = ZT_GameMaster::getInstance();
    master.TargetMode = FriendMode::StageSelect;
    master.LastSelectedDeckId = quest->DECK_ID;  // forgotten if the quest was resumed
    goFriendSelect = instantiate("Graphics/Result/Prefab/FriendList2", goLayout);
    goFriendSelect->setName("FriendSelect");
    // Set last, because setPrepare() and _prepareQuest() react from here on.
    eSubFriendPhase = E_SUB_FRIEND_PHASE::FRIEND_SELECT;
}

/// Not while a try is under way: it goes on with the supporter whom it began with.
void QuestResult::setPrepare(const Ref<L_TEMP_PREPARE>& row) {
    if (eSubFriendPhase == E_SUB_FRIEND_PHASE::FRIEND_SELECT) cL_TempPrepare = row;
}

// Once retry() has moved the phase to RETRY_PREPARE, a further call does nothing.
void QuestResult::_prepareQuest() {
    if (eSubFriendPhase == E_SUB_FRIEND_PHASE::FRIEND_SELECT) retry_ = retry();
}

// Runs through RETRY_PREPARE, RETRY_START and RETRY. The back button can still give up the first
// of these, but not the other two. Any outcome but READY returns to FRIEND_SELECT, where the list
// can be used again.
Routine QuestResult::retry() {
    using enum E_SUB_FRIEND_PHASE;
    const Ref<QuestDeparture> road = object().getOrAdd<QuestDeparture>();
    road->choice = cL_TempPrepare;
    eSubFriendPhase = RETRY_PREPARE;
    const QuestDeparture::E_OUTCOME outcome = co_await road->prepare();
    if (outcome != QuestDeparture::READY) {
        eSubFriendPhase = FRIEND_SELECT;
        // Once set here it stays set, and canPlayAgain() then keeps the quest button hidden when
        // the player returns to the request.
        isDayOver |= road->sRefusal == "Message_QuestOneDayLimitNg";
        if (outcome == QuestDeparture::NO_STAMINA) co_await _createRecoveryDialog();
        co_return;
    }
    // Must come before the request goes out: from here OnBackButtonClick() refuses, so the start
    // cannot be cut off halfway.
    eSubFriendPhase = RETRY_START;
    co_await road->startApi();
    eSubFriendPhase = RETRY;
    co_await _moveToQuestScene();
}

Routine QuestResult::_moveToQuestScene() {
    AudioMng::stopBGM(0);
    ZT_Sound::loadPlaySE(sStartVoice);
    Quest::openBundlesAhead(this);
    // Both must be over, the sound effects and the asset downloads, before the screen fades. The
    // scene changes only after the fade has ended, so the switch is not seen.
    co_await until([] { return !AudioMng::isPlaySe() && !ZT_ApiAssetMng::isConnect(); });
    ZT_Loading::startFadeOut();
    co_await until([] { return !ZT_Loading::isFade(); });
    ZT_GameMain::changeScene(ZT_GameMain::QUEST);
}
