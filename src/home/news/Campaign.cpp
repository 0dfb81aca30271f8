/*
 * Builds the campaign page from the current rows of M_INFORMATION, and also holds the request that
 * exchanges a serial code. InitView makes a node for each row, copies the row's values onto it and
 * starts the loading of its picture. A tap is then handled by the node's own component, without
 * the table.
 */
#include "home/news/Campaign.h"

#include "core/ZT_GameMaster.h"
#include "data/OptionalReply.h"
#include "data/records/Gains.h"
#include "data/records/System.h"
#include "engine/assets/Template.h"
#include "home/HomePages.h"
#include "home/news/InfoBannerParameterComponent.h"
#include "home/news/currentBanners.h"
#include "ui/widgets/ZT_ImageLoader.h"

REGISTER(Campaign)

Routine Campaign::InitView() {
    const auto rows = currentBanners(&M_INFORMATION::INFORMATION_ID);
    for (size_t i = 0; i < rows.size(); ++i) {
        const M_INFORMATION& row = *rows[i];
        const Ref<Object> node = instantiate("Graphics/Home/Prefab/CampaignNode", child("ScrollView/ScrollContent"));
        // The padded index comes first, so the names sort in the order of the rows: index 3 with
        // id 17 gives 0003_17_InformationBannerObj.
        node->setName(format("{0:D4}_{1}_InformationBannerObj", i, row.INFORMATION_ID));
        setInfoBannerParameter(*node, row);
        InitInfoBannerView(*node, row);
        co_await nextFrame();
    }
}

void Campaign::InitInfoBannerView(Object& node, const M_INFORMATION& row) {
    // Without both path and name nothing is loaded, and the node keeps the picture of its prefab.
    if (!row.ASSET_PATH.empty() && !row.ASSET_NAME.empty()) node.get<ZT_ImageLoader>()->setup_assetBundle(row.ASSET_PATH, row.ASSET_NAME);
}

void Campaign::setInfoBannerParameter(Object& node, const M_INFORMATION& row) {
    InfoBannerParameterComponent& banner = *node.get<InfoBannerParameterComponent>();
    banner.informationId = row.INFORMATION_ID, banner.informationType = row.INFORMATION_TYPE;
    banner.assetName = row.ASSET_NAME, banner.assetPath = row.ASSET_PATH;
    banner.orderNum = row.ORDER_NUM;
    banner.moveType = row.MOVE_TYPE, banner.moveValue = row.MOVE_VALUE;
    banner.startDate = row.START_DATE, banner.endDate = row.END_DATE;
}

void Campaign::OnBackButtonClick() { gotoPage(Home::MY_PAGE); }

ReceiveCampaignRewardAPI::ReceiveCampaignRewardAPI(int nSerialCode, OnSuccess onSuccess)
    : ZT_ApiBase("/special", "ReceiveCampaignRewardAPI", std::move(onSuccess)) {
    addParam("SERIAL_CODE", nSerialCode);
}

void ReceiveCampaignRewardAPI::onReply(const JsonValue& json) {
    OptionalReply reply(json);
    reply.status();
    reply.table<L_REWARD>("L_REWARD");
    reply.value("IS_SUCCESS", ZT_GameMaster::getInstance().nCampaignRewardIsSuccess);
    reply.value("MESSAGE", ZT_GameMaster::getInstance().sCampaignRewardMessage);
    // Comes after the table and both values have been named, as in the login replies.
    reply.apply();
}
