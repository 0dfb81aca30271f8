#pragma once
#include <vector>

#include "engine/ui/Font.h"

/// A text cut into letters and lines. Everything is measured in units, so that lines break alike on every screen.
class TextLayout {
public:
    /// A line may begin with a phrase, and if that is longer than a line, with some letters within it.
    enum class Start : char { no, letter, phrase };
    struct Letter {
        char32_t code;
        float width;          // at size 1
        float size = 0;       // 0: that of the text
        Color color;
        bool colored = false; // by a mark; else it has that of the text
        bool bold = false;
        bool mark = false;    // part of the markup and not shown
        Start start = Start::no;
    };
    struct Line {
        int first, end;
        float width;  // without blanks at the end
        float baseline;  // from the top, downward
        float bottom;
        float inkBottom;  // without the room between lines
    };

    static std::vector<Start> findStarts(std::u32string_view letters);  // for each letter

    TextLayout(std::string_view text, bool markup, bool bold, Font& font);
    /// `width` 0: lines end only where the text says so.
    void breakLines(float size, float width, float spacing);

    const std::vector<Letter>& letters() const { return letters_; }
    const std::vector<Line>& lines() const { return lines_; }
    float sizeOf(const Letter& letter) const { return letter.size > 0 ? letter.size : size_; }
    float advance(const Letter& letter) const { return letter.mark ? 0 : letter.width * sizeOf(letter); }
    float width() const;
    float height() const { return height_; }

private:
    void readMarks();
    void readStarts();
    int lineEnd(int first, int end, float width);
    void addLine(int first, int end, float spacing);

    Font& font_;
    std::vector<Letter> letters_;
    std::vector<Line> lines_;
    bool startsRead_ = false;
    float size_ = 0;
    float height_ = 0;
};
