#pragma once
#include <array>

#include "engine/object/Object.h"

class Quest;
struct L_TEMP_GET_ITEM;

/// What lies before the board and before the battle: buttons, the party's hit points, and what has been found. The buttons are
/// handed to the scene.
class ZT_QuestUI : public Asset {
public:
    Ref<Object> goBattleUI;
    Ref<Object> goBattleAutoBtn, goBattleSkillBtn;

    void init();
    void setupQuestUI();
    void setupBattleUI();
    void update();

    void updateHpBar(float fRatio);
    void drawHurt();  // the party is hit in battle
    void updateGetItem(const L_TEMP_GET_ITEM& cLGetItem);
    void setSpeedBtn(float fSpeed, bool bAuto);
    void setAutoBtn(bool bOn);
    void setSkillBtn(bool bInteractable);
    void drawPauseBtn();  // of the board, to a beginner too

private:
    Ref<Object> _forward(const Ref<Object>& goButton);
    Ref<Object> _forwardPause(const Ref<Object>& goButton);
    void _tintHpBars(float fBrightness);

    Ref<Quest> cQuest;
    Ref<Object> goQuestSpeedBtn, goQuestPauseBtn, goQuestHp, goQuestHpBar;
    float fFlashingTime = 0;
    Ref<Object> goGetItem;
    std::array<int, 11> listGetItemNum{};
    int nGp = 0;
    Ref<Object> goGp;
    Ref<Object> goBattleHp, goBattleHpBar, goBattleHpIcon, goBattleSpeedBtn;
};
