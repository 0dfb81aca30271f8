/*
 * Runs the page of a draw from a box with a limited number of prizes. `GetAssetBundle` waits for
 * the pictures and then for the box's list, and only error code 0 leads on to `InitLoad`, which
 * shows the prizes, picks the offer and sets the draw buttons. A tap reads the offer again,
 * compares tickets with price and opens a question or a notice of shortage. A confirmed question
 * sends the request, whose reply opens the result or a refusal. The totals `nBoxMin`, `nBoxMax`
 * and `nBoxCount` link these steps: buttons, run length and reset depend on them.
 */
#include "gacha/box/BoxGachaDetail.h"

#include <algorithm>

#include "cards/rewards/RewardDialog.h"
#include "cards/rewards/RewardIcon.h"
#include "core/ZT_CommonText.h"
#include "core/ZT_Config.h"
#include "core/ZT_GameMaster.h"
#include "data/ZT_LocalData.h"
#include "data/records/Gains.h"
#include "data/records/Replies.h"
#include "engine/assets/Template.h"
#include "engine/ui/Label.h"
#include "engine/ui/controls/Button.h"
#include "gacha/DrawRefusal.h"
#include "gacha/GachaScreens.h"
#include "gacha/box/BoxGachaRequests.h"
#include "gacha/detail/ZT_WinGacha.h"
#include "home/HomePages.h"
#include "net/ZT_ApiAssetMng.h"
#include "net/ZT_ApiMng.h"
#include "ui/widgets/ZT_ImageLoader.h"
#include "ui/widgets/ZT_Number.h"

REGISTER(BoxGachaDetail)

namespace {
// The bundle that `GetAssetBundle` waits for. The offer's logo and the digits on the buttons are
// taken from it.
constexpr char boxBundle[] = "boxgacha_menu";
// Passes through `Dialog` like the code of a refusal, though `InitLoad` raises it from a flag. It
// must therefore differ from all values in `DrawCode`.
constexpr int nextBoxNotice = 508;

int boxTickets() { return ZT_GameMaster::getInstance().nBoxGachaTicketRankCount; }

/// The two lines of a question: what so many draws cost, and what the player has.
Text priceLines(int times, const Text& kind, int price, int owned, const Text& unit) {
    using ZT_CommonText::Get;
    // Begins with a line break because callers append it to a description.
    return "\n" + Get("Gacha_Ntime", times) + "：" + kind + toText(price) + unit + "\n" + Get("possession") + "：" + kind + toText(owned) + unit;
}
}  // namespace

int BoxGachaDetail::runLength(int tickets, int price, int prizesLeft) {
    // Limited by tickets, by prizes and by `eventGachaLimitTime`: 25 tickets at a price of 2 pay
    // for 12 draws, but with 9 prizes left the run is 9, if the limit allows it. A price of 0
    // gives 0 instead of a division by zero.
    return std::clamp(std::min(price == 0 ? 0 : tickets / price, prizesLeft), 0, eventGachaLimitTime);
}

// Tests tickets, not whether they cover the price: 1 ticket at a price of 3 still enables the
// single draw, and the tap then leads to the notice of shortage. An empty box turns both buttons
// off only if no box follows it. A run button that is off shows the limit as its count.
BoxGachaDetail::Buttons BoxGachaDetail::buttonsFor(int tickets, int price, int prizesLeft, bool hasNextBox) {
    if (tickets == 0 || (prizesLeft == 0 && !hasNextBox)) return {false, false, eventGachaLimitTime};
    if (tickets < 2) return {true, false, eventGachaLimitTime};
    return {true, true, runLength(tickets, price, prizesLeft)};
}

ListOf<L_BOX_GACHA_LIST> BoxGachaDetail::getBoxGachaList() { return *ZT_LocalData::loadOrEmpty<L_BOX_GACHA_LIST>(); }

ListOf<L_BOX_GACHA_LIST> BoxGachaDetail::getAvailableBoxGachaEvents() {
    return GachaScreens::getAvailableGachaEvents(getBoxGachaList(), &L_BOX_GACHA_LIST::VIEW_ORDER);
}

