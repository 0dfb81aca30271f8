/*
 * Plays guided steps, notices and loading tips through a running client and reads the outcome from
 * the scene. A test adds rows to a shared list, hands it to ZT_Navigation, lets frames pass, taps,
 * and compares the words on the screen and the ids stored as seen. Rows must be in the list before
 * it is set up, and frames must pass before the scene is read, since pop-ups come and go over
 * time. One test acts at random in search of a lasting block, another talks to a local server.
 */
#include <chrono>
#include <thread>

#include "Client.h"
#include "core/ZT_Config.h"
#include "data/records/Player.h"
#include "data/records/Quests.h"
#include "data/records/System.h"
#include "engine/base/Format.h"
#include "engine/draw/Camera.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/controls/Button.h"
#include "engine/base/Http.h"
#include "engine/base/Random.h"
#include "net/LocalServer.h"
#include "net/ZT_ApiMng.h"
#include "ui/guidance/UserTutorialAPI.h"
#include "ui/guidance/ZT_TextEffect.h"

namespace {
class Guidance : public Client {
protected:
    void SetUp() override {
        Client::SetUp();
        steps = make<ListOf<M_TUTORIAL_NAVI_LIST>>();
    }
    // Ids count up from 1 in the order of adding, whatever the trigger or order, so the third row
    // gets 3. The row is shared with the list, so a caller may still fill in fields through the
    // reference before the list is set up.
    M_TUTORIAL_NAVI_LIST& step(int order, const char* message, int type = 3, const char* trigger = "") {
        auto row = make<M_TUTORIAL_NAVI_LIST>();
        row->TUTORIAL_ID = row->NAVI_ID = int(steps->size()) + 1;
        row->TUTORIAL_SCENE = "Home";
        row->TRIGGER_TYPE = trigger;
        row->NAVI_ORDER = order;
        row->NAVI_TYPE = type;
        row->NAVI_MESSAGE = message;
        steps->push_back(row);
        return *row;
    }
    // Tells what drawNavigation answered, not what is on the screen: it can be true while an
    // earlier step is still being said.
    bool draw(const char* trigger = "", bool forced = false) {
        ZT_Navigation::setup(steps, nullptr);
        const bool started = ZT_Navigation::drawNavigation("Home", trigger, forced);
        wait(0.5);
        return started;
    }
    /// With as much of drawing as lets texts appear.
    void wait(double seconds) {
        // Counts 30 frames to the second and drops the fraction: 0.5 gives 15 frames, less than a
        // thirtieth gives none.
        for (int frames = int(seconds * 30); frames-- > 0;) {
            Client::step();
            for (auto& label : tips()->getBelow<Label>()) label->mesh(1);
        }
    }
    void tap() {
        tips()->child("TipsFilter")->get<Button>()->click();
        wait(0.5);
    }
    Ref<Object> tips() const { return canvas->child("Tips"); }
    /// What is being said.
    Text said() const {
        // A destroyed pop-up can still hang in the tree, so it is passed over. An empty result
        // means that no pop-up speaks, or that its text is empty.
        for (Object* popUp : tips()->children()) {
            Ref<Object> message = popUp->child("Layout/Message");
            if (message && message->activeInTree() && !popUp->destroyed()) return message->get<Label>()->text();
        }
        return "";
    }
    // Joins the ids without a gap, so "123" means 1, 2 and 3. That stays clear with fewer than ten
    // rows.
    Text seen() const {
        Text ids;
        for (auto& row : ZT_LocalData::loadData<U_TUTORIAL>())
            if (row->ENABLE == 1) ids += toText(row->TUTORIAL_ID);
        return ids;
    }

    Ref<ListOf<M_TUTORIAL_NAVI_LIST>> steps;
};
}  // namespace

