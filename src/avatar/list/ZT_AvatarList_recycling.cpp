// From the selection to what it was turned into: the question, the request, the result, and the list afterwards.
#include "avatar/costumes/ZT_AvatarItem.h"
#include "avatar/list/CostumeScreens.h"
#include "avatar/list/ZT_AvatarList.h"
#include "avatar/requests/AvatarRequests.h"
#include "avatar/requests/CostumeCode.h"
#include "core/ZT_CommonText.h"
#include "core/ZT_GameMaster.h"
#include "data/ZT_LocalData.h"
#include "data/records/Replies.h"
#include "engine/input/Pointer.h"
#include "engine/ui/controls/ScrollView.h"
#include "home/Home.h"
#include "net/ZT_ApiMng.h"

namespace {
// This code doesn't stop the flow: ResultRecycle shows a message for it, and the click on that
// message leads on to the result, just as done does without one.
constexpr int recycledOverLimit = 100;
// onWindowClick tells the two windows apart by these names, so the name handed to
// ZT_WindowMng::tell and the one compared there have to stay the same.
constexpr char limitWindow[] = "RecycleResult", refusalWindow[] = "RecycleError";
}  // namespace

// Writes the fixed captions once and hides the three views of the recycling. Without the
// confirmation dialog it returns before hiding anything, so the other two views stay as they are.
void ZT_AvatarList::InitLoadView() {
    if (!RecycleConfirmDialogClusterObj) return;
    CardScreens::setCaptions(RecycleConfirmDialogClusterObj->child("RecycleConfirmDialog"),
                             {{"Label01RecyleDialogTitle", "Costume_Recycle_MessageConfirmation"},
                              {"Label02RecyleDialogMessage", "Costume_Recycle_DialogMessage"},
                              {"Button01Cancel/Text", "Cancel"},
                              {"Button02OK/Text", "OK"}});
    for (auto& view : {TapGuardObj, RecycleResultDialogClusterObj, RecycleConfirmDialogClusterObj}) CardScreens::show(view, false);
}

// --- the question ---

void ZT_AvatarList::OnRecycleViewButton() {
    // An empty selection opens nothing; OnRecycleButton has the same guard before it sends.
    if (SelectedUserAvatarList.empty()) return;
    CardScreens::show(TapGuardObj, true);
    CardScreens::show(RecycleConfirmDialogClusterObj, true);
    Pointer::ignoreRepeats();
    // The pictures come from the item rows looked up for the selected ids, because SetSelectItems
    // needs rank and asset path and the selection is kept as UserAvatar.
    SetSelectItems(*object().getOrAdd<ZT_AvatarItem>()->GetAvatarItemsData(CostumeScreens::userId(), selectedIds(), true));
}

// Fills the fixed grid of RECYCLE_LIMIT_NUM slots; rows beyond that number are not drawn. An empty
// list therefore serves to wipe the grid, as InitRecycleConfirmDialogCluster does.
void ZT_AvatarList::SetSelectItems(const ListOf<L_USER_AVATAR_ITEM>& rows) {
    const Ref<Object> grid = CardScreens::part(object(), "GridforCostumeThumbnails");
    for (size_t i = 0; grid && i < RECYCLE_LIMIT_NUM; ++i) {
        // Slots are named from 01 while i starts at 0: i = 0 is CostumeThumbnail01 and i = 9 is
        // CostumeThumbnail10.
        const Ref<Object> slot = grid->child(format("CostumeThumbnail{0:D2}", i + 1));
        // Slots past the last row get the empty card, otherwise pictures of an earlier, larger
        // selection would remain. With 3 rows that is slot 04 onwards.
        if (i >= rows.size())
            CostumeScreens::showPicture(slot, UIAssetPath, "_UI_CardShadow_S");
        else
            CostumeScreens::showPicture(slot, rows[i]->ICON_ASSET_PATH,
                                        CostumeScreens::iconName(rows[i]->AVATAR_ITEM_ID, rows[i]->RANK == rows[i]->MAX_RANK));
    }
}

void ZT_AvatarList::InitRecycleConfirmDialogCluster(const Ref<Object>& view) {
    // The grid is wiped before the dialog is hidden, so the next opening doesn't start with the
    // old pictures.
    SetSelectItems({});
    CardScreens::show(view, false);
}

// Closes the question but leaves SelectedUserAvatarList alone, so the player returns to the list
// with the same costumes selected.
void ZT_AvatarList::OnRecycleCancelButton() {
    CardScreens::playClick();
    InitRecycleConfirmDialogCluster(RecycleConfirmDialogClusterObj);
    CardScreens::show(TapGuardObj, false);
}

// --- the request ---

