/*
 * Carries the tables of a server reply into the registry and onto the device. A whole table goes
 * through its registry slot, which parses the rows, replaces its own and saves them. For a partial
 * one, Stored loads the device's rows, the caller joins or erases some, and one save puts the
 * result into the registry and back on the device. updateRows differs: it saves the merged rows
 * but leaves just the reply's in the registry.
 */
#include "data/ReplyTables.h"

#include <algorithm>
#include <unordered_map>
#include <unordered_set>

#include "data/ZT_LocalData.h"
#include "data/records/Cards.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"

namespace {
const ZT_GameData::Slot* listOf(std::string_view table) {
    auto* slot = ZT_GameData::find(gameData().GetTypeDataList(), table);
    if (!slot) logError("the registry has no list of " + Text(table));
    return slot;
}

/// The stored rows of a table, to be changed and put back.
class Stored {
public:
    // Without the list or the key column the object is false and has no rows. type and keyOf
    // follow these pointers, so they need a true object.
    Stored(std::string_view table, std::string_view key)
        : list_(listOf(table)), key_(list_ ? list_->type->column(key) : nullptr) {
        if (!key_) {
            logError(Text(table) + " has no column " + Text(key));
            return;
        }
        auto add = [this](const Text&, const Ref<DB_TableBase>& row) { rows.push_back(row); };
        exists = ZT_LocalData::detail::loadRows(*list_->type, {{}, ZT_LocalData::AND}, add);
    }
    explicit operator bool() const { return key_; }
    const RecordClass& type() const { return *list_->type; }

    Text keyOf(const DB_TableBase& row) const { return textOf(row, *key_); }
    static Text textOf(const DB_TableBase& row, const Column& column) {
        Text text;
        column.visit(row, [&text]<class V>(const V& value) {
            if constexpr (std::is_same_v<V, Text>)
                text = value;
            else
                text = toText(value);
        });
        return text;
    }

    // The list and the dictionary of the class are emptied in place and then share the records in
    // rows. An entry's name comes from the dictionary's own key column, which need not be the one
    // the rows were joined by.
    void save() const {
        for (auto* slot : {list_, ZT_GameData::find(gameData().GetTypeDataDic(), type().name)}) {
            if (!slot) continue;
            slot->clear();
            const Column* key = type().column(slot->key);
            for (auto& row : rows) slot->actions->add(slot->field, key ? textOf(*row, *key) : Text(), row, false);
        }
        list_->save();
    }

    std::vector<Ref<DB_TableBase>> rows;
    bool exists = false;

private:
    // Declared before key_, because members are initialized in this order and key_ is looked up
    // through list_.
    const ZT_GameData::Slot* list_;
    const Column* key_;
};
}  // namespace

bool storeTable(const JsonValue& reply, std::string_view table, std::string_view replyKey) {
    const JsonValue rows = reply[replyKey.empty() ? table : replyKey];
    auto* slot = rows.isNone() ? nullptr : listOf(table);
    if (!slot) return false;
    slot->set(rows);
    return slot->save();
}

void storeTables(const JsonValue& reply, std::initializer_list<std::string_view> tables) {
    for (auto table : tables) storeTable(reply, table);
}

// With A and B stored and a new B and C in the reply, addNew gives A, B, C with the old B,
// replaceKnown A and the new B, replaceOrAdd A, new B, C, and replyFirst new B, C, A. All this
// happens outside the registry, so a row that throws changes nothing there.
bool joinTable(const JsonValue& reply, std::string_view table, std::string_view key, Join how, std::string_view replyKey) {
    const JsonValue rows = reply[replyKey.empty() ? table : replyKey];
    if (rows.isNone()) return false;
    Stored stored(table, key);
    if (!stored) return false;

    // For replyFirst the reply's rows join an empty list; the former rows wait here and follow at
    // the end if the reply hasn't brought their key.
    const auto behind = how == Join::replyFirst ? std::exchange(stored.rows, {}) : std::vector<Ref<DB_TableBase>>();
    std::unordered_map<Text, size_t> places;
    // emplace keeps the first place of a repeated key, so replaceOrAdd changes the first such row,
    // whereas replaceKnown walks the whole list and changes each of them.
    for (size_t i = 0; i < stored.rows.size(); ++i) places.emplace(stored.keyOf(*stored.rows[i]), i);
    readRows(stored.type(), rows, "", [&](const Text&, const Ref<DB_TableBase>& row) {
        const Text name = stored.keyOf(*row);
        if (auto known = places.find(name); known != places.end()) {
            if (how == Join::replaceKnown)
                std::ranges::replace_if(stored.rows, [&](auto& old) { return stored.keyOf(*old) == name; }, row);
            else if (how == Join::replaceOrAdd)
                stored.rows[known->second] = row;
        } else if (how != Join::replaceKnown || !stored.exists) {
            // The new key is noted too, so a key that the reply repeats counts as known the second
            // time and isn't added twice.
            places.emplace(name, stored.rows.size());
            stored.rows.push_back(row);
        }
    });
    for (auto& row : behind)
        if (!places.contains(stored.keyOf(*row))) stored.rows.push_back(row);
    stored.save();
    return true;
}

