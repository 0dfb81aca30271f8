/*
 * Runs the costume list from its first frame to its end: it finds the parts of the page, reads the
 * tables, filters and sorts, and fills header and footers. `start` chooses the sort record and
 * gives the table its row count; the cells then call `Init`, which collects them and goes on to
 * `setupSort`. That builds `ShowAvatarList`, whose index is the number of the cell that shows the
 * costume, and then has the cells drawn. List type and scene are both asked when a case is chosen,
 * so they have to be set together through `setType` before `start`.
 */
#include "avatar/list/ZT_AvatarList.h"

#include "avatar/costumes/ZT_AvatarItem.h"
#include "avatar/list/AvatarBoxSortMenu.h"
#include "core/AssetBundleMng.h"
#include "core/GX_Sprite.h"
#include "core/ZT_CommonText.h"
#include "data/ZT_GameData.h"
#include "data/ZT_LocalData.h"
#include "data/records/Player.h"
#include "engine/ui/controls/ScrollView.h"
#include "ui/widgets/GX_wxUtility.h"
#include "ui/windows/ZT_IconConnect.h"

REGISTER(ZT_AvatarList)

namespace {
struct ListKind {
    const char* name;
    SceneNames scene;
    const char* title;  // after "Title_"
};
// Indexed by the number of the list type, so the rows must stay in the order of `AvatarListType`:
// `AvatarRankup` is 3 and finds "CostumeEnhance". A null title makes `Init` leave the navigation
// bar's caption alone.
constexpr ListKind listKinds[] = {{"AvatarBook", SceneNames::AvatarBook, "CostumeBook"},
                                  {"AvatarBox", SceneNames::AvatarBox, "CostumeBox"},
                                  {"AvatarChange", SceneNames::AvatarChange, nullptr},
                                  {"AvatarRankup", SceneNames::AvatarRankup, "CostumeEnhance"},
                                  {"AvatarRecycle", SceneNames::AvatarRecycle, "CostumeRecycle"}};

// A held table without rows counts as missing, so the stored one is read instead.
template <class T>
Ref<ListOf<T>> heldOrStored(const Ref<ListOf<T>>& held) {
    return held && !held->empty() ? held : ZT_LocalData::loadOrEmpty<T>();
}

/// Tells of any row of a costume whether it is for these characters and one of these parts.
auto costumeFilter(ZT_AvatarItem& model, const AvatarBoxSort& sort, std::vector<int> parts) {
    // No match must not mean no filter: an empty list becomes {0}, and then only rows with a 0 in
    // that column pass.
    std::vector<int> sets = model.GetCharactarIdToTargetSetIds(CostumeOrder::characters(sort));
    if (sets.empty()) sets = {0};
    if (parts.empty()) parts = {0};
    // Both lists are captured by value because they end with this function while the filter lives
    // on. The row type is left open, as the same test runs over the player's costumes, the master
    // table and the book.
    return [sets, parts](const auto& row) {
        return std::ranges::count(sets, row->TARGET_SET_ID) > 0 && std::ranges::count(parts, row->AVATAR_ITEM_TYPE) > 0;
    };
}
}  // namespace

const char* ZT_AvatarList::nameOf(AvatarListType type) { return listKinds[int(type)].name; }

void ZT_AvatarList::setType(AvatarListType type) {
    eAvatarListType = type;
    cSceneName = listKinds[int(type)].scene;
    sSceneName = nameOf(type);
}

CostumeListPage* ZT_AvatarList::changePage() const {
    return cSceneName == SceneNames::AvatarChange ? object().peek<CostumeListPage>() : nullptr;
}

// --- life ---

