// What opens when the player comes home: the talk that is due, the login sheets, reserved presents and notices, one after the other.

#include "core/AnalyticsMng.h"
#include "core/LoginDay.h"
#include "core/ZT_Clock.h"
#include "core/ZT_CommonText.h"
#include "core/ZT_Config.h"
#include "core/ZT_Def.h"
#include "core/ZT_GameMaster.h"
#include "data/ZT_LocalData.h"
#include "data/ZT_User.h"
#include "data/records/Gains.h"
#include "engine/app/Settings.h"
#include "engine/base/Format.h"
#include "engine/base/Preferences.h"
#include "home/HomePages.h"
#include "home/MyPage.h"
#include "home/login/LoginRequests.h"
#include "home/news/NozacoinShop.h"
#include "net/ZT_ApiAssetMng.h"
#include "net/ZT_ApiMng.h"
#include "story/ZT_TalvekMng.h"
#include "ui/guidance/ZT_Navigation.h"
#include "ui/guidance/ZT_TipsMng.h"
#include "ui/windows/ZT_IconConnect.h"

namespace {
constexpr char sheetShownKey[] = "lbonusTime", lastDayShownKey[] = "mPassLdayTime";

ZT_GameMaster& blackboard() { return ZT_GameMaster::getInstance(); }
bool isSwitchedOn(const char* setting) { return ZT_CommonSetting::Get(setting) == "1"; }

/// When the player came home, by the server or a tester's time machine.
Text arrivalTime() {
    const auto chosen = ZT_Clock::getChosenTime();
    return chosen ? chosen->text() : blackboard().sMasterManagementNowDate;
}

// If either time is missing or can't be parsed, the day counts as new. Otherwise the login days
// are compared, not the times, so two visits within one login day count once, and a clock set back
// does not make a new day.
bool isNewDay(const char* shownKey) {
    const auto shown = DateTime::parse(Preferences::getText(shownKey)), now = DateTime::parse(arrivalTime());
    return !shown || !now || loginDayOf(*now) > loginDayOf(*shown);
}

bool isSheetDay() { return isNewDay(sheetShownKey) || isSwitchedOn("LOGIN_BONUS_ALWAYS_CHECK"); }

void noteShown(const char* shownKey) {
    // An empty time would overwrite the last good note, and isNewDay would then take every visit
    // for a new day.
    if (arrivalTime().empty()) return;
    Preferences::setText(shownKey, arrivalTime());
    Preferences::save();
}

// Writes and saves only if there is something to lower, so repeated calls cost no save.
void lowerPreference(const char* key) {
    if (Preferences::getInt(key) == 0) return;
    Preferences::setInt(key, 0);
    Preferences::save();
}

// While one of these is up, the chain stands still, even if its next step is already set. Steps
// may therefore name their successor as soon as they have opened something.
bool isAnythingAbove() {
    return ZT_TipsMng::isDraw() || ZT_WindowMng::isDrawWindow() || ZT_Navigation::isLoading() || ZT_IconConnect::isDraw() || ZT_TalvekMng::isDraw();
}

std::vector<Text> reservedBundles() {
    std::vector<Text> names;
    for (auto& item : ZT_LocalData::loadData<L_PRESENT_RESERVED_ITEM>()) names.push_back(item->ASSET_PATH);
    return names;
}
}  // namespace

/// Most tours are about something else, and are not to depend on the hour at which they are played.
void Home::setupDialog() {
    const bool isPassedBy = !Settings::text("tour").empty() && !Settings::flag("tour-greetings");
    eSubPhaseDialog = bTutorialNavi || isPassedBy ? E_SUB_PHASE_DIALOG::END : E_SUB_PHASE_DIALOG::SETUP;
    // The chain would lower this at the rookie step; as it is skipped here, it has to be done now.
    if (isPassedBy && !bTutorialNavi) lowerPreference("tutoEnd");
}

