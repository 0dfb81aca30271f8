#pragma once
#include "engine/object/Component.h"

/// A banner of the campaign page, with what its row of M_INFORMATION tells.
class InfoBannerParameterComponent : public Component {
    COMPONENT(InfoBannerParameterComponent)
public:
    int informationId = 0, informationType = 0;
    Text assetName, assetPath;
    int orderNum = 0;
    int moveType = 0;  // Campaign::InfoBannerMoveType
    Text moveValue;
    Text startDate, endDate;

    void OnClickInfoBanner();
    OPERATION(OnClickInfoBanner);
};
