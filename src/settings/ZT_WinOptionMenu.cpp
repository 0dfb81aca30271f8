#include "settings/ZT_WinOptionMenu.h"

#include "engine/ui/controls/Button.h"
#include "home/countIcon.h"
#include "settings/OptionMenu.h"

REGISTER(ZT_WinOptionMenu)

void ZT_WinOptionMenu::wake() {
    ZT_WinBase::wake();
    Ref<Home> home = Object::findActive<Home>();
    const Home::E_PAGE page = home ? home->getActivePage() : Home::NONE;
    for (const OptionMenu::Entry& entry : OptionMenu::listEntry)
        child(Text("MenuDialog/") + entry.sName + "/On")->setActive(page >= entry.eFirst && page <= entry.eLast);
    for (Object* entry : child("MenuDialog")->children())
        entry->get<Button>()->onClick.add(bind(this, [this, entry = Ref(entry)] { press(ZT_WindowMng::THREE, entry); }));
    showFriendRequests(child("MenuDialog/FriendBtn/CountIcon"));
}

void ZT_WinOptionMenu::setParam(const WinParams& dicParam) {
    sSeCenterClick = dicParam.get(ZT_WindowMng::KEY_SE_C_CLICK);
    sSeCloseClick = dicParam.get(ZT_WindowMng::KEY_SE_CLOSE);
    readEscape(dicParam);
}
