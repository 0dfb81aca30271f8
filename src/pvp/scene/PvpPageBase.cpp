/*
 * Gives a page its name and its link to the scene, and starts each fade together with the phase
 * that waits for it.
 */
#include "pvp/scene/PvpPageBase.h"

#include "core/ZT_Loading.h"

REGISTER(PvpPageBase)

void PvpPageBase::wake() {
    object().setName(keyName());
    // cPvp stays none if no object is called "PvpMain".
    if (const Ref<Object> go = Object::find("PvpMain")) cPvp = go->get<PvpMain>();
}

void PvpPageBase::_gotoFadeIn() {
    ZT_Loading::startFadeIn();
    ePhase = E_PHASE::ACT_IN;
}

void PvpPageBase::_gotoFadeOut() {
    ZT_Loading::startFadeOut();
    ePhase = E_PHASE::ACT_OUT;
}
