/*
 * Feeds pages of JSON rows to the code that takes in downloaded tables, then looks at the
 * registry, the disk and the requests that still wait. Pages are numbered from 0, and the number
 * of the last page comes along with each. The steps of a test build on each other, so their order
 * matters, while the fixture empties everything between tests. Further tests cover which tables
 * count as outdated, how cleared marks on cards outlive a new download and which missions are
 * kept.
 */
#include "data/MasterTables.h"

#include "Tables.h"
#include "core/ZT_Clock.h"
#include "data/MasterRequests.h"
#include "data/records/Avatar.h"
#include "data/records/Cards.h"
#include "data/records/Gains.h"
#include "data/records/Quests.h"
#include "data/records/Replies.h"
#include "data/records/System.h"
#include "engine/base/Format.h"

namespace {
class MasterTablesTest : public Tables {
protected:
    void take(const char* table, const char* rows, int page, int lastPage) {
        MasterTables::recodeMasterTable(table, json(rows), page, lastPage);
    }
    /// What the registry waits for next, and what is stored.
    template <class T>
    std::string state() {
        // Reads "M_QUEST1 1 -1" for one waiting request with the id M_QUEST1 and the count 1, and
        // -1 for a table that is not stored yet. With nothing waiting only the row count is left,
        // as in "4".
        std::string text;
        for (auto& next : data.listL_SyncTable) text += next->TRANSACTIONID + " " + toText(next->DOWNLOAD_CNT) + " ";
        return text + toText(ZT_LocalData::countRows(recordClass<T>()));
    }
};
}  // namespace

// The keys start at "1" on every page, yet no row pushes out another, since the QUEST_IDs differ:
// 1 + 1 + 2 rows make 4. Until the last page is in, the table stays unstored.
TEST_F(MasterTablesTest, GatherPagesAndStoreTheLast) {
    take("M_QUEST", R"({"1":{"QUEST_ID":1}})", 0, 2);
    EXPECT_EQ(state<M_QUEST>(), "M_QUEST1 1 -1");
    take("M_QUEST", R"({"1":{"QUEST_ID":2}})", 1, 2);
    EXPECT_EQ(state<M_QUEST>(), "M_QUEST2 2 -1");
    take("M_QUEST", R"({"1":{"QUEST_ID":3},"2":{"QUEST_ID":4}})", 2, 2);
    EXPECT_EQ(state<M_QUEST>(), "4");
    // A last page of -1 ends the download at once too, and page 0 begins anew: this one row takes
    // the place of the 4 stored ones.
    take("M_QUEST", R"({"1":{"QUEST_ID":5}})", 0, -1);
    EXPECT_EQ(state<M_QUEST>(), "1");
    take("M_QUEST", R"({"1":{"QUEST_ID":6},"2":{"QUEST_ID":7}})", 0, 2);
    take("M_QUEST", "null", 1, 0);  // the server has fewer pages by now
    EXPECT_EQ(state<M_QUEST>(), "2");

    // TALK_ID 1 comes on both pages. The later row wins, so 2 rows are stored and not 3.
    take("M_TALK", R"({"1":{"TALK_ID":1,"TITLE":"old"},"2":{"TALK_ID":2}})", 0, 1);
    take("M_TALK", R"({"1":{"TALK_ID":1,"TITLE":"new"}})", 1, 1);
    EXPECT_EQ(state<M_TALK>(), "2");
    EXPECT_EQ(ZT_LocalData::loadData<M_TALK>("TALK_ID")->get("1")->TITLE, "new");

    // This row stands for what was in memory before the download, which has to empty the
    // dictionary.
    data.dicM_AvatarItem->add("1", make<M_AVATAR_ITEM>());
    take("M_AVATAR_ITEM", R"({"1":{"AVATAR_ITEM_ID":2}})", 0, 0);
    EXPECT_TRUE(data.dicM_AvatarItem->empty()) << "the old rows would stay until the next start";

    take("M_SKILL", R"({"1":{"SKILL_ID":1}})", 0, 0);
    EXPECT_TRUE(data.listM_Skill->empty());

    // CNT equals the 2 rows of M_TALK stored above, and the answer is true, so the method's name
    // is no guide to its result. A table it does not know gives false.
    M_MASTER_MANAGEMENT version;
    version.TABLE_ID = "M_TALK";
    version.CNT = 2;
    EXPECT_TRUE(MasterTables::CheckDifferent(version));
    version.TABLE_ID = "M_UNKNOWN";
    EXPECT_FALSE(MasterTables::CheckDifferent(version));
}

TEST_F(MasterTablesTest, TakeAPageWholeOrNotAtAll) {
    using MasterTables::recodeMasterTable;
    recodeMasterTable("M_TEXT", json(R"([{}])"), 0, 1);
    // The 3 is no row, so the page fails after its first row was readable. That row must not
    // linger, or the repeated page would bring the list to 4 instead of 1 + 2 = 3.
    EXPECT_THROW(recodeMasterTable("M_TEXT", json(R"([{}, 3])"), 1, 1), ConversionError);
    recodeMasterTable("M_TEXT", json(R"([{}, {}])"), 1, 1);
    EXPECT_EQ(data.listM_Text->size(), 3);

    recodeMasterTable("M_CARD", json(R"([{"CARD_ID":1,"COST":1}])"), 0, 1);
    // A value that cannot be read does not throw here. COST 2 replaces the 1 of page 0, and the
    // bad row after it with the same CARD_ID does not undo that.
    recodeMasterTable("M_CARD", json(R"([{"CARD_ID":1,"COST":2}, {"CARD_ID":1,"COST":"unreadable"}])"), 1, 1);
    EXPECT_EQ(data.dicM_Card->get("1")->COST, 2);
}

