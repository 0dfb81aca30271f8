#pragma once
#include "engine/app/Sight.h"

/// A tour's file, read into its steps.
struct TourScript {
    struct Step {
        int line;
        Text written;
        Sight::Words words;
        /// Of a step that opens a block, the index of its `else` or `end`; of an `else`, that of its `end`; of an `end`, that of the
        /// step that has opened it.
        size_t partner = 0;

        bool is(std::string_view name) const { return words[0] == name; }
    };

    /// Where a tour goes on in a new run of the program.
    struct Place {
        Text file;
        int done = 0;               // lines
        int secondsPassed = 0;      // beyond those that were played
        std::vector<int> passes;    // that each open loop has begun, the outermost first

        static Place read(const Text& text);  // `FILE`, `FILE:12`, or what `text` gives
        Text text() const;
    };

    explicit TourScript(const Text& file);

    size_t firstAfter(int line) const;

    std::vector<Step> steps;
    Text fault;  // with file and line; then there are no steps
};
