/*
 * Shows the player's free and bought stones as one sum, and opens the screen that a tapped button
 * names.
 */
#include "home/news/NozacoinShop.h"

#include "data/ZT_User.h"
#include "engine/base/Format.h"
#include "engine/ui/Label.h"
#include "home/Home.h"
#include "home/TryLink.h"

REGISTER(NozacoinShop)

void NozacoinShop::refresh() {
    const Ref<U_STATUS> status = ZT_User::Status();
    // The cast makes the whole sum 64 bits wide.
    child("Paper/Coins/Text")->get<Label>()->setText(format("{0:N0}枚", int64_t(status->FREE_STONE) + status->PURCHASE_STONE));
}

void NozacoinShop::onWay(const Text& screen) {
    if (!canTap()) return;
    home().playSe_Button(true);
    TryLink::openScreen(home(), screen);
}
