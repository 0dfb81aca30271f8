/*
 * Keeps the cards and totals of all decks of one kind and finds the cells that show them. Derived
 * views supply the data through readCards and readTotals; the results are held in two optionals,
 * loaded on first request and replaced as a whole after a change. Cells are looked up by name
 * below the pages that findParts has found, so until it has run the lookups give nothing and
 * drawing or dimming passes over every slot. Turning a page ends in OnEndSnap, which sets the
 * shown deck.
 */
#include "cards/decks/DeckView.h"

#include "cards/CardSprite.h"
#include "cards/ZT_Card.h"
#include "data/ZT_User.h"
#include "data/records/Battle.h"
#include "data/records/Player.h"
#include "engine/base/Format.h"
#include "engine/ui/controls/LongPress.h"
#include "engine/ui/controls/PageView.h"

REGISTER(DeckView)

void DeckView::wake() {
    const Ref<Object> view = part("DeckScrollView");
    scroller_ = view ? view->get<PageView>() : nullptr;
    if (scroller_) scroller_->onTurn = bind(this, &DeckView::OnEndSnap);
}

// --- what the decks hold ---

int DeckView::readMainDeckId() const {
    const Ref<U_STATUS> status = ZT_LocalData::loadFirst<U_STATUS>();
    return status ? status->MAIN_DECK_ID : 0;
}

// Changes the stored row and hands it back through ZT_User. Without a row nothing is stored.
void DeckView::storeMainDeck(int deckId) {
    const Ref<U_STATUS> status = ZT_LocalData::loadFirst<U_STATUS>();
    if (!status) return;
    status->MAIN_DECK_ID = deckId;
    ZT_User::SetU_Status(status);
}

// Reads cards, main deck and cost limit anew, but not the totals, which loadDeckTotals renews
// separately.
void DeckView::loadDecks() {
    userDeckCardDataDic = readCards();
    const Ref<U_STATUS> status = ZT_LocalData::loadFirst<U_STATUS>();
    MainDeckId = readMainDeckId();
    DeckMaxCost = status ? status->CARD_COST_MAX : 0;
}

void DeckView::takeTotals(DeckTotals stored) {
    userDeckStatusDic.emplace();
    // Indexing the map adds default totals for a deck that has none, so every id from 1 to
    // DeckMaxCount is present afterwards. Ids beyond that range are dropped.
    for (int deckId = DeckIdStartNum; deckId <= DeckMaxCount; ++deckId) (*userDeckStatusDic)[deckId] = stored[deckId];
}

// The pointer leads into the held map, which takeTotals destroys and rebuilds. Don't keep it
// across a reload; the same goes for the cards below.
const DeckStatus* DeckView::GetUserDeckStatus(int deckId) {
    if (!userDeckStatusDic) loadDeckTotals();
    const auto found = userDeckStatusDic->find(deckId);
    return found == userDeckStatusDic->end() ? nullptr : &found->second;
}

const UserCards* DeckView::GetUserDeckCardDatas(int deckId) {
    if (!userDeckCardDataDic) userDeckCardDataDic = readCards();
    const auto found = userDeckCardDataDic->find(deckId);
    return found == userDeckCardDataDic->end() ? nullptr : &found->second;
}

// The leader is the card in the first slot. A deck that is unknown or whose cards are not loaded
// has none.
bool DeckView::CheckExistDeckLeaderCard(int deckId) const {
    return userDeckCardDataDic && userDeckCardDataDic->contains(deckId) && userDeckCardDataDic->at(deckId).front();
}

// --- pages ---

void DeckView::findParts() {
    deckContents = part("DeckContents");
    if (!deckContents) return;
    pages_ = deckContents->child("DeckView/DeckScrollView/Content");
    changeMainDeckButton = deckContents->child("DeckStatus/ChangeMainDeckButton");
}

