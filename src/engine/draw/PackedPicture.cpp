/*
 * Packs rows of pixels into stretches, either one repeated pixel or several stored singly, and
 * unpacks rectangles from them. The constructor asks for the rows from the top; each is scanned
 * for its opacity and then packed into the current strip. To unpack, a row is found through its
 * strip and its start there, and read from its left end.
 */
#include "engine/draw/PackedPicture.h"

#include <algorithm>
#include <cstring>

PackedPicture::PackedPicture(int width, int height, const std::function<const uint8_t*(int)>& row) : width_(width), left_(width) {
    thread_local std::vector<uint32_t> strip;
    rows_.reserve(size_t(height));
    for (int y = 0; y < height; ++y) {
        addRow(row(y), strip);
        // A strip ends when it is full or the picture does: 70 rows give strips of 32, 32 and 6.
        if ((y + 1) % rowsOfStrip && y + 1 < height) continue;
        strips_.push_back(strip);
        strip.clear();
    }
}

void PackedPicture::addRow(const uint8_t* pixels, std::vector<uint32_t>& strip) {
    // Comes before the row is noted in rows_, because height() is still this row's number then.
    noteOpacity(pixels);
    const size_t start = strip.size();
    rows_.push_back(uint32_t(start));
    // Enough for the worst case, a length before every single pixel; the rest is cut off below.
    strip.resize(start + size_t(width_) * 2 + 1);
    uint32_t* to = &strip[start];
    const auto repeats = [pixels](int x) { return !std::memcmp(pixels + x * 4, pixels + x * 4 + 4, 4); };
    for (int x = 0, end; x < width_; x = end) {
        // Only from three on does a stretch of its own save memory.
        const auto beginsRun = [&](int at) { return at + 2 < width_ && repeats(at) && repeats(at + 1); };
        const bool isRun = beginsRun(x);
        // The pixels A A A B C become 7, A for the run (3 * 2 + 1) and 4, B, C for the others (2 *
        // 2).
        for (end = x + 1; end < width_ && (isRun ? repeats(end - 1) : !beginsRun(end));) ++end;
        const int stored = isRun ? 1 : end - x;
        *to++ = uint32_t(end - x) * 2 + isRun;
        std::memcpy(to, pixels + x * 4, size_t(stored) * 4);
        to += stored;
    }
    strip.resize(size_t(to - strip.data()));
}

size_t PackedPicture::bytes() const {
    size_t numbers = rows_.size();
    for (const auto& strip : strips_) numbers += strip.size();
    return numbers * sizeof(uint32_t);
}

void PackedPicture::noteOpacity(const uint8_t* pixels) {
    const uint8_t* opacity = pixels + 3;
    for (int x = 0; isOpaque_ && x < width_; ++x) isOpaque_ = opacity[x * 4] == 255;
    int first = 0, end = width_;
    while (first < end && !opacity[first * 4]) ++first;
    // An empty row leaves the borders as they are.
    if (first == end) return;
    while (end > right_ && !opacity[(end - 1) * 4]) --end;
    // bottom_ is 0 until the first row that is not empty, so top_ is set only once.
    if (!bottom_) top_ = height();
    left_ = std::min(left_, first), right_ = std::max(right_, end), bottom_ = height() + 1;
}

std::vector<uint8_t> PackedPicture::unpack(int x, int y, int width, int height) const {
    std::vector<uint8_t> pixels(size_t(width) * height * 4);
    uint8_t* to = pixels.data();
    for (int row = y; row < y + height; ++row) {
        const uint32_t* from = &strips_[size_t(row / rowsOfStrip)][rows_[row]];
        for (int at = 0; at < x + width;) {
            // The part of this stretch within the rectangle: for x 4 and width 3, a stretch of 4
            // pixels from 2 gives first 4 and count 2. Left of the rectangle the count is not
            // positive and nothing is copied.
            const int length = int(*from / 2), first = std::max(at, x), count = std::min(at + length, x + width) - first;
            const bool isRun = *from++ % 2;
            if (isRun)
                for (uint32_t i = 0, pixel = *from; int(i) < count; ++i, to += 4) std::memcpy(to, &pixel, 4);
            else if (count > 0)
                std::memcpy(to, from + (first - at), size_t(count) * 4), to += count * 4;
            from += isRun ? 1 : length;
            at += length;
        }
    }
    return pixels;
}

Rect PackedPicture::filledPart() const {
    constexpr int margin = 8;
    if (!bottom_) return {0, 0, 1, 1};
    const vec2 size(width_, height());
    // Rows count from the top but shares from below, so bottom_ gives the lower border. In 100 by
    // 100 pixels, filled from 20 to 60 across and 10 to 50 down, the least is (0.12, 0.42) and the
    // most (0.68, 0.98).
    const vec2 least = glm::max(vec2(left_ - margin, height() - bottom_ - margin) / size, vec2(0));
    const vec2 most = glm::min(vec2(right_ + margin, height() - top_ + margin) / size, vec2(1));
    return {least.x, least.y, most.x - least.x, most.y - least.y};
}
