#pragma once
#include "cards/UserCard.h"
#include "engine/base/Text.h"

/// What the player has chosen on the way into a quest. It holds for the whole run.
namespace UserSelectQuestInfo {
enum E_QUEST_TYPES { NormalQuest, EventQuest };  // of the areas, or of events

inline int SelectAreaId = 0, SelectStageId = 0, SelectQuestId = 0, SelectQuestSubId = 0, SelectQuestMapId = 0;
inline E_QUEST_TYPES QuestType = NormalQuest;
inline int TIMEZONE = 0;      // that the chosen area's picture shows
inline Text sStartVoice = "";  // of the chosen event quest; empty: the usual one
inline int SelectFriendId = 0;
inline Ref<UserCard> SelectFriendCardData;  // of the friend who comes along
}  // namespace UserSelectQuestInfo
