#pragma once
#include <vector>

#include "battle/ZT_QuestDef.h"
#include "engine/object/Ref.h"

class Quest;
class ZT_BattleEffect;
class ZT_QuestDeck;
class ZT_QuestEnemy;

/// The turns of a quest's battles. Deck, enemies and characters do the work; this decides whose move it is, and waits until that is
/// over. See docs/battle.md.
class Battle : public Asset {
public:
    enum class E_PHASE {
        START, FIRST_TELOP, FIRST_SKILL, FIRST_ATTACK, TELOP_WAIT, WAIT, ATTACK_TELOP, ATTACK, ENEMY_TURN, PLAYER_SKILL, TURN_END,
        JUDGEMENT, BACK_WAIT, LOSE_TELOP, CONTINUE, END,
    };
    enum class E_BATTLE_RESULT { WIN, LOSE };
    using E_BATTLE_MODE = ZT_QuestDef::E_BATTLE_MODE;

    static constexpr int SET_CARD_MAX = ZT_QuestDef::MAX_ATTACK_CARD;

    E_PHASE ePhase = E_PHASE::START;
    int nBattleType = 0;         // an E_ENEMY
    int nEncounterEnemyId = 0;   // 0 outside of a battle
    int nCounterCount = 0;       // counters under way, for which both sides wait
    bool bUseCardSkill = false;  // a card has come back with a full gauge, which the guidance explains
    E_BATTLE_MODE eBattleMode = E_BATTLE_MODE::NORMAL;
    float fRatioTime = ZT_QuestDef::BATTLE_RATIO_TIME_NORMAL;
    std::vector<int> listAtkCardId;  // the slots that are set in this turn

    void init(const Ref<Quest>& quest) { cQuest = quest; }
    void setup(const Ref<ZT_QuestDeck>& deck, const Ref<ZT_QuestEnemy>& enemy, const Ref<ZT_BattleEffect>& effect, int nEnemyId);
    void remove() {}
    void update();

    bool isCardSetPhase() const { return ePhase == E_PHASE::WAIT && listAtkCardId.size() < SET_CARD_MAX; }
    bool isSetAttackCard() const { return !listAtkCardId.empty(); }
    void setCardIdx(int nSlot);
    void skipCardSet(bool bTimeOver);  // attacks with the cards that are set
    void autoCardSet();
    bool usePlayerSkill();
    void endCounter() { nCounterCount = std::max(nCounterCount - 1, 0); }

    void setBattleResult(E_BATTLE_RESULT eResult);
    void retireGame();
    void continueGame();

private:
    bool _updatePhase();  // false: the parts rest in this frame
    bool _updateStart();
    bool _drawGuidance();
    void _beginTurn();
    void _updateFirstTelop();
    void _updateFirstSkill();
    void _updateTelopWait();
    void _updateWait();
    void _updateAttackTelop();
    void _updateAttack();
    void _updateJudgement();
    void _countTurn();
    void _updateBackWait();
    void _updateLoseTelop();

    void _offerMagicalSkill();
    bool isTelopOver() const;
    bool isEnemyDone() const;

    Ref<Quest> cQuest;
    Ref<ZT_QuestDeck> cDeck;
    Ref<ZT_QuestEnemy> cEnemy;
    Ref<ZT_BattleEffect> cEffect;
    bool bBattleStart = false, bFirstTelop = false;  // the voice and the cut-in that come once a battle
    // What the present move is, if it is no ordinary turn.
    bool bFirstAttack = false, bUsedFriendSkill = false, bUseMagicalSkill = false;
};

/// Has nothing to do: characters fight through `CharacterSkills`.
class ZT_BattleCharacter {};
