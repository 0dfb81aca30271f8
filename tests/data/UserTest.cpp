#include "data/ZT_User.h"

#include "Tables.h"
#include "data/records/Cards.h"

namespace {
class User : public Tables {};
}  // namespace

TEST_F(User, IsKnownByNineDigitsThatLeadBack) {
    std::set<Text> seen;
    for (int id = 1; id < 1'000'000'000; id += id / 3 + 1) {
        Text shown = ZT_User::ConvertDispUserID(id);
        EXPECT_EQ(shown.size(), 9) << id;
        EXPECT_EQ(shown[0] - '0', id % 10);
        EXPECT_EQ(ZT_User::ConvertUserIDFromDispUserID(shown), id);
        seen.insert(shown);
    }
    // Players have these written down.
    EXPECT_EQ(ZT_User::ConvertDispUserID(123456789), "916754328");
    EXPECT_EQ(ZT_User::ConvertDispUserID(2000000001), "2000000001");
    for (auto [text, id] : {std::pair{"", 0}, {"123", 123}, {"2000000001", 2000000001}, {"12345678x", 0}, {"-12345678", -12345678}})
        EXPECT_EQ(ZT_User::ConvertUserIDFromDispUserID(text), id) << text;
}

TEST_F(User, TakesValidStatusesOnly) {
    EXPECT_EQ(ZT_User::loadUserStatus()->USER_ID, 0);
    EXPECT_TRUE(ZT_User::SetU_Status(json(R"({"U_STATUS":{"USER_ID":7,"AVATAR_IMG":"_UI_Header_AvatarIcon_Nirel","MAIN_DECK_ID":1,"CARD_COST_MAX":9}})")));
    EXPECT_EQ(data.cU_Status, ZT_User::Status());
    EXPECT_EQ(ZT_User::GetCharaId(), 4);

    EXPECT_FALSE(ZT_User::SetU_Status(json("{}")));
    EXPECT_FALSE(ZT_User::SetU_Status(json(R"({"U_STATUS":{"USER_ID":0}})")));
    EXPECT_EQ(ZT_User::Status()->USER_ID, 7);

    EXPECT_TRUE(ZT_User::isCardDeckCostcheck());
    data.setParams<U_DECK_STATUS>(json(R"({"1":{"DECK_ID":1,"COST_TOTAL":10}})"));
    EXPECT_FALSE(ZT_User::isCardDeckCostcheck());
    EXPECT_FALSE(ZT_User::isAvatarCostcheck());
}