// Two sequences share the scene and differ in their trigger: ids 1 and 2 have none, id 3 has
// "Boss". The second is turned down while A is up with B still to come, but accepted once the last
// step is showing.
TEST_F(Guidance, GoesOnWithEachTapAndIsShownOnce) {
    step(1, "A");
    step(2, "B");
    step(1, "C", 3, "Boss");
    ZT_Config::getInstance().sUserId = "7";
    EXPECT_TRUE(draw());
    EXPECT_EQ(said(), "A");
    EXPECT_FALSE(draw("Boss"));
    tap();
    EXPECT_EQ(said(), "B");
    EXPECT_EQ(seen(), "");
    EXPECT_TRUE(draw("Boss"));  // waits behind the last step
    EXPECT_EQ(said(), "B");
    tap();
    EXPECT_EQ(said(), "C");
    tap();
    EXPECT_FALSE(ZT_TipsMng::isDraw());
    EXPECT_FALSE(tips()->active());
    EXPECT_EQ(seen(), "123");
    EXPECT_EQ(data.dicU_Tutorial->get("1")->USER_ID, 7);

    EXPECT_TRUE(ZT_Navigation::isNavigation_seen("Home", ""));
    // A trigger without steps counts as seen. With the third argument set, the answer is no
    // although the ids are stored.
    EXPECT_TRUE(ZT_Navigation::isNavigation_seen("Home", "Nothing"));
    EXPECT_FALSE(ZT_Navigation::isNavigation_seen("Home", "", true));
    EXPECT_FALSE(draw());
    EXPECT_TRUE(draw("null", true));
    EXPECT_EQ(said(), "A");
}

// Half a second is too short for this text to finish appearing. The first tap therefore completes
// it and leaves it up, and the second closes it.
TEST_F(Guidance, CompletesAMessageBeforeItGoesOn) {
    step(1, "おはよう、<b>みんな</b>！きょうも元気だね。");
    draw();
    auto* effect = tips()->getFirstBelow<ZT_TextEffect>().get();
    EXPECT_FALSE(effect->isEnd());
    tap();
    EXPECT_TRUE(effect->isEnd());
    EXPECT_NE(said(), "");
    tap();
    EXPECT_EQ(said(), "");
}

TEST_F(Guidance, MixesSpeechAndWindows) {
    step(1, "A", 2);
    step(2, "B");
    step(3, "C", 2);
    draw();
    for (const char* part : {"A", "B", "C"}) {
        const int window = ZT_WindowMng::getCurrentWindowId();
        if (!ZT_WindowMng::isDrawWindow()) {
            EXPECT_EQ(said(), part);
            tap();
            continue;
        }
        EXPECT_EQ(ZT_WindowMng::getWindow(window)->child("Message")->get<Label>()->text(), part);
        ZT_WindowMng::getWindow(window)->child("Button/CenterButton/Button")->get<Button>()->click();
        wait(0.5);
    }
    EXPECT_FALSE(ZT_WindowMng::isDrawWindow());
    EXPECT_EQ(seen(), "123");
}

// On a canvas of 640 by 1136 the centre lies at 0.5 + 160 / 640 = 0.75 across and 0.5 - 284 / 1136
// = 0.25 up. The size is a tenth of the canvas each way, so the lit place runs from 0.7 to 0.8 and
// from 0.2 to 0.3, where the parts of the filter must end.
TEST_F(Guidance, LightsUpWhatIsToBeTapped) {
    auto& row = step(1, "Tap", 4);
    row.NAVI_POS_X = 160;
    row.NAVI_POS_Y = -284;
    row.NAVI_SIZE_W = 64;
    row.NAVI_SIZE_H = 113.6f;
    draw();
    EXPECT_FALSE(tips()->child("TipsFilter")->active());
    const RectPlace left = tips()->child("TutorialFilter/ur")->rect(), right = tips()->child("TutorialFilter/dl")->rect();
    EXPECT_NEAR(left.anchorMax.x, 0.7, 1e-4);
    EXPECT_NEAR(left.anchorMin.y, 0.2, 1e-4);
    EXPECT_NEAR(right.anchorMin.x, 0.8, 1e-4);
    EXPECT_NEAR(right.anchorMax.y, 0.3, 1e-4);
    tap();
    EXPECT_EQ(said(), "Tap");  // only from outside
    ZT_TipsMng::closeTips();
    wait(0.5);
    EXPECT_FALSE(tips()->active());
    EXPECT_EQ(seen(), "1");
}

