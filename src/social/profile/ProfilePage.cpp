/*
 * Leaving takes two steps: a button or dialog raises its flag and starts ACT_OUT, and onPageEnd
 * later turns the flag into a page through destination.
 */
#include "social/profile/ProfilePage.h"

#include "core/ZT_Sound.h"
#include "home/HomePages.h"
#include "social/profile/PlayerCard.h"

REGISTER(ProfilePage)

void ProfilePage::leaveBy(bool& button) {
    if (!canTap()) return;
    button = true;
    ZT_Sound::playClick();
    ePhase = ACT_OUT;
}

void ProfilePage::leaveFromDialog(bool& button) {
    button = true;
    ZT_Sound::playClick();
    ZT_WindowMng::closeWindow(0);
    // A page that is already going out, or not yet in DRAW, keeps its phase.
    if (ePhase == DRAW) ePhase = ACT_OUT;
}

void ProfilePage::onPageEnd() {
    // A page that was chosen elsewhere takes precedence.
    if (home().getNextPage() == Home::NONE) home().changePage(destination());
}

void ProfilePage::onDestroy() {
    if (const Ref<Object> stand = PlayerCard::stand()) {
        // ProfileSetting moves the stand to {0, 0}; this puts it back at {0, -83} for its next
        // user.
        stand->setAnchoredPosition(PlayerCard::standHome);
        stand->setActive(false);
    }
    if (const Ref<Object> character = Object::findEvenHidden(CHARACTER_OBJECT)) character->destroy();
}

void ProfilePage::write(std::string_view path, const Text& text) { PlayerCard::write(&object(), path, text); }
