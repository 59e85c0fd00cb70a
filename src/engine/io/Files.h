#pragma once
#include "engine/base/Result.h"
#include "engine/text/Date.h"
#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <vector>

// Functions for whole files and folders. Functions that write a file also create its folder if it is missing. Text is
// UTF-8.
namespace engine::Files {

bool Exists(std::string_view path); // false for a folder
bool FolderExists(std::string_view path);
Result<std::int64_t> Size(std::string_view path);
// Returns the time in UTC.
Result<DateTime> LastWriteTime(std::string_view path);
Result<> SetLastWriteTime(std::string_view path, DateTime time);

Result<std::string> Read(std::string_view path);
// Reads a text file, without its byte-order mark.
Result<std::string> ReadText(std::string_view path);
// Reads the lines of a text file, without its byte-order mark.
Result<std::vector<std::string>> ReadLines(std::string_view path);

// Follows the symbolic links at this path and returns the path at their end, even if no file is there. Returns `path`
// itself if it is no symbolic link.
std::string Target(std::string_view path);

// Replaces the file, or the file that a symbolic link leads to. After a failure or a crash, the old file is still
// there.
Result<> Write(std::string_view path, std::string_view bytes);
Result<> WriteLines(std::string_view path, std::span<const std::string> lines);
// After a failure the file is unchanged.
Result<> Append(std::string_view path, std::string_view bytes);
Result<> AppendLines(std::string_view path, std::span<const std::string> lines);

// Replaces `to` if it exists. If `from` is a symbolic link, copies the file that the link leads to.
Result<> Copy(std::string_view from, std::string_view to);
// Replaces `to` if it exists. If `from` is a symbolic link, moves the file that the link leads to.
Result<> Move(std::string_view from, std::string_view to);
// Makes `to` a hard link to `from`, or a copy if the disk has no hard links. A later Write() to one of the paths
// doesn't change the other, because Write() puts a new file in the place of the old one.
Result<> Link(std::string_view from, std::string_view to);
// Also succeeds if the file doesn't exist.
Result<> Delete(std::string_view path);

// Also creates missing parent folders.
Result<> CreateFolder(std::string_view path);
// Deletes the folder with its contents.
Result<> DeleteFolder(std::string_view path);
// Returns the paths of all files in the folder, sorted by name. Leaves out sub-folders, and files whose names don't
// match the pattern.
Result<std::vector<std::string>> List(std::string_view folder, std::string_view pattern = "*");

}
