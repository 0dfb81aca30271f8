/*
 * Writes small bundles as packed files, lets icons ask for their pictures and checks what each
 * icon shows. A request for a bundle that is not in memory stays open until finish() has driven
 * ZT_ApiAssetMng to its end; a small picture from a loaded bundle appears at once. The managers
 * are static and shared, so SetUp() initialises them anew for each test.
 */
#include <thread>

#include "../../data/Tables.h"
#include "../../engine/assets/AssetTest.h"
#include "core/AssetBundleMng.h"
#include "core/GX_Sprite.h"
#include "data/ZT_PlayerPrefs.h"
#include "data/records/System.h"
#include "engine/assets/Archive.h"
#include "net/ZT_ApiAssetMng.h"
#include "ui/widgets/ZT_ImageLoader.h"

namespace {
/// Bundles that lie on the device and are read in the background.
class ImageLoaderTest : public Tables {
protected:
    void SetUp() override {
        Tables::SetUp();
        Frame::clear();
        AssetBundleMng::init();
        ZT_ApiAssetMng::init();
        GX_Sprite::init();
        // The picture for anything that cannot be found. Its name keeps the ending, while bundle
        // pictures are shown without theirs, so "Card_Unknown.png" is easy to tell from "Coin".
        // Two by two pixels of four bytes make the 16 bytes.
        auto unknown = make<Sprite>("Card_Unknown.png", make<Texture>(2, 2, std::vector<uint8_t>(16, 255)), Rect{0, 0, 2, 2});
        GX_Sprite::add("ZT_SP_Common", {unknown}, GX_Sprite::SYS);
        store("items", {{"Coin.png", picture(4, 4)}, {"Gem.png", picture(4, 4)}});
        store("enemies", {{"Slime.png", picture(4, 4)}});
    }
    void TearDown() override {
        Frame::clear();
        Tables::TearDown();
    }
    // A bundle needs a row in the table, its file and a saved version. The saved "1" equals
    // VERSION, so the file counts as present.
    void store(const char* name, const std::vector<File>& files) {
        auto row = make<M_ASSET_BUNDLE_LIST_2>();
        row->ASSET_BUNDLE_NAME = name;
        row->VERSION = 1;
        data.dicM_AssetBundleList2->set(name, row);
        Files::write(Text(name) + ".pack", packed(files));
        ZT_PlayerPrefs::setData(name, Text("1"));
    }
    static void finish() {
        // update() runs before each check, also before the first. The short sleep gives the
        // background reading time, and the frame lets icons react.
        for (ZT_ApiAssetMng::update(); ZT_ApiAssetMng::isConnect(); ZT_ApiAssetMng::update()) {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            Frame::step(1 / 30.0);
        }
    }
    static Text shown(const Ref<ZT_ImageLoader>& icon) {
        auto image = icon->get<Image>();
        // A disabled image comes first, since it shows nothing even if it has a sprite; "white" is
        // an enabled image without one.
        return !image->enabled() ? "nothing" : image->sprite() ? image->sprite()->name() : "white";
    }
};

TEST_F(ImageLoaderTest, ABundleThatNobodyWantsAnyMoreIsNotFetched) {
    auto icon = Object::make("Icon")->add<ZT_ImageLoader>();
    // The bundle was stored as "items"; the capital letter makes no difference to the lookup.
    icon->setup_assetBundle("Items", "Coin");
    // The second request replaces the first before anything was read, so "items" must not end up
    // in memory.
    icon->setup_assetBundle("Enemies", "Slime");
    finish();
    EXPECT_EQ(shown(icon), "Slime");
    EXPECT_FALSE(AssetBundleMng::isAssetBundle("items"));

    // A request that belongs to no icon. The icon joins it and gives up, which may withdraw only
    // its own wish.
    ZT_ApiAssetMng::load("items", {});
    icon->setup_assetBundle("Items", "Coin");
    icon->giveUp();
    finish();
    EXPECT_TRUE(AssetBundleMng::isAssetBundle("items")) << "somebody else has asked for it";
}

TEST_F(ImageLoaderTest, AnIconShowsItsSpriteAsSoonAsItCan) {
    auto coin = Object::make("Coin")->add<ZT_ImageLoader>(), gem = Object::make("Gem")->add<ZT_ImageLoader>();
    Frame::step(1 / 30.0);
    EXPECT_TRUE(coin->child("Loading"));
    coin->setup_assetBundle("Items", "Coin");
    gem->setup_assetBundle("Items", "Gem");
    // Both icons want the same bundle and share one load.
    EXPECT_EQ(ZT_ApiAssetMng::getConnectCount(), 1);
    EXPECT_EQ(shown(coin), "nothing");
    finish();
    EXPECT_EQ(shown(coin), "Coin");
    EXPECT_EQ(shown(gem), "Gem");
    // The loading sign goes in the next frame, not in the moment when the sprite is set.
    Frame::step(1 / 30.0);
    EXPECT_FALSE(coin->child("Loading"));

    coin->setup_assetBundle("Items", "Gem");
    EXPECT_EQ(shown(coin), "Gem") << "which is in memory by now";
    // First a missing picture in a loaded bundle, then a bundle with no table row: both show the
    // substitute at once, without finish().
    coin->setup_assetBundle("Items", "Nothing");
    EXPECT_EQ(shown(coin), "Card_Unknown.png");
    coin->setup_assetBundle("Nowhere", "Coin");
    EXPECT_EQ(shown(coin), "Card_Unknown.png");
}

TEST_F(ImageLoaderTest, ALargePictureIsDecodedBesideTheFramesAndOnlyShownIfStillWanted) {
    // Added straight to memory, so that only the decoding is left to wait for.
    AssetBundleMng::add("cards", make<Bundle>(Archive::fromBytes(packed({{"Large.png", picture(800, 800)}, {"Small.png", picture(4, 4)}}), "cards")));
    auto card = Object::make("Card")->add<ZT_ImageLoader>(), reused = Object::make("Reused")->add<ZT_ImageLoader>();
    reused->setup_assetBundle("Cards", "Large");
    card->setup_assetBundle("Cards", "Large");
    // The large picture is still being decoded for this icon when it changes its mind; the late
    // result must not replace the small one.
    reused->setup_assetBundle("Cards", "Small");
    EXPECT_EQ(shown(card), "nothing");
    // Ends after 20000 turns of at least a millisecond, so a picture that never comes fails the
    // test instead of hanging it.
    for (int i = 0; i < 20000 && shown(card) == "nothing"; ++i) {
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
        Frame::step(1 / 30.0);
    }
    EXPECT_EQ(shown(card), "Large");
    EXPECT_EQ(shown(reused), "Small");
}

TEST_F(ImageLoaderTest, AReusedIconIgnoresTheBundleOfItsFormerPicture) {
    auto coin = Object::make("Coin")->add<ZT_ImageLoader>(), icon = Object::make("Icon")->add<ZT_ImageLoader>();
    coin->setup_assetBundle("Items", "Coin");
    finish();
    icon->setup_assetBundle("Enemies", "Slime");
    // "items" is in memory already and shows at once, while "enemies" is still being read. Its
    // arrival in finish() must leave the icon as it is.
    icon->setup_assetBundle("Items", "Coin");
    EXPECT_EQ(shown(icon), "Coin");
    finish();
    EXPECT_EQ(shown(icon), "Coin");
}
}  // namespace
