/*
 * Ties the general box pages to the card box: cardBoxKind supplies its texts, pages and capacity
 * field, and ExpandCardBoxAPI sends the purchase and passes the error code on to onExpanded.
 */
#include "cards/pages/CardBoxExpand.h"

#include "cards/CardRequests.h"
#include "core/ZT_GameMaster.h"
#include "data/records/Player.h"
#include "home/HomePages.h"

REGISTER(CardBoxExpandConfirm)
REGISTER(CardBoxExpand)

namespace {
const BoxKind cardBoxKind{
    .texts = "CardBoxExpand",
    .unit = "枚",
    .windowName = "Win_Card_Box_Expand",
    .capacity = &U_STATUS::CARD_MAX,
    .limitId = 101,
    .menuPage = Home::CARD_MENU,
    .choicePage = Home::CARD_BOX_EXPAND_CONFIRM,
    .expandPage = Home::CARD_BOX_EXPAND,
};
}  // namespace

const BoxKind& CardBoxExpandConfirm::kind() const { return cardBoxKind; }
const BoxKind& CardBoxExpand::kind() const { return cardBoxKind; }
Ref<M_SYSTEM_LIMIT> CardBoxExpandConfirm::getCardOwnLimit() const { return getOwnLimit(); }
Ref<M_SYSTEM_LIMIT> CardBoxExpand::getCardOwnLimit() const { return getOwnLimit(); }

// The leading :: picks the request class, as the method of the same name hides it here.
void CardBoxExpand::ExpandCardBoxAPI() { send<::ExpandCardBoxAPI>(bind(this, &CardBoxExpand::_onExpandCardBoxAPI)); }
void CardBoxExpand::_onExpandCardBoxAPI(bool bConnect) {
    if (bConnect) expandCardBoxAPICallBack();
}
// The code is read from ZT_GameMaster, since the callback itself only carries whether there was a
// connection.
void CardBoxExpand::expandCardBoxAPICallBack() { onExpanded(ZT_GameMaster::getInstance().nCardBoxErrCode); }
