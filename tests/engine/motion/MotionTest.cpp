/*
 * Checks clips that move named parts of a tree and the state graph that picks which clip plays.
 * Small pieces of XML are read against a bundle made in memory, played on root/body/arm and
 * stepped by set times, so that the expected values can be worked out by hand. Clip events reach a
 * component on root, which writes them to one shared string; faults in the XML go to `log`, which
 * is why some tests first make sure it is empty.
 */
#include "../assets/AssetTest.h"
#include "engine/motion/Animator.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/ui/Image.h"

namespace {
std::string calls;

/// Takes the events of clips.
class Taker : public Component {
    COMPONENT(Taker)
public:
    void onStep() { calls += "step "; }
    OPERATION(onStep);
    // The number in the brackets of a clip's `call` arrives as the argument: onHit(7) is written
    // as "hit7".
    void onHit(int strength) { calls += "hit" + std::to_string(strength) + " "; }
    OPERATION(onHit);
    void onEnd() {
        calls += "end ";
        // Hides the object from within its own event, while the clip still has time left to play
        // in that frame.
        if (leaves) object().setActive(false);
    }
    OPERATION(onEnd);
    bool leaves = false;
};
REGISTER(Taker)

class MotionTest : public AssetTest {
protected:
    void SetUp() override {
        AssetTest::SetUp();
        calls.clear();
        root = Object::make("root");
        root->add<Taker>();
        arm = Object::make("arm", Object::make("body", root));
        arm->add<Image>();
    }
    Ref<Clip> clip(const std::string& xml) { return Clip::read(xml, *source, "Test.anim"); }
    Ref<Animator> animator(const std::string& xml) {
        Ref<Animator> made = root->add<Animator>();
        made->setGraph(AnimatorGraph::read(xml, *source, "Test.animator"));
        return made;
    }
    Ref<ClipPlayer> player(const std::string& xml) {
        Ref<ClipPlayer> made = root->add<ClipPlayer>();
        made->clip = clip(xml);
        made->play();
        return made;
    }
    static std::string taken() { return std::exchange(calls, {}); }

