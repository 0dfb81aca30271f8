/*
 * Gives benchmarks an offscreen OpenGL ES context, an empty world with a camera, and a shared loop
 * that times whole frames.
 */
#include "World.h"

#include <SDL.h>
#include <epoxy/gl.h>

#include "engine/draw/Camera.h"
#include "engine/draw/Renderer.h"
#include "engine/object/Frame.h"

void beginWorld() {
    constexpr int width = 640, height = 1136;
    // Window, context and renderer are made on the first call and kept for the process. If one of
    // them fails, later calls don't try again and no camera is added.
    static const bool ready = [] {
        SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
        SDL_InitSubSystem(SDL_INIT_VIDEO);
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GL_STENCIL_SIZE, 8);
        SDL_Window* window = SDL_CreateWindow("", 0, 0, width, height, SDL_WINDOW_OPENGL);
        return window && SDL_GL_CreateContext(window) && Renderer::start(width, height);
    }();
    Frame::clear();
    if (ready) Object::make("Camera")->add<Camera>();
}

void frames(benchmark::State& state, const std::function<void(float)>& move) {
    float time = 0;
    for (int i = 0; i < 10; ++i) Frame::step(1 / 30.0);
    glFinish();  // or these would count too
    for (auto _ : state) {
        if (move) move(time += 1 / 30.f);
        Frame::step(1 / 30.0);
        glFinish();
    }
    // These are the figures as they stand after the last frame, not averages.
    state.counters["triangles"] = Renderer::statistics().triangles;
    state.counters["batches"] = Renderer::statistics().batches;
}
