/*
 * Opens, stacks, swaps and closes dialogs through ZT_WindowMng and checks what stays on the
 * screen, who is told and whether a player can get on. Presses and closings are written into one
 * text as they happen, and the window tree is read back as another, so a test compares whole
 * sequences. Windows move in and out over several frames, and many results depend on whether a
 * call falls into such a move. Closing with the id behind the front window leads back to that one,
 * closing with 0 ends the chain.
 */
#include "Client.h"
#include "core/ZT_GameMaster.h"
#include "data/ZT_PlayerPrefs.h"
#include "engine/base/Format.h"
#include "engine/base/Random.h"
#include "engine/input/InputFeed.h"
#include "engine/input/Pointer.h"
#include "engine/ui/Label.h"
#include "engine/ui/controls/Button.h"
#include "ui/windows/ZT_WebView.h"
#include "ui/windows/ZT_WinBase.h"

using namespace ZT_WindowMng;

namespace {
class Windows : public Client {
protected:
    /// Opens a dialog whose buttons all report here.
    int open(E_ADD_MODE mode, const Text& name, E_BTN_TYPE buttons = TWO, WinParams params = {}) {
        // Writes the name and the number of the button: A1 for right, A2 for left, A3 for the
        // centre. The close handler is put in once the window exists, so opening must not fail
        // here.
        const OnButtonClick report(&listener, [this](const Ref<Object>& window, E_BTN_TYPE type) {
            told += format("{0}{1} ", window->name(), int(type));
        });
        const int id = addCommonPrefab(mode, name, params, buttons, {report, report, report, report});
        script(id).onCloseWindow = {&listener, [this, name] { told += "-" + name + " "; }};
        return id;
    }
    static ZT_WinBase& script(int id) { return *getWindow(id)->get<ZT_WinBase>(); }
    // Has to be asked before the window closes. The 0 for a missing window makes closeWindow end
    // the chain.
    static int behind(int id) { return getWindow(id) ? script(id).nPrevId : 0; }
    // Does nothing for an unknown id or a button the window lacks, so the random test may press
    // blindly.
    static void press(int id, const char* name) {
        Ref<Object> button = getWindow(id) ? getWindow(id)->child(Text("Button/") + name + "Button/Button") : nullptr;
        if (button) button->get<Button>()->click();
    }
    std::string report() { return std::exchange(told, ""); }
    /// The shown windows from below, with a mark at those whose buttons are off, and a bar for the filter between them.
    std::string shown() const {
        std::string text;
        for (Object* window : canvas->child("Window")->children()) {
            if (!window->active() || window->destroyed()) continue;
            if (window->name() == "WindowFilter") {
                // Two windows with the lower one switched off read as "A* | B". A filter with
                // nothing below it leaves no bar.
                if (!text.empty()) text += " |";
                continue;
            }
            auto button = window->getFirstBelow<Button>(true);
            text += (text.empty() ? "" : " ") + window->name() + (button->enabled() ? "" : "*");
        }
        return text;
    }
    bool isFilterShown() const { return canvas->child("Window/WindowFilter")->active(); }

    Tracked listener;
    std::string told;
};
}  // namespace

// Closing runs from front to back, so the ids come free as 3, 2, 1 and are handed out again in
// that order. A new one, 4, is made when none is left.
TEST_F(Windows, ReuseIdsOldestFirst) {
    const int ids[] = {open(ADD, "A"), open(ADD, "B"), open(ADD, "C")};
    EXPECT_EQ(std::vector(std::begin(ids), std::end(ids)), (std::vector{1, 2, 3}));
    wait();
    closeWindow(0);
    wait(2);
    EXPECT_FALSE(isDrawWindow());
    EXPECT_EQ(report(), "-C -B -A ");
    EXPECT_EQ(open(ADD, "D"), 3);
    EXPECT_EQ(open(ADD, "E"), 2);
    EXPECT_EQ(open(ADD, "F"), 1);
    EXPECT_EQ(open(ADD, "G"), 4);
}

