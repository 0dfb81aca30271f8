// Friends, the supporters of quests, and invitations.

#include "server/Game.h"
#include "server/friends/Friends.h"
#include "server/quest/Bonuses.h"
#include "server/rules/Decks.h"
#include "server/rules/Deeds.h"
#include "server/rules/Goods.h"

namespace {
// Replies with a list of one row, or an empty list when no such player exists, so an unknown id is
// an ordinary answer here and not a failure as in sendRelation.
void sendOther(Request& request, int otherId) {
    ListOf<L_FRIEND> rows;
    if (auto row = Friends::describe(request.player, otherId)) rows.push_back(row);
    request.reply.set(rows);
}

// An empty list is refused here, which is why the callers may take ids.front() unchecked.
std::vector<int> namedPlayers(Request& request) {
    const std::vector<int> ids = request.wholes("FRIEND_ID_LIST");
    require(!ids.empty());
    return ids;
}

// The row is read afresh, so handlers call this after their change to show the relation as it now
// stands.
void sendRelation(Request& request, int otherId) {
    const Ref<L_FRIEND> row = Friends::describe(request.player, otherId);
    require(bool(row));
    request.reply.set(*row);
}

void getFriends(Request& request) {
    request.send<L_FRIEND>();
    request.sendStatus();
}

/// For an event each supporter comes once for each deck, as strong as he is there.
void getSupporters(Request& request) {
    constexpr int decks = 9;
    // Worked out once and used again for each deck: 20 supporters give 20 rows in the plain list,
    // but 9 × 20 = 180 for an event.
    const ListOf<L_FRIEND> supporters = Friends::supporters(request.player);
    if (request.whole("EVENT_TYPE") != 1) return void(request.reply.set(supporters));
    const QuestId quest{request.whole("AREA_ID"), request.whole("STAGE_ID"), request.whole("QUEST_ID"), 0, true};
    ListOf<L_FRIEND> rows;
    for (int deckId = 1; deckId <= decks; ++deckId) {
        // The first card of the deck counts as its leader.
        const int leaderId = Decks::cardIds<U_DECK>(request.player, deckId).front();
        for (auto& supporter : supporters) rows.push_back(Bonuses::asSupporter(request.player, quest, *supporter, deckId, leaderId));
    }
    request.reply.set(rows);
}

void searchFriend(Request& request) {
    // Comes before the lookup, so that answers and requests of neighbours since the last time
    // already show in the row.
    Friends::catchUp(request.player);
    sendOther(request, request.whole("FRIEND_ID"));
}

void applyFriend(Request& request) {
    Player& player = request.player;
    const int otherId = request.whole("FRIEND_ID"), action = request.whole("STATE_ID");
    require(action == FriendState::Apply || action == FriendState::Cancel || action == FriendState::NG);
    Friends::catchUp(player);
    // Cancel takes back a request that the player has sent, so the state to end is Apply; NG turns
    // down one that he got, so it is Applied. For a new request this value is not used.
    const int ended = action == FriendState::Cancel ? FriendState::Apply : FriendState::Applied;
    request.reply.set("STATUS", action == FriendState::Apply ? Friends::apply(player, otherId) : Friends::end(player, otherId, ended));
    sendRelation(request, otherId);
}

/// All of them or none.
void permitFriends(Request& request) {
    const std::vector<int> ids = namedPlayers(request);
    int status = FriendStatus::Done;
    // The first failure stops the rest. With ids 5, 8 and 9, where 8 fails, 5 has been accepted
    // and 9 is not tried; the undo below then takes 5 back as well.
    for (int id : ids)
        if (status == FriendStatus::Done) status = Friends::accept(request.player, id);
    if (status != FriendStatus::Done) request.game.undo();
    request.reply.set("STATUS", status);
    sendRelation(request, ids.front());
    request.sendStatus();
}

void partFromFriends(Request& request) {
    const std::vector<int> ids = namedPlayers(request);
    // The status of each call is ignored, so one id that cannot be ended does not keep the others
    // from being handled.
    for (int id : ids) Friends::end(request.player, id, FriendState::Friend);
    sendRelation(request, ids.front());
    request.sendStatus();
}

/// One who has parted meanwhile comes back without the mark.
void setFavoriteFriend(Request& request) {
    const int otherId = request.whole("FRIEND_ID");
    if (Friends::stateOf(request.player, otherId) == FriendState::Friend)
        request.player.row(&P_FRIEND::USER_ID, otherId).FAVORITE = request.whole("FAVORITE") == 1;
    sendOther(request, otherId);
}

void acceptInvitation(Request& request) {
    Player& player = request.player;
    Player* inviter = Friends::inviter(request.game, request.whole("INVITE_CODE"));
    // The first condition that holds gives the message, and with a fault nothing is changed. A
    // player's own code counts as unusable.
    const char* fault = player.status.IS_INVITED == 1          ? "招待コードはすでに入力されています。"
                        : player.status.IS_TUTORIAL_DONE != 1 ? "招待コードは、チュートリアルを終えてから入力してください。"
                        : !inviter || inviter == &player      ? "この招待コードは使えません。"
                                                              : nullptr;
    ListOf<L_REWARD> rewards;
    if (!fault) {
        player.status.IS_INVITED = 1;
        // Read before this invitation is counted: with a maximum of 3, totals 0, 1 and 2 still
        // reward the inviter and the fourth invitation does not. Without the setting the maximum
        // is 0, and he gets nothing. The new player is rewarded either way.
        const bool isRewarded = Deeds::total(*inviter, "invite") < player.tables().setting("INVITE_REWARD_MAX", 0);
        Deeds::count(*inviter, "invite");
        for (const Good& good : Goods::parse(player.tables().setting("INVITE_REWARD"))) {
            Goods::give(player, good);
            if (isRewarded) Goods::givePresent(*inviter, good, "招待したお友だちが遊びはじめました");
            rewards.push_back(Goods::describe(player.tables(), good));
        }
    }
    request.reply.set(rewards)
        .set("IS_SUCCESS", int(!fault))
        .set("MESSAGE", Text(fault ? fault : "招待のプレゼントを受け取りました。"));
    request.sendStatus();
}

// The "Refuse" route ends friendships that exist; turning down a request goes through the "Apply"
// route with the state NG.
const Routes friendRoutes{
    {"friend/GetUserFriendAPI", getFriends},
    {"friend/GetUserFriendQuestAPI", getSupporters},
    {"friend/SearchUserFriendAPI", searchFriend},
    {"friend/ApplyUserFriendAPI", applyFriend, Routes::changes},
    {"friend/PermitUserFriendAPI", permitFriends, Routes::changes},
    {"friend/RefuseUserFriendAPI", partFromFriends, Routes::changes},
    {"friend/SetUserFriendFavoriteAPI", setFavoriteFriend, Routes::changes},
    {"invite/AcceptInvitationAPI", acceptInvitation, Routes::changes},
};
}  // namespace
