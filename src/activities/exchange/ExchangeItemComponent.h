#pragma once
#include "activities/exchange/ExchangeRequests.h"
#include "data/records/Gains.h"
#include "engine/object/Component.h"

/// The row of one offer, and the road from its button to the exchange: quantity, question, request, result. Of several costs or
/// rewards it shows the last.
class ExchangeItemComponent : public Component {
    COMPONENT(ExchangeItemComponent)
public:
    Text Quantity = "×{0}";  // how the reward's amount is written
    ATTRIBUTE("quantity", Quantity);

    void Init(const Ref<L_EXCHANGE>& exchange, const Ref<ListOf<L_EXCHANGE_ITEM>>& items);
    void setRemainText(const Text& remainTimeText);
    /// The last cost or reward; a blank one if the offer has none.
    const L_EXCHANGE_ITEM& shown(ExchangeItemType type) const { return type == ExchangeItemType::Pay ? pay_ : give_; }
    /// How often the shown cost can be paid, within the offer's limit.
    int possibleCount() const;
    static Text amountText(int64_t count, const L_EXCHANGE_ITEM& item);  // "1,200枚"

    void OnExchangeButtonClick();
    OPERATION(OnExchangeButtonClick);
    void confirmExchangeDialog(int nExchangeId, int nConfirmCount);
    void ExecExchangeAPI(int nExchangeId, int nExchangeCount);
    void onWindowClick(const Ref<Object>& goWindow, ZT_WindowMng::E_BTN_TYPE eType);

private:
    void showCost(const Ref<Object>& panel, const Text& label, int count);
    void showReward();
    void showPossibleCount();
    Text listed(ExchangeItemType type, int32_t L_EXCHANGE_ITEM::*count) const;
    bool lacksAny() const;
    void showNotice(const Text& sName, const char* titleId, const Text& message, const char* buttonId);
    void _onExecExchangeAPI(bool success);

    Ref<L_EXCHANGE> lExchange;
    Ref<ListOf<L_EXCHANGE_ITEM>> lExchangeItem;
    L_EXCHANGE_ITEM pay_, give_;
    int nExchangeCount = 1;  // being confirmed
};
