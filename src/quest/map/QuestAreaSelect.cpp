/*
 * Carries the page from its start to its end. onPageStart prepares the camera handler and the sky,
 * then _updateConnecting fetches status, bundles and map one after the other and hands over to
 * ShowArea, which builds the nodes, sets how far the camera may go and starts talk and births. A
 * tap on a node goes through choose, which leaves the choice in UserSelectQuestInfo and the game
 * master for the next page. The ways out meet in closeMap, whose flag also stops a routine that is
 * still waiting.
 */
#include "quest/map/QuestAreaSelect.h"

#include "core/AssetBundleMng.h"
#include "core/AudioMng.h"
#include "core/UserSelectQuestInfo.h"
#include "core/ZT_CommonText.h"
#include "core/ZT_Def.h"
#include "core/ZT_GameMaster.h"
#include "core/ZT_Sound.h"
#include "data/ZT_LocalData.h"
#include "data/ZT_User.h"
#include "data/records/Avatar.h"
#include "engine/assets/Template.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/draw/Camera.h"
#include "engine/object/Tween.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/controls/Button.h"
#include "home/HomePages.h"
#include "home/ZT_User_limits.h"
#include "net/ZT_ApiAssetMng.h"
#include "net/ZT_ApiMng.h"
#include "quest/map/MusicDetailDialog.h"
#include "quest/map/ZT_CameraHandler.h"
#include "quest/requests/MapRequests.h"
#include "quest/stamina/Quest_Header.h"
#include "story/ZT_TalvekMng.h"
#include "ui/widgets/UiParts.h"
#include "ui/windows/ZT_IconConnect.h"

REGISTER(QuestAreaSelect)

namespace {
constexpr float mapFadeTime = 0.15f, homeMusicFadeTime = 0.4f;
}

void QuestAreaSelect::onPageStart() {
    const bool isEvent = UserSelectQuestInfo::isEvent();
    if (!ZT_LocalData::isLocalData<L_AREA_ANIMATION>()) ZT_LocalData::saveData(make<ListOf<L_AREA_ANIMATION>>());
    ZT_GameMaster::getInstance().TargetMode = FriendMode::List;

    cameraHandler = ZT_CameraHandler::find();
    // The handler is found, not made here, so it must be given this page's arrows; closeMap
    // reaches them through it again.
    cameraHandler->UpObj = child("Up");
    cameraHandler->DownObj = child("Down");
    cameraHandler->LeftObj = child("Left");
    cameraHandler->RightObj = child("Right");
    cameraHandler->isDrag = false;  // it stays as it was while the handler is off
    // setCameraRange lifts the lock for the islands only; ShowArea returns before it for events.
    if (isEvent) cameraHandler->isLock = true;

    backgroundObj = instantiate(PrefabsBackground, Object::find("BG_Canvas"));
    backgroundObj->setName("backgroundObj");
    normalViewObj = child(AreaNormalScrollViewObjectName);
    child(AreaEventScrollViewObjectName)->setActive(isEvent);
    child("Watch")->setActive(!isEvent);
    child("NavigationBar/Text")->get<Label>()->setText(ZT_CommonText::Get(isEvent ? "AreaSelect_Events" : "AreaSelect_Islands"));
    ShowQuestBanner();
}

void QuestAreaSelect::onPageIn() { connect(_updateConnecting()); }

