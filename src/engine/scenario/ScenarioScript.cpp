/*
 * Turns the text of a tab-separated script into rows, after checking that its first line that is
 * neither blank nor a remark is exactly the header.
 */
#include "engine/scenario/ScenarioScript.h"

#include "engine/assets/Resources.h"
#include "engine/base/Format.h"

namespace {
constexpr std::string_view scriptHeader = "COMMAND\tARG_1\tARG_2\tARG_3\tARG_4\tARG_5\tTEXT";

ScenarioRow readRow(const Text& line, int number) {
    std::vector<Text> cells = split(line, "\t");
    // Missing cells become empty and surplus ones are cut off, so the seven indices below exist
    // for every line.
    cells.resize(7, "");
    return {cells[0], {cells[1], cells[2], cells[3], cells[4], cells[5]}, replaceAll(cells[6], "\\n", "\n"), number};
}

Ref<Asset> readScript(const AssetSource& source, const Text& path) { return ScenarioScript::read(source.bytes(path).value_or(""), path); }

[[maybe_unused]] const bool scriptsRegistered = addAssetReader({&typeid(ScenarioScript), {".scenarios"}, nullptr, readScript});
}  // namespace

Ref<ScenarioScript> ScenarioScript::read(std::string_view text, std::string_view path) {
    Ref<ScenarioScript> script;
    int number = 0;
    for (Text& line : split(text, "\n")) {
        // Counts blank lines and remarks as well, so that messages name the line as an editor
        // shows it.
        ++number;
        if (line.ends_with('\r')) line.pop_back();
        if (trimmed(line).empty() || line.starts_with("# ")) continue;
        if (script) {
            script->rows.push_back(readRow(line, number));
        } else if (line == scriptHeader) {
            script = make<ScenarioScript>();
            script->path = path;
        } else {
            return {};
        }
    }
    return script;
}
