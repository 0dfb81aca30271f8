/*
 * Answers requests for web pages and pictures. An address is looked up among the entries that
 * `WebPages` objects have registered, then among the written files, and what is found goes into
 * one common frame. The maker of a registered page runs inside a change that is undone at once, so
 * it can use the game's code without altering the game. Pictures take another way, out of the
 * asset archives. The `Html` functions build the bodies, and some of them take finished markup
 * that their caller must have escaped.
 */
#include "server/web/WebPages.h"

#include "data/records/System.h"
#include "engine/assets/Archive.h"
#include "engine/base/Files.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "server/Game.h"

namespace {
constexpr const char* html = "text/html; charset=utf-8";
// Takes the title, the body, the style sheet and the web address, in this order. The base makes
// relative links, such as those of `Html::picture`, start from that address whatever page they
// stand on.
constexpr const char* frame = R"(<!DOCTYPE html>
<html lang="ja">
<meta charset="utf-8">
<meta name="viewport" content="width=640">
<base href="{3}/">
<title>{0}</title>
<style>{2}</style>
<h1>{0}</h1><div class="page">{1}</div>
</html>
)";

// Made at the first call, so that `WebPages` objects can be globals of several source files, whose
// order of construction is not fixed.
Dict<Text, WebPages::Entry>& allPages() {
    static Dict<Text, WebPages::Entry> pages;
    return pages;
}

Text pageFile(const Game& game, const Text& name) {
    return Files::readAt(game.options.content + "/pages/" + name).value_or("");
}

/// A file begins with its title as `<h1>`.
std::optional<WebPage> writtenPage(const Game& game, const Text& address) {
    // The address becomes part of a file name. Without a dot among the allowed signs, no ".." can
    // lead out of the folder of pages.
    if (address.find_first_not_of("abcdefghijklmnopqrstuvwxyz0123456789_/") != Text::npos) return {};
    const Text text = pageFile(game, address + ".html");
    const size_t end = text.find("</h1>");
    if (!text.starts_with("<h1>") || end == Text::npos) return {};
    // 4 and 5 are the lengths of the two tags. In "<h1>News</h1><p>", `end` is 8: the title is the
    // 4 characters from 4, and the body begins at 13.
    return WebPage{text.substr(4, end - 4), text.substr(end + 5)};
}

std::optional<WebPage> findPage(Visit& visit, const Text& address, const std::optional<DateTime>& travel) {
    const WebPages::Entry* entry = allPages().find(address);
    if (!entry) return writtenPage(visit.game, address);
    std::optional<WebPage> page;
    try {
        // The undo stands inside the change, after the page has been made; the page itself lies
        // outside and stays. If the maker throws, there is no page: a refusal passes silently,
        // other errors are logged.
        visit.game.change([&] { page = entry->make(visit), visit.game.undo(); }, travel);
    } catch (const Refusal&) {
    } catch (const std::exception& error) {
        logError(error.what());
    }
    return page;
}

/// A tester who follows a link to another of our pages stays in his time.
Text withTravelInLinks(Text body, const DateTime& travel) {
    constexpr std::string_view opening = "href=\"";
    for (size_t at = body.find(opening); at != Text::npos; at = body.find(opening, at)) {
        at += opening.size();
        const Text link = body.substr(at, body.find_first_of("\"#", at) - at);
        // Links with a scheme lead elsewhere, and empty ones only to a place on the same page.
        if (link.empty() || link.find(':') != Text::npos) continue;
        // The time goes before any "#", and behind "&amp;" if there is a query already:
        // "news?id=2#top" becomes "news?id=2&amp;time_machine_time=...#top". The search then goes
        // on from the start of this link, past its own opening.
        body.insert(at + link.size(), (link.find('?') == Text::npos ? "?" : "&amp;") + travel.text("time_machine_time=yyyy-MM-dd%20HH:mm:ss"));
    }
    return body;
}

