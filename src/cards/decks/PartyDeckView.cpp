/*
 * Draws the cards, special marks and totals of decks on the pages that DeckView keeps.
 * settingObjects has to run first, because the cells and labels are reached through the objects it
 * finds. fillSlots then draws the player's cards and SetFriendCard puts the same friend on every
 * page. For the figures, SetDeckTotalParameter prefers custom totals to the stored ones, while
 * ReloadDeckTotalParameter reads the shown deck again from storage and adds the friend for
 * display.
 */
#include "cards/decks/PartyDeckView.h"

#include "cards/CardSprite.h"
#include "cards/ZT_Card.h"
#include "cards/pages/CardDetail.h"
#include "engine/base/Format.h"
#include "engine/motion/ClipPlayer.h"
#include "ui/guidance/ZT_Navigation.h"
#include "ui/guidance/ZT_TipsMng.h"

REGISTER(PartyDeckView)

namespace {
// A total of 1200 with a bonus of 35 reads "1200(+35)". A negative bonus brings its own sign, as
// in "1200(-35)", and none reads "(+0)".
Text withBonus(int total, int bonus) { return format("{0}({1}{2})", total, bonus >= 0 ? "+" : "", bonus); }
}  // namespace

void PartyDeckView::settingObjects() {
    // Must come first: the captions need deckContents, and the reset of the grey cards needs the
    // pages.
    findParts();
    CardScreens::setCaptions(deckContents, {{"DeckStatus/ChangeMainDeckButton/Text", "SetMainDeck"},
                                            {"DeckStatus/DeckAtt/LabelAttTotal", "AttackTotal"},
                                            {"DeckStatus/DeckDef/LabelDefTotal", "DefenseTotal"},
                                            {"DeckStatus/DeckHP/LabelHPTotal", "HpTotal"},
                                            {"DeckStatus/DeckCost/LabelCostTotal", "CostTotal"}});
    CardScreens::setCaptions(part("DebugDialog"), {{"OK", "GoToQuest"}});
    CardScreens::setCaptions(part("MultiSelectButton"), {{"Text", "DeckMultiSelectButton"}});
    ResetGrayOutCard();
}

// --- slots ---

void PartyDeckView::fillSlots(const Places& specials, const Places& eventSpecials, const Places& leaderSpecials) {
    // A place is the deck id and then the slot, both counted from 1: {2, 1} is the first slot of
    // deck 2.
    forEachSlot([&](CardSprite& cell, const Ref<UserCard>& card, int deckId, int slot) {
        showSlot(cell, card, slot);
        // An empty slot is still drawn, but gets no marks even if the lists name its place.
        if (!card) return;
        markSpecial(&cell.object(), leaderSpecials.contains({deckId, slot}), specials.contains({deckId, slot}));
        if (eventSpecials.contains({deckId, slot})) registerMark(ZT_Card::setEventSpecialMark(&cell.object()));
    });
}

// A card may be special both as leader and as member; it then carries both marks but one frame.
// Being special for the event alone gives no frame, since that mark is set apart from this method.
void PartyDeckView::markSpecial(Object* cell, bool asLeader, bool asMember) {
    if (asLeader) registerMark(ZT_Card::setLeaderSpecialMark(cell));
    if (asMember) registerMark(ZT_Card::setNormalSpecialMark(cell));
    if (!asLeader && !asMember) return;
    ZT_Card::setSpecialFrame(cell);
    // Around a slot of whatever size, and behind the marks.
    if (const Ref<Object> frame = cell->child("SpecialFrame")) {
        // The frame is 6 larger than the cell each way: a cell of 100 by 120 gets one of 106 by
        // 126.
        frame->setSizeDelta(cell->size() + vec2(6));
        frame->setIndex(0);
    }
}

