/*
 * Drives the game server over its SQLite store and checks what is kept after refusals, repeated
 * requests, a full disk, damaged data and changed columns. A test creates devices, sends requests
 * with ask, and then looks at the state through with or straight in the database file. TradeAPI, a
 * route that exists for these tests, changes gold, cards and a shared counter together, so that
 * expectTrades can tell a half-kept change from a whole one. Editing the file needs the game
 * closed before it and restarted after it; changeStore does the first and leaves the second to the
 * test.
 */
#include <sqlite3.h>
#include <sys/resource.h>

#include <csignal>
#include <fstream>

#include "data/records/System.h"
#include "server/friends/Friends.h"
#include "server/guild/Guilds.h"
#include "server/rules/Cards.h"
#include "server/rules/Goods.h"
#include "server/rules/Prepared.h"
#include "server/store/Store.h"
#include "tests/server/GameServer.h"

namespace {
// The part of a trade that belongs to no player. It begins at 0, so it can be compared with the
// number of trades even before the first one was kept.
struct W_TILL : Record<W_TILL> {
    INT(SALES, 0);
};

/// Sells a card for 10 gold, and then ends as it is told to.
void tradeForTests(Request& request) {
    // Paying comes first, so a player without 10 gold ends here before a card or a sale is added.
    require(Goods::pay(request.player, Good{Good::gold, 10}));
    Goods::give(request.player, Goods::parse("card:101"));
    ++request.game.shared("till").one<W_TILL>().SALES;
    // Gold, card and till have all been changed by now, so each of these endings shows whether the
    // whole change is undone. Without END none of them applies and the gains are sent.
    if (request.text("END") == "decline") request.decline("ERR_CODE", 104);
    if (request.text("END") == "refuse") request.reply.refuse(Code::logic);
    require(request.text("END") != "require");
    request.sendGains();
}
const Routes routesForTests{{"TradeAPI", tradeForTests, Routes::changes}};

// Binary mode keeps every byte, which the comparisons below rely on. A file that can't be opened
// gives an empty string.
std::string bytesOfFile(const Text& path) {
    std::ifstream file(path, std::ios::binary);
    return {std::istreambuf_iterator<char>(file), {}};
}

class ServerStore : public GameServer {
protected:
    /// Gold, cards and the shared till all tell the same number of trades.
    void expectTrades(const Device& device, int count) {
        // A created player has 5000 gold and 9 cards, so after one trade 4990 gold and 10 cards
        // are expected. The till counts the trades of all players, so this holds only while nobody
        // else has traded.
        with(device, [count](Player& player) {
            EXPECT_EQ(player.status.GOLD, 5000 - 10 * count);
            EXPECT_EQ(int(player.rows<P_CARD>().size()), 9 + count);
            EXPECT_EQ(player.game.shared("till").one<W_TILL>().SALES, count);
        });
    }
    /// Between two runs. Gives the values that are asked for.
    std::vector<std::string> changeStore(const std::string& statements) {
        // The store lets in one user at a time, so the game has to let go of the file first. No
        // game runs afterwards until the test calls restart.
        game_.reset();
        sqlite3* base = nullptr;
        sqlite3_open((options_.state + ".db").c_str(), &base);
        std::vector<std::string> values;
        // Keeps the first column of each row, which must not be null, as a std::string can't be
        // made from that. The comma makes the callback return 0; with another value SQLite would
        // stop the query.
        const auto take = [](void* all, int, char** row, char**) { return static_cast<std::vector<std::string>*>(all)->emplace_back(row[0]), 0; };
        EXPECT_EQ(sqlite3_exec(base, statements.c_str(), take, &values, nullptr), SQLITE_OK) << sqlite3_errmsg(base);
        sqlite3_close(base);
        return values;
    }
    // Replaces characters 51 to 54, so a text of at least 54 characters keeps its length. The
    // owner must match exactly, but the name is a LIKE pattern: "P_%" hits many tables, while
    // "W_GUILD" without a % leaves the longer W_GUILD_SEAT alone. The closing semicolon lets
    // several damages be joined into one call.
    static std::string damage(std::string_view owner, std::string_view name) {
        return format("UPDATE texts SET text = substr(text, 1, 50) || 'AAAA' || substr(text, 55) WHERE owner = '{0}' AND name LIKE '{1}';", owner, name);
    }
    // An empty text means that the start succeeded, so a search for an expected message then fails
    // as it should. Exceptions other than StoreError pass through to the test.
    Text startError() {
        try {
            restart();
        } catch (const StoreError& error) {
            return error.what();
        }
        return "";
    }
};
}  // namespace

