/*
 * Encodes stereo samples with libvorbis and packs them into a single Ogg stream. writeOgg() feeds
 * blocks of samples to the analysis, which hands back packets; these gather in the stream until
 * writePages() puts finished pages into the file. The header packets go first, and the encoder has
 * to be told the end before the last pages are flushed.
 */
#include "Ogg.h"

#include <vorbis/vorbisenc.h>

#include <algorithm>
#include <fstream>
#include <stdexcept>

namespace {
constexpr float quality = .45f;
constexpr int block = 4096;

// With all set, a page that isn't full goes out too; otherwise packets wait for more.
void writePages(ogg_stream_state& stream, std::ofstream& out, bool all) {
    ogg_page page;
    while (all ? ogg_stream_flush(&stream, &page) : ogg_stream_pageout(&stream, &page)) {
        out.write(reinterpret_cast<char*>(page.header), page.header_len);
        out.write(reinterpret_cast<char*>(page.body), page.body_len);
    }
}
}  // namespace

void writeOgg(const std::string& file, const Samples& samples) {
    std::ofstream out(file, std::ios::binary);
    vorbis_info info;
    vorbis_info_init(&info);
    if (!out || vorbis_encode_init_vbr(&info, 2, sampleRate, quality)) throw std::runtime_error(file + ": can't be written");
    vorbis_comment comment;
    vorbis_comment_init(&comment);
    vorbis_dsp_state state;
    vorbis_analysis_init(&state, &info);
    vorbis_block work;
    vorbis_block_init(&state, &work);
    ogg_stream_state stream;
    ogg_stream_init(&stream, 1);

    ogg_packet packets[3];
    vorbis_analysis_headerout(&state, &comment, &packets[0], &packets[1], &packets[2]);
    for (auto& packet : packets) ogg_stream_packetin(&stream, &packet);
    // Flushed so that the sound begins on a fresh page, as Ogg Vorbis demands.
    writePages(stream, out, true);

    size_t count = samples.left.size();
    // Going on while at equals count gives a last pass of size 0 for multiples of 4096: 8192
    // samples take 4096, 4096 and 0. With 10000 the third pass has 1808 and reports the end
    // itself.
    for (size_t at = 0; at <= count; at += block) {
        auto size = int(std::min<size_t>(block, count - at));
        if (size) {
            float** buffer = vorbis_analysis_buffer(&state, size);
            std::copy_n(&samples.left[at], size, buffer[0]);
            std::copy_n(&samples.right[at], size, buffer[1]);
        }
        vorbis_analysis_wrote(&state, size);  // 0 is the end
        if (size && size < block) vorbis_analysis_wrote(&state, 0);
        while (vorbis_analysis_blockout(&state, &work) == 1) {
            vorbis_analysis(&work, nullptr);
            vorbis_bitrate_addblock(&work);
            ogg_packet packet;
            while (vorbis_bitrate_flushpacket(&state, &packet)) ogg_stream_packetin(&stream, &packet);
            writePages(stream, out, false);
        }
    }
    writePages(stream, out, true);

    ogg_stream_clear(&stream);
    vorbis_block_clear(&work);
    vorbis_dsp_clear(&state);
    vorbis_comment_clear(&comment);
    vorbis_info_clear(&info);
}
