// Trying on, what it costs, the commit and the questions around it.
#include <algorithm>

#include "avatar/costumes/AvatarBoxItem.h"
#include "avatar/costumes/ZT_AvatarItem.h"
#include "avatar/dressing/AvatarChange.h"
#include "avatar/list/ZT_AvatarList.h"
#include "core/ZT_CommonText.h"
#include "core/ZT_GameMaster.h"
#include "data/ZT_LocalData.h"
#include "engine/base/Format.h"
#include "ui/footer/Footer.h"

namespace {
// Hand types start at AVATAR_ITEM_TYPE_LEFT; the types below it can be replaced but not emptied,
// and ChangeCostume and IsSetExecButton both rely on that split.
bool isHandPart(const AvatarChange::Part& part) { return part.type >= ZT_AvatarItem::AVATAR_ITEM_TYPE_LEFT; }
}  // namespace

Ref<Object> AvatarChange::cellOf(int cnt) const {
    const Ref<Object> table = CardScreens::part(object(), "AvatarTable");
    return table ? table->child(format("AvatarSprite{0}", cnt)) : nullptr;
}

// A tap toggles: the item already chosen is taken off, which only hand parts permit, and another
// item replaces the choice. The new selector has to be set before CalcCost and recordTry, because
// both read it. The OK button is off until checkChangeAvatar calls back, and the model is dressed
// in that callback.
void AvatarChange::ChangeCostume(int tabPage, int cnt, bool) {
    home().playSe_Button(true);
    ++isSelect;
    const Ref<Object> cell = cellOf(cnt);
    if (!isTab(tabPage) || !cell) return;
    Part& part = parts_[tabPage - 1];
    const int tapped = cell->get<AvatarBoxItem>()->ItemId;
    const bool isOff = tapped == part.selector;
    if (isOff && !isHandPart(part)) return;
    part.selector = isOff ? 0 : tapped;
    part.addCost = CalcCost(part);

    // What the right hand has just put away is still named.
    itemId = part.type == ZT_AvatarItem::AVATAR_ITEM_TYPE_RIGHT ? tapped : part.selector;
    frameSelected(part);
    SetItemLabel(itemId);
    SetExecButton(false);
    recordTry(part);
    SetChange();
    SetTabPageSelector(cnt, itemId, isOff);
    avatarController->checkChangeAvatar(bind(this, [this, type = part.type, tapped, isOff] {
        OnTapping = isTapStatus = false;
        IsSetExecButton();
        dressModel(type, isOff ? nullptr : ownedItem(tapped));
        isChange = true;
        if (isOff) SetChangeExecButton(false);
    }));
}

// A selector of 0 stands for an emptied part and is recorded as taken off, not as an item with the
// id 0. Reload uses this too, to record the tries again.
void AvatarChange::recordTry(const Part& part) {
    part.selector == 0 ? avatarController->SetOffAvatarItem(part.type) : avatarController->ChangeAvatarItem(part.selector, part.type);
}

void AvatarChange::dressModel(int type, const Ref<L_USER_AVATAR_ITEM>& item) {
    // parts_ runs head, clothes, right, left, while changeCostume takes left before right; the
    // named bindings keep the two hands from being swapped.
    const auto& [head, clothes, right, left] = parts_;
    avatarController->changeCostume(type, avatarId, item, head.selector, clothes.selector, left.selector, right.selector);
}

void AvatarChange::SetTabPageSelector(int cnt, int SelectId, bool isOff) {
    const Ref<Object> cell = cellOf(cnt), mark = cell ? cell->child("select") : nullptr;
    if (!mark) return;
    // The marks of the whole list are cleared first, since the previous choice may sit in another
    // cell. The new one is shown only if the cell still holds the chosen item.
    for (auto& other : list_->AvatarSpriteComponentList) CardScreens::show(other->child("select"), false);
    mark->setActive(!isOff && SelectId != 0 && SelectId == cell->get<ChangeItem>()->ItemId);
}

// --- the cost ---

