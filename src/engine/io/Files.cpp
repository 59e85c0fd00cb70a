/*
 * Offers whole-file operations on top of FileReader and FileWriter, and changes folders and
 * existing files directly. Settled() lets background writes to a path end before the path is
 * examined. Write() is the base of WriteLines() and Copy(), and Append() falls back on it for a
 * new file. Functions that change something in place ask FolderLock::Check() first; Write() gets
 * the same check through CreateFolder(), which FileWriter::Open() calls. Exists() and
 * FolderExists() turn errors into false.
 */
#include "engine/io/Files.h"
#include "engine/io/BackgroundWriter.h"
#include "engine/io/Disk.h"
#include "engine/io/FileReader.h"
#include "engine/io/FileWriter.h"
#include "engine/io/FolderLock.h"
#include "engine/io/Paths.h"
#include "engine/text/Strings.h"
#include "engine/text/Unicode.h"
#include <algorithm>
#include <fcntl.h>
#include <filesystem>
#include <sys/stat.h>
#include <unistd.h>

namespace engine::Files {

namespace {

namespace fs = std::filesystem;

constexpr int nanosecondsPerTick = 100;
constexpr int mostLinks = 40; // the most symbolic links to follow for one path, because links may form a circle

// Waits for background writes to this path, then returns the path.
std::string_view Settled(std::string_view path) {
    BackgroundWriter::Await(path);
    return path;
}

// Follows symbolic links, so the status is that of the file at their end.
Result<struct stat> StatusOf(std::string_view path) {
    struct stat status{};
    if (::stat(std::string(Settled(path)).c_str(), &status) != 0) return Disk::Cannot("find", path);
    return status;
}

// Tells Move() whether a rename can work, since a rename can't cross file systems. A path without
// a status counts as being on another disk, which sends Move() to its copying branch. An empty `b`
// stands for the working folder.
bool AreOnOneDisk(std::string_view a, std::string_view b) {
    const Result<struct stat> first = StatusOf(a), second = StatusOf(b.empty() ? "." : b);
    return first && second && first->st_dev == second->st_dev;
}

// Ends the last line with a line break too, so that lines added later by AppendLines() start on a
// line of their own. No lines give an empty text.
std::string JoinLines(std::span<const std::string> lines) {
    std::string text;
    for (const std::string& line : lines) text.append(line).push_back('\n');
    return text;
}

}

bool Exists(std::string_view path) {
    std::error_code error;
    return fs::is_regular_file(Settled(path), error);
}

bool FolderExists(std::string_view path) {
    std::error_code error;
    return fs::is_directory(Settled(path), error);
}

Result<std::int64_t> Size(std::string_view path) {
    std::error_code error;
    const std::int64_t size = fs::file_size(Settled(path), error);
    if (error) return Disk::Cannot("measure", path, error.value());
    return size;
}

Result<DateTime> LastWriteTime(std::string_view path) {
    const Result<struct stat> status = StatusOf(path);
    if (!status) return Failure(status.error());
    const timespec time = status->st_mtim;
    // Add the seconds and the fraction separately: 1,700,000,000 seconds are 1.7e16 ticks, more
    // than a double can count exactly. The division drops what is finer than a tick: 123,456,789
    // ns become 1,234,567 ticks.
    return DateTime::UnixEpoch().AddSeconds(double(time.tv_sec)) +
           TimeSpan::FromTicks(time.tv_nsec / nanosecondsPerTick);
}

Result<> SetLastWriteTime(std::string_view path, DateTime time) {
    // File times count from the Unix epoch in UTC. A time that isn't marked as local is taken as
    // it is.
    if (time.Kind() == DateKind::Local) time = time.ToUtc();
    // UTIME_OMIT leaves the access time alone. The second entry splits the time into whole seconds
    // and a rest: a rest of 1,234,567 ticks becomes 123,456,700 ns.
    const timespec accessAndWrite[] = {
        {0, UTIME_OMIT}, {time.UnixSeconds(), time.Ticks() % TimeSpan::ticksPerSecond * nanosecondsPerTick}};
    if (::utimensat(AT_FDCWD, std::string(Settled(path)).c_str(), accessAndWrite, 0) != 0)
        return Disk::Cannot("date", path);
    return {};
}

Result<std::string> Read(std::string_view path) {
    Result<FileReader> reader = FileReader::Open(path);
    if (!reader) return Failure(reader.error());
    return reader->Read(reader->Size());
}

Result<std::string> ReadText(std::string_view path) {
    Result<std::string> text = Read(path);
    // The view without the mark is shorter by the length of the mark, so the difference is what to
    // erase: 10 - 7 = 3 bytes with a mark, and 0 without one.
    if (text) text->erase(0, text->size() - WithoutByteOrderMark(*text).size());
    return text;
}

Result<std::vector<std::string>> ReadLines(std::string_view path) {
    const Result<std::string> text = ReadText(path);
    if (!text) return Failure(text.error());
    return SplitLines(*text);
}

// Follows only links at the end of the path, not links among its folders. In a circle it stops
// after mostLinks steps and returns the link it has reached.
std::string Target(std::string_view path) {
    fs::path target = path;
    std::error_code error;
    for (int links = 0; links < mostLinks && fs::is_symlink(target, error); ++links)
        target = target.parent_path() / fs::read_symlink(target, error);
    return target;
}

Result<> Write(std::string_view path, std::string_view bytes) {
    Result<FileWriter> writer = FileWriter::Open(path);
    if (!writer) return Failure(writer.error());
    if (Result<> written = writer->Write(bytes); !written) return written;
    return writer->Finish();
}

Result<> WriteLines(std::string_view path, std::span<const std::string> lines) { return Write(path, JoinLines(lines)); }

Result<> Append(std::string_view path, std::string_view bytes) {
    if (!Exists(path)) return Write(path, bytes);
    // Append() opens the existing file in place and so doesn't pass through CreateFolder(), which
    // makes this check for Write().
    if (Result<> allowed = FolderLock::Check(path); !allowed) return allowed;
    Result<Disk::OpenFile> file = Disk::OpenFile::Open(std::string(path), Disk::OpenFile::Mode::Append);
    if (!file) return Failure(file.error());
    // Remember the size before writing, because a failed write may have added some of the bytes
    // already.
    const Result<std::int64_t> sizeBefore = file->Size();
    if (!sizeBefore) return Failure(sizeBefore.error());
    Result<> written = file->Write(bytes);
    if (!written) (void)file->Truncate(*sizeBefore); // ignore this result, because the first error is returned
    return written;
}

Result<> AppendLines(std::string_view path, std::span<const std::string> lines) {
    return Append(path, JoinLines(lines));
}

Result<> Copy(std::string_view from, std::string_view to) {
    const Result<std::string> bytes = Read(from);
    if (!bytes) return Failure(bytes.error());
    return Write(to, *bytes);
}

Result<> Link(std::string_view from, std::string_view to) {
    if (Result<> allowed = FolderLock::Check(to); !allowed) return allowed;
    std::error_code error;
    if (Exists(from)) fs::remove(Settled(to), error);
    fs::create_hard_link(Target(from), to, error);
    // The link also fails if the folder of `to` is missing or on another disk. Copy() handles
    // both, as its Write() creates the folder.
    return error ? Copy(from, to) : Result<>();
}

Result<> Move(std::string_view path, std::string_view to) {
    const std::string from = Target(path);
    // The folder must exist before the disks are compared, because a missing folder has no status.
    if (Result<> made = CreateFolder(Paths::Folder(to)); !made) return made;
    if (AreOnOneDisk(from, Paths::Folder(to))) return Disk::Rename(from, std::string(to));
    if (Result<> copied = Copy(from, to); !copied) return copied;
    // Delete only after the copy has succeeded. If deleting fails, the file exists at both paths
    // and the error is returned.
    return Delete(from);
}

Result<> Delete(std::string_view path) {
    if (Result<> allowed = FolderLock::Check(path); !allowed) return allowed;
    // ENOTDIR means that a part of the path is a file and not a folder, so nothing can exist at
    // this path either. A symbolic link is deleted itself, not the file it leads to.
    if (::unlink(std::string(Settled(path)).c_str()) == 0 || errno == ENOENT || errno == ENOTDIR) return {};
    return Disk::Cannot("delete", path);
}

Result<> CreateFolder(std::string_view path) {
    if (Result<> allowed = FolderLock::Check(path); !allowed) return allowed;
    std::error_code error;
    // An empty path is the folder of a bare file name, that is, the working folder, which needs no
    // creating.
    if (!path.empty()) fs::create_directories(Settled(path), error);
    if (error) return Disk::Cannot("create", path, error.value());
    return {};
}

Result<> DeleteFolder(std::string_view path) {
    if (Result<> allowed = FolderLock::Check(path); !allowed) return allowed;
    std::error_code error;
    fs::remove_all(Settled(path), error);
    if (error) return Disk::Cannot("delete", path, error.value());
    return {};
}

Result<std::vector<std::string>> List(std::string_view folder, std::string_view pattern) {
    std::vector<std::string> paths;
    std::error_code error;
    for (fs::directory_iterator entry(Settled(folder), error), end; !error && entry != end; entry.increment(error)) {
        const std::string& path = entry->path().native();
        // Exists() leaves out sub-folders. It comes second, so that only names that match cost a
        // look at the disk.
        if (MatchesWildcards(Paths::FileName(path), pattern) && Exists(path)) paths.push_back(path);
    }
    if (error) return Disk::Cannot("list", folder, error.value());
    std::ranges::sort(paths, [](const std::string& a, const std::string& b) { return CompareText(a, b) < 0; });
    return paths;
}

}
