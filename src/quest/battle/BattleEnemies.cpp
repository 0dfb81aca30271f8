#include "quest/battle/BattleEnemies.h"

#include "battle/BattleLook.h"
#include "core/ZT_Master.h"
#include "data/ZT_GameData.h"
#include "engine/assets/Template.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/draw/Screen.h"
#include "quest/battle/Battle.h"
#include "quest/board/Quest.h"

namespace {
// In units of the world, by the size of the group: where its first enemy stands, and the step to the next.
constexpr float BATTLE_POS_X[] = {0, -1, -1.7f}, OFFSET_POS[] = {0, 2, 1.7f};

float battlePosX(int nIdx, size_t nGroupSize) {
    const float fAspect = float(Screen::height()) / float(Screen::width());
    const float x = BATTLE_POS_X[nGroupSize - 1] + OFFSET_POS[nGroupSize - 1] * float(nIdx);
    return x * std::min(ZT_Def::SCREEN_SIZE_ASPECT / fAspect, 1.f);
}
}  // namespace

// --- the groups ---

const BattleEnemies::Group& BattleEnemies::group(int nId) const {
    static const Group nobody;
    const Group* found = dicGroup_.find(nId);
    return found ? *found : nobody;
}

Ref<BattleEnemy> BattleEnemies::getBattleEnemy(int nId, int nIdx) const {
    return size_t(nIdx) < group(nId).size() ? group(nId)[nIdx] : nullptr;
}

void BattleEnemies::addEnemy_battle(int nId, const Ref<L_TEMP_ENEMY_DETAIL>& cDetail,
                                    const Ref<ListOf<L_TEMP_ENEMY_DROP>>& listDrop, int nDBIdx,
                                    const Ref<ListOf<L_TEMP_SKILL>>& listSkill) {
    Group& members = dicGroup_[nId];
    if (members.size() >= GROUP_MAX) return logWarning(format("the enemy group {0} is too large", cDetail->ENEMY_GROUP_ID));
    const auto enemy = make<BattleEnemy>(*cQuest, int(members.size()), nActCount, cDetail);
    enemy->nDBIdx = nDBIdx;
    for (auto& drop : listDrop)
        if (cDetail->DROP_ID > 0 && drop->ID == cDetail->DROP_ID) enemy->cL_TempEnemyDrop.push_back(drop);
    enemy->skill = SkillSteps(listSkill, cDetail->SKILL_ID, cDetail->SKILL_LV);
    enemy->firstSkill = SkillSteps(listSkill, cDetail->FIRST_SKILL_ID, cDetail->FIRST_SKILL_LV);
    if (enemy->isAlive()) enemy->createObjects(Object::findEvenHidden("Quest/Buf"), cQuest->goLayout);
    members.push_back(enemy);
}

void BattleEnemies::addChildren(int nId, const L_TEMP_ENEMY_DETAIL& cDetail) {
    for (auto& enemy : group(nId))
        if (enemy->cL_TempEnemyDetail->ENEMY_ID == cDetail.PARENT_ID) enemy->listChildrenId.push_back(cDetail.ENEMY_ID);
}

void BattleEnemies::setParent(const Ref<Object>& goParent) {
    gameData().listL_TempCastStatus->clear();  // of earlier quests
    for (auto& [nId, members] : dicGroup_)
        for (auto& enemy : members)
            if (enemy->goBattleEnemy) _placeEnemy(nId, *enemy, goParent);
    if (goTarget) return;
    goTarget = instantiate("Graphics/Battle/Prefab/TargetIcon", goParent);
    BattleLook::setSprite(goTarget, "Battle_TargetIcon.png");
    goTarget->setActive(false);
}

void BattleEnemies::_placeEnemy(int nId, BattleEnemy& enemy, Object* goParent) {
    enemy.place(goParent, battlePosX(enemy.nIdx, group(nId).size()));
    const Ref<ZT_MouseEvent> touch = enemy.goBattleEnemy->add<ZT_MouseEvent>();
    touch->setAnim({});  // the figure's animator is no button's
    touch->onShortTap = bind(this, &BattleEnemies::_onEnemyClick);
    if (ZT_Master::isVersion_enableDebug()) touch->onLongTap = bind(this, &BattleEnemies::_onEnemyDetail);
    enemy.goBattleEnemy->setActive(false);
    for (auto& row : cQuest->cLTempCastStatus)
        if (row->CAST_CHARACTER == E_CHARA_TYPE::ENEMY && row->CAST_ENEMY_ID == nId && row->CAST_CHARACTER_IDX == enemy.nIdx)
            enemy._addCastStatus(row, true);
}

void BattleEnemies::drawBattleEnemy(int nId) {
    for (auto& enemy : group(nId)) {
        if (!enemy->isAlive()) continue;
        enemy->goBattleEnemy->setActive(true);
        enemy->updateHp();  // a hidden animator forgets its parameters
        enemy->updateSkillPoint();
    }
    nBattleGroupId = nId;
    _setTarget(-1);
}

