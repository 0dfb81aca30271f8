/*
 * Raises one card by using up others chosen as its materials. It supplies the mix page's texts,
 * bill and base card to the shared code of its base classes; the footer's button starts
 * `_confirm`, and the request's completion goes on to `onEnhanced`.
 */
#pragma once
#include "cards/enhance/MaterialPage.h"

/// Gives a card the experience of up to twenty others, or kinds of item.
class CardMix : public MaterialPage {
    COMPONENT(CardMix)
public:
    static void SetCardData(const Ref<UserCard>& card) { mixCardData = card; }
    static Ref<UserCard> GetCardData() { return mixCardData; }

    void OnCardMixFooterOkButtonClick() { _confirm(); }
    OPERATION(OnCardMixFooterOkButtonClick);
    void TurnOnCardMixFooter() { showFooter(true); }
    OPERATION(TurnOnCardMixFooter);
    void TurnOffCardMixFooter() { showFooter(false); }
    OPERATION(TurnOffCardMixFooter);
    void _onMixUserCardAPI(bool bConnect) { onEnhanced(bConnect); }

    void onPageStart() override;

private:
    const Kind& kind() const override;
    // Can be const and still give out a reference to write through, since the card is a static and
    // no part of the object.
    Ref<UserCard>& baseCard() const override { return mixCardData; }
    Text title() const override { return "強化合成"; }
    Text purpose() const override { return "強化"; }
    Bill bill() const override { return billOf(expOfCards() >= 1); }
    bool restoresCards() const override;
    bool shakesCaption() const override { return true; }
    void forgetSelection() override;
    Routine _confirm();
    RoutineOf<bool> _askWarnings();

    static inline Ref<UserCard> mixCardData;
};
