// The four tabs, the items that each lists, and their order.
#include <algorithm>

#include "avatar/costumes/ZT_AvatarItem.h"
#include "avatar/dressing/AvatarChange.h"
#include "avatar/list/AvatarBoxSortMenu.h"
#include "avatar/list/ZT_AvatarList.h"
#include "core/ZT_CommonText.h"
#include "core/ZT_Config.h"
#include "data/ZT_LocalData.h"
#include "engine/base/Format.h"
#include "home/Home.h"

// --- tabs ---

void AvatarChange::TabChange(Object* tab) {
    if (OnTapping || isTapStatus) return;
    home().playSe_Button(true);
    const int number = tab ? numberInName(tab->name()) : 0;
    if (isTab(number) && tab->name() == format("tab{0}", number)) TabPage = number;
    costumeBoxSort->SortType = {};
    costumeBoxSort->SortType[TabPage - 1] = 1;
    if (const Ref<AvatarBoxSort>& shared = ZT_Config::getInstance().avatarBoxSort) shared->SortType = costumeBoxSort->SortType;
    showTab();
    sortList();
}

void AvatarChange::showTab() {
    itemId = chosenPart().selector;
    frameSelected(chosenPart());
    nowSetItems.clear();
    for (auto& item : chosenPart().costumes) nowSetItems.set(item->ID, item);
    SetItemLabel(itemId);
    SetTabPageView(TabPage);
    SetChange();
}

/// The list would frame what she wears as stored, also when she has just put it away.
void AvatarChange::frameSelected(const Part& part) { list_->SelectedId = part.selector == 0 ? -1 : part.selector; }

void AvatarChange::sortList() {
    list_->setupSort();
    list_->ResetScrollBarValue();
}

void AvatarChange::SetTabPageView(int tabPage) {
    for (int tab = 1; tab <= tabs; ++tab) setPressable(format("tab{0}", tab), tab != tabPage);
}

void AvatarChange::SetItemLabel(int itemId) {
    const Ref<L_USER_AVATAR_ITEM> item = itemId == 0 ? nullptr : nowSetItems.get(itemId);
    if (!item) return write("ItemData/ItemDataText", "");
    const bool isWorn = item->AVATAR_ITEM_TYPE == ZT_AvatarItem::AVATAR_ITEM_TYPE_HEAD || item->AVATAR_ITEM_TYPE == ZT_AvatarItem::AVATAR_ITEM_TYPE_CLOTHE;
    write("ItemData/ItemDataText", item->ITEM_NAME + "\n" + (isWorn ? item->PRIMARY_SKILL_EXPLAIN : item->PRIMARY_SKILL_NAME));
}

// --- items ---

Ref<L_USER_AVATAR_ITEM> AvatarChange::ownedItem(int itemId) { return ZT_AvatarList::GetUserAvatarList()->find(&L_USER_AVATAR_ITEM::ID, itemId); }

void AvatarChange::SetCostumeItems() {
    allAvatarList = ZT_LocalData::loadOrEmpty<L_USER_AVATAR>({{"USER_ID", userId}});
    const Ref<L_USER_AVATAR> dressed = nCharacterId == 0 ? allAvatarList->find(&L_USER_AVATAR::IS_ACTIVE, Avatar::AVATAR_STATUS_ACTIVE)
                                                         : allAvatarList->find(&L_USER_AVATAR::CHARACTER_ID, nCharacterId);
    setCharacterInView(dressed ? dressed->CHARACTER_ID : std::max(nCharacterId, 1));
    avatarId = dressed ? dressed->ID : 0;
    nowCost = dressed ? dressed->AVATAR_COSTS : 0;
    const Items items = SetSort();
    for (Part& part : parts_) {
        part.costumes.clear();
        part.addCost = -1;
        for (auto& item : items)
            if (item->AVATAR_ITEM_TYPE == part.type) part.costumes.push_back(item);
        part.wearOn = dressed ? dressed.get()->*ZT_AvatarItem::placeOf(part.type) : 0;
        if (!isReload) part.selector = part.wearOn;
        if (part.selector != part.wearOn) part.addCost = CalcCost(part);  // a try outlasts the sort window
    }
    SetCoitWindowText(nowCost, maxCost);
}