// The lit filter stays while a button is in its place. Once the button has gone it is given up,
// here between 1.4 and 2.6 seconds later, and an ordinary tap closes the step.
TEST_F(Guidance, LocksNobodyInBeforeALitPlaceWithoutAButton) {
    Ref<Camera> camera = Object::make("Front_Camera")->add<Camera>();
    camera->object().setPosition({0, 0, -10});
    for (const char* cover : {"Loading", "Log"}) canvas->child(cover)->setActive(false);
    Ref<Object> button = Object::make("Lit", canvas);
    button->setFirst();
    button->setSizeDelta({200, 200});
    button->add<Image>();
    button->add<Button>();
    auto& row = step(1, "Tap", 4);
    row.NAVI_SIZE_W = row.NAVI_SIZE_H = 300;
    draw();
    wait(5);
    EXPECT_TRUE(isShown("TutorialFilter"));
    button->setActive(false);
    wait(1.4);
    EXPECT_TRUE(isShown("TutorialFilter"));
    wait(1.2);
    EXPECT_FALSE(isShown("TutorialFilter"));
    EXPECT_EQ(said(), "Tap");
    tap();
    EXPECT_FALSE(ZT_TipsMng::isDraw());
    EXPECT_EQ(seen(), "1");
}

// A single frame leaves the pop-up in the middle of its arrival when the error window is added. It
// must go all the same, and releasing the guidance must then take the window away too.
TEST_F(Guidance, ClosesWhatWasStillComingIn) {
    step(1, "A");
    ZT_Navigation::setup(steps, nullptr);
    ZT_Navigation::drawNavigation("Home", "");
    Client::step();
    EXPECT_TRUE(ZT_TipsMng::isDraw());
    ZT_WindowMng::addCommonPrefab(ZT_WindowMng::ADD, "Win_Error", {}, ZT_WindowMng::ONE);
    wait(1);
    EXPECT_FALSE(ZT_TipsMng::isDraw());
    ZT_Navigation::releaseForced();
    wait(1);
    EXPECT_FALSE(ZT_WindowMng::isDrawWindow());
}

TEST_F(Guidance, EndsWithoutATraceWhenReleased) {
    step(1, "A");
    step(2, "B");
    draw();
    ZT_Navigation::releaseForced();
    wait(1);
    EXPECT_FALSE(ZT_TipsMng::isDraw());
    EXPECT_FALSE(ZT_Navigation::isNavigation_seen("Home", ""));
    EXPECT_TRUE(draw());
    EXPECT_EQ(said(), "A");
}

// Of the notices, which have type 1, just id 3 is due: id 2 has run out, and empty dates do not
// make id 4 due. Id 1 is of another type and is left alone.
TEST_F(Guidance, ShowsNoticesWhileTheyAreDue) {
    step(1, "Head");
    for (auto [message, start, end] : {std::tuple{"Past", "2001-01-01 00:00:00", "2002-01-01 00:00:00"},
                                       {"Now", "2001-01-01 00:00:00", "2099-01-01 00:00:00"},
                                       {"Endless", "", ""}}) {
        auto& row = step(1, message, 1);
        row.DISPLAY_START_DATE = start;
        row.DISPLAY_END_DATE = end;
    }
    ZT_Navigation::setup(steps, nullptr);
    EXPECT_TRUE(ZT_Navigation::drawInfomation("Home"));
    wait(0.5);
    EXPECT_EQ(said(), "Now");
    tap();
    EXPECT_EQ(seen(), "3");
    wait(1);
    EXPECT_FALSE(ZT_IconConnect::isDraw());
    EXPECT_FALSE(ZT_Navigation::drawInfomation("Home"));
    EXPECT_TRUE(ZT_Navigation::drawInfomation("Home", true));
}

