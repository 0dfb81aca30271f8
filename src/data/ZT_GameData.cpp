/*
 * Implements the registry's untyped side, by which code that knows a table only by its class name
 * can empty, fill and save it. For each kind of field a constant set of functions casts the
 * untyped address back to its real type; one, list and dic pair the two while the fields are
 * initialized. Later, set and append turn JSON into rows and pass them to these functions. init
 * must have run before, or the rows go nowhere.
 */
#include "data/ZT_GameData.h"

#include <algorithm>

#include "data/ZT_LocalData.h"
#include "data/records/Avatar.h"
#include "data/records/Battle.h"
#include "data/records/Cards.h"
#include "data/records/Gains.h"
#include "data/records/Player.h"
#include "data/records/Quests.h"
#include "data/records/Replies.h"
#include "data/records/Social.h"
#include "data/records/System.h"

namespace {
// The cast is right only as long as one, list and dic note a field together with the functions for
// its type; nothing checks this at run time.
template <class T>
T* in(const void* field) {
    return static_cast<const Ref<T>*>(field)->get();
}

template <class T>
void renew(void* field) {
    *static_cast<Ref<T>*>(field) = make<T>();
}

// A single record is cleared by putting a new object there, so earlier holders keep the old one.
// It has neither add nor walk: set, append and save must not be called on its slot.
template <class T>
constexpr ZT_GameData::Slot::Actions recordActions{renew<T>, renew<T>, nullptr, nullptr};

/// Of a list or dictionary. Until it is there nothing happens.
template <class T>
constexpr ZT_GameData::Slot::Actions tableActions{
    renew<T>,
    [](void* field) {
        if (T* table = in<T>(field)) table->clear();
    },
    [](void* field, const Text& key, const Ref<DB_TableBase>& row, bool replaces) {
        if (T* table = in<T>(field)) table->add(key, row, replaces);
    },
    [](const void* field, std::vector<const DB_TableBase*>& rows) {
        if (T* table = in<T>(field)) table->addTo(rows);
    },
};

// Reads all rows before a table is touched, so a row that throws leaves the old table whole.
std::vector<std::pair<Text, Ref<DB_TableBase>>> keyedRows(const RecordClass& type, const JsonValue& table, std::string_view key) {
    std::vector<std::pair<Text, Ref<DB_TableBase>>> rows;
    rows.reserve(table.size());
    readRows(type, table, key, [&rows](const Text& name, const Ref<DB_TableBase>& row) { rows.emplace_back(name, row); });
    return rows;
}

bool staysOnReset(const RecordClass& type) {
    static const RecordClass* const staying[] = {
        &recordClass<L_MUSIC_VOLTAGE_REWARD>(),        &recordClass<L_EXPLORE_LIST>(),        &recordClass<U_EXPLORE>(),
        &recordClass<L_DECK_LEADER_SPECIAL_CARD>(),    &recordClass<L_GUILD_RAID_STATUS>(),   &recordClass<L_GUILD_RAID_ENEMY>(),
        &recordClass<L_GUILD_RAID_ENEMY_BATTLE_LOG>(), &recordClass<L_GUILD_RAID_USE_CARD>(), &recordClass<L_GUILD_RAID_RESULT>(),
        &recordClass<L_GUILD_RAID_RESULT_MEMBER>(),    &recordClass<L_GUILD_RAID_REWARD>(),   &recordClass<L_GUILD_FRIEND>(),
    };
    // Compares addresses, which works because recordClass gives the same object for a class each
    // time.
    return std::find(std::begin(staying), std::end(staying), &type) != std::end(staying);
}
}  // namespace

void ZT_GameData::note(std::vector<Slot>& slots, const Slot& slot) {
    slots.push_back(slot);
}

template <class T>
Ref<T> ZT_GameData::one(Ref<T>* field) {
    // The empty value returned becomes the field's first content, until init puts an object there.
    note(typeData_, {&recordClass<T>(), field, &recordActions<T>});
    return {};
}

template <class T>
Ref<ListOf<T>> ZT_GameData::list(Ref<ListOf<T>>* field) {
    note(typeDataList_, {&recordClass<T>(), field, &tableActions<ListOf<T>>});
    return {};
}

template <class T>
Ref<DicOf<T>> ZT_GameData::dic(Ref<DicOf<T>>* field, const char* key) {
    note(typeDataDic_, {&recordClass<T>(), field, &tableActions<DicOf<T>>, key});
    return {};
}

// Defaulted here and not in the header, since the field initializers need the bodies of one, list
// and dic and the complete record classes.
ZT_GameData::ZT_GameData() = default;

const ZT_GameData::Slot* ZT_GameData::find(const std::vector<Slot>& slots, std::string_view table) {
    for (auto& slot : slots)
        if (slot.type->name == table) return &slot;
    return nullptr;
}

void ZT_GameData::Slot::set(const JsonValue& dicJson, std::string_view key) const {
    if (dicJson.isNone()) return;
    const auto rows = keyedRows(*type, dicJson, key);
    clear();
    for (auto& [name, row] : rows) actions->add(field, name, row, false);
}

void ZT_GameData::Slot::append(const JsonValue& dicJson, std::string_view key) const {
    if (dicJson.isNone()) return;
    for (auto& [name, row] : keyedRows(*type, dicJson, key)) actions->add(field, name, row, true);
}

bool ZT_GameData::Slot::save() const {
    std::vector<const DB_TableBase*> rows;
    actions->walk(field, rows);
    return ZT_LocalData::detail::saveRows(*type, rows);
}

void ZT_GameData::init() {
    for (auto* slots : {&typeData_, &typeDataList_, &typeDataDic_})
        for (auto& slot : *slots) slot.renew();
}

// Lists and dictionaries are emptied in place, so whoever holds one sees it empty, whereas single
// records are replaced by new ones.
void ZT_GameData::resetAll() {
    for (auto* slots : {&typeData_, &typeDataList_, &typeDataDic_})
        for (auto& slot : *slots)
            if (!staysOnReset(*slot.type)) slot.clear();
}
