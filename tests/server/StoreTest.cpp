#include <sqlite3.h>
#include <sys/resource.h>

#include <csignal>
#include <fstream>

#include "data/records/System.h"
#include "server/rules/Cards.h"
#include "server/rules/Goods.h"
#include "server/store/Store.h"
#include "tests/server/GameServer.h"

namespace {
struct W_TILL : Record<W_TILL> {
    INT(SALES, 0);
};

/// Sells a card for 10 gold, and then ends as it is told to.
void tradeForTests(Request& request) {
    require(Goods::pay(request.player, Good{Good::gold, 10}));
    Goods::give(request.player, Goods::parse("card:101"));
    ++request.game.shared("till").one<W_TILL>().SALES;
    if (request.text("END") == "decline") request.decline("ERR_CODE", 104);
    if (request.text("END") == "refuse") request.reply.refuse(Code::logic);
    require(request.text("END") != "require");
    request.sendGains();
}
const Routes routesForTests{{"TradeAPI", tradeForTests, Routes::changes}};

std::string bytesOfFile(const Text& path) {
    std::ifstream file(path, std::ios::binary);
    return {std::istreambuf_iterator<char>(file), {}};
}

class ServerStore : public GameServer {
protected:
    /// Gold, cards and the shared till all tell the same number of trades.
    void expectTrades(const Device& device, int count) {
        with(device, [count](Player& player) {
            EXPECT_EQ(player.status.GOLD, 5000 - 10 * count);
            EXPECT_EQ(int(player.rows<P_CARD>().size()), 9 + count);
            EXPECT_EQ(player.game.shared("till").one<W_TILL>().SALES, count);
        });
    }
    /// Between two runs.
    void changeStore(const std::string& statements) {
        game_.reset();
        sqlite3* base = nullptr;
        sqlite3_open((options_.state + ".db").c_str(), &base);
        EXPECT_EQ(sqlite3_exec(base, statements.c_str(), nullptr, nullptr, nullptr), SQLITE_OK) << sqlite3_errmsg(base);
        sqlite3_close(base);
    }
    static std::string damage(const char* owner, const char* name) {
        return format("UPDATE texts SET text = substr(text, 1, 50) || 'AAAA' || substr(text, 55) WHERE owner = '{0}' AND name = '{1}';", owner, name);
    }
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
    EXPECT_EQ(declined["U_STATUS"]["GOLD"].whole(), 5000);
    EXPECT_EQ(declined["L_CARD"].size(), 0);
    expectTrades(device, 0);

    const JsonValue done = ask(device, "TradeAPI");
    EXPECT_EQ(done["L_CARD"].size(), 1);
    EXPECT_EQ(done["L_USER_AVATAR_ITEM"].size(), 0);
    expectTrades(device, 1);
}

TEST_F(ServerStore, NeverRunsATransactionAgain) {
    const Device device = create(), other = create();
    auto rename = [this](const Device& who) { ask(who, "user/SetUserNameAPI", R"("USER_NAME":"x")"); };
    ask(device, "TradeAPI", "", "once");
    for (int i = 0; i < 40; ++i) rename(other);
    EXPECT_EQ(ask(device, "TradeAPI", "", "once")["L_CARD"].size(), 1);
    for (int i = 0; i < 40; ++i) rename(device);
    EXPECT_EQ(code(ask(device, "TradeAPI", "", "once")), 801);  // too old to be answered
    expectTrades(device, 1);
}

TEST_F(ServerStore, AcknowledgesNothingWhileTheDiskIsFull) {
    const Device device = create();
    ask(device, "TradeAPI");
    rlimit before;
    getrlimit(RLIMIT_FSIZE, &before);
    const rlimit full{std::filesystem::file_size(options_.state + ".db-wal") + 6000, before.rlim_max};  // for a part of the change
    std::signal(SIGXFSZ, SIG_IGN);
    setrlimit(RLIMIT_FSIZE, &full);
    const int64_t refused = code(ask(device, "TradeAPI", "", "again")), read = code(ask(device, "user/GetUserInfoAPI"));
    setrlimit(RLIMIT_FSIZE, &before);
    EXPECT_EQ(refused, 500);
    EXPECT_EQ(read, 200);
    expectTrades(device, 1);
    EXPECT_EQ(code(ask(device, "TradeAPI", "", "again")), 200);
    restart();
    expectTrades(device, 2);
}

TEST_F(ServerStore, LeavesWhatIsDamagedAsItIs) {
    const Device device = create(), other = create();
    const Text file = options_.state + ".db";
    EXPECT_THROW(Game second(options_), StoreError);
    game_.reset();
    const std::string sound = bytesOfFile(file);
    EXPECT_EQ(sound.find(device.uuid), sound.npos);

    for (const std::string& damaged : {sound.substr(0, sound.size() / 2), "no store" + sound.substr(8),
                                       sound.substr(0, 4096) + std::string(4096, 'x') + sound.substr(8192)}) {
        std::ofstream(file, std::ios::binary) << damaged;
        EXPECT_NE(startError().find("is damaged"), Text::npos);
        EXPECT_TRUE(bytesOfFile(file) == damaged);
    }

    std::ofstream(file, std::ios::binary) << sound;
    changeStore(damage("player/1001", "P_CARD"));
    restart();
    EXPECT_EQ(code(ask(device, "TradeAPI")), 500);
    EXPECT_EQ(code(ask(other, "TradeAPI")), 200);
    EXPECT_EQ(create().userId, other.userId + 1);
}

TEST_F(ServerStore, LeavesTheLogOfADamagedOrMissingFileAsItIs) {
    const Device device = create();
    restart();  // all is in the file
    ask(device, "TradeAPI");
    const Text file = options_.state + ".db", log = file + "-wal";
    const std::string sound = bytesOfFile(file), players = bytesOfFile(log);
    game_.reset();
    for (const std::string& damaged : {std::string(), std::string("x"), sound.substr(0, 4096)}) {  // more is missing than the log holds
        std::ofstream(file, std::ios::binary) << damaged;
        std::ofstream(log, std::ios::binary) << players;
        EXPECT_NE(startError().find("is damaged"), Text::npos);
        EXPECT_TRUE(bytesOfFile(file) == damaged);
        EXPECT_TRUE(bytesOfFile(log) == players);
    }

    std::filesystem::remove(file.c_str());
    EXPECT_NE(startError().find("players.db is missing"), Text::npos);
    EXPECT_FALSE(std::filesystem::exists(file.c_str()));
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
    Settings::set("cipher-key", Text(key.rbegin(), key.rend()));  // with which nothing can be read
    EXPECT_NE(startError().find("another cipher key"), Text::npos);
    Settings::set("cipher-key", key);
    restart();
    expectTrades(device, 1);
    EXPECT_GE(game_->bundles().front()->VERSION, version);
    EXPECT_EQ(create().userId, other.userId + 1);
}

TEST_F(ServerStore, ReadsRowsWhoseColumnsHaveChanged) {
    const Device device = create();
    game_.reset();
    {
        Store store(options_.state + ".db");
        store.write("player/1001", "P_CARD", R"([["GONE","CARD_ID","ID","LV"],[5,101,7,"high"]])");
        store.commit();
    }
    restart();
    const JsonValue cards = ask(device, "setting/GetUserTableAPI")["L_CARD"];
    ASSERT_EQ(cards.size(), 1);
    EXPECT_EQ(cards[0]["ID"].whole(), 7);
    EXPECT_EQ(cards[0]["LV"].whole(), 1);
}
