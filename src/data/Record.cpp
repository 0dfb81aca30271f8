/*
 * Describes record classes by their columns and uses that description to write, convert and copy
 * rows. A RecordClass makes one sample record; the column defaults in its constructor call `col`,
 * which notes name, kind and address as long as `described` is set. After that, toJson, toDic and
 * copy walk the columns with no code of their own for each class. The variable is per thread, so
 * records made meanwhile on other threads note nothing.
 */
#include "data/Record.h"

#include "engine/base/Format.h"
#include "engine/base/Log.h"

namespace {
thread_local std::vector<Column>* described = nullptr;  // set while a sample record tells its columns

// The place noted here is still an absolute address; the constructor of RecordClass turns it into
// an offset.
void describe(const char* name, Column::Kind kind, const void* place) {
    described->push_back({name, kind, reinterpret_cast<ptrdiff_t>(place)});
}

void appendJson(std::string& json, int32_t number) {
    json += toText(number);
}
void appendJson(std::string& json, float number) {
    json += toText(number);
}
void appendJson(std::string& json, const Text& text) {
    constexpr std::string_view escaped = "\"\\\b\f\n\r\t", letters = "\"\\bfnrt";
    // An empty text is written as null, which a text column accepts when it is read back.
    if (text.empty()) return void(json += "null");
    json += '"';
    for (char c : text) {
        if (size_t at = escaped.find(c); at != escaped.npos) {
            json += '\\';
            json += letters[at];
        } else if (uint8_t(c) < 0x20) {
            json += c < 0x10 ? "\\u000" : "\\u001";
            json += "0123456789abcdef"[c & 15];
        } else {
            json += c;
        }
    }
    json += '"';
}
}  // namespace

RecordClass::RecordClass(std::string_view name, DB_TableBase* (*makeRow)()) : name(name), makeRow_(makeRow) {
    // The former target is put back afterwards, so making a sample may itself lead to the
    // description of another class without mixing their columns.
    auto* outer = std::exchange(described, &columns);
    auto sample = create();
    described = outer;
    // An address less that of the sample gives the offset that Column::in adds to a record. With
    // the sample at 1000 and a field at 1024, the place is 24, and it holds for other records of
    // the class.
    for (auto& column : columns) column.place -= reinterpret_cast<ptrdiff_t>(sample.get());
}

Ref<DB_TableBase> RecordClass::create() const {
    DB_TableBase* row = makeRow_();
    row->life()->owned = true;
    return row;
}

const Column* RecordClass::column(std::string_view name) const {
    for (auto& column : columns)
        if (column.name == name) return &column;
    return nullptr;
}

// Runs for each column of each new record and normally just returns the default. Members are
// initialised in the order of their declaration, base class first, so the columns are noted in
// that order too.
int32_t DB_TableBase::col(const char* name, int32_t* place, int32_t value) {
    if (described) [[unlikely]]
        describe(name, Column::whole, place);
    return value;
}

float DB_TableBase::col(const char* name, float* place, float value) {
    if (described) [[unlikely]]
        describe(name, Column::real, place);
    return value;
}

Text DB_TableBase::col(const char* name, Text* place, const char* value) {
    if (described) [[unlikely]]
        describe(name, Column::text, place);
    return value;
}

Text DB_TableBase::col(const char* name, Text* place, NoText) {
    if (described) [[unlikely]]
        describe(name, Column::text, place);
    return none;
}

Text DB_TableBase::toJson() const {
    std::string json = "{";
    for (auto& column : type().columns) {
        // Only the opening brace is there before the first column, so the comma starts with the
        // second.
        if (json.size() > 1) json += ',';
        json += '"';
        json += column.name;
        json += "\":";
        column.visit(*this, [&json](const auto& value) { appendJson(json, value); });
    }
    return json + "}";
}

Dict<Text, ColumnValue> DB_TableBase::toDic() const {
    Dict<Text, ColumnValue> values;
    for (auto& column : type().columns) column.visit(*this, [&](const auto& value) { values.set(column.name, value); });
    return values;
}

bool DB_TableBase::copy(const DB_TableBase& other) {
    // Comparing addresses is enough, since recordClass makes one description per class. A row of a
    // derived class counts as another class too.
    if (&type() != &other.type()) {
        logError("a row of " + Text(other.type().name) + " is no row of " + Text(type().name));
        return false;
    }
    // The description is the same for both rows, so the type visited in `other` is also that of
    // the column written here.
    for (auto& column : type().columns) column.visit(other, [&]<class V>(const V& value) { column.in<V>(*this) = value; });
    return true;
}
