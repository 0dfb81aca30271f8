/*
 * Runs the title scene as a state machine: update() acts on ePhase, and eMode tells what a change
 * of screen is for. A start goes from SETUP to DATADL, where the replies call each other's
 * successors, then over DATADL_FIX and FADE_IN to PLAY. A tap or a change of page leads through
 * FADE_OUT to onCovered(), which switches the page, leaves the scene, or clears data and returns
 * to SETUP. nAssetDLCount counts the running loads, and both DATADL_FIX and FADE_IN wait until it
 * is back at zero.
 */
#include "title/Title.h"

#include "core/AnalyticsMng.h"
#include "core/AssetBundleMng.h"
#include "core/AudioMng.h"
#include "core/VersionInfo.h"
#include "core/ZT_CommonText.h"
#include "core/ZT_Config.h"
#include "core/ZT_Def.h"
#include "core/ZT_GameMaster.h"
#include "core/ZT_Loading.h"
#include "core/ZT_Master.h"
#include "core/ZT_Sound.h"
#include "data/StoredTables.h"
#include "data/ZT_PlayerPrefs.h"
#include "data/ZT_User.h"
#include "data/records/Replies.h"
#include "data/records/System.h"
#include "engine/app/App.h"
#include "engine/app/Settings.h"
#include "engine/assets/Template.h"
#include "engine/base/Format.h"
#include "engine/motion/Animator.h"
#include "engine/object/Time.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "engine/ui/controls/Button.h"
#include "net/ZT_ApiAssetMng.h"
#include "net/ZT_ApiMng.h"
#include "title/StartRequests.h"
#include "ui/guidance/ZT_Navigation.h"

REGISTER(Title)

namespace {
constexpr float START_WAIT_TIME = 1;
constexpr char SOUND_PATH[] = "Sound/";

/// A tour that begins as a prepared player begins at my page. Whoever returns to the title later sees it.
bool isPassedBy() {
    static bool isFirst = true;
    // The static lives as long as the program, not the scene, so only the very first call can
    // return true. That call uses up the chance even if the settings are empty.
    return std::exchange(isFirst, false) && !Settings::text("tour").empty() && !Settings::text("player").empty();
}

// Bundles are looked up in lower case, as in checkChangeBg(). An empty path gives none.
Ref<Bundle> loadedBundle(const Text& path) { return path.empty() ? nullptr : AssetBundleMng::getAssetBundle(lower(path)); }
}  // namespace

void Title::wake() {
    SceneBase::wake();
    ZT_Master::setSceneNum(ZT_Master::E_SCENE_NUM::TITLE);
    ZT_ApiMng::cancelConnect_all();  // whatever the last scene left behind
    goBg_main = child("Bg_Canvas/Bg_Main");
    goBg_sub = child("Bg_Canvas/BackGround_sub");
    goField = goLayout->child("Field_UI");
    goTouchStart = goField->child("TextObject/TouchStart");
    goVersionText = goField->child("TextObject/AppVersion");
    goUserId = goField->child("TextObject/UserID");
    goMenuButton = goField->child("ButtonObject/UpLeft/MenuButton");
    goInheritingButton = goField->child("ButtonObject/UpLeft/InheritingButton");
    goInheritingMenu = goLayout->child("Field_Inheriting");
    goTransferMenu = goLayout->child("Field_Transfer");
    goMaintenanceMenu = goLayout->child("Field_Maintenance");
    // The whole background is the start button; setCornerButton() enables it when the page is
    // ready.
    goBg_main->get<Button>()->setInteractable(false);
    for (auto& hidden : {goTouchStart, goVersionText, goUserId, goBg_sub, goInheritingMenu, goTransferMenu, goMaintenanceMenu, goMenuButton,
                         goInheritingButton})
        hidden->setActive(false);
    instantiate("Graphics/Common/Prefab/Dido", child("Bg_Canvas"));
    // The testers' part of the inheriting page exists only when a debug password is set.
    if (!Settings::text("debug-password").empty()) instantiate("Graphics/Transfer/Testers", goInheritingMenu);
}

void Title::start() {
    goCanvasUI->get<Canvas>()->setLayerName("FG");
    ZT_GameMaster::getInstance().eNewsStatus = ZT_GameMaster::E_NEWS_STATUS::NONE;
}

