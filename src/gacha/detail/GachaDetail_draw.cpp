/*
 * Carries a press on a draw button through a question window to the draw request, and from its
 * reply to the show of the cards. _onClick receives both the buttons of the screen and the answers
 * of the window, which is opened with the same callback. onDrawButton stores the id, the event and
 * the purchase flag, and the window adds the number of draws; onAnswer then sends what these
 * members hold. The reply either loads the card pictures and opens Gacha, or ends in an error
 * dialog. isExec spans the time from the request to that outcome and keeps a second draw out.
 */
#include "cards/CardScreens.h"
#include "cards/pages/CardMenu.h"
#include "core/ZT_CommonText.h"
#include "core/ZT_Config.h"
#include "core/ZT_GameMaster.h"
#include "data/records/Cards.h"
#include "engine/ui/controls/ScrollBar.h"
#include "gacha/DrawRefusal.h"
#include "gacha/GachaRequests.h"
#include "gacha/detail/GachaDetail.h"
#include "gacha/detail/GachaQuestion.h"
#include "gacha/detail/ZT_WinGacha.h"
#include "gacha/show/Gacha.h"
#include "home/HomePages.h"

namespace {
// The window for this offer records 10 draws, but its answer is sent with this number instead of
// nGachaTimes.
constexpr int tenAndOneMore = 11;
}  // namespace

// Names are tried from the screen's buttons down, and whatever matches none of them counts as a
// window's answer. onAnswer closes the window and removes a GachaResult, so a new button needs its
// own branch ahead of the last one.
void GachaDetail::_onClick(Object* go) {
    if (!go || !isOpen()) return;
    const Text& name = go->name();
    if (name.ends_with("GachaButton")) onDrawButton(*go);
    else if (name.ends_with("SheetDetailButton")) openSheetWindow(*go);
    else if (name == "ResetButton") resetSpecialGachaSheet(*go);
    else if (name == "GachaDetailButton") GachaDetailButtonClick(go);
    else if (name == "GachaDetail") onRatesButton(*go);
    else onAnswer(name);
}

void GachaDetail::onBannerButton(Object* go) {
    if (!canTap()) return;
    home().playSe_Button(true);
    _onClick(go);
}

void GachaDetail::GachaDetailButtonClick(Object*) { showRates(toText(nGachaId)); }

// The parent object's name is the gacha id, and a name that is no number gives 0. A Normal gacha
// asks for "7", another type at step 2 for "7-2".
void GachaDetail::onRatesButton(const Object& button) {
    nGachaId = readInt(button.parent()->name()).value_or(0);
    listGachaEvent = getGachaEvent(nGachaId);
    showRates(nGachaType == GachaType::Normal ? toText(nGachaId) : format("{0}-{1}", nGachaId, nGachaStepId));
}

void GachaDetail::showRates(const Text& id) {
    if (ZT_WindowMng::isDrawWindow()) return;
    const Text address = ZT_CommonSetting::Get("GachaCardListURL", ZT_Config::getInstance().sWebUrl + "/", id);
    ZT_WindowMng::addLoadPrefab(ZT_WindowMng::CHANGE, "Win_WebView", ZT_WindowMng::COMMON_PREFAB_PATH, {{"WebViewURL", address}});
}

// The id is the name of the first object below the button's GachaId child. While that holder is
// empty the press does nothing.
void GachaDetail::onDrawButton(const Object& button) {
    const Ref<Object> holder = button.child("GachaId");
    if (holder->childCount() == 0) return;
    // Only the button with exactly this name pays with purchased coins alone;
    // "01TimeRareGachaButton" clears the flag. The flag and listGachaEvent must be set before
    // dialogFor, which builds its offer from them.
    nPurchaseFlag = button.name() == "TimeRareGachaButton";
    nGachaId = readInt(holder->child(0)->name()).value_or(0);
    listGachaEvent = getGachaEvent(nGachaId);
    const DialogType type = dialogFor(button.name());
    // A voltage draw leaves the dialog type and the event in ZT_GameMaster as they were.
    if (!button.name().ends_with("VoltageGachaButton")) {
        ZT_GameMaster::getInstance().dialogType = type;
        ZT_GameMaster::getInstance().listGachaEvent = listGachaEvent;
    }
    ShowGachaDetailWindow(type, listGachaEvent, getYourUserStatus(), getYourEventPoint(listGachaEvent->USE_EVENT_POINT_ID));
}

