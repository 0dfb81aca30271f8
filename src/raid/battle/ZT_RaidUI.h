#pragma once
#include "battle/BattleHud.h"

class RaidBattle;

/// The frame of a raid battle, with the turns that are left.
class ZT_RaidUI : public BattleHud {
public:
    const Ref<Object>& goAutoBtn = goBattleAutoBtn;
    const Ref<Object>& goSkillBtn = goBattleSkillBtn;

    explicit ZT_RaidUI(RaidBattle& battle);

    void setupBattleUI();
    void updateTurn();
    void updateHpBar(float fRatio) override;
    void setSpeedBtn(float fSpeed);
    void release();  // the counter stands beside the page, and would stay without it

private:
    RaidBattle& cBattle;
    Ref<Object> goTurn, goScore;
};