bool updateRows(const JsonValue& reply, std::string_view table, std::initializer_list<std::string_view> keys, std::string_view kept) {
    const ZT_GameData::Slot* slot = reply[table].isNone() ? nullptr : listOf(table);
    if (!slot) return false;
    // The columns must exist and hold int32_t. Rows match when all the values do, so the keys 2, 1
    // and 2, 3 stay apart.
    const auto keyOf = [&](DB_TableBase& row) {
        std::vector<int> key;
        for (auto name : keys) key.push_back(slot->type->column(name)->in<int32_t>(row));
        return key;
    };
    Stored stored(table, *keys.begin());
    readRows(*slot->type, reply[table], "", [&](const Text&, const Ref<DB_TableBase>& row) {
        auto known = std::find_if(stored.rows.begin(), stored.rows.end(), [&](auto& old) { return keyOf(*old) == keyOf(*row); });
        if (known == stored.rows.end()) return stored.rows.push_back(row);
        // The stored value moves into the reply's row before that row takes the old one's place,
        // as it would be lost afterwards.
        if (const Column* column = slot->type->column(kept))
            column->visit(*row, [&]<class V>(V& value) { value = column->in<V>(**known); });
        *known = row;
    });
    slot->set(reply[table]);
    return ZT_LocalData::detail::saveRows(*slot->type, {stored.rows.begin(), stored.rows.end()});
}

void removeRows(std::string_view table, std::string_view key, std::span<const int> ids) {
    Stored stored(table, key);
    if (!stored || ids.empty()) return;
    std::unordered_set<Text> gone;
    // The ids become texts because keyOf gives the column's value as a text.
    for (int id : ids) gone.insert(toText(id));
    std::erase_if(stored.rows, [&](auto& row) { return gone.contains(stored.keyOf(*row)); });
    stored.save();
}

void markOwnedCards() {
    std::unordered_set<int> owned;
    for (auto& card : gameData().listL_Card) owned.insert(card->CARD_ID);
    auto book = ZT_LocalData::loadData<L_BOOK>();
    if (!book) return;
    for (auto& entry : book)
        if (owned.contains(entry->CARD_ID)) entry->OWN_TYPE = 1;
    // The loaded list takes the field's place, so a reference fetched earlier still leads to the
    // former list.
    gameData().listL_Book = book;
    ZT_LocalData::saveData(book);
}

int intOf(const JsonValue& value, int otherwise) {
    if (value.kind() == JsonValue::Kind::text) return readInt(value.view()).value_or(otherwise);
    return int(value.whole(otherwise));
}

bool hasKey(const JsonValue& reply, std::string_view key) {
    for (auto [name, value] : reply)
        if (name == key) return true;
    return false;
}

void requireKeys(const JsonValue& reply, std::initializer_list<std::string_view> keys) {
    for (auto key : keys)
        if (!hasKey(reply, key)) throw ConversionError("the reply lacks " + std::string(key));
}

int requiredInt(const JsonValue& reply, std::string_view key) {
    // Two different defaults show up a missing number: for the text 12 both calls give 12, for
    // nothing they give 0 and 1.
    if (intOf(reply[key], 0) != intOf(reply[key], 1)) throw ConversionError("the reply has no number " + std::string(key));
    return intOf(reply[key], 0);
}
