#include "settings/ZT_WinOptionMenu.h"

#include "engine/ui/controls/Button.h"
#include "home/Home.h"
#include "home/countIcon.h"

REGISTER(ZT_WinOptionMenu)

namespace {
struct Entry {
    const char* name;
    Home::E_PAGE first, last;  // its pages
};
constexpr Entry entries[] = {
    {"FriendBtn", Home::FRIEND_MENU, Home::FRIEND_SEARCH},
    {"BGMSettingBtn", Home::BGM_SETTING, Home::BGM_SETTING},
    {"SettingBtn", Home::SETTING, Home::SETTING},
    {"PerformanceSettingBtn", Home::PERFORMANCE_SETTING, Home::PERFORMANCE_SETTING},
    {"ProfileBtn", Home::PROFILE, Home::PROFILE_EDIT_NAME},
    {"TransferBtn", Home::TRANSFER_MENU, Home::TRANSFER_CONFIRM},
    {"HelpBtn", Home::HELP, Home::HELP},
    {"CampaignBtn", Home::CAMPAIGN, Home::CAMPAIGN},
    {"PurchaseHistoryBtn", Home::PURCHASE_HISTORY, Home::PURCHASE_HISTORY},
    {"PolicyBtn", Home::POLICY, Home::POLICY},
    {"InquiryBtn", Home::INQUIRY, Home::INQUIRY},
    {"CreditBtn", Home::CREDIT, Home::CREDIT},
};
}  // namespace

void ZT_WinOptionMenu::wake() {
    ZT_WinBase::wake();
    Ref<Home> home = Object::findActive<Home>();
    const Home::E_PAGE page = home ? home->getActivePage() : Home::NONE;
    for (const Entry& entry : entries) child(Text("MenuDialog/") + entry.name + "/On")->setActive(page >= entry.first && page <= entry.last);
    for (Object* entry : child("MenuDialog")->children())
        entry->get<Button>()->onClick.add(bind(this, [this, entry = Ref(entry)] { press(ZT_WindowMng::THREE, entry); }));
    showFriendRequests(child("MenuDialog/FriendBtn/CountIcon"));
}

void ZT_WinOptionMenu::setParam(const WinParams& dicParam) {
    sSeCenterClick = dicParam.get(ZT_WindowMng::KEY_SE_C_CLICK);
    sSeCloseClick = dicParam.get(ZT_WindowMng::KEY_SE_CLOSE);
    readEscape(dicParam);
}
