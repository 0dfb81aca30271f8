/*
 * Runs the raid's page from entry to leaving. onPageIn starts a routine that requests the raid,
 * reads status and bosses from the stored tables, waits for the bundles and calls ShowArea, which
 * fills header, footer and map and reopens what was pending. The buttons that need cStatus do
 * nothing while it is null. Windows report to onWindowClick, which tells them apart by name,
 * closes them and may open the next. RaidTargetMode lies in the game master and so carries the
 * wish to return to the deck window from one visit to the next.
 */
#include "raid/map/RaidAreaSelect.h"

#include "cards/CardScreens.h"
#include "core/AssetBundleMng.h"
#include "core/ZT_CommonText.h"
#include "core/ZT_Config.h"
#include "core/ZT_GameMaster.h"
#include "core/ZT_Sound.h"
#include "data/ZT_Guild.h"
#include "data/ZT_LocalData.h"
#include "data/ZT_User.h"
#include "engine/assets/Template.h"
#include "engine/base/Encoding.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/draw/Camera.h"
#include "engine/ui/OpacityGroup.h"
#include "engine/ui/controls/Toggle.h"
#include "home/Home.h"
#include "home/HomePages.h"
#include "net/ZT_ApiAssetMng.h"
#include "net/ZT_ApiMng.h"
#include "raid/UserSelectRaidInfo.h"
#include "raid/map/RaidDeparture.h"
#include "raid/map/RaidResults.h"
#include "raid/requests/RaidRequests.h"
#include "ui/guidance/ZT_TipsMng.h"
#include "ui/widgets/UiParts.h"
#include "ui/windows/ZT_IconConnect.h"
#include "ui/windows/ZT_WinBase.h"

REGISTER(RaidAreaSelect)

namespace {
constexpr char raidDetailWindow[] = "Win_GuildRaidDetail";
constexpr float raidMusicFadeTime = 0.4f;

void dressRaidParts(const Object& parent, std::initializer_list<std::pair<const char*, const char*>> sprites) {
    for (auto [path, sprite] : sprites) UiParts::dress(parent.child(path), sprite, RaidAreaSelect::AreaSelectAssetPath);
}

// Brings the closing slash itself, so paths are put right behind it.
Text webRoot() { return ZT_Config::getInstance().sWebUrl + "/"; }
}  // namespace

void RaidAreaSelect::onPageStart() {
    // Who comes from the fitting room finds his choice as it was. Laid over a page, that room counts as the costume menu.
    const Home::E_PAGE eFormerPage = home().getPrevPage();
    if (eFormerPage != Home::AVATAR_CHANGE && eFormerPage != Home::AVATAR_MENU) UserSelectRaidInfo::clearFriend();
    QuestCameraObj = Object::find("Quest_Camera");
    // Kept before the camera is moved below, since afterwards its former place could not be found
    // out.
    vcameraPos = QuestCameraObj->worldPosition();
    QuestCameraObj->get<Camera>()->size = 5;
    QuestCameraObj->setWorldPosition({0, 0, -10});

    backgroundObj = instantiate(PrefabsBackground, Object::find("BG_Canvas"));
    backgroundObj->setName("backgroundObj");
    normalViewObj = child(AreaNormalScrollViewObjectName);
    home().isQuestBGM = true;
}

void RaidAreaSelect::onPageIn() { connect(_updateConnecting()); }

// Needs cStatus. An EVENT_ID of 12 gives "raid_12".
Text RaidAreaSelect::mapBundle() const { return AreaPrefabAssetPath + toText(cStatus->EVENT_ID); }

Routine RaidAreaSelect::_updateConnecting() {
    co_await ZT_ApiMng::answer<GetGuildRaidAPI>(this);
    home().drawBatch();
    // Null without a stored row. Then no bundles are fetched, and ShowArea goes straight on to
    // tellRaidCode.
    cStatus = ZT_LocalData::loadFirst<L_GUILD_RAID_STATUS>();
    for (auto& boss : ZT_LocalData::loadData<L_GUILD_RAID_ENEMY>()) {
        dicL_GuildRaidEnemy[boss->ORDER_NO] = boss;
        // State 1 marks the present boss. If its ORDER_NO is 3, nRoadNum becomes 2, and
        // showPending finds that boss again under 2 + 1. Without such a boss nRoadNum keeps its
        // value, which is 0 at first.
        if (boss->STATE == 1) nRoadNum = boss->ORDER_NO - 1;
    }
    if (cStatus) {
        std::vector<Text> bundles{mapBundle(), AreaSelectAssetPath};
        // Paths from the tables are turned to lower case before they serve as bundle names, as
        // with the title's path in ShowArea.
        for (auto& [order, boss] : dicL_GuildRaidEnemy) bundles.push_back(lower(boss->ENEMY_ASSET_PATH));
        co_await ZT_ApiAssetMng::arrival(this, bundles);
    }
    // Time has passed in the waits above, so the camera is checked before anything is drawn.
    if (QuestCameraObj) ShowArea();
}