// Area 1 is cleared, which makes area 2 the next. The tip for area 3 stays out in spite of its
// rate of 9, and so does the one with rate 0, which leaves "Here" for each round.
TEST_F(Guidance, PassesTheTimeWithTips) {
    auto tips = make<ListOf<M_TIPS_LIST>>();
    for (auto [title, rate, area] : {std::tuple{"Never", 0, 0}, {"Later", 9, 3}, {"Here", 1, 2}}) {
        auto tip = make<M_TIPS_LIST>();
        tip->TITLE = title;
        tip->RATE = rate;
        tip->AREA_ID = area;
        tips->push_back(tip);
    }
    auto areas = make<ListOf<L_AREA_STATUS>>();
    for (int id : {1, 2, 3}) {
        areas->push_back(make<L_AREA_STATUS>());
        areas->back()->AREA_ID = id;
        areas->back()->AREA_IS_CLEAR = id == 1;
    }
    ZT_LocalData::saveData(areas);
    step(1, "A");
    draw();
    ZT_Navigation::setupTipsList(tips, true);
    EXPECT_FALSE(ZT_Navigation::drawTips());  // without any bundle the game has not begun
    data.dicM_AssetBundleList2->set("x", make<M_ASSET_BUNDLE_LIST_2>());
    EXPECT_TRUE(ZT_Navigation::drawTips());
    // A tap does not close a tip. After closeTips the second round finds one again without a new
    // request, so it takes releaseForced to end them.
    for (int i = 0; i < 2; ++i) {
        wait(0.5);
        EXPECT_EQ(said(), "");
        EXPECT_EQ(Object::find("Tips_Window/Name")->get<Label>()->text(), "Here");
        tap();
        EXPECT_TRUE(isShown("Tips_Window"));
        ZT_TipsMng::closeTips();
    }
    ZT_Navigation::releaseForced();
    wait(1);
    EXPECT_FALSE(ZT_TipsMng::isDraw());
}

/// Guidance, tips, notices and windows come, go and are cut short at any moment.
TEST_F(Guidance, NeverLocksThePlayerOut) {
    for (int i = 1; i <= 5; ++i) step(i, "Words", i);
    step(1, "Notice", 2).DISPLAY_END_DATE = "2099-01-01 00:00:00";
    auto tips = make<ListOf<M_TIPS_LIST>>();
    tips->push_back(make<M_TIPS_LIST>());
    tips->back()->RATE = 1;
    ZT_Navigation::setup(steps, tips);
    data.dicM_AssetBundleList2->set("x", make<M_ASSET_BUNDLE_LIST_2>());
    auto press = [this] {
        if (auto window = ZT_WindowMng::getWindow(ZT_WindowMng::getCurrentWindowId()))
            if (auto button = window->child("Button/CenterButton/Button")) button->get<Button>()->click();
        this->tips()->child("TipsFilter")->get<Button>()->click();
    };
    Tracked listener;
    const ZT_WindowMng::OnButtonClick close(&listener, [](auto&&...) { ZT_WindowMng::closeWindow(0); });
    // A fixed seed repeats the same walk, so the number in a failed check leads back to the same
    // moment.
    Random::seed(1);
    for (int i = 0; i < 3000; ++i) {
        // Values from 8 up press, which makes pressing the most frequent action.
        switch (Random::range(0, 12)) {
            case 0: ZT_Navigation::drawNavigation("Home", "", true); break;
            case 1: ZT_Navigation::drawInfomation("Home", true); break;
            case 2: ZT_Navigation::drawTips(); break;
            case 3: ZT_Navigation::releaseForced(); break;
            case 4: ZT_TipsMng::closeTips(); break;
            case 5: ZT_WindowMng::addCommonPrefab(ZT_WindowMng::ADD, "A", {}, ZT_WindowMng::ONE, {.center = close}); break;
            case 6: ZT_WindowMng::closeWindow(0); break;
            case 7: ZT_Navigation::releaseLoading(); break;
            default: press();
        }
        wait(Random::range(0.f, 0.3f));
        if (i % 300 != 299) continue;
        // Whoever goes on tapping, and at last leaves the screen, is free.
        for (int taps = 0; taps < 20; ++taps) press(), wait(0.3);
        ZT_Navigation::releaseForced();
        wait(3);
        ASSERT_FALSE(ZT_TipsMng::isDraw()) << i;
        ASSERT_FALSE(ZT_WindowMng::isDrawWindow()) << i;
        ASSERT_FALSE(ZT_WindowMng::isBackWindow()) << i;
        ASSERT_FALSE(ZT_IconConnect::isDraw()) << i;
        ASSERT_FALSE(this->tips()->active()) << i;
    }
    for (auto& line : log) ADD_FAILURE() << line;
}

