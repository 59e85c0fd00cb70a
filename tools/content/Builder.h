#pragma once
#include <string>
#include <vector>

namespace content {

// Checks a content folder and packs it into a package folder, in its own World. Leaves out items with mistakes. Returns
// the mistakes as "file:line: text", sorted by file and line.
[[nodiscard]] std::vector<std::string> Build(const std::string& contentFolder, const std::string& packageFolder);

}
