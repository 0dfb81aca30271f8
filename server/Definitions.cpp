#include "server/Definitions.h"

#include <algorithm>
#include <filesystem>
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

/// NAME.tsv, then the files of the folder NAME in the order of their names.
std::vector<std::string> filesOfTable(const std::string& path) {
    std::vector<std::string> files;
    std::error_code none;
    for (auto& entry : std::filesystem::directory_iterator(path, none))
        if (entry.path().extension() == ".tsv") files.push_back(entry.path().string());
    std::ranges::sort(files);
    if (std::filesystem::exists(path + ".tsv", none)) files.insert(files.begin(), path + ".tsv");
    return files;
}

void readRows(const RecordClass& type, const Text& file, std::istream& text, std::vector<Ref<DB_TableBase>>& rows) {
    std::vector<const Column*> columns;
    std::string line;
    for (int number = 1; std::getline(text, line); ++number) {
        if (line.empty() || line.starts_with("# ")) continue;
        const std::vector<Text> places = split(line, "\t");
        if (columns.empty()) {
            for (const Text& name : places) {
                columns.push_back(type.column(name));
                if (!columns.back()) logContent(file, number, "there is no column \"" + name + "\"");
            }
            continue;
        }
        auto row = type.create();
        if (places.size() != columns.size()) logContent(file, number, "this line has " + toText(int(places.size())) + " places");
        for (size_t i = 0; i < std::min(places.size(), columns.size()); ++i)
            if (columns[i] && !places[i].empty())
                columns[i]->visit(*row, [&](auto& column) {
                    if (!fill(column, places[i])) logContent(file, number, "\"" + places[i] + "\" is no number");
                });
        rows.push_back(std::move(row));
    }
}
}  // namespace

const Definitions::Table& Definitions::table(const RecordClass& type) {
    if (const Table* known = tables_.find(type.name)) return *known;
    Table& table = tables_[type.name];
    std::string all;
    for (const std::string& file : filesOfTable(folder_ + "/" + std::string(type.name))) {
        std::stringstream text;
        text << std::ifstream(file).rdbuf();
        all += text.view();
        readRows(type, file, text, table.rows);
    }
    if (!all.empty()) table.version = versionOf(all);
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