// Each button has two windows, one for a player who can pay and one for a player who can't. A
// further draw button needs a row here as well as its cases in GachaQuestion.
GachaDetail::DialogType GachaDetail::dialogFor(const Text& button) const {
    using enum DialogType;
    static const Dict<Text, std::pair<DialogType, DialogType>> kinds{
        {"01TimeYellGachaButton", {YellGachaEnough, YellGachaPointShort}},
        {"10TimeYellGachaButton", {TenTimeYellGachaEnough, TenTimeYellGachaPointShort}},
        {"TimeRareGachaButton", {RareGachaEnough, RareGachaCoinShort}},
        {"01TimeRareGachaButton", {RareGachaEnough, RareGachaCoinShort}},
        {"10TimeRareGachaButton", {TenTimeRareGachaEnough, TenTimeRareGachaCoinShort}},
        {"01TimeEventGachaButton", {EventGachaEnough, EventGachaCoinShort}},
        {"10TimeEventGachaButton", {TenTimeEventGachaEnough, TenTimeEventGachaCoinShort}},
        {"01TimeVoltageGachaButton", {VoltageGachaEnough, VoltageGachaCoinShort}},
        {"10TimeVoltageGachaButton", {TenTimeVoltageGachaEnough, TenTimeVoltageGachaCoinShort}},
    };
    const ZT_GameMaster& master = ZT_GameMaster::getInstance();
    const auto [enough, tooLittle] = kinds.get(button);
    // Voltage is measured against the full gauge, not against a price of the offer, so it is
    // settled before an offer is built.
    if (button.ends_with("VoltageGachaButton")) return master.nNowVoltagePoint >= master.nMaxVoltagePoint ? enough : tooLittle;
    // On a Ticket gacha one rank ticket is enough. isItEnoughForGacha looks at coins and free
    // draws only and would turn such a player away.
    if (button == "01TimeRareGachaButton" && nGachaType == GachaType::Ticket) return master.nGachaTicketRankCount >= 1 ? enough : tooLittle;
    const Ref<U_STATUS> status = getYourUserStatus();
    const GachaQuestion::Offer offer{*listGachaEvent, *status, getYourEventPoint(listGachaEvent->USE_EVENT_POINT_ID), nPurchaseFlag == 1};
    return GachaQuestion::isItEnoughForGacha(offer, button) ? enough : tooLittle;
}

void GachaDetail::ShowGachaDetailWindow(DialogType type, const Ref<L_GACHA_LIST>& mGachaEvent, const Ref<U_STATUS>& userStatus,
                                        const Ref<U_EVENT_POINT>& uEventPoint) {
    if (ZT_WindowMng::isDrawWindow() || !mGachaEvent) return;
    const GachaQuestion question = GachaQuestion::about(type, {*mGachaEvent, *userStatus, uEventPoint, nPurchaseFlag == 1});
    // A question without a count, such as a notice of too few points, leaves the earlier
    // nGachaTimes in place.
    nGachaTimes = question.times.value_or(nGachaTimes);
    if (type == DialogType::ShowProbability) {
        CardScreens::setLabelText(child("WindowDescriptionLabel"), "");
        child("WindowDescriptionLabel")->setPosition({0, 175, 0});
    }
    std::vector<ZT_WinGacha::Choice> choices;
    // The answer's name comes back through _onClick as the name of the pressed object, so the
    // names in GachaQuestion and the tests in onAnswer have to match.
    for (auto& answer : question.answers) choices.push_back({.label = answer.label, .name = answer.name});
    ZT_WinGacha::open(mGachaEvent->GACHA_NAME, question.body, choices, bind(this, &GachaDetail::_onClick));
}

// The tests are not exclusive, but each answer name fits only one of the draws:
// "RareGachaElevenTimes" ends neither in GachaSingle nor in GachaTimesARow. The suffixes let the
// Normal, Event, Rare and Voltage answers share two lines.
void GachaDetail::onAnswer(const Text& name) {
    ZT_WindowMng::closeWindow(0);
    if (name.ends_with("GachaSingle")) ExecGachaAPI(nGachaId, 1);
    if (name.ends_with("GachaTimesARow")) ExecGachaAPI(nGachaId, nGachaTimes);
    if (name == "RareGachaElevenTimes") ExecGachaAPI(nGachaId, tenAndOneMore);
    if (name == "wannaBuySomeStones") goToStoneShop();
    if (name == "ExpandCardBox") home().changePage(Home::CARD_BOX_EXPAND);
    if (name == "CardSell" || name == "CardStrengthen") openCardList(name);
    if (name == "Cancel") {
        CardScreens::enableFooter();
        // Reading the retry mark also clears it, so the return to the menu happens once and a
        // later Cancel just closes the window.
        if (std::exchange(ZT_GameMaster::getInstance().gachaRetry, 0) == 1) {
            home().UpdateUserStatus();
            home().changePage(Home::GACHA_MENU);
        }
    }
    if (const Ref<Object> result = Object::find("GachaResult")) {  // it has asked for one more draw, and keeps the footer locked
        CardScreens::enableFooter();
        result->destroy();
    }
}

void GachaDetail::goToStoneShop() { home().changePage(Home::NOZACOIN_SHOP); }

void GachaDetail::openCardList(const Text& purpose) {
    if (purpose == "CardSell") CardMenu::openSale();
    else CardMenu::openStrengthening();
    ePhase = ACT_OUT;
}

