/*
 * Checks what the raid requests do with a reply, and how the battle log words the age of an entry.
 * A prepare reply may replace the stored battle only when its code is a success; otherwise the
 * tables of an older battle must stay, which the fixture counts. The start reply is then merged
 * into the status row that the prepare has stored.
 */
#include "raid/requests/RaidRequests.h"

#include "../data/Tables.h"
#include "data/ZT_Guild.h"
#include "data/records/Battle.h"
#include "engine/base/Format.h"
#include "raid/windows/RaidMapWindows.h"

namespace {
class RaidReplies : public Tables {
protected:
    template <class T>
    void leaveOver() { ZT_LocalData::saveData(ZT_Master::convartClass_fromDics<T>(json("[{}]"))); }
    static int leftOver() {
        // Each check adds 0 or 1, so 3 means that all leftovers are still there and 0 that all are
        // gone.
        return ZT_LocalData::isLocalData<L_TEMP_BATTLE_DAMAGED>() + ZT_LocalData::isLocalData<L_TEMP_CAST_STATUS>() +
               ZT_LocalData::isLocalData<L_TEMP_BATTLE_SYMBOL>();
    }
};

TEST_F(RaidReplies, OnlyASuccessBringsABattleAndEndsWhatAnOlderOneHasLeft) {
    const auto prepare = make<PrepareGuildRaidAPI>(1, 1, 0, 0, nullptr);
    const auto reply = [](const char* result) { return Text(R"({"L_TEMP_RAID_STATUS": {"ID": 7}, "L_TEMP_DECK": [{}], "RESULT": )") + result + "}"; };
    leaveOver<L_TEMP_BATTLE_DAMAGED>(), leaveOver<L_TEMP_CAST_STATUS>(), leaveOver<L_TEMP_BATTLE_SYMBOL>();
    for (const char* result : {"{}", R"({"RAID_CODE": 301})", R"({"RAID_CODE": 586})"}) {
        // The shared code is set back to success before each reply, so the check below can pass
        // only if this very reply has changed it.
        ZT_Guild::getInstance().RaidCode = ZT_GuildDef::E_RAID_CODE::SUCCESS;
        prepare->onReply(json(reply(result)));
        EXPECT_NE(ZT_Guild::getInstance().RaidCode, ZT_GuildDef::E_RAID_CODE::SUCCESS) << result;
        EXPECT_FALSE(ZT_LocalData::isLocalData<L_TEMP_DECK>()) << result;
        EXPECT_EQ(leftOver(), 3) << result;
    }
    prepare->onReply(json(reply(R"({"RAID_CODE": "200"})")));
    EXPECT_TRUE(ZT_LocalData::isLocalData<L_TEMP_DECK>());
    EXPECT_EQ(leftOver(), 0);

    make<StartGuildRaidAPI>(1, 1, 0, nullptr)->onReply(json(R"({"L_TEMP_RAID_STATUS": {"START_FLAG": 1}})"));
    const auto stored = ZT_LocalData::loadFirst<L_TEMP_RAID_STATUS>();
    // The start reply has no ID, and the 7 from the prepare reply must survive it.
    EXPECT_EQ(std::pair(stored->ID, stored->START_FLAG), std::pair(7, 1));
}

TEST(RaidLog, TellsTheLargestWholeUnit) {
    // The clock stands at noon on 6 May. 26 hours make one day, 5 hours and 59 minutes make 5
    // hours, and an entry from half an hour ahead is held at 0 minutes.
    for (auto [date, told] : {std::pair{"2020-05-05 10:00:00", "1日前"}, {"2020-05-06 06:01:00", "5時間前"}, {"2020-05-06 11:01:00", "59分前"},
                              {"2020-05-06 12:30:00", "0分前"}, {"soon", ""}})
        EXPECT_EQ(ZT_WinGuildRaidBattleLog::timeSince(date, DateTime(2020, 5, 6, 12)), told) << date;
}
}  // namespace
