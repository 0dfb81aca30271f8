/*
 * Tests how replies and the player's actions change the stored tables, with no server involved.
 * The mission and exchange cases fill tables with store(), hand a JSON reply to an API object
 * through onReply(), and compare one column read back by stored(). Others check shown texts, link
 * addresses and the device's reminder. Missions, times left and the reminder are judged against
 * the noon of 10 May 2020 that SetUp() puts on the clock, so their dates must be read relative to
 * it.
 */
#include "../cards/CardBox.h"
#include "activities/exchange/ExchangeRequests.h"
#include "activities/explore/ExploreMenu.h"
#include "activities/explore/ExploreRequests.h"
#include "activities/missions/MissionList.h"
#include "activities/missions/MissionRequests.h"
#include "core/PushMng.h"
#include "core/ZT_Clock.h"
#include "data/ZT_User.h"
#include "data/records/Avatar.h"

namespace {
class ActivityScreens : public CardBox {
protected:
    void SetUp() override {
        CardBox::SetUp();
        ZT_Clock::setClock(DateTime(2020, 5, 10, 12, 0, 0));
    }
    /// The stored table, by one column.
    template <class T, class C>
    std::vector<int> stored(int32_t C::*column) {
        // Keeps the order of the rows, so a comparison checks that too.
        std::vector<int> values;
        for (auto& row : ZT_LocalData::loadData<T>()) values.push_back((*row).*column);
        return values;
    }
};
using Ids = std::vector<int>;

TEST_F(ActivityScreens, TheStoredMissionsAreTheServersThatStillCountAndTheHistory) {
    struct Known {
        int id, tab, received;
        const char* cleared;
    };
    for (Known known : {Known{1, 0, 1, "2020-01-01 00:00:00"}, {2, 0, 0, ""}, {3, 2, 0, "2020-05-10 00:10:00"}, {4, 2, 1, "2020-05-09 23:50:00"},
                        {10, 0, 1, "2020-01-01 00:00:00"}})
        store<L_MISSION>([&](auto& row) { row.MISSION_ID = known.id, row.IS_EVENT = known.tab, row.IS_RECEIVED = known.received, row.CLEARED_DATE = known.cleared; });
    // At noon 11 has yet to start and 12 has ended. 13 is past its try end but cleared, and its
    // receive end is still a minute away; that of 14 passed a minute ago. 15 differs from 14 only
    // in having no try end, and stays.
    make<GetMissionListAPI>(0, 0, ZT_ApiBase::OnSuccess())->onReply(json(R"({"NOW_DATE":"2020-05-10 12:00:00","L_REWARD":[],"L_MISSION":[
        {"MISSION_ID":10,"IS_RECEIVED":0}, {"MISSION_ID":10,"IS_RECEIVED":1},
        {"MISSION_ID":11,"TRY_START_DATE":"2020-05-10 12:01:00"}, {"MISSION_ID":12,"TRY_END_DATE":"2020-05-10 11:59:00"},
        {"MISSION_ID":13,"CLEARED_DATE":"2020-05-01","TRY_END_DATE":"2020-05-02","RECEIVE_END_DATE":"2020-05-10 12:01:00"},
        {"MISSION_ID":14,"CLEARED_DATE":"2020-05-01","TRY_END_DATE":"2020-06-01","RECEIVE_END_DATE":"2020-05-10 11:59:00"},
        {"MISSION_ID":15,"CLEARED_DATE":"2020-05-01","RECEIVE_END_DATE":"2020-05-10 11:59:00"}]})"));
    // The server's rows lead and the kept local ones follow: 1 is received on tab 0, 3 was cleared
    // today on tab 2. Gone are 2, which was never cleared, and 4, which was cleared yesterday. The
    // stored 10 gives way to the server's.
    EXPECT_EQ(stored<L_MISSION>(&L_MISSION::MISSION_ID), (Ids{10, 13, 15, 1, 3}));
    EXPECT_EQ(stored<L_MISSION>(&L_MISSION::IS_RECEIVED).front(), 0) << "the server's first row wins";
}

TEST_F(ActivityScreens, ARewardsLineGoesWithItsLastOpenMission) {
    const auto missions = make<ListOf<L_MISSION>>();
    for (int id : {1, 2}) {
        L_MISSION& mission = *missions->emplace_back(make<L_MISSION>());
        mission.MISSION_ID = id, mission.REWARD_ID = 7, mission.LIST_STATUS = 100;
    }
    MissionList::SetLocalMission(missions);
    for (int id : {7, 8}) store<L_REWARD>([id](auto& reward) { reward.REWARD_ID = id; });
    MissionList::ReceiveLocalMissionReward({}, Ids{1});
    EXPECT_EQ(stored<L_REWARD>(&L_REWARD::REWARD_ID), (Ids{7, 8}));
    MissionList::ReceiveLocalMissionReward({}, Ids{2});
    EXPECT_EQ(stored<L_REWARD>(&L_REWARD::REWARD_ID), Ids{8});
}

