/*
 * Lays a page of HTML out with litehtml and returns what it would draw as a flat list of boxes,
 * words and pictures, with the places of the links. run() renames the tags of drawings and
 * formulas, has gumbo parse the text once in limited memory, and only then lets litehtml build,
 * render and draw the page. PageRecorder answers the library's questions about sizes and records
 * its drawing calls. One Patience serves all steps, so they share a single time limit; when it is
 * over, the trial jumps out of the parser and the layout throws Lost.
 */
#include "engine/web/HtmlLayout.h"

#include <gumbo.h>
#include <litehtml/litehtml.h>
// These need the one above.
#include <litehtml/el_div.h>
#include <litehtml/el_font.h>
#include <litehtml/el_para.h>
#include <litehtml/el_table.h>
#include <litehtml/el_td.h>

#include <algorithm>
#include <chrono>
#include <csetjmp>
#include <memory_resource>

#include "engine/base/Format.h"
#include "engine/ui/TextLayout.h"

namespace {
constexpr int deepestNesting = 64, longestPhrase = 16, longestWord = 32, largestLetters = 200, usualLetters = 22;
constexpr size_t largestTree = 64 << 20, mostPictures = 300;
constexpr float highestPage = 500'000;
constexpr auto longestLayout = std::chrono::seconds(10);

/// How elements look where the page says nothing.
constexpr char plainStyle[] = R"(
html, body, div, p, h1, h2, h3, h4, h5, h6, ul, ol, dl, dt, dd, hr, pre, center, blockquote, figure, figcaption, form,
main, article, section, header, footer, nav, aside, br { display: block }
head, title, meta, link, base, style, script, template, iframe, object, sv-, mat- { display: none }
body { margin: 8px } p, ul, ol, dl, pre, blockquote { margin: 1em 0 } dd, blockquote { margin-left: 40px }
h1, h2, h3, h4, h5, h6 { margin: 0.7em 0 } h1 { font-size: 1.6em } h2 { font-size: 1.3em } small { font-size: 0.8em }
b, strong { font-weight: bold } u { text-decoration: underline } center { text-align: center } pre { white-space: pre-wrap }
a { color: #1673b8; text-decoration: underline } img { display: inline-block } hr { margin: 0.5em 0; border-top: 2px solid #ccc }
ul, ol { padding-left: 40px } ul { list-style-type: disc } ol { list-style-type: decimal } li { display: list-item }
table { display: table; border-collapse: separate; border-spacing: 2px } tr { display: table-row }
thead { display: table-header-group } tbody { display: table-row-group } tfoot { display: table-footer-group }
td, th { display: table-cell; vertical-align: middle } caption { display: table-caption }
)";

/// A few hundred bytes of a page can ask for work without end.
struct Patience {
    struct Lost {};

    const std::atomic<bool>& dropped;
    // Counted from construction, so the trial and the layout together get ten seconds.
    const std::chrono::steady_clock::time_point end = std::chrono::steady_clock::now() + longestLayout;

    bool isOver() const { return dropped || std::chrono::steady_clock::now() > end; }
    void check() const {
        // May only be thrown through C++ code; the parser is C, so TrialParse asks isOver() and
        // jumps instead.
        if (isOver()) throw Lost();
    }
};

/// Drawings and formulas are not shown, and the parser aborts on some that hold parts of tables. So it gets them by other names.
std::string withoutForeignTags(std::string html) {
    // Places found in the small letters are used in html, so lower() must leave every byte where
    // it was.
    const Text small = lower(html);
    // Only the last letter of the name changes, so the length stays: svg becomes sv- and math
    // becomes mat-, the names that plainStyle hides.
    for (std::string_view tag : {"<svg", "</svg", "<math", "</math"})
        for (size_t at = small.find(tag); at != Text::npos; at = small.find(tag, at + 1)) html[at + tag.size() - 1] = '-';
    return html;
}

/// The layout calls itself for each level of the page's tree, so the tree is tried first, in memory of a limited size.
class TrialParse {
public:
    explicit TrialParse(const Patience& patience) : patience_(patience) {}

