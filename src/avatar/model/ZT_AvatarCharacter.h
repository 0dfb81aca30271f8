#pragma once
#include "engine/object/Component.h"

struct L_USER_AVATAR_CHARACTER_RANK_UP;

/// Looks up what a character's rank brings.
class ZT_AvatarCharacter : public Component {
    COMPONENT(ZT_AvatarCharacter)
public:
    /// A row of zeros where none is stored.
    Ref<L_USER_AVATAR_CHARACTER_RANK_UP> GetUserAvatarRankUp(int nCharacterId) const;
};
