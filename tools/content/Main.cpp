/*
 * Runs the content builder from the command line and tells the caller the outcome by the exit
 * code: 0 for success, 1 if the content has mistakes, 2 for wrong arguments.
 */
#include "content/Builder.h"
#include "content/Descriptions.h"
#include <fmt/format.h>

int main(int count, char** arguments) {
    // The string_view makes this compare the text, not two pointers.
    if (count == 2 && arguments[1] == std::string_view("--descriptions")) {
        fmt::print("{}", content::Descriptions());
        return 0;
    }
    if (count != 3) {
        fmt::print(stderr,
                   "Usage: content-builder CONTENT PACKAGE\nChecks the folder CONTENT and packs it into the "
                   "folder PACKAGE.\n       content-builder --descriptions\nPrints all that content may say.\n");
        return 2;
    }
    const std::vector<std::string> mistakes = content::Build(arguments[1], arguments[2]);
    if (mistakes.empty()) return 0;
    for (const std::string& mistake : mistakes) fmt::print(stderr, "{}\n", mistake);
    fmt::print(stderr, "Mistakes in {}: {}. What has none was built.\n", arguments[1], mistakes.size());
    return 1;
}
