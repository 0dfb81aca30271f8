/*
 * Keeps a group's record from Init until the tap, when its ID is handed on to the page of offers.
 */
#pragma once
#include "activities/EventBanner.h"

struct L_EXCHANGE_EVENT_GROUP;

/// Leads to the offers of one group.
class ExchangeBannerComponent : public EventBanner {
    COMPONENT(ExchangeBannerComponent)
public:
    void Init(const Ref<L_EXCHANGE_EVENT_GROUP>& exchangeBanner);
    void setRemainText(const Text& remainTimeText) { showEndDate(object(), remainTimeText, "ExchangeBanner_LimitTimeText"); }
    void OnExchangeButtonClick();
    OPERATION(OnExchangeButtonClick);

private:
    // Empty until Init gets a record; until then a tap does nothing.
    Ref<L_EXCHANGE_EVENT_GROUP> lExchangeBanner;
};
