#pragma once
#include <string>

// The game's three folders, without a slash at the end. They are the settings "data", "cache" and "package".
// Writing a file makes the folders above it, so they need not exist.
namespace engine::Folders {

// Saves, preferences and downloads. By default in the user's data folder.
std::string Data();
// What may be lost at any time. By default below the data folder.
std::string Cache();
// What comes with the program, to be read only. By default beside it.
std::string Package();

void SetData(std::string path);
void SetCache(std::string path);
void SetPackage(std::string path);

}
