#pragma once
#include "data/records/Battle.h"
#include "quest/board/tiles/ZT_TileBase.h"

// The tiles that act on others or lead to them, and those that talk.

/// Opens and closes by the switches of its link group.
class ZT_TileDoor : public ZT_TileBase {
    COMPONENT(ZT_TileDoor)
public:
    /// One of its switches went on (1) or off (-1).
    void actGimmick(int nFlag);

private:
    void onSetup() override;
    bool wantsOpen() const;

    Ref<L_TEMP_DOOR> record_;
};

/// Is pressed by stepping on it, and may play a talk the first time.
class ZT_TileSwitch : public ZT_TileBase {
    COMPONENT(ZT_TileSwitch)
public:
    void playGimmick() override;
    /// Takes over the count of a linked switch, without acting on the doors.
    void actGimmick(int nCount);

private:
    void onSetup() override;
    void turn(bool bOn);
    void _onSuccess(bool bError);

    Ref<L_TEMP_SWITCH> record_;
    bool bFlag = false;  // on
    bool bPressedBefore_ = false;
};

/// Somebody who has something to say, once.
class ZT_TileNpc : public ZT_TileBase {
    COMPONENT(ZT_TileNpc)
public:
    void playGimmick() override;

private:
    void onSetup() override;
    void _onSuccess(bool bError);

    Ref<L_TEMP_NPC> record_;
};

/// Leads to the first exit with the same number.
class ZT_TileWarpIn : public ZT_TileBase {
    COMPONENT(ZT_TileWarpIn)
public:
    void playGimmick() override;

private:
    void onSetup() override;

    Ref<L_TEMP_WARP> record_;
};

/// Plays when the character comes out of it, not when he steps on it.
class ZT_TileWarpOut : public ZT_TileBase {
    COMPONENT(ZT_TileWarpOut)
public:
    void playGimmick() override;
    void update() override { hideAnimAtEnd(); }

private:
    void onSetup() override;

    Ref<L_TEMP_WARP> record_;
    bool bStandardLook_ = false;
};
