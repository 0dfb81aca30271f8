/*
 * Builds pages out of a column of labelled buttons and turns a press into a page, window or scene
 * change. When the page starts, a button is made for each label that the subclass gives. The label
 * is at once the button's text, the stem of its object name and the key that onButton compares, so
 * changing one in labels() means changing onButton too.
 */
#include "raid/map/RaidMenu.h"

#include "cards/CardScreens.h"
#include "core/Debug.h"
#include "engine/base/Format.h"
#include "home/HomePages.h"
#include "ui/widgets/GX_wxUtility.h"

REGISTER(RaidButtonPage)
REGISTER(RaidMenu)
REGISTER(RaidDetails)

void RaidButtonPage::_onAPI(bool bConnect) {
    if (!bConnect) return;
    const Ref<Object> content = child("Scroll View/Content");
    for (const Text& label : labels()) {
        const Ref<Object> button = GX_wxUtility::createButton_none(label + "Button", content.get(), nullptr, bind(this, &RaidButtonPage::onClick));
        button->setSize({300, 90});
        const Ref<Object> text = GX_wxUtility::createText("Text", button.get(), label, {.nSize = 30, .color = {0, 0, 0, 1}});
        // Anchors at opposite corners with no size of its own stretch the text over the whole
        // button.
        text->setAnchors({0, 0}, {1, 1});
        text->setSizeDelta({0, 0});
        _addScrollArea(*content, *button, 20);
    }
}

void RaidButtonPage::_addScrollArea(Object& goScroll, Object& goParts, float fMarginY) {
    constexpr vec2 top{0.5f, 1};
    goParts.setParent(&goScroll);
    goParts.setAnchors(top, top);
    goParts.setPivot(top);
    // The content's height so far is the place of the next button, so the order of calls is the
    // order on the page. Starting from height 0, buttons 90 high with a margin of 20 land at 0,
    // -110 and -220. The top anchor and pivot make this count from the upper edge.
    goParts.setAnchoredPosition({0, -goScroll.size().y});
    goScroll.setSizeDelta(goScroll.sizeDelta() + vec2(0, goParts.size().y + fMarginY));
}

void RaidButtonPage::onClick(const Ref<Object>& go) {
    // Presses before the page is fully drawn are dropped. Every "Button" in the name is cut, so a
    // label must not contain that word itself.
    if (ePhase == DRAW && home().isPageDrawComplete()) onButton(replaceAll(go->name(), "Button", ""));
}

void RaidMenu::onButton(const Text& sLabel) {
    Debug::Log(sLabel == "Gacha" ? Text("BoxGacha") : sLabel);
    if (sLabel == "Normal" || sLabel == "Hard") home().changePage(Home::RAID_DETAIL);
    if (sLabel == "Gacha") home().changePage(Home::RAID_AREA_SELECT);
    if (sLabel == "Deck") ZT_WindowMng::addLoadPrefab(ZT_WindowMng::CHANGE, CardScreens::raidDeckSelect, ZT_WindowMng::COMMON_PREFAB_PATH, {});
}

void RaidDetails::onButton(const Text& sLabel) {
    Debug::Log(sLabel);
    if (sLabel == "Start") home().setNextScene(ZT_GameMain::RAID_BATTLE);
}
