/*
 * Shows the decks for matches page by page, with their cards, the totals of each group and marks
 * for special cards. Init reads the tables, fills the slots and then turns to a deck; when a swipe
 * ends, OnEndSnap fills the totals and remembers the deck. The totals are read per group, and
 * takeTotals makes one group's the current ones, so a look-up by deck alone answers for the group
 * taken last.
 */
#include "pvp/decks/ZT_PvPDeck.h"

#include "cards/CardSprite.h"
#include "cards/ZT_Card.h"
#include "core/ZT_CommonText.h"
#include "core/ZT_Config.h"
#include "core/ZT_GameMaster.h"
#include "engine/base/Format.h"
#include "engine/base/Palette.h"
#include "engine/ui/Label.h"
#include "pvp/ZT_PvpMaster.h"
#include "pvp/decks/MatchSlots.h"
#include "pvp/decks/PvPDeckEdit.h"

REGISTER(ZT_PvPDeck)

namespace {
// Group 1 is A and group 3 is C, as in the names of the page's parts.
Text letterOfGroup(int groupId) { return std::string(1, char('A' + groupId - 1)); }

/// "DeckStatus/DeckAttB/ValueAttTotal"
Text groupPart(int groupId, const char* role, const char* value) {
    return format("DeckStatus/Deck{0}{1}/{2}{0}Total", value, letterOfGroup(groupId), role);
}
}  // namespace

void ZT_PvPDeck::wake() {
    DeckView::wake();
    // Without this setting there is one deck: the loop hides the pages from the last down to the
    // second and leaves DeckMaxCount at 1, which Init looks at later.
    if (!ZT_CommonSetting::Get("PVP_DECK_MAX_COUNT").empty()) return;
    findParts();
    for (; DeckMaxCount > 1; --DeckMaxCount) CardScreens::show(pageOf(DeckMaxCount), false);
    for (const char* name : {"DeckDots", "ChangeDeck"}) CardScreens::show(CardScreens::part(object(), name), false);
}

int ZT_PvPDeck::readMainDeckId() const {
    const int chosen = ZT_Config::getInstance().MAIN_PVP_DECK_ID;
    // Until a main deck has been chosen, the base class decides.
    return chosen > 0 ? chosen : DeckView::readMainDeckId();
}

void ZT_PvPDeck::Init(int initViewDeckId) {
    GroupId = 1;
    loadDecks();
    loadDeckTotals();
    settingObjects();
    SetDeckCards();
    // An id that isDeckId rejects falls back to the main deck, so the decks must be loaded by now.
    // With a single page, deck 1 is shown whatever was selected.
    SelectDeckId = isDeckId(initViewDeckId) ? initViewDeckId : MainDeckId;
    ChangeDeck(DeckMaxCount == 1 ? 1 : SelectDeckId);
}

void ZT_PvPDeck::settingObjects() {
    findParts();
    changeMainDeckButton = child("ChangeMainDeckButton");
    CardScreens::setCaptions(changeMainDeckButton, {{"Text", "SetMainDeck"}});
}

void ZT_PvPDeck::SetDeckCards() {
    const auto specials = ZT_LocalData::loadData<L_PVP_DECK_SPECIAL_CARD>();
    // Null where no edit page lies on the same object; the slots then react to neither tap nor
    // hold.
    PvPDeckEdit* const editor = object().peek<PvPDeckEdit>();
    forEachSlot([&](CardSprite& cell, const Ref<UserCard>& card, int deckId, int slot) {
        Object* const go = &cell.object();
        showCard(cell, card, false, 26);
        // Added before the check for a card, because an empty slot must take a tap to be filled.
        // The hold needs a card to show.
        if (editor) cell.onClick.add(bind(editor, [editor, go] { editor->_onShortTap(go); }));
        if (!card) return;
        if (editor) CardScreens::onLongPress(go, bind(editor, [editor, go] { editor->_onLongTap(go); }));
        for (auto& special : specials)
            if (special->DECK_ID == deckId && special->DECK_ORDER == slot) ZT_Card::setSpecialMarkPvP(go);
    });
}

// --- totals ---

DeckTotals ZT_PvPDeck::totalsOfGroup(int groupId) {
    return StoredDecks::totalsOf(ZT_LocalData::loadData<U_PVP_DECK_STATUS>({{"GROUP_ID", groupId}}));
}

std::optional<PvPDeckStatus> ZT_PvPDeck::GetUserDeckStatus(int deckId, int groupId) {
    // The look-up by deck below searches the totals taken last, so this group's have to be taken
    // first. They stay the current ones afterwards.
    takeTotals(totalsOfGroup(groupId));
    const DeckStatus* totals = GetUserDeckStatus(deckId);
    return totals ? std::optional(PvPDeckStatus{*totals}) : std::nullopt;
}

