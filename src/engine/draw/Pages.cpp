#include "engine/draw/Pages.h"

#include <epoxy/gl.h>

#include <algorithm>
#include <cstring>
#include <optional>
#include <unordered_map>

namespace {
constexpr int side = 2048;              // of a page
constexpr int largestArea = 384 * 384;  // of a piece on a page; larger ones are often drawn small and have mipmaps
constexpr int leastPages = 2;

/// A texture of the graphics side and what has to go there yet.
struct Stored {
    int width, height;
    bool isPage;
    std::vector<uint8_t> pixels = {};  // a page keeps them
    int left = 0, top = 0, right = 0, bottom = 0;  // of the pixels that have changed
    GLuint id = 0;
};

/// Pieces of about the same height stand side by side on a shelf.
struct Shelf {
    int top, height, used;
};
struct Page {
    uint32_t texture;
    std::vector<Shelf> shelves;
    int used = 0;
};

std::unordered_map<uint32_t, Stored> textures;
uint32_t lastTexture = 0;
std::vector<Page> pages;
std::vector<GLuint> released;
int currentGeneration = 0;
bool wantsNew = false;
size_t pagesAtBegin = 0;  // what the first frame of this generation needed; 0: it has not been drawn yet

uint32_t store(Stored&& made) {
    textures.emplace(++lastTexture, std::move(made));
    return lastTexture;
}

struct Spot {
    uint32_t texture;
    int x, y;
};

std::optional<Spot> spotOn(Page& page, int width, int height) {
    Shelf* best = nullptr;
    for (Shelf& shelf : page.shelves)
        if (shelf.height >= height && shelf.used + width <= side && (!best || shelf.height < best->height)) best = &shelf;
    bool roomBelow = page.used + height <= side;
    if (!best || (roomBelow && best->height > height + height / 4 + 4)) {
        if (!roomBelow) return {};
        int rounded = std::min((height + 3) / 4 * 4, side - page.used);
        best = &page.shelves.emplace_back(Shelf{page.used, rounded, 0});
        page.used += rounded;
    }
    Spot spot{page.texture, best->used, best->top};
    best->used += width;
    return spot;
}

Spot findSpot(int width, int height) {
    for (Page& page : pages)
        if (auto spot = spotOn(page, width, height)) return *spot;
    uint32_t texture = store({.width = side, .height = side, .isPage = true, .pixels = std::vector<uint8_t>(size_t(side) * side * 4)});
    return *spotOn(pages.emplace_back(Page{texture, {}}), width, height);
}

void markChanged(Stored& stored, int left, int top, int right, int bottom) {
    if (stored.left == stored.right) {
        stored.left = left, stored.top = top, stored.right = right, stored.bottom = bottom;
        return;
    }
    stored.left = std::min(stored.left, left), stored.top = std::min(stored.top, top);
    stored.right = std::max(stored.right, right), stored.bottom = std::max(stored.bottom, bottom);
}

/// With its outermost pixels repeated around it, so that no neighbour shines in.
Placement addToPage(const uint8_t* pixels, int width, int height, int stride) {
    Spot spot = findSpot(width + 2, height + 2);
    Stored& page = textures.at(spot.texture);
    for (int y = -1; y <= height; ++y) {
        const uint8_t* from = pixels + size_t(std::clamp(y, 0, height - 1)) * stride;
        uint8_t* to = &page.pixels[(size_t(spot.y + 1 + y) * side + spot.x) * 4];
        std::memcpy(to, from, 4);
        std::memcpy(to + 4, from, size_t(width) * 4);
        std::memcpy(to + 4 + size_t(width) * 4, from + size_t(width - 1) * 4, 4);
    }
    markChanged(page, spot.x, spot.y, spot.x + width + 2, spot.y + height + 2);
    float left = float(spot.x + 1) / side, top = float(spot.y + 1) / side;
    return {spot.texture, left, top + float(height) / side, left + float(width) / side, top};
}

Placement addAlone(const uint8_t* pixels, int width, int height, int stride) {
    Stored stored{.width = width, .height = height, .isPage = false, .pixels = std::vector<uint8_t>(size_t(width) * height * 4)};
    for (int y = 0; y < height; ++y)
        std::memcpy(&stored.pixels[size_t(y) * width * 4], pixels + size_t(y) * stride, size_t(width) * 4);
    markChanged(stored, 0, 0, width, height);
    return {store(std::move(stored)), 0, 1, 1, 0};
}

void create(Stored& stored) {
    glGenTextures(1, &stored.id);
    glBindTexture(GL_TEXTURE_2D, stored.id);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, stored.isPage ? GL_LINEAR : GL_LINEAR_MIPMAP_NEAREST);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, stored.width, stored.height, 0, GL_RGBA, GL_UNSIGNED_BYTE, stored.pixels.data());
}

