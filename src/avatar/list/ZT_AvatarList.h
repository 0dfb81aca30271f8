#pragma once
#include "avatar/costumes/AvatarSprite.h"
#include "avatar/costumes/ZT_AvatarIcon.h"
#include "avatar/list/CostumeListPage.h"
#include "avatar/list/CostumeOrder.h"
#include "cards/CardScreens.h"
#include "cards/list/BoxList.h"
#include "ui/windows/ZT_WindowMng.h"

struct CNT_LIST;
struct INT_LIST;

/// The one list of costumes that box, book, enhancement, recycling and the page for trying on use. Its opener sets the type and
/// the options before its first frame; it then starts by itself. Beside it lies a `ZT_AvatarItem`, below it the template
/// "Graphics/Avatar/Prefab/AvatarRows".
class ZT_AvatarList : public BoxList {
    COMPONENT(ZT_AvatarList)
public:
    enum class AvatarListType { AvatarBook, AvatarBox, AvatarChange, AvatarRankup, AvatarRecycle };
    using ClickSoundType = AvatarSprite::ClickSoundType;
    using Items = Ref<ListOf<L_USER_AVATAR_ITEM>>;
    using Books = Ref<ListOf<L_USER_AVATAR_BOOK>>;
    struct ResourceName {
        static constexpr const char *NewMarkFile = "_UI_StatusIcon_New.png", *FavoriteMarkFile = "Costume_Recycle_Icon_Lock.png",
                                    *CheckedMarkFile = "Costume_ChangeOfClothes_Select.png", *AvatarBoxSecret = "Card_Card_Box_Secret";
    };
    static constexpr const char *StockAvatarNumText = "StockCardNumText", *UIAssetPath = "uiparts";
    static constexpr int RECYCLE_LIMIT_NUM = 20;
    /// The places in the table INT_LIST of a recycling's reply.
    enum { INT_LIST_STONE, INT_LIST_GOLD, INT_LIST_YELL_POINT, INT_LIST_CARD, INT_LIST_AVATAR_ITEM, INT_LIST_AVATAR_MATERIAL };

    // --- what the opener sets ---
    /// Sets the next three, which go together.
    void setType(AvatarListType type);
    static const char* nameOf(AvatarListType type);  // of the list's object too
    AvatarListType eAvatarListType = AvatarListType::AvatarBook;
    SceneNames cSceneName = SceneNames::MyRoom;
    Text sSceneName;
    Text ListType;  // its name, which some openers set; the list itself goes by `eAvatarListType`
    Text SortBoxPrefab = "Graphics/Avatar/Prefab/AvatarBoxSortMenu";
    int SelectedAvatarMaxCount = 0, AllowAvatarCost = 0;
    bool IsClearSelectAvatars = false;
    // `Initialize` switches these off.
    bool DenySelectFavoriteAvatars = false, IsGrayOutAvatarToSelectLimit = false;
    bool IsShowStockAvatarNumHeader = false, IsShowAvatarBookHeader = false;
    bool IsShowAvatarInfoFooter = false, IsShowAvatarSelectFooter = false, IsShowAvatarSellFooter = false;
    bool IsShowDeckMultiSelectFooter = false;
    bool IsTempMoveScene = false;  // a long press has opened the detail: selection and scroll position are to stay

    // --- the costumes ---
    Ref<AvatarBoxSort> costumeBoxSort;
    Items ActiveUserAvatar;
    Books ActiveUserBook;
    Dict<int, Ref<L_USER_AVATAR_BOOK>> lAvatarItemBooks;  // by the game's item
    UserAvatars ShowAvatarList;                           // in the order of the cells
    UserAvatars SelectedUserAvatarList;                   // in the order of the taps
    std::vector<Ref<AvatarSprite>> AvatarSpriteComponentList;
    bool IsSelectAvatarLimit = false;  // the selection is full
    int SelectedId = 0;                // while trying on: the item with the frame; -1 for none, 0 for what she wears
    int stockAvatarMaxNum = 0;
    int getItemCnt = 0, CostumeMax = 0;  // what the book's header counts
    bool isCostSort = false;             // cells show the cost instead of the rank
    bool isTapStatus = false;            // the sort window has been opened
    bool isDestroy = false;
    Text OptionButtomLabel;

