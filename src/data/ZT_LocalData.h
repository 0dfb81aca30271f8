#pragma once
#include <functional>
#include <span>

#include "data/Record.h"

/// The tables kept on the device between runs: one enciphered file a record class, read and written as a whole. A table that was
/// never stored, or whose file is damaged, loads as none; one stored empty as an empty list.
///
///     auto quests = ZT_LocalData::loadData<M_QUEST>({{"AREA_ID", 3}, {"STAGE_ID", 1}});
namespace ZT_LocalData {
enum E_CONDITION { AND, OR };

/// Columns and what they have to hold for a row to be loaded.
using Conditions = std::vector<std::pair<std::string_view, ColumnValue>>;

template <class T>
Ref<ListOf<T>> loadData(const Conditions& conditions = {}, E_CONDITION mode = AND);
/// The same for those to whom a missing table is as good as an empty one.
template <class T>
Ref<ListOf<T>> loadOrEmpty(const Conditions& conditions = {}) {
    const Ref<ListOf<T>> rows = loadData<T>(conditions);
    return rows ? rows : make<ListOf<T>>();
}
/// The first such row, if there is one.
template <class T>
Ref<T> loadFirst(const Conditions& conditions = {}) {
    const Ref<ListOf<T>> rows = loadOrEmpty<T>(conditions);
    return rows->empty() ? Ref<T>() : rows->front();
}
/// By the text of a column. Rows without it, and further ones of the same, are left out.
template <class T>
Ref<DicOf<T>> loadData(std::string_view key, const Conditions& conditions = {}, E_CONDITION mode = AND);

/// False if there is nothing to save or it could not be written; the old file then stays.
template <class T>
bool saveData(const Ref<ListOf<T>>& list);
template <class T>
bool saveData(const Ref<DicOf<T>>& dic);
template <class T>
bool saveData(const Ref<T>& record);  // as the only row

/// Leaves a stored table without rows. None, and nothing written, if there is none.
template <class T>
Ref<ListOf<T>> emptyData();
template <class T>
void removeData();
template <class T>
bool isLocalData();
int countRows(const RecordClass& type);  // -1 if there is no such table

/// Files of the first version name their columns without underscores.
template <class T>
Ref<ListOf<T>> loadData_old(const Conditions& conditions = {}, E_CONDITION mode = AND);
template <class T>
Ref<ListOf<T>> dataUpdate_toVer2();

/// Removes all tables; the player's status, the identity on this device, only by force and last of all, once the settings that
/// name it are stored without it.
void removeDataAll(bool bForce);
/// Removes the files and versions of all asset bundles, those of the first version too.
void removeAssetDataAll_v1();

// --- details -----------------------------------------------------------------------------------------------------------------

namespace detail {
struct Selection {
    const Conditions& conditions;
    E_CONDITION mode;
    std::string_view key = {};  // none: the rows are not asked for theirs
    bool old = false;           // a file of the first version
};
bool loadRows(const RecordClass& type, const Selection& selection,
              const std::function<void(const Text& key, const Ref<DB_TableBase>& record)>& add);
bool saveRows(const RecordClass& type, const std::vector<const DB_TableBase*>& rows);
bool exists(const RecordClass& type);
void remove(const RecordClass& type);

template <class T>
Ref<ListOf<T>> load(const Selection& selection) {
    auto list = make<ListOf<T>>();
    auto add = [&list](const Text& key, const Ref<DB_TableBase>& record) { list->add(key, record); };
    return loadRows(recordClass<T>(), selection, add) ? list : nullptr;
}
}  // namespace detail

template <class T>
Ref<ListOf<T>> loadData(const Conditions& conditions, E_CONDITION mode) {
    return detail::load<T>({conditions, mode});
}

template <class T>
Ref<DicOf<T>> loadData(std::string_view key, const Conditions& conditions, E_CONDITION mode) {
    if (!recordClass<T>().column(key)) return {};
    auto dic = make<DicOf<T>>();
    auto add = [&dic](const Text& key, const Ref<DB_TableBase>& record) { dic->add(key, record); };
    return detail::loadRows(recordClass<T>(), {conditions, mode, key}, add) ? dic : nullptr;
}

template <class T>
bool saveData(const Ref<ListOf<T>>& list) {
    return list && detail::saveRows(recordClass<T>(), {list->begin(), list->end()});
}

template <class T>
bool saveData(const Ref<DicOf<T>>& dic) {
    if (!dic) return false;
    std::vector<const DB_TableBase*> rows;
    for (auto& [key, record] : dic) rows.push_back(record);
    return detail::saveRows(recordClass<T>(), rows);
}

template <class T>
bool saveData(const Ref<T>& record) {
    return record && detail::saveRows(recordClass<T>(), {record.get()});
}

template <class T>
Ref<ListOf<T>> emptyData() {
    if (!isLocalData<T>()) return {};
    auto list = make<ListOf<T>>();
    saveData(list);
    return list;
}

template <class T>
void removeData() {
    detail::remove(recordClass<T>());
}

template <class T>
bool isLocalData() {
    return detail::exists(recordClass<T>());
}

template <class T>
Ref<ListOf<T>> loadData_old(const Conditions& conditions, E_CONDITION mode) {
    return detail::load<T>({.conditions = conditions, .mode = mode, .old = true});
}

template <class T>
Ref<ListOf<T>> dataUpdate_toVer2() {
    auto list = loadData_old<T>();
    saveData(list);
    return list;
}
}  // namespace ZT_LocalData
