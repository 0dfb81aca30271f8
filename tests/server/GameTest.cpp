/*
 * Asks the game without a network and checks the result codes, the tables in the replies and what
 * is left in the store. A test creates accounts, sends scripts through ask() and reads each reply
 * before the next ask(), which replaces it. restart() builds a new game over the same folder, so
 * whatever is found after it was stored and not just remembered. Repeated or lost requests are
 * played by giving ask() a transaction name of the test's own, and time passes only where a test
 * moves the game's clock.
 */
#include "data/Filler.h"
#include "data/records/Replies.h"
#include "server/rules/Cards.h"
#include "server/rules/Goods.h"
#include "tests/server/GameServer.h"

TEST_F(GameServer, GivesNewPlayersAFullDeckAndSixCharacters) {
    const JsonValue reply = ask({}, "user/CreateUserAPI", R"("APP_VERSION":"1.0.0","PLATFORM_TYPE":2)");
    EXPECT_EQ(code(reply), 200);
    EXPECT_GT(reply["U_STATUS"]["USER_ID"].whole(), 0);
    EXPECT_FALSE(reply["U_STATUS"]["UUID"].view().empty());
    // Keyed by ID, so that the loop can look up each slot's card by the same number written as
    // text. A slot that points to a card missing from this very reply fails.
    const auto cards = ZT_Master::convartClassDic_fromDics<L_CARD>(reply["L_CARD"], "ID");
    EXPECT_EQ(reply["U_DECK"].size(), 9);
    for (const JsonValue& slot : reply["U_DECK"]) EXPECT_TRUE(cards->has(toText(slot["ID_CARD_ID"].whole())));
    EXPECT_LE(reply["U_DECK_STATUS"][0]["COST_TOTAL"].whole(), reply["U_STATUS"]["CARD_COST_MAX"].whole());
    EXPECT_EQ(reply["L_USER_AVATAR"].size(), 6);
    for (auto table : {"L_USER_AVATAR_ITEM", "L_USER_AVATAR_BOOK", "L_BOOK", "U_QUEST"}) EXPECT_GT(reply[table].size(), 0) << table;
}

