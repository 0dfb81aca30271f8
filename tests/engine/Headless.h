#pragma once
#include <SDL.h>
#include <gtest/gtest.h>

#include "engine/draw/Camera.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/Screen.h"
#include "engine/object/Frame.h"

/// A drawing surface without a display, for tests that look at pixels. Each test begins with an empty tree.
class Headless : public testing::Test {
protected:
    explicit Headless(int width = 640, int height = 1136) : width_(width), height_(height) {}

    void SetUp() override {
        Frame::clear();
        static const bool ready = openSurface();
        ASSERT_TRUE(ready) << SDL_GetError();
        ASSERT_TRUE(Renderer::start(width_, height_));
    }

    void TearDown() override {
        Frame::clear();
        Renderer::resize(640, 1136);  // the size that tests without a display go by
        Renderer::stop();
    }

    /// Steps a frame and keeps what it shows.
    void step(double seconds = 1 / 30.0) {
        Frame::step(seconds);
        shown_ = Screen::read();
    }

    /// Of the last frame, from the upper left, as #RRGGBB.
    std::string pixel(int x, int y) const {
        const uint8_t* at = &shown_->pixels()[(size_t(y) * width_ + x) * 4];
        char text[8];
        std::snprintf(text, sizeof text, "#%02X%02X%02X", at[0], at[1], at[2]);
        return text;
    }

    /// To look at.
    void save(const char* file) const {
        if (FILE* out = std::fopen(file, "wb")) {
            std::string picture = shown_->encode();
            std::fwrite(picture.data(), 1, picture.size(), out);
            std::fclose(out);
        }
    }

private:
    /// One for all tests. Its size plays no part, since pictures of the screen are not read from it.
    static bool openSurface() {
        SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
        if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) return false;
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
        SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0);
        SDL_GL_SetAttribute(SDL_GL_STENCIL_SIZE, 8);
        SDL_Window* window = SDL_CreateWindow("", 0, 0, 1, 1, SDL_WINDOW_OPENGL);
        return window && SDL_GL_CreateContext(window);
    }

    int width_, height_;
    Ref<Texture> shown_;
};
