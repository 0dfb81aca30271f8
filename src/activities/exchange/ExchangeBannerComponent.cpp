/*
 * Turns a group's record into a banner whose button opens that group's offers through the Exchange
 * page above it.
 */
#include "activities/exchange/ExchangeBannerComponent.h"

#include "activities/exchange/Exchange.h"
#include "core/ZT_GameMaster.h"
#include "core/ZT_Sound.h"
#include "data/records/Gains.h"

REGISTER(ExchangeBannerComponent)

void ExchangeBannerComponent::Init(const Ref<L_EXCHANGE_EVENT_GROUP>& exchangeBanner) {
    if (!exchangeBanner) return;
    lExchangeBanner = exchangeBanner;
    showPicture(exchangeBanner->ASSET_NAME);
    setRemainText(exchangeBanner->END_DATE);
}

void ExchangeBannerComponent::OnExchangeButtonClick() {
    const Ref<Exchange> page = object().getAbove<Exchange>();
    if (!lExchangeBanner || !page || !page->isOpen()) return;
    ZT_Sound::playClick();
    // Stored before the change of list, because the next page sends this ID with its request for
    // the offers.
    ZT_GameMaster::getInstance().nExchangeBannerId = lExchangeBanner->ID;
    page->changeListType();
}
