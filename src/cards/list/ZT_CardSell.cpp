/*
 * Sells the cards and materials selected in the ZT_CardList on the same object. The footer button
 * puts the sums into sellPrice and sellMedal, asks an extra question if a rarer card is among
 * them, and opens the dialog with the thumbnails. SellCard sends the selection, and the answer
 * ends in a notice from resultSellCard. Questions and notices come back to onWindowClick, which
 * tells them apart by the window's name. The two sums must stay untouched from the button to the
 * notice, since both dialog and notice read them. Init relies on the references that wake finds.
 */
#include "cards/list/ZT_CardSell.h"

#include "cards/CardRequests.h"
#include "cards/ZT_Card.h"
#include "cards/list/ZT_CardList.h"
#include "core/ZT_CommonText.h"
#include "core/ZT_GameMaster.h"
#include "core/ZT_Master.h"
#include "data/ZT_GameData.h"
#include "data/records/Cards.h"
#include "engine/assets/Template.h"
#include "engine/input/Pointer.h"
#include "engine/ui/controls/ScrollView.h"
#include "home/Home.h"
#include "net/ZT_ApiMng.h"
#include "ui/widgets/GX_wxUtility.h"
#include "ui/widgets/UiParts.h"

REGISTER(ZT_CardSell)

namespace {
constexpr char MessageCommonConfirm[] = "Message_CommonConfirm", MessageConfirmSellCard[] = "Message_ConfirmSellCard";
constexpr char MessageNoSelectCard[] = "Message_NoSelectCard";
constexpr char CardSellObjectPath[] = "Graphics/Card/Prefab/CardSellObject";

/// Without a card the slot is blank.
void fillThumbnail(Object& slot, const Ref<UserCard>& card, int count) {
    const Ref<Image> image = slot.get<Image>();
    slot.get<ZT_Card>()->giveUp();
    // Slots are used again at the next opening, so the shadow replaces what was there before. In a
    // blank slot it is all that remains.
    image->setSprite(UiParts::sprite("_UI_CardShadow_S"));
    image->setEnabled(true);
    if (card) slot.get<ZT_Card>()->setup(ZT_Def::E_CARD_TYPE::CARD_S, card->pictureId());
    const bool isOwnedCard = card && card->Id != -1;
    // The call is made for blank slots and for cards with the Id -1 too, with -1 as the attribute,
    // instead of being skipped.
    ZT_Master::createAttributeIcon(isOwnedCard ? int(card->Attribute) : -1, "s", slot, Align::upperLeft, vec2(0), 20);
    // A count of 1 is not written, while 3 gives "×3". The empty text also clears the label of a
    // slot that is used again.
    CardScreens::setLabelText(slot.child("Count"), card && count > 1 ? format("×{0}", count) : "");
}
}  // namespace

int ZT_CardSell::limitOfSettings() {
    // A setting that cannot be read counts as 0, and 0 or less gives 100. The result is therefore
    // at least 1, as showThumbnails needs for the size of its grid.
    const int limit = readInt(ZT_CommonSetting::Get("CARD_SELL_LIMIT_NUM")).value_or(0);
    return limit > 0 ? limit : 100;
}

void ZT_CardSell::configure(ZT_CardList& list, int limit) {
    list.eSceneId = ZT_CardList::E_CARD_SCENE::SELL;
    list.eCardListType = CardListType::CardSell;
    // The list and its sort controller get the same name. The controller must exist by now, as it
    // is used without a check.
    list.ListType = list.CardSortControllerInstance->CardSortConditionName = "CardSell";
    list.SelectedCardMaxCount = limit;
    list.SelectedDeckId = list.SelectedPvPDeckId = list.SelectedRaidDeckId = -1;
    list.IsClearSelectCards = false;
    list.IsShowStockCardNumHeader = list.IsShowCardSellFooter = list.IsGrayOutCardToSelectLimit = true;
    list.IsShowUsedDeckMark = list.IsShowUsedPvPDeckMark = list.IsShowUsedRaidDeckMark = true;
    // What cannot be picked never gets into the selection that SellCard sends: favourites, and
    // cards used in one of the three kinds of deck.
    list.DenySelectFavoriteCards = true;
    list.DenySelectUsedDeckCards = list.DenySelectUsedPvPDeckCards = list.DenySelectUsedRaidDeckCards = true;
}

