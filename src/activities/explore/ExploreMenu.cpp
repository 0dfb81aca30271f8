/*
 * Fills the exploration page with a banner per open place and carries a choice from its button to
 * the server. Entering the page asks for the list; the reply ends in InitLoad, which gives the
 * banners their buttons, and a press goes through onClick to onChoice and its dialog. The choice
 * is kept in ZT_GameMaster (place and side) and in useStamina (cost), and the later steps read it
 * from there, so onChoice has to come before ExecExploreAPI. If stamina is short, the way leads
 * through recovery and back to the same request.
 */
#include "activities/explore/ExploreMenu.h"

#include <algorithm>

#include "activities/explore/ExploreRequests.h"
#include "activities/explore/ExploreWindows.h"
#include "cards/CardScreens.h"
#include "core/PushMng.h"
#include "core/ZT_Clock.h"
#include "core/ZT_CommonText.h"
#include "core/ZT_GameMaster.h"
#include "core/ZT_Sound.h"
#include "data/ZT_LocalData.h"
#include "data/ZT_User.h"
#include "engine/ui/controls/Button.h"
#include "home/HomePages.h"
#include "quest/stamina/StaminaRecovery.h"
#include "ui/widgets/UiParts.h"

REGISTER(ExploreMenu)

namespace {
constexpr char ExploreAssetPath[] = "explore";
constexpr const char* exploreSides[] = {"Left", "Center", "Right"};

struct ExploreChoice {
    Text picture;
    int stamina, value;
    Text description;
};

/// From 0 for the left one.
ExploreChoice choiceOf(const L_EXPLORE_LIST& place, int side) {
    // A side other than 0 or 1 counts as the right one, so callers keep to 0 to 2: the banner loop
    // does so by its bounds, onChoice by checking the type first.
    if (side == 0) return {place.LEFT_BUTTON_ASSET_NAME, place.LEFT_STAMINA_VALUE, place.LEFT_EXPLORE_VALUE, place.LEFT_DESCRIPTION};
    if (side == 1) return {place.CENTER_BUTTON_ASSET_NAME, place.CENTER_STAMINA_VALUE, place.CENTER_EXPLORE_VALUE, place.CENTER_DESCRIPTION};
    return {place.RIGHT_BUTTON_ASSET_NAME, place.RIGHT_STAMINA_VALUE, place.RIGHT_EXPLORE_VALUE, place.RIGHT_DESCRIPTION};
}

void showExplorePicture(const Ref<Object>& place, const Text& name) {
    // If no sprite comes back, the image keeps the one it has.
    if (const Ref<Sprite> picture = UiParts::sprite(name, ExploreAssetPath)) place->get<Image>()->setSprite(picture);
}

/// A button tells what it stands for by the name of the first object below such a child; 0 without one.
int numberBelow(const Object& button, std::string_view holder) {
    // A holder that exists but has no child gives 0 too, and onChoice turns 0 away as a type.
    const Ref<Object> place = button.child(holder);
    return place && place->childCount() > 0 ? numberInName(place->child(0)->name()) : 0;
}
}  // namespace

// --- the places --------------------------------------------------------------------------------------------------------------

void ExploreMenu::onPageStart() {
    CardScreens::setCaptions(&object(), {{"NavigationBar/Text", "ExploreMenuTitleText"}});
    CardScreens::takeFooter(bind(this, &ExploreMenu::OnEndTap));
    connect(GetAssetBundle());
}

Routine ExploreMenu::GetAssetBundle() { return loadBundles({ExploreAssetPath}); }

void ExploreMenu::GetExploreBannerList() { askList<GetExploreMenuAPI>(bind(this, &ExploreMenu::_onGetExploreMenuAPI)); }

void ExploreMenu::_onGetExploreMenuAPI(bool bConnect) {
    if (!bConnect) return;
    home().drawBatch();
    InitLoad();
}

void ExploreMenu::InitLoad() {
    const auto places = getAvailableExploreEvents();
    // The callback holds the list itself, so the places are still there when a row is filled after
    // this method has returned.
    rows().show(BannerPath, int(places->size()),
                [this, places](Object& banner, int index) { ShowExploreBannerAndButtons(banner, *(*places)[index]); });
}

