#include "GameServer.h"

namespace {
class TalkServer : public GameServer {};
}

TEST_F(TalkServer, ATalkIsDueAfterItsCueUntilItIsWatched) {
    const Device device = create();
    auto dueAtHome = [&] { return ask(device, "talk/CheckUserTalkAPI", R"("SCENE_TYPE":1,"AREA_ID":0)")["NEXT_TALK_ID"].whole(); };
    auto watch = [&](int id) { return code(ask(device, "talk/SetUserTalkAPI", format("\"TALK_ID\":{0}", id))); };
    EXPECT_EQ(dueAtHome(), 0);
    EXPECT_EQ(watch(2), 400) << "before the first island is done";
    EXPECT_EQ(watch(98765), 400);
    EXPECT_EQ(watch(151), 200);
    EXPECT_EQ(dueAtHome(), 2);
    EXPECT_EQ(watch(2), 200);
    EXPECT_EQ(watch(2), 200);
    EXPECT_EQ(dueAtHome(), 0);

    Text listed;
    for (JsonValue row : ask(device, "talk/GetUserTalkListAPI")["U_TALK"]) listed += format("{0}@{1} ", row["TALK_ID"].whole(), row["AREA_ID"].whole());
    EXPECT_EQ(listed, "1@1 151@1 2@1 ");
}
