#pragma once
#include "engine/base/Result.h"
#include <atomic>
#include <cerrno>
#include <cstdint>
#include <string>
#include <string_view>
#include <utility>

// Low-level operations on files, which a test can make fail. Don't call them directly: use Files, FileReader and
// FileWriter.
namespace engine::Disk {

enum class Step { Open, Write, Flush, Rename, Any };

// Makes one file operation fail, for tests. For example, Fault fault(Step::Write, 2) lets two writes succeed. The third
// fails after half of its bytes.
class Fault {
public:
    Fault(Step step, int index, int error = ENOSPC);
    Fault(const Fault&) = delete;
    Fault& operator=(const Fault&) = delete;
    ~Fault();

    bool Struck() const { return m_stepsToGo < 0; }
    // Called before each file operation. If a test wants this operation to fail, sets errno and returns true.
    static bool Strikes(Step step);

private:
    Step m_step;
    std::atomic<int> m_stepsToGo;
    int m_error;
    Fault* m_outer;
};

// An open file. The destructor closes it.
class OpenFile {
public:
    enum class Mode { Read, Replace, Append };

    static Result<OpenFile> Open(std::string path, Mode mode);
    OpenFile(OpenFile&& other) noexcept
        : m_path(std::move(other.m_path)), m_handle(std::exchange(other.m_handle, -1)) {}
    OpenFile& operator=(OpenFile&& other) noexcept;
    ~OpenFile() { Close(); }

    bool IsOpen() const { return m_handle >= 0; }
    const std::string& Path() const { return m_path; }
    // Fails if this is not an ordinary file, but a folder, a pipe or a device.
    Result<std::int64_t> Size() const;
    // Returns the next `count` bytes, or fewer at the end of the file.
    Result<std::string> Read(std::size_t count);
    Result<> Write(std::string_view bytes);
    Result<> Truncate(std::int64_t size);
    // Waits until the written bytes are on the disk.
    Result<> Flush();
    void Close();

private:
    OpenFile(std::string path, int handle) : m_path(std::move(path)), m_handle(handle) {}

    std::string m_path;
    int m_handle;
};

Result<> Rename(const std::string& from, const std::string& to);

// Returns an error text such as "Cannot read saves/1: Permission denied".
Failure Cannot(std::string_view verb, std::string_view path, int error = errno);

}
