#include "settings/ZT_WinBgmDetail.h"

#include "engine/assets/Template.h"
#include "engine/base/Format.h"
#include "engine/ui/Label.h"
#include "engine/ui/controls/Button.h"

REGISTER(ZT_WinBgmDetail)

void ZT_WinBgmDetail::setParam(const WinParams& dicParam) {
    setText("Title/Text", dicParam.get(ZT_WindowMng::KEY_TITLE));
    sSeCenterClick = dicParam.get(ZT_WindowMng::KEY_SE_C_CLICK);
    sSeCloseClick = dicParam.get(ZT_WindowMng::KEY_SE_CLOSE);
    const int levels = readInt(dicParam.get("Levels")).value_or(0), playing = readInt(dicParam.get("Playing")).value_or(0);
    for (int level = 1; level <= levels; ++level) {
        Ref<Object> button = instantiate("Graphics/Home/Prefab/BgmSelectLevelBtn", child("ScrollView/Content"));
        button->setName(toText(level));
        button->child("Lv/Text")->get<Label>()->setText(format("Lv.{0}", level));
        button->child("Playing")->setActive(level == playing);
        button->get<Button>()->onClick.add(bind(this, [this, button] { cbBgmLevelClick(button); }));
    }
}
