/*
 * Holds the group of enemies together outside their moves: lays them out on the screen, links
 * parents with children, gathers their states and decides who is hit. A tap on an enemy runs
 * through onEnemyClick to _setTarget, which stores the choice in nTargetEnemy and moves the icon.
 * Both target queries then prefer that choice and fall back on the living. Most methods name
 * enemies by their index, and fought throws on one out of range.
 */
#include "battle/sides/EnemySide.h"

#include "battle/BattleLook.h"
#include "battle/BattleTurns.h"
#include "battle/CardBattle.h"
#include "battle/sides/BattleDeck.h"
#include "core/ZT_Master.h"
#include "engine/assets/Template.h"
#include "engine/base/Format.h"
#include "engine/draw/Screen.h"
#include "ui/widgets/ZT_MouseEvent.h"

namespace {
// In units of the world, by the size of the group: where its first enemy stands, and the step to the next.
constexpr float BATTLE_POS_X[] = {0, -1, -1.7f}, OFFSET_POS[] = {0, 2, 1.7f};
}  // namespace

// --- the group ---

void EnemySide::_linkChildren(const Group& group) {
    // Compares every pair, so parents and children may stand in any order. Ids are appended
    // without a check for duplicates, so a group should be linked once.
    for (auto& parent : group)
        for (auto& child : group) {
            const L_TEMP_ENEMY_DETAIL& row = *child->cL_TempEnemyDetail;
            // A PARENT_ID of 0 means no parent and must not match.
            if (row.PARENT_ID > 0 && row.PARENT_ID == parent->cL_TempEnemyDetail->ENEMY_ID)
                parent->listChildrenId.push_back(row.ENEMY_ID);
        }
}

EnemySide::Group EnemySide::_childrenOf(const BattleEnemy& enemy) const {
    // The list is copied and then thinned out, but the enemies in it are the shared ones.
    Group children = listEnemy;
    std::erase_if(children, [&](auto& other) { return !std::ranges::count(enemy.listChildrenId, other->cL_TempEnemyDetail->ENEMY_ID); });
    return children;
}

float EnemySide::_battlePosX(int nIdx, size_t nGroupSize) {
    const float fAspect = float(Screen::height()) / float(Screen::width());
    // The size must be at least 1, or the subtraction wraps round. Groups beyond GROUP_MAX use the
    // spacing of three.
    const size_t nLayout = std::min<size_t>(nGroupSize, GROUP_MAX) - 1;
    // Two enemies stand at -1 and 1, three at -1.7, 0 and 1.7.
    const float x = BATTLE_POS_X[nLayout] + OFFSET_POS[nLayout] * float(nIdx);
    // On a screen taller than the reference the row is drawn together: with 1.25 times its aspect
    // the factor is 0.8 and 1.7 becomes 1.36. Wider screens do not spread it.
    return x * std::min(ZT_Def::SCREEN_SIZE_ASPECT / fAspect, 1.f);
}

void EnemySide::_placeEnemy(BattleEnemy& enemy, float x, Object* goParent) {
    // Comes first, because the touch handler is added to the object that exists after placing.
    enemy.place(goParent, x);
    const Ref<ZT_MouseEvent> touch = enemy.goBattleEnemy->add<ZT_MouseEvent>();
    touch->setAnim({});  // the figure's animator is no button's
    touch->onShortTap = bind(this, &EnemySide::onEnemyClick);
    if (ZT_Master::isVersion_enableDebug()) touch->onLongTap = bind(this, &EnemySide::onEnemyDetail);
}

void EnemySide::_createTarget(Object* goParent) {
    // One icon serves the whole battle, so later groups reuse it. It stays hidden until a target
    // is chosen.
    if (goTarget) return;
    goTarget = instantiate("Graphics/Battle/Prefab/TargetIcon", goParent);
    BattleLook::setSprite(goTarget, "Battle_TargetIcon.png");
    goTarget->setActive(false);
}

ZT_BattleMaster::CastList EnemySide::getAllCastStatus() const {
    ZT_BattleMaster::CastList all;
    // Fallen enemies still in the list are included.
    for (auto& enemy : listEnemy) all.insert(all.end(), enemy->listL_CastStatus.begin(), enemy->listL_CastStatus.end());
    return all;
}

std::vector<Ref<L_TEMP_ENEMY_DETAIL>> EnemySide::getAllBattleEnemyDetail() const {
    std::vector<Ref<L_TEMP_ENEMY_DETAIL>> all;
    for (auto& enemy : listEnemy) all.push_back(enemy->cL_TempEnemyDetail);
    return all;
}

