#pragma once
#include <optional>
#include <vector>

#include "engine/base/Text.h"
#include "engine/object/Ref.h"

class Sound;
class UserCard;
enum class CharacterType;

/// What the player has chosen on the way into a quest. It holds for the whole run.
namespace UserSelectQuestInfo {
enum E_QUEST_TYPES { NormalQuest, EventQuest };  // of the areas, or of events

inline E_QUEST_TYPES QuestType = NormalQuest;
/// Of an event's quest: the event, its quest, and that one's part.
inline int SelectAreaId = 0, SelectStageId = 0, SelectQuestId = 0;
inline int SelectQuestSubId = 0, SelectQuestMapId = 0;
inline int SelectFriendId = 0;
inline Ref<UserCard> SelectFriendCardData;  // of the friend who comes along
inline int SelectDeckId = 1;
inline int FirstUserId = 0, UserRaidBossId = 0;
inline int TIMEZONE = 0;       // that the chosen area's picture shows
inline Text sStartVoice = "";  // of the chosen event quest; empty: the usual one
inline Text SelectMusicAssetPath = "", SelectMusicAssetFileName = "";  // the song of the chosen area
inline Text SelectSeAssetPath = "", SelectSeAssetFileName = "";        // what a tap on it sounds like
inline Ref<Sound> AreaMusicClip;                                       // for whoever wants to hold that song
inline std::optional<std::vector<CharacterType>> AreaCharacterTypes;   // who sings that song; none: anybody

inline bool isEvent() { return QuestType == EventQuest; }
}  // namespace UserSelectQuestInfo