/// "items/Coin.png"; the bundle "resources" is what the game brings along.
WebPages::Answer findPicture(Game& game, const Text& path) {
    const size_t slash = path.find('/');
    const Text name = path.substr(0, slash);
    Text file = name == "resources" ? "resources.pack" : "";
    // Held only while the bundle is looked up. The path is copied out, so that reading the archive
    // does not keep the game waiting.
    std::unique_lock lock(game.mutex);
    if (const auto bundle = game.bundles().find(&M_ASSET_BUNDLE_LIST_2::ASSET_BUNDLE_NAME, name)) file = bundle->ASSET_BUNDLE_PATH;
    lock.unlock();
    if (file.empty() || !path.ends_with(".png")) return {404, html};
    const auto archive = Archive::fromFile(game.options.content + "/" + file, name);
    const int number = archive ? archive->find(path.substr(slash + 1)) : -1;
    if (number < 0) return {404, html};
    return {200, "image/png", archive->read(number).value_or("")};
}
}  // namespace

int Visit::whole(std::string_view name) const { return readInt(text(name)).value_or(0); }

WebPages::WebPages(std::initializer_list<Entry> entries) {
    for (const Entry& entry : entries) {
        if (allPages().has(Text(entry.address))) logError("there are two pages " + Text(entry.address));
        allPages().set(Text(entry.address), entry);
    }
}

WebPages::Answer WebPages::answer(Game& game, Text address, Dict<Text, Text> query) {
    if (address.starts_with("picture/")) return findPicture(game, address.substr(8));
    Visit visit{game, std::move(query)};
    // Cut before the page number is added: "news/index" with a `pn` of 2 is looked up as "news/2".
    if (address.ends_with("/index")) address.resize(address.size() - 6);
    if (!visit.text("pn").empty()) address += "/" + visit.text("pn");

    const std::optional<DateTime> travel = game.travel(visit.text("time_machine_time"));
    std::optional<WebPage> found = findPage(visit, address, travel);
    if (found && travel) found->body = withTravelInLinks(found->body, *travel);
    const WebPage page = found.value_or(WebPage{"ページがありません", Html::paragraph("おさがしのページは見つかりませんでした。")});
    // Only the title is escaped here. The body goes out as it is, so whoever makes a page has to
    // escape the text in it.
    return {found ? 200 : 404, html, format(frame, Html::escaped(page.title), page.body, pageFile(game, "style.css"), game.webAddress)};
}

namespace Html {
Text escaped(std::string_view text) {
    Text result(text);
    // The order matters: "&" goes first, or "<" would end as "&amp;lt;", and the line break goes
    // last, or its own brackets would be escaped.
    for (auto [sign, name] : {std::pair{"&", "&amp;"}, {"<", "&lt;"}, {">", "&gt;"}, {"\"", "&quot;"}, {"\n", "<br>"}})
        result = replaceAll(result, sign, name);
    return result;
}

Text heading(std::string_view text) { return "<h2>" + escaped(text) + "</h2>"; }
Text paragraph(std::string_view text) { return "<p>" + escaped(text) + "</p>"; }
Text note(std::string_view text) { return R"(<p class="note">)" + escaped(text) + "</p>"; }

Text nothing(std::string_view text) {
    return picture("resources", "Graphics/Common/Texture/Quiet_Night") + R"(<p class="center">)" + escaped(text) + "</p>";
}

Text picture(std::string_view bundle, std::string_view name, int width) {
    const Text size = width > 0 ? format(R"(width="{0}")", width) : R"(class="wide")";
    return format(R"(<img src="picture/{0}/{1}.png" {2}>)", escaped(lower(bundle)), escaped(name), size);
}

// `html` is put in as markup, so that an entry can hold a picture; plain text needs `escaped`
// first.
Text entry(std::string_view address, std::string_view html) { return format(R"(<a class="entry" href="{0}">{1}</a>)", escaped(address), html); }

Text table(const std::vector<Text>& heads, const std::vector<std::vector<Text>>& rows) {
    Text result = "<table>";
    for (const Text& head : heads) result += "<th>" + escaped(head) + "</th>";
    // Unlike the heads, the cells are not escaped: they may hold links or pictures, and plain text
    // has to come escaped. A row without cells still gives one empty cell.
    for (const auto& row : rows) result += "<tr><td>" + join(row, "</td><td>") + "</td></tr>";
    return result + "</table>";
}
}  // namespace Html
