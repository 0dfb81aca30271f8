/*
 * Raises one costume by a rank. Init loads the costume, turns away one that is already at its
 * highest rank, then asks for the requirements and fetches the pictures. Either reply can lead to
 * InitLoad, which rebuilds the rows from scratch, so the order of arrival does not matter. The
 * button sends the step, OnResult shows the outcome, and closing that window reloads the page for
 * the next rank. Gold, copies and reasons for refusal gather in members that Reload must clear
 * before Init runs again.
 */
#include "avatar/box/AvatarRankupDetail.h"

#include "avatar/box/AvatarList.h"
#include "avatar/costumes/ZT_AvatarItem.h"
#include "avatar/list/CostumeScreens.h"
#include "avatar/list/ZT_AvatarList.h"
#include "avatar/requests/AvatarRequests.h"
#include "avatar/requests/CostumeCode.h"
#include "core/ZT_CommonText.h"
#include "core/ZT_GameMaster.h"
#include "core/ZT_Sound.h"
#include "data/ZT_LocalData.h"
#include "data/records/Player.h"
#include "engine/input/Pointer.h"
#include "engine/object/Tween.h"
#include "engine/ui/Label.h"
#include "engine/ui/controls/ScrollView.h"
#include "home/Home.h"
#include "net/ZT_ApiMng.h"
#include "ui/widgets/ZT_ImageLoader.h"

REGISTER(AvatarRankupDetail)

namespace {
// onWindowClick compares the first name to know that the page must be reloaded.
constexpr char rankUpResultWindow[] = "RankUpResult", rankUpErrorWindow[] = "RankUpError";

Text rankUpRefusal(int code) {
    using ZT_CommonText::Get;
    switch (code) {
        case CostumeCode::noMaterial: return Get("CostumeErrCodeNonMaterial");
        case CostumeCode::noGold: return Get("Message_NonGP");
        case CostumeCode::overCost: return Get("CostumeErrCodeOverCost");
        case CostumeCode::highestRank: return Get("CostumeErrCodeMaxRank");
        case CostumeCode::isWorn: return Get("CostumeErrCodeIsWear");
        case CostumeCode::isLocked: return Get("CostumeErrCodeIsFavorite");
        case CostumeCode::outOfDate: return Get("Message_PlzDoRetry");
        // A code not listed above falls to the general text with its number added, so it can still
        // be told apart.
        default: return Get("CostumeErrCodeRankUpNg") + "ErrorCode : " + toText(code);
    }
}

// Moves the list back into view and has it set its end tap again, since this page had taken the
// footer. The result is null when the list's object is gone.
Ref<ZT_AvatarList> bringListBack(const Ref<Object>& page) {
    if (!page) return {};
    page->setPosition(vec3(0));
    const Ref<ZT_AvatarList> list = page->get<ZT_AvatarList>();
    if (list) list->SetEndTap();
    return list;
}
}  // namespace

void AvatarRankupDetail::wake() {
    // The list may be missing, so later uses check this reference for null.
    avatarEnhanceObj = Object::find("AvatarRankup");
    RankUpExplainWindowObj = child("RankUpExplainWindow");
    // The pattern row: addRow copies it into tableObj for each requirement that is shown.
    MaterialWindowObj = CardScreens::part(object(), "MaterialWindow");
    tableObj = CardScreens::part(object(), "Table");
}

void AvatarRankupDetail::takeFooter() { CardScreens::takeFooter(bind(this, &AvatarRankupDetail::OnEndTap)); }

