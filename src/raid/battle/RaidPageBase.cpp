/*
 * Gives a page its object name and its scene, and pairs the start of each fade with its phase.
 */
#include "raid/battle/RaidPageBase.h"

#include "core/ZT_Loading.h"

REGISTER(RaidPageBase)

void RaidPageBase::wake() {
    object().setName(keyName());
    cRaid = RaidMain::find();
}

void RaidPageBase::_fadeIn() {
    ZT_Loading::startFadeIn();
    ePhase = E_PHASE::ACT_IN;
}

void RaidPageBase::_fadeOut() {
    ZT_Loading::startFadeOut();
    ePhase = E_PHASE::ACT_OUT;
}
