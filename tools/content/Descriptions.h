#pragma once
#include <string>

namespace content {

// Lists everything that content can use: all described classes and messages, with their members, records and
// enumerations. tools/content/CMakeLists.txt compares this text with the last one to see whether the content must be
// packed again.
std::string Descriptions();

}
