/*
 * Stores old saves as files whose names start with a rising number, so that the order of the names
 * is the order of age. Keep writes a new file or hands an existing one to Take; both get their
 * target from NextPath and call DeleteOldest only after success. No list is held in memory: each
 * step reads the folder again.
 */
#include "common/saves/OldSaves.h"
#include "engine/io/Files.h"
#include "engine/io/Paths.h"
#include "engine/text/Numbers.h"

namespace {

// Used both to pad the number and to cut it out of a file name again, so the two always agree.
constexpr int digits = 5;

}

OldSaves::OldSaves(std::string_view dataFolder) : m_folder(Paths::Join(dataFolder, "old-saves")) {}

Result<> OldSaves::Keep(std::string_view reason, std::string_view text) const {
    // Comparing sizes first avoids reading files that can't match. A match gets the next number
    // through Take, which makes it the newest save again.
    for (const std::string& path : Kept())
        if (Files::Size(path).value_or(0) == std::ssize(text) && Files::Read(path).value_or("") == text)
            return Take(reason, path);
    // Older saves are deleted only once the new one is written, so a failed write costs none of
    // them.
    Result<> written = Files::Write(NextPath(reason), text);
    if (written) DeleteOldest();
    return written;
}

Result<> OldSaves::Take(std::string_view reason, std::string_view path) const {
    Result<> moved = Files::Move(path, NextPath(reason));
    if (moved) DeleteOldest();
    return moved;
}

Result<> OldSaves::DeleteAll() const { return Files::DeleteFolder(m_folder); }

std::vector<std::string> OldSaves::Kept() const {
    return Files::List(m_folder, "*.txt").value_or(std::vector<std::string>());
}

// After "00041-a.txt" comes number 42, which gives "00042-" and the reason. An empty folder or a
// name without a number starts at 1.
std::string OldSaves::NextPath(std::string_view reason) const {
    const std::vector<std::string> paths = Kept();
    const std::string_view newest = paths.empty() ? std::string_view() : Paths::FileName(paths.back());
    const int number = ParseNumber<int>(newest.substr(0, digits)).value_or(0) + 1;
    return Paths::Join(m_folder, fmt::format("{:0{}}-{}.txt", number, digits, reason));
}

void OldSaves::DeleteOldest() const {
    const std::vector<std::string> paths = Kept();
    std::int64_t room = largestTotal;
    // Age 0 is the newest file, which the loop never touches. A file that doesn't fit is deleted,
    // but smaller older ones can still stay: with 6 MiB of room left, a file of 8 MiB goes and the
    // next one of 5 MiB is kept.
    for (int age = 1; age < std::ssize(paths); ++age) {
        const std::string& path = paths[paths.size() - 1 - age];
        const std::int64_t size = Files::Size(path).value_or(0);
        if (age < most && size <= room) room -= size;
        else (void)Files::Delete(path); // if this fails, the next call tries again
    }
}
