#include "settings/OptionMenu.h"

#include "core/ZT_CommonText.h"
#include "core/ZT_Config.h"
#include "core/ZT_Master.h"
#include "engine/app/Device.h"
#include "engine/ui/controls/Button.h"

REGISTER(OptionMenu)

Home::E_PAGE OptionMenu::pageOf(const Text& entry) {
    static const Dict<Text, Home::E_PAGE> pages{{"FriendBtn", Home::FRIEND_MENU},
                                                {"BGMSettingBtn", Home::BGM_SETTING},
                                                {"SettingBtn", Home::SETTING},
                                                {"PerformanceSettingBtn", Home::PERFORMANCE_SETTING},
                                                {"ProfileBtn", Home::PROFILE},
                                                {"TransferBtn", Home::TRANSFER_MENU},
                                                {"CampaignBtn", Home::CAMPAIGN},
                                                {"PurchaseHistoryBtn", Home::PURCHASE_HISTORY}};
    return pages.get(entry);
}

Text OptionMenu::addressOf(const Text& entry) {
    static const Dict<Text, Text> settings{{"HelpBtn", "HelpURL"}, {"PolicyBtn", "PolicyURL"}, {"CreditBtn", "CreditURL"}};
    if (const Text* setting = settings.find(entry)) return ZT_CommonSetting::Get(*setting, ZT_Config::getInstance().sWebUrl + "/");
    return entry == "InquiryBtn" ? ZT_Master::getInquiryUrl() : Text();
}

void OptionMenu::onPageStart() {
    for (Object* entry : child("Paper/MenuDialog")->children())
        entry->get<Button>()->onClick.add(bind(this, [this, name = entry->name()] { onClick(name); }));
}

void OptionMenu::onClick(const Text& entry) {
    if (const Home::E_PAGE page = pageOf(entry)) return gotoPage(page);
    if (!canTap()) return;
    home().playSe_Button(true);
    if (entry == "TitleBtn") return home().setNextScene(ZT_GameMain::TITLE);
    Device::browser->open(addressOf(entry));
}