Routine QuestAreaSelect::_updateConnecting() {
    const bool isEvent = UserSelectQuestInfo::isEvent();
    // The icon stays up through all the waits below. If the page is destroyed during one of them,
    // onDestroy takes it down.
    holdIcon(true);
    // The islands need their status before ShowArea, because the camera range and the talk both
    // come from front. Events ask for their schedule instead, once the bundles are there.
    if (!isEvent) co_await GetAreaStageQuest();
    co_await GetAssetBundle();
    if (isEvent) co_await ZT_ApiMng::answer<GetEventScheduleAPI>(this);

    // The map's pictures are decoded beside the frames, and stay while their template is held.
    const Ref<Bundle> bundle = isEvent ? nullptr : AssetBundleMng::getAssetBundle(AreaAssetPath);
    // Shared by the callback and the wait below. The optional tells "not loaded yet" from "loaded,
    // but null", so a template that fails to load cannot hang the wait if the callback brings
    // null.
    const auto map = std::make_shared<std::optional<Ref<Template>>>();
    if (bundle) {
        bundle->loadLater<Template>(AreaAssetName, bind(this, [map](Ref<Template> loaded) { *map = loaded; }));
        const auto isDecoded = [map] { return map->has_value(); };
        co_await until(isDecoded);
    }
    holdIcon(false);
    // The player may have left during the waits; building nodes now would fill a map that is
    // already closed.
    if (!isMapClosed) ShowArea();
}

Routine QuestAreaSelect::GetAreaStageQuest() {
    co_await ZT_ApiMng::answer<GetAreaStageQuestAPI>(this);
    home().drawBatch();
    takeAreaStatus();
}

RoutineWait QuestAreaSelect::GetAssetBundle() {
    return ZT_ApiAssetMng::arrival(this, {AreaAssetPath, AreaEffectPath, AreaSelectAssetPath, BannerAssetPath, "quest"});
}

void QuestAreaSelect::UpdateUserStatus() { child("Quest_Header")->get<Quest_Header>()->UpdateUserStatus(); }

void QuestAreaSelect::holdIcon(bool holds) {
    // Only a change reaches ZT_IconConnect, so draw and hide stay paired: holding twice draws
    // once, and letting go without holding hides nothing.
    if (std::exchange(isIconHeld, holds) != holds) holds ? ZT_IconConnect::draw() : ZT_IconConnect::hide();
}

void QuestAreaSelect::takeAreaStatus() {
    // Without a stored table the former rows stay, and front is worked out from those.
    if (const auto rows = ZT_LocalData::loadData<L_AREA_STATUS>()) listL_AreaStatus = *rows;
    front = AreaRules::frontOf(listL_AreaStatus);
}

/// The world grows to the right, then up at its right end, then back over all of it. It stands still for the guidance, which lights
/// the first island.
void QuestAreaSelect::setCameraRange() {
    const int top = front.nTopArea;
    // With fewer than three areas there is nowhere to go, and the handler is left as it was.
    if (top < 3 || !home().isTutorialEnd()) return;
    ZT_CameraHandler& handler = *cameraHandler;
    isEnabled = handler.isEnabled = true;
    handler.isLock = false;
    // A top area of 5 gives Horizontal with isFirst set, 9 gives Horizontal without it, 14 gives
    // Right with isRightUp, and 16 gives All with isLeftUp.
    handler.eQuestOpen = top < 12 ? ZT_CameraHandler::Horizontal : top < 16 ? ZT_CameraHandler::Right : ZT_CameraHandler::All;
    if (top < 12) handler.isFirst = top < 6;
    if (top >= 12) handler.isLeftUp = top >= 16;
    if (top >= 12 && top < 16) handler.isRightUp = true;
}

void QuestAreaSelect::ShowArea() {
    InitializeScene();
    ZT_User::CheckLimitOver();
    if (UserSelectQuestInfo::isEvent()) return;

    // Must come before the births, since SnapTo gives the handler back the isEnabled that is
    // decided here.
    setCameraRange();
    for (auto& talk : ZT_LocalData::loadData<L_AREA_TALK>({{"AREA_ID", front.nTalkNum}}))
        if (talk->TALK_ID != 0) ZT_TalvekMng::drawTalvek(talk->TALK_ID, bind(this, [](bool) {}), true);
    // Reading the flag also clears it, so one setting leads to one check for births.
    if (std::exchange(ZT_GameMaster::getInstance().bAreaMapAnimationFlag, false)) AreaBirthAnimation();
}

