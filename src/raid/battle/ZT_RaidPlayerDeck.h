/*
 * Offers the raid's deck under the names that the raid battle calls, most of them thin forwards.
 * Calls for a turn go to the BattleDeck base, calls for one card go through unit() to the
 * ZT_RaidCardUnit in that slot. unit() casts without a check, which holds because setup() fills
 * listCard with that type alone; a card of another type must not be put there. The private
 * overrides are the hooks through which the base asks for the raid's rules.
 */
#pragma once
#include "battle/sides/BattleDeck.h"
#include "raid/battle/ZT_RaidCardUnit.h"

class RaidBattle;

/// The deck of a raid. A skill keeps to the first row of each step, and there is no combo unless the scene allows it.
class ZT_RaidPlayerDeck : public BattleDeck {
public:
    explicit ZT_RaidPlayerDeck(RaidBattle& battle);

    void setup();
    void update();
    void switchGameSpeed(float fSpeed) { switchBattleSpeed(fSpeed); }
    void debugStatus(ZT_QuestDef::E_DEBUG eDebug);

    // --- a turn ---
    int getEnableCardIdx() const { return desendingOrderCard_setCard(); }
    // Only chooses the card for a circle; the attack itself begins with startAttack().
    void selectAttack(int nSlot, int nCircle) { setAttackCard(nSlot, nCircle); }
    void startAttack(const Slots& listSlot) { attackCard(listSlot); }
    void nextAttack();
    void skillCombo() { _cardSkillCombo(); }
    bool isAttack() const { return isCardAttack(); }
    bool isShake() const { return isCardShake(); }
    void goNextTurn() { comebackAttackCard(); }

    // --- one card; unlike in a quest always by its slot ---
    ZT_RaidCardUnit& unit(int nSlot) const { return static_cast<ZT_RaidCardUnit&>(*listCard.at(nSlot).get()); }
    // Like the other calls by slot it goes through at(), so the slot must be one that setup() has
    // filled.
    vec3 getWorldPos(int nSlot) const { return unit(nSlot).worldPos(); }
    const ZT_BattleMaster::CastList& getCastStatus(int nSlot) const { return unit(nSlot).listCastStatus; }
    // Gives the same list as getCastStatus(), not a copy from storage: a change to the unit's
    // statuses shows in both.
    const ZT_BattleMaster::CastList& getDB_CastStatus(int nSlot) const { return getCastStatus(nSlot); }
    Ref<L_TEMP_DECK> getDB_Unit(int nSlot) const { return unit(nSlot).decode(); }

    void damage(int nSlot, int nEnemy, int nDamage, bool bCounter) { unit(nSlot).damage(nEnemy, nDamage, bCounter); }
    void plusCoolTime(int nSlot, int nTurns) { unit(nSlot).plusCoolTime(nTurns); }
    void plusSkillPoint(int nSlot, int nPoints) { unit(nSlot).plusSkillPoint(nPoints); }
    void releaseCastStatus(int nSlot, E_CAST_STATUS eStatus) { unit(nSlot).releaseCastStatus(eStatus); }
    // The 0 fills an index that the card's own method expects; the slot has already chosen the
    // card.
    float addCastStatus(int nSlot, const Ref<L_TEMP_CAST_STATUS>& row, bool isSet) { return unit(nSlot).addCastStatus(0, row, isSet); }
    // Takes a card number from 1, unlike addCastStatus(), which takes a slot from 0. Mixing them
    // up hits the neighbouring card.
    float _addCastStatus(int nCard, const Ref<L_TEMP_CAST_STATUS>& row, bool isSet);  // a row for an enemy is refused
    void _updateSkillPoint(int nSlot) { unit(nSlot).updateSkillPoint(); }
    void _updateCoolTime(int nSlot) { unit(nSlot).updateCoolTime(); }
    // The arguments are passed on as they come, so their number and order are those of the card
    // unit's method.
    int _attackHit_normal(int nSlot, auto... hit) { return unit(nSlot).attackHit_normal(hit...); }
    int _attackHit_fixing(int nSlot, auto... hit) { return unit(nSlot).attackHit_fixing(hit...); }

    // Attack type and attribute ratio are dropped here, as a raid card's damage() has no use for
    // them.
    void damageCard(int nSlot, int nEnemy, int nDamage, E_ATK_TYPE, float, bool bCounter) override {
        damage(nSlot, nEnemy, nDamage, bCounter);
    }

private:
    friend class ZT_RaidCardUnit;

    bool _allowsCombo() const override;
    bool _finishesCombo() const override { return true; }
    const Ref<L_TEMP_SKILL>& _nextRow(BattleCard& card) const override;
    int _skillPointsOf(int nCircle) const override;
    void _onAttacked(BattleCard& card) override;
    void _onPoisoned(const BattleCard& card, int nDamage) override;

    RaidBattle& cBattle;
};
