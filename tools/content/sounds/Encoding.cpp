/*
 * Turns stereo float samples into bytes, either as plain 16-bit numbers or as an Ogg Vorbis file.
 * For Vorbis, samples pass through three stages: the analysis cuts them into blocks, each block
 * becomes a packet, and the Ogg stream gathers packets into pages, which are appended to one
 * string. The headers must go first and an empty write last. The settings in `format` are shared
 * with the writer and must outlive it.
 */
#include "content/sounds/Encoding.h"
#include "engine/base/Routine.h"
#include "engine/maths/Scalar.h"
#include <algorithm>
#include <span>
#include <vorbis/vorbisenc.h>

namespace content {
using namespace engine;

namespace {

constexpr float vorbisQuality = 0.2f; // about 90 kbit/s
constexpr int streamNumber = 1;       // usually random; fixed here, so that equal samples give equal bytes

class VorbisWriter {
public:
    explicit VorbisWriter(vorbis_info& format) {
        vorbis_analysis_init(&m_analysis, &format);
        vorbis_block_init(&m_analysis, &m_block);
        ogg_stream_init(&m_stream, streamNumber);
        WriteHeaders();
    }
    // The destructor frees memory that the libraries allocated, so a copy would free it a second
    // time.
    VorbisWriter(const VorbisWriter&) = delete;
    ~VorbisWriter() {
        ogg_stream_clear(&m_stream);
        vorbis_block_clear(&m_block);
        vorbis_dsp_clear(&m_analysis);
    }

    // An empty span ends the file.
    void Write(std::span<const Sample> samples) {
        // The library wants one array per channel, so the interleaved samples are separated here.
        float** sides = vorbis_analysis_buffer(&m_analysis, samples.size());
        for (std::size_t i = 0; i < samples.size(); ++i) {
            sides[0][i] = samples[i].x;
            sides[1][i] = samples[i].y;
        }
        // A count of 0 tells the encoder that the sound is over, and it then releases the samples
        // that it still holds.
        vorbis_analysis_wrote(&m_analysis, samples.size());
        // The encoder keeps samples until a block is full, so one write can give no block or
        // several.
        while (vorbis_analysis_blockout(&m_analysis, &m_block) == 1) {
            ogg_packet packet;
            // Taking the packet directly is possible because ToVorbis chooses a variable bitrate;
            // a managed bitrate would need further calls.
            vorbis_analysis(&m_block, &packet);
            ogg_stream_packetin(&m_stream, &packet);
            TakePages(&ogg_stream_pageout);
        }
    }

    const std::string& Bytes() const { return m_bytes; }

private:
    void WriteHeaders() {
        vorbis_comment comment;
        vorbis_comment_init(&comment);
        ogg_packet headers[3];
        vorbis_analysis_headerout(&m_analysis, &comment, &headers[0], &headers[1], &headers[2]);
        for (ogg_packet& header : headers) ogg_stream_packetin(&m_stream, &header);
        vorbis_comment_clear(&comment);
        // A flush ends the page even if it isn't full, since the audio has to begin on a fresh
        // page.
        TakePages(&ogg_stream_flush);
    }

    // `next` returns 0 when no page is ready. A page only points into the stream's memory, so its
    // bytes are copied before the next call.
    void TakePages(int (*next)(ogg_stream_state*, ogg_page*)) {
        for (ogg_page page; next(&m_stream, &page);) {
            m_bytes.append(page.header, page.header + page.header_len);
            m_bytes.append(page.body, page.body + page.body_len);
        }
    }

    vorbis_dsp_state m_analysis;
    vorbis_block m_block;
    ogg_stream_state m_stream;
    std::string m_bytes;
};

}

// Writes the low byte first: a sample of 1 becomes 32767, or 7F FF in hexadecimal, and is stored
// as FF 7F. `channels` must be 1 or 2, as a sample has two sides.
std::string ToSixteenBits(const Samples& samples, int channels) {
    std::string bytes;
    for (const Sample& sample : samples)
        for (int side = 0; side < channels; ++side) {
            const auto value = RoundToInt<std::int16_t>(sample[side] * 32767);
            bytes += {char(value), char(value >> 8)};
        }
    return bytes;
}

Result<std::string> ToVorbis(const Samples& samples) {
    vorbis_info format;
    vorbis_info_init(&format);
    // Declared before the writer, so it runs after the writer's destructor. It also covers the
    // early return.
    const Finally clear([&format] { vorbis_info_clear(&format); });
    if (vorbis_encode_init_vbr(&format, 2, sampleRate, vorbisQuality) != 0)
        return Failure("the Vorbis encoder does not start");

    VorbisWriter writer(format);
    // 10000 samples are written as 4096, 4096 and 1808.
    constexpr std::size_t piece = 4096;
    for (std::size_t at = 0; at < samples.size(); at += piece)
        writer.Write(std::span(samples).subspan(at, std::min(piece, samples.size() - at)));
    writer.Write({});
    return writer.Bytes();
}

}
