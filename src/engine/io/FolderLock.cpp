/*
 * Holds an flock() lock through an open folder and later checks that the path still leads to that
 * same folder. The constructor registers the object in s_kept if no other program holds the lock,
 * and Check() asks the registered object about each path. s_mutex also covers the destructor, so
 * no thread can check with an object that is being destroyed.
 */
#include "engine/io/FolderLock.h"
#include <cerrno>
#include <fcntl.h>
#include <filesystem>
#include <fmt/format.h>
#include <mutex>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

namespace engine {

namespace {

std::mutex s_mutex; // protects s_kept, which is used by every thread that writes a file
FolderLock* s_kept = nullptr;

}

FolderLock::FolderLock(std::string path) : m_path(std::move(path)) {
    Take();
    const std::lock_guard guard(s_mutex);
    if (!m_isTaken) s_kept = this;
}

FolderLock::~FolderLock() {
    const std::lock_guard guard(s_mutex);
    if (s_kept == this) s_kept = nullptr;
    if (m_folder >= 0) close(m_folder);
}

Result<> FolderLock::Check(std::string_view path) {
    const std::lock_guard guard(s_mutex);
    if (!s_kept || !s_kept->Covers(path) || s_kept->IsInPlace()) return {};
    return Failure(fmt::format("{} has been moved away, and there is another folder in its place", s_kept->m_path));
}

void FolderLock::Take() {
    std::error_code error;
    std::filesystem::create_directories(m_path, error);
    if (m_folder >= 0) close(m_folder);
    m_folder = open(m_path.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    // Only a lock held elsewhere counts as taken. Other errors, such as a disk without locks, let
    // the game go on.
    m_isTaken = m_folder >= 0 && flock(m_folder, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK;
}

bool FolderLock::Covers(std::string_view path) const {
    // The character after the prefix must be a slash: "/d/save" covers "/d/save/a" but not
    // "/d/saves". So m_path must not end with a slash itself.
    return path.starts_with(m_path) && (path.size() == m_path.size() || path[m_path.size()] == '/');
}

bool FolderLock::IsInPlace() {
    struct stat kept{}, present{};
    // If another instance of the game has locked the folder, never use the folder again: it now contains that
    // instance's saves.
    if (m_isTaken) return false;
    // If nothing is at the path any more, create the folder again and lock the new one.
    if (m_folder < 0 || stat(m_path.c_str(), &present) != 0) {
        Take();
        return !m_isTaken;
    }
    // Device and inode together identify a folder, whatever its path.
    return fstat(m_folder, &kept) == 0 && kept.st_dev == present.st_dev && kept.st_ino == present.st_ino;
}

}
