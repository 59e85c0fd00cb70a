#pragma once
#include "engine/base/Result.h"
#include <cstdint>
#include <memory>
#include <span>
#include <string_view>

namespace engine {

// Decodes an Ogg Vorbis file piece by piece. The file's bytes must stay in memory while the reader exists.
class VorbisReader {
public:
    static Result<VorbisReader> Open(std::string_view bytes);

    int Channels() const;
    int Rate() const;
    std::int64_t Frames() const;

    // Fills `samples` and returns how many were read. These are fewer than samples.size() only if the file ends or is
    // damaged.
    std::size_t Read(std::span<std::int16_t> samples);
    void Rewind();

private:
    struct File;
    struct Closer {
        void operator()(File* file) const;
    };

    std::unique_ptr<File, Closer> m_file;
};

}
