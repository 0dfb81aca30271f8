#pragma once
#include "engine/object/Component.h"

/// What the master tables tell about a banner.
struct BannerValues {
    int bannerId = 0;
    Text assetName, assetPath;
    int orderNum = 0;
    int displaySeconds = 0;
    int moveType = 0;  // BannerParameterComponent::HomeBannerMoveType
    Text moveValue;    // an address, or the name of a page
    Text startDate, endDate;

    BannerValues() = default;
    /// From a row of M_HOME_BANNER, M_GACHA_BANNER or M_QUEST_BANNER.
    template <class Row>
    explicit BannerValues(const Row& row)
        : bannerId(row.BANNER_ID), assetName(row.ASSET_NAME), assetPath(row.ASSET_PATH), orderNum(row.ORDER_NUM),
          displaySeconds(row.DISPLAY_SECONDS), moveType(row.MOVE_TYPE), moveValue(row.MOVE_VALUE), startDate(row.START_DATE),
          endDate(row.END_DATE) {}
};

/// Makes a picture of the home scene a banner: a tap opens a web page or a page of the game.
class BannerParameterComponent : public Component, public BannerValues {
    COMPONENT(BannerParameterComponent)
public:
    enum HomeBannerMoveType {
        none, browser, browserWithParam, webView, webViewWithParam, inAppScene, inAppEventQuest, fanGroup, inAppBrowser,
        inAppBrowserWithParam, gacha,
    };

    void setValues(const BannerValues& values) { static_cast<BannerValues&>(*this) = values; }
    void OnEventBannerClick();
    OPERATION(OnEventBannerClick);
    Text address(bool withParam) const;  // of the web page it opens
};
