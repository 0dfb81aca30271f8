#pragma once
#include "cards/CardScreens.h"
#include "home/PageBase.h"

class ZT_CardList;

/// The way to everything that is done with cards. The lists open on top of this page, which only hides its parts for them.
class CardMenu : public PageBase {
    COMPONENT(CardMenu)
public:
    void OnEditDeckButtonClick();
    OPERATION(OnEditDeckButtonClick);
    void OnMixCardButtonClick();
    OPERATION(OnMixCardButtonClick);
    void OnLimitBreakCardButtonClick();
    OPERATION(OnLimitBreakCardButtonClick);
    void OnPowerCardButtonClick();
    OPERATION(OnPowerCardButtonClick);
    void OnSellCardButtonClick();
    OPERATION(OnSellCardButtonClick);
    void OnCardBoxButtonClick();
    OPERATION(OnCardBoxButtonClick);
    void OnCardBookButtonClick();
    OPERATION(OnCardBookButtonClick);
    void OnCardBoxExpandOneButtonClick();
    OPERATION(OnCardBoxExpandOneButtonClick);
    void OnCardBoxExpandTenButtonClick() {}  // the amount is chosen on the next page
    OPERATION(OnCardBoxExpandTenButtonClick);
    void OnBackButtonClick();
    OPERATION(OnBackButtonClick);
    void OnEndTap(const Text&) { hideParts(); }

    // The lists to which a full box leads from other pages too.
    static void openSale();
    static void openStrengthening();

    void onPageStart() override;

private:
    void SetMenu();
    void leaveFor(int page);
    bool makeWay();  // for a list; false unless the menu is there
    static Ref<ZT_CardList> openList(CardListType type, const Text& conditionName);
    static Ref<ZT_CardList> openBaseCards(CardListType type, const Text& conditionName);
};