void ZT_AvatarList::wake() {
    AvatarTableObj = CardScreens::part(object(), "AvatarTable");
    if (AvatarTableObj) UiScrollView = AvatarTableObj->getAbove<ScrollView>();
    if (const Ref<Object> bar = CardScreens::part(object(), "AvatarListScrollbar")) uiScrollBar = bar->get<ScrollBar>();
    noAvatarDialog = CardScreens::part(object(), "NoAvatarDialog");
    AvatarInfoFooter = CardScreens::part(object(), "AvatarInfoFooter");
    AvatarSelectFooter = CardScreens::part(object(), "AvatarSelectFooter");
    AvatarSellFooter = CardScreens::part(object(), "AvatarSellFooter");
    RecycleConfirmDialogClusterObj = child("RecycleConfirmDialogCluster");
    RecycleResultDialogClusterObj = child("RecycleResultDialogCluster");
    GridForStoreTheResultObj = CardScreens::part(object(), "GridForStoreTheResult");
    RecycleInsentiveClusterObj = CardScreens::part(object(), "RecycleInsentiveCluster");
    // A page without the confirm dialog needs neither the tap guard nor the canvases, so
    // `TapGuardObj` stays null there.
    if (!RecycleConfirmDialogClusterObj) return;
    // These lie in front of the scene's header and footer, which the page lies behind.
    TapGuardObj = child("TapGuard");
    // The guard comes first and gets the lowest order, below both dialogs. The number goes up only
    // for parts that exist: with all three it is 1, 2, 3, without a guard the dialogs get 1 and 2.
    for (int order = 1; auto& part : {TapGuardObj, RecycleConfirmDialogClusterObj, RecycleResultDialogClusterObj})
        if (part) GX_wxUtility::addCanvas(*part, true, order++);
}

/// The cells come right after this and call `Init`.
void ZT_AvatarList::start() {
    ZT_IconConnect::draw();
    if (cSceneName != SceneNames::AvatarChange) SetEndTap();
    chooseSortRecord();
    if (cSceneName == SceneNames::AvatarBook && lAvatarItemBooks.empty()) GetAvatarItemBook();
    InitLoadView();
    // With the temporary move forgotten, the next `Init` clears the selection if the opener asked
    // for that, and the old scroll position isn't restored.
    IsSelectAvatarLimit = IsTempMoveScene = false;
    loadRows();
    // `Init` collects cells only while this list is empty, so a repeated start has to empty it or
    // the old cells would be kept.
    AvatarSpriteComponentList.clear();
    setLabelText(noAvatarDialog, ZT_CommonText::Get("Message_NoAvatar"));
    if (!IsShowAvatarSellFooter) CardScreens::show(CardScreens::part(object(), "AvatarSellConfirmDialog"), false);
    loadAvatarModelAsset();
    ZT_IconConnect::hide();
}

void ZT_AvatarList::Init() {
    isAllowClick = true;
    if (const char* title = listKinds[int(eAvatarListType)].title)
        setLabelText(child("NavigationBar/Text"), getAvatarListTitle(title));
    if (AvatarSpriteComponentList.empty() && AvatarTableObj) {
        AvatarSpriteComponentList = AvatarTableObj->getBelow<AvatarSprite>(true);
        std::erase_if(AvatarSpriteComponentList, [this](auto& cell) { return numberOf(cell->object()) < 0; });  // the prototype
    }
    // Captions are written at the first `Init` only; later calls skip this.
    if (std::exchange(isInit, false)) settingObjects();
    showHeaderAndFooters();
    // This has to come before `setupSort`, because `setup` appends selected costumes that the
    // filter left out, and an old selection would turn up in the list. After a long press it is
    // kept.
    if (IsClearSelectAvatars && !IsTempMoveScene) ClearSelectedAvatars();
    if (AvatarSpriteComponentList.empty()) return ShowNoAvatarDialog();
    setupSort();
}

void ZT_AvatarList::Initialize() {
    IsTempMoveScene = DenySelectFavoriteAvatars = IsGrayOutAvatarToSelectLimit = false;
    IsShowStockAvatarNumHeader = IsShowAvatarBookHeader = false;
    IsShowAvatarInfoFooter = IsShowAvatarSelectFooter = IsShowAvatarSellFooter = IsShowDeckMultiSelectFooter = false;
    ClearSelectedAvatars();
    SetAvatarSellFooterLabel();
    // Cells that an earlier filter left without a costume are switched on again here; the next
    // `bindEntry` hides those that still have none.
    for (auto& cell : AvatarSpriteComponentList) cell->object().setActive(true);
}

/// A costume whose picture is not there shows a hanger, so that it can be seen and chosen all the same.
void ZT_AvatarList::lateUpdate() {
    BoxList::lateUpdate();
    // Asked anew each frame, so the hanger goes as soon as the cell's image is enabled, without
    // the loader having to tell the list.
    for (auto& cell : AvatarSpriteComponentList) CardScreens::show(cell->child("Back"), !cell->get<Image>()->enabled());
}

/// Cells and footers lie below this object and go with it.
void ZT_AvatarList::onDestroy() {
    AvatarSpriteComponentList.clear();
    isDestroy = true;
}