void QuestAreaSelect::InitializeScene() {
    const bool isEvent = UserSelectQuestInfo::isEvent();
    const Ref<Object> button = child("NavigationBar/EventButton");
    // The button shows where it leads, not where the player is: on the events it carries the
    // picture of the areas.
    button->get<Image>()->setSprite(UiParts::sprite(isEvent ? "quest_btn_area" : "quest_btn_event", AreaSelectAssetPath));
    button->setActive(true);

    listM_Music = ZT_LocalData::loadOrEmpty<M_MUSIC>();
    if (isEvent) return createEventAreaData(*ZT_LocalData::loadOrEmpty<U_EVENT_DETAIL>());
    // Without a single quest row there is nothing to build the islands from, so the player is told
    // and sent to the title.
    ZT_LocalData::countRows(recordClass<U_QUEST>()) > 0 ? createAreaData() : _createErrorDialog(GetUserQuestError);
}

// --- choosing ----------------------------------------------------------------------------------------------------------------

bool QuestAreaSelect::findMusic(AreaInfo& info, int nMusicId) {
    // A song that is not in the table makes this false and leaves the characters untouched.
    info.MasterMusicData = listM_Music->find(&M_MUSIC::MUSIC_ID, nMusicId);
    if (!info.MasterMusicData) return false;
    for (auto& singer : ZT_LocalData::loadData<M_TARGET_SET>({{"TARGET_SET_ID", info.MasterMusicData->CHARACTER}})) {
        // Made only when a singer turns up, so a song without singers leaves the optional empty
        // instead of holding an empty list.
        if (!info.AreaCharacterTypes) info.AreaCharacterTypes.emplace();
        info.AreaCharacterTypes->push_back(CharacterType(singer->TARGET_ID));
    }
    return true;
}

void QuestAreaSelect::bindNode(Object& node, const AreaInfo& info) {
    // The callback keeps its own copy of info, so info must be complete before the node is bound;
    // later changes do not reach the tap.
    node.get<Button>()->onClick.add(bind(this, [this, node = Ref<Object>(&node), info] {
        choose(*node, info);
        OnClickAreaImage();
    }));
    const Ref<Object> music = node.child(MusicDetailButtonObjectName);
    // Both are needed: a button in the node, and a song for it to tell of.
    if (!music || !info.MasterMusicData) return;
    UiParts::dress(music, ResourceName::MusicDetailButton);
    music->get<Button>()->onClick.add(bind(this, [this, song = info.MasterMusicData] { SetMusicDetail(*song); }));
}

void QuestAreaSelect::choose(const Object& node, const AreaInfo& info) {
    using namespace UserSelectQuestInfo;
    ZT_GameMaster& master = ZT_GameMaster::getInstance();
    // The copy kept by the game master is replaced, so the former one has to be destroyed or
    // copies would pile up with each choice.
    if (master.goSelectAreaObject) master.goSelectAreaObject->destroy();
    master.goSelectAreaObject = node.copy();
    master.goSelectAreaObject->setActive(false);
    master.nSelectAreaId = SelectAreaId = info.AreaId;
    AreaCharacterTypes = info.AreaCharacterTypes;
    SelectMusicAssetPath = info.AreaMusicPath;
    // For an event the number of notes is part of the file name: "song" with a NoteCount of 3
    // becomes "song_3".
    SelectMusicAssetFileName = isEvent() ? format("{0}_{1}", info.AreaMusicFileName, info.NoteCount) : info.AreaMusicFileName;
    // An event leaves the sound fields as they were; OnClickAreaImage does not read them in that
    // case.
    if (isEvent()) return;
    SelectSeAssetPath = info.AreaSePath.empty() ? Text("") : info.AreaSePath;
    SelectSeAssetFileName = info.AreaSeFileName.empty() ? Text(ZT_Def::SE_CLICK_OK) : info.AreaSeFileName;
}

void QuestAreaSelect::OnClickAreaImage() {
    using namespace UserSelectQuestInfo;
    // One choice per page: further taps are dropped, as are those during a drag of the map or
    // while the page takes none.
    if (isSelectButton || cameraHandler->isDrag || !canTap()) return;
    isSelectButton = true;
    // Songs of all areas go by the same names.
    AudioMng::unloadAudioClip(lower(SelectMusicAssetFileName), false);
    if (isEvent() || SelectSeAssetPath.empty())
        home().playSe_Button(true);
    else
        ZT_Sound::loadPlaySE(SelectSeAssetFileName, lower(SelectSeAssetPath));
    ZT_Sound::stopBGM(homeMusicFadeTime);
    home().changePage(Home::QUEST_STAGE_SELECT);
}

