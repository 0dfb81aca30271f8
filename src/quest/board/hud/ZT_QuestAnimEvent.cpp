/*
 * Passes calls from animation clips on to the quest, from camera shakes to sounds. The quest is
 * looked up once, on waking, so it has to exist by then; otherwise the calls are dropped.
 */
#include "quest/board/hud/ZT_QuestAnimEvent.h"

#include "quest/battle/Battle.h"
#include "quest/board/Quest.h"
#include "quest/board/pieces/ZT_Character.h"

REGISTER(ZT_QuestAnimEvent)

void ZT_QuestAnimEvent::wake() { cQuest = Quest::find(); }

void ZT_QuestAnimEvent::DeckEffectComplete() {
    if (cQuest) cQuest->drawstartBattle();
}

void ZT_QuestAnimEvent::pauseCutin() {
    if (!cQuest) return;
    cQuest->cTelop->pouse(cQuest->cTelop->getTelopID());
    cQuest->cTelop->drawTouth();
}

void ZT_QuestAnimEvent::timeOver() {
    if (cQuest) cQuest->cBattle->skipCardSet(true);
}

void ZT_QuestAnimEvent::shakeCamera_s(float fTime) {
    // The two shakes differ in width alone, 0.5 here and 1 in shakeCamera_l; the clip sets the
    // time.
    if (cQuest) cQuest->shakeCamera(fTime, 0.5f);
}

void ZT_QuestAnimEvent::shakeCamera_l(float fTime) {
    if (cQuest) cQuest->shakeCamera(fTime, 1);
}

void ZT_QuestAnimEvent::playMotion(Text sName) {
    if (cQuest) cQuest->cChara->setAnim(cQuest->nPlayerId, sName);
}

void ZT_QuestAnimEvent::playSe(Text sName) {
    if (cQuest) cQuest->playStageSE(sName);
}
