/*
 * Registers the base class of settings assets and implements its checks for files and folders.
 */
#include "core/config/SystemConfigurationAsset.h"
#include "engine/io/Files.h"
#include "engine/io/Paths.h"
#include "engine/text/Strings.h"

namespace Quovell {

REGISTER_TYPE(SystemConfigurationAsset);

static std::string GetFullPath(std::string_view path, std::string_view folder) {
    // With a blank folder, the path is used as it is, without a base to join it to.
    return IsBlank(folder) ? std::string(path) : Paths::Join(folder, path);
}

bool SystemConfigurationAsset::ValidateDirectory(std::string_view path, std::string_view relativeTo) {
    return Files::FolderExists(GetFullPath(path, relativeTo));
}

bool SystemConfigurationAsset::FileExists(std::string_view path, std::string_view relativeTo) {
    return Files::Exists(GetFullPath(path, relativeTo));
}

}