TEST_F(Windows, SwapWithTheOneInFront) {
    open(CHANGE, "A");
    EXPECT_TRUE(isFilterShown());
    wait();
    const int b = open(CHANGE, "B");
    step();
    // B waits until A has moved out, so one frame later A is still the one shown.
    EXPECT_EQ(shown(), "A");
    EXPECT_FALSE(isBackWindow());
    wait();
    EXPECT_EQ(shown(), "B");
    EXPECT_EQ(getCurrentWindowId(), b);
    // A was kept behind B and comes back. isBackWindow holds while that move lasts.
    closeWindow(behind(b));
    EXPECT_TRUE(isBackWindow());
    wait();
    EXPECT_FALSE(isBackWindow());
    EXPECT_EQ(shown(), "A");
    EXPECT_TRUE(isFilterShown());
}

TEST_F(Windows, LeadBackToTheOneThatWasComingIn) {
    open(CHANGE, "A");
    wait();
    open(CHANGE, "B");
    step();
    // Opens while A gives way to B. It has to end up over B, not over the A that is leaving, so
    // that closing it leads to B.
    const int error = open(ADD, "Error");
    wait();
    EXPECT_EQ(shown(), "B* | Error");
    closeWindow(behind(error));
    wait();
    EXPECT_EQ(shown(), "B");
}

TEST_F(Windows, StayClosedWhateverOpensMeanwhile) {
    for (E_ADD_MODE mode : {CHANGE, ADD, NEXT}) {
        open(CHANGE, "A");
        wait();
        open(ADD, "B");
        wait();
        closeWindow(0);
        const int id = open(mode, "C");
        wait();
        EXPECT_EQ(shown(), "C") << mode;
        EXPECT_EQ(report().size(), 6) << mode;  // each was told once
        closeWindow(behind(id));
        wait();
        EXPECT_FALSE(isDrawWindow()) << mode;
        report();
    }
}

TEST_F(Windows, StackAndKeepTheButtonsBelowQuiet) {
    const int a = open(ADD, "A");
    wait();
    const int b = open(ADD, "B");
    EXPECT_EQ(shown(), "A* | B");
    wait();
    press(a, "Right");
    press(b, "Right");
    press(b, "Left");
    EXPECT_EQ(report(), "B1 B2 ");
    closeWindow(behind(b));
    wait();
    EXPECT_EQ(shown(), "A");
    press(a, "Left");
    EXPECT_EQ(report(), "-B A2 ");
}

TEST_F(Windows, CloseAChainOneByOne) {
    open(CHANGE, "A");
    wait();
    open(CHANGE, "B");
    wait();
    open(ADD, "C");
    wait();
    report();
    closeWindow(0);
    wait(0.3);
    // C has gone and the filter still lies over B, hence the bar at the end. A, hidden behind B,
    // is told of its closing like the others.
    EXPECT_EQ(shown(), "B* |");
    EXPECT_EQ(report(), "-C ");
    wait(0.3);
    EXPECT_EQ(report(), "-B -A ");
    EXPECT_FALSE(isFilterShown());
    closeWindow(0);
    EXPECT_FALSE(isBackWindow());
}

TEST_F(Windows, QueueTheGuidance) {
    auto page = [this](const char* name, OnCloseWindow onClose = {}) {
        return addNavigationPrefab(name, "", "", "", "Hello", Align::middleLeft, std::move(onClose));
    };
    const int a = page("A", {&listener, [&] { page("C"); }});
    const int b = page("B");
    wait();
    EXPECT_EQ(shown(), "A");
    press(a, "Center");
    wait();
    EXPECT_EQ(shown(), "C");  // came when A had gone, so it is nearer
    press(getCurrentWindowId(), "Center");
    wait();
    EXPECT_EQ(shown(), "B");
    press(b, "Center");
    wait();
    EXPECT_FALSE(isDrawWindow());
}