TEST_F(ServerStore, UndoesWhatIsRefusedAndTellsWhatHasChanged) {
    const Device device = create();
    EXPECT_EQ(code(ask(device, "TradeAPI", R"("END":"refuse")")), 300);
    EXPECT_EQ(code(ask(device, "TradeAPI", R"("END":"require")")), 400);
    const JsonValue declined = ask(device, "TradeAPI", R"("END":"decline")");
    EXPECT_EQ(declined["ERR_CODE"].whole(), 104);
    // The declined reply tells the state after undoing: the full 5000 gold and no new card, though
    // the route had already taken 10 and given one.
    EXPECT_EQ(declined["U_STATUS"]["GOLD"].whole(), 5000);
    EXPECT_EQ(declined["L_CARD"].size(), 0);
    expectTrades(device, 0);

    const JsonValue done = ask(device, "TradeAPI");
    EXPECT_EQ(done["L_CARD"].size(), 1);
    // A trade touches no avatar items, so none may be listed among the changes.
    EXPECT_EQ(done["L_USER_AVATAR_ITEM"].size(), 0);
    expectTrades(device, 1);
}

TEST_F(ServerStore, NeverRunsATransactionAgain) {
    const Device device = create(), other = create();
    auto rename = [this](const Device& who) { ask(who, "user/SetUserNameAPI", R"("USER_NAME":"x")"); };
    ask(device, "TradeAPI", "", "once");
    // Forty changes by somebody else must not push out the remembered reply, but forty by the same
    // player do. The room for replies is thus counted per player.
    for (int i = 0; i < 40; ++i) rename(other);
    EXPECT_EQ(ask(device, "TradeAPI", "", "once")["L_CARD"].size(), 1);
    for (int i = 0; i < 40; ++i) rename(device);
    // Even when the reply is forgotten, the old transaction is turned away and not run anew, so
    // the count below stays at 1.
    EXPECT_EQ(code(ask(device, "TradeAPI", "", "once")), 801);  // too old to be answered
    expectTrades(device, 1);
}

TEST_F(ServerStore, AcknowledgesNothingWhileTheDiskIsFull) {
    const Device device = create();
    ask(device, "TradeAPI");
    rlimit before;
    getrlimit(RLIMIT_FSIZE, &before);
    // Only the soft limit is lowered, as a process may raise that again up to the hard one. With
    // pages of 4096 bytes, for example, one log frame of 4120 bytes fits into the 6000 and a
    // second doesn't, so writing breaks off midway.
    const rlimit full{std::filesystem::file_size(options_.state + ".db-wal") + 6000, before.rlim_max};  // for a part of the change
    // By default this signal ends the process. Once it is ignored, the write beyond the limit
    // fails with an error that the store can handle.
    std::signal(SIGXFSZ, SIG_IGN);
    setrlimit(RLIMIT_FSIZE, &full);
    // Both codes are taken now but checked later, because the limit holds for every file that this
    // process writes, a test log included.
    const int64_t refused = code(ask(device, "TradeAPI", "", "again")), read = code(ask(device, "user/GetUserInfoAPI"));
    setrlimit(RLIMIT_FSIZE, &before);
    EXPECT_EQ(refused, 500);
    EXPECT_EQ(read, 200);
    expectTrades(device, 1);
    // The failed attempt must not be remembered as done: the same transaction now runs and makes
    // the second trade, which also has to outlast a restart.
    EXPECT_EQ(code(ask(device, "TradeAPI", "", "again")), 200);
    restart();
    expectTrades(device, 2);
}

