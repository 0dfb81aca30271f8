/*
 * Saves banner records as local data, builds the home carousel from them and checks which banner
 * stands in the middle and which dot is lit after waits and drags. Rows are stored before the
 * carousel is built. Tests that drag call useTouches() first, because the carousel hangs from the
 * canvas and drag() needs the camera, and both are made there. The last test needs no carousel and
 * checks the address of a single banner.
 */
#include "../Client.h"
#include "core/ZT_Config.h"
#include "data/records/Gains.h"
#include "engine/assets/Template.h"
#include "engine/base/Format.h"
#include "engine/draw/Camera.h"
#include "engine/input/InputFeed.h"
#include "engine/ui/Canvas.h"
#include "ui/footer/Banner.h"

namespace {
class BannerTest : public Client {
protected:
    static void store(const std::vector<M_GACHA_BANNER>& rows) {
        auto list = make<ListOf<M_GACHA_BANNER>>();
        for (auto& row : rows) list->push_back(make<M_GACHA_BANNER>(row));
        ZT_LocalData::saveData(list);
    }
    // With 0 seconds a banner stays for about three seconds, and an empty date sets no limit; the
    // first test relies on both.
    static M_GACHA_BANNER row(int id, int order, int seconds = 0, const char* start = "", const char* end = "") {
        M_GACHA_BANNER row;
        row.BANNER_ID = id;
        row.ORDER_NUM = order;
        row.DISPLAY_SECONDS = seconds;
        row.START_DATE = start;
        row.END_DATE = end;
        return row;
    }
    // The Banner sits on the prefab's child "ScrollView", so the whole carousel is the parent of
    // what is returned. Tests that build several destroy that parent.
    Ref<Banner> carousel() {
        Ref<Banner> made = instantiate("Graphics/Home/Prefab/BannerCarousel", canvas)->child("ScrollView")->get<Banner>();
        // The kind of slide is set before initBanner(), so that the set-up already runs with it.
        made->SlideType = Banner::Gacha;
        made->initBanner();
        step();
        return made;
    }
    /// Drags a strip by so many banners to the right.
    void drag(const Ref<Banner>& strip, float banners, int frames, int pause = 0) {
        // Turns a distance in banner widths into a screen pixel at half the strip's height; 0 is
        // the strip's own origin and negative values lie to the left.
        const auto pixel = [&](float x) {
            return camera->worldToScreen(
                strip->object().toWorld(vec3(x * strip->pageWidth, strip->object().area().center().y, 0)));
        };
        InputFeed::press(pixel(0));
        step();
        // Starts at 1 because the press already stands at 0, and ends exactly at the full
        // distance, so the release adds no movement. A drag of -0.25 in 4 frames moves by 0.0625
        // of a width per frame, in 20 frames by 0.0125.
        for (int i = 1; i <= frames; ++i) {
            InputFeed::move(pixel(banners * float(i) / float(frames)));
            step();
        }
        // Frames with the finger held still take the speed out of a drag before it is released.
        for (int i = 0; i < pause; ++i) step();
        InputFeed::release(pixel(banners));
    }
    // Replaces the canvas with one that is seen through a camera of its own. The canvas finds it
    // by name, so both places must say "Camera".
    void useTouches() {
        camera = Object::make("Camera")->add<Camera>();
        camera->object().setPosition({0, 0, -10});
        canvas = Object::make("Touched");
        canvas->makeRect();
        canvas->add<Canvas>()->setCameraName("Camera");
    }
    /// The id of the banner in the middle.
    static int shown(const Ref<Banner>& row) {
        // Only a banner within 0.01 units of the strip's middle counts. While the strip is sliding
        // there is none and the result is 0, which no test uses as an id.
        for (Object* node : row->content()->children())
            if (std::abs(node->worldPosition().x - row->object().worldPosition().x) < 0.01f)
                return node->get<BannerParameterComponent>()->bannerId;
        return 0;
    }
    // One letter for each dot, O if lit: "O..." is the first of four. The dots lie beside the
    // strip, so the way leads over its parent.
    static std::string dots(const Ref<Banner>& row) {
        std::string lit;
        for (Object* dot : row->object().parent()->child("DotsArea/ScrollView/ScrollContent")->children())
            lit += dot->child("EnableDot")->active() ? 'O' : '.';
        return lit;
    }

