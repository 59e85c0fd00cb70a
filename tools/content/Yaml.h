#pragma once
#include "content/Recipe.h"

namespace content {

// Each node gets "path:line" as its place. Anchors and merge keys are worked out; `~` and nothing are an empty text.
// None after a mistake.
std::optional<Authored> ParseYaml(const std::string& text, std::string_view path, Loader& loader);

}
