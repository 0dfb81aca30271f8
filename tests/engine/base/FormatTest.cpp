/*
 * Checks how values become text and how text is read, cut and cleaned, and at its end how numbers
 * are held within a range. Most tests run a table of inputs and results through one loop and name
 * the input when a row fails.
 */
#include <gtest/gtest.h>

#include <cfloat>
#include <climits>
#include <cmath>

#include "engine/base/Format.h"
#include "engine/base/Numbers.h"

TEST(Format, FillsPatterns) {
    struct Case {
        const char* pattern;
        std::vector<FormatArg> args;
        const char* expected;
    };
    // Rounding goes by the decimal digits: 2.675 is stored slightly below that value and still
    // gives 2.68. Halves go away from zero, so 0.5 gives 1, and -0.001 loses its sign with its
    // digits. A placeholder without an argument stays as it is written. INT64_MIN is there because
    // its positive counterpart does not fit in 64 bits.
    for (auto& [pattern, args, expected] : std::vector<Case>{
             {"{1}と{0}", {"a", "b"}, "bとa"},
             {"{0}", {"{1}", "x"}, "{1}"},  // what is inserted is not searched
             {"{0} { {9} {x} {} } {0", {7}, "7 { {9} {x} {} } {0"},
             {"{{0}}", {7}, "{7}"},
             {"{99999999999999999999}{-1}", {7}, "{99999999999999999999}{-1}"},
             {"{0:000}-{0:D5}-{1:00}", {7, -7}, "007-00007--07"},
             {"{0:#,0} {0:N0} {0:000,000,000}", {1234567}, "1,234,567 1,234,567 001,234,567"},
             {"{0:#,0} {1:#,0} {2:#,0}", {0, -999, 1000}, "0 -999 1,000"},
             {"{0:F2} {1:F2} {2:F2} {3:F2}", {2.675, 1, -0.001, 9.999}, "2.68 1.00 0.00 10.00"},
             {"{0:P0} {1:P0} {2:P0}", {0.3, 0.295, 1}, "30% 30% 100%"},
             {"{0:N0} {1:#,0} {2:0.0#}", {1e15, 0.5, 1.256}, "1,000,000,000,000,000 1 1.26"},
             {"{0:000} {1:what} {2:F999999999}", {"text", 5, 1.5}, "text 5 1.5"},
             {"{0:#,0}", {INT64_MIN}, "-9,223,372,036,854,775,808"},
         })
        EXPECT_EQ(formatWith(pattern, args), expected) << pattern;
    // Adding 0 makes the letter an int, so its number 97 is printed.
    EXPECT_EQ(format("{0} {1} {2} {3} {4}", 0.1f, true, Text("t"), 'a' + 0, size_t(3)), "0.1 True t 97 3");
}

TEST(Format, RealsReadBackWithoutExponent) {
    for (auto [number, expected] : {std::pair{0.1f, "0.1"}, {1 / 3.f, "0.33333334"}, {100.f, "100"}, {-1e10f, "-10000000000"},
                                    {1e-7f, "0.0000001"}, {-0.f, "0"}, {16777216.f, "16777216"}})
        EXPECT_EQ(toText(number), expected);
    // The ends of the range need hundreds of digits when written without an exponent, and still
    // have to read back as the same number.
    for (double number : {DBL_MAX, DBL_MIN, 5e-324, M_PI, 0.1 + 0.2, 123456789.125}) {
        EXPECT_EQ(readDouble(toText(number)), number);
        EXPECT_EQ(toText(number).find('e'), std::string::npos);
    }
}

TEST(Format, ReadsNumbersOrSaysNo) {
    EXPECT_EQ(readInt(" -12\n"), -12);
    EXPECT_EQ(readInt("+12"), 12);
    EXPECT_EQ(readLong("9223372036854775807"), INT64_MAX);
    EXPECT_EQ(readFloat("1.5e2"), 150.f);
    EXPECT_EQ(readBool(" tRUE "), true);
    // 2147483648 is one more than an int holds, and the last text is a full-width digit.
    for (const char* text : {"", " ", "+", "-", "+-1", "1.5", "1 2", "2147483648", "0x10", "12a", "１"})
        EXPECT_FALSE(readInt(text)) << text;
    for (const char* text : {"", ".", "e5", "nan", "inf", "1e39", "1,5", "0x1p3"}) EXPECT_FALSE(readFloat(text)) << text;
    EXPECT_FALSE(readBool("1"));

    // Digits are gathered across the letters between them, so "a1b2" gives 12. Too large a number
    // is held at INT_MAX.
    for (auto [name, number] : {std::pair{"Area_7", 7}, {"a1b2", 12}, {"none", 0}, {"９", 0}, {"99999999999", INT_MAX}})
        EXPECT_EQ(numberInName(name), number) << name;
}

