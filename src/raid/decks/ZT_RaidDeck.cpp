/*
 * Shows the raid decks as pages of card cells and decides whether the shown one may set out. Init
 * loads cards and totals, finds the pages and then fills the slots; each filling ends in
 * CheckLimitCard, which greys used cards and switches the go button. A finished swipe runs that
 * check again for the new page and resets the guild mate's data in the editor. Single rows of a
 * reply are written to the stored table first and then read back into the view.
 */
#include "raid/decks/ZT_RaidDeck.h"

#include "cards/CardSprite.h"
#include "cards/ZT_Card.h"
#include "core/Debug.h"
#include "core/ZT_CommonText.h"
#include "core/ZT_GameMaster.h"
#include "data/records/Battle.h"
#include "data/records/Social.h"
#include "engine/base/Format.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "raid/UserSelectRaidInfo.h"
#include "raid/decks/RaidDeckEdit.h"

REGISTER(ZT_RaidDeck)

namespace {
void showAsUsed(CardSprite& cell, bool isUsed) {
    cell.object().getOrAdd<ZT_Card>()->setGrayout(isUsed);
    cell.IsLimited = isUsed;
    cell.AllowSelect = !isUsed;
    CardScreens::show(cell.child("Limit"), isUsed);
}
}  // namespace

// Looked up at each call and null without a parent or an editor on it, so callers have to check
// it.
RaidDeckEdit* ZT_RaidDeck::editor() const { return object().parent() ? object().parent()->peek<RaidDeckEdit>() : nullptr; }

void ZT_RaidDeck::Init(int deckId) {
    loadDecks();
    loadDeckTotals();
    UserCards = getDeckCards();
    // Has to be set before SetDeckCards, because CheckLimitCard compares each used card's deck
    // with it.
    SelectDeckId = deckId == 0 ? ZT_GameMaster::getInstance().LastSelectedRaidDeckId : deckId;
    // Without stored totals the former ones stay as they are.
    if (const auto totals = ZT_LocalData::loadData<L_GUILD_RAID_DECK_STATUS>()) customDeckStatusDic = StoredDecks::totalsOf(totals);
    settingObjects();
    SetDeckCards(ZT_LocalData::loadData<L_GUILD_RAID_DECK_SPECIAL_CARD>(), ZT_LocalData::loadData<L_GUILD_RAID_DECK_LEADER_SPECIAL_CARD>());
    ChangeDeck(SelectDeckId);
}

DeckCards ZT_RaidDeck::readCards() const {
    const DeckCards decks = StoredDecks::loadCards<U_GUILD_RAID_DECK>();
    // No decks can have two causes, and the log tells them apart: deck rows are there but no cards
    // came of them, or there are no deck rows at all.
    if (decks.empty())
        Debug::Log(ZT_LocalData::countRows(recordClass<U_GUILD_RAID_DECK>()) > 0 ? "DeckModel: ユーザーの所持カード情報が取得できませんでした。"
                                                                                  : "DeckModel: ユーザーのデッキ情報が取得できませんでした。");
    return decks;
}

void ZT_RaidDeck::settingObjects() {
    PartyDeckView::settingObjects();
    goButton = part("GotoRaidButton");
    // Emptied first, so that a second call does not list the pages twice. Index 0 is the page of
    // DeckIdStartNum.
    DeckObjects.clear();
    for (int deckId = DeckIdStartNum; deckId <= DeckMaxCount; ++deckId) DeckObjects.push_back(pageOf(deckId));
}

// --- slots ---

void ZT_RaidDeck::SetDeckCards(const Specials& specials, const LeaderSpecials& leaderSpecials) {
    fillSlots(placesOf(specials), {}, placesOf(leaderSpecials));
    CheckLimitCard();
}

void ZT_RaidDeck::showSlot(CardSprite& cell, const Ref<UserCard>& card, int) {
    showCard(cell, card, false);
    // Undoes the mark of the card that was in this cell before; CheckLimitCard only ever sets
    // marks and relies on this to clear them.
    showAsUsed(cell, false);
    CardScreens::setCaptions(&cell.object(), {{"Limit", "GuildRaidUsedCard"}});
    // An empty slot takes clicks too, so that a card can be put there; the long press needs a card
    // to show.
    if (RaidDeckEdit* const edit = editor()) cell.onClick.add(bind(edit, [edit, &cell] { edit->OnMultiSelectButtonClick(&cell.object()); }));
    if (card) CardScreens::onLongPress(&cell.object(), bind(this, [this, &cell] { onLongTap(cell); }));
}

void ZT_RaidDeck::CheckLimitCard() {
    const auto used = ZT_LocalData::loadOrEmpty<L_GUILD_RAID_USE_CARD>();
    bool canGo = true;
    forEachSlot([&](CardSprite& cell, const Ref<UserCard>& card, int deckId, int) {
        // Used cards are greyed on all pages, but only those of the shown deck block the button.
        // With deck 2 shown, a used card in deck 3 turns grey and deck 2 may still set out.
        if (!card || !used->find(&L_GUILD_RAID_USE_CARD::ID_CARD_ID, card->Id)) return;
        showAsUsed(cell, true);
        if (deckId == SelectDeckId) canGo = false;
    });
    canGo ? EnableGoButton() : DisableGoButton();
}