int ZT_PvPDeck::GetUserDeckCost(int deckId) {
    int cost = 0;
    if (const UserCards* cards = GetUserDeckCardDatas(deckId))
        for (auto& card : *cards) cost += card ? card->Cost : 0;
    return cost;
}

Text ZT_PvPDeck::GetCriticalValue() {
    const UserCards* cards = GetUserDeckCardDatas(SelectDeckId);
    if (!cards) return "";
    // The ids are joined in slot order, which matters for the grade: cards 12 and 345 give
    // "12345", the other way round "34512". Empty slots add nothing.
    std::string source;
    for (int slot = 1; slot <= int(cards->size()); ++slot)
        if (const Ref<UserCard>& card = (*cards)[slot - 1]; card && MatchSlots::groupOf(slot) == GroupId) source += toText(card->CardId);
    return ZT_PvPDef::CRITICAL_RANK[int(ZT_PvpMaster::gradeOf(source))];
}

void ZT_PvPDeck::OnEndSnap(int screen) {
    DeckView::OnEndSnap(screen);
    TurnOffChangeMainDeckButton();
    SetDeckTotalParameter();
    // PvPDeckEdit::setup reads this, so the page comes back to the same deck after a change has
    // been sent.
    ZT_GameMaster::getInstance().LastSelectedPvPDeckId = SelectDeckId;
}

/// Each page has totals of its own, and its neighbours come into view with a swipe: so all are filled.
void ZT_PvPDeck::SetDeckTotalParameter() {
    using ZT_CommonText::Get;
    const auto specials = ZT_LocalData::loadData<L_PVP_DECK_SPECIAL_CARD>();
    std::vector<DeckTotals> groups;
    for (int groupId = 1; groupId <= ZT_PvPDef::PVP_DECK_GROUP_MAX; ++groupId) groups.push_back(totalsOfGroup(groupId));
    // From here on the last group's totals are the current ones.
    takeTotals(groups.back());
    for (int deckId = DeckIdStartNum; deckId <= DeckMaxCount; ++deckId) {
        const Ref<Object> page = pageOf(deckId);
        if (!page) continue;
        int64_t power = 0, cost = 0;
        for (int groupId = 1; groupId <= int(groups.size()); ++groupId) {
            const DeckStatus& totals = groups[groupId - 1][deckId];
            showGroup(deckId, groupId, totals, specials);
            // The first value is widened before adding, so the whole sum is done in 64 bits and
            // can't overflow an int.
            power += int64_t(totals.TotalAttack) + totals.TotalDefense + totals.TotalHp;
            cost += totals.TotalCost;
        }
        CardScreens::setText(page, "DeckParam/Total", format("{0}：{1}", Get("TotalPower"), power));
        CardScreens::setText(page, "DeckParam/Cost", format("使用{0}：{1}/{2}", Get("CostTotal"), cost, DeckMaxCost));
    }
}

void ZT_PvPDeck::showGroup(int deckId, int groupId, const DeckStatus& totals, const Ref<ListOf<L_PVP_DECK_SPECIAL_CARD>>& specials) const {
    using namespace MatchSlots;
    const Ref<Object> page = pageOf(deckId);
    const auto write = [&](const char* value, const char* caption, const Text& text) {
        CardScreens::setText(page, groupPart(groupId, "Label", value), ZT_CommonText::Get(caption));
        CardScreens::setText(page, groupPart(groupId, "Value", value), text);
    };
    // The last entry of each row is the bit that raises() tests for that value.
    for (auto [name, caption, number, value] : {std::tuple{"Att", "AttackTotal", totals.TotalAttack, attack},
                                                {"Def", "DefenseTotal", totals.TotalDefense, defense},
                                                {"HP", "HpTotal", totals.TotalHp, hp}}) {
        write(name, caption, toText(number));
        // A special card in slot 5 counts for group 2, and with effect type 5 it colours attack
        // and hit points but not defence. Orders below 1 are shut out first, since the division
        // would put order 0 into group 1.
        const bool isRaised = std::any_of(begin(specials), end(specials), [deckId, groupId, kind = value](auto& special) {
            return special->DECK_ID == deckId && special->DECK_ORDER >= 1 && groupOf(special->DECK_ORDER) == groupId &&
                   raises(special->PVP_SP_EFFECT_TYPE, kind);
        });
        if (const Ref<Object> label = page->child(groupPart(groupId, "Value", name)))
            label->get<Label>()->setColor(isRaised ? Palette::alarm : Color::bytes(0, 100, 170, 255));
    }
    // The group's own cost stands against the limit of the whole deck, which all three groups
    // share.
    write("Cost", "CostTotal", format("{0}/{1}", totals.TotalCost, DeckMaxCost));
    CardScreens::setText(page, "DeckStatus/MultiSelectButton" + letterOfGroup(groupId), ZT_CommonText::Get("DeckMultiSelectButton"));
}