TEST_F(ServerStore, LeavesWhatIsDamagedAsItIs) {
    const Device device = create(), other = create();
    const Text file = options_.state + ".db";
    // The first game is still running on this state, so a second one must be kept out.
    EXPECT_THROW(Game second(options_), StoreError);
    game_.reset();
    const std::string sound = bytesOfFile(file);
    // What identifies the device must not be readable in the file.
    EXPECT_EQ(sound.find(device.uuid), sound.npos);

    // Three damages: the second half is cut off, the first 8 bytes of SQLite's header are
    // overwritten, or bytes 4096 to 8191 are. The last two keep the size, so checking the length
    // alone wouldn't find them.
    for (const std::string& damaged : {sound.substr(0, sound.size() / 2), "no store" + sound.substr(8),
                                       sound.substr(0, 4096) + std::string(4096, 'x') + sound.substr(8192)}) {
        std::ofstream(file, std::ios::binary) << damaged;
        EXPECT_NE(startError().find("is damaged"), Text::npos);
        // A refused start may not change a single byte, or it could destroy what might still be
        // rescued.
        EXPECT_TRUE(bytesOfFile(file) == damaged);
    }

    std::ofstream(file, std::ios::binary) << sound;
    // The first player created has number 1001, which is device here. With damage to one player's
    // texts only, the server starts and fails just that player's requests.
    changeStore(damage("player/1001", "P_CARD"));
    restart();
    EXPECT_EQ(code(ask(device, "TradeAPI")), 500);
    EXPECT_EQ(code(ask(other, "TradeAPI")), 200);
    EXPECT_EQ(create().userId, other.userId + 1);
}

TEST_F(ServerStore, ADamagedPlayerHurtsNobodyElse) {
    // The order matters: damaged is created first and so is player 1001, the number used below for
    // the damage and for leaving the guild.
    const Device damaged = create("midway"), friendly = create("midway"), stranger = create("midway");
    // Ties the two together by guild and friendship, so that requests of friendly have to deal
    // with the other player's data.
    with(friendly, [&](Player& player) {
        Prepared::step(player, "guild", "g c");
        Prepared::step(player, "guildMembers", toText(damaged.userId));
        Friends::apply(player, damaged.userId);
    });
    with(damaged, [&](Player& player) { Friends::accept(player, friendly.userId); });
    const auto lookAround = [this](const Device& who) {
        for (const char* script : {"setting/GetUserTableAPI", "friend/GetUserFriendAPI", "friend/GetUserFriendQuestAPI", "guild/GetGuildAPI",
                                   "guildraid/GetGuildRaidAPI", "pvp/GetPvPTopDataAPI"})
            EXPECT_EQ(code(ask(who, script)), 200) << script;
    };
    lookAround(damaged);  // and so is offered to others
    ask(damaged, "user/SetUserGameCenterIdAPI", R"("GAMECENTER_ID":"g")");
    // Runs no statement, but closes the game so that the file can be copied.
    changeStore("");
    const std::string sound = bytesOfFile(options_.state + ".db"), damages = "SELECT count(*) FROM texts WHERE substr(text, 51, 4) = 'AAAA'";
    // Each round starts from the sound copy, so the damages don't add up: first the status alone,
    // then every table whose name fits P_%.
    for (const char* names : {"U_STATUS", "P_%"}) {
        SCOPED_TRACE(names);
        std::ofstream(options_.state + ".db", std::ios::binary) << sound;
        // The count is taken right after the damage and before the server starts, as the value to
        // compare with at the end.
        const auto before = changeStore(damage("player/1001", names) + damages);
        restart();
        EXPECT_EQ(code(ask(damaged, "setting/GetUserTableAPI")), 500);
        for (const Device& who : {friendly, stranger}) lookAround(who);
        with(friendly, [](Player& player) {
            const int known = Friends::count(player) + Friends::count(player, FriendState::Apply) + Friends::count(player, FriendState::Applied);
            EXPECT_EQ(player.table<L_FRIEND>().size(), size_t(known)) << "who isn't listed must take no place";
        });
        ask(stranger, "user/SetUserGameCenterIdAPI", R"("GAMECENTER_ID":"g")");
        // The id belonged to the damaged player before. Once stranger has claimed it, it must lead
        // there, though the former owner can't be read.
        EXPECT_EQ(ask(friendly, "user/GetUserGameCenterIdAPI", R"("GAMECENTER_ID":"g")")["U_STATUS"]["USER_ID"].whole(), stranger.userId);
        // Whatever falls due within a week has to cope with the damaged player too.
        game_->clock.pass(*TimeSpan::parse("7d"));
        for (const Device& who : {friendly, stranger}) lookAround(who);
        EXPECT_EQ(code(ask(friendly, "guild/DismissalGuildAPI", R"("DISMISSAL_USER_ID":1001)")), 200);
        // An equal count shows that no damaged text was written over or removed, not even by the
        // dismissal.
        EXPECT_EQ(changeStore(damages), before);
    }
}

