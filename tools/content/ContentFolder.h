#pragma once
#include "content/Palette.h"

namespace content {

// Reads the files in content/ and replaces the names of the palette's colours. Paths are relative to content/. In a
// picture, <include file="PATH"/> is replaced by the text of that file.
// If a file can't be read or has mistakes, the result is empty and the loader gets the reason. Thread-safe.
class ContentFolder {
public:
    static constexpr std::string_view paletteFile = "palette.yaml";

    ContentFolder(std::string root, Loader& loader);

    bool HasFile(std::string_view path) const;
    // Returns the sorted paths of all files in the folder and its subfolders, without hidden files.
    std::vector<std::string> ListFiles(std::string_view folder = {}) const;
    std::optional<std::string> ReadFile(std::string_view path, Loader& loader) const;
    std::optional<Authored> ReadYaml(std::string_view path, Loader& loader) const;

private:
    std::string FullPath(std::string_view path) const;
    std::optional<std::string> ReadPicture(std::string_view path, Loader& loader, int depth) const;
    void PutInColours(Authored& data, Loader& loader) const;

    std::string m_root;
    Palette m_palette;
};

}
