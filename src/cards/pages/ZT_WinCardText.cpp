#include "cards/pages/ZT_WinCardText.h"

#include "cards/CardScreens.h"
#include "core/ZT_Sound.h"

REGISTER(ZT_WinCardText)

void ZT_WinCardText::CloseDialog() {
    if (!isInFront()) return;
    ZT_Sound::playClick();
    close();
    // A window that has made room for the card's detail must not come back with its darkness.
    CardScreens::show(Object::find("Window/WindowFilter"), false);
    if (CardListWindow* decks = CardScreens::window(CardScreens::raidDeckSelect)) decks->SetFilter(false), decks->CloseWindow();
}

void ZT_WinCardText::cbTitleClick() {
    if (!isInFront()) return;
    close();
    buttons.left(nullptr, ZT_WindowMng::ONE);
}
