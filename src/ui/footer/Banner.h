#pragma once
#include "engine/object/Routine.h"
#include "engine/ui/controls/PageView.h"
#include "ui/footer/BannerParameterComponent.h"

/// An endless row of banners out of one of the master tables. It goes on to the next one by itself, and by finger. Its banners
/// lie in the child "ScrollContent"; their dots in "DotsArea/ScrollView/ScrollContent" beside it. A direction is that of the row:
/// -1 moves it to the left and brings the next banner, 1 the one before.
class Banner : public PageView {
    COMPONENT(Banner)
public:
    enum eType { Home, Gacha, Quest, EventQuest };

    eType SlideType = Home;
    ATTRIBUTE("type", SlideType);
    int showingBannerIndex = 0;
    std::vector<Ref<Object>> bannerObjList, dotObjList;
    bool isScrolling = false;  // its scroll bar has been moved

    /// Builds the row of all banners that are valid now.
    void initBanner();
    OPERATION(initBanner);

    // The finger. A row of fewer than two banners ignores it.
    void OnTouchBanner();
    OPERATION(OnTouchBanner);
    void OnDragBanner();  // in every frame of a drag
    OPERATION(OnDragBanner);
    void OffTouchBanner();
    OPERATION(OffTouchBanner);
    void OnChangeBannerScrollBar() { isScrolling = true; }
    OPERATION(OnChangeBannerScrollBar);

    /// Lets the banner in the middle have its time, then brings the next.
    Routine startRotate();
    /// Turns the ring, in place of the step that was due.
    Routine moveBanner(int dir);
    /// Glides by so many banners, to the middle of the present one for 0, and lights the dot on arrival.
    Routine CenterOn(int dir);
    /// Comes to rest after a release `fMovDis` away from it, which is `nMovCnt` banners, or `nMovFloorCnt` whole ones: by so
    /// many, or by one after a flick. Of two banners the one before is there at once.
    Routine WaitBackAnim(int dir, float fMovDis, int nMovCnt, int nMovFloorCnt);
    static void SetDotView(const std::vector<Ref<Object>>& dots, int enableIndex);

    void update() override;
    void onDragMayFollow(const PointerEvent& event) override;
    void onDragEnd(const PointerEvent& event) override { ScrollView::onDragEnd(event); }  // `OffTouchBanner` says where it rests

protected:
    size_t leastForDots = 2;  // banners

private:
    /// The latest unbroken run of a drag in one direction.
    struct Swipe {
        int dir = 0;
        float distance = 0, time = 0;  // pixels, seconds
    };

    void addBanner(const BannerValues& values);
    void addDot();

    Routine rotation_;
    Swipe swipe_;
    float fingerX_ = 0;
    bool isTouchFlag = false;
};

/// The strip of my page. It sets itself up, and shows a dot even for a lone banner.
class SlideBanner : public Banner {
    COMPONENT(SlideBanner)
public:
    SlideBanner() { leastForDots = 1; }
    void start() override { initBanner(); }
};
