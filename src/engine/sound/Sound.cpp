#include "engine/sound/Sound.h"

#include <SDL_mixer.h>

#include "engine/assets/Resources.h"
#include "engine/base/Log.h"
#include "engine/sound/SongReader.h"
#include "engine/sound/SoundDevice.h"

namespace {
constexpr float bytesPerSecond = Sound::rate * 2 * 2;  // two sides of two bytes
constexpr float shortestSong = 8;                      // seconds

// Other kinds would be offered to players of module and MIDI files, which guess rather than refuse.
bool isKnown(std::string_view bytes) { return bytes.starts_with("OggS") || bytes.starts_with("RIFF"); }

Ref<Asset> decode(std::string&& bytes, const Text& path) { return Sound::read(bytes, path); }
[[maybe_unused]] const bool soundRegistered = addAssetReader({&typeid(Sound), {".ogg", ".wav"}, decode});
}  // namespace

Ref<Sound> Sound::read(std::string_view bytes, std::string_view name) {
    auto file = std::make_shared<const std::string>(bytes.starts_with("OggS") ? bytes : "");
    if (const float length = SongReader(file).length(); length >= shortestSong) return make<Sound>(file, length, name);

    SoundDevice::open();
    std::unique_lock lock(SoundDevice::decoding());  // one at a time, since the library keeps a list of its decoders
    Mix_Chunk* chunk = isKnown(bytes) ? Mix_LoadWAV_RW(SDL_RWFromConstMem(bytes.data(), int(bytes.size())), true) : nullptr;
    lock.unlock();
    if (chunk && chunk->alen) return make<Sound>(chunk, name);
    if (chunk) Mix_FreeChunk(chunk);
    logContent(name, 0, "is no sound that can be played");
    return {};
}

Sound::Sound(std::shared_ptr<const std::string> song, float length, Text name)
    : song_(std::move(song)), songLength_(length), name_(std::move(name)) {}

Sound::~Sound() { Mix_FreeChunk(chunk_); }

size_t Sound::bytes() const { return chunk_ ? chunk_->alen : song_ ? song_->size() : 0; }

float Sound::length() const { return chunk_ ? float(chunk_->alen) / bytesPerSecond : songLength_; }
