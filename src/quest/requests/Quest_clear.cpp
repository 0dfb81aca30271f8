#include "core/AnalyticsMng.h"
#include "data/ZT_LocalData.h"
#include "quest/board/Quest.h"
#include "quest/requests/QuestReport.h"

void Quest::_sendClearAPI() { QuestReport{*this, nGoalId}.send(bind(this, &Quest::_onClearUserQuestAPI)); }

/// From now on the quest is no longer offered for resuming.
void Quest::_onClearUserQuestAPI(bool bSuccess) {
    if (!bSuccess) return;
    AnalyticsMng::SendAnalytics(AnalyticsMng::TutorialResult);
    cL_TempStatus->QUEST_START_FLAG = 0;
    ZT_LocalData::saveData(cL_TempStatus);
}
