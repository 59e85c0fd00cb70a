#pragma once
#include "core/Engine.h"

namespace Quovell::JSONExtensions {

struct File {
    std::string text; // empty, after a logged error, if it could not be read
    std::string path; // with its folder
};

// Reads a file without holding up a frame, and leaves the decoding to the caller. Without a folder it is the package's.
RoutineOf<File> ImportJsonFile(std::string relativePath, std::string folder = {});

}
