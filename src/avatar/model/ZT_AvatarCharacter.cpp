/*
 * Looks up a character's stored rank-up row by CHARACTER_ID and makes a fresh one if none is
 * found, so callers get a row either way.
 */
#include "avatar/model/ZT_AvatarCharacter.h"

#include "data/ZT_LocalData.h"
#include "data/records/Avatar.h"

REGISTER(ZT_AvatarCharacter)

Ref<L_USER_AVATAR_CHARACTER_RANK_UP> ZT_AvatarCharacter::GetUserAvatarRankUp(int nCharacterId) const {
    auto row = ZT_LocalData::loadFirst<L_USER_AVATAR_CHARACTER_RANK_UP>({{"CHARACTER_ID", nCharacterId}});
    return row ? row : make<L_USER_AVATAR_CHARACTER_RANK_UP>();
}
