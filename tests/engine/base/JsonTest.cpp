/*
 * Checks Json as reader and JsonWriter as writer: order and kinds of values, exact numbers,
 * refused texts and the very characters written. Parsing a broken text gives a false Json with an
 * error and a root that is none.
 */
#include "engine/base/Json.h"

#include <gtest/gtest.h>

#include <cmath>
#include <vector>

TEST(Json, KeepsOrderAndKinds) {
    const std::string text =
        R"( {"z":1,"a":-1.0,"m":[true,null,"\u306d\ud83d\udc08\n"],"big":18446744073709551615,"e":1e2,"":{}})";
    // Zero bytes after the end of the text are tolerated.
    Json json = Json::parse(text + std::string(31, '\0'));
    ASSERT_TRUE(json) << json.error();
    using Kind = JsonValue::Kind;
    std::vector<std::pair<std::string, Kind>> members;
    for (auto [name, value] : json.root()) members.emplace_back(name, value.kind());
    // Whole means written without fraction or exponent and within 64 signed bits, so -1.0, 1e2 and
    // the largest unsigned number are real.
    EXPECT_EQ(members, (std::vector<std::pair<std::string, Kind>>{{"z", Kind::whole}, {"a", Kind::real}, {"m", Kind::list},
                                                                  {"big", Kind::real}, {"e", Kind::real}, {"", Kind::object}}));
    JsonValue root = json.root();
    EXPECT_EQ(root["m"][2].text(), "ね🐈\n");
    EXPECT_EQ(root["big"].whole(), INT64_MAX);
    // A number as index picks a member by its place, here "a".
    EXPECT_EQ(root[1].whole(), -1);
    EXPECT_EQ(root["z"].real(), 1);
    EXPECT_EQ(root["z"].text("other"), "other");
    EXPECT_TRUE(root["m"][1].isNone() && root["m"][1].text().isNone());
    // A lookup in none gives none again, so a long path needs no checks between.
    EXPECT_TRUE(root["no"]["such"][7]["place"].isNone());

    JsonWriter copy;
    copy.value(root);
    // The big number has become the nearest double, 2 to the power of 64, and is written with the
    // fewest digits that identify it.
    EXPECT_EQ(copy.text(), R"({"z":1,"a":-1,"m":[true,null,"\u306d\ud83d\udc08\n"],"big":18446744073709552000,"e":100,"":{}})");
}

TEST(Json, ReadsNumbersExactly) {
    // The 7 is the default and would show up if a number were refused.
    for (auto [text, number] : {std::pair{"0e308", 0.0}, {"0.30000000000000004", 0.1 + 0.2}, {"5e-324", 5e-324},
                                {"123456789012345678901234567890", 123456789012345678901234567890.0}})
        EXPECT_EQ(Json::parse(text).root().real(7), number) << text;
}

TEST(Json, RefusesWhatIsNone) {
    for (std::string text : {"", "\0", "{", "{\"a\"}", "[1,]", "nul", "\"open", "\x8f\x12garbage", "-", "[1e999]", "\"\\ud83d\""})
        EXPECT_TRUE(!Json::parse(text) && !Json::parse(text).error().empty() && Json::parse(text).root().isNone()) << text;
    // Nesting this deep must be refused without using up the stack, while 400 levels still pass.
    std::string deep(10'000'000, '[');
    EXPECT_FALSE(Json::parse(deep));
    EXPECT_TRUE(Json::parse(std::string(400, '[') + std::string(400, ']')));
}

TEST(Json, WritesCompactAscii) {
    JsonWriter json;
    json.object().key("ね\"").value("\\/\b\x01\x7f é🐈\xff").key("n").value(Text(none)).key("list").list();
    // NAN has no JSON form and becomes null. raw puts its text in unchanged as the next element.
    json.value(1).value(INT64_MIN).value(0.1f).value(1e21).value(NAN).value(false).object().end().raw("[2]").list().end();
    json.end().end();
    EXPECT_EQ(json.text(), R"({"\u306d\"":"\\/\b\u0001\u007f \u00e9\ud83d\udc08\ufffd","n":null,)"
                           R"("list":[1,-9223372036854775808,0.1,1000000000000000000000,null,false,{},[2],[]]})");
    EXPECT_TRUE(Json::parse(json.text()));
}
