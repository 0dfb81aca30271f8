/*
 * Checks the tables that ZT_LocalData keeps as enciphered files: their format, reading and
 * filtering rows, damaged files, and the order in which data is removed. Tests either save records
 * and look at the bytes, or write bytes with enciphered() and load them as records. The file names
 * appear literally, so a change of naming or format that would orphan players' data fails here.
 * The last tests let removal fail halfway or stop the process while saving, and check what is
 * left.
 */
#include <sys/stat.h>

#include "Tables.h"
#include "data/ZT_PlayerPrefs.h"
#include "data/records/Battle.h"
#include "data/records/Cards.h"
#include "data/records/Player.h"
#include "data/records/Replies.h"
#include "data/records/Social.h"
#include "data/records/System.h"
#include "engine/base/Format.h"
#include "net/EncryptDecrypt256.h"

namespace {
class LocalData : public Tables {
protected:
    // The file that holds the U_DECK table. Tests write to it directly to put any content in front
    // of loadData().
    static constexpr char decks[] = "LocalData/VV9ERUNL";

    // A file starts with the UTF-8 byte order mark, followed by the enciphered table.
    static std::string enciphered(std::string_view table) { return "\xEF\xBB\xBF" + EncryptDecrypt256().EncryptRJ256(table); }
    static std::string shown(const Ref<ListOf<U_DECK>>& list) {
        // Keeps a table that couldn't be loaded ("none") apart from one without rows ("").
        std::string text = list ? "" : "none";
        if (list)
            for (auto& deck : *list) text += format("{0}/{1} ", deck->DECK_ID, deck->ID_CARD_ID);
        return text;
    }
};
}  // namespace

TEST_F(LocalData, KeepsTheFormatOfItsFiles) {
    auto music = make<ListOf<M_TUTORIAL_NAVI_LIST>>();
    auto& step = *music->emplace_back(make<M_TUTORIAL_NAVI_LIST>());
    // Tabs separate columns and line breaks separate rows, so both are escaped inside a text. A
    // backslash of its own is written as it is.
    step.TUTORIAL_SCENE = "1\r\n2\t3\\4 ああ";
    step.NAVI_POS_X = 0.1f;
    // 2^24 must be written in full, without an exponent.
    step.NAVI_POS_Y = 16777216;
    EXPECT_TRUE(ZT_LocalData::saveData(music));

    // The first line names the columns, and no line break follows the last row. Columns that
    // weren't set are written with their defaults, such as -1, 0 or nothing.
    EXPECT_EQ(Files::read("LocalData/TV9UVVRPUklBTF9OQVZJX0xJU1Q="),
              enciphered("TUTORIAL_ID\tTUTORIAL_SCENE\tTRIGGER_TYPE\tNAVI_GROUP_ID\tRELATION_ID\tDISPLAY_START_DATE\t"
                         "DISPLAY_END_DATE\tNAVI_ID\tNAVI_ORDER\tVIEW_POSITION\tNAVI_TYPE\tEFFECT_ID\tNAVI_TITLE\t"
                         "NAVI_NAME_PLATE\tNAVI_MESSAGE\tASSET_NAME\tASSET_PATH\tSE_NAME\tNAVI_POS_X\tNAVI_POS_Y\tNAVI_SIZE_W\t"
                         "NAVI_SIZE_H\n"
                         "-1\t1\\r\\n2\\t3\\4 ああ\t\t-1\t-1\t\t\t-1\t-1\t-1\t-1\t0\t\t\t\t\t\t\t0.1\t16777216\t0\t0"));
    auto stored = ZT_LocalData::loadData<M_TUTORIAL_NAVI_LIST>();
    ASSERT_EQ(stored->size(), 1);
    EXPECT_EQ(stored->front()->toJson(), step.toJson());

    struct stat facts;
    ASSERT_EQ(stat(Files::path("LocalData/TV9UVVRPUklBTF9OQVZJX0xJU1Q=").c_str(), &facts), 0);
    // Nobody but the owner may read or write the file.
    EXPECT_EQ(facts.st_mode & 0777, 0600);
}

TEST_F(LocalData, ReadsWhatOtherVersionsWrote) {
    // Columns are found by the names in the first line, so their order doesn't matter. Unknown
    // columns and surplus cells are skipped, and absent ones keep -1: a table with DECK_ID alone
    // reads 3/-1.
    const std::pair<const char*, const char*> cases[] = {
        {"DECK_ID\tDECK_ORDER\tIS_LEADER\tID_CARD_ID", ""},
        {"DECK_ID\tDECK_ORDER\tIS_LEADER\tID_CARD_ID\n1\t1\t0\t5\n2\t1\t0\t-1", "1/5 2/-1 "},
        {"ID_CARD_ID\tNEWER\tDECK_ID\n5\tx\t1", "1/5 "},
        {"DECK_ID\n3\tbroken off", "3/-1 "},
        {"DECKID\tIDCARDID\n1\t5", "-1/-1 "},
    };
    for (auto& [table, expected] : cases) {
        Files::write(decks, enciphered(table));
        EXPECT_EQ(shown(ZT_LocalData::loadData<U_DECK>()), expected) << table;
    }
    // The file still holds the last case, whose names lack the underscores. loadData() doesn't
    // know them, but dataUpdate_toVer2() matches them and stores the table anew, so that the next
    // plain load finds 1/5.
    EXPECT_EQ(shown(ZT_LocalData::dataUpdate_toVer2<U_DECK>()), "1/5 ");
    EXPECT_EQ(shown(ZT_LocalData::loadData<U_DECK>()), "1/5 ");
}

