#include "net/LocalServer.h"

#include <gtest/gtest.h>

#include <chrono>
#include <filesystem>
#include <thread>

#include "engine/app/App.h"
#include "engine/app/Settings.h"
#include "engine/base/Files.h"
#include "engine/base/Http.h"
#include "engine/base/Json.h"
#include "net/EncryptDecrypt256.h"

namespace {
class LocalServerTest : public testing::Test {
protected:
    void SetUp() override {
        ASSERT_EQ(Settings::read(App::folder() + "ringdeck.conf", {}), "");
        Settings::set("debug", "true");  // allows faults
        folder_ = (std::filesystem::temp_directory_path() / "ringdeck-local-server-test").string();
        Files::setFolder(folder_);
        LocalServer::start();
    }
    void TearDown() override {
        LocalServer::stop();
        Files::setFolder("");
        std::filesystem::remove_all(folder_.c_str());
    }

    HttpResult wait(Ref<HttpExchange> exchange) {
        while (!exchange->done()) {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            Http::step();
        }
        return exchange->result();
    }
    HttpResult get(const Text& path) { return wait(Http::get(LocalServer::address() + path)); }
    HttpResult post(const Text& path, std::string_view parameters) {
        return wait(Http::post(LocalServer::address() + path, "\"" + EncryptDecrypt256().EncryptRJ256(parameters) + "\""));
    }
    int64_t code(const HttpResult& result) {
        const auto text = EncryptDecrypt256().DecryptRJ256(result.body);
        return text ? Json::parse(*text).root()["RESULT"]["CODE"].whole() : -1;
    }

private:
    Text folder_;
};
}  // namespace

TEST_F(LocalServerTest, AnswersRequestsBundlesPagesAndTheTime) {
    EXPECT_EQ(code(post("//GetDomainServerAPI.php", R"({"USER_ID":0,"UUID":"","APP_VERSION":"1.0.0"})")), 200);
    EXPECT_EQ(code(post("/1.0.0/api/user//CreateUserAPI.php", R"({"USER_ID":0,"UUID":""})")), 200);
    EXPECT_GT(Json::parse(get("/cgi-bin/json").body).root()["st"].whole(), 0);
    EXPECT_TRUE(get("/asset/bundles/common").body.starts_with("PK"));
    EXPECT_EQ(get("/asset/bundles/..%2fstate.json").status, 404);
    EXPECT_NE(wait(Http::get(LocalServer::webAddress() + "/refund/index.php")).body.find("払い戻し"), Text::npos);
}

TEST_F(LocalServerTest, MisbehavesAsOrdered) {
    auto start = [this] { return post("/1.0.0/api/StartAppAPI.php", R"({"USER_ID":0,"UUID":""})"); };
    get("/control?script=StartAppAPI&fault=code&value=900&message=2020-01-01,2020-01-02&times=2");
    EXPECT_EQ(code(start()), 900);
    EXPECT_EQ(code(start()), 900);
    EXPECT_EQ(code(start()), 200);
    for (auto fault : {"cut", "close"}) {
        get("/control?fault=" + Text(fault));
        EXPECT_FALSE(start().error.empty()) << fault;
    }
    for (auto fault : {"garbage", "half"}) {
        get("/control?fault=" + Text(fault));
        EXPECT_NE(code(start()), 200) << fault;
    }
    get("/control?fault=stall&value=0.2");
    EXPECT_EQ(code(start()), 200);
}