// While the window moves in, presses, the back key and closeWindow are dropped, not put off:
// nothing of them shows up after the wait. Once the back key has sent it away, a further press is
// dropped too.
TEST_F(Windows, ListenOnlyWhileFullyShown) {
    const int id = open(ADD, "A", THREE);
    for (const char* button : {"Right", "Left", "Center"}) press(id, button);
    onClickEscape();
    closeWindow(0);
    EXPECT_FALSE(isBackWindow());
    EXPECT_EQ(report(), "");
    wait();
    press(id, "Center");
    press(id, "Center");
    EXPECT_EQ(report(), "A3 A3 ");
    onClickEscape();
    press(id, "Right");
    wait();
    EXPECT_EQ(report(), "-A ");
    EXPECT_FALSE(isDrawWindow());
}

// With bPressEarly a window takes a press while it still moves in. The presses in the twenty
// frames after it must add nothing, or one double press could lead on twice.
TEST_F(Windows, TakeOnePressThatLeadsOnWhileTheyComeIn) {
    const int id = open(CHANGE, "A");
    script(id).bPressEarly = true;
    step();
    press(id, "Left");
    open(CHANGE, "B");
    for (int frame = 0; frame < 20; ++frame) {
        press(id, "Left");
        step();
    }
    EXPECT_EQ(report(), "A2 -A ");
}

// With the same flag closeWindow is obeyed during the move as well, and the press that follows it
// is dropped.
TEST_F(Windows, CloseAfterAnEarlyPress) {
    const int id = open(CHANGE, "A");
    script(id).bPressEarly = true;
    step();
    closeWindow(0);
    press(id, "Left");
    wait();
    EXPECT_EQ(report(), "-A ");
    EXPECT_FALSE(isDrawWindow());
}

TEST_F(Windows, LetNoDoublePressThroughAsTheyCloseAndHearWhoTriesAgainBesideIt) {
    const vec2 button{320, 400}, beside{320, 900};
    const auto press = [this](vec2 point) {
        InputFeed::press(point), step();
        InputFeed::release(point), step();
    };
    open(CHANGE, "A");
    wait();
    press(button);
    closeWindow(0);
    step();
    // The place last pressed is held back while the window closes, so the second half of a double
    // press does not reach what lies below. A press elsewhere is free again once the window has
    // gone.
    EXPECT_TRUE(Pointer::ignoresClick(button));
    press(beside);  // in vain, since the window still covers it
    wait(0.3);
    EXPECT_FALSE(isDrawWindow());
    EXPECT_FALSE(Pointer::ignoresClick(beside));
}

TEST_F(Windows, CloseOnceTheirOpenerIsGone) {
    auto page = std::make_unique<Tracked>();
    // The handlers belong to the page and cannot be called once it is destroyed. As the back key
    // is off too, a press then has to close the window itself, or it would stay for good.
    const OnButtonClick hear(page.get(), [this](const Ref<Object>&, E_BTN_TYPE) { told += "heard "; });
    const int id = addCommonPrefab(ADD, "A", {{KEY_ENABLE_ESCAPE, "0"}}, TWO, {.right = hear, .left = hear});
    wait();
    press(id, "Left");
    wait();
    EXPECT_EQ(report(), "heard ");
    EXPECT_TRUE(isDrawWindow());
    page.reset();
    press(id, "Left");
    wait();
    EXPECT_FALSE(isDrawWindow());
}

TEST_F(Windows, ObeyTheBackKeyOnlyIfTheyMay) {
    for (auto [value, closes] : {std::pair{"1", true}, {"0", false}, {"yes", false}}) {
        const int id = open(ADD, "A", ONE, {{KEY_ENABLE_ESCAPE, value}});
        wait();
        onClickEscape();
        wait();
        EXPECT_EQ(isDrawWindow(), !closes) << value;
        if (getWindow(id)) closeWindow(0);
        wait();
    }
}

TEST_F(Windows, EndWithTheNoticeThatTheyLedTo) {
    for (bool canEscape : {true, false}) {
        open(CHANGE, "List");
        wait();
        open(CHANGE, "Question");
        wait();
        // A notice ends what led to it: leaving it closes List and Question too instead of going
        // back to them.
        tell("Notice", "", "Done", {}, "OK", canEscape);
        wait();
        EXPECT_EQ(shown(), "Notice");
        onClickEscape();
        wait();
        EXPECT_EQ(shown(), canEscape ? "" : "Notice");
        closeWindow(0);
        wait();
        EXPECT_FALSE(isDrawWindow());
    }
}

