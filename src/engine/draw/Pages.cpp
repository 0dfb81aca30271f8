#include "engine/draw/Pages.h"

#include <epoxy/gl.h>

#include <algorithm>
#include <bit>
#include <cstring>
#include <optional>
#include <unordered_map>
#include <utility>
#include <vector>

namespace {
constexpr int side = 2048;              // of a page
constexpr int largestArea = 384 * 384;  // of a piece on a page; larger ones are often drawn small and have mipmaps
/// The height of all pages but the first. They are made in the midst of a scene, and clearing a whole one can take a frame's time.
constexpr int lowPage = 544;
constexpr int leastRows = 2 * side;

/// Pixels that have to go to the graphics side yet.
struct Piece {
    int x, y, width, height;
    std::vector<uint8_t> pixels;
};
/// A texture of the graphics side.
struct Stored {
    int width, height;
    bool isPage;
    bool isOpaque = false;
    std::vector<Piece> waiting = {};
    GLuint id = 0;
};

/// Pieces of about the same height stand side by side on a shelf.
struct Shelf {
    int top, height, used;
};
struct Page {
    uint32_t texture;
    int height;
    std::vector<Shelf> shelves;
    int used = 0;
};

std::unordered_map<uint32_t, Stored> textures;
uint32_t lastTexture = 0;
std::vector<Page> pages;
std::vector<GLuint> released;
int currentGeneration = 0;
bool wantsNew = false;
int rowsAtBegin = 0;  // what the first frame of this generation needed; 0: it has not been drawn yet

uint32_t store(Stored&& made) {
    textures.emplace(++lastTexture, std::move(made));
    return lastTexture;
}

struct Spot {
    const Page& page;
    int x, y;
};

std::optional<Spot> spotOn(Page& page, int width, int height) {
    Shelf* best = nullptr;
    for (Shelf& shelf : page.shelves)
        if (shelf.height >= height && shelf.used + width <= side && (!best || shelf.height < best->height)) best = &shelf;
    bool roomBelow = page.used + height <= page.height;
    if (!best || (roomBelow && best->height > height + height / 4 + 4)) {
        if (!roomBelow) return {};
        int rounded = std::min((height + 3) / 4 * 4, page.height - page.used);
        best = &page.shelves.emplace_back(Shelf{page.used, rounded, 0});
        page.used += rounded;
    }
    Spot spot{page, best->used, best->top};
    best->used += width;
    return spot;
}

Spot findSpot(int width, int height) {
    for (Page& page : pages)
        if (auto spot = spotOn(page, width, height)) return *spot;
    const int rows = pages.empty() ? side : std::max(height, lowPage);
    uint32_t texture = store({.width = side, .height = rows, .isPage = true});
    return *spotOn(pages.emplace_back(Page{texture, rows, {}}), width, height);
}

int usedRows() {
    int rows = 0;
    for (const Page& page : pages) rows += page.used;
    return rows;
}

/// With its outermost pixels repeated around it, so that no neighbour shines in.
Placement addToPage(const uint8_t* pixels, int width, int height, int stride) {
    Spot spot = findSpot(width + 2, height + 2);
    Piece piece{spot.x, spot.y, width + 2, height + 2, {}};
    piece.pixels.reserve(size_t(piece.width) * piece.height * 4);
    auto add = [&](const uint8_t* from, int count) { piece.pixels.insert(piece.pixels.end(), from, from + size_t(count) * 4); };
    for (int y = -1; y <= height; ++y) {
        const uint8_t* row = pixels + size_t(std::clamp(y, 0, height - 1)) * stride;
        add(row, 1);
        add(row, width);
        add(row + size_t(width - 1) * 4, 1);
    }
    textures.at(spot.page.texture).waiting.push_back(std::move(piece));
    float left = float(spot.x + 1) / side, top = float(spot.y + 1) / spot.page.height;
    return {spot.page.texture, left, top + float(height) / spot.page.height, left + float(width) / side, top};
}

bool hasNoHoles(const std::vector<uint8_t>& pixels) {
    const uint8_t *at = pixels.data(), *end = at + pixels.size();
    while (at != end && at[3] == 255) at += 4;
    return at == end;
}

/// The shares of a picture around which it is empty, with a margin for its blurred smaller versions.
Rect filledPart(const Piece& piece) {
    constexpr int margin = 8;
    int left = piece.width, right = 0, top = piece.height, bottom = 0;
    for (int y = 0; y < piece.height; ++y) {
        const uint8_t* opacity = &piece.pixels[size_t(y) * piece.width * 4 + 3];
        int first = 0, end = piece.width;
        while (first < end && !opacity[first * 4]) ++first;
        if (first == end) continue;
        while (end > right && !opacity[(end - 1) * 4]) --end;
        left = std::min(left, first), right = std::max(right, end), top = std::min(top, y), bottom = y + 1;
    }
    if (bottom == 0) return {0, 0, 1, 1};
    const vec2 size(piece.width, piece.height);
    const vec2 least = glm::max(vec2(left - margin, piece.height - bottom - margin) / size, vec2(0));
    const vec2 most = glm::min(vec2(right + margin, piece.height - top + margin) / size, vec2(1));
    return {least.x, least.y, most.x - least.x, most.y - least.y};
}

/// In its own memory, since touching fresh memory costs more than the sums. Of odd ones the last row and column are left out.
void halve(Piece& piece) {
    const int width = std::max(piece.width / 2, 1), height = std::max(piece.height / 2, 1);
    const size_t right = piece.width > 1 ? 4 : 0, below = piece.height > 1 ? size_t(piece.width) * 4 : 0;
    uint8_t* to = piece.pixels.data();
    for (int y = 0; y < height; ++y) {
        const uint8_t* from = &piece.pixels[size_t(y) * 2 * piece.width * 4];
        for (int x = 0; x < width; ++x, from += 8, to += 4) {
            constexpr uint32_t lanes = 0x00ff00ff;  // two channels are summed at once
            uint32_t even = 0x00020002, odd = even, pixel;
            for (size_t offset : {size_t(0), right, below, right + below}) {
                std::memcpy(&pixel, from + offset, 4);
                even += pixel & lanes, odd += pixel >> 8 & lanes;
            }
            pixel = (even >> 2 & lanes) | (odd >> 2 & lanes) << 8;
            std::memcpy(to, &pixel, 4);
        }
    }
    piece.width = width, piece.height = height;
}

/// The smaller versions of a picture. Making them here is much faster than having a driver without hardware do it.
void addMipmaps(Piece picture) {
    for (int level = 1; std::max(picture.width, picture.height) > 1; ++level) {
        halve(picture);
        glTexSubImage2D(GL_TEXTURE_2D, level, 0, 0, picture.width, picture.height, GL_RGBA, GL_UNSIGNED_BYTE, picture.pixels.data());
    }
}

void create(Stored& stored) {
    glGenTextures(1, &stored.id);
    glBindTexture(GL_TEXTURE_2D, stored.id);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, stored.isPage ? GL_LINEAR : GL_LINEAR_MIPMAP_NEAREST);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    const int levels = stored.isPage ? 1 : int(std::bit_width(unsigned(std::max(stored.width, stored.height))));
    glTexStorage2D(GL_TEXTURE_2D, levels, GL_RGBA8, stored.width, stored.height);
}
}  // namespace

