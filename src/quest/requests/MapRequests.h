#pragma once
#include "net/ZT_ApiBase.h"

// What the pages of areas and stages are drawn from. A table that a reply lacks stays as it was, and a reply with a row that can't
// be read changes nothing.

/// The player's progress on all islands.
class GetAreaStageQuestAPI : public ZT_ApiBase {
public:
    explicit GetAreaStageQuestAPI(OnSuccess onSuccess);
    void onReply(const JsonValue& reply) override;
};

/// The events and their quests. His progress in them joins what is stored.
class GetEventScheduleAPI : public ZT_ApiBase {
public:
    explicit GetEventScheduleAPI(OnSuccess onSuccess);
    void onReply(const JsonValue& reply) override;
};

/// The same with his status; here the progress takes the place of what is stored.
class RefreshEventScheduleAPI : public ZT_ApiBase {
public:
    explicit RefreshEventScheduleAPI(OnSuccess onSuccess);
    void onReply(const JsonValue& reply) override;
};