void RaidAreaSelect::ShowArea() {
    if (cStatus) {
        using namespace UserSelectRaidInfo;
        // These four lie outside the page, so they are still there when it is gone.
        SelectMusicAssetPath = cStatus->RESOURCES_BGM_PATH;
        SelectMusicAssetFileName = cStatus->RESOURCES_BGM_FILE_NAME;
        SelectBattleMusicAssetPath = cStatus->BATTLE_RESOURCES_BGM_PATH;
        SelectBattleMusicAssetFileName = cStatus->BATTLE_RESOURCES_BGM_FILE_NAME;
        ZT_Sound::loadPlayBGM(SelectMusicAssetFileName, SelectMusicAssetPath, raidMusicFadeTime);
        // Both calls hang on the title's bundle. Without it the map is still built, only header
        // and footer stay undressed.
        if (AssetBundleMng::getAssetBundle(lower(cStatus->TITLE_ASSET_PATH))) showHeader(), showFooter();
        createAreaData();
        // Turned visible only after the map has been built; update sets it back to 0 in the phase
        // HIDE.
        object().get<OpacityGroup>()->setAlpha(1);
        showPending();
    }
    // Told without a status too, because a player outside any guild may have none and must still
    // get the message.
    tellRaidCode();
}

void RaidAreaSelect::showHeader() {
    using Name = ResourceName;
    const Ref<Object> header = child("Quest_Header");
    UiParts::dress(header->child("RaidTitle"), cStatus->TITLE_ASSET_NAME, lower(cStatus->TITLE_ASSET_PATH));
    header->child("BG0")->setActive(false);
    dressRaidParts(*header, {{"BG1", Name::Raid_main_box2}, {"BG1/HowToPlay", Name::Raid_btn_howto}, {"BG1/Reward", Name::Raid_btn_reward},
                             {"BG1/Ranking", Name::Raid_btn_i}});
    // Rank 0 means that the guild has no rank yet and takes a text of its own.
    const int nRank = cStatus->GUILD_RANK;
    CardScreens::setText(header, "BG1/RaidRanking", ZT_CommonText::Get(nRank != 0 ? "GuildRaidRanking" : "GuildRaidRankingUnRank", toText(nRank)));
}

void RaidAreaSelect::showFooter() {
    using Name = ResourceName;
    const Ref<Object> footer = child("Quest_Footer");
    dressRaidParts(*footer, {{"BG", Name::Raid_main_menu}, {"BG_2", Name::Raid_sub_menu}, {"ChallengeCount", Name::Raid_sub_menu},
                             {"ChallengeCount/Info", Name::Raid_btn_detail}, {"CardUseList", Name::Raid_btn_card}, {"BattleLog", Name::Raid_btn_log}});
    CardScreens::setText(footer, "LoopCount", ZT_CommonText::Get("GuildRaidLoopCount", toText(cStatus->LOOP_CNT)));
    CardScreens::setText(footer, "ChallengeCount/Text", ZT_CommonText::Get("GuildRaidChallengeCount", toText(cStatus->BATTLE_CNT)));
    // The counter starts at 0 and runs along with the stars. With a BATTLE_CNT of 2, stars 0 and 1
    // are lit and star 2 is not; a count above the number of stars lights them all.
    for (int i = 0; Object * star : footer->child("ChallengeCount/Grid")->children()) {
        dressRaidParts(*star, {{"Background", Name::Raid_star_off}, {"Background/Checkmark", Name::Raid_star_on}});
        star->get<Toggle>()->setSilently(i++ < cStatus->BATTLE_CNT);
    }
}