int AvatarChange::CalcCost(const Part& part) {
    const auto costOf = [](int id) {
        const Ref<L_USER_AVATAR_ITEM> item = ownedItem(id);
        return item ? item->ITEM_COST : 0;
    };
    const int added = costOf(part.selector);
    // Takes out what the part last added or, while addCost is negative, the cost of the worn item,
    // then adds the new one. With a total of 10 and a worn item of 3, trying one of 5 gives 12;
    // trying one of 2 next gives 12 - 5 + 2 = 9. The total never falls below 0.
    nowCost = std::max(nowCost - (part.addCost < 0 ? costOf(part.wearOn) : part.addCost) + added, 0);
    SetCoitWindowText(nowCost, maxCost);
    return added;
}

void AvatarChange::SetCoitWindowText(int min, int max) {
    write("Cost/Text", format("{0} {1}/{2}", ZT_CommonText::Get("Costume_Cost"), min, max));
    CardScreens::show(child("Cost/Over"), min > max);
}

// --- the two looks ---

void AvatarChange::SetChange() {
    const Ref<L_USER_AVATAR_ITEM> item = ownedItem(itemId);
    const auto choices = ZT_LocalData::loadData<L_USER_AVATAR_CHANGE>({{"ID", itemId}});
    // The button can be pressed only for an item at its highest rank. An empty result qualifies
    // too, because only a null one is refused; SetChangeExec creates the record on the first
    // press.
    SetChangeExecButton(item && item->RANK == item->MAX_RANK && choices);
    if (choices && !choices->empty()) SetImageChangeExecButton(choices->front()->IS_CHANGE != 1);
}

void AvatarChange::SetChangeExec() {
    const auto choices = ZT_LocalData::loadOrEmpty<L_USER_AVATAR_CHANGE>();
    const Ref<L_USER_AVATAR_ITEM> item = ZT_LocalData::loadFirst<L_USER_AVATAR_ITEM>({{"USER_ID", userId}, {"ID", itemId}});
    Ref<L_USER_AVATAR_CHANGE> choice = choices->find(&L_USER_AVATAR_CHANGE::ID, itemId);
    if (!choice && item) {
        choice = choices->emplace_back(make<L_USER_AVATAR_CHANGE>());
        // Starts at 0 so that the flip below makes it 1: the first press on an item without a
        // record ends with the off picture.
        choice->ID = itemId, choice->AVATAR_ID = item->AVATAR_ITEM_ID, choice->IS_CHANGE = 0;
    }
    if (choice) {
        choice->IS_CHANGE = choice->IS_CHANGE == 0;
        SetImageChangeExecButton(choice->IS_CHANGE == 0);
    }
    ZT_LocalData::saveData(choices);
    if (item) dressModel(chosenPart().type, item);
    home().bReloadAvatar = true;
}

void AvatarChange::SetChangeExecButton(bool isView) {
    SetImageChangeExecButton(isView);
    setPressable("ChangeButton", isView);
}

void AvatarChange::SetImageChangeExecButton(bool isView) { dress({{"ChangeButton", isView ? "btn_costume_change_on" : "btn_costume_change_off"}}); }

// --- the commit ---

void AvatarChange::IsSetExecButton() {
    // Ids are placed by part type, not by the order of parts_, as checkItemWearOn counts types
    // from 1. Unchanged and emptied parts stay 0, which it ignores.
    std::array<int, 4> ids{};
    isChange = false;
    for (const Part& part : parts_) {
        // A part other than a hand with nothing worn doesn't count as a change, whereas a hand may
        // go from empty to holding something.
        if (part.wearOn == part.selector || (part.wearOn == 0 && !isHandPart(part))) continue;
        isChange = true;
        ids[part.type - 1] = part.selector;
    }
    SetExecButton(isChange && !checkItemWearOn(ids));
}

bool AvatarChange::checkItemWearOn(const std::array<int, 4>& setOnIds) const {
    return std::ranges::any_of(*allAvatarList, [&](auto& other) {
        // type++ sits in the first operand of the condition, so it advances for zero ids too and
        // stays in step with the array.
        for (int type = 1; int id : setOnIds)
            if (other.get()->*ZT_AvatarItem::placeOf(type++) == id && id != 0 && other->CHARACTER_ID != nCharacterId) return true;
        return false;
    });
}

void AvatarChange::SetExecButton(bool isView) {
    dress({{"Button", isView ? "btn_OK" : "btn_OK_gray"}});
    setPressable("Button", isView);
}

bool AvatarChange::checkSetExecButton() const { return child("Button")->get<Button>()->interactable(); }

