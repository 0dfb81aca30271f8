#pragma once
#include "data/Record.h"
#include "home/ListPage.h"

struct L_PRESENT;

/// What waits for the player, a page of it at a time. The server keeps the list and decides what can be received.
class PresentBox : public ListPage {
    COMPONENT(PresentBox)
public:
    static constexpr int Const_DisplayCountPerPage = 10;  // rows that appear together

    void onPageStart() override;
    void onPageIn() override { showPresentListScene(false); }

    void OnBackButtonClick();
    OPERATION(OnBackButtonClick);
    void OnClickReceiveButton(int id) { receive({id}); }
    void AllReceiveAction() { receive({}); }
    OPERATION(AllReceiveAction);
    void OnOptionButtonClick() { AllReceiveAction(); }
    OPERATION(OnOptionButtonClick);
    void OnClickPreviousPage() { turnPage(-1); }
    OPERATION(OnClickPreviousPage);
    void OnClickNextPage() { turnPage(1); }
    OPERATION(OnClickNextPage);
    void OnClickPresentBoxHistory();
    OPERATION(OnClickPresentBoxHistory);

private:
    Routine showPresentListScene(bool isAfterReceipt);
    Routine createPresentObjectList(int total);
    void showNothing();
    int lastPage() const;
    void showPageButtons(bool isShown);
    void InitReceiveItemObject(Object& row, int index);
    void turnPage(int step);
    void receive(const std::vector<int>& ids);
    Routine _onReceivePresentAPI(bool success);

    int nowPage = 1;
    std::vector<Ref<L_PRESENT>> lPresentList;
    int PresentListNowCount = 0;      // of all pages
    bool canReceive_ = false;         // the rows are the server's present ones
    bool isCompletedShowAll = false;  // and all of them are there
};
