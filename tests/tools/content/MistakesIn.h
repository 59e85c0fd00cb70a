#pragma once
#include "content/Builder.h"
#include "engine/io/Files.h"
#include "support/TemporaryFolder.h"
#include <map>

// What the builder has to say about content of these files, by their paths.
inline std::vector<std::string> MistakesIn(const std::map<std::string, std::string>& files) {
    const TemporaryFolder folder;
    for (const auto& [path, text] : files) engine::Files::Write(folder / ("content/" + path), text).value();
    return content::Build(folder / "content", folder / "package");
}
