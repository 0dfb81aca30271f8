/*
 * Fills the entrance page in a fixed order: asset bundles first, then the server's list of draws,
 * then one banner for each available row and the ticker of finds. A tap on a banner leaves the
 * chosen draw in `ZT_GameMaster` and changes the page, so the next page reads its choice from
 * there. The arrows beside the list follow the scroll bar.
 */
#include "gacha/menu/GachaMenu.h"

#include "cards/CardScreens.h"
#include "core/ZT_GameMaster.h"
#include "data/records/Gains.h"
#include "engine/assets/Template.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/ScrollBar.h"
#include "gacha/GachaRequests.h"
#include "gacha/GachaScreens.h"
#include "gacha/menu/GachaReport.h"
#include "home/HomePages.h"
#include "ui/guidance/ZT_Navigation.h"
#include "ui/widgets/ZT_ImageLoader.h"

REGISTER(GachaMenu)

namespace {
constexpr int boxGachaMenu = 1;  // of GACHA_TYPE
}

Routine GachaMenu::_load() {
    const std::vector<Text> bundles{"gacha_menu", GachaScreens::GachaAssetPath};
    co_await loadBundles(bundles);
    co_await GetGachaBannerList();
}

Routine GachaMenu::GetGachaBannerList() {
    co_await ZT_ApiMng::answer<GetGachaMenuAPI>(this);
    home().drawBatch();
    InitLoad();
}

void GachaMenu::InitLoad() {
    GachaScreens::dressPage(object());
    for (auto& menu : GachaScreens::getAvailableGachaEvents(*ZT_LocalData::loadOrEmpty<L_GACHA_MENU>(), &L_GACHA_MENU::ORDER_NUM))
        ShowGachaBannerAndButtons(menu);
    child("GachaReport")->get<GachaReport>()->Setup();
}

void GachaMenu::onPageIn() {
    child("Down")->setActive(true);
    if (!isLeaving()) ZT_Navigation::drawInfomation("GachaTypeSelection", "", "1", false);
}

void GachaMenu::ShowGachaBannerAndButtons(const Ref<L_GACHA_MENU>& menu) {
    const Ref<Object> banner = instantiate(Text(GachaScreens::prefabs) + "GachaBannerContent", child("Scroll View/Content"));
    banner->setName(toText(menu->GACHA_ID));
    banner->get<ZT_ImageLoader>()->setup_assetBundle(menu->ASSET_PATH, menu->ASSET_NAME);
    // The lambda holds its own reference to `menu`, so the row outlives the list that `InitLoad`
    // walks through.
    banner->get<Button>()->onClick.add(bind(this, [this, menu] { _onClick(*menu); }));
}

void GachaMenu::_onClick(const L_GACHA_MENU& menu) {
    if (!canTap()) return;
    ZT_GameMaster& master = ZT_GameMaster::getInstance();
    // Written before the page change, so that the page which opens already finds them.
    master.gachaId = menu.GACHA_ID;
    master.specialType = menu.SPECIAL_TYPE;
    gotoPage(menu.GACHA_TYPE == boxGachaMenu ? Home::BOX_GACHA_DETAIL : Home::GACHA_DETAIL);
}

void GachaMenu::OnBackButtonClick() { gotoPage(Home::MY_PAGE); }

void GachaMenu::GachaNotesButtonClick() {
    using namespace ZT_WindowMng;
    if (!canTap()) return;
    home().playSe_Button(true);
    CardScreens::setCaptions(getWindow(addLoadPrefab(CHANGE, "Win_GachaNotes", COMMON_PREFAB_PATH, {})),
                             {{"Title", "GachaNotesTitle"}, {"Message", "Gacha_Notes"}, {"Button/CenterButton", "CloseButtonText"}});
}

void GachaMenu::OnChangeValue() {
    const float value = child("Scroll View/Scrollbar Vertical")->get<ScrollBar>()->value();
    // Stays true once the bar has stood strictly between its ends; until then a reported 0 or 1
    // leaves the arrows as they are. The top is 1: at 0.4 both arrows show, at 1 only "Down", at 0
    // only "UP".
    isView |= value > 0 && value < 1;
    if (!isView) return;
    child("UP")->setActive(value < 1);
    child("Down")->setActive(value > 0);
}
