/*
 * Checks the life of objects and components across frames: when hooks run, when something
 * destroyed really goes, and what callbacks, routines, timers and tweens do once their owner is
 * gone. Components note what happens to them in one shared list; a test steps frames of a given
 * length and compares the list with taken(), which empties it. Objects live in a scene shared by
 * the whole program, so the fixture clears it around each test. The last part checks how
 * rectangles are placed in their parent.
 */
#include <gtest/gtest.h>

#include "engine/object/Component.h"
#include "engine/object/Frame.h"
#include "engine/object/Routine.h"
#include "engine/object/Time.h"
#include "engine/object/Timer.h"
#include "engine/object/Tween.h"

namespace {
std::vector<std::string> calls;

/// Notes its hooks as "name.hook"; the table of tests below reads like the frame it describes.
class Witness : public Component {
    COMPONENT(Witness)
public:
    Ref<Object> partner;
    // Called after the hook is noted, so what a test does in it is noted behind the hook that did
    // it.
    std::function<void(std::string_view)> onCall;

    void wake() override { note("wake"); }
    void onEnable() override { note("enable"); }
    void start() override { note("start"); }
    void update() override { note("update"); }
    void lateUpdate() override { note("late"); }
    void onDisable() override { note("disable"); }
    void onDestroy() override { note("destroy"); }

    void onPress(Object* pressed) { note("press:" + pressed->name()); }
    OPERATION(onPress);

private:
    void note(const std::string& hook) {
        calls.push_back(object().name() + "." + hook);
        if (onCall) onCall(hook);
    }
};
REGISTER(Witness)

class LifeTest : public testing::Test {
protected:
    void SetUp() override { Frame::clear(), calls.clear(); }
    void TearDown() override { Frame::clear(); }