Ref<U_STATUS> ExploreMenu::getYourUserStatus() { return ZT_User::Status(); }

bool ExploreMenu::judgeGachaAvailable(const Text& startDate, const Text& endDate) {
    // The clock is read once, so both bounds are measured against the same moment. A bound that
    // cannot be read is replaced by that moment, and its comparison then holds by equality.
    const DateTime now = ZT_Clock::getServerTime();
    return DateTime::parse(startDate).value_or(now) <= now && now <= DateTime::parse(endDate).value_or(now);
}

Ref<ListOf<L_EXPLORE_LIST>> ExploreMenu::getAvailableExploreEvents() {
    const auto open = make<ListOf<L_EXPLORE_LIST>>();
    for (auto& place : ZT_LocalData::loadData<L_EXPLORE_LIST>())
        if (judgeGachaAvailable(place->START_DATE, place->END_DATE)) open->push_back(place);
    // Stable, so places with the same VIEW_ORDER keep the order in which they are stored.
    std::ranges::stable_sort(*open, {}, [](const Ref<L_EXPLORE_LIST>& place) { return place->VIEW_ORDER; });
    return open;
}

Ref<L_EXPLORE_LIST> ExploreMenu::getExploreMenu(int exploreID) {
    return ZT_LocalData::loadFirst<L_EXPLORE_LIST>({{"EXPLORE_ID", exploreID}});
}

void ExploreMenu::ShowExploreBannerAndButtons(Object& banner, const L_EXPLORE_LIST& place) {
    // Must come before the loop below, which copies this name into the buttons.
    banner.setName(toText(place.EXPLORE_ID));
    showExplorePicture(banner.child("ExploreFrame"), "search_menu_bg");
    showExplorePicture(banner.child("ExploreBannerImage"), place.BANNER_ASSET_NAME);
    showExplorePicture(banner.child("ExploreName"), place.TITLE_ASSET_NAME);
    for (int side = 0; side < 3; ++side) {
        const ExploreChoice choice = choiceOf(place, side);
        const Ref<Object> button = banner.child(Text(exploreSides[side]) + "ExploreButton");
        // Puts an object named after the place below the button's ExploreId, where numberBelow
        // finds it on a press. Place 12 gives a child "12", from which onChoice gets the id back.
        Object::make(banner.name(), button->child("ExploreId"));
        showExplorePicture(button, choice.picture);
        listenTo(button);
        button->get<Button>()->disabledSprite = UiParts::sprite(choice.picture + "_off", ExploreAssetPath);
        CardScreens::setText(button, "Stamina", ZT_CommonText::Get("ExploreValueStamina", choice.stamina));
        CardScreens::setText(button, "Time", ZT_CommonText::Get("ExploreValueTime", choice.value));
    }
}

void ExploreMenu::OnBackButtonClick() {
    if (!isOpen()) return;
    home().playSe_Button(true);
    home().changePage(Home::MY_PAGE);
}

// --- setting out -------------------------------------------------------------------------------------------------------------

void ExploreMenu::listenTo(const Ref<Object>& button) {
    // The button itself is handed on, because onClick decides by its place in the tree and by its
    // name what the press means.
    button->get<Button>()->onClick.add(bind(this, [this, button] { onClick(button.get()); }));
}

// Serves the banners' buttons and the dialog's alike: one with a ZT_WinExplore above it belongs to
// the dialog. While an ExecExploreAPI is queued, presses are dropped, so the same choice is not
// sent twice.
void ExploreMenu::onClick(Object* go) {
    if (!go || !isOpen() || ZT_ApiMng::isQueued("ExecExploreAPI")) return;
    const Ref<ZT_WinExplore> window = go->getAbove<ZT_WinExplore>();
    if (!window) return onChoice(*go);
    // CloseDialog does nothing until the window is fully shown. Without this check the request
    // could go out while the dialog stays open.
    if (!window->isFullyShown()) return;
    window->CloseDialog();
    // These are the names that `offer` gave to the buttons. What is neither of the two is
    // "Explore" with a side, the button that sets out.
    if (go->name() == "ExplorePointShort") OpenStaminaLackWindow();
    else if (go->name() != "Cancel") ExecExploreAPI();
}

