/*
 * Checks the helpers of ZT_Master and ZT_Math that much of the game leans on: error texts, the
 * address for inquiries, versions, weighted draws, directions and the fitting of canvases and
 * cameras to the screen. The Master fixture changes the shared ZT_Config, ZT_GameMaster and scene
 * number, while the plain tests below need no tables. Most tests run through a list of inputs with
 * the expected results beside them.
 */
#include "core/ZT_Master.h"

#include "../data/Tables.h"
#include "../engine/Headless.h"
#include "core/ZT_Config.h"
#include "core/ZT_GameMaster.h"
#include "core/ZT_Math.h"
#include "data/ZT_PlayerPrefs.h"
#include "engine/app/Device.h"

namespace {
using enum ZT_Master::E_VERSION;

class Master : public Tables {
protected:
    void TearDown() override {
        // The scene number is static and becomes part of error codes, so it must not carry over
        // into later tests.
        ZT_Master::setSceneNum(ZT_Master::E_SCENE_NUM::SYSTEM);
        Tables::TearDown();
    }
    ZT_Config& config = ZT_Config::getInstance();
};

struct WideScreen : Headless {
    WideScreen() : Headless(400, 400) {}
};
}  // namespace

TEST_F(Master, EndsErrorMessagesWithPlayerVersionAndCode) {
    ZT_Master::setSceneNum(ZT_Master::E_SCENE_NUM::TITLE);
    // The code is made of scene, kind and detail: 0100 for the title, then 13 and 0. Without a
    // player or version in the config, zeros stand in.
    EXPECT_EQ(ZT_Master::getErrorCode(13, 0), "\n\nID：000000000\nバージョン : 0.0.0\nエラーコード : 0100-13-0");
    config.sUserId = "1";
    config.sVersion = "3.9.0";
    // The name of the call is shortened to its capitals, GetUserTable to GUT, and CONNECT shows up
    // as 10.
    Text text = ZT_Master::getErrorCode(ZT_Master::CONNECT, 401, "GetUserTable");
    EXPECT_TRUE(text.starts_with("\nID：1")) << text;
    EXPECT_TRUE(text.ends_with("\nバージョン : 3.9.0\nエラーコード : 0100-10-401\n(GUT)")) << text;
}

TEST_F(Master, TellsTheSupportWhoAsksFromWhere) {
    struct Phone : Device::System {
        Text model() const override { return "X&Y 1"; }
        // The system's version loses its spaces and the part from the slash on, and then # is
        // escaped as %23. The model keeps its space as %20.
        Text version() const override { return "Debian 12 #3 / API-30"; }
        void quit() override {}
    };
    // The real device is put aside here and has to be moved back at the end, since Device::system
    // is shared.
    auto real = std::exchange(Device::system, std::make_unique<Phone>());
    config.sWebUrl = "https://web.example/";
    EXPECT_EQ(ZT_Master::getInquiryUrl(), "https://web.example//inquiry/index.php?uid=&terminal=X%26Y%201&osver=Debian12%233");
    ZT_PlayerPrefs::setData(ZT_PlayerPrefs::USER_ID, 1234567890);
    EXPECT_NE(ZT_Master::getInquiryUrl().find("uid=1234567890&"), Text::npos);
    Device::system = std::move(real);
}

TEST_F(Master, KnowsItsVersions) {
    struct Case {
        const char* version;
        bool debug, debugWithExtra, from310;
    };
    // 0.0.1 and 0.0.61 allow debugging by themselves, 0.30.0 does so when passed as an extra
    // version. moreVersion() includes the version it is given, so 3.1.0 counts.
    for (auto [version, debug, debugWithExtra, from310] : {Case{"0.0.1", true, true, false},
                                                           {"0.0.61", true, true, false},
                                                           {"0.30.0", false, true, false},
                                                           {"3.0.9", false, false, false},
                                                           {"3.1.0", false, false, true},
                                                           {"1.0.0", false, false, false}}) {
        config.sVersion = version;
        EXPECT_EQ(ZT_Master::isVersion_enableDebug(), debug) << version;
        EXPECT_EQ(ZT_Master::isVersion_enableDebug({V_0_30_0}), debugWithExtra) << version;
        EXPECT_EQ(ZT_Master::moreVersion(v_3_1_0), from310) << version;
    }
    // The version is still 1.0.0 from the last case, so the flag alone allows debugging.
    ZT_GameMaster::getInstance().nIsDebug = 1;
    EXPECT_TRUE(ZT_Master::isVersion_enableDebug());

    // Parts are compared as numbers, so 3.0.10 comes after 3.0.9. A source with fewer parts is the
    // lower one, and two empty versions give -1, not 0.
    for (auto [source, destination, result] : {std::tuple{"3.1.0", "3.0.9", 1},
                                               {"3.0.9", "3.1.0", -1},
                                               {"3.0.10", "3.0.9", 1},
                                               {"3.0.0", "3.0.0", 0},
                                               {"3.0", "3.0.0", -1},
                                               {"3.0.0", "", 1},
                                               {"", "", -1}})
        EXPECT_EQ(ZT_Master::comparisonVersion(source, destination), result) << source << " " << destination;
}