void AvatarRankupDetail::Init() {
    takeFooter();
    if (const Ref<U_STATUS> status = ZT_LocalData::loadFirst<U_STATUS>()) userId = status->USER_ID, avatarCost = status->AVATAR_COST_MAX;
    // ItemId must name a costume that the player owns, as the row is read right away.
    vAvatarItem = object().getOrAdd<ZT_AvatarItem>()->GetUserAvatarItem(ItemId);
    // Reload comes through here too, so this also ends the page when a step has just reached the
    // highest rank.
    if (vAvatarItem->RANK == vAvatarItem->MAX_RANK)
        return refuse(ZT_CommonText::Get("CostumeEnhanceDetail_MaxRankTitle"), "CostumeEnhanceDetail_MaxRank");
    // Kept for OnRankUpButton, so the step is requested from the same rank as the requirements on
    // show.
    rank = vAvatarItem->RANK;
    RequireRankUpMaterialList(ItemId, vAvatarItem->AVATAR_ITEM_ID, rank);
    GetAssetBundleMaterial();
}

void AvatarRankupDetail::GetAssetBundleMaterial() { CostumeScreens::fetchMaterials(this, bind(this, &AvatarRankupDetail::InitLoad)); }

void AvatarRankupDetail::Reload() {
    // Sums and flags must be reset first: the requirement reply adds to rankUpGolds with += and to
    // the flags with |=, so old values would spill into the next rank.
    rankUpGolds = 0;
    userMaterials.clear(), userItemCnt.clear(), rankUpDatas.clear();
    isCostOver = isFavorite = isWear = false;
    removeRows();
    // Sets the page aside at x = 1000; StartToEnhanceDetail slides it back to 0 once the view is
    // rebuilt.
    object().setPosition({1000, 0, 0});
    Init();
    if (avatarEnhanceObj && avatarEnhanceObj->get<AvatarList>()) {
        const Ref<ZT_AvatarList> list = avatarEnhanceObj->get<ZT_AvatarList>();
        list->start();
        list->Init();
    }
    // The footer is taken again after the list has been started afresh, unless Init has ended this
    // page at the highest rank.
    if (!object().destroyed()) takeFooter();
}

// --- what the next rank takes ---

void AvatarRankupDetail::RequireRankUpMaterialList(int itemId, int avatarItemId, int rank) {
    ZT_ApiMng::send(make<RequireRankUpMaterialListAPI>(itemId, avatarItemId, rank, bind(this, &AvatarRankupDetail::_onRequireRankUpMaterialListAPI)));
}

void AvatarRankupDetail::_onRequireRankUpMaterialListAPI(bool bConnect) {
    if (!bConnect) return;  // the stored rows are those of another costume
    const auto rows = ZT_LocalData::loadOrEmpty<Requirement>();
    rankUpDatas.assign(rows->begin(), rows->end());
    // Without requirements there is nothing to check the player's stock against, so the button
    // stays shut and no rows are built.
    if (rankUpDatas.empty()) return SetExecButton(false);
    std::vector<int> materialIds;
    // One pass sorts the rows by type: gold is summed, the next cost is tested against the
    // wearers, and material ids are collected for a single lookup. Copies of costumes are counted
    // under the row's index, by which addRow reads them back.
    for (size_t i = 0; i < rankUpDatas.size(); ++i) {
        const Requirement& row = *rankUpDatas[i];
        if (row.RANK_UP_TYPE == RankUpType::GOLD) rankUpGolds += row.MATERIAL_NUM;
        if (row.RANK_UP_TYPE == RankUpType::COST) isCostOver |= wouldCostTooMuch(row.MATERIAL_NUM);
        if (row.RANK_UP_TYPE == RankUpType::MATERIAL && row.MATERIAL_NUM > 0) materialIds.push_back(row.MATERIAL_ID);
        if (row.RANK_UP_TYPE == RankUpType::AVATAR_ITEM && row.MATERIAL_NUM > 0) userItemCnt.set(i, countCopies(row));
    }
    // If a material comes up twice, the first row is kept.
    for (auto& material : get<ZT_AvatarItem>()->GetUserAvatarMaterials(materialIds))
        if (!userMaterials.has(material->MATERIAL_ID)) userMaterials.set(material->MATERIAL_ID, material);
    InitLoad();
}

