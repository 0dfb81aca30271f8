#pragma once
#include "cards/enhance/MaterialPage.h"

/// Raises a card's highest level, once for each of its copies, or of the cards and items made for its rarity.
class CardLimitBreak : public MaterialPage {
    COMPONENT(CardLimitBreak)
public:
    static void SetCardData(const Ref<UserCard>& card) { limitBreakCardData = card; }
    static Ref<UserCard> GetCardData() { return limitBreakCardData; }

    void OnCardLimitBreakFooterOkButtonClick() { _confirm(); }
    OPERATION(OnCardLimitBreakFooterOkButtonClick);
    void TurnOnCardLimitBreakFooter() { showFooter(true); }
    OPERATION(TurnOnCardLimitBreakFooter);
    void TurnOffCardLimitBreakFooter() { showFooter(false); }
    OPERATION(TurnOffCardLimitBreakFooter);
    void _onLimitBreakUserCardAPI(bool bConnect) { onEnhanced(bConnect); }
    void onCardDetailBackButtonClick() override { onCardListBackButtonClick(); }

    void Init() override;
    void loadResource() {}  // its template brings all that it shows

private:
    const Kind& kind() const override;
    Ref<UserCard>& baseCard() const override { return limitBreakCardData; }
    Text title() const override { return "限界突破"; }
    Bill bill() const override { return billOf(true); }
    void adjustBaseCardList(ZT_CardList& list) override;
    void adjustMaterialList(ZT_CardList& list) override;
    void keepChoosing() override;
    int breaksLeft() const { return EnhanceRules::mostLimitBreaks - limitBreakCardData->LimitBreakCount; }
    Routine _confirm();

    static inline Ref<UserCard> limitBreakCardData;
};