/// A step that names no next one leaves the chain waiting for a reply, a bundle or the close of its window.
void Home::_updateDialog() {
    using enum E_SUB_PHASE_DIALOG;
    if (eSubPhaseDialog == END || isAnythingAbove()) return;
    ZT_GameMaster& master = blackboard();
    auto go = [this](E_SUB_PHASE_DIALOG next) { eSubPhaseDialog = next; };
    // The step is taken out and WAIT put in its place before it runs. A step that starts a request
    // or opens a window is thus not started again at the next update, and a call of go within the
    // step still overrides the WAIT.
    const E_SUB_PHASE_DIALOG step = std::exchange(eSubPhaseDialog, WAIT);
    // Compares by the order of the enumerators: a new step placed between these two refreshes the
    // badges as well.
    if (step > HOME_TALVEK && step <= PRESENT_RESERVED_DIALOG) refreshBadges();
    switch (step) {
        case SETUP:
            isFirstOfDay = isNewDay(sheetShownKey);  // which the sheet of the week will note
            // Only a return from a quest on a day whose sheet has been shown skips the login
            // sheets; it goes straight to the reserved presents.
            return go(!isQuestReturn || isSheetDay() ? API_CHECK_ALL_LOGIN_BONUS : API_CHECK_PRESENT_RESERVED);
        case API_CHECK_ALL_LOGIN_BONUS: return void(_checkAllLoginBonus());
        case HOME_TALVEK: return drawHomeTalk();
        case API_CHECK_PAYMENT_LOGIN_BONUS:
            // The pass is asked about before the check for a new sheet day, so its sheet depends
            // on the setting and its login count alone.
            if (!isSwitchedOn("PAYMENT_LOGIN_BONUS_ENABLED") || master.nPaymentLoginBonusLoginCount < 1) return go(API_CHECK_ROOKIE_BONUS);
            return void(_fetchFor(API_GET_ASSET_BUNDLE_PAYMENT_LOGIN_BONUS, {"payment_login_bonus"}));
        case API_GET_ASSET_BUNDLE_PAYMENT_LOGIN_BONUS: return drawSheet("PaymentLoginBonus", "Win_PaymentLoginBonus");
        case API_CHECK_ROOKIE_BONUS:
            lowerPreference("tutoEnd");
            // From here on the sheets for beginners, for those who return and of the week are held
            // to once per login day, unless the setting forces them.
            if (!isSheetDay()) return go(API_CHECK_PRESENT_RESERVED);
            if (ZT_User::Status()->IS_ROOKIE_BONUS_DONE != 0) return go(API_CHECK_COMEBACK_BONUS);
            AnalyticsMng::SendAnalytics(AnalyticsMng::HomeBeginnerLoginBonus);
            if (master.nRookieBonusLoginCount < 1) return go(API_CHECK_COMEBACK_BONUS);
            return void(_fetchFor(API_GET_ASSET_BUNDLE_ROOKIE_BONUS, {"rookie_bonus"}));
        case API_GET_ASSET_BUNDLE_ROOKIE_BONUS: return drawSheet("RookieBonus", "Win_RookieBonus");
        case API_CHECK_COMEBACK_BONUS:
            if (master.nComebackBonusLoginCount < 1) return go(API_CHECK_LOGIN_BONUS);
            return void(_fetchFor(API_GET_ASSET_BUNDLE_COMEBACK_BONUS, {"comeback_bonus"}));
        case API_GET_ASSET_BUNDLE_COMEBACK_BONUS: return drawSheet("ComebackBonus", "Win_ComebackBonus");
        case API_CHECK_LOGIN_BONUS:
            AnalyticsMng::SendAnalytics(AnalyticsMng::HomeLoginBonus);
            // The day is asked for again, and the week's sheet is skipped if the server counted no
            // login. The day then stays unnoted, as only the next step but one writes it.
            return go(isSheetDay() && master.nLoginBonusLoginCount >= 1 ? API_GET_ASSET_BUNDLE_LOGIN_BONUS : API_CHECK_PRESENT_RESERVED);
        // This bundle holds the picture of the month's reward. The sheet itself waits only for its
        // own bundle, so this one has to be there before the window opens.
        case API_GET_ASSET_BUNDLE_LOGIN_BONUS: return void(_fetchFor(LOGIN_BONUS_DIALOG, {master.sLoginMonthTotalRewardAssetPath}));
        // Noted only now, because the steps before still ask whether it is a sheet day. It is
        // noted before the window opens, so leaving the game with the sheet open does not bring it
        // back the same day.
        case LOGIN_BONUS_DIALOG: return noteShown(sheetShownKey), drawSheet("7daysBonus", "Win_7DaysBonus");
        case API_CHECK_PRESENT_RESERVED: return go(isReservedDue() ? API_GET_ASSET_BUNDLE_PRESENT_RESERVED : ZANTRAPASS_LASTDAY_DIALOG);
        case API_GET_ASSET_BUNDLE_PRESENT_RESERVED:
            // Each run starts with the first present, whatever place an earlier one stopped at.
            master.nPresentReservedPointer = 0;
            return void(_fetchFor(PRESENT_RESERVED_DIALOG, reservedBundles()));
        case PRESENT_RESERVED_DIALOG: return drawReservedPresent();
        case ZANTRAPASS_LASTDAY_DIALOG: return void(_drawPassLastDay());
        case WEB_VIEW: return drawNotice();
        case TUTORIAL_NAVI: return ZT_Navigation::drawInfomation("MyRoom", "", "1", false), go(INFO);
        case INFO:
            AnalyticsMng::SendAnalytics(AnalyticsMng::HomeMypage);
            lowerPreference("isTutorialUser");
            return go(END);
        case WAIT:
        case END: return;
    }
}