    // True if the page can be parsed within the limits and its tree is shallow enough. The tree is
    // never given back to gumbo: it lies in memory_ and goes with this object.
    bool passes(const std::string& html) {
        GumboOptions options = kGumboDefaultOptions;
        options.allocator = allocate;
        // Nothing is freed singly, since memory_ gives all back at once; so used_ counts
        // everything ever asked for, not what is in use.
        options.deallocator = [](void*, void*) {};
        options.userdata = this;
        options.max_errors = 0;
        // Returns 0 at first; a jump from allocate() comes back here with 1. The jump skips
        // destructors, so no object that needs one may be alive in allocate() or the calls in
        // between.
        if (setjmp(escape_)) return false;  // the parser has no other way to be stopped
        return isShallow(*gumbo_parse_with_options(&options, html.data(), html.size())->root, deepestNesting);
    }

private:
    static void* allocate(void* data, size_t bytes) {
        auto& self = *static_cast<TrialParse*>(data);
        if ((self.used_ += bytes) > largestTree || self.patience_.isOver()) std::longjmp(self.escape_, 1);
        return self.memory_.allocate(std::max<size_t>(bytes, 1));
    }
    static bool isShallow(const GumboNode& node, int levels) {
        if (node.type != GUMBO_NODE_ELEMENT && node.type != GUMBO_NODE_TEMPLATE) return true;
        const GumboVector& children = node.v.element.children;
        // The root is called with 64, and an element met with 0 left fails: 64 elements inside
        // each other pass, 65 do not.
        return levels > 0 && std::all_of(children.data, children.data + children.length,
                                         [levels](void* child) { return isShallow(*static_cast<GumboNode*>(child), levels - 1); });
    }

    const Patience& patience_;
    std::pmr::monotonic_buffer_resource memory_;
    size_t used_ = 0;
    std::jmp_buf escape_;
};

/// An element that can hold others, and so be styled and laid out over and over.
template <class Element>
class Impatient : public Element {
public:
    Impatient(const litehtml::document::ptr& document, const Patience& patience) : Element(document), patience_(patience) {}
    int render(int x, int y, int width, bool again) override { return patience_.check(), Element::render(x, y, width, again); }
    int select(const litehtml::css_selector& selector, bool pseudo) override { return patience_.check(), Element::select(selector, pseudo); }
    using Element::select;

private:
    const Patience& patience_;
};

/// The library crashes on an outermost element that calls itself a part of a table.
class PageRoot : public Impatient<litehtml::html_tag> {
public:
    using Impatient::Impatient;
    // The library's own call would set the page's display again, so the block is put in after it.
    void parse_styles(bool again) override { Impatient::parse_styles(again), m_display = litehtml::display_block; }
};

/// The library numbers only items of a kind of its own.
class NumberedList : public Impatient<litehtml::html_tag> {
public:
    using Impatient::Impatient;
    bool appendChild(const litehtml::element::ptr& child) override {
        // Other children take no number: with start 5, the items get 5, 6 and 7 whatever stands
        // between them. A start that cannot be read counts as 1.
        if (std::string_view(child->get_tagName()) == "li")
            child->set_attr("list_index", toText(int64_t(readInt(get_attr("start", "1")).value_or(1)) + items_++).c_str());
        return Impatient::appendChild(child);
    }

private:
    int items_ = 0;
};

// The y of these places grows downward, so Rect::top() is the lower edge on the page.
Rect placeOf(const litehtml::position& at) { return {float(at.x), float(at.y), float(at.width), float(at.height)}; }
Color colorOf(litehtml::web_color color) { return Color::bytes(color.red, color.green, color.blue, color.alpha); }

/// Measures for the library, and writes down what that would draw.
class PageRecorder final : public litehtml::document_container {
public:
    PageRecorder(const HtmlLayout& layout, const Patience& patience) : layout_(layout), patience_(patience) {}