    // --- life ---
    void start() override;  // may be called again; `Init` has to follow
    void Init() override;
    void Initialize();  // for another use
    void OnEndTap(const Text& menuName);
    void SetEndTap();  // takes the footer back
    static Items GetUserAvatarList();
    static Books GetAvatarBookList();
    void GetAvatarItemBook();
    static int GetAvatarMaxStockCount();  // -1 if it isn't known
    static Text getAvatarListTitle(const Text& listType);
    static void setLabelText(const Ref<Object>& obj, const Text& text) { CardScreens::setLabelText(obj, text); }
    void ShowNoAvatarDialog() { CardScreens::show(noAvatarDialog, true); }
    void HideNoAvatarDialog() { CardScreens::show(noAvatarDialog, false); }

    // --- filter and order ---
    /// Filters, sorts and draws, all at once.
    void setupSort();
    void setupAvatarList();  // without the drawing
    UserAvatars SetSort();
    UserAvatars SetSortMaster();
    const Text& getOptionButtomLabel() const { return OptionButtomLabel; }
    void OnOptionButtonClick();
    OPERATION(OnOptionButtonClick);
    void OnSortButtonClick() {}
    OPERATION(OnSortButtonClick);
    void SetSortMenuClose(bool isSort);
    void updateAvatarListScrollView();

    // --- header and footers ---
    void SetStockAvatarNumLabelText(int val, int max);
    void TurnOnStockAvatarNumLabel() { TurnOnStockCardNumLabel(); }
    void TurnOffStockAvatarNumLabel() { TurnOffStockCardNumLabel(); }
    void TurnOnAvatarInfoFooter() { CardScreens::show(AvatarInfoFooter, true); }
    void TurnOffAvatarInfoFooter() { CardScreens::show(AvatarInfoFooter, false); }
    void TurnOnAvatarSelectFooter() { CardScreens::show(AvatarSelectFooter, true); }
    void TurnOffAvatarSelectFooter() { CardScreens::show(AvatarSelectFooter, false); }
    void TurnOnAvatarSellFooter() { CardScreens::show(AvatarSellFooter, true); }
    void TurnOffAvatarSellFooter() { CardScreens::show(AvatarSellFooter, false); }
    int SetAvatarSellFooterLabel();  // gives the number of selected costumes
    void SetAvatarSellSelectValue(int val);
    void SetAvatarSellPriceValue(int val);
    void SetAvatarSellMedalValue(int val);
    void footerValIni();

    // --- cells ---
    void setup();
    void setupAvatarListComponent() { CheckGrayOutAvatarToSelectLimit(); }
    void setupAvatarListObject(const Ref<Object>& cardObject);
    void setupAvatarListBook(int index, const Ref<Object>& cardObject);
    void setupAvatarSpriteComponent(AvatarSprite& cell);
    void SetUiSprite(Object& Obj, const UserAvatar& vAvatarItem, bool isCostSort);
    void SetUiSprite(Object& Obj, const UserAvatar& mItem, const Ref<L_USER_AVATAR_BOOK>& uBook);
    void CheckGrayOutAvatarToSelectLimit();
    Ref<AvatarSprite> getAvatarSpriteObjectFromPosition(vec2 worldPos) const;

