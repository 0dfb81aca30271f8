/*
 * Counts requests for the overlay in `draw` and `hide`, and lets `update` bring the overlay in
 * line with that count. `init` has to run first: it looks up the objects and resets the count, and
 * without a mascot `update` does nothing.
 */
#include "ui/windows/ZT_IconConnect.h"

#include <algorithm>

#include "engine/object/Object.h"
#include "engine/ui/Image.h"
#include "net/ZT_ApiAssetMng.h"
#include "ui/windows/ZT_DrawStyle.h"

namespace ZT_IconConnect {
namespace {
Ref<Object> goFilter, goCover;
Ref<ZT_DrawStyle> character;
E_PHASE ePhase = HIDE;
int nDrawCount = 0;
}  // namespace

void init() {
    nDrawCount = 0;
    ePhase = HIDE;
    Ref<Object> connecting = Object::find("Connecting");
    if (!connecting) return;
    goFilter = connecting->child("ConnectFilter");
    goCover = Object::find("Common_Canvas/Loading");
    character = connecting->child("Zurerer_Jump")->get<ZT_DrawStyle>();
    goFilter->setActive(false);
    // Puts the mascot into WAIT, the one state from which `startActIn` works.
    character->hide();
}

void update() {
    if (!character) return;
    goFilter->get<Image>()->setEnabled(!goCover || !goCover->activeInTree());  // the loading bar stays bright
    const bool isWanted = nDrawCount > 0 && !ZT_ApiAssetMng::isErrorWindow();  // which needs an answer
    // A mascot that is still on its way refuses the call; the phase then stays as it is, and the
    // next update tries again.
    if (isWanted == (ePhase == DRAW) || !(isWanted ? character->startActIn() : character->startActOut())) return;
    goFilter->setActive(isWanted);
    ePhase = isWanted ? DRAW : HIDE;
}

void draw() { ++nDrawCount; }
// Stops at 0, so one `hide` too many doesn't swallow the next request.
void hide(bool bForcing) { nDrawCount = bForcing ? 0 : std::max(nDrawCount - 1, 0); }
bool isDraw() { return goFilter && goFilter->activeInTree(); }
E_PHASE getState() { return ePhase; }
}  // namespace ZT_IconConnect
