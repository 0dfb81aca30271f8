#pragma once
#include "quest/battle/DeckCard.h"

/// The player's side of a quest's battles: ten slots, which keep their state from one battle to the next. Up to three cards a
/// turn are sent to the circles and attack in that order; if all three use their skills, they use them once more as a combo.
///
/// Slots count from 0. A parameter named `nCard` is a slot + 1, as attackers name a card.
class ZT_QuestDeck : public Asset {
public:
    using CardInfo = DeckCard;
    using E_CARD_STATE = DeckCard::E_CARD_STATE;
    using E_ATK_STATE = DeckCard::E_ATK_STATE;
    using Slots = std::vector<int>;
    enum class E_PARENT { QUEST, BATTLE };

    static constexpr int LEADER_CARD_IDX = 0, FRIEND_CARD_IDX = 5;

    void init();
    void setup(const Ref<ListOf<L_TEMP_DECK>>& listDeck, const Ref<ListOf<L_TEMP_SKILL>>& listSkill);
    void changeDrawParent(E_PARENT eParent);
    void switchBattleSpeed(float fSpeed);
    void continuePlayer();

    // --- a turn, in its order ---
    int desendingOrderCard_setCard() const;  // the first slot that can be set, or -1
    void setAttackCard(int nSlot, int nCircle);
    void getCircleBonusPoint(const Slots& listSlot);
    void attackCard(const Slots& listSlot);
    /// The party's hit points are the scene's matter.
    void damageCard(int nSlot, int nEnemy, int nDamage, E_ATK_TYPE eAtkType, float fAttrRatio, bool bCounter);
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
    Ref<DeckCard> getCard(int nSlot) const;  // none for an empty slot
    Slots getTargetCardIdx(E_TARGET_TYPE eType, E_TARGET_RANGE eRange) const;
    Ref<L_TEMP_DECK> getCardData(int nSlot) const { return getCard(nSlot) ? cardInfo[nSlot]->cL_Card : nullptr; }
    Ref<Object> getBattleCardObj(int nSlot) const { return cardInfo[nSlot]->body(); }
    vec3 getBattleCardWorldPos(int nSlot) const { return cardInfo[nSlot]->worldPos(); }
    int getCardDefValue(int nSlot) const { return cardInfo[nSlot]->defense(); }
    int getCardAttrybuteType(int nSlot) const { return cardInfo[nSlot]->stats().attribute; }
    const ZT_BattleMaster::CastList& getCardCastStatus(int nSlot) const { return cardInfo[nSlot]->listL_CastStatus; }
    int getTotalAtk() const;
    int getTotalDef() const;

    void plusCoolTime_Card(int nCard, int nTurns) { cardInfo[nCard - 1]->plusCoolTime(nTurns); }
    void plusSkillPoint_Card(int nCard, int nPoints) { cardInfo[nCard - 1]->plusSkillPoint(nPoints); }
    void releaseCastStatus(int nCard, E_CAST_STATUS eStatus) { cardInfo[nCard - 1]->releaseCastStatus(eStatus); }
    float addCastStatusCard(int nCard, const Ref<L_TEMP_CAST_STATUS>& row) {
        return cardInfo[nCard - 1]->_addCastStatus(row, false);
    }
    float getBaseParamater(int nSlot, const L_TEMP_SKILL& skill, int nEnd, E_CHARA_TYPE eTarget, int nTarget) {
        return cardInfo[nSlot]->getBaseParamater(skill, nEnd, eTarget, nTarget);
    }

    // --- touches ---
    void onShortTap(const Ref<Object>& go);
    void onLongTap(const Ref<Object>& go);
    void onCardDetail(const Ref<Object>& goWindow, ZT_WindowMng::E_BTN_TYPE eBtnType);

private:
    friend class DeckCard;

    void _setupCard(DeckCard& card, const Ref<ListOf<L_TEMP_SKILL>>& listSkill);
    std::vector<Ref<DeckCard>> cards() const;  // of the slots that hold one
    Ref<DeckCard> actingCard() const;
    bool isTarget(const DeckCard& card, E_TARGET_TYPE eType) const;

    // ZT_QuestDeck_attack.cpp
    void _attackCard();
    void _attackInCombo(DeckCard& card);
    void _playCutin(DeckCard& card);
    void _updateCard(DeckCard& card);
    void _updateAttack(DeckCard& card);
    void _updateSkill(DeckCard& card);
    void _nextCard();
    void _cardSkillCombo();
    void _endSequence() { bCardAttack = bSkillCombo = false; }
    bool isDecided() const;  // one side has fallen

    std::vector<Ref<DeckCard>> cardInfo;
    Ref<Object> goBattleDeckArea;
    Ref<Quest> cQuest;
    int nAttackCard = -1;  // in listAtkCardId, and so its circle; -1 once the cards are back
    Slots listAtkCardId;
    bool bCardAttack = false;
    int nActCount = 0;
    int nSkillCount = 0;  // cards that have used their skill in this turn
    bool bSkillCombo = false;
    double fPauseTime = 0;  // 0: flights are not paused
    float fSpeed_ = 1;      // divides every wait
};