TEST_F(Windows, OfferAWayOutOfAFailedRequest) {
    // This dialog calls its handler without a window; if one were passed, a "?" would show up in
    // the report.
    const OnButtonClick leave(&listener, [this](const Ref<Object>& window, E_BTN_TYPE type) { told += window ? "?" : toText(int(type)); });
    const int id = addLoadPrefab(ADD, "Win_Error", COMMON_PREFAB_PATH, {}, {.left = leave});
    wait();
    const int above = open(ADD, "A");
    wait();
    // Calls by name get past the buttons, which are off below another window, so the dialog itself
    // has to notice that it is not in front.
    getWindow(id)->call("cbTitleClick");  // not in front
    getWindow(id)->call("cbRetryClick");
    closeWindow(behind(above));
    wait();
    EXPECT_EQ(report(), "-A ");
    press(id, "Left");
    press(id, "Left");
    EXPECT_EQ(report(), "1");  // once, however often it is pressed
    wait();
    EXPECT_FALSE(isDrawWindow());
}

TEST_F(Windows, GrowWithTheirMessage) {
    struct Case {
        const char* fixed;
        float asked, height;
    };
    const std::string longText = "<size=80>A\nA\nA\nA\nA</size>";
    // 450 is the usual height. A fixed height replaces it, while an asked one counts from 476 on;
    // 475 still gives 450.
    for (auto [fixed, asked, height] : {Case{nullptr, 0, 450}, {"600", 0, 600}, {nullptr, 475, 450}, {nullptr, 476, 476}}) {
        WinParams params{{KEY_MESSAGE, "A"}};
        if (fixed) params.set(KEY_WIN_SIZE_HEIGHT, fixed);
        const int id = addCommonPrefab(ADD, "A", params, ONE, {}, asked);
        EXPECT_EQ(getWindow(id)->size().y, height);
        removeAll();
    }
    const int id = open(ADD, "A", ONE, {{KEY_MESSAGE, longText}});
    auto message = getWindow(id)->child("Message");
    EXPECT_FLOAT_EQ(getWindow(id)->size().y, 300 + message->get<Label>()->preferredHeight());
    EXPECT_GE(message->size().y, message->get<Label>()->preferredHeight());  // nothing is cut off

    // However much there is to say, its buttons stay on the screen.
    const int endless = open(ADD, "B", ONE, {{KEY_MESSAGE, std::string(2000, 'x') + "{0}}{<b>"}, {KEY_WIN_SIZE_HEIGHT, "high"}});
    EXPECT_LT(getWindow(endless)->size().y, canvas->size().y);
}

// A refused window gives the id 0 and leaves no filter behind. With CHANGE the window in front
// stays, and its buttons still work.
TEST_F(Windows, RefuseWhatDoesNotExist) {
    EXPECT_EQ(addLoadPrefab(ADD, "Win_Nothing", COMMON_PREFAB_PATH, {}), 0);
    EXPECT_EQ(addLoadPrefab(CHANGE, "TapStar", COMMON_PREFAB_PATH, {}), 0);  // no window
    EXPECT_EQ(addCommonPrefab(ADD, "A", {}, ZERO), 0);
    EXPECT_FALSE(isDrawWindow());
    EXPECT_FALSE(isFilterShown());
    const int id = open(ADD, "A");
    wait();
    EXPECT_EQ(addLoadPrefab(CHANGE, "Win_Nothing", COMMON_PREFAB_PATH, {}), 0);
    wait();
    EXPECT_EQ(shown(), "A");
    press(id, "Right");
    EXPECT_EQ(report(), "A1 ");
}

