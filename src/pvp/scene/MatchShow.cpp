/*
 * Fits the battle's effects, floating numbers and captions to the replay. The effects copy their
 * times from the page before they are created and again on each update, so a change of speed also
 * reaches those under way. When one lands, the caller gets back its own group in place of the
 * battle's arguments.
 */
#include "pvp/scene/MatchShow.h"

#include "pvp/scene/PvpCardBattle.h"
#include "ui/widgets/GX_wxUtility.h"

namespace {
// The entries follow the order of START and FINISH in E_TELOP.
constexpr Telops::TelopInfo MATCH_TELOPS[] = {{"pvp", "Cutin_PvpStart", false, true}, {"pvp", "Cutin_PvpFinish", false, true}};
}

void ZT_PvpEffect::setup(Object* goParent) { ZT_BattleEffect::setup(GX_wxUtility::createGo("Effect", goParent)); }

void ZT_PvpEffect::takePace() {
    fSpd_EffectMove = fSpd_EffectDestroy = cCardBattle.fTimeEffectMove;
    fSpd_ShakeTime = cCardBattle.fTimeDamageShake;
    fLandingShare = cCardBattle.fTimeRatioMax;
}

void ZT_PvpEffect::update() {
    takePace();
    ZT_BattleEffect::update();
}

void ZT_PvpEffect::create(const Text& sKey, vec3 vecStart, vec3 vecEnd, ZT_PvpDeckGroup& group, OnCharaAction onAction,
                          const Ref<Object>& goShake) {
    create(sKey, vecStart, std::vector{vecEnd}, group, true, std::move(onAction), goShake);
}

void ZT_PvpEffect::create(const Text& sKey, vec3 vecStart, const std::vector<vec3>& listEnd, ZT_PvpDeckGroup& group, bool bPlaySE,
                          OnCharaAction onAction, const Ref<Object>& goShake) {
    // An effect may be created before the first update, when the times would not have been copied
    // yet.
    takePace();
    // The group is held by reference, while the callback is copied. Binding to the callback's
    // owner keeps the wrapper tied to the same object.
    const auto arrive = [onAction, &group](int, E_CHARA_TYPE, int, const Ref<L_TEMP_SKILL>&, bool) { onAction(group); };
    ZT_BattleEffect::create(sKey, vecStart, listEnd, 0, {}, 0, {}, false, bPlaySE, bind(onAction.owner(), arrive), goShake);
}

void ZT_PvpFryMess::create(const Text& sMess, vec3 vecWorldPos, E_DRAW_PATTERN ePattern, float fDrawTime, int nFontSize, float fDistance,
                           E_FONT_COLOR eColor, float fDelay) {
    const Colors healing{{0.560784f, 1, 0.65098f}, {0, 0.670588f, 1}, {0, 0.388235f, 0.34902f}};
    create(sMess, vecWorldPos, ePattern, fDrawTime, nFontSize, fDistance, eColor == E_FONT_COLOR::HEAL ? healing : Colors(eColor), fDelay);
}

ZT_PvpTelop::ZT_PvpTelop() : Telops(MATCH_TELOPS, "ZT_QuestAnimEvent") {}

void ZT_PvpTelop::setup(Object* goAbove) { goParent = GX_wxUtility::createGo("Telop", goAbove); }

void ZT_PvpTelop::load(E_TELOP eTelop) { Telops::load(eTelop, vec3(ZT_PvPDef::GRAPHIC_SCALE)); }

void ZT_PvpTelop::loadAll() {
    // NONE and MAX have no entry in the table, so they are left out.
    for (E_TELOP eTelop : {START, FINISH}) load(eTelop);
}
