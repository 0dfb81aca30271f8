/*
 * Asks the server for the tickets of the item chosen in `ZT_GameMaster` and shows a row for each.
 * The page opens with a general title; the reply replaces it with the item's name, if there is
 * one, and fills the rows. After a failed request the general title stays and no rows are made.
 */
#include "gacha/menu/LimitedGachaTicketList.h"

#include "cards/CardScreens.h"
#include "core/ZT_Clock.h"
#include "core/ZT_CommonText.h"
#include "core/ZT_GameMaster.h"
#include "data/ZT_LocalData.h"
#include "data/records/Gains.h"
#include "engine/base/Palette.h"
#include "engine/ui/Label.h"
#include "gacha/GachaRequests.h"
#include "home/HomePages.h"
#include "ui/widgets/ZT_ImageLoader.h"

REGISTER(LimitedGachaTicketList)

namespace {
// A date that can't be parsed is shown just as it came.
Text ticketDate(const char* captionId, const Text& date) {
    const auto moment = DateTime::parse(date);
    return ZT_CommonText::Get(captionId) + (moment ? moment->text("yyyy年MM月dd日 HH:mm:ss") : date);
}

void showTicket(Object& row, const L_LIMITED_GACHA_TICKET& ticket) {
    CardScreens::setText(&row, "Title", ticket.ITEM_NAME);
    row.child("ItemImg")->get<ZT_ImageLoader>()->setup_assetBundle(ticket.ASSET_PATH, ticket.ASSET_NAME);
    CardScreens::setText(&row, "StartDate", ticketDate("LimitedGachaTicket_StartDateText", ticket.START_DATE));
    CardScreens::setText(&row, "EndDate", ticketDate("LimitedGachaTicket_EndDateText", ticket.END_DATE));
    const auto end = DateTime::parse(ticket.END_DATE);
    // `days()` counts whole days, so the alarm colour begins below three days: 2 days 23 hours is
    // marked, 3 days is not. A ticket already past its end is marked as well. Any other row takes
    // the colour of its start date.
    const bool endsSoon = end && (*end - ZT_Clock::getServerTime()).days() <= 2;
    row.child("EndDate/Text")->get<Label>()->setColor(endsSoon ? Palette::alarm : row.child("StartDate/Text")->get<Label>()->color());
}
}  // namespace

void LimitedGachaTicketList::onPageIn() {
    CardScreens::setCaptions(&object(), {{"NavigationBar/Text", "Title_EventPoint"}});
    askList<GetLimitedGachaTicketListAPI>(bind(this, &LimitedGachaTicketList::_onGetLimitedGachaTicketListAPI),
                                          ZT_GameMaster::getInstance().nLimitedGachaTicketItemId);
}

void LimitedGachaTicketList::_onGetLimitedGachaTicketListAPI(bool bConnect) {
    if (!bConnect) return;
    const Text& name = ZT_GameMaster::getInstance().sLimitedGachaTicketName;
    if (!name.empty()) CardScreens::setText(&object(), "NavigationBar/Text", name + "一覧");
    createItems();
}

void LimitedGachaTicketList::createItems() {
    const auto tickets = ZT_LocalData::loadOrEmpty<L_LIMITED_GACHA_TICKET>();
    if (tickets->empty()) return;
    // The lambda keeps its own reference to the list, so the records stay valid for as long as
    // rows can still be filled.
    rows().show("Graphics/Home/Prefab/LimitedGachaTicketNode", int(tickets->size()), [tickets](Object& row, int index) {
        row.setName("Item" + toText(index));
        showTicket(row, *(*tickets)[index]);
    });
}

void LimitedGachaTicketList::OnBackButtonClick() { gotoPage(Home::ITEM_LIST); }
