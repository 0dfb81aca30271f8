#pragma once
#include <array>
#include <vector>

#include "engine/base/Text.h"
#include "engine/object/Ref.h"

/// One line of a script. A page of text has no command.
struct ScenarioRow {
    Text command;
    std::array<Text, 5> args;
    Text text;
    int line = 0;
};

/// The rows of a file `NAME.scenarios`: see docs/story.md.
class ScenarioScript : public Asset {
public:
    /// None for a text that does not begin with the names of a script's columns.
    static Ref<ScenarioScript> read(std::string_view text, std::string_view path);

    Text path;
    std::vector<ScenarioRow> rows;
};