    Ref<Camera> camera;
};

TEST_F(BannerTest, ValidBannersFollowEachOtherInTheirOrder) {
    // Row 4 ended in 2002 and row 5 begins in 2099, so four remain. By order they are 2, then 3
    // and 1, which share order 2 and go by the higher id, then 6, whose unreadable end date does
    // not exclude it.
    store({row(1, 2, 5), row(2, 1), row(3, 2), row(4, 1, 0, "2001-01-01", "2002-01-01"), row(5, 1, 0, "2099-01-01"),
           row(6, 3, 0, "", "never")});
    Ref<Banner> banners = carousel();
    EXPECT_EQ(shown(banners), 2);
    EXPECT_EQ(dots(banners), "O...");
    // The waits add up to 2.8, 3.7, 7.2, 11.2, 12.2 and 15.7 seconds. Each check leaves time for
    // the slide to end, since shown() gives 0 during it.
    wait(2.8);
    EXPECT_EQ(shown(banners), 2);
    wait(0.9);
    EXPECT_EQ(shown(banners), 3) << "of equal order the newer one first";
    EXPECT_EQ(dots(banners), ".O..");
    wait(3.5);
    EXPECT_EQ(shown(banners), 1);
    wait(4);
    EXPECT_EQ(shown(banners), 1) << "it stays for five seconds";
    wait(1);
    EXPECT_EQ(shown(banners), 6);
    wait(3.5);
    EXPECT_EQ(shown(banners), 2) << "and from the beginning";
}

TEST_F(BannerTest, ADragRestsOnTheNearestBannerAndAFlickGoesOneOn) {
    store({row(1, 1), row(2, 2), row(3, 3)});
    useTouches();
    // A slow quarter falls back to banner 1, while the same way in 4 frames is a flick to the
    // next, unless a pause comes before the release. To the right of banner 1 the strip wraps
    // round to 3. The slow -0.7 and -1.7 round to one and two banners.
    const struct {
        float banners;  // dragged to the right
        int frames, pause, rests;
        const char* lit;
    } cases[] = {{-0.25f, 20, 0, 1, "O.."}, {-0.25f, 4, 0, 2, ".O."}, {0.25f, 4, 0, 3, "..O"},
                 {-0.25f, 4, 3, 1, "O.."},  {-0.7f, 20, 0, 2, ".O."}, {-1.7f, 20, 0, 3, "..O"}};
    for (auto& [banners, frames, pause, rests, lit] : cases) {
        SCOPED_TRACE(format("{0} in {1} frames, pause {2}", banners, frames, pause));
        const Ref<Banner> strip = carousel();
        drag(strip, banners, frames, pause);
        wait(1);
        EXPECT_EQ(shown(strip), rests);
        EXPECT_EQ(dots(strip), lit);
        wait(3);
        // The remainder wraps the last banner round to the first: 3 % 3 + 1 is 1, and 1 % 3 + 1 is
        // 2.
        EXPECT_EQ(shown(strip), rests % 3 + 1) << "it goes on by itself again";
        strip->object().parent()->destroy();
        step();
    }
}

TEST_F(BannerTest, OfTwoBannersTheOneBeforeIsThereAtOnce) {
    store({row(1, 1), row(2, 2)});
    useTouches();
    // With two banners, the one before the first is also the one after it. Going right to banner
    // 2, the strip is in place in the first frame after the release; going left or falling back it
    // still slides, so atOnce is 0.
    for (auto [banners, frames, atOnce, rests] :
         {std::tuple{0.25f, 4, 2, 2}, {0.7f, 20, 2, 2}, {0.25f, 20, 0, 1}, {-0.25f, 4, 0, 2}}) {
        SCOPED_TRACE(format("{0} in {1} frames", banners, frames));
        const Ref<Banner> strip = carousel();
        drag(strip, banners, frames);
        // drag() returns without a frame after its release, so this is the first one that sees it.
        step();
        EXPECT_EQ(shown(strip), atOnce);
        wait(1);
        EXPECT_EQ(shown(strip), rests);
        EXPECT_EQ(dots(strip), rests == 1 ? "O." : ".O");
        strip->object().parent()->destroy();
        step();
    }
}

TEST_F(BannerTest, OneBannerStandsStillAndNoneIsNoFault) {
    store({row(1, 1)});
    Ref<Banner> one = carousel();
    wait(4);
    EXPECT_EQ(shown(one), 1);
    // A single banner gets no dot at all, not one lit dot, which would read "O".
    EXPECT_EQ(dots(one), "");
    // Saving an empty list replaces the row stored above, so the second carousel has no content.
    store({});
    Ref<Banner> none = carousel();
    wait(4);
    EXPECT_EQ(none->content()->childCount(), 0);
}

TEST_F(BannerTest, OnlyTheGamesOwnSiteLearnsWhoComes) {
    ZT_Config& config = ZT_Config::getInstance();
    config.sWebUrl = "https://game.example";
    config.sUuId = "u-1";
    Ref<BannerParameterComponent> banner = Object::make("Banner")->add<BannerParameterComponent>();
    // A full address stays as it is, and a relative one is put behind sWebUrl and a slash. With
    // parameters, {1} becomes the user's id on the game's own site but is emptied for another
    // host. A brace that opens no placeholder is left alone.
    for (auto [value, withParam, expected] : {std::tuple{"http://other.example/a", false, "http://other.example/a"},
                                              {"news/1.php", false, "https://game.example/news/1.php"},
                                              {"n.php?u={1}&x={", true, "https://game.example/n.php?u=u-1&x={"},
                                              {"https://other.example/?u={1}", true, "https://other.example/?u="}}) {
        banner->moveValue = value;
        EXPECT_EQ(banner->address(withParam), expected);
    }
}
}  // namespace
