#pragma once
#include "data/records/Battle.h"
#include "quest/board/tiles/ZT_TileBase.h"

// The tiles that act on their own.

/// Does nothing but let the character react. Items, enemies and friends stand on it.
class ZT_TileGround : public ZT_TileBase {
    COMPONENT(ZT_TileGround)
public:
    void playGimmick() override { playAction(); }
};

class ZT_TileStart : public ZT_TileBase {
    COMPONENT(ZT_TileStart)
public:
    void playGimmick() override;

private:
    bool bAnimPlay = false;
};

/// Plays its closing talk; the scene then ends the quest.
class ZT_TileGoal : public ZT_TileBase {
    COMPONENT(ZT_TileGoal)
public:
    void playGimmick() override;

private:
    void onSetup() override;
    void _onSuccess(bool bError);

    Ref<L_TEMP_GOAL> record_;
};

/// Throws the player one tile further than its number says.
class ZT_TileJump : public ZT_TileBase {
    COMPONENT(ZT_TileJump)
public:
    void init(E_MOVE_DIR eDir) { this->eDir = eDir; }
    void playGimmick() override;

private:
    E_MOVE_DIR eDir{};
};

/// Lets the player slide on by one tile.
class ZT_TileMove : public ZT_TileBase {
    COMPONENT(ZT_TileMove)
public:
    void init(E_MOVE_DIR eDir) { this->eDir = eDir; }
    void playGimmick() override;

private:
    E_MOVE_DIR eDir{};
};

/// Swaps up and down, whatever kind of tile it is put on. No code of the map stands for it, nor for the next.
class ZT_TileReversal : public ZT_TileBase {
    COMPONENT(ZT_TileReversal)
public:
    void playGimmick() override;
};

class ZT_TileEnemy : public ZT_TileBase {
    COMPONENT(ZT_TileEnemy)
public:
    void playGimmick() override;
};

class ZT_TileSignBoard : public ZT_TileBase {
    COMPONENT(ZT_TileSignBoard)
public:
    void playGimmick() override;
};

/// Heals at every arrival.
class ZT_TileRecovery : public ZT_TileBase {
    COMPONENT(ZT_TileRecovery)
public:
    void playGimmick() override;

private:
    void onSetup() override;

    Ref<L_TEMP_RECOVERY> cLRecovery;
};

/// Costs the share of the hit points that the stage sets, but never the last one.
class ZT_TileDamage : public ZT_TileBase {
    COMPONENT(ZT_TileDamage)
public:
    void playGimmick() override;
};

/// A trap with a damage of its own. The play waits for its animation.
class ZT_TileDamageEffect : public ZT_TileBase {
    COMPONENT(ZT_TileDamageEffect)
public:
    static constexpr char GIMMICK_NAME[] = "DamageEffect";

    void playGimmick() override;
    void playDamage();
    void update() override;

private:
    void onSetup() override;
    Text gimmickName() const;

    Ref<L_TEMP_DAMAGE_EFFECT> record_;
};

/// A little show with a motion and a sound, which does no harm.
class ZT_TileEffect : public ZT_TileBase {
    COMPONENT(ZT_TileEffect)
public:
    void playGimmick() override;
    void update() override;

private:
    void onSetup() override;

    Ref<L_TEMP_EFFECT_TILE> record_;
};

/// Breaks behind the player.
class ZT_TileBreakTile : public ZT_TileBase {
    COMPONENT(ZT_TileBreakTile)
public:
    void playGimmick_before() override;

private:
    void onSetup() override;

    Ref<L_TEMP_BREAK_TILE> record_;
};