void Title::update() {
    switch (ePhase) {
        case SETUP: return setupStart();
        case DATADL_FIX: return fixData();
        case FADE_IN:
            // The count includes the music from loadMusic(), so sKeyBgm is final before it is
            // played below.
            if (ZT_Loading::isFade() || nAssetDLCount > 0) return;
            Time::setFrameRate(ZT_Def::FPS_DEFAULT);
            ePhase = PLAY;
            // eMode is START only the first time the screen opens after setupStart(). Coming back
            // from another page therefore does not repeat the voice and the start of the music.
            if (std::exchange(eMode, NEXT) != START) return;
            App::reportTime("title");
            AudioMng::playSE(ZT_Def::VO_TITLE_CALL);
            return AudioMng::playBGM_deley(sKeyBgm, 1.5f, 2.5f);
        case START_WAIT:
            // Leaves the voice and the button's animation a moment before the fade. A tap at 10.0
            // starts fading in the first frame at 11.0 or later.
            if (Time::now() - fStartTime < START_WAIT_TIME) return;
            ZT_Loading::setFadeAnimTime(0.4f);
            ZT_Loading::startFadeOut();
            ePhase = FADE_OUT;
            return AudioMng::stopBGM(0.4f);
        case FADE_OUT:
            // Pages and scenes change only when the fade is complete, so the switch is not seen.
            if (!ZT_Loading::isFade()) onCovered();
            return;
        // The remaining phases wait for something outside of update(): a reply, a tap, or the
        // change of scene.
        default: return;
    }
}

// --- the way of a start ------------------------------------------------------------------------------------------------------

void Title::setupStart() {
    Time::setFrameRate(ZT_Def::FPS_LV4);  // many short steps are to come
    ZT_Config& config = ZT_Config::getInstance();
    // StartAppAPI and CreateUserAPI send this version, so it is set before the chain of requests
    // begins.
    config.sVersion = VersionInfo::getAppliVersion();
    config.sUserId = toText(ZT_PlayerPrefs::getData(ZT_PlayerPrefs::USER_ID));
    // An earlier round may have put the name of a bundle's music here.
    sKeyBgm = ZT_Def::BGM_MAIN;
    for (const char* name : {ZT_Def::BGM_MAIN, ZT_Def::VO_TITLE_CALL, ZT_Def::VO_START_CALL})
        AudioMng::loadAudioClip(name, SOUND_PATH, AudioMng::GAME);
    AudioMng::setVolumeSe(ZT_PlayerPrefs::getData(ZT_PlayerPrefs::CONFIG_SE_VOLUME, 1));
    AudioMng::setVolumeBgm(ZT_PlayerPrefs::getData(ZT_PlayerPrefs::CONFIG_BGM_VOLUME, 1));

    ZT_ApiMng::send(make<GetDomainServerAPI>(config.sVersion, bind(this, &Title::onGetDomainServerAPI)));
    loadIfEmpty<M_ASSET_BUNDLE_LIST_2>("ASSET_BUNDLE_NAME");
    // SETUP comes again after data was cleared, so the picture of the earlier round is dropped.
    cMTitleBg = nullptr;
    if (goPicture) goPicture->destroy();
    // From now on update() rests, and the replies carry the start forward: onGetDomainServerAPI(),
    // onCheckMaintenanceAPI(), perhaps onCreateUserAPI(), then onStartAppAPI().
    ePhase = DATADL;
    eMode = START;
}

void Title::onGetDomainServerAPI(bool success) {
    if (!success) return;
    // Works only after the reply, which has just set sWebUrl. A page that is already configured is
    // kept.
    if (Settings::text("fan-page").empty()) Settings::set("fan-page", ZT_Config::getInstance().sWebUrl + "fans/");
    Ref<U_STATUS> status = ZT_User::loadUserStatus();
    // For a new player these are not yet valid; checkUserStatus() or onCreateUserAPI() sets them
    // again.
    ZT_Config::getInstance().sUserId = toText(status->USER_ID);
    ZT_Config::getInstance().sUuId = status->UUID;
    ZT_ApiMng::send(make<StartAppAPI>(bind(this, &Title::onCheckMaintenanceAPI)));
    ZT_PlayerPrefs::setData(ZT_PlayerPrefs::SERVICE_END, 0);
}

void Title::onCheckMaintenanceAPI(bool success) {
    if (!success) return;
    if (ZT_ApiMng::isMaintenance(gameData().cResult->CODE)) {  // the screen is still covered
        // No fade is running, so the next update() goes straight on to onCovered(), which draws
        // the maintenance page.
        ePhase = FADE_OUT;
        eMode = MAINTENANCE;
    } else if (checkUserStatus()) {
        onStartAppAPI();
    }
}

