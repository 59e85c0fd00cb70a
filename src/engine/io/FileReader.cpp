/*
 * Reads a file in pieces, up to the size it had when it was opened.
 */
#include "engine/io/FileReader.h"
#include "engine/io/BackgroundWriter.h"
#include <algorithm>

namespace engine {

Result<FileReader> FileReader::Open(std::string_view path) {
    // Must come before opening, or the reader could get the content from before a pending write.
    BackgroundWriter::Await(path);
    Result<Disk::OpenFile> file = Disk::OpenFile::Open(std::string(path), Disk::OpenFile::Mode::Read);
    if (!file) return Failure(file.error());
    const Result<std::int64_t> size = file->Size();
    if (!size) return Failure(size.error());
    return FileReader(std::move(*file), *size);
}

Result<std::string> FileReader::Read(std::size_t count) {
    // The limit also keeps a huge `count` from reserving a huge buffer.
    Result<std::string> bytes = m_file.Read(std::min<std::size_t>(count, m_left));
    if (bytes) m_left -= bytes->size();
    return bytes;
}

}
