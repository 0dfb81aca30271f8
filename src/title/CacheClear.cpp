#include "title/CacheClear.h"

#include "core/AudioMng.h"
#include "core/ZT_Def.h"
#include "title/Title.h"

REGISTER(CacheClear)

void CacheClear::onTapOkButton() {
    AudioMng::playSE(ZT_Def::SE_CLICK_OK);
    Title::clear();
}
