/*
 * Checks the loading screen: its bar, which update() moves frame by frame towards the value of
 * setBarCount(), and its cover, which startFadeIn() takes away and startFadeOut() brings back.
 */
#include "core/ZT_Loading.h"

#include "../ui/Client.h"
#include "engine/ui/Label.h"

namespace {
class Loading : public Client {
protected:
    void SetUp() override {
        Client::SetUp();
        ZT_Loading::init();
        bar = canvas->child("Loading/ProgressBar");
    }
    /// What the bar tells in each of the next frames.
    std::string glide(int frames = 7) {
        std::string shown;
        while (frames-- > 0) {
            ZT_Loading::update();
            shown += bar->child("Text")->get<Label>()->text() + " ";
        }
        return shown;
    }
    Ref<Object> bar;
};
}  // namespace

TEST_F(Loading, BarGlidesUpInFiveFrames) {
    EXPECT_FALSE(bar->active());
    ZT_Loading::setBarCount(33);
    EXPECT_EQ(glide(2), "0% 0% ") << "it waits until it is seen";
    ZT_Loading::drawProgressBar();
    // 33 is reached in five equal steps of 6.6, and the text cuts off the fraction: 6.6, 13.2,
    // 19.8, 26.4, 33.
    EXPECT_EQ(glide(), "6% 13% 19% 26% 33% 33% 33% ");
    EXPECT_FALSE(ZT_Loading::isLoadingMove());
    EXPECT_NEAR(bar->child("BarMask/Bar")->scale().x, 0.33, 1e-4);
    ZT_Loading::setBarCount(20);
    EXPECT_EQ(glide(2), "33% 33% ") << "never back";
    // A count above 100 still ends as complete.
    ZT_Loading::setBarCount(120);
    glide();
    EXPECT_TRUE(ZT_Loading::isLoadComplete());
}

TEST_F(Loading, CoverComesAndGoesOnce) {
    ZT_Loading::setFadeAnimTime(0.3f);
    EXPECT_TRUE(isShown("Loading"));
    ZT_Loading::startFadeIn();
    EXPECT_TRUE(ZT_Loading::isFade());
    wait(0.4);
    EXPECT_FALSE(ZT_Loading::isFade() || isShown("Loading"));

    ZT_Loading::drawProgressBar();
    ZT_Loading::startFadeOut();
    EXPECT_FALSE(bar->active());
    wait(0.1);
    // The cover takes 0.3 seconds and is only 0.1 seconds on its way, so this request is dropped
    // and the cover stays.
    ZT_Loading::startFadeIn();  // too early: the scene below is about to change
    wait(0.4);
    EXPECT_TRUE(isShown("Loading") && !ZT_Loading::isFade());
}

TEST_F(Loading, MayBeMissing) {
    // The loading screen goes with the canvas. The calls below must then do nothing and log
    // nothing.
    canvas->destroy();
    step();
    ZT_Loading::init();
    ZT_Loading::startFadeOut();
    ZT_Loading::setBarCount(50);
    ZT_Loading::update();
    EXPECT_FALSE(ZT_Loading::isFade());
    EXPECT_TRUE(log.empty());
}