    HtmlPage page;
    std::vector<HtmlPage::Piece> underlines;  // kept apart, or they would cut the lines into words

    /// A link is as large as all that it holds.
    void collectLinks(const litehtml::element& element, const char* address) {
        if (element.get_display() == litehtml::display_none) return;
        // The innermost link wins; one without href makes address null, so what it holds is no
        // link.
        if (std::string_view(element.get_tagName()) == "a") address = element.get_attr("href");
        // An inline element is not recorded itself, for it may be broken over several lines; the
        // search goes down until it meets something that is not inline, which then stands for all
        // within it.
        if (address && (element.get_display() != litehtml::display_inline)) {
            litehtml::position place = element.get_placement();
            place += element.get_paddings();
            if (place.width > 0) page.links.push_back({placeOf(place), address});
            return;
        }
        for (size_t i = 0; i < element.get_children_count(); ++i) collectLinks(*element.get_child(int(i)), address);
    }

private:
    using Handle = litehtml::uint_ptr;
    using Piece = HtmlPage::Piece;
    // What a font handle stands for: a handle is the place in faces_ plus one, so that 0 can mean
    // none.
    struct Face {
        float size;
        bool bold, underlined;
    };

    Handle create_font(const char*, int size, int weight, litehtml::font_style, unsigned decoration, litehtml::font_metrics* metrics) override {
        const Face face{float(std::clamp(size, 1, largestLetters)), weight >= 600, bool(decoration & litehtml::font_decoration_underline)};
        metrics->height = int(std::lround(face.size * layout_.lineHeight));
        metrics->ascent = int(std::lround(face.size * layout_.ascent));
        // Taken as the rest, so that both parts add up to the height in spite of rounding: size 22
        // with line height 1.3 and ascent 1 gives 29, 22 and 7.
        metrics->descent = metrics->height - metrics->ascent;
        metrics->x_height = int(face.size * 0.7f);  // what stands in the middle of a line goes by the kanji
        // Spaces must come to draw_text too, or the gaps between words would keep them from
        // joining into a line.
        metrics->draw_spaces = true;
        faces_.push_back(face);
        return faces_.size();
    }
    Face faceOf(Handle font) const { return font ? faces_[font - 1] : Face{usualLetters, false, false}; }

    int text_width(const char* text, Handle font) override {
        patience_.check();
        float width = 0;
        for (char32_t letter : toCodePoints(text)) {
            const auto known = layout_.advances.find(letter);
            width += known != layout_.advances.end() ? known->second : 1;
        }
        return int(std::lround(width * faceOf(font).size));
    }

    /// Lines break where those of all other texts do.
    void split_text(const char* text, const std::function<void(const char*)>& onWord, const std::function<void(const char*)>& onSpace) override {
        std::u32string word;
        auto endWord = [&] {
            // The text is gone after the call, so onWord must copy what it keeps; the exchange
            // leaves word empty for the next one.
            if (!word.empty()) onWord(fromCodePoints(std::exchange(word, {})).c_str());
        };
        const std::u32string letters = toCodePoints(text);
        const std::vector<TextLayout::Start> starts = TextLayout::findStarts(letters);
        for (size_t i = 0; i < letters.size(); ++i) {
            const bool isSpace = letters[i] <= U' ';
            // A long run without a break is cut, so that it can wrap: 40 code points that are all
            // Start::letter become 16, 16 and 8.
            const size_t longest = starts[i] == TextLayout::Start::letter ? longestPhrase : longestWord;
            if (isSpace || word.size() >= longest || starts[i] == TextLayout::Start::phrase) endWord();
            isSpace ? onSpace(letters[i] == U'\n' ? "\n" : " ") : word.push_back(letters[i]);
        }
        endWord();
    }