    // Stand turns the arm by 10 degrees a second and starts over after 2 seconds; Hit holds 90 and
    // has its event at its very end; Wink touches alpha alone.
    Ref<Bundle> source = bundle({
        {"Stand.anim", "<clip loop='true' length='2'><rotation of='arm'>0: 0; 2: 20</rotation></clip>"},
        {"Hit.anim", "<clip length='0.5'><rotation of='arm'>0: 90</rotation><event at='0.5' call='onEnd'/></clip>"},
        {"Wink.anim", "<clip length='0.3'><alpha of='arm'>0: 0.5</alpha></clip>"},
        {"Eye.png", picture(2, 2)},
    });
    Ref<Object> root, arm;
};

TEST_F(MotionTest, TracksMoveOnlyWhatTheyName) {
    arm->setPosition({1, 2, 3});
    arm->setRotation({10, 0, 0});
    player(R"(<clip>
        <pos of="body/arm">0: 10 20; 1: 20 40 linear</pos>
        <rotation of="arm">0: 0; 1: 90 quadIn</rotation>
        <scale of="arm">0.5: 2; 1: 4 jump</scale>
        <color of="arm">0: #ff0000</color>
        <alpha of="arm">0: 1; 1: 0</alpha>
        <active of="body">0: true; 1: false</active>
        <fill of="arm">0: 1; 1: 0 linear</fill>
        <image of="arm">0: Eye</image>
    </clip>)");
    ASSERT_TRUE(log.empty()) << log[0];
    Frame::step(0.5);
    // Half-way, 10 to 20 gives 15 and 20 to 40 gives 30; a key of two numbers leaves z at its 3.
    EXPECT_EQ(arm->position(), vec3(15, 30, 3));
    // quadIn squares the share of time: 0.5 * 0.5 * 90 = 22.5. A single number turns about z and
    // leaves x alone.
    EXPECT_EQ(arm->rotation(), vec3(10, 0, 22.5f));
    EXPECT_EQ(arm->scale(), vec3(2));
    EXPECT_EQ(arm->get<Image>()->color(), (Color{1, 0, 0, 0.5f}));
    EXPECT_EQ(arm->get<Image>()->fill(), 0.5f);
    EXPECT_EQ(arm->get<Image>()->sprite()->name(), "Eye");
    EXPECT_TRUE(arm->activeInTree());
    Frame::step(0.5);
    EXPECT_EQ(arm->scale(), vec3(4));
    EXPECT_FALSE(arm->activeInTree());

    arm->setScale(1);
    Frame::step(0.5);
    EXPECT_EQ(arm->scale(), vec3(1));  // a clip at rest leaves it to others
}

TEST_F(MotionTest, EachEventComesOncePerPass) {
    const char* events = "<event at='1' call='onEnd'/><event at='0.25' call='onHit(7)'/><event at='0' call='onStep'/>";
    Ref<ClipPlayer> once = player(std::string("<clip>") + events + "</clip>");
    Frame::step(0.1);
    EXPECT_EQ(taken(), "step ");
    Frame::step(5);
    EXPECT_EQ(taken(), "hit7 end ");
    EXPECT_FALSE(once->playing());
    Frame::step(5);
    EXPECT_EQ(taken(), "");

    once->clip = clip(std::string("<clip loop='true'>") + events + "</clip>");
    once->play();
    Frame::step(2.5);
    // A pass lasts 1 second, so 2.5 seconds hold the start at 0, 1 and 2, the hit at 0.25, 1.25
    // and 2.25, and the end at 1 and 2.
    EXPECT_EQ(taken(), "step hit7 end step hit7 end step hit7 ");
    Frame::step(0.5);
    EXPECT_EQ(taken(), "end step ");

    root->get<Taker>()->leaves = true;
    Frame::step(2);
    EXPECT_EQ(taken(), "hit7 end ");  // nobody is there any more
}

TEST_F(MotionTest, AnEventWithoutATakerIsLoggedOnce) {
    player("<clip loop='true'><event at='0.1' call='onNothing'/></clip>");
    Frame::step(1);
    EXPECT_EQ(log, std::vector<std::string>{"Test.anim: nothing takes the event onNothing"});
}

// The first state, Stand, is where it starts. Hit has no condition on its way back, so it leaves
// when its clip is over. Damage is awaited in both layers: the first turns the arm with Hit while
// the second changes its alpha with Wink.
const char* figure = R"(<animator>
    <int name="Hp" value="5"/> <trigger name="Damage"/> <bool name="Sad"/> <float name="Wind"/>
    <state name="Stand" clip="Stand"> <to state="Down" when="Hp below 1 and not Sad"/> </state>
    <state name="Hit" clip="Hit"> <to state="Stand" fade="0.5"/> </state>
    <state name="Down"/>
    <any> <to state="Hit" when="Damage"/> </any>
    <layer>
      <state name="Calm"/> <state name="Wink" clip="Wink"> <to state="Calm" when="end"/> </state>
      <any> <to state="Wink" when="Damage"/> </any>
    </layer>
  </animator>)";

