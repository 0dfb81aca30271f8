/*
 * Feeds replies of the first requests straight into their onReply(), without a server, and checks
 * what is kept. A reply that is faulty or cannot be stored must throw and leave the former state,
 * so that the request can be made again.
 */
#include "title/StartRequests.h"

#include "../data/Tables.h"
#include "core/ZT_Config.h"
#include "core/ZT_GameMaster.h"
#include "data/Filler.h"
#include "data/ZT_PlayerPrefs.h"

namespace {
class StartRequests : public Tables {};
}  // namespace

TEST_F(StartRequests, AddressesComeAllOrNone) {
    Settings::set("domain-server", "https://server.example/");
    ZT_Config& config = ZT_Config::getInstance();
    const Text former = config.sApiUrl = "https://former";
    // The last address is left out, empty, or a number. The first two addresses are good each
    // time, yet none may be taken over before all are checked.
    for (auto web : {"", R"(,"WEB_URL":"")", R"(,"WEB_URL":7)"}) {
        const Text reply = Text(R"({"API_URL":"game.example","ASSET_BUNDLE_URL":"https://files.example")") + web + "}";
        EXPECT_THROW(GetDomainServerAPI("1.0.0", {}).onReply(json(reply)), ConversionError) << web;
        EXPECT_EQ(config.sApiUrl, former) << web;
    }
}

TEST_F(StartRequests, ANewAccountThatCannotBeStoredIsAskedForAgain) {
    const JsonValue reply = json(R"({"U_STATUS":{"USER_ID":7},"U_QUEST":{},"U_QUEST_DETAIL":[],"L_USER_AVATAR":[],"L_USER_AVATAR_BOOK":[],
        "L_USER_AVATAR_ITEM":[],"L_BOOK":[],"L_CARD":[],"U_DECK":[],"U_DECK_STATUS":[]})");
    const Text folder = Files::folder();
    // Without a folder, storing the tables fails. The same reply must succeed once the folder is
    // back.
    Files::setFolder("");  // there is no room left
    EXPECT_THROW(CreateUserAPI("1.0.0", {}).onReply(reply), ConversionError);
    Files::setFolder(folder);
    CreateUserAPI("1.0.0", {}).onReply(reply);
    EXPECT_EQ(ZT_User::loadUserStatus()->USER_ID, 7);
}

TEST_F(StartRequests, WhatAStartLeavesOutStays) {
    ZT_GameMaster& master = ZT_GameMaster::getInstance();
    StartAppAPI({}).onReply(json(R"({"IS_INIT_DATA":"1","TALK_ID":3,"SESSION_ID":"S","PREV_APP_VERSION":"2.9.0"})"));
    // The second reply lacks the flag and the version and has an empty session, so those three
    // keep their values, while the talk changes from 3 to 4.
    StartAppAPI({}).onReply(json(R"({"TALK_ID":4,"SESSION_ID":""})"));
    EXPECT_EQ(master.nAppIsInitData, 1);
    EXPECT_EQ(master.nOpeningTalkId, 4);
    EXPECT_EQ(master.sPrevAppVersion, "2.9.0");
    EXPECT_EQ(ZT_PlayerPrefs::getData("SESSION_ID"), "S");
    // The master outlives this test, so later ones must not see the flag.
    master.nAppIsInitData = 0;
}
