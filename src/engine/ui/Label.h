#pragma once
#include "engine/ui/Align.h"
#include "engine/ui/Font.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/TextLayout.h"

/// A text on a canvas. New ones wrap, cut what is too high and read markup: <color=…>, <size=…> and <b>.
class Label : public Graphic {
    COMPONENT(Label)
public:
    using Align = ::Align;
    enum class Style { normal, bold };

    const Text& text() const { return text_; }
    void setText(const Text& text);
    ATTRIBUTE("text", setText);
    Ref<Font> font() const { return font_; }
    void setFont(Ref<Font> font);
    ATTRIBUTE("font", setFont);
    int fontSize() const { return fontSize_; }
    void setFontSize(int size);
    ATTRIBUTE("font-size", setFontSize);
    void setStyle(Style style);
    ATTRIBUTE("style", setStyle);
    Align align() const { return align_; }
    void setAlign(Align align);
    ATTRIBUTE("align", setAlign);
    void setLineSpacing(float lines);  // 1 is the font's own, and so is 0
    ATTRIBUTE("line-spacing", setLineSpacing);
    void setWrap(bool wrap);  // else lines run on beyond the rectangle
    ATTRIBUTE("wrap", setWrap);
    void setCut(bool cut);  // else lines run on below the rectangle; the first is always shown
    ATTRIBUTE("cut", setCut);
    /// Off for names and comments of players, which are shown literally.
    void setMarkup(bool markup);
    ATTRIBUTE("markup", setMarkup);
    /// The largest size between both at which the text fits.
    void setBestFit(bool fit, int least = 10, int most = 40);
    void setFitBetween(vec2 sizes) { setBestFit(true, int(sizes.x), int(sizes.y)); }
    ATTRIBUTE("best-fit", setFitBetween);

    float preferredWidth();   // on one line
    float preferredHeight();  // at the present width
    vec2 preferredSize() override { return {preferredWidth(), preferredHeight()}; }
    /// Where a caret can stand: before each letter and behind the last one, as high as the line, without width.
    std::vector<Rect> gaps();

    bool sharp() const override { return true; }

protected:
    void draft(Draft& draft) override;
    float overhang() const override;

private:
    /// The text in its place.
    struct Setting {
        TextLayout layout;
        Rect area;
        vec2 share;        // of the free room, by the alignment
        size_t lineCount;  // shown ones
        float top;

        float start(size_t line) const { return area.x + (area.width - layout.lines()[line].width) * share.x; }
    };

    template <class T>
    void set(T& field, const T& value);
    Font* usedFont();
    Setting arrange(Font& font) const;
    float fittingSize(TextLayout& layout, vec2 room) const;
    void addLetter(Draft& draft, Font& font, const TextLayout::Letter& letter, float size, vec2 pen) const;
    void addNothing(Draft& draft) const;

    Text text_;
    Ref<Font> font_;
    int fontSize_ = 24;
    Style style_ = Style::normal;
    Align align_ = Align::middleCenter;
    float lineSpacing_ = 1;
    bool wrap_ = true, cut_ = true, markup_ = true, bestFit_ = false;
    int leastSize_ = 10, mostSize_ = 40;
};

/// Makes every mark in a player's text literal, for use inside a text with markup.
Text literal(std::string_view text);
