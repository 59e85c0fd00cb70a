#pragma once
#include "core/Engine.h"

namespace Quovell::JSONExtensions {

struct File {
    std::string text; // empty if the file could not be read, which is logged as an error
    std::string path; // absolute path
};

// Reads a JSON file without blocking the frame. The caller has to parse the text. The default folder is the content
// package.
RoutineOf<File> ImportJsonFile(std::string relativePath, std::string folder = {});

}
