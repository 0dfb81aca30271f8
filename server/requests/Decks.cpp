// The decks for quests: slot by slot, as a whole, and what they come to in a quest.

#include "server/rules/Decks.h"

#include "server/Game.h"
#include "server/battle/Party.h"
#include "server/quest/Bonuses.h"
#include "server/quest/Progress.h"
#include "server/rules/Deeds.h"

namespace {
// Their ids run from 1 to 9, as the loop in tellDecksInQuest counts them.
constexpr int questDecks = 9;

int askedDeck(const Request& request, std::string_view name) { return Decks::askedId(request, name, questDecks); }

// Every handler here that stores cards in a deck goes through this, so that the edit is counted as
// a deed.
void setQuestDeck(Player& player, int deckId, const std::vector<int>& ids) {
    Decks::set<U_DECK>(player, deckId, ids);
    Deeds::count(player, "deck.edit");
}

void sendQuestDeck(Request& request, int deckId, const std::vector<int>& former = {}) {
    Decks::send<U_DECK, U_DECK_STATUS>(request, deckId, former);
    request.sendStatus();
}

void setDeckSlot(Request& request) {
    Player& player = request.player;
    const int deckId = askedDeck(request, "BEFORE_DECK_ID");
    // Read before the deck is set: the new cards are built from these, and sendQuestDeck is given
    // them as the former state.
    const std::vector<int> former = Decks::cardIds<U_DECK>(player, deckId);
    // withAskedSlot is told whether this is the main deck.
    setQuestDeck(player, deckId, Decks::withAskedSlot(request, former, deckId == player.status.MAIN_DECK_ID));
    sendQuestDeck(request, deckId, former);
}

void setWholeDeck(Request& request) {
    const int deckId = askedDeck(request, "DECK_ID");
    const std::vector<int> ids = request.wholes("CARD_ID_LIST");
    const Decks::Verdict verdict = Decks::judge(request.player, ids);
    // A deck that is not fine leaves the stored one as it was. The client gets the verdict and
    // then the deck as it stands.
    if (verdict == Decks::Verdict::fine) setQuestDeck(request.player, deckId, ids);
    request.reply.set("STATUS", int(verdict));
    sendQuestDeck(request, deckId);
}

void fillDeck(Request& request) {
    const int deckId = askedDeck(request, "DECK_ID");
    const std::vector<int> former = Decks::cardIds<U_DECK>(request.player, deckId), ids = Decks::strongest(request.player);
    // Without any cards to propose, the deck stays and no edit is counted.
    if (!ids.empty()) setQuestDeck(request.player, deckId, ids);
    sendQuestDeck(request, deckId, former);
}

void changeMainDeck(Request& request) {
    const int deckId = askedDeck(request, "MAIN_DECK_ID");
    // A deck with nothing in its first slot can't become the main deck.
    require(Decks::cardIds<U_DECK>(request.player, deckId).front() != Decks::empty, Code::logic);
    request.player.status.MAIN_DECK_ID = deckId;
    request.reply.set("MAIN_DECK_ID", deckId);
    request.sendStatus();
}

// The deck's id is written after the join, so it holds whatever the card's own fields bring along.
template <class Place>
void notePlace(ListOf<Place>& places, int deckId, const L_TEMP_DECK& card) { places.emplace_back(joined<Place>(card))->DECK_ID = deckId; }

void tellDecksInQuest(Request& request) {
    Player& player = request.player;
    // Only an EVENT_FLAG of exactly 1 makes it an event quest.
    const QuestId quest{request.whole("AREA_ID"), request.whole("STAGE_ID"), request.whole("QUEST_ID"), 0, request.whole("EVENT_FLAG") == 1};
    ListOf<L_DECK_STATUS> totals;
    ListOf<L_DECK_SPECIAL_CARD> stronger;
    ListOf<L_DECK_EVENT_SPECIAL_CARD> earning;
    ListOf<L_DECK_LEADER_SPECIAL_CARD> leading;
    for (int deckId = 1; deckId <= questDecks; ++deckId) {
        const Party party(player, deckId);
        // Must come before the totals, which are to show the decks with the bonuses of this quest.
        Bonuses::strengthen(player.tables(), quest, party.deck);
        totals.push_back(party.totals(deckId));
        for (auto& card : party.deck) {
            // The three bonuses are looked at separately, so one card can stand in several lists,
            // and once for each deck that holds it.
            const S_EVENT_CARD bonus = Bonuses::ofCard(player.tables(), quest, card->CARD_ID);
            if (bonus.ATTACK > 0) notePlace(stronger, deckId, *card);
            if (bonus.POINTS > 0) notePlace(earning, deckId, *card);
            // This bonus counts only in the leader's place: the same card elsewhere in a deck is
            // left out.
            if (bonus.LEADER_ATTACK > 0 && card->IS_LEADER) notePlace(leading, deckId, *card);
        }
    }
    request.reply.set(totals).set(stronger).set(earning).set(leading);
    // Other quests get a reply without the two limit fields.
    if (!quest.isEvent) return;
    const auto limits = Progress::limitsOf(request.player.tables(), quest);
    // The flag is 1 as soon as there is one limit to show.
    request.reply.setRows("QUEST_LIMIT_CHECK_DATA", limits).set("QUEST_LIMIT_FLAG", int(!limits.empty()));
}

const Routes deckRoutes{
    {"deck/SetUserDeckAPI", setDeckSlot, Routes::changes},   {"deck/SetUserDeckMultiAPI", setWholeDeck, Routes::changes},
    {"deck/AutoUserDeckAPI", fillDeck, Routes::changes},     {"deck/ChangeDeckAPI", changeMainDeck, Routes::changes},
    {"deck/GetUserDeckStatusAPI", tellDecksInQuest},
};
}  // namespace