Routine DeckView::ChangeDeck(int deckId) {
    // The pages may not have been found yet, so they get one frame. If they are still missing, or
    // the id has no page, the view stays where it is.
    if (!pages_) co_await nextFrame();
    // Decks count from 1 and the scroller's pages from 0: deck 3 is page 2.
    if (scroller_ && pages_ && deckId >= 1 && deckId <= pages_->childCount()) scroller_->goTo(deckId - 1);
}

void DeckView::OnEndSnap(int screen) {
    SelectDeckId = screen;
    // The deck that is already the main one can't be chosen again.
    CardScreens::enable(changeMainDeckButton, SelectDeckId != MainDeckId);
}

Text DeckView::pageName(int deckId) const { return "Deck" + toText(deckId); }

Ref<CardSprite> DeckView::cellNamed(int deckId, const Text& name) const {
    const Ref<Object> page = pageOf(deckId), cell = page ? page->child(name) : nullptr;
    return cell ? cell->getOrAdd<CardSprite>() : nullptr;
}

Ref<CardSprite> DeckView::cellOf(int deckId, int slot) const { return cellNamed(deckId, "Card" + toText(slot)); }

Ref<CardSprite> DeckView::friendCellOf(int deckId) const { return cellNamed(deckId, "FriendCard"); }

void DeckView::forEachSlot(const std::function<void(CardSprite&, const Ref<UserCard>&, int, int)>& visit) {
    for (int deckId = DeckIdStartNum; deckId <= DeckMaxCount; ++deckId) {
        const UserCards* cards = GetUserDeckCardDatas(deckId);
        // Slots count from 1 but the cards from 0, so slot 9 takes index 8. An unknown deck has
        // its cells visited as empty, and a missing cell is passed over.
        for (int slot = DeckCardIdStartNum; slot <= DeckCardMaxCount; ++slot)
            if (const Ref<CardSprite> cell = cellOf(deckId, slot)) visit(*cell, cards ? (*cards)[slot - DeckCardIdStartNum] : nullptr, deckId, slot);
    }
}

void DeckView::showCard(CardSprite& cell, const Ref<UserCard>& card, bool large, float smallIconSize) {
    // Cells are filled again and again. Listeners left from the last card would answer beside the
    // new ones, so callers must add theirs after this call.
    cell.onClick.removeAll();
    if (const Ref<LongPress> press = cell.get<LongPress>()) press->onLongPress.removeAll();
    for (const char* mark : {"Icon_NormalSpecial", "Icon_LeaderSpecial", "Icon_Special", "SpecialFrame"}) ZT_Card::unsetIcon(&cell.object(), mark);
    CardScreens::showCard(cell, card, large, large ? 46 : smallIconSize);
}

void DeckView::dimPage(int deckId, bool isGray) {
    // One turn more than there are slots: with 9 slots the tenth turn is the friend's cell.
    for (int slot = DeckCardIdStartNum; slot <= DeckCardMaxCount + 1; ++slot) {
        const Ref<CardSprite> cell = slot <= DeckCardMaxCount ? cellOf(deckId, slot) : friendCellOf(deckId);
        // A limited cell stays grey even when the page is lit again.
        if (cell) cell->object().getOrAdd<ZT_Card>()->setGrayout(isGray || cell->IsLimited);
    }
}

void DeckView::setGrayOutCard(int deckIndex) { dimPage(deckIndex, true); }

void DeckView::ResetGrayOutCard() {
    for (int deckId = DeckIdStartNum; deckId <= DeckMaxCount; ++deckId) dimPage(deckId, false);
}

Ref<Object> DeckView::part(std::string_view name) const {
    Ref<Object> found;
    object().walk([&](Object& go) {
        // The first match stays: once something is found, later objects of the same name can't
        // replace it.
        if (!found && go.name() == name) found = &go;
        return !found;
    });
    return found ? found : Object::find(name);
}

std::optional<UserCards> DeckView::getDeckCards() { return StoredDecks::loadBattleCards<L_TEMP_DECK>(); }
