/*
 * Carries the entry into the home scene, from the first request to the fade-in. The steps build on
 * each other: the master tables are fetched and loaded, then the player's data, then the pictures,
 * whose list depends on the player's background. After that, battles that were cut short are
 * offered again, and only then is the first page built. The steps share the table registry,
 * ZT_GameMaster and the loading bar, and each waits for the one before.
 */
#include <algorithm>

#include "battle/ZT_BattleMaster.h"
#include "core/AnalyticsMng.h"
#include "core/AssetBundleMng.h"
#include "core/GX_Sprite.h"
#include "core/UserSelectQuestInfo.h"
#include "core/ZT_CommonText.h"
#include "core/ZT_Config.h"
#include "core/ZT_Def.h"
#include "core/ZT_GameMaster.h"
#include "core/ZT_Loading.h"
#include "core/ZT_Sound.h"
#include "data/MasterRequests.h"
#include "data/MasterTables.h"
#include "data/StoredTables.h"
#include "data/UserRequests.h"
#include "data/ZT_Guild.h"
#include "data/ZT_User.h"
#include "data/records/Avatar.h"
#include "data/records/Battle.h"
#include "data/records/Cards.h"
#include "data/records/Gains.h"
#include "data/records/Player.h"
#include "data/records/Quests.h"
#include "data/records/Replies.h"
#include "data/records/Social.h"
#include "data/records/System.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/base/Preferences.h"
#include "engine/object/Time.h"
#include "home/HomePages.h"
#include "home/HomeRequests.h"
#include "home/ZT_HomeAvatar.h"
#include "home/ZT_HomeBg.h"
#include "home/news/News.h"
#include "net/ZT_ApiAssetMng.h"
#include "net/ZT_ApiMng.h"
#include "pvp/ZT_PvpMaster.h"
#include "quest/departure/QuestDeparture.h"
#include "quest/requests/QuestRequests.h"
#include "ui/footer/Footer.h"
#include "ui/guidance/UserTutorialAPI.h"
#include "ui/guidance/ZT_Navigation.h"
#include "ui/windows/ZT_DrawStyle.h"

namespace {
constexpr char firstLesson[] = "1-1-0-0";
}  // namespace

// Started once by wake. It ends early for a player in the tutorial, who is sent to the first
// lesson, and when a battle is resumed; in both cases no page is built and FADE_IN is not set.
Routine Home::enter() {
    // Must come first: firstPage also sets isQuestReturn, on which loadTables and the download of
    // the player depend.
    eNextPage = firstPage();
    cFooter->SetFocus(eNextPage);
    ZT_Loading::drawProgressBar();
    Time::setFrameRate(ZT_Def::FPS_LV4);  // many short steps are to come
    isTutorialDone = ZT_User::Status()->IS_TUTORIAL_DONE == 1;  // a full disk may still hold an older one
    ZT_Navigation::drawTips();

    co_await downloadTables();
    loadTables();
    // Fewer stored version rows than the list in memory holds means that part of the storage was
    // lost. The repair is tried once, not repeated until the counts agree.
    if (ZT_LocalData::countRows(recordClass<M_MASTER_MANAGEMENT>()) < int(gameData().listM_MasterManagement->size())) {
        co_await downloadTables();  // some stored ones were damaged
        loadTables();
    }
    ZT_Loading::setBarCount(30);
    if (!isQuestReturn) co_await downloadUser();
    ZT_Loading::setBarCount(45);
    co_await downloadBundles();
    ZT_Loading::setBarCount(80);
    ZT_Navigation::releaseForced();
    if (!isTutorialDone) co_return co_await object().getOrAdd<QuestDeparture>()->setOff(*this, firstLesson, false);
    if (co_await resumeBattle()) co_return;
    // The request is made only if one of the two event tables has no row on this device.
    if (!ZT_LocalData::loadFirst<M_EVENT>() || !ZT_LocalData::loadFirst<M_EVENT_QUEST>()) {
        ZT_Loading::setBarCount(90);
        co_await ZT_ApiMng::answer<GetMainSceneDataAPI>(this, ZT_Config::getInstance().sVersion);
    }

    Ref<U_TUTORIAL> tutorial = gameData().dicU_Tutorial->get("100");
    // A missing row counts like one that is not enabled: the guidance is still to come.
    bTutorialNavi = !tutorial || tutorial->ENABLE == 0;
    const bool hasOwnMusic = eNextPage == QUEST_STAGE_SELECT || eNextPage == RAID_AREA_SELECT;
    if (!hasOwnMusic) PlayHomeBGM();
    setupDialog();
    goHeader->child("News")->get<News>()->bIsSetUp = true;
    SetStaminaIni();
    // By now the id has been checked against the player's data and its bundle has been asked for.
    cHomeBg->setBg(ZT_GameMaster::getInstance().nBgId);
    UpdateUserStatus();
    drawBatch();
    setHomeUnderIcon();
    // The page is built behind the loading screen and shown only after the wait below, when
    // loading is complete and no window is open.
    loadPage();
    ZT_Loading::setBarCount(100);
    co_await until([] { return ZT_Loading::isLoadComplete() && !ZT_WindowMng::isDrawWindow(); });
    setFrameRate();
    showPage();
    // wake has hidden header and footer, so they appear here only if the page wants them.
    if (pageInfo(ePage).bHeader) goHeader->get<ZT_DrawStyle>()->draw();
    if (pageInfo(ePage).bFooter) goFooter->get<ZT_DrawStyle>()->draw();
    ZT_Loading::startFadeIn();
    ePhase = FADE_IN;
}

