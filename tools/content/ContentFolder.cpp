/*
 * Reads content files and puts the palette's colours into them, with pictures also taking in the
 * files they include. The constructor loads the palette; after that the folder's own state doesn't
 * change, so reads can run side by side. ReadPicture and ReadYaml recognise failure by comparing
 * the loader's number of mistakes before and after, so no other thread may add mistakes to the
 * same loader meanwhile.
 */
#include "content/ContentFolder.h"
#include "content/Yaml.h"
#include "engine/io/Files.h"
#include "engine/io/Paths.h"
#include <algorithm>
#include <filesystem>

namespace content {

ContentFolder::ContentFolder(std::string root, Loader& loader) : m_root(std::move(root)) {
    if (!HasFile(paletteFile)) return;
    // Uses ReadFile because ReadYaml would already look up colours in the palette that is being
    // loaded here.
    if (const std::optional<std::string> text = ReadFile(paletteFile, loader))
        m_palette.Load(ParseYaml(*text, paletteFile, loader).value_or(Authored()), loader);
}

std::string ContentFolder::FullPath(std::string_view path) const {
    return path.starts_with('/') ? std::string(path) : Paths::Join(m_root, path);
}

bool ContentFolder::HasFile(std::string_view path) const { return Files::Exists(FullPath(path)); }

std::vector<std::string> ContentFolder::ListFiles(std::string_view folder) const {
    namespace fs = std::filesystem;
    std::vector<std::string> paths;
    std::error_code error;
    // The error code keeps the iterator from throwing: a missing folder gives an empty list, and
    // an error on the way ends the walk with the paths found so far.
    for (fs::recursive_directory_iterator file(FullPath(folder), error), end; !error && file != end;
         file.increment(error)) {
        // Kept apart from `error`, so that a file that disappears during the walk is skipped and
        // doesn't end the loop.
        std::error_code vanished;
        if (file->path().filename().string().starts_with('.')) file.disable_recursion_pending();
        else if (file->is_regular_file(vanished))
            paths.push_back(file->path().lexically_relative(m_root).generic_string());
    }
    std::ranges::sort(paths);
    return paths;
}

std::optional<std::string> ContentFolder::ReadFile(std::string_view path, Loader& loader) const {
    if (path.ends_with(".svg")) return ReadPicture(path, loader, 0);
    Result<std::string> bytes = Files::Read(FullPath(path));
    if (!bytes) return loader.Mistake(At(std::string(path) + ":1"), bytes.error()), std::nullopt;
    return std::move(*bytes);
}

std::optional<std::string> ContentFolder::ReadPicture(std::string_view path, Loader& loader, int depth) const {
    constexpr std::string_view opening = "<include file=\"", closing = "\"/>";
    constexpr int deepest = 8;
    const Authored place = At(std::string(path) + ":1");
    const Result<std::string> bytes = Files::Read(FullPath(path));
    if (!bytes) return loader.Mistake(place, bytes.error()), std::nullopt;
    // The outermost picture has depth 0. One that includes itself is read at depths 0 to 7 and
    // reported at depth 8; that mistake then empties the results of all the pictures around it.
    if (depth == deepest) return loader.Mistake(place, "the pictures include each other in a circle"), std::nullopt;

    const std::size_t mistakes = loader.Mistakes().size();
    // Colours go in before the includes, so that mistakes name the file that has them. Included
    // text arrives with its own colours in place.
    std::string svg = m_palette.InPicture(*bytes, path, loader);
    // Included text has no includes left, so searching from the start again comes to an end. A
    // failed include is replaced by nothing, which lets the loop go on and find further mistakes.
    for (std::size_t start; (start = svg.find(opening)) != svg.npos;) {
        const std::size_t name = start + opening.size(), end = std::min(svg.find(closing, name), svg.size());
        const std::optional<std::string> included = ReadPicture(svg.substr(name, end - name), loader, depth + 1);
        svg.replace(start, end + closing.size() - start, included.value_or(""));
    }
    return loader.Mistakes().size() == mistakes ? std::optional(std::move(svg)) : std::nullopt;
}

std::optional<Authored> ContentFolder::ReadYaml(std::string_view path, Loader& loader) const {
    const std::size_t mistakes = loader.Mistakes().size();
    const std::optional<std::string> text = ReadFile(path, loader);
    std::optional<Authored> data = text ? ParseYaml(*text, path, loader) : std::nullopt;
    if (!data) return {};
    // Keys such as `_leaf` only hold YAML anchors.
    std::erase_if(data->items, [](const Authored& item) { return item.name.starts_with('_'); });
    // Comes after the removal of the `_` keys, so a colour used just there isn't looked up. It
    // changes values at any depth, but not the names of keys.
    PutInColours(*data, loader);
    return loader.Mistakes().size() == mistakes ? std::move(data) : std::nullopt;
}

void ContentFolder::PutInColours(Authored& data, Loader& loader) const {
    if (data.text.contains('$')) data.text = m_palette.InValue(data.text, data.where, loader);
    for (Authored& item : data.items) PutInColours(item, loader);
}

}
