#pragma once
#include "battle/FloatingTexts.h"

class Quest;

/// The floating texts of a quest: before the battle, or in the world of the board. Each form does nothing in the other's phase.
class ZT_QuestFryMess : public FloatingTexts {
public:
    void setup();

    using FloatingTexts::create;
    void create(const Text& sMess, vec3 vecWorldPos, E_DRAW_PATTERN ePattern, float nDrawTime, int nFontSize, float fDistance,
                const Colors& colors, float fDelay = 0) override;
    void create3D(const Text& sMess, vec3 vecWorldPos, E_DRAW_PATTERN ePattern, float nDrawTime, int nFontSize, float fDistance,
                  const Colors& colors, float fDelay = 0);

private:
    Ref<Object> goParent3D;
    Ref<Quest> cQuest;
};