// A number that isn't found gives a blank row, not null, so its fields can be read without a test.
Ref<L_BOX_GACHA_LIST> BoxGachaDetail::getBoxGachaEvent(int gachaID) {
    const auto gacha = ZT_LocalData::loadFirst<L_BOX_GACHA_LIST>({{"BOX_GACHA_ID", gachaID}});
    return gacha ? gacha : make<L_BOX_GACHA_LIST>();
}

Routine BoxGachaDetail::GetAssetBundle() {
    // A local of the coroutine, so the list lives on in its frame for as long as the wait takes.
    const std::vector<Text> bundles{boxBundle};
    co_await ZT_ApiAssetMng::arrival(this, bundles);
    co_await GetBoxGachaList();
}

Routine BoxGachaDetail::GetBoxGachaList() {
    co_await ZT_ApiMng::answer<GetBoxGachaListAPI>(this, ZT_GameMaster::getInstance().gachaId);
    _onGetBoxGachaList();
}

void BoxGachaDetail::_onGetBoxGachaList() {
    if (const int code = ZT_Config::getInstance().ERR_CODE; code != 0)
        Dialog(code);
    else
        InitLoad();
}

void BoxGachaDetail::InitLoad() {
    ZT_GameMaster& master = ZT_GameMaster::getInstance();
    child("Box/GachaBackGround")->setActive(true);
    // Has to come before `BannerSpriteLoad`, which sets the buttons from the totals that are
    // counted here.
    GachaItemLoad();
    // The first offer in `VIEW_ORDER` among those whose dates include the server's time. If there
    // is none, `listBoxGachaEvent` stays as it was, and without one the banner and the buttons
    // aren't set up.
    if (const auto offers = getAvailableBoxGachaEvents(); !offers.empty()) listBoxGachaEvent = offers.front();
    if (listBoxGachaEvent) BannerSpriteLoad();
    // Reading the flag also clears it, so the change of box is told once.
    if (std::exchange(master.nNextBoxDialogFlag, 0) == 1) Dialog(nextBoxNotice);
}

// Adds to the totals without resetting them, so it is meant to run once for a page. From totals of
// 0, prizes with 3 of 10 and 1 of 5 taken give `nBoxMin` 4 and `nBoxMax` 15, shown as 11 left of
// 15. `nBoxCount` is the highest `BOX_COUNT` among the rows.
void BoxGachaDetail::GachaItemLoad() {
    const Ref<Object> objContent = child("Box/GachaBackGround/Scroll View/Content");
    for (auto& prize : ZT_LocalData::loadData<L_BOX_GACHA>()) {
        const Ref<Object> node = instantiate("Graphics/Gacha/Prefab/BoxItemNode", objContent);
        node->setName("BoxItemNode" + toText(node->index()));
        showPrize(*node, *prize);
        nBoxMin += prize->GET_COUNT;
        nBoxMax += prize->MAX_COUNT;
        nBoxCount = std::max(nBoxCount, prize->BOX_COUNT);
    }
    setText("Box/GachaBackGround/GachaNum", ZT_CommonText::Get("BoxGachaTitleNum", nBoxCount));
    setText("Box/GachaBackGround/GachaItemNum", ZT_CommonText::Get("BoxGachaLimitLeft", nBoxMax - nBoxMin, nBoxMax));
}

void BoxGachaDetail::showPrize(Object& node, const L_BOX_GACHA& prize) {
    RewardIcon::Look look = RewardIcon::Look::of(prize);
    // A card's picture goes by its item ID instead of the asset name in the row.
    if (prize.ITEM_TYPE == RewardDialog::card) look.assetName = toText(prize.ITEM_ID);
    RewardIcon::show(node.child("ItemImg"), look);
    const Text mark = prize.RESET_TARGET == 1 ? ZT_CommonText::Get("BoxGachaResetTarget") : Text();
    node.child("Title/Text")->get<Label>()->setText(mark + prize.ITEM_NAME + (prize.ITEM_NUM >= 2 ? "\nx " + toText(prize.ITEM_NUM) : Text()));
    node.child("Quantity/Text")->get<Label>()->setText(format("残り {0}/{1}", prize.MAX_COUNT - prize.GET_COUNT, prize.MAX_COUNT));
    node.child("Frame")->setActive(prize.RESET_TARGET == 1);
    // The mask covers a prize of which none is left. With 3 of 10 taken, the quantity reads 7/10
    // and the mask is off.
    node.child("Mask")->setActive(prize.GET_COUNT == prize.MAX_COUNT);
}

