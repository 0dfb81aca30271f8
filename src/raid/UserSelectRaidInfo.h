#pragma once
#include "cards/UserCard.h"
#include "engine/base/Text.h"

/// What the player has chosen on the way into a raid's battle. It is not stored.
namespace UserSelectRaidInfo {
inline int SelectEnemyId = 0;
inline int SelectFriendId = 0;              // the guild mate who comes along; 0: none
inline Ref<UserCard> SelectFriendCardData;  // his leader
inline int SelectDeckId = 1;
inline Text sStartVoice = "";
inline Text SelectMusicAssetPath = "", SelectMusicAssetFileName = "";  // of the map
inline Text SelectBattleMusicAssetPath = "", SelectBattleMusicAssetFileName = "";

/// Nobody comes along: forgets the mate, his card and its special marks.
void clearFriend();
}  // namespace UserSelectRaidInfo
