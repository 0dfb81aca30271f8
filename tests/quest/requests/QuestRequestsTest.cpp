/*
 * Feeds replies to the request classes of a quest by hand, from preparing it through continuing a
 * battle to clearing it, and looks at what reaches the stored tables, the copies in memory and the
 * shared game master. No server is involved: each test builds a request, calls onReply with JSON
 * and reads the result. A reply is either taken over whole or, if a needed part is absent or can't
 * be converted, refused with a ConversionError.
 */
#include "../../data/Tables.h"
#include "battle/ContinueBattleAPI.h"
#include "core/ZT_Config.h"
#include "core/ZT_GameMaster.h"
#include "data/records/Cards.h"
#include "data/records/Gains.h"
#include "data/records/Player.h"
#include "data/records/Quests.h"
#include "engine/base/Format.h"
#include "quest/requests/ClearRequests.h"
#include "quest/requests/QuestRequests.h"

namespace {
class QuestReplies : public Tables {
protected:
    template <class T>
    Ref<ListOf<T>> rows(const Text& objects) { return ZT_Master::convartClass_fromDics<T>(json("[" + objects + "]")); }
    // Each entry begins with a comma, so the text must follow at least one other member of the
    // object: "L_" and "DIALOG" give ,"L_DIALOG":{}.
    static Text emptyTables(const Text& prefix, std::string_view names) {
        Text text = "";
        for (const Text& name : split(names, " ")) text += ",\"" + prefix + name + "\":{}";
        return text;
    }

    // This is a single shared instance, so what a reply writes to it stays for the later replies
    // of the same test.
    ZT_GameMaster& master = ZT_GameMaster::getInstance();
};
}  // namespace

TEST_F(QuestReplies, APrepareReplyIsStoredWholeOrNotAtAll) {
    const Text required = emptyTables("L_TEMP_", "FRIEND DECK AVATAR_SKILL BATTLE_SKILL SKILL_UPPER SKILL ENEMY ENEMY_DETAIL ENEMY_DROP GP TREASURE "
                                                 "NOTE BONUS_CHARACTER BONUS_SYMBOL BONUS_VOLUME SIGNBOARD GOAL");
    const Text head = R"({"STATUS":"0","L_TEMP_STATUS":{"HP":7},"L_TEMP_STAGE":{"EVENT_FLAG":1})" + required;
    // The three tables filled here are left out of every reply below; the last checks show that
    // each is treated in its own way.
    data.copyParams(rows<L_TEMP_SKILL_FLOOR>("{}"));
    data.copyParams(rows<L_TEMP_UNLOCK>("{}"));
    data.copyParams(rows<L_TEMP_WARP>("{}"));
    const auto prepare = make<PrepareEventQuestAPI>(1, 1, 1, 1, 0, 0, 0, 0, nullptr);

    // EVENT_FLAG is 1 in the head, which makes L_TEMP_EVENT_POINT a required table.
    EXPECT_THROW(prepare->onReply(json(head + "}")), ConversionError) << "an event has points";
    // With a STATUS other than 0, only the status and the limit flag are taken over. That
    // L_TEMP_STATUS is still absent afterwards also proves that the refused reply before stored
    // nothing.
    prepare->onReply(json(R"({"STATUS":5,"QUEST_LIMIT_FLAG":2,"L_TEMP_STATUS":{"HP":7}})"));
    EXPECT_EQ(std::pair(master.nEventQuestStatus, master.nQuestLimitFlag), std::pair(5, 2));
    EXPECT_FALSE(ZT_LocalData::isLocalData<L_TEMP_STATUS>());

    prepare->onReply(json(head + R"(,"L_TEMP_EVENT_POINT":[],"QUEST_LIMIT_CHECK_DATA":null})"));
    EXPECT_EQ(ZT_LocalData::loadData<L_TEMP_STATUS>()->front()->HP, 7);
    // This reply carries no QUEST_LIMIT_FLAG, so the 2 from the reply before falls back to 0.
    EXPECT_EQ(std::pair(ZT_Config::getInstance().nEventFlag, master.nQuestLimitFlag), std::pair(1, 0));
    EXPECT_TRUE(master.nQuestLimitCheckData && master.nQuestLimitCheckData->empty());
    // An absent skill floor table is emptied in memory and not stored, an absent unlock table is
    // emptied and stored as empty, and the old warp row in memory stays.
    EXPECT_TRUE(data.listL_TempSkillFloor->empty() && !ZT_LocalData::isLocalData<L_TEMP_SKILL_FLOOR>());
    EXPECT_TRUE(data.listL_TempUnlock->empty() && ZT_LocalData::isLocalData<L_TEMP_UNLOCK>());
    EXPECT_EQ(data.listL_TempWarp->size(), 1u);
}

TEST_F(QuestReplies, GotItemsBecomeTotalsOrAreSentAsTheyAre) {
    QuestTables run;
    run.cLTempGetItem = rows<L_TEMP_GET_ITEM>(R"({"TYPE":1002,"VALUE":7},{"TYPE":1001,"VALUE":10},{"TYPE":1,"VALUE":9},{"TYPE":301,"VALUE":1},
        {"TYPE":101,"VALUE":30},{"TYPE":101,"VALUE":500,"ITEM_RANK":2},{"TYPE":302,"VALUE":4},{"TYPE":302,"VALUE":5},{"TYPE":102,"VALUE":2},
        {"TYPE":1001,"VALUE":25},{"TYPE":10001,"VALUE":1})");
    const QuestReport::Totals totals = QuestReport{run}.totals();
    EXPECT_EQ(std::tuple(totals.nGp, totals.nExp, totals.nYell, totals.nFriendId), std::tuple(30, 9, 2, 0));
    // Points are added up by type and listed in the order in which the types first appear: 1001
    // comes to 10 + 25 = 35 but stands after 1002.
    EXPECT_EQ(totals.eventPointsByKind, (std::vector<Text>{"1002-7", "1001-35"}));
    ASSERT_EQ(totals.items.size(), 2u);
    // The second row of type 101 has an ITEM_RANK, so it is sent as an item of its own and its 500
    // is not added to the 30.
    EXPECT_EQ(std::pair(totals.items[0]->VALUE, totals.items[1]->TYPE), std::pair(500, 10001));
}

