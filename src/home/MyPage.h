#pragma once
#include "home/PageBase.h"

struct U_EXPLORE;

/// The page that every way leads back to: news, presents, missions, items, and what is going on right now.
class MyPage : public PageBase {
    COMPONENT(MyPage)
public:
    void onPageStart() override;

    void onClick(Object* button);
    OPERATION(onClick);
    // Straight into a quest, named as "1-2-3".
    void startQuest(const Text& sQuest);
    OPERATION(startQuest);
    void startEventQuest(const Text& sQuest);
    OPERATION(startEventQuest);
    void UpdateCountIcon();
    void SetExploreButton();
    void GetExploreBannerList();
    void CheckShowPvPButton(Object& buttons);

private:
    void openWeb(const Text& address);
    void onExplore();
    void onExploreChecked(bool success);
    void drawExploring(const U_EXPLORE& explore);
};
