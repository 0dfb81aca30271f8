#pragma once
#include "data/Record.h"
#include "home/ListPage.h"

struct L_PRESENT;

/// What waits for the player, a page of it at a time. The server keeps the list and decides what can be received.
class PresentBox : public ListPage {
    COMPONENT(PresentBox)
public:
    void onPageStart() override;
    void onPageIn() override { _showPresentList(false); }

    void OnBackButtonClick();
    OPERATION(OnBackButtonClick);
    void OnClickReceiveButton(int id) { receive({id}); }
    void AllReceiveAction() { receive({}); }
    OPERATION(AllReceiveAction);
    void OnClickPreviousPage() { turnPage(-1); }
    OPERATION(OnClickPreviousPage);
    void OnClickNextPage() { turnPage(1); }
    OPERATION(OnClickNextPage);
    void OnClickPresentBoxHistory();
    OPERATION(OnClickPresentBoxHistory);

private:
    Routine _showPresentList(bool isAfterReceipt);
    void showCounts(int total);
    void InitReceiveItemObject(Object& row, int index);
    void turnPage(int step);
    void receive(const std::vector<int>& ids);
    Routine _onReceivePresentAPI(bool success);

    int nowPage = 1;
    std::vector<Ref<L_PRESENT>> lPresentList;
    bool isCompletedShowAll = false;  // the list is the server's present one
};
