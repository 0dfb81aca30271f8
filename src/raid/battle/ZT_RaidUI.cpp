/*
 * Builds the raid's battle frame and keeps its turn counter, HP bar and speed button up to date.
 * Taps and long taps go straight to RaidBattle. setupBattleUI() has to come before updateTurn(),
 * because it creates the number that the latter writes to, and release() removes the counter
 * again.
 */
#include "raid/battle/ZT_RaidUI.h"

#include "core/AssetBundleMng.h"
#include "engine/object/Tween.h"
#include "engine/ui/Image.h"
#include "raid/battle/RaidBattle.h"
#include "ui/widgets/ZT_Number.h"
#include "ui/windows/ZT_DrawStyle.h"

ZT_RaidUI::ZT_RaidUI(RaidBattle& battle) : cBattle(battle) {
    onClick_ = bind(&battle, &RaidBattle::onClick);
    onLongTap_ = bind(&battle, &RaidBattle::onLongTap);
}

void ZT_RaidUI::setupBattleUI() {
    using ZT_QuestDef::ASSETBUNDLE_PATH_QUEST;
    for (auto& part : _createFrame(&cBattle.object(), *cBattle.cRaid->goCanvasUI)) part->get<ZT_DrawStyle>()->draw();
    goBattleUI->child("BackGround")->get<Image>()->setEnabled(false);  // the boss has a place of its own
    // Hung on the raid's layout and not on the battle frame, so it needs a destroy of its own in
    // release().
    goTurn = AssetBundleMng::instantiate(ASSETBUNDLE_PATH_QUEST, "RaidTurn_UI", cBattle.cRaid->goLayout);
    goScore = goTurn->child("Turn/Score/Num");
    goScore->add<ZT_Number>()->setup_assetBundle("num", "ZT_SP_TurnNum", ASSETBUNDLE_PATH_QUEST, {.ePack = ZT_Number::EQUALITY});
    updateTurn();
}

void ZT_RaidUI::updateTurn() {
    const L_TEMP_RAID_STATUS& status = *cBattle.cRaid->cStatus;
    // Turn 5 of 20 shows 15; past the last turn it stays at 0 and never goes negative.
    goScore->get<ZT_Number>()->setNum(std::max(status.TURN_MAX - status.TURN, 0));
    // Starts at one and a half times its size and shrinks back in 0.3 seconds, so each update
    // catches the eye.
    goScore->setScale(1.5f);
    Tween::scale(goScore, vec3(1), {.time = 0.3f});
}

void ZT_RaidUI::updateHpBar(float fRatio) {
    _showHp(fRatio, cBattle.cRaid->getStatusHp_toString());
}

void ZT_RaidUI::setSpeedBtn(float fSpeed) {
    _showButtonSprite(goBattleSpeedBtn, fSpeed == ZT_QuestDef::SPEED_UP ? "speed_on.png" : "speed_off.png");
}

void ZT_RaidUI::release() {
    // Null when setupBattleUI() has not run.
    if (goTurn) goTurn->destroy();
}