float EnemySide::addCastStatusEnemy(int nIdx, const Ref<L_TEMP_CAST_STATUS>& row) {
    // For a card's row, nIdx is an index into the deck, not into this group.
    if (row->CAST_CHARACTER == E_CHARA_TYPE::CARD) return field->deck().addCastStatusCard(nIdx, row);
    return fought(nIdx)._addCastStatus(row, false);
}

// --- targets ---

int EnemySide::getEnemyTarget() const {
    if (nTargetEnemy >= 0) return nTargetEnemy;
    int nLast = 0;
    // Without a choice, the last living enemy that is idle is taken. If 0, 1 and 2 live and 2 is
    // about to counter, the answer is 1; if none is idle it is 0.
    for (auto& enemy : listEnemy)
        if (enemy->eBattleState == E_BATTLE_STATE::WAIT && enemy->isAlive()) nLast = enemy->nIdx;
    return nLast;
}

std::vector<int> EnemySide::getTargetEenmyIdx(E_TARGET_TYPE eType, E_TARGET_RANGE eRange) const {
    // The acting enemy means itself, whatever the range.
    if (eType == E_TARGET_TYPE::ACTIVE) return {nAttackEnemy};
    const bool isOthers = eType == E_TARGET_TYPE::NON_ACTIVE;
    std::vector<int> candidates;
    for (auto& enemy : listEnemy)
        if (enemy->isAlive() && !(isOthers && enemy->nIdx == nAttackEnemy)) candidates.push_back(enemy->nIdx);
    // The erase runs only when the two tests before it fail, so otherwise the candidates stay
    // whole. It finds nothing if no target is chosen or the chosen one is dead, and then all are
    // drawn at random.
    if (isOthers || eRange == E_TARGET_RANGE::ALL || !std::erase(candidates, nTargetEnemy))
        return ZT_BattleMaster::drawTargets(candidates, eRange);
    // The chosen enemy is sure to be hit and takes one place of the range. With candidates 0, 1, 2
    // and 1 chosen, the rest is drawn from 0 and 2, and 1 is put in front.
    std::vector<int> targets = ZT_BattleMaster::drawTargets(candidates, E_TARGET_RANGE(int(eRange) - 1));
    targets.insert(targets.begin(), nTargetEnemy);
    return targets;
}

void EnemySide::_setTarget(int nIdx) {
    nTargetEnemy = nIdx;
    if (!goTarget) return;
    goTarget->setActive(false);  // it closes in anew
    // A negative index clears the choice; it must not get as far as fought.
    if (nIdx < 0) return;
    goTarget->setWorldPosition(fought(nIdx).worldPos());
    goTarget->setActive(true);
}

void EnemySide::onEnemyClick(const Ref<Object>& go) {
    const int nIdx = numberInName(go->name());
    // A second tap on the chosen enemy drops the choice. Outside the card phase the target stays
    // fixed.
    if (field->turns().isCardSetPhase() && isEnemyAlive(nIdx)) _setTarget(nIdx == nTargetEnemy ? -1 : nIdx);
}

void EnemySide::onEnemyDetail(const Ref<Object>& go) {
    using namespace ZT_WindowMng;
    const int nIdx = numberInName(go->name());
    if (!field->turns().isCardSetPhase() || isDrawWindow() || !isEnemyAlive(nIdx)) return;
    const BattleEnemy& enemy = fought(nIdx);
    const L_TEMP_ENEMY_DETAIL& row = *enemy.cL_TempEnemyDetail;
    // The skill is described only if the enemy has an id for it and steps were found; first()
    // needs at least one step.
    Text sMessage = enemy.describe(row.TEMP_COOL_TIME, row.SKILL_ID > 0 && !enemy.skill.empty() ? &enemy.skill.first() : nullptr);
    if (!enemy.cL_TempEnemyDrop.empty()) sMessage += format("\nDrop : {0}", enemy.cL_TempEnemyDrop.size());
    for (auto& drop : enemy.cL_TempEnemyDrop)
        sMessage += format("\nType:{0} / ID:{1} / Num:{2}", drop->ITEM_TYPE, drop->ITEM_ID, drop->ITEM_NUM);
    addCommonPrefab(CHANGE, "Win_EnemyDetail", {{KEY_TITLE, row.ENEMY_NAME}, {KEY_MESSAGE, sMessage}, {KEY_C_BTN, "閉じる"}}, ONE,
                    {.center = bind(this, &EnemySide::_onEnemyDetail)});
}

void EnemySide::_onEnemyDetail(const Ref<Object>&, ZT_WindowMng::E_BTN_TYPE eBtnType) {
    if (eBtnType == ZT_WindowMng::THREE) ZT_WindowMng::closeWindow(0);
}
