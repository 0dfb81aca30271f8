/*
 * Overfills the sprite store with large pictures and checks that the one longest unused is
 * dropped, while an atlas, a system picture and the newest picture stay.
 */
#include <gtest/gtest.h>

#include "core/GX_Sprite.h"
#include "engine/base/Format.h"

TEST(GX_Sprite, LetsGoOfTheLargePicturesLongestUnusedButKeepsAtlases) {
    GX_Sprite::init();
    Ref<Texture> large = make<Texture>(1024, 1024, std::vector<uint8_t>());
    GX_Sprite::add("atlas", {Sprite::whole(large, "Icon.png")}, GX_Sprite::GAME);
    GX_Sprite::add("system", {Sprite::whole(large, "logo")}, GX_Sprite::SYS);
    for (int i = 0; i < 40; ++i) {
        GX_Sprite::add(toText(i), {Sprite::whole(large, "card")}, GX_Sprite::GAME);
        // Asking for "0" counts as use. It outlives "1", though it was added earlier.
        ASSERT_TRUE(GX_Sprite::getSprites("0"));
    }
    EXPECT_FALSE(GX_Sprite::isLoadSprite("1"));
    for (const char* key : {"atlas", "system", "39"}) EXPECT_TRUE(GX_Sprite::isLoadSprite(key)) << key;
    GX_Sprite::init();
}