void ZT_CardSell::wake() {
    mCardList = get<ZT_CardList>();
    CardSellDialogObj = child("CardSellConfirmDialog");
    ConfirmDialogObj = child("CardSellConfirmDialog/ConfirmDialog");
    TapGuardObj = child("TapGuard");
    // Both lie in front of the scene's header and footer, which the page lies behind.
    if (TapGuardObj) GX_wxUtility::addCanvas(*TapGuardObj, true, 1);
    // The dialog gets the higher number, so that the tap guard does not cover it.
    if (CardSellDialogObj) GX_wxUtility::addCanvas(*CardSellDialogObj, true, 2);
}

void ZT_CardSell::Init() {
    CARD_SELL_LIMIT_NUM = limitOfSettings();
    sellPrice = sellMedal = 0;
    mCardList->OnCardSellButtonClickAction = bind(this, &ZT_CardSell::onCardSellFooterButtonClick);
    CardScreens::setCaptions(ConfirmDialogObj, {{"DialogTitle", MessageCommonConfirm}, {"DialogMessage", MessageConfirmSellCard},
                                                {"Button01Cancel/Text", "Cancel"}, {"Button02OK/Text", "OK"}});
    HideCardDialog();
}

void ZT_CardSell::onCardSellFooterButtonClick() {
    using namespace ZT_WindowMng;
    using ZT_CommonText::Get;
    const UserCards& cards = mCardList->SelectedUserCardList;
    // Materials alone are enough for a sale. The notice comes only if both selections are empty.
    if (cards.empty() && mCardList->SelectedUserMaterialList.empty()) return tell(MessageNoSelectCard, Get(MessageNoSelectCard));
    const ZT_CardList::Sale sale = mCardList->sumSale();
    sellPrice = sale.gold, sellMedal = sale.medals;
    // Without a card above NormalPlus the dialog opens at once. Materials are not looked at here,
    // so they do not lead to the extra question.
    if (std::none_of(cards.begin(), cards.end(), [](auto& card) { return card->Rarity > CardRarity::NormalPlus; }))
        return showCardDialog(toText(sellPrice), toText(sellMedal));
    // Both buttons share one handler, which goes by the button type it is given.
    const OnButtonClick onClick = bind(this, &ZT_CardSell::onWindowClick);
    addCommonPrefab(CHANGE, MessageCommonConfirm,
                    {{KEY_TITLE, Get(MessageCommonConfirm)}, {KEY_MESSAGE, Get("Message_ConfirmChechkRarity")},
                     {KEY_L_BTN, Get("No")}, {KEY_R_BTN, Get("Yes")}},
                    TWO, {.right = onClick, .left = onClick});
}

void ZT_CardSell::showCardDialog(const Text& gold, const Text& medal) {
    // ConfirmDialogObj is a child of CardSellDialogObj, so this check covers both.
    if (!ConfirmDialogObj) return;
    CardSellDialogObj->setActive(true);
    Pointer::ignoreRepeats();
    CardScreens::show(TapGuardObj, true);
    object().setActive(true);
    // Otherwise the position of an earlier opening would stay.
    ConfirmDialogObj->child("Scroll View")->get<ScrollView>()->setVerticalPosition(1);
    CardScreens::setLabelText(ConfirmDialogObj->child("DialogMessage"), ZT_CommonText::Get(MessageConfirmSellCard, gold, medal));
    showThumbnails();
}

