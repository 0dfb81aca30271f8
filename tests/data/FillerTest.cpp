/*
 * Checks how JSON from the server becomes records: the conversion of single values, lists and
 * dictionaries of rows, and the registry `data`, whose objects are filled in place.
 * ConversionError marks a value that doesn't fit its column, while null and unknown columns have
 * rules of their own. The SAMPLE record has one column of each kind, with defaults that show
 * whether a value arrived.
 */
#include "Tables.h"
#include "data/records/Cards.h"
#include "data/records/Player.h"
#include "data/records/Replies.h"
#include "engine/base/Format.h"

namespace {
struct SAMPLE : Record<SAMPLE> {
    INT(WHOLE, -1);
    FLT(REAL, 0.5f);
    TXT(TEXT, "old");
};

std::string shown(const ColumnValue& value) {
    if (auto* whole = std::get_if<int32_t>(&value)) return toText(*whole);
    if (auto* real = std::get_if<float>(&value)) return toText(*real);
    auto& text = std::get<Text>(value);
    // Tells a null text apart from an empty one.
    return text.isNone() ? "none" : text;
}

class Filling : public Tables {};
}  // namespace

TEST_F(Filling, ConvertsByTheKindsOfColumnAndValue) {
    // Quoted whole numbers keep just their digits, so "-5" gives 5 and "12.5" gives 125, and they
    // fail beyond 2147483647. Unquoted ones wrap to 32 bits: 4294967301 is 2^32 + 5 and gives 5. A
    // fraction column ignores commas and surrounding spaces, and true or {} leaves its default of
    // 0.5. Null becomes a text without value but fails for numbers.
    const char* const cases[][3] = {
        {"WHOLE", R"("-5")", "5"},
        {"WHOLE", R"("1,200")", "1200"},
        {"WHOLE", R"("12.5")", "125"},
        {"WHOLE", R"("2147483647")", "2147483647"},
        {"WHOLE", R"("2147483648")", "fails"},
        {"WHOLE", R"("99999999999999999999999")", "fails"},
        {"WHOLE", R"("")", "fails"},
        {"WHOLE", "-1", "-1"},
        {"WHOLE", "4294967301", "5"},
        {"WHOLE", "1.0", "fails"},
        {"WHOLE", "true", "fails"},
        {"WHOLE", "null", "fails"},
        {"WHOLE", "[]", "fails"},
        {"REAL", "3", "3"},
        {"REAL", "0.1", "0.1"},
        {"REAL", R"(" -1,234.5e1 ")", "-12345"},
        {"REAL", R"("viel")", "fails"},
        {"REAL", "true", "0.5"},
        {"REAL", "{}", "0.5"},
        {"REAL", "null", "fails"},
        {"TEXT", R"("a\"\u3042")", "a\"あ"},
        {"TEXT", "null", "none"},
        {"TEXT", "5", "fails"},
        {"TEXT", "false", "fails"},
        {"TEXT", "{}", "fails"},
        {"UNKNOWN", "null", "old"},
    };
    for (auto& [column, value, expected] : cases) {
        std::string result;
        try {
            auto record = ZT_Master::convartClass_fromDic<SAMPLE>(json(format("{\"{0}\":{1}}", column, value)));
            // An unknown column is skipped and can't be looked up. TEXT is shown instead and must
            // still hold "old".
            result = shown(record->toDic().get(recordClass<SAMPLE>().column(column) ? column : "TEXT"));
        } catch (const ConversionError&) {
            result = "fails";
        }
        EXPECT_EQ(result, expected) << column << " " << value;
    }
}