bool AvatarRankupDetail::wouldCostTooMuch(int nextCost) const {
    // A costume that nobody wears adds to no character's cost, so raising it cannot break the
    // limit.
    if (vAvatarItem->STATUS != ZT_AvatarItem::AVATAR_ITEM_ON) return false;
    // With a limit of 50, a wearer at 48, and a costume that goes from 10 to 13, the new total is
    // 48 - 10 + 13 = 51, which is too much. A total of exactly 50 would pass.
    for (auto& wearer : get<ZT_AvatarItem>()->GetUserAvatars(userId, ItemId, vAvatarItem->AVATAR_ITEM_TYPE))
        if (avatarCost < wearer->AVATAR_COSTS - vAvatarItem->ITEM_COST + nextCost) return true;
    return false;
}

int AvatarRankupDetail::countCopies(const Requirement& requirement) {
    int usable = 0;
    bool hasLocked = false, hasWorn = false;
    for (auto& copy : get<ZT_AvatarItem>()->GetAvatarItemByAvatarItemIdRank(requirement.MATERIAL_ID, requirement.MATERIAL_RANK, false)) {
        // The costume that is being raised cannot be spent on itself.
        if (copy->ID == ItemId) continue;
        const bool isLocked = copy->FAVORITE == 1, isWorn = copy->STATUS == ZT_AvatarItem::AVATAR_ITEM_ON;
        hasLocked |= isLocked, hasWorn |= isWorn;
        usable += !isLocked && !isWorn;
    }
    // The reasons are noted only when copies fall short. Of three copies, one locked, one worn and
    // one free, a need of 2 sets both flags, while a need of 1 sets neither.
    if (usable < requirement.MATERIAL_NUM) isFavorite |= hasLocked, isWear |= hasWorn;
    return usable;
}

// --- the view ---

void AvatarRankupDetail::InitLoad() {
    // Replies come in later, and the page may have been closed or refused by then.
    if (object().destroyed()) return;
    removeRows();
    // Until the requirements arrive the list is empty, which keeps the button shut.
    bool isAllowed = !rankUpDatas.empty();
    // &= does not short-circuit, so the remaining rows are still built after one has fallen short.
    for (size_t i = 0; i < rankUpDatas.size(); ++i) isAllowed &= addRow(i);
    SetRankUpItemData(vAvatarItem->ITEM_NAME, vAvatarItem->RANK, vAvatarItem->RANK + 1, rankUpGolds, isAllowed);
    // The page is refused only if copies are held back by being worn or locked, and worn is named
    // first. A plain shortage leaves the page open, with the button shut and the lacking rows
    // marked.
    if (!isAllowed && (isWear || isFavorite))
        return refuse(ZT_CommonText::Get("Attention"), isWear ? "CostumeErrCodeRecycleIsSetOn" : "CostumeErrCodeRecycleIsLock");

    CardScreens::setCaptions(&object(), {{"NavigationBar/Text", "Title_CostumeEnhance"},
                                         {"ButtonExecRankUp/Text", "CostumeRankUp"},
                                         {"CostumeStrengthenTextBackground/LabelTextColomn01", "CostumeMaterial"},
                                         {"CostumeStrengthenTextBackground/LabelTextColomn02", "Needs"},
                                         {"CostumeStrengthenTextBackground/LabelTextColomn03", "Count"}});
    CardScreens::setCaptions(RankUpExplainWindowObj, {{"TextArea02ClotherRank/01ClotherRankText", "CostumeRank"}});
    RankUpExplainWindowObj->child("Preview")->get<ZT_ImageLoader>()->setup_assetBundle(lower(vAvatarItem->ICON_ASSET_PATH),
                                                                                      toText(vAvatarItem->AVATAR_ITEM_ID) + "_Preview");
    StartToEnhanceDetail();
    tableObj->getAbove<ScrollView>()->setVerticalPosition(1);
}

void AvatarRankupDetail::removeRows() {
    // The member is emptied before the rows are destroyed, so it holds no reference to a dead row.
    for (auto& row : std::exchange(rankUpObj, {})) row->destroy();
}