TEST_F(ServerStore, LeavesTheLogOfADamagedOrMissingFileAsItIs) {
    const Device device = create();
    restart();  // all is in the file
    ask(device, "TradeAPI");
    const Text file = options_.state + ".db", log = file + "-wal";
    // Both copies are taken while the game runs, because SQLite usually moves the log into the
    // file and deletes it on closing. The trade is therefore in players but not in sound.
    const std::string sound = bytesOfFile(file), players = bytesOfFile(log);
    game_.reset();
    // To SQLite an empty file is a valid new database, so a start that went on could throw away
    // the log with the trade in it. The log is put back in each round.
    for (const std::string& damaged : {std::string(), std::string("x"), sound.substr(0, 4096)}) {  // more is missing than the log holds
        std::ofstream(file, std::ios::binary) << damaged;
        std::ofstream(log, std::ios::binary) << players;
        EXPECT_NE(startError().find("is damaged"), Text::npos);
        EXPECT_TRUE(bytesOfFile(file) == damaged);
        EXPECT_TRUE(bytesOfFile(log) == players);
    }

    // Now only the log is left. The start must refuse and create no file, since a new one wouldn't
    // belong to that log.
    std::filesystem::remove(file.c_str());
    EXPECT_NE(startError().find("players.db is missing"), Text::npos);
    EXPECT_FALSE(std::filesystem::exists(file.c_str()));
    // With the sound file beside the untouched log, the trade comes back from the log alone.
    std::ofstream(file, std::ios::binary) << sound;
    restart();
    expectTrades(device, 1);
}

TEST_F(ServerStore, StartsWithoutWhatPlayersDontDependOn) {
    const Device device = create(), other = create();
    ask(device, "TradeAPI");
    const int version = game_->bundles().front()->VERSION;
    changeStore(damage("shared/world", "W_CLOCK") + damage("shared/world", "W_WORLD") + damage("shared/bundles", "W_BUNDLE"));

    const Text key = Settings::text("cipher-key");
    // The wrong key must be told apart from damage, although both make texts unreadable. The
    // setting outlives the game, so it has to be put back before the restart below.
    Settings::set("cipher-key", Text(key.rbegin(), key.rend()));  // with which nothing can be read
    EXPECT_NE(startError().find("another cipher key"), Text::npos);
    Settings::set("cipher-key", key);
    restart();
    expectTrades(device, 1);
    // The versions may not fall back when their record is lost, and the next player still gets the
    // number after the last one.
    EXPECT_GE(game_->bundles().front()->VERSION, version);
    EXPECT_EQ(create().userId, other.userId + 1);
}

