/*
 * Shows one offer as a row and takes an exchange through its dialogs. A tap either reports what is
 * lacking or leaves the offer and this row on ZT_GameMaster and opens the quantity window, which
 * calls confirmExchangeDialog with the chosen count. The answer arrives in onWindowClick, which
 * sends the request, and _onExecExchangeAPI then shows the result; closing a success reloads the
 * page. Init has to come first, since all later steps work on the records it keeps.
 */
#include "activities/exchange/ExchangeItemComponent.h"

#include <algorithm>

#include "activities/EventBanner.h"
#include "activities/exchange/Exchange.h"
#include "cards/CardScreens.h"
#include "cards/rewards/RewardIcon.h"
#include "core/ZT_CommonText.h"
#include "core/ZT_GameMaster.h"
#include "core/ZT_Sound.h"
#include "home/Home.h"

REGISTER(ExchangeItemComponent)

namespace {
constexpr char exchangeSuccessWindow[] = "Win_ExchangeSuccess", exchangeConfirmWindow[] = "Win_ExchangeConfirm";

bool isOfKind(const L_EXCHANGE_ITEM& item, ExchangeItemType type) { return item.EXCHANGE_ITEM_TYPE == int(type); }

void showExchangePicture(const Ref<Object>& place, const L_EXCHANGE_ITEM& item) {
    // Without both a path and a name the place keeps the picture it has.
    if (!item.ASSET_PATH.empty() && !item.ASSET_NAME.empty()) RewardIcon::show(place, item);
}

Text namedAmount(int64_t count, const L_EXCHANGE_ITEM& item) { return item.ITEM_NAME + " " + ExchangeItemComponent::amountText(count, item); }
}  // namespace

// --- the row -----------------------------------------------------------------------------------------------------------------

Text ExchangeItemComponent::amountText(int64_t count, const L_EXCHANGE_ITEM& item) { return format("{0:#,0}{1}", count, item.ITEM_UNIT); }

void ExchangeItemComponent::Init(const Ref<L_EXCHANGE>& exchange, const Ref<ListOf<L_EXCHANGE_ITEM>>& items) {
    if (!exchange || !items) return;
    lExchange = exchange;
    lExchangeItem = items;
    // Zeroed first, so that an offer without a cost gives a possibleCount of 0 and not one from an
    // earlier Init.
    pay_.ITEM_COUNT = pay_.ITEM_OWN_COUNT = give_.ITEM_COUNT = 0;
    for (auto& item : items) {
        if (isOfKind(*item, ExchangeItemType::Pay)) pay_ = *item;
        if (isOfKind(*item, ExchangeItemType::Give)) give_ = *item;
    }
    if (isOfKind(pay_, ExchangeItemType::Pay)) {
        showCost(child("Material"), ZT_CommonText::Get("ExchangeList_NecessaryItemText"), pay_.ITEM_COUNT);
        showCost(child("OwnMaterial"), "所持数", pay_.ITEM_OWN_COUNT);
    }
    if (isOfKind(give_, ExchangeItemType::Give)) showReward();
    showPossibleCount();
    // A time without a date would be no date, so it is dropped and the box is hidden. Trimming
    // removes the space that an empty END_TIME leaves behind.
    setRemainText(exchange->END_DATE.empty() ? Text("") : trimmed(exchange->END_DATE + " " + exchange->END_TIME));
}

void ExchangeItemComponent::showCost(const Ref<Object>& panel, const Text& label, int count) {
    // A layout may do without this panel; nothing is written then.
    if (!panel) return;
    panel->setActive(true);
    showExchangePicture(panel->child("ItemImg"), pay_);
    CardScreens::setText(panel, "Text", label);
    CardScreens::setText(panel, "Quantity/Text", amountText(count, pay_));
}

void ExchangeItemComponent::showReward() {
    showExchangePicture(child("ItemImg"), give_);
    CardScreens::setText(&object(), "Title/Text", give_.ITEM_NAME);
    CardScreens::setText(&object(), "Quantity/Text", format(Quantity, give_.ITEM_COUNT));
}

