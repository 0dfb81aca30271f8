/*
 * Feeds canned JSON replies straight into the requests' onReply, with no server, and checks what
 * they leave in the game master and in the locally stored tables. Replies within a test build on
 * each other, so each expectation depends on the order of the calls before it. The stored helper
 * reads one column back from local storage in row order, which lets the comparisons check the
 * order of rows as well as their values.
 */
#include "../data/Tables.h"
#include "core/ZT_GameMaster.h"
#include "data/ReplyTables.h"
#include "data/ZT_LocalData.h"
#include "data/records/Avatar.h"
#include "data/records/Cards.h"
#include "data/records/Gains.h"
#include "data/records/Player.h"
#include "home/ZT_WinBgMenu.h"
#include "home/login/LoginRequests.h"
#include "home/presents/PresentRequests.h"

namespace {
class DailyReplies : public Tables {
protected:
    void logIn(const char* reply) { make<CheckAllLoginBonusAPI>(ZT_ApiBase::OnSuccess())->onReply(Json::parse(reply).root()); }
    void receive(const char* reply) { make<ReceivePresentAPI>(std::vector<int>(), 1, ZT_ApiBase::OnSuccess())->onReply(Json::parse(reply).root()); }
    template <class T, class C>
    static std::vector<int> stored(int C::*column) {
        std::vector<int> values;
        for (auto& row : ZT_LocalData::loadData<T>()) values.push_back(row.get()->*column);
        return values;
    }
};

TEST_F(DailyReplies, ALoginKeepsWhatIsMissingOrUnreadableAndIsTakenWholeOrNotAtAll) {
    ZT_GameMaster& master = ZT_GameMaster::getInstance();
    logIn(R"({"RL_LOGIN_COUNT":"3","CL_LOGIN_COUNT":2,"PL_PAYMENT_LOGIN_BONUS_ENABLED":1,"HT_NEXT_TALK_ID":4,"RL_L_ROOKIE_BONUS":{"0":{"BONUS_COUNT":1}}})");
    logIn(R"({"CL_LOGIN_COUNT":"many","NL_IS_LOGIN_BONUS_7DAYS":true,"HT_NEXT_TALK_ID":null,"RL_L_ROOKIE_BONUS":null})");
    // The count of 9 and the empty bonus table are readable, but GET_STATUS "x" throws. The count
    // stays 3 and the old row survives, so nothing may be taken over before the whole reply has
    // been converted.
    EXPECT_THROW(logIn(R"({"RL_LOGIN_COUNT":9,"RL_L_ROOKIE_BONUS":{},"NL_L_LOGIN_BONUS":{"0":{"GET_STATUS":"x"}}})"), ConversionError);
    // The text "3" is read as a number, and 2 outlives the unreadable "many". A null talk ID turns
    // the 4 into -1, whereas a null table leaves its rows alone.
    EXPECT_EQ((std::array{master.nRookieBonusLoginCount, master.nComebackBonusLoginCount, master.nLoginBonusEnabled, master.nNextUserTalkId}),
              (std::array{3, 2, 0, -1}));
    EXPECT_TRUE(master.bLoginBonusIs7days);
    EXPECT_EQ(stored<L_ROOKIE_BONUS>(&L_ROOKIE_BONUS::BONUS_COUNT), std::vector{1});
}

TEST_F(DailyReplies, AReceiptJoinsEachTableInItsOwnWay) {
    storeTable(Json::parse(R"({"L_ITEM_LIST":{"0":{"ITEM_ID":5,"NUM":1},"1":{"ITEM_ID":7,"NUM":1}}})").root(), "L_ITEM_LIST");
    receive(R"({"L_CARD":{"0":{"ID":1,"CARD_ID":101}},"L_BOOK":{"0":{"CARD_ID":102,"OWN_TYPE":0}},"BG_LIST":{"0":{"BG_ID":1},"1":{"BG_ID":2}},
                "L_USER_AVATAR_MATERIAL":{"0":{"ID":4,"MATERIAL_CNT":1},"1":{"ID":6,"MATERIAL_CNT":1}},"IS_SUCCESS":true})");
    receive(R"({"L_CARD":{"0":{"ID":3,"CARD_ID":102},"1":{"ID":1,"CARD_ID":999}},"L_BOOK":{"0":{"CARD_ID":103,"OWN_TYPE":0}},"BG_LIST":{"0":{"BG_ID":3}},
                "L_USER_AVATAR_MATERIAL":{"0":{"ID":6,"MATERIAL_CNT":9}},"L_ITEM_LIST":{"0":{"ITEM_ID":7,"NUM":2},"1":{"ITEM_ID":11}},"IS_SUCCESS":"False"})");
    // Card 1 is already known, so its second version with 999 is ignored; only card 3 is added.
    EXPECT_EQ(stored<L_CARD>(&L_CARD::CARD_ID), (std::vector{101, 102}));
    EXPECT_TRUE(gameData().dicL_Card->get("3"));
    // The book had 102 with OWN_TYPE 0; the arrival of a card 102 turns it into 1, while 103 stays
    // 0.
    EXPECT_EQ(stored<L_BOOK>(&L_BOOK::OWN_TYPE), (std::vector{1, 0}));
    // The new row for ID 6 replaces the old one and moves to the front, before the untouched ID 4.
    EXPECT_EQ(stored<L_USER_AVATAR_MATERIAL>(&L_USER_AVATAR_MATERIAL::MATERIAL_CNT), (std::vector{9, 1}));
    // New backgrounds go in front of the old ones.
    EXPECT_EQ(stored<U_BACKGROUND>(&U_BACKGROUND::BG_ID), (std::vector{3, 1, 2}));
    // Item 7 is updated in its place, and item 11, which was not in the table, adds no row.
    EXPECT_EQ(stored<L_ITEM_LIST>(&L_ITEM_LIST::NUM), (std::vector{1, 2}));
    // The text "False" counts as false and replaces the true of the first receipt.
    EXPECT_FALSE(ZT_GameMaster::getInstance().bPresentIsSuccess);
}

TEST_F(DailyReplies, BackgroundsWithoutASortNumberComeLast) {
    receive(R"({"BG_LIST":{"0":{"BG_ID":7,"SORT_NO":3},"1":{"BG_ID":2,"SORT_NO":0},"2":{"BG_ID":9,"SORT_NO":1},"3":{"BG_ID":5,"SORT_NO":1}}})");
    // The sort isn't stable, so the comparison itself must settle ties: 5 and 9 share sort number
    // 1 and are ordered by BG_ID, then comes 7 with 3, and 2 with its 0 goes last.
    std::ranges::sort(*gameData().listU_Bg, [](auto& a, auto& b) { return ZT_WinBgMenu::_compareSORT_ID_asc(*a, *b) < 0; });
    // The sort changes only the list in memory, while stored reads from local storage.
    ZT_LocalData::saveData(gameData().listU_Bg);
    EXPECT_EQ(stored<U_BACKGROUND>(&U_BACKGROUND::BG_ID), (std::vector{5, 9, 7, 2}));
}
}  // namespace
