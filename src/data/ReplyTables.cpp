#include "data/ReplyTables.h"

#include "engine/base/Format.h"
#include "engine/base/Log.h"

bool storeTable(const JsonValue& reply, std::string_view table, std::string_view key) {
    const JsonValue rows = reply[key.empty() ? table : key];
    if (rows.isNone()) return false;
    auto* slot = ZT_GameData::find(ZT_GameData::getInstance().GetTypeDataList(), table);
    if (!slot) {
        logError("the registry has no list of " + Text(table));
        return false;
    }
    slot->set(rows);
    return slot->save();
}

void storeTables(const JsonValue& reply, std::initializer_list<std::string_view> tables) {
    for (auto table : tables) storeTable(reply, table);
}

int intOf(const JsonValue& value, int otherwise) {
    if (value.kind() == JsonValue::Kind::text) return readInt(value.view()).value_or(otherwise);
    return int(value.whole(otherwise));
}
