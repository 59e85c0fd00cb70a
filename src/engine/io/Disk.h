#pragma once
#include "engine/base/Result.h"
#include <atomic>
#include <cerrno>
#include <cstdint>
#include <string>
#include <string_view>
#include <utility>

// The few steps from which all reading and writing of files is made, and the one place where a test lets them fail.
// Others use Files, FileReader and FileWriter.
namespace engine::Disk {

enum class Step { Open, Write, Flush, Rename, Any };

// While it lives, the n-th such step of the program, counted from 0, fails with that error. A write that fails puts
// down half of its bytes first, as on a disk that runs full.
class Fault {
public:
    Fault(Step step, int index, int error = ENOSPC);
    Fault(const Fault&) = delete;
    Fault& operator=(const Fault&) = delete;
    ~Fault();

    bool Struck() const { return m_stepsToGo < 0; }
    // Counts a step. When it is to fail, errno is set.
    static bool Strikes(Step step);

private:
    Step m_step;
    std::atomic<int> m_stepsToGo;
    int m_error;
    Fault* m_outer;
};

// Closes its file when it goes.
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
    // Fails for what is no ordinary file: a folder, a pipe, a device.
    Result<std::int64_t> Size() const;
    // Fewer bytes only at the end of the file.
    Result<std::string> Read(std::size_t count);
    Result<> Write(std::string_view bytes);
    Result<> Truncate(std::int64_t size);
    // Waits until the disk has it.
    Result<> Flush();
    void Close();

private:
    OpenFile(std::string path, int handle) : m_path(std::move(path)), m_handle(handle) {}

    std::string m_path;
    int m_handle;
};

Result<> Rename(const std::string& from, const std::string& to);

// "Cannot read saves/1: Permission denied"
Failure Cannot(std::string_view verb, std::string_view path, int error = errno);

}
