/*
 * Runs the start page of the home scene: its buttons, their counters and the state of an
 * exploration. onPageStart fills everything once and starts a timer that redraws the exploration
 * mark each second. Taps arrive in onClick, which changes the page, opens a window or hands over
 * to onExplore. A finished exploration is settled by the server, and onExploreChecked then brings
 * status, counters and windows up to date.
 */
#include "home/MyPage.h"

#include <algorithm>

#include "activities/explore/ExploreRequests.h"
#include "core/ZT_Clock.h"
#include "core/ZT_CommonText.h"
#include "core/ZT_Config.h"
#include "core/ZT_GameMaster.h"
#include "data/ZT_LocalData.h"
#include "data/ZT_User.h"
#include "data/records/Gains.h"
#include "engine/app/Device.h"
#include "engine/base/Format.h"
#include "engine/object/Timer.h"
#include "engine/ui/Label.h"
#include "home/HomePages.h"
#include "home/HomeRequests.h"
#include "home/ZT_HomeAvatar.h"
#include "home/countIcon.h"
#include "net/ZT_ApiMng.h"
#include "quest/departure/QuestDeparture.h"
#include "ui/widgets/UiParts.h"

REGISTER(MyPage)

using namespace ZT_WindowMng;

namespace {
// An exploration whose time is up still counts until its record is marked as cleared; without one
// the result is null.
Ref<U_EXPLORE> runningExplore() { return ZT_LocalData::loadFirst<U_EXPLORE>({{"IS_CLEAR", 0}}); }

/// Nothing once it is over.
TimeSpan timeLeft(const U_EXPLORE& explore) {
    // A date that cannot be read becomes timestamp 0, which lies in the past, so the exploration
    // counts as over.
    const DateTime end = ZT_Clock::getDateTimeFromTimeStamp(readLong(explore.EXPLORE_END_DATE).value_or(0));
    return std::max(end - ZT_Clock::getServerTimeFever(), TimeSpan());
}

Text spanText(TimeSpan span) {
    // Days are folded into the hours: 1 day, 2 hours and 5 minutes read as 26 hours and 5 minutes.
    // Seconds are dropped, so the last minute shows 0 minutes.
    const int hours = span.days() * 24 + span.hours();
    return hours != 0 ? format("{0}時間{1}分", hours, span.minutes()) : format("{0}分", span.minutes());
}

Text exploreName(int id) {
    const auto place = ZT_LocalData::loadFirst<L_EXPLORE_LIST>({{"EXPLORE_ID", id}});
    return place ? place->EXPLORE_NAME : Text();
}

/// Both ends included; what is no date keeps it closed.
bool isPvpOpen() {
    const auto start = DateTime::parse(ZT_CommonSetting::Get("PVP_START_DATE")), end = DateTime::parse(ZT_CommonSetting::Get("PVP_END_DATE"));
    const DateTime now = ZT_Clock::getServerTime();
    return start && end && *start <= now && now <= *end;
}

bool isPassSold() {
    // The setting, an address for the banner and the flag in ZT_GameMaster must all agree, or the
    // button stays hidden.
    return ZT_CommonSetting::Get("PAYMENT_LOGIN_BONUS_ENABLED") == "1" && !ZT_CommonSetting::Get("PAYMENT_LOGIN_BONUS_BANNER_URL").empty() &&
           ZT_GameMaster::getInstance().nLoginBonusEnabled == 1;
}

bool isNewsFresh() {
    const auto date = DateTime::parse(ZT_User::Status()->NEWS_DISPLAY_DATE);
    const int hours = readInt(ZT_CommonSetting::Get("ANNOUNCE_NEW_DISPLAY_DAYS")).value_or(0);
    const DateTime now = ZT_Clock::getServerTime();
    // The number from the setting counts as hours: 48 keeps the mark for two days after the date.
    // News dated in the future is not marked yet, and a missing number gives no time beyond the
    // date itself.
    return date && *date <= now && now <= *date + TimeSpan::ofSeconds(hours * 3600.0);
}
}  // namespace

void MyPage::onPageStart() {
    // Called directly as well, so that the mark is right before the timer first fires.
    SetExploreButton();
    Timer::repeat(this, "SetExploreButton", 1, 1, bind(this, &MyPage::SetExploreButton));  // its time left goes down meanwhile
    // exploreName takes its names from these records, so the list is requested only when there are
    // none.
    if (!ZT_LocalData::loadFirst<L_EXPLORE_LIST>()) GetExploreBannerList();
    CheckShowPvPButton(*child("Layout/Button"));
    home().UpdateUserStatus();
    UpdateCountIcon();
}

void MyPage::UpdateCountIcon() {
    Ref<U_STATUS> status = ZT_User::Status();
    Ref<Object> buttons = child("Layout/Button");
    showCount(buttons->child("PresentBtn(DS)/CountIcon"), status->PRESENT_COUNT);
    showCount(buttons->child("MissionBtn(DS)/CountIcon"), status->MISSION_REWARD_COUNT);
    // The number of mission rewards appears twice, on the button and with the avatars.
    home().cHomeAvatar->setBatchNum(countText(status->MISSION_REWARD_COUNT));
    buttons->child("NewsBtn(DS)/CountIcon")->setActive(isNewsFresh());
    buttons->child("PassportBtn(DS)")->setActive(isPassSold());
}

