#pragma once
#include "core/Engine.h"
#include "core/collections/OrderedMap.h"

// Local addresses, tidy paths, and text files as lines.
namespace Quovell::FileUtilities {

using Lines = std::vector<std::string>;
using LinesByPath = OrderedMap<std::string, Lines>;

// What must stand before the path to make it an address; nothing for a blank path or one inside an archive.
std::string_view GetLocalFileUri(std::string_view path);
inline std::string GetPathWithLocalFileUri(std::string_view path) {
    return std::string(GetLocalFileUri(path)).append(path);
}
// Resolves "/./", "/../" and runs of slashes. Nothing climbs above the start, or into the scheme.
std::string SanitiseUnixPath(std::string_view path);

Result<> WriteAllLinesWithoutFinalNewLine(std::string_view path, std::span<const std::string> lines);
// Both stop at the first failure. A path that is given twice is one.
Result<LinesByPath> MultiReadLines(std::span<const std::string> paths);
Result<> MultiWriteLines(const LinesByPath& files);

// Reads all the files, lets `edit` change them, and writes them back. It gets one `Lines&` for each path.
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

// Empties the folder. Unless `recursive`, a sub-folder that is not empty is a failure, and the files stay.
Result<> Clear(std::string_view path, bool recursive = false);

}

namespace FileUtilities = Quovell::FileUtilities;
