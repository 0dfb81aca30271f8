/*
 * Keeps who is friends with whom, and finds the supporters that a player may take along. The
 * others are either real accounts, whose side of a relation is stored as well, or neighbours from
 * a table, whose answers and requests are worked out from the time that has passed. Every change
 * of state goes through relate, which keeps both sides and the count of waiting requests in step.
 * Lists begin with catchUp, which drops lost accounts and then lets neighbours answer and ask. The
 * requests to apply, accept and end check the present state first and return a status instead of
 * failing when it has changed meanwhile.
 */
#include "server/friends/Friends.h"

#include <algorithm>

#include "engine/base/Format.h"
#include "server/Game.h"
#include "server/battle/Party.h"
#include "server/guild/Guilds.h"
#include "server/rules/Cards.h"
#include "server/rules/Decks.h"
#include "server/rules/Deeds.h"
#include "server/rules/Neighbours.h"
#include "server/rules/Prepared.h"
#include "server/rules/Titles.h"

// When the player last caught up, to the minute. Empty until he does so for the first time.
struct P_PRESENCE : Record<P_PRESENCE> {
    TXT(LAST_ACCESS_DATE, "");
};

/// One of the accounts that have looked for supporters most lately.
struct W_ADVENTURER : Record<W_ADVENTURER> {
    INT(USER_ID, 0);
};

// Names the player who made an invitation. It lies in the shared holdings of its code.
struct W_INVITER : Record<W_INVITER> {
    INT(USER_ID, 0);
};

