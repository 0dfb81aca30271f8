#pragma once
#include <cstdint>
#include <memory>
#include <string>

/// Decodes Ogg Vorbis piece by piece, so that a song takes only the memory of its file.
class SongReader {
public:
    explicit SongReader(std::shared_ptr<const std::string> file);
    ~SongReader();

    /// In seconds; 0 unless it is mono or stereo at the rate of the device.
    float length() const;
    int rate() const;  // 0 for what is no Ogg Vorbis
    /// Fills in so many pairs of left and right, and tells how many there were. After the end comes the start again, or silence.
    int read(int16_t* samples, int pairs, bool loops);

private:
    std::shared_ptr<const std::string> file_;
    size_t at_ = 0;
    std::unique_ptr<struct OggVorbis_File> decoder_;  // none for what is no Ogg Vorbis
};
