/*
 * Builds the Home scene from its template and plays it frame by frame: stamina that grows with
 * time, a forced refresh when newer tables are wanted, and a whole entry against a local server
 * with a walk through the pages. The fixture sets the clock to a known noon, and settings are
 * handed over through set. A test prepares the data that the scene looks at on entry first and
 * calls open afterwards; home is empty until then.
 */
#include "home/HomePages.h"

#include <chrono>
#include <cmath>
#include <thread>

#include "../ui/Client.h"
#include "core/AudioMng.h"
#include "core/ZT_Loading.h"
#include "data/records/Battle.h"
#include "data/records/Social.h"
#include "data/records/System.h"
#include "engine/base/Preferences.h"
#include "engine/object/Time.h"
#include "engine/ui/Label.h"
#include "engine/ui/controls/Button.h"
#include "net/LocalServer.h"
#include "net/ZT_ApiAssetMng.h"
#include "net/ZT_ApiMng.h"
#include "title/StartRequests.h"

namespace {
class HomeScene : public Client {
protected:
    void SetUp() override {
        Client::SetUp();
        ASSERT_EQ(Settings::read(App::folder() + "ringdeck.conf", {}), "");
        AudioMng::init();
        ZT_Loading::init();
        ZT_GameMaster::getInstance().sMasterManagementNowDate = "2020-04-01 12:00:00";
        ZT_Clock::setClock(now);
    }
    void TearDown() override {
        // A test that ends early on a failed assertion may leave requests under way; they are
        // dropped before the client is taken down.
        ZT_ApiMng::cancelConnect_all();
        Client::TearDown();
    }

    // Rows pile up in the list, and the whole list is handed over again each time. A key set twice
    // is there twice, and the tests count on the later row to win.
    void set(const char* key, const char* value) {
        auto row = make<M_SETTING>();
        row->SETTING_KEY = key;
        row->SETTING_VALUE = value;
        settings->push_back(row);
        ZT_CommonSetting::setSettingDic(settings);
    }
    void open() {
        // The cameras are made by name beforehand, so that they are there when the scene is
        // instantiated.
        for (const char* name : {"Back_Camera", "UI_Camera"}) Object::make(name);
        Resources::load<Template>("Scenes/Home")->instantiate();
        home = Object::findActive<Home>();
        step();
    }
    Ref<Object> header(std::string_view path) { return Object::find("UI_Canvas")->child("Layout/Header/" + Text(path)); }

    const DateTime now{2020, 4, 1, 12};
    Ref<ListOf<M_SETTING>> settings = make<ListOf<M_SETTING>>();
    Ref<Home> home;
};
}  // namespace

TEST_F(HomeScene, StaminaGrowsBackByWholePoints) {
    set("STM_HEAL_MINUTE", "5");
    set("STAMINA_MAX_LIMIT", "999");
    open();
    // One status as it was stored, with what the header should show for it. The last field tells
    // by how many minutes STM_HEAL_DATE should have moved on.
    struct Case {
        int stamina, minutesSince;       // the last point
        const char *value, *countdown;  // empty: hidden
        int minutesCounted;
    };
    // A point takes 5 minutes. With 12 minutes gone, 10 becomes 12, 10 minutes are used up and the
    // remaining 2 leave 03:00 to wait. At 49 of 50 only one of four possible points fits, so just
    // 5 minutes count. A full or overfull bar neither grows nor shrinks, and a last point 3
    // minutes in the future gives nothing and shows a full 05:00.
    for (const Case& it : {Case{10, 4, "10/50", "01:00", 0}, {10, 12, "12/50", "03:00", 10}, {49, 20, "50/50", "", 5},
                           {50, 20, "50/50", "", 0}, {60, 20, "60/50", "", 0}, {10, -3, "10/50", "05:00", 0}}) {
        while (Time::real() - std::floor(Time::real()) > 0.1) step();  // a fresh second
        auto status = make<U_STATUS>();
        status->USER_ID = 1;
        status->STM = it.stamina;
        status->STM_MAX = 50;
        // The starting time is kept apart, since the scene moves the stored one on.
        const int last = status->STM_HEAL_DATE = int(ZT_Clock::getTimeStampFromDateTime(ZT_Clock::getServerTimeFever())) - it.minutesSince * 60;
        ZT_User::SetU_Status(status);
        home->changePage(Home::MY_PAGE);
        // Begun in the first tenth of a second, this wait ends before the next second starts, so
        // the countdown can be compared exactly.
        wait(0.6);
        EXPECT_EQ(header("StaminaBar/Value")->get<Label>()->text(), it.value);
        Ref<Object> countdown = header("StaminaBar/RecoveryTime");
        // A hidden label may still hold an old text, so it is read as empty.
        EXPECT_EQ(countdown->active() ? countdown->get<Label>()->text() : Text(), it.countdown) << it.value;
        // Only minutes that became points are added to the date; the rest, 2 minutes in the second
        // case, goes on counting towards the next point.
        EXPECT_EQ(ZT_LocalData::loadData<U_STATUS>()->front()->STM_HEAL_DATE - last, it.minutesCounted * 60) << it.value;
    }
}

