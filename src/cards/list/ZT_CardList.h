#pragma once
#include <unordered_set>

#include "cards/CardGrowth.h"
#include "cards/CardScreens.h"
#include "cards/list/BoxList.h"
#include "cards/sort/ZT_CardSort.h"
#include "core/Enumerations.h"

class Sprite;
class ZT_CardSell;

/// The one list of cards that box, book, selling, strengthening and all deck editors use. Its opener sets the type and the
/// options; a new list then starts by itself, one that is already there with `Init`.
///
///     Ref<ZT_CardList> list = CardList::open();
///     list->eCardListType = CardListType::EditDeck;
///     list->SelectedCardMaxCount = 1;
class ZT_CardList : public BoxList, public CardGrowth {
    COMPONENT(ZT_CardList)
public:
    using CardListType = ::CardListType;
    using CardCategory = ::CardCategory;
    using CardRarity = ::CardRarity;
    using CardAttribute = ::CardAttribute;
    using CardViewLabelType = ::CardViewLabelType;
    using ClickSoundType = ZT_Def::ClickSoundType;
    using E_CARD_SCENE = ZT_Def::CardListScene;
    static constexpr int cardTab = 1, materialTab = 2;

    // --- what the opener sets ---
    CardListType eCardListType = CardListType::CardBook;
    E_CARD_SCENE eSceneId = E_CARD_SCENE::None;
    Text ListType;  // its name, which some openers set; the list itself goes by `eCardListType`
    int SelectedDeckId = 0, SelectedPvPDeckId = 0, SelectedPvPGroupId = 0, SelectedRaidDeckId = 0;  // being edited; -1: none
    /// In the slot that is being filled; shown whatever the filter says.
    Ref<UserCard> SelectedCardInDeck, SelectedCardInPvPDeck, SelectedCardInRaidDeck;
    Ref<UserCard> SelectedCardInStrengthen;  // the base card
    int SelectedCardMaxCount = 0;
    int AllowCardCost = 0;  // still free in the deck
    bool IsMultiDeck = false;
    bool IsShowRaidUseCardNumHeader = false;
    bool IsShowCardDetailFavoriteButton = false;
    bool IsTempMoveScene = false;
    // `Initialize` switches these off.
    bool IsShowSelectedDeckMark = false, IsShowSelectedPvPDeckMark = false, IsShowSelectedRaidDeckMark = false;
    bool IsShowUsedDeckMark = false, IsShowUsedPvPDeckMark = false, IsShowUsedRaidDeckMark = false;
    bool DenySelectFavoriteCards = false;
    bool DenySelectUsedDeckCards = false, DenySelectUsedPvPDeckCards = false, DenySelectUsedRaidDeckCards = false;
    bool IsCostCheck = false, IsShowRemoveDeckButton = false, IsGrayOutCardToSelectLimit = false, IsClearSelectCards = false;
    bool IsShowStockCardNumHeader = false, IsShowCardBookHeader = false;
    bool IsShowCardInfoFooter = false, IsShowCardSelectFooter = false, IsShowCardSellFooter = false;
    bool IsShowDeckMultiSelectFooter = false;

    Callback<void()> OnRemoveDeckButtonClickEvent, OnCardSelectOkButtonClickAction, OnCardSellButtonClickAction;
    /// Only kept: these three buttons need no help from the opener.
    Callback<void()> OnCardSelectClearButtonClickAction, OnCardSellSelectClearButtonClickAction, OnDeckMultiSelectOkButtonClickAction;

    // --- the cards ---
    std::optional<UserCards> ActiveUserCard;  // what it draws from; without them the box, or the book
    UserCards ShowCardList;                   // in the order of the cells
    UserCards SelectedUserCardList;           // in the order of the taps
    MaterialCounts SelectedUserMaterialList;
    /// Where the strengthening pages park a selection meanwhile.
    std::vector<int> tmpSelectedUserCardList;
    MaterialCounts tmpSelectedUserMaterialList;
    Dict<int, Ref<UserCard>> selectedUserCardDic;  // selected when the list was built, and still: they lead it
    std::optional<Dict<int, Ref<L_ITEM_LIST>>> materialList;
    std::vector<Ref<CardSprite>> CardSpriteComponentList, SelectedCardSpriteComponentList;
    std::unordered_set<int> listRaidUseCardList;  // owned cards that have fought in this raid
    bool IsSelectCardLimit = false;               // the selection is full
    int nTabId = cardTab;
    Ref<ZT_CardSort> CardSortControllerInstance;
    Ref<ZT_CardSell> CardSellDialogControllerInstance;

