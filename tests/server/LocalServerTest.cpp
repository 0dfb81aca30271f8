/*
 * Starts the local server as a process of its own and speaks to it over real connections, the way
 * a client would. Requests to the game go out encrypted through send() or post(), and code()
 * decrypts the reply to find its result; get() fetches plain pages and gives orders for faults.
 * Each request first waits in address() until the server is ready, which is also how tests wait
 * for its return after a crash(). Later tests kill, stop and flood the server, and expect it to
 * lose nothing and to keep answering.
 */
#include "net/LocalServer.h"

#include <gtest/gtest.h>
#include <httplib.h>
#include <sys/wait.h>

#include <chrono>
#include <filesystem>
#include <thread>

#include "engine/app/App.h"
#include "engine/app/Settings.h"
#include "engine/base/Files.h"
#include "engine/base/Format.h"
#include "engine/base/Http.h"
#include "engine/base/Json.h"
#include "net/EncryptDecrypt256.h"

namespace {
class LocalServerTest : public testing::Test {
protected:
    void SetUp() override {
        ASSERT_EQ(Settings::read(App::folder() + "ringdeck.conf", {}), "");
        Settings::set("debug", "true");  // allows faults
        folder_ = (std::filesystem::temp_directory_path() / ("ringdeck-local-server-test-" + std::to_string(getpid()))).string();
        // Before the start, since the server keeps its store below this folder. The process number
        // in its name keeps test runs at the same time apart.
        Files::setFolder(folder_);
        ASSERT_EQ(LocalServer::start(), "");
    }
    void TearDown() override {
        // The server has to end before its folder is removed, as it has files open there.
        LocalServer::stop();
        Files::setFolder("");
        std::filesystem::remove_all(folder_.c_str());
    }

    // Does the work of the game's frames: replies are only taken in by Http::step(), so sleeping
    // alone would never finish the exchange. There is no limit of its own here.
    HttpResult wait(Ref<HttpExchange> exchange) {
        while (!exchange->done()) {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            Http::step();
        }
        return exchange->result();
    }
    Text address() {
        while (!LocalServer::isReady()) std::this_thread::sleep_for(std::chrono::milliseconds(1));
        return LocalServer::address();
    }
    HttpResult get(const Text& path) { return wait(Http::get(address() + path)); }
    // Returns at once with the request under way, so that a test can kill the server in the middle
    // of it. The body is the encrypted text between quotation marks.
    Ref<HttpExchange> send(const Text& path, std::string_view parameters) {
        return Http::post(address() + path, "\"" + EncryptDecrypt256().EncryptRJ256(parameters) + "\"");
    }
    HttpResult post(const Text& path, std::string_view parameters) { return wait(send(path, parameters)); }
    // A body that cannot be decrypted counts as an empty one. code() then gives -1, which no
    // expected result equals, instead of failing on the way.
    Json read(const HttpResult& result) { return Json::parse(EncryptDecrypt256().DecryptRJ256(result.body).value_or("")); }
    int64_t code(const HttpResult& result) { return read(result).root()["RESULT"]["CODE"].whole(-1); }

private:
    Text folder_;
};
}  // namespace

TEST_F(LocalServerTest, AnswersRequestsBundlesPagesAndTheTime) {
    // Doubled slashes and a leading version are part of the paths that must be understood, here
    // and in the next request.
    EXPECT_EQ(code(post("//GetDomainServerAPI.php", R"({"USER_ID":0,"UUID":"","APP_VERSION":"1.0.0"})")), 200);
    EXPECT_EQ(code(post("/1.0.0/api/user//CreateUserAPI.php", R"({"USER_ID":0,"UUID":""})")), 200);
    EXPECT_GT(Json::parse(get("/cgi-bin/json").body).root()["st"].whole(), 0);
    // A bundle is a ZIP archive, and these begin with the letters PK.
    EXPECT_TRUE(get("/asset/bundles/common").body.starts_with("PK"));
    // Decoded, the path is "../state.json" and would lead out of the folder of bundles.
    EXPECT_EQ(get("/asset/bundles/..%2fstate.json").status, 404);
    EXPECT_NE(wait(Http::get(LocalServer::webAddress() + "/refund/index.php")).body.find("払い戻し"), Text::npos);
}