TEST_F(HomeScene, OldTablesSendThePlayerBackOnce) {
    auto status = make<U_STATUS>();
    status->USER_ID = 1;
    status->IS_TUTORIAL_DONE = 1;
    ZT_User::SetU_Status(status);
    open();
    EXPECT_FALSE(home->checkForceRefresh()) << "nothing is wanted";
    // The cases build on each other: a wanted date is compared with the last one that was acted
    // on, so the same date again or an earlier one does nothing. The clock plays no part, as the
    // last date lies a day ahead of it and still counts. A text that is no date is passed over.
    for (auto [wanted, isWanted] : {std::pair{"soon", false}, {"2020-04-01 10:00:00", true}, {"2020-04-01 10:00:00", false},
                                    {"2020-03-31 10:00:00", false}, {"2020-04-02 10:00:00", true}}) {
        set("CLIENT_DATA_REFRESH_TRIGGER_DATE", wanted);
        EXPECT_EQ(home->checkForceRefresh(), isWanted) << wanted;
        EXPECT_EQ(isShown("Win_ForceRefresh"), isWanted) << wanted;
        // A window left open would make the next case look as if it had been asked too.
        ZT_WindowMng::removeAll();
    }
    EXPECT_EQ(ZT_LocalData::loadData<U_STATUS>()->front()->USER_ID, 1) << "the account stays";
}