namespace {
using namespace FriendState;

// Holds for requests sent and for requests received, and apply checks both.
constexpr int mostRequests = 100;  // that a list shows
constexpr int adventurers = 4, neighboursOnOffer = 5;

// Looked up before an account wherever both are possible. A neighbour has no side of his own to
// store.
Ref<S_NEIGHBOUR> neighbourOf(Player& player, int id) { return player.tables().find(&S_NEIGHBOUR::USER_ID, id); }
Ref<P_FRIEND> relationOf(Player& player, int id) { return player.rows<P_FRIEND>().find(&P_FRIEND::USER_ID, id); }

// Writes one side of a relation only; relate calls it for each of the two. It also starts the row
// afresh: the favourite mark is cleared and the date is that of the change.
void noteRelation(Player& player, int otherId, int state) {
    P_FRIEND& row = player.row(&P_FRIEND::USER_ID, otherId);
    // Must stand before the new state is written, as it keeps whether they were friends until now.
    // A pair that parts and meets again therefore doesn't count as a new friend a second time.
    row.WAS_FRIEND |= row.STATE_ID == Friend;
    row.STATE_ID = state;
    row.FAVORITE = 0;
    row.DATE = player.game.now().text();
    if (state == Friend && !row.WAS_FRIEND) Deeds::count(player, "friend.add");
    // Strangers who were never friends need no row. Former friends keep theirs for the sake of
    // WAS_FRIEND. After this line the row may be gone, so it must not be used any more.
    if (state == Stranger && !row.WAS_FRIEND) std::erase_if(player.rows<P_FRIEND>(), [otherId](auto& one) { return one->USER_ID == otherId; });
    player.status.APPLIED_FRIEND_COUNT = Friends::count(player, Applied);
}

void relate(Player& player, int otherId, int state) {
    noteRelation(player, otherId, state);
    if (Player* other = neighbourOf(player, otherId) ? nullptr : player.game.player(otherId))
        noteRelation(*other, player.id(), state == Apply ? Applied : state == Applied ? Apply : state);
}

bool isFull(Player& player) { return Friends::count(player) >= player.status.FRIEND_MAX; }

/// Whether both have room for one more friend.
int roomFor(Player& player, int otherId) {
    if (isFull(player)) return FriendStatus::Limited;
    const auto neighbour = neighbourOf(player, otherId);
    Player* other = neighbour ? nullptr : player.game.player(otherId);
    require(neighbour || other);
    return (neighbour ? neighbour->MANNER == "full" : isFull(*other)) ? FriendStatus::OtherLimited : FriendStatus::Done;
}

/// An account that can't be read any more is in no list, and so must not take a place either.
void forgetLost(Player& player) {
    std::erase_if(player.rows<P_FRIEND>(), [&](auto& row) { return !neighbourOf(player, row->USER_ID) && !player.game.player(row->USER_ID); });
    // Some of those who are gone may have been waiting for an answer, so the count is taken again.
    player.status.APPLIED_FRIEND_COUNT = Friends::count(player, Applied);
}

/// A neighbour answers at his next visit. While the player has no room, the request stays open.
void hearAnswers(Player& player) {
    // A copy of the list, because relate may remove rows from the player's own while this loop
    // runs.
    const ListOf<P_FRIEND> relations = player.rows<P_FRIEND>();
    for (auto& relation : relations) {
        const auto neighbour = relation->STATE_ID == Apply ? neighbourOf(player, relation->USER_ID) : Ref<S_NEIGHBOUR>();
        // An answer needs a visit later than the request; one at the same moment is not enough.
        // Both are texts from the same default format, and the comparison relies on that format
        // sorting by time.
        if (!neighbour || Neighbours::lastVisit(player.game, *neighbour).text() <= relation->DATE) continue;
        // The shy ones decline and the others accept, but only while there is room. Otherwise the
        // request is looked at again next time.
        if (neighbour->MANNER == "shy") relate(player, neighbour->USER_ID, Stranger);
        else if (!isFull(player)) relate(player, neighbour->USER_ID, Friend);
    }
}

/// On most days one of the sociable neighbours asks, as long as few are waiting for an answer.
void hearRequests(Player& player, const DateTime& since) {
    constexpr int mostWaiting = 5, choices = 4, percentOfDays = 70;
    const int today = Calendar::day(player.game.now());
    // Goes through the days since the last time, five at the most. Last seen on day 100 with today
    // 103 gives 101 to 103; last seen on day 50 gives 99 to 103. A second call on the same day
    // finds no day left, so no day is drawn twice.
    for (int day = std::max(Calendar::day(since), today - mostWaiting) + 1; day <= today; ++day) {
        // Seeded by game, player and day, so that a day's luck doesn't depend on when it is worked
        // out.
        Chance chance({player.game.seed(), player.id(), day});
        ListOf<S_NEIGHBOUR> sociable = Neighbours::byNearness(player);
        std::erase_if(sociable, [&](auto& one) { return one->MANNER != "sociable" || Friends::stateOf(player, one->USER_ID) != Stranger; });
        if (sociable.empty() || Friends::count(player, Applied) >= mostWaiting || !chance.percent(percentOfDays)) continue;
        // Picks among the nearest four, or among all if fewer are left. The list is built anew for
        // each day, as the one who asked is no stranger any more.
        relate(player, sociable[chance.below(std::min(int(sociable.size()), choices))]->USER_ID, Applied);
    }
}

/// Favourites first, then who has been there most lately.
ListOf<L_FRIEND> describeAll(Player& player, const ListOf<P_FRIEND>& relations) {
    ListOf<L_FRIEND> rows;
    for (auto& relation : relations)
        if (auto row = relation->STATE_ID != Stranger ? Friends::describe(player, relation->USER_ID) : Ref<L_FRIEND>()) rows.push_back(row);
    // Compares the favourite mark first and the date as text second, both from high to low. Equal
    // rows keep their order.
    std::ranges::stable_sort(rows, std::greater(), [](auto& row) { return std::pair(row->FAVORITE, std::string(row->LAST_ACCESS_DATE)); });
    return rows;
}

ListOf<L_FRIEND> relationsOf(Player& player) {
    // Comes first, so that answers and new requests are already in the rows that are described.
    Friends::catchUp(player);
    return describeAll(player, player.rows<P_FRIEND>());
}
const View friendView(relationsOf);

/// Neighbours by their ids, or as "FIRST-LAST".
template <int state>
void prepareRelations(Player& player, const Text& ids) {
    for (const Text& word : split(ids, " ")) {
        const std::vector<Text> bounds = split(word, "-");
        // A word such as "3-5" gives 3, 4 and 5, and "7" is both its own first and last. An
        // unreadable end counts as 0, so the loop doesn't run. Ids that belong to no neighbour are
        // passed over.
        for (int id = readInt(bounds.front()).value_or(1); id <= readInt(bounds.back()).value_or(0); ++id)
            if (neighbourOf(player, id)) relate(player, id, state);
    }
}

const Preparations friendPreparations{{"friends", prepareRelations<Friend>},
                                      {"asked", prepareRelations<Apply>},
                                      {"askedBy", prepareRelations<Applied>},
                                      {"strangers", prepareRelations<Stranger>}};

Holdings& invitation(Game& game, int code) { return game.shared("invitation/" + toText(code)); }
}  // namespace

