#pragma once
#include "net/ZT_ApiBase.h"

// The requests that only testers may send.

/// Has one of the numbered changes done to the account, and takes over whatever tables come back.
class DebugAPI : public ZT_ApiBase {
public:
    /// What each id asks for, from 1.
    static constexpr const char* LABELS[] = {
        "GP MAX", "GP 0", "エール 0", "スタミナMAX", "スタミナ0", "素材 ALL MAX", "素材 0", "所持カード Lv MAX", "所持カード 削除",
        "所持衣装 Lv Max", "強化素材系 MAX", "スコア系 MAX", "プレボ 削除", "通常クエ 宝箱Reset", "イベクエ 宝箱Reset", "通常会話削除", "イベ会話削除",
    };

    DebugAPI(int nDebugId, OnSuccess onSuccess);
    void onReply(const JsonValue& reply) override;
};

/// Makes a quest the next one to play. The key is its place in M_QUEST, from 0.
class DebugUserRenewalQuestAPI : public ZT_ApiBase {
public:
    DebugUserRenewalQuestAPI(int nKeyId, OnSuccess onSuccess);
    void onReply(const JsonValue& reply) override;
};

/// The same by its ids.
class DebugUserQuestAPI : public ZT_ApiBase {
public:
    DebugUserQuestAPI(int nAreaId, int nStageId, int nQuestId, OnSuccess onSuccess);
    void onReply(const JsonValue& reply) override;
};
