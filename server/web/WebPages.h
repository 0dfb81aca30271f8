#pragma once
#include <optional>
#include <vector>

#include "engine/base/Dict.h"
#include "engine/base/Text.h"

class Game;

/// A web page being asked for. The game is open as in a request, but nothing that is changed is kept.
struct Visit {
    Game& game;
    Dict<Text, Text> query;

    Text text(std::string_view name) const { return query.get(Text(name)); }
    int whole(std::string_view name) const;
};

/// What a page puts into the frame that all share. `content/pages/style.css` is their look.
struct WebPage {
    Text title;  // plain text
    Text body;   // HTML
};

/// The web pages that a subject works out. One that is always the same is a file in `content/pages/` instead.
///
///     WebPage rates(Visit& visit) { return {"提供割合", Html::heading("★5") + Html::table({"カード", "割合"}, rows)}; }
///     const WebPages gachaPages{{"notice/gacha", rates}};
///
/// "notice/gacha" is reached as "notice/gacha.php", "notice/gacha/index.php" and "notice/?pn=gacha" alike. A page that `require`s
/// in vain is not found.
class WebPages {
public:
    struct Entry {
        std::string_view address;
        WebPage (*make)(Visit& visit);
    };
    WebPages(std::initializer_list<Entry> entries);

    struct Answer {
        int status;
        Text kind;
        std::string body;
    };
    /// A page or a picture, by its address below the web root.
    static Answer answer(Game& game, Text address, Dict<Text, Text> query);
};

/// Pieces of pages. Arguments called `text` are escaped, those called `html` stay as they are.
namespace Html {
Text escaped(std::string_view text);
Text heading(std::string_view text);
Text paragraph(std::string_view text);
Text note(std::string_view text);  // small and pale
Text nothing(std::string_view text);  // stands in the place of a list without rows
/// A picture of an asset bundle, so many units wide; with 0 as wide as the page.
Text picture(std::string_view bundle, std::string_view name, int width = 0);
/// A row to tap, which leads to an address below the web root.
Text entry(std::string_view address, std::string_view html);
/// The heads are texts, and there may be none; the cells are HTML.
Text table(const std::vector<Text>& heads, const std::vector<std::vector<Text>>& rows);
}  // namespace Html
