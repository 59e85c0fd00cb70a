/*
 * Finds the project's files from the place of the running program, so tests can be started in any
 * working folder. Both functions go through Root(): Read() joins its path to it, and Literals()
 * walks a folder below it and passes the relative path of each file back to Read().
 */
#include "support/Sources.h"
#include "engine/io/Files.h"
#include <filesystem>

namespace {

namespace fs = std::filesystem;

constexpr char fromBuildFolder[] = {
#include "PathToSources.inc"
};

fs::path Root() { return (fs::read_symlink("/proc/self/exe").parent_path() / fromBuildFolder).lexically_normal(); }

}

std::string Sources::Read(const std::string& path) { return engine::Files::Read((Root() / path).string()).value(); }

std::vector<Sources::Match> Sources::Literals(const std::string& folder, std::string_view before,
                                              std::string_view after) {
    std::vector<Match> matches;
    for (const fs::directory_entry& file : fs::recursive_directory_iterator(Root() / folder)) {
        if (!file.is_regular_file()) continue;
        const std::string path = file.path().lexically_relative(Root()).string(), whole = Read(path);
        const std::string_view code = whole;
        for (std::size_t end = 0, start; (start = code.find('"', end)) != code.npos; ++end) {
            // A newline also ends a text, so an odd quote can't shift the pairing on later lines.
            // The minimum turns npos into the last index.
            end = std::min(code.find_first_of("\"\n", start + 1), code.size() - 1);
            // Cuts the spaces and newlines before the quote, so a call that is broken after its
            // bracket still matches.
            const std::string_view front = code.substr(0, code.substr(0, start).find_last_not_of(" \n") + 1);
            if (end <= start + 1 || !front.ends_with(before) || !code.substr(end + 1).starts_with(after)) continue;
            matches.push_back({std::string(code.substr(start + 1, end - start - 1)),
                               fmt::format("{}:{}", path, std::ranges::count(code.substr(0, start), '\n') + 1)});
        }
    }
    return matches;
}