void BattleEnemies::deleteGroup(int nId) {
    for (auto& enemy : group(nId))
        if (enemy->goBattleEnemy) enemy->goBattleEnemy->destroy();
    _setTarget(-1);
    dicGroup_.remove(nId);
}

void BattleEnemies::continueEnemy(int nId) {
    for (auto& enemy : group(nId)) {
        enemy->cL_TempEnemyDetail->FIRST_ATTACK = enemy->cL_TempEnemyDetail->FIRST_SKILL_ID = 0;
        enemy->endCastStatus(E_CAST_STATUS::BUFF);
    }
}

int BattleEnemies::getEnemyAliveCount(int nId) const {
    return int(std::ranges::count_if(group(nId), &BattleEnemy::isAlive));
}

bool BattleEnemies::isEnemyOblirate(int nId) const {
    return std::ranges::none_of(group(nId), [](auto& enemy) { return bool(enemy->goBattleEnemy); });
}

ZT_BattleMaster::CastList BattleEnemies::getAllCastStatus(int nId) const {
    ZT_BattleMaster::CastList all;
    for (auto& enemy : group(nId)) all.insert(all.end(), enemy->listL_CastStatus.begin(), enemy->listL_CastStatus.end());
    return all;
}

std::vector<Ref<L_TEMP_ENEMY_DETAIL>> BattleEnemies::getAllBattleEnemyDetail(int nId) const {
    std::vector<Ref<L_TEMP_ENEMY_DETAIL>> all;
    for (auto& enemy : group(nId)) all.push_back(enemy->cL_TempEnemyDetail);
    return all;
}

// --- targets ---

int BattleEnemies::getEnemyTarget(int nId) const {
    if (nTargetEnemy >= 0) return nTargetEnemy;
    int nLast = 0;
    for (auto& enemy : group(nId))
        if (enemy->eBattleState == E_BATTLE_STATE::WAIT && enemy->isAlive()) nLast = enemy->nIdx;
    return nLast;
}

std::vector<int> BattleEnemies::getTargetEenmyIdx(int nId, E_TARGET_TYPE eType, E_TARGET_RANGE eRange) const {
    if (eType == E_TARGET_TYPE::ACTIVE) return {nAttackEnemy};
    const bool isOthers = eType == E_TARGET_TYPE::NON_ACTIVE;
    std::vector<int> candidates;
    for (auto& enemy : group(nId))
        if (enemy->isAlive() && !(isOthers && enemy->nIdx == nAttackEnemy)) candidates.push_back(enemy->nIdx);
    if (isOthers || eRange == E_TARGET_RANGE::ALL || !std::erase(candidates, nTargetEnemy))
        return ZT_BattleMaster::drawTargets(candidates, eRange);
    std::vector<int> targets = ZT_BattleMaster::drawTargets(candidates, E_TARGET_RANGE(int(eRange) - 1));
    targets.insert(targets.begin(), nTargetEnemy);
    return targets;
}

void BattleEnemies::_setTarget(int nIdx) {
    nTargetEnemy = nIdx;
    if (!goTarget) return;
    goTarget->setActive(false);  // it closes in anew
    if (nIdx < 0) return;
    goTarget->setWorldPosition(fought(nIdx).worldPos());
    goTarget->setActive(true);
}

void BattleEnemies::_onEnemyClick(const Ref<Object>& go) {
    const int nIdx = numberInName(go->name());
    if (cQuest->cBattle->isCardSetPhase() && isEnemyAlive(nIdx)) _setTarget(nIdx == nTargetEnemy ? -1 : nIdx);
}

void BattleEnemies::_onEnemyDetail(const Ref<Object>& go) {
    using namespace ZT_WindowMng;
    const int nIdx = numberInName(go->name());
    if (!cQuest->cBattle->isCardSetPhase() || isDrawWindow() || !isEnemyAlive(nIdx)) return;
    const BattleEnemy& enemy = fought(nIdx);
    const L_TEMP_ENEMY_DETAIL& row = *enemy.cL_TempEnemyDetail;
    Text sMessage = enemy.describe(row.TEMP_COOL_TIME, row.SKILL_ID > 0 && !enemy.skill.empty() ? &enemy.skill.first() : nullptr);
    if (!enemy.cL_TempEnemyDrop.empty()) sMessage += format("\nDrop : {0}", enemy.cL_TempEnemyDrop.size());
    for (auto& drop : enemy.cL_TempEnemyDrop)
        sMessage += format("\nType:{0} / ID:{1} / Num:{2}", drop->ITEM_TYPE, drop->ITEM_ID, drop->ITEM_NUM);
    addCommonPrefab(CHANGE, "Win_EnemyDetail", {{KEY_TITLE, row.ENEMY_NAME}, {KEY_MESSAGE, sMessage}, {KEY_C_BTN, "閉じる"}}, ONE,
                    {.center = bind(this, [](const Ref<Object>&, E_BTN_TYPE) { closeWindow(0); })});
}
