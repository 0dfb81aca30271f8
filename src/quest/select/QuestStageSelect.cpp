/*
 * Shows the stages of one area, or an event, and leads back to the map. The page chooses the
 * area's music, waits for its asset bundles and then builds the scene; a lack of quest data ends
 * in an error window and a return to the map. _arrive() plays what happens by itself with the
 * phase at WAIT and sets DRAW afterwards. The routines check isLeaving() after long waits, because
 * the player may have gone meanwhile.
 */
#include "quest/select/QuestStageSelect.h"

#include "avatar/model/ZT_Avatar.h"
#include "cards/CardScreens.h"
#include "core/AudioMng.h"
#include "core/UserSelectQuestInfo.h"
#include "core/ZT_CommonText.h"
#include "core/ZT_GameMaster.h"
#include "core/ZT_Sound.h"
#include "data/ZT_LocalData.h"
#include "data/records/System.h"
#include "home/HomePages.h"
#include "net/ZT_ApiAssetMng.h"
#include "quest/departure/QuestDeparture.h"
#include "quest/map/ZT_CameraHandler.h"
#include "quest/stamina/Quest_Header.h"
#include "ui/footer/Footer.h"
#include "ui/windows/ZT_WindowMng.h"

REGISTER(QuestStageSelect)

void QuestStageSelect::onPageStart() {
    // A supporter chosen for an earlier quest must not be carried into this one.
    UserSelectQuestInfo::SelectFriendId = 0;
    UserSelectQuestInfo::SelectFriendCardData = {};
    // Zero means that no area was handed over, and the last one is kept.
    if (const int chosen = ZT_GameMaster::getInstance().nSelectAreaId) UserSelectQuestInfo::SelectAreaId = chosen;
    road = object().add<QuestDeparture>();
    road->tellsExtraEventsApart = true;
    road->onWindowClick = bind(this, &QuestStageSelect::onWindowClick);
    rurovoTextAreaObj = child("Menu/Rurovo/TalkArea");
    home().isQuestBGM = true;
    const bool isEvent = UserSelectQuestInfo::isEvent();
    child("EventView")->setActive(isEvent);
    for (const char* name : {"NormalView", "Top/Music"}) child(name)->setActive(!isEvent);
    connect(_updateConnecting());
}

std::vector<Text> QuestStageSelect::bundles() {
    if (UserSelectQuestInfo::isEvent()) return {"questselect", "uiparts"};
    // Area 3 asks for "stage_03".
    return {format("stage_{0:00}", UserSelectQuestInfo::SelectAreaId), "stageeffect", "questselect", "uiparts"};
}

RoutineWait QuestStageSelect::GetAssetBundle() { return ZT_ApiAssetMng::arrival(this, bundles()); }

Routine QuestStageSelect::_updateConnecting() {
    co_await nextFrame();  // the parts are collected first
    // Without the area's row the page stops here, before any bundle is asked for.
    if (!UserSelectQuestInfo::isEvent() && !chooseAreaMusic()) co_return void(_QuestErrorDialog(GetMasterQuestFindError));
    co_await GetAssetBundle();
    // The player may have left during the download; music and scene would then be set up for a
    // page that is going.
    if (isLeaving()) co_return;
    WaitSyncBGM();
    InitializeScene();
}

/// The song has gained voices if the player comes from a quest.
bool QuestStageSelect::chooseAreaMusic() {
    const int nAreaId = UserSelectQuestInfo::SelectAreaId;
    const Ref<M_AREA> area = ZT_LocalData::loadFirst<M_AREA>({{"AREA_ID", nAreaId}});
    if (!area) return false;
    const Ref<L_AREA_BGM> level = ZT_LocalData::loadFirst<L_AREA_BGM>({{"AREA_ID", nAreaId}});
    UserSelectQuestInfo::SelectMusicAssetPath = area->RESOURCES_BGM_PATH;
    // The level of the song becomes the ending of its file name: level 2 gives "_2", and no row
    // for the area gives "_0".
    UserSelectQuestInfo::SelectMusicAssetFileName = format("{0}_{1}", area->RESOURCES_BGM_FILE_NAME, level ? level->BGM_LV : 0);
    music = ZT_LocalData::loadFirst<M_MUSIC>({{"MUSIC_ID", area->MUSIC_ID}});
    // Comes last, since the rows above are looked up with the area as it was. Bundles and scene
    // then use area 1.
    if (nAreaId == 0) UserSelectQuestInfo::SelectAreaId = 1;  // it has a song, but no page of its own
    return true;
}