namespace Pages {
Placement add(const uint8_t* pixels, int width, int height, int stride) {
    if (width <= 0 || height <= 0) return {};
    if (fits(width, height)) return addToPage(pixels, width, height, stride);
    std::vector<uint8_t> own;
    own.reserve(size_t(width) * height * 4);
    for (int y = 0; y < height; ++y, pixels += stride) own.insert(own.end(), pixels, pixels + size_t(width) * 4);
    return addAlone(std::move(own), width, height);
}

bool fits(int width, int height) { return width <= side / 2 && height <= side / 2 && width * height <= largestArea; }

Placement addAlone(std::vector<uint8_t> pixels, int width, int height) {
    Stored stored{.width = width, .height = height, .isPage = false, .isOpaque = hasNoHoles(pixels)};
    const Rect filled = filledPart(stored.waiting.emplace_back(Piece{0, 0, width, height, std::move(pixels)}));
    return {store(std::move(stored)), 0, 1, 1, 0, filled};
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
    if (!rowsAtBegin) rowsAtBegin = std::max(usedRows(), leastRows);
    if (!wantsNew && usedRows() <= 2 * rowsAtBegin) return;
    wantsNew = false;
    rowsAtBegin = 0;
    ++currentGeneration;
    // The textures stay under new numbers.
    for (Page& page : pages) {
        auto node = textures.extract(page.texture);
        node.key() = page.texture = ++lastTexture;
        node.mapped().waiting.clear();
        textures.insert(std::move(node));
        page.shelves.clear();
        page.used = 0;
    }
}

void upload() {
    if (!released.empty()) glDeleteTextures(GLsizei(released.size()), released.data());
    released.clear();
    for (auto& [texture, stored] : textures) {
        if (stored.waiting.empty()) continue;
        if (!stored.id) create(stored);
        glBindTexture(GL_TEXTURE_2D, stored.id);
        for (Piece& piece : std::exchange(stored.waiting, {})) {
            glTexSubImage2D(GL_TEXTURE_2D, 0, piece.x, piece.y, piece.width, piece.height, GL_RGBA, GL_UNSIGNED_BYTE, piece.pixels.data());
            if (!stored.isPage) addMipmaps(std::move(piece));
        }
    }
}

bool isOpaque(uint32_t texture) {
    auto found = textures.find(texture);
    return found != textures.end() && found->second.isOpaque;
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
    rowsAtBegin = 0;
    ++currentGeneration;
}
}  // namespace Pages
