#pragma once
#include <string>

// The paths of the game's three folders, without a slash at the end. The settings "data", "cache" and "package" change
// them. The folders may not exist yet.
namespace engine::Folders {

// The folder for saves, preferences and downloads. By default in the user's data folder.
std::string Data();
// The folder for files that may be lost at any time. By default in the data folder.
std::string Cache();
// The folder with the built content. The game never writes to this folder. By default beside the program.
std::string Package();

void SetData(std::string path);
void SetCache(std::string path);
void SetPackage(std::string path);

}
