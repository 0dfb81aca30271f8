/*
 * Shows one costume over its list. It reads either a book row or an owned row and turns both into
 * one Shown value, so the drawing code need not know the source. onPageStart loads the row, Init
 * fills the page, and taps then switch the pictures or the lock. A lock change is sent and stored
 * in one step, while the mark and the list beneath follow in the reply. SetEnd puts the list back
 * in place and destroys the page.
 */
#include "avatar/box/AvatarDetail.h"

#include "avatar/costumes/ZT_AvatarItem.h"
#include "avatar/list/CostumeScreens.h"
#include "avatar/list/ZT_AvatarList.h"
#include "avatar/requests/AvatarRequests.h"
#include "core/ZT_CommonText.h"
#include "core/ZT_Def.h"
#include "data/ZT_GameData.h"
#include "data/ZT_LocalData.h"
#include "engine/assets/Resources.h"
#include "home/Home.h"
#include "net/ZT_ApiMng.h"
#include "ui/guidance/ZT_Navigation.h"
#include "ui/widgets/ZT_ImageLoader.h"

REGISTER(AvatarDetail)

/// What the page takes from either kind of row.
struct AvatarDetail::Shown {
    struct Skill {
        Text name, explain;
    };
    int avatarItemId, targetSetId;
    Text title, bundle;
    bool isMaxRank;
    int cost;
    Skill first, second;

    // For item 12 these give "12_Preview" and "12_Max_Preview", both looked up in the same bundle.
    Text preview() const { return toText(avatarItemId) + "_Preview"; }
    Text maxPreview() const { return toText(avatarItemId) + "_Max_Preview"; }
};

AvatarDetail::Shown AvatarDetail::shown() const {
    // Takes the fields that both row types name alike; rank, cost and skills are named differently
    // and are passed in.
    const auto of = [](const auto& row, bool isMax, int cost, Shown::Skill first, Shown::Skill second) {
        return Shown{row.AVATAR_ITEM_ID, row.TARGET_SET_ID, row.ITEM_NAME, lower(row.ICON_ASSET_PATH), isMax, cost, first, second};
    };
    if (const auto& item = vAvatarItem)
        return of(*item, item->RANK == item->MAX_RANK, item->ITEM_COST, {item->PRIMARY_SKILL_NAME, item->PRIMARY_SKILL_EXPLAIN},
                  {item->SECONDARY_SKILL_NAME, item->SECONDARY_SKILL_EXPLAIN});
    // Needs uBook to be set: onPageStart ends the page before calling this when neither row was
    // found.
    const L_USER_AVATAR_BOOK& book = *uBook;
    if (book.IS_MAX_RANK == 1)
        return of(book, true, book.MAX_ITEM_COST, {book.MAX_PRIMARY_SKILL_NAME, book.MAX_PRIMARY_SKILL_EXPLAIN},
                  {book.MAX_SECONDARY_SKILL_NAME, book.MAX_SECONDARY_SKILL_EXPLAIN});
    return of(book, false, book.MIN_ITEM_COST, {book.MIN_PRIMARY_SKILL_NAME, book.MIN_PRIMARY_SKILL_EXPLAIN},
              {book.MIN_SECONDARY_SKILL_NAME, book.MIN_SECONDARY_SKILL_EXPLAIN});
}

void AvatarDetail::onPageStart() {
    userId = CostumeScreens::userId();
    if (isBook())
        uBook = ZT_LocalData::loadFirst<L_USER_AVATAR_BOOK>({{"AVATAR_ITEM_ID", ItemId}});
    else
        vAvatarItem = ZT_LocalData::loadFirst<L_USER_AVATAR_ITEM>({{"USER_ID", userId}, {"ID", ItemId}});
    // Without a row there is nothing to draw, and shown() would dereference null.
    if (!uBook && !vAvatarItem) return SetEnd(false);

    ZT_Navigation::drawNavigation("CostumeEnhanceDetail", "");
    CardScreens::coverScene(object(), true);
    CardScreens::setLabelText(child("NavigationBar/Text"), shown().title);
    Init();
    drawParts();
}

void AvatarDetail::Init() {
    const Shown values = shown();
    // Must be set before ChangeItemView, which reads isMaxRank to decide whether the second
    // picture is loaded at all.
    isMaxRank = isMaxView = values.isMaxRank;
    CardScreens::show(child("MaxRankPlate"), isMaxRank);
    child("ItemMaxRank")->setActive(isMaxRank);
    ChangeItemView(values.bundle, values.preview(), values.bundle, values.preview());
    showWearers(values.targetSetId);
    showSkills(values);

    CardScreens::show(child("Lock"), !isBook());
    CardScreens::show(child("Cost/LockText"), !isBook());
    // A book row has no lock, so the flag is false there and the parts hidden above stay unused.
    isLock = vAvatarItem && vAvatarItem->FAVORITE == 1;
    LockMarkChange();
    CardScreens::setLabelText(child("Cost/CostTextData"), toText(values.cost));
    // Rank 3 of at most 5 reads "3/5".
    CardScreens::setLabelText(child("Cost/LockText"), vAvatarItem ? format("{0}/{1}", vAvatarItem->RANK, vAvatarItem->MAX_RANK) : Text(""));
    InitLoad();
}

void AvatarDetail::InitLoad() {
    CardScreens::setCaptions(&object(), {{"Cost/CostText", "Costume_CostLabel"},
                                         {"CharacterSelectionWindow/CharacterSelectionWindowText", "Costume_CharacterEquipAble"}});
}

