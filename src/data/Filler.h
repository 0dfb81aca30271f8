#pragma once
#include <functional>
#include <stdexcept>

#include "data/Record.h"
#include "engine/base/Json.h"

/// A value of a reply that does not fit its column. It ends the handling of the whole reply, so that no half-filled table is
/// saved: the request queue catches it, and whoever reads a reply's tables elsewhere has to.
struct ConversionError : std::runtime_error {
    using runtime_error::runtime_error;
};

/// Fills a record from a row of a reply, an object with the names of columns as keys. What the row leaves out stays as it is.
void fillRecord(DB_TableBase& record, const JsonValue& row);

/// Makes a record for each row of a table, an object or (as servers write an empty one) a list. `take` also gets the text of the
/// key column, if one is named; rows without it, and further ones of the same, are left out unread.
void readRows(const RecordClass& type, const JsonValue& rows, std::string_view key,
              const std::function<void(const Text& key, const Ref<DB_TableBase>& record)>& take);

/// Appends a record for each row.
template <class T>
void appendRows(ListOf<T>& list, const JsonValue& rows) {
    list.reserve(list.size() + rows.size());
    readRows(recordClass<T>(), rows, "", [&list](const Text&, const Ref<DB_TableBase>& record) { list.add("", record); });
}

namespace ZT_Master {
/// New records out of a reply, apart from the registry. None for none.
template <class T>
Ref<T> convartClass_fromDic(const JsonValue& dicJson) {
    if (dicJson.isNone()) return {};
    auto record = make<T>();
    fillRecord(*record, dicJson);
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
    readRows(recordClass<T>(), dicJson, sKeyParam, [&dic](const Text& key, const Ref<DB_TableBase>& record) { dic->add(key, record); });
    return dic;
}
}  // namespace ZT_Master