void Friends::catchUp(Player& player) {
    const auto since =
        DateTime::parse(std::exchange(player.one<P_PRESENCE>().LAST_ACCESS_DATE, player.game.now().text("yyyy-MM-dd HH:mm:00")));
    // Lost accounts go first, since the places they free decide whether an answer can be taken.
    // Requests come last and see the relations as the answers left them.
    forgetLost(player);
    hearAnswers(player);
    if (since && player.status.IS_TUTORIAL_DONE == 1) hearRequests(player, *since);
}

int Friends::stateOf(Player& player, int otherId) {
    const auto relation = relationOf(player, otherId);
    // No row means the same as a row that says Stranger.
    return relation ? relation->STATE_ID : Stranger;
}

int Friends::count(Player& player, int state) {
    return int(std::ranges::count_if(player.rows<P_FRIEND>(), [state](auto& row) { return row->STATE_ID == state; }));
}

// Puts together what the lists show of another: his looks, his guild, the relation seen from the
// player's side and his leader's card. It gives null if the other can't be read, and callers must
// check for that.
Ref<L_FRIEND> Friends::describe(Player& player, int otherId) {
    const auto other = Neighbours::read(player.game, otherId);
    if (!other) return {};
    const Ref<L_TEMP_FRIEND> looks = Party::looksOf(*other);
    const Ref<L_FRIEND> row = joined<L_FRIEND>(*looks);
    row->TYPE = readInt(looks->CHARACTER_ID).value_or(0);
    row->COMMENT = other->status.COMMENT;
    row->USER_CLASS = Titles::textOf(*other);
    row->GUILD_ID = Guilds::idOf(player.game, otherId);
    row->GUILD_NAME = Guilds::nameOf(player.game, row->GUILD_ID);
    row->IS_NEW = 0;
    row->ENABLE = 1;

    const auto neighbour = neighbourOf(player, otherId);
    row->LAST_ACCESS_DATE = neighbour ? Neighbours::lastVisit(player.game, *neighbour).text() : other->one<P_PRESENCE>().LAST_ACCESS_DATE;
    // An account that has never caught up has no such time, so the day it was made stands in.
    if (row->LAST_ACCESS_DATE.empty()) row->LAST_ACCESS_DATE = other->account.CREATED_DATE;

    const auto relation = relationOf(player, otherId);
    // Without a relation a fresh row is joined, so that the fields have their plain values. The
    // join also writes USER_ID, which is why the next line sets it again.
    join(*row, relation ? *relation : *make<P_FRIEND>());
    row->USER_ID = otherId;

    const Ref<P_CARD> owned = Cards::find(*other, Decks::cardIds<U_DECK>(*other, other->status.MAIN_DECK_ID).front());
    const Ref<L_CARD> leader = owned ? Cards::describe(player.tables(), *owned) : nullptr;
    // Without a leader the row goes out with no card values. The lists of supporters drop such
    // rows by LEADER_CARD_ID.
    if (!leader) return row;
    row->CARD_EXP = leader->EXP;
    row->LIMIT_BREAK_COUNT = leader->LIMIT_BREAK_COUNT;
    row->SKILL_LV = leader->SKILL_LV;
    row->SKILL_NAME = leader->SKILL_NAME;
    row->SKILL_EXPLAIN = leader->SKILL_EXPLAIN;
    return row;
}

// Puts friends first, then those who looked for supporters lately, then neighbours who are near.
// Friends are kept out of the later groups, as they are in the list already.
ListOf<L_FRIEND> Friends::supporters(Player& player) {
    catchUp(player);
    // A copy, so that taking out the others leaves the player's relations alone.
    ListOf<P_FRIEND> friends = player.rows<P_FRIEND>();
    std::erase_if(friends, [](auto& row) { return row->STATE_ID != Friend; });
    ListOf<L_FRIEND> rows = describeAll(player, friends);
    const auto offer = [&](int id) {
        if (auto row = stateOf(player, id) != Friend ? describe(player, id) : Ref<L_FRIEND>()) rows.push_back(row);
    };

    Holdings& lately = player.game.shared("adventurers");
    ListOf<W_ADVENTURER>& accounts = lately.rows<W_ADVENTURER>();
    // The player's own entry goes before the list is offered, so he never meets himself. It comes
    // back at the end, which keeps one entry per player with the latest last.
    std::erase_if(accounts, [&](auto& row) { return row->USER_ID == player.id(); });
    // The list may hold five entries after a call. If the player was not among them, the oldest
    // goes and four are offered; one removal is enough, since each call adds one.
    if (accounts.size() > adventurers) accounts.erase(accounts.begin());
    for (auto& account : accounts) offer(account->USER_ID);
    lately.add<W_ADVENTURER>()->USER_ID = player.id();

    ListOf<S_NEIGHBOUR> near = Neighbours::byNearness(player);
    std::erase_if(near, [&](auto& one) { return stateOf(player, one->USER_ID) == Friend; });
    near.resize(std::min<size_t>(near.size(), 2 * neighboursOnOffer));
    // Shuffles the ten nearest and offers up to five of them. The seed changes every 600 seconds,
    // so asking again within that span shuffles the same neighbours in the same way.
    Chance({player.game.seed(), player.id(), player.game.now().toUnix() / 600}).shuffle(near);
    for (int i = 0; i < std::min(int(near.size()), neighboursOnOffer); ++i) offer(near[i]->USER_ID);
    std::erase_if(rows, [](auto& row) { return row->LEADER_CARD_ID <= 0; });  // whose cards are damaged
    return rows;
}

