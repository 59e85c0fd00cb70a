#pragma once
#include "engine/io/Folders.h"
#include "engine/io/Paths.h"
#include <filesystem>

// Replaces the game's package with a copy without the files whose names begin with `name`.
inline void LoseBundle(std::string_view name) {
    using namespace engine;
    namespace fs = std::filesystem;
    const fs::path package = Folders::Package(), copy = Paths::Join(Folders::Data(), "package");
    fs::create_directory(copy);
    for (const fs::directory_entry& entry : fs::recursive_directory_iterator(package)) {
        const fs::path place = copy / entry.path().lexically_relative(package);
        if (entry.is_directory()) fs::create_directory(place);
        else if (!place.filename().string().starts_with(name)) fs::create_symlink(fs::absolute(entry), place);
    }
    Folders::SetPackage(copy);
}