AvatarChange::Items AvatarChange::SetSort() {
    for (auto* record : {&costumeBoxSort, &costumeBoxSortSaveData})
        if (!*record) *record = make<AvatarBoxSort>();
    if (!isFirstSortEnd) SetCostumeBoxSort();
    std::vector<int> sets = AvatarItemModel->GetCharactarIdToTargetSetIds(CostumeOrder::characters(*costumeBoxSort));
    if (sets.empty()) sets = {0};
    const auto owned = ZT_AvatarList::GetUserAvatarList();
    UserAvatars costumes;
    for (int set : sets)
        for (auto& item : owned)
            if (item->TARGET_SET_ID == set) costumes.push_back(make<UserAvatar>(*item));
    CostumeOrder::arrange(costumes, *costumeBoxSort);
    OptionButtomLabel = CostumeOrder::caption(*costumeBoxSort);
    ViewOptionButton();
    Items items;
    for (auto& costume : costumes) items.push_back(owned->find(&L_USER_AVATAR_ITEM::ID, costume->Id));
    return items;
}

void AvatarChange::SetLockData(int itemId, bool isLock) {
    const Ref<L_USER_AVATAR_ITEM> item = chosenPart().costumes.find(&L_USER_AVATAR_ITEM::ID, itemId);
    if (!item) return;
    item->FAVORITE = isLock;
    SetLockView(itemId, isLock);
}

void AvatarChange::SetLockView(int itemId, bool isView) {
    if (const Ref<Object> cell = nowSetItemObjs.get(itemId)) CardScreens::show(cell->child("Lock"), isView);
}

void AvatarChange::SetOffNew(int itemId) {
    if (const Ref<L_USER_AVATAR_ITEM> item = chosenPart().costumes.find(&L_USER_AVATAR_ITEM::ID, itemId)) item->IS_NEW = 0;
}

// --- filter and order ---

void AvatarChange::loadSortRecord() {
    const Ref<AvatarBoxSort> stored = CostumeOrder::load("AvatarChange");
    costumeBoxSort = stored ? stored : make<AvatarBoxSort>();
    costumeBoxSortSaveData = make<AvatarBoxSort>();
    costumeBoxSort->SortItme = costumeBoxSortSaveData->SortItme = {};
    costumeBoxSort->SortType = costumeBoxSortSaveData->SortType;  // the clothes
    isFirstSortEnd = false;
}

/// Until the player has confirmed a filter of his own, the list shows what she who is in view can wear.
void AvatarChange::SetCostumeBoxSort() {
    if (costumeBoxSort->isFirst)
        for (int character = 1; int& flag : costumeBoxSort->SortCharacter) flag = character++ == nCharacterId;
    isFirstSortEnd = true;
}

void AvatarChange::CopyCostumeBoxSort(AvatarBoxSort& newData, const AvatarBoxSort& oldData) {
    const bool isFirst = newData.isFirst;
    AvatarBoxSortMenu::SetCostumeSort(newData, oldData);
    newData.isFirst = isFirst;
}

void AvatarChange::ViewOptionButton() {
    write("NavigationBar/Text", ZT_CommonText::Get("Title_CostumeChange"));
    write("NavigationBar/OptionButton/Text", OptionButtomLabel);
}

void AvatarChange::OnOptionButtonClick() {
    if (isTapStatus) return;
    home().playSe_Button(true);
    worldObj->setActive(false);
    isBackButton = isTapStatus = true;
    CostumeBoxSortMenu = AvatarBoxSortMenu::open(object(), object().name());
    CostumeBoxSortMenu->setPosition(CostumeBoxSortMenu->position() - vec3(0, object().area().center().y, 0));  // it does not rise with the stage
}

void AvatarChange::SetSortMenuClose(bool isSort) {
    worldObj->setActive(true);
    isReload = isSort;
    if (isSort) Init();
    isBackButton = isTapStatus = false;
    if (CostumeBoxSortMenu) CostumeBoxSortMenu->destroy();
}
