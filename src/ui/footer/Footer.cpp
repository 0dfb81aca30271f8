/*
 * Turns taps on the footer's icons and the header's menu button into page changes, menus and other
 * actions, chosen by the name of the tapped object. cbFooterButton drops taps that come while a
 * page or dialog is busy, lets guardCostume ask about unconfirmed clothes, and passes the name to
 * press. The answer arrives in onCostumeAnswer, which either repeats the remembered press or
 * leaves it to the costume page. SetFocus lights the icon that a page belongs to.
 */
#include "ui/footer/Footer.h"

#include "avatar/dressing/AvatarChange.h"
#include "core/ZT_Def.h"
#include "core/ZT_Master.h"
#include "data/ZT_GameData.h"
#include "data/ZT_LocalData.h"
#include "data/records/Avatar.h"
#include "engine/app/Device.h"
#include "engine/ui/controls/Button.h"
#include "home/HomePages.h"
#include "settings/OptionMenu.h"
#include "ui/guidance/ZT_Navigation.h"
#include "ui/widgets/ZT_MouseEvent.h"
#include "ui/windows/ZT_DrawStyle.h"

REGISTER(Footer)

using namespace ZT_WindowMng;

void Footer::start() {
    cHome = object().getAbove<Home>();
    goEquipment = object().parent()->child("EquipmentMenu");
    goEquipment->child("Filter")->setActive(false);
    goEquipment->child("Balloon")->get<ZT_DrawStyle>()->hide();
    goEquipment->child("Balloon")->setActive(false);

    // This button lies in the header, outside the footer, so its handler is added here; its short
    // tap then passes the same checks as the icons.
    const Ref<ZT_MouseEvent> menuButton = cHome->goLayout->child("Header/MenuBtn")->add<ZT_MouseEvent>();
    menuButton->onShortTap = bind(this, [this](const Ref<Object>& go) { cbFooterButton(go); });
    if (ZT_Master::isVersion_enableDebug()) menuButton->onLongTap = bind(this, &Footer::onLongTap);
}

void Footer::cbFooterButton(Object* obj) {
    if (!obj || !bFooterButton || !cHome->isPageDrawComplete() || !cHome->isDialogEnd()) return;
    if (guardCostume(obj->name())) return;
    press(obj->name());
}

/// A change of clothes that has not been confirmed is asked for first.
bool Footer::guardCostume(const Text& name) {
    const Ref<AvatarChange> costumes = Object::findActive<AvatarChange>();
    if (!costumes) return false;
    // Remembered before the check, so it is there for pressAgain when the answer comes, long after
    // this call has returned.
    bFooterButtonName = name;
    if (!costumes->checkSetExecButton()) return false;
    const OnButtonClick onClick = bind(this, &Footer::onCostumeAnswer);
    // Each button gets the same handler, which tells the answers apart by their type.
    AvatarChange::askToCommit({onClick, onClick, onClick, onClick}, true);
    return true;
}

void Footer::onCostumeAnswer(const Ref<Object>&, E_BTN_TYPE eBtnType) {
    closeWindow(0);
    const Ref<AvatarChange> costumes = Object::findActive<AvatarChange>();
    // The costume page may have gone while the dialog was open.
    if (!costumes) return;
    // Has to come before pressAgain, which runs through guardCostume once more and would otherwise
    // ask the same question again.
    costumes->SetExecButton(false);
    if (eBtnType != ONE) return pressAgain();
    costumes->isHome = true;  // the page goes on with the press once the change is done
    costumes->SetExec();
}

void Footer::pressAgain() {
    // cbFooterButton uses nothing of the object but its name, so an empty one called QuestIcon,
    // for example, does for the real icon. It is destroyed once the press has been handled.
    const Ref<Object> button = Object::make(bFooterButtonName);
    cbFooterButton(button);
    button->destroy();
}

void Footer::press(const Text& name) {
    if (name == "CardCostumeIcon") return openEquipmentMenu();
    if (name == "MenuBtn") {
        if (!bMenuButton || isDrawWindow()) return;
        openOptionMenu();
    }
    // Read once for both tests below: if the second asked again after the change of page, a single
    // tap could open my page and the avatar menu too.
    const bool isMyPage = cHome->getActivePage() == Home::MY_PAGE;
    if (name == "HomeIcon" && !isMyPage) changePage(Home::MY_PAGE, name);
    if (name == "HomeIcon" && isMyPage) {
        openAvatarMenu();
        setHomeIcon("home_setting_on.png");
    }
    if (name == "QuestIcon") changePage(Home::QUEST_AREA_SELECT, name);
    if (name == "GachaIcon") changePage(Home::GACHA_MENU, name);
    if (name == "GuildIcon") changePage(Home::GUILD_MENU, name);
    // The balloon has to close first. While it is still moving closeEquipmentMenu refuses, and the
    // tap opens no page.
    if (name == "CardIcon" && closeEquipmentMenu()) changePage(Home::CARD_MENU, name);
    if (name == "CostumeIcon" && closeEquipmentMenu()) changePage(Home::AVATAR_MENU, name);
    if (name == "BackButton") cHome->changeHomeMode();
    if (name == "AvatarButton") openAvatarMenu();
    if (name == "AvatarHelpButton") ZT_Navigation::drawInfomation("MyRoom", true);
    if (name == "shareBtn") {
        ZT_LocalData::saveData(ZT_GameData::getInstance().listL_UserAvatarHome);
        cHome->createScreenShot();
    }
    // Closes detail views left open, also for names that match nothing above. CardCostumeIcon and
    // a refused MenuBtn return earlier and leave them open.
    if (Ref<Object> detail = Object::find("CardDetail")) detail->call("OnCloseDetail");
    if (Ref<Object> detail = Object::find("AvatarDetail")) detail->destroy();
}

