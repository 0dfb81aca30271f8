// Which cell shows which costume, and the marks and the grey on it.
#include "avatar/costumes/AvatarBoxItem.h"
#include "avatar/costumes/ChangeItem.h"
#include "avatar/costumes/ZT_AvatarItem.h"
#include "avatar/list/CostumeScreens.h"
#include "avatar/list/ZT_AvatarList.h"
#include "engine/base/Format.h"
#include "engine/ui/controls/LongPress.h"
#include "ui/widgets/UiParts.h"

namespace {
bool isWornCostume(const UserAvatar& item) { return item.Status == ZT_AvatarItem::AVATAR_ITEM_ON; }
bool isLockedCostume(const UserAvatar& item) { return item.Favorite == ZT_AvatarItem::AVATAR_ITEM_FAVORITE_ON; }

void greyCell(Object& cell, bool isGrey) { cell.get<ZT_AvatarIcon>()->setGrayout(isGrey); }

void hideMarks(Object& cell, std::initializer_list<const char*> names) {
    for (const char* name : names) CardScreens::show(cell.child(name), false);
}

/// Without a sprite it would be a white box.
void markCell(Object& cell, const char* name, const Ref<Sprite>& sprite, bool isShown) {
    const Ref<Object> mark = cell.child(name);
    // The templates differ in their marks: the worn one is "SetOn" on the lists and "Wear" on the
    // page for trying on. A cell without the named child is passed over.
    if (!mark) return;
    mark->get<Image>()->setSprite(sprite);
    mark->setActive(isShown && sprite);
}

void labelCell(Object& cell, const char* name, const Text& text) {
    CardScreens::show(cell.child(name), true);
    CardScreens::setLabelText(cell.child(name), text);
}

// Gives the wearer's character number, or 0 if there is none, in which case the picture of the
// character is hidden. The page for trying on compares the result with the character in view.
int showWearer(Object& cell, const UserAvatar& item) {
    const int wearer = cell.get<ZT_AvatarIcon>()->SetCharacterIcon(item.AvatarItemType, item.Id);
    CardScreens::show(cell.child("Character"), wearer != 0);
    return wearer;
}
}  // namespace

// The number in the object's name ties a cell to its costume: "AvatarSprite12" leaves "12" and
// shows the entry at index 12. A bare "AvatarSprite" leaves nothing and gives -1, so renaming
// cells breaks the list.
int ZT_AvatarList::numberOf(const Object& cell) const { return readInt(replaceAll(cell.name(), cellName(), "")).value_or(-1); }

void ZT_AvatarList::setup() {
    // Comes before the selection is merged in, so that a costume dropped here isn't appended to
    // the list below.
    dropLockedFromSelection();
    // What is selected stays, whatever the filter says.
    const size_t filtered = ShowAvatarList.size();
    // Compared by `Id`, since the sort has made new objects for the same costumes. The additions
    // go to the end and leave the sorted order before them untouched.
    for (auto& selected : SelectedUserAvatarList)
        if (std::ranges::none_of(ShowAvatarList, [&](auto& shown) { return shown->Id == selected->Id; })) ShowAvatarList.push_back(selected);
    // The rows were fitted to the filtered count. With 12 filtered costumes and 2 selected ones
    // from outside, the table needs 14 places, or the last two would have no cell.
    if (ShowAvatarList.size() != filtered) fitRows();

    // Binding and drawing are separate passes, because the check between them reads the costume of
    // each cell and must not meet one from the old list. Drawing then goes by the limit it has
    // found.
    for (auto& cell : AvatarSpriteComponentList) bindEntry(*cell);
    CheckGrayOutAvatarToSelectLimit();
    for (auto& cell : AvatarSpriteComponentList) drawCell(*cell);
    ShowAvatarList.empty() ? ShowNoAvatarDialog() : HideNoAvatarDialog();
}

// The number handed in is not used, as `bindEntry` reads it from the cell's name. False means that
// there is no costume for this cell and that it has been hidden.
bool ZT_AvatarList::bindCell(int, const Ref<Object>& go) {
    AvatarSprite& cell = *go->get<AvatarSprite>();
    if (!bindEntry(cell)) return false;
    drawCell(cell);
    return true;
}

bool ZT_AvatarList::bindEntry(AvatarSprite& cell) {
    Object& go = cell.object();
    // A cell that changes its costume takes its old entry out of the page's map, but only if the
    // entry still points to this cell. Another cell may have taken over that costume already, and
    // its entry must stay.
    if (CostumeListPage* page = changePage(); page && cell.AvatarData && page->nowSetItemObjs.get(cell.AvatarData->Id).get() == &go)
        page->nowSetItemObjs.remove(cell.AvatarData->Id);
    const int number = numberOf(go);
    // Numbers beyond the end of the list, and the -1 of a name without one, give no costume; the
    // cell is then switched off.
    const Ref<UserAvatar> item = number >= 0 && number < int(ShowAvatarList.size()) ? ShowAvatarList[number] : nullptr;
    cell.SetAvatarData(item);
    go.setActive(bool(item));
    if (!item) return false;
    // The book's cells get tag and picture in `setupAvatarListBook`. Here the tag's `ItemId` is
    // the `Id` of the player's own costume, there it is the game's item, so whoever reads the tag
    // must know the list type.
    if (!is(AvatarListType::AvatarBook)) {
        AvatarBoxItem& tag = *go.get<AvatarBoxItem>();
        tag.ParentSceneName = object().name(), tag.ItemId = item->Id;
        if (is(AvatarListType::AvatarChange)) go.getOrAdd<ChangeItem>()->ItemId = item->Id;
        go.get<ZT_AvatarIcon>()->setup(toText(item->AvatarItemId), CostumeScreens::iconName(item->AvatarItemId, item->Rank == item->MaxRank),
                                       cSceneName);
    }
    _setShortAction(&go);
    _setLongPressAction(&go);
    setupAvatarSpriteComponent(cell);
    return true;
}

