/*
 * Checks how text is laid out: where lines break, which marks count as markup, how sizes add up
 * and how much room an unknown letter takes. Except in the last test, widths rest on SquareFont,
 * where a Japanese letter is as wide as the font size and a Latin one half as wide. linesOf sends
 * a text through TextLayout and breakLines and joins the resulting lines into one string to
 * compare.
 */
#include <gtest/gtest.h>

#include "SquareFont.h"
#include "engine/base/Format.h"
#include "engine/object/Frame.h"
#include "engine/ui/Label.h"
#include "engine/ui/TextLayout.h"

namespace {
/// The shown letters, lines parted by "|".
Text linesOf(std::string_view text, float width, bool markup = true) {
    SquareFont font;
    TextLayout layout(text, markup, false, font);
    layout.breakLines(10, width, 1);
    std::u32string shown;
    for (auto& line : layout.lines()) {
        if (&line != &layout.lines()[0]) shown += U'|';
        // Marks and U+2060, the invisible word joiner, have a place among the letters but are left
        // out of the result.
        for (int i = line.first; i < line.end; ++i)
            if (!layout.letters()[i].mark && layout.letters()[i].code != 0x2060) shown += layout.letters()[i].code;
    }
    return fromCodePoints(shown);
}

TEST(Text, LinesBreakTheJapaneseWay) {
    // Letters are 10 wide here, or 5 for Latin ones. Six letters of "星の歌です。星" would fit into 60
    // but leave one alone, so the break moves up behind の. A width of 0 means no wrapping.
    for (auto [text, width, lines] : std::initializer_list<std::tuple<const char*, float, const char*>>{
             {"サディアと合言葉を", 60, "サディアと|合言葉を"},
             {"選んでください。", 70, "選んで|ください。"},
             {"並べ替えと歌唱力", 50, "並べ替えと|歌唱力"},
             {"「星の丘」を出る", 60, "「星の|丘」を出る"},
             {"ダウンロードした", 50, "ダウンロー|ドした"},  // longer than a line
             {"ああちょっと", 30, "ああ|ちょっ|と"},
             {"スーーーー", 20, "スー|ーー|ー"},  // no good place
             {"HPが上がる", 30, "HPが|上がる"},
             {"星の歌です。星", 60, "星の|歌です。星"},  // no last line of a letter or two
             {"get 12 coins", 35, "get 12 |coins"},
             {"abcdefgh", 20, "abcd|efgh"},
             {"あ\nい\n", 100, "あ|い|"},
             {"星の歌", 0, "星の歌"},
             {"<b>あい</b><color=red>うえ</color>", 30, "あ|いうえ"},
         })
        EXPECT_EQ(linesOf(text, width), lines);
}

TEST(Text, OnlyWholeAndKnownMarksAreMarkup) {
    // In the crossed case, </color> does not close the innermost open mark <b>, so it stays text,
    // and <color=red> is then left without an end.
    for (auto [text, shown] : std::initializer_list<std::pair<const char*, const char*>>{
             {"<b>x</b>", "x"},
             {"<color=\"#FF8800\"><size=20>x</size></color>", "x"},
             {"<color='red'>x</color>", "x"},
             {"<b>x", "<b>x"},
             {"x</b>", "x</b>"},
             {"<i>x</i>", "<i>x</i>"},
             {"<color=reddish>x</color>", "<color=reddish>x</color>"},
             {"<size=>x</size>", "<size=>x</size>"},
             {"<color=red>a<b>b</color></b>", "<color=red>ab</color>"},
             {"1 < 2 <", "1 < 2 <"},
         }) {
        EXPECT_EQ(linesOf(text, 0), shown);
        EXPECT_EQ(linesOf(text, 0, false), text);
        // A text passed through literal must show its marks as written, even inside real markup.
        EXPECT_EQ(linesOf("<b>" + literal(text) + "</b>", 0), text);
    }
}

TEST(Text, InnerMarksWin) {
    SquareFont font;
    TextLayout layout("<size=20><color=red>a<color=blue>b</color>c</color></size>d", true, false, font);
    std::string seen;
    for (auto& letter : layout.letters())
        if (!letter.mark) seen += char(letter.code), seen += letter.colored ? letter.color.r > 0 ? "r" : "b" : "-";
    EXPECT_EQ(seen, "arbbcrd-");
    layout.breakLines(10, 0, 1);
    // Three letters of size 20 take 10 each and d at size 10 takes 5. The tallest letter sets the
    // height.
    EXPECT_EQ(layout.width(), 35);
    EXPECT_EQ(layout.height(), 20);
}

TEST(Text, StatesItsSizeAndFitsItself) {
    Ref<Object> object = Object::make("text");
    object->setSizeDelta({100, 40});
    Ref<Label> label = object->add<Label>();
    label->setFont(make<SquareFont>());
    label->setFontSize(20);
    label->setText("あいうえおかき");
    EXPECT_EQ(label->preferredWidth(), 140);
    EXPECT_EQ(label->preferredHeight(), 40);
    label->setWrap(false);
    EXPECT_EQ(label->preferredHeight(), 20);

    // The box is 100 by 40. Wrapped, size 20 gives two lines of five and four letters at 21 would
    // be too high; unwrapped, 7 * 14 = 98 still fits. The least size holds even where the text
    // overflows.
    for (auto [wrap, least, most, width] : {std::tuple{true, 10, 40, 20}, {true, 10, 18, 18}, {false, 10, 40, 14}, {true, 30, 40, 30}}) {
        label->setWrap(wrap);
        label->setBestFit(true, least, most);
        auto& first = label->mesh(1).corners;
        EXPECT_EQ(first[3].x - first[0].x, width);
    }
    Frame::clear();
}

TEST(Text, ShowsABoxForWhatNoFontHas) {
    Font& font = *Font::standard();
    for (char32_t letter : toCodePoints("🥺🫶")) EXPECT_EQ(font.advance(letter, 1, false), font.advance(U'□', 1, false));
    // Without this the comparison above would also hold if both widths were 0.
    EXPECT_GT(font.advance(U'□', 1, false), 0);
    for (char32_t letter : toCodePoints("\u200D\uFE0F\u00AD")) EXPECT_EQ(font.advance(letter, 1, false), 0);
}
}  // namespace
