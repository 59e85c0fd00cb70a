/*
 * Decodes Ogg Vorbis data that lies in memory, by handing vorbisfile callbacks that treat a string
 * view as a file. Open() puts the File on the heap because vorbisfile keeps its address for the
 * callbacks, so the address must hold when the reader is moved. Read() and Rewind() share the
 * decoder's position.
 */
#include "engine/sound/VorbisReader.h"
#define OV_EXCLUDE_STATIC_CALLBACKS
#include <vorbis/vorbisfile.h>

namespace engine {

struct VorbisReader::File {
    static std::size_t Read(void* to, std::size_t size, std::size_t count, void* self) {
        File& file = *static_cast<File*>(self);
        const std::size_t copied = file.bytes.copy(static_cast<char*>(to), size * count, file.at);
        file.at += copied;
        return copied / size;
    }

    static int Seek(void* self, ogg_int64_t offset, int from) {
        File& file = *static_cast<File*>(self);
        // A target before the start wraps to a huge unsigned value, so the single check below
        // refuses it too: offset -10 from position 4 fails.
        const std::size_t to = offset + (from == SEEK_SET ? 0 : from == SEEK_CUR ? file.at : file.bytes.size());
        if (to > file.bytes.size()) return -1;
        file.at = to;
        return 0;
    }

    static long Tell(void* self) { return static_cast<File*>(self)->at; }

    std::string_view bytes;
    std::size_t at = 0;
    OggVorbis_File decoder{};
};

void VorbisReader::Closer::operator()(File* file) const {
    ov_clear(&file->decoder);
    delete file;
}

Result<VorbisReader> VorbisReader::Open(std::string_view bytes) {
    VorbisReader reader;
    reader.m_file.reset(new File{bytes});
    File& file = *reader.m_file;
    if (ov_open_callbacks(&file, &file.decoder, nullptr, 0, {&File::Read, &File::Seek, nullptr, &File::Tell}) != 0)
        return Failure("it is no Ogg Vorbis file");
    // Channels() and Rate() ask only about stream 0, so further streams with other values would be
    // misread.
    if (ov_streams(&file.decoder) != 1) return Failure("it has several streams");
    return reader;
}

int VorbisReader::Channels() const { return ov_info(&m_file->decoder, 0)->channels; }
int VorbisReader::Rate() const { return ov_info(&m_file->decoder, 0)->rate; }
std::int64_t VorbisReader::Frames() const { return ov_pcm_total(&m_file->decoder, 0); }

std::size_t VorbisReader::Read(std::span<std::int16_t> samples) {
    constexpr int lowByteFirst = 0, bytesPerSample = 2, isSigned = 1;
    std::size_t count = 0;
    while (count < samples.size()) {
        const std::span rest = samples.subspan(count);
        // One call may deliver less than the room offered, hence the loop. Zero means the end and
        // a negative result an error.
        const long bytes = ov_read(&m_file->decoder, reinterpret_cast<char*>(rest.data()), rest.size_bytes(),
                                   lowByteFirst, bytesPerSample, isSigned, nullptr);
        if (bytes <= 0) break;
        count += bytes / bytesPerSample;
    }
    return count;
}

void VorbisReader::Rewind() { ov_pcm_seek(&m_file->decoder, 0); }

}
