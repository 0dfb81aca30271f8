#pragma once
#include "battle/sides/EnemySide.h"

class Quest;

/// The battle side of a quest's enemies: the groups behind the figures on the board, and what they leave. A group is named by the
/// id of its figure; one of them at a time is fought.
class BattleEnemies : public EnemySide {
public:
    explicit BattleEnemies(Quest& quest);

    // --- once a quest ---
    void addEnemy_battle(int nId, const Ref<L_TEMP_ENEMY_DETAIL>& cDetail, const Ref<ListOf<L_TEMP_ENEMY_DROP>>& listDrop, int nDBIdx);
    void addChildren(int nId) { _linkChildren(dicGroup_[nId]); }
    void setParent(const Ref<Object>& goParent);

    // --- a battle ---
    void chooseGroup(int nId) { listEnemy = dicGroup_[nId]; }  // saves hold its statuses from now on
    void drawBattleEnemy(int nId);
    void continueEnemy();
    bool isEnemyOblirate() const;  // all have left the screen

protected:
    void deleteGroup(int nId);

    Ref<Quest> cQuest;

private:
    void _fall(BattleEnemy& enemy) override;
    void _onHurt(const BattleEnemy& enemy, int nDamage, bool bScore) override;
    void _onDeath(const BattleEnemy& enemy) override;

    Dict<int, Group> dicGroup_;
};