/// Whatever is opened, pressed and closed in whatever moment: as long as somebody goes on pressing, all windows end.
TEST_F(Windows, NeverLockThePlayerOut) {
    for (int seed = 0; seed < 20; ++seed) {
        Random::seed(seed);
        auto act = [&] {
            const int front = getCurrentWindowId();
            // Without a window the choice is limited to cases that open one. The casts to void
            // give the returns of the lambda the one type it needs.
            switch (Random::range(0, isDrawWindow() ? 14 : 3)) {
                case 0: return void(open(ADD, "A"));
                case 1: return void(script(open(CHANGE, "B")).bPressEarly = true);
                case 2: return void(addNavigationPrefab("C", "", "", "", "", Align::middleCenter, {}));
                case 3: return void(open(WAIT, "D"));
                case 4: return closeWindow(0);
                case 5: return closeWindow_next();
                case 6: return onClickEscape();
                case 7: return press(front, "Center");
                case 8: return tell("E", "", "", {});
                default: return closeWindow(behind(front));
            }
        };
        for (int i = 0; i < 500; ++i) {
            act();
            if (Random::range(0, 3) == 0) act();
            wait(Random::range(0.f, 0.4f));
        }
        for (int i = 0; i < 200 && isDrawWindow(); ++i) {
            onClickEscape();
            wait(0.5);
        }
        ASSERT_FALSE(isDrawWindow()) << seed;
        ASSERT_FALSE(isFilterShown()) << seed;
        ASSERT_FALSE(isBackWindow()) << seed;
        // The one child is the filter, so no closed window is left in the tree.
        ASSERT_EQ(canvas->child("Window")->childCount(), 1) << seed;
        told.clear();
    }
    for (auto& line : log) ADD_FAILURE() << line;
}

TEST_F(Windows, ShowWebPagesOnlyWhileTheyAreInFront) {
    // Hands out the requests made to the device and empties the list, so each check sees what is
    // new since the last.
    auto asked = [] { return join(std::exchange(Device::asked(), {}), ", "); };
    const int page = addLoadPrefab(CHANGE, "Win_WebView", COMMON_PREFAB_PATH, {{"WebViewURL", "https://example.com/a"}});
    EXPECT_EQ(getWindow(page)->size(), canvas->size());
    EXPECT_TRUE(asked().ends_with("page https://example.com/a"));
    wait();
    EXPECT_EQ(asked(), "page show");
    // The back key leaves the page open: all that follows is its hiding below the error.
    onClickEscape();
    const int error = open(ADD, "A");
    wait();
    EXPECT_EQ(asked(), "page hide");
    closeWindow(behind(error));
    wait();
    EXPECT_EQ(asked(), "page show");
    closeWindow(0);
    wait();
    EXPECT_EQ(asked(), "page hide, page remove");

    addLoadPrefab(CHANGE, "Win_WebView", COMMON_PREFAB_PATH, {{"WebViewURL", "https://example.com/a"}});
    wait();
    asked();
    Object::find("Win_WebView/CenterButton/Button")->get<Button>()->click();
    wait();
    EXPECT_EQ(asked(), "page remove");
    EXPECT_FALSE(isDrawWindow());
}

TEST_F(Windows, PlaceWebPagesAndTellThemTheTestClock) {
    Ref<Object> area = Object::make("Area", canvas);
    ZT_PlayerPrefs::setData(ZT_PlayerPrefs::DEBUG_TIME_MACHINE_FLAG, 1);
    ZT_PlayerPrefs::setData(ZT_PlayerPrefs::DEBUG_TIME_MACHINE_TIME, "2020-01-02 03:04:05");
    // The test clock wins over this date. It is added with "?" or, if the address has a query
    // already, with "&".
    ZT_GameMaster::getInstance().sMasterManagementNowDate = "2020-05-05 00:00:00";
    for (auto [address, whole] : {std::pair{"https://a/b", "https://a/b?time_machine_time=2020-01-02 03:04:05"},
                                  {"https://a/b?c=1", "https://a/b?c=1&time_machine_time=2020-01-02 03:04:05"}}) {
        ZT_WebView::createWebView(address, *area);
        EXPECT_EQ(Device::asked().back(), Text("page ") + whole);
    }
    ZT_GameMaster::getInstance().sMasterManagementNowDate = "";
}