TEST_F(ServerStore, BeginsAnewWhatPlayersShareIfItIsDamaged) {
    const Device leader = create("midway"), member = create(), other = create();
    const auto guildOf = [this](const Device& who) {
        int id = 0;
        // Gives 0 for a player without a guild, which the checks below rely on.
        game_->change([&] { id = Guilds::idOf(*game_, who.userId); });
        return id;
    };
    const auto found = [&](const Device& who, const char* name) {
        const JsonValue reply = ask(who, "guild/CreateGuildAPI", format(R"("GUILD_NAME":"{0}","POLICY":1,"CONDITION_TYPE":0,"COMMENT":"c")", name));
        EXPECT_EQ(reply["RESULT"]["GUILD_CODE"].whole(), 200);
        return guildOf(who);
    };
    const int first = found(leader, "g");
    with(leader, [&](Player& player) { Prepared::step(player, "guildMembers", toText(member.userId) + " 900003"); });
    ask(leader, "guildraid/GetGuildRaidAPI");
    const auto round = changeStore("SELECT owner FROM texts WHERE owner LIKE 'shared/raid/%'");
    // Without a raid there would be no last owner to damage, and back() on an empty vector is
    // undefined.
    ASSERT_FALSE(round.empty());

    changeStore(damage("shared/guilds", "W_GUILD_COUNT") + damage(round.back(), "W_RAID_SCORE"));
    restart();
    EXPECT_EQ(code(ask(leader, "guildraid/GetGuildRaidAPI")), 200);
    EXPECT_EQ(guildOf(leader), first);
    // The guild counter was damaged, yet the next guild must get a higher number and not one that
    // is in use.
    EXPECT_GT(found(other, "other"), first);

    // Losing either the guild's row or its seats dissolves the whole guild: all three members get
    // 0 and may join again. It is founded anew at the end of each round, so the second round has
    // something to damage.
    for (const char* lost : {"W_GUILD", "W_GUILD_SEAT"}) {
        changeStore(damage(format("shared/guild/{0}", guildOf(leader)), lost));
        restart();
        for (int userId : {leader.userId, member.userId, 900003}) EXPECT_EQ(guildOf({userId}), 0) << lost;
        EXPECT_EQ(code(ask(leader, "setting/GetUserTableAPI")), 200);
        found(leader, "g");
        with(leader, [&](Player& player) { Prepared::step(player, "guildMembers", toText(member.userId) + " 900003"); });
        EXPECT_EQ(guildOf(member), guildOf(leader));
    }

    // A guild of neighbours is always there, and its members hear what is said next.
    with(member, [&](Player& player) { Prepared::step(player, "expelled", ""), Prepared::step(player, "guildJoined", "108"); });
    const auto talk = [&](int held) { return ask(member, "guild/SendGuildChatAPI", format(R"("COMMENT":"c","LAST_CHAT_ID":{0})", held)); };
    const int held = int(talk(0)["LAST_CHAT_ID"].whole());
    changeStore(damage("shared/guild/108", "W_GUILD"));
    restart();
    // Chat numbers must go on above the one the member holds. If held were 5 and the new guild
    // counted from 1 again, the next message would look old and never arrive.
    EXPECT_GT(talk(held)["L_GUILD_CHAT"].size(), 0);
}

TEST_F(ServerStore, ReadsRowsWhoseColumnsHaveChanged) {
    const Device device = create();
    game_.reset();
    {
        // The store is closed at the end of this block, before the restart needs the file.
        Store store(options_.state + ".db");
        // The first row names the columns, so values are found by name and not by place. GONE is
        // dropped, and "high" is no number, so LV falls back to 1. This one row replaces all the
        // cards the player had.
        store.write("player/1001", "P_CARD", R"([["GONE","CARD_ID","ID","LV"],[5,101,7,"high"]])");
        store.commit();
    }
    restart();
    const JsonValue cards = ask(device, "setting/GetUserTableAPI")["L_CARD"];
    ASSERT_EQ(cards.size(), 1);
    EXPECT_EQ(cards[0]["ID"].whole(), 7);
    EXPECT_EQ(cards[0]["LV"].whole(), 1);
}
