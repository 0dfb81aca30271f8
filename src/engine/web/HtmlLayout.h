#pragma once
#include <atomic>
#include <map>
#include <optional>
#include <unordered_map>
#include <vector>

#include "engine/base/Text.h"
#include "engine/base/Vector.h"

/// A web page, laid out. Places are measured from its upper left corner, downward; a pixel of the page is a unit.
struct HtmlPage {
    struct Piece {
        enum Kind { box, words, picture } kind;
        Rect place;
        Color color;
        Text text;       // the words, or the picture's address as the page has it
        float size = 0;  // of the letters, or the radius of a box's corners
        bool bold = false;
    };
    struct Link {
        Rect place;
        Text address;
    };

    std::vector<Piece> pieces;  // from the back to the front
    std::vector<Link> links;
    std::vector<Text> pictures;  // each that it asks for, once
    Text base;                   // what its addresses count from, if it says so
    float height = 0;
};

/// The work of laying a page out. It touches nothing else, so it may run on any thread.
struct HtmlLayout {
    std::string html;
    vec2 view{0, 0};
    std::unordered_map<char32_t, float> advances;  // of letters, at size 1
    float ascent = 1, lineHeight = 1.3f;
    std::map<Text, vec2> pictureSizes;  // of those that have come
    std::atomic<bool> dropped = false;  // nobody waits for it any more

    /// Nothing for a page that is nested too deeply, or takes too much memory or time.
    std::optional<HtmlPage> run() const;
};
