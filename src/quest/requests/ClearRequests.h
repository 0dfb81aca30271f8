#pragma once
#include "net/ZT_ApiBase.h"
#include "quest/requests/QuestReport.h"

struct U_TUTORIAL;

// A quest is reported as cleared. The reply's gains join the stored tables; what the result scene shows goes on the blackboard.

class ClearQuestRequest : public ZT_ApiBase {
protected:
    using ZT_ApiBase::ZT_ApiBase;
    // What quests of islands and of events tell alike. The order in which the parameters are added is that of the request.
    void addGains(const QuestReport::Totals& totals);
    void addCourse(const QuestReport& report, const QuestReport::Totals& totals);
};

class ClearUserQuestAPI : public ClearQuestRequest {
public:
    ClearUserQuestAPI(const QuestReport& report, const QuestReport::Totals& totals, const Ref<ListOf<U_TUTORIAL>>& tutorial,
                      OnSuccess onSuccess);
    /// For a quest that is only a story.
    ClearUserQuestAPI(int nAreaId, int nStageId, int nQuestId, int nQuestSubId, int nQuestMapId, OnSuccess onSuccess);
    void onReply(const JsonValue& reply) override;
};

class ClearUserEventQuestAPI : public ClearQuestRequest {
public:
    ClearUserEventQuestAPI(const QuestReport& report, const QuestReport::Totals& totals, const Ref<ListOf<U_TUTORIAL>>& tutorial,
                           OnSuccess onSuccess);
    void onReply(const JsonValue& reply) override;
};
