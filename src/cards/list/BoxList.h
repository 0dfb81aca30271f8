#pragma once
#include "engine/object/Routine.h"
#include "ui/widgets/InfiniteScroll.h"

class ScrollBar;
class ScrollView;

/// What the boxes of cards and of costumes share: rows of five cells that scroll, a header that counts them, and footers that
/// take one press a frame.
class BoxList : public InfiniteScrollOwner {
    COMPONENT(BoxList)
public:
    /// A cell that has scrolled into the view shows this entry now. False if there is none: the cell is hidden then.
    virtual bool bindCell(int number, const Ref<Object>& cell) = 0;
    virtual float heightCut() const { return 0; }  // of the rows, in screens that have less room

    virtual void SetActive(bool isActive);  // slides in or out
    Ref<Object> StockCardNumLabelsObject;   // the header
    ATTRIBUTE("header", StockCardNumLabelsObject);
    void TurnOnStockCardNumLabel();
    void TurnOffStockCardNumLabel();

    // 1 is the top. Each does nothing without a scroll bar.
    Ref<ScrollView> UiScrollView;
    float lastScrollValue = 1;
    void SetScrollViewEnable(bool isEnable);
    void ShowScrollBar();
    void HideScrollBar();
    float GetScrollBarValue() const;
    void SaveScrollBarValue();
    void RecoveryScrollBar(float value);
    void ResetScrollBarValue() { RecoveryScrollBar(1); }
    Routine RecoveryScrollBarValue();  // both at the end of the frame
    Routine CoroutineResetScrollBarValue();

    void lateUpdate() override { isAllowClick = true; }

protected:
    /// Writes the header: "12/100" as the text of that id has it, or plainly and with a note while a filter hides something.
    void showStock(const char* textId, int val, int max, bool isFiltered);
    /// Gives the rows the room between the header and whichever of the footers is shown.
    static void fitAbove(Object& mask, std::initializer_list<Ref<Object>> footers);
    static void writeFooterValue(const Ref<Object>& footer, const Text& row, int value, const char* unitId = nullptr);
    /// Whether a footer's button may act; it sounds then.
    bool takeFooterClick();

    Ref<ScrollBar> uiScrollBar;
    bool isAllowClick = true;
};

/// Lies beside the `InfiniteScroll` of a box: gives the rows their height and hands the cells that scroll in to the list.
class ItemControllerLimited : public Component, public IInfiniteScrollSetup {
    COMPONENT(ItemControllerLimited)
public:
    int max = 0;      // entries that there is room for
    Text sSceneName;  // the object of the list, if that does not lie above

    void OnPostSetupItems() override;
    void OnUpdateItem(int itemCount, const Ref<Object>& obj) override;

private:
    Ref<BoxList> list() const;
};