/// Whether the player is known. New ones are created first, and those whose status was lost are sent to the support.
bool Title::checkUserStatus() {
    using namespace ZT_PlayerPrefs;
    ZT_Config& config = ZT_Config::getInstance();
    // An id below 1 is a status without a player.
    auto isKnown = [](const Ref<ListOf<U_STATUS>>& rows) { return rows && !rows->empty() && rows->front()->USER_ID >= 1; };
    auto use = [&config](const U_STATUS& status) {
        config.sUserId = toText(status.USER_ID);
        config.sUuId = status.UUID;
        setData(USER_ID, status.USER_ID);  // the game may have been killed before it was noted
    };
    // The sources are tried from best to worst: the present tables, the tables in their old form,
    // and the id noted in the preferences. Only when all three have nothing is a new player
    // created.
    if (auto rows = ZT_LocalData::loadData<U_STATUS>(); isKnown(rows)) {
        // An account that has just moved here finds nothing of another player.
        if (auto transfer = ZT_LocalData::loadFirst<U_TRANSFER>(); transfer && !transfer->OLD_UUID.empty()) {
            // rows was read before the removal, so use() below does not depend on what is left in
            // storage.
            cacheClear();
            forceRecovery();
        }
        use(*rows->front());
        return true;
    }
    if (auto rows = ZT_LocalData::loadData_old<U_STATUS>(); isKnown(rows)) {
        // Noted and saved before the conversion, so that if the game stops in the midst of it, the
        // id is still known to the branch for lost players.
        setData(USER_ID, rows->front()->USER_ID);
        save();
        ZT_LocalData::dataUpdate_toVer2<U_STATUS>();
        cacheClear();
        forceRecovery();
        // Loaded again, since rows still holds the state from before the conversion.
        use(*ZT_User::loadUserStatus());
        return true;
    }
    // The id is known but its data is gone. Creating a player now would overwrite this id in
    // onCreateUserAPI(), so the start ends with a dialog that shows it.
    if (const int lost = getData(USER_ID); lost >= 1) {
        openDialog("Win_AuthError", "ユーザーID: " + ZT_User::ConvertDispUserID(lost),
                   "お手数おかけいたしますが、\nこの画面のスクリーンショットを添付の上、\n下記、お問い合わせより\nご連絡下さいますようお願いいたします。\n\nご返信にて引継ぎIDを発行させていただきます\n",
                   {"お問い合わせ"}, ZT_WindowMng::CHANGE, false);
        return false;
    }
    setData(IS_TUTORIAL, 1);
    save();
    AnalyticsMng::SendAnalytics(AnalyticsMng::TopPage);
    ZT_ApiMng::send(make<CreateUserAPI>(config.sVersion, bind(this, &Title::onCreateUserAPI)));
    // Here false means "not yet": onCreateUserAPI() continues with onStartAppAPI() when the player
    // exists.
    return false;
}

void Title::onCreateUserAPI(bool success) {
    if (!success) return;
    AnalyticsMng::SendAnalytics(AnalyticsMng::Create);
    // CreateUserAPI::onReply() has already stored the new account.
    Ref<U_STATUS> status = ZT_User::Status();
    ZT_Config::getInstance().sUserId = toText(status->USER_ID);
    ZT_Config::getInstance().sUuId = status->UUID;
    // Saved at once, because checkUserStatus() falls back on this id if the tables are lost.
    ZT_PlayerPrefs::setData(ZT_PlayerPrefs::USER_ID, status->USER_ID);
    ZT_PlayerPrefs::save();
    onStartAppAPI();
}

