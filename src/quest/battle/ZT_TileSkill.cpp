/*
 * Casts the skill of a floor tile and shows its effect and text. onSetup finds the tile's record
 * and loads its object and skills; playGimmick casts them through a SkillUser and plays sound,
 * effect and the player's motion. A tile whose skills are not found still shows a text, saying
 * that the cast failed.
 */
#include "quest/battle/ZT_TileSkill.h"

#include "battle/SkillUser.h"
#include "core/Debug.h"
#include "core/ZT_Sound.h"
#include "engine/base/Format.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/motion/Animator.h"
#include "quest/board/Quest.h"
#include "quest/board/hud/ZT_QuestFryMess.h"
#include "quest/board/pieces/ZT_Character.h"

REGISTER(ZT_TileSkill)

namespace {
constexpr SkillPolicy FLOOR_POLICY{.side = E_CHARA_TYPE::PLAYER,
                                   .upperValue = false,
                                   .costume = SkillPolicy::Costume::none,
                                   .leastComputed = 0,
                                   .leastFixed = 0,
                                   .healTime = 0.6f,
                                   .healDistance = 0.4f,
                                   .isGimmick = true};
}  // namespace

void ZT_TileSkill::onSetup() {
    cLMapSkill = findRecord(cQuest->cLTempSkillFloor, &L_TEMP_SKILL_FLOOR::SKILL_FLOOR_ID);
    if (!cLMapSkill) return;
    // goEffect is set only if the object loads, so _playEffect has to allow for its absence.
    if (loadGimmick(cLMapSkill->SKILL_ASSET_PATH, cLMapSkill->SKILL_ASSET_NAME)) goEffect = goGimmick->child("SkillEffect");
    listTempSkill = cQuest->getTempSkill(cLMapSkill->SKILL_ID, cLMapSkill->SKILL_LV);
}

void ZT_TileSkill::playGimmick() {
    if (!cLMapSkill || cLMapSkill->SKILL_FLOOR_ID <= 0) return logMissingRecord();
    Debug::Log(format("スキル発動 : {0}", cLMapSkill->SKILL_FLOOR_ID));
    // Cleared before the cast, so that a failed one leaves 0 and not the total of the time before.
    fSkillValueTotal = 0;
    if (listTempSkill) _cast();
    cQuest->cFryMess->create3D(listTempSkill ? cLMapSkill->FLY_TEXT : "発動失敗",
                               cQuest->cChara->getWorldPos(cQuest->nPlayerId) + vec3(0, 3.2f, 0), FloatingTexts::UP_MOVE, 0.8f,
                               32, 0.4f, FloatingTexts::E_FONT_COLOR::NORMAL);
}

void ZT_TileSkill::_cast() {
    int nNothingFlies = 0;
    SkillUser floor(*cQuest, FLOOR_POLICY, 0, nNothingFlies);
    // Each skill of the tile adds to the total: values of 20 and 30 give 50.
    for (auto& skill : listTempSkill) fSkillValueTotal += floor.castAtOnce(*skill);
    ZT_Sound::loadPlaySE(cLMapSkill->SKILL_ASSET_SE_NAME, "");
    _playEffect();
    if (!cLMapSkill->MOTION_NAME.empty()) cQuest->cChara->setAnim(cQuest->nPlayerId, cLMapSkill->MOTION_NAME);
}

void ZT_TileSkill::_playEffect() {
    if (!goEffect) return;
    // An Animator takes precedence; without one, the particle systems below the effect are started
    // directly.
    if (const Ref<Animator> animator = goEffect->get<Animator>()) return animator->setTrigger("Play");
    for (auto& particles : goEffect->getBelow<ParticleSystem>(true)) particles->play();
}