Routine Home::_checkAllLoginBonus() {
    co_await ZT_ApiMng::answer<CheckAllLoginBonusAPI>(this);
    // The step moves on only after the answer, since the following steps read the login counts
    // from the blackboard.
    eSubPhaseDialog = E_SUB_PHASE_DIALOG::HOME_TALVEK;
}

/// A bundle that does not exist is not waited for.
Routine Home::_fetchFor(E_SUB_PHASE_DIALOG eNext, std::vector<Text> bundles) {
    // Presents without a picture bring empty names, and the rest are put in lower case before they
    // are asked for.
    std::erase(bundles, "");
    for (Text& name : bundles) name = lower(name);
    co_await ZT_ApiAssetMng::arrival(this, bundles);
    eSubPhaseDialog = eNext;
}

void Home::refreshBadges() {
    // Any page other than my page has no such badges, and there may be no page yet.
    if (const Ref<MyPage> page = goPage ? goPage->get<MyPage>() : nullptr) page->UpdateCountIcon();
}

void Home::drawHomeTalk() {
    const Ref<Object> questSelectAvatarObj = Object::find("QuestUserAvatar");
    if (questSelectAvatarObj) questSelectAvatarObj->setActive(false);
    ZT_TalvekMng::drawTalvek(blackboard().nNextUserTalkId, bind(this, [this, questSelectAvatarObj](bool) {
        // The avatar was hidden for the length of the talk. She is tested again, as she may be
        // gone by its end.
        if (questSelectAvatarObj) questSelectAvatarObj->setActive(true);
        // Cleared once the talk is over, so that the same one is not given at the next visit.
        blackboard().nNextUserTalkId = 0;
        eSubPhaseDialog = E_SUB_PHASE_DIALOG::API_CHECK_PAYMENT_LOGIN_BONUS;
    }), true);
}

// The parameter's name is built from the kind: "RookieBonus" becomes "RookieBonusFlag", one of the
// names by which LoginBonusDialog::setParam finds out which sheet it is.
void Home::drawSheet(const Text& kind, const char* sWindow) {
    ZT_WindowMng::addLoadPrefab(ZT_WindowMng::CHANGE, sWindow, ZT_WindowMng::COMMON_PREFAB_PATH, {{kind + "Flag", "True"}});
}

// With "2" they are always due. With "1" they are due on each arrival that is not a return from a
// quest, and after a quest only on the first of the day. Any other value means never. isFirstOfDay
// was kept at SETUP, because the week's sheet may have noted the day since, and asking again would
// give no.
bool Home::isReservedDue() const {
    const Text when = ZT_CommonSetting::Get("PRESENT_RESERVED_ALWAYS_CHECK");
    return when == "2" || (when == "1" && (!isQuestReturn || isFirstOfDay));
}

/// Presents and their pictures are paired by their places; one without a partner has no picture.
void Home::drawReservedPresent() {
    const ListOf<L_PRESENT_RESERVED> presents = *ZT_LocalData::loadOrEmpty<L_PRESENT_RESERVED>();
    const ListOf<L_PRESENT_RESERVED_ITEM> items = *ZT_LocalData::loadOrEmpty<L_PRESENT_RESERVED_ITEM>();
    // The place lives on the blackboard and is raised by _onClosePresentReserved. With two
    // presents, places 0 and 1 each open a window; at place 2 the list is at its end, the place
    // goes back to 0 and the chain moves on. An empty list does so at once.
    const size_t place = blackboard().nPresentReservedPointer;
    if (place >= presents.size()) {
        blackboard().nPresentReservedPointer = 0;
        eSubPhaseDialog = E_SUB_PHASE_DIALOG::ZANTRAPASS_LASTDAY_DIALOG;
        return;
    }
    const L_PRESENT_RESERVED& present = *presents[place];
    const Ref<L_PRESENT_RESERVED_ITEM> item = place < items.size() ? items[place] : make<L_PRESENT_RESERVED_ITEM>();
    ZT_WindowMng::addLoadPrefab(ZT_WindowMng::CHANGE, "Win_PresentReserved", ZT_WindowMng::COMMON_PREFAB_PATH,
                                {{"PresentMessage", present.PRESENT_MESSAGE}, {"DialogTitle", present.DIALOG_TITLE},
                                 {"DialogText", present.DIALOG_TEXT}, {"AssetPath", item->ASSET_PATH}, {"AssetName", item->ASSET_NAME},
                                 {"AttributeType", toText(item->ATTRIBUTE_TYPE)}});
}

