#pragma once
#include "ui/windows/ZT_WinBase.h"

class ExchangeItemComponent;
class Slider;
struct L_EXCHANGE;

/// Asks how often the blackboard's offer is to be taken, and hands the count to that offer's row.
class ZT_WinExchangeMenu : public ZT_WinBase {
    COMPONENT(ZT_WinExchangeMenu)
public:
    void setParam(const WinParams& dicParam) override;
    void onClickEscape() override { closeByEscape(); }

    void OnChangeExchangeCountButtonClick(int nChangeNum);  // one step, by its sign
    OPERATION(OnChangeExchangeCountButtonClick);
    void OnChangeExchangeCountSlider();
    OPERATION(OnChangeExchangeCountSlider);
    void OnExchangeButtonClick();
    OPERATION(OnExchangeButtonClick);

private:
    void setUpSlider();
    void choose(int count);

    Ref<L_EXCHANGE> lExchange;
    Ref<ExchangeItemComponent> row_;  // the window's own copy
    Ref<Slider> slider_;
    int nEnableCount = 1, nExchangeCount = 1;
};