// Needs `listBoxGachaEvent` to be set. The offer's number becomes the game master's `gachaId`,
// which `GetBoxGachaList` sends the next time and which names the logo: 12 gives "logo_12".
void BoxGachaDetail::BannerSpriteLoad() {
    ZT_GameMaster& master = ZT_GameMaster::getInstance();
    master.gachaId = listBoxGachaEvent->BOX_GACHA_ID;
    child("Box/Offer")->setActive(true);
    child("Box/GachaBackGround/GachaLineup")->setActive(true);
    child("Box/Offer/Logo")->get<ZT_ImageLoader>()->setup_assetBundle(boxBundle, "logo_" + toText(master.gachaId));
    setText("Box/Offer/GachaTicketNum/Text", ZT_CommonText::Get("BoxGachaTicketTitle"));
    setText("Box/Offer/GachaTicketNum/Num", toText(boxTickets()) + ZT_CommonText::Get("Unit_Per"));
    setText("Box/Offer/Date/Text", ZT_CommonText::Get("BoxGachaTimeLimit", listBoxGachaEvent->END_DATE));
    // Reset is offered only if both flags are 1, so not when there is no next box.
    child("NavigationBar/GachaResetButton")->setActive(master.nResetBoxFlag == 1 && master.nNextBoxFlag == 1);
    showDrawButtons();
}

void BoxGachaDetail::showDrawButtons() {
    const Buttons buttons =
        buttonsFor(boxTickets(), listBoxGachaEvent->SINGLE_PAY_VALUE, nBoxMax - nBoxMin, ZT_GameMaster::getInstance().nNextBoxFlag != 0);
    const auto show = [this](const Text& name, bool isOn, int count) {
        const Ref<Object> button = child("Box/Offer/" + name);
        button->get<Button>()->setInteractable(isOn);
        button->child("GachaNum")->get<Label>()->setText(toText(count * listBoxGachaEvent->SINGLE_PAY_VALUE) + "枚消費");
        // The child's name is the number of digits: a count of 1 uses "1", a count of 10 uses "2".
        const Ref<Object> caption = button->child(toText(int(toText(count).size())));  // there is one for each number of digits
        caption->setActive(true);
        const Ref<ZT_Number> number = caption->child("GachaCount")->get<ZT_Number>();
        number->setup_assetBundle(isOn ? "number_on" : "number_off", "ZT_SP_BoxGacha", boxBundle, {.eAlignment = ZT_Number::R});
        number->setNum(count);
    };
    show("01TimeBoxGachaButton", buttons.single, 1);
    show("10TimeBoxGachaButton", buttons.run, buttons.count);
}

void BoxGachaDetail::setText(std::string_view path, const Text& text) const { child(path)->get<Label>()->setText(text); }

void BoxGachaDetail::OnBackButtonClick() { gotoPage(Home::GACHA_MENU); }

void BoxGachaDetail::GachaLineUpButtonClick() {
    if (!canTap()) return;
    home().playSe_Button(true);
    // The offer brings the address as a pattern, whose two arguments are the web root with a slash
    // and the box's number.
    const Text address = ZT_CommonText::replaceArgs(
        listBoxGachaEvent->MOVE_VALUE, std::array<Text, 2>{ZT_Config::getInstance().sWebUrl + "/", toText(listBoxGachaEvent->BOX_GACHA_ID)});
    ZT_WindowMng::addLoadPrefab(ZT_WindowMng::CHANGE, "Win_WebView", ZT_WindowMng::COMMON_PREFAB_PATH, {{"WebViewURL", address}});
}

// --- the draw ---

void BoxGachaDetail::_onClick(Object* go) {
    if (!canTap()) return;
    home().playSe_Button(true);
    // The button's name alone tells a run from a single draw, so it has to stay the same in the
    // template, here and in `showDrawButtons`.
    const bool isRun = go->name() == "10TimeBoxGachaButton";
    listBoxGachaEvent = getBoxGachaEvent(listBoxGachaEvent->BOX_GACHA_ID);  // the price that is tested is the one that is asked
    using enum DialogType;
    const DialogType enough = isRun ? TenTimeBoxGachaEnough : BoxGachaEnough, tooFew = isRun ? TenTimeBoxGachaPointShort : BoxGachaPointShort;
    ShowGachaDetailWindow(isItEnoughForGacha(isRun) ? enough : tooFew, listBoxGachaEvent);
}

