#include "pvp/scene/MatchSide.h"

#include "core/AssetBundleMng.h"
#include "core/ZT_Def.h"
#include "core/ZT_Sound.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/object/Tween.h"
#include "engine/ui/Image.h"
#include "pvp/MatchLook.h"
#include "pvp/ZT_PvpDeckGroup.h"

REGISTER(MatchSide)

void MatchSide::introduce(const Text& sName, int nCharacterId, bool bRival) {
    const bool isKnown = nCharacterId >= 1 && nCharacterId < int(std::size(ZT_Def::CHARA_NAME));
    sCharacter_ = ZT_Def::CHARA_NAME[isKnown ? nCharacterId : 1];
    MatchLook::write(object(), "Base/Scale/Name_Riv", sName);
    child("Base/Scale/Own")->setActive(!bRival);
    child("Base/Scale/Other")->setActive(bRival);
    pose("ready", "Singer_Sway");
}

void MatchSide::pose(const char* sPose, const char* sClip) {
    const Ref<Object> goSinger = child("Base/Scale/Singer/Figure");
    goSinger->get<Image>()->setSprite(AssetBundleMng::load<Sprite>("pvp", format("Singers/{0}_{1}.png", sCharacter_, sPose)));
    goSinger->get<ClipPlayer>()->play(sClip);
}

void MatchSide::showGroup(const ZT_PvpDeckGroup& group) {
    const Object& slot = *group.goCard->parent();
    MatchLook::write(slot, "Grade/Text", ZT_PvPDef::CRITICAL_RANK[int(group.eCri)]);
    MatchLook::write(slot, "Hp_Bar/Text", toText(group.nHp));
}

void MatchSide::showAttack(const ZT_PvpDeckGroup& group) { group.goCard->getAbove<MatchSide>()->pose("sing", "Singer_Hop"); }

/// What the hit has cost stays on the gauge for a moment.
void MatchSide::showHit(const ZT_PvpDeckGroup& group, bool bCritical) {
    const Object& slot = *group.goCard->parent();
    const bool isDown = group.nHp == 0;
    MatchLook::write(slot, "Hp_Bar/Text", toText(group.nHp));
    Tween::scale(slot.child("Hp_Bar/Mask/Lost"), slot.child("Hp_Bar/Mask/Bar")->scale(), {.time = 0.35f, .delay = 0.25f});
    if (group.nHp <= group.nHpMax / 4) slot.child("Hp_Bar/Mask/Bar")->get<Image>()->setColor({1, 0.78f, 0.24f});
    slot.child("Flash")->get<ClipPlayer>()->play(bCritical ? "Card_Critical" : "Card_Hit");
    slot.child("Down")->setActive(isDown);
    if (isDown || bCritical) ZT_Sound::loadPlaySE(isDown ? "se_match_down" : "se_match_critical");
    slot.getAbove<MatchSide>()->pose(isDown || bCritical ? "hurt" : "ready", isDown || bCritical ? "Singer_Reel" : "Singer_Sway");
}

void MatchSide::showEnd(bool bWon, bool bLost) { pose(bWon ? "won" : bLost ? "lost" : "even", bWon ? "Singer_Cheer" : "Singer_Sway"); }