void Footer::changePage(Home::E_PAGE page, const Text& name) {
    // The lists of cards and costumes open inside their menu pages, and these icons lead out of them too.
    if (cHome->getActivePage() == page && page != Home::CARD_MENU && page != Home::AVATAR_MENU) return;
    cHome->playSe_Button(true);
    cHome->changePage(page);
    onEndTap(name);
}

// --- cards or costumes -------------------------------------------------------------------------------------------------------

void Footer::openEquipmentMenu() {
    cHome->playSe_Button(true);
    goEquipment->child("Filter")->setActive(true);
    goEquipment->child("Balloon")->get<ZT_DrawStyle>()->startActIn();
}

void Footer::onEquipmentMenuClose() {
    // A refused close plays no sound and leaves the costumes alone.
    if (!closeEquipmentMenu()) return;
    cHome->playSe_Button(false);
    if (const Ref<AvatarChange> costumes = Object::findActive<AvatarChange>()) costumes->IsSetExecButton();  // he stays with his try
}

bool Footer::closeEquipmentMenu() {
    Ref<ZT_DrawStyle> balloon = goEquipment->child("Balloon")->get<ZT_DrawStyle>();
    // Nothing changes during the animation, and false tells the caller to drop the tap. This keeps
    // a second tap from starting the way out again.
    if (balloon->isDrawAnim()) return false;
    goEquipment->child("Filter")->setActive(false);
    balloon->startActOut();
    return true;
}

// --- the menu ----------------------------------------------------------------------------------------------------------------

void Footer::openOptionMenu() {
    cHome->playSe_Button(true);
    addLoadPrefab(CHANGE, "Win_OptionMenu", COMMON_PREFAB_PATH, {}, {.center = bind(this, &Footer::onWinMenuClick)});
}

void Footer::onWinMenuClick(const Ref<Object>& go, E_BTN_TYPE) {
    const Text& name = go->name();
    // A value of 0 means that the name leads to no page, and the search goes on with the
    // addresses.
    if (const Home::E_PAGE page = OptionMenu::pageOf(name)) {
        // The page is already there, so the menu just stays open.
        if (cHome->getActivePage() == page) return;
        closeWindow(0);
        return changePage(page, name);
    }
    if (const Text address = OptionMenu::addressOf(name); !address.empty()) {
        addLoadPrefab(CHANGE, "Win_WebView", COMMON_PREFAB_PATH, {{"WebViewURL", address}});
        return;
    }
    if (name == "BoardBtn") return Device::fanGroup->open();
    if (name == "TitleBtn") cHome->drawGotoTitleWindow();
}

// --- icons -------------------------------------------------------------------------------------------------------------------

void Footer::setButtonEnable(bool isEnable) {
    // Children without a Button are passed over.
    for (Object* icon : object().children())
        if (Button* button = icon->peek<Button>()) button->setInteractable(isEnable);
}

// Lights one icon and puts out the others. An empty name fits no icon and puts them all out;
// children without an "off" picture are left as they are.
void Footer::setButtonFocus(std::string_view buttonName) {
    for (Object* icon : object().children()) {
        Ref<Object> off = icon->child("off");
        if (!off) continue;
        const bool isLit = icon->name() == buttonName;
        off->setActive(!isLit);
        icon->child("on")->setActive(isLit);
    }
}

void Footer::SetFocus(Home::E_PAGE page) {
    switch (page) {
        case Home::MY_PAGE: return setButtonFocus("HomeIcon");
        case Home::QUEST_AREA_SELECT:
        case Home::QUEST_STAGE_SELECT: return setButtonFocus("QuestIcon");
        case Home::CARD_MENU:
        case Home::DECK_EDIT:
        case Home::CARD_BOX_EXPAND:
        case Home::CARD_BOX_EXPAND_CONFIRM:
        case Home::AVATAR_MENU:
        case Home::AVATAR_CHANGE:
        case Home::AVATAR_CHARACTER_CHANGE:
        case Home::AVATAR_CHARACTER_RANKUP:
        case Home::AVATAR_BOX_EXPAND:
        case Home::AVATAR_BOX_EXPAND_CONFIRM: return setButtonFocus("CardCostumeIcon");
        case Home::DECK_SELECT:
        case Home::FRIEND_LIST:
        // These pages belong to the quests just while isQuestBGM is set; otherwise no icon is lit.
        // cHome is tested because it is only set in start, and the focus may be asked for before
        // that.
        case Home::FRIEND_INFO: return setButtonFocus(cHome && cHome->isQuestBGM ? "QuestIcon" : "");
        case Home::GACHA_MENU: return setButtonFocus("GachaIcon");
        case Home::GUILD_MENU:
        case Home::GUILD_CREATE:
        case Home::GUILD_SEARCH:
        case Home::GUILD_REQUEST:
        case Home::GUILD_DETAIL:
        case Home::GUILD_INFO: return setButtonFocus("GuildIcon");
        default: return setButtonFocus("");
    }
}
