/*
 * Splits and joins paths as plain text, with "/" as the separator; the returned views point into
 * the argument's text.
 */
#include "engine/io/Paths.h"
#include <algorithm>
#include <fmt/format.h>

namespace engine::Paths {

std::string Join(std::string_view folder, std::string_view name) {
    if (folder.empty()) return std::string(name);
    // A name of slashes only gives npos, which must be capped at the size.
    name.remove_prefix(std::min(name.find_first_not_of('/'), name.size()));
    return fmt::format("{}{}{}", folder, folder.ends_with('/') ? "" : "/", name);
}

std::string_view Folder(std::string_view path) {
    const std::size_t slash = path.rfind('/');
    if (slash == path.npos) return {};
    return path.substr(0, slash == 0 ? 1 : slash);
}

// Without a slash, npos + 1 wraps to 0 and the whole path is returned.
std::string_view FileName(std::string_view path) { return path.substr(path.rfind('/') + 1); }

std::string_view Stem(std::string_view path) {
    const std::string_view name = FileName(path);
    return name.substr(0, name.rfind('.'));
}

std::string_view Extension(std::string_view path) { return FileName(path).substr(Stem(path).size()); }

bool IsPlainName(std::string_view name) {
    // As signed char, UTF-8 bytes from 128 on would be negative and count as control characters.
    const auto isForbidden = [](unsigned char byte) { return byte < ' ' || byte == '/' || byte == '\\'; };
    return !name.empty() && name != "." && name != ".." && std::ranges::none_of(name, isForbidden);
}

}
