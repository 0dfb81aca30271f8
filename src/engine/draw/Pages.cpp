#include "engine/draw/Pages.h"

#include <epoxy/gl.h>

#include <algorithm>
#include <cstring>
#include <map>
#include <optional>
#include <utility>
#include <vector>

#include "engine/draw/TextureMaker.h"

namespace {
constexpr int side = 2048;              // of a page
constexpr int largestArea = 384 * 384;  // of a piece on a page; larger ones are often drawn small and have mipmaps
/// The height of all pages but the first. They are made in the midst of a scene, and clearing a whole one can take a frame's time.
constexpr int lowPage = 544;
constexpr int leastRows = side + lowPage;
constexpr size_t keptPages = 3;  // when they begin anew
constexpr size_t bytesAFrame = 2 << 20;  // that are sent ahead
constexpr size_t roomForPictures = 96 << 20;  // bytes of textures of their own, beyond which those long unseen leave
constexpr int longUnseen = 90;                // frames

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
    std::vector<Piece> waiting = {};  // of a page
    GLuint id = 0;
    std::shared_ptr<TextureMaker::Order> ordered = {};  // until it has its id
    // Of one that is no page.
    std::shared_ptr<const PackedPicture> picture = {};
    int sentRows = 0;
    std::vector<uint8_t> halved = {};  // until all of it is sent
    int wantedAt = 0;                  // frame; 0: it has not been drawn yet

    bool isWhole() const { return isPage || sentRows == height; }
    size_t bytes() const { return size_t(width) * height * 4 * 4 / 3; }  // with its mipmaps
    bool isLongUnseen() const;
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

auto& textures = *new std::map<uint32_t, Stored>;  // the oldest first; pictures are still released while the program ends
uint32_t lastTexture = 0;
std::vector<Page> pages;
auto& released = *new std::vector<GLuint>;
auto& sparePage = *new std::shared_ptr<TextureMaker::Order>;
int currentGeneration = 0;
bool sendsAhead = false;
int frames = 0;
int rowsAtBegin = 0;  // what the first frame of this generation needed; 0: it has not been drawn yet

bool Stored::isLongUnseen() const { return wantedAt && wantedAt < frames - longUnseen; }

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

/// The smaller versions of a picture, from the first. Making them here is much faster than having a driver without hardware do it.
void addMipmaps(Piece picture) {
    for (int level = 1;; ++level, halve(picture)) {
        glTexSubImage2D(GL_TEXTURE_2D, level, 0, 0, picture.width, picture.height, GL_RGBA, GL_UNSIGNED_BYTE, picture.pixels.data());
        if (std::max(picture.width, picture.height) == 1) return;
    }
}

void create(Stored& stored) {
    if (stored.isPage && stored.height == lowPage) stored.ordered = std::move(sparePage);
    stored.id = stored.ordered ? stored.ordered->take() : TextureMaker::make(stored.width, stored.height, !stored.isPage);
    stored.ordered.reset();
}

/// A texture of its own can be sent again, from its first row.
void discard(Stored& stored) {
    if (stored.id) released.push_back(std::exchange(stored.id, 0));
    stored.sentRows = 0;
    stored.halved = {};
}

/// The next rows of a texture of its own, and after the last its mipmaps. Gives the bytes that were sent.
size_t sendRows(Stored& stored) {
    constexpr int atOnce = 32;  // even, and few enough to stay in the processor's cache
    const int width = stored.width, rows = std::min(atOnce, stored.height - stored.sentRows);
    if (!stored.id) {
        create(stored);
        stored.halved.reserve(size_t(width / 2 + 1) * (stored.height / 2 + 1) * 4);
    }
    Piece strip{0, stored.sentRows, width, rows, stored.picture->unpack(0, stored.sentRows, width, rows)};
    glBindTexture(GL_TEXTURE_2D, stored.id);
    glTexSubImage2D(GL_TEXTURE_2D, 0, 0, strip.y, width, rows, GL_RGBA, GL_UNSIGNED_BYTE, strip.pixels.data());
    halve(strip);
    stored.halved.insert(stored.halved.end(), strip.pixels.data(), strip.pixels.data() + size_t(strip.width) * strip.height * 4);
    stored.sentRows += rows;
    if (stored.isWhole()) addMipmaps({0, 0, strip.width, std::max(stored.height / 2, 1), std::exchange(stored.halved, {})});
    return size_t(width) * rows * 4;
}

/// Those that were drawn the longest ago leave, until they are wanted again. What has not been drawn yet is still to come.
void makeRoom() {
    size_t bytes = 0;
    std::vector<Stored*> unseen;
    for (auto& [texture, stored] : textures) {
        if (stored.isPage || !stored.id) continue;
        bytes += stored.bytes();
        if (stored.isLongUnseen()) unseen.push_back(&stored);
    }
    if (bytes <= roomForPictures) return;
    std::ranges::sort(unseen, {}, &Stored::wantedAt);
    for (Stored* stored : unseen) {
        if (bytes <= roomForPictures) return;
        bytes -= stored->bytes();
        discard(*stored);
    }
}
}  // namespace