    // --- life ---
    void Init() override;
    void Initialize();  // for another use
    /// As if it were new, with the options that it has by then.
    Routine restart();
    void SetActive(bool isActive) override;
    static UserCards GetUserCardList() { return ::GetUserCardList(); }
    static UserCards GetCardBookList() { return ::GetCardBookList(); }
    static int GetCardMaxStockCount();  // -1 if it isn't known
    static int GetUseCardCount();
    void ShowNoCardDialog();
    void HideNoCardDialog();
    static Text getCardListTitle(const Text& listType);
    static void setLabelText(const Ref<Object>& obj, const Text& text) { CardScreens::setLabelText(obj, text); }
    void loadCardModelAsset();  // the marks
    void instantiateMemberVariable();  // finds the cells
    void disposeMemberVariable();      // destroys them
    // Whether that is there.
    bool checkUiScrollView() const { return bool(UiScrollView); }
    bool checkUiScrollBar() const { return bool(uiScrollBar); }
    bool checkUiTable() const { return bool(CardTableObj); }
    bool checkNoCardDialog() const { return bool(noCardDialog); }
    static bool checkCardDetailWindow() { return bool(Object::find(CardScreens::cardDetail)); }
    static bool checkDragScrollView() { return bool(Object::find("DragScrollView")); }

    // --- what is shown ---
    /// Filters and sorts at once; the cells follow at the end of the frame.
    void setupSort();
    void setupCardList();
    void setup();
    UserCards ApplyCardTypeFilter(const UserCards& cardList, const std::optional<std::vector<CharacterType>>& characterFilters,
                                  const std::optional<std::vector<CardAttribute>>& attributeFilters) const;
    void SetCardListMax(int nCount);
    void SetStockCardNumLabelText(int val, int max);
    void SetCardSpriteComponents(const std::vector<Ref<CardSprite>>& cells, const Ref<Object>& removeButton, CardViewLabelType type);
    void setupCardListComponent();
    static Text getUserCardLabelText(const Ref<UserCard>& cardData, CardViewLabelType viewLabelType);
    Ref<CardSprite> getCardSpriteObjectFromPosition(vec2 worldPos) const;

    // --- marks, grey and selection ---
    void setupCardListObject(const Ref<Object>& cardObject);
    void setupCardListBook(int index, const Ref<Object>& cardObject);
    void setupCardSpriteComponent(CardSprite& cell);
    static void SetGrayOut(CardSprite& cell, bool isGrayout);  // a grey cell can't be selected
    bool isUsedDeck(const CardSprite& cell) const;
    bool isUsedPvPDeck(const CardSprite& cell) const;
    bool isUsedRaidDeck(const CardSprite& cell) const;
    static bool IsExistPvPDeck(int cardId);
    void CheckGrayOutCardToSelectLimit();
    void CheckCostGrayOut();
    void SelectCardTapEvent(const Ref<CardSprite>& cell);
    void setCardSelectMark(CardSprite& cell);
    void unsetCardSelectMark(CardSprite& cell);
    void ClearSelectedCards();

    // --- materials ---
    Ref<L_ITEM_LIST> GetItemList(int cardId) const;  // an empty row for what the player does not hold
    void ChangeCardList();
    OPERATION(ChangeCardList);
    void ChangeMaterialList();
    OPERATION(ChangeMaterialList);
    void SelectPlusTapEvent();
    OPERATION(SelectPlusTapEvent);
    void SelectMinusTapEvent();
    OPERATION(SelectMinusTapEvent);
    void setCardSelectPlus(CardSprite& cell);
    void setCardSelectMinus(CardSprite& cell);
    void CloseSelectBox();
    OPERATION(CloseSelectBox);
    void setMaterialGrayOut(const Ref<CardSprite>& cell, bool isGrayout);

    // --- footers ---
    void TurnOnCardInfoFooter() { CardScreens::show(CardInfoFooter, true); }
    void TurnOffCardInfoFooter() { CardScreens::show(CardInfoFooter, false); }
    void TurnOnCardSelectFooter() { CardScreens::show(CardSelectFooter, true); }
    void TurnOffCardSelectFooter() { CardScreens::show(CardSelectFooter, false); }
    void TurnOnCardSellFooter() { CardScreens::show(CardSellFooter, true); }
    void TurnOffCardSellFooter() { CardScreens::show(CardSellFooter, false); }
    void TurnOnDeckMultiSelectFooter() { CardScreens::show(DeckMultiSelectFooter, true); }
    void TurnOffDeckMultiSelectFooter() { CardScreens::show(DeckMultiSelectFooter, false); }
    /// What the selection would cost and bring the base card.
    void SetCardSelectFooterLabel(int mixGold = 0);
    struct Sale {
        int count = 0, gold = 0, medals = 0;
        int cardGold = 0;  // without the material items
    };
    Sale sumSale() const;
    int SetCardSellFooterLabel();  // gives the price of the cards
    void SetCardSellSelectValue(int val);
    void SetCardSellPriceValue(int val);
    void SetCardSellMedalValue(int val);
    void SetCardSelectExpenseValue(int val);
    void SetCardSelectGetExpValue(int val);
    void SetCardSelectAfterLevelValue(int val);
    void SetCardInfoFooterMessage(const Text& text);
    void footerValIni();

