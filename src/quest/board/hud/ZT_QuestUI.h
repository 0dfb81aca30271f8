#pragma once
#include <array>

#include "battle/BattleHud.h"

class Quest;
struct L_TEMP_GET_ITEM;

/// What lies before the board and before the battle: buttons, the party's hit points, and what has been found. The buttons are
/// handed to the scene.
class ZT_QuestUI : public BattleHud {
public:
    void init();
    void setupQuestUI();
    void setupBattleUI();

    void updateHpBar(float fRatio) override;
    void updateGetItem(const L_TEMP_GET_ITEM& cLGetItem);
    void setSpeedBtn(float fSpeed, bool bAuto);
    void drawPauseBtn();  // of the board, to a beginner too

private:
    Ref<Quest> cQuest;
    Ref<Object> goQuestSpeedBtn, goQuestPauseBtn, goQuestHp;
    Ref<Object> goGetItem;
    std::array<int, 11> listGetItemNum{};
    int nGp = 0;
    Ref<Object> goGp;
};