TEST_F(Guidance, IsRememberedByTheServer) {
    ZT_Config& config = ZT_Config::getInstance();
    ASSERT_EQ(Settings::read(App::folder() + "ringdeck.conf", {}), "");
    LocalServer::start();
    config.sApiUrl = LocalServer::address() + "/1.0.0/api";
    struct CreateUserAPI : ZT_ApiBase {
        CreateUserAPI() : ZT_ApiBase("/user", "CreateUserAPI", {}) {}
        void onReply(const JsonValue& reply) override {
            ZT_Config::getInstance().sUserId = toText(int(reply["U_STATUS"]["USER_ID"].whole()));
            ZT_Config::getInstance().sUuId = reply["U_STATUS"]["UUID"].text();
        }
    };
    bool success = false;
    Tracked listener;
    auto send = [&](const Ref<ZT_ApiBase>& api) {
        ZT_ApiMng::send(api);
        // Drives the request by hand, as no main loop runs here. A window ends the wait too, since
        // nobody would press its button and the loop might not end.
        while (ZT_ApiMng::isConnect() && !ZT_WindowMng::isDrawWindow()) {
            ZT_ApiMng::update();
            Client::step();
            std::this_thread::sleep_for(std::chrono::milliseconds(5));  // else the answer seems late
        }
    };
    const ZT_ApiBase::OnSuccess done(&listener, [&](bool result) { success = result; });
    send(make<CreateUserAPI>());
    auto seen = make<ListOf<U_TUTORIAL>>();
    for (int id : {4, 5}) {
        seen->push_back(make<U_TUTORIAL>());
        seen->back()->TUTORIAL_ID = id;
        seen->back()->ENABLE = 1;
    }
    send(make<SetUserTutorialAPI>(seen, done));
    // Key 5 gets an empty row that the reply must overwrite, and 9 is a key the server was not
    // sent. Finding 4, 5 and 9 afterwards shows that the reply is merged in and does not replace
    // the whole.
    data.dicU_Tutorial->set("5", make<U_TUTORIAL>());
    data.dicU_Tutorial->set("9", seen->front());
    send(make<GetUserTutorialAPI>(done));
    EXPECT_TRUE(success);
    EXPECT_EQ(data.dicU_Tutorial->size(), 3);
    EXPECT_EQ(data.dicU_Tutorial->get("5")->ENABLE, 1);
    EXPECT_EQ(ZT_LocalData::loadData<U_TUTORIAL>()->size(), 3);
    LocalServer::stop();
    // The config is shared by the whole process, so a fresh one keeps this address and user out of
    // later tests.
    config = ZT_Config();
}
