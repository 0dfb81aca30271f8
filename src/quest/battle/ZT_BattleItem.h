#pragma once
#include "data/records/Battle.h"
#include "engine/assets/Template.h"

/// What beaten enemies drop: it jumps out of them, and lies there until the battle is over.
class ZT_BattleItem : public Asset {
public:
    enum class E_STATE { WAIT, DROP };
    static constexpr float MOVE_TIME = 1;

    void setup();
    void switchBattleSpeed(float fSpeed) { fSpd_ItemDrop = MOVE_TIME / fSpeed; }
    void addDropItem(const L_TEMP_ENEMY_DROP& cLDrop, vec3 vecStart);  // in the enemies' area
    void update();
    void deleteDropItem_all();

private:
    struct DropItem {
        Ref<Object> goItem;
        vec3 vecPosSt, vecPoint, vecPosEd;
        double fMoveStartTime;
        E_STATE eState = E_STATE::DROP;
    };

    Ref<Object> goEnemy;
    Ref<Template> objDropItem;
    std::vector<DropItem> listDrop;
    float fSpd_ItemDrop = MOVE_TIME;
};
