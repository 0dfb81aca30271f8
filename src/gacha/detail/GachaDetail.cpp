/*
 * Loads and starts the page of a gacha entry, and answers simple lookups in the stored tables.
 * Control runs in one line: bundles, then the request for the list, then either an error dialog or
 * InitLoad, which hands each available draw to the banner code. The draws must be stored before
 * InitLoad runs, as it reads them back from the local table and not from the reply.
 */
#include "gacha/detail/GachaDetail.h"

#include "cards/CardScreens.h"
#include "core/ZT_Config.h"
#include "core/ZT_GameMaster.h"
#include "data/ZT_User.h"
#include "data/records/Gains.h"
#include "engine/ui/controls/ScrollBar.h"
#include "gacha/GachaRequests.h"
#include "gacha/GachaScreens.h"
#include "gacha/menu/GachaReport.h"
#include "home/HomePages.h"
#include "ui/footer/Banner.h"

REGISTER(GachaDetail)

Routine GachaDetail::GetAssetBundle() {
    const std::vector<Text> bundles{"gacha_banner", "gacha_animation", GachaScreens::GachaAssetPath};
    co_await loadBundles(bundles);
    GachaScreens::dressPage(object());
    co_await GetGachaList();
}

Routine GachaDetail::GetGachaList() {
    co_await ZT_ApiMng::answer<GetGachaListAPI>(this, ZT_GameMaster::getInstance().gachaId);
    // The player may have left during the wait; the page must not be built then.
    if (!isLeaving()) _onGetGachaListAPI();
}

void GachaDetail::_onGetGachaListAPI() {
    if (const int code = ZT_Config::getInstance().ERR_CODE)
        Dialog(code);
    else
        InitLoad();
}

void GachaDetail::InitLoad() {
    for (auto& gacha : GachaScreens::getAvailableGachaEvents(getGachaList(), &L_GACHA_LIST::VIEW_ORDER)) {
        // A draw that is listed twice gets its buttons only once. The first one also names the
        // page, which is why the title is set while the dictionary is still empty.
        if (dicGachaList.has(gacha->GACHA_ID)) continue;
        if (dicGachaList.empty()) CardScreens::setText(&object(), "NavigationBar/Text", gacha->GACHA_NAME);
        dicGachaList.set(gacha->GACHA_ID, gacha);
        ShowGachaBannerAndButtons(*gacha);
    }
    if (ZT_LocalData::countRows(recordClass<M_GACHA_BANNER>()) > 0) child("GachaBanner/ScrollView")->get<Banner>()->initBanner();
    else child("GachaBanner/ScrollView")->setActive(false);
    child("GachaReport")->get<GachaReport>()->Setup();
    SetFeverIni();
}

void GachaDetail::onDestroy() {
    // The gauge show lies outside of the page, so it would outlive it unless it is destroyed by
    // hand.
    if (voltageShow) voltageShow->destroy();
    setVeil(false);
}

void GachaDetail::OnBackButtonClick() { gotoPage(Home::GACHA_MENU); }

void GachaDetail::OnChangeValue() {
    const float value = child("Scroll View/Scrollbar Vertical")->get<ScrollBar>()->value();
    // Both ends are ignored until the bar has once stood between them. At 0.4 the flag is set for
    // good; from then on the arrow shows above 0 and disappears at 0.
    isView |= value > 0 && value < 1;
    if (isView) child("Down")->setActive(value > 0);
}

ListOf<L_GACHA_LIST> GachaDetail::getGachaList() { return *ZT_LocalData::loadOrEmpty<L_GACHA_LIST>(); }

Ref<U_STATUS> GachaDetail::getYourUserStatus() { return ZT_User::Status(); }

Ref<U_EVENT_POINT> GachaDetail::getYourEventPoint(int eventId) {
    return ZT_LocalData::loadFirst<U_EVENT_POINT>({{"EVENT_POINT_ID", eventId}});
}

Ref<L_GACHA_LIST> GachaDetail::getGachaEvent(int gachaID) {
    const auto gacha = ZT_LocalData::loadFirst<L_GACHA_LIST>({{"GACHA_ID", gachaID}});
    return gacha ? gacha : make<L_GACHA_LIST>();
}