/// The tables that this device lacks or has in another version. The list of versions is stored last, so that an interrupted download
/// begins again.
Routine Home::downloadTables() {
    ZT_Loading::setBarCount(5);
    co_await ZT_ApiMng::answer<GetMasterManagementAPI>(this);
    const std::vector<Text> targets = MasterTables::outdated();
    // Emptied so that the page count read below cannot come from an earlier download.
    gameData().listL_SyncTable->clear();
    if (targets.empty()) co_return ZT_Loading::setBarCount(25);

    for (size_t i = 0; i < targets.size(); ++i) {
        // Taken from the end: of three tables, number 2 comes first and number 0 last.
        const Text table = targets[targets.size() - 1 - i];
        if (table == "M_ASSET_BUNDLE_LIST_2") {
            co_await ZT_ApiMng::answer<GetMasterAssetBundleAPI>(this, ZT_Def::PLATFORM, 0);
        } else {
            int page = 0;
            do {
                co_await ZT_ApiMng::answer<GetMasterTableAPI>(this, table, page);
                // DOWNLOAD_CNT names the next page, and 0 or an empty list ends the table. Replies
                // with 1, 2 and 0 therefore mean that pages 0, 1 and 2 are fetched.
                page = gameData().listL_SyncTable->empty() ? 0 : gameData().listL_SyncTable->front()->DOWNLOAD_CNT;
            } while (page > 0);
        }
        // Moves the bar from 10 towards 25: with four tables it stands at 10, 13, 17 and 21.
        ZT_Loading::setBarCount(10 + int(15 * i / targets.size()));
    }
    ZT_LocalData::saveData(gameData().listM_MasterManagement);
    // A copy of the list itself, not of the pointer to it, because the next reply changes the list
    // and the versions that were really downloaded are put back afterwards.
    const ListOf<M_MASTER_MANAGEMENT> versions = *gameData().listM_MasterManagement;
    AnalyticsMng::SendAnalytics(AnalyticsMng::Master);
    ZT_Loading::setBarCount(25);
    co_await ZT_ApiMng::answer<CheckMasterTableAPI>(this);
    // It tells the newest versions; what has changed in the meantime is to come at the next entry.
    *gameData().listM_MasterManagement = versions;
    AnalyticsMng::SendAnalytics(AnalyticsMng::Check);
}

