/*
 * Declares a scene on top of DebugTool that owns one telop player and an index into a fixed list;
 * the play, stop and end checks all go through that index.
 */
#pragma once
#include "debug/scenes/DebugTool.h"
#include "quest/board/hud/ZT_Telop.h"

/// Plays the banners and cut-ins of a battle, one kind at a time.
class DebugTelop : public DebugTool {
    COMPONENT(DebugTelop)
public:
    static constexpr ZT_Telop::E_TELOP TELOP_ID[] = {
        ZT_Telop::BATTLE_START,         ZT_Telop::BATTLE_DECK_LIGHT,   ZT_Telop::BATTLE_START_BOSS, ZT_Telop::BATTLE_ATTACK, ZT_Telop::BATTLE_COUNT_DOWN,
        ZT_Telop::BATTLE_MAGICAL_SKILL, ZT_Telop::BATTLE_FRIEND_SKILL, ZT_Telop::BATTLE_WIN,        ZT_Telop::BATTLE_LOSE,
    };
    // A place in TELOP_ID, from 0 to 8, and not a value of E_TELOP.
    int nAnimIdx = 0;
    // Exists from `wake` on, which the setup step relies on.
    Ref<ZT_Telop> _telop;
    Ref<Object> goPlayText;

    void wake() override;
    void onDestroy() override;
    void DeckEffectComplete();
    OPERATION(DeckEffectComplete);

private:
    void _updateSetup() override;
    void _updatePlay() override;
    void onControl(const Text& sName) override;
    void loadTelops();
    void stopTelop();
};