// Rounds down to whole exchanges: with 250 owned at a price of 100 the result is 2, and an
// EXCHANGE_COUNT of 1 lowers it to 1. An EXCHANGE_COUNT of 0 or less sets no limit. A price of 0
// gives 0, which also keeps the division from failing.
int ExchangeItemComponent::possibleCount() const {
    const int affordable = pay_.ITEM_COUNT > 0 ? pay_.ITEM_OWN_COUNT / pay_.ITEM_COUNT : 0;
    return lExchange && lExchange->EXCHANGE_COUNT > 0 ? std::min(affordable, lExchange->EXCHANGE_COUNT) : affordable;
}

// Reads lExchange unchecked, so it may be called only after Init has stored an offer.
void ExchangeItemComponent::showPossibleCount() {
    using ZT_CommonText::Get;
    const Text limit = lExchange->EXCHANGE_COUNT > 0 ? toText(lExchange->EXCHANGE_COUNT) : Text("∞");
    CardScreens::setText(&object(), "RemainCount/Text", Get("ExchangeList_EnableCountText"));
    CardScreens::setText(&object(), "RemainCount/Quantity/Text", format("{0}/{1}{2}", possibleCount(), limit, Get("ExchangeList_EnableCountUnit")));
}

void ExchangeItemComponent::setRemainText(const Text& remainTimeText) {
    EventBanner::showEndDate(object(), remainTimeText, "ExchangeList_LimitTimeText");
}

// --- the exchange ------------------------------------------------------------------------------------------------------------

Text ExchangeItemComponent::listed(ExchangeItemType type, int32_t L_EXCHANGE_ITEM::*count) const {
    std::vector<Text> amounts;
    for (auto& item : lExchangeItem)
        if (isOfKind(*item, type)) amounts.push_back(namedAmount((*item).*count, *item));
    return join(amounts, ",");
}

// Tests the price of a single exchange, against every cost of the offer.
bool ExchangeItemComponent::lacksAny() const {
    return std::ranges::any_of(*lExchangeItem,
                               [](auto& item) { return isOfKind(*item, ExchangeItemType::Pay) && item->ITEM_OWN_COUNT < item->ITEM_COUNT; });
}

void ExchangeItemComponent::OnExchangeButtonClick() {
    using namespace ZT_WindowMng;
    using ZT_CommonText::Get;
    const Ref<Exchange> page = object().getAbove<Exchange>();
    // While an exchange is queued, from this row or another, a tap is ignored, so that no new
    // dialog starts from amounts that are about to change.
    if (!lExchange || !page || !page->isOpen() || ZT_ApiMng::isQueued("ExecExchangeAPI")) return;
    ZT_Sound::playClick();
    if (lacksAny()) {
        const Text message = Get("Message_ExchangeLack", listed(ExchangeItemType::Give, &L_EXCHANGE_ITEM::ITEM_COUNT),
                                 listed(ExchangeItemType::Pay, &L_EXCHANGE_ITEM::ITEM_COUNT),
                                 listed(ExchangeItemType::Pay, &L_EXCHANGE_ITEM::ITEM_OWN_COUNT));
        return showNotice("Win_ExchangeConfirmLack", "ExchangeLack_DialogTitle", message, "ExchangeLack_OkButtonText");
    }
    // Kept now, because a success replaces the page, and the new one scrolls to this value.
    page->keepScrollValue();
    ZT_GameMaster& master = ZT_GameMaster::getInstance();
    // The quantity window reads these when it is set up, so they must be in place before it is
    // loaded. The last one is the row that it calls back.
    master.cL_ExchangeSelected = lExchange;
    master.cL_ExchangeItemSelected = lExchangeItem;
    master.goExchangeItem = &object();
    addLoadPrefab(CHANGE, "Win_ExchangeMenu", COMMON_PREFAB_PATH,
                  {{KEY_TITLE, Get("BatchExchange_DialogTitle")}, {KEY_L_BTN, Get("BatchExchange_NoButtonText")},
                   {KEY_R_BTN, Get("BatchExchange_YesButtonText")}});
}