void ZT_AvatarList::OnRecycleButton() {
    if (SelectedUserAvatarList.empty()) return;
    CardScreens::playClick();
    // The ids are collected into a list of their own for the request. The dialog closes right
    // after, without waiting for the reply, and the selection itself lasts until the list is
    // reloaded.
    RankUpAvatarItemApi(selectedIds());
    CardScreens::show(TapGuardObj, false);
    CardScreens::show(RecycleConfirmDialogClusterObj, false);
}

// Sends the recycling request, whatever the name says; the reply goes to _onRecycleAvatarItemAPI.
void ZT_AvatarList::RankUpAvatarItemApi(const std::vector<int>& ids) {
    ZT_ApiMng::send(make<RecycleAvatarItemAPI>(ids, bind(this, &ZT_AvatarList::_onRecycleAvatarItemAPI)));
}

void ZT_AvatarList::_onRecycleAvatarItemAPI(bool bConnect) {
    // Nothing is undone here: OnRecycleButton has already closed the dialog and lifted the veil,
    // and the selection is still in place for another try.
    if (!bConnect) return;
    CardScreens::show(TapGuardObj, true);  // the cells are of costumes that are gone, and the pictures may take a while
    CostumeScreens::fetchMaterials(this, bind(this, &ZT_AvatarList::ResultRecycle));
}

// Runs after the materials have been fetched and chooses by the code in ZT_GameMaster: done goes
// straight to the result, the limit goes there by way of a message, and other codes end in a
// refusal that leaves list and selection untouched.
void ZT_AvatarList::ResultRecycle() {
    using ZT_CommonText::Get;
    CardScreens::show(TapGuardObj, false);
    const auto tell = [this](const Text& window, const Text& message) {
        const auto onClick = bind(this, &ZT_AvatarList::onWindowClick);
        ZT_WindowMng::tell(window, Get("Costume_Recycle"), message, onClick, "OK", window == refusalWindow);
    };
    switch (const int code = ZT_GameMaster::getInstance().nAvatarErrCode) {
        case CostumeCode::done: return showResult();
        case recycledOverLimit: return tell(limitWindow, Get("Message_QuestClear_SystemLimitOver"));
        case CostumeCode::isWorn: return tell(refusalWindow, Get("CostumeErrCodeRecycleIsSetOn"));
        case CostumeCode::isLocked: return tell(refusalWindow, Get("CostumeErrCodeRecycleIsLock"));
        // A code without a text of its own is appended as a number, so that the player can report
        // it.
        default: return tell(refusalWindow, Get("CostumeErrCodeRecycleNG") + " ErrorCode : " + toText(code));
    }
}

// Both windows share this handler. A refusal is just closed; the limit message is closed first and
// then followed by the result, since the costumes have been recycled in that case.
void ZT_AvatarList::onWindowClick(const Ref<Object>& go, ZT_WindowMng::E_BTN_TYPE) {
    const Text name = go->name();
    if (name == limitWindow || name == refusalWindow) ZT_WindowMng::closeWindow(0);
    if (name == limitWindow) showResult();
}

// --- the result ---

void ZT_AvatarList::showResult() {
    // The list may be null, and Success takes a reference, so an empty list stands in for it.
    const Items items = ZT_GameMaster::getInstance().listU_AvatarItem;
    Success(items ? *items : ListOf<L_USER_AVATAR_ITEM>(), *ZT_LocalData::loadOrEmpty<L_USER_AVATAR_MATERIAL>(),
            *ZT_LocalData::loadOrEmpty<INT_LIST>(), *ZT_LocalData::loadOrEmpty<CNT_LIST>());
}

void ZT_AvatarList::Success(const ListOf<L_USER_AVATAR_ITEM>& items, const ListOf<L_USER_AVATAR_MATERIAL>& materials,
                            const ListOf<INT_LIST>& amounts, const ListOf<CNT_LIST>& counts) {
    // With nothing gained to list, or no dialog to list it in, the result is skipped, but the
    // costumes still have to be read again.
    if ((amounts.empty() && counts.empty()) || !RecycleResultDialogClusterObj) return doReload();
    SetResultView();
    // Adds a row for one of the plain amounts, which lie at fixed places in the list and keep
    // their number in KEY. A list too short for the place, or a KEY of 0, gives no row; a KEY of
    // 500 with the unit GP reads "500GP".
    const auto addValue = [&](size_t place, const char* sprite, const char* nameId, const char* unit) {
        if (place < amounts.size() && amounts[place]->KEY > 0)
            SetResultViewDetail(*InstantiateResultObject(), UIAssetPath, sprite, ZT_CommonText::Get(nameId), amounts[place]->KEY, true, unit);
    };
    // Rows appear in the order in which they are added: stones, costumes, materials, then the two
    // kinds of points.
    addValue(INT_LIST_STONE, "_UI_Item_NozaCoin_L", "Stone", "");
    for (auto& item : items)
        if (item->ENABLE == 1)
            SetResultViewDetail(*InstantiateResultObject(), item->ICON_ASSET_PATH,
                                CostumeScreens::iconName(item->AVATAR_ITEM_ID, item->RANK == item->MAX_RANK), item->ITEM_NAME, 1, false, "");
    if (materials.find(&L_USER_AVATAR_MATERIAL::ENABLE, 1))
        for (auto& material : materials)
            if (const Ref<CNT_LIST> gained = counts.find(&CNT_LIST::ID, material->ID); gained && gained->CNT != 0)
                SetResultViewDetail(*InstantiateResultObject(), material->ASSET_PATH, material->ASSET_NAME, material->MATERIAL_NAME,
                                    gained->CNT, false, "");
    addValue(INT_LIST_YELL_POINT, "_UI_Item_YellP_L", "YellP", "");
    addValue(INT_LIST_GOLD, "_UI_Item_GP_L", "Gold", "GP");
    CardScreens::show(TapGuardObj, false);  // the result has a veil of its own
    CardScreens::show(RecycleConfirmDialogClusterObj, false);
    SetScrollBarValue();
}

