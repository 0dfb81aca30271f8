#pragma once
#include <vector>

#include "engine/base/Text.h"

/// What every row of the stage page tells of its quest.
struct QuestRowInfo {
    bool IsNew = false, IsClear = false;
    int UseStamina = 0;
    int AppearNoteCount = 0, AppearTreasureCount = 0;
    int GetNoteCount = 0, GetTreasureCount = 0;
    Text Attribute = "";  // of its enemies, parted by commas
};

/// A quest of an area, or a part of an event's stage.
struct QuestInfo : QuestRowInfo {
    int StageId = 0, QuestId = 0, QuestSubId = 0;
    int NoteCount = 0;
    int GetKeyCount = 0, GetUnlockCount = 0;
};

/// A stage of an event whose quests have parts.
struct StageInfo {
    int StageId = 0;
    std::vector<QuestInfo> QuestInfoDatas;
};

/// A quest of any other event.
struct EventInfo : QuestRowInfo {
    int EventId = 0, EventMissionId = 0, EventMissionSubId = 0;
    bool IsSpecial = false, IsRaid = false;
    Text Title = "";
    int KeyFlag = 0;  // 1: it opens with the key of the quest before it
    Text sStartVoiceName = "";
};