void ZT_AvatarList::drawCell(AvatarSprite& cell) {
    if (!cell.AvatarData) return;
    cSceneName == SceneNames::AvatarBook ? setupAvatarListBook(numberOf(cell.object()), &cell.object()) : setupAvatarListObject(&cell.object());
}

void ZT_AvatarList::setupAvatarSpriteComponent(AvatarSprite& cell) {
    if (!cell.AvatarData) return;
    UserAvatar& item = *cell.AvatarData;
    cell.ButtonClickSoundType = ClickSoundType::OK;
    // A full selection or a worn costume leaves grey and permission as they were.
    if (!IsSelectAvatarLimit && !isWornCostume(item)) greyCell(cell.object(), false), cell.AllowSelect = true;
    // Must follow the line above, which would undo it: a locked costume is first opened and then
    // greyed and barred again.
    if (DenySelectFavoriteAvatars && isLockedCostume(item)) greyCell(cell.object(), true), cell.AllowSelect = false;
    if (IsClearSelectAvatars) cell.IsSelected = item.IsSelected = false;
}

void ZT_AvatarList::CheckGrayOutAvatarToSelectLimit() {
    if (!IsGrayOutAvatarToSelectLimit) return;
    // With a maximum of 20, the twentieth selected costume makes this true. Cells that aren't
    // selected go grey, while the selected ones are left alone so that they can be told apart. At
    // 19 each cell goes through `setupAvatarSpriteComponent` again, which lifts the grey where it
    // may.
    IsSelectAvatarLimit = int(SelectedUserAvatarList.size()) == SelectedAvatarMaxCount;
    for (auto& cell : AvatarSpriteComponentList) {
        if (!IsSelectAvatarLimit)
            setupAvatarSpriteComponent(*cell);
        else if (!cell->AvatarData || positionInSelection(*cell->AvatarData) < 0)
            greyCell(cell->object(), true);
    }
}

// --- the player's costumes ---

void ZT_AvatarList::setupAvatarListObject(const Ref<Object>& cardObject) {
    AvatarSprite& cell = *cardObject->get<AvatarSprite>();
    if (!cell.AvatarData) return;
    const int position = positionInSelection(*cell.AvatarData);
    // The selection list decides and the flags follow it. Costumes fresh from a sort or cells that
    // have been reused would otherwise carry a wrong mark.
    cell.IsSelected = cell.AvatarData->IsSelected = position >= 0;
    cell.AllowSelect = true;
    ZT_AvatarIcon::SetCheckedMark(*cardObject, CheckedMark, position, cell.IsSelected);
    setupAvatarSpriteComponent(cell);
    SetUiSprite(*cardObject, *cell.AvatarData, isCostSort);
}

void ZT_AvatarList::SetUiSprite(Object& Obj, const UserAvatar& vAvatarItem, bool isCostSort) {
    const Text value = isCostSort ? toText(vAvatarItem.ItemCost) : Text("★" + toText(vAvatarItem.Rank));
    markCell(Obj, "Lock", FavoriteMark, isLockedCostume(vAvatarItem));
    // A reused cell may still show the wearer of its last costume. `showWearer` switches the
    // picture on again where it is wanted.
    CardScreens::show(Obj.child("Character"), false);
    CostumeListPage* page = changePage();
    page ? markOnChangePage(Obj, vAvatarItem, value, *page) : markOnList(Obj, vAvatarItem, value);
}

void ZT_AvatarList::markOnList(Object& cell, const UserAvatar& item, const Text& value) {
    const bool isWorn = isWornCostume(item);
    hideMarks(cell, {"SelectorNo"});
    markCell(cell, "SetOn", WornMark, isWorn);
    // Being worn goes before being new, so the two marks don't appear together.
    markCell(cell, "New", NewMark, !isWorn && item.Isnew == 1);
    if (isWorn) showWearer(cell, item);
    labelCell(cell, "CostRankText", value);
    // While recycling, worn and locked costumes can't be tapped; for enhancement, those at their
    // highest rank can't. Both calls below also run with the opposite value, so that a reused cell
    // loses the state of its last costume.
    const bool isDisabled = (cSceneName == SceneNames::AvatarRecycle && (isWorn || isLockedCostume(item))) ||
                            (cSceneName == SceneNames::AvatarRankup && item.Rank == item.MaxRank);
    cell.get<Button>()->setInteractable(!isDisabled);
    greyCell(cell, isDisabled);
}

