#pragma once
#include <set>

#include "data/records/Cards.h"
#include "server/Definitions.h"
#include "server/Request.h"

/// A player's decks. They are stored as the rows of U_DECK, U_PVP_DECK and U_GUILD_RAID_DECK, one for each filled slot; their
/// totals are worked out when asked for. What is special to raids and matches stands in `server/decks/`.
namespace Decks {
constexpr int slots = 9;
constexpr int empty = -1;

/// The ids of the owned cards in the slots of a deck.
template <class Slot>
std::vector<int> cardIds(Player& player, int deckId) {
    std::vector<int> ids(slots, empty);
    for (auto& slot : player.rows<Slot>())
        if (slot->DECK_ID == deckId && slot->DECK_ORDER >= 1 && slot->DECK_ORDER <= slots) ids[slot->DECK_ORDER - 1] = slot->ID_CARD_ID;
    return ids;
}

/// The ids of the decks that hold a card.
template <class Slot>
std::set<int> filled(Player& player) {
    std::set<int> ids;
    for (auto& slot : player.rows<Slot>()) ids.insert(slot->DECK_ID);
    return ids;
}

/// The rows that tell a deck to a client. It merges them into its own, so a slot that was emptied since `former` is told too.
template <class Slot>
ListOf<Slot> rowsOf(int deckId, const std::vector<int>& ids, const std::vector<int>& former = {}) {
    ListOf<Slot> rows;
    for (int i = 0; i < std::min(int(ids.size()), slots); ++i) {
        if (ids[i] <= 0 && (former.empty() || former[i] == empty)) continue;
        Slot& slot = *rows.emplace_back(make<Slot>());
        slot.DECK_ID = deckId;
        slot.DECK_ORDER = i + 1;
        slot.IS_LEADER = i == 0;
        slot.ID_CARD_ID = ids[i];
    }
    return rows;
}

/// Fills a deck slot by slot, the first card being its leader. Whether he may do so is for the request to judge.
template <class Slot>
void set(Player& player, int deckId, const std::vector<int>& ids) {
    std::erase_if(player.rows<Slot>(), [deckId](auto& slot) { return slot->DECK_ID == deckId; });
    for (auto& slot : rowsOf<Slot>(deckId, ids)) player.rows<Slot>().push_back(slot);
}

/// The deck that a parameter names; refuses one beyond so many.
int askedId(const Request& request, std::string_view name, int decks);
/// The deck after a request for one slot: "BEFORE" is the slot with what it holds, "AFTER" the card that is to stand there. One
/// from the same deck changes places. Refuses what he may not do.
std::vector<int> withAskedSlot(Request& request, const std::vector<int>& former, bool needsLeader);

bool holdsAnywhere(Player& player, int id);
/// Adds up these cards of his, with what power items and the rank of the character who leads give them. That rank's part is the
/// bonus. Empty slots count nothing.
U_DECK_STATUS total(Player& player, const std::vector<int>& ids);
/// Attack, defence and hit points of his main deck together.
int power(Player& player);
/// Tells one deck, and its totals even if it is empty, which the table of totals leaves out.
template <class Slot, class Status>
void send(Request& request, int deckId, const std::vector<int>& former = {}) {
    const std::vector<int> ids = cardIds<Slot>(request.player, deckId);
    ListOf<Status> totals;
    totals.emplace_back(joined<Status>(total(request.player, ids)))->DECK_ID = deckId;
    request.reply.set(rowsOf<Slot>(deckId, ids, former)).set(totals);
}

/// Whether these cards may be a deck of his; the numbers are the "STATUS" that clients know.
enum class Verdict { fine = 0, tooDear = 100, invalid = 101 };
Verdict judge(Player& player, const std::vector<int>& ids, bool needsLeader = true);
/// His strongest cards that his cost allows together, no two of a kind, the strongest first.
std::vector<int> strongest(Player& player, const std::set<int>& except = {});
}  // namespace Decks
