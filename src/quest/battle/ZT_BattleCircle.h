/*
 * Derives the quest's circles from TimingCircles, overriding the skill bonus and the telop for a
 * perfect hit.
 */
#pragma once
#include "battle/TimingCircles.h"

class Quest;

/// The timing circles of a quest's battles.
class ZT_BattleCircle : public TimingCircles {
public:
    explicit ZT_BattleCircle(Quest& quest);

    void setup(const Ref<ListOf<L_TEMP_BATTLE_SYMBOL>>& listSymbol);
    void update();
    int getSkillBonus(int nIdx) const override;

protected:
    void playPerfectTelop() override;

private:
    Ref<Quest> cQuest;
};