TEST_F(GameServer, RefusesStrangersAndUnknownRequests) {
    const Device device = create();
    EXPECT_EQ(code(ask(device, "user/GetUserInfoAPI")), 200);
    // The session stays empty here as in the line before, so it is the wrong UUID alone that is
    // refused.
    EXPECT_EQ(code(ask({device.userId, "guessed"}, "user/GetUserInfoAPI")), 401);
    EXPECT_EQ(code(ask({device.userId, "guessed"}, "StartAppAPI")), 401);
    // User 0 without a UUID is a device that has no account yet. It must be served, or nobody
    // could get as far as creating one.
    EXPECT_EQ(code(ask({}, "StartAppAPI")), 200);
    EXPECT_EQ(code(ask(device, "GiveMeStonesAPI")), 400);
    // The first step is good and the second has a text for its number. One bad step refuses the
    // whole request, and the next line checks that the good one was not kept either.
    EXPECT_EQ(code(ask(device, "tutorial/SetUserTutorialAPI", R"("U_TUTORIAL":["{\"TUTORIAL_ID\":1}","{\"TUTORIAL_ID\":\"x\"}"])")), 400);
    EXPECT_EQ(ask(device, "tutorial/GetUserTutorialAPI")["U_TUTORIAL"].size(), 0);
    // With no UUID stored, an empty one in the request would be equal to it. Equality alone must
    // therefore not let a device in.
    with(device, [](Player& player) { player.status.UUID = ""; });
    EXPECT_EQ(code(ask({device.userId, ""}, "user/GetUserInfoAPI")), 401);
}

TEST_F(GameServer, ServesTheLatestSessionOnly) {
    // Both devices hold the same account and UUID, as after a copy of the app's data. Only the
    // session tells them apart.
    Device first = create(), second = first;
    first.session = ask(first, "StartAppAPI")["SESSION_ID"].text();
    EXPECT_EQ(code(ask(first, "user/GetUserInfoAPI")), 200);
    // The second device still has an empty session. That is enough before an account's first
    // StartAppAPI, as in the other tests, but no longer once a session has been given out.
    EXPECT_EQ(code(ask(second, "user/GetUserInfoAPI")), 700);
    second.session = ask(second, "StartAppAPI")["SESSION_ID"].text();
    // Both answers must be the same after a restart, so the session has to be stored with the
    // player.
    restart();
    EXPECT_EQ(code(ask(first, "user/GetUserInfoAPI")), 700);
    EXPECT_EQ(code(ask(second, "user/GetUserInfoAPI")), 200);
}

TEST_F(GameServer, HasDevicesEmptiedOnceAndOnlyOnOrder) {
    Device device = create();  // in version 1.0.0
    const auto order = [&](const char* version) { game_->change([&] { game_->shared("world").one<W_ORDER>().RESET_VERSION = version; }); };
    // Starts the app in the given version and tells whether it is asked to empty itself. With
    // arrives = false the device keeps its former session, as if the reply had never come.
    const auto empties = [&](const char* version, bool arrives = true, const char* transaction = "") {
        const JsonValue reply = ask(device, "StartAppAPI", format(R"("APP_VERSION":"{0}")", version), transaction);
        const int64_t asked = reply["IS_INIT_DATA"].whole();
        if (arrives) device.session = reply["SESSION_ID"].text();
        return asked;
    };
    EXPECT_EQ(empties("1.0.1"), 0);
    order("1.0.3");
    // Version 1.0.2 lies below the ordered 1.0.3, so the order does not concern it yet.
    EXPECT_EQ(empties("1.0.2"), 0);
    for (int i = 0; i < 2; ++i) EXPECT_EQ(empties("1.1.0", false, "lost"), 1) << "asked again, since the answer was lost";
    restart();
    EXPECT_EQ(empties("1.1.0"), 1) << "begun anew from the title";
    // This start is the first to send the session that came with the order, which shows that the
    // device has received it. The order is then done with.
    EXPECT_EQ(empties("1.1.0"), 0);
    order("1.2.0");
    game_->newestVersion = "1.3.0";
    // Its own answer is not checked. What counts is that this start, made while 1.3.0 is the
    // newest version, does not use the order up for the next one.
    empties("1.2.0");
    EXPECT_EQ(empties("1.3.0"), 1) << "the one before was only sent for this one";
}

TEST_F(GameServer, DoesNothingTwiceForOneTransaction) {
    // Hides the fixture's create(), because these accounts need a transaction name that can be
    // repeated.
    auto create = [this](const char* transaction) { return ask({}, "user/CreateUserAPI", "", transaction)["U_STATUS"]["USER_ID"].whole(); };
    const int64_t first = create("a");
    EXPECT_EQ(create("a"), first);
    restart();
    EXPECT_EQ(create("a"), first);
    EXPECT_NE(create("b"), first);

    // The repeated request still gives the same account together with its UUID, so a device that
    // missed the first reply can go on from here.
    const Device device{int(first), ask({}, "user/CreateUserAPI", "", "a")["U_STATUS"]["UUID"].text()};
    // The first request under the new UUID proves that the account has arrived. From then on the
    // name "a" stands for nothing, and the next line gets another account.
    EXPECT_EQ(code(ask(device, "user/GetUserInfoAPI")), 200);
    EXPECT_NE(create("a"), first);  // the account has arrived, and nobody else gets it
}

TEST_F(GameServer, KeepsPlayersWhenItIsKilled) {
    const Device device = create();
    // The raw string holds two backslashes, which JSON reads as one. The name must come back with
    // that single backslash after it has been written to the store and read again.
    ask(device, "user/SetUserNameAPI", R"("USER_NAME":"ほし\\たろう")");
    ask(device, "tutorial/SetUserTutorialAPI", R"("U_TUTORIAL":["{\"TUTORIAL_ID\":100,\"ENABLE\":1,\"INS_DATE\":null}"])");
    restart();
    EXPECT_EQ(ask(device, "user/GetUserInfoAPI")["U_STATUS"]["USER_NAME"].text(), "ほし\\たろう");
    EXPECT_EQ(ask(device, "tutorial/GetUserTutorialAPI")["U_TUTORIAL"][0]["TUTORIAL_ID"].whole(), 100);
    EXPECT_EQ(ask(device, "setting/GetUserTableAPI", R"("TABLE_ID":null)")["L_CARD"].size(), 9);
}

TEST_F(GameServer, StoresNothingOfAnyLength) {
    const Device device = create();
    // A megabyte of letters, 1 << 20 = 1048576 of them, for each field that would otherwise be
    // kept.
    const std::string endless(1 << 20, 'a');
    EXPECT_EQ(code(ask(device, "StartAppAPI", "\"APP_VERSION\":\"" + endless + "\"")), 400);
    EXPECT_EQ(code(ask({}, "user/CreateUserAPI", "\"APP_VERSION\":\"" + endless + "\"")), 400);
    // The transaction's name is kept as well, to recognise a repeated request, so it needs a limit
    // like the other fields.
    EXPECT_EQ(code(ask({}, "user/CreateUserAPI", "", endless)), 400);
    EXPECT_EQ(code(ask(device, "user/SetUserGameCenterIdAPI", "\"GAMECENTER_ID\":\"" + endless + "\"")), 400);
    // One step with an endless date, followed by a thousand more with the ids 1000 to 1999. This
    // request is not refused as a whole; the server keeps what it can use, which is the first step
    // without its date.
    std::string steps = R"("{\"TUTORIAL_ID\":1,\"ENABLE\":1,\"INS_DATE\":\")" + endless + "\\\"}\"";
    for (int id = 1000; id < 2000; ++id) steps += R"(,"{\"TUTORIAL_ID\":)" + std::to_string(id) + "}\"";
    ask(device, "tutorial/SetUserTutorialAPI", "\"U_TUTORIAL\":[" + steps + "]");
    const JsonValue seen = ask(device, "tutorial/GetUserTutorialAPI")["U_TUTORIAL"];
    ASSERT_EQ(seen.size(), 1u);
    EXPECT_EQ(seen[0]["ENABLE"].whole(), 1);
    EXPECT_EQ(seen[0]["INS_DATE"].text(""), "");
}

TEST_F(GameServer, LinksAnIdOfTheGameCentreWithOneAccount) {
    const Device one = create(), two = create();
    // The default of -1 keeps a reply that lacks the field from passing for a refusal, which is 0.
    const auto link = [this](const Device& device, const char* id) {
        return ask(device, "user/SetUserGameCenterIdAPI", format("\"GAMECENTER_ID\":\"{0}\"", id))["GAMECENTER_ENABLE"].whole(-1);
    };
    const auto linked = [&] { return ask(two, "user/GetUserGameCenterIdAPI", R"("GAMECENTER_ID":"G1")")["U_STATUS"]["USER_ID"].whole(); };
    // The same account links twice, and the second time must succeed like the first, since the id
    // is already its own.
    for (const Device& device : {one, one}) EXPECT_EQ(link(device, "G1"), 1);
    EXPECT_EQ(link(two, "G1"), 0);
    EXPECT_EQ(linked(), one.userId);
    // Moving on to G2 sets G1 free, which is why the other account may take it in the next line.
    EXPECT_EQ(link(one, "G2"), 1);
    EXPECT_EQ(link(two, "G1"), 1);
    EXPECT_EQ(linked(), two.userId);
}

TEST_F(GameServer, JudgesNames) {
    const Device device = create();
    // 0 accepts a name, 2 refuses its content and 3 its length: nine characters pass and ten do
    // not. Blanks alone are refused, the wide Japanese one included, and so is the line break that
    // JSON makes of "a\nb".
    for (auto [name, verdict] : {std::pair{"ノザ", 0}, {"公式ノザ", 2}, {"123456789", 0}, {"1234567890", 3}, {" 　", 2}, {"a\\nb", 2}})
        EXPECT_EQ(ask(device, "user/SetUserNameAPI", "\"USER_NAME\":\"" + std::string(name) + "\"")["ERR_CODE"].whole(), verdict) << name;
    // The last name that was accepted is still there, so the three refused after it changed
    // nothing.
    EXPECT_EQ(ask(device, "user/GetUserInfoAPI")["U_STATUS"]["USER_NAME"].text(), "123456789");
}

TEST_F(GameServer, SendsEveryRowOfEveryTableThatItNames) {
    const Device device = create();
    // Made into records at once, since the requests in the loop replace the reply that these rows
    // came from.
    const auto versions = ZT_Master::convartClass_fromDics<M_MASTER_MANAGEMENT>(ask(device, "GetMasterManagementAPI")["M_MASTER_MANAGEMENT"]);
    EXPECT_TRUE(versions->find(&M_MASTER_MANAGEMENT::TABLE_ID, "M_CARD"));
    for (auto& version : *versions) {
        EXPECT_GT(version->VERSION, 0) << version->TABLE_ID;
        if (version->TABLE_ID == "M_ASSET_BUNDLE_LIST_2") continue;
        size_t rows = 0;
        // DOWNLOAD_MAX_CNT is the number of the last page and not how many there are: with 2, the
        // pages 0, 1 and 2 are fetched. Since last begins at 0, page 0 is always asked for, and
        // its reply tells how far to go.
        for (int64_t page = 0, last = 0; page <= last; ++page) {
            const JsonValue reply = ask(device, "GetMasterTableAPI", format("\"TABLEID\":\"{0}\",\"DOWNLOAD_CNT\":{1}", version->TABLE_ID, page));
            EXPECT_EQ(reply["DOWNLOAD_CNT"].whole(), page);
            last = reply["DOWNLOAD_MAX_CNT"].whole();
            rows += reply[version->TABLE_ID].size();
        }
        EXPECT_EQ(int(rows), version->CNT) << version->TABLE_ID;
    }
}

TEST_F(GameServer, HandsAnAccountOverWithoutLosingOrDoublingIt) {
    const Device old = create();
    const std::string code9 = "\"CUSTOMER_ID\":\"" + toText(old.userId) + "\",\"PASSWORD\":", right = code9 + "\"abc123\"";
    // Only looks whether id and password fit, and gives 0 if they do not. The account stays where
    // it is, as the old device's next request shows.
    auto confirmed = [&](const std::string& with) { return ask({}, "setting/ConfirmUserTransferAPI", with)["U_TRANSFER"]["USER_ID"].whole(); };
    EXPECT_EQ(confirmed(right), 0);  // no code yet
    ask(old, "setting/PublishUserTransferAPI", R"("PASSWORD":"abc123")");
    EXPECT_EQ(confirmed(code9 + "\"abc124\""), 0);
    EXPECT_EQ(confirmed(right), old.userId);
    EXPECT_EQ(code(ask(old, "user/GetUserInfoAPI")), 200);

    // The reply gets lost, and the new device asks again only after another one has taken the account.
    const Text lost = ask({}, "setting/StartUserTransferAPI", right, "lost")["U_STATUS"]["UUID"].text();
    EXPECT_EQ(code(ask(old, "user/GetUserInfoAPI")), 401);
    // Later than a code lasts, as the next test shows. A handover that has begun but not arrived
    // must go on all the same, or the account would belong to no device.
    game_->clock.set(game_->now().addDays(30));
    const JsonValue reply = ask({}, "setting/StartUserTransferAPI", right);
    EXPECT_EQ(reply["U_TRANSFER"]["OLD_UUID"].text(), lost);
    const Device fresh{old.userId, reply["U_STATUS"]["UUID"].text()};
    // The UUID from the lost reply was replaced by the newer one, so of the two devices only one
    // can play.
    EXPECT_EQ(code(ask({old.userId, lost}, "user/GetUserInfoAPI")), 401);

    EXPECT_EQ(code(ask(fresh, "user/GetUserInfoAPI")), 200);
    EXPECT_EQ(confirmed(right), 0);  // it has arrived
    // Before the arrival this name would have brought its reply again. Now it is refused, as that
    // reply would hand out a UUID that is no longer valid.
    EXPECT_EQ(code(ask({}, "setting/StartUserTransferAPI", right, "lost")), 400);
}

TEST_F(GameServer, LetsTransferCodesExpire) {
    const Device old = create();
    ask(old, "setting/PublishUserTransferAPI", R"("PASSWORD":"abc123")");
    game_->clock.set(game_->now().addDays(8));
    const std::string right = "\"CUSTOMER_ID\":\"" + toText(old.userId) + "\",\"PASSWORD\":\"abc123\"";
    EXPECT_EQ(code(ask({}, "setting/StartUserTransferAPI", right)), 400);
    EXPECT_EQ(code(ask(old, "user/GetUserInfoAPI")), 200);
}

TEST_F(GameServer, MakesGuessersOfTransferPasswordsWait) {
    const Device old = create(), other = create();
    for (auto& device : {old, other}) ask(device, "setting/PublishUserTransferAPI", R"("PASSWORD":"abc123")");
    auto opens = [&](const Device& device, const char* password) {
        const Text with = format("\"CUSTOMER_ID\":\"{0}\",\"PASSWORD\":\"{1}\"", device.userId, password);
        return ask({}, "setting/ConfirmUserTransferAPI", with)["U_TRANSFER"]["USER_ID"].whole() == device.userId;
    };
    // Nineteen wrong guesses do not yet shut the account, so its owner may mistype now and then.
    for (int i = 0; i < 19; ++i) EXPECT_FALSE(opens(old, "guess1"));
    EXPECT_TRUE(opens(old, "abc123"));
    // The id is a number here and a text above, and the guesses go to another script. They must
    // count just the same, or a guesser could simply change the form.
    const Text guess = format("\"CUSTOMER_ID\":{0},\"PASSWORD\":\"guess2\"", old.userId);
    for (int i = 0; i < 20; ++i) EXPECT_EQ(code(ask({}, "setting/StartUserTransferAPI", guess)), 400);
    restart();
    // The right password fails too while the account is shut, and the restart has not cleared the
    // count. The other account still opens, so guesses are counted by account.
    EXPECT_FALSE(opens(old, "abc123"));
    EXPECT_TRUE(opens(other, "abc123"));
    game_->clock.set(game_->now() + TimeSpan{11 * 60 * 1000});
    EXPECT_TRUE(opens(old, "abc123"));
}

TEST_F(GameServer, GivesStaminaBackWithTime) {
    const Device device = create();
    with(device, [](Player& player) { EXPECT_TRUE(Goods::pay(player, Good{Good::stamina, 15})); });
    // The beginner's 20 less 15 leaves 5, and a point returns every three minutes: nothing after
    // 2, one after 3, three after 10, and no more than 20 in the end. The step from 2 to 3 minutes
    // shows that a request in between does not lose the time already waited.
    for (auto [minutes, stamina] : {std::pair{2, 5}, {1, 6}, {7, 8}, {600, 20}}) {
        game_->clock.set(game_->now() + TimeSpan{minutes * 60000});
        EXPECT_EQ(ask(device, "user/GetUserInfoAPI")["U_STATUS"]["STM"].whole(), stamina) << minutes;
    }
}
