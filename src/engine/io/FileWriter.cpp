/*
 * Writes new content into a temporary file beside the target and puts it in place with a rename,
 * so the old content stays readable until Finish(). A failed Write() or Finish(), a move
 * assignment and the destructor all go through Abandon(), which deletes a temporary file that is
 * still open.
 */
#include "engine/io/FileWriter.h"
#include "engine/io/BackgroundWriter.h"
#include "engine/io/Files.h"
#include "engine/io/Paths.h"
#include <cstdio>
#include <filesystem>

namespace engine {

Result<FileWriter> FileWriter::Open(std::string_view path) {
    BackgroundWriter::Await(path);
    if (Paths::FileName(path).empty()) return Disk::Cannot("write", path, EINVAL);
    std::error_code missing;
    if (std::filesystem::is_other(path, missing)) return Failure(std::string(path) + " is no ordinary file");
    if (const Result<> made = Files::CreateFolder(Paths::Folder(path)); !made) return Failure(made.error());
    // Resolve links first: a rename onto a symbolic link would replace the link, not the file
    // behind it.
    std::string target = Files::Target(path);
    // Always use the same name for the temporary file, so that a file that a crash has left is replaced.
    Result<Disk::OpenFile> aside = Disk::OpenFile::Open(target + ".part", Disk::OpenFile::Mode::Replace);
    if (!aside) return Failure(aside.error());
    return FileWriter(std::move(*aside), std::move(target));
}

FileWriter& FileWriter::operator=(FileWriter&& other) noexcept {
    Abandon();
    m_aside = std::move(other.m_aside);
    m_path = std::move(other.m_path);
    return *this;
}

Result<> FileWriter::Write(std::string_view bytes) {
    Result<> written = m_aside.Write(bytes);
    if (!written) Abandon();
    return written;
}

Result<> FileWriter::Finish() {
    // Flush before the rename, so that an error found here still leaves the old file in place.
    Result<> finished = m_aside.Flush();
    if (finished) finished = Disk::Rename(m_aside.Path(), m_path);
    // Once closed, the file is skipped by the destructor's Abandon().
    if (finished) m_aside.Close();
    else Abandon();
    return finished;
}

void FileWriter::Abandon() {
    if (!m_aside.IsOpen()) return;
    std::remove(m_aside.Path().c_str());
    m_aside.Close();
}

}