    /// Words that follow each other in a line become one piece.
    void draw_text(Handle, const char* text, Handle font, litehtml::web_color color, const litehtml::position& at) override {
        const Face face = faceOf(font);
        const Piece word{Piece::words, placeOf(at), colorOf(color), text, face.size, face.bold};
        // Points into page.pieces, so nothing may be added there before its last use; the
        // underline goes to another list.
        Piece* line = page.pieces.empty() ? nullptr : &page.pieces.back();
        if (face.underlined) underlines.push_back({Piece::box, {word.place.x, word.place.top() - 2, word.place.width, 2}, word.color});
        // Joins only what touches exactly; the places come from whole numbers, so comparing floats
        // works. A line that is already wider than the view gets no more words.
        if (!line || line->kind != Piece::words || font != lineFont_ || line->color != word.color || line->place.y != word.place.y ||
            line->place.right() != word.place.x || line->place.width > layout_.view.x) {
            lineFont_ = font;
            return page.pieces.push_back(word);
        }
        line->text += word.text;
        line->place.width += word.place.width;
    }

    void draw_list_marker(Handle, const litehtml::list_marker& marker) override {
        addBox(placeOf(marker.pos), marker.color, float(marker.pos.width) / 2);
    }

    void draw_background(Handle, const litehtml::background_paint& paint) override {
        // The colour goes first, so the picture lies in front of it. The upper left radius stands
        // for all four corners.
        addBox(placeOf(paint.clip_box), paint.color, float(paint.border_radius.top_left_x));
        if (paint.image.empty()) return;
        const litehtml::position place(paint.position_x, paint.position_y, paint.image_size.width, paint.image_size.height);
        page.pieces.push_back({Piece::picture, placeOf(place), {1, 1, 1, 1}, paint.image});
    }

    void draw_borders(Handle, const litehtml::borders& borders, const litehtml::position& at, bool) override {
        const Rect all = placeOf(at);
        auto add = [this](const litehtml::border& border, Rect place) {
            if (border.style > litehtml::border_style_hidden) addBox(place, border.color, 0);
        };
        const float left = float(borders.left.width), right = float(borders.right.width), bottom = float(borders.bottom.width);
        // Below a round box, whose ground has just been drawn, it is the edge of a thick plate.
        if (bottom > 0 && borders.radius.bottom_left_x > 0 && !page.pieces.empty() && page.pieces.back().place == all) {
            // The copy is taken at full height before the ground is cut, and goes in behind it: a
            // box 40 high with a border of 4 becomes a ground of 36 over an edge of 40, of which 4
            // show. The other three borders are not drawn then.
            Piece edge = page.pieces.back();
            edge.color = colorOf(borders.bottom.color);
            page.pieces.back().place.height -= bottom;
            page.pieces.insert(page.pieces.end() - 1, edge);
            return;
        }
        add(borders.left, {all.x, all.y, left, all.height});
        add(borders.right, {all.right() - right, all.y, right, all.height});
        add(borders.top, {all.x, all.y, all.width, float(borders.top.width)});
        add(borders.bottom, {all.x, all.top() - bottom, all.width, bottom});
    }

    void addBox(Rect place, litehtml::web_color color, float radius) {
        // Boxes without colour or extent are not recorded, so a clear ground adds no piece that
        // draw_borders could turn into a plate.
        if (color.alpha > 0 && place.width > 0 && place.height > 0) page.pieces.push_back({Piece::box, place, colorOf(color), "", radius});
    }

    void load_image(const char* address, const char*, bool) override {
        if (*address && page.pictures.size() < mostPictures && std::ranges::count(page.pictures, Text(address)) == 0)
            page.pictures.push_back(address);
    }
    void get_image_size(const char* address, const char*, litehtml::size& size) override {
        const auto known = layout_.pictureSizes.find(address);
        const vec2 found = known != layout_.pictureSizes.end() ? known->second : vec2(0);
        size.width = int(found.x), size.height = int(found.y);
    }

