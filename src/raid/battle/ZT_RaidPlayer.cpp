/*
 * Lets the player's active avatar take part in a raid battle through the skills of what it holds.
 * setup() needs the battle's RaidMain to be loaded, as the avatar and the skill tables are read
 * from it. After that CharacterSkills runs the skills under the policy given here and comes back
 * through _announce() for caption and name, while _addCastStatus() hands a status row to the unit
 * on the field that it is meant for.
 */
#include "raid/battle/ZT_RaidPlayer.h"

#include "battle/BattleUnit.h"
#include "data/ZT_LocalData.h"
#include "data/records/Avatar.h"
#include "raid/battle/RaidBattle.h"

namespace {
constexpr SkillPolicy RAID_PLAYER_POLICY{.side = E_CHARA_TYPE::PLAYER,
                                         .search = E_TARGET_SEARCH_TYPE::RANDOM,
                                         .upperValue = false,
                                         .costume = SkillPolicy::Costume::magical,
                                         .healsEnemies = true,
                                         .healsEnemiesByShare = false,
                                         .healTime = 0.6f,
                                         .healDistance = 0.4f,
                                         .coolTimeWard = SkillPolicy::Ward::nobody};
}  // namespace

ZT_RaidPlayer::ZT_RaidPlayer(RaidBattle& battle) : CharacterSkills(battle, RAID_PLAYER_POLICY), cBattle(battle) {}
ZT_RaidPlayer::~ZT_RaidPlayer() = default;

// With no active avatar, or no item table, it ends early: cAvatar stays null, listAvatarItem stays
// empty and no skill is added.
void ZT_RaidPlayer::setup() {
    const RaidMain& raid = *cBattle.cRaid.get();
    const auto avatar = std::ranges::find_if(*raid.listUserAvatar, [](auto& row) { return row->IS_ACTIVE != 0; });
    const auto items = ZT_LocalData::loadData<L_USER_AVATAR_ITEM>();
    if (avatar == raid.listUserAvatar->end() || !items) return;
    cAvatar = *avatar;
    for (auto nItemId : {cAvatar->HAIR_ID, cAvatar->CLOTHE_ID, cAvatar->RIGHT_ID, cAvatar->LEFT_ID})
        listAvatarItem.push_back(items->find(&L_USER_AVATAR_ITEM::ID, nItemId));
    // Only the hands lend skills. The loop above pushes hair, clothes, right, left, so last(2) is
    // the two hands; changing that order would change which items count.
    for (auto& held : std::span(listAvatarItem).last(2)) _setAvatarItemSkill(PLAYER_ID, held, raid.listSkill, raid.listBattleSkill);
}

// The row's own CAST_CHARACTER says whether nIdx means a card or an enemy. Another kind, or a
// place without a unit, yields 0 and changes nothing.
float ZT_RaidPlayer::_addCastStatus(int nIdx, const Ref<L_TEMP_CAST_STATUS>& row, bool) {
    const auto eKind = E_CHARA_TYPE(row->CAST_CHARACTER);
    if (eKind != E_CHARA_TYPE::CARD && eKind != E_CHARA_TYPE::ENEMY) return 0;
    const Ref<BattleUnit> target = field->getUnit(eKind, nIdx);
    return target ? target->_addCastStatus(row, false) : 0;
}

void ZT_RaidPlayer::_announce(bool, const Text& sSkillName) {
    field->playCaption(CardBattle::Caption::MAGICAL_SKILL, "");
    field->texts().create(sSkillName, {0, -0.8f, 0}, FloatingTexts::NORMAL, ZT_QuestDef::TIME_SKILL_NAME,
                          ZT_QuestDef::FONT_SIZE_SKILL_NAME, 0, FloatingTexts::E_FONT_COLOR::NORMAL);
}
