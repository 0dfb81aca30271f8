/*
 * Checks pictures too large to be sent to the graphics side in one frame: packing them without
 * loss, sending them piece by piece, dropping them and bringing them back. place() starts the
 * sending, frames carry it on, and takesLongToShow() tells whether something is still missing.
 * Whatever that state, a sprite that shows the picture must be whole in the next frame.
 */
#include <epoxy/gl.h>

#include <cstring>
#include <random>
#include <thread>

#include "../Headless.h"
#include "engine/draw/Pages.h"
#include "engine/draw/SpriteRenderer.h"

namespace {
TEST(PackedPicture, GivesBackEveryRectangle) {
    constexpr int width = 23, height = 40;
    std::mt19937 random(1);
    std::vector<uint32_t> pixels(width * height);
    // From rows of noise to rows of one colour.
    const PackedPicture packed(width, height, [&](int y) {
        // A pixel repeats its left neighbour with a chance of y in 32, so row 0 is pure noise and
        // rows from 32 on have one colour. The rows are kept in pixels, which is what the unpacked
        // parts are compared with.
        for (int x = 0; x < width; ++x) pixels[y * width + x] = x && int(random() % 32) < y ? pixels[y * width + x - 1] : uint32_t(random());
        return reinterpret_cast<const uint8_t*>(&pixels[y * width]);
    });
    for (int left = 0; left < width; ++left)
        for (int wide = 1; left + wide <= width; ++wide) {
            // left serves as the top as well, so the parts begin in different rows as well as in
            // different columns.
            const std::vector<uint8_t> part = packed.unpack(left, left, wide, height - left);
            for (int y = left; y < height; ++y)
                ASSERT_EQ(std::memcmp(&part[(y - left) * wide * 4], &pixels[y * width + left], wide * 4), 0) << left << " " << wide << " " << y;
        }
}

class LargePictureTest : public Headless {
protected:
    LargePictureTest() : Headless(100, 100) {}
};

TEST_F(LargePictureTest, IsWholeWhenDrawnHoweverMuchWasSentAhead) {
    constexpr int side = 1281;  // odd, and more than three frames send
    std::vector<uint8_t> pixels(side * side * 4, 255);
    // The upper half lacks red and is cyan, the lower half lacks blue and is yellow. A piece that
    // is missing or misplaced shows near the upper or lower edge.
    for (int i = 0; i < side * side; ++i) pixels[i * 4 + (i < side * side / 2 ? 0 : 2)] = 0;
    const std::string file = make<Texture>(side, side, pixels)->encode();
    Object::make("Camera")->add<Camera>();
    Ref<SpriteRenderer> shown = Object::make("Picture")->add<SpriteRenderer>();
    step();
    for (int framesAhead : {0, 1, 2, 1000}) {
        // Decoded anew for each round, so nothing sent for the last one helps.
        Ref<Texture> texture = Texture::decode(file, "Large");
        texture->place();
        // 1000 stands for as long as it takes, since the loop ends once all is sent. The pause
        // gives work outside this thread time to get on.
        for (int i = 0; i < framesAhead && texture->takesLongToShow(); ++i, step()) std::this_thread::sleep_for(std::chrono::milliseconds(10));
        EXPECT_EQ(texture->takesLongToShow(), framesAhead <= 2);
        shown->setSprite(make<Sprite>("Large", texture, Rect{0, 0, side, side}, vec4(0), vec2(0.5f), side / 1000.f));
        step();
        EXPECT_EQ(pixel(50, 1), "#00FFFF") << framesAhead;
        EXPECT_EQ(pixel(50, 98), "#FFFF00") << framesAhead;
    }
}

TEST_F(LargePictureTest, LeavesWhenLongUnseenAmongManyAndReturnsWhole) {
    constexpr int side = 2048, count = 6;  // more than there is room for
    Object::make("Camera")->add<Camera>();
    const Ref<SpriteRenderer> shown = Object::make("Picture")->add<SpriteRenderer>();
    std::vector<Ref<Sprite>> sprites;
    for (int i = 0; i < count; ++i) {
        std::vector<uint8_t> pixels(size_t(side) * side * 4, 255);
        // Red tells the pictures apart: 0 for the first, 50 for the last.
        for (size_t at = 0; at < pixels.size(); at += 4) pixels[at] = uint8_t(i * 10);
        sprites.push_back(make<Sprite>("", make<Texture>(side, side, std::move(pixels)), Rect{0, 0, side, side}, vec4(0), vec2(0.5f), side / 1000.f));
        shown->setSprite(sprites.back());
        step();
    }
    EXPECT_FALSE(sprites[0]->texture()->takesLongToShow());
    // Without redraw() an unchanged scene wouldn't be drawn anew, and the pictures out of sight
    // wouldn't grow old.
    for (int i = 0; i < 100; ++i) shown->object().redraw(), step();
    EXPECT_TRUE(sprites[0]->texture()->takesLongToShow());
    // The picture on show must stay however many frames go by.
    EXPECT_FALSE(sprites[count - 1]->texture()->takesLongToShow());
    shown->setSprite(sprites[0]);
    step();
    EXPECT_EQ(pixel(50, 50), "#00FFFF");
}

TEST_F(LargePictureTest, LeavesTheGraphicsSideWithTheLastThatRefersToItThoughNothingIsDrawn) {
    auto textures = [] {
        int count = 0;
        // glIsTexture is false for ids that are not in use, so trying them in turn counts the
        // living textures.
        for (GLuint id = 1; id < 1000; ++id) count += glIsTexture(id);
        return count;
    };
    Object::make("Camera")->add<Camera>();
    step();
    Ref<Texture> texture = make<Texture>(1000, 1000, std::vector<uint8_t>(4000000, 255));
    texture->place();
    while (texture->takesLongToShow()) step();
    const int before = textures();
    texture.clear();
    Frame::step(0);
    // Nothing in the scene changed, so the texture has to be freed by the frame itself and not as
    // a part of drawing.
    EXPECT_FALSE(Renderer::drewAnew());
    EXPECT_EQ(textures(), before - 1);
}
}  // namespace
