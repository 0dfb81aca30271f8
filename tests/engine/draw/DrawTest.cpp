/*
 * Draws small scenes into a picture of 100 x 100 pixels and compares single pixels, to pin which
 * thing lies in front and which camera shows what. Block is the simplest thing that can be drawn,
 * so sorting and cameras are tested without pictures or meshes. A change to the scene shows after
 * the next step(), so each check follows one. One unit is 10 pixels, and pixel rows count
 * downwards from the top.
 */
#include "../Headless.h"
#include "engine/draw/Drawable.h"
#include "engine/draw/Pages.h"
#include "engine/draw/SpriteRenderer.h"

namespace {
/// A rectangle of one colour around its object, in world units.
class Block : public Drawable {
    COMPONENT(Block)
public:
    Color color;
    vec2 size{2, 2};
    void draw(DrawList& list) override {
        vec2 at = object().worldPosition();
        const Placement& white = Pages::white();
        // All four corners take the same point of the white area, so the block shows its plain
        // colour.
        uint16_t u = packShare(white.left), v = packShare(white.top);
        uint32_t packed = packColor(color);
        Vertex* corner = list.addQuads(white, 1);
        for (vec2 side : {vec2(-1, -1), vec2(-1, 1), vec2(1, 1), vec2(1, -1)}) {
            // The object's position alone counts, not its scale or rotation. With size 2 the block
            // reaches one unit to each side, pixels 40 to 60 around the middle.
            vec2 place = at + side * size / 2.f;
            *corner++ = {place.x, place.y, u, v, packed};
        }
    }
};

REGISTER(Block)

/// 100 x 100 pixels show 10 x 10 units; the world's origin is in the middle.
class DrawTest : public Headless {
protected:
    DrawTest() : Headless(100, 100) {}
    void SetUp() override {
        Headless::SetUp();
        camera = addCamera("Camera");
    }
    Ref<Camera> addCamera(std::string_view name) { return Object::make(name)->add<Camera>(); }
    Ref<Block> addBlock(const char* color, vec3 position = {}, Object* parent = nullptr) {
        Ref<Object> object = Object::make("Block", parent);
        object->setPosition(position);
        Ref<Block> block = object->add<Block>();
        block->color = *readColor(color);
        return block;
    }
    Ref<Camera> camera;
};

TEST_F(DrawTest, NearerLaterAndHigherThingsLieInFront) {
    // Both blocks cover the same pixels. Each change below gives the hidden one a stronger claim
    // than the other's last, so the checks also rank the rules: tree, nearness, order, sorting
    // layer.
    Ref<Block> red = addBlock("#FF0000"), lime = addBlock("#00FF00");
    step();
    EXPECT_EQ(pixel(50, 50), "#00FF00") << "later in the tree";
    EXPECT_EQ(pixel(50, 20), "#000000");
    red->object().setLast();
    step();
    EXPECT_EQ(pixel(50, 50), "#FF0000") << "moved behind its sister in the tree";
    lime->object().setPosition({0, 0, -1});
    step();
    EXPECT_EQ(pixel(50, 50), "#00FF00") << "nearer";
    red->setOrder(1);
    step();
    EXPECT_EQ(pixel(50, 50), "#FF0000") << "higher order";
    lime->setLayerName("UI");
    step();
    EXPECT_EQ(pixel(50, 50), "#00FF00") << "sorting layer further in front";
    lime->object().destroy();
    step();
    EXPECT_EQ(pixel(50, 50), "#FF0000") << "destroyed in this frame";
}

TEST_F(DrawTest, CamerasShowTheirLayersInTheirViewportByDepth) {
    Ref<Block> red = addBlock("#FF0000"), blue = addBlock("#0000FF");
    blue->object().setLayer(5);
    step();
    // Blue is later in the tree and would cover red if the first camera showed layer 5.
    EXPECT_EQ(pixel(50, 50), "#FF0000");
    Ref<Camera> over = addCamera("Over");
    over->layers = 1 << 5;
    over->depth = 1;
    over->viewport = {0.5f, 0, 0.5f, 1};  // its middle is at x 75
    over->clears = true;
    over->background = {0, 1, 0, 1};
    step();
    EXPECT_EQ(pixel(45, 50), "#FF0000");
    // The second camera has the greater depth and clears its half, so its background covers the
    // part of the red block that reaches past x 50.
    EXPECT_EQ(pixel(55, 50), "#00FF00");
    EXPECT_EQ(pixel(75, 50), "#0000FF");
    // Screen points count upwards: (1, 1) lies 10 pixels right of and above the viewport's middle
    // at (75, 50).
    EXPECT_NEAR(glm::distance(over->worldToScreen({1, 1, 0}), vec2(85, 60)), 0, 1e-4f);
    EXPECT_NEAR(glm::distance(vec2(over->screenToWorld({85, 60})), vec2(1, 1)), 0, 1e-5f);
    // Ten units now share the 50 pixels of the viewport's width, 5 pixels each, which moves the
    // same point to (80, 55).
    over->width = 10;  // its view is half as wide as it is high
    EXPECT_NEAR(glm::distance(over->worldToScreen({1, 1, 0}), vec2(80, 55)), 0, 1e-4f);
    camera->setEnabled(false);
    step();
    EXPECT_EQ(pixel(45, 50), "#000000") << "outside of all viewports";
}

TEST_F(DrawTest, ACameraYieldsALayerWhileAnotherShowsIt) {
    addBlock("#FF0000");
    camera->yields = true;
    Ref<Camera> own = addCamera("Own");
    own->object().setPosition({3, 0, 0});
    step();
    // The own camera stands 3 units to the right and so shows the block 30 pixels left of the
    // middle. Were it drawn by the yielding camera as well, the middle would be red too.
    EXPECT_EQ(pixel(20, 50) + pixel(50, 50), "#FF0000#000000");
    own->object().destroy();
    step();
    EXPECT_EQ(pixel(20, 50) + pixel(50, 50), "#000000#FF0000");
}

TEST_F(DrawTest, ABackdropHidesOnlyWhatItReallyCovers) {
    addBlock("#FF0000")->size = {20, 20};
    std::string file = make<Texture>(400, 400, std::vector<uint8_t>(400 * 400 * 4, 255))->encode();
    Ref<Texture> white = Texture::decode(file, "white");
    Ref<SpriteRenderer> backdrop = Object::make("Backdrop")->add<SpriteRenderer>();
    backdrop->setSprite(Sprite::whole(white));
    struct Case {
        float scale, rotation, alpha;
        const char* corner;
    };
    // The picture is 4 units wide and the view 10. Scale 3 gives 12 units and covers it, scale 2
    // gives 8 and misses the corners. At 2.6 it is 10.4 wide, enough when upright but not when
    // turned by 30 degrees. With alpha 0.2 white adds 51 (33 in hex) to green and blue over the
    // red.
    for (Case c : {Case{3, 0, 1, "#FFFFFF"}, {2, 0, 1, "#FF0000"}, {2.6f, 30, 1, "#FF0000"}, {3, 0, 0.2f, "#FF3333"}}) {
        backdrop->object().setScale(c.scale);
        backdrop->object().setRotation(c.rotation);
        backdrop->setAlpha(c.alpha);
        step();
        EXPECT_EQ(pixel(1, 1), c.corner) << c.scale << " " << c.rotation << " " << c.alpha;
    }
    EXPECT_EQ(white->encode(), file) << "the pixels of a picture that is shown can be had again";
}
}  // namespace
