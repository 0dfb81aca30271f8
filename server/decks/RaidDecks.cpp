/*
 * Keeps the decks that players take into raids, with the bonuses that their cards get there. All
 * totals come from RaidDecks::party, which builds the party from the stored slots, adds a
 * supporter if there is one and then strengthens the cards, so the deck window and the raid count
 * alike. Storing a deck and replying with it are separate steps, and a refused deck is answered
 * with the stored one. Supporters are worked out from the guild for each deck, because their bonus
 * is asked for together with that deck's leader.
 */
#include "server/decks/RaidDecks.h"

#include "server/Game.h"
#include "server/friends/Friends.h"
#include "server/guild/Guilds.h"
#include "server/quest/Bonuses.h"
#include "server/raid/Raids.h"
#include "server/rules/Decks.h"
#include "server/rules/Deeds.h"
#include "server/rules/Prepared.h"

namespace {
// The event whose bonuses count in raids. The party, the lists of special cards and the supporters
// all use this one, so that they agree.
constexpr QuestId raidEvent{.area = 1, .isEvent = true};

// The former ids are those from before a change. Only the change of a single slot passes them; the
// others leave the list empty.
void sendRaidDeck(Request& request, int deckId, const std::vector<int>& former = {}) {
    Decks::send<U_GUILD_RAID_DECK, U_GUILD_RAID_DECK_STATUS>(request, deckId, former);
}

/// A deck may be left without a leader; it just can't set out.
void setRaidSlot(Request& request) {
    const int deckId = Decks::askedId(request, "BEFORE_DECK_ID", RaidDecks::count);
    // Has to be read before the deck is stored, as both the new deck and the reply are built from
    // it.
    const std::vector<int> former = RaidDecks::cardIds(request.player, deckId);
    Decks::set<U_GUILD_RAID_DECK>(request.player, deckId, Decks::withAskedSlot(request, former, false));
    Deeds::count(request.player, "deck.edit");
    sendRaidDeck(request, deckId, former);
}

void setRaidDeck(Request& request) {
    const int deckId = Decks::askedId(request, "DECK_ID", RaidDecks::count);
    const std::vector<int> ids = request.wholes("CARD_ID_LIST");
    // A verdict other than fine stores nothing and counts no deed, but the client still gets the
    // verdict and the deck that holds.
    const Decks::Verdict verdict = Decks::judge(request.player, ids);
    if (verdict == Decks::Verdict::fine) {
        Decks::set<U_GUILD_RAID_DECK>(request.player, deckId, ids);
        Deeds::count(request.player, "deck.edit");
    }
    request.reply.set("STATUS", int(verdict));
    sendRaidDeck(request, deckId);
}

/// Raids name their deck each time, so there is nothing to keep.
void changeMainRaidDeck(Request& request) { request.reply.set("MAIN_RAID_DECK_ID", Decks::askedId(request, "MAIN_DECK_ID", RaidDecks::count)); }

/// It holds the cards of his main deck for quests.
void giveFirstRaidDeck(Player& player) {
    Decks::set<U_GUILD_RAID_DECK>(player, 1, Decks::cardIds<U_DECK>(player, player.status.MAIN_DECK_ID));
}

void tellRaidDecks(Request& request) {
    Player& player = request.player;
    // Comes before everything else because the totals below and the table of slots read the stored
    // rows. A player with even one row keeps his decks as they are.
    if (player.rows<U_GUILD_RAID_DECK>().empty()) giveFirstRaidDeck(player);
    ListOf<U_GUILD_RAID_DECK_STATUS> shown;  // the window shows these, so here they too are the values in the raid
    ListOf<L_GUILD_RAID_DECK_STATUS> inRaid;
    ListOf<L_GUILD_RAID_DECK_SPECIAL_CARD> stronger;
    ListOf<L_GUILD_RAID_DECK_LEADER_SPECIAL_CARD> leading;
    // All decks are told, also those without cards, so the client gets a total for each number
    // from 1 to 3.
    for (int deckId = 1; deckId <= RaidDecks::count; ++deckId) {
        const Party party = RaidDecks::party(player, deckId);
        const Ref<L_DECK_STATUS> totals = party.totals(deckId);
        inRaid.push_back(joined<L_GUILD_RAID_DECK_STATUS>(*totals));
        shown.emplace_back(joined<U_GUILD_RAID_DECK_STATUS>(*totals))->USER_ID = player.id();
        for (auto& card : party.deck) {
            const S_EVENT_CARD bonus = Bonuses::ofCard(player.tables(), raidEvent, card->CARD_ID);
            if (bonus.ATTACK > 0) stronger.push_back(joined<L_GUILD_RAID_DECK_SPECIAL_CARD>(*totals, *card));
            // This bonus counts only in the leader's place. A leader with both bonuses stands in
            // both lists.
            if (bonus.LEADER_ATTACK > 0 && card->IS_LEADER) leading.push_back(joined<L_GUILD_RAID_DECK_LEADER_SPECIAL_CARD>(*totals, *card));
        }
    }
    const ListOf<L_GUILD_FRIEND> mates = RaidDecks::supporters(player);
    // Without a supporter of that id, for instance when none is chosen, both fields are told as 0.
    const Ref<L_GUILD_FRIEND> chosen = mates.find(&L_GUILD_FRIEND::USER_ID, request.whole("FRIEND_ID"));
    request.send<U_GUILD_RAID_DECK>();
    request.reply.set(shown).set(inRaid).set(stronger).set(leading).set(mates);
    request.reply.set("RAID_FRIEND_SPECIAL_CARD", chosen ? chosen->SPECIAL_TYPE : 0);
    request.reply.set("RAID_FRIEND_EVENT_SPECIAL_CARD", chosen ? chosen->EVENT_SPECIAL_TYPE : 0);
}

const Routes raidDeckRoutes{
    {"deck/GetUserRaidDeckStatusAPI", tellRaidDecks},
    {"deck/SetUserRaidDeckAPI", setRaidSlot, Routes::changes},
    {"deck/SetUserRaidDeckMultiAPI", setRaidDeck, Routes::changes},
    {"deck/ChangeRaidDeckAPI", changeMainRaidDeck},
};

/// His strongest cards, and no card in two of the decks.
void prepareRaidDecks(Player& player, const Text&) {
    // Grows with each deck and is handed to the next choice: the first deck gets the best cards,
    // the second the best of the rest. With few cards the later decks run short.
    std::set<int> taken;
    for (int deckId = 1; deckId <= RaidDecks::count; ++deckId) {
        const std::vector<int> ids = Decks::strongest(player, taken);
        Decks::set<U_GUILD_RAID_DECK>(player, deckId, ids);
        taken.insert(ids.begin(), ids.end());
    }
}

/// The deck of this number has fought today.
void tireRaidDeck(Player& player, const Text& deckId) {
    // A text that is no number means the first deck.
    std::vector<int> ids = RaidDecks::cardIds(player, readInt(deckId).value_or(1));
    // Only real cards can be used up, so the marks of empty slots go first.
    std::erase(ids, Decks::empty);
    Raids::useCards(player, ids);
}

const Preparations raidDeckPreparations{{"raidDecks", prepareRaidDecks}, {"raidDeckTired", tireRaidDeck}};
const View supporterView(RaidDecks::supporters);
}  // namespace

