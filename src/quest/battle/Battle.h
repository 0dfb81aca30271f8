#pragma once
#include "battle/BattleTurns.h"
#include "engine/object/Ref.h"

class Quest;

/// The turns of a quest's battles: they are explained to a beginner, a friend opens them, and a lost one can go on for a coin.
class Battle : public Asset, public BattleTurns {
public:
    enum class E_BATTLE_RESULT { WIN, LOSE };

    int nBattleType = 0;        // an E_ENEMY
    int nEncounterEnemyId = 0;  // 0 outside of a battle
    float fRatioTime = ZT_QuestDef::BATTLE_RATIO_TIME_NORMAL;

    explicit Battle(Quest& quest);
    void init();  // as before any battle
    void setup(int nEnemyId);
    void remove() {}
    void update();
    void autoCardSet();

    void setBattleResult(E_BATTLE_RESULT eResult);
    void retireGame();
    void continueGame();

private:
    bool _updatePhase();  // false: the parts rest in this frame
    bool _updateStart();
    bool _drawGuidance();
    void _updateLoseTelop();

    void _openTurn() override;
    void _updateChoice(int nNextSlot) override;
    bool _hasMagicalSkill() const override;
    void _onTurnCounted() override;
    void _save() override;
    void _decide() override;

    Ref<Quest> cQuest;
};

/// Has nothing to do: characters fight through `CharacterSkills`.
class ZT_BattleCharacter {};
