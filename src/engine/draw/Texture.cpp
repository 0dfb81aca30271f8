/*
 * Decodes PNG and JPEG into packed, premultiplied pictures, encodes pictures as PNG and puts them
 * onto pages for drawing. Decoding checks the kind, the stated size and, for PNG, the completeness
 * before the image library sees the bytes. A texture holds its pixels plain, packed or both:
 * `pixels_` counts as present when its size equals `bytes()`, else they are unpacked from
 * `packed_`. Placing prefers plain pixels, except that a large packed picture shown as a whole
 * goes to the graphics side as it is.
 */
#include "engine/draw/Texture.h"

#include <SDL_image.h>

#include <cstring>
#include <memory>

#include "engine/base/Log.h"
#include "engine/draw/Pages.h"

namespace {
struct Size {
    uint32_t width, height;
};

uint32_t bigEndian(std::string_view bytes, size_t at, int count) {
    uint32_t value = 0;
    // Bytes beyond the end count as 0, so a header that is cut off can't be read past its end. The
    // bytes 1 and 2 give 258.
    for (int i = 0; i < count; ++i) value = value << 8 | (at + i < bytes.size() ? uint8_t(bytes[at + i]) : 0);
    return value;
}

bool isPng(std::string_view bytes) { return bytes.starts_with("\x89PNG\r\n\x1a\n"); }
/// A reader would search for the rest of a part that says it is longer than the file, for gigabytes.
bool hasWholeParts(std::string_view png) {
    // After the signature of 8 bytes, each part has 4 bytes of length, 4 of name, its data and 4
    // of checksum, so 12 more than its length says. The result is true only if the loop stopped at
    // a complete end part.
    size_t at = 8;
    while (at + 12 <= png.size() && png.substr(at + 4, 4) != "IEND") at += 12 + size_t(bigEndian(png, at, 4));
    return at + 12 <= png.size();
}

bool isJpeg(std::string_view bytes) { return bytes.starts_with("\xff\xd8\xff"); }

/// As the file itself says, before memory is spent on it.
Size statedSize(std::string_view bytes) {
    // The first part follows the signature: 8 + 4 + 4 bytes lead to the width at 16, with the
    // height after it.
    if (isPng(bytes)) return {bigEndian(bytes, 16, 4), bigEndian(bytes, 20, 4)};
    for (size_t at = 2; at + 4 <= bytes.size() && uint8_t(bytes[at]) == 0xff;) {
        uint8_t kind = uint8_t(bytes[at + 1]);
        if (kind == 0xff) {
            ++at;  // filling
            continue;
        }
        // These kinds of segment begin a frame and state its size, height first; the three
        // exceptions in the range hold other things.
        if (kind >= 0xc0 && kind <= 0xcf && kind != 0xc4 && kind != 0xc8 && kind != 0xcc)
            return {bigEndian(bytes, at + 7, 2), bigEndian(bytes, at + 5, 2)};
        // The stated length counts its own two bytes but not the two of the marker.
        at += 2 + bigEndian(bytes, at + 2, 2);
    }
    // No size was found; `decode` refuses this as impossible.
    return {0, 0};
}

using Surface = std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)>;

Surface readSurface(std::string_view bytes) {
    [[maybe_unused]] static const int ready = IMG_Init(IMG_INIT_PNG | IMG_INIT_JPG);  // else the first threads race for it
    SDL_RWops* source = SDL_RWFromConstMem(bytes.data(), int(bytes.size()));
    Surface read(isPng(bytes) ? IMG_LoadPNG_RW(source) : IMG_LoadJPG_RW(source), SDL_FreeSurface);
    // The loaders leave the stream open, so it is closed here, whether they succeeded or not.
    SDL_RWclose(source);
    if (!read || read->format->format == SDL_PIXELFORMAT_RGBA32) return read;
    return {SDL_ConvertSurfaceFormat(read.get(), SDL_PIXELFORMAT_RGBA32, 0), SDL_FreeSurface};
}

uint8_t times(uint8_t a, uint8_t b) {
    // Divides by 255 with rounding, without a division. 255 times 255 gives 65153 with the 128
    // added, and 65153 + 254 shifted by 8 is 255 again, so full opacity changes nothing.
    uint32_t product = a * b + 128u;
    return uint8_t((product + (product >> 8)) >> 8);
}

void multiplyRow(const SDL_Surface& surface, int y, uint8_t* to) {
    auto* from = static_cast<const uint8_t*>(surface.pixels) + size_t(y) * surface.pitch;
    for (int x = 0, width = surface.w; x < width; ++x, from += 4, to += 4) {
        uint8_t opacity = from[3];
        to[0] = times(from[0], opacity), to[1] = times(from[1], opacity), to[2] = times(from[2], opacity), to[3] = opacity;
    }
}

std::shared_ptr<PackedPicture> packedPixels(const SDL_Surface& surface) {
    // One buffer serves all rows: each call overwrites the row before, and no second full copy of
    // the picture is needed.
    std::vector<uint8_t> row(size_t(surface.w) * 4);
    return std::make_shared<PackedPicture>(surface.w, surface.h, [&](int y) {
        multiplyRow(surface, y, row.data());
        return row.data();
    });
}

