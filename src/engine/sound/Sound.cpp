/*
 * Makes sounds from the bytes of Ogg and WAV files. A song of 8 seconds or more that SongReader
 * can play at the device's rate keeps its packed file, to be decoded while it plays. Everything
 * else is decoded at once into samples in the mixer's format, wrapped in a Mix_Chunk.
 */
#include "engine/sound/Sound.h"

#include <SDL_mixer.h>

#include "engine/assets/Resources.h"
#include "engine/base/Log.h"
#include "engine/sound/SongReader.h"

namespace {
constexpr float bytesPerSecond = Sound::rate * 2 * 2;  // two sides of two bytes
constexpr float shortestSong = 8;                      // seconds
constexpr int slowestRate = 4000;                      // what claims less would fill the memory

/// As the mixer takes them, without its help, since it has none without a device. Nothing for what is no sound.
std::vector<uint8_t> decodeSamples(std::string_view bytes, SongReader& song) {
    std::vector<uint8_t> samples;
    samples.reserve(size_t(song.length() * bytesPerSecond) + 4);
    SDL_AudioSpec kind{.freq = song.rate(), .format = AUDIO_S16SYS, .channels = 2};
    int16_t piece[8192];
    // Reads up to 4096 pairs at a time until none are left; what is no Ogg Vorbis gives 0 at once.
    while (const int pairs = song.read(piece, std::size(piece) / 2, false))
        samples.insert(samples.end(), reinterpret_cast<uint8_t*>(piece), reinterpret_cast<uint8_t*>(piece + pairs * 2));
    Uint8* wave = nullptr;
    Uint32 size = 0;
    // Loading a WAV overwrites kind with the file's own format, so one conversion below serves
    // both sorts.
    if (bytes.starts_with("RIFF") && SDL_LoadWAV_RW(SDL_RWFromConstMem(bytes.data(), int(bytes.size())), true, &kind, &wave, &size)) {
        samples.assign(wave, wave + size);
        SDL_FreeWAV(wave);
    }
    SDL_AudioCVT change;
    // Bytes that are neither sort still have the rate 0 here and are turned away too.
    if (kind.freq < slowestRate || SDL_BuildAudioCVT(&change, kind.format, kind.channels, kind.freq, AUDIO_S16SYS, 2, Sound::rate) < 0)
        return {};
    change.len = int(samples.size());
    // SDL converts in place and may need len_mult times the room on the way; the result is then
    // cut to len_cvt.
    samples.resize(samples.size() * change.len_mult);
    change.buf = samples.data();
    SDL_ConvertAudio(&change);
    samples.resize(change.len_cvt);
    return samples;
}

Ref<Asset> decode(std::string&& bytes, const Text& path) { return Sound::read(bytes, path); }
[[maybe_unused]] const bool soundRegistered = addAssetReader({&typeid(Sound), {".ogg", ".wav"}, decode});
}  // namespace

Ref<Sound> Sound::read(std::string_view bytes, std::string_view name) {
    auto file = std::make_shared<const std::string>(bytes.starts_with("OggS") ? bytes : "");
    SongReader song(file);
    // length() is 0 for another rate or more than two channels, so even a long song of that sort
    // is decoded whole.
    if (const float length = song.length(); length >= shortestSong) return make<Sound>(file, length, name);
    std::vector<uint8_t> samples = decodeSamples(bytes, song);
    if (!samples.empty()) return make<Sound>(std::move(samples), name);
    logContent(name, 0, "is no sound that can be played");
    return {};
}

// The chunk only points into samples_, so these must not be resized or replaced while it exists.
// Its leading 0 tells the mixer that it does not own the memory.
Sound::Sound(std::vector<uint8_t> samples, Text name)
    : samples_(std::move(samples)),
      chunk_(new Mix_Chunk{0, samples_.data(), Uint32(samples_.size()), MIX_MAX_VOLUME}),
      name_(std::move(name)) {}

Sound::Sound(std::shared_ptr<const std::string> song, float length, Text name)
    : song_(std::move(song)), songLength_(length), name_(std::move(name)) {}

Sound::~Sound() { delete chunk_; }

size_t Sound::bytes() const { return song_ ? song_->size() : samples_.size(); }

float Sound::length() const { return song_ ? songLength_ : float(samples_.size()) / bytesPerSecond; }