bool AvatarRankupDetail::addRow(size_t index) {
    const Requirement& wanted = *rankUpDatas[index];
    const int type = wanted.RANK_UP_TYPE;
    // These rows are not listed and count as met, so they do not shut the button. The cost is
    // checked when the button is pressed, and a lack of gold is told from the result code.
    if (wanted.MATERIAL_NUM < 1 || type == RankUpType::GOLD || type == RankUpType::COST || type == RankUpType::AVATAR_RECYCLE) return true;
    Object& row = *rankUpObj.emplace_back(MaterialWindowObj->copy(tableObj));
    // The copy is already in rankUpObj, so numbering starts at 1: "MaterialWindow001".
    row.setName(format("MaterialWindow{0:D3}", rankUpObj.size()));
    row.setActive(true);
    int owned = 0, needed = wanted.MATERIAL_NUM;
    if (type == RankUpType::MATERIAL) {
        if (const auto material = userMaterials.get(wanted.MATERIAL_ID)) owned = material->MATERIAL_CNT;
        SetItemRecord(row, wanted.MATERIAL_ASSET_PATH, wanted.MATERIAL_ASSET_NAME, wanted.MATERIAL_NAME, owned, needed, 0);
    } else if (type == RankUpType::AVATAR_ITEM) {
        // Read by index and not by item, matching how the reply stored it.
        owned = userItemCnt.get(index);
        const Text icon = CostumeScreens::iconName(wanted.MATERIAL_ID, wanted.MATERIAL_RANK == wanted.MAX_RANK);
        SetItemRecord(row, wanted.ICON_ASSET_PATH, icon, wanted.ITEM_NAME, owned, needed, 0);
    } else {
        // Any other type gives a blank row that counts as met: needed becomes 0 within the call,
        // and the return below compares 0 with 0.
        SetItemRecord(row, "", "", "", owned, needed = 0, 0);
    }
    return owned >= needed;
}

void AvatarRankupDetail::SetItemRecord(Object& row, const Text& path, const Text& sprite, const Text& name, int owned, int needed, int rank) {
    CostumeScreens::showPicture(row.child("MaterialImage"), path, sprite);
    CardScreens::setLabelText(row.child("01MaterialNameText"), name);
    CardScreens::setLabelText(row.child("02MaterialRequiredText"), toText(needed));
    CardScreens::setLabelText(row.child("03MaterialYouOwnedText"), toText(owned));
    CardScreens::show(row.child("Lacking"), owned < needed);
    // A rank of 0 hides the rank mark; addRow passes 0 for all its rows.
    CardScreens::show(row.child("MaterialRank"), rank != 0);
    CardScreens::setLabelText(row.child("MaterialRank/Text"), toText(rank));
}

void AvatarRankupDetail::SetRankUpItemData(const Text& name, int current, int next, int gold, bool isAllowed) {
    using ZT_CommonText::Get;
    const auto write = [this](const char* label, const Text& text) { CardScreens::setLabelText(CardScreens::part(object(), label), text); };
    write("RequiredGPText", Get("Needs") + Get("Gold") + " : " + toText(gold));
    write("ClothesNameText", name);
    write("02CurrentRankText", toText(current));
    write("03NextRankText", toText(next));
    SetExecButton(isAllowed);
}

void AvatarRankupDetail::SetExecButton(bool isEnabled) { child("ButtonExecRankUp")->get<Button>()->setInteractable(isEnabled); }

/// Its button spends at once, and comes in where costumes of the list lay.
void AvatarRankupDetail::StartToEnhanceDetail() {
    // Only x is moved, which undoes the offset set by Reload.
    Tween::move(&object(), vec3(0), {.time = 0.2f, .ease = Ease::expoOut, .axes = Axes::x});
    Pointer::ignoreRepeats();
}

// --- the step ---

