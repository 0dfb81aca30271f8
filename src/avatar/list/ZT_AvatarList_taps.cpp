// Where taps on the cells lead, and the selection that they make.
#include "avatar/box/AvatarDetail.h"
#include "avatar/box/AvatarRankupDetail.h"
#include "avatar/costumes/AvatarBoxItem.h"
#include "avatar/costumes/ChangeItem.h"
#include "avatar/costumes/ZT_AvatarItem.h"
#include "avatar/list/CostumeScreens.h"
#include "avatar/list/ZT_AvatarList.h"
#include "engine/ui/controls/LongPress.h"

// Binds the tap of a cell. The kind of list is asked when the tap comes, not when it is bound:
// AvatarChange leaves it to the cell's ChangeItem, AvatarRecycle changes the selection, and the
// rest goes to _onShortTap.
void ZT_AvatarList::_setShortAction(const Ref<Object>& go) {
    const Ref<Button> button = go->get<Button>();
    // Earlier handlers go first, since a cell that is bound twice would otherwise act twice on one
    // tap; two toggles would cancel each other out.
    button->onClick.removeAll();
    button->onClick.add(bind(this, [this, go] {
        if (is(AvatarListType::AvatarChange)) return go->get<ChangeItem>()->ShortTap(go.get());
        is(AvatarListType::AvatarRecycle) ? onAvatarTap(go) : _onShortTap(go);
    }));
}

void ZT_AvatarList::_setLongPressAction(const Ref<Object>& go) {
    const Ref<LongPress> press = go->get<LongPress>();
    press->onLongPress.removeAll();
    press->onLongPress.add(bind(this, [this, go] { _onLongTap(go); }));
}

// The book and the box open the detail, the rank-up list opens the enhancement page, and other
// kinds ignore the tap.
void ZT_AvatarList::_onShortTap(const Ref<Object>& go) {
    if (is(AvatarListType::AvatarBook) || is(AvatarListType::AvatarBox)) openDetail(*go);
    if (is(AvatarListType::AvatarRankup)) openEnhancement(*go);
}

void ZT_AvatarList::_onLongTap(const Ref<Object>& go) {
    // A detail that is already open swallows the press, so a second one is never laid over it from
    // here.
    if (Object::find("AvatarDetail")) return;
    IsTempMoveScene = true;
    // The scroll position is stored before the detail opens, while the list still stands where the
    // player left it.
    SaveScrollBarValue();
    openDetail(*go);
}

// Lays the detail over the list and hands it the item and the kind of list. Opening also counts as
// having seen the costume, so the mark for new ones is taken off in the model, in the data held in
// memory and on the cell.
void ZT_AvatarList::openDetail(Object& cell) {
    CardScreens::playClick();
    const int itemId = cell.get<AvatarBoxItem>()->ItemId;
    const Ref<AvatarDetail> detail = CostumeScreens::lay("AvatarDetail", "AvatarDetail")->get<AvatarDetail>();
    detail->ItemId = itemId;
    detail->Type = nameOf(eAvatarListType);

    const Ref<ZT_AvatarItem> model = object().getOrAdd<ZT_AvatarItem>();
    const bool isBook = is(AvatarListType::AvatarBook);
    // The book and the owned costumes keep separate flags, so just the one for the present list is
    // cleared.
    isBook ? model->UpdateBookIsNewOff(itemId) : model->UpdateIsNewOff(itemId);
    // The list is not built anew for this.
    if (const Ref<L_USER_AVATAR_BOOK> row = isBook ? lAvatarItemBooks.get(itemId) : nullptr) row->IS_NEW = 0;
    // The cell's data is changed as well, else a cell drawn again from it would show the mark once
    // more.
    if (const Ref<UserAvatar> item = cell.get<AvatarSprite>()->AvatarData; item && !isBook) item->Isnew = 0;
    CardScreens::show(cell.child("New"), false);
}

// Moves both the list and the page aside. An enhancement page that already exists is used again,
// and a new one is laid just when none is found.
void ZT_AvatarList::openEnhancement(Object& cell) {
    constexpr vec3 outOfView{3000, 0, 0};
    constexpr char name[] = "AvatarRankupDetail";
    CardScreens::playClick();
    Ref<Object> page = Object::find(name);
    if (!page) page = CostumeScreens::lay(name, name);
    page->setPosition(outOfView);
    object().setPosition(outOfView);
    const Ref<AvatarRankupDetail> enhancement = page->getOrAdd<AvatarRankupDetail>();
    enhancement->ItemId = cell.get<AvatarBoxItem>()->ItemId;
    enhancement->Type = nameOf(AvatarListType::AvatarRankup);
    // Comes last, after ItemId and Type are set, because a reused page still holds the values of
    // the costume before.
    enhancement->Init();
}

// --- the selection ---

int ZT_AvatarList::positionInSelection(const UserAvatar& item) const {
    // Compares ids rather than pointers, so another object for the same costume counts as selected
    // too. The position starts at 0 and is -1 if there is none: with the ids 7, 9, 4 selected, 9
    // gives 1.
    const auto found = std::ranges::find(SelectedUserAvatarList, item.Id, [](auto& selected) { return selected->Id; });
    return found == SelectedUserAvatarList.end() ? -1 : int(found - SelectedUserAvatarList.begin());
}

