/*
 * Tests how one scene replaces another during a frame and what outlives the change. Witness
 * components append to the shared string sceneCalls as they wake, start and are destroyed, and a
 * test takes the string out with taken(), which empties it for the next stretch. SetUp() packs the
 * scenes into a file and opens it through Resources, where Scene::load() then finds them by name.
 */
#include "engine/Engine.h"
#include "engine/assets/Scene.h"

#include <fstream>

#include "AssetTest.h"
#include "engine/assets/Template.h"

namespace {
std::string sceneCalls;

/// Notes when it wakes and starts, and what it finds then.
class SceneWitness : public Component {
    COMPONENT(SceneWitness)
public:
    Ref<Object> partner;
    FIELD(partner);

    // Second/Inner stands after First in the scene, so First can find it here just because the
    // whole tree is built before its components wake.
    void wake() override { sceneCalls += object().name() + ".wake(" + (Object::find("Second/Inner") ? "found" : "missed") + ") "; }
    void start() override { sceneCalls += object().name() + ".start "; }
    void onDestroy() override { sceneCalls += object().name() + ".destroy "; }
};
REGISTER(SceneWitness)

class SceneTest : public AssetTest {
protected:
    void SetUp() override {
        AssetTest::SetUp();
        const std::string file = folder / "scenes.pack";
        std::ofstream(file, std::ios::binary) << packed({
            {"Scenes/Title.prefab", R"(<scene>
                <object name="First" component="SceneWitness" partner="Inner"/>
                <object name="Second"><object name="Inner" component="SceneWitness" partner="First"/></object>
                <object name="Hidden" active="false" component="SceneWitness"/>
            </scene>)"},
            {"Scenes/Home.prefab", "<scene><object name='Home'/></scene>"},
            {"UI/Window.prefab", "<object/>"},
        });
        ASSERT_TRUE(Resources::open(file));
        sceneCalls.clear();
    }
    static std::string taken() { return std::exchange(sceneCalls, {}); }
};

TEST_F(SceneTest, ReplacesAllButWhatIsKept) {
    Ref<Object> old = Object::make("old"), kept = Object::make("kept");
    old->add<SceneWitness>();
    kept->keepAcrossScenes();
    Object::make("child", kept);
    // Drops what was noted while the witness was added to old.
    taken();

    Scene::load("title");
    EXPECT_TRUE(old);
    Frame::step(0.1);
    // The old object still starts in this frame before it goes. Hidden is inactive and doesn't
    // wake, and the new objects start a frame later.
    EXPECT_EQ(taken(), "old.start old.destroy First.wake(found) Inner.wake(found) ");
    // The test still holds this Ref, yet it turns false once its object is destroyed.
    EXPECT_FALSE(old);
    EXPECT_TRUE(kept->child("child"));
    EXPECT_EQ(Scene::active(), "title");
    EXPECT_EQ(Object::find("First")->get<SceneWitness>()->partner, Object::find("Second/Inner"));
    EXPECT_EQ(Object::find("Inner")->get<SceneWitness>()->partner, Object::find("First"));
    Frame::step(0.1);
    EXPECT_EQ(taken(), "First.start Inner.start ");

    instantiate("UI/Window");
    EXPECT_EQ(Scene::active(), "title");
    Scene::load("Nowhere");
    Frame::step(0.1);
    EXPECT_TRUE(Object::find("First"));
    EXPECT_FALSE(instantiate("UI/Nothing"));
    EXPECT_EQ(log.size(), 2);
}

class SceneWaiter : public Component {
    COMPONENT(SceneWaiter)
public:
    Routine go() {
        Scene::load("Home");
        co_await Scene::loaded();
        sceneCalls += Object::find("Home") ? "arrived " : "too early ";
    }
};
REGISTER(SceneWaiter)

TEST_F(SceneTest, ARoutineOnAKeptObjectCanWaitForTheChange) {
    Ref<Object> kept = Object::make("kept");
    // Without this the change would destroy the object, and the component whose routine is waiting
    // with it.
    kept->keepAcrossScenes();
    kept->add<SceneWaiter>()->go();
    Frame::step(0.1);
    // One step leaves the routine waiting; the next lets it go on, with Home already there.
    EXPECT_EQ(taken(), "");
    Frame::step(0.1);
    EXPECT_EQ(taken(), "arrived ");
}
}  // namespace