void Title::onStartAppAPI() {
    AnalyticsMng::SendAnalytics(AnalyticsMng::StartApp);
    const ZT_GameMaster& master = ZT_GameMaster::getInstance();
    // The phase stays DATADL, so behind the dialog the start goes no further.
    if (master.nAppExistNewVersion == 1)
        return openDialog("Win_VersionUp", ZT_CommonText::Get("AppVersionUpRequest_Dialog_Title"),
                          ZT_CommonText::Get("AppVersionUpRequest_Dialog_Message"), {"OK"}, ZT_WindowMng::CHANGE, false);
    // Read before forceRecovery() below resets the game data.
    isTutorialDone = ZT_User::Status()->IS_TUTORIAL_DONE == 1;
    if (master.nAppIsInitData == 1) {
        cacheClear();
        forceRecovery();
        // Only players coming from a version below 3.0.0, for instance 2.9.1, lose these keys; a
        // reset from 3.0.0 or later keeps them.
        if (ZT_Master::comparisonVersion(master.sPrevAppVersion, "3.0.0") < 0) {
            for (const char* key : {"BGM_AREA", "BGM_PATH", "BGM_FILE", "BGM_TITLE", "BGM_LEVEL", "BGM_TAB"}) ZT_PlayerPrefs::remove(key);
            ZT_PlayerPrefs::save();
        }
    } else {
        // After a reset no picture is drawn, and the title shows the built-in one.
        checkChangeBg();
    }
    // Bundles may still be on their way; fixData() waits for them.
    ePhase = DATADL_FIX;
}

/// Draws one of the pictures of these days, with its music, and fetches both.
void Title::checkChangeBg() {
    const ZT_GameData& data = ZT_GameData::getInstance();
    std::vector<Ref<M_TITLE_BACKGROUND>> rows;
    std::vector<int> rates;
    // rows and rates grow together, because the number drawn below is an index into both. A row
    // with a rate of 0 is not drawn at all.
    for (auto& row : data.listM_TitleBg)
        if (row->RATE >= 1 && ZT_Master::isInTime(row->START_DATE, row->END_DATE)) rows.push_back(row), rates.push_back(row->RATE);
    if (rows.empty()) return;

    auto& drawn = rows[ZT_Master::getWinningNumber(rates)];
    // If either bundle is missing from the list, neither is used, so picture and music do not come
    // from different sets. An empty path is no obstacle: that part stays built in.
    for (const Text& path : {drawn->ASSET_PATH, drawn->BGM_ASSET_PATH})
        if (!path.empty() && !data.dicM_AssetBundleList2->has(lower(path))) return;
    cMTitleBg = drawn;
    requestBundle(drawn->ASSET_PATH);
    requestBundle(drawn->BGM_ASSET_PATH);
}

void Title::requestBundle(const Text& name) {
    // Counts only loads that were really begun. An empty name, or a load() that returns false,
    // adds nothing, so fixData() does not wait for it.
    const bool isComing = !name.empty() && ZT_ApiAssetMng::load(name, bind(this, [this](const Ref<Bundle>& bundle) {
        if (bundle) --nAssetDLCount;
    }));
    if (isComing) ++nAssetDLCount;
}

void Title::fixData() {
    if (nAssetDLCount > 0) return;
    // The order of the test matters: isPassedBy() is used up by its first call, so it is asked
    // only once the tutorial is known to be done.
    if (isTutorialDone && isPassedBy()) {
        eMode = NEXT;
        eNextScene = ZT_GameMain::HOME;
        ZT_Loading::setFadeColor({0, 0, 0, 1});
        ZT_Loading::hideLogo();
        // The screen is still covered, so no fade-out is needed before leaving for home.
        return onCovered();
    }
    showBackground();
    drawPage(TITLE);
    setVersionNum();
    // The id is kept as text; if it cannot be read as a number, 0 is shown.
    goUserId->get<Label>()->setText("ID : " + ZT_User::ConvertDispUserID(readInt(ZT_Config::getInstance().sUserId).value_or(0)));
    goUserId->setActive(true);
    setCornerButton();
    // Tells onCovered() that the title page is filled, so a return to it needs no new setup.
    bDataEnable = true;
    ZT_Loading::startFadeIn();
    ePhase = FADE_IN;
}

/// What the bundles lack stays as it is built in.
void Title::showBackground() {
    if (cMTitleBg) useBundles(*cMTitleBg);
    // The built-in pictures give way only if useBundles() really made one; a missing bundle or
    // template leaves goPicture empty and them visible.
    for (const char* builtIn : {"BackGround", "TitleChara"}) goBg_main->child(builtIn)->setActive(!goPicture);
}

void Title::useBundles(const M_TITLE_BACKGROUND& row) {
    // Music and picture are independent: without the music's bundle the picture is still shown,
    // and the other way round.
    if (Ref<Bundle> music = loadedBundle(row.BGM_ASSET_PATH)) loadMusic(*music, row.BGM_ASSET_NAME);
    Ref<Bundle> pictures = loadedBundle(row.ASSET_PATH);
    Ref<Template> source = pictures ? pictures->load<Template>(row.ASSET_NAME) : nullptr;
    if (!source) return;
    goPicture = source->instantiate(goBg_main);
    goPicture->setName(row.ASSET_NAME);
    goPicture->setFirst();
}

