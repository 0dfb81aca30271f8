/*
 * Shows one tab of the exchange, either as banners of groups or as offers. On entry the page
 * copies tab and list type from ZT_GameMaster, sends the matching request and, once that succeeds,
 * fills its rows from ZT_LocalData. Tabs, banners and the back button write the next choice to
 * ZT_GameMaster and ask for the page again, so the members here go on describing what is on
 * screen. The scroll positions live in ZT_GameMaster as well, one for each tab, and so outlast the
 * page.
 */
#include "activities/exchange/Exchange.h"

#include "activities/exchange/ExchangeBannerComponent.h"
#include "activities/exchange/ExchangeItemComponent.h"
#include "activities/exchange/ExchangeRequests.h"
#include "core/ZT_CommonText.h"
#include "core/ZT_GameMaster.h"
#include "core/ZT_Sound.h"
#include "data/ZT_LocalData.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/ScrollView.h"
#include "home/HomePages.h"

REGISTER(Exchange)

void Exchange::onPageStart() {
    connect(loadBundles({MaterialAssetPath, EventPointAssetPath, EventBanner::BannerAssetPath}));
}

void Exchange::InitializeScene() {
    const ZT_GameMaster& master = ZT_GameMaster::getInstance();
    eventType = master.eExchangeEventType;
    // A tap on the daily tab leaves Banner on the blackboard, but that tab has no banners, so its
    // list type is set here.
    listType = eventType == ExchangeEventType::Daily ? ExchangeListType::Item : master.eExchangeListType;
    changeTab();
    if (listType == ExchangeListType::Banner)
        askList<GetExchangeGroupListAPI>(bind(this, &Exchange::_onGetExchangeGroupListAPI), int(eventType));
    else
        askList<GetExchangeListAPI>(bind(this, &Exchange::_onGetExchangeListAPI), int(eventType), master.nExchangeBannerId);
}

void Exchange::changeTab() {
    const Text tab = eventType == ExchangeEventType::Daily ? "daily" : eventType == ExchangeEventType::Event ? "event" : "normal";
    showTab(tab);
    // The lit tab can be tapped only above a group's offers, where it reopens the same tab as
    // banners.
    child("TabContainer/Tab/" + tab + "_on")->get<Button>()->setInteractable(showsGroup());  // back to the banners
}

float& Exchange::scrollValue() const {
    ZT_GameMaster& master = ZT_GameMaster::getInstance();
    if (eventType == ExchangeEventType::Daily) return master.fExchangeDailyScrollValue;
    return eventType == ExchangeEventType::Event ? master.fExchangeEventScrollValue : master.fExchangeNormalScrollValue;
}

// Clamped, so that a position beyond either end of the list is not carried over to the next page.
void Exchange::keepScrollValue() { scrollValue() = std::clamp(child("ScrollView")->get<ScrollView>()->verticalPosition(), 0.f, 1.f); }

void Exchange::_onGetExchangeGroupListAPI(bool success) {
    if (!success) return;
    const auto groups = ZT_LocalData::loadOrEmpty<L_EXCHANGE_EVENT_GROUP>();
    if (groups->empty()) return showEmptyNotice(ZT_CommonText::Get("Message_NoExchangeItem"));
    // The callback holds its own reference to the list, which keeps the records alive for as long
    // as rows may be filled.
    const auto fill = [groups](Object& banner, int index) {
        banner.setName("ExchangeBanner" + toText(index));
        banner.get<ExchangeBannerComponent>()->Init((*groups)[index]);
    };
    rows().spacing = 0;
    rows().show("Graphics/Home/Prefab/ExchangeBannerNode", int(groups->size()), fill);
    setBannerScrollValue();
}

void Exchange::_onGetExchangeListAPI(bool success) {
    if (!success) return;
    const auto offers = ZT_LocalData::loadOrEmpty<L_EXCHANGE>();
    const auto items = ZT_LocalData::loadOrEmpty<L_EXCHANGE_ITEM>();
    if (offers->empty() || items->empty()) return showEmptyNotice(ZT_CommonText::Get("Message_NoExchangeItem"));
    const auto fill = [offers, items](Object& row, int index) {
        const Ref<L_EXCHANGE> offer = (*offers)[index];
        const auto own = make<ListOf<L_EXCHANGE_ITEM>>();
        // The items of all offers come in one table. Each row gets those with its own EXCHANGE_ID,
        // in table order, and that order decides which cost and reward the row shows.
        for (auto& item : items)
            if (item->EXCHANGE_ID == offer->EXCHANGE_ID) own->push_back(item);
        row.setName("ExchangeItem" + toText(index));
        row.get<ExchangeItemComponent>()->Init(offer, own);
    };
    rows().show("Graphics/Home/Prefab/ExchangeItemNode", int(offers->size()), fill);
    // Scrolling comes last, as the position refers to the rows just handed over.
    setBannerScrollValue();
}

void Exchange::reload() {
    if (!isLeaving()) home().changePage(Home::EXCHANGE);
}

/// What this page shows stays as it is until it has gone.
void Exchange::reopen(ExchangeEventType eEventType, ExchangeListType eListType) {
    ZT_GameMaster::getInstance().eExchangeEventType = eEventType;
    ZT_GameMaster::getInstance().eExchangeListType = eListType;
    reload();
}

void Exchange::changeListType() {
    if (isOpen()) reopen(eventType, listType == ExchangeListType::Banner ? ExchangeListType::Item : ExchangeListType::Banner);
}

void Exchange::OnOptionButtonClick(int nNextExchangeEventType) {
    if (!isOpen()) return;
    ZT_Sound::playClick();
    // A number outside the range of tabs reopens the current tab as banners.
    const bool isTab = nNextExchangeEventType >= 0 && nNextExchangeEventType <= int(ExchangeEventType::Normal);
    reopen(isTab ? ExchangeEventType(nNextExchangeEventType) : eventType, ExchangeListType::Banner);
}

/// It overrules a change of tab that is under way, but no step to a group's offers, nor any from there.
void Exchange::OnBackButtonClick() {
    if (home().getNextPage() == Home::MY_PAGE) return;
    // On the way from banners to offers listType still says Banner while the blackboard already
    // says Item. The second test catches this, and changeListType then acts only if the page is
    // open.
    if (showsGroup() || ZT_GameMaster::getInstance().eExchangeListType == ExchangeListType::Item) return changeListType();
    ZT_Sound::playClick();
    home().changePage(Home::MY_PAGE);
}
