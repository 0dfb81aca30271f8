/*
 * Takes the panel off the page behind the cover: fade out, wait until the fade has ended, hide,
 * fade in again.
 */
#include "title/TitlePanel.h"

#include "core/ZT_Loading.h"
#include "core/ZT_Sound.h"

REGISTER(TitlePanel)

void TitlePanel::onEnable() { ZT_Loading::startFadeIn(); }

void TitlePanel::onTapCancelButton() {
    ZT_Sound::playClick(false);
    leave();
}

Routine TitlePanel::leave() {
    ZT_Loading::startFadeOut();
    co_await until([] { return !ZT_Loading::isFade(); });
    object().setActive(false);
    ZT_Loading::startFadeIn();
}
