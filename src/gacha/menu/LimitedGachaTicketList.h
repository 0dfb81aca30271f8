#pragma once
#include "home/ListPage.h"

/// The player's tickets of one kind, each with the time in which it can be used. The list of items leads here.
class LimitedGachaTicketList : public ListPage {
    COMPONENT(LimitedGachaTicketList)
public:
    void OnBackButtonClick();
    OPERATION(OnBackButtonClick);

    void onPageIn() override;

private:
    void _onGetLimitedGachaTicketListAPI(bool bConnect);
    void createItems();
};