/// Who has left the deck window for a battle or another page comes back to it, unless its boss has fallen since. Where there is a
/// result to tell, the window waits for his next visit.
void RaidAreaSelect::showPending() {
    const auto onClick = bind(this, &RaidAreaSelect::onWindowClick);
    // A reference, so that setting it changes the game master's mode and not a local copy.
    FriendMode& eMode = ZT_GameMaster::getInstance().RaidTargetMode;
    const auto present = dicL_GuildRaidEnemy.find(nRoadNum + 1);
    // The test for end has to come first, since the second one reads the boss. A missing boss
    // counts like a fallen one: the deck window is not reopened.
    if (present == dicL_GuildRaidEnemy.end() || present->second->RAID_ENEMY_ID != UserSelectRaidInfo::SelectEnemyId) eMode = FriendMode::List;
    // The player's own results go before those of other members, and the second call is made only
    // if the first had nothing to show.
    if (RaidResults::showOwn(onClick) || RaidResults::showMember(onClick)) return;
    if (eMode == FriendMode::RaidSelect) OnClickDeckSelect();
}

void RaidAreaSelect::tellRaidCode() {
    using enum ZT_GuildDef::E_RAID_CODE;
    const auto eCode = ZT_Guild::getInstance().RaidCode;
    if (eCode == GUILD_NOT_JOIN) RaidDeparture::find()->tellRaidCode();
    if (eCode == SYSTEM_MAINTENANCE) RaidDeparture::find()->tellRaidCode("OK");
}

// --- windows ---

bool RaidAreaSelect::isBusy() const { return !canTap() || !cStatus || ZT_TipsMng::isDraw() || ZT_IconConnect::isDraw(); }

void RaidAreaSelect::OnClickAreaImage() {
    using namespace ZT_WindowMng;
    if (isBusy()) return;
    home().playSe_Button(true);
    const OnButtonClick onClick = bind(this, &RaidAreaSelect::onWindowClick);
    addLoadPrefab(CHANGE, raidDetailWindow, RaidResults::folder, {{"RAID_ENEMY_ID", toText(UserSelectRaidInfo::SelectEnemyId)}}, {onClick, onClick});
}

// Has no isBusy check and no sound, because showPending and onWindowClick call it as well, without
// a tap on the map.
void RaidAreaSelect::OnClickDeckSelect() {
    using namespace ZT_WindowMng;
    const OnButtonClick onClick = bind(this, &RaidAreaSelect::onWindowClick);
    addLoadPrefab(CHANGE, CardScreens::raidDeckSelect, COMMON_PREFAB_PATH, {}, {onClick, onClick});
}

void RaidAreaSelect::OnRaidBossResult(Text sRaidEnemyId) {
    RaidResults::open(RaidResults::ownWindow, sRaidEnemyId, bind(this, &RaidAreaSelect::onWindowClick));
}

void RaidAreaSelect::OnRaidBossResult2(Text sRaidEnemyId) {
    RaidResults::open(RaidResults::memberWindow, sRaidEnemyId, bind(this, &RaidAreaSelect::onWindowClick));
}

void RaidAreaSelect::openWeb(const Text& sUrl) {
    // Tap check and sound are done here for all three web buttons; they only have to make sure of
    // cStatus, whose addresses they read.
    if (!canTap()) return;
    home().playSe_Button(true);
    ZT_WindowMng::addLoadPrefab(ZT_WindowMng::CHANGE, "Win_WebView", ZT_WindowMng::COMMON_PREFAB_PATH, {{"WebViewURL", sUrl}});
}

void RaidAreaSelect::HowToPlayButtonClick() {
    if (cStatus) openWeb(format(cStatus->HELP_WEB_URL, webRoot()));
}

void RaidAreaSelect::RewardButtonClick() {
    if (cStatus) openWeb(format(cStatus->REWARD_WEB_URL, webRoot()));
}

void RaidAreaSelect::RankingButtonClick() {
    if (!cStatus) return;
    const ZT_Config& config = ZT_Config::getInstance();
    // A user id that cannot be read as a number counts as 0.
    const Text sDispId = ZT_User::ConvertDispUserID(readInt(config.sUserId).value_or(0));
    // Here the root goes in front, while the two addresses above take it as an argument. The ids
    // are encoded so that signs in them cannot break up the address: "a&b" becomes "a%26b".
    openWeb(webRoot() + format(cStatus->RANKING_WEB_URL, percentEncoded(sDispId), percentEncoded(config.sUuId)));
}

