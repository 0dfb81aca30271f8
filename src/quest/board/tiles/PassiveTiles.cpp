/*
 * Tiles that answer an arrival by themselves: they move, heal or hurt the player through the
 * shared quest, or play a talk or a show. Those with a row look it up in onSetup, along with their
 * gimmick and its hidden parts; playGimmick then restarts these parts, and update puts them away
 * when they have ended. The damage trap also enters its name with the quest while its animation
 * runs, and update takes it out again.
 */
#include "quest/board/tiles/PassiveTiles.h"

#include "battle/ZT_BattleMaster.h"
#include "engine/base/Format.h"
#include "engine/base/Numbers.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/motion/Animator.h"
#include "quest/board/Quest.h"
#include "quest/board/pieces/ZT_Character.h"
#include "story/ZT_TalvekMng.h"

REGISTER(ZT_TileGround)
REGISTER(ZT_TileStart)
REGISTER(ZT_TileGoal)
REGISTER(ZT_TileJump)
REGISTER(ZT_TileMove)
REGISTER(ZT_TileReversal)
REGISTER(ZT_TileEnemy)
REGISTER(ZT_TileSignBoard)
REGISTER(ZT_TileRecovery)
REGISTER(ZT_TileDamage)
REGISTER(ZT_TileDamageEffect)
REGISTER(ZT_TileEffect)
REGISTER(ZT_TileBreakTile)

namespace {
// Camera and sound of a hit, without any damage; the callers deal that themselves.
void strike(Quest& quest, bool bLarge) {
    quest.shakeCamera(0.6f, bLarge ? 1 : 0.5f);
    quest.playStageSE(bLarge ? ZT_QuestDef::SE_L_DAMAGE : ZT_QuestDef::SE_S_DAMAGE);
}
}  // namespace

void ZT_TileStart::playGimmick() {
    // The flag lives in the tile object, not in a row, so the opening plays once for each tile
    // that is built.
    if (std::exchange(bAnimPlay, true)) return;
    playAction();
    cQuest->playTelop(ZT_Telop::QUEST_START, "");
    ZT_BattleMaster::playM_BattleSound(E_BATTLE_SE::J_QUEST_START, 0);
}

void ZT_TileGoal::onSetup() {
    record_ = findRecord(cQuest->cLTempGoal);
    if (!record_ || !loadGimmick(record_->GOAL_ASSET_PATH, record_->GOAL_ASSET_NAME)) loadStandardLook("quest_mark_goal");
    relayEvents(goGimmick);
}

void ZT_TileGoal::playGimmick() {
    if (record_ && record_->IS_TALK == 0) ZT_TalvekMng::drawTalvek(record_->TALK_ID, bind(this, &ZT_TileGoal::_onSuccess), false);
}

void ZT_TileGoal::_onSuccess(bool) {
    cQuest->recordTalk(record_->TALK_ID);
    record_->IS_TALK = 1;
}

void ZT_TileJump::playGimmick() {
    cQuest->playStageSE(ZT_QuestDef::SE_L_JUMP);
    // A number of 2 moves the player by 3. The sum is made in double, so even the largest int does
    // not overflow in the addition.
    cQuest->movePlayer(eDir, toInt(nTileIdx + 1.0));
}

void ZT_TileMove::playGimmick() {
    cQuest->playStageSE(ZT_QuestDef::SE_INCREASE);
    cQuest->skatePlayer(eDir, 1);
}

void ZT_TileReversal::playGimmick() {
    // Set, not flipped: a second arrival while it is still true does not turn it back.
    cQuest->bReversal = true;
    playAction();
}

void ZT_TileEnemy::playGimmick() { cQuest->cChara->playAction_forTile(cQuest->nPlayerId, ZT_Map::START); }

void ZT_TileSignBoard::playGimmick() { cQuest->drawSignBoard(nTileIdx); }

// Found by RECOVERY_ID, the same key by which ZT_Map::_variantName picks the look.
void ZT_TileRecovery::onSetup() { cLRecovery = findRecord(cQuest->cLTempRecovery, &L_TEMP_RECOVERY::RECOVERY_ID); }

void ZT_TileRecovery::playGimmick() {
    if (!cLRecovery) return logMissingRecord();
    playAction();
    if (goGimmick) ParticleSystem::playAll(*goGimmick);
    cQuest->playStageSE(ZT_QuestDef::SE_RECOVERY);
    cQuest->hitRecoveryTile(*cLRecovery);
}