/// What the registry lacks comes out of the stored tables; then those who live on them.
void Home::loadTables() {
    // The text names the column that serves as key; tables without one are kept as plain lists. A
    // table that already has rows is not read again.
    loadIfEmpty<M_TALK>("TALK_ID");
    loadIfEmpty<M_CARD>("CARD_ID");
    loadIfEmpty<L_CARD>("ID");
    loadIfEmpty<L_CARD_POWER>("ID_CARD_ID");
    loadIfEmpty<M_AVATAR_ITEM>("AVATAR_ITEM_ID");
    loadIfEmpty<L_USER_AVATAR_ITEM>("ID");
    loadIfEmpty<L_USER_AVATAR_BOOK>("AVATAR_ITEM_ID");
    loadIfEmpty<U_TUTORIAL>("TUTORIAL_ID");
    loadIfEmpty<M_BACKGROUND>("BG_ID");
    loadIfEmpty<M_CHARA_SOUND>("SE_KEY_NAME");
    loadIfEmpty<M_CHAT_STAMP>("ID");
    loadIfEmpty<M_GUILD_ICON>("ID");
    loadIfEmpty<M_ASSET_BUNDLE_LIST_2>("ASSET_BUNDLE_NAME");
    loadIfEmpty<M_TUTORIAL_NAVI_LIST>();
    loadIfEmpty<U_BACKGROUND>();
    loadIfEmpty<M_SETTING>();
    loadIfEmpty<M_TEXT>();
    loadIfEmpty<M_TWITTER>();
    gameData().copyParams(ZT_LocalData::loadData<M_TIPS_LIST>());
    ZT_GameMaster::getInstance().setAttributeEffective(ZT_LocalData::loadData<M_ATTRIBUTE_EFFECTIVE>());
    // Needs both lists, so it follows the loading of the navigation table and the copying of the
    // tips.
    ZT_Navigation::setup(gameData().listM_TutorialNaviList, gameData().listM_TipsList);
    if (!isQuestReturn) ZT_Guild::getInstance().load();  // the files still tell of a guild that he has left since
    ZT_CommonSetting::setSettingDic(gameData().listM_Setting);
    ZT_CommonText::setTextDic(gameData().listM_Text);
    ZT_CommonShareText::setShareTextDic(gameData().listM_Twitter);
    ZT_Sound::setup();
    cHomeAvatar->setup();
}

Routine Home::downloadUser() {
    ZT_Loading::setBarCount(35);
    co_await ZT_ApiMng::answer<GetUserTableAPI>(this, Text(none));
    co_await ZT_ApiMng::answer<GetEventPointListAPI>(this, 0);
    // Its reply is checked against M_BACKGROUND, which loadTables has filled before.
    co_await ZT_ApiMng::answer<GetBackgroundListAPI>(this);
    // Asked for only if the player's data brought no tutorial rows; enter looks up row 100 there
    // to decide on the guidance.
    if (ZT_User::Status()->IS_TUTORIAL_DONE != 0 && gameData().dicU_Tutorial->empty()) co_await ZT_ApiMng::answer<GetUserTutorialAPI>(this);
}

std::vector<Text> Home::bundles() {
    // The number is padded to five digits and the name put in lower case: background 7 gives
    // "bg_00007". nBgId must be up to date before the call.
    const Text background = lower(format("Bg_{0:D5}", ZT_GameMaster::getInstance().nBgId));
    return {"common", "uiparts", "uiparts02", "home_banner", "gacha", "boxgacha_menu", "tips", background, "nozacoinshop", "chat_stamp", "guild",
            "explore"};
}

/// One that does not exist is not waited for.
Routine Home::downloadBundles() {
    // Runs once on each device. The mark is set after the removal, so an interrupted one is done
    // again.
    if (Preferences::getInt("rmAssetV1") == 0) {
        ZT_LocalData::removeAssetDataAll_v1();
        Preferences::setInt("rmAssetV1", 1);
        Preferences::save();
    }
    // Takes the bar from 50 to 80: with 6 of 12 bundles there it stands at 65.
    co_await ZT_ApiAssetMng::arrival(this, bundles(), [](int arrived, int wanted) { ZT_Loading::setBarCount(50 + 30 * arrived / wanted); });
    if (Ref<Bundle> common = AssetBundleMng::getAssetBundle("common"))
        GX_Sprite::add("ZT_SP_Attribute", common->loadAll<Sprite>("ZT_SP_Attribute"), GX_Sprite::SYS);
    if (isTutorialDone) AnalyticsMng::SendAnalytics(AnalyticsMng::AssetBundleDL);
}

