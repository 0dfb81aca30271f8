/*
 * Hides the menu buttons that do not apply, then fits the window's height to the grid.
 */
#include "title/ZT_WinTitleMenu.h"

#include "core/ZT_Master.h"
#include "engine/ui/GridLayout.h"

REGISTER(ZT_WinTitleMenu)

void ZT_WinTitleMenu::setParam(const WinParams& dicParam) {
    setText("Title/Text", dicParam.get(ZT_WindowMng::KEY_TITLE));
    readCommonKeys(dicParam);
    auto hide = [this](std::initializer_list<const char*> names) {
        for (const char* name : names)
            if (Ref<Object> button = child(Text("Button/Grid/") + name)) button->setActive(false);
    };
    if (dicParam.get("IS_TUTORIAL") == "0") hide({"Recovery_0", "CacheClear_1"});
    hide({"GameCenter_5", "DataReset_6", "LocalFolder_9"});
    if (!ZT_Master::isVersion_enableDebug()) hide({"AllReset_7", "ServiceEnd_12", "ServiceEnd_13"});

    // Only as high as the rows that are left.
    Ref<Object> grid = child("Button/Grid");
    // Hiding has to come first, since the height is the grid's preferred one less its sizeDelta:
    // 500 preferred and a delta of -40 make 540.
    object().setSize({object().size().x, grid->get<GridLayout>()->preferredSize().y - grid->sizeDelta().y});
}