void PartyDeckView::SetFriendCard(const Ref<UserCard>& cardData, bool isSpecial, bool isEventSpecial) {
    for (int deckId = DeckIdStartNum; deckId <= DeckMaxCount; ++deckId) {
        const Ref<CardSprite> cell = friendCellOf(deckId);
        if (!cell) continue;
        Object* const go = &cell->object();
        ZT_Card& picture = *go->getOrAdd<ZT_Card>();
        showCard(*cell, cardData, false);
        picture.setGrayout(picture.isGrayout());  // a deck that is kept out stays dimmed as a whole
        // The friend's card can't be tapped to change it, but holding it still opens something.
        cell->setInteractable(false);
        // Has to follow showCard, which removes the long press listeners of the cell. That way a
        // second friend does not leave the first one's listener behind.
        CardScreens::onLongPress(go, bind(this, [this, go] { onFriendLongTap(go); }));
        markSpecial(go, false, isSpecial);
        if (isEventSpecial) ZT_Card::setEventSpecialMark(go);
    }
}

// Tells whether the detail was opened. On false nothing has been touched: no sound, and the window
// around is still open.
bool PartyDeckView::showDetail(const CardSprite& cell, std::string_view window, CardListType type) {
    if (!cell.CardData || ZT_TipsMng::isDraw()) return false;  // guidance may come over a card that is being held
    CardScreens::playClick();
    ZT_Navigation::releaseLoading();  // it would light places of the window that makes room
    // The list window is closed before the detail opens. If no window of that name is there, the
    // detail just opens.
    if (CardListWindow* around = CardScreens::window(window)) {
        around->SetFilter(false);
        around->CloseWindow();
    }
    CardDetail::open(cell.CardData, type, false, false);
    return true;
}

// --- totals ---

void PartyDeckView::showDeckName(const Text& number, const Text& name) {
    CardScreens::setText(deckContents, "DeckStatus/DeckInfoTop/DeckNo", number);
    CardScreens::setText(deckContents, "DeckStatus/DeckInfoTop/DeckName", name);
}

void PartyDeckView::showTotals(const DeckStatus& totals) {
    CardScreens::setText(deckContents, "DeckStatus/DeckAtt/ValueAttTotal", withBonus(totals.TotalAttack, totals.BonusAttack));
    CardScreens::setText(deckContents, "DeckStatus/DeckDef/ValueDefTotal", withBonus(totals.TotalDefense, totals.BonusDefense));
    CardScreens::setText(deckContents, "DeckStatus/DeckHP/ValueHPTotal", withBonus(totals.TotalHp, totals.BonusHp));
    // The cost stands against the player's limit instead of a bonus: 45 of 60 reads "45/60".
    CardScreens::setText(deckContents, "DeckStatus/DeckCost/ValueCostTotal", format("{0}/{1}", totals.TotalCost, DeckMaxCost));
}

void PartyDeckView::SetDeckTotalParameter() {
    nameDeck(false);
    // Once there are custom totals, the stored ones are not asked. A deck that the custom ones
    // lack leaves the figures on display unchanged.
    if (!customDeckStatusDic) {
        if (const DeckStatus* totals = GetUserDeckStatus(SelectDeckId)) showTotals(*totals);
    } else if (customDeckStatusDic->contains(SelectDeckId)) {
        showTotals(customDeckStatusDic->at(SelectDeckId));
    }
}

void PartyDeckView::ReloadDeckTotalParameter() {
    // The name is renewed even if the shown id is no deck; only the totals need a valid one.
    nameDeck(true);
    if (!isDeckId(SelectDeckId)) return;
    // The optional has to hold a map before an entry can be erased from it.
    if (!userDeckStatusDic) loadDeckTotals();
    // Erased before reading, so that a deck without stored totals does not keep its old ones:
    // GetUserDeckStatus then gives none for it.
    userDeckStatusDic->erase(SelectDeckId);
    const DeckTotals stored = readTotals();
    if (!stored.contains(SelectDeckId)) return;
    (*userDeckStatusDic)[SelectDeckId] = stored.at(SelectDeckId);
    // The friend's share goes only into the shown figures. The held totals stay those of the deck
    // alone, so repeated reloads don't add it twice.
    showTotals(withFriend(stored.at(SelectDeckId)));
}
