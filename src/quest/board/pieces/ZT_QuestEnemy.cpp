/*
 * Shows each enemy group as one figure and moves it by the digits of its stored pattern.
 * movePattern reads the current digit and either starts a step or lets the turn pass; update then
 * carries the figure to the next tile. Place and pattern index are written back to the group's
 * record, from which addEnemy restores them.
 */
#include "quest/board/pieces/ZT_QuestEnemy.h"

#include "core/AssetBundleMng.h"
#include "core/ZT_Master.h"
#include "core/ZT_Math.h"
#include "engine/object/Time.h"
#include "quest/board/Quest.h"

namespace {
/// By the digits of a pattern, which lie as on a numeric keypad. The others are a pause.
E_MOVE_DIR directionOfDigit(char digit) {
    switch (digit) {
        case '1': return E_MOVE_DIR::L_DOWN;
        case '3': return E_MOVE_DIR::R_DOWN;
        case '7': return E_MOVE_DIR::L_UP;
        case '9': return E_MOVE_DIR::R_UP;
        default: return E_MOVE_DIR::DEAD_END;
    }
}

vec3 enemyPlace(Cell cell) { return ZT_Map::getWorldPos_fromTilePos(cell) + vec3(0, 0.45f, -ZT_QuestDef::PRIORITY_ENEMY); }

void advancePattern(ZT_QuestEnemy::Enemy& enemy) {
    // Works on the record itself and wraps round: with 4 digits, index 3 is followed by 0.
    int& nIndex = enemy.cL_TempEnemy->MOVE_PATTERN_INDEX;
    nIndex = (nIndex + 1) % enemy.nMoveTurnMax;
}

/// One whose own look is missing must be seen all the same.
Ref<Object> createBoardModel(const L_TEMP_ENEMY& row, Object* goParent) {
    Ref<Object> go = AssetBundleMng::instantiate(row.ASSET_PATH, row.ASSET_NAME, goParent);
    if (!go) go = AssetBundleMng::instantiate(ZT_QuestDef::ASSETBUNDLE_PATH_QUEST, "Enemy_Unknown", goParent);
    if (!go) go = Object::make("Enemy", goParent);
    if (Ref<Object> goBody = go->child("PositionSizeChange")) goBody->setScale({1, 1, 0.1f});
    return go;
}
}  // namespace

int ZT_QuestEnemy::addEnemy(Cell vecStart, Object* goParent_quest, const Ref<L_TEMP_ENEMY>& cL_TempEnemy, int nDBIdx) {
    L_TEMP_ENEMY& row = *cL_TempEnemy;
    Enemy& enemy = *listFigure.emplace_back(make<Enemy>());
    enemy.nId = _createId();
    // A saved point of (0, 0) means no saved place, so vecStart is used; (3, 0) is taken as it is.
    enemy.vecTilePos = row.POINT_X > 0 || row.POINT_Y > 0 ? Cell(row.POINT_X, row.POINT_Y) : vecStart;
    enemy.nMoveTurnMax = ZT_Master::getNumDigit(row.MOVE_PATTERN);
    // movePattern uses the index to pick a character of the pattern's text, so it must lie within
    // the digits.
    if (row.MOVE_PATTERN_INDEX < 0 || row.MOVE_PATTERN_INDEX >= enemy.nMoveTurnMax) row.MOVE_PATTERN_INDEX = 0;
    enemy.goQuestEnemy = createBoardModel(row, goParent_quest);
    enemy.cL_TempEnemy = cL_TempEnemy;
    enemy.nDBIdx = nDBIdx;
    setPos(enemy.nId);
    return enemy.nId;
}

void ZT_QuestEnemy::freeReservedIds() {
    // The list is emptied as it is read, so a second call frees nothing twice. Call it once the
    // groups are placed, or a later one could take a reserved id.
    for (int nId : std::exchange(listReserved_, {})) listEnpty.push_back(nId);
}

void ZT_QuestEnemy::deleteEnemy(int nId) {
    const int nIdx = indexOf(nId);
    // An unknown id is ignored. The index is found before the id is removed, and the figure is
    // erased last because its object is still needed.
    if (nIdx < 0) return;
    _removeId(nId);
    listFigure[nIdx]->goQuestEnemy->destroy();
    deleteGroup(nId);
    listFigure.erase(listFigure.begin() + nIdx);
}

void ZT_QuestEnemy::setPos(int nId) {
    Enemy& enemy = *getEnemy(nId);
    enemy.vecWorldPos = ZT_Map::getWorldPos_fromTilePos(enemy.vecTilePos);
    enemy.goQuestEnemy->setPosition(enemyPlace(enemy.vecTilePos));
}

void ZT_QuestEnemy::setActive(int nId, bool bActive) { getEnemy(nId)->goQuestEnemy->setActive(bActive); }

void ZT_QuestEnemy::switchSpeed(float fSpeed) { fSpd_CharaMove = ZT_QuestDef::TIME_MOVE_WALK / fSpeed; }

void ZT_QuestEnemy::movePattern(int nId, E_MOVE_DIR eMovableDir, int nDis) {
    Enemy& enemy = *getEnemy(nId);
    const L_TEMP_ENEMY& row = *enemy.cL_TempEnemy;
    // With pattern 179 and index 1 this is '7', a step to the upper left.
    const char digit = toText(row.MOVE_PATTERN)[row.MOVE_PATTERN_INDEX];
    if (digit == '0' || row.MOVE_PATTERN < 0) return;  // for good: nothing else advances the pattern
    const E_MOVE_DIR eDir = directionOfDigit(digit);
    // Directions are bit flags. A blocked direction or a pause uses up its digit without a step,
    // so the group tries the next one on its next turn.
    if (!(int(eDir) & int(eMovableDir))) return advancePattern(enemy);

    enemy.vecTileNextPos = ZT_Map::getNextTilePos(enemy.vecTilePos.x, enemy.vecTilePos.y, eDir, nDis);
    enemy.vecMoveStartPos = enemyPlace(enemy.vecTilePos);
    enemy.vecMoveEndPos = enemyPlace(enemy.vecTileNextPos);
    enemy.eState = E_STATE::MOVE;
    enemy.fAnimStartTime = Time::now();
    enemy.eMove = eDir;
}

void ZT_QuestEnemy::update() {
    for (auto& enemy : listFigure)
        if (enemy->eState == E_STATE::MOVE) _updateStep(*enemy);
}

void ZT_QuestEnemy::_updateStep(Enemy& enemy) {
    const float t = ZT_Math::elapsed(enemy.fAnimStartTime, fSpd_CharaMove);
    const vec3 start = enemy.vecMoveStartPos, end = enemy.vecMoveEndPos;
    if (t < 1) {
        enemy.vecWorldPos = glm::mix(start, end, t);
        // The curve is drawn towards a point above the higher of the two tiles, so a hop up or
        // down a level still arches.
        enemy.vecWorldPos.y = ZT_Math::getBezPoint(start.y, std::max(start.y, end.y) + ZT_QuestDef::Y_OFFSET_WALK_MIDPOINT, end.y, t);
    } else {
        enemy.vecWorldPos = end;
        enemy.vecTilePos = enemy.vecTileNextPos;
        // Saved only on arrival, together with the pattern index, so the record never holds a step
        // half done.
        enemy.cL_TempEnemy->POINT_X = enemy.vecTilePos.x;
        enemy.cL_TempEnemy->POINT_Y = enemy.vecTilePos.y;
        advancePattern(enemy);
        enemy.eState = E_STATE::WAIT;
    }
    enemy.goQuestEnemy->setPosition(enemy.vecWorldPos);
}