TEST_F(Filling, TakesRowsInTheirOrderWhateverTheOrderOfTheirColumns) {
    // The keys 9, 2, 5 are out of order on purpose: rows stay as the reply lists them. Columns
    // that are absent keep -1.
    auto decks = ZT_Master::convartClass_fromDics<U_DECK>(json(
        R"({"9":{"DECK_ID":1,"DECK_ORDER":2,"ID_CARD_ID":3},"2":{"ID_CARD_ID":6,"DECK_ID":4},"5":{"DECK_ID":7,"IS_LEADER":"1"}})"));
    std::string rows;
    for (auto& deck : decks) rows += deck->toJson();
    EXPECT_EQ(rows,
              R"({"DECK_ID":1,"DECK_ORDER":2,"IS_LEADER":-1,"ID_CARD_ID":3})"
              R"({"DECK_ID":4,"DECK_ORDER":-1,"IS_LEADER":-1,"ID_CARD_ID":6})"
              R"({"DECK_ID":7,"DECK_ORDER":-1,"IS_LEADER":1,"ID_CARD_ID":-1})");
    // An empty array gives an empty list, null gives no list, and a row or reply of another kind
    // throws.
    EXPECT_TRUE(ZT_Master::convartClass_fromDics<U_DECK>(json("[]"))->empty());
    EXPECT_FALSE(ZT_Master::convartClass_fromDics<U_DECK>(json("null")));
    EXPECT_THROW(ZT_Master::convartClass_fromDics<U_DECK>(json(R"({"1":5})")), ConversionError);
    EXPECT_THROW(ZT_Master::convartClass_fromDics<U_DECK>(json("\"none\"")), ConversionError);
}

TEST_F(Filling, FilesRowsUnderTheTextThatTheReplyHas) {
    auto tutorial = ZT_Master::convartClassDic_fromDics<U_TUTORIAL>(
        json(R"({"a":{"TUTORIAL_ID":"0012"},"b":{"TUTORIAL_ID":"0012","NAVI_ID":5},"c":{"TUTORIAL_ID":""},"d":{"TUTORIAL_ID":7}})"),
        "TUTORIAL_ID");
    // The key is the text of the reply, "0012", although the column holds 12. The first row of a
    // key stays, so NAVI_ID isn't 5. The row with an empty key is left out, and the number 7 is
    // filed as "7".
    ASSERT_EQ(tutorial->size(), 2);
    EXPECT_EQ(tutorial->get("0012")->TUTORIAL_ID, 12);
    EXPECT_EQ(tutorial->get("0012")->NAVI_ID, 0);
    EXPECT_TRUE(tutorial->has("7"));
    EXPECT_FALSE(ZT_Master::convartClassDic_fromDics<U_TUTORIAL>(json("{}"), "ID"));
    // A row that lacks the key column throws, unlike one whose key is empty.
    EXPECT_THROW(ZT_Master::convartClassDic_fromDics<U_TUTORIAL>(json(R"({"a":{}})"), "TUTORIAL_ID"), ConversionError);
}

TEST_F(Filling, KeepsTheObjectsOfTheRegistry) {
    // This is the registry's own list. Later calls change it in place, so a reference taken early
    // stays current. Null leaves it alone, and copying it onto itself must not empty it.
    auto decks = data.getParams<U_DECK>();
    data.setParams<U_DECK>(json(R"({"1":{"DECK_ID":1},"2":{"DECK_ID":2}})"));
    data.setParams<U_DECK>(json("null"));
    EXPECT_EQ(decks->size(), 2);
    data.copyParams(decks);
    EXPECT_EQ(decks->size(), 2);
    EXPECT_THROW(data.setParams<U_DECK>(json(R"({"1":{"DECK_ID":3},"2":{"DECK_ID":null}})")), ConversionError);
    EXPECT_EQ(decks->size(), 2);  // all rows or none

    data.setParam<RESULT>(json(R"({"CODE":200,"MESSAGE":"hello"})"));
    // A single record is merged: MESSAGE isn't in the second reply and keeps its value.
    data.setParam<RESULT>(json(R"({"CODE":401})"));
    EXPECT_EQ(data.cResult->toJson(), R"({"CODE":401,"MESSAGE":"hello","APPVERSION":null,"MAINTENANCE_WORD":null})");

    // RESULT is held as a single record, so there is no list of it, and copy() refuses a record of
    // another class.
    EXPECT_FALSE(data.getParams<RESULT>());
    EXPECT_FALSE(data.cResult->copy(*decks->front()));

    data.setParams<L_GUILD_RAID_DECK_STATUS>(json(R"({"1":{}})"));
    data.setParams<L_DECK_LEADER_SPECIAL_CARD>(json(R"({"1":{}})"));
    data.resetAll();
    EXPECT_EQ(data.cResult->CODE, -1);
    EXPECT_TRUE(decks->empty());
    EXPECT_TRUE(data.listL_GuildRaidDeckStatus->empty());
    // resetAll() spares this list, whereas the others checked here are emptied.
    EXPECT_EQ(data.listL_DeckLeaderSpecialCard->size(), 1);
}
