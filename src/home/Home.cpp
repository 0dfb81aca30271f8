/*
 * Drives the scene from frame to frame and holds the ways out of it. wake gathers the parts of the
 * layout and starts the routine enter, during which update idles in LOADING; enter ends by setting
 * FADE_IN, and from there update moves on to PLAY, where page and avatars run. setNextScene starts
 * FADE_OUT, and update changes the scene once that is over. The refresh of old data goes to the
 * title directly, without these phases.
 */
#include "home/Home.h"

#include "core/AudioMng.h"
#include "core/UserSelectQuestInfo.h"
#include "core/ZT_CommonText.h"
#include "core/ZT_Def.h"
#include "core/ZT_GameMaster.h"
#include "core/ZT_Loading.h"
#include "core/ZT_Master.h"
#include "data/ZT_Guild.h"
#include "data/ZT_LocalData.h"
#include "engine/base/DateTime.h"
#include "engine/base/Format.h"
#include "engine/base/Preferences.h"
#include "engine/object/Time.h"
#include "home/HomePages.h"
#include "home/ZT_HomeAvatar.h"
#include "home/ZT_HomeBg.h"
#include "ui/footer/Footer.h"
#include "ui/guidance/ZT_Navigation.h"
#include "ui/guidance/ZT_TipsMng.h"
#include "ui/windows/ZT_DrawStyle.h"
#include "ui/windows/ZT_WinBase.h"

REGISTER(Home)

using namespace ZT_WindowMng;

namespace {
constexpr char refreshKey[] = "refDate";

// Saved at once, so the date is still known after a restart and does not trigger a second time.
void noteRefresh(const Text& date) {
    Preferences::setText(refreshKey, date);
    Preferences::save();
}
}  // namespace

void Home::wake() {
    SceneBase::wake();
    ZT_Master::setSceneNum(ZT_Master::E_SCENE_NUM::MYROOM);
    goHeader = goLayout->child("Header");
    goFooter = goLayout->child("Footer");
    goAvatarUI = goLayout->child("AvatarUI");
    cFooter = goFooter->get<Footer>();
    cHomeBg = Object::find("BG_Canvas")->get<ZT_HomeBg>();
    cHomeAvatar = make<ZT_HomeAvatar>();
    goAvatarUI->setActive(false);
    for (auto& part : {goHeader, goFooter}) part->get<ZT_DrawStyle>()->hide();  // until there is a page that wants them
    // Comes last, because the routine uses the footer, background and avatars that are set above.
    enter();
}

void Home::update() {
    // LOADING and SCREEN_SHOT fall to the default: neither page nor avatars move in them.
    switch (ePhase) {
        case FADE_IN:
            if (!ZT_Loading::isFade()) ePhase = PLAY;
            break;
        case PLAY:
            updatePage();
            _updateAvatar();
            break;
        case FADE_OUT:
            // The button's sound may outlast the fade, and both must end before the scene goes.
            // LOADING is set before the change, so that a further frame cannot ask for it again.
            if (ZT_Loading::isFade() || AudioMng::isPlaySe()) break;
            ePhase = LOADING;
            ZT_GameMain::changeScene(eNextScene);
            break;
        default: break;
    }
}

/// Who comes back from a battle finds the page that led to it.
Home::E_PAGE Home::firstPage() {
    const auto raidCode = ZT_Guild::getInstance().RaidCode;
    ZT_GameMaster& master = ZT_GameMaster::getInstance();
    switch (ZT_GameMain::getPrevScene()) {
        case ZT_GameMain::QUEST:
        case ZT_GameMain::QUEST_RESULT:
            // This return and the next leave isQuestReturn false, so enter loads the player anew.
            if (Preferences::getInt("tutoEnd") == 1) return MY_PAGE;
            if (!UserSelectQuestInfo::SelectAreaId && !master.nSelectAreaId) return MY_PAGE;  // from the testers' menu: no page led there
            isQuestReturn = isQuestReturnAutoStamina = true;
            master.goSelectAreaObject.clear();
            master.TargetMode = FriendMode::List;
            // A normal quest leads back to the stages, the other types to their areas.
            return UserSelectQuestInfo::QuestType == UserSelectQuestInfo::NormalQuest ? QUEST_STAGE_SELECT : QUEST_AREA_SELECT;
        case ZT_GameMain::PVP_CARD_BATTLE: isQuestReturn = isQuestReturnAutoStamina = true; return PVP_MENU;
        case ZT_GameMain::RAID_BATTLE:
            if (raidCode == ZT_GuildDef::E_RAID_CODE::SYSTEM_MAINTENANCE || raidCode == ZT_GuildDef::E_RAID_CODE::OUT_OF_EVENT_TIME) return MY_PAGE;
            // isQuestReturnAutoStamina stays false here, unlike after a quest or match, so stamina
            // is not held back until a change of page.
            isQuestReturn = true;
            return RAID_AREA_SELECT;
        default: return MY_PAGE;
    }
}

