/*
 * Lists the player's items or event points and sends a press on a row's button to a browser, a web
 * view or another page. Event points are turned into L_ITEM_LIST first, so one set of methods
 * draws and follows both. The chosen tab outlives the page in ZT_GameMaster: reload writes it
 * there and changes to this same page, and InitializeScene reads it back before asking for the
 * list.
 */
#include "activities/items/ItemList.h"

#include "cards/CardScreens.h"
#include "cards/rewards/RewardIcon.h"
#include "core/ZT_CommonText.h"
#include "core/ZT_GameMaster.h"
#include "core/ZT_Sound.h"
#include "data/ZT_LocalData.h"
#include "data/records/Gains.h"
#include "engine/app/Device.h"
#include "engine/base/DateTime.h"
#include "engine/ui/controls/Button.h"
#include "home/HomePages.h"
#include "home/HomeRequests.h"

REGISTER(ItemList)

namespace {
constexpr char eventPointBundle[] = "eventpoint";

/// Both tabs show the same things of a row.
Ref<L_ITEM_LIST> asItem(const L_EVENT_POINT& point) {
    // Built anew on each call, so changes to the result do not reach the stored event point.
    const auto item = make<L_ITEM_LIST>();
    item->ITEM_ID = point.EVENT_POINT_ID;
    item->ITEM_NAME = point.EVENT_POINT_NAME;
    item->NUM = point.TOTAL;
    // Event points may come without a unit and are then counted with the general one.
    item->UNIT = point.UNIT.empty() ? Text("個") : point.UNIT;
    item->ASSET_PATH = eventPointBundle;
    item->ASSET_NAME = point.ASSET_NAME;
    item->BUTTON_START_DATE = point.BUTTON_START_DATE;
    item->BUTTON_END_DATE = point.BUTTON_END_DATE;
    item->MOVE_TYPE = point.MOVE_TYPE;
    item->MOVE_LABEL = point.MOVE_LABEL;
    item->MOVE_VALUE = point.MOVE_VALUE;
    return item;
}

/// By the date of the reply, not by the running clock.
bool hasButtons(const L_ITEM_LIST& item) {
    const auto start = DateTime::parse(item.BUTTON_START_DATE), end = DateTime::parse(item.BUTTON_END_DATE);
    const auto now = DateTime::parse(ZT_GameMaster::getInstance().sEventPointNowDate);
    // All three dates must be readable, and both ends are excluded: with a start of 10:00 and a
    // reply dated 10:00 there are no buttons yet. An item without a label has none either, which
    // lets fillRow use the first label.
    return start && end && now && *start < *now && *now < *end && !item.MOVE_LABEL.empty();
}
}  // namespace

void ItemList::onPageStart() {
    CardScreens::setCaptions(&object(), {{"NavigationBar/Text", "Title_EventPoint"}});
    connect(loadBundles({eventPointBundle}));
}

void ItemList::InitializeScene() {
    // Read before changeTab and the request, which both depend on it.
    itemType = ZT_GameMaster::getInstance().eItemEventType;
    changeTab();
    askList<GetEventPointListAPI>(bind(this, &ItemList::_onGetEventPointListAPI), int(itemType));
}

void ItemList::changeTab() { showTab(itemType == E_ITEM_TYPES::EventPoint ? "event" : "normal"); }

void ItemList::_onGetEventPointListAPI(bool success) {
    if (success) createItems();
}

Ref<ListOf<L_ITEM_LIST>> ItemList::storedItems() const {
    const auto items = make<ListOf<L_ITEM_LIST>>();
    if (itemType == E_ITEM_TYPES::EventPoint)
        for (auto& point : ZT_LocalData::loadData<L_EVENT_POINT>()) items->push_back(asItem(*point));
    else
        for (auto& item : ZT_LocalData::loadData<L_ITEM_LIST>()) items->push_back(item);
    return items;
}

void ItemList::createItems() {
    const auto items = storedItems();
    // The callback keeps the list alive for rows that are filled after this method has returned.
    rows().show(ItemPrefabPath, int(items->size()), [this, items](Object& row, int index) {
        row.setName("Item" + toText(index));
        fillRow(row, *(*items)[index]);
    });
}

