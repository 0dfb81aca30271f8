/*
 * Carries the steps that the enhancing pages share: choose a base card in the list, look at it on
 * the page, choose materials in the list, return, and show the result. List and page take turns on
 * the screen, and the list's `eCardListType` says which step is on, so it is set before anything
 * that reads it. The derived page supplies its differences through `kind()`, `baseCard()` and the
 * `adjust` hooks. After a successful request `onEnhanced` swaps the base card for the new one and
 * opens the result view, which later calls Init again.
 */
#include "cards/enhance/EnhancePage.h"

#include "cards/CardSprite.h"
#include "cards/enhance/EnhanceResult.h"
#include "cards/pages/CardDetail.h"
#include "cards/pages/CardList.h"
#include "core/ZT_CommonText.h"
#include "core/ZT_GameMaster.h"
#include "data/ZT_GameData.h"
#include "data/ZT_LocalData.h"
#include "data/records/Cards.h"
#include "data/records/Player.h"
#include "engine/assets/Template.h"
#include "engine/object/Tween.h"
#include "engine/ui/controls/Slider.h"
#include "home/HomePages.h"

REGISTER(EnhancePage)

// Components can't be abstract; nothing makes a page of this class itself.
const EnhancePage::Kind& EnhancePage::kind() const { std::abort(); }
Ref<UserCard>& EnhancePage::baseCard() const { std::abort(); }

void EnhancePage::onPageStart() {
    CardScreens::takeFooter(bind(this, &EnhancePage::OnEndTap));
    CardScreens::setText(&object(), "NavigationBar/Text", title());
    // Without a list the title is set but nothing is hooked up.
    if (const Ref<Object> list = Object::find(CardScreens::cardList)) mCardList = list->get<ZT_CardList>();
    if (!mCardList) return;
    mCardList->SetCardInfoFooterMessage(ZT_CommonText::Get("Message_Card_FooterInfo", title()));
    mCardList->OnCardSelectOkButtonClickAction = bind(this, &EnhancePage::onCardSelectFooterOkButtonClick);
}

// --- taking turns with the list ---

void EnhancePage::slideList(bool isShown) { mCardList->get<CardList>()->SetActive(isShown); }

// Moves the page 1000 units to the right in 0.2 seconds without deactivating it; `showPage` brings
// it back.
void EnhancePage::stepAside() { Tween::move(&object(), {1000, 0, 0}, {.time = 0.2f}); }

void EnhancePage::showPage() {
    bIsBack = false;
    // Set before Init, because Init can leave again through `OnHeaderBackButtonClick`, which goes
    // by this type.
    mCardList->eCardListType = kind().shown;
    slideList(false);
    SetActive(true);
    Init();
}

void EnhancePage::onSelectCardTap(const Ref<Object>& go) {
    home().playSe_Button(true);
    const Ref<CardSprite> cell = go->get<CardSprite>();
    if (!mCardList || !cell->AllowSelect || !cell->CardData) return;
    // `OnHeaderBackButtonClick` returns to this place, so it is saved before the list is used for
    // materials.
    mCardList->SaveScrollBarValue();
    baseCard() = cell->CardData;
    // What was confirmed for another card would come back unseen.
    mCardList->tmpSelectedUserCardList.clear();
    mCardList->tmpSelectedUserMaterialList.clear();
    showPage();
}

void EnhancePage::setEnableCardList() {
    // Reopens the same list object for the materials. The shared options are written first, then
    // the page's own through `adjustMaterialList`, and `Init` builds the list from the outcome; an
    // option set after that would come too late for it.
    if (!baseCard()) return;
    stepAside();
    slideList(true);
    ZT_CardList& list = *mCardList;
    list.eSceneId = kind().selectScene;
    list.eCardListType = kind().selecting;
    list.SelectedPvPDeckId = -1;
    list.IsShowStockCardNumHeader = list.IsShowCardSelectFooter = list.IsGrayOutCardToSelectLimit = true;
    list.IsShowCardInfoFooter = list.IsClearSelectCards = false;
    list.IsShowUsedDeckMark = list.IsShowUsedPvPDeckMark = list.IsShowUsedRaidDeckMark = true;
    // Materials are used up, so favourites and cards that stand in a deck can't be picked.
    list.DenySelectFavoriteCards = list.DenySelectUsedDeckCards = list.DenySelectUsedPvPDeckCards = list.DenySelectUsedRaidDeckCards = true;
    list.SelectedCardInStrengthen = baseCard();
    list.SelectedCardMaxCount = EnhanceRules::mostMaterials;
    list.ActiveUserCard = GetUserCardList();
    // A card can't be its own material. The owned copy is compared by `Id`, so another copy of the
    // same card stays in the list.
    std::erase_if(*list.ActiveUserCard, [this](auto& card) { return card->Id == baseCard()->Id; });
    adjustMaterialList(list);
    list.Init();
    list.SetCardSelectFooterLabel(baseCard()->MixGold);
    list.ResetScrollBarValue();
    // `value` is where the list stood at the last OK, or 1 if there was none yet.
    list.RecoveryScrollBar(value);
}

