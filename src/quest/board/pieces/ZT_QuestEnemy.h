#pragma once
#include "battle/EntryIds.h"
#include "data/records/Battle.h"
#include "quest/battle/BattleEnemies.h"
#include "quest/board/tiles/ZT_Map.h"

/// All enemies of a quest. On the board each group is one figure, which steps by its pattern whenever the player does; in battle
/// its members stand side by side.
class ZT_QuestEnemy : public BattleEnemies, EntryIds {
public:
    enum class E_STATE { WAIT, MOVE };

    struct Enemy : Asset {
        int nId = 0;
        E_STATE eState = E_STATE::WAIT;
        Ref<Object> goQuestEnemy;
        Cell vecTilePos{0}, vecTileNextPos{0};
        vec3 vecWorldPos{0};
        double fAnimStartTime = 0;
        E_MOVE_DIR eMove{};
        vec3 vecMoveStartPos{0}, vecMoveEndPos{0};
        int nMoveTurnMax = 1;  // digits of its pattern
        Ref<L_TEMP_ENEMY> cL_TempEnemy;
        int nDBIdx = 0;
        int nEnemyCount = 3;  // the most that a group has
    };

    using BattleEnemies::BattleEnemies;

    // --- on the board ---
    int addEnemy(Cell vecStart, Object* goParent_quest, const Ref<L_TEMP_ENEMY>& cL_TempEnemy, int nDBIdx);
    /// In place of a group that is beaten, so that the others have the same ids when the quest is resumed.
    void reserveId() { listReserved_.push_back(_skipId()); }
    void freeReservedIds();
    void deleteEnemy(int nId);
    void setPos(int nId);
    void setActive(int nId, bool bActive);
    void switchSpeed(float fSpeed);
    void movePattern(int nId, E_MOVE_DIR eMovableDir, int nDis);
    void update();

    Cell getTilePos(int nId) const { return getEnemy(nId)->vecTilePos; }
    vec3 getWorldPos(int nId) const { return getEnemy(nId)->vecWorldPos; }
    int getQuestEnemyDBIdx(int nId) const { return getEnemy(nId)->nDBIdx; }

private:
    Ref<Enemy> getEnemy(int nId) const { return entry(listFigure, nId); }
    void _updateStep(Enemy& enemy);

    std::vector<Ref<Enemy>> listFigure;
    std::vector<int> listReserved_;
    float fSpd_CharaMove = 0;
};
