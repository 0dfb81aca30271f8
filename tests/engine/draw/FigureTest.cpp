/*
 * Checks how sprites, meshes and whole figures are drawn, again by comparing single pixels of a
 * picture with 10 pixels a unit. A figure takes its place among other things as one, while its
 * parts are sorted within it and bend with bones found by name below it. The fixture gathers all
 * log lines while a test runs, so tests can also demand that nothing was complained about, or
 * exactly one thing. The last test feeds damaged mesh texts to the reader and checks what it lets
 * through.
 */
#include <random>

#include "../Headless.h"
#include "../assets/AssetTest.h"
#include "engine/assets/Template.h"
#include "engine/draw/Figure.h"
#include "engine/draw/FigurePart.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/draw/SpriteRenderer.h"

namespace {
// The head line gives the numbers of bones, points and triangles. A point has x, y and its place
// in the picture, followed in a mesh with bones by pairs of bone number and weight; the last lines
// name three points each.
constexpr const char* square = "mesh 0 4 2\n-1 -1 0 0\n-1 1 0 1\n1 1 1 1\n1 -1 1 0\n0 1 2\n0 2 3\n";
/// A band from x 0 to 4, the bones at its ends.
constexpr const char* band =
    "mesh 2 6 4\nLeft 0 0\nRight 4 0\n0 -1 0 0 0 1\n0 1 0 1 0 1\n2 1 0.5 1 0 1 1 1\n2 -1 0.5 0 0 0.5 1 0.5\n4 1 1 1 1 1\n4 -1 1 0 1 1\n"
    "0 1 2\n0 2 3\n3 2 4\n3 4 5\n";

/// Four pixels: red and lime above, blue and white below.
Ref<Sprite> fourColors(vec2 pivot = vec2(0.5f)) {
    std::vector<uint8_t> pixels = {255, 0, 0, 255, 0, 255, 0, 255, 0, 0, 255, 255, 255, 255, 255, 255};
    // The last number scales the hundred pixels a unit: 0.01 makes it one pixel a unit, so this
    // sprite is 2 x 2 units.
    return make<Sprite>("four", make<Texture>(2, 2, pixels), Rect{0, 0, 2, 2}, vec4(0), pivot, 0.01f);
}

/// 100 x 100 pixels show 10 x 10 units; the world's origin is in the middle.
class FigureTest : public Headless {
protected:
    FigureTest() : Headless(100, 100) {}
    void SetUp() override {
        Headless::SetUp();
        Object::make("Camera")->add<Camera>();
        listener_ = Log::listen([this](const LogLine& line) { log.push_back(line.where + ": " + line.message); });
    }
    void TearDown() override {
        // The listener writes into this fixture, so it has to go before the fixture does.
        Log::unlisten(listener_);
        Headless::TearDown();
    }
    Ref<FigurePart> addPart(Object* parent, const char* mesh, const char* color, int order = 0) {
        Ref<FigurePart> part = Object::make("Part", parent)->add<FigurePart>();
        part->setMeshes({Mesh::read(mesh, "part.mesh")});
        part->setColor(*readColor(color));
        part->setOrder(order);
        return part;
    }
    std::vector<std::string> log;

private:
    int listener_;
};

TEST_F(FigureTest, SpritesHaveAHundredPixelsAUnitAndFlipAtTheirPivot) {
    Ref<SpriteRenderer> sprite = Object::make("Sprite")->add<SpriteRenderer>();
    sprite->setSprite(fourColors());  // 200 x 200 pixels of a screen
    sprite->object().setScale(2);
    step();
    // At scale 2 the sprite covers pixels 30 to 70, so 34 and 66 lie in opposite quarters.
    EXPECT_EQ(pixel(34, 34), "#FF0000");
    EXPECT_EQ(pixel(66, 66), "#FFFFFF");
    EXPECT_EQ(pixel(28, 50), "#000000") << "it is 4 units wide";
    sprite->setFlipX(true);
    step();
    EXPECT_EQ(pixel(34, 34), "#00FF00");
    // Undone first, since flip and half turn together would cancel out.
    sprite->setFlipX(false);
    sprite->object().setRotation({0, 180, 0});
    step();
    EXPECT_EQ(pixel(34, 34), "#00FF00") << "its back side is drawn too";
    sprite->setSprite(fourColors({0, 0}));
    sprite->object().setRotation(vec3(0));
    sprite->setFlipY(true);
    step();
    // The pivot is the lower left corner and sits at the middle of the view. Flipping mirrors the
    // sprite downwards from there, so its lower row, blue at the left, comes to lie just below the
    // pivot.
    EXPECT_EQ(pixel(52, 52), "#0000FF");
    EXPECT_EQ(pixel(52, 48), "#000000");
}

TEST_F(FigureTest, ParticlesAddTheirLightAndUnknownMaterialsChangeNothing) {
    Ref<MeshRenderer> below = Object::make("Below")->add<MeshRenderer>(), above = Object::make("Above")->add<MeshRenderer>();
    for (auto& renderer : {below, above}) renderer->setMesh(Mesh::read(square, "square.mesh"));
    below->setColor(*readColor("#FF0000"));
    above->setColor(*readColor("#0000FF"));
    step();
    EXPECT_EQ(pixel(50, 50), "#0000FF");
    above->setMaterial("ShaderParticle");
    // The unknown name must leave the particle material in place: red and blue still add up to
    // #FF00FF.
    above->setMaterial("Gold");
    step();
    EXPECT_EQ(pixel(50, 50), "#FF00FF");
}

TEST_F(FigureTest, AFigureIsOneThingAmongOthersAndSortsItsPartsItself) {
    Ref<Object> figure = Object::make("Figure");
    figure->add<Figure>();
    Ref<FigurePart> front = addPart(figure, square, "#FF0000", 5), back = addPart(figure, square, "#00FF00", 3);
    // The green part covers x 50 to 70 and the red one 40 to 60, so at x 50 they compete.
    back->object().setPosition({1, 0, -9});  // nearer, but its order alone counts
    Ref<MeshRenderer> other = Object::make("Other")->add<MeshRenderer>();
    other->setMesh(Mesh::read(square, "square.mesh"));
    other->setColor(*readColor("#0000FF"));
    // It covers rows 30 to 50. At depth -1 it lies before the figure at 0, although the green part
    // alone would be nearer with -9.
    other->object().setPosition({0, 1, -1});  // between the two
    step();
    EXPECT_EQ(pixel(50, 55), "#FF0000");
    EXPECT_EQ(pixel(65, 55), "#00FF00");
    EXPECT_EQ(pixel(50, 45), "#0000FF");
    EXPECT_EQ(pixel(65, 45), "#00FF00");
    figure->get<Figure>()->setOrder(1);
    step();
    EXPECT_EQ(pixel(50, 45), "#FF0000");
    front->object().setActive(false);
    step();
    EXPECT_EQ(pixel(50, 55), "#00FF00");
    figure->get<Figure>()->setAlpha(0);
    step();
    EXPECT_EQ(pixel(65, 55), "#000000");
}

TEST_F(FigureTest, AMeshBendsWithItsBonesInEveryCopyOfTheFigure) {
    Ref<Object> figure = Object::make("Figure");
    figure->add<Figure>();
    Object::make("Left", Object::make("Bones", figure));
    Ref<Object> right = Object::make("Right", figure->child("Bones"));
    // The same place as in the mesh text, so the band starts out unbent.
    right->setPosition({4, 0, 0});
    addPart(figure, band, "#FF0000");
    step();
    EXPECT_EQ(pixel(88, 50), "#FF0000");
    // Copied before the bone moves, so the copy shows whether it still hangs on the first figure's
    // bones.
    Ref<Object> copy = figure->copy();
    right->setPosition({4, 3, 0});
    copy->setScale({-1, 1, 1});
    step();
    EXPECT_EQ(pixel(52, 50), "#FF0000") << "the left end stays";
    EXPECT_EQ(pixel(88, 50), "#000000");
    EXPECT_EQ(pixel(88, 20), "#FF0000") << "the right end went up";
    // The points at x 2 belong to both bones equally. They rise by 1.5 of the 3 units, so the
    // band's middle now covers rows 25 to 45 and leaves row 48 black.
    EXPECT_EQ(pixel(70, 35), "#FF0000") << "the middle went half the way";
    EXPECT_EQ(pixel(70, 48), "#000000");
    EXPECT_EQ(pixel(12, 50), "#FF0000") << "the copy has bones of its own, and is mirrored";
    EXPECT_EQ(pixel(12, 20), "#000000");
    EXPECT_TRUE(log.empty());
}

TEST_F(FigureTest, DressingOneFigureLeavesTheOthersAlone) {
    Ref<Object> first = Object::make("First");
    first->add<Figure>();
    Ref<FigurePart> part = addPart(first, square, "#FFFFFF");
    part->setSprite(fourColors());
    Ref<Object> second = first->copy();
    first->setPosition({-2, 0, 0});
    second->setPosition({2, 0, 0});
    std::vector<uint8_t> yellow = {255, 255, 0, 255};
    // Changed after copying: the second figure must keep its four colours although its part came
    // from this one.
    part->setSprite(Sprite::whole(make<Texture>(1, 1, yellow)));
    step();
    EXPECT_EQ(pixel(22, 42), "#FFFF00");
    EXPECT_EQ(pixel(62, 42), "#FF0000");
    EXPECT_EQ(pixel(77, 57), "#FFFFFF");
}

TEST_F(FigureTest, TemplatesBuildFiguresAndClipsPickTheirMeshes) {
    Ref<Bundle> bundle = Bundle::open(packed({
        {"Closed.mesh", square},
        {"Open.mesh", band},
        {"Blink.anim", "<clip><frame of='eye'>0: 1; 1: 0</frame><alpha>0.1: 1; 2: 0</alpha></clip>"},
        {"Face.prefab", R"(
            <figure component="ClipPlayer" clip="Blink" order="3" sorting-layer="UI">
              <bone name="Head"> <bone name="Left"/> <bone name="Right" pos="4 0"/> <part name="eye" mesh="Closed, Open" color="#FF0000"/> </bone>
              <trail time="2"/> <particles bursts="0 5, 1 5" life="1 2"/> <sprite flip-x="true"/> <mesh mesh="Open" material="ShaderParticle"/>
            </figure>)"},
    }), "figures");
    Ref<Object> face = bundle->load<Template>("Face")->instantiate();
    // The plain mesh and the particles would light the very pixels that are checked for the eye.
    face->child("Mesh")->setActive(false);
    face->child("Particles")->setActive(false);
    EXPECT_EQ(face->get<Figure>()->layerName(), "UI");
    step(0.01);
    // At time 0 the clip's frame is 1, which picks "Open", the band over pixels 50 to 90. From
    // second 1 on it is 0 and picks "Closed", the square over 40 to 60.
    EXPECT_EQ(pixel(70, 50), "#FF0000") << "the second mesh";
    EXPECT_EQ(pixel(45, 50), "#000000");
    for (int i = 0; i < 30; ++i) step(0.05);
    EXPECT_EQ(pixel(70, 50), "#000000");
    EXPECT_EQ(pixel(45, 50).substr(3), "0000");
    // After 1.51 seconds the alpha has gone 1.41 of the 1.9 seconds from 1 to 0, which leaves
    // about 0.26, or 66 of 255.
    EXPECT_NEAR(std::stoi(pixel(45, 50).substr(1, 2), nullptr, 16), 64, 8) << "the whole figure fades";
    // The text after << is evaluated only on failure, so log[0] is read just when there is a line.
    EXPECT_TRUE(log.empty()) << log[0];
}

TEST_F(FigureTest, BrokenMeshesGiveNoneAndOneLine) {
    ASSERT_TRUE(Mesh::read(band, "whole"));
    // The file says how much it holds, so it can't lose lines unseen; every other damage either shows or does no harm.
    std::string whole = band;
    // A fixed seed makes each run try the same damage.
    std::minstd_rand chance(7);
    int refused = 0;
    for (int i = 0; i < 600; ++i) {
        std::string broken = whole;
        if (i % 3 == 0) broken.resize(chance() % whole.size());
        // One to four characters are replaced. Odd rounds put in any byte, even ones just
        // characters that occur in numbers, which get further into the reader before they fail or
        // pass.
        for (int k = i % 4; k >= 0 && !broken.empty(); --k) broken[chance() % broken.size()] = char(i % 2 ? chance() : "0123456789 .-e\n"[chance() % 15]);
        log.clear();
        Ref<Mesh> mesh = Mesh::read(broken, "broken" + std::to_string(i));
        // A refused text gives exactly one line and an accepted one none.
        ASSERT_EQ(log.size(), mesh ? 0u : 1u) << broken;
        refused += !mesh;
        if (!mesh) continue;
        for (uint16_t corner : mesh->corners()) ASSERT_LT(corner, mesh->points().size());
        for (const Mesh::Pull& pull : mesh->pulls()) {
            float whole = 0;
            for (int k = 0; k < 4; ++k) {
                // All four places are checked, so those a point doesn't need must hold a valid
                // bone number too.
                ASSERT_LT(pull.bones[k], mesh->bones().size());
                whole += pull.weights[k];
            }
            // Weights are brought to a sum of 1 on reading; the band itself gives one point the
            // weights 1 and 1.
            ASSERT_NEAR(whole, 1, 1e-4f);
        }
    }
    // Guards against a reader that accepts nearly everything, with which the checks above would
    // prove little.
    EXPECT_GT(refused, 300);
    EXPECT_FALSE(Mesh::read("mesh 9999999999 -1 1e30\n", "huge"));
    EXPECT_FALSE(Mesh::read(std::string(1, 0) + "\xff", "garbage"));
}
}  // namespace
