/*
 * Drives a character's animator, shadow and list of worn items, whichever rig dresses her. Motions
 * asked for by number go through ANIM_NAME to the overloads by name, which start the animator
 * again and set the switch. The forced variants clear old switches first and then cross-fade. The
 * animator, the shadow and the character object may each be absent, and then the calls on them are
 * left out.
 */
#include "avatar/model/ZT_Avatar.h"

#include "avatar/model/ZT_AvatarReset.h"

REGISTER(ZT_Avatar)

Ref<L_USER_AVATAR_ITEM> ZT_Avatar::getAvatarItem(E_ASSET_TYPE eType) const {
    // A negative type becomes a huge size_t, so the one comparison guards both ends. ITEM_L (3) in
    // a list of three rows gives null.
    return size_t(eType) < listAvatarItem.size() ? listAvatarItem[size_t(eType)] : nullptr;
}

Ref<L_USER_AVATAR_ITEM> ZT_Avatar::getUserActiveAvatarItem(E_ASSET_TYPE eType) const { return getAvatarItem(eType); }

void ZT_Avatar::drawShadow() {
    if (goShadow) goShadow->setActive(true);
}

void ZT_Avatar::hideShadow() {
    if (goShadow) goShadow->setActive(false);
}

void ZT_Avatar::play() {
    if (animChara) animChara->speed = fAnimSpeed;
}

void ZT_Avatar::pause() {
    if (animChara) animChara->speed = 0;
}

void ZT_Avatar::MoveSpeed(float fSpeed) {
    fMoveSpeed = fSpeed;
    if (animChara) animChara->setFloat("MoveSpeed", fSpeed);
}

void ZT_Avatar::playAnim(E_ANIM eAnim) {
    playAnim(ANIM_NAME[eAnim]);
    // Only the overloads by number record the motion; one played by name leaves this as it was.
    eAnimType = eAnim;
}

void ZT_Avatar::playAnim(std::string_view sAnim) {
    // Brings back fAnimSpeed, so a motion started after pause() does move.
    play();
    if (animChara) animChara->setBool(sAnim, true);
}

void ZT_Avatar::playAnim_fixed(E_ANIM eAnim, bool, float fFixedTime) {
    constexpr float blendIntoItself = 0.5f;
    // Has to come before the new switch is set, or it would clear that one too.
    if (Ref<ZT_AvatarReset> reset = goChara ? goChara->get<ZT_AvatarReset>() : nullptr) reset->Reset();
    // With STAND played last, STAND again blends for 0.5 whatever fFixedTime says, while JUMP
    // takes fFixedTime. The comparison needs the old eAnimType, so that is set afterwards.
    playAnim_fixed(ANIM_NAME[eAnim], false, eAnim == eAnimType ? blendIntoItself : fFixedTime);
    eAnimType = eAnim;
}

void ZT_Avatar::playAnim_fixed(std::string_view sAnim, bool, float fFixedTime) {
    playAnim(sAnim);
    if (animChara) animChara->crossFade(sAnim, fFixedTime);
}

void ZT_Avatar::stopAnim(std::string_view sAnim) {
    if (animChara) animChara->setBool(sAnim, false);
}

std::vector<Text> ZT_Avatar::getAnimNameList(AnimatorGraph::Kind eKind) const {
    std::vector<Text> names;
    if (!animChara) return names;
    for (auto& parameter : animChara->parameters())
        if (parameter.kind == eKind) names.push_back(parameter.name);
    return names;
}
