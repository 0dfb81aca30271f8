#pragma once
#include <vector>

#include "battle/ZT_QuestDef.h"

class CardBattle;

/// The turns of a battle. Deck, enemies and characters do the work; this decides whose move it is, and waits until that is over. How
/// a battle ends is the matter of its kind. See docs/battle.md.
class BattleTurns {
public:
    enum class E_PHASE {
        START, FIRST_TELOP, FIRST_SKILL, FIRST_ATTACK, TELOP_WAIT, WAIT, ATTACK_TELOP, ATTACK, ENEMY_TURN, PLAYER_SKILL, TURN_END,
        JUDGEMENT, BACK_WAIT, LOSE_TELOP, CONTINUE, END,
    };
    using E_BATTLE_MODE = ZT_QuestDef::E_BATTLE_MODE;

    static constexpr int SET_CARD_MAX = ZT_QuestDef::MAX_ATTACK_CARD;

    E_PHASE ePhase = E_PHASE::START;
    int nCounterCount = 0;       // counters under way, for which both sides wait
    bool bUseCardSkill = false;  // a card has come back with a full gauge, which the guidance explains
    E_BATTLE_MODE eBattleMode = E_BATTLE_MODE::NORMAL;
    std::vector<int> listAtkCardId;  // the slots that are set in this turn

    explicit BattleTurns(CardBattle& field) : field(&field) {}
    virtual ~BattleTurns() = default;

    bool isCardSetPhase() const { return ePhase == E_PHASE::WAIT && listAtkCardId.size() < SET_CARD_MAX; }
    bool isSetAttackCard() const { return !listAtkCardId.empty(); }
    void setCardIdx(int nSlot);
    void skipCardSet(bool bTimeOver);  // attacks with the cards that are set
    void pauseCardSet();               // for a window
    bool usePlayerSkill();
    void endCounter() { nCounterCount = std::max(nCounterCount - 1, 0); }

protected:
    /// From the opening move to the judgement; the start of a turn and the end of the battle are left to the caller.
    void _updateTurn();
    void _beginTurn();
    void _drawVictory();
    void _drawDefeat();
    bool isTelopOver() const;

    virtual bool _isDecided() const;
    virtual void _openTurn() { ePhase = E_PHASE::TELOP_WAIT; }  // the enemies have no opening move left
    /// Sets a card in the automatic mode, and ends the choice when it is over.
    virtual void _updateChoice(int nNextSlot) = 0;
    virtual bool _hasMagicalSkill() const = 0;
    virtual void _onTurnCounted() = 0;
    virtual void _save() = 0;
    virtual void _decide() = 0;  // asked each frame until it leaves the phase
    void _endChoice();

    CardBattle* const field;
    bool bBattleStart = false, bFirstTelop = false;  // the voice and the cut-in that come once a battle
    // What the present move is, if it is no ordinary turn.
    bool bFirstAttack = false, bUsedFriendSkill = false, bUseMagicalSkill = false;

private:
    void _updateFirstTelop();
    void _updateFirstSkill();
    void _updateTelopWait();
    void _updateWait();
    void _updateAttackTelop();
    void _updateAttack();
    void _updateJudgement();
    void _countTurn();
    void _updateBackWait();

    void _offerMagicalSkill();
    void _useChoice();  // no further card is set
    bool isEnemyDone() const;
};