void EnhancePage::onCardTap(const Ref<Object>& go) {
    const Ref<CardSprite> cell = go->get<CardSprite>();
    if (!mCardList || !cell->AllowSelect) return;
    home().playSe_Button(true);
    mCardList->SelectCardTapEvent(cell);
    // Written again after each tap, as the selection has just changed.
    mCardList->SetCardSelectFooterLabel(baseCard()->MixGold);
}

void EnhancePage::onCardSelectFooterOkButtonClick() {
    // For a limit break `value` is left as it was, so the next choice doesn't open at the place of
    // this one.
    if (kind().mode != CardStrengthenResultMode::LimitBreak) value = mCardList->GetScrollBarValue();
    showPage();
}

void EnhancePage::onBackFromCardList() {
    // Tells the derived Init that the list was left without OK. The flag stays set until
    // `showPage` or the header's back button clears it.
    bIsBack = true;
    Init();
}

void EnhancePage::OnHeaderBackButtonClick() {
    home().playSe_Button(true);
    bIsBack = false;
    slideList(true);
    stepAside();
    ZT_CardList& list = *mCardList;
    // Sets the new type and tests the old one in one step. If the page was in front, the list is
    // set up for base cards from the start; if the list was, whether for base cards or for
    // materials, the derived page decides in `keepChoosing`.
    if (std::exchange(list.eCardListType, kind().choosing) == kind().shown) {
        list.SelectedCardInStrengthen.clear();
        list.Initialize();
        list.eSceneId = kind().chooseScene;
        list.SelectedCardMaxCount = 1;
        list.IsShowStockCardNumHeader = list.IsShowCardInfoFooter = list.IsShowCardDetailFavoriteButton = true;
        list.IsShowUsedDeckMark = list.IsShowUsedPvPDeckMark = list.IsShowUsedRaidDeckMark = true;
        list.SetCardInfoFooterMessage(ZT_CommonText::Get("Message_Card_FooterInfo", purpose()));
        list.ActiveUserCard = GetUserCardList();
        list.CardSortControllerInstance->CardSortConditionName = kind().sortName;
        // Comes after the shared options, so that the page can override them, and before `Init`,
        // which builds the list.
        adjustBaseCardList(list);
        list.Init();
    } else {
        keepChoosing();
    }
    list.RecoveryScrollBarValue();
}

void EnhancePage::OnBackButtonClick() {
    if (std::exchange(isBackButton, true)) return;
    mCardList->ClearSelectedCards();
    mCardList->RecoveryScrollBarValue();
}

void EnhancePage::onCardListBackButtonClick() { home().changePage(Home::CARD_LIMIT); }

void EnhancePage::onCardDetailBackButtonClick() {
    slideList(true);
    home().changePage(Home::CARD_LIST);
}

void EnhancePage::OnEndTap(const Text&) {
    object().destroy();
    // The list is an object of its own beside the page, so it has to be destroyed separately.
    if (mCardList) mCardList->object().destroy();
}

// --- the base card ---

void EnhancePage::showBaseCard() {
    CardScreens::setCaptions(child("CardDataTexts"), {{"Level/Text", "LevelHead"}, {"Attack/Text", "Attack"}, {"Defense/Text", "Defense"},
                                                      {"HP/Text", "HP"}, {"Exp/Text", "Exp"}, {"Cost/Text", "CostJP"},
                                                      {"Skill/Text", "SkillLevel"}});
    const Ref<UserCard>& card = baseCard();
    const Ref<Object> picture = child("CardData/CardGraphicSprite");
    // With no base card the captions are written, but the values keep what they showed before.
    if (!card || !picture) return;
    CardScreens::showCard(*picture->get<CardSprite>(), card, true, 46);
    CardScreens::onLongPress(picture, bind(this, [this, picture] { onMixCardLongTap(picture); }));
    setRowValue("Level", toText(card->Level));
    setRowValue("Exp", toText(card->Exp));
    setRowValue("Cost", toText(card->Cost));
    setRowValue("Skill", toText(card->SkillLevel));
}