// Gives the points for a cheer. The higher setting is for a friend who has not been cheered today.
// This goes by the calendar day and not by 24 hours, so 23:50 and 00:10 both count. Past the check
// the relation can't be null, because only a row can say Friend.
int Friends::cheer(Player& player, int otherId) {
    const auto relation = relationOf(player, otherId);
    const auto last = relation ? DateTime::parse(relation->LAST_CHEER_DATE) : std::nullopt;
    if (stateOf(player, otherId) != Friend || (last && last->date() == player.game.now().date()))
        return player.tables().setting("FRIEND_POINT_NORMAL", 0);
    relation->LAST_CHEER_DATE = player.game.now().text();
    return player.tables().setting("FRIEND_POINT_FRIEND", 0);
}

int Friends::apply(Player& player, int otherId) {
    require(otherId != player.id());
    // A request that is open in either direction gives the same status, so a pair never has two.
    if (const int state = stateOf(player, otherId); state != Stranger)
        return state == Friend ? FriendStatus::FriendAlready : FriendStatus::Applied;
    if (const int status = roomFor(player, otherId); status != FriendStatus::Done) return status;
    if (count(player, Apply) >= mostRequests) return FriendStatus::Limited;
    // The other's list of requests is limited too. This looks at accounts only, as a neighbour
    // keeps no such list.
    if (Player* other = player.game.player(otherId); other && count(*other, Applied) >= mostRequests) return FriendStatus::OtherLimited;
    relate(player, otherId, Apply);
    return FriendStatus::Done;
}

int Friends::accept(Player& player, int otherId) {
    if (const int state = stateOf(player, otherId); state != Applied)
        return state == Friend ? FriendStatus::FriendAlready : FriendStatus::Withdrawn;
    // Room is looked at again on both sides, since either may have filled up after the request was
    // made. If so, the request stays open.
    const int status = roomFor(player, otherId);
    if (status == FriendStatus::Done) relate(player, otherId, Friend);
    return status;
}

// Ends a friendship, withdraws a request or declines one, depending on the state that the caller
// expects. If it is another by now, nothing changes: a request that was accepted in the meantime
// gives FriendAlready and not a lost friend.
int Friends::end(Player& player, int otherId, int state) {
    if (const int present = stateOf(player, otherId); present != state)
        return present == Friend ? FriendStatus::FriendAlready : FriendStatus::Withdrawn;
    relate(player, otherId, Stranger);
    return FriendStatus::Done;
}

Text Friends::newInviteCode(Player& player) {
    int code = 0;
    // Reads random hexadecimal text as a number and brings it into 10000000 to 99999999, so a code
    // has eight digits: a remainder of 5 gives 10000005. It draws again while the code leads to an
    // inviter.
    do code = 10'000'000 + int(std::stoul(secretText(4), nullptr, 16) % 90'000'000);
    while (inviter(player.game, code));
    invitation(player.game, code).one<W_INVITER>().USER_ID = player.id();
    return toText(code);
}

Player* Friends::inviter(Game& game, int code) {
    // Gives null for a code without an entry, and passes on what the game finds for the id
    // otherwise. No entry is added here; only newInviteCode does that.
    const ListOf<W_INVITER>& rows = invitation(game, code).rows<W_INVITER>();
    return rows.empty() ? nullptr : game.player(rows.front()->USER_ID);
}
