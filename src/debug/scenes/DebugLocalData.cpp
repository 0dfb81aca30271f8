/*
 * Makes four buttons and answers each with one operation on stored tables. "Save" and "Load" meet
 * in the game data: the first copies rows into it, the second logs the rows it holds at that
 * moment.
 */
#include "debug/scenes/DebugLocalData.h"

#include "core/Debug.h"
#include "data/ZT_GameData.h"
#include "data/ZT_LocalData.h"
#include "data/records/Replies.h"

REGISTER(DebugLocalData)

namespace {
void logVersions() {
    // Goes by the column list of the row's type, so a column added there is logged without a
    // change here.
    for (auto& row : gameData().listM_MasterManagement)
        for (const Column& column : row->type().columns)
            column.visit(*row, [&column](const auto& value) { Debug::LogFormat("{0} : {1}", column.name, value); });
}
}  // namespace

void DebugLocalData::_updateSetup() {
    goSaveBtn = addButton("Save", "text", "Save", 500);
    goLoadBtn = addButton("Load", "text", "Load", 300);
    goEmptyBtn = addButton("Empty", "text", "Empty", 100);
    goRemoveBtn = addButton("Remove", "text", "Remove", -100);
    finishSetup();
}

// The names are those given to the buttons in `_updateSetup`; a name changed in one place alone
// leaves its button without effect.
void DebugLocalData::onControl(const Text& sName) {
    if (sName == "Save") gameData().copyParams(ZT_LocalData::loadData<M_MASTER_MANAGEMENT>({{"VERSION", 1.4f}, {"TABLE_ID", Text("M_SOUND")}}));
    if (sName == "Load") logVersions();
    if (sName == "Empty") ZT_LocalData::emptyData<APITRANSACTION>();
    if (sName == "Remove") ZT_LocalData::removeData<APITRANSACTION>();
}