Routine Home::_drawPassLastDay() {
    using namespace ZT_WindowMng;
    // TWO stands for going on, so a player who is not asked at all takes the same way as one who
    // declines the shop.
    E_BTN_TYPE answer = TWO;
    if (isSwitchedOn("PAYMENT_LOGIN_BONUS_LASTDAY_DIALOG_ENABLED") && blackboard().nPaymentLoginBonusIsLasyDay == 1 && isNewDay(lastDayShownKey)) {
        // Noted before the answer, so the question comes once per login day even if it is never
        // answered.
        noteShown(lastDayShownKey);
        const WinParams params{{KEY_TITLE, ZT_CommonText::Get("Dialog_PaymentLoginBonus_LastdayTitle")},
                               {KEY_MESSAGE, ZT_CommonText::Get("Dialog_PaymentLoginBonus_LastdayText")},
                               {KEY_L_BTN, ZT_CommonText::Get("PaymentLoginBonus_Lastday_OkButtonText")},
                               {KEY_R_BTN, ZT_CommonText::Get("PaymentLoginBonus_Lastday_ShopButtonText")},
                               {KEY_SE_L_CLICK, ZT_Def::SE_CLICK_OK}, {KEY_SE_R_CLICK, ZT_Def::SE_CLICK_OK}, {KEY_ENABLE_ESCAPE, "0"}};
        answer = co_await ask(*this, "Win_ZantraPassLastDay", params, TWO);
    }
    // The way to the shop ends the chain: notices are left out for this visit, and the guidance
    // that TUTORIAL_NAVI would have drawn is drawn below instead.
    eSubPhaseDialog = answer == ONE ? E_SUB_PHASE_DIALOG::END : E_SUB_PHASE_DIALOG::WEB_VIEW;
    if (answer != ONE) co_return;
    changePage(NOZACOIN_SHOP);
    ZT_Navigation::drawInfomation("MyRoom", "", "1", false);
}

/// Once after each visit of the title.
void Home::drawNotice() {
    AnalyticsMng::SendAnalytics(AnalyticsMng::HomeNotice);
    // The next step is set before it is known whether a window opens, so the early return below
    // leaves the chain moving. If one opens, it holds the chain until it is closed.
    eSubPhaseDialog = isQuestReturn ? E_SUB_PHASE_DIALOG::END : E_SUB_PHASE_DIALOG::TUTORIAL_NAVI;
    if (isQuestReturn || blackboard().eNewsStatus != ZT_GameMaster::E_NEWS_STATUS::NONE) return;
    blackboard().eNewsStatus = ZT_GameMaster::E_NEWS_STATUS::CREATED;
    const Text address = ZT_CommonSetting::Get("AnnounceURL", ZT_Config::getInstance().sWebUrl + "/");
    ZT_WindowMng::addLoadPrefab(ZT_WindowMng::CHANGE, "Win_WebView", ZT_WindowMng::COMMON_PREFAB_PATH,
                                {{"WebViewURL", address}, {"LoadingFlag", "True"}});
}

// These are called by LoginBonusDialog::tellHome and fix the order of the sheets: beginners, those
// who return, the week, then the reserved presents.
void Home::_onCloseLoginBonus() { eSubPhaseDialog = E_SUB_PHASE_DIALOG::API_CHECK_PRESENT_RESERVED; }
void Home::_onCloseRookieBonus() { eSubPhaseDialog = E_SUB_PHASE_DIALOG::API_CHECK_COMEBACK_BONUS; }
void Home::_onCloseComebackBonus() { eSubPhaseDialog = E_SUB_PHASE_DIALOG::API_CHECK_LOGIN_BONUS; }
void Home::_onCloseWebView() { eSubPhaseDialog = E_SUB_PHASE_DIALOG::TUTORIAL_NAVI; }

void Home::_onClosePaymentLoginBonus() {
    // The sheet of the pass can also be closed on the shop's page. The chain is then left
    // untouched and the shop is brought up to date.
    if (ePage != NOZACOIN_SHOP)
        eSubPhaseDialog = E_SUB_PHASE_DIALOG::API_CHECK_ROOKIE_BONUS;
    else if (const Ref<NozacoinShop> shop = goPage->get<NozacoinShop>())
        shop->refresh();
}

void Home::_onClosePresentReserved() {
    // Raised before the same step runs again, which then shows the next present or finds the end.
    ++blackboard().nPresentReservedPointer;
    eSubPhaseDialog = E_SUB_PHASE_DIALOG::PRESENT_RESERVED_DIALOG;
}