void ZT_AvatarList::SetEndTap() { CardScreens::takeFooter(bind(this, &ZT_AvatarList::OnEndTap)); }

void ZT_AvatarList::OnEndTap(const Text&) {
    // `onDestroy` sets the flag, so a footer tap that arrives after it does not destroy the object
    // a second time.
    if (!isDestroy) object().destroy();
}

void ZT_AvatarList::loadAvatarModelAsset() {
    constexpr char atlas[] = "ZT_Costume";
    if (const Ref<Bundle> bundle = AssetBundleMng::getAssetBundle(UIAssetPath))
        GX_Sprite::add(atlas, bundle->loadAll<Sprite>(atlas), GX_Sprite::GAME);
    // Each pair refers to the member itself, so the assignment in the loop fills the member. A
    // mark that was found is kept; one that is still null is looked up again at the next start,
    // and until then `markCell` keeps it hidden.
    const std::pair<Ref<Sprite>&, const char*> marks[] = {{NewMark, ResourceName::NewMarkFile},
                                                          {FavoriteMark, ResourceName::FavoriteMarkFile},
                                                          {CheckedMark, ResourceName::CheckedMarkFile},
                                                          {WornMark, "_UI_StatusIcon_Equipment.png"}};
    for (auto& [mark, name] : marks)
        if (!mark) mark = GX_Sprite::getSprite(atlas, name);
}

// --- the tables ---

ZT_AvatarList::Items ZT_AvatarList::GetUserAvatarList() { return heldOrStored(gameData().listL_UserAvatarItem); }
ZT_AvatarList::Books ZT_AvatarList::GetAvatarBookList() { return heldOrStored(gameData().listL_UserAvatarBook); }

// Keyed by the game's item, not by the player's row. If two rows name the same item, the first one
// stays. The book's cells take a missing key to mean that the costume hasn't been collected.
void ZT_AvatarList::GetAvatarItemBook() {
    for (auto& row : ZT_LocalData::loadData<L_USER_AVATAR_BOOK>())
        if (!lAvatarItemBooks.has(row->AVATAR_ITEM_ID)) lAvatarItemBooks.set(row->AVATAR_ITEM_ID, row);
}

int ZT_AvatarList::GetAvatarMaxStockCount() {
    const Ref<U_STATUS> status = ZT_LocalData::loadFirst<U_STATUS>();
    return status ? status->COSTUME_MAX : -1;
}

void ZT_AvatarList::loadRows() {
    stockAvatarMaxNum = GetAvatarMaxStockCount();
    const bool isBook = is(AvatarListType::AvatarBook);
    // Only asks whether the table is held, so one without rows counts as loaded too. The maximum
    // above is read again on each call, since it comes before this return.
    if (isBook ? bool(ActiveUserBook) : bool(ActiveUserAvatar)) return;
    const size_t count = isBook ? (ActiveUserBook = GetAvatarBookList())->size() : (ActiveUserAvatar = GetUserAvatarList())->size();
    // This is the count before any filter, for the cells that are made right after `start`.
    // `fitRows` replaces it with the filtered count later.
    if (const Ref<ItemControllerLimited> rows = AvatarTableObj ? AvatarTableObj->get<ItemControllerLimited>() : nullptr)
        rows->max = int(count), rows->sSceneName = sSceneName;
}

// --- filter and order ---

void ZT_AvatarList::chooseSortRecord() {
    // The book has a sort record of its own; the other four screens share "AvatarBox". If nothing
    // is stored, the book keeps the record it already holds, while the others begin with a new
    // one.
    const bool isBook = cSceneName == SceneNames::AvatarBook;
    if (const Ref<AvatarBoxSort> stored = CostumeOrder::load(isBook ? "AvatarBook" : "AvatarBox"))
        costumeBoxSort = stored;
    else if (!isBook || !costumeBoxSort)
        costumeBoxSort = make<AvatarBoxSort>();
    // What the stored record has in `SortItme` is not carried over to the page for trying on,
    // where `SetSort` takes the parts from `partsOfTab`.
    if (cSceneName == SceneNames::AvatarChange) costumeBoxSort->SortItme = {};
}

// The order matters: the cells are bound by their index in the new `ShowAvatarList`, the caption
// is written by the sort, and the scroll position can only be restored once the number of rows is
// final.
void ZT_AvatarList::setupSort() {
    setupAvatarList();
    setup();
    setLabelText(child("NavigationBar/OptionButton/Text"), OptionButtomLabel);
    updateAvatarListScrollView();
}

