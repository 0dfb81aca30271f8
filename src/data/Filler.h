#pragma once
#include <stdexcept>

#include "data/Record.h"
#include "engine/base/Json.h"

/// A value of a reply that does not fit its column. It ends the handling of the whole reply, so that no half-filled table is
/// saved: the request queue catches it, and whoever reads a reply's tables elsewhere has to.
struct ConversionError : std::runtime_error {
    using runtime_error::runtime_error;
};

/// Fills records from the rows of a reply, objects with the names of columns as keys. What a row leaves out stays as it is.
class Filler {
public:
    explicit Filler(const RecordClass& type) : type_(type), places_(type.columns.size()) {}
    void fill(DB_TableBase& record, const JsonValue& row);

private:
    const RecordClass& type_;
    std::vector<size_t> places_;  // where each column stood in the row before: rows of a table look alike
};

namespace detail {
/// The rows of a table, an object or (as servers write an empty one) a list.
void requireRows(const RecordClass& type, const JsonValue& rows);
/// The text under which a row is filed.
Text keyOf(const RecordClass& type, const JsonValue& row, std::string_view column);
}  // namespace detail

/// Appends a record for each row.
template <class T>
void appendRows(ListOf<T>& list, const JsonValue& rows) {
    detail::requireRows(recordClass<T>(), rows);
    Filler filler(recordClass<T>());
    list.reserve(list.size() + rows.size());
    for (const JsonValue& row : rows) {
        auto record = make<T>();
        filler.fill(*record, row);
        list.push_back(std::move(record));
    }
}

/// Adds a record for each row whose key is neither empty nor there already.
template <class T>
void appendRows(DicOf<T>& dic, const JsonValue& rows, std::string_view key) {
    detail::requireRows(recordClass<T>(), rows);
    Filler filler(recordClass<T>());
    for (const JsonValue& row : rows) {
        Text name = detail::keyOf(recordClass<T>(), row, key);
        if (name.empty() || dic.has(name)) continue;
        auto record = make<T>();
        filler.fill(*record, row);
        dic.set(name, std::move(record));
    }
}

namespace ZT_Master {
/// New records out of a reply, apart from the registry. None for none.
template <class T>
Ref<T> convartClass_fromDic(const JsonValue& dicJson) {
    if (dicJson.isNone()) return {};
    auto record = make<T>();
    Filler(recordClass<T>()).fill(*record, dicJson);
    return record;
}

template <class T>
Ref<ListOf<T>> convartClass_fromDics(const JsonValue& dicJson) {
    if (dicJson.isNone()) return {};
    auto list = make<ListOf<T>>();
    appendRows(*list, dicJson);
    return list;
}

template <class T>
Ref<DicOf<T>> convartClassDic_fromDics(const JsonValue& dicJson, std::string_view sKeyParam) {
    if (dicJson.isNone() || !recordClass<T>().column(sKeyParam)) return {};
    auto dic = make<DicOf<T>>();
    appendRows(*dic, dicJson, sKeyParam);
    return dic;
}
}  // namespace ZT_Master
