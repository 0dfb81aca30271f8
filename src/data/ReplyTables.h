#pragma once
#include <span>

#include "data/ZT_GameData.h"

// How the tables of a reply reach the registry and, at once, the device. Tables are named by their record classes; `replyKey` is
// for replies that call one otherwise. A table that the reply lacks changes nothing and gives false.

/// The reply's rows take the place of all others, as most tables do.
///
///     storeTables(reply, {"U_DECK", "U_DECK_STATUS"});
bool storeTable(const JsonValue& reply, std::string_view table, std::string_view replyKey = "");
void storeTables(const JsonValue& reply, std::initializer_list<std::string_view> tables);

/// What becomes of a reply's row beside a stored one with the same key, and of one with a new key.
/// `replyFirst` also puts the reply's rows before the others. Without a stored table every kind keeps all of the reply's.
enum class Join { addNew, replaceKnown, replaceOrAdd, replyFirst };

/// The reply holds only some rows, which join the stored ones. The registry's dictionary of the class follows.
///
///     joinTable(reply, "L_CARD", "ID", Join::addNew);                  // won
///     joinTable(reply, "L_ITEM_LIST", "ITEM_ID", Join::replaceKnown);  // used or won, of those the player has had
bool joinTable(const JsonValue& reply, std::string_view table, std::string_view key, Join how, std::string_view replyKey = "");
/// For tables whose key has several columns. A stored row keeps its column `kept`; the registry holds the reply's rows only.
bool updateRows(const JsonValue& reply, std::string_view table, std::initializer_list<std::string_view> keys, std::string_view kept = "");
/// Takes stored rows away, such as sold cards.
void removeRows(std::string_view table, std::string_view key, std::span<const int> ids);

/// The card book shows a card as owned once the player has had it. Belongs behind everything that brings cards.
void markOwnedCards();

/// Servers write numbers as numbers or as texts. `otherwise` stands for what is missing or no number.
int intOf(const JsonValue& value, int otherwise);

/// Also for a key whose value is null.
bool hasKey(const JsonValue& reply, std::string_view key);
// A reply without them is broken: they throw ConversionError.
void requireKeys(const JsonValue& reply, std::initializer_list<std::string_view> keys);
int requiredInt(const JsonValue& reply, std::string_view key);
