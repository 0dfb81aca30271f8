#pragma once
#include "battle/BattleUnit.h"

/// What a card and an enemy of a raid have in common, whichever kind of row they come from. The values are those of the row itself,
/// so whatever happens to a unit is in the next save.
class ZT_RaidUnit {
public:
    int &nId, &nOrderId, &nType;
    Text& sName;
    int &nAtk, &nDef, &nHp, &nHpMax, &nAttribute;
    int& nCoolTimeBuf;  // turns that a card has yet to rest, or that an enemy has waited
    int &nSkillId, &nSkillLv, &nSkillTrigger, &nSkillPoint;
    ZT_BattleMaster::CastList& listCastStatus;

    void updateCastStatus() { unit_._updateCastStatus(); }
    float getBaseParam(const L_TEMP_SKILL& cLSkill) const;  // 0 for a skill that builds on none of its values

protected:
    ZT_RaidUnit(BattleUnit& unit, const Ref<L_TEMP_DECK>& row);
    ZT_RaidUnit(BattleUnit& unit, const Ref<L_TEMP_ENEMY_DETAIL>& row);

    template <class Row>
    Row& row() const { return static_cast<Row&>(*row_.get()); }

private:
    template <class Row>
    ZT_RaidUnit(BattleUnit& unit, const Ref<Row>& row, int Row::*id, int Row::*order, int Row::*type, Text Row::*name,
                int Row::*hpMax);

    BattleUnit& unit_;
    const Ref<Asset> row_;  // a blank one for an empty slot
};
