#include "data/ZT_LocalData.h"
#include "quest/board/Quest.h"
#include "quest/board/pieces/ZT_Character.h"
#include "quest/board/pieces/ZT_QuestEnemy.h"

namespace {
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
    // BATTLE: row i of cLTempBattleSymbol = cCircle->getSymbolData(i), for the three circles (appended if missing)
    saveTables(cLTempBattleSymbol);
    _saveCastStatus();
    // BATTLE: save the cards of deck positions 0 to 9 (getCardData), empty ones skipped, in place of cLTempDeck
    saveTables(cLTempDeck, cLTempEnemy);
    // BATTLE: only if cBattle->nEncounterEnemyId > 0
    saveTables(cLTempEnemyDetail);
    saveTables(cLTempFriend, cLTempGetItem, cL_TempStatus);
}

void Quest::_saveCastStatus() {
    const auto statuses = make<ListOf<L_TEMP_CAST_STATUS>>();
    // BATTLE: those of deck positions 0 to 9 (getCardCastStatus), then, if nEncounterEnemyId > 0, cEnemy->getAllCastStatus
    saveTables(statuses);
}

void Quest::recordTalk(int nId) {
    cLTempTalk->emplace_back(make<L_TEMP_TALK>())->TALK_ID = nId;
    saveTables(cLTempTalk);
}

void Quest::changeBgm(int nNoteLv) {
    cLTempStage->NOTE_LV = nNoteLv;
    saveTables(cLTempStage);
    playStageBgm();
}
