#pragma once
#include "battle/BattleHud.h"

class RaidBattle;

/// The frame of a raid battle, with the turns that are left.
class ZT_RaidUI : public BattleHud {
public:
    explicit ZT_RaidUI(RaidBattle& battle);

    void setupBattleUI();
    void updateTurn();
    void updateHpBar(float fRatio) override;
    void setSpeedBtn(float fSpeed);

private:
    RaidBattle& cBattle;
    Ref<Object> goTurn, goScore;
};
