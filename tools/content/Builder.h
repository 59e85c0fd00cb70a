#pragma once
#include <string>
#include <vector>

namespace content {

// Builds a content folder into a package folder, in a world of its own. Whatever has a mistake is left out and all the
// rest is written. Answers with the mistakes, each "file:line: text", in the order of files and lines.
[[nodiscard]] std::vector<std::string> Build(const std::string& contentFolder, const std::string& packageFolder);

}