void ZT_AvatarList::updateAvatarListScrollView() {
    // The flag is used up here, so the position comes back once after the detail, and a later sort
    // doesn't jump to it again.
    if (std::exchange(IsTempMoveScene, false)) RecoveryScrollBar(lastScrollValue);
}

void ZT_AvatarList::setupAvatarList() {
    ShowAvatarList = is(AvatarListType::AvatarBook) ? SetSortMaster() : SetSort();
    if (IsShowAvatarBookHeader) {
        SetStockAvatarNumLabelText(getItemCnt, CostumeMax);
    } else if (IsShowStockAvatarNumHeader) {
        // 0 stands for a maximum that hasn't been read yet. The -1 of an unknown maximum is not
        // asked for again here.
        if (stockAvatarMaxNum == 0) stockAvatarMaxNum = GetAvatarMaxStockCount();
        SetStockAvatarNumLabelText(int(ShowAvatarList.size()), stockAvatarMaxNum);
    }
    fitRows();
}

void ZT_AvatarList::fitRows() {
    if (!AvatarTableObj) return;
    const Ref<ItemControllerLimited> rows = AvatarTableObj->get<ItemControllerLimited>();
    rows->max = int(ShowAvatarList.size());
    rows->OnPostSetupItems();
    // The height is compared only after the rows have been told their new count. A table of 900 in
    // a view of 800 shows the bar; at equal heights it is hidden.
    AvatarTableObj->size().y > UiScrollView->object().size().y ? ShowScrollBar() : HideScrollBar();
}

void ZT_AvatarList::followChangePage() {
    CostumeListPage* page = changePage();
    if (!page) return;
    if (!page->costumeBoxSort) page->costumeBoxSort = make<AvatarBoxSort>();
    // The page sets up its record once; the flag keeps later sorts from doing it again and
    // overwriting what has been chosen since.
    if (!page->isFirstSortEnd) page->SetCostumeBoxSort();
    page->isFirstSortEnd = true;
    costumeBoxSort->SortItme = {};
    // List and page now hold the same record, so what the page changes in it is what the next
    // `SetSort` reads.
    costumeBoxSort = page->costumeBoxSort;
}

UserAvatars ZT_AvatarList::SetSort() {
    if (!costumeBoxSort) costumeBoxSort = make<AvatarBoxSort>();
    followChangePage();
    // Taken only after `followChangePage`, which may put another record in place; an earlier
    // reference would still mean the old one.
    const AvatarBoxSort& sort = *costumeBoxSort;
    const auto isShown = costumeFilter(*object().getOrAdd<ZT_AvatarItem>(), sort,
                                       cSceneName == SceneNames::AvatarChange ? CostumeOrder::partsOfTab(sort) : CostumeOrder::parts(sort));
    UserAvatars costumes;
    // Each sort makes new `UserAvatar` objects. Compare costumes by `Id` and never by object, and
    // don't expect a flag set on the previous ones, such as `IsSelected`, to be there.
    for (auto& row : GetUserAvatarList())
        if (isShown(row)) costumes.push_back(make<UserAvatar>(*row));
    if (CostumeMax == 0) CostumeMax = int(costumes.size());
    CostumeOrder::arrange(costumes, sort);
    isCostSort = sort.SortColumn == CostumeOrder::cost;
    OptionButtomLabel = CostumeOrder::caption(sort);
    return costumes;
}

UserAvatars ZT_AvatarList::SetSortMaster() {
    if (!costumeBoxSort) costumeBoxSort = make<AvatarBoxSort>();
    const auto isShown = costumeFilter(*object().getOrAdd<ZT_AvatarItem>(), *costumeBoxSort, CostumeOrder::parts(*costumeBoxSort));
    const auto masters = ZT_LocalData::loadOrEmpty<M_AVATAR_ITEM>();
    UserAvatars costumes;
    for (auto& row : masters)
        if (isShown(row)) costumes.push_back(make<UserAvatar>(*row));
    // The total takes in the whole master table, while the collected number below counts only book
    // rows that pass the filter. With 300 masters and 40 such rows the header reads 40/300.
    CostumeMax = int(masters->size());
    const Books books = ZT_LocalData::loadOrEmpty<L_USER_AVATAR_BOOK>();
    getItemCnt = int(std::count_if(books->begin(), books->end(), isShown));
    CostumeOrder::arrangeBook(costumes, *costumeBoxSort);
    OptionButtomLabel = CostumeOrder::bookCaption();
    return costumes;
}

