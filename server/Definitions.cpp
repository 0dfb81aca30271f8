#include "server/Definitions.h"

#include <fstream>
#include <sstream>

#include "data/records/System.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"

namespace {
bool fill(int32_t& column, const Text& text) {
    auto number = readInt(text);
    column = number.value_or(column);
    return number.has_value();
}
bool fill(float& column, const Text& text) {
    auto number = readFloat(text);
    column = number.value_or(column);
    return number.has_value();
}
bool fill(Text& column, const Text& text) {
    column = replaceAll(text, "\\n", "\n");
    return true;
}

/// A number that a float holds exactly, as versions are sent.
int versionOf(std::string_view bytes) {
    uint32_t hash = 2166136261;
    for (char byte : bytes) hash = (hash ^ uint8_t(byte)) * 16777619;
    return int(hash % 0xfffffe) + 1;
}
}  // namespace

const Definitions::Table& Definitions::table(const RecordClass& type) {
    if (const Table* known = tables_.find(type.name)) return *known;
    Table& table = tables_[type.name];
    const Text file = folder_ + "/" + std::string(type.name) + ".tsv";
    std::ifstream stream(file);
    if (!stream) return table;
    std::stringstream text;
    text << stream.rdbuf();
    table.version = versionOf(text.view());

    std::string line;
    std::getline(text, line);
    std::vector<const Column*> columns;
    for (const Text& name : split(line, "\t")) {
        columns.push_back(type.column(name));
        if (!columns.back()) logContent(file, 1, "there is no column \"" + name + "\"");
    }
    for (int number = 2; std::getline(text, line); ++number) {
        auto row = type.create();
        const std::vector<Text> places = split(line, "\t");
        if (places.size() != columns.size()) logContent(file, number, "this line has " + toText(int(places.size())) + " places");
        for (size_t i = 0; i < std::min(places.size(), columns.size()); ++i)
            if (columns[i] && !places[i].empty())
                columns[i]->visit(*row, [&](auto& column) {
                    if (!fill(column, places[i])) logContent(file, number, "\"" + places[i] + "\" is no number");
                });
        table.rows.push_back(std::move(row));
    }
    return table;
}

Text Definitions::setting(std::string_view key) {
    auto row = find(&M_SETTING::SETTING_KEY, Text(key));
    return row ? row->SETTING_VALUE : Text();
}

void join(DB_TableBase& row, const DB_TableBase& other) {
    for (const Column& column : row.type().columns) {
        const Column* source = other.type().column(column.name);
        if (!source || source->kind != column.kind) continue;
        source->visit(other, [&]<class V>(const V& value) { column.in<V>(row) = value; });
    }
}
