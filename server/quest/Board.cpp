/*
 * Parses the text of a board into tiles with columns and rows, and into lines that are found by
 * their first word. The constructor goes through the text once, lets place turn half rows into
 * rows, and then refuses lines that are neither a setting nor drawn. Faults go through fail, which
 * throws, so a Board that has been constructed has passed these checks.
 */
#include "server/quest/Board.h"

#include <algorithm>

#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "server/Game.h"
#include "server/quest/Progress.h"

namespace {
constexpr size_t columnWidth = 3;  // letters of the drawing
constexpr std::string_view boardSettings[] = {"stage", "sky", "music", "power", "loot", "reward", "talk", "rules"};

/// With their places in the line.
std::vector<std::pair<size_t, Text>> wordsOfLine(const Text& text) {
    std::vector<std::pair<size_t, Text>> words;
    for (size_t start = text.find_first_not_of(' '); start != Text::npos;) {
        const size_t end = std::min(text.find(' ', start), text.size());
        words.emplace_back(start, text.substr(start, end - start));
        start = text.find_first_not_of(' ', end);
    }
    return words;
}
}  // namespace

bool Board::Line::says(std::string_view word) const { return std::ranges::find(words, Text(word)) != words.end(); }

int Board::Line::value(std::string_view key, int otherwise) const {
    // A value that can't be read counts as missing: "moves=x" gives `otherwise`.
    for (const Text& word : words)
        if (word.starts_with(Text(key) + "=")) return readInt(word.substr(key.size() + 1)).value_or(otherwise);
    return otherwise;
}

Board Board::read(Game& game, const QuestId& id) {
    // Only the file's name follows BOARDS_OF; the caller's id stays as it is. A trial board goes
    // before both. A file that can't be read counts as an empty text, which place refuses for want
    // of a start.
    QuestId drawn = id;
    if (const auto event = id.isEvent ? game.tables().find(&S_EVENT::EVENT_ID, id.area) : nullptr; event && event->BOARDS_OF)
        drawn.area = event->BOARDS_OF;
    const Text name = game.trialBoard.empty() ? drawn.name() : "trials/" + game.trialBoard;
    const Text file = game.options.content + "/boards/" + name + ".board";
    return Board(file, Files::readAt(file).value_or(""));
}

Board::Board(Text file, std::string_view text) : file_(std::move(file)) {
    // `number` counts all lines, for the messages, but `halfRow` only those of the drawing, so
    // that other lines between them don't shift the tiles.
    int number = 0, halfRow = 0;
    for (const Text& line : split(text, "\n")) {
        ++number;
        if (line.starts_with("|"))
            readDrawing(line.substr(1), number, halfRow++);
        else if (!line.starts_with("#"))
            readLine(line, number);
    }
    place();
    for (auto& [key, line] : lines_)
        if (std::ranges::find(boardSettings, std::string_view(key)) == std::end(boardSettings) && std::ranges::count(tiles, key, &Tile::mark) == 0)
            fail(line.number, "\"" + key + "\" is no setting and is not drawn");
}

void Board::readDrawing(const Text& text, int number, int halfRow) {
    for (auto& [place, mark] : wordsOfLine(text)) {
        // A mark begins at the second letter of its column: "E2" at place 4 stands in column 1,
        // and at place 5 it is refused.
        if (place % columnWidth != 1) fail(number, "\"" + mark + "\" stands between two columns");
        const size_t digits = std::min(mark.find_first_of("0123456789"), mark.size());
        // A mark without digits is all code and has the number 0.
        const std::optional<int> value = digits < mark.size() ? readInt(mark.substr(digits)) : 0;
        if (!value) fail(number, "\"" + mark + "\" is no tile");
        tiles.push_back({int(place / columnWidth), halfRow, number, mark, mark.substr(0, digits), *value});
    }
}

void Board::readLine(const Text& text, int number) {
    const auto words = wordsOfLine(text);
    if (words.empty()) return;
    if (lines_.has(words[0].second)) fail(number, "\"" + words[0].second + "\" is told twice");
    Line& line = lines_[words[0].second];
    line.number = number;
    if (words.size() > 1) line.text = trimmed(text.substr(words[1].first));
    for (size_t i = 1; i < words.size(); ++i) line.words.push_back(words[i].second);
}

/// Each line of the drawing is half a row, and odd columns stand half a row lower than even ones.
void Board::place() {
    if (count("S") != 1 || count("@") == 0) fail(1, "a board needs one start and a goal");
    const Tile start = *std::ranges::find(tiles, Text("S"), &Tile::code);
    // The drawing may begin at either half, so the start settles which one fits. A start in column
    // 1 and half row 2 gives a shift of 1 and comes to row 1. In column 0, half row 1 then fits
    // and half row 2 doesn't.
    const int shift = (start.x + start.y) % 2;
    for (Tile& tile : tiles) {
        if ((tile.x + tile.y + shift) % 2 != 0) fail(tile.line, "\"" + tile.mark + "\" stands half a row too high or too low");
        tile.y = (tile.y + shift) / 2;
        columns = std::max(columns, tile.x + 1);
        rows = std::max(rows, tile.y + 1);
    }
    // BoardLayout numbers the tiles and draws its luck in this order, so another order would
    // change both.
    std::ranges::sort(tiles, {}, [](const Tile& tile) { return std::pair(tile.x, tile.y); });
}

const Board::Line& Board::line(std::string_view key) const {
    static const Line nothing;
    const Line* found = lines_.find(key);
    return found ? *found : nothing;
}

const Board::Line& Board::legend(const Tile& tile) const {
    // A line with nothing behind its first word is refused too, so callers may take words.front().
    if (line(tile.mark).words.empty()) fail(tile.line, "no line says what \"" + tile.mark + "\" is");
    return line(tile.mark);
}

int Board::setting(std::string_view key, int otherwise) const {
    const Line& found = line(key);
    // A number of 0 marks the empty line that stands for an unknown key, as those of the text
    // count from 1. A setting that is there but can't be read is a fault and doesn't fall back to
    // `otherwise`.
    const std::optional<int> value = found.number ? readInt(found.text) : otherwise;
    if (!value) fail(found.number, "\"" + found.text + "\" is no number");
    return *value;
}

int Board::count(std::string_view code) const { return int(std::ranges::count(tiles, Text(code), &Tile::code)); }

void Board::fail(int line, const Text& message) const {
    logContent(file_, line, message);
    throw Refusal{Code::server};
}
