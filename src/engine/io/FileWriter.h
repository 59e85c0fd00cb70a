#pragma once
#include "engine/base/Result.h"
#include "engine/io/Disk.h"
#include <string>
#include <string_view>

namespace engine {

// A file that is written block by block, over frames if need be. It grows aside and takes its place when it is
// finished; a writer that is dropped before, or has failed, leaves nothing behind and the old file whole.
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
