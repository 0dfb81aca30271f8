#pragma once
#include "net/ZT_ApiBase.h"

/// The groups of a tab, which the event tab shows as banners.
class GetMissionEventGroupListAPI : public ZT_ApiBase {
public:
    GetMissionEventGroupListAPI(int nEventType, OnSuccess onSuccess);
    void onReply(const JsonValue& reply) override;
};

/// The missions of a tab or of one group. The stored ones that still belong to the history stay beside them.
class GetMissionListAPI : public ZT_ApiBase {
public:
    GetMissionListAPI(int nEventType, int nEventGroup, OnSuccess onSuccess);
    void onReply(const JsonValue& reply) override;
};

/// Reports a mission that only the device can see done, such as the visit to a web page.
class ClearMissionAPI : public ZT_ApiBase {
public:
    ClearMissionAPI(int nMissionId, int nMissionType, OnSuccess onSuccess);
    void onReply(const JsonValue& reply) override;
};

/// One reward, or all that wait in the blackboard's tab and group. The outcome goes to the blackboard.
class ReceiveMissionRewardAPI : public ZT_ApiBase {
public:
    ReceiveMissionRewardAPI(int nMissionId, int nIsBatch, OnSuccess onSuccess);
    void onReply(const JsonValue& reply) override;

    static bool isBatchEnabled();
};