TEST(Format, CountsAndCutsUtf16Units) {
    const Text cat = "a🐈ねこ";
    EXPECT_EQ(length16(cat), 5);
    // The cat takes units 1 and 2 and is never split. A cut that ends inside it, as {0, 2}, leaves
    // it out; one that starts inside it, as {2, 1}, takes it whole. A negative count reaches to
    // the end, and a negative start counts as 0.
    for (auto [start, count, expected] : {std::tuple{0, 2, "a"}, {0, 3, "a🐈"}, {1, -1, "🐈ねこ"}, {2, -1, "🐈ねこ"}, {3, 1, "ね"},
                                          {2, 1, "🐈"}, {9, 2, ""}, {4, 100, "こ"}, {-1, 1, "a"}, {0, INT_MAX, "a🐈ねこ"}})
        EXPECT_EQ(cut16(cat, start, count), expected) << start << " " << count;

    // Each byte that fits no character gives one replacement, so the cut-off ending of two bytes
    // gives two.
    EXPECT_EQ(toCodePoints("a\xFFねこ\xE3\x81"), U"a\xFFFDねこ\xFFFD\xFFFD");
    // An overlong zero, a lone surrogate and a value above U+10FFFF: none may decode to a
    // character.
    EXPECT_EQ(toCodePoints("\xC0\x80\xED\xA0\x80\xF4\x90\x80\x80").find_first_not_of(0xFFFD), std::u32string::npos);
    EXPECT_EQ(fromCodePoints(U"aé🐈ねこ"), "aé🐈ねこ");
    EXPECT_EQ(fromCodePoints(std::u32string{0xD800, 0x110000}), "\uFFFD\uFFFD");
}

TEST(Format, TakesTextsApart) {
    EXPECT_EQ(split("a,,b,", ","), (std::vector<Text>{"a", "", "b", ""}));
    EXPECT_EQ(split("", ","), std::vector<Text>{""});
    // Matches do not overlap: the first two letters become "b" and the third is left.
    EXPECT_EQ(replaceAll("aaa", "aa", "b"), "ba");
    EXPECT_EQ(replaceAll("abc", "", "x"), "abc");
    EXPECT_EQ(trimmed(" \u3000 ね こ \u3000\n"), "ね こ");
    // Invisible characters go at the ends only. The joiner inside the emoji holds it together and
    // must stay.
    EXPECT_EQ(trimmed("\u200B 👩\u200D🎤\u2003\uFE0F"), "👩\u200D🎤");
    EXPECT_EQ(trimmed(" \u3000\u3164\u2800"), "");
    EXPECT_EQ(trimmed(" \x80"), "\x80");
}

TEST(Numbers, AreHeldAtTheEndsOfTheRange) {
    // Cutting goes towards zero, while rounding sends halves to the even neighbour: 2.5 gives 2
    // and 3.5 gives 4.
    for (auto [value, cut, rounded] : {std::tuple{1.9, 1, 2}, {-1.9, -1, -2}, {2.5, 2, 2}, {3.5, 3, 4}, {-0.5, 0, 0},
                                       {1e10, INT_MAX, INT_MAX}, {-HUGE_VAL, INT_MIN, INT_MIN}, {std::nan(""), 0, 0}}) {
        EXPECT_EQ(toInt(value), cut) << value;
        EXPECT_EQ(roundToInt(value), rounded) << value;
    }
    EXPECT_EQ(toLong(1e19), INT64_MAX);
    // The share of 7 is held at 1, which gives the second value.
    EXPECT_EQ(blend(2, 4, 7), 4);
}