TEST(Lottery, DrawsByWeight) {
    int wins[4] = {};
    // The weights add up to 20 of 40. The other half falls to index 3, one past the last weight,
    // which means no win. Of 4000 draws, 5/40 make 500, 15/40 make 1500 and 20/40 make 2000.
    for (int i = 0; i < 4000; ++i) ++wins[ZT_Master::getWinningNumber({0, 5, 15}, 40)];
    EXPECT_EQ(wins[0], 0);
    EXPECT_NEAR(wins[1], 500, 150);
    EXPECT_NEAR(wins[2], 1500, 250);
    EXPECT_NEAR(wins[3], 2000, 250);
    // Without a total the weights share the whole range, so the single weight above zero must win.
    for (int i = 0; i < 100; ++i) EXPECT_EQ(ZT_Master::getWinningNumber({0, 3, 0}), 1);
}

TEST(Directions, RunClockwiseFromStraightUp) {
    // (-0.01, 1) lies at about 359.4 degrees and must come out as 0, not 360. A vector without
    // length gives 0 as well.
    for (auto [x, y, degrees] : {std::tuple{0.f, 1.f, 0},
                                 {1.f, 0.f, 90},
                                 {0.f, -1.f, 180},
                                 {-1.f, 0.f, 270},
                                 {1.f, 1.f, 45},
                                 {-0.01f, 1.f, 0},
                                 {0.f, 0.f, 0}})
        EXPECT_EQ(ZT_Math::getDirection(x, y), degrees) << x << " " << y;
    // This one takes radians: a quarter turn clockwise from straight up points right.
    vec3 right = ZT_Math::getPos_fromDirAndDis(1.5707963f, 2);
    EXPECT_NEAR(right.x, 2, 1e-5);
    EXPECT_NEAR(right.y, 0, 1e-5);
}

TEST(Canvases, KeepTheirLayoutInProportion) {
    struct Case {
        vec2 canvas, layout;
    };
    // Between 3:4 and 9:18.5 the layout is left alone. At 1136 × 1136 the width may be 852, and
    // 852 - 1136 = -284. At 640 × 1422 the height may be about 1315.6, which leaves -106.4.
    for (auto [canvas, layout] :
         {Case{{640, 1136}, {0, 8}}, {{852, 1136}, {0, 8}}, {{1136, 1136}, {-284, 8}}, {{640, 1422}, {0, -106.4f}}}) {
        auto object = Object::make("Canvas");
        object->makeRect();
        object->setSizeDelta(canvas);
        auto inner = Object::make("Layout", object);
        // Stretched anchors make sizeDelta the difference from the parent's size. The 8 shows
        // whether a side was touched, as a correction replaces it.
        inner->setRect({.anchorMin = {0, 0}, .anchorMax = {1, 1}, .sizeDelta = {0, 8}});
        ZT_Master::resizeCanvas(*object);
        EXPECT_NEAR(inner->sizeDelta().x, layout.x, 0.1) << canvas.x;
        EXPECT_NEAR(inner->sizeDelta().y, layout.y, 0.1) << canvas.y;
        object->destroy();
    }
}

TEST_F(WideScreen, GetsBarsLeftAndRight) {
    auto camera = Object::make("Camera")->add<Camera>();
    ZT_Master::resizeCam(*camera);
    // A square screen shows 3:4 in 0.75 of its width, so a bar of 0.125 remains on either side.
    EXPECT_NEAR(camera->viewport.x, 0.125, 1e-4);
    EXPECT_NEAR(camera->viewport.width, 0.75, 1e-4);
}
