/*
 * Tests four limits on the player's cards and costumes in the order of a table and stops at the
 * first that is broken. That row supplies the texts, the number of buttons and the page of the
 * window that then opens. The result is returned at once, without waiting for the player: a button
 * only closes the window and leads to a page, and the start has to be asked for again.
 */
#include "home/ZT_User_limits.h"

#include "core/ZT_CommonText.h"
#include "core/ZT_Sound.h"
#include "data/ZT_User.h"
#include "home/HomePages.h"
#include "ui/footer/Footer.h"
#include "ui/windows/ZT_WindowMng.h"

namespace {
/// What has to hold before a quest may start, and the page where the player can see to it.
struct Limit {
    bool (*isKept)();
    const char *window, *subject;
    const char* advice;  // there is another way as well; without it the window has one button only
    const char* remedy;
    Home::E_PAGE page;
};

// The order decides which window a player over several limits sees: with too many cards and too
// costly a deck, only the card count is reported until that is put right.
constexpr Limit limits[] = {
    {ZT_User::isCardCountcheck, "Win_ErrorCardCount", "Card", "YouMayExpandBoxOrDecreaseCard", "Title_CardMenu", Home::CARD_MENU},
    {ZT_User::isAvatarItemCountcheck, "Win_ErrorAvatarItemCount", "Costume_ItemCount", "YouMayExpandBoxOrDecreaseCostume",
     "Title_CostumeMenu", Home::AVATAR_MENU},
    {ZT_User::isCardDeckCostcheck, "Win_ErrorCardDeckCost", "CardCount", nullptr, "DeckEdit", Home::DECK_EDIT},
    {ZT_User::isAvatarCostcheck, "Win_ErrorAvatarCost", "Costume_CostLabel", nullptr, "Costume_Change", Home::AVATAR_CHANGE},
};

void layCostumesOver(Home& home) {
    for (const char* map : {"QuestAreaSelect", "RaidAreaSelect"})
        if (Ref<Object> page = Object::find(map)) page->call("SetActOut");
    // The change page lies over the others, while the costume menu is what counts as active and
    // what the footer marks.
    home.layOver(Home::AVATAR_CHANGE, "Graphics/Avatar/Prefab/AvatarChange");
    home.setActivePage(Home::AVATAR_MENU);
    if (Ref<Footer> footer = home.object().getFirstBelow<Footer>(true)) footer->SetFocus(Home::AVATAR_MENU);
}

void openWindow(const Limit& limit, Home* home) {
    using namespace ZT_WindowMng;
    const Text subject = ZT_CommonText::Get(limit.subject);
    WinParams params{{KEY_TITLE, subject + ZT_CommonText::Get("Over")}, {KEY_MESSAGE, subject + ZT_CommonText::Get("MessageOver")}};
    if (limit.advice) params[KEY_MESSAGE] += "\n" + ZT_CommonText::Get(limit.advice);
    if (limit.advice) params.set(KEY_L_BTN, ZT_CommonText::Get("Cancel"));
    // With advice, Cancel takes the left button and the remedy the right one; without it the
    // remedy stands alone in the middle.
    params.set(limit.advice ? KEY_R_BTN : KEY_C_BTN, ZT_CommonText::Get(limit.remedy));

    auto leadTo = [home](Home::E_PAGE page) {
        return bind(home, [home, page](const Ref<Object>&, E_BTN_TYPE) {
            ZT_Sound::playClick();
            closeWindow(0);
            page == Home::AVATAR_CHANGE ? layCostumesOver(*home) : home->changePage(page);
        });
    };
    // Right and centre lead to the same page, so one set of handlers serves both layouts. Left,
    // the Cancel button, leads to my page.
    addCommonPrefab(CHANGE, limit.window, params, limit.advice ? TWO : ONE,
                    {.right = leadTo(limit.page), .left = leadTo(Home::MY_PAGE), .center = leadTo(limit.page)});
}
}  // namespace

bool ZT_User::CheckLimitOver() {
    for (auto& limit : limits)
        if (!limit.isKept()) return openWindow(limit, Object::findActive<Home>()), false;
    return true;
}
