#include "core/wrappers/MPFile.h"
#include <sstream>

Result<std::istringstream> MPFile::OpenText(std::string_view path) {
    Result<std::string> text = ReadAllText(path);
    if (!text) return Failure(text.error());
    return std::istringstream(std::move(*text));
}

Result<std::vector<MPDirectory::FileInfo>> MPDirectory::DirectoryInfo(std::string_view path) {
    const Result<std::vector<std::string>> paths = Files::List(path);
    if (!paths) return Failure(paths.error());
    std::vector<FileInfo> files;
    for (const std::string& file : *paths) {
        const std::string name = file.substr(file.rfind('/') + 1);
        files.push_back({name, name.substr(std::min(name.rfind('.'), name.size()))});
    }
    return files;
}