TEST_F(MotionTest, StatesFollowParametersTriggersAndTheEndsOfClips) {
    Ref<Animator> animator = this->animator(figure);
    ASSERT_TRUE(log.empty()) << log[0];
    EXPECT_TRUE(animator->isIn("Stand"));
    Frame::step(3);
    // Counted in passes of the clip, not in seconds: 3 / 2 = 1.5. The arm is 1 second into the
    // second pass, at 10 degrees.
    EXPECT_FLOAT_EQ(animator->time(), 1.5f);
    EXPECT_FLOAT_EQ(arm->rotation().z, 10);

    animator->setTrigger("Damage");
    animator->setTrigger("Nobody");
    // A trigger is only noted when set; evaluate() acts on it without letting time pass.
    EXPECT_TRUE(animator->isIn("Stand"));
    animator->evaluate();
    EXPECT_TRUE(animator->isIn("Hit"));
    EXPECT_EQ(animator->time(), 0);
    EXPECT_EQ(arm->rotation().z, 90);
    EXPECT_EQ(arm->get<Image>()->color().a, 0.5f);  // the second layer went by the same trigger

    Frame::step(0.4);
    EXPECT_TRUE(animator->isIn("Hit"));
    EXPECT_EQ(taken(), "");
    Frame::step(0.4);
    EXPECT_EQ(taken(), "end ");  // though the state ends with it
    EXPECT_TRUE(animator->isIn("Stand"));
    // Hit ended 0.3 seconds before this frame did, but Stand begins at 0 and gets none of the
    // rest.
    EXPECT_EQ(animator->time(), 0);
    Frame::step(0.25);
    // Stand has run 0.25 seconds to 2.5 degrees, and the pose it fades from is still 90.
    EXPECT_FLOAT_EQ(arm->rotation().z, (90 + 2.5f) / 2);  // half-way through the fade

    animator->setInt("Hp", 0);
    animator->setBool("Sad", true);
    Frame::step(0.1);
    EXPECT_TRUE(animator->isIn("Stand"));
    animator->setBool("Sad", false);
    Frame::step(0.1);
    EXPECT_TRUE(animator->isIn("Down"));
}

TEST_F(MotionTest, HidingBeginsAnewAndDisablingPauses) {
    Ref<Animator> animator = this->animator(figure);
    animator->setInt("Hp", 3);
    animator->play("Hit");
    Frame::step(0.2);
    animator->setEnabled(false);
    Frame::step(0.2);
    animator->setEnabled(true);
    EXPECT_TRUE(animator->isIn("Hit"));
    // 0.2 of 0.5 seconds; the time spent disabled is not counted.
    EXPECT_FLOAT_EQ(animator->time(), 0.4f);

    root->setActive(false);
    // Hiding brings back the value from the graph, not the 3 set above; what is set while hidden
    // is kept.
    EXPECT_EQ(animator->getInt("Hp"), 5);
    animator->setInt("Hp", 0);
    root->setActive(true);
    EXPECT_TRUE(animator->isIn("Stand"));
    EXPECT_EQ(animator->time(), 0);
    EXPECT_EQ(arm->rotation().z, 0);
    Frame::step(0.1);
    EXPECT_TRUE(animator->isIn("Down"));
}

TEST_F(MotionTest, CrossFadesAndReplacedClips) {
    Ref<Animator> animator = this->animator(figure);
    Frame::step(1);
    animator->crossFadeShare("Stand", 0.5f);  // half of two seconds, into the same state
    EXPECT_EQ(animator->time(), 0);
    // The fade has only begun, so the arm still stands where the old pass left it. Half a second
    // later that 10 is unchanged and the new pass has reached 5.
    EXPECT_FLOAT_EQ(arm->rotation().z, 10);
    Frame::step(0.5);
    EXPECT_FLOAT_EQ(arm->rotation().z, (10 + 5) / 2.f);
    animator->speed = 0;
    Frame::step(0.5);
    EXPECT_FLOAT_EQ(arm->rotation().z, (10 + 5) / 2.f);
    animator->speed = 1;

    animator->replaceClip("Down", clip("<clip length='1'><scale>0: 3</scale></clip>"));
    animator->crossFade("Down", 0);
    EXPECT_EQ(root->scale(), vec3(3));
    animator->play("Stand", 0.5f);
    EXPECT_FLOAT_EQ(arm->rotation().z, 10);
    animator->play("Nowhere");
    EXPECT_TRUE(animator->isIn("Stand"));
    EXPECT_EQ(log.size(), 1);

    Ref<Object> copy = root->copy();
    EXPECT_TRUE(copy->get<Animator>()->isIn("Stand"));
    EXPECT_EQ(copy->get<Animator>()->time(), 0);
    Frame::step(1);
    EXPECT_FLOAT_EQ(copy->child("body/arm")->rotation().z, 10);
    // Started at half of its 2 seconds, the original comes after 1 more to the end of the pass,
    // which is the start of the next.
    EXPECT_FLOAT_EQ(arm->rotation().z, 0);
}

