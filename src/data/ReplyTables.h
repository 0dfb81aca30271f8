#pragma once
#include "data/ZT_GameData.h"

/// Most tables of a reply go the same way: they replace the registry's list of their class and are stored on the device.
///
///     storeTables(reply, {"U_DECK", "U_DECK_STATUS"});

/// False, and nothing changed, if the reply lacks the table. `key` names it where the reply doesn't call it by its class.
bool storeTable(const JsonValue& reply, std::string_view table, std::string_view key = "");
void storeTables(const JsonValue& reply, std::initializer_list<std::string_view> tables);

/// Servers write numbers as numbers or as texts. `otherwise` stands for what is missing or no number.
int intOf(const JsonValue& value, int otherwise);
