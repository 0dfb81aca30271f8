#include "title/TitlePanel.h"

#include "core/AudioMng.h"
#include "core/ZT_Def.h"
#include "core/ZT_Loading.h"

REGISTER(TitlePanel)

void TitlePanel::onEnable() { ZT_Loading::startFadeIn(); }

void TitlePanel::onTapCancelButton() {
    AudioMng::playSE(ZT_Def::SE_CLICK_CANCEL);
    leave();
}

Routine TitlePanel::leave() {
    ZT_Loading::startFadeOut();
    co_await until([] { return !ZT_Loading::isFade(); });
    object().setActive(false);
    ZT_Loading::startFadeIn();
}
