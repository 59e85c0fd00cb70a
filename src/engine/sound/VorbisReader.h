#pragma once
#include "engine/base/Result.h"
#include <cstdint>
#include <memory>
#include <span>
#include <string_view>

namespace engine {

// Decodes an Ogg Vorbis file piece by piece. The bytes stay the caller's, and must outlive it.
class VorbisReader {
public:
    static Result<VorbisReader> Open(std::string_view bytes);

    int Channels() const;
    int Rate() const;
    std::int64_t Frames() const;

    // Answers with the count of samples: fewer than asked for only at the end or at damage.
    std::size_t Read(std::span<std::int16_t> samples);
    void Seek(double seconds);

private:
    struct File;
    struct Closer {
        void operator()(File* file) const;
    };

    std::unique_ptr<File, Closer> m_file;
};

}