TEST_F(LocalData, TakesADamagedFileForNoneAndReportsItOnce) {
    // The cases range from bytes that can't be deciphered to tables that can but don't fit: a row
    // with too few cells, a cell that isn't a number, a number beyond 32 bits, JSON, and a file
    // cut off after 30 bytes.
    const std::string cases[] = {
        "", "garbage", "AAAA", std::string("\0\xFF\xFE", 3),
        enciphered(""), enciphered("DECK_ID\tDECK_ORDER\n1"), enciphered("DECK_ID\nx"), enciphered("DECK_ID\n99999999999"),
        enciphered("{\"CODE\":200}"), enciphered("DECK_ID\n1").substr(0, 30),
    };
    for (auto& bytes : cases) {
        Files::write(decks, bytes);
        log.clear();
        EXPECT_EQ(shown(ZT_LocalData::loadData<U_DECK>()), "none") << bytes;
        // The second load, this time by key, must not add another line to the log.
        ZT_LocalData::loadData<U_DECK>("DECK_ID");
        EXPECT_LE(log.size(), 1u);
        // Loading leaves the damaged bytes in place.
        EXPECT_EQ(Files::read(decks), bytes);
    }
}

TEST_F(LocalData, ForgetsTheVersionOfADamagedTable) {
    ZT_LocalData::saveData(ZT_Master::convartClass_fromDics<M_MASTER_MANAGEMENT>(
        json(R"({"0": {"TABLE_ID": "M_CARD"}, "1": {"TABLE_ID": "U_DECK"}, "2": {"TABLE_ID": "M_TEXT"}})")));
    Files::write(decks, "garbage");
    // The failed load itself takes the row for U_DECK out of the stored versions. The rows of
    // other tables stay.
    EXPECT_FALSE(ZT_LocalData::loadData<U_DECK>());
    Text left;
    for (auto& version : ZT_LocalData::loadData<M_MASTER_MANAGEMENT>()) left += version->TABLE_ID + " ";
    EXPECT_EQ(left, "M_CARD M_TEXT ");
}

TEST_F(LocalData, PicksRows) {
    EXPECT_FALSE(ZT_LocalData::loadData<U_DECK>());
    // emptyData() doesn't create a table that wasn't there, as the next line confirms.
    EXPECT_FALSE(ZT_LocalData::emptyData<U_DECK>());
    EXPECT_FALSE(ZT_LocalData::isLocalData<U_DECK>());

    Files::write(decks, enciphered("DECK_ID\tID_CARD_ID\n1\t5\n1\t6\n2\t5\n3\t7"));
    using ZT_LocalData::AND, ZT_LocalData::OR;
    // Conditions are joined by AND unless OR is given: 1/5 meets both, whereas 1/6 and 2/5 meet
    // one each.
    EXPECT_EQ(shown(ZT_LocalData::loadData<U_DECK>({{"DECK_ID", 1}, {"ID_CARD_ID", 5}})), "1/5 ");
    EXPECT_EQ(shown(ZT_LocalData::loadData<U_DECK>({{"DECK_ID", 1}, {"ID_CARD_ID", 5}}, OR)), "1/5 1/6 2/5 ");
    // The file lacks this known column, so its rows count as -1 and none matches. That is no
    // error, but the unknown column below is logged.
    EXPECT_EQ(shown(ZT_LocalData::loadData<U_DECK>({{"DECK_ORDER", 1}})), "");
    EXPECT_TRUE(log.empty());
    EXPECT_EQ(shown(ZT_LocalData::loadData<U_DECK>({{"DECKID", 1}})), "");
    EXPECT_EQ(log.size(), 1);

    auto byCard = ZT_LocalData::loadData<U_DECK>("ID_CARD_ID");
    ASSERT_EQ(byCard->size(), 3);
    // Two rows share card 5. The first is kept, from deck 1.
    EXPECT_EQ(byCard->get("5")->DECK_ID, 1);
    EXPECT_FALSE(ZT_LocalData::loadData<U_DECK>("CARD"));

    // Saving the dictionary writes its rows back as a table, so the row 2/5 that it left out is
    // gone for good.
    EXPECT_TRUE(ZT_LocalData::saveData(byCard));
    EXPECT_EQ(shown(ZT_LocalData::loadData<U_DECK>()), "1/5 1/6 3/7 ");
    EXPECT_TRUE(ZT_LocalData::emptyData<U_DECK>()->empty());
    EXPECT_EQ(shown(ZT_LocalData::loadData<U_DECK>()), "");
}