void ZT_AvatarList::SetResultView() {
    using ZT_CommonText::Get;
    // Success has made sure that the dialog exists, so it is not checked again here.
    RecycleResultDialogClusterObj->setActive(true);
    const Ref<Object> dialog = RecycleResultDialogClusterObj->child("RecycleResultDialog");
    setLabelText(dialog->child("Label01RecyleDialogTitle"), Get("Costume_RecycleShortName") + Get("Result"));
    setLabelText(dialog->child("ButtonOK/Text"), Get("OK"));
}

// Copies the template row into the grid and records its name in ResultItemNames, by which
// _onGetUserAvatarItemAPI later finds and destroys it. A row made in another way would stay for
// the next result.
Ref<Object> ZT_AvatarList::InstantiateResultObject() {
    const Ref<Object> row = RecycleInsentiveClusterObj->copy(GridForStoreTheResultObj);
    // The size is read before the name is appended, so the first row is number 001 and not 002.
    row->setName(ResultItemNames.emplace_back(format("RecycleInsentiveCluster{0:D3}", ResultItemNames.size() + 1)));
    row->setActive(true);
    return row;
}

// Chooses between two layouts of the same row: a value, such as "500GP", stands alone in
// Label4Value, while a counted thing shows the dots and its number with the common unit.
void ZT_AvatarList::SetResultViewDetail(Object& row, const Text& path, const Text& sprite, const Text& name, int amount, bool isValue,
                                        const Text& unit) {
    CostumeScreens::showPicture(row.child("MaterialImage"), path, sprite);
    // Labels that don't belong to the chosen layout are written too, but hidden, so both cases run
    // through the same four lines.
    const auto write = [&](const char* label, const Text& text, bool isShown) {
        setLabelText(row.child(label), text);
        CardScreens::show(row.child(label), isShown);
    };
    write("Label1MaterialName", name, true);
    write("Label2threeDots", ZT_CommonText::Get("ThreeDots"), !isValue);
    write("Label3Amount", toText(amount) + ZT_CommonText::Get("Unit_Number"), !isValue);
    write("Label4Value", toText(amount) + unit, isValue);
}

Routine ZT_AvatarList::SetScrollBarValue() {
    // Waits until the frame ends, when Success has added its rows, before it moves the scroll
    // position.
    co_await endOfFrame();
    GridForStoreTheResultObj->getAbove<ScrollView>()->setVerticalPosition(1);
}

// --- the list afterwards ---

void ZT_AvatarList::OnResultButton() {
    CardScreens::playClick();
    // The result stays on the screen until the reply arrives; it is _onGetUserAvatarItemAPI that
    // closes it.
    doReload();
}

void ZT_AvatarList::doReload() { ZT_ApiMng::send(make<GetUserAvatarItemAPI>(bind(this, &ZT_AvatarList::_onGetUserAvatarItemAPI))); }

void ZT_AvatarList::_onGetUserAvatarItemAPI(bool bConnect) {
    // Without a reply the result and its rows are kept, so the button can be pressed again.
    if (!bConnect) return;
    // The exchange empties the list of names before the rows go, so the next result counts from
    // 001 again.
    for (auto& name : std::exchange(ResultItemNames, {}))
        if (const Ref<Object> row = GridForStoreTheResultObj->child(name)) row->destroy();
    for (auto& view : {TapGuardObj, RecycleResultDialogClusterObj, RecycleConfirmDialogClusterObj}) CardScreens::show(view, false);
    // Done before the rows are loaded anew, while the cells still belong to the old list;
    // otherwise recycled costumes would stay in the selection and their ids would be sent again.
    ClearSelectedAvatars();
    SetAvatarSellSelectValue(0);
    if (const Ref<Home> home = object().getAbove<Home>()) home->UpdateUserStatus();
    loadRows();
    Init();
}
