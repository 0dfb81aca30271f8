#pragma once
#include "gacha/show/RevealPage.h"
#include "home/HomePages.h"

struct ITEM_ID_LIST;

/// The prizes of a box draw: chests in a grid, which open one after another, the special ones with a flourish.
class BoxGachaResult : public RevealPage {
    COMPONENT(BoxGachaResult)
public:
    void onPageStart() override { startToShowtheResults(); }

private:
    void showAll() override;
    void leave() override { home().changePage(Home::BOX_GACHA_DETAIL); }

    Routine startToShowtheResults();
    Ref<Object> createChest(const ITEM_ID_LIST& _lItem, int cardCnt);
    void CreatecardThumbnail(const ITEM_ID_LIST& _lItem, Object& chest);
    Routine ShowTheCardThumbnailEgg(int cardCnt);  // opens a chest
    Ref<Object> CreatecardThumbnailSkip(int cardCnt);  // its thumbnail stands in its place at once

    Ref<Object> ScrollViewObj, ResultObj;
};