    // --- buttons and taps ---
    void OnCardSelectOkButtonClick();
    OPERATION(OnCardSelectOkButtonClick);
    void OnCardSelectClearButtonClick();
    OPERATION(OnCardSelectClearButtonClick);
    void OnCardSellSelectClearButtonClick();
    OPERATION(OnCardSellSelectClearButtonClick);
    void OnCardSellButtonClick();
    OPERATION(OnCardSellButtonClick);
    void OnDeckMultiSelectOkButtonClick();
    OPERATION(OnDeckMultiSelectOkButtonClick);
    void OnSortButtonClick();
    OPERATION(OnSortButtonClick);
    void onRemoveDeckButtonClickEvent() { OnRemoveDeckButtonClickEvent(); }
    OPERATION(onRemoveDeckButtonClickEvent);
    void _onShortTap(const Ref<Object>& go);
    void _onLongTap(const Ref<Object>& go);
    void onCardTap(const Ref<Object>& go);  // while selling
    void onCardDetailClose() { IsAllowTap = false; }

    void wake() override;
    void start() override;
    void lateUpdate() override;
    void onDestroy() override;
    Text cellName() const override { return "CardSprite"; }
    bool hasLeadingButton() const override { return IsShowRemoveDeckButton; }
    void onCellsMoved() override { setupCardListComponent(); }
    bool bindCell(int number, const Ref<Object>& cell) override;
    float heightCut() const override;

private:
    bool is(std::same_as<CardListType> auto... types) const { return ((eCardListType == types) || ...); }
    bool isMaterialTab() const { return nTabId == materialTab; }
    void setTab(int tab);
    void loadRaidUseCards();
    void showTitleAndTabs();
    void showOpenTab();
    void showHeaderAndFooters();
    void layOut();
    void settingObjects();
    void showSortButton();

    void showCount();
    void fitRows();
    Routine setupAtEndOfFrame();
    void dropDeniedFavorites();
    void putSelectedFirst();
    void setupCell(CardSprite& cell);
    void showPicture(CardSprite& cell);
    void showMaterialCount(CardSprite& cell);
    void labelCells();

    void applySceneRule(CardSprite& cell);
    bool canBreakLimit(const UserCard& card) const;
    void markDecks(CardSprite& cell);
    bool isUnselectedOutsideDeck(const CardSprite& cell) const;
    int positionInSelection(const UserCard& card) const;  // -1 if it isn't selected
    int selectedCardCount() const;                        // without those that stand for items
    int selectedUnitCount() const;
    int selectionSize() const;  // as the limit counts it
    void takeCostFromEditors();

    void changeTab(int tab);
    void chooseMaterials();
    void openSelectBox(CardSprite& cell);
    void hideSelectBox();
    bool canCount() const;
    void refreshFooters();

    void _setShortAction(const Ref<Object>& go);
    void _setLongPressAction(const Ref<Object>& go);
    void dispatchTap(const Ref<Object>& go);
    void openDetail(const Ref<Object>& go, CardListType type);

    Ref<Sprite> NewMark, UsedInDeckMark, SelectUsedInDeckMark, FavoriteMark, CheckedMark, CheckedMarkMaterial;
    std::vector<int> materialArray;  // the cards that stand for the items which this screen takes
    int stockCardMaxNum = 0, useCardNum = 0;
    int levelAfter_ = 0;  // as the footer shows it; 0 before it shows one
    bool isInit = true;
    bool IsAllowTap = false;  // a long press has sounded
    Routine waitingSetup_;

    Ref<Object> CardTableObj, removeDeckButton, noCardDialog, OptionButtonObj, SceneHeader;
    Ref<Object> CardInfoFooter, CardSelectFooter, CardSellFooter, DeckMultiSelectFooter;
    Ref<Object> CardSelectObj, BackgroundObj;  // the box that counts a material, and the darkness behind it
    Ref<CardSprite> tmpCardSprite;             // whose box was opened last
    vec2 startSelectBoxPosition{0, 0};
};
