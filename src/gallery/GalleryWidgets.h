#pragma once
#include "ui/widgets/InfiniteScroll.h"

/// The scene that shows the smaller widgets which screens are built of, page by page.
class GalleryWidgets : public Component {
    COMPONENT(GalleryWidgets)
public:
    void wake() override;
    void start() override;

    /// Shows the page named like the chosen tab.
    void showPage();
    OPERATION(showPage);
    void showRewards();
    OPERATION(showRewards);

private:
    void showNumbers();
    void hearGestures();
    void showBanners();
    void say(const Text& text);
};

/// 5,000 cards, or as many as its field says.
class GalleryCardList : public InfiniteScrollOwner, public IInfiniteScrollSetup {
    COMPONENT(GalleryCardList)
public:
    int count = 5000;
    FIELD(count);

    void OnPostSetupItems() override;
    void OnUpdateItem(int itemCount, const Ref<Object>& obj) override;
    void Init() override;
    Text cellName() const override { return "CardSprite"; }
    void onCellsMoved() override {}
};
