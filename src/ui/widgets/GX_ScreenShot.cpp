/*
 * Copies a corner of the screen, row by row, into a new texture, with the wished size clamped to
 * the screen.
 */
#include "ui/widgets/GX_ScreenShot.h"

#include <algorithm>

namespace GX_ScreenShot {
Ref<Texture> createTexture2D(int w, int h) {
    Ref<Texture> screen = Screen::read();
    w = std::clamp(w, 0, screen->width());
    h = std::clamp(h, 0, screen->height());
    std::vector<uint8_t> pixels;
    pixels.reserve(size_t(w) * h * 4);
    const auto line = [&](int y) { return screen->pixels().begin() + ptrdiff_t(y) * screen->width() * 4; };
    // Rows count from the top: of 1080 rows, an h of 200 takes 880 to 1079.
    for (int y = screen->height() - h; y < screen->height(); ++y) pixels.insert(pixels.end(), line(y), line(y) + w * 4);
    return make<Texture>(w, h, std::move(pixels));
}
}  // namespace GX_ScreenShot
