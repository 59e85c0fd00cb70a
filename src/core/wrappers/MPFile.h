#pragma once
#include "core/Engine.h"
#include "engine/io/Files.h"
#include <iosfwd>

// Functions that read and write whole files. Text is UTF-8.
namespace MPFile {

using Files::Delete;
using Files::Exists;

inline Result<std::string> ReadAllText(std::string_view path) { return Files::ReadText(path); }
inline Result<std::string> ReadAllBytes(std::string_view path) { return Files::Read(path); }
inline Result<> WriteAllText(std::string_view path, std::string_view contents) { return Files::Write(path, contents); }
inline Result<> WriteAllBytes(std::string_view path, std::string_view contents) { return Files::Write(path, contents); }
Result<std::istringstream> OpenText(std::string_view path);

}

namespace MPDirectory {

struct FileInfo {
    std::string fullName;  // with the extension, but without the folder, such as "notes.txt"
    std::string extension; // with the dot, such as ".txt"
};

inline bool Exists(std::string_view path) { return Files::FolderExists(path); }
// Lists the files in a folder, but not those in its subfolders.
Result<std::vector<FileInfo>> DirectoryInfo(std::string_view path);

}
