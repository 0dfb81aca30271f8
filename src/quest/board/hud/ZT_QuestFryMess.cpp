/*
 * Shows floating texts on the interface during a battle and in the board's world otherwise. setup
 * has to run first: it finds both places, and without cQuest either form drops its text.
 */
#include "quest/board/hud/ZT_QuestFryMess.h"

#include "quest/board/Quest.h"

void ZT_QuestFryMess::setup() {
    cQuest = Quest::find();
    FloatingTexts::setup(Object::find(ZT_QuestDef::HIERARCHY_QUEST_UI));
    const Ref<Object> goWorld = Object::find(ZT_QuestDef::HIERARCHY_3D_WORLD);
    goParent3D = Object::make(HIERARCHY_PARENT_NAME, goWorld);
    // Text is laid out in far larger units than the world's: 100 units become 1 of the parent's.
    goParent3D->setScale({0.01f, 0.01f, 1});
    goParent3D->setLayer(goWorld->layer());
}

void ZT_QuestFryMess::create(const Text& sMess, vec3 vecWorldPos, E_DRAW_PATTERN ePattern, float nDrawTime, int nFontSize, float fDistance,
                             const Colors& colors, float fDelay) {
    if (cQuest && cQuest->isBattlePhase()) FloatingTexts::create(sMess, vecWorldPos, ePattern, nDrawTime, nFontSize, fDistance, colors, fDelay);
}

void ZT_QuestFryMess::create3D(const Text& sMess, vec3 vecWorldPos, E_DRAW_PATTERN ePattern, float nDrawTime, int nFontSize,
                               float fDistance, const Colors& colors, float fDelay) {
    // Passing a parent picks the base's overload, not the override above, which would drop the
    // text outside a battle.
    if (cQuest && !cQuest->isBattlePhase()) create(sMess, goParent3D, vecWorldPos, ePattern, nDrawTime, nFontSize, fDistance, colors, fDelay);
}
