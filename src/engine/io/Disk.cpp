/*
 * Wraps the system's file calls and turns their errors into texts that name the file. Opening,
 * writing, flushing and renaming first ask Fault::Strikes whether a simulated error is due. The
 * living Faults form a chain from s_innermostFault through m_outer, and s_faultLock guards it. An
 * OpenFile owns its handle, which is -1 once it is closed or moved away.
 */
#include "engine/io/Disk.h"
#include <fcntl.h>
#include <fmt/format.h>
#include <mutex>
#include <sys/file.h>
#include <sys/stat.h>
#include <system_error>
#include <unistd.h>

namespace engine::Disk {

namespace {

// Protects the list of file errors that a test simulates. Threads that write files in the background read this list
// too.
std::mutex s_faultLock;
Fault* s_innermostFault = nullptr;

int FlagsFor(OpenFile::Mode mode) {
    const int always = O_CLOEXEC | O_NONBLOCK; // O_NONBLOCK: a pipe in place of a file must not hang the game
    if (mode == OpenFile::Mode::Read) return always | O_RDONLY;
    // Replace gets no O_TRUNC, because that would empty the file before Open has locked it.
    return always | O_WRONLY | O_CREAT | (mode == OpenFile::Mode::Append ? O_APPEND : 0);
}

bool WriteAll(int handle, std::string_view bytes) {
    while (!bytes.empty()) {
        // The system may write only a part of the bytes, so the loop goes on with the rest. A call
        // that a signal has interrupted is repeated.
        const ssize_t written = ::write(handle, bytes.data(), bytes.size());
        if (written < 0 && errno != EINTR) return false;
        if (written > 0) bytes.remove_prefix(written);
    }
    return true;
}

}

Fault::Fault(Step step, int index, int error) : m_step(step), m_stepsToGo(index), m_error(error) {
    const std::lock_guard lock(s_faultLock);
    m_outer = std::exchange(s_innermostFault, this);
}

Fault::~Fault() {
    const std::lock_guard lock(s_faultLock);
    // Makes the next outer Fault the head of the chain, so Faults must be destroyed in the reverse
    // order of their creation.
    s_innermostFault = m_outer;
}

bool Fault::Strikes(Step step) {
    const std::lock_guard lock(s_faultLock);
    for (Fault* fault = s_innermostFault; fault; fault = fault->m_outer) {
        const bool counts = !fault->Struck() && (fault->m_step == step || fault->m_step == Step::Any);
        // With an index of 2, the first two matching steps see 2 and 1 and pass. The third sees 0
        // and fails, which leaves -1, so Struck() is true and this Fault no longer counts. A step
        // that passes here is still counted by the outer Faults.
        if (!counts || fault->m_stepsToGo-- > 0) continue;
        errno = fault->m_error;
        return true;
    }
    return false;
}

Result<OpenFile> OpenFile::Open(std::string path, Mode mode) {
    // c_str() would end at the zero byte, so the system would open a different path.
    if (path.contains('\0')) return Cannot("open", path, EINVAL);
    const int handle = Fault::Strikes(Step::Open) ? -1 : ::open(path.c_str(), FlagsFor(mode), 0666);
    if (handle < 0) return Cannot("open", path);
    // From here on, `file` owns the handle: an early return closes it, which also releases the
    // lock.
    OpenFile file(std::move(path), handle);
    if (mode != Mode::Replace) return file;
    // Lock the file before emptying it, so that two writers can't mix their bytes. This fails if another writer has the
    // file open.
    if (::flock(handle, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK) return Cannot("open", file.m_path, EBUSY);
    if (const Result<> emptied = file.Truncate(0); !emptied) return Failure(emptied.error());
    return file;
}

OpenFile& OpenFile::operator=(OpenFile&& other) noexcept {
    Close();
    m_path = std::move(other.m_path);
    m_handle = std::exchange(other.m_handle, -1);
    return *this;
}

Result<std::int64_t> OpenFile::Size() const {
    struct stat status{};
    if (::fstat(m_handle, &status) != 0) return Cannot("measure", m_path);
    if (!S_ISREG(status.st_mode)) return Failure(m_path + " is no ordinary file");
    return status.st_size;
}

Result<std::string> OpenFile::Read(std::size_t count) {
    std::string bytes;
    bool isSound = true;
    // Don't use resize: it would first fill the text with zeros, which takes as long as reading the file.
    bytes.resize_and_overwrite(count, [&](char* start, std::size_t) {
        std::size_t filled = 0;
        while (filled < count) {
            const ssize_t got = ::read(m_handle, start + filled, count - filled);
            // An interrupted read is tried again. Another error ends the loop, as does 0, the end
            // of the file.
            isSound = got >= 0 || errno == EINTR;
            if (got == 0 || !isSound) break;
            if (got > 0) filled += got;
        }
        return filled;
    });
    if (!isSound) return Cannot("read", m_path);
    return bytes;
}

Result<> OpenFile::Write(std::string_view bytes) {
    if (Fault::Strikes(Step::Write)) {
        // Builds the error text first, because the partial write below can change errno. Of 10
        // bytes, 5 are written.
        const Failure failure = Cannot("write", m_path);
        WriteAll(m_handle, bytes.substr(0, bytes.size() / 2));
        return failure;
    }
    if (!WriteAll(m_handle, bytes)) return Cannot("write", m_path);
    return {};
}

Result<> OpenFile::Truncate(std::int64_t size) {
    if (::ftruncate(m_handle, size) != 0) return Cannot("shorten", m_path);
    return {};
}

Result<> OpenFile::Flush() {
    if (Fault::Strikes(Step::Flush) || ::fdatasync(m_handle) != 0) return Cannot("flush", m_path);
    return {};
}

void OpenFile::Close() {
    // Sets the handle to -1, so that a second Close() does nothing.
    if (IsOpen()) ::close(std::exchange(m_handle, -1));
}

Result<> Rename(const std::string& from, const std::string& to) {
    if (Fault::Strikes(Step::Rename) || ::rename(from.c_str(), to.c_str()) != 0) return Cannot("rename", from);
    return {};
}

Failure Cannot(std::string_view verb, std::string_view path, int error) {
    return Failure(fmt::format("Cannot {} {}: {}", verb, path, std::generic_category().message(error)));
}

}
