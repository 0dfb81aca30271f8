#pragma once
#include "battle/sides/BattleCard.h"
#include "raid/battle/ZT_RaidUnit.h"

class ZT_RaidPlayerDeck;

/// One slot of the raid's deck. What it does in a turn is a move of that deck, which keeps the order.
class ZT_RaidCardUnit : public BattleCard, public ZT_RaidUnit {
public:
    static constexpr char CARD_NAME[] = "BattleCard";

    ZT_RaidCardUnit(ZT_RaidPlayerDeck& deck, int nSlot, const Ref<L_TEMP_DECK>& cRow);  // without a row the slot is empty

    ZT_RaidPlayerDeck& cDeck;
    int &nCoolTime = row<L_TEMP_DECK>().COOL_TIME, &nCoolTimeEx = row<L_TEMP_DECK>().EX_COOL_TIME;
    const bool bLeader = row<L_TEMP_DECK>().IS_LEADER == 1, bFriend = row<L_TEMP_DECK>().IS_FRIEND == 1;
    const float fCriticalRate = row<L_TEMP_DECK>().CRITICAL_RATE;  // no hit of a raid is critical
    const Text &sSkillSe = row<L_TEMP_DECK>().SKILL_SE, &sCutinPath = sPath_Cutin, &sCutinKey = sKey_Cutin;

    void setup(const Ref<ListOf<L_TEMP_CAST_STATUS>>& listSaved) override;
    Ref<L_TEMP_DECK> decode() const { return cL_Card; }
    void debugStatus(ZT_QuestDef::E_DEBUG eDebug);

    // --- a turn ---
    void selectAttack(int nCircle) { flyToCircle(nCircle); }
    bool isCardMoving() const { return eCardState == E_CARD_STATE::MOVE; }
    void attackCard();
    void updateBattle();
    void comebackAttackCard();
    void _counterCard(int nEnemy, const L_TEMP_CAST_STATUS& status);

    // --- its hits, which return their damage ---
    int attackHit_normal(E_ATK_TYPE eAtkType, E_CHARA_TYPE eTarget, int nTarget, int nValue, int nDamageAttr, int nIgnoreDefence,
                         bool bEnableCounter, bool bAtkBonus, bool bBuffBonus);
    int attackHit_fixing(E_ATK_TYPE eAtkType, E_CHARA_TYPE eTarget, int nTarget, int nDamage, int nDamageAttr, int nIgnoreDefence,
                         bool bEnableCounter);

    // --- what happens to it ---
    void damage(int nEnemy, int nDamage, bool bCounter);
    float addCastStatus(int, const Ref<L_TEMP_CAST_STATUS>& status, bool isSet) { return _addCastStatus(status, isSet); }
    void updateSkillPoint() { _updateSkillPoint(); }
    void updateCoolTime() { _updateCoolTime(); }
    int getCardDefValue(int) const { return defense(); }
    int getCardAttrybuteType(int) const { return nAttribute; }
};