void ExchangeItemComponent::confirmExchangeDialog(int, int nConfirmCount) {
    using namespace ZT_WindowMng;
    using ZT_CommonText::Get;
    // Kept in a member because the answer comes later, through a callback that passes only the
    // window and the button.
    nExchangeCount = nConfirmCount;
    // Widened before multiplying: 30,000 times a price of 100,000 is 3,000,000,000, more than 32
    // bits with a sign can hold.
    const int64_t price = int64_t(nConfirmCount) * pay_.ITEM_COUNT, gain = int64_t(nConfirmCount) * give_.ITEM_COUNT;
    const Text message = Get("Message_ConfirmBatchExchange", namedAmount(price, pay_), namedAmount(gain, give_), pay_.ITEM_NAME,
                             format("{0:#,0}", pay_.ITEM_OWN_COUNT), amountText(pay_.ITEM_OWN_COUNT - price, pay_));
    const OnButtonClick onClick = bind(this, &ExchangeItemComponent::onWindowClick);
    addCommonPrefab(CHANGE, exchangeConfirmWindow,
                    {{KEY_TITLE, Get("ConfirmBatchExchange_DialogTitle")}, {KEY_MESSAGE, message},
                     {KEY_L_BTN, Get("ConfirmBatchExchange_NoButtonText")}, {KEY_R_BTN, Get("ConfirmBatchExchange_YesButtonText")}},
                    TWO, {.right = onClick, .left = onClick});
}

/// After a success the rows are out of date, so that window is closed by its button only, which renews them.
void ExchangeItemComponent::showNotice(const Text& sName, const char* titleId, const Text& message, const char* buttonId) {
    ZT_WindowMng::tell(sName, ZT_CommonText::Get(titleId), message, bind(this, &ExchangeItemComponent::onWindowClick), buttonId,
                       sName != exchangeSuccessWindow);
}

void ExchangeItemComponent::onWindowClick(const Ref<Object>& goWindow, ZT_WindowMng::E_BTN_TYPE eType) {
    const bool asks = goWindow->name() == exchangeConfirmWindow, isWanted = eType == ZT_WindowMng::ONE;
    // The argument is false only when the question is declined; notices pass true whichever button
    // was used.
    ZT_Sound::playClick(isWanted || !asks);
    // Closed before the steps below, which may send the request or replace the page under the
    // window.
    ZT_WindowMng::closeWindow(0);
    if (asks && isWanted) ExecExchangeAPI(lExchange->EXCHANGE_ID, nExchangeCount);
    if (goWindow->name() == exchangeSuccessWindow) object().getAbove<Exchange>()->reload();
}

void ExchangeItemComponent::ExecExchangeAPI(int nExchangeId, int nExchangeCount) {
    // The leading colons are needed, since inside this class the plain name means this method and
    // not the request.
    ZT_ApiMng::send(make<::ExecExchangeAPI>(nExchangeId, nExchangeCount, bind(this, &ExchangeItemComponent::_onExecExchangeAPI)));
}

void ExchangeItemComponent::_onExecExchangeAPI(bool success) {
    if (!success) return;
    const ZT_GameMaster& master = ZT_GameMaster::getInstance();
    // Comes before the test for an open page, because the reply has changed the stored status even
    // if the player is leaving.
    object().getAbove<Home>()->UpdateUserStatus();
    if (!object().getAbove<Exchange>()->isOpen()) return;  // nobody would be there to close the dialog
    // A request that succeeds can still carry a refusal. The server's own text is shown then, and
    // the rows stay, as only the success window reloads the page.
    if (master.nExchangeErrCode != 0) return showNotice("Win_Error", "ExchangeResult_DialogTitle", master.sExchangeErrMsg, "OK");
    const char* message = master.nExchangeIsGivePresent == 1 ? "Message_ExchangeResult_LimitOver" : "Message_ExchangeResult";
    showNotice(exchangeSuccessWindow, "ConfirmExchange_DialogTitle", ZT_CommonText::Get(message), "OK");
}
