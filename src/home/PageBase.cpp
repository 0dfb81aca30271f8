/*
 * Moves a page through its phases and lets its parts come and go as one. start collects the parts
 * and switches them off. drawParts and hideParts merely ask for a change by setting ePhase, and
 * update carries it out: ACT_IN leads to DRAW, ACT_OUT to HIDE, and HIDE to NONE once no part
 * moves any more. A wish to come that arrives before start, or while connect waits, is kept in
 * isWanted_ and granted afterwards.
 */
#include "home/PageBase.h"

#include <algorithm>

#include "home/Home.h"
#include "ui/windows/ZT_DrawStyle.h"
#include "ui/windows/ZT_WindowMng.h"

REGISTER(PageBase)

void PageBase::wake() { object().setName(className()); }

void PageBase::start() {
    onPageStart();
    // Parts inside of others come with them.
    object().walk([this](Object& part) {
        // An inactive object is left out with all that lies below it, so a part that is switched
        // on later has to be handed to addParts.
        if (!part.activeInTree()) return false;
        if (!part.peek<ZT_DrawStyle>()) return true;
        addParts(part);
        part.setActive(false);
        return false;
    });
    isStarted_ = true;
    if (isWanted_) drawParts();
}

Routine PageBase::connect(Routine work) {
    ePhase = CONNECTING;
    co_await work;
    // hideNatural, for one, may have moved the phase on during the wait, and the late answer must
    // not bring the page back.
    if (ePhase != CONNECTING) co_return;
    ePhase = hasComeIn_ ? DRAW : NONE;
    if (isWanted_) drawParts();
}

void PageBase::addParts(Object& part) {
    ZT_DrawStyle* style = part.peek<ZT_DrawStyle>();
    if (std::find(listUiParts.begin(), listUiParts.end(), style) == listUiParts.end()) listUiParts.push_back(style);
}

void PageBase::update() {
    switch (ePhase) {
        case ACT_IN: return updateActIn();
        case ACT_OUT: return updateActOut();
        case HIDE:
            if (!isPartsAnimComplete()) break;
            ePhase = NONE;
            onPageEnd();
            break;
        default: break;
    }
}

void PageBase::updateActIn() {
    for (auto& part : listUiParts)
        if (part) part->startActIn();
    ePhase = DRAW;
    if (!std::exchange(hasComeIn_, true)) onPageIn();
}

void PageBase::updateActOut() {
    std::for_each(listUiParts.rbegin(), listUiParts.rend(), [](auto& part) {
        if (part) part->startActOut();
    });
    ePhase = HIDE;
}

void PageBase::drawParts() {
    isWanted_ = true;
    if (ePhase == NONE && isStarted_) ePhase = ACT_IN;
}

void PageBase::hideParts() {
    if (ePhase == DRAW && isPartsAnimComplete()) ePhase = ACT_OUT;
}

void PageBase::drawNatural() {
    for (auto& part : listUiParts)
        if (part) part->draw();
    ePhase = DRAW;
    hasComeIn_ = true;
}

void PageBase::hideNatural() {
    for (auto& part : listUiParts)
        if (part) part->hide();
    ePhase = HIDE;
}

bool PageBase::isPartsAnimComplete() const {
    // Parts that are gone or inactive do not count, or HIDE could wait for them without end.
    return std::none_of(listUiParts.begin(), listUiParts.end(),
                        [](auto& part) { return part && part->object().activeInTree() && part->isDrawAnim(); });
}

Home& PageBase::home() const { return *object().getAbove<Home>(); }

bool PageBase::canTap() const {
    return ePhase == DRAW && home().isPageDrawComplete() && home().isDialogEnd() && !ZT_WindowMng::isDrawWindow();
}

void PageBase::onBackButton() {
    if (!canTap()) return;
    home().playSe_Button(true);
    home().prevPage();
}

void PageBase::gotoPage(int ePage) {
    if (!canTap()) return;
    home().playSe_Button(true);
    home().changePage(Home::E_PAGE(ePage));
}

void PageBase::gotoNamedPage(const Text& page) { gotoPage(Home::pageNamed(page)); }
