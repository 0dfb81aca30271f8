#pragma once
#include "net/ZT_ApiBase.h"

// The three ways to make a card stronger. Cards are named by the ids of the owned copies, items as "820,3" for three of the item
// 820. A reply is read whole before anything is stored: a faulty one changes nothing. The card as it is afterwards is the
// registry's `cL_Card`, how well it went the blackboard's `nUserCardSuccess`.

class MixUserCardAPI : public ZT_ApiBase {
public:
    MixUserCardAPI(int nMixCardId, const std::vector<int>& listCardId, const std::vector<Text>& listItemId, OnSuccess onSuccess);
    void onReply(const JsonValue& reply) override;
};

class LimitBreakUserCardAPI : public ZT_ApiBase {
public:
    LimitBreakUserCardAPI(int nMixCardId, const std::vector<int>& listCardId, const std::vector<Text>& listItemId, OnSuccess onSuccess);
    void onReply(const JsonValue& reply) override;
};

class PowerUserCardAPI : public ZT_ApiBase {
public:
    PowerUserCardAPI(int nPowerCardId, const std::vector<Text>& listItemId, OnSuccess onSuccess);
    void onReply(const JsonValue& reply) override;
};
