/*
 * Plays the click and leaves the clearing and the restart to Title::clear().
 */
#include "title/CacheClear.h"

#include "core/ZT_Sound.h"
#include "title/Title.h"

REGISTER(CacheClear)

void CacheClear::onTapOkButton() {
    ZT_Sound::playClick();
    Title::clear();
}
