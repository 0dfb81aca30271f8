/*
 * Turns a count into a badge: hidden and without text below 1, the plain number from 1 to 99, and
 * from 100 on the longer text in size 20 instead of 24.
 */
#include "home/countIcon.h"

#include "data/ZT_User.h"
#include "data/records/Player.h"
#include "engine/base/Format.h"
#include "engine/ui/Label.h"

Text countText(int count) { return count < 1 ? Text() : count > 99 ? Text("99+") : toText(count); }

void showFriendRequests(const Ref<Object>& icon) { showCount(icon, ZT_User::Status()->APPLIED_FRIEND_COUNT); }

void showCount(const Ref<Object>& icon, int count) {
    icon->setActive(count > 0);
    Ref<Label> text = icon->child("Text")->get<Label>();
    text->setText(countText(count));
    text->setFontSize(count > 99 ? 20 : 24);
}
