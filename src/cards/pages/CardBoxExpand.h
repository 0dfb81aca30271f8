/*
 * Names the two pages of the card box; the buttons pass 1 or 10 to choose(), and the rest is
 * inherited from the general pages.
 */
#pragma once
#include "cards/pages/BoxExpand.h"

/// By how much the card box is to grow.
class CardBoxExpandConfirm : public BoxExpandChoice {
    COMPONENT(CardBoxExpandConfirm)
public:
    void OnCardBoxExpandOneButtonClick() { choose(1); }
    OPERATION(OnCardBoxExpandOneButtonClick);
    void OnCardBoxExpandTenButtonClick() { choose(10); }
    OPERATION(OnCardBoxExpandTenButtonClick);
    Ref<M_SYSTEM_LIMIT> getCardOwnLimit() const;

protected:
    const BoxKind& kind() const override;
};

/// Buys that room.
class CardBoxExpand : public BoxExpandPurchase {
    COMPONENT(CardBoxExpand)
public:
    void ExpandCardBoxAPI();
    void _onExpandCardBoxAPI(bool bConnect);
    void expandCardBoxAPICallBack();
    Ref<M_SYSTEM_LIMIT> getCardOwnLimit() const;

protected:
    const BoxKind& kind() const override;
    // Called by OKButtonPressed after the coins have been checked, so no check is repeated here.
    void buy() override { ExpandCardBoxAPI(); }
};
