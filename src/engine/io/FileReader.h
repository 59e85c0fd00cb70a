#pragma once
#include "engine/base/Result.h"
#include "engine/io/Disk.h"
#include <cstdint>
#include <string>
#include <string_view>

namespace engine {

// Reads a file piece by piece.
class FileReader {
public:
    static Result<FileReader> Open(std::string_view path);

    // The size of the file when it was opened.
    std::int64_t Size() const { return m_size; }
    // Returns the next `count` bytes, or fewer at the end of the file.
    Result<std::string> Read(std::size_t count);

private:
    FileReader(Disk::OpenFile file, std::int64_t size) : m_file(std::move(file)), m_size(size), m_left(size) {}

    Disk::OpenFile m_file;
    std::int64_t m_size;
    std::int64_t m_left;
};

}
