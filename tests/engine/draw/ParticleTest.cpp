/*
 * Checks when particle systems start and stop, how many particles they give out, and how particles
 * and trails move and fade. Most tests count lit pixels or look at single ones, at 10 pixels a
 * unit; the one about numbers counts triangles instead. Time passes only through step(), so each
 * place and number can be worked out from the seconds added up. Systems are made hidden, since
 * showing one sets it off.
 */
#include "../Headless.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/draw/TrailRenderer.h"

namespace {
/// 100 x 100 pixels show 10 x 10 units; the world's origin is in the middle.
class ParticleTest : public Headless {
protected:
    ParticleTest() : Headless(100, 100) {}
    void SetUp() override {
        Headless::SetUp();
        Object::make("Camera")->add<Camera>();
    }
    /// A square of one unit that goes to the right, a unit a second.
    Ref<ParticleSystem> addSystem(Object* parent = nullptr) {
        Ref<Object> object = Object::make("Particles", parent);
        // An automatic system plays as soon as it is shown, so it stays hidden until the test has
        // set its values.
        object->setActive(false);
        Ref<ParticleSystem> system = object->add<ParticleSystem>();
        // A single particle at time 0.
        system->bursts = {{0, 1}};
        system->life = 3;
        system->direction = 0;
        system->width = 1;
        return system;
    }
    /// How many pixels are lit.
    int lit() const {
        int count = 0;
        for (int i = 0; i < 100 * 100; ++i) count += pixel(i % 100, i / 100) != "#000000";
        return count;
    }
};

TEST_F(ParticleTest, TheyStartWhenShownAndPlayUntilTheLastIsGone) {
    Ref<Object> effect = Object::make("Effect");
    Ref<ParticleSystem> first = addSystem(effect), second = addSystem(effect);
    second->automatic = false;
    EXPECT_FALSE(ParticleSystem::anyPlaying(*effect));
    first->object().setActive(true);
    second->object().setActive(true);
    EXPECT_TRUE(first->playing()) << "inside the call";
    EXPECT_FALSE(second->playing());
    for (int i = 0; i < 28; ++i) step(0.1);
    EXPECT_TRUE(ParticleSystem::anyPlaying(*effect));
    EXPECT_EQ(pixel(78, 50), "#FFFFFF") << "2.8 units to the right";
    // One square of 10 x 10 pixels: the second system has given out nothing.
    EXPECT_EQ(lit(), 100);
    // This brings the time to 3.1 seconds, past the particle's life of 3.
    for (int i = 0; i < 3; ++i) step(0.1);
    EXPECT_FALSE(ParticleSystem::anyPlaying(*effect));
    EXPECT_EQ(lit(), 0);
    // Sets off the second one too, although it isn't automatic.
    ParticleSystem::playAll(*effect);
    EXPECT_TRUE(first->playing() && second->playing());
    effect->setActive(false);
    // Asking a hidden system to play does nothing, and the request isn't kept for later either:
    // once shown again, just the automatic one runs.
    second->play();
    EXPECT_FALSE(first->playing() || second->playing()) << "nobody waits for what is hidden";
    effect->setActive(true);
    EXPECT_TRUE(first->playing());
    EXPECT_FALSE(second->playing());
}

TEST_F(ParticleTest, TwoOfAKindScatterDifferently) {
    Ref<ParticleSystem> first = addSystem();
    first->direction = {0, 360};
    first->bursts = {{0, 5}};
    first->object().setActive(true);
    const Ref<ParticleSystem> second = first->object().copy(nullptr)->get<ParticleSystem>();
    step(2);
    const int both = lit();
    second->object().setActive(false);
    step(0);
    // If both had drawn the same random directions, their squares would cover each other exactly
    // and hiding one would change nothing.
    EXPECT_GT(both, lit() + 50) << "a square has 100 pixels";
}

TEST_F(ParticleTest, AsManyComeInOneLongFrameAsInManyShortOnes) {
    for (bool loop : {false, true}) {
        Ref<ParticleSystem> systems[2] = {addSystem(), addSystem()};
        size_t triangles[2];
        for (int i : {0, 1}) {
            ParticleSystem& system = *systems[i];
            system.loop = loop;
            system.rate = 20;
            system.bursts = {{0, 3}, {0.55f, 5}, {1, 7}};
            // Longer than the test, so no particle is lost before the count.
            system.life = 100;
            system.object().setActive(true);
            // 2.5 / 64 has an exact binary value, so the short steps add up to just 2.5 seconds.
            for (int frame = 0; frame < (i ? 64 : 1); ++frame) step(i ? 2.5 / 64 : 2.5);
            DrawList list;
            system.draw(list);
            triangles[i] = list.indices().size() / 3;
            system.object().setActive(false);
        }
        EXPECT_EQ(triangles[0], triangles[1]);
        // Two triangles a particle. Without loop one second gives 3 + 5 + 7 from bursts and 20
        // from the rate, 35 in all. With loop there are two full rounds of 15, the burst of 3 at
        // second 2 and 50 from the rate, 83 in all; the next burst would come at 2.55.
        EXPECT_EQ(triangles[0], loop ? 2 * (2 * 15 + 3 + 50) : 2 * (15 + 20));
    }
}

TEST_F(ParticleTest, TheyFallGrowFadeAndFollowOrStay) {
    Ref<ParticleSystem> system = addSystem();
    system->speed = 0;
    system->gravity = 2;
    system->life = 4;
    system->growth = {1, 3};
    // The colours are spread evenly over the life, so red holds for the first half and fading
    // starts at second 2.
    system->colors = {{1, 0, 0, 1}, {1, 0, 0, 1}, {0, 0, 0, 1}};
    system->object().setActive(true);
    step(0.001);
    EXPECT_EQ(pixel(50, 50), "#FF0000");
    for (int i = 0; i < 20; ++i) step(0.1);
    // Half of 2 times 2 squared is 4 units, which is row 90.
    EXPECT_EQ(pixel(50, 90), "#FF0000") << "4 units down after 2 seconds";
    // Half way through its life the growth from 1 to 3 stands at 2, so the square has 20 x 20
    // pixels.
    EXPECT_NEAR(lit(), 400, 25) << "twice as wide";
    for (bool detached : {false, true}) {
        Ref<ParticleSystem> moving = addSystem();
        moving->speed = 0;
        moving->detached = detached;
        moving->object().setActive(true);
        step(0.1);
        // The particle was born at the old place. A detached one stays there, at pixel 50, and any
        // other goes along to pixel 20.
        moving->object().setPosition({-3, 0, 0});
        step(0.1);
        EXPECT_EQ(pixel(20, 50), detached ? "#000000" : "#FFFFFF");
        EXPECT_EQ(pixel(50, 50), detached ? "#FFFFFF" : "#000000");
        moving->object().destroy();
    }
}

TEST_F(ParticleTest, ATrailMarksTheWayForItsTime) {
    Ref<TrailRenderer> trail = Object::make("Trail")->add<TrailRenderer>();
    trail->width = 1;
    trail->time = 1;
    for (int i = 0; i <= 20; ++i) {
        // 0.4 units every 0.1 seconds, so one second of trail is about 4 units long and ends at x
        // 4, pixel 90.
        trail->object().setPosition({-4 + i * 0.4f, 0, 0});
        step(0.1);
    }
    EXPECT_EQ(pixel(85, 45), "#000000") << "half a unit to each side";
    EXPECT_NE(pixel(85, 50), "#000000");
    EXPECT_NE(pixel(60, 50), "#000000");
    // Pixel 45 lies 4.5 units back, passed 1.1 seconds ago; pixel 60 is 3 units back and still
    // within the second.
    EXPECT_EQ(pixel(45, 50), "#000000") << "more than a second ago";
    // The shorter time holds for the marks already made: 0.3 seconds reach back little more than a
    // unit, so pixel 60 goes dark.
    trail->time = 0.3f;
    step(0.1);
    EXPECT_EQ(pixel(60, 50), "#000000");
    for (int i = 0; i < 5; ++i) step(0.1);
    EXPECT_EQ(lit(), 0) << "it stands still";
}
}  // namespace
