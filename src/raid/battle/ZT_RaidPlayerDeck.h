#pragma once
#include "battle/sides/BattleDeck.h"

class RaidBattle;
class ZT_RaidPlayerDeck;

using ZT_RaidUnit = BattleUnit;

/// One slot of the raid's deck.
class ZT_RaidCardUnit : public BattleCard {
public:
    static constexpr char CARD_NAME[] = "BattleCard";

    ZT_RaidCardUnit(ZT_RaidPlayerDeck& deck, int nSlot);
    void showPicture();
    void debugStatus(ZT_QuestDef::E_DEBUG eDebug);
};

/// The deck of a raid. A skill keeps to the first row of each step, and there is no combo unless the scene allows it.
class ZT_RaidPlayerDeck : public BattleDeck {
public:
    explicit ZT_RaidPlayerDeck(RaidBattle& battle);

    void setup();
    int getEnableCardIdx() const { return desendingOrderCard_setCard(); }
    void damageCard(int nSlot, int nEnemy, int nDamage, E_ATK_TYPE eAtkType, float fAttrRatio, bool bCounter) override;
    void debugStatus(ZT_QuestDef::E_DEBUG eDebug);

private:
    bool _allowsCombo() const override;
    const Ref<L_TEMP_SKILL>& _nextRow(BattleCard& card) const override;
    int _skillPointsOf(int nCircle) const override;
    void _onAttacked(BattleCard& card) override;
    void _onPoisoned(const BattleCard& card, int nDamage) override;

    RaidBattle& cBattle;
};
