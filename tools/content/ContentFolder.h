#pragma once
#include "content/Palette.h"

namespace content {

// Reads the files of content/ by their paths from there, with the palette's colours put in. For any thread.
// In a picture, <include file="PATH"/> stands for the text of that file.
// A file that cannot be read or has a mistake gives none, and the loader hears why.
class ContentFolder {
public:
    static constexpr std::string_view paletteFile = "palette.yaml";

    ContentFolder(std::string root, Loader& loader);

    bool HasFile(std::string_view path) const;
    // In and below the folder, sorted. Hidden files are left out.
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