void AvatarRankupDetail::OnRankUpButton() {
    using ZT_CommonText::Get;
    object().getAbove<Home>()->playSe_Button(true);
    // addRow lets cost rows pass, so the button can be live although the limit would be exceeded;
    // the player is told why here, and no request is sent.
    if (isCostOver) return refuse(Get("Costume_CostLabel") + Get("Over"), "CostumeErrCodeOverCost");
    RankUpAvatarItemApi(ItemId, rank);
}

void AvatarRankupDetail::RankUpAvatarItemApi(int itemId, int rank) {
    ZT_ApiMng::send(make<RankUpAvatarItemAPI>(itemId, rank, bind(this, &AvatarRankupDetail::_onRankUpAvatarItemAPI)));
}

void AvatarRankupDetail::_onRankUpAvatarItemAPI(bool bConnect) {
    // OnResult reads a shared error code, so it runs only after a reply that connected.
    if (bConnect) OnResult();
}

void AvatarRankupDetail::OnResult() {
    using ZT_CommonText::Get;
    const int code = ZT_GameMaster::getInstance().nAvatarItemErrCode;
    if (code == 0) {
        ZT_Sound::loadPlayCharaSE("vo_costume_change");
        // Home is told to reload the avatar only when the step succeeded.
        object().getAbove<Home>()->bReloadAvatar = true;
    }
    // Success and failure share one window name, so closing either makes onWindowClick reload the
    // page from the stored costume.
    ZT_WindowMng::tell(rankUpResultWindow, Get("Costume_Enhance") + Get(code == 0 ? "Success" : "Error"),
                       code == 0 ? Get("Costume_EnhanceSeuccess") : rankUpRefusal(code), bind(this, &AvatarRankupDetail::onWindowClick),
                       "OK", false);
}

void AvatarRankupDetail::onWindowClick(const Ref<Object>& go, ZT_WindowMng::E_BTN_TYPE) {
    // The name is read before closeWindow, after which the window may be gone.
    const Text name = go->name();
    if (name == rankUpResultWindow || name == "Message_NoSelectCard") ZT_WindowMng::closeWindow(0);
    if (name != rankUpResultWindow) return;
    // Must come before Reload, which may destroy this page when the highest rank is reached.
    object().getAbove<Home>()->UpdateUserStatus();
    Reload();
}

// --- leaving ---

void AvatarRankupDetail::DisplayDialog(const Text& title, const Text& message) {
    // The handler keeps its own reference to the list and is bound to Home, because refuse()
    // destroys this page while the window is still open.
    const auto onClick = [page = avatarEnhanceObj](const Ref<Object>&, ZT_WindowMng::E_BTN_TYPE) {
        ZT_WindowMng::closeWindow(0);
        bringListBack(page);
    };
    ZT_WindowMng::tell(rankUpErrorWindow, title, message, bind(object().getAbove<Home>().get(), onClick), "OK", false);
}

void AvatarRankupDetail::refuse(const Text& title, const char* messageId) {
    // The window is opened first, since DisplayDialog reaches Home through this page's object and
    // SetEnd destroys it.
    DisplayDialog(title, ZT_CommonText::Get(messageId));
    SetEnd(false);
}

void AvatarRankupDetail::SetEnd(bool) {
    if (const Ref<Object> list = Object::find(Type)) list->setPosition(vec3(0));
    object().destroy();
}

void AvatarRankupDetail::OnBackButtonClick() {
    if (std::exchange(isBackButton, true)) return;
    object().getAbove<Home>()->playSe_Button(false);
    SetEnd(false);
    // Going back also sets up the list anew, whereas closing a refusal only brings it back into
    // view.
    if (const Ref<ZT_AvatarList> list = bringListBack(avatarEnhanceObj)) list->setupAvatarList();
}

void AvatarRankupDetail::OnEndTap(const Text&) {
    // The footer may still hold this callback after the page has gone, so a late tap is ignored.
    if (object().destroyed()) return;
    SetEnd(false);
    // Leaving by the footer takes the list away too, while the back button returns to it.
    if (avatarEnhanceObj) avatarEnhanceObj->destroy();
}
