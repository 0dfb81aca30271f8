#include "home/ZT_WinBgMenu.h"

#include <algorithm>

#include "data/ZT_GameData.h"
#include "data/records/Player.h"
#include "engine/assets/Template.h"
#include "engine/base/Format.h"
#include "engine/ui/Label.h"
#include "engine/ui/controls/Button.h"

REGISTER(ZT_WinBgMenu)

void ZT_WinBgMenu::setParam(const WinParams& dicParam) {
    setText("Title/Text", dicParam.get(ZT_WindowMng::KEY_TITLE));
    sSeCenterClick = dicParam.get(ZT_WindowMng::KEY_SE_C_CLICK);
    sSeCloseClick = dicParam.get(ZT_WindowMng::KEY_SE_CLOSE);
    auto& data = ZT_GameData::getInstance();
    ListOf<U_BACKGROUND> owned = *data.listU_Bg;
    std::stable_sort(owned.begin(), owned.end(), [](auto& a, auto& b) { return a->SORT_NO < b->SORT_NO; });
    Ref<Object> list = child("View/Content");
    for (auto& row : owned) {
        Ref<Object> entry = instantiate("Graphics/Home/Prefab/BgMenuEntry", list);
        entry->setName(toText(row->BG_ID));
        Ref<M_BACKGROUND> background = data.dicM_Background->get(toText(row->BG_ID));
        entry->child("Name")->get<Label>()->setText(background ? background->BG_NAME : Text());
        entry->get<Button>()->onClick.add(bind(this, [this, entry] { onCenterButtonClick(entry); }));
    }
    setBgId(readInt(dicParam.get("BG_ID")).value_or(0));
}

void ZT_WinBgMenu::setBgId(int nBgId) {
    for (Object* entry : child("View/Content")->children()) {
        const bool isUsed = entry->name() == toText(nBgId);
        entry->get<Button>()->setInteractable(!isUsed);
        entry->child("Text")->get<Label>()->setText(isUsed ? "設定中" : "設定する");
    }
}