/// What did not fit on the disk once would else be missing for good.
TEST_F(MasterTablesTest, AreOutdatedUntilTheyAreStored) {
    // Sets the server's list of versions afresh on each call, so that the answer depends on what
    // was stored before.
    const auto outdated = [this] {
        data.setParams<M_MASTER_MANAGEMENT>(
            json(R"([{"TABLE_ID":"M_TEXT"},{"TABLE_ID":"M_TALK"},{"TABLE_ID":"M_ASSET_BUNDLE_LIST_2"},{"TABLE_ID":"M_SKILL"}])"));
        return join(MasterTables::outdated(), " ");
    };
    const auto download = [this] {
        take("M_TEXT", "[{}]", 0, 0);
        take("M_TALK", R"([{"TALK_ID":1}])", 0, 0);
        GetMasterAssetBundleAPI(2, 0, {}).onReply(json(R"({"L_ASSET_BUNDLE_LIST_2":[{"ASSET_BUNDLE_NAME":"common"}]})"));
    };
    EXPECT_EQ(outdated(), "M_TEXT M_TALK M_ASSET_BUNDLE_LIST_2 M_SKILL");
    download();
    // M_SKILL is not part of the download, yet it leaves the list as well: for this table the
    // stored version is enough.
    ZT_LocalData::saveData(data.listM_MasterManagement);
    EXPECT_EQ(outdated(), "");
    // The stored versions still match, but without its rows M_TALK has to be fetched again.
    ZT_LocalData::removeData<M_TALK>();
    EXPECT_EQ(outdated(), "M_TALK");

    const Text folder = Files::folder();
    Files::setFolder("");  // there is no room left
    download();
    // The folder is back before the versions are saved, so only the rows failed to reach the disk.
    // All three tables have to count as outdated, even those that the first download had stored.
    Files::setFolder(folder);
    ZT_LocalData::saveData(data.listM_MasterManagement);
    EXPECT_EQ(outdated(), "M_TEXT M_TALK M_ASSET_BUNDLE_LIST_2");
}

TEST_F(MasterTablesTest, KeepClearedNewMarks) {
    take("L_CARD", R"({"1":{"ID":1,"CARD_ID":5,"IS_NEW":0},"2":{"ID":2,"CARD_ID":6,"IS_NEW":1}})", 0, 0);
    // Card 1 was cleared to 0 and stays so, although the server now sends 1. Card 2 keeps its 1,
    // and card 3, not known before, takes the mark it comes with: "011".
    take("L_CARD", R"({"1":{"ID":1,"CARD_ID":5,"IS_NEW":1},"2":{"ID":2,"CARD_ID":6,"IS_NEW":1},"3":{"ID":3,"CARD_ID":7,"IS_NEW":1}})", 0, 0);
    std::string marks;
    for (auto& card : ZT_LocalData::loadData<L_CARD>()) marks += toText(card->IS_NEW);
    EXPECT_EQ(marks, "011");
}

TEST_F(MasterTablesTest, ShowMissionsThatAreOpenOrReceived) {
    ZT_Clock::setClock(DateTime(2019, 6, 1, 12));
    // Each text is the rest of a row, and the flag says whether the mission is kept at noon on 1
    // June 2019. The last three differ in their try dates only: an end on 31 May hides the
    // mission, a start on 2 June does too, and a start on 2 May shows it.
    const std::pair<const char*, bool> cases[] = {
        {R"("IS_RECEIVED":1,"TRY_END_DATE":"2019-01-01 00:00:00","CLEARED_DATE":"2019-01-01 00:00:00")", true},
        {R"("IS_RECEIVED":0,"TRY_END_DATE":"2019-01-01 00:00:00")", true},
        {R"("RECEIVE_END_DATE":"2019-07-01 00:00:00","CLEARED_DATE":"2019/05/01 00:00:00")", true},
        {R"("RECEIVE_END_DATE":"2019-05-31 00:00:00","CLEARED_DATE":"2019-05-01 00:00:00")", true},
        {R"("RECEIVE_END_DATE":"2019-05-31 00:00:00","CLEARED_DATE":"2019-05-01","TRY_END_DATE":"2019-07-01")", false},
        {R"("RECEIVE_END_DATE":"2019-07-01 00:00:00","TRY_END_DATE":"2019-05-31 00:00:00")", false},
        {R"("RECEIVE_END_DATE":"2019-07-01 00:00:00","TRY_START_DATE":"2019-06-02 00:00:00")", false},
        {R"("RECEIVE_END_DATE":"2019-07-01 00:00:00","TRY_START_DATE":"2019-05-02 00:00:00")", true},
    };
    std::string rows;
    // The opening brace goes in as an argument because the format takes a brace in its pattern for
    // a placeholder. The index serves as key and as MISSION_ID, so the first row begins with
    // "0":{"MISSION_ID":0.
    for (size_t i = 0; i < std::size(cases); ++i)
        rows += format("{0}\"{1}\":{2}\"MISSION_ID\":{1},{3}}", i ? "," : "", i, "{", cases[i].first);
    take("L_MISSION", ("{" + rows + "}").c_str(), 0, 0);
    for (size_t i = 0; i < std::size(cases); ++i)
        EXPECT_EQ(bool(data.listL_Mission->find(&L_MISSION::MISSION_ID, i)), cases[i].second) << cases[i].first;

    // Mission 0 is the one received before. It stays stored behind the new row although this page
    // lacks it, while the others are dropped.
    take("L_MISSION", R"({"1":{"MISSION_ID":100}})", 0, 0);
    std::string ids;
    for (auto& mission : ZT_LocalData::loadData<L_MISSION>()) ids += toText(mission->MISSION_ID) + " ";
    EXPECT_EQ(ids, "100 0 ");
}
