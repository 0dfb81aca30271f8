/*
 * Turns the rows of a JSON reply into records by matching object keys to column names. A single
 * row goes through fillRecord, a table through readRows, which hands over one finished record at a
 * time. Both rely on a Filler, which lets the type of the column pick a conversion and makes a
 * ConversionError of a value that is refused.
 */
#include "data/Filler.h"

#include <unordered_set>

#include "engine/base/Format.h"

namespace {
using Kind = JsonValue::Kind;

/// The digits alone make the number: "1,200" is 1200, and "-5" is 5.
bool convert(std::string_view text, int32_t& column) {
    // -1 means that no digit has come yet, so a text without digits is refused while "0" is not.
    int64_t number = -1;
    for (char c : text) {
        if (c < '0' || c > '9') continue;
        number = std::max<int64_t>(number, 0) * 10 + (c - '0');
        // Checked after each digit, so the 64-bit number can't overflow however long the text is.
        if (number > INT32_MAX) return false;
    }
    if (number < 0) return false;
    column = int32_t(number);
    return true;
}

/// Commas may group the digits before the point.
bool convert(std::string_view text, float& column) {
    // Without a point the whole text counts as the part before it. "1,234.5" is cut into "1,234"
    // and ".5" and read as 1234.5.
    size_t point = std::min(text.find('.'), text.size());
    auto number = readFloat(replaceAll(text.substr(0, point), ",", "") + std::string(text.substr(point)));
    column = number.value_or(column);
    return number.has_value();
}

bool convert(const JsonValue& value, int32_t& column) {
    if (value.kind() == Kind::text) return convert(value.view(), column);
    if (value.kind() != Kind::whole) return false;
    column = int32_t(value.whole());
    return true;
}

bool convert(const JsonValue& value, float& column) {
    if (value.kind() == Kind::text) return convert(value.view(), column);
    if (value.kind() == Kind::whole || value.kind() == Kind::real) column = float(value.real());
    return !value.isNone();
}

// Unlike the number columns, a text column accepts null.
bool convert(const JsonValue& value, Text& column) {
    if (value.kind() != Kind::text && !value.isNone()) return false;
    column = value.text();
    return true;
}

[[noreturn]] void fail(const RecordClass& type, std::string_view place, std::string_view what) {
    throw ConversionError(format("a reply's {0}{1} {2}", type.name, place, what));
}
/// Fills record after record from rows that look alike.
class Filler {
public:
    explicit Filler(const RecordClass& type) : type_(type), places_(type.columns.size()) {}

    void fill(DB_TableBase& record, const JsonValue& row) {
        if (!row.isObject()) fail(type_, "", "has a row that is no object");
        for (size_t i = 0; i < places_.size(); ++i) {
            const Column& column = type_.columns[i];
            size_t& place = places_[i];
            // Rows of a table mostly repeat their key order, so the place from the row before is
            // tried first, and only a mismatch costs a search from the start. A column that isn't
            // found leaves its place at row.size(), which the bounds check catches for a next row
            // of the same size.
            if (place >= row.size() || row.name(place) != column.name) {
                for (place = 0; place < row.size() && row.name(place) != column.name;) ++place;
                if (place == row.size()) continue;
            }
            JsonValue value = row[place];
            column.visit(record, [&](auto& field) {
                if (!convert(value, field)) fail(type_, "." + std::string(column.name), "does not fit its column");
            });
        }
    }

private:
    const RecordClass& type_;
    std::vector<size_t> places_;  // where each column stood in the row before
};

// Brings keys of different kinds to one form, so the number 5 and the text "5" are the same key. A
// key of another kind than these four, such as null, ends the reading with an exception.
Text keyOf(const RecordClass& type, const JsonValue& row, std::string_view column) {
    JsonValue key = row[column];
    switch (key.kind()) {
        case Kind::text:
            return key.text();
        case Kind::whole:
            return toText(key.whole());
        case Kind::real:
            return toText(key.real());
        case Kind::boolean:
            return toText(key.boolean());
        default:
            fail(type, "", "has a row without its key " + std::string(column));
    }
}
}  // namespace

void fillRecord(DB_TableBase& record, const JsonValue& row) {
    Filler(record.type()).fill(record, row);
}

void readRows(const RecordClass& type, const JsonValue& rows, std::string_view key,
              const std::function<void(const Text& key, const Ref<DB_TableBase>& record)>& take) {
    if (!rows.isObject() && !rows.isList()) fail(type, "", "is no table");
    // One filler serves the whole table, as the places it remembers are of use only from row to
    // row.
    Filler filler(type);
    std::unordered_set<std::string> names;
    for (const JsonValue& row : rows) {
        const Text name = key.empty() ? Text() : keyOf(type, row, key);
        // Comes before the record is made: a repeated key or an empty one is skipped without
        // converting its row, so a bad value in there throws nothing. The first row of a key wins.
        if (!key.empty() && (name.empty() || !names.insert(name).second)) continue;
        auto record = type.create();
        filler.fill(*record, row);
        // Earlier rows have been handed over by the time a later one throws, so `take` should
        // collect them somewhere that can be dropped.
        take(name, record);
    }
}