    /// None leaves it to the library.
    litehtml::element::ptr create_element(const char* tag, const litehtml::string_map&, const litehtml::document::ptr& document) override {
        using namespace litehtml;
        const std::string_view name = tag;
        // For these the library must make its own classes; without this list they would fall to
        // the plain html_tag at the end, and img would load no picture.
        for (const char* own : {"br", "img", "tr", "style", "base", "body", "script", "title"})
            if (name == own) return nullptr;
        if (name == "html") return std::make_shared<PageRoot>(document, patience_);
        if (name == "ol") return std::make_shared<NumberedList>(document, patience_);
        if (name == "div") return std::make_shared<Impatient<el_div>>(document, patience_);
        if (name == "p") return std::make_shared<Impatient<el_para>>(document, patience_);
        if (name == "font") return std::make_shared<Impatient<el_font>>(document, patience_);
        if (name == "table") return std::make_shared<Impatient<el_table>>(document, patience_);
        if (name == "td" || name == "th") return std::make_shared<Impatient<el_td>>(document, patience_);
        return std::make_shared<Impatient<html_tag>>(document, patience_);
    }

    void set_base_url(const char* address) override { page.base = address ? address : ""; }
    void get_client_rect(litehtml::position& view) const override { view = {0, 0, int(layout_.view.x), int(layout_.view.y)}; }
    void get_media_features(litehtml::media_features& media) const override {
        media.type = litehtml::media_type_screen;
        media.width = media.device_width = int(layout_.view.x);
        media.height = media.device_height = int(layout_.view.y);
    }
    void get_language(std::string& language, std::string&) const override { language = "ja"; }
    // Held in bounds first, since the product with 4 could overflow an int; 12 points become 16
    // pixels.
    int pt_to_px(int points) const override { return std::clamp(points, -100'000, 100'000) * 4 / 3; }
    int get_default_font_size() const override { return usualLetters; }
    const char* get_default_font_name() const override { return "game"; }

    // Handles are places in faces_, so a face taken out would shift the others; all stay until the
    // recorder goes.
    void delete_font(Handle) override {}
    void set_caption(const char*) override {}
    void link(const litehtml::document::ptr&, const litehtml::element::ptr&) override {}
    void on_anchor_click(const char*, const litehtml::element::ptr&) override {}
    void set_cursor(const char*) override {}
    void transform_text(std::string&, litehtml::text_transform) override {}
    void import_css(std::string&, const std::string&, std::string&) override {}
    void set_clip(const litehtml::position&, const litehtml::border_radiuses&, bool, bool) override {}
    void del_clip() override {}

    const HtmlLayout& layout_;
    const Patience& patience_;
    std::vector<Face> faces_;
    Handle lineFont_ = 0;
};
}  // namespace

std::optional<HtmlPage> HtmlLayout::run() const try {
    const Patience patience{dropped};
    const std::string text = withoutForeignTags(html.c_str());  // the layout reads up to the first zero
    // Must come before litehtml sees the text: its recursion over a deep tree could use up the
    // stack.
    if (!TrialParse(patience).passes(text)) return {};
    litehtml::context context;
    context.load_master_stylesheet(plainStyle);
    PageRecorder recorder(*this, patience);
    // Declared after context and recorder so that it is destroyed before them; its destructor
    // still calls the recorder to delete its fonts.
    const auto document = litehtml::document::createFromUTF8(text.c_str(), &recorder, &context);
    if (!document || !document->root()) return {};
    document->render(int(view.x));
    // Without a clip the whole page is recorded, not only the first view of it.
    document->draw(0, 0, 0, nullptr);
    recorder.collectLinks(*document->root(), nullptr);
    HtmlPage& page = recorder.page;
    page.pieces.insert(page.pieces.end(), recorder.underlines.begin(), recorder.underlines.end());
    page.height = std::clamp(float(document->height()), 0.f, highestPage);
    return std::move(page);
} catch (const Patience::Lost&) {
    return {};
} catch (const std::exception&) {
    // Other failures, such as memory that runs out, also end as no page instead of leaving the
    // worker's function.
    return {};
}
