#pragma once
#include "content/Builder.h"
#include "engine/io/Files.h"
#include "support/TemporaryFolder.h"
#include <map>

// Builds content from these files, with their paths as keys, and returns the mistakes that the builder finds.
inline std::vector<std::string> MistakesIn(const std::map<std::string, std::string>& files) {
    const TemporaryFolder folder;
    for (const auto& [path, text] : files) engine::Files::Write(folder / ("content/" + path), text).value();
    return content::Build(folder / "content", folder / "package");
}
