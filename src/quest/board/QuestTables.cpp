/*
 * Fills the tables of a run, some from the registry with the local files as fallback, the others
 * from files alone. Once the lists are in place, it copies limits from the upper rows into the
 * skill rows, then tells the caller whether the tables a run can't do without were read.
 */
#include "quest/board/QuestTables.h"

#include "data/ZT_GameData.h"
#include "data/ZT_LocalData.h"
#include "data/records/Avatar.h"

namespace {
template <class T>
void readRegistry(Ref<ListOf<T>>& list) {
    list = ZT_GameData::getInstance().getParams<T>();
    // An empty registry list counts the same as a missing one, so a table that really has no rows
    // is looked up in its file as well.
    if (!list || list->empty()) list = ZT_LocalData::loadOrEmpty<T>();
}

template <class... T>
void fromFiles(Ref<ListOf<T>>&... lists) { ((lists = ZT_LocalData::loadOrEmpty<T>()), ...); }

template <class... Lists>
void fromRegistryElseFiles(Lists&... lists) { (readRegistry(lists), ...); }

/// A board without such rows has a file without rows.
template <class T>
bool isLost(const Ref<ListOf<T>>& list) { return list->empty() && !ZT_LocalData::loadData<T>(); }

void applyUpper(const L_TEMP_SKILL_UPPER& upper, const Ref<ListOf<L_TEMP_SKILL>>& skills) {
    // All four fields must agree. A skill that no upper row matches keeps the value it was loaded
    // with, and if two upper rows match one skill, the later row wins.
    for (auto& skill : skills)
        if (skill->TARGET_SET_ID == upper.TARGET_TYPE && skill->SKILL_TYPE == upper.SKILL_CATEGORY &&
            skill->TARGET_PARAMATER == upper.EFFECT_TYPE && skill->TARGET_AMOUNT_TYPE == upper.TARGET_AMOUNT)
            skill->UPPER_VALUE = upper.UPPER_VALUE;
}
}  // namespace

bool QuestTables::loadTables() {
    fromRegistryElseFiles(cLTempAvatarSkill, cLTempBattleSkill, cLTempBonusCharacter, cLTempBonusSymbol, cLTempBonusVolume,
                          cLTempBreakTile, cLTempGp, cLTempDeck, cLTempDamageEffect, cLTempDoor, cLTempEffectTile, cLTempEnemy,
                          cLTempEnemyDetail, cLTempEnemyDrop, cLTempEventPoint, cLTempFriend, cLTempNote, cLTempNpc, cLTempGoal,
                          cLTempRecovery, cLTempSignBoard, cLTempSkill, cLTempSkillUpper, cLTempSkillFloor, cLTempSwitch,
                          cLTempTreasure, cLTempUnlockKey, cUserAvatar, cLTempWarp);
    fromFiles(cLTempBattleDamaged, cLTempBattleSymbol, cLTempCastStatus, cLTempGetItem, cLTempTalk, cLTempUnlock);
    cLTempStage = ZT_LocalData::loadFirst<L_TEMP_STAGE>();
    cL_TempStatus = ZT_LocalData::loadFirst<L_TEMP_STATUS>();

    for (auto& upper : cLTempSkillUpper) applyUpper(*upper, cLTempSkill);
    auto& data = ZT_GameData::getInstance();
    // Filled only when empty, so sounds already in the registry aren't replaced.
    if (data.listM_BattleSound->empty()) data.copyParams(ZT_LocalData::loadData<M_BATTLE_SOUND>());
    // Without its enemies a board would be won by walking over it.
    return cLTempStage && cL_TempStatus && !isLost(cLTempEnemy) && !isLost(cLTempEnemyDetail);
}