void ZT_AvatarList::markOnChangePage(Object& cell, const UserAvatar& item, const Text& value, CostumeListPage& page) {
    const bool isSpare = item.Status == ZT_AvatarItem::AVATAR_ITEM_HAVE;
    cell.get<Button>()->setInteractable(true);
    hideMarks(cell, {"curtain", "Outline"});
    // The first row noted for a costume is kept and not overwritten when the cell is drawn again,
    // whereas the map of objects is always set to the cell that shows it now.
    if (!page.nowSetItems.has(item.Id)) page.nowSetItems.set(item.Id, item.toUserAvatarItem());
    page.nowSetItemObjs.set(item.Id, &cell);
    labelCell(cell, "CostRankLabel", value);
    markCell(cell, "New", NewMark, isSpare && item.Isnew == 1);
    markCell(cell, "Wear", WornMark, isWornCostume(item));
    if (!cell.name().starts_with(cellName())) cell.get<Image>()->setEnabled(true);
    if (isWornCostume(item)) {
        // A worn costume is displayed only if the character in view is the one wearing it.
        const bool isHers = showWearer(cell, item) == page.characterInView();
        page.turnItemDisplay(&cell, isHers);
        // 0 means that nothing has been chosen yet, so the frame goes to what she wears: if that
        // is item 57, `SelectedId` becomes 57. With -1 this is skipped and no costume gets the
        // frame.
        if (isHers && SelectedId == 0) SelectedId = item.Id;
    } else if (isSpare) {
        const std::vector<int> wearers = get<ZT_AvatarItem>()->GetTargetSetIdToCharacterIds({item.TargetSetId});
        // A costume nobody wears is displayed if the character in view belongs to its target set.
        page.turnItemDisplay(&cell, std::ranges::count(wearers, page.characterInView()) > 0);
    }
    // Has to stay below the branch that may just have set `SelectedId`, or her costume would miss
    // its frame in this pass.
    CardScreens::show(cell.child("select"), SelectedId != 0 && SelectedId == item.Id);
}

// --- the book ---

void ZT_AvatarList::setupAvatarListBook(int index, const Ref<Object>& cardObject) {
    if (!is(AvatarListType::AvatarBook) || index < 0 || index >= int(ShowAvatarList.size())) return;
    const UserAvatar& item = *ShowAvatarList[index];
    // Null if the player hasn't collected this costume; the cell is drawn even so, with the secret
    // picture and its number.
    const Ref<L_USER_AVATAR_BOOK> uBook = lAvatarItemBooks.get(item.AvatarItemId);
    AvatarBoxItem& tag = *cardObject->get<AvatarBoxItem>();
    tag.ParentSceneName = object().name(), tag.ItemId = item.AvatarItemId;
    const Text sprite = CostumeScreens::iconName(item.AvatarItemId, uBook && uBook->IS_MAX_RANK == 1);
    cardObject->get<ZT_AvatarIcon>()->setup(toText(item.AvatarItemId), sprite, SceneNames::AvatarBook);
    SetUiSprite(*cardObject, item, uBook);
}

void ZT_AvatarList::SetUiSprite(Object& Obj, const UserAvatar& mItem, const Ref<L_USER_AVATAR_BOOK>& uBook) {
    const Ref<Sprite> picture =
        uBook ? UiParts::sprite(CostumeScreens::iconName(uBook->AVATAR_ITEM_ID, uBook->IS_MAX_RANK == 1), lower(uBook->ICON_ASSET_PATH))
              : UiParts::sprite(ResourceName::AvatarBoxSecret);
    // If the picture isn't to be had, the image is left as it is.
    if (const Ref<Image> image = Obj.get<Image>(); picture) {
        image->setSprite(picture);
        image->setEnabled(true);
        image->setColor({1, 1, 1, 1});
    }
    // Costumes that aren't in the player's book react neither to a tap nor to a long press. Both
    // are set each time, since the cell may have shown a collected one before.
    Obj.get<Button>()->setInteractable(bool(uBook));
    Obj.get<LongPress>()->setEnabled(bool(uBook));
    if (!uBook) ZT_AvatarIcon::unsetIcon(Obj, "Loading");
    labelCell(Obj, "Text", "No." + toText(mItem.BookId));
    markCell(Obj, "New", NewMark, uBook && uBook->IS_NEW == 1);
    // These belong to costumes the player owns and have no meaning for an entry of the book.
    hideMarks(Obj, {"Lock", "SetOn", "Character", "CostRankText"});
}

Ref<AvatarSprite> ZT_AvatarList::getAvatarSpriteObjectFromPosition(vec2 worldPos) const {
    // Cells without a costume are passed over. The point is brought into each cell's own space
    // before the test, and the first cell that contains it is returned; if there is none, the
    // result is empty.
    for (auto& cell : AvatarSpriteComponentList)
        if (cell->AvatarData && cell->object().area().contains(vec2(cell->object().toLocal(vec3(worldPos, 0))))) return cell;
    return {};
}
