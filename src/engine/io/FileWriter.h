#pragma once
#include "engine/base/Result.h"
#include "engine/io/Disk.h"
#include <string>
#include <string_view>

namespace engine {

// Writes a file block by block, if necessary over several frames. The old file stays unchanged until Finish() replaces
// it.
class FileWriter {
public:
    static Result<FileWriter> Open(std::string_view path);
    FileWriter(FileWriter&&) = default;
    FileWriter& operator=(FileWriter&& other) noexcept;
    ~FileWriter() { Abandon(); }

    Result<> Write(std::string_view bytes);
    Result<> Finish();

private:
    FileWriter(Disk::OpenFile aside, std::string path) : m_aside(std::move(aside)), m_path(std::move(path)) {}
    void Abandon();

    Disk::OpenFile m_aside;
    std::string m_path;
};

}
