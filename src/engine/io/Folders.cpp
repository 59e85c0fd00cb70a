/*
 * Works out the three folders anew on each call, so a changed setting counts from the next call
 * on. A folder that is set wins; otherwise the path is built from the environment or from the
 * program's place. Nothing here creates a folder.
 */
#include "engine/io/Folders.h"
#include "engine/base/Setting.h"
#include "engine/io/Paths.h"
#include <cstdlib>
#include <filesystem>
#include <pwd.h>
#include <unistd.h>

namespace engine::Folders {

namespace {

Setting<std::string> dataFolder("data", "",
                                "the folder for saves and downloads; by default, in the user's data folder");
Setting<std::string> cacheFolder("cache", "",
                                 "the folder for files that may be deleted; by default, in the data folder");
Setting<std::string> packageFolder("package", "", "the folder of the built content; by default, beside the program");

// Keeps a single "/", because the root folder would otherwise turn into an empty path.
std::string WithoutEndingSlash(std::string path) {
    while (path.size() > 1 && path.ends_with('/')) path.pop_back();
    return path;
}

std::string UsersDataFolder() {
    // A relative path is ignored, here and for HOME, because its meaning would change with the
    // working folder.
    if (const char* chosen = std::getenv("XDG_DATA_HOME"); chosen && *chosen == '/') return chosen;
    if (const char* home = std::getenv("HOME"); home && *home == '/') return Paths::Join(home, ".local/share");
    // Without a usable HOME, ask the user database, and start from the root if it doesn't know the
    // user.
    const passwd* user = getpwuid(getuid());
    return Paths::Join(user ? user->pw_dir : "/", ".local/share");
}

std::string ProgramFolder() {
    // Ignore an error: the path is then empty, and the game looks for its package in the working folder.
    std::error_code error;
    // The link leads to the running program itself, so the result doesn't depend on the working
    // folder.
    return std::filesystem::read_symlink("/proc/self/exe", error).parent_path();
}

}

std::string Data() {
    return dataFolder().empty() ? Paths::Join(UsersDataFolder(), "zolt-vrisk") : WithoutEndingSlash(dataFolder());
}

// The default builds on Data(), so changing the data folder also moves the cache, unless the cache
// has a folder of its own.
std::string Cache() { return cacheFolder().empty() ? Paths::Join(Data(), "cache") : WithoutEndingSlash(cacheFolder()); }

std::string Package() {
    return packageFolder().empty() ? Paths::Join(ProgramFolder(), "package") : WithoutEndingSlash(packageFolder());
}

void SetData(std::string path) { dataFolder.Set(std::move(path)); }
void SetCache(std::string path) { cacheFolder.Set(std::move(path)); }
void SetPackage(std::string path) { packageFolder.Set(std::move(path)); }

}
