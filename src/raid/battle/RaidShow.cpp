#include "raid/battle/RaidShow.h"

#include "core/AssetBundleMng.h"
#include "core/ZT_Master.h"
#include "raid/battle/RaidBattle.h"
#include "ui/widgets/GX_wxUtility.h"

REGISTER(ZT_RaidAnimEvent)

namespace {
constexpr Telops::TelopInfo TELOP_INFO[ZT_RaidTelop::MAX] = {
    {"", "", false, false},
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

ZT_RaidTelop::ZT_RaidTelop() : Telops(TELOP_INFO, "ZT_RaidAnimEvent") {}

void ZT_RaidTelop::setup(Object* goPage, float fScale) {
    const Ref<Object> goParent = GX_wxUtility::createGo("Telop", goPage);
    goParent->setRect({.anchorMin{0, 0}, .anchorMax{1, 1}});
    Telops::setup(goParent);
    for (int eTelop = NONE; eTelop < MAX; ++eTelop) load(eTelop, {fScale, fScale, 1});
    setParent(goParent);
}

ZT_RaidCircle::ZT_RaidCircle(RaidBattle& battle) : TimingCircles(battle), cBattle(battle) {}

void ZT_RaidCircle::playPerfectTelop() {
    cBattle.cTelop->play(ZT_RaidTelop::BATTLE_PARFECT, "");
}

void ZT_RaidBg::setup() {
    const Ref<RaidMain> cRaid = RaidMain::find();
    goBg = AssetBundleMng::instantiate(cRaid->cStatus->ASSET_BG_PATH, lower(cRaid->cStatus->ASSET_BG_NAME), cRaid->goCanvasBg);
}

void ZT_RaidAnimEvent::timeOver() {
    if (const Ref<RaidBattle> cBattle = RaidBattle::find()) cBattle->skipCardSet(true);
}
