#pragma once
#include "battle/sides/BattleCard.h"

class CardBattle;

/// The player's side of a battle: ten slots. Up to three cards a turn are sent to the circles and attack in that order; if all three
/// use their skills, they may use them once more as a combo.
///
/// Slots count from 0. A parameter named `nCard` is a slot + 1, as attackers name a card.
class BattleDeck : public Asset {
public:
    using E_CARD_STATE = BattleCard::E_CARD_STATE;
    using E_ATK_STATE = BattleCard::E_ATK_STATE;
    using Slots = std::vector<int>;

    static constexpr int LEADER_CARD_IDX = 0, FRIEND_CARD_IDX = 5;

    // Seconds: of a flight, and of the waits after a normal attack, one that a skill follows, and the rows of a skill.
    float fSpd_CardMove, fSpd_Atk, fSpd_AtkSkill, fSpd_SkillNormal, fSpd_SkillRepeat, fSpd_ComboNormal, fSpd_ComboRepeat;

    explicit BattleDeck(CardBattle& field) : field(&field) { switchBattleSpeed(1); }
    void switchBattleSpeed(float fSpeed);

    // --- a turn, in its order ---
    int desendingOrderCard_setCard() const;  // the first slot that can be set, or -1
    void setAttackCard(int nSlot, int nCircle);
    void getCircleBonusPoint(const Slots& listSlot);
    void attackCard(const Slots& listSlot);
    /// The party's hit points are the scene's matter.
    virtual void damageCard(int nSlot, int nEnemy, int nDamage, E_ATK_TYPE eAtkType, float fAttrRatio, bool bCounter);
    void turnEndPhase();
    void addSkillPoint(const Slots& listSlot);
    void comebackAttackCard();

    void updateBattle();
    void pauseCardMove();
    void resumptionCardMove();
    bool isCardAttack() const { return bCardAttack; }
    bool isCardMoveEnd() const;
    bool isCardShake() const;

    // --- the cards ---
    Ref<BattleCard> getCard(int nSlot) const;  // none for an empty slot
    Slots getTargetCardIdx(E_TARGET_TYPE eType, E_TARGET_RANGE eRange) const;
    Ref<L_TEMP_DECK> getCardData(int nSlot) const { return getCard(nSlot) ? listCard[nSlot]->cL_Card : nullptr; }
    Ref<Object> getBattleCardObj(int nSlot) const { return listCard[nSlot]->body(); }
    vec3 getBattleCardWorldPos(int nSlot) const { return listCard[nSlot]->worldPos(); }
    int getCardDefValue(int nSlot) const { return listCard[nSlot]->defense(); }
    int getCardAttrybuteType(int nSlot) const { return listCard[nSlot]->stats().attribute; }
    const ZT_BattleMaster::CastList& getCardCastStatus(int nSlot) const { return listCard[nSlot]->listL_CastStatus; }
    int getTotalAtk() const;
    int getTotalDef() const;

    void plusCoolTime_Card(int nCard, int nTurns) { listCard[nCard - 1]->plusCoolTime(nTurns); }
    void plusSkillPoint_Card(int nCard, int nPoints) { listCard[nCard - 1]->plusSkillPoint(nPoints); }
    void releaseCastStatus(int nCard, E_CAST_STATUS eStatus) { listCard[nCard - 1]->releaseCastStatus(eStatus); }
    float addCastStatusCard(int nCard, const Ref<L_TEMP_CAST_STATUS>& row);  // or to an enemy, if the row is one's
    float getBaseParamater(int nSlot, const L_TEMP_SKILL& skill, int nEnd, E_CHARA_TYPE eTarget, int nTarget) {
        return listCard[nSlot]->getBaseParamater(skill, nEnd, eTarget, nTarget);
    }

    // --- touches ---
    void onShortTap(const Ref<Object>& go);
    void onLongTap(const Ref<Object>& go);
    void onCardDetail(const Ref<Object>& goWindow, ZT_WindowMng::E_BTN_TYPE eBtnType);

protected:
    void _createDeckArea();
    static std::vector<Ref<L_TEMP_DECK>> _rowsBySlot(const Ref<ListOf<L_TEMP_DECK>>& listDeck);  // none for an empty one
    void _setupCards(const Ref<ListOf<L_TEMP_CAST_STATUS>>& listSaved);
    std::vector<Ref<BattleCard>> cards() const;  // of the slots that hold one
    Ref<BattleCard> actingCard() const;

    void _attackCard(BattleCard& card);
    void _updateCard(BattleCard& card);
    void _cardSkillCombo();
    void _armCounter(BattleCard& card, int nEnemy);  // if it can counter, and is not at it yet
    void _comeBack(BattleCard& card);
    void _endSequence() { bCardAttack = bSkillCombo = false; }

    virtual bool _allowsCombo() const { return true; }
    virtual bool _finishesCombo() const { return false; }  // even when one side has fallen
    virtual const Ref<L_TEMP_SKILL>& _nextRow(BattleCard& card) const { return card.skill.pick(); }
    virtual int _skillPointsOf(int nCircle) const;
    virtual void _onAttacked(BattleCard&) {}  // and no skill follows
    virtual void _onPoisoned(const BattleCard&, int) {}

    CardBattle* const field;
    std::vector<Ref<BattleCard>> listCard;
    Ref<Object> goDeckArea;
    int nAttackCard = -1;  // in listAtkCardId, and so its circle; -1 once the cards are back
    bool bSkillCombo = false;
    double fPauseTime = 0;  // 0: flights are not paused

private:
    friend class BattleCard;

    bool isTarget(const BattleCard& card, E_TARGET_TYPE eType) const;

    // BattleDeck_attack.cpp
    void _useNextRow(BattleCard& card);
    void _attackInCombo(BattleCard& card);
    void _playCutin(BattleCard& card);
    void _updateAttack(BattleCard& card);
    void _updateSkill(BattleCard& card);
    void _nextCard();
    bool isDecided() const;  // one side has fallen

    Slots listAtkCardId;
    bool bCardAttack = false;
    int nActCount = 0;
    int nSkillCount = 0;  // cards that have used their skill in this turn
};
