/*
 * Builds a sheet of plain sprites for digits and signs, has ZT_Number write values with it and
 * reads the result back from the pictures. The sprites' names carry the code of their sign, which
 * shown() collects in order of position. The widths differ, so that the tests can check the size
 * of the whole.
 */
#include <gtest/gtest.h>

#include "engine/object/Frame.h"
#include "engine/ui/Image.h"
#include "ui/widgets/ZT_Number.h"

namespace {
/// Digits 10 units wide, the 1 and the signs 4.
class NumberTest : public testing::Test {
protected:
    void SetUp() override {
        Frame::clear();
        GX_Sprite::init();
        GX_Sprite::Sprites sprites;
        auto picture = make<Texture>(20, 20, std::vector<uint8_t>(20 * 20 * 4, 255));
        for (char code : std::string("0123456789mPc+")) {
            const float width = code != '1' && code >= '0' && code <= '9' ? 10 : 4;
            // The code stands at index 2, behind "N_", which is where shown() reads it.
            sprites.push_back(make<Sprite>(Text("N_") + code + ".png", picture, Rect{0, 0, width, 20}));
        }
        GX_Sprite::add("Digits", sprites, GX_Sprite::GAME);
    }
    void TearDown() override { Frame::clear(); }

    static Ref<ZT_Number> number(const NumberLook& look) { return ZT_Number::create("Number", nullptr, "N", "Digits", "", look); }
    /// The codes of the shown pictures from left to right.
    static std::string shown(const Ref<ZT_Number>& number) {
        // The map sorts by x position, whatever order the pictures were made in. Two at the same
        // place would count as one.
        std::map<float, char> codes;
        for (auto& image : number->object().getBelow<Image>())
            codes[image->object().anchoredPosition().x] = image->sprite()->name()[2];
        std::string text;
        for (auto& [place, code] : codes) text += code;
        return text;
    }
};

TEST_F(NumberTest, NumbersAreWrittenAsTheirLookWants) {
    // The type of the value picks the setNum() that is tested: whole number, float or text.
    auto check = [](const NumberLook& look, auto value, const char* expected) {
        auto made = number(look);
        made->setNum(value);
        EXPECT_EQ(shown(made), expected) << value;
    };
    check({.bComma = true}, 1234567, "1c234c567");
    // For a whole number nDigitNum is the least number of digits, filled up with zeros; for a
    // float it is the number of digits behind the point, so 3.5 with 2 becomes 3P50.
    check({.nDigitNum = 5}, 42, "00042");
    check({}, -5, "m5");
    check({.nDigitNum = 2}, 3.5f, "3P50");
    check({.bComma = true, .nDigitNum = 1}, 1234.5f, "1c234P5");
    // A character without a picture is left out.
    check({}, Text("+12回"), "+12");
    check({}, Text(), "");
}

TEST_F(NumberTest, ItsObjectFitsTheDigitsAndGrowsFromTheChosenPoint) {
    auto made = number({.eAlignment = ZT_Number::R});
    made->setNum(120);
    // The narrow 1 takes 4 and the other two digits 10 each, which makes 24. The pivot is at the
    // right edge, so the later 7 shrinks the object to 10 without moving that edge.
    EXPECT_EQ(made->object().size(), vec2(24, 20));
    EXPECT_EQ(made->object().rect().pivot, vec2(1, 0.5f));
    made->setNum(7);
    EXPECT_EQ(shown(made), "7");
    EXPECT_EQ(made->object().size(), vec2(10, 20));
    EXPECT_EQ(made->object().anchoredPosition(), vec2(0));

    auto equal = number({.ePack = ZT_Number::EQUALITY});
    equal->setNum(Text("-111"));
    // Equal packing gives every digit the full 10, even the narrow 1, but leaves the sign its 4: 4
    // + 3 * 10.
    EXPECT_EQ(equal->object().size().x, 34);
    // No sheet of this name exists, so the number falls back to text and makes no pictures.
    auto without = ZT_Number::create("Number", nullptr, "N", "Nothing", "Nowhere/");
    without->setNum(12);
    EXPECT_EQ(without->getState(), ZT_Number::TEXT);
    EXPECT_EQ(without->object().childCount(), 0);
}
}  // namespace
