#pragma once
#include "engine/object/Callback.h"
#include "engine/object/Component.h"

/// Fills the cells of the list that it shares an object with.
struct IInfiniteScrollSetup {
    virtual void OnPostSetupItems() = 0;  // once, when the cells are there
    virtual void OnUpdateItem(int itemCount, const Ref<Object>& obj) = 0;
};

/// The list of cards or costumes that the cells belong to.
class InfiniteScrollOwner : public Component {
    COMPONENT(InfiniteScrollOwner)
public:
    virtual void Init() = 0;                                        // the cells are there
    virtual Text cellName() const = 0;                              // cells are called so, with their number behind it
    virtual bool hasLeadingButton() const { return false; }         // a button takes the place of the first cell
    virtual void onCellsMoved() = 0;                                // and have their new numbers
};

/// The content of a scroll view that shows any number of cells with a few objects: a row that has left the view at one end comes
/// back at the other with new numbers. Whoever fills the cells gives the content its height.
class InfiniteScroll : public Component {
    COMPONENT(InfiniteScroll)
public:
    enum Direction { Vertical, Horizontal };
    using OnItemPositionChange = Listeners<int, const Ref<Object>&>;

    OnItemPositionChange onUpdateItem;  // a cell has this number now
    Object& rectTransform() const { return object(); }  // the content
    float anchoredPosition() const;                     // along its direction: 0 at the beginning, less when scrolled on
    float itemScaleX() const;  // from cell to cell
    float itemScaleY() const;

    void placeAgain();  // the owner's leading button has come or gone

    void start() override;
    void lateUpdate() override;

private:
    void makeItems();
    void place(Object& item, int number) const;
    int firstNumber(int row) const;
    void showFrom(int row);

    Ref<InfiniteScrollOwner> owner_;
    ATTRIBUTE("owner", owner_);
    Ref<Object> itemPrototype;
    ATTRIBUTE("prototype", itemPrototype);
    int instantateItemColumn = 5;
    ATTRIBUTE("columns", instantateItemColumn);
    int instantateItemMargin = 5;
    ATTRIBUTE("gap", instantateItemMargin);
    Direction direction = Vertical;
    ATTRIBUTE("direction", direction);

    std::vector<Ref<Object>> itemList;  // number n is shown by the one at n % size
    int row_ = 0;                       // the first one that has cells
};
