#include "quest/board/QuestTables.h"

#include "data/ZT_GameData.h"
#include "data/ZT_LocalData.h"
#include "data/records/Avatar.h"

namespace {
template <class T>
void readFile(Ref<ListOf<T>>& list) {
    list = ZT_LocalData::loadData<T>();
    if (!list) list = make<ListOf<T>>();
}

template <class T>
void readRegistry(Ref<ListOf<T>>& list) {
    list = ZT_GameData::getInstance().getParams<T>();
    if (!list || list->empty()) readFile(list);
}

template <class... Lists>
void fromFiles(Lists&... lists) { (readFile(lists), ...); }

template <class... Lists>
void fromRegistryElseFiles(Lists&... lists) { (readRegistry(lists), ...); }

template <class T>
Ref<T> firstRowOfFile() {
    auto rows = ZT_LocalData::loadData<T>();
    return rows && !rows->empty() ? rows->front() : nullptr;
}

template <class T>
bool isLost(const Ref<ListOf<T>>& list) { return list->empty() && ZT_LocalData::isLocalData<T>() && !ZT_LocalData::loadData<T>(); }

void applyUpper(const L_TEMP_SKILL_UPPER& upper, const Ref<ListOf<L_TEMP_SKILL>>& skills) {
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
    cLTempStage = firstRowOfFile<L_TEMP_STAGE>();
    cL_TempStatus = firstRowOfFile<L_TEMP_STATUS>();

    for (auto& upper : cLTempSkillUpper) applyUpper(*upper, cLTempSkill);
    auto& data = ZT_GameData::getInstance();
    if (data.listM_BattleSound->empty()) data.copyParams(ZT_LocalData::loadData<M_BATTLE_SOUND>());
    // Without its enemies a board would be won by walking over it.
    return cLTempStage && cL_TempStatus && !isLost(cLTempEnemy) && !isLost(cLTempEnemyDetail);
}