    // --- taps and selection ---
    void _onShortTap(const Ref<Object>& go);
    void _onLongTap(const Ref<Object>& go);
    void onAvatarTap(const Ref<Object>& go);  // while recycling
    void SelectAvatarTapEvent(const Ref<AvatarSprite>& cell);
    void setAvatarSelectMark(AvatarSprite& cell);
    void unsetAvatarSelectMark(AvatarSprite& cell);
    void ClearSelectedAvatars();
    void OnAvatarSelectOkButtonClick() { takeFooterClick(); }
    OPERATION(OnAvatarSelectOkButtonClick);
    void OnAvatarSelectClearButtonClick();
    OPERATION(OnAvatarSelectClearButtonClick);
    void OnAvatarSellSelectClearButtonClick();
    OPERATION(OnAvatarSellSelectClearButtonClick);
    void OnAvatarSellButtonClick();
    OPERATION(OnAvatarSellButtonClick);

    // --- recycling ---
    void OnRecycleViewButton();
    void SetSelectItems(const ListOf<L_USER_AVATAR_ITEM>& rows);
    void OnRecycleCancelButton();
    OPERATION(OnRecycleCancelButton);
    void InitRecycleConfirmDialogCluster(const Ref<Object>& view);
    void OnRecycleButton();
    OPERATION(OnRecycleButton);
    void RankUpAvatarItemApi(const std::vector<int>& ids);  // sends the recycling
    void ResultRecycle();
    void Success(const ListOf<L_USER_AVATAR_ITEM>& items, const ListOf<L_USER_AVATAR_MATERIAL>& materials, const ListOf<INT_LIST>& amounts,
                 const ListOf<CNT_LIST>& counts);
    void onWindowClick(const Ref<Object>& go, ZT_WindowMng::E_BTN_TYPE eBtnType);
    void OnResultButton();
    OPERATION(OnResultButton);
    void doReload();

    void wake() override;
    void lateUpdate() override;
    void onDestroy() override;
    Text cellName() const override { return "AvatarSprite"; }
    void onCellsMoved() override { setupAvatarListComponent(); }
    bool bindCell(int number, const Ref<Object>& cell) override;

private:
    bool is(AvatarListType type) const { return eAvatarListType == type; }
    CostumeListPage* changePage() const;  // none on the other screens
    void chooseSortRecord();
    void loadRows();
    void loadAvatarModelAsset();
    void settingObjects();
    void showHeaderAndFooters();
    void followChangePage();
    void fitRows();

    int numberOf(const Object& cell) const;  // -1 if its name has none
    bool bindEntry(AvatarSprite& cell);
    void drawCell(AvatarSprite& cell);
    void markOnList(Object& cell, const UserAvatar& item, const Text& value);
    void markOnChangePage(Object& cell, const UserAvatar& item, const Text& value, CostumeListPage& page);

    void _setShortAction(const Ref<Object>& go);
    void _setLongPressAction(const Ref<Object>& go);
    void openDetail(Object& cell);
    void openEnhancement(Object& cell);
    void dropLockedFromSelection();
    int positionInSelection(const UserAvatar& item) const;  // -1 if it isn't selected
    std::vector<int> selectedIds() const;
    void enableOkButton();

    void InitLoadView();
    void _onRecycleAvatarItemAPI(bool bConnect);
    void showResult();
    void SetResultView();
    Ref<Object> InstantiateResultObject();
    void SetResultViewDetail(Object& row, const Text& path, const Text& sprite, const Text& name, int amount, bool isValue, const Text& unit);
    Routine SetScrollBarValue();
    void _onGetUserAvatarItemAPI(bool bConnect);

    Ref<Sprite> NewMark, FavoriteMark, CheckedMark, WornMark;
    bool isInit = true;
    std::vector<Text> ResultItemNames;
    Ref<Object> AvatarTableObj, noAvatarDialog, sortWindow_;
    Ref<Object> AvatarInfoFooter, AvatarSelectFooter, AvatarSellFooter;
    Ref<Object> TapGuardObj, RecycleConfirmDialogClusterObj, RecycleResultDialogClusterObj;
    Ref<Object> GridForStoreTheResultObj, RecycleInsentiveClusterObj;  // the result's rows, and what they are copies of
};
