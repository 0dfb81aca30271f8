/*
 * Hands the quest's working tables to local data. The board's save covers nearly all of them, the
 * battle's save a smaller set, and the two recorders below change one table and store just that.
 */
#include "data/ZT_LocalData.h"
#include "quest/board/Quest.h"

namespace {
// The fold saves the tables one after another, in the order of the arguments.
template <class... Tables>
void saveTables(const Tables&... tables) { (ZT_LocalData::saveData(tables), ...); }
}  // namespace

void Quest::saveLocalData() {
    saveTables(cLTempBreakTile, cLTempGp);
    _saveCastStatus();
    saveTables(cLTempDeck, cLTempDoor, cLTempEnemy, cLTempEnemyDetail, cLTempEventPoint, cLTempFriend, cLTempGetItem, cLTempNote, cLTempNpc,
               cLTempStage, cL_TempStatus, cLTempSwitch, cLTempTreasure, cLTempUnlock, cLTempUnlockKey);
}

/// Characters, cards and enemies change the scene's own rows, so most lists are up to date as they are.
void Quest::saveLocalData_battle() {
    saveTables(cLTempBattleSkill, cLTempBattleDamaged);
    _saveSymbols(cLTempBattleSymbol);
    _saveCastStatus();
    _saveDeck();
    saveTables(cLTempEnemy);
    if (getEncounterId() > 0) saveTables(cLTempEnemyDetail);
    saveTables(cLTempFriend, cLTempGetItem, cL_TempStatus);
}

void Quest::recordTalk(int nId) {
    // The id is set on the row already in the list, so the save below includes it.
    cLTempTalk->emplace_back(make<L_TEMP_TALK>())->TALK_ID = nId;
    saveTables(cLTempTalk);
}

void Quest::changeBgm(int nNoteLv) {
    cLTempStage->NOTE_LV = nNoteLv;
    saveTables(cLTempStage);
    playStageBgm();
}