/// While the title comes in.
void Title::loadMusic(const Bundle& bundle, const Text& name) {
    // Counted before the load begins. This is what keeps FADE_IN from ending, and the music from
    // starting, too early.
    ++nAssetDLCount;
    bundle.loadLater<Sound>(name, bind(this, [this, name](Ref<Sound> music) {
        --nAssetDLCount;
        // On failure sKeyBgm keeps the value from setupStart(), and the standard music plays.
        if (!music) return;
        sKeyBgm = name;
        AudioMng::setAudioClip(name, music, AudioMng::GAME);
    }));
}

void Title::cacheClear() {
    // Clears the downloads and leaves the player's tables alone; those belong to forceRecovery().
    AssetBundleMng::unload_all(AssetBundleMng::SYS);
    ZT_LocalData::removeAssetDataAll_v1();
    Preferences::setInt("rmAssetV1", 1);
    ZT_PlayerPrefs::save();
    ZT_Master::deleteAllCaptcha();
}

void Title::forceRecovery() {
    // Storage and memory are emptied together. Tables left in memory would not be empty, and
    // loadIfEmpty() would go on using them.
    ZT_LocalData::removeDataAll(false);
    ZT_GameData::getInstance().resetAll();
}

void Title::clear() {
    // Callable without a Title object, as CacheClear does, so it cannot set ePhase to SETUP and
    // loads the scene anew instead.
    cacheClear();
    forceRecovery();
    ZT_Loading::drawFade();
    ZT_GameMain::changeScene(ZT_GameMain::TITLE);
}

// --- pages -------------------------------------------------------------------------------------------------------------------

void Title::drawPage(E_MODE eMode) {
    // The parameter hides the member of the same name. fixData() relies on this: it draws TITLE
    // while the member still says START.
    const bool isTitle = eMode == TITLE;
    goBg_main->setActive(isTitle);
    goField->setActive(isTitle);
    goInheritingMenu->setActive(eMode == INHERITING);
    goMaintenanceMenu->setActive(eMode == MAINTENANCE);
    goTransferMenu->setActive(eMode == TRANSFER);
    // The three pages beside the title share one background.
    goBg_sub->setActive(eMode == INHERITING || eMode == MAINTENANCE || eMode == TRANSFER);
}

void Title::setVersionNum() {
    const Text pattern = ZT_Master::isVersion_enableDebug({ZT_Master::E_VERSION::V_0_30_0}) ? "Version : {0}\n({1})" : "Version : {0}";
    goVersionText->get<Label>()->setText(format(pattern, ZT_Config::getInstance().sVersion, VersionInfo::getBuildVersion()));
    goVersionText->setActive(true);
}

void Title::setCornerButton() {
    AnalyticsMng::SendAnalytics(AnalyticsMng::Title);
    // Exactly one of the two corner buttons is shown: the menu for players who have finished the
    // tutorial, inheriting for the others.
    goMenuButton->setActive(isTutorialDone);
    goInheritingButton->setActive(!isTutorialDone);
    goTouchStart->setActive(true);
    goBg_main->get<Button>()->setInteractable(true);
}

void Title::gotoMode(int eMode) {
    ZT_Loading::startFadeOut();
    ePhase = FADE_OUT;
    // The number must be one of E_MODE. It is only noted here; onCovered() carries it out when the
    // fade is over.
    this->eMode = E_MODE(eMode);
    ZT_Loading::setFadeColor(Color());
    ZT_Loading::hideLogo();
    ZT_Loading::setFadeAnimTime(0.2f);
}

