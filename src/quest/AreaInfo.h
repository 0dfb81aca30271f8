/*
 * Plain data with no behaviour: one record serves both a standing area and an event, so fields
 * that don't apply keep their zero, empty or unset defaults.
 */
#pragma once
#include <optional>
#include <vector>

#include "cards/CardKinds.h"
#include "data/records/System.h"

/// An area or an event on the map.
struct AreaInfo {
    int AreaId = 0;
    Text Name, AreaImagePath, AreaImageFileName;
    bool IsNew = false, IsClear = false;
    int NoteCount = 0;
    // Unset differs from an empty list, so check for a value before reading it.
    std::optional<std::vector<CharacterType>> AreaCharacterTypes;
    Ref<M_MUSIC> MasterMusicData;
    Text AreaMusicPath, AreaMusicFileName, AreaSePath, AreaSeFileName;

    // Of an event.
    int DayOfWeek = 0, TypeOfEvent = 0;
    Text EventStart, EventEnd;
    int FirstUserId = 0, UserRaidBossId = 0;
    Text EnemyName, EnemyLevel, EnemyHP, FirstUserName;
    int OneDayChallengeCount = 0, RemainingCount = 0, EpisodeEventFlag = 0;
    Text EpisodeEventText;
};