/// A stream into a text.
SDL_RWops* writerTo(std::string& text) {
    SDL_RWops* stream = SDL_AllocRW();
    stream->type = SDL_RWOPS_UNKNOWN;
    stream->hidden.unknown.data1 = &text;
    stream->size = [](SDL_RWops* self) { return Sint64(static_cast<std::string*>(self->hidden.unknown.data1)->size()); };
    stream->seek = [](SDL_RWops*, Sint64, int) { return Sint64(-1); };
    stream->read = [](SDL_RWops*, void*, size_t, size_t) { return size_t(0); };
    stream->write = [](SDL_RWops* self, const void* data, size_t size, size_t count) {
        static_cast<std::string*>(self->hidden.unknown.data1)->append(static_cast<const char*>(data), size * count);
        // A smaller count would tell the library that writing failed.
        return count;
    };
    stream->close = [](SDL_RWops* self) {
        // Only the stream is freed; the text belongs to the caller.
        SDL_FreeRW(self);
        return 0;
    };
    return stream;
}
}  // namespace

Texture::Texture(int width, int height, std::vector<uint8_t> pixels, Text name)
    : width_(width), height_(height), pixels_(std::move(pixels)), name_(std::move(name)) {
    // Missing pixels become transparent, surplus ones are cut off, so the size always matches
    // `bytes()` here.
    pixels_.resize(size_t(width) * height * 4);
}

Texture::~Texture() {
    if (placement_.texture) Pages::release(placement_);
}

Ref<Texture> Texture::decode(std::string_view bytes, std::string_view name) {
    auto refuse = [name](const std::string& reason) {
        if (!name.empty()) logContent(name, 0, reason);
        return Ref<Texture>();
    };
    if (!isPng(bytes) && !isJpeg(bytes)) return refuse("is neither a PNG nor a JPEG picture");
    Size size = statedSize(bytes);
    // The numbers are unsigned: 0 - 1 wraps to the largest value, so one comparison refuses both 0
    // and more than `largestSide`.
    if (size.width - 1 >= uint32_t(largestSide) || size.height - 1 >= uint32_t(largestSide))
        return refuse("has an impossible size: " + std::to_string(size.width) + " x " + std::to_string(size.height));
    const bool isWhole = !isPng(bytes) || hasWholeParts(bytes);
    Surface surface = isWhole ? readSurface(bytes) : Surface(nullptr, SDL_FreeSurface);
    if (!surface) return refuse(std::string("is a broken picture: ") + (isWhole ? SDL_GetError() : "a part of it is missing"));
    Ref<Texture> texture = make<Texture>(0, 0, std::vector<uint8_t>(), name);
    // The texture was made with size 0 to spend no memory on plain pixels. From here on `pixels_`
    // is smaller than `bytes()`, which marks it as still packed.
    texture->width_ = surface->w, texture->height_ = surface->h;
    texture->packed_ = packedPixels(*surface);
    return texture;
}

const std::vector<uint8_t>& Texture::pixels() const {
    // The unpacked copy is kept, and `placePart` takes its rows from there afterwards.
    if (pixels_.size() != bytes()) pixels_ = packed_->unpack(0, 0, width_, height_);
    return pixels_;
}

std::string Texture::encode() const {
    std::vector<uint8_t> plain = pixels();
    for (size_t i = 0; i < plain.size(); i += 4) {
        uint32_t opacity = plain[i + 3];
        if (opacity == 0 || opacity == 255) continue;
        // Undoes the multiplication with rounding: 100 at opacity 128 becomes 199. The limit is
        // for colours above their opacity, such as 200 at 100, which would give 510.
        for (int k = 0; k < 3; ++k) plain[i + k] = uint8_t(std::min((plain[i + k] * 255u + opacity / 2) / opacity, 255u));
    }
    std::string encoded;
    // The surface only borrows the pixels, so `plain` must outlive it.
    Surface surface(SDL_CreateRGBSurfaceWithFormatFrom(plain.data(), width_, height_, 32, width_ * 4, SDL_PIXELFORMAT_RGBA32),
                    SDL_FreeSurface);
    // The 1 lets the library close the stream, which frees it.
    if (surface) IMG_SavePNG_RW(surface.get(), writerTo(encoded), 1);
    return encoded;
}

const Placement& Texture::place() {
    if (Pages::holds(placement_)) return placement_;
    const bool isAlone = packed_ && !Pages::fits(width_, height_);
    return placement_ = isAlone ? Pages::addAlone(packed_) : placePart(0, 0, width_, height_);
}

Placement Texture::placePart(int x, int y, int width, int height) const {
    // The step between rows is that of the whole picture, not of the part.
    if (pixels_.size() == bytes()) return Pages::add(pixels_.data() + (size_t(y) * width_ + x) * 4, width, height, width_ * 4);
    if (Pages::fits(width, height)) return Pages::add(packed_->unpack(x, y, width, height).data(), width, height, width * 4);
    // Outside the lambda, because the returned pointer must stay valid after each call. A large
    // part is thus unpacked row by row.
    std::vector<uint8_t> row;
    return Pages::addAlone(std::make_shared<PackedPicture>(width, height, [&](int below) {
        row = packed_->unpack(x, y + below, width, 1);
        return row.data();
    }));
}

bool Texture::takesLongToShow() const { return Pages::takesLongToSend(placement_, bytes()); }
