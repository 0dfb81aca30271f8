/*
 * Reads the last frame back as a texture by having it drawn again into a frame buffer made just
 * for that. Captures only note a file name; a hook that runs after drawing reads and encodes the
 * frame once and writes the same bytes under each noted name.
 */
#include "engine/draw/Screen.h"

#include <epoxy/gl.h>

#include <algorithm>

#include "engine/base/Files.h"
#include "engine/draw/Renderer.h"
#include "engine/object/Frame.h"

namespace {
std::vector<Text> wanted;

[[maybe_unused]] const bool screenHooked = [] {
    Frame::on(Frame::Phase::afterDraw, [] {
        if (wanted.empty()) return;
        std::string picture = Screen::read()->encode();
        // The exchange empties the list, so a name is written for one frame only.
        for (const Text& name : std::exchange(wanted, {})) Files::write(name, picture);
    });
    return true;
}();
}  // namespace

namespace Screen {
Ref<Texture> read() {
    const int width = Screen::width(), height = Screen::height();
    const size_t row = size_t(width) * 4;
    std::vector<uint8_t> upward(row * height), pixels(row * height);
    // Covered parts of the window's own frame buffer may hold anything.
    GLuint frame = 0, colors = 0, stencil = 0;
    glGenFramebuffers(1, &frame);
    glBindFramebuffer(GL_FRAMEBUFFER, frame);
    auto attach = [&](GLuint& part, GLenum place, GLenum format) {
        glGenRenderbuffers(1, &part);
        glBindRenderbuffer(GL_RENDERBUFFER, part);
        glRenderbufferStorage(GL_RENDERBUFFER, format, width, height);
        glFramebufferRenderbuffer(GL_FRAMEBUFFER, place, GL_RENDERBUFFER, part);
    };
    attach(colors, GL_COLOR_ATTACHMENT0, GL_RGBA8);
    attach(stencil, GL_DEPTH_STENCIL_ATTACHMENT, GL_DEPTH24_STENCIL8);
    Renderer::drawAgain();
    // Has to come before the window's frame buffer is bound again, as it reads from the bound one.
    glReadPixels(0, 0, width, height, GL_RGBA, GL_UNSIGNED_BYTE, upward.data());
    glBindFramebuffer(GL_FRAMEBUFFER, 0);
    glDeleteFramebuffers(1, &frame);
    glDeleteRenderbuffers(1, &colors);
    glDeleteRenderbuffers(1, &stencil);
    // GL gives the lowest row first, a texture starts at the top: with height 3, row 0 comes from
    // row 2.
    for (int y = 0; y < height; ++y) std::copy_n(&upward[row * (height - 1 - y)], row, &pixels[row * y]);
    // Blending may leave any opacity behind, but the picture of a screen is opaque.
    for (size_t i = 3; i < pixels.size(); i += 4) pixels[i] = 255;
    return make<Texture>(width, height, std::move(pixels), "screen");
}

void capture(const Text& fileName) { wanted.push_back(fileName); }
}  // namespace Screen
