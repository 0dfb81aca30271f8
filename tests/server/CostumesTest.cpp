/*
 * Checks, by requests to a running game, that costume items are worn, ranked up and recycled only
 * when the rules allow it, and that a leader's rank shows in the deck bonuses. Helpers write goods
 * and items straight into the account, past the rules, and the request under test then has to meet
 * them. Each test starts with an account of its own from SetUp. Where gold is at stake, it is read
 * again after refusals, since these must cost nothing.
 */
#include "GameServer.h"
#include "data/records/Cards.h"
#include "server/rules/CharacterRanks.h"
#include "server/rules/Costumes.h"
#include "server/rules/Goods.h"

namespace {
class CostumeRules : public GameServer {
protected:
    void SetUp() override {
        GameServer::SetUp();
        device = create();
    }
    int gain(int kind, int rank = 1) {
        int id = 0;
        with(device, [&](Player& player) {
            U_AVATAR_ITEM& item = *Costumes::add(player, kind);
            item.RANK = rank;
            id = item.ID;
        });
        return id;
    }
    void give(const char* goods) {
        with(device, [&](Player& player) { Goods::give(player, Goods::parse(goods)); });
    }
    /// Part types and items.
    JsonValue wear(int character, std::vector<std::pair<int, int>> parts) {
        Text row;
        with(device, [&](Player& player) {
            // Characters and part types count from 1, hence the subtractions: type 3 changes the
            // member at places[2]. Parts that are not named go back to the server as they are worn
            // now.
            auto wanted = joined<U_AVATAR>(*player.rows<U_AVATAR>()[character - 1]);
            for (auto [type, id] : parts) wanted.get()->*Costumes::places[type - 1] = id;
            row = wanted->toJson();
        });
        return ask(device, "avatar/ChangeCostumeAPI", "\"U_AVATAR\":[" + JsonWriter().value(row).text() + "]");
    }
    // RANK names the rank the item has now: a hat of rank 4 goes up with 4 and is refused with 3.
    // A reply without ERR_CODE gives -1, so it cannot pass for the success code 0.
    int64_t rankUp(int id, int rank) {
        return ask(device, "avatar/RankUpAvatarItemAPI", format(R"("U_AVATAR_ITEM_ID":{0},"RANK":{1})", id, rank))["ERR_CODE"].whole(-1);
    }
    // Recycling an ID that the account does not own changes nothing, but the reply still carries
    // the current gold.
    int64_t gold() { return ask(device, "avatar/RecycleAvatarItemAPI", R"("ID":[987654])")["U_STATUS"]["GOLD"].whole(); }

    Device device;
};

TEST_F(CostumeRules, OnlyWhatIsHersFreeAndAffordableIsWorn) {
    const int tambourine = gain(9301), pet = gain(9501);
    EXPECT_EQ(wear(2, {{3, tambourine}})["L_USER_AVATAR_ITEM"][0]["STATUS"].whole(), Costumes::worn);
    // In turn: worn by character 2 already, a part of another type, an item that character 1 may
    // not wear, a place that cannot be left empty, and an ID nobody gave her.
    for (auto part : {std::pair{3, tambourine}, {3, pet}, {1, gain(221)}, {2, 0}, {4, 987654}})
        EXPECT_EQ(code(wear(1, {part})), int(Code::parameter)) << part.first << " " << part.second;

    const JsonValue tooDear = wear(1, {{1, gain(311)}, {2, gain(312)}, {3, gain(9301)}, {4, pet}});
    EXPECT_EQ(tooDear["IS_OVER_COST"].whole(), 1);
    EXPECT_EQ(tooDear["L_USER_AVATAR"].size() + tooDear["L_USER_AVATAR_ITEM"].size(), 0u);
}

TEST_F(CostumeRules, ARankIsPaidWholeOrNotAtAll) {
    const int hat = gain(311, 4);
    give("material:3*4, material:7*4, material:11*3, material:15*2, material:19");
    EXPECT_EQ(rankUp(hat, 4), 603);
    give("gold*5000");
    EXPECT_EQ(rankUp(hat, 4), 602);  // a second one is used up, but none of a higher rank
    gain(311, 2);
    EXPECT_EQ(rankUp(hat, 4), 602);
    gain(311);
    EXPECT_EQ(rankUp(hat, 3), 610);
    // The hat now has its second piece, materials and gold, yet what is worn beside it stands in
    // the way until place 4 is emptied. The 10000 gold show that none of the refusals took a part
    // of the price.
    wear(1, {{1, hat}, {2, gain(312, 2)}, {4, gain(9501)}});
    EXPECT_EQ(rankUp(hat, 4), 604);
    EXPECT_EQ(gold(), 10000);
    wear(1, {{4, 0}});
    EXPECT_EQ(rankUp(hat, 4), 0);
    EXPECT_EQ(gold(), 0);
    EXPECT_EQ(rankUp(hat, 5), 605);
}

TEST_F(CostumeRules, NothingIsRecycledWithAWornLockedOrDoubledItem) {
    const int plain = gain(211), locked = gain(212), worn = gain(9301);
    wear(1, {{3, worn}});
    with(device, [&](Player& player) { player.row(&U_AVATAR_ITEM::ID, locked).FAVORITE = 1; });
    // The plain item could be recycled each time, so the code comes from the other one; naming the
    // plain item twice gives 606. Only the last pair goes through and brings 1000 gold for both.
    for (auto [other, result] : {std::pair{worn, 608}, {locked, 609}, {plain, 606}, {gain(221), 0}}) {
        EXPECT_EQ(gold(), 5000);
        EXPECT_EQ(ask(device, "avatar/RecycleAvatarItemAPI", format(R"("ID":[{0},{1}])", plain, other))["ERR_CODE"].whole(-1), result);
    }
    EXPECT_EQ(gold(), 6000);
}

TEST_F(CostumeRules, TheLeadersRankStrengthensTheDecks) {
    auto raise = [&](const char* types) {
        return ask(device, "avatarcharacter/SetUserAvatarCharacterRankUpAPI", format(R"("CHARACTER_ID":1,"TYPE":[{0}])", types));
    };
    give("item:401, item:402, item:403, item:404");
    EXPECT_EQ(raise("99")["CHARA_CODE"].whole(), 301);
    // A type named twice counts once. The first request for all types was refused and took no
    // gold, so this one accounts for the whole step from 5000 to 4700.
    EXPECT_EQ(raise("2,2")["ATK_VALUE"].whole(), 1);
    EXPECT_EQ(gold(), 4700);
    give("item:405");
    const JsonValue next = raise("99");
    EXPECT_EQ(next["RANK"].whole(), 2);
    EXPECT_EQ(next["ATK_VALUE"].whole(-1), 0);
    EXPECT_EQ(gold(), 3500);
    EXPECT_EQ(code(raise("6")), int(Code::parameter));
    with(device, [](Player& player) {
        EXPECT_GT(player.table<U_DECK_STATUS>().front()->HP_BONUS, 0);
        // The bonus hangs on who leads: the second avatar has no raised rank, so the stored deck
        // totals must be worked out anew at once.
        Costumes::setLeader(player, *player.rows<U_AVATAR>()[1]);
        EXPECT_EQ(player.table<U_DECK_STATUS>().front()->HP_BONUS, 0);
    });
}
}  // namespace
