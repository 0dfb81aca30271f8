/*
 * Shows the first current banner that is flagged for the upper place, and leaves the object as it
 * is when there is none.
 */
#include "home/news/HomeUpperBanner.h"

#include "data/records/Gains.h"
#include "data/records/System.h"
#include "home/news/currentBanners.h"
#include "ui/footer/BannerParameterComponent.h"
#include "ui/widgets/ZT_ImageLoader.h"

REGISTER(HomeUpperBanner)

void HomeUpperBanner::initBanner() {
    const auto rows = currentBanners(&M_HOME_BANNER::BANNER_ID, {{"UPPER_DISPLAY_FLAG", 1}});
    if (rows.empty()) return;
    const M_HOME_BANNER& row = *rows.front();
    const Ref<Object> goBannerImg = child("BannerImg");
    goBannerImg->setActive(true);
    // Set before the picture is asked for, so the banner has its values even if its row names no
    // asset.
    goBannerImg->get<BannerParameterComponent>()->setValues(BannerValues(row));
    if (!row.ASSET_PATH.empty() && !row.ASSET_NAME.empty()) goBannerImg->get<ZT_ImageLoader>()->setup_assetBundle(row.ASSET_PATH, row.ASSET_NAME);
}