void QuestStageSelect::WaitSyncBGM() {
    // The flag is used up by reading it, so it spares the music one restart only.
    if (std::exchange(home().isPlayQuestBGM, false)) return;  // it has played on while he changed clothes
    AudioMng::stopBGM(0);
    const Text path = lower(UserSelectQuestInfo::SelectMusicAssetPath);
    if (path.empty()) return;
    // The ending is added after the path was put in lower case and keeps its capital letter.
    ZT_Sound::loadPlayBGM(lower(UserSelectQuestInfo::SelectMusicAssetFileName), UserSelectQuestInfo::isEvent() ? Text(path + "_Music") : path, 0.4f);
}

void QuestStageSelect::InitializeScene() {
    sayHint();
    if (UserSelectQuestInfo::isEvent()) return createEventView();
    if (!ZT_LocalData::loadFirst<U_QUEST_DETAIL>({{"AREA_ID", UserSelectQuestInfo::SelectAreaId}}))
        return void(_QuestErrorDialog(GetQuestDetailFromAreaIdError));
    createStageObject();
    createStageData();
    showPicture();
    showDoubleCampaign();
}

void QuestStageSelect::UpdateUserStatus() { child("Quest_Header")->get<Quest_Header>()->UpdateUserStatus(); }

Routine QuestStageSelect::_QuestErrorDialog(int code) {
    using namespace ZT_WindowMng;
    using ZT_CommonText::Get;
    // A second error opens no further window. The flag is not cleared here, and _arrive() does
    // nothing once it is set.
    if (std::exchange(isQuestErrorDialog, true)) co_return;
    const WinParams params{{KEY_TITLE, ""}, {KEY_MESSAGE, Get("Message_NoQuestData") + "\n" + Get("Messsage_Quest_Error", code)}, {KEY_C_BTN, Get("Close")}};
    co_await pressIn(*this, "Win_Quest_Error", params, ONE);
    ZT_Sound::playClick();
    closeWindow(0);
    home().changePage(Home::QUEST_AREA_SELECT);
}

/// What happens by itself, one thing after the other. Meanwhile the page waits, and with it the guidance of the home scene.
Routine QuestStageSelect::_arrive() {
    if (isQuestErrorDialog || isLeaving()) co_return;
    ePhase = WAIT;
    // A reference, so the test at the end sees the mode as it is after the animations.
    FriendMode& mode = ZT_GameMaster::getInstance().TargetMode;
    if (UserSelectQuestInfo::isEvent()) {
        mode = FriendMode::List;
        co_await DoUnlockAnimation();
    } else {
        co_await AnimationBossApear();
        SetAvatarPosition();
        co_await ViewTalk();
    }
    if (isLeaving()) co_return;
    ePhase = DRAW;
    isTap = mode == FriendMode::StageSelect;  // he is back from the list of supporters
    if (isTap) OnClickQuestImage();
}

// --- leaving ---

bool QuestStageSelect::isLeaving() const { return home().getNextPage() != Home::NONE || !object().active(); }

// After a return from the supporters the quest dialog opens by itself. Until it exists, taps are
// not taken.
bool QuestStageSelect::isFree() const { return canTap() && (!isTap || questOpenDialogObj); }

void QuestStageSelect::hideParts() {
    // A page hidden in the middle of its arrival must not be left in WAIT.
    if (ePhase == WAIT) ePhase = DRAW;
    showAvatar(false);
    PageBase::hideParts();
}

void QuestStageSelect::SetActOut() {
    enableFooter(true);
    hideParts();
}

void QuestStageSelect::onPageEnd() {
    DestroyObject();
    ZT_CameraHandler::find()->object().setWorldPosition({0, 0, -10});  // the map opens at its start again
    enableFooter(true);
}

void QuestStageSelect::DestroyObject() {
    // Without an avatar there is nothing to undo, which also makes a second call harmless.
    if (!userAvatar) return;
    std::exchange(userAvatar, {})->object().destroy();
    if (isMoveMode) borrowMapLayer(false);
}

void QuestStageSelect::enableFooter(bool isEnable) {
    if (const Ref<Footer> footer = home().object().getFirstBelow<Footer>(true)) footer->setButtonEnable(isEnable);
}

/// Whatever the page is busy with, but for a departure: who left then would pay for a quest that never opens.
void QuestStageSelect::OnBackButtonClick() {
    // The departure is tested first, so a refused tap does not set isBackButton. Once set, it
    // swallows further taps.
    if (isQuestStart || std::exchange(isBackButton, true)) return;
    home().playSe_Button(true);
    home().changePage(Home::QUEST_AREA_SELECT);
}

void QuestStageSelect::leaveForMap(bool toEvents) {
    if (!isFree()) return;
    home().playSe_Button(true);
    // Set before the page changes, as it tells normal quests from events.
    UserSelectQuestInfo::QuestType = toEvents ? UserSelectQuestInfo::EventQuest : UserSelectQuestInfo::NormalQuest;
    home().changePage(Home::QUEST_AREA_SELECT);
}
