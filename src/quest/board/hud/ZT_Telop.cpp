#include "quest/board/hud/ZT_Telop.h"

#include "quest/board/Quest.h"

namespace {
constexpr Telops::TelopInfo TELOP_INFO[ZT_Telop::MAX] = {
    {"", "", false, false},
    {"quest", "start", false, true},
    {"quest", "clear", false, true},
    {"quest", "complete", false, true},
    {"quest", "gameover", false, true},
    {"quest", "friend", false, true},
    {"quest", "music_levelup", false, true},
    {"quest", "unlock_key", false, false},
    {"battle_prefabs", "cutin_battlestart", false, false},
    {"battle_prefabs", "cutin_bossbattlestart", false, false},
    {"battle_prefabs", "deck_light_2", true, true},
    {"battle_prefabs", "cutin_carddeck_2", false, true},
    {"battle_prefabs", "cutinstartattack", false, false},
    {"battle_prefabs", "countdown_animation", false, false},
    {"battle_prefabs", "cutin_magicalskill", false, false},
    {"battle_prefabs", "cutin_friendskill", false, false},
    {"battle_prefabs", "skillcutin", false, false},
    {"battle_prefabs", "PERFECT", false, false},
    {"battle_prefabs", "cutin_winLose_win", false, false},
    {"battle_prefabs", "cutin_winLose_lose", true, false},
};
}  // namespace

ZT_Telop::ZT_Telop() : Telops(TELOP_INFO, "ZT_QuestAnimEvent") {}

void ZT_Telop::init() { cQuest = Quest::find(); }

void ZT_Telop::load(E_TELOP eTelop) { Telops::load(eTelop, vec3(cQuest ? cQuest->fGraohucScaleGap : ZT_QuestDef::GRAPHIC_SCALE_WIDTH)); }

void ZT_Telop::play(E_TELOP eTelop, const Text& sSkillName) {
    if (eTelop != NONE) Telops::play(eTelop, sSkillName);
}
