/*
 * Fills a window with one entry for each background the player owns that also has a master row,
 * sorted, and marks the one in use. An entry's object name is the background's number, and that
 * name is the link between the parts: the marking compares it, and a press hands over the entry
 * that bears it.
 */
#include "home/ZT_WinBgMenu.h"

#include <algorithm>

#include "data/ZT_GameData.h"
#include "data/records/Player.h"
#include "engine/assets/Template.h"
#include "engine/base/DateTime.h"
#include "engine/base/Format.h"
#include "engine/ui/Label.h"
#include "engine/ui/controls/Button.h"
#include "ui/widgets/ZT_ImageLoader.h"

REGISTER(ZT_WinBgMenu)

std::strong_ordering ZT_WinBgMenu::_compareSORT_ID_asc(const U_BACKGROUND& a, const U_BACKGROUND& b) {
    // False comes before true, so a sort number of 0 goes last: 5, 0, 2 become 2, 5, 0. Equal
    // numbers are settled by BG_ID.
    return std::tuple(a.SORT_NO == 0, a.SORT_NO, a.BG_ID) <=> std::tuple(b.SORT_NO == 0, b.SORT_NO, b.BG_ID);
}

void ZT_WinBgMenu::setParam(const WinParams& dicParam) {
    bPressEarly = true;
    setText("Title/Text", dicParam.get(ZT_WindowMng::KEY_TITLE));
    sSeCenterClick = dicParam.get(ZT_WindowMng::KEY_SE_C_CLICK);
    // This orders the list in the game data itself, not a copy.
    std::ranges::sort(*gameData().listU_Bg, [](auto& a, auto& b) { return _compareSORT_ID_asc(*a, *b) < 0; });
    for (auto& owned : gameData().listU_Bg)
        if (const Ref<M_BACKGROUND> background = gameData().dicM_Background->get(toText(owned->BG_ID))) addEntry(*background);
    // Comes after the entries are made, because it marks the existing ones by name. A missing or
    // unreadable number counts as 0.
    setBgId(readInt(dicParam.get("BG_ID")).value_or(0));
}

void ZT_WinBgMenu::addEntry(const M_BACKGROUND& background) {
    const Ref<Object> entry = instantiate("Graphics/Common/Prefab/Sell_BgItem", child("View/Content"));
    entry->setName(toText(background.BG_ID));
    entry->child("BgIcon")->get<ZT_ImageLoader>()->setup_assetBundle(background.ICON_ASSET_PATH, "Home_Bg_Icon");
    entry->child("BgName")->get<Label>()->setText(background.BG_NAME);
    const auto end = DateTime::parse(background.END_DATE);
    // An end date that can't be parsed counts as no limit: the label is hidden and the name takes
    // its room.
    entry->child("TimeLimit")->setActive(end.has_value());
    if (end)
        entry->child("TimeLimit")->get<Label>()->setText(end->text("yyyy年MM月dd日\nHH:mm:ss"));
    else
        entry->child("BgName")->setAnchoredPosition({128, 2});  // in the middle, alone
    // The entry is passed on instead of the button, since only the entry carries the number.
    entry->child("SetButton")->get<Button>()->onClick.add(bind(this, [this, entry] { onCenterButtonClick(entry); }));
}

void ZT_WinBgMenu::setBgId(int nBgId) {
    for (Object* entry : child("View/Content")->children()) {
        const bool isUsed = entry->name() == toText(nBgId);
        entry->child("Chosen")->setActive(isUsed);
        // The one in use can't be chosen again; calling this with another number frees its button.
        entry->child("SetButton")->get<Button>()->setInteractable(!isUsed);
        const Ref<Label> label = entry->child("SetButton/Text")->get<Label>();
        label->setText(isUsed ? "設定中" : "設定");
        label->setColor(isUsed ? Color::bytes(0, 100, 175) : Color());
    }
}