    static Ref<Witness> witness(const char* name, Object* parent = nullptr) { return Object::make(name, parent)->add<Witness>(); }
    static std::string taken() {
        std::string all;
        for (auto& call : std::exchange(calls, {})) all += (all.empty() ? "" : " ") + call;
        return all;
    }
};

TEST_F(LifeTest, HooksComeInTheOrderOfAFrame) {
    Ref<Object> page = Object::make("page");
    page->setActive(false);
    Ref<Witness> a = page->add<Witness>();
    Ref<Witness> b = witness("b", page);
    EXPECT_EQ(taken(), "");

    // wake and enable run within this call, object by object from the top; start waits for the
    // next frame, where it runs for both before the first update.
    page->setActive(true);
    EXPECT_EQ(taken(), "page.wake page.enable b.wake b.enable");
    Frame::step(0.1);
    EXPECT_EQ(taken(), "page.start b.start page.update b.update page.late b.late");

    a->setEnabled(false);
    Frame::step(0.1);
    EXPECT_EQ(taken(), "page.disable b.update b.late");

    // Takes effect at the end of the frame: b still exists and gets its update and late before it
    // goes. There is no second page.disable, as that component was already off.
    page->destroy();
    EXPECT_TRUE(b);
    Frame::step(0.1);
    EXPECT_EQ(taken(), "b.update b.late b.disable page.destroy b.destroy");
    EXPECT_FALSE(a);
    EXPECT_FALSE(b);
    EXPECT_FALSE(page);
}

TEST_F(LifeTest, WhatIsMadeDuringAFrameStartsInItAndUpdatesInTheNext) {
    witness("maker")->onCall = [](std::string_view hook) {
        if (hook == "update" && !Object::find("made")) witness("made");
    };
    Frame::step(0.1);
    EXPECT_EQ(taken(), "maker.wake maker.enable maker.start maker.update made.wake made.enable made.start maker.late made.late");
    Frame::step(0.1);
    EXPECT_EQ(taken(), "maker.update made.update maker.late made.late");
}

TEST_F(LifeTest, DestroyedObjectsAreGoneFromSearchAtOnceAndFromLoopsLater) {
    Ref<Object> list = Object::make("list");
    for (int i = 0; i < 3; ++i) Object::make("row", list);
    list->destroyChildren();
    EXPECT_EQ(list->childCount(), 0);
    EXPECT_FALSE(list->child("row"));
    EXPECT_FALSE(Object::find("row"));
    Ref<Object> fresh = Object::make("row", list);  // refilled in one go
    EXPECT_EQ(list->child("row"), fresh);
    EXPECT_EQ(list->child(0), fresh);
    EXPECT_EQ(fresh->index(), 0);
    EXPECT_EQ(std::vector<Object*>(list->children()), std::vector<Object*>{fresh.get()});
    Frame::step(0.1);
    EXPECT_EQ(list->childCount(), 1);

    fresh->destroy(0.25f);
    Frame::step(0.2);
    EXPECT_TRUE(fresh);
    Frame::step(0.1);
    EXPECT_FALSE(fresh);
}

TEST_F(LifeTest, AnObjectMayEndItselfAndOthersFromItsOwnHooks) {
    Ref<Witness> a = witness("a");
    Ref<Witness> b = witness("b");
    a->onCall = [&](std::string_view hook) {
        // Destroying twice has to be harmless, and what is destroyed from a destroy hook has to go
        // in the same frame.
        if (hook == "update") a->object().destroy(), a->object().destroy();
        if (hook == "destroy") b->object().destroy();
    };
    Frame::step(0.1);
    EXPECT_FALSE(a);
    EXPECT_FALSE(b);
}

TEST_F(LifeTest, CallbacksEndWithTheirOwner) {
    int count = 0;
    Ref<Witness> owner = witness("owner");
    Callback<void(int)> slot = bind(owner.get(), [&](int by) { count += by; });
    Listeners<int> listeners;
    listeners.add(slot);
    listeners.add(bind(owner.get(), [&](int) { listeners.removeAll(); }));
    listeners.add(slot);  // removed by the one before
    // The first slot adds 2, the next one empties the list while it is being called, and the third
    // is no longer reached: 2, not 4.
    listeners(2);
    EXPECT_EQ(count, 2);
    owner->object().setActive(false);  // hidden is not gone
    slot(1);
    EXPECT_EQ(count, 3);
    owner->object().destroy();
    Frame::step(0.1);
    slot(1);
    EXPECT_EQ(count, 3);
    EXPECT_FALSE(slot);
}

TEST_F(LifeTest, ACallOnSomethingMissingDoesNoHarm) {
    // A search that finds nothing gives an empty Ref, and calls on it go on to give empty ones
    // instead of failing.
    Ref<Witness> nobody = Object::find("nowhere")->child("at")->get<Witness>();
    EXPECT_FALSE(nobody);
    Object::find("nowhere")->setActive(false);
    EXPECT_EQ(nobody->object().name(), "");

    struct Purse : Asset {
        int coins = 3;
    };
    const Ref<Purse> lost, gone;
    // What is written through one empty Ref must not show through another, which still gives the 3
    // a new Purse has.
    lost->coins = 500;
    EXPECT_EQ(gone->coins, 3);
}

TEST_F(LifeTest, OperationsAreCalledByName) {
    Ref<Witness> w = witness("w");
    taken();
    EXPECT_TRUE(w->object().call("onPress", Ref<Object>(&w->object())));
    EXPECT_FALSE(w->object().call("onpress"));
    EXPECT_EQ(taken(), "w.press:w");
}

// --- finding and copying -----------------------------------------------------------------------------------------------------

TEST_F(LifeTest, FindsTheShallowestThenOldestActiveObject) {
    Ref<Object> canvas = Object::make("canvas");
    Ref<Object> deep = Object::make("window", Object::make("panel", canvas));
    Ref<Object> shallow = Object::make("window", canvas);
    Object::make("window", canvas);
    Ref<Object> button = Object::make("button", deep);
    // Being nearer to the top counts before age: "deep" was made first but lies one level lower.
    EXPECT_EQ(Object::find("window"), shallow);
    EXPECT_EQ(Object::find("window/button"), button);  // the first candidate with the whole path
    EXPECT_EQ(canvas->child("panel/window/button/"), button);
    shallow->setActive(false);
    EXPECT_NE(Object::find("window"), shallow);
    EXPECT_EQ(canvas->child("window"), shallow);  // below an object hidden ones count
    EXPECT_EQ(Object::findEvenHidden("canvas/window"), shallow);
    canvas->setActive(false);
    EXPECT_FALSE(Object::find("panel/window"));
    EXPECT_EQ(Object::findEvenHidden("panel/window"), deep);
    canvas->setActive(true);
    EXPECT_FALSE(Object::find("Window"));
    button->setName("chat_512");
    EXPECT_EQ(Object::find("chat_512"), button);
    EXPECT_FALSE(Object::find("button"));
}

TEST_F(LifeTest, ACopyLeadsToItsOwnPartsAndKeepsNoListeners) {
    Ref<Object> window = Object::make("window");
    Ref<Object> outside = Object::make("outside");
    Ref<Witness> script = window->add<Witness>();
    Ref<Witness> second = window->add<Witness>();
    script->partner = Object::make("text", window);
    second->partner = outside;

    Ref<Object> copy = window->copy();
    auto scripts = copy->getAll<Witness>();
    ASSERT_EQ(scripts.size(), 2u);
    // A reference into the copied tree is led to the matching part of the copy; one that points
    // outside stays as it is. So destroying the window later takes nothing from the copy.
    EXPECT_EQ(scripts[0]->partner, copy->child("text"));
    EXPECT_NE(scripts[0]->partner, script->partner);
    EXPECT_EQ(scripts[1]->partner, outside);
    window->destroy();
    Frame::step(0.1);
    EXPECT_TRUE(scripts[0]->partner);
}

TEST_F(LifeTest, ReparentingKeepsLocalValuesOrThePlaceInTheWorld) {
    Ref<Object> left = Object::make("left"), right = Object::make("right"), child = Object::make("child", left);
    left->setPosition({10, 0, 0});
    right->setPosition({0, 5, 0});
    right->setRotation(90);
    right->setScale(2);
    child->setPosition({1, 2, 3});
    child->setParent(right);
    EXPECT_EQ(child->position(), vec3(1, 2, 3));
    child->setParent(left);
    vec3 before = child->worldPosition();
    child->setParent(right, true);
    EXPECT_LT(glm::distance(child->worldPosition(), before), 1e-4f);
    // The new parent is turned by 90 and doubled, so the child needs -90 and 0.5 to stay as it was
    // in the world at (11, 2, 3).
    EXPECT_NEAR(child->rotation().z, -90, 1e-3);
    EXPECT_NEAR(child->scale().x, 0.5f, 1e-5);
}

// --- routines, timers, tweens ------------------------------------------------------------------------------------------------

class Walker : public Component {
    COMPONENT(Walker)
public:
    // co_return makes this a routine even though it waits for nothing; it is over when the call
    // returns.
    Routine instant() { calls.push_back("instant"); co_return; }
    Routine frames(int count) {
        for (int i = 0; i < count; ++i) {
            co_await nextFrame();
            calls.push_back("frame" + std::to_string(i));
        }
    }
    Routine late() {
        co_await endOfFrame();
        calls.push_back("end");
        // Already at the end of a frame, so this waits for the end of the next.
        co_await endOfFrame();
        calls.push_back("end again");
    }
    RoutineOf<int> answer(float after) {
        co_await seconds(after);
        co_return 42;
    }
    Routine asks() {
        int got = co_await answer(0.3f);
        calls.push_back("got" + std::to_string(got));
        co_await frames(1);
        calls.push_back("done");
    }
    Routine waitsFor(Routine other) {
        co_await other;
        calls.push_back("after");
    }
    Routine stopsAll() {
        // Stops this routine too, but it runs on to its next wait and does not come back from it.
        Routine::stopAll(this);
        calls.push_back("still here");
        co_await nextFrame();
        calls.push_back("never");
    }
};
REGISTER(Walker)

TEST_F(LifeTest, RoutinesRunAtOnceAndThenOnceAFrame) {
    Ref<Walker> walker = Object::make("walker")->add<Walker>();
    EXPECT_FALSE(walker->instant().running());
    walker->frames(2);
    walker->late();
    EXPECT_EQ(taken(), "instant");
    Frame::step(0.1);
    EXPECT_EQ(taken(), "frame0 end");
    Frame::step(0.1);
    EXPECT_EQ(taken(), "frame1 end again");
    EXPECT_EQ(Routines::count(), 0);
}

TEST_F(LifeTest, RoutinesWaitForEachOtherWithinTheFrame) {
    Ref<Walker> walker = Object::make("walker")->add<Walker>();
    walker->asks();
    Frame::step(0.2);
    EXPECT_EQ(taken(), "");
    Frame::step(0.2);
    // 0.4 seconds are past the 0.3 of answer(), and the routine that waits for it goes on in the
    // same frame. frames(1) then needs a frame of its own.
    EXPECT_EQ(taken(), "got42");
    Frame::step(0.2);
    EXPECT_EQ(taken(), "frame0 done");
}

TEST_F(LifeTest, RoutinesEndWithTheirOwnerAndReleaseThoseWhoWait) {
    Ref<Walker> owner = Object::make("owner")->add<Walker>(), other = Object::make("other")->add<Walker>();
    Routine road = owner->frames(100);
    other->waitsFor(road);
    owner->object().setActive(false);
    Frame::step(0.1);
    EXPECT_EQ(taken(), "frame0");  // goes on while hidden
    owner->object().destroy();
    Frame::step(0.1);
    EXPECT_FALSE(road.running());
    taken();
    Frame::step(0.1);
    // The end of road lets the waiting routine of the other owner go on, rather than leaving it to
    // wait for ever.
    EXPECT_EQ(taken(), "after");

    Routine first = other->frames(5);
    other->stopsAll();
    EXPECT_EQ(taken(), "still here");
    Frame::step(0.1);
    EXPECT_EQ(taken(), "");
    EXPECT_FALSE(first.running());
    EXPECT_EQ(Routines::count(), 0);
}

/// Else tweens would jump, and requests under way be given up.
TEST_F(LifeTest, HoursOfSleepAreAShortFrameForAllButTheRealTime) {
    Frame::step(8 * 3600, true);
    // The 28800 seconds go to real() in full; now() and realDelta() get 0.25.
    EXPECT_EQ(Time::real(), 8 * 3600);
    EXPECT_EQ(Time::now(), 0.25);
    EXPECT_EQ(Time::realDelta(), 0.25f);
}

TEST_F(LifeTest, TimersRepeatAtMostOnceAFrame) {
    Ref<Walker> owner = Object::make("owner")->add<Walker>();
    int count = 0;
    Timer::repeat(owner, "countdown", 0.5f, 0.2f, bind(owner.get(), [&] {
                      if (++count == 3) Timer::cancel(owner, "countdown");
                  }));
    // The first call is due at 0.5, the others 0.2 apart. The frame of 1 second brings one call,
    // not five, and the missed ones are not made up: 0.1 later there is none, 0.2 after that comes
    // the third.
    for (auto [seconds, expected] : {std::pair{0.4, 0}, {0.15, 1}, {1.0, 2}, {0.1, 2}, {0.2, 3}, {1.0, 3}}) {
        Frame::step(seconds);
        EXPECT_EQ(count, expected);
    }
}

TEST_F(LifeTest, TweensArriveExactlyAndReplaceTheirKind) {
    Ref<Object> page = Object::make("page");
    Ref<Walker> owner = page->add<Walker>();
    int done = 0;
    auto report = bind(owner.get(), [&] { ++done; });
    Tween::move(page, {5, 0, 0}, {.time = 0, .done = report});
    EXPECT_EQ(page->position().x, 5);
    EXPECT_EQ(done, 1);

    Tween::move(page, {100, 0, 0}, {.time = 1, .done = report});
    Tween::move(page, {0, 7, 0}, {.time = 0.3f, .ease = Ease::linear, .done = report, .axes = Axes::y});
    // The tweens for y and x share between them what the first one moved, so it ends without a
    // report: done is 1 from above, 2 after y, 3 after x.
    Tween::move(page, {9, 0, 0}, {.time = 0.2f, .delay = 0.4f, .done = report, .axes = Axes::x});
    Frame::step(0.15);
    EXPECT_NEAR(page->position().y, 3.5f, 1e-5);
    EXPECT_EQ(page->position().x, 5);
    Frame::step(0.15);
    EXPECT_EQ(page->position(), vec3(5, 7, 0));
    EXPECT_EQ(done, 2);
    Frame::step(0.2);
    Frame::step(0.2);
    EXPECT_EQ(page->position(), vec3(9, 7, 0));
    EXPECT_EQ(done, 3);

    page->setRotation(10);
    Tween::rotateBy(page, {0, 0, 360}, {.time = 0.1f});
    Tween::scale(page, vec3(2), {.time = 5});
    Frame::step(0.1);
    // 10 + 360: the angle is kept as it is, not wrapped to 10.
    EXPECT_EQ(page->rotation().z, 370);
    page->destroy();
    Frame::step(0.1);
    Frame::step(0.1);
    EXPECT_EQ(done, 3);
}

// --- rectangles --------------------------------------------------------------------------------------------------------------

TEST_F(LifeTest, RectanglesFollowTheirParent) {
    Ref<Object> canvas = Object::make("canvas");
    canvas->setSizeDelta({640, 1136});
    Ref<Object> box = Object::make("box", canvas);
    struct Case {
        vec2 min, max, pivot, position, delta, size, place;
    };
    // Each row gives anchors, pivot, offset and size change, on a canvas of 640 by 1136 with its
    // origin in the middle. Second row: the top left corner is (-320, 568), so 8 and -8 give
    // (-312, 560). Third: stretched over the whole, 640 - 40 = 600 and 1136 - 36 = 1100. Fourth:
    // from the lower left, -320 + 5 and -568 + 6.
    for (const Case& c : std::initializer_list<Case>{
             {{.5f, .5f}, {.5f, .5f}, {.5f, .5f}, {10, 20}, {100, 50}, {100, 50}, {10, 20}},
             {{0, 1}, {0, 1}, {0, 1}, {8, -8}, {100, 50}, {100, 50}, {-312, 560}},
             {{0, 0}, {1, 1}, {.5f, .5f}, {0, 0}, {-40, -36}, {600, 1100}, {0, 0}},
             {{0, 0}, {1, 0}, {0, 0}, {5, 6}, {0, 90}, {640, 90}, {-315, -562}},
         }) {
        box->setRect({c.min, c.max, c.pivot, c.position, c.delta});
        EXPECT_EQ(box->size(), c.size);
        EXPECT_EQ(vec2(box->position()), c.place);
    }
    canvas->setSizeDelta({1000, 1136});
    EXPECT_EQ(box->size(), vec2(1000, 90));
    // The box still has the last row's rectangle: half of 1000 is 500, and -500 + 5 = -495.
    EXPECT_EQ(box->position().x, -495);
    box->setPosition({0, 0, 0});  // both describe one place
    // From the lower left corner at (-500, -568) the middle is 500 and 568 away.
    EXPECT_EQ(box->anchoredPosition(), vec2(500, 568));
}
}  // namespace
