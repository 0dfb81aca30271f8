#include "home/countIcon.h"

#include "data/ZT_LocalData.h"
#include "data/records/Social.h"
#include "engine/base/Format.h"
#include "engine/ui/Label.h"

Text countText(int count) { return count < 1 ? Text() : count > 99 ? Text("99+") : toText(count); }

void showFriendRequests(const Ref<Object>& icon) {
    constexpr int hasAsked = 7;
    auto requests = ZT_LocalData::loadData<L_FRIEND>({{"STATE_ID", hasAsked}});
    showCount(icon, requests ? int(requests->size()) : 0);
}

void showCount(const Ref<Object>& icon, int count) {
    icon->setActive(count > 0);
    Ref<Label> text = icon->child("Text")->get<Label>();
    text->setText(countText(count));
    text->setFontSize(count > 99 ? 20 : 24);
}
