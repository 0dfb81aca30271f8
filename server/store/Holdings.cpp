/*
 * Holds the tables of one owner twice: as live records, and as the packed text they were last read
 * or saved as. Opening a table for the first time reads and unpacks its text. `save` packs the
 * records again and compares the texts to find what has changed, `revert` unpacks the kept text,
 * and `settle` takes the present records as the new text without writing them.
 */
#include "server/store/Holdings.h"

#include "engine/base/Format.h"
#include "engine/base/Json.h"
#include "engine/base/Log.h"
#include "server/store/Store.h"

namespace {
/// A list of lists, the first of which names the columns: a record class may gain and lose columns later.
std::string packRows(const RecordClass& type, const Rows& rows) {
    // An empty table has to pack to the same text that a missing one is read as, or merely opening
    // it would count as a change. One row with `QUEST_ID` 3 packs to [["QUEST_ID"],[3]].
    if (rows.empty()) return "";
    JsonWriter json;
    json.list().list();
    for (const Column& column : type.columns) json.value(column.name);
    json.end();
    for (auto& row : rows) {
        json.list();
        for (const Column& column : type.columns) column.visit(*row, [&json](const auto& value) { json.value(value); });
        json.end();
    }
    return json.end().text();
}

// The column comes in with its default, which serves as the fallback; false only tells the caller
// to log it.
bool unpackValue(const JsonValue& value, int32_t& column) {
    column = int32_t(value.whole(column));
    return value.kind() == JsonValue::Kind::whole;
}
bool unpackValue(const JsonValue& value, float& column) {
    column = float(value.real(column));
    return value.kind() != JsonValue::Kind::text;
}
bool unpackValue(const JsonValue& value, Text& column) {
    if (value.kind() != JsonValue::Kind::text && !value.isNone()) return false;
    column = value.text();
    return true;
}

Rows unpackRows(const RecordClass& type, const std::string& stored) {
    Rows rows;
    if (stored.empty()) return rows;
    const Json json = Json::parse(stored);
    const JsonValue lines = json.root();
    if (!lines.isList()) throw DamagedText(format("a stored {0} can't be read", tableName(type)));
    std::vector<const Column*> columns;
    // Values are matched by the column's name, not its place. A name the class no longer has gives
    // null here and its values are skipped; a new column keeps the default from `create`.
    for (const JsonValue& name : lines[0]) columns.push_back(type.column(name.view()));
    for (size_t line = 1; line < lines.size(); ++line) {
        DB_TableBase& row = *rows.emplace_back(type.create());
        for (size_t i = 0; i < columns.size(); ++i) {
            if (!columns[i]) continue;
            columns[i]->visit(row, [&](auto& column) {
                if (!unpackValue(lines[line][i], column))
                    logContent(tableName(type), 0, format("a stored {0} no longer fits its column and has its default", columns[i]->name));
            });
        }
    }
    return rows;
}
}  // namespace

std::string_view tableName(const RecordClass& type) { return type.name.substr(type.name.rfind(':') + 1); }

Holdings::Table& Holdings::open(const RecordClass& type, Table* (*create)()) {
    for (auto& table : tables_)
        if (table->type == &type) return *table;
    std::unique_ptr<Table> table(create());
    table->type = &type;
    try {
        std::string stored = store_ ? store_->read(owner_, tableName(type)) : "";
        table->set(unpackRows(type, stored));
        table->stored = std::move(stored);
    } catch (const DamagedText& damage) {
        if (!forgives_) throw;
        logError(damage.what());
        table->isDamaged = true;
    }
    // Added last, so that a read that throws leaves no half-made table behind. The tables are held
    // by pointer, so a list that `rows` has handed out stays where it is when more are opened.
    return *tables_.emplace_back(std::move(table));
}

bool Holdings::save() {
    bool changed = false;
    for (auto& table : tables_) {
        std::string text = packRows(*table->type, table->get());
        if (text == table->stored) continue;
        if (store_ && !table->isDamaged) store_->write(owner_, tableName(*table->type), text);
        // Reached without a store and for a damaged table too: nothing is written then, but the
        // change counts and is the state that `revert` goes back to.
        table->stored = std::move(text);
        changed = true;
    }
    return changed;
}

void Holdings::revert() {
    for (auto& table : tables_) {
        Rows rows = unpackRows(*table->type, table->stored);
        if (const Rows present = table->get(); !rows.empty() && !present.empty()) {
            // `one` hands out references to the first row, so that object is refilled and put back
            // instead of being replaced. `present` keeps it alive while `set` clears the list.
            // References to later rows do not outlast this.
            present[0]->copy(*rows[0]);
            rows[0] = present[0];
        }
        table->set(rows);
    }
}

void Holdings::settle() {
    for (auto& table : tables_) table->stored = packRows(*table->type, table->get());
}
