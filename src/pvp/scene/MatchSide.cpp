/*
 * Shows one player's side of the match. introduce sets up the name and the figure once; afterwards
 * the static methods get nothing but a group and find their way from its card: the parent is the
 * slot with grade and gauge, and the MatchSide above it owns the figure to pose.
 */
#include "pvp/scene/MatchSide.h"

#include "avatar/model/AvatarModel.h"
#include "core/ZT_Sound.h"
#include "data/ZT_GameData.h"
#include "data/ZT_LocalData.h"
#include "data/records/Battle.h"
#include "data/records/Social.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/object/Tween.h"
#include "engine/ui/Image.h"
#include "pvp/MatchLook.h"
#include "pvp/ZT_PvpDeckGroup.h"

REGISTER(MatchSide)

namespace {
/// Of a rival the match tells only which of the game's items she wears.
L_TEMP_FRIEND looksOf(const L_TEMP_PVP_USER& user) {
    L_TEMP_FRIEND looks;
    const auto wear = [](int nItemId, int& nId, Text& sPath, int& nSp) {
        const Ref<M_AVATAR_ITEM> item = gameData().dicM_AvatarItem->get(toText(nItemId));
        // An id missing from the item table leaves the id, path and type as they were, so that
        // part of the costume stays unset.
        if (item) nId = nItemId, sPath = item->ASSET_PATH, nSp = item->SP_TYPE;
    };
    looks.FRIEND_ID = user.PLAYER_ID;
    wear(user.HAIR_ID, looks.HAIR_ID, looks.HAIR_ASSET_PATH, looks.HAIR_SP_TYPE);
    wear(user.CLOTHE_ID, looks.CLOTHE_ID, looks.CLOTHE_ASSET_PATH, looks.CLOTHE_SP_TYPE);
    wear(user.LEFT_ID, looks.LEFT_ID, looks.LEFT_ASSET_PATH, looks.LEFT_SP_TYPE);
    wear(user.RIGHT_ID, looks.RIGHT_ID, looks.RIGHT_ASSET_PATH, looks.RIGHT_SP_TYPE);
    return looks;
}
}  // namespace

void MatchSide::introduce(const Text& sName, const L_TEMP_PVP_USER& user) {
    const bool bRival = user.TEAM_ID != 1;
    MatchLook::write(object(), "Base/Scale/Name_Riv", sName);
    child("Base/Scale/Own")->setActive(!bRival);
    child("Base/Scale/Other")->setActive(bRival);
    cSinger_ = AvatarModel::create(AvatarModel::versionOf(user.HAIR_ID, user.CLOTHE_ID), user.CHARACTER_ID, child("Base/Scale/Singer/Figure").get());
    // The own player's costume comes from the active stored avatar. Without one, she is dressed
    // from the match data as a rival is.
    const Ref<L_USER_AVATAR> own = bRival ? nullptr : ZT_LocalData::loadFirst<L_USER_AVATAR>({{"IS_ACTIVE", 1}});
    if (cSinger_) own ? cSinger_->setup(*own) : cSinger_->setup(looksOf(user));
}

void MatchSide::pose(ZT_Avatar::E_ANIM eAnim, const char* sClip) {
    // The figure's clip plays even when no avatar could be created; the avatar's own animation is
    // added if there is one.
    child("Base/Scale/Singer/Figure")->get<ClipPlayer>()->play(sClip);
    if (cSinger_) cSinger_->playAnim_fixed(eAnim);
}

void MatchSide::showGroup(const ZT_PvpDeckGroup& group) {
    const Object& slot = *group.goCard->parent();
    MatchLook::write(slot, "Grade/Text", ZT_PvPDef::CRITICAL_RANK[int(group.eCri)]);
    MatchLook::write(slot, "Hp_Bar/Text", toText(group.nHp));
}

void MatchSide::showAttack(const ZT_PvpDeckGroup& group) { group.goCard->getAbove<MatchSide>()->pose(ZT_Avatar::SING, "Singer_Hop"); }

/// What the hit has cost stays on the gauge for a moment.
void MatchSide::showHit(const ZT_PvpDeckGroup& group, bool bCritical) {
    const Object& slot = *group.goCard->parent();
    const bool isDown = group.nHp == 0;
    MatchLook::write(slot, "Hp_Bar/Text", toText(group.nHp));
    // The goal is the bar's scale at this moment, so the bar must already show the new hit points.
    // The lost part follows after 0.25 seconds and takes 0.35.
    Tween::scale(slot.child("Hp_Bar/Mask/Lost"), slot.child("Hp_Bar/Mask/Bar")->scale(), {.time = 0.35f, .delay = 0.25f});
    // With a maximum of 1000 the bar changes colour from 250 down.
    if (group.nHp <= group.nHpMax / 4) slot.child("Hp_Bar/Mask/Bar")->get<Image>()->setColor({1, 0.78f, 0.24f});
    slot.child("Flash")->get<ClipPlayer>()->play(bCritical ? "Card_Critical" : "Card_Hit");
    slot.child("Down")->setActive(isDown);
    // Going down takes precedence over a critical hit for the sound, while both share the same
    // pose.
    if (isDown || bCritical) ZT_Sound::loadPlaySE(isDown ? "se_match_down" : "se_match_critical");
    slot.getAbove<MatchSide>()->pose(isDown || bCritical ? ZT_Avatar::DAMAGE : ZT_Avatar::STAND, isDown || bCritical ? "Singer_Reel" : "Singer_Rest");
}

/// Who has lost applauds the other one.
void MatchSide::showEnd(bool bWon, bool bLost) {
    // In a draw both flags are false, and the figure waves.
    pose(bWon ? ZT_Avatar::QUEST_GOAL : bLost ? ZT_Avatar::APPLAUSE : ZT_Avatar::WAVEHAND, "Singer_Rest");
}