void ZT_AvatarList::OnOptionButtonClick() {
    // While the sort window is up, further taps do nothing.
    if (sortWindow_) return;
    CardScreens::playClick();
    isTapStatus = true;
    sortWindow_ = AvatarBoxSortMenu::open(object(), sSceneName, SortBoxPrefab);
}

// Closing without sorting leaves list, caption and scroll position as they are.
void ZT_AvatarList::SetSortMenuClose(bool isSort) {
    if (isSort) setupSort();
    if (sortWindow_) sortWindow_->destroy();
}

// --- header and footers ---

Text ZT_AvatarList::getAvatarListTitle(const Text& listType) { return ZT_CommonText::Get("Title_" + listType); }

void ZT_AvatarList::SetStockAvatarNumLabelText(int val, int max) {
    if (!StockCardNumLabelsObject) return;
    // Read again, because the count is compared with `val` in the next line: 12 shown of 30 owned
    // passes true, which tells `showStock` that the filter hides some; 30 of 30 passes false.
    ActiveUserAvatar = GetUserAvatarList();
    if (!is(AvatarListType::AvatarBook)) return showStock(StockAvatarNumText, val, max, val != int(ActiveUserAvatar->size()));
    setLabelText(StockCardNumLabelsObject->child("Text"),
                              ZT_CommonText::Get("Costume_BookColects") + toText(val) + "/" + (max == -1 ? Text("???") : toText(max)));
}

void ZT_AvatarList::settingObjects() {
    CardScreens::setCaptions(AvatarSelectFooter, {{"OkButton/Text", "Costume_RecycleShortName"}, {"ClearButton/Text", "Reset"}});
    if (!AvatarSellFooter) return;
    CardScreens::setCaptions(AvatarSellFooter, {{"OkButton/Text", "OK"}, {"ClearButton/Text", "Reset"},
                                                {"AvatarSellPrice/Text", "AvatarSellPrice"}, {"AvatarSellMedal/Text", "AvatarSellMedal"}});
    setLabelText(AvatarSellFooter->child("AvatarSelect/Text"), ZT_CommonText::Get("SelectCnt") + " : ");
    SetAvatarSellFooterLabel();
    enableOkButton();
}

void ZT_AvatarList::showHeaderAndFooters() {
    CardScreens::show(StockCardNumLabelsObject, IsShowStockAvatarNumHeader || IsShowAvatarBookHeader);
    if (IsShowStockAvatarNumHeader) stockAvatarMaxNum = GetAvatarMaxStockCount();
    CardScreens::show(AvatarInfoFooter, IsShowAvatarInfoFooter);
    CardScreens::show(AvatarSelectFooter, IsShowAvatarSelectFooter);
    CardScreens::show(AvatarSellFooter, IsShowAvatarSellFooter);
    // Done after the footers have been switched, so that the list's mask is fitted to those that
    // are now on show. Pages without a scene footer keep the mask as it is.
    if (const Ref<Object> mask = child("Content/Mask"); mask && child("SceneFooter"))
        fitAbove(*mask, {AvatarInfoFooter, AvatarSelectFooter, AvatarSellFooter});
}

int ZT_AvatarList::SetAvatarSellFooterLabel() {
    const int count = int(SelectedUserAvatarList.size());
    SetAvatarSellSelectValue(count);
    return count;
}

void ZT_AvatarList::SetAvatarSellSelectValue(int val) {
    // The limit shown is always that of recycling, not `SelectedAvatarMaxCount`: three selected
    // costumes read 3/20.
    if (AvatarSellFooter) setLabelText(AvatarSellFooter->child("AvatarSelect/Value"), format("{0}/{1}", val, RECYCLE_LIMIT_NUM));
}

void ZT_AvatarList::SetAvatarSellPriceValue(int val) { writeFooterValue(AvatarSellFooter, "AvatarSellPrice", val, "Unit_Gp"); }
void ZT_AvatarList::SetAvatarSellMedalValue(int val) { writeFooterValue(AvatarSellFooter, "AvatarSellMedal", val, "Unit_Per"); }

// Resets only the numbers on display; the selection itself stays as it is.
void ZT_AvatarList::footerValIni() {
    SetAvatarSellSelectValue(0);
    SetAvatarSellPriceValue(0);
    SetAvatarSellMedalValue(0);
}
