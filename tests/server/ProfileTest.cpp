/*
 * Checks titles and comments, the parts of a profile that a player chooses for himself. Titles are
 * put on through the request and read back from the player's data, so a refusal is checked by its
 * code and by the title that stays. Words are earned by counted deeds, and prepared players and
 * neighbours are held to the same rule.
 */
#include "GameServer.h"
#include "server/rules/Deeds.h"
#include "server/rules/Neighbours.h"
#include "server/rules/Titles.h"

class ProfileServer : public GameServer {
protected:
    int64_t wear(const Device& device, int type, const char* id) {
        return code(ask(device, "class/SetUserClassAPI", format("\"CLASS_TYPE\":{0},\"SET_CLASS_ID\":\"{1}\"", type, id)));
    }
    Text titleOf(const Device& device) {
        Text title;
        with(device, [&](Player& player) { title = Titles::textOf(player); });
        return title;
    }
};

TEST_F(ProfileServer, OnlyEarnedWordsInTheirPlacesMakeATitle) {
    const Device device = create();
    EXPECT_EQ(titleOf(device), "");
    ASSERT_EQ(wear(device, 0, "1-2-3"), 200);
    // Each entry breaks a rule of its own: words missing, in the wrong place, too few or too many,
    // not yet earned, written with a leading zero, or sent under another type.
    const std::pair<int, const char*> refused[] = {{0, "0-0-0"}, {0, "3-2-1"}, {0, "1-2"}, {0, "1-2-3-4"}, {0, "4"},   {0, ""},
                                                   {0, "109-2-3"}, {0, "01-2-3"}, {1, "1-2-3"}, {1, "1"},  {1, "401"}, {2, "4"}};
    for (auto [type, id] : refused) EXPECT_EQ(wear(device, type, id), 400) << id;
    EXPECT_EQ(titleOf(device), "はじまりの旅人");

    // Ten of this deed earn word 109, which was refused above. It replaces the first word and
    // leaves the other two.
    with(device, [](Player& player) { Deeds::count(player, "note", 10); });
    EXPECT_EQ(wear(device, 0, "109-2-3"), 200);
    EXPECT_EQ(titleOf(device), "メロディの旅人");
    // Under type 1 a lone 0 is accepted and takes the title off.
    EXPECT_EQ(wear(device, 1, "0"), 200);
    EXPECT_EQ(titleOf(device), "");
}

TEST_F(ProfileServer, PreparedPlayersAndNeighboursHaveTitlesTheyCouldWear) {
    for (const char* name : {"midway", "veteran"}) {
        with(create(name), [&](Player& player) {
            const ListOf<S_TITLE> words = Titles::named(player.tables(), player.status.SET_CLASS_ID);
            EXPECT_EQ(words.size(), 3u) << name;
            for (auto& word : words) EXPECT_TRUE(Titles::isEarned(player, *word)) << word->CLASS_NAME;
        });
    }
    game_->change([&] { EXPECT_NE(Titles::textOf(*Neighbours::read(*game_, 900001)), ""); });
}

TEST_F(ProfileServer, ARefusedCommentLeavesTheOldOne) {
    const Device device = create();
    const std::string longest(48, 'a');
    // The accepted comment must come first, as the later replies are compared with it. The emoji
    // is one character, but two UTF-16 units and four UTF-8 bytes, so it passes 48 in either count
    // though not in characters. The escaped n arrives as a line break.
    const std::pair<std::string, int> cases[] = {{longest, 0}, {longest + "b", 1}, {std::string(47, 'b') + "😀", 1}, {"a\\nb", 1}, {"ADMINです", 2}};
    for (auto& [comment, status] : cases) {
        const JsonValue reply = ask(device, "profile/EditProfileAPI", "\"COMMENT\":\"" + comment + "\"");
        EXPECT_EQ(reply["STATUS"].whole(), status) << comment;
        EXPECT_EQ(reply["U_STATUS"]["COMMENT"].text(), longest);
    }
}