/// Battles that were cut short can go on, if the player wants to. True if one does.
RoutineOf<bool> Home::resumeBattle() {
    ZT_GameMaster& master = ZT_GameMaster::getInstance();
    // Quest, match and raid are looked at in this order, and the first one that goes on ends the
    // search, leaving the records of the later ones in place.
    Ref<L_TEMP_STATUS> quest = ZT_LocalData::loadFirst<L_TEMP_STATUS>();
    Ref<L_TEMP_STAGE> stage = ZT_LocalData::loadFirst<L_TEMP_STAGE>();
    if (quest && stage && quest->QUEST_START_FLAG == 1) {
        // Restored before the question, because Home::firstPage reads both after the battle to
        // find the page to return to. Without a stored area, 1 is taken.
        UserSelectQuestInfo::SelectAreaId = Preferences::getInt("QuestSelectAreaId", 1);
        UserSelectQuestInfo::QuestType = UserSelectQuestInfo::E_QUEST_TYPES(Preferences::getInt("QuestSelectType"));
        co_await ZT_ApiMng::answer<CheckResumeQuestAPI>(this, *stage);
        // The reply must say that the quest is still running before the player is asked at all.
        if (master.nResumeQuestIsPlaying == 1 && co_await askToResume("Win_Resume_Quest", "ResumeQuest", "Message_ResumeQuest")) {
            if (Ref<L_TEMP_PREPARE> prepared = ZT_LocalData::loadFirst<L_TEMP_PREPARE>()) master.nSelectAreaId = prepared->AREA_ID;
            co_return ZT_GameMain::changeScene(ZT_GameMain::QUEST), true;
        }
        // Reached if the quest has ended or the player says no, so the same question does not come
        // up at the next entry.
        ZT_BattleMaster::removeQuestLocalData();
    }
    Ref<L_TEMP_PVP_STATUS> match = ZT_LocalData::loadFirst<L_TEMP_PVP_STATUS>();
    // Here the stored record alone decides whether to ask; no request comes before the question.
    if (match && match->IS_PLAYING == 1) {
        if (co_await askToResume("Win_Resume_Pvp", "ResumePvp", "Message_ResumePvp")) co_return ZT_GameMain::changeScene(ZT_GameMain::PVP_CARD_BATTLE), true;
        // Sent before the local data is removed, and awaited, so the match is given up first.
        co_await ZT_ApiMng::answer<SetLoseForcePvpAPI>(this, *match);
    }
    // Also runs when no match was open, which clears whatever is left of an earlier one.
    ZT_PvpMaster::removePvpLocalData();
    Ref<L_TEMP_RAID_STATUS> raid = ZT_LocalData::loadFirst<L_TEMP_RAID_STATUS>();
    if (raid && raid->START_FLAG == 1) {
        co_await ZT_ApiMng::answer<CheckResumeRaidAPI>(this, raid->ID);
        if (master.nResumeRaidIsPlaying == 1 && co_await askToResume("Win_Resume_Raid", "ResumeRaid", "Message_ResumeRaid"))
            co_return ZT_GameMain::changeScene(ZT_GameMain::RAID_BATTLE), true;
    }
    // From here on nothing is resumed: what remains of raid and quest goes, and enter can build
    // the page.
    ZT_LocalData::removeData<L_TEMP_RAID_STATUS>();
    ZT_BattleMaster::removeQuestLocalData();
    co_return false;
}

RoutineOf<bool> Home::askToResume(const char* sName, const char* sTitle, const char* sMessage) {
    using namespace ZT_WindowMng;
    // The back key is switched off, so the question has to be answered with a button.
    const WinParams params{{KEY_TITLE, ZT_CommonText::Get(sTitle)}, {KEY_MESSAGE, ZT_CommonText::Get(sMessage)},
                           {KEY_L_BTN, ZT_CommonText::Get("No")},   {KEY_R_BTN, ZT_CommonText::Get("Yes")}, {KEY_ENABLE_ESCAPE, "0"}};
    // ONE is the right button, "Yes"; any other result counts as a refusal, after which the caller
    // drops the battle.
    co_return co_await ask(*this, sName, params, TWO) == ONE;
}