void update(Stored& stored) {
    glBindTexture(GL_TEXTURE_2D, stored.id);
    glPixelStorei(GL_UNPACK_ROW_LENGTH, stored.width);
    glTexSubImage2D(GL_TEXTURE_2D, 0, stored.left, stored.top, stored.right - stored.left, stored.bottom - stored.top, GL_RGBA,
                    GL_UNSIGNED_BYTE, &stored.pixels[(size_t(stored.top) * stored.width + stored.left) * 4]);
    glPixelStorei(GL_UNPACK_ROW_LENGTH, 0);
}
}  // namespace

namespace Pages {
Placement add(const uint8_t* pixels, int width, int height, int stride) {
    if (width <= 0 || height <= 0) return {};
    bool fits = width <= side / 2 && height <= side / 2 && width * height <= largestArea;
    return fits ? addToPage(pixels, width, height, stride) : addAlone(pixels, width, height, stride);
}

int generation() { return currentGeneration; }

void beginAnew() { wantsNew = true; }

bool holds(const Placement& placement) { return textures.contains(placement.texture); }

const Placement& white() {
    static Placement spot;
    if (holds(spot)) return spot;
    const std::vector<uint8_t> pixels(4 * 4 * 4, 255);
    spot = addToPage(pixels.data(), 4, 4, 4 * 4);
    spot.left = spot.right = (spot.left + spot.right) / 2;
    spot.top = spot.bottom = (spot.top + spot.bottom) / 2;
    return spot;
}

void release(const Placement& placement) {
    auto found = textures.find(placement.texture);
    if (found == textures.end() || found->second.isPage) return;
    if (found->second.id) released.push_back(found->second.id);
    textures.erase(found);
}

/// Only here do the pages begin anew: within a frame they grow in number, so that nothing drawn in it loses its place.
void beginFrame() {
    if (!pagesAtBegin) pagesAtBegin = std::max(pages.size(), size_t(leastPages));
    if (!wantsNew && pages.size() <= 2 * pagesAtBegin) return;
    wantsNew = false;
    pagesAtBegin = 0;
    ++currentGeneration;
    // The textures stay under new numbers.
    for (Page& page : pages) {
        auto node = textures.extract(page.texture);
        node.key() = page.texture = ++lastTexture;
        textures.insert(std::move(node));
        page.shelves.clear();
        page.used = 0;
    }
}

void upload() {
    if (!released.empty()) glDeleteTextures(GLsizei(released.size()), released.data());
    released.clear();
    for (auto& [texture, stored] : textures) {
        if (stored.left == stored.right) continue;
        stored.id ? update(stored) : create(stored);
        stored.left = stored.right = 0;
        if (stored.isPage) continue;
        glGenerateMipmap(GL_TEXTURE_2D);
        stored.pixels = {};
    }
}

bool bind(uint32_t texture) {
    auto found = textures.find(texture);
    if (found == textures.end() || !found->second.id) return false;
    glBindTexture(GL_TEXTURE_2D, found->second.id);
    return true;
}

void forgetAll() {
    for (auto& [texture, stored] : textures)
        if (stored.id) glDeleteTextures(1, &stored.id);
    textures.clear();
    pages.clear();
    pagesAtBegin = 0;
    ++currentGeneration;
}
}  // namespace Pages