void QuestAreaSelect::SetMusicDetail(const M_MUSIC& mMusic) {
    if (canTap()) MusicDetailDialog::open(mMusic, bind(this, &QuestAreaSelect::onWindowClick));
}

void QuestAreaSelect::setQuestActive(bool normalStatus, bool eventStatus) {
    for (auto& node : areaObjects)
        if (node) node->setActive(normalStatus);
    for (auto& node : eventObjects)
        if (node) node->setActive(eventStatus);
}

// --- leaving -----------------------------------------------------------------------------------------------------------------

/// It also overrules a tap on an area, until the page has gone.
void QuestAreaSelect::OnBackButtonClick() {
    if (std::exchange(isBackButton, true)) return;
    ZT_Sound::playClick();
    // A tap on an area has already stopped the home music, so it has to be started again on the
    // way back.
    if (isSelectButton) home().PlayHomeBGM();
    home().changePage(Home::MY_PAGE);
}

void QuestAreaSelect::OnQuestOptionButtonClick() {
    using namespace UserSelectQuestInfo;
    if (!canTap()) return;
    home().playSe_Button(true);
    // Must be set before the change of page, because the page that opens reads it in onPageStart
    // to decide what it is.
    QuestType = isEvent() ? NormalQuest : EventQuest;
    home().changePage(Home::QUEST_AREA_SELECT);
}

void QuestAreaSelect::SetActOut() {
    ePhase = ACT_OUT;
    closeMap();
}

void QuestAreaSelect::hideParts() {
    PageBase::hideParts();
    closeMap();
}

void QuestAreaSelect::onPageEnd() { closeMap(); }
void QuestAreaSelect::onDestroy() { holdIcon(false); }

/// Sky and map lie on other canvases than the page, and do not go with it by themselves.
void QuestAreaSelect::closeMap() {
    // SetActOut, hideParts and onPageEnd may each come here, and only the first does the work. The
    // flag is set even when there is no handler yet, so that nothing is drawn afterwards.
    if (std::exchange(isMapClosed, true) || !cameraHandler) return;
    isEnabled = cameraHandler->isEnabled = false;
    cameraHandler->object().get<Camera>()->setLayers({12});
    if (effectObj) effectObj->destroy();
    for (auto& arrow : {cameraHandler->UpObj, cameraHandler->DownObj, cameraHandler->LeftObj, cameraHandler->RightObj}) arrow->setActive(false);
    for (auto& part : {backgroundObj, normalViewObj}) {
        Tween::alpha(part, 0, {.time = mapFadeTime, .ease = Ease::linear});
        // Destroyed only after the fade has run, or it would vanish at once.
        part->destroy(mapFadeTime);
    }
}

// --- windows -----------------------------------------------------------------------------------------------------------------

/// The title, to which its button leads, fetches them anew.
void QuestAreaSelect::_createErrorDialog(int eErrorDetail) {
    // The code goes to the log alone; the player reads the same message for each of them.
    logInfo(format("the page of areas lacks data ({0})", eErrorDetail));
    ZT_WindowMng::tell("Win_Error", "", ZT_CommonText::Get("Message_NoQuestData"), bind(this, &QuestAreaSelect::onWindowClick),
                       "Close", false);
}

void QuestAreaSelect::onWindowClick(const Ref<Object>& go, ZT_WindowMng::E_BTN_TYPE) {
    // One handler serves the song window and the error window, told apart by name. The name is
    // read before the window is closed.
    const bool isError = go->name() == "Win_Error";
    ZT_Sound::playClick();
    ZT_WindowMng::closeWindow(0);
    if (isError) ZT_GameMain::changeScene(ZT_GameMain::TITLE);
}
