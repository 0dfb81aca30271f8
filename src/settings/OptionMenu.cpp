/*
 * Turns a click on a menu entry into a change of page, a return to the title scene or an address
 * opened in the browser. The name of the clicked object is the key into listEntry, and pageOf and
 * addressOf read the target from there. A page is tried first; the other targets follow only if
 * there is none.
 */
#include "settings/OptionMenu.h"

#include "core/ZT_CommonText.h"
#include "core/ZT_Config.h"
#include "core/ZT_Master.h"
#include "engine/app/Device.h"
#include "engine/ui/controls/Button.h"
#include "home/HomePages.h"

REGISTER(OptionMenu)

const std::vector<OptionMenu::Entry> OptionMenu::listEntry{
    {"FriendBtn", Home::FRIEND_MENU, Home::FRIEND_SEARCH},
    {"BGMSettingBtn", Home::BGM_SETTING, Home::BGM_SETTING},
    {"SettingBtn", Home::SETTING, Home::SETTING},
    {"PerformanceSettingBtn", Home::PERFORMANCE_SETTING, Home::PERFORMANCE_SETTING},
    {"ProfileBtn", Home::PROFILE, Home::PROFILE_EDIT_NAME},
    {"TransferBtn", Home::TRANSFER_MENU, Home::TRANSFER_CONFIRM},
    {"CampaignBtn", Home::CAMPAIGN, Home::CAMPAIGN},
    {"PurchaseHistoryBtn", Home::PURCHASE_HISTORY, Home::PURCHASE_HISTORY},
    {"HelpBtn", Home::HELP, Home::HELP, "HelpURL"},
    {"PolicyBtn", Home::POLICY, Home::POLICY, "PolicyURL"},
    {"InquiryBtn", Home::INQUIRY, Home::INQUIRY, ""},
    {"CreditBtn", Home::CREDIT, Home::CREDIT, "CreditURL"},
    {"BoardBtn", Home::BOARD, Home::BOARD},
};

namespace {
const OptionMenu::Entry* find(const Text& name) {
    for (const OptionMenu::Entry& entry : OptionMenu::listEntry)
        if (name == entry.sName) return &entry;
    return nullptr;
}
}  // namespace

Home::E_PAGE OptionMenu::pageOf(const Text& entry) {
    const Entry* found = find(entry);
    // An entry with an address is no page of the game, even though its row names one: HelpBtn
    // gives NONE, SettingBtn gives Home::SETTING.
    return found && !found->sUrl && found->eFirst != Home::BOARD ? found->eFirst : Home::NONE;
}

Text OptionMenu::addressOf(const Text& entry) {
    const Entry* found = find(entry);
    if (!found || !found->sUrl) return "";
    return *found->sUrl ? ZT_CommonSetting::Get(found->sUrl, ZT_Config::getInstance().sWebUrl + "/") : ZT_Master::getInquiryUrl();
}

void OptionMenu::onPageStart() {
    // Entries are known by their object names, so renaming an object in the menu means renaming
    // its row in listEntry too. Each child needs a Button.
    for (Object* entry : child("Paper/MenuDialog")->children())
        entry->get<Button>()->onClick.add(bind(this, [this, name = entry->name()] { onClick(name); }));
}

void OptionMenu::onClick(const Text& entry) {
    // This relies on Home::NONE being zero. Pages leave here, so the tap check and the sound below
    // serve only the other entries.
    if (const Home::E_PAGE page = pageOf(entry)) return gotoPage(page);
    if (!canTap()) return;
    home().playSe_Button(true);
    // TitleBtn has no row in the table, so it must be caught before addressOf, which would return
    // an empty address.
    if (entry == "TitleBtn") return home().setNextScene(ZT_GameMain::TITLE);
    Device::browser->open(addressOf(entry));
}
