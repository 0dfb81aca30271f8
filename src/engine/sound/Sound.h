#pragma once
#include <cstdint>
#include <memory>
#include <vector>

#include "engine/base/Text.h"
#include "engine/object/Ref.h"

struct Mix_Chunk;

/// A sound or a piece of music, which may begin in any frame. Short ones are held decoded, songs are decoded while they play.
class Sound : public Asset {
public:
    static constexpr int rate = 44100;  // samples a second; all sounds are brought to this

    /// Ogg Vorbis or WAV bytes; none, with a log line, for anything else. May be called on any thread.
    static Ref<Sound> read(std::string_view bytes, std::string_view name);
    Sound() = default;  // nothing to be heard
    Sound(std::vector<uint8_t> samples, Text name);
    Sound(std::shared_ptr<const std::string> song, float length, Text name);
    ~Sound() override;

    const Text& name() const { return name_; }
    float length() const;  // in seconds
    size_t bytes() const;
    // One of both.
    Mix_Chunk* chunk() const { return chunk_; }
    const std::shared_ptr<const std::string>& song() const { return song_; }

private:
    std::vector<uint8_t> samples_;
    Mix_Chunk* chunk_ = nullptr;
    std::shared_ptr<const std::string> song_;
    float songLength_ = 0;
    Text name_;
};