void GachaDetail::ExecGachaAPI(int gachaId, int gachaTimes) {
    // A second answer while a draw is under way is dropped here, before any shared state is
    // touched. The mark is taken back after a refusal or once the pictures have been loaded.
    if (std::exchange(isExec, true)) return;
    ZT_GameMaster& master = ZT_GameMaster::getInstance();
    const float scrolled = child("Scroll View/Scrollbar Vertical")->get<ScrollBar>()->value();
    // A scrollbar at exactly 0 is stored as a tiny positive number, which keeps that position
    // distinct from a plain 0.
    master.ScrollValue = scrolled == 0 ? 1e-13f : scrolled;
    gachaTimesType = gachaTimes == 1 ? GachaTimesType::Single : GachaTimesType::Multi;
    master.gachaTimes = gachaTimes;
    master.gachaStepUp = listGachaEvent ? listGachaEvent->STEP_UP_FLAG : 0;
    // showGauge plays the rise of the gauge whenever this is not 0, so a value from an earlier
    // draw must not survive into this one.
    master.nAfterVoltagePoint = 0;
    master.lCard2 = make<ListOf<L_CARD>>();  // a refusal must not show the cards of a draw whose show never began
    const Ref<U_STATUS> status = getYourUserStatus();
    ZT_ApiMng::send(make<::ExecGachaAPI>(gachaId, gachaTimes, status->YELL_POINT, status->FREE_STONE + status->PURCHASE_STONE, nPurchaseFlag,
                                         bind(this, &GachaDetail::_onExecGachaAPI)));
}

void GachaDetail::_onExecGachaAPI(bool bConnect) {
    if (!bConnect || isLeaving()) return;
    const ZT_GameMaster& master = ZT_GameMaster::getInstance();
    // For a step-up gacha the event that ZT_GameMaster holds after the reply becomes the current
    // one. The id follows it, so that the next draw and the rates use the same step.
    if (master.gachaStepUp == 1) listGachaEvent = master.listGachaEvent;
    if (master.gachaStepUp == 1 && listGachaEvent) nGachaId = listGachaEvent->GACHA_ID;
    // An empty card list is the sign of a refusal, which works because ExecGachaAPI put a new list
    // there before sending.
    if (!master.lCard2->empty()) return void(_loadCardImage());
    isExec = false;
    Dialog(ZT_Config::getInstance().ERR_CODE);
}

/// A picture that is not to be had is not waited for: the cards are paid.
Routine GachaDetail::_loadCardImage() {
    std::vector<Text> bundles;
    // The same card can come more than once in a draw: A, B, A asks for two bundles, not three.
    for (auto& card : ZT_GameMaster::getInstance().lCard2)
        if (const Text name = lower(card->ASSET_PATH + "_M"); std::ranges::count(bundles, name) == 0) bundles.push_back(name);
    co_await loadBundles(bundles);
    // The mark is released before the check for leaving, so it doesn't stay set when the show is
    // not opened.
    isExec = false;
    if (!isLeaving()) Gacha::open();
}

void GachaDetail::Dialog(int apiErrCode) {
    const Text textId = refusalOfDraw(apiErrCode).textId;
    // The text id serves twice, as the key of the message and as the name of the window.
    // onWindowClick finds the refusal again by that name.
    _createErrorDialog(textId, "", ZT_CommonText::Get(textId), ZT_WindowMng::ONE, {{ZT_WindowMng::KEY_C_BTN, ZT_CommonText::Get("OK")}});
}

void GachaDetail::_createErrorDialog(const Text& name, const Text& title, const Text& message, ZT_WindowMng::E_BTN_TYPE type,
                                     WinParams buttons) {
    using namespace ZT_WindowMng;
    buttons.set(KEY_TITLE, title);
    buttons.set(KEY_MESSAGE, message);
    // All four button slots get the same handler, which tells the buttons apart by the type passed
    // to it.
    const OnButtonClick onClick = bind(this, &GachaDetail::onWindowClick);
    (title.empty() ? addCommonNoTitlePrefab : addCommonPrefab)(CHANGE, name, buttons, type, {onClick, onClick, onClick, onClick}, 0);
}

// Tells by the window's name what was confirmed. A refusal may lead to another page, while NONE
// stays here; the sheet window skips the sheet only on the button that reports ONE. The footer is
// unlocked whichever button was pressed.
void GachaDetail::onWindowClick(const Ref<Object>& go, ZT_WindowMng::E_BTN_TYPE eBtnType) {
    ZT_WindowMng::closeWindow(0);
    for (const DrawRefusal& refusal : drawRefusals)
        if (go->name() == refusal.textId && refusal.leadsTo != Home::NONE) home().changePage(refusal.leadsTo);
    if (go->name() == "Reset_SpecialGachaSheet" && eBtnType == ZT_WindowMng::ONE) skipSheet();
    CardScreens::enableFooter();
}
