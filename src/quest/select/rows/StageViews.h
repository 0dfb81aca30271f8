#pragma once
#include "engine/object/Callback.h"
#include "engine/object/Object.h"
#include "quest/select/rows/StageLists.h"

/// Fills the rows of the stage page. A tap on one notes its quest in `UserSelectQuestInfo`, if the page takes the tap.
namespace StageViews {
struct Listener {
    Tracked* owner;
    std::function<bool()> takesTap;
    std::function<void()> onTap;
};

Text rowName(int nNumber);  // from 1
/// Its animations begin anew.
void switchObjectActive(Object& obj);

/// The places on an area's picture, which are the children of `goStage`.
void ViewSelectNormalStage(Object& goStage, const std::vector<QuestInfo>& quests, const StageLists::AreaProgress& progress, const Listener& page);
// These make their rows below `goList`.
void ViewSelectStage(Object& goList, const std::vector<StageInfo>& stages, const Listener& page);
void ViewSelectEventStage(Object& goList, const std::vector<EventInfo>& quests, const Listener& page);
void showLock(const Object& goRow, bool isLocked);
}  // namespace StageViews
