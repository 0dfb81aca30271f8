/*
 * Keeps a quest's enemy groups by id and connects the one being fought to the shared battle rules.
 * Groups are filled first, then setParent places their figures hidden, and drawBattleEnemy later
 * chooses one and reveals its living members. Hits and deaths come back through the overrides,
 * which pass points and rewards to the quest. An enemy's index is its place in the group, so
 * fallen members keep their entries until the whole group is deleted.
 */
#include "quest/battle/BattleEnemies.h"

#include "data/ZT_GameData.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "quest/battle/ZT_BattleItem.h"
#include "quest/board/Quest.h"
#include "quest/board/hud/ZT_QuestRanking.h"

namespace {
constexpr SkillPolicy ENEMY_POLICY{.side = E_CHARA_TYPE::ENEMY,
                                   .search = E_TARGET_SEARCH_TYPE::RANDOM,
                                   .upperValue = false,
                                   .costume = SkillPolicy::Costume::none,
                                   .leastFixed = 0,
                                   .roundsUp = false,
                                   .healsEnemies = true,
                                   .scores = false};
}  // namespace

BattleEnemies::BattleEnemies(Quest& quest) : EnemySide(quest), cQuest(&quest) {}

// --- the groups ---

void BattleEnemies::addEnemy_battle(int nId, const Ref<L_TEMP_ENEMY_DETAIL>& cDetail, const Ref<ListOf<L_TEMP_ENEMY_DROP>>& listDrop,
                                    int nDBIdx) {
    Group& members = dicGroup_[nId];
    if (members.size() >= GROUP_MAX) return logWarning(format("the enemy group {0} is too large", cDetail->ENEMY_GROUP_ID));
    // The size before the push becomes the index, so the third enemy gets 2 and stands at place 2
    // of its group.
    const auto enemy = make<BattleEnemy>(*cQuest, ENEMY_POLICY, int(members.size()), nActCount, cDetail);
    enemy->nDBIdx = nDBIdx;
    // A DROP_ID of 0 means no drops; otherwise each row with that id is taken, so one enemy may
    // leave several things.
    for (auto& drop : listDrop)
        if (cDetail->DROP_ID > 0 && drop->ID == cDetail->DROP_ID) enemy->cL_TempEnemyDrop.push_back(drop);
    // An enemy already fallen when added gets no objects here but still takes its place, which
    // keeps the indices of those after it.
    if (enemy->isAlive()) enemy->createObjects(Object::findEvenHidden("Quest/Buf"), cQuest->goLayout);
    members.push_back(enemy);
}

void BattleEnemies::setParent(const Ref<Object>& goParent) {
    gameData().listL_TempCastStatus->clear();  // of earlier quests
    for (auto& [nId, members] : dicGroup_)
        for (auto& enemy : members) {
            if (!enemy->goBattleEnemy) continue;
            // The spacing counts the whole group, fallen members included, so survivors stand
            // where they would in a full group.
            _placeEnemy(*enemy, _battlePosX(enemy->nIdx, members.size()), goParent);
            enemy->goBattleEnemy->setActive(false);
            enemy->restoreCastStatus(cQuest->cLTempCastStatus, nId);
        }
    _createTarget(goParent);
}

void BattleEnemies::drawBattleEnemy(int nId) {
    chooseGroup(nId);
    for (auto& enemy : listEnemy) {
        if (!enemy->isAlive()) continue;
        enemy->goBattleEnemy->setActive(true);
        enemy->updateHp();  // a hidden animator forgets its parameters
        enemy->updateSkillPoint();
    }
    _setTarget(-1);
}

// listEnemy is cleared whatever id is passed, so this is meant for the group being fought. The
// figures go first, while the group still leads to them.
void BattleEnemies::deleteGroup(int nId) {
    for (auto& enemy : dicGroup_[nId])
        if (enemy->goBattleEnemy) enemy->goBattleEnemy->destroy();
    _setTarget(-1);
    listEnemy.clear();
    dicGroup_.remove(nId);
}

// --- the one that is fought ---

void BattleEnemies::continueEnemy() {
    for (auto& enemy : listEnemy) {
        // Clears the opening moves, so that enemies don't get them again after the player
        // continues.
        enemy->cL_TempEnemyDetail->FIRST_ATTACK = enemy->cL_TempEnemyDetail->FIRST_SKILL_ID = 0;
        enemy->endCastStatus(E_CAST_STATUS::BUFF);
        enemy->updateHp();  // its animator was hidden
    }
}

bool BattleEnemies::isEnemyOblirate() const {
    // Looks at the figures and not at HP: an enemy at 0 HP holds back the victory while its figure
    // is still there. An empty group counts as gone.
    return std::ranges::none_of(listEnemy, [](auto& enemy) { return bool(enemy->goBattleEnemy); });
}

void BattleEnemies::_fall(BattleEnemy& enemy) {
    // Living children fall before their parent; the check keeps one that has already fallen from
    // dying a second time.
    for (auto& child : _childrenOf(enemy))
        if (child->isAlive()) dieEnemy(child->nIdx);
    dieEnemy(enemy.nIdx);
}

void BattleEnemies::_onHurt(const BattleEnemy& enemy, int nDamage, bool bScore) {
    if (nDamage > 0 && bScore && cQuest->isScoreRanking()) cQuest->cRankPoint->createPointEffect(nDamage, enemy.worldPos());
}

void BattleEnemies::_onDeath(const BattleEnemy& enemy) {
    using namespace ZT_QuestDef;
    const L_TEMP_ENEMY_DETAIL& row = *enemy.cL_TempEnemyDetail;
    auto gain = [&](E_ITEM eItem, int nAmount, const char* sName, float fDelay, vec3 vecBeside = vec3(0)) {
        // Zero amounts give neither an entry nor a text.
        if (nAmount <= 0) return;
        cQuest->addGetItem(0, int(eItem), nAmount, 0, 0);
        cQuest->texts().create(sName + toText(nAmount), enemy.worldPos() + vecBeside, FloatingTexts::UP_MOVE, 0.5f, 32, 0.4f,
                               FloatingTexts::E_FONT_COLOR::NORMAL, fDelay);
    };
    gain(E_ITEM::EXP, row.EXP, FEY_MESS_EXP, 0.6f);
    // It appears while the experience is still there.
    gain(E_ITEM::YELL, row.YELL, FEY_MESS_YELL, row.EXP > 0 ? 1 : 0.4f, {0, -0.8f, 0});
    for (auto& drop : enemy.cL_TempEnemyDrop) {
        // Reads the figure's position, so this has to run before the figure is destroyed.
        cQuest->cBattleItem->addDropItem(*drop, enemy.goBattleEnemy->position());
        cQuest->addGetItem(drop->ID, drop->ITEM_TYPE, drop->ITEM_NUM, drop->ITEM_ID, drop->ITEM_RANK);
    }
}
