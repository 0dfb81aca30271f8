/*
 * Shows a sort record on the window's buttons, lets them change it, and hands the result to the
 * costume list behind. At the start the parent is found by its name and the record to edit is
 * picked; each accepted choice then writes one field and redraws the buttons from the record. OK
 * stores the record and passes it on, while Close only reports that the window is closing. The
 * list is told before the page, because the page destroys the window. A second component writes
 * captions alone.
 */
#include "avatar/list/AvatarBoxSortMenu.h"

#include "avatar/list/ZT_AvatarList.h"
#include "core/ZT_CommonText.h"
#include "core/ZT_Config.h"
#include "core/ZT_Sound.h"
#include "engine/assets/Template.h"
#include "engine/ui/Label.h"
#include "ui/widgets/GX_wxUtility.h"

REGISTER(AvatarBoxSortMenu)
REGISTER(ZT_AvatarSort)

namespace {
// In the order of the record's values.
constexpr const char* characterButtons[] = {"01NozaIcon", "02JuvIcon", "03VyxIcon", "04NirelIcon", "05BorunIcon", "06SadiaIcon"};
constexpr const char* partButtons[] = {"01PartsButtonHair", "02PartsButtonClothes", "03PartsButtonArms"};
// Indexed by CostumeOrder::Column, so the order must follow that enum; the numbers in the names
// don't.
constexpr const char* keyButtons[] = {"03ButtonReceiveOrder", "01ButtonCost", "02ButtonRank", "04ButtonLocked"};

void writeSortCaptions(const Object& window, const char* keysHeading) {
    using ZT_CommonText::Get;
    const std::pair<const char*, const char*> captions[] = {
        {"01CostumeBoxSortManuText", "SortMenu_WindowTitle"}, {keysHeading, "SortMenu_SortTypeTitle"},
        {partButtons[0], "SortMenu_Head"},                    {partButtons[1], "SortMenu_Clothe"},
        {partButtons[2], "SortMenu_Arms"},                    {"02ButtonRank", "SortMenu_Rank"},
        {"04ButtonLocked", "SortMenu_Favorite"},              {"01ButtonAssend", "SortMenu_Assend"},
        {"02ButtonDescend", "SortMenu_Descend"},              {"01CloseButton", "SortMenu_Close"},
        {"02OKButton", "SortMenu_Submit"}};
    for (auto [name, id] : captions) CardScreens::setLabelText(CardScreens::part(window, name), Get(id));
    CardScreens::setLabelText(CardScreens::part(window, "0201EquipmentCharacterTableText"), Get("SortMenu_Wear") + Get("SortMenu_Character"));
    const Ref<Object> received = CardScreens::part(window, keyButtons[CostumeOrder::received]);
    if (const Ref<Label> label = received ? received->getFirstBelow<Label>(true) : nullptr; label && label->text().empty())
        label->setText(Get("SortMenu_GetId"));
}
}  // namespace

void ZT_AvatarSort::InitLoad() { writeSortCaptions(object(), "0301DisplayOrderTableLabel"); }

Ref<Object> AvatarBoxSortMenu::open(Object& opener, const Text& pageParent, const Text& path) {
    const Ref<Object> window = instantiate(path, &opener);
    window->setName("AvatarBoxSortMenu");
    // start looks up the parent and the stored record by this name, so it has to be set before
    // start runs.
    window->get<AvatarBoxSortMenu>()->pageParent = pageParent;
    window->setPosition(window->position() - vec3(0, 45, 0));
    GX_wxUtility::addCanvas(*window, true, 2);  // in front of the scene's header and footer
    return window;
}

void AvatarBoxSortMenu::start() {
    ParentObj = Object::find(pageParent);
    costumeBoxSort = recordToEdit();
    // With nothing stored and no list to borrow from, the window works on a default record, since
    // InitLoad dereferences it.
    if (!costumeBoxSort) costumeBoxSort = make<AvatarBoxSort>();
    InitLoad();
    SetUiSprite();
}

Ref<AvatarBoxSort> AvatarBoxSortMenu::recordToEdit() {
    // current has to be read first: load replaces the configuration's record when something is
    // stored, and for the page for trying on the old one is put back below.
    const Ref<AvatarBoxSort> current = ZT_Config::getInstance().avatarBoxSort, stored = CostumeOrder::load(pageParent);
    CostumeListPage* page = ParentObj ? ParentObj->peek<CostumeListPage>() : nullptr;
    if (!page) {
        const Ref<ZT_AvatarList> list = ParentObj ? ParentObj->get<ZT_AvatarList>() : nullptr;
        return stored ? stored : list ? list->costumeBoxSort : nullptr;
    }
    // The page for trying on keeps its characters and its open tab.
    ZT_Config::getInstance().avatarBoxSort = current;
    // Only the key, the part flags and the direction are copied, so each record's SortCharacter
    // and SortType stay as they are.
    for (auto& record : {current, page->costumeBoxSort})
        if (stored && record) record->SortColumn = stored->SortColumn, record->SortItme = stored->SortItme, record->SortSetting = stored->SortSetting;
    if (stored || !page->costumeBoxSort->isFirst) return page->costumeBoxSort;
    // So far its filter has followed the character in view. What OK makes of it is to serve all six.
    const auto first = make<AvatarBoxSort>();
    first->SortType = page->costumeBoxSort->SortType;
    return first;
}

void AvatarBoxSortMenu::SetUiSprite() { writeSortCaptions(object(), "0301DisplayOrderTableText"); }

