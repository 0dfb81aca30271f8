/*
 * Marks the entry of the active page, wires the menu's buttons to one handler and lets a press cut
 * the opening short. The window does not act on an entry itself: it passes on THREE together with
 * the entry that was pressed.
 */
#include "settings/ZT_WinOptionMenu.h"

#include "engine/ui/controls/Button.h"
#include "home/HomePages.h"
#include "home/countIcon.h"
#include "settings/OptionMenu.h"
#include "ui/windows/ZT_DrawStyle.h"

REGISTER(ZT_WinOptionMenu)

void ZT_WinOptionMenu::wake() {
    ZT_WinBase::wake();
    Ref<Home> home = Object::findActive<Home>();
    const Home::E_PAGE page = home ? home->getActivePage() : Home::NONE;
    // An entry covers a range of pages, so the order of Home::E_PAGE counts here. Without an
    // active Home the page is NONE.
    for (const OptionMenu::Entry& entry : OptionMenu::listEntry)
        child(Text("MenuDialog/") + entry.sName + "/On")->setActive(page >= entry.eFirst && page <= entry.eLast);
    // Each child of MenuDialog must carry a Button, since it is used unchecked.
    for (Object* entry : child("MenuDialog")->children())
        entry->get<Button>()->onClick.add(bind(this, [this, entry = Ref(entry)] { pressEarly(ZT_WindowMng::THREE, entry); }));
    showFriendRequests(child("MenuDialog/FriendBtn/CountIcon"));
}

/// Those who know the menu need not wait until it has come in.
void ZT_WinOptionMenu::finishComing() {
    if (Ref<ZT_DrawStyle> style = get<ZT_DrawStyle>(); style->getState() == ZT_DrawStyle::ACT_IN) style->draw();
}

void ZT_WinOptionMenu::pressEarly(ZT_WindowMng::E_BTN_TYPE eType, const Ref<Object>& entry) {
    finishComing();
    press(eType, entry);
}

void ZT_WinOptionMenu::onClickEscape() {
    finishComing();
    closeByEscape();
}
