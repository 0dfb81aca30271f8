/*
 * Checks the lookups of ZT_GameMaster: the factors between attributes that it is given, and the
 * avatars and costumes that it reads from the stored tables.
 */
#include "core/ZT_GameMaster.h"

#include "../data/Tables.h"
#include "data/records/Avatar.h"
#include "data/records/Cards.h"

using GameMaster = Tables;

TEST_F(GameMaster, KnowsTheFactorsBetweenAttributesThatItGotFirst) {
    ZT_GameMaster master;
    // An empty set doesn't count as the first one, so the next set is still taken.
    master.setAttributeEffective({});
    EXPECT_EQ(master.getAttribute_Ratio(1, 2), 1);

    auto factors = [this](const char* text) { return ZT_Master::convartClass_fromDics<M_ATTRIBUTE_EFFECTIVE>(json(text)); };
    master.setAttributeEffective(factors(R"({"0": {"FORMER_ID": 1, "AHEAD_ID": 2, "VALUE": 1.5},
                                             "1": {"FORMER_ID": 2, "AHEAD_ID": 1, "VALUE": 0.5},
                                             "2": {"FORMER_ID": 1, "AHEAD_ID": 2, "VALUE": 2}})"));
    // This later set is ignored, hence no 9. Within the first set the last row of a pair wins, 2
    // over 1.5, and the order of the pair matters. An unlisted pair has the factor 1.
    master.setAttributeEffective(factors(R"({"0": {"FORMER_ID": 1, "AHEAD_ID": 2, "VALUE": 9}})"));
    EXPECT_EQ(master.getAttribute_Ratio(1, 2), 2);
    EXPECT_EQ(master.getAttribute_Ratio(2, 1), 0.5f);
    EXPECT_EQ(master.getAttribute_Ratio(2, 2), 1);
}

TEST_F(GameMaster, FindsStoredAvatarsAndCostumes) {
    ZT_GameMaster master;
    EXPECT_FALSE(master.GetUserAvatar(7, 0, 0));
    // A missing costume gives a row of defaults, whereas a missing avatar gives none.
    EXPECT_EQ(master.GetUserAvatarItem(3)->ID, L_USER_AVATAR_ITEM().ID);

    ZT_LocalData::saveData(ZT_Master::convartClass_fromDics<L_USER_AVATAR>(json(R"({
        "0": {"ID": 1, "USER_ID": 7, "IS_ACTIVE": 0}, "1": {"ID": 2, "USER_ID": 7, "IS_ACTIVE": 1},
        "2": {"ID": 3, "USER_ID": 7, "IS_ACTIVE": 0}, "3": {"ID": 4, "USER_ID": 8, "IS_ACTIVE": 1}})")));
    ZT_LocalData::saveData(ZT_Master::convartClass_fromDics<L_USER_AVATAR_ITEM>(json(R"({"0": {"ID": 3, "STATUS": 2}})")));
    EXPECT_EQ(master.GetUserActiveAvatar(7)->ID, 2);
    // Player 7 has the inactive avatars 1 and 3. They are counted from the last one, so place 0 is
    // 3 and place 1 is 1. A place beyond the end gives none.
    EXPECT_EQ(master.GetUserAvatar(7, 0, 0)->ID, 3);
    EXPECT_EQ(master.GetUserAvatar(7, 0, 1)->ID, 1);
    EXPECT_FALSE(master.GetUserAvatar(8, 1, 3));
    EXPECT_EQ(master.GetUserAvatarItem(3)->STATUS, 2);
}
