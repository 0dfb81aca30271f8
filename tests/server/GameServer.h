#pragma once
#include <gtest/gtest.h>
#include <unistd.h>

#include <filesystem>

#include "engine/app/App.h"
#include "engine/app/Settings.h"
#include "engine/base/Format.h"
#include "server/Game.h"

/// A game with a store of its own, asked without a network.
class GameServer : public testing::Test {
protected:
    /// A device with the account that it plays, if any.
    struct Device {
        int userId = 0;
        Text uuid, session;
    };

    void SetUp() override {
        folder_ = (std::filesystem::temp_directory_path() / ("ringdeck-server-test-" + std::to_string(getpid()))).string();
        std::filesystem::remove_all(folder_.c_str());
        std::filesystem::create_directories(folder_.c_str());
        ASSERT_EQ(Settings::read(App::folder() + "ringdeck.conf", {}), "");  // for the cipher's key
        // The same day for all tests, since what goes on differs from day to day.
        options_ = {.content = App::folder() + "../content", .state = folder_ + "/players", .clock = DateTime(2019, 12, 1, 12), .seed = 1};
        restart();
    }
    void TearDown() override {
        game_.reset();
        std::filesystem::remove_all(folder_.c_str());
    }

    /// With the options as they are now.
    void restart() {
        game_.reset();
        game_ = std::make_unique<Game>(options_);
    }

    /// Sends a request with further parameters ("\"PASSWORD\":\"abc\"") and gives its reply, which holds until the next one.
    JsonValue ask(const Device& device, std::string_view script, const std::string& more = "", Text transaction = "") {
        if (transaction.empty()) transaction = "t" + toText(++count_);
        JsonWriter head;
        head.object().key("SESSION_ID").value(device.session).key("USER_ID").value(device.userId).key("UUID").value(device.uuid);
        const Json request = Json::parse(head.key("TRANSACTIONID").value(transaction).text() + (more.empty() ? "" : ",") + more + "}");
        EXPECT_TRUE(request) << more;
        reply_ = Json::parse(game_->answer(script, request.root()));
        EXPECT_TRUE(reply_) << script << ": " << reply_.error();
        return reply_.root();
    }
    int64_t code(const JsonValue& reply) { return reply["RESULT"]["CODE"].whole(); }

    /// A new account, of a beginner or of a prepared player.
    Device create(const Text& player = "") {
        if (std::exchange(options_.player, player) != player) restart();
        const JsonValue status = ask({}, "user/CreateUserAPI", R"("APP_VERSION":"1.0.0","PLATFORM_TYPE":2)")["U_STATUS"];
        return {int(status["USER_ID"].whole()), status["UUID"].text()};
    }
    /// Looks at a player or changes him, outside any request.
    void with(const Device& device, const std::function<void(Player&)>& work) {
        game_->change([&] { work(*game_->player(device.userId)); });
    }

    Game::Options options_;
    std::unique_ptr<Game> game_;
    Text folder_;

private:
    Json reply_;
    int count_ = 0;
};
