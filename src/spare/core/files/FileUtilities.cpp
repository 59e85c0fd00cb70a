#include "spare/core/files/FileUtilities.h"
#include "core/logging/QVOutput.h"
#include "engine/io/Disk.h"
#include "engine/io/Files.h"
#include "engine/text/Strings.h"
#include <filesystem>
#include <fmt/ranges.h>

namespace Quovell::FileUtilities {
namespace {

// Removes the last segment: "a/b" becomes "a".
void Climb(std::string& path) {
    const std::size_t slash = path.rfind('/');
    path.resize(slash == path.npos ? 0 : slash);
}

// Resolves "." and ".." in a path. In the first segment, they count as ordinary names.
std::string ResolveSegments(std::string_view path) {
    const std::vector<std::string> segments = Split(path, '/');
    if (segments.empty()) return {};
    std::string resolved = segments.front();
    for (const std::string& segment : segments | std::views::drop(1)) {
        // Compares addresses, not texts, so an earlier segment with the same text isn't mistaken
        // for the last one.
        const bool isLast = &segment == &segments.back();
        const bool isName = !segment.empty() && segment != "." && segment != "..";
        if (segment == "..") {
            const bool keepsFolder = resolved.contains('/');
            Climb(resolved);
            // Tells "a/b/..", which becomes "a/", from "a/..", which becomes empty. Without the
            // break, the second would end as "/", the root.
            if (isLast && !keepsFolder) break;
        }
        // A last segment that is empty or made of dots still adds its slash, so a folder path
        // keeps its ending: "a/b/" stays as it is and "a/." becomes "a/".
        if (isName || isLast) resolved += '/';
        if (isName) resolved += segment;
    }
    return resolved;
}

}

std::string_view GetLocalFileUri(std::string_view path) {
    if (IsBlank(path) || path.starts_with("jar:")) return "";
    return path.starts_with('/') ? "file://" : "file:///";
}

std::string SanitiseUnixPath(std::string_view path) {
    if (IsBlank(path)) return std::string(path);
    path = Trimmed(path);
    // ResolveSegments would return "../" unchanged, because its first segment counts as a name,
    // and would turn "/.." into an empty text.
    if (path == "../" || path == "/.." || path == "./" || path == "/.") return "/";

    constexpr std::string_view afterScheme = "://";
    const std::size_t start = path.contains(afterScheme) ? path.find(afterScheme) + afterScheme.size() : 0;
    const std::string_view rest = path.substr(start);
    const bool isOnlyDots = start > 0 && (rest == "." || rest == "..");
    return std::string(path.substr(0, start)) + (isOnlyDots ? "" : ResolveSegments(rest));
}

Result<> WriteAllLinesWithoutFinalNewLine(std::string_view path, std::span<const std::string> lines) {
    if (!path.empty()) return Files::Write(path, fmt::format("{}", fmt::join(lines, "\n")));
    constexpr const char* noPath = "No path to write all lines to.";
    QVOutput::LogError(noPath);
    return Failure(noPath);
}

Result<LinesByPath> MultiReadLines(std::span<const std::string> paths) {
    LinesByPath files;
    for (const std::string& path : paths) {
        Result<Lines> lines = Files::ReadLines(path);
        if (!lines) return Failure(std::move(lines.error()));
        // A second entry for the same path would make ReadWriteLines pass `edit` two references to
        // the same lines.
        if (!files.try_emplace(path, std::move(*lines)).second) return Failure(path + " is given twice.");
    }
    return files;
}

Result<> MultiWriteLines(const LinesByPath& files) {
    // Files written before a failure keep their new content.
    for (const auto& [path, lines] : files)
        if (Result<> written = Files::WriteLines(path, lines); !written) return written;
    return {};
}

}

namespace Quovell::DirectoryUtilities {

Result<> Clear(std::string_view path, bool recursive) {
    namespace fs = std::filesystem;
    try {
        // The entries are collected first, because deleting while a directory_iterator runs may or
        // may not change what it still visits.
        std::vector<fs::directory_entry> entries(fs::directory_iterator(path), {});
        // Folders go first: fs::remove throws on a folder that isn't empty, so the function leaves
        // before it reaches a file. Empty sub-folders may already be gone by then.
        std::ranges::partition(entries, [](const fs::directory_entry& entry) { return entry.is_directory(); });
        for (const fs::directory_entry& entry : entries) {
            if (recursive) fs::remove_all(entry);
            else fs::remove(entry);
        }
        return {};
    } catch (const fs::filesystem_error& error) {
        return Disk::Cannot("clear", path, error.code().value());
    }
}

}
