#pragma once
#include <optional>
#include <vector>

#include "engine/base/Dict.h"
#include "engine/base/Text.h"

class Game;
struct QuestId;

/// A board as its designer has written it: a drawing of tiles, and lines that say what stands on them. The format is told in
/// content/boards/README.md.
class Board {
public:
    /// A fault of the file is logged with its line and refuses the request.
    static Board read(Game& game, const QuestId& id);
    Board(Text file, std::string_view text);

    /// A line outside the drawing: a setting, or what a mark stands for.
    struct Line {
        int number = 0;
        Text text = "";           // behind its first word
        std::vector<Text> words;  // of that

        bool says(std::string_view word) const;
        /// Of "moves=39".
        int value(std::string_view key, int otherwise = 0) const;
    };
    struct Tile {
        int x = 0, y = 0, line = 0;
        Text mark;  // as it is drawn: "E2"
        Text code;  // "E"
        int number = 0;
    };

    std::vector<Tile> tiles;  // from left to right, then from top to bottom
    int columns = 0, rows = 0;

    const Line& line(std::string_view key) const;  // an empty one if there is none
    const Line& legend(const Tile& tile) const;    // has to be there
    int setting(std::string_view key, int otherwise) const;
    int count(std::string_view code) const;

    [[noreturn]] void fail(int line, const Text& message) const;

private:
    void readDrawing(const Text& text, int number, int halfRow);
    void readLine(const Text& text, int number);
    void place();

    Text file_;
    Dict<Text, Line> lines_;
};
