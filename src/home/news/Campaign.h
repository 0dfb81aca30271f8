#pragma once
#include "home/PageBase.h"
#include "net/ZT_ApiBase.h"

struct M_INFORMATION;

/// The banners of all that is on.
class Campaign : public PageBase {
    COMPONENT(Campaign)
public:
    enum InfoBannerMoveType {
        none, browser, fanGroup, browserWithParam, webView, inAppScene, inAppEventQuest, board, inAppBrowser, inAppBrowserWithParam,
    };

    void onPageIn() override { InitView(); }
    void OnBackButtonClick();
    OPERATION(OnBackButtonClick);

    Routine InitView();  // a banner a frame
    static void InitInfoBannerView(Object& node, const M_INFORMATION& row);
    static void setInfoBannerParameter(Object& node, const M_INFORMATION& row);
};

/// Exchanges a serial code for its rewards. The blackboard tells how it went.
class ReceiveCampaignRewardAPI : public ZT_ApiBase {
public:
    ReceiveCampaignRewardAPI(int nSerialCode, OnSuccess onSuccess);
    void onReply(const JsonValue& reply) override;
};