void BoxGachaDetail::ShowGachaDetailWindow(DialogType type, const Ref<L_BOX_GACHA_LIST>& row) {
    using enum DialogType;
    // While a draw window is open, a further call does nothing, so two questions can't lie on each
    // other.
    if (type == None || !row || ZT_WindowMng::isDrawWindow()) return;
    listBoxGachaEvent = row;
    const bool isRun = type == TenTimeBoxGachaEnough || type == TenTimeBoxGachaPointShort;
    if (type == BoxGachaPointShort || type == TenTimeBoxGachaPointShort) return tellShortage(isRun);
    // Calculated by the same rule as the count on the button, but from the tickets and the price
    // as they are now.
    askToDraw(isRun ? runLength(boxTickets(), listBoxGachaEvent->SINGLE_PAY_VALUE, nBoxMax - nBoxMin) : 1, isRun);
}

/// The shortest run is two draws.
bool BoxGachaDetail::isItEnoughForGacha(bool isRun) const { return boxTickets() >= (isRun ? 2 : 1) * listBoxGachaEvent->SINGLE_PAY_VALUE; }

// Shows the whole cost, so 5 draws at a price of 2 are shown as 10. The number of draws is
// captured by value, and the request asks for exactly as many as the question named.
void BoxGachaDetail::askToDraw(int nGachaTimes, bool isRun) {
    using ZT_CommonText::Get;
    const L_BOX_GACHA_LIST& offer = *listBoxGachaEvent;
    const Text body = (isRun ? offer.N_TIMES_DESCRIPTION : offer.SINGLE_DESCRIPTION) +
                      priceLines(nGachaTimes, "", nGachaTimes * offer.SINGLE_PAY_VALUE, boxTickets(), Get("Unit_EventGacha"));
    ZT_WinGacha::open(offer.GACHA_NAME, body,
                      {{Get("Gacha_Cancel"), bind(this, &BoxGachaDetail::onCancel), "Cancel"},
                       {isRun ? Get("Gacha_RollGacha_continiouslyNtim", nGachaTimes) : Get("Gacha_RollGacha"),
                        bind(this, [this, nGachaTimes] { ExecBoxGachaAPI(nGachaTimes); }), isRun ? "BoxGachaTimesARow" : "BoxGachaSingle"}});
}

/// For a single draw the tickets of the other gachas are named, if the player has any. No button draws.
void BoxGachaDetail::tellShortage(bool isRun) {
    using ZT_CommonText::Get;
    const ZT_GameMaster& master = ZT_GameMaster::getInstance();
    const L_BOX_GACHA_LIST& offer = *listBoxGachaEvent;
    const ZT_WinGacha::Choice cancel{Get("Gacha_Cancel"), bind(this, &BoxGachaDetail::onCancel), "Cancel"};
    // Whether the offer names a ticket item decides which of the two ticket counts is shown.
    const int tickets = offer.TICKET_ITEM_ID != 0 ? master.nGachaTicketRankCount : master.nGachaTicketCount;
    const Text ticketLines = priceLines(1, Get("GachaTicketTitle"), 1, tickets, Get("Unit_Per"));
    // The cases are tried in order, and the first that fits opens the one window. A run passes
    // over both ticket cases and ends at the last.
    if (!isRun && tickets >= 1) return ZT_WinGacha::open(offer.GACHA_NAME, offer.SINGLE_DESCRIPTION + ticketLines, {cancel, {Get("Gacha_RollGacha")}});
    if (!isRun && offer.TICKET_ITEM_ID != 0) return ZT_WinGacha::open(offer.GACHA_NAME, Get("Gacha_YouDontHaveEnoughTicket") + ticketLines, {cancel});
    const Text coinLines = priceLines(1, Get("Stone"), isRun ? offer.N_TIMES_PAY_VALUE : offer.SINGLE_PAY_VALUE, boxTickets(), Get("Unit_Per"));
    ZT_WinGacha::open(offer.GACHA_NAME, Get("Gacha_YouDontHaveEnoughNozCoin") + coinLines, {cancel, {Get("Gacha_BuySomeStones")}});
}