std::array<int, 3> EnhancePage::additions() const {
    // Looked up by the id of the owned copy, written as text. A card without a row has had no
    // power items, which gives three zeros. CardPower relies on the order attack, defence, HP.
    const Ref<L_CARD_POWER> power = baseCard() ? gameData().dicL_CardPower->get(toText(baseCard()->Id)) : nullptr;
    if (!power) return {};
    return {power->ATT_ADD, power->DEF_ADD, power->HP_ADD};
}

Text EnhancePage::GetExpText(const Ref<UserCard>& card) { return card ? CardDetail::GetExpText(*card) : ""; }

float EnhancePage::CalcUiSliderValue(float nowValue, float startValue, float endValue) {
    return EnhanceResult::CalcUiSliderValue(nowValue, startValue, endValue);
}

void EnhancePage::showExpBar(const UserCard& card) {
    // For a level that runs from 400 to 500, a card with 420 experience shows 80 to go, and its
    // bar stands at 20 / 100 = 0.2.
    setFooterText("UntilLevelUp/Value", toText(card.LevelEndExp - card.Exp) + ZT_CommonText::Get("Unit_Exp"));
    setFooterText("LvOnExpBar/Value", toText(card.Level));
    setFooterText("ExpOnExpBar/Value", CardDetail::GetExpText(card));
    if (const Ref<Object> bar = child(Text(kind().footer) + "/ExpBar"))
        bar->get<Slider>()->setValue(CalcUiSliderValue(card.Exp, card.LevelBeginExp, card.LevelEndExp));
}

void EnhancePage::onMixCardLongTap(const Ref<Object>& go) {
    const Ref<UserCard> card = go->get<CardSprite>()->CardData;
    if (!card) return;
    home().playSe_Button(true);
    // The page makes way for the detail view, which is given the list's type.
    SetActive(false);
    CardDetail::open(card, mCardList->eCardListType, true, card->Id != -1);  // an item can't be a favourite
}

// --- asking and sending ---

Routine EnhancePage::tell(Text messageId, Text titleId) {
    using namespace ZT_WindowMng;
    // The texts are parameters by value: the coroutine waits on the dialog, and callers such as
    // `canAfford` return without waiting for it.
    const WinParams params{{KEY_TITLE, titleId.empty() ? Text("") : ZT_CommonText::Get(titleId)},
                           {KEY_MESSAGE, ZT_CommonText::Get(messageId)},
                           {KEY_C_BTN, ZT_CommonText::Get("Close")}};
    co_await ask(*this, messageId, params, ONE);
}

RoutineOf<bool> EnhancePage::confirm(Text messageId, Text name) {
    using namespace ZT_WindowMng;
    const WinParams params{{KEY_TITLE, ZT_CommonText::Get("Message_CommonConfirm")},
                           {KEY_MESSAGE, ZT_CommonText::Get(messageId)},
                           {KEY_L_BTN, ZT_CommonText::Get("No")},
                           {KEY_R_BTN, ZT_CommonText::Get("Yes")}};
    // Only the answer ONE counts as a yes; any other leaves things as they are.
    co_return co_await ask(*this, name, params, TWO) == ONE;
}

bool EnhancePage::canAfford(int gold) {
    // With no stored status the player counts as having 0 gold, which still covers a cost of 0.
    // The exact amount is enough. On a refusal the message is started and false comes back at
    // once, while the dialog is still open.
    const Ref<U_STATUS> status = ZT_LocalData::loadFirst<U_STATUS>();
    if ((status ? status->GOLD : 0) >= gold) return true;
    tell("Message_OverBudget");
    return false;
}

void EnhancePage::forgetSelection() {
    mCardList->ClearSelectedCards();
    // The stored materials may be fewer after the request, so the list's copy is fetched again.
    mCardList->materialList = ZT_CardSort::getMaterialList();
}

void EnhancePage::onEnhanced(bool bConnect) {
    if (!bConnect) return;
    home().UpdateUserStatus();
    // The registry's card is overwritten in place by later replies, so the page takes a copy. The
    // exchange hands out the former card, which the result view needs for its comparison, and must
    // come before anything that draws the base card.
    const Ref<UserCard> after = make<UserCard>(*gameData().cL_Card), before = std::exchange(baseCard(), after);
    forgetSelection();
    stepAside();
    // Goes under the canvas and not under the page, which has just stepped aside.
    const Ref<Object> view = instantiate(Text("Graphics/Card/Prefab/") + kind().result, home().goCanvasUI);
    view->get<EnhanceResult>()->show(before, after, CardEnhanceResultType(ZT_GameMaster::getInstance().nUserCardSuccess), kind().mode);
}
