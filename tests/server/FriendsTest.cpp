/*
 * Checks how friendships begin and end between two accounts, and between an account and the game's
 * own neighbours, whose answers come as time passes. Most steps are requests sent as one device or
 * the other, and each side's view is then compared, since both must agree on the state while
 * favourites belong to one side. Other tests cover the limits on friends, the points for a
 * friend's cheer, invitations, and that no request can be made in another's name. Time stands in
 * for waiting: pass() moves the game's clock forward between two requests.
 */
#include "server/friends/Friends.h"

#include "server/rules/Deeds.h"
#include "server/rules/Goods.h"
#include "server/rules/Prepared.h"
#include "GameServer.h"

namespace {
using namespace FriendState;

class FriendsServer : public GameServer {
protected:
    int act(const Device& device, int otherId, int action) {
        return int(
            ask(device, "friend/ApplyUserFriendAPI", format("\"FRIEND_ID\":{0},\"STATE_ID\":{1}", otherId, action))["STATUS"]
                .whole());
    }
    int permit(const Device& device, int otherId) {
        return int(ask(device, "friend/PermitUserFriendAPI", format("\"FRIEND_ID_LIST\":[{0}]", otherId))["STATUS"].whole());
    }
    // Gives the row of the other person, or an empty value when he is not on the list. Reading a
    // state from that gives Stranger, so state() needs no case for people who are missing.
    JsonValue listed(const Device& device, int otherId, const char* script = "friend/GetUserFriendAPI") {
        for (auto [key, row] : ask(device, script, "\"EVENT_TYPE\":0")["L_FRIEND"])
            if (row["USER_ID"].whole() == otherId) return row;
        return {};
    }
    int state(const Device& device, int otherId) { return int(listed(device, otherId)["STATE_ID"].whole()); }
    void prepare(const Device& device, const char* step, const char* value) {
        with(device, [&](Player& player) { Prepared::step(player, step, value); });
    }
    void pass(const char* span) { game_->clock.pass(*TimeSpan::parse(span)); }
};

TEST_F(FriendsServer, TwoAccountsBecomeFriendsSeeEachOthersChangesAndPart) {
    const Device one = create(), two = create();
    EXPECT_EQ(act(one, two.userId, Apply), FriendStatus::Done);
    // A request in the opposite direction does not make them friends by itself; it only reports
    // that one is waiting already.
    EXPECT_EQ(act(two, one.userId, Apply), FriendStatus::Applied);
    EXPECT_EQ(permit(one, two.userId), FriendStatus::Withdrawn) << "nobody accepts his own request";
    EXPECT_EQ(ask(two, "friend/GetUserFriendAPI")["U_STATUS"]["APPLIED_FRIEND_COUNT"].whole(), 1);
    EXPECT_EQ(permit(two, one.userId), FriendStatus::Done);
    // A request that was accepted can no longer be taken back.
    EXPECT_EQ(act(one, two.userId, Cancel), FriendStatus::FriendAlready);

    // Markup, a placeholder, a quote, a backslash and a sign outside the basic plane: the name
    // must come through formatting, JSON and storage unchanged.
    const Text name = "<b>{0}\"\\😀";
    prepare(two, "name", name.c_str());
    ask(one, "friend/SetUserFriendFavoriteAPI", format("\"FRIEND_ID\":{0},\"FAVORITE\":1", two.userId));
    // Forces everything below to be read from what was stored, not from memory.
    restart();
    EXPECT_EQ(listed(one, two.userId)["FRIEND_NAME"].text(), name);
    EXPECT_EQ(listed(one, two.userId)["FAVORITE"].whole(), 1);
    EXPECT_EQ(listed(two, one.userId)["FAVORITE"].whole(), 0);

    ask(two, "friend/RefuseUserFriendAPI", format("\"FRIEND_ID_LIST\":[{0}]", one.userId));
    EXPECT_EQ(state(one, two.userId), Stranger);
    act(one, two.userId, Apply);
    act(one, two.userId, Cancel);
    // The request was withdrawn just before, so there is nothing left to turn down.
    EXPECT_EQ(act(two, one.userId, NG), FriendStatus::Withdrawn);
}

TEST_F(FriendsServer, OneFriendCountsOnceHoweverOftenTheyPart) {
    const Device one = create(), two = create();
    for (int i = 0; i < 3; ++i) {
        EXPECT_EQ(act(one, two.userId, Apply), FriendStatus::Done);
        EXPECT_EQ(permit(two, one.userId), FriendStatus::Done);
        // The first cheer of the day brings 10 points. Parting and becoming friends again on the
        // same day does not renew it, so the later rounds bring 5.
        with(one, [&](Player& player) { EXPECT_EQ(Friends::cheer(player, two.userId), i == 0 ? 10 : 5); });
        ask(one, "friend/RefuseUserFriendAPI", format("\"FRIEND_ID_LIST\":[{0}]", two.userId));
        for (const Device& device : {one, two}) EXPECT_EQ(ask(device, "friend/GetUserFriendAPI")["L_FRIEND"].size(), 0);
    }
    // Three friendships with the same person count as one deed, for the one who asked as well as
    // for the one who accepted.
    for (const Device& device : {one, two})
        with(device, [](Player& player) { EXPECT_EQ(Deeds::total(player, "friend.add"), 1); });
}

TEST_F(FriendsServer, NobodyLearnsAnothersSecretsOrActsInHisName) {
    const Device one = create();
    Device two = create();
    Text invitation;
    // The session is set in the account and in the local device alike, so that it is a real value
    // to look for in the replies later on.
    with(two, [&](Player& player) { two.session = player.account.SESSION_ID = secretText(8), invitation = player.status.INVITE_CODE; });
    listed(two, 0, "friend/GetUserFriendQuestAPI");
    EXPECT_GT(listed(one, two.userId, "friend/GetUserFriendQuestAPI")["LEADER_CARD_ID"].whole(), 0) << "accounts are met as supporters";
    // Leaves a request waiting, so that the script that accepts one has something to act on.
    act(two, one.userId, Apply);

    // Holds the keys of all the scripts below at once; each is expected to read its own and ignore
    // the rest.
    const std::string aboutTwo = format(
        R"("FRIEND_ID":{0},"FRIEND_ID_LIST":[{0}],"STATE_ID":2,"FAVORITE":1,"EVENT_TYPE":1,"INVITE_CODE":{1})", two.userId, invitation);
    for (const char* script : {"friend/SearchUserFriendAPI", "friend/ApplyUserFriendAPI", "friend/PermitUserFriendAPI",
                               "friend/GetUserFriendAPI", "friend/GetUserFriendQuestAPI", "friend/SetUserFriendFavoriteAPI",
                               "friend/RefuseUserFriendAPI", "invite/AcceptInvitationAPI"}) {
        // The right user ID is not enough: a wrong UUID gives 401, a missing session 700, and a
        // neighbour's ID cannot be used to log in. Only then is the same body sent properly, and
        // neither secret of the second account may appear anywhere in that reply.
        EXPECT_EQ(code(ask({two.userId, one.uuid, two.session}, script, aboutTwo)), 401) << script;
        EXPECT_EQ(code(ask({two.userId, two.uuid, ""}, script, aboutTwo)), 700) << script;
        EXPECT_EQ(code(ask({900001, "", ""}, script, aboutTwo)), 401) << script << ": as a neighbour";
        const JsonValue reply = ask(one, script, aboutTwo);
        EXPECT_EQ(code(reply), 200) << script;
        const std::string text = JsonWriter().value(reply).text();
        for (const Text& secret : {two.uuid, two.session}) EXPECT_EQ(text.find(secret), text.npos) << script;
    }
    // Friendship cannot be claimed as an action, nor asked of oneself or of an ID that does not
    // exist.
    for (auto [otherId, action] : {std::pair<int, int>{two.userId, Friend}, {one.userId, Apply}, {4711, Apply}})
        EXPECT_EQ(code(ask(one, "friend/ApplyUserFriendAPI", format("\"FRIEND_ID\":{0},\"STATE_ID\":{1}", otherId, action))), 400);
}

TEST_F(FriendsServer, BothSidesNeedRoom) {
    const Device full = create(), other = create(), early = create();
    // Has to come before the friends are filled up, as a later request would be refused and leave
    // nothing to accept.
    act(early, full.userId, Apply);
    prepare(full, "friends", "900001-900030");
    // The status tells whose list is full: one's own gives Limited, the other's OtherLimited,
    // which a neighbour can answer too.
    EXPECT_EQ(act(full, other.userId, Apply), FriendStatus::Limited);
    EXPECT_EQ(permit(full, early.userId), FriendStatus::Limited);
    EXPECT_EQ(act(other, full.userId, Apply), FriendStatus::OtherLimited);
    EXPECT_EQ(act(other, 900060, Apply), FriendStatus::OtherLimited);
}

TEST_F(FriendsServer, NeighboursAnswerAndAskAsTimePasses) {
    constexpr int open = 900001, shy = 900014;
    const Device device = create("midway");
    // Makes the neighbours strangers first, so that the states below come from the requests alone.
    prepare(device, "strangers", "900001-900060");
    for (int id : {open, shy}) act(device, id, Apply);
    // No time has passed, so even the one who will accept has not answered yet.
    EXPECT_EQ(state(device, open), Apply);
    pass("3h");
    EXPECT_EQ(state(device, open), Friend);
    EXPECT_EQ(state(device, shy), Stranger);
    pass("30d");
    const auto waiting = [&] { return ask(device, "friend/GetUserFriendAPI")["U_STATUS"]["APPLIED_FRIEND_COUNT"].whole(); };
    const int64_t first = waiting();
    EXPECT_GT(first, 0);
    // Asking again without any time passing must not bring new requests.
    EXPECT_EQ(waiting(), first);
}

TEST_F(FriendsServer, AFriendCheersMoreOnceADay) {
    const Device device = create("midway");
    // The second cheer of the same friend on a day brings half, as does one from somebody who is
    // no friend. After a day the friend brings 10 again.
    for (auto [span, id, points] : {std::tuple{"0s", 900005, 10}, {"0s", 900005, 5}, {"0s", 900050, 5}, {"1d", 900005, 10}}) {
        pass(span);
        // The bound names are copied into the lambda as captures of their own.
        with(device, [id = id, points = points](Player& player) { EXPECT_EQ(Friends::cheer(player, id), points); });
    }
}

TEST_F(FriendsServer, AnInvitationCountsOnceAfterTheLessonAndPaysForSomeGuestsOnly) {
    const Device host = create(), guest = create();
    Text invitation;
    with(host, [&](Player& player) { invitation = "\"INVITE_CODE\":" + player.status.INVITE_CODE; });
    const auto accept = [&](const Device& device) { return ask(device, "invite/AcceptInvitationAPI", invitation)["IS_SUCCESS"].whole(); };
    // The guest has not finished the lesson, so the code is refused, but not used up: the same
    // guest succeeds below.
    EXPECT_EQ(accept(guest), 0);
    for (const Device& device : {host, guest}) prepare(device, "tutorial", "skipped");
    // The host cannot use his own code, and a guest can accept only once.
    for (auto [device, success] : {std::pair{host, 0}, {guest, 1}, {guest, 0}}) EXPECT_EQ(accept(device), success);
    for (int i = 0; i < 11; ++i) {
        const Device another = create();
        prepare(another, "tutorial", "skipped");
        EXPECT_EQ(accept(another), 1) << "each has his own reward";
    }
    // Twelve guests have accepted in all, one above and eleven in the loop, but the host is paid
    // for ten.
    with(host, [](Player& player) { EXPECT_EQ(player.rows<P_PRESENT>().size(), 10u); });
}
}  // namespace