TEST_F(MotionTest, APartThatIsReplacedIsMovedToo) {
    player("<clip loop='true' length='1'><rotation of='arm'>0: 45</rotation></clip>");
    arm->destroy();
    arm = Object::make("arm", root->child("body"));
    // The old arm goes with the first frame; by the second the clip must have found the new one by
    // name.
    Frame::step(0.1);
    Frame::step(0.1);
    EXPECT_EQ(arm->rotation().z, 45);
}

TEST_F(MotionTest, FaultsTellTheirLine) {
    struct Case {
        const char *xml, *fault;
    };
    const Case clips[] = {
        {"<clip>\n<pos>0: 1 2 3 4</pos></clip>", "2: no key of pos: 0: 1 2 3 4"},
        {"<clip>\n<alpha>0: 1 1</alpha></clip>", "2: no key of alpha: 0: 1 1"},
        {"<clip>\n<pos>soon: 1 2</pos></clip>", "2: no key of pos: soon: 1 2"},
        {"<clip>\n<pos/></clip>", "2: no keys"},
        {"<clip\nlength='0.5'><pos>1: 0 0</pos></clip>", "2: the clip can't last 0.5"},
        {"<clip>\n<event call='x'/></clip>", "2: an event needs a time `at` and an operation to `call`"},
        {"<clip>\n\n<image>0: Nobody</image></clip>", "3: no key of image: 0: Nobody"},
        {"\n<object/>", "2: no clip"},
    };
    const Case graphs[] = {
        {"<animator>\n<state name='A' clip='None'/></animator>", "2: no clip None"},
        {"<animator><state name='A'>\n<to state='B'/></state></animator>", "2: no state B"},
        {"<animator><state name='A'>\n<to state='A' when='Hp above 3'/></state></animator>", "2: no condition: Hp above 3"},
        {"\n<animator/>", "2: no states"},
    };
    auto expect = [&](const Case& entry, const std::string& file) {
        // A failed ASSERT leaves only this lambda, so the loops go on with the next entry.
        ASSERT_FALSE(log.empty()) << entry.xml;
        EXPECT_EQ(log[0], file + ":" + entry.fault);
        log.clear();
    };
    // Runs on through both tables, so that each entry has a file name of its own in the message.
    int number = 0;
    for (auto& entry : clips) {
        std::string file = std::to_string(++number) + ".anim";
        Clip::read(entry.xml, *source, file);
        expect(entry, file);
    }
    for (auto& entry : graphs) {
        std::string file = std::to_string(++number) + ".animator";
        AnimatorGraph::read(entry.xml, *source, file);
        expect(entry, file);
    }
}
}  // namespace

TEST_F(MotionTest, WhatTheNextClipDoesNotKeyGoesBack) {
    arm->get<Image>()->setAlpha(0.9f);
    Ref<Animator> moving = animator("<animator><state name='Stand' clip='Stand'/><state name='Wink' clip='Wink'/></animator>");
    moving->play("Wink");
    Frame::step(0.1);
    moving->crossFade("Stand", 0.2f);
    Frame::step(0.1);
    // Half of the fade from 0.5 to the 0.9 that was there before Wink: 0.7.
    EXPECT_NEAR(arm->get<Image>()->color().a, 0.7f, 0.001f);
    Frame::step(0.2);
    EXPECT_FLOAT_EQ(arm->get<Image>()->color().a, 0.9f);
    arm->get<Image>()->setAlpha(0.2f);
    Frame::step(0.1);
    EXPECT_FLOAT_EQ(arm->get<Image>()->color().a, 0.2f) << "it is the game's again";
}
