/*
 * Routes the menu buttons either to another page, by changePage and then ACT_OUT, or to a screen
 * laid on top, by hiding this page's parts first. The presses that go through takeClick() share
 * one flag, so a quick second tap cannot open two screens. The footer is taken when the page
 * starts, and the captions are written when it comes in.
 */
#include "avatar/box/AvatarMenu.h"

#include "avatar/box/AvatarList.h"
#include "avatar/list/CostumeScreens.h"
#include "core/ZT_CommonText.h"
#include "home/HomePages.h"
#include "ui/guidance/ZT_Navigation.h"

REGISTER(AvatarMenu)

void AvatarMenu::onPageStart() {
    CardScreens::takeFooter(bind(this, &AvatarMenu::OnEndTap));
    CardScreens::setCaptions(&object(), {{"NavigationBar/Text", "Title_CostumeMenu"}});
}

void AvatarMenu::SetMenu() {
    constexpr std::pair<const char*, const char*> labels[] = {
        {"Change_Button", "Costume_Change"}, {"Chara_Button", "Costume_CharacterChange"}, {"RankUp_Button", "AvatarRankUpMenuButton"},
        {"Rank_Button", "Costume_Enhance"},  {"Book_Button", "Costume_Book"},             {"Recycle_Button", "Costume_Recycle"},
        {"Box_Button", "Costume_Box"},       {"Material_Button", "Costume_MaterialBox"},  {"ExpandOne_Button", "Title_CostumeBoxExpand"}};
    for (auto [name, id] : labels) setLabelText(name, ZT_CommonText::Get(id));
}

void AvatarMenu::setLabelText(const Text& name, const Text& text) {
    // The button is searched for by name even while hidden; a name that is not found is skipped.
    if (const Ref<Object> button = Object::findEvenHidden(name)) CardScreens::setLabelText(button->child("Text"), text);
}

bool AvatarMenu::takeClick() {
    // While isDraw() is false the press is dropped and isClick stays false, so a later press still
    // works.
    if (isClick || !isDraw()) return false;
    home().playSe_Button(true);
    // An assignment, not a comparison: it marks the press as used and returns true.
    return isClick = true;
}

/// Until the page has wholly come, the scene would wait for it for ever once it is hidden.
bool AvatarMenu::takeClickAndHide() {
    // The page is asked first, because takeClick() would already use up the one press and play the
    // sound.
    if (!home().isPageDrawComplete() || !takeClick()) return false;
    hideNatural();
    return true;
}

void AvatarMenu::leaveFor(int page) {
    home().changePage(Home::E_PAGE(page));
    ePhase = ACT_OUT;
}

void AvatarMenu::OnAvatarChangeButtonClick() {
    if (takeClick()) leaveFor(Home::AVATAR_CHANGE);
}

void AvatarMenu::OnCharacterChangeButtonClick() {
    if (takeClick()) leaveFor(Home::AVATAR_CHARACTER_CHANGE);
}

void AvatarMenu::OnAvatarRankUpButtonClick() {
    if (takeClick()) leaveFor(Home::AVATAR_CHARACTER_RANKUP);
}

void AvatarMenu::OnRankUpButtonClick() {
    if (!takeClickAndHide()) return;
    AvatarList::open(ZT_AvatarList::AvatarListType::AvatarRankup);
    ZT_Navigation::drawNavigation("CostumeEnhance", "");
}

void AvatarMenu::OnRecycleButtonClick() {
    if (!takeClickAndHide()) return;
    AvatarList::open(ZT_AvatarList::AvatarListType::AvatarRecycle);
    ZT_Navigation::drawNavigation("CostumeRecycle", "");
}

void AvatarMenu::OnBookButtonClick() {
    if (takeClickAndHide()) AvatarList::open(ZT_AvatarList::AvatarListType::AvatarBook);
}

void AvatarMenu::OnBoxButtonClick() {
    if (takeClickAndHide()) AvatarList::open(ZT_AvatarList::AvatarListType::AvatarBox);
}

void AvatarMenu::OnMaterialButtonClick() {
    if (takeClickAndHide()) CostumeScreens::lay("AvatarMaterialBox", "AvatarMaterialBox");
}

void AvatarMenu::OnAvatarBoxExpandOneButtonClick() {
    if (isClick) return;
    home().playSe_Button(true);
    home().changePage(Home::AVATAR_BOX_EXPAND_CONFIRM);
    hideNatural();
}

void AvatarMenu::OnBackButtonClick() {
    // Goes without takeClick(), so the way back stays open after another press has set the flag.
    home().playSe_Button(true);
    leaveFor(Home::MY_PAGE);
}
