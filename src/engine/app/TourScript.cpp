/*
 * Turns the text of a tour into steps, one for each line that holds words, and links the parts of
 * its blocks by index. The constructor reads to the end before it pairs, as a partner may stand
 * further down; a block that doesn't match empties the steps and sets `fault`. A place in a tour
 * is written as one line of text and read back from it.
 */
#include "engine/app/TourScript.h"

#include <algorithm>
#include <fstream>

#include "engine/base/Format.h"

namespace {
/// Words are parted by blanks. "…" is a text that is shown, '…' a name with blanks; a # begins a comment.
Sight::Words wordsOf(std::string_view line) {
    Sight::Words words;
    for (size_t i = 0; i < line.size() && line[i] != '#';) {
        if (std::isspace(uint8_t(line[i]))) {
            ++i;
            continue;
        }
        const bool quoted = line[i] == '"', held = quoted || line[i] == '\'';
        const size_t start = i + held;
        // Without a closing quote the text runs to the end of the line: `min` turns npos into the
        // line's size, and i then lands one past it, which ends the loop.
        const size_t end = std::min(held ? line.find(line[i], start) : line.find_first_of(" \t\r", start), line.size());
        words.push_back({line.substr(start, end - start), quoted});
        i = end + held;
    }
    return words;
}

/// Tells each step of a block its partner. Gives the first step that has none.
const TourScript::Step* pairBlocks(std::vector<TourScript::Step>& steps) {
    std::vector<size_t> open;
    for (size_t i = 0; i < steps.size(); ++i) {
        TourScript::Step& step = steps[i];
        // An `else` closes its `if` and is pushed again below, so that the `end` meets the `else`.
        // With if, else and end at 0, 2 and 4 the partners become 2, 4 and 2.
        if (step.is("else") || step.is("end")) {
            if (open.empty() || (step.is("else") && !steps[open.back()].is("if"))) return &step;
            steps[open.back()].partner = i;
            step.partner = open.back();
            open.pop_back();
        }
        if (step.is("if") || step.is("else") || step.is("repeat") || step.is("kill")) open.push_back(i);
    }
    return open.empty() ? nullptr : &steps[open.back()];
}
}  // namespace

TourScript::TourScript(const Text& file) {
    std::ifstream stream(file);
    if (!stream) fault = file + ": can't be read";
    std::string line;
    for (int number = 1; std::getline(stream, line); ++number)
        if (Sight::Words words = wordsOf(line); !words.empty()) steps.push_back({number, trimmed(line), std::move(words)});
    if (const Step* alone = pairBlocks(steps)) {
        fault = format("{0}:{1}: {2}: its block lacks the beginning or the end", file, alone->line, alone->written);
        steps.clear();
    }
}

size_t TourScript::firstAfter(int line) const {
    return std::find_if(steps.begin(), steps.end(), [line](const Step& step) { return step.line > line; }) - steps.begin();
}

// `a:12,3,2,1` gives 12 lines, 3 seconds and the passes 2 and 1. If a part after the last colon is
// no number, the whole text is the file's name.
TourScript::Place TourScript::Place::read(const Text& text) {
    const size_t colon = text.rfind(':');
    if (colon == text.npos) return {text};
    std::vector<int> numbers;
    for (const Text& part : split(text.substr(colon + 1), ",")) {
        const auto number = readInt(part);
        if (!number) return {text};
        numbers.push_back(*number);
    }
    if (numbers.size() < 2) numbers.resize(2);
    return {text.substr(0, colon), numbers[0], numbers[1], {numbers.begin() + 2, numbers.end()}};
}

Text TourScript::Place::text() const {
    Text text = format("{0}:{1},{2}", file, done, secondsPassed);
    for (int count : passes) text += "," + toText(count);
    return text;
}