TEST_F(LocalData, RemovesTheStatusByForceOnly) {
    ZT_LocalData::saveData(make<U_STATUS>());
    ZT_LocalData::saveData(make<U_GUILD>());
    ZT_LocalData::saveData(make<M_CARD>());
    ZT_LocalData::removeDataAll(false);
    // Without force one file stays, the status. With force it goes too.
    EXPECT_EQ(Files::list("LocalData"), std::vector<Text>{"VV9TVEFUVVM="});
    ZT_LocalData::removeDataAll(true);
    EXPECT_TRUE(Files::list("LocalData").empty());
}

// Settings that name an account which isn't there would shut the player out for good, and the game may end at any moment.
TEST_F(LocalData, RemovesAnAccountAfterTheSettingsThatNameIt) {
    ZT_LocalData::saveData(make<U_STATUS>());
    // A folder in the place of the file makes saving the settings fail. Removal must then stop
    // short of the status, even by force.
    Files::makeFolder("preferences.json");  // so they can't be written
    ZT_LocalData::removeDataAll(true);
    EXPECT_TRUE(ZT_LocalData::isLocalData<U_STATUS>());

    std::filesystem::remove(folder / "data/preferences.json");
    Preferences::reload();
    ZT_PlayerPrefs::setData(ZT_PlayerPrefs::USER_ID, 7);
    ZT_PlayerPrefs::save();
    ZT_LocalData::removeDataAll(true);
    // Reads the settings from disk again, which proves that the cleared id was written and not
    // just changed in memory.
    Preferences::reload();
    EXPECT_EQ(ZT_PlayerPrefs::getData(ZT_PlayerPrefs::USER_ID), 0);
    EXPECT_FALSE(ZT_LocalData::isLocalData<U_STATUS>());
}

// It has the next start remove what another player left. Whoever kills the game in the middle must not find the rest.
TEST_F(LocalData, RemovesTheNoteOfATransferLast) {
    ZT_LocalData::saveData(make<U_TRANSFER>());
    Files::write("LocalData/TF9HVUlMRF9DSEFU/in the way", "");  // L_GUILD_CHAT can't be removed, and the log tells so
    int seen = 0;
    // The obstacle causes a log line in the middle of the removal. At that moment the listener
    // looks whether the transfer table is still there. A count of 1 shows that it was, so it goes
    // after the others.
    const int listener = Log::listen([&seen](const LogLine&) { seen += ZT_LocalData::isLocalData<U_TRANSFER>(); });
    ZT_LocalData::removeDataAll(false);
    Log::unlisten(listener);
    EXPECT_EQ(seen, 1);
    EXPECT_FALSE(ZT_LocalData::isLocalData<U_TRANSFER>());
}

TEST_F(LocalData, RemovesAllBundlesWithTheirVersions) {
    auto list = make<DicOf<M_ASSET_BUNDLE_LIST_2>>();
    // "quest" has files and a version below. The row "userid" must not cost the player the stored
    // id, and "../quest" points outside the folder.
    for (const char* name : {"quest", "userid", "../quest"}) {
        auto row = make<M_ASSET_BUNDLE_LIST_2>();
        row->ASSET_BUNDLE_NAME = name;
        list->set(name, row);
    }
    ZT_LocalData::saveData(list);
    ZT_PlayerPrefs::setData("quest", "3");
    ZT_PlayerPrefs::setData(ZT_PlayerPrefs::USER_ID, 7);
    // A bundle may lie under its plain or its encoded name, and both must go. A file that belongs
    // to no bundle stays.
    for (const char* file : {"quest.pack", "cXVlc3QucGFjaw==", "other.txt"}) Files::write(file, "x");

    ZT_LocalData::removeAssetDataAll_v1();
    EXPECT_EQ(Files::list(""), std::vector<Text>{"other.txt"});
    EXPECT_EQ(ZT_PlayerPrefs::getData("quest"), "");
    EXPECT_EQ(ZT_PlayerPrefs::getData(ZT_PlayerPrefs::USER_ID), 7) << "no bundle takes it along";
}

// The player may end the game, or the battery may, at any moment.
TEST_F(LocalData, IsTheOldOrTheNewTableWhenKilledWhileSaving) {
    auto save = [](int generation) {
        auto list = make<ListOf<U_DECK>>();
        // The 300 rows of a table carry the same number, so a mixture of two saves or a table cut
        // short would show.
        for (int i = 0; i < 300; ++i) list->emplace_back(make<U_DECK>())->DECK_ID = generation;
        ZT_LocalData::saveData(list);
    };
    // Puts a complete table in place, so there is one to find however early the first kill comes.
    save(0);
    int last = 0;
    // Numbers go on from the last one found: after 5 the next round saves 6, 7 and so on.
    killDuring([&](int i) { save(last + 1 + i); },
               [&] {
                   auto list = ZT_LocalData::loadData<U_DECK>();
                   ASSERT_TRUE(list && list->size() == 300);
                   for (auto& deck : *list) ASSERT_EQ(deck->DECK_ID, list->front()->DECK_ID);
                   // A higher number proves that at least one save was completed in this round.
                   // Otherwise the test could pass on the old table alone.
                   ASSERT_GT(list->front()->DECK_ID, last);
                   last = list->front()->DECK_ID;
               });
}