/// A selected costume may have been locked in its detail. No tap could take it out then, and the server would refuse the recycling.
void ZT_AvatarList::dropLockedFromSelection() {
    if (!DenySelectFavoriteAvatars) return;
    const Items owned = GetUserAvatarList();
    const auto isLocked = [&owned](const Ref<UserAvatar>& item) {
        const Ref<L_USER_AVATAR_ITEM> row = owned->find(&L_USER_AVATAR_ITEM::ID, item->Id);
        // A costume without a row among the owned ones does not count as locked and stays
        // selected.
        return row && row->FAVORITE == ZT_AvatarItem::AVATAR_ITEM_FAVORITE_ON;
    };
    // erase_if returns how many were removed; with 0 the footer and the button are still right and
    // are left alone.
    if (!std::erase_if(SelectedUserAvatarList, isLocked)) return;
    SetAvatarSellFooterLabel();
    enableOkButton();
}

// The ids keep the order in which the costumes were selected.
std::vector<int> ZT_AvatarList::selectedIds() const {
    std::vector<int> ids;
    for (auto& item : SelectedUserAvatarList) ids.push_back(item->Id);
    return ids;
}

void ZT_AvatarList::enableOkButton() {
    // Not each list has the footer or its button, so both may be missing. With an empty selection
    // the button is switched off.
    if (const Ref<Object> ok = AvatarSellFooter ? AvatarSellFooter->child("OkButton") : nullptr)
        ok->get<Button>()->setInteractable(!SelectedUserAvatarList.empty());
}

void ZT_AvatarList::onAvatarTap(const Ref<Object>& go) {
    CardScreens::playClick();
    SelectAvatarTapEvent(go->get<AvatarSprite>());
    // The label follows the tap event, since it has to reflect the changed selection.
    SetAvatarSellFooterLabel();
}

// Toggles one costume: a selected one is taken out, another is added while there is room. With the
// limit reached, a further tap adds nothing, but taking out still works.
void ZT_AvatarList::SelectAvatarTapEvent(const Ref<AvatarSprite>& cell) {
    if (!cell || !cell->AvatarData || !cell->AllowSelect) return;
    if (positionInSelection(*cell->AvatarData) >= 0)
        unsetAvatarSelectMark(*cell);
    else if (int(SelectedUserAvatarList.size()) < SelectedAvatarMaxCount)
        setAvatarSelectMark(*cell);
    // Needed after both adding and removing, as either can cross the limit.
    CheckGrayOutAvatarToSelectLimit();
}

// A costume already in the selection is not added twice; its mark is merely drawn again with the
// place that it has.
void ZT_AvatarList::setAvatarSelectMark(AvatarSprite& cell) {
    if (positionInSelection(*cell.AvatarData) < 0) {
        cell.IsSelected = cell.AvatarData->IsSelected = cell.AllowSelect = true;
        SelectedUserAvatarList.push_back(cell.AvatarData);
    }
    // The place is asked after the costume was appended, so with two selected before, the new one
    // gets 2.
    ZT_AvatarIcon::SetCheckedMark(cell.object(), CheckedMark, positionInSelection(*cell.AvatarData), true);
    enableOkButton();
}

void ZT_AvatarList::unsetAvatarSelectMark(AvatarSprite& cell) {
    // Only a cell of this list is touched; for a foreign one nothing but the button is refreshed.
    if (std::ranges::any_of(AvatarSpriteComponentList, [&](auto& own) { return own.get() == &cell; })) {
        ZT_AvatarIcon::SetCheckedMark(cell.object(), CheckedMark, 0, false);
        cell.IsSelected = cell.AvatarData->IsSelected = false;
        std::erase_if(SelectedUserAvatarList, [&](auto& item) { return item->Id == cell.AvatarData->Id; });
        // Those selected later move up, so their marks are renewed: of 7, 9, 4 without 9, the 4
        // goes from place 2 to 1.
        for (auto& other : AvatarSpriteComponentList) {
            const int position = other->AvatarData ? positionInSelection(*other->AvatarData) : -1;
            if (position < 0) continue;
            other->IsSelected = other->AllowSelect = true;
            ZT_AvatarIcon::resetCheckedMark(other->object(), CheckedMark, position);
        }
    }
    enableOkButton();
}

void ZT_AvatarList::ClearSelectedAvatars() {
    for (auto& cell : AvatarSpriteComponentList) {
        ZT_AvatarIcon::SetCheckedMark(cell->object(), CheckedMark, 0, false);
        cell->IsSelected = false, cell->AllowSelect = true;
        if (cell->AvatarData) cell->AvatarData->IsSelected = false;
    }
    // Costumes in the shown list need not have a cell at the moment, so their flags are reset
    // separately.
    for (auto& item : ShowAvatarList) item->IsSelected = false;
    // Has to come before enableOkButton, which judges by whether this list is empty.
    SelectedUserAvatarList.clear();
    enableOkButton();
    CheckGrayOutAvatarToSelectLimit();
}

// --- the footers' buttons ---

void ZT_AvatarList::OnAvatarSelectClearButtonClick() {
    // A click that takeFooterClick turns down has no effect; the other footer buttons ask it too.
    if (!takeFooterClick()) return;
    ClearSelectedAvatars();
    SetAvatarSellSelectValue(0);
}

void ZT_AvatarList::OnAvatarSellSelectClearButtonClick() {
    if (!takeFooterClick()) return;
    // Clears the same selection as OnAvatarSelectClearButtonClick, but resets the footer through
    // footerValIni.
    ClearSelectedAvatars();
    footerValIni();
}

void ZT_AvatarList::OnAvatarSellButtonClick() {
    // Opens the question and sends nothing yet; the request waits for OnRecycleButton.
    if (takeFooterClick()) OnRecycleViewButton();
}
