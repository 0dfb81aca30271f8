/*
 * Fits the shared timing circles into the quest: they hang below the battle's circle object, move
 * only during the battle phase, and report perfect hits through the quest's telop.
 */
#include "quest/battle/ZT_BattleCircle.h"

#include "quest/board/Quest.h"

ZT_BattleCircle::ZT_BattleCircle(Quest& quest) : TimingCircles(quest), cQuest(&quest) {}

void ZT_BattleCircle::setup(const Ref<ListOf<L_TEMP_BATTLE_SYMBOL>>& listSymbol) {
    TimingCircles::setup(listSymbol, Object::find(ZT_QuestDef::HIERARCHY_BATTLE_CIRCLE));
}

void ZT_BattleCircle::update() {
    if (cQuest->isBattlePhase()) TimingCircles::update();
}

int ZT_BattleCircle::getSkillBonus(int nIdx) const {
    // With SKILL_POINT_UP on, a bonus of 30 becomes 230.
    return TimingCircles::getSkillBonus(nIdx) + (cQuest->isDebug(Quest::SKILL_POINT_UP) ? 200 : 0);
}

void ZT_BattleCircle::playPerfectTelop() {
    cQuest->playTelop(ZT_Telop::BATTLE_PARFECT, "");
}
