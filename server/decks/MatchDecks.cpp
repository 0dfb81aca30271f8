/*
 * Keeps the decks that players bring to matches and works out the cards and totals with which they
 * fight. Stored slots become card ids, the ids become described cards with their match bonus, and
 * these are added up group by group for the client or handed to a match. Slots count from 1 and
 * decide both the leader and the group, so an empty slot must never shift those behind it. The
 * requests check a deck before they store it and then reply with tables that are worked out anew
 * from the stored rows. A player without a usable main deck defends with his quest deck.
 */
#include "server/decks/MatchDecks.h"

#include "pvp/decks/MatchSlots.h"
#include "server/Game.h"
#include "server/rules/Cards.h"
#include "server/rules/Decks.h"
#include "server/rules/Deeds.h"
#include "server/rules/Prepared.h"

namespace {
// The deck that defends. A player who has never chosen one has the first.
struct P_MATCH_DECK : Record<P_MATCH_DECK> {
    INT(MAIN_PVP_DECK_ID, 1);
};

// Gives null for a card that the player doesn't own, and the callers rely on this to pass over
// empty slots.
Ref<L_CARD> ownedCard(Player& player, int id) {
    const Ref<P_CARD> owned = Cards::find(player, id);
    return owned ? Cards::describe(player.tables(), *owned) : nullptr;
}

// Adds the percentage to each value that the card's effect type raises, in whole numbers: an
// attack of 1234 with 15 percent gains 18510 / 100 = 185 and becomes 1419. A card without a row in
// S_MATCH_CARD keeps its values.
void raiseForMatch(Definitions& tables, L_TEMP_PVP_DECK& card) {
    const Ref<S_MATCH_CARD> special = tables.find(&S_MATCH_CARD::CARD_ID, card.CARD_ID);
    if (!special) return;
    for (auto [value, kind] : {std::pair{&card.ATT, MatchSlots::attack}, {&card.DEF, MatchSlots::defense}, {&card.HP, MatchSlots::hp}})
        if (MatchSlots::raises(special->PVP_SP_EFFECT_TYPE, kind)) *value += *value * special->PERCENT / 100;
}

// Empty slots give no row, but the others keep their numbers: with cards in slots 1 and 3 only,
// the rows have DECK_ORDER 1 and 3. Leader and group are told from that number, so it must not be
// counted from the rows.
ListOf<L_TEMP_PVP_DECK> fightersOf(Player& player, const std::vector<int>& ids) {
    ListOf<L_TEMP_PVP_DECK> rows;
    for (int slot = 1; slot <= int(ids.size()); ++slot) {
        const Ref<L_CARD> card = ownedCard(player, ids[slot - 1]);
        if (!card) continue;
        L_TEMP_PVP_DECK& row = *rows.emplace_back(joined<L_TEMP_PVP_DECK>(*player.tables().find(&M_CARD::CARD_ID, card->CARD_ID), *card));
        row.DECK_ORDER = slot;
        row.IS_LEADER = MatchSlots::leads(slot);
        row.CARD_ATTRIBUTE_TYPE = card->ATTRIBUTE_TYPE;
        // Comes last, as it works on the values that the join has put into the row.
        raiseForMatch(player.tables(), row);
    }
    return rows;
}

// Takes the empty slots out first, so that only real cards are laid out over the groups; the
// places left over are marked with Decks::empty.
std::vector<int> questDeckInGroups(Player& player) {
    std::vector<int> ids = Decks::cardIds<U_DECK>(player, player.status.MAIN_DECK_ID);
    std::erase(ids, Decks::empty);
    return MatchSlots::layOut(ids, Decks::empty);
}

// --- tables ---

ListOf<U_PVP_DECK> matchSlotsOf(Player& player) {
    ListOf<U_PVP_DECK> rows;
    for (auto& slot : player.rows<U_PVP_DECK>()) {
        U_PVP_DECK& row = *rows.emplace_back(joined<U_PVP_DECK>(*slot));
        row.IS_LEADER = MatchSlots::leads(row.DECK_ORDER);
        // A slot whose card is not found still has its row, only without an attribute from the
        // card.
        if (const Ref<L_CARD> card = ownedCard(player, row.ID_CARD_ID)) row.ATTRIBUTE_TYPE = card->ATTRIBUTE_TYPE;
    }
    return rows;
}

// Adds one row for each group, also for a group without cards. Each row starts from the total of
// no cards at all, and the values of the cards in that group are added to it. As the cards come
// from MatchDecks::cards, the bonus is already in them.
void addGroupTotals(ListOf<U_PVP_DECK_STATUS>& rows, Player& player, int deckId) {
    const ListOf<L_TEMP_PVP_DECK> cards = MatchDecks::cards(player, deckId);
    for (int group = 1; group <= ZT_PvPDef::PVP_DECK_GROUP_MAX; ++group) {
        U_PVP_DECK_STATUS& row = *rows.emplace_back(joined<U_PVP_DECK_STATUS>(Decks::total(player, {})));
        row.DECK_ID = deckId;
        row.GROUP_ID = group;
        for (auto& card : cards)
            if (MatchSlots::groupOf(card->DECK_ORDER) == group)
                row.ATT_TOTAL += card->ATT, row.DEF_TOTAL += card->DEF, row.HP_TOTAL += card->HP, row.COST_TOTAL += card->COST;
    }
}

ListOf<U_PVP_DECK_STATUS> groupTotalsOf(Player& player) {
    ListOf<U_PVP_DECK_STATUS> rows;
    // Only decks that Decks::filled names get totals here, whereas setMatchDeck asks for its
    // deck's totals directly.
    for (int deckId : Decks::filled<U_PVP_DECK>(player)) addGroupTotals(rows, player, deckId);
    return rows;
}

ListOf<L_PVP_DECK_SPECIAL_CARD> specialSlotsOf(Player& player) {
    ListOf<L_PVP_DECK_SPECIAL_CARD> rows;
    for (auto& slot : player.rows<U_PVP_DECK>())
        if (const Ref<L_CARD> card = ownedCard(player, slot->ID_CARD_ID); card && card->PVP_SP_EFFECT_TYPE != 0)
            rows.push_back(joined<L_PVP_DECK_SPECIAL_CARD>(*slot, *card));
    return rows;
}

const View matchSlotView(matchSlotsOf);
const View groupTotalView(groupTotalsOf);
const View specialSlotView(specialSlotsOf);

// --- requests ---

void tellMatchTotals(Request& request) { request.send<U_PVP_DECK_STATUS, L_PVP_DECK_SPECIAL_CARD>(); }

/// The client takes the reply for all that there is.
void setMatchSlot(Request& request) {
    Player& player = request.player;
    const int deckId = Decks::askedId(request, "BEFORE_DECK_ID", MatchDecks::count);
    // Reads the whole deck, puts the asked card into its slot and stores the whole deck again.
    Decks::set<U_PVP_DECK>(player, deckId, Decks::withAskedSlot(request, Decks::cardIds<U_PVP_DECK>(player, deckId), false));
    Deeds::count(player, "deck.edit");
    request.send<U_PVP_DECK, U_PVP_DECK_STATUS, L_PVP_DECK_SPECIAL_CARD>();
}

/// Here the client takes the reply for this one deck. Any slot may be empty, which it writes as 0.
void setMatchDeck(Request& request) {
    Player& player = request.player;
    const int deckId = Decks::askedId(request, "DECK_ID", MatchDecks::count);
    std::vector<int> ids = request.wholes("CARD_ID_LIST");
    // Must come before the judging and the storing, since both work with Decks::empty and not with
    // the client's 0.
    std::ranges::replace(ids, 0, Decks::empty);
    const Decks::Verdict verdict = Decks::judge(player, ids, false);
    // A deck that is turned down changes nothing. The reply still tells the verdict together with
    // the deck as it is stored, so the client can show what really holds.
    if (verdict == Decks::Verdict::fine) {
        if (!player.rows<U_PVP_DECK>().empty()) Deeds::count(player, "deck.edit");  // the first is his game's doing, not his own
        Decks::set<U_PVP_DECK>(player, deckId, ids);
    }

    ListOf<U_PVP_DECK> slots = matchSlotsOf(player);
    std::erase_if(slots, [deckId](auto& slot) { return slot->DECK_ID != deckId; });
    ListOf<U_PVP_DECK_STATUS> totals;
    addGroupTotals(totals, player, deckId);
    request.reply.set("STATUS", int(verdict)).set(slots).set(totals).set(specialSlotsOf(player));
}

void changeMainMatchDeck(Request& request) {
    const int deckId = Decks::askedId(request, "MAIN_PVP_DECK_ID", MatchDecks::count);
    // The first slot is the leader's, and a deck without one can't become the main deck.
    require(Decks::cardIds<U_PVP_DECK>(request.player, deckId).front() != Decks::empty, Code::logic);
    request.player.one<P_MATCH_DECK>().MAIN_PVP_DECK_ID = deckId;
    request.reply.set("MAIN_PVP_DECK_ID", deckId);
}

const Routes matchDeckRoutes{
    {"deck/GetUserPvPDeckStatusAPI", tellMatchTotals},
    {"deck/SetUserPvPDeckAPI", setMatchSlot, Routes::changes},
    {"deck/SetUserPvPDeckMultiAPI", setMatchDeck, Routes::changes},
    {"deck/ChangePvPDeckAPI", changeMainMatchDeck, Routes::changes},
};

// Writes the first deck from the quest deck and replaces what was in it.
void prepareMatchDeck(Player& player, const Text&) { Decks::set<U_PVP_DECK>(player, 1, questDeckInGroups(player)); }

const Preparations matchDeckPreparations{{"matchDeck", prepareMatchDeck}};
}  // namespace

ListOf<L_TEMP_PVP_DECK> MatchDecks::cards(Player& player, int deckId) { return fightersOf(player, Decks::cardIds<U_PVP_DECK>(player, deckId)); }

// The leader may have been taken out after the deck was chosen, so the first slot is looked at
// again each time. The quest deck steps in for this one call and is not stored.
ListOf<L_TEMP_PVP_DECK> MatchDecks::defenders(Player& player) {
    const std::vector<int> ids = Decks::cardIds<U_PVP_DECK>(player, player.one<P_MATCH_DECK>().MAIN_PVP_DECK_ID);
    return fightersOf(player, ids.front() != Decks::empty ? ids : questDeckInGroups(player));
}

// No cards give 0. Two cards with 300, 200, 500 and 100, 100, 300 give 1500.
int MatchDecks::power(const ListOf<L_TEMP_PVP_DECK>& cards) {
    int sum = 0;
    for (auto& card : cards) sum += card->ATT + card->DEF + card->HP;
    return sum;
}