TEST_F(ActivityScreens, TheTimeLeftIsToldInItsLargestUnit) {
    const auto texts = make<ListOf<M_TEXT>>();
    for (auto [id, message] : {std::pair{"LeftDay", "{0}d"}, {"LeftHour", "{0}h"}, {"LeftMinute", "{0}m"}, {"EndEvent", "over"}}) {
        M_TEXT& text = *texts->emplace_back(make<M_TEXT>());
        text.TEXT_ID = id, text.MESSAGE = message;
    }
    ZT_CommonText::setTextDic(texts);
    // From noon, 12 May 17:00 is 2 days and 5 hours away and reads 2d: the rest is cut off, not
    // rounded, so the last 30 seconds read 0m. The date with slashes lies in the future and still
    // counts as over.
    for (auto [end, shown] : {std::pair{"2020-05-12 17:00:00", "2d"}, {"2020-05-11 11:59:00", "23h"}, {"2020-05-10 12:59:59", "59m"},
                              {"2020-05-10 12:00:30", "0m"}, {"2020-05-10 11:00:00", "over"}, {"2021/01/01 00:00:00", "over"}, {"", "over"}})
        EXPECT_EQ(MissionList::CalDate(end), shown) << end;
    // The day turns at 04:00: 03:59:59 is its own deadline, and one second later the deadline is a
    // day on.
    EXPECT_EQ(MissionList::dailyDeadline("2019-05-01 03:59:59"), "2019-05-01 03:59:59");
    EXPECT_EQ(MissionList::dailyDeadline("2019-05-01 04:00:00"), "2019-05-02 03:59:59");
}

TEST_F(ActivityScreens, OnlyTheGamesOwnSiteLearnsTheDevicesId) {
    ZT_Config& config = ZT_Config::getInstance();
    config.setWebUrl("https://game.test");
    config.sUuId = "secret";
    config.sUserId = "7";
    const Text player = ZT_User::ConvertDispUserID(7);
    // {0} takes the player's displayed id and {1} the device's; {2} and a lone brace stay as they
    // are. The third address merely begins like the game's own, so it gets the player but not the
    // device: a bare prefix comparison would fail here.
    for (auto [value, address] : {std::pair<Text, Text>{"a?p={0}&d={1}&{2}{", "https://game.test//a?p=" + player + "&d=secret&{2}{"},
                                  {"https://game.test/b/{1}", "https://game.test/b/secret"},
                                  {"https://game.test.example/{0}/{1}", "https://game.test.example/" + player + "/"}})
        EXPECT_EQ(TryLink::filled(value), address);
}

TEST_F(ActivityScreens, AnExchangeJoinsWhatItBringsAndRemovesWhatHasPaid) {
    for (int id : {1, 2}) store<L_CARD>([id](auto& card) { card.ID = id, card.LV = 5; });
    for (int id : {1, 2, 3}) store<L_USER_AVATAR_MATERIAL>([id](auto& material) { material.ID = id, material.MATERIAL_CNT = id; });
    // Lists come as objects with the keys "0", "1", or as [] when empty, and the present flag
    // comes as text.
    make<ExecExchangeAPI>(1, 1, ZT_ApiBase::OnSuccess())->onReply(json(R"({
        "L_CARD":{"0":{"ID":2,"LV":1},"1":{"ID":3,"LV":1}}, "DELETE_CARD_ID_LIST":{"0":{"ID":1}}, "BG_LIST":[],
        "L_USER_AVATAR_MATERIAL":{"0":{"ID":3,"MATERIAL_CNT":9}}, "L_ITEM_LIST":{"0":{"ITEM_ID":800}}, "IS_GIVE_PRESENT":"1"})"));
    // Card 1 has paid and is gone. Card 2 keeps its stored level 5 against the reply's 1, and card
    // 3 is new.
    EXPECT_EQ(stored<L_CARD>(&L_CARD::LV), (Ids{5, 1}));
    EXPECT_FALSE(data.dicL_Card->has("1"));
    // Materials go the other way: the reply's 9 replaces the stored 3 and comes first, then the
    // rows that the reply doesn't name.
    EXPECT_EQ(stored<L_USER_AVATAR_MATERIAL>(&L_USER_AVATAR_MATERIAL::MATERIAL_CNT), (Ids{9, 1, 2}));
    EXPECT_EQ(stored<L_ITEM_LIST>(&L_ITEM_LIST::ITEM_ID), Ids{800}) << "without a stored list the reply's rows stay";
    EXPECT_EQ(ZT_GameMaster::getInstance().nExchangeIsGivePresent, 1);

    // Builds on the exchange above: card 3 is stored by now, so only 4 is added, and the stored
    // item list doesn't take in 801.
    make<CheckExploreAPI>(1, 1, ZT_ApiBase::OnSuccess())
        ->onReply(json(R"({"ERR_CODE":0,"L_CARD":{"0":{"ID":3},"1":{"ID":4}},"L_ITEM_LIST":{"0":{"ITEM_ID":801}}})"));
    EXPECT_EQ(stored<L_CARD>(&L_CARD::ID), (Ids{2, 3, 4})) << "no card twice";
    EXPECT_EQ(stored<L_ITEM_LIST>(&L_ITEM_LIST::ITEM_ID), Ids{800});
    make<CheckExploreAPI>(1, 1, ZT_ApiBase::OnSuccess())->onReply(json(R"({"ERR_CODE":0,"U_STATUS":[],"L_CARD":null,"EXPLORE_ID":7})"));
    EXPECT_EQ(stored<L_CARD>(&L_CARD::ID), (Ids{2, 3, 4}));
    // The null list empties this one, while the stored cards stay.
    EXPECT_TRUE(ZT_GameMaster::getInstance().lCard->empty());
    EXPECT_EQ(ZT_GameMaster::getInstance().exploreId, 7);
}

TEST_F(ActivityScreens, AnExplorationThatHasEndedPlansNoReminder) {
    Object::make("PushMng")->add<PushMng>();
    store<U_EXPLORE>([](auto& run) { run.EXPLORE_END_DATE = toText(ZT_Clock::getTimeStampFromDateTime(DateTime(2020, 5, 10, 11))); });
    // Drops earlier requests, so that only those of planReminder() are compared.
    Device::asked().clear();
    ExploreMenu::planReminder();
    // The run ended at 11:00, an hour before the set clock. Cancelling is the only request; a new
    // plan would add another entry.
    EXPECT_EQ(Device::asked(), std::vector<Text>{"cancel reminder 39390004"});
}
}  // namespace