TEST_F(QuestReplies, AContinueIsAskedForAgainUntilItsVerdictIsSettled) {
    const auto request = [] { return make<ContinueBattleAPI>(1, nullptr); };
    const Ref<ContinueBattleAPI> first = request();
    // A reply without a verdict, or with one that is no number, settles nothing. A new request
    // therefore carries the same transaction id and can be recognised as the same continue.
    for (const char* reply : {"{}", R"({"ERR_CODE":"none"})"}) EXPECT_THROW(first->onReply(json(reply)), ConversionError) << reply;
    EXPECT_EQ(request()->transactionId(), first->transactionId());
    first->onReply(json(R"({"ERR_CODE":"103"})"));
    EXPECT_EQ(master.nErrorCode, 103);
    // Only after this call does a new request draw a fresh id; reading the verdict alone is not
    // shown to be enough.
    ContinueBattleAPI::settle();
    EXPECT_NE(request()->transactionId(), first->transactionId());
}

TEST_F(QuestReplies, AClearReplyJoinsTheStoredTables) {
    // The rows stored first are the state before the clear. Each is chosen to show a different way
    // of joining: adding, replacing, merging or counting anew.
    ZT_LocalData::saveData(rows<L_CARD>(R"({"ID":1,"CARD_ID":101})"));
    ZT_LocalData::saveData(rows<L_BOOK>(R"({"CARD_ID":102,"OWN_TYPE":0})"));
    ZT_LocalData::saveData(rows<L_ITEM_LIST>(R"({"ITEM_ID":801,"NUM":1})"));
    ZT_LocalData::saveData(rows<U_QUEST>(R"({"AREA_ID":1})"));
    ZT_LocalData::saveData(rows<L_TEMP_PREPARE>(R"({"USER_CARD_CNT":1},{})"));
    ZT_LocalData::saveData(rows<L_QUEST_START_DETAIL_DATE>(R"({"AREA_ID":1,"QUEST_ID":1},{"AREA_ID":1,"QUEST_ID":2,"DENY_CONTINUE":1})"));
    data.cU_Status->LV = 3;
    make<ClearUserQuestAPI>(1, 1, 5, 0, 0, nullptr)->onReply(json(
        R"({"L_CARD":{"0":{"ID":2,"CARD_ID":102}},"L_ITEM_LIST":[{"ITEM_ID":801,"NUM":4},{"ITEM_ID":802}],"U_QUEST":{"AREA_ID":2},
            "L_QUEST_START_DETAIL_DATE":[{"AREA_ID":1,"QUEST_ID":2,"QUEST_SUB_ID":2},{"AREA_ID":2,"QUEST_ID":2}],"U_QUEST_DETAIL":null,
            "U_STATUS":{"LV":4},"EX_RESULT":"","YELL_POINT":5,"ITEM_STATUS":0,"GP_DOUBLE":2)" +
        emptyTables("L_", "USER_AVATAR USER_AVATAR_ITEM USER_AVATAR_BOOK USER_AVATAR_MATERIAL TEMP_RESULT_ITEM DIALOG") + "}"));

    EXPECT_EQ(ZT_LocalData::loadData<L_CARD>()->size(), 2u);
    // The new card has CARD_ID 102, so its book entry turns to owned without the reply naming the
    // book.
    EXPECT_EQ(ZT_LocalData::loadData<L_BOOK>()->front()->OWN_TYPE, 1);
    const auto items = ZT_LocalData::loadData<L_ITEM_LIST>();
    // The reply's NUM is the new total, so item 801 goes from 1 to 4 and not to 5. Item 802 comes
    // without a number and gets no row.
    EXPECT_EQ(std::pair(items->size(), items->front()->NUM), std::pair(1ul, 4));
    const auto prepared = ZT_LocalData::loadData<L_TEMP_PREPARE>();
    // The two prepare rows become one, which holds the number of cards now stored.
    EXPECT_EQ(std::pair(prepared->size(), prepared->front()->USER_CARD_CNT), std::pair(1ul, 2));
    const auto details = ZT_LocalData::loadData<L_QUEST_START_DETAIL_DATE>();
    ASSERT_EQ(details->size(), 3u);
    // Rows are matched by area and quest. The one for quest 2 takes the new sub id but keeps
    // DENY_CONTINUE, which the reply doesn't mention; area 2 has no match and is added as the
    // third.
    EXPECT_EQ(std::pair((*details)[1]->QUEST_SUB_ID, (*details)[1]->DENY_CONTINUE), std::pair(2, 1));
    EXPECT_EQ(std::pair(master.cBeforeUStatus->LV, master.cUserEventQuestUStatus->LV), std::pair(3, 4));
    EXPECT_EQ(std::pair(master.nBeforeQuestAreaId, master.cUserEventQuestUQuest->AREA_ID), std::pair(1, 2));
    // DROP_DOUBLE is not in the reply, and the factor is then 1.
    EXPECT_EQ(std::pair(master.nUserEventGpDouble, master.nUserEventDropDouble), std::pair(2, 1));
}
