/*
 * Tests the way from an archive's bytes to what is loaded from it: names are matched, pictures and
 * atlases become sprites, and templates become objects. The fixture opens a sample bundle, while
 * the tests of faults and of loading beside the frames pack their own. Faults are counted in the
 * log that the base class gathers, so the number of lines is part of what is checked.
 */
#include "engine/assets/Resources.h"

#include "engine/assets/Template.h"
#include "engine/base/Files.h"
#include "engine/base/Format.h"
#include "AssetTest.h"
#include "engine/object/Object.h"
#include "engine/ui/Image.h"

namespace {
class ResourcesTest : public AssetTest {
protected:
    // Opened while the fixture is constructed, before SetUp() listens to the log, so nothing told
    // about it would show there.
    Ref<Bundle> sample = bundle({
        {"Cards/Hero.png", picture(3, 5)},
        {"Cards/Hero.txt", "a hero"},
        {"Cards/Ver1.5.png", picture(4, 4)},
        {"UI/Texture/Common.png", picture(16, 8)},
        {"UI/Texture/Common.atlas", "Window.png\t0\t0\t8\t8\t2\t4\t2\t6\t0.5\t0\t2\r\nButton_OK.png\t8\t0\t4\t4\n"},
    });
};

TEST_F(ResourcesTest, NamesIgnoreCaseAndEnding) {
    // A width of 0 stands for no texture. An ending such as .png or .prefab may be wrong or left
    // out, but the .5 of Ver1.5 belongs to the name, and the folder is needed.
    for (auto [path, width] : {std::pair{"Cards/Hero", 3}, {"cards/HERO.PNG", 3}, {"Cards/Hero.prefab", 3}, {"Cards/Ver1.5", 4},
                               {"Cards/Ver1.5.png", 4}, {"Hero", 0}, {"Cards/Her", 0}, {"Cards/Hero/", 0}, {"Cards", 0}, {"", 0}}) {
        Ref<Texture> texture = sample->load<Texture>(path);
        EXPECT_EQ(texture ? texture->width() : 0, width) << path;
        EXPECT_EQ(sample->has(path), width > 0) << path;
    }
    EXPECT_EQ(sample->bytes("CARDS/hero.txt"), "a hero");
    EXPECT_EQ(sample->names()[1], "Cards/Hero.txt");
    EXPECT_TRUE(sample->has("", typeid(Atlas)));
    EXPECT_FALSE(sample->has("Cards/Hero", typeid(Atlas)));
    EXPECT_TRUE(log.empty()) << log[0];  // what is missing is an ordinary answer
}

TEST_F(ResourcesTest, SpritesComeFromPicturesAndAtlases) {
    EXPECT_EQ(sample->load<Sprite>("Cards/Hero.png")->name(), "Hero");
    for (const char* path : {"Common/Window.png", "common/window", "UI/Texture/Common/Window.png"}) {
        Ref<Sprite> sprite = sample->load<Sprite>(path);
        ASSERT_TRUE(sprite) << path;
        EXPECT_EQ(sprite->name(), "Window.png");
        // The last number of the atlas line, 2, divides size and border: 8 by 8 becomes 4 by 4,
        // and 2 4 2 6 becomes 1 2 1 3.
        EXPECT_EQ(sprite->size(), vec2(4, 4));
        EXPECT_EQ(sprite->border(), vec4(1, 2, 1, 3));
    }
    EXPECT_FALSE(sample->load<Sprite>("Common/Door.png"));
    EXPECT_EQ(sample->loadAll<Sprite>("UI/Texture/Common").size(), 2);
    EXPECT_EQ(sample->loadAll<Sprite>("Cards").size(), 2);
    // Hero, Ver1.5 and the two from the atlas make 4; Common.png adds no sprite of its own.
    EXPECT_EQ(sample->loadAll<Sprite>("").size(), 4);
    EXPECT_EQ(sample->loadAll<Sprite>("Nothing").size(), 0);
}

TEST_F(ResourcesTest, AssetsAreSharedWhileInUseAndOutliveTheirBundle) {
    Ref<Sprite> window = sample->load<Sprite>("Common/Window.png");
    Ref<Texture> hero = sample->load<Texture>("Cards/Hero");
    EXPECT_EQ(sample->load<Texture>("Cards/Hero.png"), hero);
    // Three seconds pass in frames, and assets still held must not be loaded a second time.
    for (int i = 0; i < 100; ++i) Frame::step(0.03);
    EXPECT_EQ(sample->load<Sprite>("Common/Window.png"), window);
    EXPECT_EQ(sample->load<Texture>("Cards/Hero"), hero);

    sample.clear();
    EXPECT_EQ(hero->height(), 5);
    // The sprite keeps its whole sheet alive, 16 wide, not just its own part.
    EXPECT_EQ(window->texture()->width(), 16);
}

TEST_F(ResourcesTest, BrokenArchivesGiveNoneAndOneLine) {
    std::string good = packed({{"a.txt", std::string(5000, 'a')}, {"b.txt", "b"}});
    // A zip archive ends with a record of at least 22 bytes that leads to its directory, so
    // without the last 30 it can't be opened.
    std::string cut = good.substr(0, good.size() - 30), torn = good;
    // The first file's data follows a header of 30 bytes and the 5 of its name, so this spoils
    // a.txt alone. The directory stays whole, the archive opens, and the fault shows when a.txt is
    // read.
    torn[45] ^= 0x55;
    Log::setDebug(true);  // it is a warning
    EXPECT_FALSE(Bundle::open("", "empty"));
    EXPECT_FALSE(Bundle::open("<html>404</html>", "page"));
    EXPECT_FALSE(Bundle::open(cut, "cut"));
    ASSERT_EQ(log.size(), 3);
    Log::setDebug(false);
    EXPECT_TRUE(log[2].find("cut is no asset archive") != log[2].npos) << log[2];

    Ref<Bundle> bundle = Bundle::open(torn, "torn");
    ASSERT_TRUE(bundle);
    EXPECT_FALSE(bundle->bytes("a.txt"));
    EXPECT_EQ(bundle->bytes("b.txt"), "b");
    EXPECT_EQ(log.size(), 4);
}

TEST_F(ResourcesTest, NamesThatLeadOutsideAreRefused) {
    // Two dots lead upwards as a whole step of a path, but not inside a name such as d..txt. The
    // four refused names share one log line.
    Ref<Bundle> found = bundle({{"../a.txt", "a"}, {"/etc/b.txt", "b"}, {"x/../../c.txt", "c"}, {"d..txt", "d"}, {"C:\\e.txt", "e"}});
    EXPECT_EQ(found->names(), std::vector<Text>{"d..txt"});
    EXPECT_EQ(log.size(), 1);
}

TEST_F(ResourcesTest, FaultyAtlasLinesCostOnlyThemselves) {
    Ref<Bundle> found = bundle({{"A.png", picture(8, 8)},
                                {"A.atlas", "good\t0\t0\t8\t8\noutside\t1\t0\t8\t8\nfew\t1\t2\nword\t0\t0\tx\t8\nempty\t0\t0\t0\t8\n"},
                                {"B.atlas", "lonely\t0\t0\t8\t8"}});
    EXPECT_EQ(found->load<Atlas>("A")->sprites().size(), 1);
    EXPECT_FALSE(found->load<Atlas>("B"));
    // Four lines of A.atlas are at fault: 1 + 8 passes the picture's width of 8, fields are
    // missing, x is no number, and a width is 0. The fifth fault is B.atlas, which has no picture.
    ASSERT_EQ(log.size(), 5);
    EXPECT_TRUE(log[0].starts_with("A.atlas:2: ")) << log[0];
}

TEST_F(ResourcesTest, BundlesAndAssetsOpenBesideTheFrames) {
    Files::write("good", packed({{"Hero.png", picture(300, 500)},
                                {"Common.png", picture(8, 8)},
                                {"Common.atlas", "W.png\t0\t0\t8\t8"},
                                {"Room.prefab", "<object><image name=\"Wall\" image=\"Hero\"/><image image=\"Common/W\"/></object>"}}));
    Files::write("bad", "no archive");
    Ref<Object> owner = Object::make("owner");
    std::vector<Ref<Bundle>> opened;
    for (const char* file : {"good", "bad", "missing", "../outside"})
        Bundle::openLater(file, bind(owner.get(), [&](Ref<Bundle> bundle) { opened.push_back(bundle); }));
    // None of the calls answers at once; the answers come while frames are stepped, also for the
    // files that can't be opened.
    EXPECT_TRUE(opened.empty());
    waitForWorkers();
    ASSERT_EQ(opened.size(), 4);
    EXPECT_EQ(std::count_if(opened.begin(), opened.end(), [](auto& bundle) { return bool(bundle); }), 1);

    Ref<Bundle> bundle = *std::find_if(opened.begin(), opened.end(), [](auto& bundle) { return bool(bundle); });
    std::vector<Text> names;
    for (const char* path : {"Hero", "Common/W.png", "Nobody"})
        bundle->loadLater<Sprite>(path, bind(owner.get(), [&](Ref<Sprite> sprite) { names.push_back(sprite ? sprite->name() : "none"); }));
    waitForWorkers();
    // The workers may finish in another order than they were asked.
    std::sort(names.begin(), names.end());
    EXPECT_EQ(names, (std::vector<Text>{"Hero", "W.png", "none"}));

    names.clear();
    for (const char* path : {"Room", "Nowhere"})
        bundle->loadLater<Template>(path, bind(owner.get(), [&](Ref<Template> room) {
            names.push_back(room ? room->instantiate()->child("Wall")->get<Image>()->sprite()->name() : "none");
        }));
    waitForWorkers();
    std::sort(names.begin(), names.end());
    EXPECT_EQ(names, (std::vector<Text>{"Hero", "none"}));
}
}  // namespace
