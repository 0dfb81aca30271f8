#pragma once
#include "cards/enhance/EnhancePage.h"

class Slider;

/// Spends power items on a card's attack, defence and HP. Each kind has a cell, which opens the window that counts it.
class CardPower : public EnhancePage {
    COMPONENT(CardPower)
public:
    static void SetCardData(const Ref<UserCard>& card) { mixCardData = card; }
    static Ref<UserCard> GetCardData() { return mixCardData; }

    void Init() override;
    void OnCardMixFooterOkButtonClick() { _confirm(); }
    OPERATION(OnCardMixFooterOkButtonClick);
    void OnFooterResetButtonClick();
    OPERATION(OnFooterResetButtonClick);
    void TurnOnCardMixFooter() { showFooter(true); }
    OPERATION(TurnOnCardMixFooter);
    void TurnOffCardMixFooter() { showFooter(false); }
    OPERATION(TurnOffCardMixFooter);
    void SetCardMixUntilLevelUpValue(const UserCard& card) { showExpBar(card); }
    void _onPowerUserCardAPI(bool bConnect) { onEnhanced(bConnect); }
    void _onGetUserTableAPI(bool bConnect) { onEnhanced(bConnect); }

    // --- the window that counts ---
    void PlusSliderValue() { moveSlider(1); }
    OPERATION(PlusSliderValue);
    void MinusSliderValue() { moveSlider(-1); }
    OPERATION(MinusSliderValue);
    void ChangeSliderValue();
    OPERATION(ChangeSliderValue);
    void SetSelectWindow();  // OK
    OPERATION(SetSelectWindow);
    void CloseSelectWindow();  // cancel
    OPERATION(CloseSelectWindow);

private:
    /// One of attack, defence and HP, with its kind of item.
    struct Stat {
        int itemId = 0;
        Ref<L_ITEM_LIST> item;  // none if the device does not know it
        int addition = 0;       // that the card has already
        int confirmed = 0;      // items
        int onSlider = 0;
    };

    const Kind& kind() const override;
    Ref<UserCard>& baseCard() const override { return mixCardData; }
    Text title() const override;

    void SetMixCard();
    void showStat(int index);
    void setFadeAnimation(Object& fade, bool isEnable);
    void SetMaterialCard(int index);
    void onMaterialCardTap(int index);
    void showSelectWindow(bool isShown);
    void moveSlider(int by);
    Ref<Slider> slider() const;
    void setFooterLabel();
    int cost() const;
    int itemsAllowed() const { return EnhanceRules::powerItemsAllowed(mixCardData->LimitBreakCount); }
    void leaveIfFull();
    Routine _confirm();

    std::array<Stat, EnhanceRules::powerItems> stats_;
    std::optional<int> counting_;  // whose window is open
    static inline Ref<UserCard> mixCardData;
};
