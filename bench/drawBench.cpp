/*
 * Measures frames that consist mostly of drawing: figures with bent meshes, one large burst of
 * particles, and a thousand sprites. Each benchmark calls beginWorld(), builds its objects and
 * leaves the loop to frames(), with a function that moves something where movement is wanted;
 * quads can also time Renderer::drawAgain() alone. The picture and the mesh are made in code by
 * spot() and bentMesh(). CPU time is taken for the whole process, so work on other threads counts
 * too.
 */
#include <benchmark/benchmark.h>
#include <epoxy/gl.h>

#include "World.h"
#include "engine/draw/Figure.h"
#include "engine/draw/FigurePart.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/object/Frame.h"

namespace {
/// A picture of a soft round spot.
Ref<Sprite> spot(int side) {
    std::vector<uint8_t> pixels;
    for (int i = 0; i < side * side; ++i) {
        // The centre of the pixel, scaled to -1..1 on both axes: with a side of 32 the first pixel
        // is at -0.96875.
        vec2 place = vec2(i % side + 0.5f, i / side + 0.5f) / float(side) * 2.f - 1.f;
        // Falls off with the square of the distance and is cut to 0 outside the circle: half way
        // out it is 0.75 * 255 = 191. All four channels get the same value.
        pixels.insert(pixels.end(), 4, uint8_t(std::max(0.f, 1 - place.x * place.x - place.y * place.y) * 255));
    }
    return Sprite::whole(make<Texture>(side, side, pixels));
}

/// 8 x 8 fields of a picture, bent by two bones.
Ref<Mesh> bentMesh() {
    // Two bones, 9 x 9 = 81 corners and 8 * 8 * 2 = 128 triangles; the counts must agree with the
    // loops below. The bones have the names of the objects that figures() makes.
    Text text = "mesh 2 81 128\nLow 0 0\nHigh 0 1\n";
    // Writes one line: each number gets a space after it, and the last space becomes the line
    // break.
    auto add = [&text](auto... numbers) { ((text += std::to_string(numbers) + " "), ...), text.back() = '\n'; };
    for (int i = 0; i < 81; ++i) {
        float x = i % 9 / 8.f, y = i / 9 / 8.f;
        // Place, place in the picture, then a bone and its weight, twice. The weights add up to 1:
        // at y = 0.25 Low has 0.75 and High 0.25.
        add(x - 0.5f, y, x, y, 0, 1 - y, 1, y);
    }
    for (int i = 0; i < 64; ++i) {
        // Skips the last corner of each row, which starts no field: field 8 begins at corner 9,
        // and field 63 at corner 70, whose opposite corner is 80, the last.
        int corner = i / 8 * 9 + i % 8;
        add(corner, corner + 9, corner + 10), add(corner, corner + 10, corner + 1);
    }
    return Mesh::read(text, "bench");
}

/// Six figures of 24 parts each, all moving.
void figures(benchmark::State& state) {
    beginWorld();
    Ref<Mesh> mesh = bentMesh();
    Ref<Sprite> costume = spot(512);
    std::vector<Ref<Object>> bones;
    for (int i = 0; i < 6; ++i) {
        Ref<Object> figure = Object::make("Figure");
        figure->add<Figure>();
        figure->setPosition({i % 3 * 1.5f - 1.5f, i / 3 * 3 - 3, 0});
        Object::make("Low", figure);
        bones.push_back(Object::make("High", figure));
        for (int k = 0; k < 24; ++k) {
            Ref<FigurePart> part = Object::make("Part", figure)->add<FigurePart>();
            part->setMeshes({mesh});
            part->setSprite(costume);
            part->setOrder(k);
        }
    }
    frames(state, [&](float time) {
        // Only the upper bone swings, between -1 and 1, so the meshes bend differently in each
        // frame.
        for (auto& bone : bones) bone->setPosition({std::sin(time), 1, 0});
    });
}
BENCHMARK(figures)->Unit(benchmark::kMicrosecond)->MeasureProcessCPUTime();

void particles(benchmark::State& state) {
    beginWorld();
    Ref<ParticleSystem> system = Object::make("Particles")->add<ParticleSystem>();
    system->images = {spot(32)};
    system->bursts = {{0, 2000}};
    // A life this long outlasts the run, so the load does not shrink as frames go by.
    system->life = 1e6f;
    system->speed = {0, 1e-3f};
    system->area = {5, 9};
    system->spin = 90;
    frames(state);
}
BENCHMARK(particles)->Unit(benchmark::kMicrosecond)->MeasureProcessCPUTime();

/// A thousand pictures of 32 pixels: collected anew in each frame, or only drawn again, which tells what bare triangles take.
void quads(benchmark::State& state) {
    beginWorld();
    Ref<Sprite> picture = spot(32);
    Ref<Object> last;
    for (int i = 0; i < 1000; ++i) {
        last = Object::make("Sprite");
        last->setPosition({i % 25 * 0.2f - 2.4f, i / 25 * 0.2f - 4, 0});
        last->add<SpriteRenderer>()->setSprite(picture);
    }
    // Turning a single sprite is enough to have all of them collected anew.
    if (state.range(0)) return frames(state, [&](float time) { last->setRotation(time); });
    // One whole frame first, so that there is something to draw again.
    Frame::step(1 / 30.0);
    for (auto _ : state) {
        Renderer::drawAgain();
        // Waits for the graphics card, so that its work falls into the round that caused it.
        glFinish();
    }
}
BENCHMARK(quads)->ArgName("anew")->Arg(0)->Arg(1)->Unit(benchmark::kMicrosecond)->MeasureProcessCPUTime();
}  // namespace
