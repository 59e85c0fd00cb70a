#pragma once
#include <iosfwd>

#include "core/Engine.h"
#include "engine/io/Files.h"

// Whole files, by the library's names. Text is UTF-8.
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
    std::string fullName;  // within its folder
    std::string extension; // with its point
};

inline bool Exists(std::string_view path) { return Files::FolderExists(path); }
// Of the files that lie directly in it.
Result<std::vector<FileInfo>> DirectoryInfo(std::string_view path);

}