void BoxGachaDetail::onCancel() {
    // Only a cancel after a retry, with `gachaRetry` at 1, leads back to the menu. The flag is
    // cleared in any case, so it can't affect a later cancel.
    if (std::exchange(ZT_GameMaster::getInstance().gachaRetry, 0) != 1) return;
    home().UpdateUserStatus();
    home().changePage(Home::GACHA_MENU);
}

void BoxGachaDetail::ExecBoxGachaAPI(int gachaTimes) {
    // The leading `::` names the request's class. Without it the name would mean this method,
    // which hides the class inside `BoxGachaDetail`.
    ZT_ApiMng::send(make<::ExecBoxGachaAPI>(listBoxGachaEvent->BOX_GACHA_ID, gachaTimes, boxTickets(), bind(this, &BoxGachaDetail::_onExecGachaAPI)));
}

void BoxGachaDetail::_onExecGachaAPI(bool bConnect) {
    if (!bConnect) return;
    // Success is judged by the presence of a won item, not by the code. `ERR_CODE` is read only to
    // explain why there is none.
    if (!ZT_LocalData::loadFirst<ITEM_ID_LIST>()) return Dialog(ZT_Config::getInstance().ERR_CODE);
    instantiate("Graphics/Gacha/Prefab/BoxGachaResult", home().goCanvasUI);
}

void BoxGachaDetail::resetBoxGacha() {
    if (!canTap()) return;
    home().playSe_Button(true);
    askToReset();
}

Routine BoxGachaDetail::askToReset() {
    using namespace ZT_WindowMng;
    using ZT_CommonText::Get;
    const WinParams question{{KEY_TITLE, Get("ConfirmBoxReset_DialogTitle")},
                             {KEY_MESSAGE, Get("ConfirmBoxReset_DialogText")},
                             {KEY_L_BTN, Get("No")},
                             {KEY_R_BTN, Get("Yes")}};
    // Any answer but `ONE` ends the routine before something is sent.
    if (co_await ask(*this, "Reset_BoxGacha", question, TWO) != ONE) co_return;
    const int id = listBoxGachaEvent->BOX_GACHA_ID;
    // The request's key joins the offer's number and the box's: offer 12 and box 3 give
    // "ResetBoxGachaAPI_123".
    ZT_ApiMng::send(format("ResetBoxGachaAPI_{0}{1}", id, nBoxCount),
                    make<ResetBoxGachaAPI>(id, nBoxCount, bind(this, &BoxGachaDetail::_onResetBoxGachaAPI)));
}

void BoxGachaDetail::_onResetBoxGachaAPI(bool bConnect) {
    // Asks for the page again instead of correcting the totals here. Without a connection the page
    // stays as it is.
    if (bConnect) home().changePage(Home::BOX_GACHA_DETAIL);
}

// Tells of a refusal or of the next box, then changes the page on OK. A code that `drawRefusals`
// doesn't list gets the text of a system error.
void BoxGachaDetail::Dialog(int apiErrCode) {
    using namespace ZT_WindowMng;
    const bool isNotice = apiErrCode == nextBoxNotice;
    const DrawRefusal refusal = isNotice ? DrawRefusal{apiErrCode, "Message_NextBoxGacha"} : refusalOfDraw(apiErrCode);
    const WinParams notice{{KEY_MESSAGE, isNotice ? Text("次のボックスに切り替わりました。") : ZT_CommonText::Get(refusal.textId)},
                           {KEY_C_BTN, ZT_CommonText::Get("OK")}};
    // The table is written for the ordinary draws, so their detail page is exchanged for this one:
    // 503 leads back to the box, while 502 still leads to the menu. An expired ticket also stays
    // here, although the table names the menu.
    const bool staysHere = refusal.leadsTo == Home::GACHA_DETAIL || apiErrCode == DrawCode::ticketExpired;
    const Home::E_PAGE next = staysHere ? Home::BOX_GACHA_DETAIL : refusal.leadsTo;
    // `next` is captured by value, as the button is pressed after `Dialog` has returned.
    const OnButtonClick onOk = bind(this, [this, next](const Ref<Object>&, E_BTN_TYPE) {
        closeWindow(0);
        home().changePage(next);
    });
    // Closing the window does the same as OK, so the player can't pass by the change of page.
    addCommonNoTitlePrefab(CHANGE, refusal.textId, notice, ONE, {.center = onOk, .close = onOk});
}
