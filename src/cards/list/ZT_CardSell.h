#pragma once
#include "engine/object/Component.h"
#include "ui/windows/ZT_WindowMng.h"

class ZT_CardList;

/// Sells what is selected in the card list beside it: asks, shows what will go, sends the sale and tells how it went.
class ZT_CardSell : public Component {
    COMPONENT(ZT_CardSell)
public:
    static constexpr int CardSellSuccessApiResponse = 0, GPOverErrorApiResponse = 100, MedalOverErrorApiResponse = 101;

    /// Cards and kinds of material in one sale.
    static int limitOfSettings();
    /// Makes a list one for selling.
    static void configure(ZT_CardList& list, int limit);

    void Init();
    void onCardSellFooterButtonClick();
    void showCardDialog(const Text& gold, const Text& medal);
    void HideCardDialog();
    OPERATION(HideCardDialog);
    void SellCard();
    OPERATION(SellCard);
    void resultSellCard();
    void onWindowClick(const Ref<Object>& go, ZT_WindowMng::E_BTN_TYPE eBtnType);

    void wake() override;

private:
    void showThumbnails();
    void _onSellCardAPI(bool bConnect);
    void tell(const Text& id, const Text& message);

    Ref<ZT_CardList> mCardList;
    Ref<Object> CardSellDialogObj, TapGuardObj, ConfirmDialogObj;
    int sellPrice = 0, sellMedal = 0;
    int CARD_SELL_LIMIT_NUM = 100;
};