std::vector<int> RaidDecks::cardIds(Player& player, int deckId) { return Decks::cardIds<U_GUILD_RAID_DECK>(player, deckId); }

Party RaidDecks::party(Player& player, int deckId, Player* supporter) {
    Party party(player, cardIds(player, deckId));
    if (supporter) party.addSupporter(*supporter);
    // Comes after the supporter has joined, so that the bonuses are worked out for the party as it
    // sets out.
    Bonuses::strengthen(player.tables(), raidEvent, party.deck);
    return party;
}

ListOf<L_GUILD_FRIEND> RaidDecks::supporters(Player& player) {
    // Without a guild the list of members is empty, and so is the result.
    const auto guild = Guilds::of(player);
    ListOf<L_FRIEND> mates;
    // Leaves out the player himself, accounts that can't be described and those without a leader,
    // who would bring no card.
    for (int id : guild ? guild->memberIds() : std::vector<int>())
        if (auto mate = id != player.id() ? Friends::describe(player, id) : Ref<L_FRIEND>(); mate && mate->LEADER_CARD_ID > 0) mates.push_back(mate);
    // Being stable, it keeps the order of the guild's members among the friends and among the
    // others.
    std::ranges::stable_partition(mates, [](auto& mate) { return mate->STATE_ID == FriendState::Friend; });

    ListOf<L_GUILD_FRIEND> rows;
    for (int deckId = 1; deckId <= count; ++deckId) {
        // The player's own leader in this deck, or Decks::empty. The supporter's bonus is asked
        // for with it, so every mate has a row per deck: four mates and three decks give twelve
        // rows, those of deck 1 first.
        const int leaderId = cardIds(player, deckId).front();
        for (auto& mate : mates) rows.push_back(joined<L_GUILD_FRIEND>(*Bonuses::asSupporter(player, raidEvent, *mate, deckId, leaderId)));
    }
    return rows;
}
