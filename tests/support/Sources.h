#pragma once
#include <string>
#include <vector>

// The project's own files, for tests that look for slips of the finger which the compiler takes.
namespace Sources {

struct Match {
    std::string text, place; // the place is "src/Main.cpp:7"
};

std::string Read(const std::string& path); // from the project's root; throws if it can't be read
// Every text in double quotes in the files below the folder that has `before` in front of it and `after` behind it.
std::vector<Match> Literals(const std::string& folder, std::string_view before, std::string_view after = "");

}