TEST_F(LocalServerTest, MisbehavesAsOrdered) {
    auto start = [this] { return post("/1.0.0/api/StartAppAPI.php", R"({"USER_ID":0,"UUID":""})"); };
    get("/control?script=StartAppAPI&fault=code&value=900&message=2020-01-01,2020-01-02&times=2");
    // The order holds for two requests of this script, and the third is answered as usual.
    EXPECT_EQ(code(start()), 900);
    EXPECT_EQ(code(start()), 900);
    EXPECT_EQ(code(start()), 200);
    for (auto fault : {"cut", "close"}) {
        get("/control?fault=" + Text(fault));
        // The connection breaks, so the failure shows in the exchange itself. In the next loop
        // only the content is spoilt. Each fault is used up by the one request after it.
        EXPECT_FALSE(start().error.empty()) << fault;
    }
    for (auto fault : {"garbage", "half"}) {
        get("/control?fault=" + Text(fault));
        EXPECT_NE(code(start()), 200) << fault;
    }
    get("/control?fault=stall&value=0.2");
    EXPECT_EQ(code(start()), 200);
    // A fault that does not exist is named in the reply, so that a misspelt order cannot pass
    // unnoticed as a server that behaves well.
    EXPECT_EQ(get("/control?fault=cutt&script=StartAppAPI").body, "the server refuses: fault cutt");
}

// KILLS=200 in the environment makes it thorough.
TEST_F(LocalServerTest, LosesAndRepeatsNothingWhenItIsKilled) {
    const int kills = readInt(Text(std::getenv("KILLS"))).value_or(8);
    const Text before = address();
    // The number makes the transaction's name, so sending the same number again is a repetition
    // and no second account.
    auto creation = [](int number) { return "{\"TRANSACTIONID\":\"t" + toText(number) + "\"}"; };
    auto timed = [&](int number) {
        const auto start = std::chrono::steady_clock::now();
        post("/user/CreateUserAPI.php", creation(number));
        return std::chrono::steady_clock::now() - start;
    };
    // The first creation is not measured, as it may take longer than those that follow. The second
    // tells how long one lasts.
    timed(1);
    auto takes = timed(2);
    std::vector<Text> accounts;
    int acknowledged = 0, number = 3;
    // Odd numbers are for the creations that are interrupted, and the even ones between them for
    // measuring again after each kill.
    for (int kill = 0; kill < kills; ++kill, number += 2) {
        const auto exchange = send("/user/CreateUserAPI.php", creation(number));
        // Spreads the kills over a creation and a little beyond: the factor is 0 for the first,
        // then 0.35, 0.7, 1.05, 0.15 and so on up to 1.2. As 7 and 25 have no common divisor, 25
        // kills meet 25 different moments.
        std::this_thread::sleep_for(takes * (kill * 7 % 25) / 20);
        LocalServer::crash();
        const HttpResult first = wait(exchange), again = post("/user/CreateUserAPI.php", creation(number));
        acknowledged += code(first) == 200;
        // If the first reply got through, the repeated one must be the same to the last byte. If
        // not, the repetition alone has to bring the account.
        EXPECT_TRUE(code(first) != 200 || first.body == again.body);
        const Json reply = read(again);
        const JsonValue status = reply.root()["U_STATUS"];
        // Ids are given out in order from 1001, so number 3 must get 1003. A creation that was
        // lost or done twice would shift all that follow.
        ASSERT_EQ(status["USER_ID"].whole(), 1000 + number);
        // The status holds the id and the UUID, so its JSON can later serve as the parameters of a
        // request for that account.
        accounts.push_back(JsonWriter().value(status).text());
        takes = timed(number + 1);
    }
    LocalServer::crash();
    EXPECT_FALSE(LocalServer::isReady()) << "no frame may wait for it";
    for (const Text& account : accounts) EXPECT_EQ(read(post("/setting/GetUserTableAPI.php", account)).root()["L_CARD"].size(), 9);
    EXPECT_EQ(address(), before);
    // Tells how many replies came before the kill, so one can see whether the kills fell on both
    // sides of that moment.
    RecordProperty("acknowledged", acknowledged);
}

TEST_F(LocalServerTest, LeavesAllPlayersInOneFileWhenTheGameEnds) {
    EXPECT_EQ(code(post("/user/CreateUserAPI.php", "{}")), 200);
    const Text store = Files::path("LocalServer/players.db");
    // SQLite keeps recent changes in this second file while the store is in use. A copy of the
    // main file alone could lack them until stop() has brought both together.
    EXPECT_TRUE(std::filesystem::exists((store + "-wal").c_str()));
    LocalServer::stop();
    EXPECT_TRUE(std::filesystem::exists(store.c_str()));
    EXPECT_FALSE(std::filesystem::exists((store + "-wal").c_str()));
}