// Ends the loading rate that enter has set. The value 2 is written over the stored ones only while
// pfReset is 0; after that, whatever is stored counts.
void Home::setFrameRate() {
    constexpr char home[] = "HomePerformanceValue", quest[] = "QuestPerformanceValue";
    if (Preferences::getInt("pfReset") == 0) {  // once on each device
        Preferences::setFloat(home, 2);
        Preferences::setFloat(quest, 2);
        Preferences::setInt("pfReset", 1);
        Preferences::save();
    }
    Time::setFrameRate(ZT_Def::frameRateOf(Preferences::getFloat(home, 2)));
}

// --- leaving -----------------------------------------------------------------------------------------------------------------

void Home::setNextScene(ZT_GameMain::E_SCENE eScene) {
    // Only begins the exit; update makes the change. A second call before then replaces the
    // target.
    ZT_Loading::startFadeOut();
    ePhase = FADE_OUT;
    eNextScene = eScene;
}

void Home::cbTouchStart() {
    // After the tutorial a tap counts only in PLAY, so a second one during the fade does nothing.
    // Before that, enter stops short of FADE_IN and PLAY is not reached, so the phase cannot be
    // asked for.
    if (isTutorialDone && ePhase != PLAY) return;
    if (!isTutorialDone) {
        ZT_Loading::setFadeColor({0, 0, 0, 1});
        ZT_Loading::hideLogo();
        ZT_Loading::setDrawMode(ZT_Loading::NONE);
    }
    setNextScene(ZT_GameMain::QUEST);
}

void Home::onClickEscape() {
    if (getActivePage() == MY_PAGE && !ZT_TipsMng::isDraw()) drawGotoTitleWindow();
}

void Home::drawGotoTitleWindow() {
    if (!isPageDrawComplete()) return;
    // Both buttons share one handler, which tells them apart by their type.
    const OnButtonClick onClick = bind(this, &Home::onBackTitle);
    addCommonPrefab(ADD, "Win_BackTitle",
                    {{KEY_TITLE, ZT_CommonText::Get("Attention")},
                     {KEY_MESSAGE, ZT_CommonText::Get("Message_Back_Title")},
                     {KEY_R_BTN, ZT_CommonText::Get("Yes")},
                     {KEY_L_BTN, ZT_CommonText::Get("No")},
                     {KEY_SE_R_CLICK, ZT_Def::SE_CLICK_OK},
                     {KEY_SE_L_CLICK, ZT_Def::SE_CLICK_CANCEL}},
                    TWO, {.right = onClick, .left = onClick});
}

void Home::onBackTitle(const Ref<Object>& goWindow, E_BTN_TYPE eType) {
    // ONE is the right button, "Yes". Any other type returns to the window that was open before
    // this one.
    if (eType != ONE) return closeWindow(goWindow->get<ZT_WinBase>()->nPrevId);
    closeWindow(0);
    setNextScene(ZT_GameMain::TITLE);
}

bool Home::checkForceRefresh() {
    // Dashes become slashes, so the date is parsed and stored in one form.
    const Text wanted = replaceAll(ZT_CommonSetting::Get("CLIENT_DATA_REFRESH_TRIGGER_DATE"), "-", "/"), former = Preferences::getText(refreshKey);
    const auto date = DateTime::parse(wanted), formerDate = DateTime::parse(former);
    // A wanted date that cannot be read, or is no later than the noted one, asks for nothing.
    if (!date || (formerDate && *date <= *formerDate)) return false;
    // An empty note or an older date leads to a refresh. A note that is filled but unreadable is
    // merely replaced by the wanted date.
    if (former.empty() || formerDate) return forceRefresh(wanted);
    noteRefresh(wanted);
    return false;
}

bool Home::forceRefresh(const Text& sDate) {
    // Noted before the data goes, and also for players still in the tutorial, who keep their data
    // and are not asked again for this date.
    noteRefresh(sDate);
    if (!isTutorialDone) return false;

    ZT_LocalData::removeDataAll(false);
    ZT_Navigation::releaseForced();
    const auto toTitle = [](const Ref<Object>&, E_BTN_TYPE) {
        closeWindow(0);
        ZT_GameMain::changeScene(ZT_GameMain::TITLE);
    };
    tell("Win_ForceRefresh", "新しいデータがあります。", "データを最新化する為、タイトルへ戻ります。", bind(this, toTitle), "OK",
         false);
    return true;
}

ZT_HomeBg& Home::background() const { return *cHomeBg; }
