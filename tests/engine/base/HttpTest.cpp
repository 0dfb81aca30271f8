/*
 * Runs Http against real servers on this machine. Requests make their way in the background, but
 * their reports arrive during Frame::step, so tests wait with await, which steps frames until a
 * condition holds. HttpTest starts a plain server with fixed routes for each test, and one test
 * adds a TLS server with a certificate of its own. The routes run on threads of the server, which
 * is why the fields they share with the test are atomic.
 */
#include "engine/base/Http.h"

#include <gtest/gtest.h>
#include <httplib.h>
#include <openssl/pem.h>
#include <openssl/x509v3.h>

#include <map>
#include <thread>

#include "engine/object/Frame.h"

namespace {
/// A key with a certificate for this machine, signed by itself.
struct Identity {
    EVP_PKEY* key = EVP_EC_gen("P-256");
    X509* certificate = X509_new();

    Identity() {
        // Versions count from zero, so 2 means X.509 v3, the one that allows extensions such as
        // the address below.
        X509_set_version(certificate, 2);
        // Valid from an hour ago until an hour from now.
        X509_gmtime_adj(X509_getm_notBefore(certificate), -3600);
        X509_gmtime_adj(X509_getm_notAfter(certificate), 3600);
        X509_set_pubkey(certificate, key);
        X509_NAME* name = X509_get_subject_name(certificate);
        X509_NAME_add_entry_by_txt(name, "CN", MBSTRING_ASC, reinterpret_cast<const unsigned char*>("test"), -1, -1, 0);
        X509_set_issuer_name(certificate, name);
        // Clients compare the host they asked for with this entry. It names the address only, so
        // "localhost" must not match.
        X509_EXTENSION* address = X509V3_EXT_conf_nid(nullptr, nullptr, NID_subject_alt_name, "IP:127.0.0.1");
        X509_add_ext(certificate, address, -1);
        // The certificate took a copy, so this one is still ours to free.
        X509_EXTENSION_free(address);
        // The signature covers the fields set above and therefore comes last.
        X509_sign(certificate, key, EVP_sha256());
    }
    ~Identity() {
        X509_free(certificate);
        EVP_PKEY_free(key);
    }
    std::string pem() const {
        BIO* target = BIO_new(BIO_s_mem());
        PEM_write_bio_X509(target, certificate);
        char* text = nullptr;
        // text now points into the memory of the BIO, so it has to be copied before BIO_free.
        long size = BIO_get_mem_data(target, &text);
        std::string copy(text, size);
        BIO_free(target);
        return copy;
    }
};

/// Runs a server on a free port of this machine until its scope ends.
template <class Server>
class Running {
public:
    // Binding happens here and not in the thread, so port is known as soon as the constructor is
    // done. server has to stay declared before port, which is made from it.
    template <class... Args>
    explicit Running(Args... args) : server(args...), port(server.bind_to_any_port("127.0.0.1")) {
        server.set_keep_alive_max_count(1);  // else it waits for idle clients at its end
        server.set_keep_alive_timeout(60);   // a busy machine may take long before the first byte
        server.set_read_timeout(60);         // and between two
        thread_ = std::thread([this] { server.listen_after_bind(); });
    }
    // Stopping a server that does not run yet has no effect, and join would then wait forever.
    // Hence the wait for it to be running.
    ~Running() {
        while (!server.is_running()) std::this_thread::yield();
        server.stop();
        thread_.join();
    }
    Server server;
    int port;

private:
    std::thread thread_;
};

// Makes up to 5000 rounds of a frame and a millisecond of sleep, thus at least five seconds before
// it gives up. The condition is asked before each frame, so one that already holds costs none.
bool await(const std::function<bool()>& condition) {
    for (int i = 0; i < 5000 && !condition(); ++i) {
        Frame::step(0.001);
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    return condition();
}

class HttpTest : public testing::Test {
protected:
    void SetUp() override {
        auto& server = plain.server;
        server.Get("/hello", [](auto&, auto& reply) { reply.set_content("hello", "text/plain"); });
        server.Get("/missing", [](auto&, auto& reply) {
            reply.status = 404;
            reply.set_content("no such page", "text/plain");
        });
        // The test chooses the target through the query, as in "/go?to=/hello".
        server.Get("/go", [](auto& request, auto& reply) { reply.set_redirect(request.get_param_value("to")); });
        server.Get("/large", [](auto&, auto& reply) { reply.set_content(std::string(100'000, 'x'), "text/plain"); });
        server.Get("/endless", [this](auto&, auto& reply) {
            reply.set_chunked_content_provider("text/plain", [this](size_t, httplib::DataSink& sink) {
                // Without a part to send it sleeps briefly and returns true, which has the server
                // ask again. Once closing is set it returns false and the reply ends.
                if (parts <= 0) return std::this_thread::sleep_for(std::chrono::milliseconds(1)), !closing;
                --parts;
                return sink.write("part", 4);
            });
        });
        server.Post("/headers", [](auto& request, auto& reply, const httplib::ContentReader& content) {
            size_t size = 0;
            // Counts the body without keeping it.
            content([&](const char*, size_t count) { return size += count, true; });
            std::string names = std::to_string(size);
            for (auto& [name, value] : std::multimap(request.headers.begin(), request.headers.end()))  // in order
                if (name.find("_") == name.npos) names += " " + name;  // the server adds some of its own
            reply.set_content(names, "text/plain");
        });
    }
    // Ends a provider that still waits for parts, else the server could not finish when plain is
    // destroyed.
    void TearDown() override { closing = true; }
    Text address(const std::string& path) { return "http://127.0.0.1:" + std::to_string(plain.port) + path; }

    Tracked owner;
    std::atomic<bool> closing = false;
    std::atomic<int> parts = 0;
    // Declared last and so destroyed first: its threads read closing and parts until the
    // destructor has joined them.
    Running<httplib::Server> plain;
};

struct Waiter : Tracked {
    std::string body;

    // The address is taken by value, so the coroutine owns its copy and does not depend on the
    // caller's.
    Routine fetch(Text url) {
        auto exchange = Http::get(url);
        co_await Http::finished(exchange);
        body = exchange->result().body;
    }
};
}  // namespace

TEST_F(HttpTest, ReportsWhatCame) {
    struct Case {
        std::string url;
        int status;
        bool succeeds;
        std::string body;
    };
    // Status 0 goes with no answer at all. A 404 is an answer and keeps its body, but counts as an
    // error. The redirect to a file is not followed, so the 302 itself is the outcome.
    for (auto& [url, status, succeeds, body] : std::vector<Case>{
             {address("/hello"), 200, true, "hello"},
             {address("/missing"), 404, false, "no such page"},
             {address("/go?to=/hello"), 200, true, "hello"},
             {address("/go?to=file:///etc/passwd"), 302, false, ""},
             {"file:///etc/passwd", 0, false, ""},
             {"http://127.0.0.1:1/", 0, false, ""},
             {"no address", 0, false, ""},
         }) {
        int reports = 0;
        auto exchange = Http::get(url, bind(&owner, [&](const HttpResult&) { ++reports; }));
        ASSERT_TRUE(await([&] { return exchange->done(); })) << url;
        const HttpResult& result = exchange->result();
        EXPECT_EQ(reports, 1) << url;
        EXPECT_EQ(result.status, status) << url;
        EXPECT_EQ(result.error.empty(), succeeds) << url << " " << result.error;
        EXPECT_EQ(result.answered, status != 0) << url;
        EXPECT_EQ(result.body, body) << url;
    }
}

TEST_F(HttpTest, SendsNoHeadersOfItsOwn) {
    // With a body this large some HTTP clients add an Expect header, which would show up in the
    // list.
    auto exchange = Http::post(address("/headers"), std::string(2'000'000, 'x'));
    ASSERT_TRUE(await([&] { return exchange->done(); }));
    EXPECT_EQ(exchange->result().body, "2000000 Accept Content-Length Content-Type Host");
}

TEST_F(HttpTest, ProgressChangesWithEveryPart) {
    auto exchange = Http::get(address("/endless"), bind(&owner, [](const HttpResult&) { ADD_FAILURE() << "was cancelled"; }));
    for (int part = 0; part < 5; ++part) {
        float before = exchange->progress();
        // Lets the server send one more part of 4 bytes. The reply has no known length, yet
        // progress must grow each time and stay below 1.
        parts = 1;
        ASSERT_TRUE(await([&] { return exchange->progress() > before; }));
        EXPECT_LT(exchange->progress(), 1);
    }
    EXPECT_FALSE(exchange->done());
    exchange->cancel();
    // Cancelling takes effect at once, without a frame.
    EXPECT_TRUE(exchange->done() && !exchange->result().error.empty());
    // Gives a report that was wrongly kept the chance to arrive and fail the test.
    Frame::step(0.1);
}

TEST_F(HttpTest, ReportsMayDropAndStartOthers) {
    Ref<HttpExchange> first, second, third;
    auto never = bind(&owner, [](const HttpResult&) { ADD_FAILURE() << "was dropped"; });
    int reports = 0;
    first = Http::get(address("/hello"), bind(&owner, [&](const HttpResult& result) {
                          // Drops the exchange whose report is running. Its result is still read
                          // two lines on, so it must live until the report returns.
                          first.clear();
                          // This one has finished too but was not told yet, and must now stay
                          // silent. It relies on first being told before it.
                          second.clear();
                          // The body is "hello", so this asks for the same page again from within
                          // a report.
                          third = Http::get(address("/" + result.body), bind(&owner, [&](const HttpResult&) { ++reports; }));
                      }));
    second = Http::get(address("/hello"), never);
    while (Frame::workUnderWay()) std::this_thread::sleep_for(std::chrono::milliseconds(1));  // both are to be told of in one frame
    ASSERT_TRUE(await([&] { return reports == 1; }));
    EXPECT_TRUE(third->done());
}

TEST_F(HttpTest, TooLargeRepliesEndAsErrors) {
    Http::setMaximumBody(50'000);
    // 100,000 parts of 4 bytes are far more than the limit. "/large" tells its length beforehand
    // and "/endless" does not, so both ways of noticing are tried.
    parts = 100'000;
    for (auto path : {"/large", "/endless"}) {
        auto exchange = Http::get(address(path));
        ASSERT_TRUE(await([&] { return exchange->done(); })) << path;
        EXPECT_FALSE(exchange->result().error.empty()) << path;
        EXPECT_LE(exchange->result().body.size(), 50'000) << path;
    }
    // The limit is shared by all exchanges, so it is raised again, to 256 MiB, for the tests that
    // follow.
    Http::setMaximumBody(256 << 20);
}

TEST_F(HttpTest, ARoutineCanWait) {
    Waiter waiter;
    // Returns while the request is still under way. The rest of the routine runs in the frames
    // that await steps.
    waiter.fetch(address("/hello"));
    EXPECT_TRUE(await([&] { return waiter.body == "hello"; }));
}

TEST_F(HttpTest, TrustsNoStrangers) {
    Identity identity;
    Running<httplib::SSLServer> secure(identity.certificate, identity.key);
    secure.server.Get("/", [](auto&, auto& reply) { reply.set_content("secret", "text/plain"); });
    secure.server.Get("/down", [this](auto&, auto& reply) { reply.set_redirect(address("/hello")); });
    // Returns a copy of the result, because the exchange goes out of scope here.
    auto fetch = [&](const std::string& host, const std::string& path) {
        auto exchange = Http::get("https://" + host + ":" + std::to_string(secure.port) + path);
        EXPECT_TRUE(await([&] { return exchange->done(); }));
        return exchange->result();
    };
    // Has to come before the call of trust: the same address must fail now and succeed after it.
    EXPECT_EQ(fetch("127.0.0.1", "/").answered, false);
    Http::trust(identity.pem());
    EXPECT_EQ(fetch("127.0.0.1", "/").body, "secret");
    EXPECT_EQ(fetch("localhost", "/").answered, false) << "the certificate names another host";
    EXPECT_FALSE(fetch("127.0.0.1", "/down").error.empty()) << "a redirect must not leave https";
}