// The empty callback means that nothing on this page waits for the answer.
void MyPage::GetExploreBannerList() { ZT_ApiMng::send(make<GetExploreMenuAPI>(ZT_ApiBase::OnSuccess())); }
void MyPage::CheckShowPvPButton(Object& buttons) { buttons.child("PvpBtn(DS)")->setActive(isPvpOpen()); }

// Three states: without an exploration the mark is hidden, while one runs it shows the time left,
// and after that it shows the picture for completion with no text.
void MyPage::SetExploreButton() {
    const Ref<U_EXPLORE> explore = runningExplore();
    const Ref<Object> mark = child("Layout/Explore/Time");
    UiParts::dress(child("Layout/Explore/Explore"), "home_search_btn", "explore");
    mark->setActive(bool(explore));
    if (!explore) return;
    const TimeSpan left = timeLeft(*explore);
    const bool isOver = left == TimeSpan();
    UiParts::dress(mark, isOver ? "home_search_time_complete" : "home_search_time", "explore");
    mark->child("Num")->get<Label>()->setText(isOver ? Text() : spanText(left));
}

void MyPage::onClick(Object* button) {
    if (!canTap() || !button) return;
    // The sound comes before the action, because changePage leaves the DRAW phase and
    // playSe_Button is silent outside it.
    home().playSe_Button(true);
    const Text& name = button->name();
    const ZT_Config& config = ZT_Config::getInstance();
    static const Dict<Text, Home::E_PAGE> pages{{"PresentBtn(DS)", Home::PRESENT_BOX}, {"ExchangeBtn(DS)", Home::EXCHANGE},
                                                {"MissionBtn(DS)", Home::MISSION_LIST}, {"ItemBtn(DS)", Home::ITEM_LIST},
                                                {"PvpBtn(DS)", Home::PVP_MENU}};
    if (const Home::E_PAGE* page = pages.find(name)) return home().changePage(*page);
    // Without the setting, the plain web address of the configuration is opened.
    if (name == "NewsBtn(DS)") return openWeb(ZT_CommonSetting::Get("AnnounceURL", config.sWebUrl + "/"));
    // The setting is part of the pattern itself: {0} in it stands for the displayed user id and
    // {1} for sUuId.
    if (name == "PassportBtn(DS)")
        return openWeb(format(config.sWebUrl + "/" + ZT_CommonSetting::Get("PAYMENT_LOGIN_BONUS_BANNER_URL"),
                              ZT_User::ConvertDispUserID(ZT_User::Status()->USER_ID), config.sUuId));
    if (name == "BoardBtn(DS)") return Device::fanGroup->open();
    if (name == "ViewBtn(DS)") home().changeHomeMode();
    if (name == "shareBtn(DS)") home().createScreenShot();
    if (name == "Explore") onExplore();
}

void MyPage::openWeb(const Text& address) { addLoadPrefab(CHANGE, "Win_WebView", COMMON_PREFAB_PATH, {{"WebViewURL", address}}); }

// Without an exploration the menu opens, and with time left a window tells how much. Once the time
// is up, the server is asked, as the local clock alone does not finish an exploration.
void MyPage::onExplore() {
    Ref<U_EXPLORE> explore = runningExplore();
    if (!explore) return home().changePage(Home::EXPLORE_MENU);
    if (timeLeft(*explore) > TimeSpan()) return drawExploring(*explore);
    ZT_ApiMng::send(make<CheckExploreAPI>(explore->EXPLORE_ID, explore->EXPLORE_TYPE, bind(this, &MyPage::onExploreChecked)));
}

void MyPage::drawExploring(const U_EXPLORE& explore) {
    addLoadPrefab(CHANGE, "Win_ExploreNow", COMMON_PREFAB_PATH,
                  {{"TIME_SPAN", spanText(timeLeft(explore))}, {"EVENT_NAME", exploreName(explore.EXPLORE_ID)}});
}

void MyPage::onExploreChecked(bool success) {
    const int code = ZT_Config::getInstance().ERR_CODE;
    // On failure nothing changes, so the mark stays and the player can tap again.
    if (!success) return;
    SetExploreButton();
    // The record is read anew, not kept from the tap. If the server says it is still under way,
    // the player sees the remaining time instead of a result.
    if (Ref<U_EXPLORE> explore = runningExplore(); explore && code == CheckExploreAPI::underWay) return drawExploring(*explore);
    // Only this code brings the result; with another one the refreshed button is all that happens.
    if (code != CheckExploreAPI::finished) return;
    // The header is brought up to date before the window with the result is asked for.
    home().UpdateUserStatus();
    const ZT_GameMaster& master = ZT_GameMaster::getInstance();
    addLoadPrefab(CHANGE, "Win_ExploreComplete", COMMON_PREFAB_PATH,
                  {{"ExploreName", exploreName(master.exploreId)}, {"CharaIconPath", master.charaIconPath},
                   {"CharaIconName", master.charaIconName}, {"Message", master.exploreMessage}});
    UpdateCountIcon();
}

// getOrAdd keeps one QuestDeparture on the page, however often a quest is started. The last
// argument is the only difference from startEventQuest.
void MyPage::startQuest(const Text& sQuest) { object().getOrAdd<QuestDeparture>()->setOff(home(), sQuest, false); }

void MyPage::startEventQuest(const Text& sQuest) { object().getOrAdd<QuestDeparture>()->setOff(home(), sQuest, true); }
