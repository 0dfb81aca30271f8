#pragma once
#include "home/Home.h"
#include "net/ZT_ApiMng.h"

struct M_SYSTEM_LIMIT;
struct U_STATUS;

/// What sets the box of cards and that of costumes apart when the player buys room in it.
struct BoxKind {
    Text texts;        // what the ids of its texts begin with: "CardBoxExpand"
    Text unit;         // in which these count places: "枚"
    Text windowName;   // of the outcome
    int U_STATUS::*capacity;
    int limitId;  // of M_SYSTEM_LIMIT
    Home::E_PAGE menuPage, choicePage, expandPage;
};

/// Base of the two pages on which a box grows.
class BoxExpandBase : public PageBase {
    COMPONENT(BoxExpandBase)
public:
    void OnEndTap(const Text&) { hideParts(); }
    void onWindowClick(const Ref<Object>& go, ZT_WindowMng::E_BTN_TYPE eBtnType);  // of the outcome
    virtual void initLoad() = 0;  // fills the page
    void onPageStart() override;

protected:
    virtual const BoxKind& kind() const = 0;
    Ref<M_SYSTEM_LIMIT> getOwnLimit() const;  // an empty row if there is none
    int capacity() const;
    static int stones();
    Text text(const char* name) const;  // of this box, with its capacity
    void write(const Text& path, const Text& text);
    void goBackTo(Home::E_PAGE page);  // at the first tap only

private:
    bool isBackButton = false;
};

/// Offers to spend one coin or ten.
class BoxExpandChoice : public BoxExpandBase {
    COMPONENT(BoxExpandChoice)
public:
    void choose(int stoneCount);
    OPERATION(choose);
    void OnBackButtonClick() { goBackTo(kind().menuPage); }
    OPERATION(OnBackButtonClick);
    void initLoad() override;

private:
    void offer(const Text& button, int stoneCount, const char* caption);
};

/// Tells what the chosen step costs and brings, buys it, and tells how that went.
class BoxExpandPurchase : public BoxExpandBase {
    COMPONENT(BoxExpandPurchase)
public:
    enum Outcome { failed = 0, success = 1, gotLimit = 2, plzDoRetry = 3, unknownErr = 9 };

    void OKButtonPressed();
    OPERATION(OKButtonPressed);
    void CancelButtonPressed();
    OPERATION(CancelButtonPressed);
    void OnBackButtonClick() { goBackTo(kind().choicePage); }
    OPERATION(OnBackButtonClick);
    void DisplayConfirmDialog(int outcome);
    void ReloadStatus();
    void initLoad() override;

protected:
    virtual void buy() = 0;
    template <class Request>
    void send(ZT_ApiBase::OnSuccess onSuccess) {
        isButtonPressed = ZT_ApiMng::send(make<Request>(howMuchCostToExpand, capacity(), stones(), std::move(onSuccess)));
    }
    void onExpanded(int errCode);  // tells how it went

private:
    Text withCounts(const Text& message) const;

    int howMuchCostToExpand = 1;
    bool isButtonPressed = false;
};