void RaidAreaSelect::ShowChallengeCountInfo() {
    using namespace ZT_WindowMng;
    using ZT_CommonText::Get;
    if (!canTap() || !cStatus) return;
    home().playSe_Button(true);
    addLoadPrefab(CHANGE, "Win_GuildRaidChallengeCountInfo", COMMON_PREFAB_PATH,
                  {{KEY_TITLE, Get("GuildRaidChallengeCountInfoTitle")}, {KEY_MESSAGE, Get("GuildRaidChallengeCountInfoDescription")}, {KEY_C_BTN, Get("OK")}},
                  {.center = bind(this, &RaidAreaSelect::onWindowClick)});
}

void RaidAreaSelect::ShowUseCardList() {
    if (isBusy()) return;
    home().playSe_Button(true);
    ZT_WindowMng::addLoadPrefab(ZT_WindowMng::CHANGE, CardScreens::raidUseCardList, ZT_WindowMng::COMMON_PREFAB_PATH, {});
}

void RaidAreaSelect::ShowBattleLog() {
    if (isBusy()) return;
    home().playSe_Button(true);
    // The log's window opens from the reply and not from the tap; if bConnect is false, nothing
    // opens.
    ZT_ApiMng::send(make<GetGuildRaidBattleLogAPI>(bind(this, [this](bool bConnect) {
        const ZT_WindowMng::OnButtonClick onClick = bind(this, &RaidAreaSelect::onWindowClick);
        if (bConnect) ZT_WindowMng::addLoadPrefab(ZT_WindowMng::CHANGE, "Win_GuildRaidButtleLog", RaidResults::folder, {}, {onClick, onClick, onClick});
    })));
}

void RaidAreaSelect::_createErrorDialog(E_RAID_AREA_SELECT_ERROR_CODE eError) {
    logInfo(format("the raid's map lacks data ({0})", int(eError)));
    ZT_WindowMng::tell("Win_Error", "", ZT_CommonText::Get("Message_NoGuildData"), bind(this, &RaidAreaSelect::onWindowClick),
                       "SearchGuild");
}

/// Without a window the call comes from one that has closed itself.
void RaidAreaSelect::onWindowClick(const Ref<Object>& go, ZT_WindowMng::E_BTN_TYPE eBtnType) {
    using namespace ZT_WindowMng;
    if (!go) return;
    // Taken before closeWindow, since the name is still compared afterwards, when the window may
    // be gone.
    const Text name = go->name();
    // Returns before closeWindow, as the deck window is opened with CHANGE straight from the
    // detail window.
    if (name == raidDetailWindow && eBtnType == ONE) return OnClickDeckSelect();
    const bool isDecks = name == CardScreens::raidDeckSelect;
    // Giving up in the deck window, as its left button does with TWO, goes by the id of the window
    // before it; all other cases pass 0.
    closeWindow(isDecks && eBtnType != ONE ? go->get<ZT_WinBase>()->getPrevWindowId() : 0);
    // Otherwise showPending would open the deck window again on the next visit.
    if (isDecks) ZT_GameMaster::getInstance().RaidTargetMode = FriendMode::List;

    const OnButtonClick onClick = bind(this, &RaidAreaSelect::onWindowClick);
    // One kind of result is told to its end before the other begins: after an own result the next
    // own one is tried first, after a member's the next member's. Only if there is none does the
    // other kind get its turn.
    if (name == RaidResults::ownWindow && !RaidResults::showOwn(onClick)) RaidResults::showMember(onClick);
    if (name == RaidResults::memberWindow && !RaidResults::showMember(onClick)) RaidResults::showOwn(onClick);
}

// --- leaving ---

void RaidAreaSelect::SetNormalView(bool isShow) {
    // Found in onPageStart; before that only the page itself is switched.
    if (normalViewObj) normalViewObj->setActive(isShow);
    object().setActive(isShow);
}

void RaidAreaSelect::moveToRaidScene() {
    // Switched off first, so that the menu cannot lead elsewhere while the scene changes.
    home().setEnableMenuBtn(false);
    home().setNextScene(ZT_GameMain::RAID_BATTLE);
}

void RaidAreaSelect::SetActOut() {
    ePhase = ACT_OUT;
    closeMap();
}

void RaidAreaSelect::update() {
    // Holds for each frame spent in HIDE, so closeMap has to bear being called repeatedly;
    // SetActOut and onDestroy call it too.
    if (ePhase == HIDE) {
        closeMap();
        object().get<OpacityGroup>()->setAlpha(0);
    }
    PageBase::update();
}

// Covers a page that is destroyed without having gone through ACT_OUT or HIDE.
void RaidAreaSelect::onDestroy() { closeMap(); }
