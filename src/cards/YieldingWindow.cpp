/*
 * Hides a window through its opacity and touch blocking instead of closing it, so its state is
 * still there when it comes back, and switches the filter behind the windows along with it.
 */
#include "cards/YieldingWindow.h"

#include "core/ZT_Sound.h"
#include "engine/ui/OpacityGroup.h"

REGISTER(YieldingWindow)

namespace {
Ref<Object> windowFilter() { return Object::findEvenHidden("Window/WindowFilter"); }
}  // namespace

void YieldingWindow::SetFilterColor(bool isFilter) {
    ZT_WindowMng::setFilterAlpha(isFilter ? 192 : 32);
}

void YieldingWindow::SetFilter(bool isFilter) {
    CardScreens::show(windowFilter(), isFilter);
    SetFilterColor(isFilter);
}

void YieldingWindow::showWindow(bool isShown) {
    // With bClosing set, neither opacity nor filter is touched any more.
    if (bClosing) return;
    isShown_ = isShown;
    applyShown();
    followWithFilter(isShown);
}

void YieldingWindow::applyShown() {
    get<OpacityGroup>()->setAlpha(isShown_);
    get<OpacityGroup>()->setBlocksTouches(isShown_);
}

/// Its way of coming in would show it.
void YieldingWindow::lateUpdate() {
    if (!isShown_) applyShown();
}

void YieldingWindow::CloseDialog() {
    ZT_Sound::playClick();
    ZT_WindowMng::closeWindow(0);
    forgetChoice();
    followWithFilter(false);
}
