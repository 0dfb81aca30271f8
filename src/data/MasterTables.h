#pragma once
#include <vector>

#include "engine/base/Json.h"

struct M_MASTER_MANAGEMENT;

/// The versioned tables of the game, downloaded page by page. While a table is under way, the registry's sync list holds one row
/// with its next page.
namespace MasterTables {
/// Takes a page, counted from 0, into the registry; with the last one (or -1 for a table of one page) the table is stored. If that
/// fails, the registry's list of versions loses it, so that it is asked for again.
void recodeMasterTable(const Text& tableId, const JsonValue& rows, int page, int lastPage);

/// Which of the registry's versioned tables this device lacks, or has in another version.
std::vector<Text> outdated();

/// Makes the registry's missions, fresh from the server, what the player sees: received ones that the server no longer sends come
/// back from the stored table, and those whose time is over go.
void rebuildMissions();

/// Whether the stored table has as many rows as its version says.
bool CheckDifferent(const M_MASTER_MANAGEMENT& version);
}  // namespace MasterTables