namespace Pages {
Placement add(const uint8_t* pixels, int width, int height, int stride) {
    if (width <= 0 || height <= 0) return {};
    if (fits(width, height)) return addToPage(pixels, width, height, stride);
    return addAlone(std::make_shared<PackedPicture>(width, height, [=](int y) { return pixels + size_t(y) * stride; }));
}

bool fits(int width, int height) { return width <= side / 2 && height <= side / 2 && width * height <= largestArea; }

Placement addAlone(std::shared_ptr<const PackedPicture> picture) {
    if (!picture->width() || !picture->height()) return {};
    const Rect filled = picture->filledPart();
    Stored stored{.width = picture->width(), .height = picture->height(), .isPage = false, .isOpaque = picture->isOpaque()};
    stored.picture = std::move(picture);
    return {store(std::move(stored)), 0, 1, 1, 0, filled};
}

bool takesLongToSend(const Placement& placement, size_t bytes) {
    if (!sendsAhead || bytes <= bytesAFrame) return false;
    auto found = textures.find(placement.texture);
    return found == textures.end() || !found->second.isWhole();
}

int generation() { return currentGeneration; }

bool holds(const Placement& placement) {
    auto found = textures.find(placement.texture);
    if (found == textures.end()) return false;
    if (found->second.wantedAt) found->second.wantedAt = frames;
    return true;
}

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
    discard(found->second);
    textures.erase(found);
}

/// Only here do the pages begin anew: within a frame they grow in number, so that nothing drawn in it loses its place.
void beginFrame() {
    ++frames;
    makeRoom();
    if (!rowsAtBegin) rowsAtBegin = std::max(usedRows(), leastRows);
    if (usedRows() <= 2 * rowsAtBegin) return;
    // What one crowded screen needed is not kept for all that follow.
    for (; pages.size() > keptPages; pages.pop_back()) discard(textures.extract(pages.back().texture).mapped());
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

void deleteReleased() {
    if (!released.empty()) glDeleteTextures(GLsizei(released.size()), released.data());
    released.clear();
}

void upload() {
    deleteReleased();
    for (auto& [texture, stored] : textures) {
        if (stored.waiting.empty()) continue;
        if (!stored.id) create(stored);
        glBindTexture(GL_TEXTURE_2D, stored.id);
        for (const Piece& piece : std::exchange(stored.waiting, {}))
            glTexSubImage2D(GL_TEXTURE_2D, 0, piece.x, piece.y, piece.width, piece.height, GL_RGBA, GL_UNSIGNED_BYTE, piece.pixels.data());
    }
}

void setSendsAhead(bool on) { sendsAhead = on; }

void sendAhead() {
    if (!sparePage) sparePage = TextureMaker::order(side, lowPage, false);
    size_t sent = 0;
    for (auto& [texture, stored] : textures) {
        if (stored.isWhole() || stored.isLongUnseen()) continue;
        if (!stored.id && !stored.ordered) stored.ordered = TextureMaker::order(stored.width, stored.height, true);
        while (!stored.isWhole() && sent < bytesAFrame && (!stored.ordered || stored.ordered->isMade())) sent += sendRows(stored);
    }
}

bool isOpaque(uint32_t texture) {
    auto found = textures.find(texture);
    return found != textures.end() && found->second.isOpaque;
}

bool bind(uint32_t texture) {
    auto found = textures.find(texture);
    if (found == textures.end()) return false;
    Stored& stored = found->second;
    while (!stored.isWhole()) sendRows(stored);
    if (!stored.id) return false;
    stored.wantedAt = frames;
    glBindTexture(GL_TEXTURE_2D, stored.id);
    return true;
}

void forgetAll() {
    TextureMaker::stop();
    sparePage.reset();
    for (auto& [texture, stored] : textures) discard(stored);
    textures.clear();
    deleteReleased();
    sendsAhead = false;
    pages.clear();
    rowsAtBegin = 0;
    ++currentGeneration;
}
}  // namespace Pages
