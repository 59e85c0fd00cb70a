#pragma once
#include "content/Recipe.h"

namespace content {

// Reads YAML text. The `where` of each node becomes "path:line". Anchors and merge keys are resolved. `~` and missing
// values become an empty text. Returns nothing if there are mistakes.
std::optional<Authored> ParseYaml(const std::string& text, std::string_view path, Loader& loader);

}
