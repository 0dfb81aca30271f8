/*
 * Reads tab-separated files into rows, keeps them for each record class, and replaces the calendar
 * marks in them by dates that fit the moment given to setNow. Lookups go through table, which
 * reads a class when it is first asked for and renews its dates only when that moment has changed.
 * join copies between rows of different classes by column name.
 */
#include "server/Definitions.h"

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <map>
#include <sstream>

#include "data/records/System.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "server/store/Holdings.h"

namespace {
// Text that is no number leaves the column at its default; the false makes readTableFile log the
// place.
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
    // An FNV-1a hash brought into the range from 1 to 16777214. That is below 2^24, up to which a
    // float holds all whole numbers, and leaves 0 for a table without a file.
    uint32_t hash = 2166136261;
    for (char byte : bytes) hash = (hash ^ uint8_t(byte)) * 16777619;
    return int(hash % 0xfffffe) + 1;
}

/// NAME.tsv, then the files of the folder NAME in the order of their names.
std::vector<std::string> filesOfTable(const std::string& path) {
    std::vector<std::string> files;
    if (std::filesystem::exists(path))
        for (auto& entry : std::filesystem::directory_iterator(path))
            if (entry.path().extension() == ".tsv") files.push_back(entry.path().string());
    // A directory is listed in no particular order. Unsorted, the same files could give another
    // version, and find another first row.
    std::ranges::sort(files);
    if (std::filesystem::exists(path + ".tsv")) files.insert(files.begin(), path + ".tsv");
    return files;
}

void readTableFile(const RecordClass& type, const Text& file, std::istream& text, std::vector<Ref<DB_TableBase>>& rows) {
    std::vector<const Column*> columns;
    std::string line;
    // Skipped lines count too, so that the numbers in the log are those of the file.
    for (int number = 1; std::getline(text, line); ++number) {
        if (line.empty() || line.starts_with("# ")) continue;
        const std::vector<Text> places = split(line, "\t");
        if (columns.empty()) {
            for (const Text& name : places) {
                // An unknown name is kept as a null column, so that the places after it still
                // match their own columns.
                columns.push_back(type.column(name));
                if (!columns.back()) logContent(file, number, "there is no column \"" + name + "\"");
            }
            continue;
        }
        auto row = type.create();
        if (places.size() != columns.size()) logContent(file, number, "this line has " + toText(int(places.size())) + " places");
        // A line that is too short leaves the remaining columns at their defaults, and surplus
        // places are dropped; the row is kept either way.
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
    const bool isNew = !tables_.contains(&type);
    // The reference stays good while setDates looks up S_PERIOD and so may add another table: an
    // unordered_map doesn't move its elements when it grows.
    Known& table = isNew ? tables_.emplace(&type, read(type)).first->second : tables_.at(&type);
    if (!table.dates.empty() && (isNew || table.datedAt != now_)) setDates(table);
    return table;
}

/// Throws if a file can't be read, as when there are no free file handles. Then it is read when it is asked for again.
Definitions::Known Definitions::read(const RecordClass& type) const {
    Known table;
    std::string all;
    for (const std::string& file : filesOfTable(folder_ + "/" + std::string(tableName(type)))) {
        std::ifstream stream(file);
        if (!stream) throw std::runtime_error(file + " can't be read");
        std::stringstream text;
        text << stream.rdbuf();
        all += text.view();
        readTableFile(type, file, text, table.rows);
    }
    if (!all.empty()) table.version = table.filesVersion = versionOf(all);
    for (const Column& column : type.columns) {
        if (column.kind != Column::text) continue;
        // The pointers lead into the rows themselves, which stay where they are when the table is
        // moved. The mark is kept as a copy, because setDates overwrites the text in the row.
        for (auto& row : table.rows)
            if (Text& text = column.in<Text>(*row); text.starts_with("@") && (text.ends_with(".start") || text.ends_with(".end")))
                table.dates.emplace_back(&text, text);
    }
    return table;
}

void Definitions::setDates(Known& table) {
    // Set before any period is looked up: should S_PERIOD itself contain such marks, the nested
    // call to table finds it up to date and doesn't come back here.
    table.datedAt = now_;
    // The version is made of the files' version and all dates, so it changes when a new round
    // begins though no file has.
    std::string all = toText(table.filesVersion);
    for (auto& [place, written] : table.dates) {
        // From "@raid.start" this takes the 4 characters after the "@", "raid". Only the last dot
        // counts, so a name may contain dots.
        const Period round = period(written.substr(1, written.rfind('.') - 1));
        all += *place = (written.ends_with(".start") ? round.start : round.end).text();
    }
    table.version = versionOf(all);
}

Period Definitions::period(std::string_view name, const DateTime& moment) {
    const auto row = find(&S_PERIOD::NAME, Text(name));
    const auto round = row ? Calendar::latest(*row, moment) : std::nullopt;
    if (!round) logContent("S_PERIOD", 0, "there is no period \"" + Text(name) + "\" that can be read");
    return round.value_or(Period());
}

Text Definitions::setting(std::string_view key) {
    auto row = find(&M_SETTING::SETTING_KEY, Text(key));
    return row ? row->SETTING_VALUE : Text();
}

int Definitions::setting(std::string_view key, int otherwise) { return readInt(setting(key)).value_or(otherwise); }

void join(DB_TableBase& row, const DB_TableBase& other) {
    using Pairs = std::vector<std::pair<const Column*, const Column*>>;
    // One for each thread, so it needs no lock. The matching columns of two classes are worked out
    // at their first join and used again after that.
    static thread_local std::map<std::pair<const RecordClass*, const RecordClass*>, Pairs> known;
    auto [pairs, isNew] = known.try_emplace({&row.type(), &other.type()});
    if (isNew)
        for (const Column& column : row.type().columns)
            if (const Column* source = other.type().column(column.name); source && source->kind == column.kind)
                pairs->second.emplace_back(&column, source);
    // The value is written as the source's type, which fits because only columns of the same kind
    // were paired.
    for (auto [column, source] : pairs->second)
        source->visit(other, [&row, column = column]<class V>(const V& value) { column->in<V>(row) = value; });
}