/// The cards, then one for each kind of material.
void ZT_CardSell::showThumbnails() {
    std::vector<std::pair<Ref<UserCard>, int>> sold;
    for (auto& card : mCardList->SelectedUserCardList) sold.emplace_back(card, 1);
    for (auto [itemId, count] : mCardList->SelectedUserMaterialList) {
        const Ref<M_CARD> master = gameData().dicM_Card->get(toText(CardGrowth::GetMaterialIdtoCardId(itemId)));
        // A material is shown through the card that stands for it. If the master has none, the
        // slot stays blank, and without a count as well.
        sold.emplace_back(master ? make<UserCard>(*master) : nullptr, count);
    }
    // Pads the row with empty pairs up to the limit, or cuts it there. With a limit of 100, three
    // cards and two kinds of material fill 5 slots and the other 95 are blanked, which clears what
    // a bigger selection left in them.
    sold.resize(CARD_SELL_LIMIT_NUM);
    const Ref<Object> grid = ConfirmDialogObj->child("Scroll View/GridforThumbnails");
    for (size_t i = 0; i < sold.size(); ++i) {
        // The names count from 1 with at least two digits: Thumbnail01, Thumbnail10, Thumbnail100.
        // Slots are looked up by these names, so each is made once and then used again.
        const Text name = format("Thumbnail{0:D2}", i + 1);
        Ref<Object> slot = grid->child(name);
        if (!slot) slot = instantiate(CardSellObjectPath, grid), slot->setName(name);
        fillThumbnail(*slot, sold[i].first, sold[i].second);
    }
}

void ZT_CardSell::HideCardDialog() {
    CardScreens::show(CardSellDialogObj, false);
    CardScreens::show(TapGuardObj, false);
}

void ZT_CardSell::SellCard() {
    mCardList->SaveScrollBarValue();
    std::vector<int> cardIds;
    for (auto& card : mCardList->SelectedUserCardList) cardIds.push_back(card->Id);
    ZT_ApiMng::send(make<SellCardAPI>(cardIds, itemIdList(mCardList->SelectedUserMaterialList), bind(this, &ZT_CardSell::_onSellCardAPI)));
}

void ZT_CardSell::_onSellCardAPI(bool bConnect) {
    if (!bConnect) return;
    if (const Ref<Home> home = Object::findActive<Home>()) home->UpdateUserStatus();
    resultSellCard();
}

void ZT_CardSell::resultSellCard() {
    using ZT_CommonText::Get;
    HideCardDialog();
    // The selection goes whatever the status is. The notice below takes its numbers from sellPrice
    // and sellMedal, not from the selection.
    mCardList->ClearSelectedCards();
    mCardList->CloseSelectBox();
    constexpr char sold[] = "Message_SellCard", over[] = "Message_LimitOver_GiveToPresentBox", error[] = "Message_Card_SellCardError";
    switch (const int status = ZT_GameMaster::getInstance().nCardStatus) {
        case CardSellSuccessApiResponse: return tell(sold, Get(sold, sellPrice, sellMedal));
        case GPOverErrorApiResponse: return tell(over, Get(over, Get("Gold")));
        case MedalOverErrorApiResponse: return tell(over, Get(over, Get("Medal")));
        // A status without a text of its own is put into the error message as a number.
        default: return tell(error, Get(error, status));
    }
}

/// After a sale the button brings the list up to date.
void ZT_CardSell::tell(const Text& id, const Text& message) {
    ZT_WindowMng::tell(id, "", message, bind(this, &ZT_CardSell::onWindowClick), "Close", id == MessageNoSelectCard);
}

void ZT_CardSell::onWindowClick(const Ref<Object>& go, ZT_WindowMng::E_BTN_TYPE eBtnType) {
    // Read before the window closes, because the rest of the method depends on it.
    const Text name = go->name();
    ZT_WindowMng::closeWindow(0);
    if (name == MessageNoSelectCard) return;
    if (name == MessageCommonConfirm) {
        if (eBtnType == ZT_WindowMng::ONE) showCardDialog(toText(sellPrice), toText(sellMedal));
        return;
    }
    // However it went, the list shows what the player has now.
    mCardList->Initialize();
    // The settings for selling are made again after Initialize and before Init, so that Init works
    // with them.
    configure(*mCardList, CARD_SELL_LIMIT_NUM);
    mCardList->ActiveUserCard = GetUserCardList();
    mCardList->materialList.reset();
    mCardList->Init();
}