void ItemList::fillRow(Object& row, const L_ITEM_LIST& item) {
    CardScreens::setText(&row, "Title/Text", item.ITEM_NAME);
    CardScreens::setText(&row, "Quantity/Text", format("{0:#,0}{1}", item.NUM, item.UNIT));
    RewardIcon::show(row.child("ItemImg"), item);
    // Without buttons the row keeps them in the state it came with.
    if (!hasButtons(item)) return;

    const std::vector<Text> labels = split(item.MOVE_LABEL, ","), values = split(item.MOVE_VALUE, ",");
    const auto offer = [&](const char* name, size_t index) {
        const Ref<Object> button = row.child(name);
        button->setActive(true);
        CardScreens::setText(button, "Text", labels[index]);
        button->get<Button>()->onClick.add(
            bind(this, [this, id = item.ITEM_ID, value = index < values.size() ? values[index] : Text("")] { OnClickTryButton(id, value); }));
    };
    // Two buttons need two labels and two values. "A,B" with "x,y" puts A on ExtentionBtn and B on
    // DetailBtn; "A,B" with "x" alone shows just A, on DetailBtn.
    const bool hasTwo = labels.size() > 1 && values.size() > 1;
    if (hasTwo) offer("ExtentionBtn", 0);
    offer("DetailBtn", hasTwo ? 1 : 0);
}

void ItemList::OnClickTryButton(int itemId, const Text& sMoveValue) {
    using enum TryLink::Kind;
    if (!isOpen()) return;
    ZT_Sound::playClick();
    // Looked up again by its id in the tab's current table. If it is no longer there, the kind is
    // None and the press ends without effect.
    const Ref<L_ITEM_LIST> item = storedItems()->find(&L_ITEM_LIST::ITEM_ID, itemId);
    switch (item ? TryLink::Kind(item->MOVE_TYPE) : None) {
        case Browser:
        case BrowserClear:
        case WebViewClear: Device::browser->open(TryLink::joined(sMoveValue)); break;
        case WebView:
        case InAppBrowser:
            if (!ZT_WindowMng::isDrawWindow()) TryLink::openWebView(TryLink::joined(sMoveValue));
            break;
        case InAppBrowserWithParam: return TryLink::openWebView(TryLink::filled(sMoveValue));
        case AppScene:
            if (sMoveValue == "GachaTicket" || sMoveValue == "LimitedGachaTicket") {
                // Left in ZT_GameMaster before the page changes, as changePage itself carries no
                // item.
                ZT_GameMaster::getInstance().nLimitedGachaTicketItemId = itemId;
                return home().changePage(Home::LIMITED_GACHA_TICKET_LIST);
            }
            // A name that openScreen does not accept leads to the quests instead, so the button is
            // not dead.
            if (!TryLink::openScreen(home(), sMoveValue)) TryLink::openQuests(home(), false);
            break;
        case EventQuest: return TryLink::openQuests(home(), true);
        case FanGroup: return Device::fanGroup->open();
        default: break;
    }
}

void ItemList::OnBackButtonClick() {
    // Ignores a second press once the way to MY_PAGE has begun, but lets the first overrule a
    // change to another page.
    if (home().getNextPage() == Home::MY_PAGE) return;
    ZT_Sound::playClick();
    home().changePage(Home::MY_PAGE);
}

void ItemList::OnOptionButtonClick(int nNextItemEventType) {
    if (!isOpen()) return;
    ZT_Sound::playClick();
    // A number other than 0 and 1 keeps the current tab, and the page is merely loaded again.
    if (nNextItemEventType == 0 || nNextItemEventType == 1) itemType = E_ITEM_TYPES(nNextItemEventType);
    reload();
}

void ItemList::reload() {
    if (isLeaving()) return;
    // Must come before changePage, since InitializeScene takes the tab from here.
    ZT_GameMaster::getInstance().eItemEventType = itemType;
    home().changePage(Home::ITEM_LIST);
}
