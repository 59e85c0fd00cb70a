#pragma once
#include "core/Engine.h"
#include "core/collections/OrderedMap.h"

// Turns paths into file URIs, simplifies paths, and reads and writes text files as lines.
namespace Quovell::FileUtilities {

using Lines = std::vector<std::string>;
using LinesByPath = OrderedMap<std::string, Lines>;

// Returns the prefix that turns the path into a URI: "file://" or "file:///". Returns "" if the path is blank or starts
// with "jar:".
std::string_view GetLocalFileUri(std::string_view path);
inline std::string GetPathWithLocalFileUri(std::string_view path) {
    return std::string(GetLocalFileUri(path)).append(path);
}
// Simplifies a path: "a/./b//../c" becomes "a/c". A "/../" at the start of the path is dropped.
std::string SanitiseUnixPath(std::string_view path);

Result<> WriteAllLinesWithoutFinalNewLine(std::string_view path, std::span<const std::string> lines);
// Reads all files. Fails if one of them can't be read, or if a path is given twice.
Result<LinesByPath> MultiReadLines(std::span<const std::string> paths);
// Stops at the first file that can't be written.
Result<> MultiWriteLines(const LinesByPath& files);

// Reads all files, lets `edit` change them, and writes them back. `edit` gets one `Lines&` for each path.
template <std::size_t count> Result<> ReadWriteLines(const std::string (&paths)[count], const auto& edit) {
    Result<LinesByPath> files = MultiReadLines(paths);
    if (!files) return Failure(std::move(files.error()));
    [&]<std::size_t... i>(std::index_sequence<i...>) {
        edit(files->at(paths[i])...);
    }(std::make_index_sequence<count>());
    return MultiWriteLines(*files);
}

}

namespace Quovell::DirectoryUtilities {

// Deletes everything in the folder. If `recursive` is false and a sub-folder is not empty, the function fails and
// deletes no files.
Result<> Clear(std::string_view path, bool recursive = false);

}

namespace FileUtilities = Quovell::FileUtilities;
