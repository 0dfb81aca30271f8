/*
 * Builds a dialog with two buttons. The same handler stands in all four places, so it has to tell
 * the answers apart by the button type it gets.
 */
#include "social/friends/FriendDialogs.h"

#include "core/ZT_CommonText.h"

void FriendDialogs::confirm(const Text& name, const Text& title, const Text& message, const ZT_WindowMng::OnButtonClick& onClick) {
    using namespace ZT_WindowMng;
    const WinParams params{{KEY_TITLE, title},
                           {KEY_MESSAGE, message},
                           {KEY_L_BTN, ZT_CommonText::Get("No")},
                           {KEY_R_BTN, ZT_CommonText::Get("Yes")}};
    addCommonPrefab(CHANGE, name, params, TWO, {onClick, onClick, onClick, onClick});
}