TEST_F(LocalServerTest, AServerThatHangsWhenItIsStartedAgainIsNotWaitedForForEver) {
    const Text before = address();
    LocalServer::crash();
    EXPECT_FALSE(LocalServer::isReady());
    // waitpid gives 0 only for a child that still runs, and an error for processes of others. A
    // stopped child counts as running, so the same search finds it again for SIGCONT.
    const auto tellServer = [](int signal) {
        for (const auto& process : std::filesystem::directory_iterator("/proc")) {
            const auto id = readInt(process.path().filename().string());
            if (id && waitpid(*id, nullptr, WNOHANG) == 0) kill(*id, signal);  // only children can be waited for
        }
    };
    tellServer(SIGSTOP);
    const auto start = std::chrono::steady_clock::now();
    // The stopped process can never report that it is ready, so this ends only because the waiting
    // is given up. The limit of 20 seconds keeps the test from hanging if it is not.
    while (!LocalServer::isReady() && std::chrono::steady_clock::now() - start < std::chrono::seconds(20))
        std::this_thread::sleep_for(std::chrono::milliseconds(10));
    ASSERT_TRUE(LocalServer::isReady());
    EXPECT_FALSE(get("/cgi-bin/json").error.empty());
    const auto expectAnswer = [this] {
        // A thousand tries with 20 milliseconds between them give the server at least 20 seconds
        // to come back.
        for (int tries = 0; tries < 1000 && get("/cgi-bin/json").status != 200; ++tries)
            std::this_thread::sleep_for(std::chrono::milliseconds(20));
        EXPECT_EQ(get("/cgi-bin/json").status, 200);
    };
    tellServer(SIGCONT);
    expectAnswer();

    LocalServer::crash();
    EXPECT_FALSE(LocalServer::isReady());
    // This time the new server dies while it starts, and another one has to take its place at the
    // same address.
    tellServer(SIGKILL);
    expectAnswer();
    EXPECT_EQ(LocalServer::address(), before);
}

TEST_F(LocalServerTest, IsNotHeldUpByIdleConnectionsOrEndlessBodies) {
    // Writing to a connection that the server has closed would otherwise end the whole test
    // process by this signal, instead of giving an error.
    std::signal(SIGPIPE, SIG_IGN);
    std::vector<int> idle;
    const sockaddr_in place{AF_INET, htons(*readInt(split(LocalServer::address(), ":").back())), {htonl(INADDR_LOOPBACK)}};
    // Twenty connections that never send a byte. A server that gave each of them a thread and
    // waited would have none left for the request below.
    for (int i = 0; i < 20; ++i)
        ASSERT_EQ(connect(idle.emplace_back(socket(AF_INET, SOCK_STREAM, 0)), reinterpret_cast<const sockaddr*>(&place), sizeof place), 0);
    httplib::Client client(LocalServer::address());
    client.enable_server_certificate_verification(false);
    client.set_read_timeout(60);  // a busy machine may take long
    EXPECT_TRUE(client.Get("/cgi-bin/json"));

    const std::string megabyte(1 << 20, 'a');
    int sent = 0;
    // Offers up to 99 megabytes and stops as soon as a write fails. Fewer than 50 can only mean
    // that the server broke the body off.
    client.Post("/StartAppAPI.php", [&](size_t, httplib::DataSink& sink) { return ++sent < 100 && sink.write(megabyte.data(), megabyte.size()); },
                "text/plain");
    EXPECT_LT(sent, 50);
    for (int connection : idle) close(connection);
}

TEST_F(LocalServerTest, EndsAConnectionWhoseFirstLineOrHeadersHaveNoEnd) {
    std::signal(SIGPIPE, SIG_IGN);
    const std::unique_ptr<SSL_CTX, decltype(&SSL_CTX_free)> tls(SSL_CTX_new(TLS_client_method()), SSL_CTX_free);
    // First a line that never ends, then headers without the empty line that closes them. Both
    // pieces are eight bytes long, so they fill the megabyte below exactly.
    for (auto [start, piece] : {std::pair{"GET /", "aaaaaaaa"}, {"GET / HTTP/1.1\r\n", "A: bcd\r\n"}}) {
        const std::unique_ptr<BIO, decltype(&BIO_free_all)> wire(BIO_new_ssl_connect(tls.get()), BIO_free_all);
        // The part after the last slash is host and port, the form in which OpenSSL takes the
        // place to connect to.
        BIO_set_conn_hostname(wire.get(), split(LocalServer::address(), "/").back().c_str());
        ASSERT_GT(BIO_puts(wire.get(), start), 0);
        std::string megabyte;
        while (megabyte.size() < 1 << 20) megabyte += piece;
        // The writes succeed as long as the server goes on reading. It must have closed the
        // connection before 30 megabytes, while other connections are still served afterwards.
        int sent = 0;
        while (sent < 30 && BIO_write(wire.get(), megabyte.data(), int(megabyte.size())) > 0) ++sent;
        EXPECT_LT(sent, 30) << start;
    }
    EXPECT_EQ(get("/cgi-bin/json").status, 200);
}