void Title::onCovered() {
    ZT_GameData& data = ZT_GameData::getInstance();
    loadIfEmpty<M_TUTORIAL_NAVI_LIST>();
    loadIfEmpty<M_TIPS_LIST>();
    // Done on each way out of a covered screen, so that the guidance is ready for whichever scene
    // follows.
    ZT_Navigation::setup(data.listM_TutorialNaviList, data.listM_TipsList);
    auto leave = [this](ZT_GameMain::E_SCENE eScene) {
        // Stops update() from calling onCovered() again while the scene is being changed.
        ePhase = NONE;
        ZT_GameMain::changeScene(eScene);
    };
    switch (eMode) {
        case TITLE:
            drawPage(TITLE);
            // The title page was not filled yet, for instance after a start that went to the
            // maintenance page, so the whole start runs first.
            if (!bDataEnable) {
                ePhase = SETUP;
                return;
            }
            break;
        case INHERITING:
        case TRANSFER: drawPage(eMode); break;
        case MAINTENANCE: {
            // This way bypasses FADE_IN, which otherwise takes back the frame rate of
            // setupStart().
            Time::setFrameRate(ZT_Def::FPS_DEFAULT);
            ePhase = PLAY;
            drawPage(MAINTENANCE);
            const ZT_Config& config = ZT_Config::getInstance();
            goMaintenanceMenu->child("TextObject/AppVersion")->get<Label>()->setText("Version : " + config.sVersion);
            goMaintenanceMenu->child("TextObject/UserID")->get<Label>()->setText(
                "ID : " + ZT_User::ConvertDispUserID(readInt(config.sUserId).value_or(0)));
            return;  // the page itself uncovers the screen
        }
        case ALL_CLEAR:
            cacheClear();
            // The noted USER_ID goes with the preferences. If it stayed, checkUserStatus() would
            // take the player for a lost one and show the dialog.
            ZT_PlayerPrefs::deleteAll();
            ZT_LocalData::removeDataAll(true);
            data.resetAll();
            ePhase = SETUP;
            return;
        case DATA_REFRESH:
        case CHACHE_CLEAR:
            eMode == DATA_REFRESH ? forceRecovery() : cacheClear();
            // Goes through the whole start again, requests included, without loading the scene
            // anew.
            ePhase = SETUP;
            return;
        case NEXT: return leave(eNextScene);
        case DEBUG_RAID: return leave(ZT_GameMain::RAID_BATTLE);
        case SERVICE_END: return leave(ZT_GameMain::SERVICE_END);
        case SERVICE_END2: return leave(ZT_GameMain::SERVICE_END2);
        case START: return;
    }
    // Reached only by changes between pages; the other modes have returned above.
    ZT_Loading::startFadeIn();
    ePhase = FADE_IN;
}

void Title::cbTouchStart() {
    // Also drops a second tap during START_WAIT and the fade.
    if (ePhase != PLAY) return;
    // The title call may still be speaking, and the start call would sound over it.
    AudioMng::stopSE();
    ZT_Sound::playClick();
    AudioMng::playSE(ZT_Def::VO_START_CALL);
    // From now on onInheritingButton() does nothing, so its page cannot open over a start.
    bTouchStart = true;
    if (Animator* animator = goTouchStart->peek<Animator>()) animator->setTrigger("isClick");
    ZT_Loading::setFadeColor({0, 0, 0, 1});
    ZT_Loading::hideLogo();
    // Everyone else has to answer the policy window first, and onWindowClick() gets both answers.
    if (isTutorialDone) return startNext(ZT_GameMain::HOME);
    ZT_Loading::setDrawMode(ZT_Loading::NONE);
    ZT_Loading::startFadeOut();
    AudioMng::stopBGM(0.2f);
    ZT_WindowMng::addLoadPrefab(ZT_WindowMng::CHANGE, "Win_UserPolicy", ZT_WindowMng::COMMON_PREFAB_PATH, {},
                                {.right = bind(this, &Title::onWindowClick), .left = bind(this, &Title::onWindowClick)});
    AnalyticsMng::SendAnalytics(AnalyticsMng::Contract);
}

void Title::startNext(ZT_GameMain::E_SCENE eScene) {
    eMode = NEXT;
    // START_WAIT measures from here; onCovered() reads eNextScene after the fade.
    fStartTime = Time::now();
    ePhase = START_WAIT;
    eNextScene = eScene;
}

void Title::onInheritingButton() {
    if (bTouchStart) return;
    ZT_Sound::playClick();
    // The page is built at the first tap and found by its name afterwards, so later taps only show
    // it again.
    Ref<Object> page = goInheritingMenu->child("TransferInputId");
    if (!page) {
        page = instantiate("Graphics/Home/Prefab/TransferInputId", goInheritingMenu);
        if (!page) return;
        page->setPosition(vec3(0));
        page->setScale(1);
        goInheritingMenu->child("Explanation")->setActive(false);
    }
    page->setActive(true);
}