void AvatarChange::SetExec() {
    home().playSe_Button(true);
    if (isSelect < 1 || !isChange) return;
    if (nowCost > maxCost) return refuseOverCost();
    isTapStatus = true;
    avatarController->OnResult = bind(this, &AvatarChange::Reload);
    // The ids are read before the commit, since sending makes the stage forget its tries, and
    // UpdateIsNewOff still needs them below.
    const Avatar::Ids ids = avatarController->getChanginItemIds();
    avatarController->CommitAvatarItem(nCharacterId);
    isChange = false;
    isSelect = 0;
    AvatarItemModel->UpdateIsNewOff(ids);
}

/// The change stays pending, and whoever wanted to go on after it stays too.
void AvatarChange::refuseOverCost() {
    using ZT_CommonText::Get;
    isBack = isHome = isCharachange = OnTapping = isTapStatus = false;
    isChange = true;
    SetExecButton(true);
    ZT_WindowMng::tell("AvatarOverCost", Get("Costume_CostLabel") + Get("Over"), Get("CostumeErrCodeOverCost"),
                       bind(this, &AvatarChange::onWindowClick), "Close");
}

void AvatarChange::Reload() {
    using ZT_CommonText::Get;
    if (ZT_GameMaster::getInstance().nIsOverCost != 1)
        return ZT_WindowMng::tell("AvatarChangeComplete", Get("Costume_Change"), Get("Costume_Change") + Get("Message_Success"),
                                  bind(this, &AvatarChange::onWindowClick), "Close", false);
    // The stage has forgotten the tries in sending them.
    for (const Part& part : parts_)
        if (part.selector != part.wearOn) recordTry(part);
    // SetExec has reset the count and isChange; with 1 here and isChange set again by
    // refuseOverCost, OK gets past its checks without another tap.
    isSelect = 1;
    refuseOverCost();
}

// --- questions and notices ---

void AvatarChange::askToCommit(const ZT_WindowMng::Buttons& buttons, bool mayEscape) {
    using namespace ZT_WindowMng;
    using ZT_CommonText::Get;
    const WinParams params{{KEY_TITLE, Get("Costume_Title")},
                           {KEY_MESSAGE, Get("CostumeCanBeChange")},
                           {KEY_L_BTN, Get("Costume_No")},
                           {KEY_R_BTN, Get("Costume_Yes")},
                           {KEY_ENABLE_ESCAPE, mayEscape ? "1" : "0"}};
    addCommonPrefab(CHANGE, "CanBeAvatarChange", params, TWO, buttons);
}

void AvatarChange::onWindowClick(const Ref<Object>& go, ZT_WindowMng::E_BTN_TYPE eType) {
    const Text name = go ? go->name() : Text();
    ZT_WindowMng::closeWindow(0);
    // AvatarOverCost matches neither name, so closing that notice leaves the tries pending.
    if (name == "CanBeAvatarChange") onPendingAnswer(eType == ZT_WindowMng::ONE);
    if (name == "AvatarChangeComplete") onCommitted();
}

void AvatarChange::onPendingAnswer(bool isYes) {
    SetExecButton(false);
    // On yes the flags for going on stay set, and onCommitted follows them once the commit has
    // succeeded.
    if (isYes) return SetExec();
    isCharachange ? goOnToCharacter() : leave();
}

/// The page is brought up to date whoever has asked, since not every button of the footer leads away from it.
void AvatarChange::onCommitted() {
    home().bReloadAvatar = true;
    isSelect = 0;
    isTapStatus = isReload = OnTapping = false;
    SetCostumeItems();
    showTab();
    list_->setupSort();
    SetExecButton(false);
    if (isBack) return leave();
    // Cleared as it is read, so that a later commit doesn't press the footer again.
    if (std::exchange(isHome, false)) {
        ZT_GameMaster::getInstance().TargetMode = FriendMode::List;
        if (const Ref<Footer> footer = Object::findActive<Footer>()) footer->pressAgain();
    } else if (isCharachange) {
        goOnToCharacter();
    }
}

void AvatarChange::goOnToCharacter() {
    isCharachange = OnTapping = false;
    OnButtonCharacterIconClick(std::exchange(ChangeCharacterId, 0));
}