void ZT_TileDamage::playGimmick() {
    strike(*cQuest, eTile == ZT_Map::DAMAGE_L);
    cQuest->hitDamageTile(eTile);
    playAction();
}

void ZT_TileDamageEffect::onSetup() {
    record_ = findRecord(cQuest->cLTempDamageEffect);
    if (!record_ || record_->EFFECT_ASSET_NAME.empty()) return;
    // With a row that names no effect the tile stays without a gimmick; this fallback is for a
    // named one that cannot be loaded.
    if (!loadGimmick(record_->EFFECT_ASSET_PATH, record_->EFFECT_ASSET_NAME)) return loadStandardLook("");
    goAnim = hiddenPart("Anim");
    relayEvents(goAnim);
}

// Number 3 gives "DamageEffect3". playGimmick and update must build the same name, or the entry
// would stay with the quest; traps of equal number share one.
Text ZT_TileDamageEffect::gimmickName() const { return GIMMICK_NAME + toText(nTileIdx); }

void ZT_TileDamageEffect::playGimmick() {
    if (goAnim) {
        restart(goAnim);
        if (goAnim->get<Animator>()) cQuest->addPlayGimmick(gimmickName());  // without one it would never end
        cQuest->bStopFeet = true;
    }
    strike(*cQuest, true);
    // Without a row the camera has shaken and the sound has played, but no damage follows.
    if (!record_) return logMissingRecord();
    playAction();
    // A nonzero IS_FIXED_VALUE takes DAMAGE as hundredths for a rate, 0 takes it as points.
    if (record_->IS_FIXED_VALUE != 0)
        cQuest->damagePlayer_rate(0, 0, record_->DAMAGE / 100, false, true);
    else
        cQuest->damagePlayer(0, 0, toInt(record_->DAMAGE), E_ATK_TYPE::GIMMICK, 0, false, true);
}

void ZT_TileDamageEffect::playDamage() {
    if (!record_) logMissingRecord();
}

void ZT_TileDamageEffect::update() {
    if (hideAnimAtEnd()) cQuest->deletePlayGimmick(gimmickName());
}

void ZT_TileEffect::onSetup() {
    record_ = findRecord(cQuest->cLTempEffectTile);
    if (!record_ || record_->EFFECT_ASSET_NAME.empty()) return;
    if (!loadGimmick(record_->EFFECT_ASSET_PATH, record_->EFFECT_ASSET_NAME)) return loadStandardLook("");
    goGimmick->setPosition(vec3(0));
    goGimmick->setScale(1);
    goEffect = hiddenPart("Effect");
    goAnim = hiddenPart("Anim");
    // The events are relayed from the whole gimmick, but just when it has an Anim part.
    if (goAnim) relayEvents(goGimmick);
}

void ZT_TileEffect::playGimmick() {
    if (!record_) return logMissingRecord();
    cQuest->bStopFeet = true;
    if (!record_->AVATAR_MOTION_NAME.empty()) cQuest->cChara->setAnim(cQuest->nPlayerId, record_->AVATAR_MOTION_NAME);
    if (!record_->SOUND_ASSET_NAME.empty()) cQuest->playStageSE(record_->SOUND_ASSET_NAME);
    restart(goEffect);
    restart(goAnim);
}

void ZT_TileEffect::update() {
    hideAnimAtEnd();
    // The effect is hidden when none of its particles play any more. A part without a
    // ParticleSystem of its own stays active, since nothing tells its end.
    if (goEffect && goEffect->active() && goEffect->get<ParticleSystem>() && !ParticleSystem::anyPlaying(*goEffect))
        goEffect->setActive(false);
}

/// In a resumed run a broken one looks broken, yet bears the player again.
void ZT_TileBreakTile::onSetup() {
    record_ = findRecord(cQuest->cLTempBreakTile);
    if (!record_) return;
    if (!loadGimmick(record_->ASSET_PATH, record_->ASSET_NAME)) return loadStandardLook("");
    relayEvents(goGimmick);
    showState(record_->PASSED != 0);
}

void ZT_TileBreakTile::playGimmick_before() {
    if (!record_) return logMissingRecord();
    // onSetup reads PASSED for the look, while bPass closes the tile at once for the ways that
    // ZT_Map finds.
    record_->PASSED = 1;
    bPass = false;
    animate("Break");
}
