/*
 * Checks the friend screens from the stored rows up to what a player reads: the age of the last
 * access, the strangers listed after a quest, the supporter's card, the reply to an invitation,
 * the conversion of a raid's supporter, and the texts typed or shown. The tests on FriendScreens
 * fill the tables first and then ask ZT_Friend or a screen, because both read their rows from
 * there. The FriendRow and FriendSearch tests need no tables and call plain functions.
 */
#include "social/friends/FriendList.h"

#include "../cards/CardBox.h"
#include "cards/UserCard.h"
#include "core/UserSelectQuestInfo.h"
#include "core/ZT_Clock.h"
#include "data/ZT_User.h"
#include "data/records/Battle.h"
#include "data/records/System.h"
#include "social/friends/FriendRequests.h"
#include "social/friends/FriendRow.h"
#include "social/friends/FriendSearch.h"
#include "social/friends/ZT_Friend.h"

namespace {
class FriendScreens : public CardBox {};

TEST_F(FriendScreens, TheLastAccessCountsCalendarDaysAndTheSameDayIsTheWholeDate) {
    const auto texts = make<ListOf<M_TEXT>>();
    for (auto [id, message] : {std::pair{"BeforeDay", "{0}d"}, {"Hour_Ago", "{0}h"}, {"Minutes_Before", "{0}m"}}) {
        M_TEXT& text = *texts->emplace_back(make<M_TEXT>());
        text.TEXT_ID = id, text.MESSAGE = message;
    }
    ZT_CommonText::setTextDic(texts);
    // At 01:30:20, an access at 00:31:00 is 59 minutes old and one at 00:30:00 just over an hour.
    // From 23:59 the evening before, only an hour and a half has passed, yet it counts as 1d
    // because the date changed. Times ahead of the clock give 0m, even two days ahead, and an
    // empty time gives an empty text.
    ZT_Clock::setClock(DateTime(2020, 5, 10, 1, 30, 20));
    for (auto [access, shown] : {std::pair{"2020-05-10 00:31:00", "59m"}, {"2020-05-10 00:30:00", "1h"}, {"2020-05-09 23:59:00", "1d"},
                                 {"2020-05-07 12:00:00", "3d"}, {"2020-05-10 08:00:00", "0m"}, {"2020-05-12 00:00:00", "0m"}, {"", ""}})
        EXPECT_EQ(ZT_Friend::CalDate(access), shown) << access;
    EXPECT_TRUE(FriendList::CheckSameDay("2020-05-10 00:00:00"));
    EXPECT_FALSE(FriendList::CheckSameDay("2020-04-10 00:00:00"));
}

TEST_F(FriendScreens, TheResultScreenListsTheFirstStrangersWhoWereMet) {
    // Row 1 is a friend already and row 3 was not met, so 2, 4, 5, 6, 7 and 8 remain, and the
    // limit of 4 ends the list at 6.
    for (int id = 1; id <= 8; ++id)
        store<L_TEMP_FRIEND>(
            [id](auto& met) { met.FRIEND_ID = id, met.IS_FRIEND = id == 1, met.IS_MEET = id != 3, met.CHARACTER_ID = "7"; });
    ZT_GameMaster::getInstance().TargetMode = FriendMode::QuestClear;
    const Ref<Object> list = instantiate("Graphics/Result/Prefab/FriendList", Object::find("UI_Canvas/Layout"));
    list->get<FriendList>()->listFriend = ZT_Friend::GetQuestClearFriend(4);
    // The list must be set before start(), which makes the rows from it.
    list->get<FriendList>()->start();
    Text names;
    for (Object* row : list->child("FriendListObj/FriendListScrollView/Content")->children()) {
        names += row->name() + " ";
        EXPECT_TRUE(row->child("Button2")->active() && row->child("HP")->active());
        EXPECT_FALSE(row->child("UserClass")->active() || row->child("AvatarSprite")->active() || row->child("UserComment")->active());
    }
    EXPECT_EQ(names, "2#2 4#2 5#2 6#2 ");
}

TEST_F(FriendScreens, AnEventsSupporterBringsTheCardForTheChosenDeck) {
    data.dicM_Card->set("101", make<M_CARD>());
    // One user has two rows: deck 1 with card 100 and deck 2 with card 101. Only card 101 is in
    // the master table, so whether a card is found tells which row was taken.
    for (int deckId : {1, 2})
        store<L_FRIEND>([deckId](auto& other) { other.USER_ID = 5, other.DECK_ID = deckId, other.LEADER_CARD_ID = 99 + deckId; });
    ZT_GameMaster::getInstance().LastSelectedDeckId = 2;
    EXPECT_FALSE(ZT_Friend::GetFriendCardData(5)) << "his first row names a card that is unknown";
    UserSelectQuestInfo::QuestType = UserSelectQuestInfo::EventQuest;
    EXPECT_TRUE(ZT_Friend::GetFriendCardData(5));
    // Only the choice of the card follows the selected deck: GetFriendData still gives the first
    // row, and the stage list keeps both rows of the same user.
    EXPECT_EQ(ZT_Friend::GetFriendData(5)->DECK_ID, 1);
    EXPECT_EQ(ZT_Friend::getStageSelectFriend()->size(), 2u);
}

TEST_F(FriendScreens, AnInvitationWithoutAStatusStillBringsItsRewards) {
    // The rewards come as an object with numbered keys instead of a list, and the success as a
    // text instead of a number. Both must be taken although the status is null.
    make<AcceptInvitationAPI>(12345678, nullptr)
        ->onReply(json(R"({"U_STATUS":null,"L_REWARD":{"0":{},"1":{}},"IS_SUCCESS":"1","MESSAGE":"ようこそ"})"));
    const ZT_GameMaster& master = ZT_GameMaster::getInstance();
    EXPECT_EQ(std::pair(master.nInvitationIsSuccess, master.sInvitationMessage), std::pair(1, Text("ようこそ")));
    EXPECT_EQ(ZT_LocalData::loadData<L_REWARD>()->size(), 2u);
}

TEST(FriendRow, ARaidsSupporterKeepsHisValues) {
    L_GUILD_FRIEND mate;
    mate.USER_ID = 5, mate.FRIEND_NAME = "\"😀\n", mate.ATT = 70;
    const Ref<L_FRIEND> other = FriendRow::asFriend(mate);
    EXPECT_EQ(std::tuple(other->USER_ID, other->FRIEND_NAME, other->ATT), std::tuple(5, mate.FRIEND_NAME, 70));
}

TEST(FriendRow, ShowsTheFirstLineOfACommentAndSplitsNoCharacter) {
    // With あ the comment has 20 units of UTF-16 and stays whole. 😀 takes two units, which makes
    // 21, and a cut after 20 would halve it, so the cut falls before it.
    const std::string nineteen(19, 'a');
    EXPECT_EQ(FriendRow::shortComment("one\r\ntwo"), "one");
    EXPECT_EQ(FriendRow::shortComment(nineteen + "あ"), nineteen + "あ");
    EXPECT_EQ(FriendRow::shortComment(nineteen + "😀"), nineteen + "・・・");
}

TEST(FriendSearch, TakesNineDigitsOfSomebodyElse) {
    // The table below keeps only a pointer into this text, so it needs a name that outlives the
    // loop.
    const Text own = ZT_User::ConvertDispUserID(7);
    // A null fault means that the search may go out. "-12345678" has nine characters but only
    // eight digits, and the blank before eight digits does not count as a ninth, while a leading
    // zero does.
    for (auto [typed, fault] : {std::pair{" 　 ", "Message_NoUserID"},
                                {"-12345678", "Message_BadFormat"},
                                {"12345678", "Message_BadFormat"},
                                {" 12345678", "Message_BadFormat"},
                                {own.c_str(), "Message_OtherUser"},
                                {"012345678", nullptr}})
        EXPECT_STREQ(FriendSearch::faultOf(typed, 7), fault) << typed;
}
}  // namespace
