#include "home/ZT_WinCharaMenu.h"

#include "data/ZT_GameData.h"
#include "data/records/Player.h"
#include "engine/assets/Template.h"
#include "engine/base/Format.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/controls/Button.h"

REGISTER(ZT_WinCharaMenu)

void ZT_WinCharaMenu::setParam(const WinParams& dicParam) {
    setText("Title/Text", dicParam.get(ZT_WindowMng::KEY_TITLE));
    sSeCenterClick = dicParam.get(ZT_WindowMng::KEY_SE_C_CLICK);
    Ref<Object> grid = child("Grid");
    const int count = readInt(dicParam.get("AVATAR_COUNT")).value_or(0);
    for (int i = 0; i < count; ++i) {
        const Text number = toText(i), name = dicParam.get("AVATAR_NAME_" + number);
        Ref<Object> entry = instantiate("Graphics/Home/Prefab/CharaMenuEntry", grid);
        entry->setName(name);
        entry->child("AvatarButton")->get<Image>()->setSprite(Resources::load<Sprite>("Graphics/Home/Face/" + name));
        entry->child("AvatarButton")->get<Button>()->setInteractable(dicParam.get("AVATAR_ENABLE_" + number) != "0");
        entry->child("AvatarButton")->get<Button>()->onClick.add(bind(this, [this, entry] { onCenterButtonClick(entry->child("AvatarButton")); }));
        entry->child("Own")->setActive(dicParam.get("AVATAR_SELECT") == name);
        setBatchNum(name, readInt(dicParam.get("AVATAR_ACTIVE_" + number)).value_or(-1));
    }
    setBgIcon(readInt(dicParam.get("BG_ID")).value_or(0));
}

void ZT_WinCharaMenu::setBatchNum(const Text& key, int nHomeId) {
    Ref<Object> badge = child("Grid/" + key + "/Batch");
    if (!badge) return;
    badge->setActive(nHomeId >= 0);
    badge->child("Text")->get<Label>()->setText(toText(nHomeId + 1));
}

void ZT_WinCharaMenu::setBgIcon(int nBgId) {
    Ref<M_BACKGROUND> row = ZT_GameData::getInstance().dicM_Background->get(toText(nBgId));
    setText("BgName", row ? row->BG_NAME : Text());
}
