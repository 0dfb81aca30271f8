/*
 * Ties the board's banner ids to a fixed table that the base class Telops loads and plays. init
 * has to come before load for the scale of the current quest to be used; without a quest the
 * constant width applies.
 */
#include "quest/board/hud/ZT_Telop.h"

#include "quest/board/Quest.h"

namespace {
// NONE has no row and BATTLE_START is 8, so the 7 rows follow the enum's order from QUEST_START to
// QUEST_UNLOCK_KEY.
constexpr Telops::TelopInfo BOARD_TELOPS[ZT_Telop::BATTLE_START - 1] = {
    {"quest", "start", false, true},
    {"quest", "clear", false, true},
    {"quest", "complete", false, true},
    {"quest", "gameover", false, true},
    {"quest", "friend", false, true},
    {"quest", "music_levelup", false, true},
    {"quest", "unlock_key", false, false},
};
}  // namespace

ZT_Telop::ZT_Telop() : Telops(BOARD_TELOPS, "ZT_QuestAnimEvent") {}

void ZT_Telop::init() { cQuest = Quest::find(); }

void ZT_Telop::load(E_TELOP eTelop) { Telops::load(eTelop, vec3(cQuest ? cQuest->fGraohucScaleGap : ZT_QuestDef::GRAPHIC_SCALE_WIDTH)); }

void ZT_Telop::play(E_TELOP eTelop, const Text& sSkillName) {
    if (eTelop != NONE) Telops::play(eTelop, sSkillName);
}
