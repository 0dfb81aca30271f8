#include "data/ZT_LocalData.h"
#include "quest/battle/ZT_BattleCircle.h"
#include "quest/battle/ZT_QuestDeck.h"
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
    cLTempBattleSymbol->resize(ZT_QuestDef::CIRCLE_NUM);
    for (int i = 0; i < ZT_QuestDef::CIRCLE_NUM; ++i) (*cLTempBattleSymbol)[i] = cCircle->getSymbolData(i);
    saveTables(cLTempBattleSymbol);
    _saveCastStatus();
    const auto deck = make<ListOf<L_TEMP_DECK>>();
    for (int nSlot = 0; nSlot < ZT_QuestDef::DECK_CARD_NUM_MAX; ++nSlot)
        if (const Ref<L_TEMP_DECK> row = cQuestDeck->getCardData(nSlot)) deck->push_back(row);
    saveTables(deck, cLTempEnemy);
    if (getEncounterId() > 0) saveTables(cLTempEnemyDetail);
    saveTables(cLTempFriend, cLTempGetItem, cL_TempStatus);
}

void Quest::_saveCastStatus() {
    const auto statuses = make<ListOf<L_TEMP_CAST_STATUS>>();
    const auto add = [&](const ZT_BattleMaster::CastList& rows) { statuses->insert(statuses->end(), rows.begin(), rows.end()); };
    for (int nSlot = 0; nSlot < ZT_QuestDef::DECK_CARD_NUM_MAX; ++nSlot) add(cQuestDeck->getCardCastStatus(nSlot));
    add(cEnemy->getAllCastStatus(getEncounterId()));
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