void AvatarDetail::showWearers(int targetSetId) {
    // Characters outside this set keep their icon, but at half brightness.
    const std::vector<int> wearers = get<ZT_AvatarItem>()->GetTargetSetIdToCharacterIds({targetSetId});
    const Ref<Object> grid = child("CharacterSelectionWindow/CharacterSelectionWindowGrid");
    for (int id = int(characterList::Noza); id <= int(characterList::Sadia); ++id) {
        const float light = std::ranges::count(wearers, id) > 0 ? 1 : 0.5f;
        // The child's name joins the two-digit id and the character's name: id 1 gives "Button01",
        // then CHARA_NAME[1], then "Icon". The scene and that table must agree, as the child is
        // used without a check.
        grid->child(format("Button{0:D2}{1}Icon", id, ZT_Def::CHARA_NAME[id]))->get<Image>()->setColor({light, light, light, 1});
    }
}

void AvatarDetail::showSkills(const Shown& values) {
    const auto told = [](const Shown::Skill& skill) { return "< " + skill.name + " > \n " + skill.explain; };
    // A skill with an empty name counts as absent. With neither, the label shows the no-skill text
    // instead of staying blank.
    Text text = "";
    if (!values.first.name.empty()) text += told(values.first);
    if (!values.second.name.empty()) text += "\n\n" + told(values.second);
    CardScreens::setLabelText(child("DiscriptionArea/DiscriptionScroll/Description"), text.empty() ? ZT_CommonText::Get("CostumeDetaiil_NoSkill") : text);
}

// --- the two looks ---

void AvatarDetail::OnItemButtonClick() {
    const Shown values = shown();
    showSkills(values);
    // Only a costume at its highest rank has a second look to switch to; for others the tap ends
    // here, without a sound.
    if (!isMaxRank) return;
    home().playSe_Button(true);
    // The first tap puts the "_Max_Preview" picture into "ItemMaxRank" and the plain one into
    // "Item"; the next tap swaps them, and so on.
    if (isMaxView)
        ChangeItemView(values.bundle, values.preview(), values.bundle, values.maxPreview());
    else
        ChangeItemView(values.bundle, values.maxPreview(), values.bundle, values.preview());
    isMaxView = !isMaxView;
}

void AvatarDetail::ChangeItemView(const Text& path, const Text& name, const Text& maxPath, const Text& maxName) {
    if (isMaxRank) child("ItemMaxRank")->get<ZT_ImageLoader>()->setup_assetBundle(maxPath, maxName);
    child("Item")->get<ZT_ImageLoader>()->setup_assetBundle(path, name);
}

// --- the lock ---

void AvatarDetail::LockMarkChange() {
    child("Lock/LockMark")->get<Image>()->setSprite(Resources::load<Sprite>(isLock ? "Graphics/Avatar/Box/Locked" : "Graphics/Avatar/Box/Unlocked"));
}

void AvatarDetail::OnLockButtonClick() {
    // Drops further taps while a request is under way; _onChangeAvatarItemsApi clears the flag.
    if (std::exchange(isLockButton, true)) return;
    home().playSe_Button(true);
    LockAvatarItems(userId, ItemId);
}

void AvatarDetail::LockAvatarItems(int userId, int itemId) {
    ListOf<U_AVATAR_ITEM> data;
    int favorite = 0;
    // The chained assignment flips the flag in the copy to be sent and keeps the same value for
    // the local row: a FAVORITE of 1 becomes 0, any other value becomes 1.
    for (auto& row : ZT_LocalData::loadData<L_USER_AVATAR_ITEM>({{"USER_ID", userId}, {"ID", itemId}}))
        favorite = data.emplace_back(ZT_AvatarItem::asSent(*row, row->STATUS))->FAVORITE = row->FAVORITE != 1;
    if (!data.empty()) ChangeAvatarItemsApi(data);

    // The full table is loaded because the changed row is saved back as part of it, and gameData()
    // is given the same list.
    const auto items = ZT_LocalData::loadOrEmpty<L_USER_AVATAR_ITEM>();
    const Ref<L_USER_AVATAR_ITEM> item = items->find(&L_USER_AVATAR_ITEM::ID, itemId);
    if (!item) return;
    item->FAVORITE = favorite;
    gameData().listL_UserAvatarItem = items;
    ZT_LocalData::saveData(items);
}

void AvatarDetail::ChangeAvatarItemsApi(const ListOf<U_AVATAR_ITEM>& data) {
    ZT_ApiMng::send(make<ChangeUserAvatarItemAPI>(data, bind(this, &AvatarDetail::_onChangeAvatarItemsApi)));
}

void AvatarDetail::_onChangeAvatarItemsApi(bool bConnect) {
    if (!bConnect) return;
    isLockButton = false;
    // Makes SetEnd sort the list again, as its order may depend on the lock.
    isLockChange = true;
    isLock = !isLock;
    LockMarkChange();
    const Ref<Object> opener = Object::find(Type);
    // The opener may be gone or be another kind of page; only a CostumeListPage is told of the new
    // lock.
    if (CostumeListPage* page = opener ? opener->peek<CostumeListPage>() : nullptr) page->SetLockData(ItemId, isLock);
}

// --- closing ---

void AvatarDetail::OnBackButtonClick() {
    if (std::exchange(isBackButton, true)) return;
    home().playSe_Button(false);
    SetEnd(false);
}

void AvatarDetail::SetEnd(bool) {
    if (const Ref<Object> costumeScene = Object::find(Type)) {
        const Ref<ZT_AvatarList> list = costumeScene->get<ZT_AvatarList>();
        // The exchange stands first so that the flag is cleared even when there is no list to
        // sort. The book shows no locks and is not sorted again.
        if (std::exchange(isLockChange, false) && list && !isBook()) list->setupSort();
        if (list) list->updateAvatarListScrollView();  // or a later sort would jump back to where this was opened
        costumeScene->setPosition(vec3(0));
    }
    isBackButton = false;
    object().destroy();
}
