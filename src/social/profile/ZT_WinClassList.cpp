/*
 * Passes the taps in the title window on to the profile page, which holds the lists and the
 * choice. The page is looked up by name at each call, and without it tabs and OK do nothing. Only
 * closing, dimming and the locking of pull-down rows are done here.
 */
#include "social/profile/ZT_WinClassList.h"

#include "core/Debug.h"
#include "core/ZT_Sound.h"
#include "engine/base/Format.h"
#include "engine/ui/Label.h"
#include "engine/ui/controls/Toggle.h"
#include "social/profile/ProfileSetting.h"

REGISTER(ZT_WinClassList)

namespace {
Ref<ProfileSetting> profilePage() {
    const Ref<Object> page = Object::find("ProfileSetting");
    return page ? page->get<ProfileSetting>() : nullptr;
}
}  // namespace

void ZT_WinClassList::start() { ZT_WindowMng::setFilterAlpha(192); }

void ZT_WinClassList::CloseDialog() {
    if (!isInFront()) return;
    ZT_Sound::playClick();
    ZT_WindowMng::closeWindow(0);
    ZT_WindowMng::setFilterAlpha(32);
}

void ZT_WinClassList::TabChange(int nTab) {
    if (const Ref<ProfileSetting> page = profilePage()) page->TabChange(nTab);
}

void ZT_WinClassList::OkButtonClick() {
    if (const Ref<ProfileSetting> page = profilePage(); page && isInFront()) page->OkButtonClick();
}

void ZT_WinClassList::OnValueChanged(int result) { Debug::Log(toText(result)); }

Routine ZT_WinClassList::doOnPointerClick() {
    const Ref<Object> pullDown = child("Normal/Con");
    if (!pullDown) co_return;
    while (!pullDown->child("Dropdown List")) co_await nextFrame();
    const Ref<ProfileSetting> page = profilePage();
    for (Object* row : pullDown->child("Dropdown List/Viewport/Content")->children()) {
        if (row->child("Item Label")->get<Label>()->text() != ProfileSetting::LOCKED_NAME) continue;
        row->get<Toggle>()->setInteractable(false);
        row->child("Item Label")->get<Label>()->setAlpha(0.45f);
        // Only the part before the colon is searched, so digits behind it can't be taken for the
        // row's index.
        if (page) page->_setLongActionCon(*row, numberInName(split(row->name(), ":").front()));
    }
}