/// A whole entry with the server: an unfinished match is given up, and every way back leads to the page above.
TEST_F(HomeScene, OpensAndKeepsTheWayBack) {
    LocalServer::start();
    ZT_Config::getInstance().sVersion = "1.0.0";
    bool isDone = false;
    Tracked listener;
    // Drives both request queues, the loading display and the scene until the condition holds. The
    // limit of 60000 frames keeps a lost answer from hanging the test; the condition is then asked
    // once more and gives false.
    auto run = [&](auto isOver) {
        for (int frames = 0; frames < 60000 && !isOver(); ++frames) {
            ZT_ApiMng::update();
            ZT_ApiAssetMng::update();
            ZT_Loading::update();
            step();
            for (int waited = 0; waited < 33 && Frame::workUnderWay(); ++waited)  // else a busy machine's server seems to stall
                std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        return isOver();
    };
    const ZT_ApiBase::OnSuccess done(&listener, [&](bool success) { isDone = success; });
    ZT_ApiMng::send(make<GetDomainServerAPI>("1.0.0", done));
    ASSERT_TRUE(run([&] { return isDone; }));
    // Without this the next wait would end at once on the success of the first request.
    isDone = false;
    ZT_ApiMng::send(make<CreateUserAPI>("1.0.0", done));
    ASSERT_TRUE(run([&] { return isDone; }));
    // Requests carry these two as USER_ID and UUID, so the new account must be copied into the
    // configuration before the scene sends any.
    ZT_Config::getInstance().sUserId = toText(ZT_User::Status()->USER_ID);
    ZT_Config::getInstance().sUuId = ZT_User::Status()->UUID;
    ZT_User::Status()->IS_TUTORIAL_DONE = 1;  // or the scene would leave for the first lesson
    // The flag was changed only in memory, so the status is stored again.
    ZT_LocalData::saveData(ZT_User::Status());

    // This stored row is the unfinished match. It has to be there before the scene opens, since it
    // brings up the window that asks about resuming.
    auto match = make<L_TEMP_PVP_STATUS>();
    match->IS_PLAYING = 1;
    ZT_LocalData::saveData(match);
    auto covers = make<ListOf<M_HOME_UNDER_ICON>>();
    struct Cover {
        int place;
        const char *start, *end, *picture;
    };
    // Only the second row should cover an icon: it began in 2010, and an end that is no date sets
    // no limit. The first ended long ago, the third names a picture that does not exist, and the
    // fourth has a place that belongs to none of the icons checked below.
    for (const Cover& it : {Cover{1, "", "2010-01-31 00:00:00", "bg_PowerUp"}, {2, "2010-01-01 00:00:00", "always", "bg_PowerUp"},
                            {4, "", "", "Missing"}, {9, "", "", "bg_PowerUp"}}) {
        auto row = make<M_HOME_UNDER_ICON>();
        row->POSITION_ID = it.place;
        row->ASSET_PATH = "UiParts";
        row->ASSET_NAME = it.picture;
        row->DIST_START_TIME = it.start;
        row->DISP_END_TIME = it.end;
        covers->push_back(row);
    }
    ZT_LocalData::saveData(covers);
    auto tutorial = make<U_TUTORIAL>();
    tutorial->ENABLE = 1;  // seen
    data.dicU_Tutorial->set("100", tutorial);
    open();
    ASSERT_TRUE(run([&] { return isShown("Win_Resume_Pvp"); }));
    wait();
    // The left button gives the match up, after which its row must be gone from local storage.
    Object::find("Win_Resume_Pvp")->child("Button/LeftButton/Button")->get<Button>()->click();
    ASSERT_TRUE(run([&] { return home->isPageDrawComplete(); }));
    EXPECT_FALSE(ZT_LocalData::loadData<L_TEMP_PVP_STATUS>());
    for (auto [icon, isCovered] : {std::pair{"HomeIcon", false}, {"QuestIcon", true}, {"GachaIcon", false}})
        EXPECT_EQ(bool(Object::find(icon)->child("cover")), isCovered) << icon;

    // NONE stands for the way back. The result is the page that is active once drawing is over,
    // which may differ from the one asked for.
    auto go = [&](Home::E_PAGE page) {
        page == Home::NONE ? home->prevPage() : home->changePage(page);
        EXPECT_TRUE(run([&] { return home->isPageDrawComplete(); }));
        return home->getActivePage();
    };
    // Back leads to the page above, not to the one seen before: from CARD_BOX_EXPAND to CARD_MENU
    // although FRIEND_SEARCH came in between, and from MISSION_LIST to MY_PAGE although
    // FRIEND_MENU was open. On MY_PAGE itself, back stays there, and HELP also ends there.
    for (auto [page, arrival] : {std::pair{Home::NONE, Home::MY_PAGE}, {Home::CARD_MENU, Home::CARD_MENU}, {Home::FRIEND_SEARCH, Home::FRIEND_SEARCH},
                                 {Home::CARD_BOX_EXPAND, Home::CARD_BOX_EXPAND}, {Home::NONE, Home::CARD_MENU}, {Home::NONE, Home::MY_PAGE},
                                 {Home::FRIEND_MENU, Home::FRIEND_MENU}, {Home::MISSION_LIST, Home::MISSION_LIST}, {Home::NONE, Home::MY_PAGE},
                                 {Home::CARD_MENU, Home::CARD_MENU}, {Home::HELP, Home::MY_PAGE}}) {
        EXPECT_EQ(go(page), arrival);
        EXPECT_EQ(bool(Object::find("Header/Lv")), Home::pageInfo(arrival).bHeader);
    }

    // The search includes hidden objects, as the stand need not be visible on the current page.
    const Ref<Object> stand = Object::findEvenHidden("BG_Canvas/Stand");
    const vec3 place = stand->position();
    // Wherever these pages put the stand, returning to MY_PAGE must bring it back to exactly the
    // same position.
    for (Home::E_PAGE page : {Home::PROFILE, Home::AVATAR_CHARACTER_RANKUP}) {
        EXPECT_EQ(go(page), page);
        go(Home::MY_PAGE);
        EXPECT_EQ(stand->position(), place) << page;
    }

    // The go helper would wait here for a page that can't finish drawing, because its request is
    // about to be cancelled.
    home->changePage(Home::GUILD_MENU);
    // Both conditions matter: the page must be up and its request still unanswered, or cancelling
    // would prove nothing.
    EXPECT_TRUE(run([&] { return isShown("GuildMenu") && ZT_ApiMng::isConnect(); }));
    ZT_ApiMng::cancelConnect_all();
    EXPECT_EQ(go(Home::MY_PAGE), Home::MY_PAGE) << "a page that waits for an answer in vain can be left";
    LocalServer::stop();
}
