#pragma once
#include "engine/ui/controls/PageView.h"
#include "ui/footer/BannerParameterComponent.h"

/// An endless row of banners out of one of the master tables. It goes on to the next one by itself, and by finger. Its banners
/// lie in the child "ScrollContent"; their dots in "DotsArea/ScrollView/ScrollContent" beside it.
class Banner : public PageView {
    COMPONENT(Banner)
public:
    enum eType { Home, Gacha, Quest, EventQuest };

    eType SlideType = Home;
    ATTRIBUTE("type", SlideType);

    /// Builds the row of all banners that are valid now.
    void initBanner();
    OPERATION(initBanner);

    void update() override;

private:
    void addBanner(const BannerValues& values);
    void showDot();
    double displayTime() const;

    int showingBannerIndex_ = -1;
    double restEnd_ = 0;  // when the next banner comes
};
