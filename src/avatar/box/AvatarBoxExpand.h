/*
 * Gives the costume box its two expansion pages: the first passes an amount of 1 or 10 to
 * choose(), the second sends the purchase request when the base class calls buy().
 */
#pragma once
#include "cards/pages/BoxExpand.h"

/// By how much the costume box is to grow.
class AvatarBoxExpandConfirm : public BoxExpandChoice {
    COMPONENT(AvatarBoxExpandConfirm)
public:
    void OnAvatarBoxExpandOneButtonClick() { choose(1); }
    OPERATION(OnAvatarBoxExpandOneButtonClick);
    void OnAvatarBoxExpandTenButtonClick() { choose(10); }
    OPERATION(OnAvatarBoxExpandTenButtonClick);
    Ref<M_SYSTEM_LIMIT> getCostumeOwnLimit() const;

protected:
    const BoxKind& kind() const override;
};

/// Buys that room.
class AvatarBoxExpand : public BoxExpandPurchase {
    COMPONENT(AvatarBoxExpand)
public:
    void ExpandAvatarBoxAPI();
    void _onExpandAvatarBoxAPI(bool bConnect);
    void expandAvatarBoxAPICallBack();
    Ref<M_SYSTEM_LIMIT> getCostumeOwnLimit() const;

protected:
    const BoxKind& kind() const override;
    // Only starts the request; the outcome comes later through _onExpandAvatarBoxAPI().
    void buy() override { ExpandAvatarBoxAPI(); }
};
