#include "avatar/model/ZT_AvatarCharacter.h"

#include "data/ZT_LocalData.h"
#include "data/records/Avatar.h"

REGISTER(ZT_AvatarCharacter)

Ref<L_USER_AVATAR_CHARACTER_RANK_UP> ZT_AvatarCharacter::GetUserAvatarRankUp(int nCharacterId) const {
    auto rows = ZT_LocalData::loadData<L_USER_AVATAR_CHARACTER_RANK_UP>({{"CHARACTER_ID", nCharacterId}});
    return rows && !rows->empty() ? rows->front() : make<L_USER_AVATAR_CHARACTER_RANK_UP>();
}
