/*
 * Checks what the game knows of its player: the id as it is shown, the status taken from replies,
 * the reminder of full stamina and the limits that bar the way to quests. Status, decks and
 * avatars are put into the registry first, and ZT_User then judges by them. The last test runs on
 * the Client fixture because its answers are windows.
 */
#include "data/ZT_User.h"

#include "../ui/Client.h"
#include "core/PushMng.h"
#include "data/ReplyTables.h"
#include "data/ZT_PlayerPrefs.h"
#include "data/records/Avatar.h"
#include "data/records/Cards.h"
#include "data/records/System.h"
#include "home/ZT_User_limits.h"

namespace {
class User : public Tables {};
}  // namespace

TEST_F(User, IsKnownByNineDigitsThatLeadBack) {
    std::set<Text> seen;
    // Steps grow by a third, so ids of every length come up: 1, 2, 3, 5, 7, 10 and so on. The last
    // sum stays below 1.4 thousand million and fits an int.
    for (int id = 1; id < 1'000'000'000; id += id / 3 + 1) {
        Text shown = ZT_User::ConvertDispUserID(id);
        EXPECT_EQ(shown.size(), 9) << id;
        // The last digit of the id leads the shown text, as the 9 of 123456789 does below.
        EXPECT_EQ(shown[0] - '0', id % 10);
        EXPECT_EQ(ZT_User::ConvertUserIDFromDispUserID(shown), id);
        seen.insert(shown);
    }
    // Players have these written down.
    EXPECT_EQ(ZT_User::ConvertDispUserID(123456789), "916754328");
    // An id of ten digits is shown as it is.
    EXPECT_EQ(ZT_User::ConvertDispUserID(2000000001), "2000000001");
    // Texts that are not nine digits are read as plain numbers, and as 0 if they are none. The
    // minus sign makes "-12345678" nine characters long, but it still counts as a plain number.
    for (auto [text, id] : {std::pair{"", 0}, {"123", 123}, {"2000000001", 2000000001}, {"12345678x", 0}, {"-12345678", -12345678}})
        EXPECT_EQ(ZT_User::ConvertUserIDFromDispUserID(text), id) << text;
}

TEST_F(User, TakesValidStatusesOnly) {
    EXPECT_EQ(ZT_User::loadUserStatus()->USER_ID, 0);
    EXPECT_TRUE(ZT_User::SetU_Status(json(R"({"U_STATUS":{"USER_ID":7,"AVATAR_IMG":"_UI_Header_AvatarIcon_Nirel","MAIN_DECK_ID":1,"CARD_COST_MAX":9}})")));
    EXPECT_EQ(data.cU_Status, ZT_User::Status());
    EXPECT_EQ(ZT_User::GetCharaId(), 4);

    // A reply without the part, or with user 0, is refused and leaves the status of user 7 in
    // place.
    EXPECT_FALSE(ZT_User::SetU_Status(json("{}")));
    EXPECT_FALSE(ZT_User::SetU_Status(json(R"({"U_STATUS":{"USER_ID":0}})")));
    EXPECT_EQ(ZT_User::Status()->USER_ID, 7);

    EXPECT_TRUE(ZT_User::isCardDeckCostcheck());
    // Deck 1 is the main deck, and its cost of 10 is over the 9 allowed. Before it was there, the
    // check passed.
    data.setParams<U_DECK_STATUS>(json(R"({"1":{"DECK_ID":1,"COST_TOTAL":10}})"));
    EXPECT_FALSE(ZT_User::isCardDeckCostcheck());
    EXPECT_FALSE(ZT_User::isAvatarCostcheck());
}

TEST_F(User, IsRemindedOfFullStaminaOnRequest) {
    Device::record();
    auto push = Object::make("PushMng")->add<PushMng>();
    ZT_CommonSetting::setSettingDic(ZT_Master::convartClass_fromDics<M_SETTING>(
        json(R"({"1":{"SETTING_KEY":"STM_HEAL_MINUTE","SETTING_VALUE":"5"}})")));
    auto asked = [](int stamina, float wanted) {
        Device::asked().clear();
        ZT_PlayerPrefs::setData(ZT_PlayerPrefs::CONFIG_STAMINA_NOTICE, wanted);
        U_STATUS status;
        status.STM = stamina;
        status.STM_MAX = 15;
        ZT_User::SetLocalPushStaminaMax(status);
        return Device::asked().empty() ? Text() : Device::asked().back();
    };
    // 5 points are missing at 5 minutes each, which is 25 minutes or 1500 seconds.
    EXPECT_NE(asked(10, 1).find("1500"), Text::npos) << asked(10, 1);
    // Switched off or already full, an earlier reminder has to be taken back.
    EXPECT_EQ(asked(10, 0), "cancel reminder 39390001");
    EXPECT_EQ(asked(15, 1), "cancel reminder 39390001");
    push->object().destroy();
    // Once the object is gone, nothing at all is asked of the device.
    Frame::step(0);
    EXPECT_EQ(asked(10, 1), "");
    Device::connect();
}

TEST_F(Client, NamesTheFirstLimitThatKeepsThePlayerFromQuests) {
    ZT_User::SetU_Status(json(R"({"U_STATUS":{"USER_ID":7,"CARD_MAX":1,"COSTUME_MAX":9,"MAIN_DECK_ID":1,"CARD_COST_MAX":9,"AVATAR_COST_MAX":5}})"));
    ZT_Config::getInstance().sUserId = "7";
    data.setParams<U_DECK_STATUS>(json(R"({"1":{"DECK_ID":1,"COST_TOTAL":10}})"));
    data.setParams<L_USER_AVATAR>(json(R"({"1":{"USER_ID":7,"IS_ACTIVE":1,"AVATAR_COSTS":5}})"));

    auto hinders = [&](std::string_view window) {
        // True means that no limit is exceeded, so it goes with an empty window name.
        EXPECT_EQ(ZT_User::CheckLimitOver(), window.empty());
        wait();
        EXPECT_EQ(isShown(window), !window.empty()) << window;
        ZT_WindowMng::removeAll();
        wait(0.1);
    };
    // Two cards are over CARD_MAX, and the deck's 10 is over 9 as well. Only the first limit shows
    // until the card count fits.
    storeTable(json(R"({"L_CARD":{"1":{"ID":1},"2":{"ID":2}}})"), "L_CARD");
    hinders("Win_ErrorCardCount");
    storeTable(json(R"({"L_CARD":{"1":{"ID":1}}})"), "L_CARD");
    hinders("Win_ErrorCardDeckCost");
    // Without decks their cost no longer counts, and avatar costs of 5 just reach their limit of
    // 5. One more is too much.
    data.listU_DeckStatus->clear();
    hinders("");
    data.listL_UserAvatar->front()->AVATAR_COSTS = 6;
    hinders("Win_ErrorAvatarCost");
    ZT_Config::getInstance().sUserId = "0";
}
