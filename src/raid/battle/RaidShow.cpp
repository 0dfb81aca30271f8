/*
 * Fits the shared parts of a battle's show into the raid: their setups look up the running battle
 * or scene and hand over the parent object, the scale or the rows to work on. They therefore need
 * the page to exist, and the scene's status to be loaded. Calls made by animation clips take the
 * other way, through ZT_RaidAnimEvent back to the battle.
 */
#include "raid/battle/RaidShow.h"

#include "core/AssetBundleMng.h"
#include "core/ZT_Master.h"
#include "raid/battle/RaidBattle.h"
#include "ui/widgets/GX_wxUtility.h"

REGISTER(ZT_RaidAnimEvent)

void ZT_RaidEffect::setup() {
    ZT_BattleEffect::setup(RaidBattle::find()->child(ZT_QuestDef::HIERARCHY_BATTLE_EFFECT));
}

void ZT_RaidEffect::create(const Text& sKey, vec3 vecStart, vec3 vecEnd, int nCharaIdx, E_CHARA_TYPE eTarget, int nTargetIdx,
                           const Ref<L_TEMP_SKILL>& cLSkill, bool bCounter, bool bPlaySE, const OnCharaAction& onAction,
                           const Ref<Object>& goShake) {
    // One end point becomes a list of one, so that both forms take the same path.
    create(sKey, vecStart, std::vector{vecEnd}, nCharaIdx, eTarget, nTargetIdx, cLSkill, bCounter, bPlaySE, onAction, goShake);
}

void ZT_RaidEffect::create(const Text& sKey, vec3 vecStart, const std::vector<vec3>& listEnd, int nCharaIdx, E_CHARA_TYPE eTarget,
                           int nTargetIdx, const Ref<L_TEMP_SKILL>& cLSkill, bool bCounter, bool bPlaySE, const OnCharaAction& onAction,
                           const Ref<Object>& goShake) {
    // The shared effect reports first who has acted. The lambda drops that number and passes on
    // the rest, and it holds its own copy of the callback because the effect arrives later.
    ZT_BattleEffect::create(sKey, vecStart, listEnd, nCharaIdx, eTarget, nTargetIdx, cLSkill, bCounter, bPlaySE,
                            {this, [onAction](int, const auto&... arrival) { onAction(arrival...); }}, goShake);
}

void ZT_RaidCountDown::setup() {
    const Ref<RaidBattle> cBattle = RaidBattle::find();
    // The last argument names the component that hears the clips' calls. It must match the class
    // registered above, or timeOver() would not be reached.
    ZT_BattleCountDown::setup(cBattle->child(ZT_QuestDef::HIERARCHY_BATTLE_UI), cBattle->cRaid->fGraohucScaleGap, "ZT_RaidAnimEvent");
}

void ZT_RaidFryMess::setup() {
    FloatingTexts::setup(&RaidBattle::find()->object());
}

void ZT_RaidTelop::setup() {
    const Ref<Object> goParent = GX_wxUtility::createGo("Telop", &RaidBattle::find()->object());
    // Anchors from 0 to 1 stretch the telops' parent over the whole page.
    goParent->setRect({.anchorMin{0, 0}, .anchorMax{1, 1}});
    Telops::setup(goParent);
    // The loop starts at NONE, so that value is loaded like the others.
    for (int eTelop = NONE; eTelop < MAX; ++eTelop) load(E_TELOP(eTelop));
    setParent(goParent);
}

void ZT_RaidTelop::load(E_TELOP eTelop) {
    Telops::load(eTelop, {vec2(RaidMain::find()->fGraohucScaleGap), 1});
}

/// The last one comes again even if it was stopped.
void ZT_RaidTelop::_onClick() {
    play(ePlayTelop, "");
    Telops::_onClick();
}

ZT_RaidCircle::ZT_RaidCircle(RaidBattle& battle) : TimingCircles(battle), cBattle(battle) {}

void ZT_RaidCircle::setup() {
    TimingCircles::setup(cBattle.cRaid->listBattleSymbol, cBattle.child(ZT_QuestDef::HIERARCHY_BATTLE_CIRCLE));
}

void ZT_RaidCircle::playPerfectTelop() {
    cBattle.cTelop->play(ZT_RaidTelop::BATTLE_PARFECT, "");
}

void ZT_RaidBg::setup() {
    const Ref<RaidMain> cRaid = RaidMain::find();
    // The bundle's path is used as stored, but the asset's name in lower case.
    goBg = AssetBundleMng::instantiate(cRaid->cStatus->ASSET_BG_PATH, lower(cRaid->cStatus->ASSET_BG_NAME), cRaid->goCanvasBg);
}

void ZT_RaidAnimEvent::timeOver() {
    // A clip may call when there is no battle to be found, and then the call is dropped. The true
    // sets this apart from the skip button, which passes false.
    if (const Ref<RaidBattle> cBattle = RaidBattle::find()) cBattle->skipCardSet(true);
}