void ExploreMenu::onChoice(Object& button) {
    ZT_GameMaster& master = ZT_GameMaster::getInstance();
    const int type = numberBelow(button, "ExploreType");
    const Ref<L_EXPLORE_LIST> place = getExploreMenu(numberBelow(button, "ExploreId"));
    // All refusals come before the first assignment, so a press that leads nowhere leaves the
    // earlier choice whole.
    if (!place || type < 1 || type > 3 || ZT_WindowMng::isDrawWindow()) return;
    ZT_Sound::playClick();
    master.exploreId = place->EXPLORE_ID;
    master.exploreType = type;
    useStamina = choiceOf(*place, type - 1).stamina;
    const Ref<U_STATUS> status = getYourUserStatus();
    // With a cost of 30 and stamina 20, a maximum of 50 gives 3 and a maximum of 25 gives 6. For
    // the centre (type 2) that makes 5, CenterExplorePointShort, or 8, CenterExploreStaminaShort.
    const int lack = status->STM >= useStamina ? 0 : status->STM_MAX >= useStamina ? 3 : 6;
    ShowExploreDetailWindow(DialogType(type + lack), *place);
}

void ExploreMenu::ShowExploreDetailWindow(DialogType type, const L_EXPLORE_LIST& place) {
    using namespace ZT_WindowMng;
    if (const Ref<Object> window = getWindow(addLoadPrefab(CHANGE, "Win_Explore", COMMON_PREFAB_PATH, {})))
        setTextToLabelAndEventToButtons(place, *window, type);
}

void ExploreMenu::setTextToLabelAndEventToButtons(const L_EXPLORE_LIST& place, Object& parentObj, DialogType type) {
    using ZT_CommonText::Get;
    // The button's parent is the group for one or for two buttons, so switching it on picks the
    // layout. The new name is what onClick goes by later.
    const auto offer = [&](std::string_view path, const char* labelId, const Text& name) {
        const Ref<Object> button = parentObj.child(path);
        button->parent()->setActive(true);
        button->setName(name);
        CardScreens::setText(button, "Text", Get(labelId));
        listenTo(button);
    };
    // Undoes the sum made in onChoice: 2, 5 and 8 all give 1, the centre.
    const int side = (int(type) - 1) % 3, stamina = ZT_User::GetUserStamina();
    // Rests on the order of DialogType, as does the test for StaminaShort below: 1 to 3 are
    // enough, 4 to 6 short for now, 7 to 9 out of reach.
    const bool isEnough = type <= DialogType::RightExploreEnough;
    // The last line shows stamina before and after, such as 50→20 for a cost of 30. It is built in
    // all cases but shown only if there is enough, so a negative rest is not seen.
    const Text details = format("{0}\n{1}\n{2}\n{3}→{4}", place.EXPLORE_NAME, choiceOf(place, side).description, Get("Explore_DialogStamina"),
                                stamina, stamina - useStamina);
    CardScreens::setText(&parentObj, "Title/Text", place.EXPLORE_NAME);
    CardScreens::setText(&parentObj, "Body/Text", isEnough ? details : Get("Explore_YouDontHaveEnoughStamina"));
    // Even full stamina would not cover the cost, so recovery is not offered and cancelling is the
    // one way on.
    if (type >= DialogType::LeftExploreStaminaShort) return offer("1Button/CenterBtn", "Explore_Cancel", "Cancel");
    offer("2Button/LeftBtn", "Explore_Cancel", "Cancel");
    if (isEnough) offer("2Button/RightBtn", "Explore_Exec", Text("Explore") + exploreSides[side]);
    else offer("2Button/RightBtn", "Explore_GetStamina", "ExplorePointShort");
}

