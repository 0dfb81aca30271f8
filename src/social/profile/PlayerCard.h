#pragma once
#include "avatar/model/ZT_Avatar.h"

/// What the profile and the page of another player show alike: boxes with a caption and a value, the leader, and the character
/// on her stand. Objects that a template lacks are passed over.
namespace PlayerCard {
inline constexpr vec2 standHome{0, -83};

void write(const Ref<Object>& owner, std::string_view path, const Text& text);
void show(const Ref<Object>& go, bool isShown);
/// With the band that it stands on; neither is shown without a title.
void showTitle(const Ref<Object>& classText, const Text& title);
void showLeader(const Ref<Object>& cardSprite, int nCardId, int nAttribute);
/// Below "3DWorld_Costume", at the size of its rig; unseen until it is dressed.
Ref<ZT_Avatar> createModel(ZT_Avatar::E_VERSION eVersion, int nCharacterId);
Ref<Object> stand();  // hidden or not
}  // namespace PlayerCard
