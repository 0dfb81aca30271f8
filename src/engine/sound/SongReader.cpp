/*
 * Feeds an Ogg Vorbis file held in memory to vorbisfile through callbacks that keep their position
 * in at_, and turns the decoded floats into 16-bit stereo. If opening fails, decoder_ is empty,
 * and the other methods take that as no song.
 */
#include "engine/sound/SongReader.h"

#define OV_EXCLUDE_STATIC_CALLBACKS
#include <vorbis/vorbisfile.h>

#include <algorithm>
#include <utility>

#include "engine/sound/Sound.h"

SongReader::SongReader(std::shared_ptr<const std::string> file) : file_(std::move(file)), decoder_(new OggVorbis_File) {
    ov_callbacks source{};
    source.read_func = [](void* to, size_t size, size_t count, void* self) {
        auto& reader = *static_cast<SongReader*>(self);
        const size_t copied = reader.file_->copy(static_cast<char*>(to), size * count, reader.at_);
        reader.at_ += copied;
        return copied / size;
    };
    source.seek_func = [](void* self, ogg_int64_t offset, int from) {
        auto& reader = *static_cast<SongReader*>(self);
        offset += from == SEEK_SET ? 0 : ogg_int64_t(from == SEEK_CUR ? reader.at_ : reader.file_->size());
        if (offset < 0 || size_t(offset) > reader.file_->size()) return -1;
        reader.at_ = size_t(offset);
        return 0;
    };
    source.tell_func = [](void* self) { return long(static_cast<SongReader*>(self)->at_); };
    if (ov_open_callbacks(this, decoder_.get(), nullptr, 0, source) != 0) decoder_.reset();
}

SongReader::~SongReader() {
    if (decoder_) ov_clear(decoder_.get());
}

float SongReader::length() const {
    // A file of several chained streams could change its rate or channels midway, so it gets 0 as
    // well.
    if (!decoder_ || ov_streams(decoder_.get()) != 1) return 0;
    const vorbis_info& info = *ov_info(decoder_.get(), 0);
    return info.rate == Sound::rate && info.channels <= 2 ? float(ov_time_total(decoder_.get(), 0)) : 0;
}

int SongReader::rate() const { return decoder_ ? int(ov_info(decoder_.get(), 0)->rate) : 0; }

int SongReader::read(int16_t* samples, int pairs, bool loops) {
    const int wanted = pairs;
    // Clamped first, as Vorbis can overshoot: 1.2 becomes 32767 instead of overflowing.
    auto whole = [](float sample) { return int16_t(std::clamp(sample, -1.f, 1.f) * 32767); };
    for (bool rewound = false; decoder_ && pairs > 0;) {
        float** sides = nullptr;
        const long count = ov_read_float(decoder_.get(), &sides, pairs, nullptr);
        // A gap in the data is no end; decoding goes on behind it.
        if (count == OV_HOLE) continue;
        if (count <= 0) {
            // One call rewinds once at most, or a file without any samples would keep it here for
            // ever.
            if (!loops || std::exchange(rewound, true) || ov_raw_seek(decoder_.get(), 0) != 0) break;
            continue;
        }
        // For mono the last channel is also the first, so both sides get the same samples.
        const float *left = sides[0], *right = sides[ov_info(decoder_.get(), -1)->channels - 1];
        for (long i = 0; i < count; ++i) *samples++ = whole(left[i]), *samples++ = whole(right[i]);
        pairs -= int(count);
    }
    // pairs now holds what is still lacking, and that part becomes silence.
    std::fill_n(samples, pairs * 2, 0);
    return wanted - pairs;
}