Routine ExploreMenu::OpenStaminaLackWindow() {
    using ZT_CommonText::Get;
    // onClick has just told the detail window to close. The next dialog waits until no window is
    // drawn any more.
    co_await until([] { return !ZT_WindowMng::isDrawWindow(); });
    if (ZT_User::GetUserStone() < 1) {
        const WinParams buttons{{ZT_WindowMng::KEY_C_BTN, Get("Cancel")}};
        co_return _createErrorDialog("Win_Stm_Lack_Shop", Get("Message_NonStamina"), Get("Message_QuestNozaCoin", 0), ZT_WindowMng::ONE, buttons);
    }
    if (co_await StaminaRecovery::ask(*this) == StaminaRecovery::WANTED) RecoveryUserStaminaAPI();
}

Routine ExploreMenu::RecoveryUserStaminaAPI() {
    co_await StaminaRecovery::recover(*this);
    home().UpdateUserStatus();
    // The stamina is compared again instead of being taken for granted: with a cost of 30 and 25
    // after the recovery, nothing is sent and the player stays on the page.
    if (ZT_User::GetUserStamina() >= useStamina) ExecExploreAPI();
}

void ExploreMenu::_createErrorDialog(const Text& name, const Text& title, const Text& message, ZT_WindowMng::E_BTN_TYPE type,
                                     const WinParams& buttons) {
    using namespace ZT_WindowMng;
    WinParams params{{KEY_TITLE, title}, {KEY_MESSAGE, message}};
    for (auto& [key, value] : buttons) params.set(key, value);
    const OnButtonClick onButton = bind(this, &ExploreMenu::onWindowClick);
    // One handler serves all four buttons, since onWindowClick looks at the window's name and not
    // at the button.
    addCommonPrefab(CHANGE, name, params, type, {onButton, onButton, onButton, onButton});
}

void ExploreMenu::onWindowClick(const Ref<Object>& go, ZT_WindowMng::E_BTN_TYPE) {
    ZT_WindowMng::closeWindow(0);
    if (go && go->name() == "Explore_TimeOver") home().changePage(Home::EXPLORE_MENU);
}

/// The reminder is planned also if the player has left the page meanwhile.
void ExploreMenu::ExecExploreAPI() {
    const ZT_GameMaster& master = ZT_GameMaster::getInstance();
    // Bound to home() and not to the page, so that the answer still arrives when the page is gone;
    // the page's own part is therefore tested first. planReminder can run without it because it is
    // static and reads the U_EXPLORE that the reply has stored.
    const auto onAnswer = [page = Ref<ExploreMenu>(this)](bool bConnect) {
        if (bConnect) planReminder();
        if (page) page->_onExecExploreAPI(bConnect);
    };
    ZT_ApiMng::send(make<::ExecExploreAPI>(master.exploreId, master.exploreType, bind(&home(), onAnswer)));
}

void ExploreMenu::_onExecExploreAPI(bool bConnect) {
    // After a failure the page stays as it is, and the choice can be made again.
    if (!bConnect) return;
    home().UpdateUserStatus();
    home().changePage(Home::MY_PAGE);
}

void ExploreMenu::planReminder() {
    const Ref<PushMng> push = Object::findActive<PushMng>();
    const auto run = ZT_LocalData::loadFirst<U_EXPLORE>({{"IS_CLEAR", 0}});
    // Without a running exploration this returns before the cancelling below, so a reminder
    // planned earlier is left alone.
    if (!push || !run) return;
    // An end that cannot be read counts as time stamp 0, which is long past: the old reminder is
    // then cancelled and no new one planned.
    const DateTime end = ZT_Clock::getDateTimeFromTimeStamp(readLong(run->EXPLORE_END_DATE).value_or(0));
    const TimeSpan delay = end - ZT_Clock::getServerTime();
    // Cancelled before the delay is tested, so that an outdated reminder goes even if no new one
    // follows, and a new one does not come on top of it.
    push->OnLocalNotificationCancel(ZT_Def::EXPLORE);
    if (delay <= TimeSpan()) return;
    push->OnLocalNotification(ZT_Def::EXPLORE, ZT_CommonText::Get("LocalPushTag_ExploreComplete"),
                              ZT_CommonText::Get("LocalPushMessage_ExploreComplete"), delay);
}
