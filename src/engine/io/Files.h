#pragma once
#include "engine/base/Result.h"
#include "engine/text/Date.h"
#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <vector>

// Whole files and folders, at once. Whatever writes a file makes the folders above it. Text is UTF-8.
namespace engine::Files {

bool Exists(std::string_view path); // a file, not a folder
bool FolderExists(std::string_view path);
Result<std::int64_t> Size(std::string_view path);
// In UTC.
Result<DateTime> LastWriteTime(std::string_view path);
Result<> SetLastWriteTime(std::string_view path, DateTime time);

Result<std::string> Read(std::string_view path);
// These two skip a byte-order mark.
Result<std::string> ReadText(std::string_view path);
Result<std::vector<std::string>> ReadLines(std::string_view path);

// Where the symbolic links at that path lead, whether there is a file or not; else the path itself.
std::string Target(std::string_view path);

// Bytes or text. It writes aside and renames, so a failure or a crash leaves the old file whole. A symbolic link stays,
// and the file that it leads to is written.
Result<> Write(std::string_view path, std::string_view bytes);
Result<> WriteLines(std::string_view path, std::span<const std::string> lines);
// A failure leaves the file as it was.
Result<> Append(std::string_view path, std::string_view bytes);
Result<> AppendLines(std::string_view path, std::span<const std::string> lines);

// Both replace a file that is there. Of a symbolic link they take the file that it leads to.
Result<> Copy(std::string_view from, std::string_view to);
Result<> Move(std::string_view from, std::string_view to);
// A copy that takes neither time nor room where the disk can give one file two names. `Write` parts them again.
Result<> Link(std::string_view from, std::string_view to);
// Deleting what is missing is no failure.
Result<> Delete(std::string_view path);

// With its parents.
Result<> CreateFolder(std::string_view path);
// With its contents.
Result<> DeleteFolder(std::string_view path);
// The paths of the files in it whose names fit the pattern, sorted by name. Sub-folders are left out.
Result<std::vector<std::string>> List(std::string_view folder, std::string_view pattern = "*");

}