void ZT_RaidDeck::allowToGo(bool isAllowed) {
    PartyDeckView::allowToGo(isAllowed);
    // Without a button, as before settingObjects has run, only the base class's part is done.
    if (!goButton) return;
    const Color color = isAllowed ? Color() : Color(0.5f, 0.5f, 0.5f);
    goButton->get<Image>()->setColor(color);
    goButton->child("Text")->get<Label>()->setColor(color);
}

void ZT_RaidDeck::registerMark(const Ref<ClipPlayer>& animation) {
    if (animation && editor()) editor()->SetSpecialAnimation(animation);
}

void ZT_RaidDeck::onLongTap(const CardSprite& cell) {
    // If no detail was opened, the footer must stay untouched, since nothing would give it back.
    if (!showDetail(cell, CardScreens::raidDeckSelect, CardListType::RaidDeckSelect)) return;
    CardScreens::takeFooter(bind(this, &ZT_RaidDeck::OnEndTap));
    CardScreens::enableFooter(false);
}

void ZT_RaidDeck::OnEndTap(const Text&) {
    if (const Ref<Object> window = Object::findEvenHidden(CardScreens::raidDeckSelect)) window->call("CloseDialog");
}

// --- totals ---

void ZT_RaidDeck::nameDeck(bool) {
    showDeckName(ZT_CommonText::Get("GuildRaidDeckNo", SelectDeckId), ZT_CommonText::Get("GuildRaidDeckName"));
}

DeckStatus ZT_RaidDeck::withFriend(DeckStatus totals) const {
    // The totals come as a copy, so the mate's card never enters the deck's own. An attack of 1000
    // and a mate's 200 give 1200 here; without a mate it stays 1000.
    const Ref<UserCard> card = UserSelectRaidInfo::SelectFriendCardData;
    if (card) totals.TotalAttack += card->Attack, totals.TotalDefense += card->Defense, totals.TotalHp += card->Hp;
    return totals;
}

void ZT_RaidDeck::OnEndSnap(int screen) {
    // The base class goes first, as all that follows works with the SelectDeckId of the page now
    // reached.
    DeckView::OnEndSnap(screen);
    SetDeckTotalParameter();
    ZT_GameMaster::getInstance().LastSelectedRaidDeckId = SelectDeckId;
    CheckLimitCard();
    if (RaidDeckEdit* const edit = editor()) {
        edit->resetFriendData();
        edit->ResetSpecialAnimation();
    }
    ReloadDeckTotalParameter();
}

// --- single rows of a reply ---

void ZT_RaidDeck::RegisterUserDeck(const Ref<U_GUILD_RAID_DECK>& userDeck) {
    StoredDecks::change<U_GUILD_RAID_DECK>([&userDeck](auto& stored) {
        for (auto& slot : stored)
            if (slot->DECK_ID == userDeck->DECK_ID && slot->DECK_ORDER == userDeck->DECK_ORDER) slot = userDeck;
    });
    // The view's decks were read before the change, so they are read again.
    loadDecks();
}

void ZT_RaidDeck::RegisterUserDeckStatus(const Ref<U_GUILD_RAID_DECK_STATUS>& userDeckStatus) {
    // One row is wrapped as a list, so that it takes the same path as a full reply.
    const auto rows = make<ListOf<U_GUILD_RAID_DECK_STATUS>>();
    rows->push_back(userDeckStatus);
    RegisterUserDeckStatusList(rows);
}

// --- pages ---

void ZT_RaidDeck::SetEnableChangeDeckButton(bool isEnableLeft, bool isEnableRight) {
    CardScreens::show(part("ChangeLeft"), isEnableLeft);
    CardScreens::show(part("ChangeRight"), isEnableRight);
}

Routine ZT_RaidDeck::SetPageDot(int beforeDeckId, int afterDeckId) {
    const auto dress = [this](int deckId, const Ref<Sprite>& sprite) {
        // An id outside the decks or a picture that is not set leaves the dot as it is.
        const Ref<Object> dot = isDeckId(deckId) ? part("DeckDots" + toText(deckId)) : nullptr;
        if (dot && sprite) dot->get<Image>()->setSprite(sprite);
    };
    dress(beforeDeckId, selectDeckDotDisableSprite);
    while (!selectDeckDotEnableSprite && !selectDeckDotDisableSprite) co_await nextFrame();
    dress(afterDeckId, selectDeckDotEnableSprite);
}

int ZT_RaidDeck::GetDeckObjectIndex(const Ref<Object>& target) const {
    const auto found = std::ranges::find(DeckObjects, target);
    // The check for null keeps an empty target from matching an empty entry of the list.
    return target && found != DeckObjects.end() ? int(found - DeckObjects.begin()) : -1;
}