void AvatarBoxSortMenu::InitLoad() {
    const auto button = [this](const char* name) { return CardScreens::part(object(), name); };
    const AvatarBoxSort& sort = *costumeBoxSort;
    for (size_t i = 0; i < std::size(characterButtons); ++i) setButtonColor(button(characterButtons[i]), sort.SortCharacter[i]);
    for (size_t i = 0; i < std::size(partButtons); ++i) {
        setButtonColor(button(partButtons[i]), sort.SortItme[i]);
        // Trying on goes by its open tab, so the part buttons are hidden there.
        CardScreens::show(button(partButtons[i]), pageParent != "AvatarChange");
    }
    // The book has one order only, on the button of the cost.
    for (int key = CostumeOrder::received; key <= CostumeOrder::locked; ++key) {
        // In the book the mark sits on cost whatever SortColumn says, and the other three keys
        // can't be pressed.
        setButtonColor(button(keyButtons[key]), key == (isBook() ? CostumeOrder::cost : sort.SortColumn));
        setButtonCollider(button(keyButtons[key]), !isBook() || key == CostumeOrder::cost);
    }
    CardScreens::setLabelText(button(keyButtons[CostumeOrder::cost]), ZT_CommonText::Get(isBook() ? "SortMenu_CostumeID" : "SortMenu_Cost"));
    setButtonColor(button("01ButtonAssend"), sort.SortSetting == 0);
    setButtonColor(button("02ButtonDescend"), sort.SortSetting != 0);
}

void AvatarBoxSortMenu::setButtonColor(const Ref<Object>& target, int Setting) {
    if (target) CardScreens::show(target->child("Checker"), Setting != 0);
}

void AvatarBoxSortMenu::setButtonColor(const Ref<Object>& target, Color color) { setButtonColor(target, color == Color{1, 1, 1, 1}); }

void AvatarBoxSortMenu::setButtonCollider(const Ref<Object>& target, bool isSet) {
    if (target) target->get<Button>()->setInteractable(isSet);
}

// --- choosing ---

bool AvatarBoxSortMenu::checkCharacterSort() const {
    // Only the six places that have buttons are counted, though the record has a seventh. With
    // four off, 4 < 5 lets one of the two left be switched off; with five off the last one stays.
    return std::count(costumeBoxSort->SortCharacter.begin(), costumeBoxSort->SortCharacter.begin() + 6, 0) < 5;
}

bool AvatarBoxSortMenu::checkItemSort() const { return std::ranges::count(costumeBoxSort->SortItme, 0) < 2; }

void AvatarBoxSortMenu::toggleCharacter(int place) { toggle(costumeBoxSort->SortCharacter[place], checkCharacterSort()); }
void AvatarBoxSortMenu::togglePart(int place) { toggle(costumeBoxSort->SortItme[place], checkItemSort()); }

void AvatarBoxSortMenu::toggle(int& flag, bool maySwitchOff) {
    // Switching on is always possible. A refused press changes nothing and makes no sound.
    if (flag == 0 || maySwitchOff) choose(flag, flag == 0);
}

// field refers into costumeBoxSort. The buttons are all redrawn because a new key or direction
// also takes the mark from the former one.
void AvatarBoxSortMenu::choose(int& field, int value) {
    ZT_Sound::playClick();
    field = value;
    InitLoad();
}

void AvatarBoxSortMenu::SetCost() {
    // arrangeBook sorts only while SortColumn is 0, so writing cost, which is 1, would stop the
    // book from being ordered.
    if (!isBook()) choose(costumeBoxSort->SortColumn, CostumeOrder::cost);
}

void AvatarBoxSortMenu::SetRank() { choose(costumeBoxSort->SortColumn, CostumeOrder::rank); }
void AvatarBoxSortMenu::SetReceiveOrder() { choose(costumeBoxSort->SortColumn, CostumeOrder::received); }
void AvatarBoxSortMenu::SetLocked() { choose(costumeBoxSort->SortColumn, CostumeOrder::locked); }

// Copies the values instead of replacing the record, so whoever already holds data sees the
// change. With isFirst cleared, recordToEdit returns the page's record itself next time and not a
// fresh one.
void AvatarBoxSortMenu::SetCostumeSort(AvatarBoxSort& data, const AvatarBoxSort& setData) {
    data.SortCharacter = setData.SortCharacter, data.SortItme = setData.SortItme, data.SortType = setData.SortType;
    data.SortSetting = setData.SortSetting, data.SortColumn = setData.SortColumn;
    data.isFirst = false;
}

// --- closing ---

void AvatarBoxSortMenu::SetOKButton() {
    costumeBoxSort->isFirst = false;  // or the page for trying on would put its own characters over the chosen ones
    CostumeOrder::store(pageParent, costumeBoxSort);
    close(true);
}

void AvatarBoxSortMenu::SetCloseButton() { close(false); }

void AvatarBoxSortMenu::close(bool isSort) {
    ZT_Sound::playClick(isSort);
    ParentObj = Object::find(pageParent);
    if (!ParentObj) return;
    CostumeListPage* page = ParentObj->peek<CostumeListPage>();
    // The edited record may be the page's own, in which case this copy changes nothing; if it is
    // the fresh one from recordToEdit, this is how the page gets its values.
    if (page && isSort) SetCostumeSort(*page->costumeBoxSort, *costumeBoxSort);
    if (const Ref<ZT_AvatarList> list = ParentObj->get<ZT_AvatarList>()) {
        if (isSort) list->costumeBoxSort = costumeBoxSort;
        list->SetSortMenuClose(isSort);
    }
    if (page) page->SetSortMenuClose(isSort);
}
