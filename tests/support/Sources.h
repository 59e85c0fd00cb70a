#pragma once
#include <string>
#include <vector>

// Reads the project's own files, for tests that search them for mistakes which the compiler can't find, such as
// misspelt names.
namespace Sources {

struct Match {
    std::string text, place; // place: such as "src/Main.cpp:7"
};

std::string Read(const std::string& path); // the path starts at the project's root; throws if the file can't be read
// Finds each text in double quotes, in all files below the folder, that stands between `before` and `after`.
std::vector<Match> Literals(const std::string& folder, std::string_view before, std::string_view after = "");

}
