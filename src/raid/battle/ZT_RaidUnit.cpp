/*
 * Binds the common fields of a raid unit to the row it was made from, whether that is a card or an
 * enemy. Both public kinds of row end in one template constructor, and row_ keeps the row alive
 * for as long as the references into it are used.
 */
#include "raid/battle/ZT_RaidUnit.h"

// Fields that have the same name in both tables are read directly; those named differently come as
// member pointers.
template <class Row>
ZT_RaidUnit::ZT_RaidUnit(BattleUnit& unit, const Ref<Row>& row, int Row::*id, int Row::*order, int Row::*type, Text Row::*name,
                         int Row::*hpMax)
    : nId(row.get()->*id), nOrderId(row.get()->*order), nType(row.get()->*type), sName(row.get()->*name),
      nAtk(row->ATT), nDef(row->DEF), nHp(row->HP), nHpMax(row.get()->*hpMax), nAttribute(row->ATTRIBUTE_TYPE),
      nCoolTimeBuf(row->TEMP_COOL_TIME),
      nSkillId(row->SKILL_ID), nSkillLv(row->SKILL_LV), nSkillTrigger(row->SKILL_TRIGGER), nSkillPoint(row->SKILL_POINT),
      listCastStatus(unit.listL_CastStatus), unit_(unit), row_(row) {}

// An empty slot gets a blank row, so that the references have something to bind to. HP is passed
// as the maximum too, so for a card nHp and nHpMax are the same value.
ZT_RaidUnit::ZT_RaidUnit(BattleUnit& unit, const Ref<L_TEMP_DECK>& row)
    : ZT_RaidUnit(unit, row ? row : make<L_TEMP_DECK>(), &L_TEMP_DECK::CARD_ID, &L_TEMP_DECK::DECK_ORDER, &L_TEMP_DECK::TYPE,
                  &L_TEMP_DECK::CARD_NAME, &L_TEMP_DECK::HP) {}

ZT_RaidUnit::ZT_RaidUnit(BattleUnit& unit, const Ref<L_TEMP_ENEMY_DETAIL>& row)
    : ZT_RaidUnit(unit, row, &L_TEMP_ENEMY_DETAIL::ENEMY_ID, &L_TEMP_ENEMY_DETAIL::APPEAR_POSITION, &L_TEMP_ENEMY_DETAIL::ENEMY_TYPE,
                  &L_TEMP_ENEMY_DETAIL::ENEMY_NAME, &L_TEMP_ENEMY_DETAIL::HP_MAX) {}

// DAMAGE names no value of the unit, hence 0; the other bases are looked up by the unit.
float ZT_RaidUnit::getBaseParam(const L_TEMP_SKILL& cLSkill) const {
    const auto eBase = ZT_QuestDef::E_SKILL_PARAM_BASE_TYPE(cLSkill.BASE_PARAMATER);
    return eBase == ZT_QuestDef::E_SKILL_PARAM_BASE_TYPE::DAMAGE ? 0 : float(unit_._getBaseParamater(eBase));
}
